// The mouse and the keys over a chart. The right button pans, the left one zooms; then cursors, listeners, series and
// what people draw on the chart hear of it. Any listener may destroy the chart, or open a window that takes the mouse.
#include "chart/ChartCtrl.h"
#include "chart/ChartScrollBar.h"
#include "chart/ChartSerie.h"

using Event = CChartMouseListener::MouseEvent;

BOOL CChartCtrl::PreTranslateMessage(MSG* message)
{
    const StillThere here(this);
    // Messages for child windows pass through here as well; the pointer leaving one of those has
    // not left the chart.
    if (message->message == WM_MOUSELEAVE && message->hwnd == m_hWnd)
        HideCrossHairs();
    RelayToolTipEvent(message);
    // True tells MFC that the message is dealt with. Once the chart is gone that is the answer,
    // without a call to the base class, which would touch it.
    return !here || CWnd::PreTranslateMessage(message);
}

// The pointer has left the chart. Cross-hairs that stayed would go on naming values while the chart moves under them.
void CChartCtrl::HideCrossHairs()
{
    for (const auto& [id, cursor] : m_cursors)
        if (auto* const cross = dynamic_cast<CChartCrossHairCursor*>(cursor.get()))
            cross->m_at.reset();
    CursorsChanged();
}

// The chart has moved under them, and they point at other values.
void CChartCtrl::RetellCrossHairs()
{
    // One cross-hair with a position is enough, because TellCursors() goes through all cursors.
    // The return leaves the loop at once, as a listener may have removed cursors from the map it
    // runs over.
    for (const auto& [id, cursor] : m_cursors)
        if (const auto* const cross = dynamic_cast<CChartCrossHairCursor*>(cursor.get()); cross && cross->m_at)
            return TellCursors(&CChartCursor::OnMouseMove, *cross->m_at);
}

void CChartCtrl::ShowMouseCursor(bool show)
{
    m_mouseCursorVisible = show;
    if (!show)
        SetCursor(nullptr);
}

void CChartCtrl::SendMouseEvent(CChartMouseListener::MouseEvent event, const CPoint& point)
{
    DrawDue();
    const StillThere here(this);
    // Calls the listener if the point is inside, and in either case answers whether the chart
    // lives, so that no step below reads a member of a destroyed one. The areas are tested one
    // after the other, and one point may be told to several.
    const auto tell = [&](bool isThere, auto call) { // whether this chart lives
        if (isThere && m_mouseListener)
            call();
        return static_cast<bool>(here);
    };
    if (!tell(m_title.IsPointInside(point), [&] { m_mouseListener->OnMouseEventTitle(event, point); })
        || !tell(m_legend.IsPointInside(point), [&] { m_mouseListener->OnMouseEventLegend(event, point); }))
        return;
    for (const auto& axis : m_axes)
        if (!tell(axis && axis->IsPointInside(point),
                  [&] { m_mouseListener->OnMouseEventAxis(event, point, axis.get()); }))
            return;
    if (!tell(m_plot.PtInRect(point), [&] { m_mouseListener->OnMouseEventPlotArea(event, point); }))
        return;
    // The first series that answers true ends the round, and nothing of the chart is touched after
    // it.
    for (const auto& [id, serie] : m_series)
        if (serie->OnMouseEvent(event, point))
            return;
}

// Their listeners may remove cursors.
void CChartCtrl::TellCursors(void (CChartCursor::*event)(CPoint), CPoint point)
{
    if (m_cursors.empty())
        return;
    const StillThere here(this);
    // Each id is looked up anew, so a cursor that a listener removed meanwhile is passed over
    // instead of being called.
    for (const unsigned id : CursorIds()) {
        if (!here)
            return;
        if (const auto found = m_cursors.find(id); found != m_cursors.end())
            (found->second.get()->*event)(point);
    }
    if (here)
        CursorsChanged();
}

// --- moves ---

