// Dragging the splitter's bar, and which pane has the focus.
#include "scrolling/StaticSplitterWnd.h"

#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

// --- dragging ---

void CStaticSplitterWnd::OnLButtonDown(UINT keys, CPoint p)
{
    // The capture keeps the moves and the release coming to this window when the mouse leaves it,
    // over a pane too.
    if (IsOverSplitterBar(p.x, p.y)) {
        SetCapture();
        m_dragging = TRUE;
        SetCursor(m_cursor);
        // DrawGhostBar inverts pixels, so this first ghost is the one that the first move takes
        // away again.
        if (!m_fullDrag)
            DrawGhostBar();
        // The grip within the bar is kept so that the bar does not jump to the mouse: pressed at
        // 103 with the bar at 100 gives 3, and a move to 153 then gives 150.
        m_dragOffset = Along(p) - m_position;
    }
    CWnd::OnLButtonDown(keys, p);
}

void CStaticSplitterWnd::OnMouseMove(UINT keys, CPoint p)
{
    if (keys & MK_LBUTTON && m_dragging) {
        int position = Along(p) - m_dragOffset;
        // A drag just past the near edge can really give -1, which SetSplitterPos would take for
        // the middle. As -2 it is clamped to the near limit.
        if (position == kNotSet)
            position = kNotSet - 1; // not the middle
        if (position != m_position) {
            if (m_fullDrag) {
                if (SetSplitterPos(position, TRUE))
                    UpdateWindow();
            } else {
                // The first call erases the ghost at the old position and the second draws it at
                // the new one, so the position may change only between them. The panes wait for
                // OnCaptureChanged.
                DrawGhostBar();
                SetSplitterPos(position, FALSE);
                DrawGhostBar();
            }
        }
    } else if (IsOverSplitterBar(p.x, p.y)) {
        SetCursor(m_cursor);
    }
    CWnd::OnMouseMove(keys, p);
}

void CStaticSplitterWnd::OnLButtonUp(UINT keys, CPoint p)
{
    // m_dragging stays set here, because ReleaseCapture brings WM_CAPTURECHANGED and
    // OnCaptureChanged finishes the drag.
    if (m_dragging)
        ReleaseCapture();
    CWnd::OnLButtonUp(keys, p);
}

// The drag ends, by the button or because somebody else needs the mouse.
void CStaticSplitterWnd::OnCaptureChanged(CWnd* to)
{
    // The flag is cleared before anything else, so a drag ends once. With full dragging the panes
    // are already in place.
    if (std::exchange(m_dragging, FALSE) && !m_fullDrag) {
        DrawGhostBar();
        UpdateSplitterLayout();
        UpdateWindow();
    }
    CWnd::OnCaptureChanged(to);
}

void CStaticSplitterWnd::OnLButtonDblClk(UINT, CPoint) { SetSplitterPos(); }

BOOL CStaticSplitterWnd::OnSetCursor(CWnd* window, UINT hitTest, UINT message)
{
    CPoint p;
    GetCursorPos(&p);
    ScreenToClient(&p);
    if (window && window->m_hWnd == m_hWnd && hitTest == HTCLIENT && IsOverSplitterBar(p.x, p.y))
        return TRUE; // OnMouseMove has set it
    return CWnd::OnSetCursor(window, hitTest, message);
}

// --- focus and commands ---

BOOL CStaticSplitterWnd::SetActivePane(int pane)
{
    if (!IsPane(pane) || (m_singlePane != kBothPanes && m_singlePane != pane))
        return FALSE;
    // This is stored before the focus moves, because no member may be touched afterwards.
    m_defaultPane = pane;
    ::SetFocus(m_panes[pane]); // may end the splitter
    return TRUE;
}

int CStaticSplitterWnd::GetActivePane() const
{
    for (const int pane : {0, 1})
        if (HoldsFocus(m_panes[pane]))
            return pane;
    return -1;
}

BOOL CStaticSplitterWnd::ActivateNextPane(BOOL next)
{
    if (m_singlePane != kBothPanes)
        return SetActivePane(m_singlePane);
    const int active = GetActivePane();
    // With two panes, next and previous are the same one. The direction counts only when neither
    // has the focus.
    return SetActivePane(IsPane(active) ? 1 - active : next ? 0 : 1);
}

BOOL CStaticSplitterWnd::SetDefaultActivePane(int pane)
{
    if (!IsPane(pane) && pane != -1)
        return FALSE;
    m_defaultPane = pane;
    return TRUE;
}

BOOL CStaticSplitterWnd::SetDefaultActivePane(CWnd* window)
{
    for (const int pane : {0, 1})
        if (window && m_panes[pane] == window->m_hWnd)
            return SetDefaultActivePane(pane);
    return FALSE;
}

void CStaticSplitterWnd::OnSetFocus(CWnd* from)
{
    const int pane = m_singlePane != kBothPanes ? m_singlePane : m_defaultPane;
    if (IsPane(pane) && m_panes[pane])
        ::SetFocus(m_panes[pane]);
    else
        CWnd::OnSetFocus(from);
}

int CStaticSplitterWnd::OnMouseActivate(CWnd* desktop, UINT hitTest, UINT message)
{
    // The parent may destroy the splitter while it is asked, so the members below are read only if
    // it is still there.
    const StillThere here(this);
    const int answer = CWnd::OnMouseActivate(desktop, hitTest, message); // asks the parent
    if (!here)
        return MA_NOACTIVATE;
    if (answer != MA_ACTIVATE && answer != MA_ACTIVATEANDEAT)
        return answer;
    CPoint p;
    GetCursorPos(&p);
    ScreenToClient(&p);
    for (const int pane : {0, 1}) {
        CRect rect;
        if (GetSplitterPaneRect(pane, rect) && rect.PtInRect(p))
            m_defaultPane = pane;
    }
    return answer;
}

// Commands go to the panes first.
BOOL CStaticSplitterWnd::OnCmdMsg(UINT id, int code, void* extra, AFX_CMDHANDLERINFO* info)
{
    const StillThere here(this);
    // The list copies both handles before the first handler runs, so the loop does not read
    // m_panes from a splitter that a command has ended.
    for (const HWND pane : {m_panes[0], m_panes[1]})
        if (CWnd* window = pane ? CWnd::FromHandlePermanent(pane) : nullptr)
            if (window->OnCmdMsg(id, code, extra, info) || !here)
                return TRUE;
    return CWnd::OnCmdMsg(id, code, extra, info);
}
