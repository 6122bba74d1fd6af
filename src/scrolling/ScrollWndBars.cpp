// The scrolling window's bars, and everything that moves the document.
#include "scrolling/ScrollWnd.h"

#include "windows/StillThere.h"

static constexpr UINT WM_RECALCPARENT = 0x0368; // a parent that lays its children out answers with the room
static constexpr int kLinesPerNotch = 10;

void CScrollWnd::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    if (m_mapMode == kScaleToFit)
        SetScaleToFitSize(m_totalLogical);
    else
        UpdateBars();
}

// --- which bars the document needs ---

CSize CScrollWnd::GetScrollBarSizes() const
{
    return {GetScrollBarCtrl(SB_VERT) ? 0 : GetSystemMetrics(SM_CXVSCROLL),
            GetScrollBarCtrl(SB_HORZ) ? 0 : GetSystemMetrics(SM_CYHSCROLL)};
}

BOOL CScrollWnd::GetTrueClientSize(CSize& size, CSize& bars) const
{
    CRect client;
    GetClientRect(client);
    size = client.Size();
    bars = GetScrollBarSizes();
    if (GetStyle() & WS_VSCROLL)
        size.cx += bars.cx;
    if (GetStyle() & WS_HSCROLL)
        size.cy += bars.cy;
    return size.cx > bars.cx && size.cy > bars.cy;
}

// A bar takes room from the client area, which can make the other one necessary. One that always shows takes it too.
CScrollWnd::BarState CScrollWnd::GetScrollBarState(CSize client, bool barsInside) const
{
    const CSize bars = barsInside ? GetScrollBarSizes() : CSize(0, 0);
    BarState state = {CSize(0, 0), m_totalDevice - client, GetDeviceScrollPosition()};
    if (m_alwaysShowVScroll)
        state.range.cx += bars.cx;
    state.need.cx = state.range.cx > 0;
    if (state.need.cx)
        state.range.cy += bars.cy;
    state.need.cy = state.range.cy > 0;
    if (state.need.cy && !m_alwaysShowVScroll)
        state.range.cx += bars.cx;
    if (state.need.cy && !state.need.cx && state.range.cx > 0) {
        state.need.cx = 1;
        state.range.cy += bars.cy;
    }
    state.moveTo.x = state.need.cx ? std::min(state.moveTo.x, state.range.cx) : 0;
    state.moveTo.y = state.need.cy ? std::min(state.moveTo.y, state.range.cy) : 0;
    return state;
}

void CScrollWnd::UpdateBars()
{
    if (m_insideUpdate)
        return;
    m_insideUpdate = TRUE;
    CRect room(0, 0, 0, 0);
    CWnd* parent = GetParent();
    const StillThere here(this);
    const bool barsInside = !parent || !parent->SendMessage(WM_RECALCPARENT, 0, reinterpret_cast<LPARAM>(&room));
    if (!here)
        return;
    CSize client = room.Size(), bars = GetScrollBarSizes();
    if (barsInside && !GetTrueClientSize(client, bars)) {
        GetClientRect(room);
        if (!room.IsRectEmpty())
            EnableScrollBarCtrl(SB_BOTH, FALSE);
        if (here)
            m_insideUpdate = FALSE;
        return;
    }
    const BarState state = GetScrollBarState(client, barsInside);
    if (state.need.cx)
        client.cy -= bars.cy;
    if (state.need.cy || m_alwaysShowVScroll)
        client.cx -= bars.cx;
    ScrollToDevicePosition(state.moveTo);
    UpdateHorizontalBar(state.need.cx, client.cx, state.range.cx);
    if (here)
        UpdateVerticalBar(state.need.cy, client.cy, state.range.cy);
    if (here)
        m_insideUpdate = FALSE;
}

static SCROLLINFO Extent(UINT mask, int total, int page)
{
    return {sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE | mask, 0, total - 1, static_cast<UINT>(page), 0, 0};
}

// A bar that comes or goes resizes the window, and who hears of that may end it.
void CScrollWnd::UpdateHorizontalBar(bool needed, int page, int limit)
{
    const StillThere here(this);
    EnableScrollBarCtrl(SB_HORZ, needed);
    if (!here || !needed)
        return;
    SCROLLINFO info = Extent(0, m_totalDevice.cx, page);
    if (!SetScrollInfo(SB_HORZ, &info))
        SetScrollRange(SB_HORZ, 0, limit);
}

