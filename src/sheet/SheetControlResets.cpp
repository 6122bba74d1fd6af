// How an extended grid notes what its sheets began with, and goes back to it.
#include "sheet/SheetControl.h"

#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

// Ends on `last`. False: the grid has gone.
template <class Do> bool CUGCtrl::OnEachSheet(int last, Do what)
{
    const SheetThere there(this);
    for (int sheet = 0; there && sheet < GetNumberSheets(); ++sheet) {
        SetSheetNumber(sheet);
        if (there)
            what();
    }
    if (there)
        SetSheetNumber(last);
    return bool(there);
}

// Cell by cell: reads it, lets `change` have it, writes it.
template <class Change> void CUGCtrl::ChangeCells(long startRow, long endRow, int startCol, int endCol, Change change)
{
    const SheetThere there(this);
    for (int col = startCol; col <= endCol; ++col) {
        for (long row = startRow; row <= endRow; ++row) {
            CUGCell cell;
            GetCell(col, row, &cell);
            change(cell);
            SetCell(col, row, &cell);
            if (!there)
                return;
        }
    }
}

void CUGCtrl::SetInitialSizes()
{
    OnEachSheet(0, [this] {
        auto& widths = m_sheet->m_savedColWidths;
        widths.clear();
        for (int col = 0; col < m_sheet->m_numberCols; ++col)
            widths.push_back(GetColWidth(col));
        auto& heights = m_sheet->m_savedRowHeights;
        heights.clear();
        for (long row = 0; row < m_sheet->m_numberRows; ++row)
            heights.push_back(GetRowHeight(row));
    });
}

void CUGCtrl::SetInitialCellStates()
{
    OnEachSheet(0, [this] {
        ChangeCells(0, m_sheet->m_numberRows - 1, 0, m_sheet->m_numberCols - 1,
                    [](CUGCell& cell) { cell.SetInitialState(); });
    });
}

void CUGCtrl::ResetCells(int startRow, int endRow, int startCol, int endCol)
{
    const SheetThere there(this);
    EditCancel();
    if (there)
        ChangeCells(startRow, endRow, startCol, endCol, [](CUGCell& cell) { cell.LoadInitialState(); });
    if (there)
        RedrawAll();
}

// The whole sheet, whatever the range.
void CUGCtrl::ResetSizes(int, int, int, int)
{
    const SheetThere there(this);
    const auto saved = [](const std::vector<int>& lengths, long item, int usual) {
        return item < static_cast<long>(lengths.size()) ? lengths[item] : usual;
    };
    for (int col = 0; there && col < m_sheet->m_numberCols; ++col)
        SetColWidth(col, saved(m_sheet->m_savedColWidths, col, m_sheet->m_defColWidth));
    for (long row = 0; there && row < m_sheet->m_numberRows; ++row) {
        const int height = saved(m_sheet->m_savedRowHeights, row, m_sheet->m_defRowHeight);
        if (height != GetRowHeight(row))
            SetRowHeight(row, height);
    }
}

void CUGCtrl::ResetAll(bool allSheets)
{
    const auto reset = [this] {
        const SheetThere there(this);
        const int lastRow = static_cast<int>(m_sheet->m_numberRows) - 1, lastCol = m_sheet->m_numberCols - 1;
        ResetCells(0, lastRow, 0, lastCol);
        if (there)
            ResetSizes(0, lastRow, 0, lastCol);
    };
    if (allSheets)
        OnEachSheet(m_sheetNumber, reset);
    else
        reset();
}

void CUGCtrl::EmptyCells()
{
    const SheetThere there(this);
    EditCancel();
    if (!there)
        return;
    m_places.Clear();
    if (!there)
        return;
    for (const auto& sheet : m_sheets) {
        sheet->m_multiSelect->ClearAll();
        sheet->m_ownSource.EmptyCells();
    }
}
