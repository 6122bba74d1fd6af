#include "grid/SheetCells.h"

static constexpr int kSheetRows = 65536, kSheetColumns = 256;

SheetCells::SheetCells(const CGridCtrl& grid, int above)
    : m_grid(grid), m_above(above), m_rows(std::min(grid.GetRowCount(), kSheetRows - above)),
      m_columns(std::min(grid.GetColumnCount(), kSheetColumns)), m_merges(grid.GetMergeInfo())
{
    for (const GV_MERGE& merge : m_merges)
        m_shown[{merge.range.GetMinRow(), merge.range.GetMinCol()}] = merge.cell;
}

CString SheetCells::TextOf(int row, int col) const
{
    if (!m_shown.empty())
        if (const auto merge = m_shown.find({row, col}); merge != m_shown.end())
            row = merge->second.row, col = merge->second.col;
    const CGridCellBase* cell = m_grid.GetCell(row, col);
    return !cell ? "" : cell->GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT : cell->GetText();
}

void SheetCells::Put(_Worksheet& sheet, int row, int col, const excel::Cell& cell) const
{
    excel::PutCell(sheet, row + m_above + 1, col + 1, cell);
}
