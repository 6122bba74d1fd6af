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

// For a table that selects by rows, and whose page gets WM_CONTEXTMENU.
inline void OfferRowsToCopy(CGridCtrl& grid, CPoint at)
{
    if (AsksToCopy(grid, at, [&](CCellID cell) { grid.SelectRows(cell.row); }))
        grid.OnEditCopy();
}

// For a table that selects by cells.
inline void OfferCellsToCopy(CGridCtrl& grid, CPoint at)
{
    if (AsksToCopy(grid, at, [&](CCellID cell) { grid.SetSelectedRange(cell.row, cell.col, cell.row, cell.col); }))
        grid.OnEditCopy();
}
