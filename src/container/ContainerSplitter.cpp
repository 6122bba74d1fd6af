/*
 * Draws a small bar on the page and lets the user drag the division it stands on, along with the
 * windows entered for it. m_nPos holds the division in document coordinates, and ClientY gives its
 * place on the screen from that. A drag just inverts a line over the container; when the button is
 * released, SetSplitterPos moves the windows, then the regions and texts, then the bar, and last
 * sends the container a message. A host that sets the position itself leaves the windows where
 * they are.
 */
#include "container/ContainerSplitter.h"

#include "container/ContainerCore.h"
#include "windows/WindowClass.h"
#include "drawing/Selected.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CContainerSplitter, CWnd)
    ON_WM_CREATE()
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_MOUSEMOVE()
    ON_WM_CAPTURECHANGED()
END_MESSAGE_MAP()

CContainerSplitter::CContainerSplitter(ContainerCore& container) : m_container(container)
{
    // Thrown here, so that an object which exists has its window class and Create can rely on it.
    if (!RegisterControlClass("CContainerSplitter"))
        AfxThrowResourceException();
}

BOOL CContainerSplitter::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    return CWnd::Create("CContainerSplitter", "", style, rect, parent, id);
}

int CContainerSplitter::OnCreate(LPCREATESTRUCT create)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (CWnd::OnCreate(create) == -1)
        return -1;
    m_bmpBar.LoadBitmap(10037);
    return 0;
}

void CContainerSplitter::Reset()
{
    // Comes before the position is unset, since hiding the line needs the m_nDragLineY at which it
    // was drawn.
    EndDrag();
    m_nPos = m_nDragLineY = kUnset;
    m_mapDragWnd.clear();
    if (IsWindow(m_hWnd))
        MoveWindow(0, 0, 0, 0);
}

// --- geometry ---

int CContainerSplitter::ClientY() const
{
    CPoint division(0, m_nPos);
    m_container.DocumentToClient(division);
    return division.y;
}

int CContainerSplitter::ContainerWidth() const
{
    CRect window;
    m_container.GetWindowRect(window);
    return window.Width();
}

CRect CContainerSplitter::BarRect() const
{
    const int y = ClientY();
    if (y <= 0)
        return {0, 0, 0, 0};
    return {CPoint(std::max(0, (ContainerWidth() - kWidth) / 2), y - kHeight / 2), CSize(kWidth, kHeight)};
}

// --- moving the division ---

CRect CContainerSplitter::Moved(const CRect& window, int mode, int by) const
{
    // Mode 1 keeps the top edge, mode 3 the bottom one, and the others move both. A window from
    // 100 to 200 moved by 30 goes to 100 to 230 in mode 1, 130 to 200 in mode 3 and 130 to 230
    // otherwise.
    return {window.left, window.top + (mode == 1 ? 0 : by), window.right, window.bottom + (mode == 3 ? 0 : by)};
}

bool CContainerSplitter::HasRoom(int by) const
{
    // One window that would lose its whole height stops the move for all: in mode 3, one from 100
    // to 200 allows 99 but not 100. Windows that have no height already do not count.
    return std::all_of(m_mapDragWnd.begin(), m_mapDragWnd.end(), [&](const auto& entry) {
        const CRect window = m_container.GetCtrlRect(entry.first);
        return window.Height() <= 0 || Moved(window, entry.second, by).Height() > 0;
    });
}

void CContainerSplitter::MoveWindows(int by, std::vector<CRect>& painted)
{
    for (const auto& [id, mode] : std::map(m_mapDragWnd)) { // an edit that ends may bring the next page
        const CRect window = m_container.GetCtrlRect(id);
        if (window.Height() < 1)
            continue;
        const CRect moved = Moved(window, mode, by);
        m_container.MoveWndRect(id, moved.left, moved.top, moved.Width(), moved.Height(), true);

        // Looked up after the move, which may have ended an edit and so brought another page.
        CWnd* control = m_container.GetWnd(id);
        if (!control || !IsWindow(control->m_hWnd))
            continue;
        control->Invalidate(FALSE);
        char className[256];
        if (m_container.GetWndType(id) == WT_Plugin && GetClassName(control->m_hWnd, className, sizeof className)
            && !strcmp(className, "Static")) { // it shows the page beneath it
            CRect rect;
            control->GetWindowRect(rect);
            m_container.ScreenToClient(rect);
            painted.push_back(rect);
        }
    }
}

void CContainerSplitter::SetSplitterPos(int pos, bool apply)
{
    const int by = pos - m_nPos;
    if (by && apply && !HasRoom(by))
        return;
    std::vector<CRect> painted;
    if (by && apply)
        MoveWindows(by, painted);
    // pos - by is the position at the start. Going from 250 to 300, m_nPos must still be 250 here;
    // if Reset ran while the windows moved, it is kUnset and the rest would act on the wrong page.
    if (m_nPos != pos - by)
        return; // and that has no division yet
    // Needs the old m_nPos and so stands before the assignment. Regions and texts follow the
    // division even when apply is false and the windows stay.
    if (by && m_nPos > 0)
        m_container.ShiftOverlaysBelow(m_nPos, by);
    m_nPos = pos;
    MoveWindow(BarRect());
    if (!by)
        return;

    if (apply)
        RepaintContainer();
    const int y = ClientY();
    m_container.InvalidateRect(CRect(0, y - 2, ContainerWidth(), y + 3), FALSE);
    for (const CRect& rect : painted)
        m_container.InvalidateRect(rect);
    // Comes last because SendMessage returns after the handler has run, and the handler should
    // find the new position in place.
    m_container.SendMessage(m_nNotifyMsg, m_nPos);
}

