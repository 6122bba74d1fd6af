// Clicks on tabs and buttons, scrolling while a button is held, and dragging a tab along the others.
//
// A press makes its tab or button the pushed item and captures the mouse. The item is forgotten before the mouse is
// let go, so that losing it finds nothing to cancel.
#include "docking/TabCtrlService.h"
#include "windows/PointerWatch.h"
#include "windows/WindowHelpers.h"

CPoint TabCtrl::OnScreen(CPoint client) const
{
    ClientToScreen(&client);
    return client;
}

// --- what lies under the pointer ---

// The buttons lie still while no tab is selected.
TabCtrl::Item TabCtrl::ItemAt(CPoint point)
{
    for (int button = Close; m_selected && button < ButtonCount; ++button)
        if (m_buttonRects[button].PtInRect(point))
            return {nullptr, static_cast<Button>(button)};
    return {HitTest(point)};
}

bool TabCtrl::AssignHoverArea(CPoint point)
{
    const Item item = ItemAt(point);
    const bool changes = std::exchange(m_hover, item) != item;
    TellWhenPointerLeaves(m_hWnd);
    if (!changes)
        return true;
    RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW | RDW_NOERASE);
    return RestartToolTip();
}

bool TabCtrl::ForgetHover() { return !std::exchange(m_hover, {}) || RestartToolTip(); }

void TabCtrl::OnMouseMove(UINT keys, CPoint point)
{
    CWnd::OnMouseMove(keys, point);
    if (!AssignHoverArea(point) || !m_removeTabs || !GetPushed())
        return;
    const CRect still(m_pressPoint - CSize(3, 3), m_pressPoint + CSize(3, 3));
    if (m_mouse == Mouse::DragsTab)
        Drag(point);
    else if (!still.PtInRect(point))
        StartDragging(point);
}

LRESULT TabCtrl::OnMouseLeave(WPARAM, LPARAM)
{
    if (std::exchange(m_hover, {}))
        Repaint(*this);
    return Default();
}

BOOL TabCtrl::OnSetCursor(CWnd* window, UINT hitTest, UINT message)
{
    return m_behaviorManager->SetCursor(this, m_service.get()) || CWnd::OnSetCursor(window, hitTest, message);
}

// --- pressing ---

void TabCtrl::OnLButtonDown(UINT keys, CPoint point)
{
    if (!AssignHoverArea(point)) // tabs may have moved below a resting pointer
        return;
    m_clicked = m_hover;
    if (LButtonDown(point) && SetFocusInChildWnd())
        CWnd::OnLButtonDown(keys, point);
}

// Means what the first press meant, wherever that is now. What the host did at a click on a button is done once.
void TabCtrl::OnLButtonDblClk(UINT keys, CPoint point)
{
    if (m_clicked.button == Close || m_clicked.button == Menu || !AssignHoverArea(point) || !LButtonDown(point))
        return;
    CWnd::OnLButtonDblClk(keys, point);
    if (m_clicked.tab)
        Tell(&TabCtrlNotify::OnLButtonDblClk, m_clicked.tab, OnScreen(point));
}

bool TabCtrl::LButtonDown(CPoint point)
{
    if (m_clicked && !(m_clicked.IsButton() ? PressButton() : PressTab(point)))
        return false;
    Repaint(*this);
    return true;
}

bool TabCtrl::PressButton()
{
    m_pushed = m_clicked;
    m_mouse = Mouse::HoldsButton;
    if (m_pushed.button == ScrollLeft || m_pushed.button == ScrollRight)
        m_scrolling.Start(m_hWnd);
    SetCapture();
    return Step();
}

bool TabCtrl::PressTab(CPoint point)
{
    _HTAB* const tab = m_clicked.tab;
    if (m_removeTabs && !IsDisable(tab)) {
        m_pressPoint = point;
        m_pushed = m_clicked;
        m_mouse = Mouse::HoldsTab;
        SetCapture();
    }
    const auto kept = m_notices.Keep();
    const bool selects = tab != m_selected;
    if (!Tell(&TabCtrlNotify::OnLButtonDown, tab, OnScreen(point)))
        return false;
    if (!selects || !IsExist(tab) || IsDisable(tab))
        return true;
    const StillThere here(this);
    SetSel(tab);
    if (!here)
        return false;
    Repaint(*this);
    return Recalc(true) && (!IsExist(tab) || Tell(&TabCtrlNotify::OnTabSelected, tab));
}

