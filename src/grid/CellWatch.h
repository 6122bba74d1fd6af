// A cell whose owner is told something: whether it is still there afterwards, and has the text that it had. The owner
// may read all its rows anew meanwhile, and another cell soon stands at the old one's place in memory.
//
//     const CellWatch watch(*cell);
//     SendMessageToParent(row, col, GRIDN_ENDEDIT);
//     if (watch)
//         cell->...
#pragma once

#include "ZAMCommon.h"

class CGridCellBase;

class AFX_EXT_CLASS CellWatch // lives in a block: the last one made is the first to go
{
public:
    explicit CellWatch(const CGridCellBase& cell) : m_cell(&cell), m_outer(std::exchange(s_last, this)) {}
    ~CellWatch() { s_last = m_outer; }
    CellWatch(const CellWatch&) = delete;
    CellWatch& operator=(const CellWatch&) = delete;

    explicit operator bool() const { return m_cell; }
    bool HasItsText() const { return m_cell && m_hasItsText; }

    // --- for cells: they tell of each new text, and of their end ---
    static void TextChanges(const CGridCellBase& cell)
    {
        if (s_last)
            Tell(cell, false);
    }
    static void Ends(const CGridCellBase& cell)
    {
        if (s_last)
            Tell(cell, true);
    }

private:
    static void Tell(const CGridCellBase&, bool ends);

    static CellWatch* s_last;
    const CGridCellBase* m_cell;
    bool m_hasItsText = true;
    CellWatch* const m_outer;
};
