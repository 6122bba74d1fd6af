// Moving a column: its head is dragged with the right button.

#include "grid/CellDrawing.h"
#include "reports/VListParts.h"

// Lets a person move a column by its head, with a small window that carries the title along.
// StartDrag decides whether the press is on a head that can move and captures the mouse,
// OnMouseMove moves the picture, and OnRButtonUp hands both columns to Replace. The handlers share
// m_dragging; while it is false, they leave the mouse to the base grid. Losing the capture ends
// the drag and moves nothing.
void VList::OnRButtonDown(UINT flags, CPoint point)
{
    if (!StartDrag(point))
        CGridCtrl::OnRButtonDown(flags, point);
}

// The picture shows the whole group of a merged head.
bool VList::StartDrag(CPoint point)
{
    const CCellID at = GetCellFromPt(point);
    CGridCellBase* cell = GetCell(at.row, at.col);
    if (!m_dragEnabled || !m_horizontal || !cell || at.col < GetFixedColumnCount() || MouseOverColumnResizeArea(point))
        return false;
    const GV_MERGE* merge = MergeAt(at.row, at.col);
    const CCellRange head = merge ? merge->range : CCellRange(at.row, at.col, at.row, at.col);
    if (head.GetMinRow() > 0) // a title within its group
        return false;
    CRect rect;
    if (!GetCellRangeRect(head, rect))
        return false;
    m_dragStart = at;
    // Where the pointer is within the head, so that the picture does not jump to it at the first
    // move.
    m_dragOffset = point - rect.TopLeft();
    ShowDragImage(*cell, Covered(rect));
    m_dragging = true;
    SetCapture();
    return true;
}

void VList::ShowDragImage(CGridCellBase& cell, const CRect& rect)
{
    CString title = cell.GetText();
    title.Remove('&');
    const COLORREF colour = cell.GetTextClr();
    m_dragImage.SetBkColor(GetFixedBkColor());
    m_dragImage.SetTextColor(colour == CLR_DEFAULT ? GetFixedTextColor() : colour);
    if (const LOGFONT* font = cell.GetFont()) {
        // A font object can't be created again while it still holds a font.
        m_dragFont.DeleteObject();
        m_dragFont.CreateFontIndirect(font);
        m_dragImage.SetFont(&m_dragFont);
    }
    m_dragImage.SetWindowText(title);
    m_dragImage.MoveWindow(rect);
    m_dragImage.ShowWindow(SW_SHOW);
}

void VList::OnMouseMove(UINT flags, CPoint point)
{
    if (!m_dragging) {
        CGridCtrl::OnMouseMove(flags, point);
        return;
    }
    CRect rect;
    m_dragImage.GetClientRect(rect);
    m_dragImage.MoveWindow(CRect(point - m_dragOffset, rect.Size()));
}

void VList::EndDrag()
{
    m_dragging = false;
    m_dragImage.ShowWindow(SW_HIDE);
}

void VList::OnRButtonUp(UINT flags, CPoint point)
{
    if (!m_dragging) {
        CGridCtrl::OnRButtonUp(flags, point);
        return;
    }
    // ReleaseCapture calls OnCaptureChanged before it returns, which then finds the drag already
    // over.
    EndDrag();
    ReleaseCapture();
    const CCellID at = GetCellFromPt(point);
    if (!IsValid(at) || at.col < GetFixedColumnCount())
        return;
    // Replace draws all anew and so drops the summary lines; FinishLayout puts them back. If
    // nothing was moved, they are still there.
    if (Replace(m_dragStart.col, at.col))
        FinishLayout();
    if (IGridNotifyMsg* owner = GetGridNotifyMsg())
        owner->ManualResizeColNotify(this, m_dragStart.col, GetColumnWidth(m_dragStart.col));
}

void VList::OnCaptureChanged(CWnd* window)
{
    if (m_dragging)
        EndDrag();
    CGridCtrl::OnCaptureChanged(window);
}