void CScrollWnd::UpdateVerticalBar(bool needed, int page, int limit)
{
    const StillThere here(this);
    EnableScrollBarCtrl(SB_VERT, needed || m_alwaysShowVScroll);
    if (!here)
        return;
    if (needed) {
        SCROLLINFO info = Extent(SIF_DISABLENOSCROLL, m_totalDevice.cy, page);
        if (!SetScrollInfo(SB_VERT, &info))
            SetScrollRange(SB_VERT, 0, limit);
    } else if (m_alwaysShowVScroll) {
        SCROLLINFO nothing = Extent(SIF_DISABLENOSCROLL, 1, 1); // shown, and disabled
        SetScrollInfo(SB_VERT, &nothing);
    }
}

// --- moving the document ---

void CScrollWnd::ScrollToDevicePosition(POINT p)
{
    const int oldX = GetScrollPos(SB_HORZ);
    SetScrollPos(SB_HORZ, p.x);
    const int oldY = GetScrollPos(SB_VERT);
    SetScrollPos(SB_VERT, p.y);
    ScrollWindow(oldX - p.x, oldY - p.y);
}

void CScrollWnd::OnHScroll(UINT code, UINT position, CScrollBar* control)
{
    if (control && control->SendChildNotifyLastMsg())
        return;
    if (control == GetScrollBarCtrl(SB_HORZ))
        OnScroll(MAKEWORD(code, 0xFF), position);
}

void CScrollWnd::OnVScroll(UINT code, UINT position, CScrollBar* control)
{
    if (control && control->SendChildNotifyLastMsg())
        return;
    if (control == GetScrollBarCtrl(SB_VERT))
        OnScroll(MAKEWORD(0xFF, code), position);
}

// How far a scroll code moves from where the bar stands.
static int Distance(int code, const SCROLLINFO& bar, int line, int page)
{
    switch (code) {
    case SB_LINEUP: return -line;
    case SB_LINEDOWN: return line;
    case SB_PAGEUP: return -page;
    case SB_PAGEDOWN: return page;
    case SB_THUMBTRACK: return bar.nTrackPos - bar.nPos; // the message itself carries only 16 bits of it
    case SB_TOP: return -bar.nPos;
    case SB_BOTTOM: return INT32_MAX;
    default: return 0;
    }
}

BOOL CScrollWnd::OnScroll(UINT code, UINT, BOOL doScroll)
{
    SCROLLINFO horizontal = {sizeof horizontal}, vertical = {sizeof vertical};
    GetScrollInfo(SB_HORZ, &horizontal);
    GetScrollInfo(SB_VERT, &vertical);
    const CSize by(Distance(LOBYTE(code), horizontal, m_lineDevice.cx, m_pageDevice.cx),
                   Distance(HIBYTE(code), vertical, m_lineDevice.cy, m_pageDevice.cy));
    const BOOL moves = OnScrollBy(by, doScroll);
    if (moves && doScroll)
        UpdateWindow();
    return moves;
}

bool CScrollWnd::CanScroll(int bar) const
{
    if (const CScrollBar* control = GetScrollBarCtrl(bar))
        return control->IsWindowEnabled();
    return GetStyle() & (bar == SB_VERT ? WS_VSCROLL : WS_HSCROLL);
}

int CScrollWnd::Within(int bar, LONGLONG position)
{
    return CanScroll(bar) ? std::clamp<LONGLONG>(position, 0, std::max(0, GetScrollLimit(bar))) : 0;
}

BOOL CScrollWnd::OnScrollBy(CSize by, BOOL doScroll)
{
    const auto moved = [this](int bar, int from, int distance) {
        return CanScroll(bar) ? Within(bar, LONGLONG(from) + distance) : from;
    };
    const CPoint from = GetDeviceScrollPosition();
    const CPoint to(moved(SB_HORZ, from.x, by.cx), moved(SB_VERT, from.y, by.cy));
    if (to == from)
        return FALSE;
    if (!doScroll)
        return TRUE;
    ScrollWindow(from.x - to.x, from.y - to.y);
    if (to.x != from.x)
        SetScrollPos(SB_HORZ, to.x);
    if (to.y != from.y)
        SetScrollPos(SB_VERT, to.y);
    return TRUE;
}

