// Clicks on tabs and buttons, scrolling while a button is held, and dragging a tab along the others.
//
// A press makes its tab or button the pushed item and captures the mouse. The item is forgotten before the mouse is
// let go, so that losing it finds nothing to cancel.
#include "docking/TabCtrlService.h"

// After the first step a scroll button waits, then steps on and on. Each direction has its own two timers.
namespace {
constexpr UINT_PTR kWaitLeft = 1, kRepeatLeft = 2, kWaitRight = 3, kRepeatRight = 4;
constexpr UINT kWait = 300, kRepeat = 20;
}

CPoint TabCtrl::OnScreen(CPoint client) const
{
    ClientToScreen(&client);
    return client;
}

// --- what lies under the pointer ---

// The buttons lie still while no tab is selected.
_HTAB* TabCtrl::ItemAt(CPoint point)
{
    for (int button = Close; m_selected && button < ButtonCount; ++button)
        if (m_buttonRects[button].PtInRect(point))
            return &m_buttons[button];
    return HitTest(point);
}

void TabCtrl::AssignHoverArea(CPoint point)
{
    _HTAB* const item = ItemAt(point);
    if (std::exchange(m_hover, item) != item) {
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW | RDW_NOERASE);
        RestartToolTip();
    }
    TRACKMOUSEEVENT leaving {sizeof leaving, TME_LEAVE, m_hWnd, 0};
    _TrackMouseEvent(&leaving);
}

void TabCtrl::OnMouseMove(UINT keys, CPoint point)
{
    CWnd::OnMouseMove(keys, point);
    AssignHoverArea(point);
    if (!m_removeTabs || !GetPushed())
        return;
    const CRect still(m_pressPoint - CSize(3, 3), m_pressPoint + CSize(3, 3));
    if (m_dragging)
        Drag(point);
    else if (!still.PtInRect(point))
        StartDragging(point);
}

LRESULT TabCtrl::OnMouseLeave(WPARAM, LPARAM)
{
    if (std::exchange(m_hover, nullptr))
        Repaint();
    return Default();
}

BOOL TabCtrl::OnSetCursor(CWnd* window, UINT hitTest, UINT message)
{
    return m_behaviorManager->SetCursor(this, m_service.get()) || CWnd::OnSetCursor(window, hitTest, message);
}

// --- pressing ---

void TabCtrl::OnLButtonDown(UINT keys, CPoint point)
{
    if (LButtonDown(point) && SetFocusInChildWnd())
        CWnd::OnLButtonDown(keys, point);
}

void TabCtrl::OnLButtonDblClk(UINT keys, CPoint point)
{
    if (!LButtonDown(point))
        return;
    CWnd::OnLButtonDblClk(keys, point);
    if (_HTAB* tab = GetHover())
        Tell(&TabCtrlNotify::OnLButtonDblClk, tab, OnScreen(point));
}

// Tabs may have moved below a resting pointer.
bool TabCtrl::LButtonDown(CPoint point)
{
    AssignHoverArea(point);
    if (m_hover && !(IsSystemButton(m_hover) ? PressButton() : PressTab(point)))
        return false;
    Repaint();
    return true;
}

bool TabCtrl::PressButton()
{
    m_pushed = m_hover;
    if (m_pushed == &m_buttons[ScrollLeft])
        SetTimer(kWaitLeft, kWait, nullptr);
    else if (m_pushed == &m_buttons[ScrollRight])
        SetTimer(kWaitRight, kWait, nullptr);
    SetCapture();
    return Step();
}

bool TabCtrl::PressTab(CPoint point)
{
    _HTAB* const tab = m_hover;
    if (m_removeTabs && !IsDisable(tab)) {
        m_pressPoint = point;
        m_pushed = tab;
        SetCapture();
    }
    const bool selects = tab != m_selected;
    if (!Tell(&TabCtrlNotify::OnLButtonDown, tab, OnScreen(point)))
        return false;
    if (!selects || !IsExist(tab) || IsDisable(tab))
        return true;
    const StillThere here(this);
    SetSel(tab);
    if (!here)
        return false;
    Repaint();
    return Recalc(true) && (!IsExist(tab) || Tell(&TabCtrlNotify::OnTabSelected, tab));
}

void TabCtrl::OnRButtonDown(UINT keys, CPoint point)
{
    AssignHoverArea(point);
    if (!SetFocusInChildWnd())
        return;
    if (IsSystemButton(m_hover) || Tell(&TabCtrlNotify::OnRButtonDown, m_hover, OnScreen(point)))
        CWnd::OnRButtonDown(keys, point);
}

void TabCtrl::OnRButtonUp(UINT keys, CPoint point)
{
    const StillThere here(this);
    CWnd::OnRButtonUp(keys, point); // may open the host's menu
    if (here && !IsSystemButton(m_hover))
        Tell(&TabCtrlNotify::OnRButtonUp, m_hover, OnScreen(point));
}

