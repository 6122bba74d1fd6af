// Moving the splitters. A drag that ends at its end works out in each node's saved state how it will be; one that moves
// the panes at once keeps there how it was. Pages that are moved may do anything: that is the last step of a handler.
#include "docking/PaneNode.h"
#include "windows/WindowHelpers.h"

using namespace docking;

Notices<PaneNode>::Keeper MultiPaneCtrl::AfterDragging()
{
    return m_notices.KeepAfter([this] { CancelDragging(); });
}

void MultiPaneCtrl::SetMinSize(const CSize& size)
{
    if (const auto here = AfterDragging())
        m_minSize = size;
}

void MultiPaneCtrl::ShowBorder(bool show)
{
    if (const auto here = AfterDragging())
        m_showBorder = show;
}

void MultiPaneCtrl::SetSplitterDraggingMode(SPLITTER_DRAGGING mode)
{
    if (const auto here = AfterDragging())
        m_splitterMode = mode;
}

void MultiPaneCtrl::SetDrawManager(MultiPaneCtrlDraw* manager)
{
    if (const auto here = AfterDragging())
        m_draw = manager;
}

// --- finding one ---

// What was removed since the last layout has still left its splitter behind.
PaneNode* MultiPaneCtrl::ActiveSplitterAt(CPoint client) const
{
    for (Node* node : Nodes())
        if (node->now.splitter.PtInRect(client))
            return node->activeSplitter && node->Next() ? node : nullptr;
    return nullptr;
}

void MultiPaneCtrl::ActiveSplitter(_HNODE* handle, bool active)
{
    if (Node* node = Find(handle))
        node->activeSplitter = active;
}

bool MultiPaneCtrl::IsActiveSplitter(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node && node->activeSplitter;
}

bool MultiPaneCtrl::IsSplitterDragging(bool* horizontal) const
{
    if (m_splitter && horizontal)
        *horizontal = !m_splitter->parent->horizontal;
    return m_splitter;
}

BOOL MultiPaneCtrl::OnSetCursor(CWnd* window, UINT hitTest, UINT message)
{
    CPoint pointer;
    GetCursorPos(&pointer);
    ScreenToClient(&pointer);
    const Node* const splitter = ActiveSplitterAt(pointer);
    if (!splitter)
        return CWnd::OnSetCursor(window, hitTest, message);
    const bool vertical = splitter->parent->horizontal;
    const HCURSOR own = m_cursors[vertical ? OverVertical : OverHorizontal].Get();
    ::SetCursor(own ? own : LoadCursor(nullptr, vertical ? IDC_SIZEWE : IDC_SIZENS));
    return TRUE;
}

// --- dividing two neighbours ---

static int ExtentOf(const CRect& rect, bool horizontal) { return horizontal ? rect.Width() : rect.Height(); }

bool MultiPaneCtrl::CanSplitterDrag(const Node& node) const
{
    const Node& line = *node.parent;
    const int count = static_cast<int>(line.children.size());
    return ExtentOf(line.now.rect, line.horizontal) > count * MinExtent(line) + (count - 1) * SplitterExtent(line);
}

// Where some nodes are brought up to the minimum, the others are smaller than their portions. People divide what they
// see, so it becomes what is wished: else all would jump at the next layout.
void MultiPaneCtrl::KeepSqueezed(const Node& line, State Node::*from, State Node::*to) const
{
    const auto& nodes = line.children;
    const double room = RoomIn(line, ExtentOf(line.now.rect, line.horizontal));
    const bool squeezed = std::any_of(nodes.begin(), nodes.end(), [&](const auto& node) {
        return ((*node).*from).portion * room < MinExtent(line) - 0.5;
    });
    for (const auto& node : nodes) {
        const State& state = (*node).*from;
        ((*node).*to).portion = squeezed ? ExtentOf(state.rect, line.horizontal) / room : state.portion;
    }
}

// Gives a node and the next one other sizes, which make the same sum; the first gets `first` unless one would be too
// small.
void MultiPaneCtrl::Divide(Node& node, int first, State Node::*from, State Node::*to)
{
    const bool horizontal = node.parent->horizontal;
    KeepSqueezed(*node.parent, from, to);
    const State a = node.*from, b = node.Next()->*from;
    State &newA = node.*to, &newB = node.Next()->*to;
    const int total = ExtentOf(a.rect, horizontal) + ExtentOf(b.rect, horizontal), least = MinExtent(*node.parent);
    first = std::min(std::max(first, least), total - least);
    if (total > 0) {
        const double both = newA.portion + newB.portion;
        newA.portion = static_cast<double>(first) / total * both;
        newB.portion = std::max(0.0, both - newA.portion);
    }
    CRect splitter = newA.rect = a.rect;
    newB.rect = b.rect;
    if (horizontal) {
        splitter.left = newA.rect.right = a.rect.left + first;
        splitter.right = newB.rect.left = splitter.left + SplitterExtent(*node.parent);
    } else {
        splitter.top = newA.rect.bottom = a.rect.top + first;
        splitter.bottom = newB.rect.top = splitter.top + SplitterExtent(*node.parent);
    }
    newA.splitter = splitter;
}

