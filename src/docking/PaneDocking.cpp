// Tabs dragged from pane to pane: where they can go, and what a drop makes of the tree.
#include "docking/Drawing.h"
#include "docking/PaneNode.h"
#include "windows/WindowHelpers.h"

using namespace docking;

bool MultiPaneCtrl::SetDockMarkers(const DockingMarkers::LayoutPane& layout, const DockingMarkers::Params& params,
                                   int selectTransparence)
{
    ForgetDestination();
    return m_markers.Create(layout, params, selectTransparence);
}

void MultiPaneCtrl::DisableDockMarkers()
{
    ForgetDestination();
    m_markers.Destroy();
}

static DOCKSIDE SideOf(DOCKMARKER marker)
{
    return DockingMarkers::IsPaneMarker(marker) ? static_cast<DOCKSIDE>(marker) : static_cast<DOCKSIDE>(0);
}

static bool IsBefore(DOCKMARKER marker) { return marker == DOCKMARKER_PANE_LEFT || marker == DOCKMARKER_PANE_TOP; }

static CRect OnScreen(const TabCtrl& tabs, CRect client)
{
    tabs.ClientToScreen(&client);
    return client;
}

static CRect ClientOnScreen(const TabCtrl& tabs)
{
    CRect client;
    tabs.GetClientRect(client);
    return OnScreen(tabs, client);
}

// --- where it can go ---

// Over its own strip a tab only changes places with the others.
_HNODE* MultiPaneCtrl::GetDragDstPane(_HTAB* tab, CPoint screen) const
{
    Node* const pane = static_cast<Node*>(HitTest(screen));
    if (!pane)
        return nullptr;
    const TabCtrl& tabs = *pane->tabs;
    if (tabs.IsExist(tab) && (tabs.GetCount() == 1 || !OnScreen(tabs, tabs.GetWindowsArea()).PtInRect(screen)))
        return nullptr;
    const CRect client = ClientOnScreen(tabs);
    return client.Width() < m_minDropSize.cx || client.Height() < m_minDropSize.cy ? nullptr : pane;
}

bool MultiPaneCtrl::IsMarkerEnable(DockingMarkers*, DOCKMARKER marker)
{
    const Node* const pane = m_destination ? FindPane(m_destination) : nullptr;
    if (!pane || (marker == DOCKMARKER_PANE_CENTER && pane->tabs->IsExist(m_draggedTab)))
        return false;
    return m_ability->CanDrop(this, m_draggedTab, SideOf(marker), m_destination);
}

// Without marker windows the middle of the page stands for its tabs, and the triangles around it for its sides.
DOCKMARKER MultiPaneCtrl::MarkerAt(TabCtrl& tabs, CPoint screen)
{
    const StillThere here(this);
    const auto isFree = [&](int marker) { return here && IsMarkerEnable(nullptr, static_cast<DOCKMARKER>(marker)); };
    if (m_markers.WasCreated()) {
        if (const DOCKMARKER marker = m_markers.RelayMouseMove(screen, true, false))
            return marker;
    } else if (const CRect page = OnScreen(tabs, tabs.GetWindowsArea()); page.PtInRect(screen)) {
        CRect middle = page;
        middle.DeflateRect(page.Width() / 3, page.Height() / 3);
        const POINT corners[] = {{page.left, page.bottom},
                                 page.TopLeft(),
                                 {page.right, page.top},
                                 page.BottomRight(),
                                 {page.left, page.bottom}};
        if (middle.PtInRect(screen) && isFree(DOCKMARKER_PANE_CENTER))
            return DOCKMARKER_PANE_CENTER;
        for (int side = DOCKMARKER_PANE_LEFT; side <= DOCKMARKER_PANE_BOTTOM; ++side)
            if (IsPointInTriangle(screen, corners[side - 1], corners[side], page.CenterPoint()) && isFree(side))
                return static_cast<DOCKMARKER>(side);
    }
    const bool overTabs = OnScreen(tabs, tabs.GetCtrlArea()).PtInRect(screen);
    return overTabs && isFree(DOCKMARKER_PANE_CENTER) ? DOCKMARKER_PANE_CENTER : DOCKMARKER_NONE;
}

