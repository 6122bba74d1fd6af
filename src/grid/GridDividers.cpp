// Dividers between headings, columns' and rows' alike: dragged, they give a new size; a double click fits it to the
// content.
#include "grid/GridCtrl.h"

static constexpr int kLine = 2; // the thickness of the line that shows a new size

// The divider that the pointer grasps decides the cursor and what a press does.
void CGridCtrl::LookForDivider(CPoint point)
{
    int over = Idle;
    LPCSTR cursor = IDC_ARROW;
    if (m_colsResize && MouseOverColumnResizeArea(point))
        over = OverColDivider, cursor = IDC_SIZEWE;
    else if (m_rowsResize && MouseOverRowResizeArea(point))
        over = OverRowDivider, cursor = IDC_SIZENS;
    if (over == m_mouseMode)
        return;
    m_mouseMode = over;
    SetCursor(LoadCursor(nullptr, cursor));
}

// --- dragging it: m_leftDownCell becomes the cell whose end moves ---

// The hidden ones beside a divider belong to nobody unless they may be dragged open: then the shown one before them is
// meant. -1: there is none.
static int OwnerOfDivider(const CellAxis& axis, int item, bool mayUnhide)
{
    return item < 0 || mayUnhide ? item : axis.ShownBefore(item + 1);
}

void CGridCtrl::StartSizing(bool column, CPoint point)
{
    m_mouseMode = column ? SizingCol : SizingRow;
    m_leftDownArea.Leave();
    const CellLane lane = column ? ColLane() : RowLane();
    int& item = column ? m_leftDownCell.col : m_leftDownCell.row;
    const int distance = column ? point.x : point.y, last = lane.axis.Count() - 1;

    // A hidden last one has no other place to be grasped than the end of all.
    const bool mayUnhide = column ? m_colsUnhide : m_rowsUnhide;
    const bool opensLast =
        mayUnhide && lane.axis.Length(last) < CaptureRange && std::abs(distance - lane.Start(last + 1)) < CaptureRange;
    if (opensLast)
        item = last;
    else if (distance - lane.Start(item) < CaptureRange)
        item = OwnerOfDivider(lane.axis, item - 1, mayUnhide);
    if (item < 0 || lane.IsScrolledOff(item)) {
        m_leftDownCell = CCellID();
        return;
    }

    MoveSizingLine(column, point);
    CRect limits(CPoint(), m_client);
    const int from = lane.Start(item) + ((column ? m_colsHide : m_rowsHide) ? 0 : 1);
    const int to = from + lane.room - lane.FixedLength();
    if (column)
        limits.left = from, limits.right = to;
    else
        limits.top = from, limits.bottom = to;
    ClientToScreen(&limits);
    ClipCursor(&limits);
}

// A line across the client area inverts what it covers. Whatever is painted meanwhile has to carry it too, or it would
// leave traces.
void CGridCtrl::MoveSizingLine(bool column, const CPoint& at)
{
    CRect line(CPoint(), m_client);
    if (column)
        line.left = at.x, line.right = at.x + kLine;
    else
        line.top = at.y, line.bottom = at.y + kLine;
    ShowSizingLine(line);
}

void CGridCtrl::ShowSizingLine(const CRect& line)
{
    if (line == m_sizingLine)
        return;
    CClientDC dc(this);
    DrawSizingLine(&dc, m_sizingLine);
    m_sizingLine = line;
    DrawSizingLine(&dc, m_sizingLine);
}

void CGridCtrl::DrawSizingLine(CDC* dc, const CRect& painted) const
{
    const CRect line = m_sizingLine & painted;
    if (!line.IsRectEmpty())
        dc->InvertRect(&line);
}

void CGridCtrl::EndSizing(bool column, CPoint point)
{
    CPoint origin;
    if (point == m_leftDownPoint || point == CPoint() || !GetCellOrigin(m_leftDownCell, &origin))
        return;
    if (!column) {
        SetRowHeight(m_leftDownCell.row, std::max<int>(m_rowsHide ? 0 : 1, point.y - origin.y));
        return;
    }
    const Remains here(*this);
    const int col = m_leftDownCell.col;
    SetColumnWidth(col, std::max<int>(m_colsHide ? 0 : 1, point.x - origin.x));
    if (here && m_notify)
        m_notify->ManualResizeColNotify(this, col, GetColumnWidth(col));
}

// --- the double click ---

// Fits the shown row or column in front of a divider to its content.
bool CGridCtrl::FitToDivider(bool column, CCellID at, CPoint point)
{
    const CPoint inCell = GetPointClicked(at.row, at.col, point);
    const CellAxis& axis = column ? m_colAxis : m_rowAxis;
    const bool atStart = (column ? inCell.x : inCell.y) < CaptureRange; // of the cell, else at its end
    const int item = axis.ShownBefore((column ? at.col : at.row) + (atStart ? 0 : 1));
    if (item < 0)
        return false;
    const Remains here(*this);
    if (column) {
        AutoSizeColumn(item, m_autoSizeStyle);
        if (here && m_notify)
            m_notify->ManualResizeColNotify(this, item, GetColumnWidth(item));
    } else {
        AutoSizeRow(item);
    }
    return true;
}
