// Texts that the cells of one grid carry unseen: a link, or a string that the host hides there. A cell's data holds the
// number of its text, so the text goes where the cell goes.
#pragma once

#include "ZAMCommon.h"

class CGridCtrl;

class CellNotes
{
public:
    enum Kind { Link, HiddenString };
    const std::string* Find(const CGridCtrl&, int row, int col, Kind) const; // null: the cell carries none
    // In place of what the cell carried. False: there is no such cell.
    bool Set(CGridCtrl&, int row, int col, Kind, const std::string& text);

private:
    struct Note
    {
        Kind kind;
        std::string text;
    };
    const Note* At(const CGridCtrl&, int row, int col) const;
    int TakePlace(const CGridCtrl&);
    void Reclaim(const CGridCtrl&);

    std::vector<Note> m_notes;
    std::vector<int> m_free;  // places of cells that are gone
    size_t m_reclaimAt = 256; // so many notes: look which are still carried
};