// --- while it is dragged ---

void MultiPaneCtrl::OnDrag(TabCtrl* tabs, _HTAB* tab, CPoint point, bool outside)
{
    m_notices.Give([=, this] { // keeps the tab controls while the host is asked where the tab may go
        const StillThere here(this);
        if (m_dragTabs)
            TrackDrag(tab, point);
        if (here && tabs->IsDragging())
            Tell(&MultiPaneCtrlNotify::OnTabDrag, tabs, tab, point, outside);
    });
}

void MultiPaneCtrl::TrackDrag(_HTAB* tab, CPoint point)
{
    const StillThere here(this);
    CRect window;
    GetWindowRect(window);
    if (const HCURSOR cursor = m_cursors[window.PtInRect(point) ? DragOver : DragOutside].Get())
        ::SetCursor(cursor);

    Node* const pane = static_cast<Node*>(GetDragDstPane(tab, point));
    if (!pane)
        return ForgetDestination();
    m_draggedTab = tab;
    TabCtrl& tabs = *pane->tabs;
    if (pane != m_destination) {
        m_destination = pane; // the markers ask at once where it may go
        m_marker = DOCKMARKER_NONE;
        const CRect area = ClientOnScreen(tabs);
        m_markers.ShowPaneMarkers(&area);
        if (!here)
            return;
        m_markers.HideSelectBar(this);
    }
    const DOCKMARKER marker = MarkerAt(tabs, point);
    if (!here || !m_destination) // the host has ended the drag instead of an answer
        return;
    if (std::exchange(m_marker, marker) != marker)
        ShowDropArea(tabs);
}

// The half of the pane that the tab would take, or all of it with a tab.
void MultiPaneCtrl::ShowDropArea(const TabCtrl& tabs)
{
    CRect area = ClientOnScreen(tabs);
    const CPoint middle = area.CenterPoint();
    if (!m_marker || !m_markers.WasCreated())
        m_markers.HideSelectBar(this);
    switch (m_marker) {
    case DOCKMARKER_PANE_LEFT: area.right = middle.x; break;
    case DOCKMARKER_PANE_TOP: area.bottom = middle.y; break;
    case DOCKMARKER_PANE_RIGHT: area.left = middle.x; break;
    case DOCKMARKER_PANE_BOTTOM: area.top = middle.y; break;
    case DOCKMARKER_PANE_CENTER:
        return m_markers.ShowSelectBar(this, &area, true, tabs.GetLayout() == TAB_LAYOUT_TOP,
                                       tabs.CalcCtrlAreaHeight());
    default: return;
    }
    m_markers.ShowSelectBar(this, &area, false, false, 0);
}

void MultiPaneCtrl::ForgetDestination()
{
    if (!std::exchange(m_destination, nullptr))
        return;
    m_marker = DOCKMARKER_NONE;
    m_markers.HidePaneMarkers();
    m_markers.HideSelectBar(this);
}

// --- the drop ---

void MultiPaneCtrl::OnFinishDrag(TabCtrl* tabs, _HTAB* tab, bool cancelled)
{
    m_notices.Give([=, this] { // keeps the tab control for the host, even when the drop has emptied it
        const StillThere here(this);
        const DOCKMARKER marker = m_marker;
        Node* const destination = m_destination;
        ForgetDestination();
        if (m_dragTabs && !cancelled && marker && destination && FindPane(destination))
            Drop(*tabs, tab, *destination, marker);
        if (here)
            Tell(&MultiPaneCtrlNotify::OnTabFinishDrag, tabs, tab, cancelled);
    });
}

void MultiPaneCtrl::Drop(TabCtrl& from, _HTAB* tab, Node& destination, DOCKMARKER marker)
{
    const StillThere here(this);
    const HWND page = from.GetTabWnd(tab), focus = ::GetFocus();
    TabCtrl* tabs = nullptr;
    _HTAB* const dropped = PutDropped(from, tab, destination, marker, tabs);
    if (!here)
        return;
    if (dropped) {
        tabs->EnsureVisible(dropped);
        tabs->SetSel(dropped);
        if (here)
            DeleteSource(from, tab, &destination, marker);
        if (here && GetPane(tabs)) {
            tabs->SetFocus();
            if (IsWndInSubtree(page, focus) && IsShownWithin(page, focus)) // the field that a person types in
                ::SetFocus(focus);
        }
    } else {
        TakeBack(from, tab, tabs, marker);
    }
    if (here)
        Update();
}