void MultiPaneCtrl::UpdateAdjacentPanes(Node& a, Node& b)
{
    const CRect both(a.now.rect.TopLeft(), b.now.rect.BottomRight());
    const HWND control = m_hWnd;
    MovePanes([&](DeferWindow& moves) {
        LayOut(a, a.now.rect, moves, false);
        LayOut(b, b.now.rect, moves, false);
    });
    ::RedrawWindow(control, both, nullptr, kWholePages);
}

void MultiPaneCtrl::OnLButtonDblClk(UINT keys, CPoint point)
{
    CWnd::OnLButtonDblClk(keys, point);
    Node* const node = ActiveSplitterAt(point);
    if (node && CanSplitterDrag(*node)) {
        const bool horizontal = node->parent->horizontal;
        const int both = ExtentOf(node->now.rect, horizontal) + ExtentOf(node->Next()->now.rect, horizontal);
        Divide(*node, both / 2, &Node::now, &Node::now);
        UpdateAdjacentPanes(*node, *node->Next());
    }
}

// --- dragging ---

void MultiPaneCtrl::OnLButtonDown(UINT keys, CPoint point)
{
    Node* const node = m_splitter ? nullptr : ActiveSplitterAt(point);
    if (node) {
        m_splitter = node;
        m_dragStart = point;
        for (Node* each : Nodes())
            each->saved = each->now;
        SetCapture();
        KeyboardHook::Add(this);
        if (m_splitterMode == SPLITTER_DRAGGING_STATIC)
            DrawSplitterDragRect(&node->now.splitter);
    }
    CWnd::OnLButtonDown(keys, point);
}

void MultiPaneCtrl::OnMouseMove(UINT keys, CPoint point)
{
    CWnd::OnMouseMove(keys, point);
    if (m_splitter)
        MoveSplitter(point - m_dragStart);
}

void MultiPaneCtrl::MoveSplitter(CSize way)
{
    Node& node = *m_splitter;
    const bool horizontal = node.parent->horizontal, atOnce = m_splitterMode == SPLITTER_DRAGGING_DYNAMIC;
    if (!CanSplitterDrag(node))
        return;
    State Node::*const start = atOnce ? &Node::saved : &Node::now;
    const int first = ExtentOf((node.*start).rect, horizontal) + (horizontal ? way.cx : way.cy);
    if (atOnce) {
        const CRect before = node.now.rect;
        Divide(node, first, &Node::saved, &Node::now);
        if (node.now.rect != before)
            UpdateAdjacentPanes(node, *node.Next());
    } else {
        Divide(node, first, &Node::now, &Node::saved);
        DrawSplitterDragRect(&node.saved.splitter);
    }
}

void MultiPaneCtrl::DrawSplitterDragRect(const CRect* rect)
{
    const bool horizontal = !m_splitter->parent->horizontal;
    if (m_draw)
        m_splitterShape.Change(this, rect, [=, this](CDC* dc, const CRect* now, const CRect* before) {
            m_draw->DrawSplitterDragRect(this, dc, horizontal, now, before);
        });
}

void MultiPaneCtrl::StopSplitterDragging(bool cancel)
{
    if (!m_splitter)
        return;
    const bool atOnce = m_splitterMode == SPLITTER_DRAGGING_DYNAMIC;
    KeyboardHook::Delete(this);
    if (!atOnce)
        DrawSplitterDragRect(nullptr);
    Node& node = *std::exchange(m_splitter, nullptr);
    if (::GetCapture() == m_hWnd)
        ReleaseCapture();
    if (atOnce == cancel) // what is saved is what is wanted
        for (Node* each : Nodes())
            each->now = each->saved;
    if (cancel)
        Update();
    else if (!atOnce)
        UpdateAdjacentPanes(node, *node.Next());
}

void MultiPaneCtrl::OnLButtonUp(UINT keys, CPoint point)
{
    CWnd::OnLButtonUp(keys, point);
    StopSplitterDragging(false);
}

void MultiPaneCtrl::OnMButtonDown(UINT keys, CPoint point)
{
    CWnd::OnMButtonDown(keys, point);
    StopSplitterDragging(true);
}

void MultiPaneCtrl::OnRButtonDown(UINT keys, CPoint point)
{
    CWnd::OnRButtonDown(keys, point);
    StopSplitterDragging(true);
}

void MultiPaneCtrl::OnCaptureChanged(CWnd* to)
{
    CWnd::OnCaptureChanged(to);
    if (to != this)
        StopSplitterDragging(true);
}

void MultiPaneCtrl::OnKeyDown(UINT key, UINT)
{
    if (key == VK_ESCAPE)
        StopSplitterDragging(true);
}