void TabCtrl::OnMButtonDown(UINT keys, CPoint point)
{
    if (SetFocusInChildWnd())
        CWnd::OnMButtonDown(keys, point);
}

// --- letting go ---

void TabCtrl::OnLButtonUp(UINT keys, CPoint point)
{
    CWnd::OnLButtonUp(keys, point);
    if (IsSystemButton(m_pushed))
        ReleaseButton(point);
    else if (m_pushed && StopDragging(false))
        Repaint();
}

// A clicked button stays pressed for as long as the host works on it.
void TabCtrl::ReleaseButton(CPoint point)
{
    _HTAB* const item = m_pushed;
    const auto button = static_cast<Button>(item - m_buttons);
    const CRect rect = m_buttonRects[button];
    StopScrolling();
    Repaint();
    if ((button != Close && button != Menu) || !rect.PtInRect(point))
        return;
    m_pushed = item;
    const auto event = button == Close ? &TabCtrlNotify::OnCloseButtonClicked : &TabCtrlNotify::OnMenuButtonClicked;
    if (!Tell(event, &rect, OnScreen(point)))
        return;
    m_pushed = nullptr;
    Repaint();
}

void TabCtrl::OnCaptureChanged(CWnd* to)
{
    if (to != this) {
        StopScrolling();
        if (!StopDragging(true))
            return;
        Repaint();
    }
    CWnd::OnCaptureChanged(to);
}

// --- scrolling ---

bool TabCtrl::Step()
{
    const bool left = m_pushed == &m_buttons[ScrollLeft];
    if (!left && m_pushed != &m_buttons[ScrollRight])
        return true;
    m_scrollOffset += left ? -m_scrollingStep : m_scrollingStep;
    Repaint();
    return Recalc(true);
}

void TabCtrl::OnTimer(UINT_PTR id)
{
    if (id == kWaitLeft || id == kWaitRight) {
        KillTimer(id);
        if (IsSystemButton(m_pushed))
            SetTimer(id == kWaitLeft ? kRepeatLeft : kRepeatRight, kRepeat, nullptr);
    } else if ((id == kRepeatLeft || id == kRepeatRight) && m_hover == m_pushed && !Step()) {
        return;
    }
    CWnd::OnTimer(id);
}

void TabCtrl::StopScrolling()
{
    if (!IsSystemButton(m_pushed))
        return;
    for (const UINT_PTR timer : {kWaitLeft, kRepeatLeft, kWaitRight, kRepeatRight})
        KillTimer(timer);
    m_pushed = nullptr;
    if (::GetCapture() == m_hWnd)
        ReleaseCapture();
}

// --- dragging ---

void TabCtrl::StartDragging(CPoint point)
{
    m_dragging = true;
    KeyboardHook::Add(this);
    m_savedOrder.clear();
    for (const auto& tab : m_tabs)
        m_savedOrder.push_back(tab.get());
    Tell(&TabCtrlNotify::OnStartDrag, m_pushed, OnScreen(point));
}

void TabCtrl::Drag(CPoint point)
{
    const bool outside = !m_ctrlArea.PtInRect(point);
    if (!outside && SwapWithHovered(point)) {
        if (!Recalc(true))
            return;
        AssignHoverArea(point);
        Repaint();
    }
    Tell(&TabCtrlNotify::OnDrag, m_pushed, OnScreen(point), outside);
}

// Only where the pointer will still be on the dragged tab afterwards, so that the two do not change back at the next
// move.
bool TabCtrl::SwapWithHovered(CPoint point)
{
    _HTAB *const dragged = m_pushed, *const hovered = GetHover();
    if (!hovered || hovered == dragged)
        return false;
    const bool isLeft = GetIndex(hovered) < GetIndex(dragged);
    const int width = Look(dragged).rect.Width();
    CRect band = Look(hovered).rect;
    if (isLeft)
        band.right = band.left + width;
    else
        band.left = band.right - width;
    if (!band.PtInRect(point))
        return false;
    isLeft ? RemoveBefore(hovered, dragged) : RemoveAfter(hovered, dragged);
    return true;
}

bool TabCtrl::StopDragging(bool cancel)
{
    _HTAB* const tab = GetPushed();
    if (!tab)
        return true;
    m_pushed = nullptr;
    if (::GetCapture() == m_hWnd)
        ReleaseCapture();
    if (!std::exchange(m_dragging, false))
        return true;
    KeyboardHook::Delete(this);
    if (cancel)
        RestoreOrder();
    m_savedOrder.clear();
    return (!cancel || Recalc(true)) && Tell(&TabCtrlNotify::OnFinishDrag, tab, cancel);
}

// Tabs that came during the drag stand behind the others.
void TabCtrl::RestoreOrder()
{
    for (int i = 0; i < static_cast<int>(m_savedOrder.size()); ++i)
        Move(GetIndex(m_savedOrder[i]), i);
}

void TabCtrl::OnKeyDown(UINT key, UINT)
{
    if (key == VK_ESCAPE && m_dragging)
        CancelDragging();
}