void CChartCtrl::OnMouseMove(UINT flags, CPoint point)
{
    DrawDue();
    const StillThere here(this);
    // Windows may send a move although the pointer stands still; panning by nothing would paint in
    // vain.
    if (m_mouse == Mouse::Pans && m_panEnabled && point != m_panAnchor)
        Pan(point);
    if (!here) // it has painted
        return;
    if (m_mouse == Mouse::Zooms && m_zoomEnabled) {
        // The right edge stops at the plot, or at the start if that lies further right: from 50 in
        // a plot that ends at 400, a pointer at 500 gives 400. Nothing holds it back towards the
        // left, since Zoom() takes an edge left of the start as the sign to undo.
        m_zoomRect.right = std::min(point.x, std::max(m_zoomRect.left, m_plot.right)); // beyond it is nothing to see
        m_zoomRect.bottom = std::min(point.y, std::max(m_zoomRect.top, m_plot.bottom));
        Invalidate(FALSE);
    }
    HoverScrollBars(point);
    if (m_plot.PtInRect(point) && !m_cursors.empty()) {
        // Windows drops the request once it has sent WM_MOUSELEAVE, so it is made again with each
        // move over the plot. PreTranslateMessage() waits for the message.
        TRACKMOUSEEVENT leaving {sizeof leaving, TME_LEAVE, m_hWnd, 0};
        ::TrackMouseEvent(&leaving);
        TellCursors(&CChartCursor::OnMouseMove, point);
    }
    if (!here)
        return;
    SetCursor(m_mouseCursorVisible || !m_plot.PtInRect(point) ? LoadCursor(nullptr, IDC_ARROW) : nullptr);
    SendMouseEvent(Event::MouseMove, point);
    if (!here)
        return;
    ChartDoPaintManage::OnMouseMove(point.x, point.y, m_labelRoom.WaitingAt(point));
    CWnd::OnMouseMove(flags, point);
}

void CChartCtrl::Pan(CPoint to)
{
    {
        const ChartBatch batch(*this);
        for (const EAxisPos position : {LeftAxis, RightAxis, BottomAxis, TopAxis})
            if (CChartAxis* axis = GetAxis(position))
                axis->IsHorizontal() ? axis->PanAxis(m_panAnchor.x, to.x) : axis->PanAxis(m_panAnchor.y, to.y);
        RefreshCtrl();
    }
    // Set before the paint, which may end the chart. The next move is measured from here, as the
    // axes already hold the shift up to this point.
    m_panAnchor = to;
    UpdateWindow();
}

void CChartCtrl::HoverScrollBars(CPoint point)
{
    CWnd* const under = ChildWindowFromPoint(point);
    CChartScrollBar* const bar = under != this ? dynamic_cast<CChartScrollBar*>(under) : nullptr;
    for (const auto& axis : m_axes)
        if (axis && axis->m_scrollBar && axis->m_scrollBar.get() != bar)
            axis->m_scrollBar->OnMouseLeave();
    if (bar)
        bar->OnMouseEnter();
}

// --- the left button ---

void CChartCtrl::OnLButtonDown(UINT flags, CPoint point)
{
    DrawDue();
    const StillThere here(this);
    // With the capture, the release arrives here even if the pointer has left the window by then.
    SetCapture();
    if (m_zoomEnabled)
        m_mouse = Mouse::Zooms;
    m_zoomRect = CRect(point, point);
    SetFocus(); // whoever loses it may open a window, or end this one
    // If the change of focus took the capture away, OnCaptureChanged() has already told the
    // cursors of a release, and a press told now would have none after it.
    if (here && GetCapture() == this && m_plot.PtInRect(point))
        TellCursors(&CChartCursor::OnMouseButtonDown, point);
    if (here)
        SendMouseEvent(Event::LButtonDown, point);
    if (!here || GetCapture() != this) // a window that opened meanwhile got the release
        return;
    ChartDoPaintManage::OnLButtonDown(point.x, point.y);
    if (here)
        CWnd::OnLButtonDown(flags, point);
}

