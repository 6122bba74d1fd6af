// The headings of a table of records, over the columns that they describe. "利润|营业收入" stands below a heading that
// it shares with its neighbours of the same group, "每股&收益" on two lines. A plain "利润" behind them belongs to
// them.
#pragma once

#include "grid/GridCtrl.h"

struct HeadTitle
{
    explicit HeadTitle(const CString& title);
    CString whole, group, name; // without a group the title is the name
    bool hasGroup;
};

class RecordHeads
{
public:
    std::vector<HeadTitle> titles; // a column each

    // Where a new column goes: behind the last one whose group its title names, else behind all.
    int PlaceFor(const CString& title) const;
    std::pair<int, int> GroupAt(int col) const; // its first and last column; without a group the column itself
    bool HaveGroups() const;                    // then they take two rows

    // --- in the grid, on so many rows ---
    void LayOut(CGridCtrl&, int rows, int lineHeight) const; // makes them, and no others
    // A group is one heading, or two where some of its columns are fixed; a column without one reaches over both rows.
    void Merge(CGridCtrl&, int rows) const;
    void Describe(GV_ITEM&, int align) const;                // what stands in the item's cell, and on which side
    static void SetWidth(CGridCtrl&, int col, short& width); // as the host asks for it, within bounds
};
