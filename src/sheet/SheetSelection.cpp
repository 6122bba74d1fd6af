// What of an extended grid is selected; the current sheet's selection keeps it.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetMultiSelect.h"
#include "sheet/SheetState.h"

namespace {
constexpr int kCells = 1, kRows = 2; // ways to select
}

int CUGCtrl::SetMultiSelectMode(int mode)
{
    // Has to come before the mode changes, while the selection can still tell what it covers.
    ShowUnselected();
    m_sheet->m_multiSelectMode = mode;
    return m_sheet->m_multiSelect->SelectMode(!mode ? 0 : m_sheet->m_highlightRow ? kRows : kCells);
}

int CUGCtrl::SetHighlightRow(int on, int extend)
{
    CUGMultiSelect& selection = *m_sheet->m_multiSelect;
    // Other bits of the mode survive the switch: from 5, 4 is kept, and with rows on the mode
    // becomes 6.
    const int others = selection.GetSelectMode() & ~(kCells | kRows);
    ShowUnselected();
    if (std::exchange(m_sheet->m_highlightRow, on != 0) != (on != 0))
        ShowAnew();
    // The extension is stored only while highlighting is on; switching off leaves the old one.
    if (on && std::exchange(m_sheet->m_highlightRowExtended, extend) != extend)
        ShowAnew();
    selection.SelectMode(others | (on ? kRows : kCells));
    return 0;
}

// What is selected and soon no longer is.
void CUGCtrl::ShowUnselected()
{
    int left, right;
    long top, bottom;
    CUGMultiSelect& selection = *m_sheet->m_multiSelect;
    if (!m_cellArea->m_hWnd || selection.GetTotalRange(&left, &top, &right, &bottom) != 0)
        return;
    // Nothing is painted yet: InvalidateRect leaves that to the next WM_PAINT, so callers can call
    // this first and change the selection afterwards.
    selection.AddTotalRangeToDrawHints(CellHints());
    CRect place;
    GetRangeRect(left, top, right, bottom, place);
    m_cellArea->InvalidateRect(place, FALSE);
}

int CUGCtrl::ClearSelections()
{
    ShowUnselected();
    m_sheet->m_multiSelect->ClearAll();
    // The target goes back to the current cell, so that it doesn't stay at the end of a range that
    // is no longer selected.
    m_sheet->EndMove();
    return 0;
}

int CUGCtrl::Select(int col, long row)
{
    const SheetThere there(this);
    m_sheet->m_multiSelect->StartBlock(col, row);
    // Starting a block may cost the grid its sheet, so the guard is asked before each further
    // step.
    if (there)
        m_sheet->m_multiSelect->EndBlock(col, row);
    if (there)
        RedrawCell(col, row);
    return 0;
}

int CUGCtrl::SelectRange(int startCol, long startRow, int endCol, long endRow)
{
    const SheetThere there(this);
    // If neither cells nor rows can be selected, no block is made, but the target still moves and
    // the range is drawn again.
    if (m_sheet->m_multiSelect->GetSelectMode() & (kCells | kRows)) {
        m_sheet->m_multiSelect->StartBlock(startCol, startRow);
        if (there)
            m_sheet->m_multiSelect->EndBlock(endCol, endRow);
    }
    if (!there)
        return 0;
    m_sheet->m_targetCol = endCol;
    m_sheet->m_targetRow = endRow;
    // The ends may come in either order: from column 5 to 2, the block and the target end at 2,
    // while the redraw needs 2 to 5.
    RedrawRange(std::min(startCol, endCol), std::min(startRow, endRow), std::max(startCol, endCol),
                std::max(startRow, endRow));
    return 0;
}

int CUGCtrl::IsSelected(int col, long row, int* blockNum)
{
    return m_sheet->m_multiSelect->IsSelected(col, row, blockNum);
}

int CUGCtrl::EnumFirstSelected(int* col, long* row) { return m_sheet->m_multiSelect->EnumFirstSelected(col, row); }
int CUGCtrl::EnumNextSelected(int* col, long* row) { return m_sheet->m_multiSelect->EnumNextSelected(col, row); }

int CUGCtrl::EnumFirstBlock(int* startCol, long* startRow, int* endCol, long* endRow)
{
    return m_sheet->m_multiSelect->EnumFirstBlock(startCol, startRow, endCol, endRow);
}

int CUGCtrl::EnumNextBlock(int* startCol, long* startRow, int* endCol, long* endRow)
{
    return m_sheet->m_multiSelect->EnumNextBlock(startCol, startRow, endCol, endRow);
}