void CChartCtrl::OnLButtonUp(UINT flags, CPoint point)
{
    const StillThere here(this);
    // EndDrag() stands first so that the drag ends even if zooming was disabled during it.
    const bool zoomed = EndDrag(Mouse::Zooms) && m_zoomEnabled;
    if (!LeaveCapture(flags))
        return;
    if (zoomed)
        Zoom();
    TellCursors(&CChartCursor::OnMouseButtonUp, point); // also beside the plot: it ends what they drag
    if (here && zoomed)
        RetellCrossHairs();
    if (here)
        SendMouseEvent(Event::LButtonUp, point);
    if (!here)
        return;
    ChartDoPaintManage::OnLButtonUp(point.x, point.y);
    if (here)
        CWnd::OnLButtonUp(flags, point);
}

void CChartCtrl::SetZoomEnabled(bool enabled)
{
    m_zoomEnabled = enabled;
    if (m_mouse == Mouse::Zooms) // the rectangle comes or goes
        Invalidate(FALSE);
}

// To the rectangle; one drawn back to the left or upwards takes all zooming and panning back.
void CChartCtrl::Zoom()
{
    CRect r = m_zoomRect;
    Invalidate(FALSE); // the rectangle goes
    if (r.left > r.right || r.top > r.bottom) {
        UndoPanZoom();
        return;
    }
    r &= m_plot; // it may have begun beside it
    // A click without a move leaves an empty rectangle, and so does one drawn wholly beside the
    // plot.
    if (r.IsRectEmpty())
        return;
    for (const EAxisPos position : {BottomAxis, LeftAxis, TopAxis, RightAxis}) {
        CChartAxis* axis = GetAxis(position);
        if (!axis)
            continue;
        // Pixels count downwards, so a vertical axis has its lower value at the bottom. An
        // inverted axis yields the two the other way round, and the swap puts the lower one first
        // for SetZoomMinMax().
        double low = axis->ScreenToValue(axis->IsHorizontal() ? r.left : r.bottom),
               high = axis->ScreenToValue(axis->IsHorizontal() ? r.right : r.top);
        if (axis->IsInverted())
            std::swap(low, high);
        axis->SetZoomMinMax(low, high);
    }
    RefreshCtrl();
}

void CChartCtrl::OnLButtonDblClk(UINT flags, CPoint point)
{
    const StillThere here(this);
    SendMouseEvent(Event::LButtonDoubleClick, point);
    if (here)
        CWnd::OnLButtonDblClk(flags, point);
}

// --- the right button ---

void CChartCtrl::OnRButtonDown(UINT flags, CPoint point)
{
    const StillThere here(this);
    SetCapture();
    // The right button turns a zoom into a pan; the release of the left one then finds no zoom to
    // carry out.
    if (std::exchange(m_mouse, Mouse::Pans) == Mouse::Zooms)
        Invalidate(FALSE); // without the rectangle
    m_panAnchor = point;
    SetFocus();
    if (here)
        SendMouseEvent(Event::RButtonDown, point);
    if (!here)
        return;
    ChartDoPaintManage::OnRButtonDown(point.x, point.y);
    CWnd::OnRButtonDown(flags, point);
}

void CChartCtrl::OnRButtonUp(UINT flags, CPoint point)
{
    const StillThere here(this);
    // The answer does not matter here: OnMouseMove() has panned with each move already.
    EndDrag(Mouse::Pans);
    if (!LeaveCapture(flags))
        return;
    SendMouseEvent(Event::RButtonUp, point);
    if (here)
        CWnd::OnRButtonUp(flags, point);
}

void CChartCtrl::OnRButtonDblClk(UINT flags, CPoint point)
{
    const StillThere here(this);
    SendMouseEvent(Event::RButtonDoubleClick, point);
    if (here)
        CWnd::OnRButtonDblClk(flags, point);
}

// Whether it was under way.
bool CChartCtrl::EndDrag(Mouse drag)
{
    if (m_mouse != drag)
        return false;
    m_mouse = Mouse::Free;
    return true;
}

