// The menu of a table: it copies what is selected.
#pragma once

#include "grid/GridCtrl.h"

// Whether the trader asks for a copy. `at` is as WM_CONTEXTMENU brings it. A cell that was clicked and is not selected
// is handed to `select` first.
template <class Select> bool AsksToCopy(CGridCtrl& grid, CPoint at, Select select)
{
    if (at == CPoint(-1, -1)) { // the menu key
        CRect place;
        at = grid.GetCellRect(grid.GetFocusCell(), place) ? CPoint(place.CenterPoint().x, place.bottom) : CPoint(0, 0);
        grid.ClientToScreen(&at);
    } else {
        grid.SetFocus(); // the keys go on where the person has clicked
        CPoint inside(at);
        grid.ScreenToClient(&inside);
        CCellID cell = grid.GetCellFromPt(inside);
        if (cell.row >= grid.GetFixedRowCount()) {
            if (!grid.IsCellSelected(cell))
                select(cell);
            grid.SetFocusCell(cell); // its frame is there while the menu is open, too
        }
    }
    CMenu menu;
    menu.CreatePopupMenu();
    menu.AppendMenu(grid.GetSelectedCount() ? 0 : MF_GRAYED, 1, "复制(&C)\tCtrl+C");
    return ::TrackPopupMenu(menu, TPM_RETURNCMD, at.x, at.y, 0, grid, nullptr) != 0;
}

// For WM_CONTEXTMENU of a table, and of a page that has one. False: it came from elsewhere, as from a cell's editor,
// which has a menu of its own.
inline bool OfferToCopy(CWnd* from, CPoint at, bool rows)
{
    auto* const grid = dynamic_cast<CGridCtrl*>(from);
    if (!grid || !grid->IsSelectable())
        return false;
    const auto select = [&](CCellID cell) {
        rows ? grid->SelectRows(cell.row) : grid->SetSelectedRange(cell.row, cell.col, cell.row, cell.col);
    };
    if (AsksToCopy(*grid, at, select))
        grid->OnEditCopy();
    return true;
}