bool CScrollWnd::ScrollByKey(UINT key)
{
    switch (key) {
    case VK_PRIOR: SendMessage(WM_VSCROLL, SB_PAGEUP); return true;
    case VK_NEXT: SendMessage(WM_VSCROLL, SB_PAGEDOWN); return true;
    case VK_UP: SendMessage(WM_VSCROLL, SB_LINEUP); return true;
    case VK_DOWN: SendMessage(WM_VSCROLL, SB_LINEDOWN); return true;
    case VK_LEFT: SendMessage(WM_HSCROLL, SB_LINELEFT); return true;
    case VK_RIGHT: SendMessage(WM_HSCROLL, SB_LINERIGHT); return true;
    case VK_HOME: ScrollToPosition(CPoint(0, 0)); return true;
    case VK_END: ScrollToPosition(CPoint(0, GetTotalSize().cy)); return true;
    default: return false;
    }
}

void CScrollWnd::ScrollToShow(int top, int bottom)
{
    CRect client;
    GetClientRect(client);
    const CPoint at = GetScrollPosition();
    ScrollToPosition({at.x, std::min<int>(std::max<int>(at.y, bottom - client.Height()), top)});
}

BOOL CScrollWnd::OnMouseWheel(UINT keys, short delta, CPoint p)
{
    const bool scrolls = !(keys & (MK_SHIFT | MK_CONTROL)) && DoMouseWheel(keys, delta, p);
    return scrolls || CWnd::OnMouseWheel(keys, delta, p); // what does not scroll here may scroll the parent
}

BOOL CScrollWnd::DoMouseWheel(UINT, short delta, CPoint)
{
    const bool vertical = CanScroll(SB_VERT);
    if (!vertical && !CanScroll(SB_HORZ))
        return FALSE;
    const int page = vertical ? m_pageDevice.cy : m_pageDevice.cx, line = vertical ? m_lineDevice.cy : m_lineDevice.cx;
    const int lines = MulDiv(-delta, kLinesPerNotch, WHEEL_DELTA);
    const int distance = lines == -1 ? -page : std::min(lines * line, page);
    const BOOL moved = OnScrollBy(vertical ? CSize(0, distance) : CSize(distance, 0));
    if (moved)
        UpdateWindow();
    return moved;
}

void CScrollWnd::CenterOnPoint(CPoint centre)
{
    CRect client;
    GetClientRect(client);
    SetScrollPos(SB_HORZ, Within(SB_HORZ, centre.x - client.Width() / 2));
    SetScrollPos(SB_VERT, Within(SB_VERT, centre.y - client.Height() / 2));
}

// --- the window around the document ---

void CScrollWnd::CalcWindowRect(LPRECT rect, UINT adjustType)
{
    if (adjustType != adjustOutside) {
        AdjustWindowRectEx(rect, GetStyle(), FALSE, GetExStyle() & ~WS_EX_CLIENTEDGE);
        return;
    }
    AdjustWindowRectEx(rect, 0, FALSE, GetExStyle());
    if (m_mapMode == kScaleToFit)
        return;
    const CSize room(rect->right - rect->left, rect->bottom - rect->top);
    if (m_totalDevice.cy > room.cy)
        rect->right += GetSystemMetrics(SM_CXVSCROLL);
    if (m_totalDevice.cx > room.cx)
        rect->bottom += GetSystemMetrics(SM_CYHSCROLL);
}

void CScrollWnd::ResizeParentToFit(BOOL shrinkOnly)
{
    CFrameWnd* frame = GetParentFrame();
    if (!frame)
        return;
    CRect window;
    GetWindowRect(window);
    CRect around = window;
    CalcWindowRect(around);
    const CSize now = window.Size() - (around.Size() - window.Size()); // the client area without bars
    CSize wanted = m_totalDevice;
    const auto keepSmaller = [&] {
        if (shrinkOnly && now.cx <= m_totalDevice.cx)
            wanted.cx = now.cx;
        if (shrinkOnly && now.cy <= m_totalDevice.cy)
            wanted.cy = now.cy;
    };
    keepSmaller();
    CRect outside(CPoint(0, 0), wanted);
    CalcWindowRect(outside, adjustOutside);
    wanted = outside.Size();
    keepSmaller();

    CRect whole;
    frame->GetWindowRect(whole);
    const CSize size = whole.Size() + wanted - now;
    frame->SetWindowPos(nullptr, 0, 0, size.cx, size.cy, SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}
