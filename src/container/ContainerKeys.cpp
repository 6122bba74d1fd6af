// Keys, the wheel and the pointer on a page. PreTranslateMessage sees every message of the container's windows.
#include "container/ContainerCore.h"

#include "container/ContainerSplitter.h"
#include "windows/StillThere.h"

BOOL ContainerCore::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    m_wheelPassedOn = false;
    m_tabMark.Update();
    switch (message->message) {
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN: m_tabMark.Put(nullptr); break;
    case WM_MOUSEMOVE:
        if (!m_mapTooltip.empty())
            OnPointerMoved(*message);
        break;
    case WM_KEYDOWN:
        if (message->wParam == VK_TAB)
            MoveTabFocus();
        break;
    case WM_KEYUP:
        if (message->wParam == VK_TAB && m_pTabFocusWnd && IsWindow(m_pTabFocusWnd->m_hWnd))
            m_pTabFocusWnd->SetFocus();
        break;
    case WM_RBUTTONUP:
        if (!m_pSplitter || !m_pSplitter->IsDragging())
            Tell(&CContainerListener::OnRButtonUp, GetWndIDByHwnd(message->hwnd), int(message->pt.x),
                 int(message->pt.y));
        break;
    case WM_MOUSEWHEEL:
        HideTooltip();
        if (const bool passedOn = ForwardWheel(*message); here)
            m_wheelPassedOn = passedOn;
        break;
    }
    return !here || CScrollWnd::PreTranslateMessage(message); // a host may close the page in each of these
}

void ContainerCore::OnPointerMoved(const MSG& message)
{
    if (!IsTooltipUsing())
        return;
    HideTooltip();
    CWnd* window = GetWnd(GetWndIDByHwnd(message.hwnd));
    (window && IsWindow(window->m_hWnd) ? window : this)->SetFocus();
}

// Tab goes from the window that has the focus, or holds what has it, to the next one in the host's order that can take
// it; with Shift to the one before.
void ContainerCore::MoveTabFocus()
{
    HWND child = ::GetFocus();
    while (child && ::GetParent(child) != m_hWnd)
        child = ::GetParent(child);
    if (!child && m_pTabFocusWnd)
        child = m_pTabFocusWnd->m_hWnd;

    const auto stands = [&](int id) {
        const CWnd* window = OnPage(id);
        return child && window && window->m_hWnd == child;
    };
    const auto current = std::find_if(m_vecTabList.begin(), m_vecTabList.end(), stands);
    const bool isListed = current != m_vecTabList.end(); // else it begins at the first one, or at the last
    const size_t from = current - m_vecTabList.begin(), count = m_vecTabList.size() + !isListed;
    const bool back = GetKeyState(VK_SHIFT) < 0;
    for (size_t step = 1; step < count; ++step) {
        const int id = m_vecTabList[(from + (back ? count - step : step)) % count];
        const ZAM_WNDCELL* cell = isListed && id == *current ? nullptr : Cell(id); // some are listed twice
        CWnd* next = cell && cell->m_bUsing ? GetWnd(id) : nullptr;
        if (next && IsWindow(next->m_hWnd) && next->IsWindowEnabled()) {
            m_pTabFocusWnd = next; // before whoever loses the focus tells the host, who may delete it
            m_tabMark.Put(next->m_hWnd);
            const StillThere here(this);
            next->SetFocus();
            if (here)
                ScrollToTabMark();
            return;
        }
    }
}

// As much of the frame as the page has room for.
void ContainerCore::ScrollToTabMark()
{
    CRect client;
    GetClientRect(client);
    const CRect mark = m_tabMark.Place();
    if (mark.IsRectEmpty())
        return;
    const auto missing = [](int from, int to, int room) {
        return from < 0 && to < room ? from : to > room && from > 0 ? std::min(from, to - room) : 0;
    };
    const CSize by(missing(mark.left, mark.right, client.right), missing(mark.top, mark.bottom, client.bottom));
    if (by != CSize(0, 0))
        ScrollToPosition(GetScrollPosition() + by);
}

// The page scrolls wherever the pointer is, unless what has the focus keeps the wheel. Whether it did.
bool ContainerCore::ForwardWheel(const MSG& message)
{
    const ZAM_WNDCELL* focused = Cell(GetWndIDByHwnd(::GetFocus()));
    if ((focused && m_kinds[focused->m_eType].keepsWheel) || message.hwnd == m_hWnd)
        return false;
    const StillThere here(this);
    m_passingWheelOn = true;
    SendMessage(WM_MOUSEWHEEL, message.wParam, message.lParam);
    if (here)
        m_passingWheelOn = false;
    return true;
}

BOOL ContainerCore::OnMouseWheel(UINT keys, short delta, CPoint point)
{
    if (m_wheelPassedOn && !m_passingWheelOn) // the same notch again, handed up by the window it went to
        return TRUE;
    return CScrollWnd::OnMouseWheel(keys, delta, point);
}

void ContainerCore::OnLButtonDown(UINT keys, CPoint point)
{
    const StillThere here(this);
    SetFocus(); // a host that hears of a field's end may close the page
    if (here)
        CScrollWnd::OnLButtonDown(keys, point);
}

UINT ContainerCore::OnGetDlgCode()
{
    return DLGC_WANTARROWS | DLGC_WANTCHARS | (GetKeyState(VK_CONTROL) < 0 ? 0 : DLGC_WANTTAB);
}

void ContainerCore::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    const StillThere here(this);
    ScrollByKey(key);
    if (here)
        CScrollWnd::OnKeyDown(key, repeat, flags);
}
