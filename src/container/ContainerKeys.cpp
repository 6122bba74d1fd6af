// Keys, the wheel and the pointer on a page. PreTranslateMessage sees every message of the container's windows.
#include "container/ContainerCore.h"

#include "container/ContainerSplitter.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

// The innermost page that is the window or holds it; null: none.
static ContainerCore* PageAround(HWND window)
{
    ContainerCore* page = nullptr;
    for (; window && !page; window = GetParent(window))
        page = dynamic_cast<ContainerCore*>(CWnd::FromHandlePermanent(window));
    return page;
}

static HWND DialogAround(HWND window)
{
    char name[8] = "";
    HWND each = GetParent(window);
    while (each && (!GetClassName(each, name, sizeof name) || strcmp(name, "#32770")))
        each = GetParent(each);
    return each && IsChild(each, window) ? each : nullptr;
}

static bool IsLeading(WPARAM key) { return (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_RETURN || key == VK_TAB; }

BOOL ContainerCore::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    bool wasUnseen = false;
    m_wheelPassedOn = false;
    m_tabMark.Update();
    if (const ContainerCore* page = PageAround(message->hwnd); page && page != this) // one within this has seen to it
        return CScrollWnd::PreTranslateMessage(message);
    switch (message->message) {
    case WM_LBUTTONDOWN: m_pressedLife = LifeAt(message->hwnd); [[fallthrough]];
    case WM_RBUTTONDOWN: m_tabMark.Put(nullptr); break;
    case WM_LBUTTONDBLCLK: // means what the first press meant
        if (LifeAt(message->hwnd) != m_pressedLife)
            return TRUE;
        break;
    case WM_MOUSEMOVE:
        if (!m_mapTooltip.empty())
            OnPointerMoved(*message);
        break;
    case WM_KEYDOWN:
        wasUnseen = TakeUnseenKeys();
        if (here && message->wParam == VK_TAB)
            MoveTabFocus();
        if (here && IsLeading(message->wParam))
            PostMessage(kKeyLed); // comes when the window has done what the key says
        break;
    case WM_KEYUP:
        if (message->wParam == VK_TAB && m_pTabFocusWnd && IsWindow(m_pTabFocusWnd->m_hWnd)
            && !HoldsFocus(*m_pTabFocusWnd))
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
    return !here || wasUnseen || CScrollWnd::PreTranslateMessage(message); // a host may close the page in each of these
}

// From a window that the host has taken out of sight by an empty place: nobody would see what it does.
bool ContainerCore::TakeUnseenKeys()
{
    const int id = IdAround(::GetFocus());
    if (!Cell(id) || !GetCtrlRect(id).IsRectEmpty())
        return false;
    m_pTabFocusWnd = GetWnd(id); // Tab goes on from there
    SetFocus();
    return true;
}

// The keys go to what is below the pointer when a tip had them. Whoever has them else may be typing.
void ContainerCore::OnPointerMoved(const MSG& message)
{
    if (!IsTooltipUsing())
        return;
    const StillThere here(this);
    HideTooltip();
    const HWND focus = ::GetFocus();
    if (!here || (focus && ::GetWindowLong(focus, GWL_STYLE) & WS_CHILD))
        return;
    CWnd* window = GetWnd(GetWndIDByHwnd(message.hwnd));
    (window && IsWindow(window->m_hWnd) ? window : this)->SetFocus();
}

// --- Tab ---

std::vector<int> ContainerCore::TabOrder() const
{
    std::vector<int> order = m_vecTabList;
    if (GetKeyState(VK_SHIFT) < 0)
        std::ranges::reverse(order);
    return order;
}

// Tab goes from the window that has the focus, or holds what has it, to the next one in the host's order that can take
// it; with Shift to the one before. Behind the last one it leaves the page, if that stands in something else. False:
// there is no other window.
bool ContainerCore::MoveTabFocus()
{
    HWND from = ::GetFocus();
    if (!::IsChild(m_hWnd, from))
        from = m_pTabFocusWnd ? m_pTabFocusWnd->m_hWnd : nullptr;
    const int id = IdAround(from);
    if (IsCellEdited(id)) { // Tab leads to its next cell
        m_pTabFocusWnd = GetWnd(id);
        return true;
    }
    const std::vector<int> order = TabOrder();
    const auto current = std::ranges::find(order, id);
    const auto next = current == order.end() ? order.begin() : current + 1;
    const auto reach = [this](int each) { return GoByTab(each); };
    return std::any_of(next, order.end(), reach) || LeaveByTab() || std::any_of(order.begin(), current, reach);
}

bool ContainerCore::GoByTab(int id)
{
    const ZAM_WNDCELL* cell = Cell(id);
    CWnd* next = cell && cell->m_bUsing && !GetCtrlRect(id).IsRectEmpty() ? GetWnd(id) : nullptr;
    if (!next || !IsWindow(next->m_hWnd) || !next->IsWindowEnabled() || HoldsFocus(*next)) // some are listed twice
        return false;
    m_pTabFocusWnd = next; // before whoever loses the focus tells the host, who may delete it
    m_tabMark.Put(next->m_hWnd);
    const StillThere here(this);
    next->SetFocus();
    if (here)
        BringIntoView(m_tabMark.Place());
    return true;
}

// To the next control of the dialog or window of the page around this one. False: there is none.
bool ContainerCore::LeaveByTab()
{
    if (ContainerCore* page = PageAround(::GetParent(m_hWnd)))
        return page->MoveTabFocus();
    const HWND dialog = DialogAround(m_hWnd);
    const HWND next = dialog ? ::GetNextDlgTabItem(dialog, m_hWnd, GetKeyState(VK_SHIFT) < 0) : nullptr;
    if (!next || next == m_hWnd)
        return false;
    ::SendMessage(dialog, WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(next), TRUE);
    return true;
}

// A dialog's Tab comes to the page as a whole, and goes on to the first window, or with Shift to the last one; once
// whoever moves the focus is ready, who may have another window in mind.
void ContainerCore::OnSetFocus(CWnd* old)
{
    if (GetKeyState(VK_TAB) < 0 && !(old && IsChild(old)) && (DialogAround(m_hWnd) || PageAround(::GetParent(m_hWnd))))
        PostMessage(kEnteredByTab);
    CScrollWnd::OnSetFocus(old);
}

LRESULT ContainerCore::OnEnteredByTab(WPARAM, LPARAM)
{
    if (::GetFocus() == m_hWnd)
        std::ranges::any_of(TabOrder(), [this](int id) { return GoByTab(id); });
    return 0;
}

// --- scrolling ---

// Where a window is larger than the page shows, the page goes along with the keys.
LRESULT ContainerCore::OnKeyLed(WPARAM, LPARAM)
{
    const int id = IdAround(::GetFocus());
    const ZAM_WNDCELL* cell = Cell(id);
    if (!cell || !m_kinds[cell->m_eType].reached)
        return 0;
    const StillThere here(this); // a virtual grid's host is asked for its cells
    CRect reached = m_kinds[cell->m_eType].reached(id);
    if (!here)
        return 0;
    ScreenToClient(reached);
    BringIntoView(reached);
    return 0;
}

// As much of it as the page has room for.
void ContainerCore::BringIntoView(const CRect& part)
{
    CRect client;
    GetClientRect(client);
    if (part.IsRectEmpty())
        return;
    const auto missing = [](int from, int to, int room) {
        return from < 0 && to < room ? from : to > room && from > 0 ? std::min(from, to - room) : 0;
    };
    const CSize by(missing(part.left, part.right, client.right), missing(part.top, part.bottom, client.bottom));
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