void TabCtrl::OnRButtonDown(UINT keys, CPoint point)
{
    if (!AssignHoverArea(point) || !SetFocusInChildWnd())
        return;
    if (m_hover.IsButton() || Tell(&TabCtrlNotify::OnRButtonDown, m_hover.tab, OnScreen(point)))
        CWnd::OnRButtonDown(keys, point);
}

void TabCtrl::OnRButtonUp(UINT keys, CPoint point)
{
    const StillThere here(this);
    CWnd::OnRButtonUp(keys, point); // may open the host's menu
    if (here && !m_hover.IsButton())
        Tell(&TabCtrlNotify::OnRButtonUp, m_hover.tab, OnScreen(point));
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
    if (m_mouse == Mouse::HoldsButton)
        ReleaseButton(point);
    else if (m_pushed.tab && StopDragging(false))
        Repaint(*this);
}

// A clicked button stays pressed for as long as the host works on it.
void TabCtrl::ReleaseButton(CPoint point)
{
    const Item item = m_pushed;
    const Button button = item.button;
    const CRect rect = m_buttonRects[button];
    StopScrolling();
    Repaint(*this);
    if ((button != Close && button != Menu) || !rect.PtInRect(point))
        return;
    m_pushed = item;
    const auto event = button == Close ? &TabCtrlNotify::OnCloseButtonClicked : &TabCtrlNotify::OnMenuButtonClicked;
    if (!Tell(event, &rect, OnScreen(point)))
        return;
    m_pushed = {};
    Repaint(*this);
    if (button == Menu)
        ForgetPress(m_hWnd, rect);
}

void TabCtrl::OnCaptureChanged(CWnd* to)
{
    if (to != this) {
        StopScrolling();
        if (!StopDragging(true))
            return;
        Repaint(*this);
    }
    CWnd::OnCaptureChanged(to);
}

// --- scrolling ---

bool TabCtrl::Step()
{
    const bool left = m_pushed.button == ScrollLeft;
    if (!left && m_pushed.button != ScrollRight)
        return true;
    m_scrollOffset += left ? -m_scrollingStep : m_scrollingStep;
    Repaint(*this);
    return Recalc(true);
}

void TabCtrl::OnTimer(UINT_PTR id)
{
    if (!m_scrolling.IsDue(id) || m_hover != m_pushed || Step())
        CWnd::OnTimer(id);
}

void TabCtrl::StopScrolling()
{
    if (m_mouse != Mouse::HoldsButton)
        return;
    m_mouse = Mouse::Free;
    m_scrolling.Stop();
    m_pushed = {};
    if (::GetCapture() == m_hWnd)
        ReleaseCapture();
}

// --- dragging ---

void TabCtrl::StartDragging(CPoint point)
{
    m_mouse = Mouse::DragsTab;
    KeyboardHook::Add(this);
    m_savedOrder.clear();
    for (const auto& tab : m_tabs)
        m_savedOrder.push_back(tab.get());
    Tell(&TabCtrlNotify::OnStartDrag, m_pushed.tab, OnScreen(point));
}

void TabCtrl::Drag(CPoint point)
{
    const bool outside = !m_ctrlArea.PtInRect(point);
    if (!outside && SwapWithHovered(point)) {
        if (!Recalc(true) || !AssignHoverArea(point))
            return;
        Repaint(*this);
    }
    Tell(&TabCtrlNotify::OnDrag, m_pushed.tab, OnScreen(point), outside);
}

// Only where the pointer will still be on the dragged tab afterwards, so that the two do not change back at the next
// move.
bool TabCtrl::SwapWithHovered(CPoint point)
{
    _HTAB *const dragged = m_pushed.tab, *const hovered = GetHover();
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
    const auto kept = m_notices.Keep();
    m_pushed = {};
    const Mouse before = std::exchange(m_mouse, Mouse::Free);
    if (::GetCapture() == m_hWnd)
        ReleaseCapture();
    if (before != Mouse::DragsTab)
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
    if (key == VK_ESCAPE && IsDragging())
        CancelDragging();
}
