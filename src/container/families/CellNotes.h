// Texts that the cells of one grid carry unseen: a link, or a string that the host hides there. A cell's data holds the
// number of its text, so the text goes where the cell goes. Links count from 1 on, hidden strings from 100001.
#pragma once

#include "ZAMCommon.h"

#include <optional>

class CGridCtrl;

class CellNotes
{
public:
    enum Kind { Link, HiddenString };
    const std::string* Find(const CGridCtrl&, int row, int col, Kind) const; // null: the cell carries none
    // In place of what the cell carried. False: there is no such cell.
    bool Set(CGridCtrl&, int row, int col, Kind, const std::string& text);

private:
    struct Place
    {
        Kind kind;
        int index;
    };
    struct List
    {
        std::vector<std::string> texts;
        std::vector<int> free;  // places of cells that are gone
        size_t reclaimAt = 256; // so many texts: look which are still carried
    };
    static int NumberOf(Place);
    static Place PlaceOf(LPARAM number);
    std::optional<Place> At(const CGridCtrl&, int row, int col) const;
    int TakePlace(const CGridCtrl&, Kind);
    void Reclaim(const CGridCtrl&, Kind);

    List m_lists[2]; // by kind
};