bool CChartCtrl::LeaveCapture(UINT flags)
{
    if (flags & (MK_LBUTTON | MK_RBUTTON)) // the other one still holds something
        return true;
    const StillThere here(this);
    // ReleaseCapture() brings OnCaptureChanged() about before it returns. LetsGo marks this as a
    // regular end; without it, that handler would tell the cursors of a release by itself.
    m_mouse = Mouse::LetsGo;
    ReleaseCapture();
    if (!here)
        return false;
    m_mouse = Mouse::Free;
    return true;
}

// Another window took the mouse and will get the release: nothing goes on without a button.
void CChartCtrl::OnCaptureChanged(CWnd* window)
{
    if (m_mouse != Mouse::LetsGo) {
        if (std::exchange(m_mouse, Mouse::Free) == Mouse::Zooms)
            Invalidate(FALSE);
        EndDoPaintDrag();
        // The message brings no position, so the pointer is asked for it and the answer turned
        // from screen to client coordinates, which the cursors get elsewhere too.
        CPoint at;
        GetCursorPos(&at);
        ScreenToClient(&at);
        const StillThere here(this);
        TellCursors(&CChartCursor::OnMouseButtonUp, at);
        if (!here)
            return;
    }
    CWnd::OnCaptureChanged(window);
}

// --- scrolling along the bottom axis ---

void CChartCtrl::OnHScroll(UINT code, UINT position, CScrollBar* bar)
{
    if (const auto axisBar = dynamic_cast<CChartScrollBar*>(bar))
        axisBar->OnHScroll(code, position);
    CWnd::OnHScroll(code, position, bar);
    RefreshCtrl();
}

void CChartCtrl::OnVScroll(UINT code, UINT position, CScrollBar* bar)
{
    if (const auto axisBar = dynamic_cast<CChartScrollBar*>(bar))
        axisBar->OnVScroll(code, position);
    CWnd::OnVScroll(code, position, bar);
    RefreshCtrl();
}

void CChartCtrl::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    constexpr UINT kScrolling[] = {VK_LEFT, VK_RIGHT, VK_PRIOR, VK_NEXT, VK_HOME, VK_END};
    const StillThere here(this);
    if (!GetBottomAxis() || std::ranges::find(kScrolling, key) == std::end(kScrolling)) {
        CWnd::OnKeyDown(key, repeat, flags);
        if (here)
            TellKey(key);
        return;
    }
    // Where nothing is left to scroll, the key listener still hears of the key, but the base class
    // does not.
    const bool hasScrolled = ScrollByKey(key);
    if (hasScrolled)
        RetellCrossHairs();
    if (here)
        TellKey(key);
    if (here && hasScrolled)
        CWnd::OnKeyDown(key, repeat, flags);
}

void CChartCtrl::TellKey(UINT key)
{
    if (m_keyListener)
        m_keyListener->OnKeyEventPlotArea(this, CChartKeyListener::KeyDown, static_cast<char>(key));
}

bool CChartCtrl::ScrollByKey(UINT key)
{
    constexpr int kPage = 10; // steps in view
    int steps = 0, current = 0;
    GetBottomAxis()->GetScrollbarSteps(steps, current);
    // The step at which the last page begins: 17 steps give 7, so VK_NEXT from 3 goes to 7, not
    // 13. With fewer than 10 steps it is negative, and nothing scrolls forward.
    const int last = steps - kPage;
    const bool back = key == VK_LEFT || key == VK_PRIOR || key == VK_HOME;
    if (back ? current <= 0 : steps < kPage || current >= last)
        return false;
    int next = back ? 0 : last; // VK_HOME, VK_END
    if (key == VK_LEFT || key == VK_RIGHT)
        next = back ? current - 1 : current + 1;
    else if (key == VK_PRIOR || key == VK_NEXT)
        next = back ? std::max(0, current - kPage) : std::min(current + kPage, last);
    // Both steps are passed, as an axis such as the logarithmic one moves by their difference.
    GetBottomAxis()->SetAxisToScrollStep(current, next, false);
    RefreshCtrl();
    return true;
}