void CContainerSplitter::RepaintContainer() // but not under its windows
{
    const bool clips = m_container.GetStyle() & WS_CLIPCHILDREN;
    m_container.ModifyStyle(0, WS_CLIPCHILDREN);
    m_container.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
    if (!clips)
        m_container.ModifyStyle(WS_CLIPCHILDREN, 0);
}

// --- dragging ---

CRect CContainerSplitter::DragLineRect() const { return {0, m_nDragLineY - 1, ContainerWidth(), m_nDragLineY + 2}; }

void CContainerSplitter::InvertDragLine()
{
    const CRect line = DragLineRect();
    CWindowDC dc(&m_container);
    const Selected brush(&dc, CDC::GetHalftoneBrush());
    // PATINVERT is an exclusive or: a second call on the same line brings the old pixels back, so
    // m_nDragLineY must not change while the line is shown.
    dc.PatBlt(line.left, line.top, line.Width(), line.Height(), PATINVERT);
    m_lineShown = !m_lineShown;
}

// Live values may have been painted over the line: what it covered is painted anew.
void CContainerSplitter::HideDragLine()
{
    if (!m_lineShown)
        return;
    InvertDragLine();
    m_container.RedrawWindow(DragLineRect(), nullptr, RDW_INVALIDATE | RDW_UPDATENOW | RDW_ALLCHILDREN);
}

// No further than a person sees it, who could not bring it back.
int CContainerSplitter::Dragged(int mouseY) const
{
    CRect page;
    m_container.GetClientRect(page);
    // The result is a distance from the division, not a position. Were kHeight 10, a division at
    // 100 on a page 400 high could go by -90 to 290. On a very low page the max keeps the upper
    // bound from falling below the lower one, which std::clamp does not allow.
    const int y = ClientY(), lowest = std::max<int>(page.bottom - kHeight, kHeight);
    return std::clamp(mouseY, kHeight - y, lowest - y);
}

void CContainerSplitter::MoveDragLine(int mouseY)
{
    // The old line has to go before m_nDragLineY changes, or it would be inverted at the new place
    // and stay at the old one.
    HideDragLine();
    m_nDragLineY = ClientY() + Dragged(mouseY);
    InvertDragLine();
}

void CContainerSplitter::EndDrag()
{
    HideDragLine();
    m_bDragging = false;
}

void CContainerSplitter::OnLButtonDown(UINT keys, CPoint point)
{
    m_bDragging = true;
    m_bMoved = false;
    SetCapture();
    MoveDragLine(0);
    CWnd::OnLButtonDown(keys, point);
}

void CContainerSplitter::OnMouseMove(UINT keys, CPoint point)
{
    if (m_bDragging && GetCapture() == this) {
        m_bMoved = true;
        MoveDragLine(point.y);
    }
    CWnd::OnMouseMove(keys, point);
}

void CContainerSplitter::OnLButtonUp(UINT keys, CPoint point)
{
    // Read first, as EndDrag clears m_bDragging. ReleaseCapture then leads to OnCaptureChanged and
    // a second EndDrag, which finds no line and changes nothing.
    const bool moved = m_bDragging && m_bMoved;
    EndDrag();
    ReleaseCapture();
    // SetSplitterPos sends the container a message, and what that sets off may destroy this
    // window; its members are then not to be touched.
    const StillThere here(this);
    if (moved)
        SetSplitterPos(m_nPos + Dragged(point.y), true);
    if (!here)
        return;
    Invalidate(FALSE);
    CWnd::OnLButtonUp(keys, point);
}

void CContainerSplitter::OnLButtonDblClk(UINT keys, CPoint point)
{
    m_bMoved = false; // the second press of a double click drags nothing
    CWnd::OnLButtonDblClk(keys, point);
}

void CContainerSplitter::OnCaptureChanged(CWnd* window)
{
    // Capture lost to another window ends the drag without moving the division.
    EndDrag();
    CWnd::OnCaptureChanged(window);
}

BOOL CContainerSplitter::OnSetCursor(CWnd*, UINT, UINT)
{
    ::SetCursor(LoadCursor(nullptr, IDC_SIZENS));
    return TRUE;
}

void CContainerSplitter::OnPaint()
{
    CPaintDC dc(this);
    PictureDC bar(&dc, m_bmpBar);
    BITMAP size {};
    m_bmpBar.GetBitmap(&size);
    dc.StretchBlt(0, 0, kWidth, kHeight, &bar, 0, 0, size.bmWidth, size.bmHeight, SRCCOPY);
}

// --- for hosts ---

void ContainerCore::SetContainerSplitterPos(int position)
{
    if (m_pSplitter)
        m_pSplitter->SetSplitterPos(position, false);
}

void ContainerCore::AddContainerSplitterWndDrag(int id, int mode)
{
    // A mode outside 0 to 3 counts as 0, so the window moves as a whole; an unknown id is ignored.
    if (m_pSplitter && Cell(id))
        m_pSplitter->AddDragWnd(id, mode >= 0 && mode <= 3 ? mode : 0);
}