// Makes the new tab, in `tabs`. Null without memory, or when the host has removed it at once or divided its pane.
_HTAB* MultiPaneCtrl::PutDropped(TabCtrl& from, _HTAB* tab, Node& destination, DOCKMARKER marker, TabCtrl*& tabs)
{
    const HWND page = from.GetTabWnd(tab);
    _HTAB* dropped = nullptr;
    try {
        Node* const pane = marker == DOCKMARKER_PANE_CENTER ? &destination : InsertBeside(destination, marker);
        if (!pane)
            return nullptr;
        const std::vector<Node*> panes = Panes(pane);
        tabs = panes.empty() ? nullptr : panes.front()->tabs.get();
        if (pane->IsLine())
            return nullptr;
        _HTAB* const first = tabs->GetTab(0);
        dropped = first ? InsertTab(pane, first, page, "", -1) : AddTab(pane, page, "", -1);
        if (dropped)
            tabs->CopyTab(dropped, &from, tab);
        return dropped;
    } catch (const std::bad_alloc&) {
        if (dropped)
            tabs->Delete(dropped);
        return nullptr;
    }
}

// The page stays where it was, and the pane that was made for it goes; `tabs` may have gone already.
void MultiPaneCtrl::TakeBack(TabCtrl& from, _HTAB* tab, const TabCtrl* tabs, DOCKMARKER marker)
{
    if (from.IsExist(tab))
        ::SetParent(from.GetTabWnd(tab), from);
    Node* const pane = static_cast<Node*>(GetPane(tabs));
    if (pane && marker != DOCKMARKER_PANE_CENTER && !tabs->GetCount())
        DeleteOptimizDown(pane, true, IsBefore(marker) ? SPACE_NEXT : SPACE_PREVIOUS);
}

// A new pane that takes half of the destination's room; null when the host has removed it at once.
PaneNode* MultiPaneCtrl::InsertBeside(Node& destination, DOCKMARKER marker)
{
    const bool horizontal = marker == DOCKMARKER_PANE_LEFT || marker == DOCKMARKER_PANE_RIGHT;
    const bool needsLine = !destination.parent || destination.parent->horizontal != horizontal;
    Node* const neighbour = needsLine ? static_cast<Node*>(ConvertToLine(&destination, horizontal)) : &destination;
    if (!neighbour)
        return nullptr;
    try {
        _HNODE* const next = neighbour->Next();
        return static_cast<Node*>(IsBefore(marker) ? Insert(neighbour, SPACE_NEXT)
                                  : next           ? Insert(next, SPACE_PREVIOUS)
                                                   : Add(neighbour->parent));
    } catch (const std::bad_alloc&) {
        if (needsLine)
            Delete(neighbour, SPACE_BOTH); // its tabs go back to the destination
        throw;
    }
}

// An emptied pane goes too. What stood beside the destination gives its room away from it, so that the destination and
// the new pane keep their sizes.
void MultiPaneCtrl::DeleteSource(TabCtrl& from, _HTAB* tab, const Node* destination, DOCKMARKER marker)
{
    const StillThere here(this);
    from.Delete(tab);
    Node* const source = here && !from.GetCount() ? static_cast<Node*>(GetPane(&from)) : nullptr;
    if (!source)
        return;
    SPACE space = SPACE_BOTH;
    if (source->parent && IsExist(destination) && source->parent == destination->parent) {
        const Node *const previous = destination->Previous(), *const next = destination->Next();
        if (previous == source || (marker == DOCKMARKER_PANE_LEFT && previous && previous->Previous() == source))
            space = SPACE_PREVIOUS;
        else if (next == source || (marker == DOCKMARKER_PANE_RIGHT && next && next->Next() == source))
            space = SPACE_NEXT;
    }
    DeleteOptimizDown(source, m_dropOptimization, space);
}
