// Where cells lie, and which cell lies where.

#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"

// --- a cell's place ---

BOOL CGridCtrl::GetCellOrigin(int row, int col, LPPOINT origin)
{
    // A cell outside the grid has no origin. The test comes first because the lanes below are then
    // asked only about rows and columns that exist.
    if (!IsValid(row, col))
        return FALSE;
    const CellLane rows = RowLane(), cols = ColLane();
    // One direction is enough to lose the place: a cell whose row is in view still fails here when
    // its column is scrolled off. On failure origin is left as it was.
    if (rows.IsScrolledOff(row) || cols.IsScrolledOff(col))
        return FALSE;
    *origin = {cols.Start(col), rows.Start(row)};
    return TRUE;
}

BOOL CGridCtrl::GetCellRect(int row, int col, LPRECT rect) { return GetCellRangeRect({row, col, row, col}, rect); }

// The rectangle is spanned from the first and the last cell of the range, and both need a place. A
// range whose first row is scrolled off therefore fails as a whole, even if its other rows show;
// GetShownRect is the one that cuts such a range down. Right and bottom are the last pixels
// inside: a column that starts at 100 and is 20 wide gives 100 to 119.
BOOL CGridCtrl::GetCellRangeRect(const CCellRange& range, LPRECT rect)
{
    CPoint first, last;
    if (!GetCellOrigin(range.GetMinRow(), range.GetMinCol(), &first)
        || !GetCellOrigin(range.GetMaxRow(), range.GetMaxCol(), &last))
        return FALSE;
    *rect = {first.x, first.y, last.x + m_colAxis.Length(range.GetMaxCol()) - 1,
             last.y + m_rowAxis.Length(range.GetMaxRow()) - 1};
    return TRUE;
}

BOOL CGridCtrl::GetTextRect(int row, int col, LPRECT rect)
{
    CGridCellBase* cell = GetCell(row, col);
    // The rectangle is both input and output here: it holds the whole cell first, and the cell
    // then narrows it to its text.
    return cell && GetCellRect(row, col, rect) && cell->GetTextRect(rect);
}

CPoint CGridCtrl::GetPointClicked(int row, int col, const CPoint& point)
{
    CPoint origin;
    CRect merged;
    // In merged columns the point counts from the left edge of what shows of them all, not from
    // the single column below the pointer. If the cell has no place at all, the answer is (0, 0).
    if (MergedColumnsAt(row, col) && GetShownRect(row, col, merged))
        origin = merged.TopLeft();
    else if (!GetCellOrigin(row, col, &origin))
        return {};
    return point - origin;
}

// --- the cell at a place ---

CCellID CGridCtrl::GetCellFromPt(CPoint point, BOOL allowFixed)
{
    const auto at = [&](const CellLane& lane, int distance) {
        // Without allowFixed a point over the headings finds nothing. Row and column are judged
        // apart, so one may be -1 while the other is good; callers have to test the cell with
        // IsValid.
        if (distance < 0 || (!allowFixed && distance < lane.FixedLength()))
            return -1;
        const int item = lane.At(distance);
        return item < lane.axis.Count() ? item : -1;
    };
    return DrawingCell({at(RowLane(), point.y), at(ColLane(), point.x)});
}

// Merged columns are drawn by their last one: with columns 3 to 5 merged, cell (7, 3) becomes (7,
// 5). Fixed merges are not followed here, since MergedColumnsAt finds nothing for fixed cells;
// Hover looks those up itself.
CCellID CGridCtrl::DrawingCell(CCellID cell) const
{
    const CellMerges::Columns* merged = MergedColumnsAt(cell.row, cell.col);
    return merged ? CCellID(cell.row, merged->last) : cell;
}

// The pointer grasps a divider from a little before its end to a little behind, but nothing before the first.
static bool IsNearDivider(int distance, int length, bool isFirst, int reach)
{
    // With a length of 50 and a reach of 3, the distances 0 to 2 and 48 to 49 count; in the first
    // row or column only 48 and 49 do.
    return (distance < reach && !isFirst) || length - distance < reach;
}

BOOL CGridCtrl::MouseOverColumnResizeArea(CPoint& point)
{
    const CCellID cell = GetCellFromPt(point);
    CPoint origin;
    // GetCellOrigin also weeds out the invalid cell of a point behind the last column, before its
    // column is used for a length.
    return point.y < GetFixedRowHeight() && GetCellOrigin(cell, &origin)
           && IsNearDivider(point.x - origin.x, m_colAxis.Length(cell.col), cell.col == 0, CaptureRange);
}

BOOL CGridCtrl::MouseOverRowResizeArea(CPoint& point)
{
    const CCellID cell = GetCellFromPt(point);
    CPoint origin;
    return point.x < GetFixedColumnWidth() && GetCellOrigin(cell, &origin)
           && IsNearDivider(point.y - origin.y, m_rowAxis.Length(cell.row), cell.row == 0, CaptureRange);
}

// --- what is in view ---

