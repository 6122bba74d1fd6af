/*
 * Lets columns and rows grow to what their cells need, and does not shrink them. OnDraw enlarges a
 * size that is too small and leaves the painting to the next pass; the two handlers keep a
 * proposed size from falling below the cell's need.
 */
#include "sheet/cells/AutoSizeType.h"

#include "drawing/Selected.h"
#include "sheet/SheetThere.h"
#include "sheet/cells/CellParts.h"

// What grew is painted with the next pass; what the host holds back is drawn as it is. Headings have sizes of their
// own.
void CUGCTAutoSize::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    const bool isCell = col >= 0 && row >= 0 && !dc->IsPrinting();
    if (isCell) {
        const SheetTypeThere there(this);
        CUGCtrl& grid = *m_ctrl;
        CSize size(0, 0);
        GetBestSize(dc, &size, cell);
        const int width = grid.GetColWidth(col), height = grid.GetRowHeight(row);
        if (size.cx > width)
            grid.SetColWidth(col, size.cx);
        // The height waits while the width has just changed, since text may need fewer lines in a
        // wider column.
        if (there && size.cy > height && grid.GetColWidth(col) == width)
            grid.SetRowHeight(row, size.cy);
        if (!there)
            return;
        // Asks the grid again instead of relying on what was requested: if the old sizes still
        // hold, another pass would change nothing, so the cell is drawn now.
        if (grid.GetColWidth(col) != width || grid.GetRowHeight(row) != height) {
            InvalidateGrid(&grid);
            return;
        }
    }
    CUGCellType::OnDraw(dc, rect, col, row, cell, selected, current);
}

void CUGCTAutoSize::OnChangedCellWidth(int col, long row, int* width)
{
    *width = std::max<int>(*width, SizeOf(col, row).cx);
}

void CUGCTAutoSize::OnChangedCellHeight(int col, long row, int* height)
{
    *height = std::max<int>(*height, SizeOf(col, row).cy);
}

CSize CUGCTAutoSize::SizeOf(int col, long row)
{
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    CClientDC dc(m_ctrl);
    CSize size(0, 0);
    GetBestSize(&dc, &size, &cell);
    return size;
}