// The first row and column that start at the scroll position or behind it: what scrolls begins with a whole cell.
void CGridCtrl::FindTopLeft()
{
    const auto first = [](const CellAxis& axis, int fixed, int position) {
        // The scroll position counts from the first scrolling item, so the length of the fixed
        // ones is added. With one fixed row and all rows 20 high, position 30 means 50, and the
        // first row that starts there or later is row 3, at 60. The lower limit is applied last: a
        // grid with nothing but fixed rows gets their count, which is no valid row.
        return std::max(fixed, std::min(axis.FirstFrom(axis.Start(fixed) + position), axis.Count() - 1));
    };
    m_topLeft = CCellID(first(m_rowAxis, m_fixedRows, GetScrollPos32(SB_VERT)),
                        first(m_colAxis, m_fixedCols, GetScrollPos32(SB_HORZ)));
}

CCellRange CGridCtrl::GetVisibleNonFixedCellRange(LPRECT covered, BOOL forceRecalc)
{
    const CCellID topLeft = GetTopleftNonFixedCell(forceRecalc);
    const CellLane rows = RowLane(), cols = ColLane();
    // The area reaches from the corner of the window and so takes in the fixed cells, although the
    // returned range leaves them out.
    if (covered)
        *covered = {0, 0, cols.End(), rows.End()};
    return {topLeft.row, topLeft.col, rows.Last(), cols.Last()};
}

CCellRange CGridCtrl::GetUnobstructedNonFixedCellRange(BOOL forceRecalc)
{
    const CCellID topLeft = GetTopleftNonFixedCell(forceRecalc);
    const auto lastWhole = [](const CellLane& lane) {
        const int last = lane.Last();
        // The start of the next item is the end of this one. If the room is 100 and the last item
        // runs from 90 to 110, it is cut and the one before it is returned; an item that ends at
        // exactly 100 still counts as whole.
        return last > 0 && lane.Start(last + 1) > lane.room ? last - 1 : last;
    };
    return {topLeft.row, topLeft.col, lastWhole(RowLane()), lastWhole(ColLane())};
}

CCellRange CGridCtrl::GetSelectedCellRange() const
{
    // With nothing selected the first row and column lie behind the last, so that a loop from
    // minimum to maximum runs no times.
    return m_selected.IsEmpty() ? CCellRange(GetRowCount(), GetColumnCount(), -1, -1) : m_selected.Bounds();
}

BOOL CGridCtrl::IsCellVisible(int row, int col)
{
    return IsWindow(m_hWnd) && IsValid(row, col) && RowLane().IsInView(row) && ColLane().IsInView(col);
}

// --- repainting it later ---

// Where a cell shows: its own place, or that of the merged cells it belongs to, as far as they are not scrolled off.
bool CGridCtrl::GetShownRect(int row, int col, CRect& rect)
{
    if (!m_hWnd || !IsValid(row, col))
        return false;
    CCellRange cells(row, col, row, col);
    if (const GV_MERGE* merge = MergeAt(row, col)) {
        // A merge may reach past the present rows and columns, so it is cut to the grid before its
        // ends are looked up.
        cells = merge->range.Intersect(GetCellRange());
        // A merge beside rows 1 to 500 ends at the last row in view. One within the heading rows
        // keeps its height, because the limit is never above the last fixed row.
        cells.SetMaxRow(
            std::min(cells.GetMaxRow(), std::max(m_fixedRows - 1, RowLane().Last()))); // as far as they show
    } else if (const CellMerges::Columns* merged = MergedColumnsAt(row, col)) {
        cells.Set(row, merged->first, row, merged->last);
    }

    const auto place = [](const CellLane& lane, int first, int last, LONG& start, LONG& end) {
        // When the last item is scrolled off, the ones before it are too. When only the first is,
        // the place begins at the first item that still shows: of columns 3 to 5 with 3 gone, it
        // runs from the start of 4 to the end of 5.
        if (lane.IsScrolledOff(last))
            return false;
        start = lane.Start(lane.IsScrolledOff(first) ? lane.first : first);
        end = lane.Start(last) + lane.axis.Length(last) - 1;
        return start <= end && start < lane.room; // hidden ones show nowhere
    };
    // On false the rectangle may be half filled, since the rows are placed before the columns are
    // tried.
    return place(RowLane(), cells.GetMinRow(), cells.GetMaxRow(), rect.top, rect.bottom)
           && place(ColLane(), cells.GetMinCol(), cells.GetMaxCol(), rect.left, rect.right);
}

BOOL CGridCtrl::InvalidateCellRect(int row, int col)
{
    CRect rect;
    // Only cells that scroll both ways take the quick way out by their row. A fixed cell may
    // belong to a merge that shows although its own row does not.
    const bool scrolls = row >= m_fixedRows && col >= m_fixedCols;
    if (!m_redraw || !IsValid(row, col) || (scrolls && !RowLane().IsInView(row))) // most live values are out of view
        return FALSE;
    if (!GetShownRect(row, col, rect))
        return FALSE;
    InvalidateRect(Covered(rect));
    return TRUE;
}

BOOL CGridCtrl::InvalidateCellRect(const CCellRange& range)
{
    CRect rect;
    // Cutting the range to what is in view keeps both corners placeable, which GetCellRangeRect
    // needs. It also means that fixed cells in the range are not repainted by this call.
    if (!m_redraw || !IsWindow(m_hWnd) || !GetCellRangeRect(range.Intersect(GetVisibleNonFixedCellRange()), rect))
        return FALSE;
    InvalidateRect(Covered(rect));
    return TRUE;
}
