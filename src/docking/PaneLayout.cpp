// Where the panes stand: each line shares its room out among its nodes.
#include "docking/PaneNode.h"
#include "windows/WindowHelpers.h"

#include <numeric>

using namespace docking;

// --- laying out ---

void MultiPaneCtrl::Update()
{
    if (!m_hWnd)
        return;
    const StillThere here(this);
    Invalidate(FALSE);
    Recalc(true);
    if (here)
        UpdateAllTabs();
}

void MultiPaneCtrl::UpdateAllTabs()
{
    EachTabCtrl([](TabCtrl& tabs) { tabs.Update(true); });
}

void MultiPaneCtrl::Update(_HNODE* handle)
{
    Node* const node = Find(handle);
    if (!node || !m_hWnd)
        return;
    InvalidateRect(&node->now.rect, FALSE);
    EachTabCtrl([](TabCtrl& tabs) { tabs.Update(true); }, node);
}

void MultiPaneCtrl::OnSize(UINT type, int width, int height)
{
    const HWND control = m_hWnd;
    const StillThere here(this);
    CWnd::OnSize(type, width, height);
    StopSplitterDragging(true);
    if (here)
        Recalc(true);
    ::RedrawWindow(control, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
}

void MultiPaneCtrl::Recalc(bool redraw)
{
    CRect client;
    GetClientRect(client);
    if (m_showBorder)
        client.DeflateRect(GetBorderWidth(), GetBorderWidth());
    MovePanes([&](DeferWindow& moves) {
        LayOut(*m_root, client, moves, redraw);
        m_root->now.splitter = CRect();
    });
}

// Pages hear that they are moved, and may have other panes laid out: the moves that were still to come then were wrong.
void MultiPaneCtrl::MovePanes(const std::function<void(DeferWindow&)>& layOut)
{
    const StillThere here(this);
    const unsigned layout = ++m_layouts;
    {
        DeferWindow moves;
        layOut(moves);
    }
    if (here && layout != m_layouts)
        Update();
}

int MultiPaneCtrl::SplitterExtent(const Node& line) const
{
    return line.horizontal ? GetSplitterSize().cx : GetSplitterSize().cy;
}

int MultiPaneCtrl::MinExtent(const Node& line) const { return line.horizontal ? m_minSize.cx : m_minSize.cy; }

// What the splitters leave.
int MultiPaneCtrl::RoomIn(const Node& line, int extent) const
{
    return std::max(0, extent - (static_cast<int>(line.children.size()) - 1) * SplitterExtent(line));
}

// A part of the rectangle along the line, from one distance to another.
static CRect Slice(const CRect& rect, bool horizontal, int from, int to)
{
    return horizontal ? CRect(rect.left + from, rect.top, rect.left + to, rect.bottom)
                      : CRect(rect.left, rect.top + from, rect.right, rect.top + to);
}

void MultiPaneCtrl::LayOut(Node& node, const CRect& rect, DeferWindow& moves, bool redraw)
{
    if (!node.complete)
        return;
    node.now.rect = rect;
    if (node.tabs)
        moves.Add(*node.tabs, rect, redraw);
    const std::vector<int> sizes = ShareOut(node, node.horizontal ? rect.Width() : rect.Height());
    const int splitter = SplitterExtent(node);
    int from = 0;
    for (size_t i = 0; i < sizes.size(); ++i) {
        Node& child = *node.children[i];
        const int to = from + sizes[i];
        LayOut(child, Slice(rect, node.horizontal, from, to), moves, redraw);
        from = to + splitter;
        child.now.splitter = i + 1 < sizes.size() ? Slice(rect, node.horizontal, to, from) : CRect();
    }
}

static int Rounded(double size) { return static_cast<int>(std::clamp(size + 0.5, 0.0, 1e9)); }

// Nodes that would be smaller than the minimum get it, and the others give what is missing, each by its excess. The
// last one takes what remains.
std::vector<int> MultiPaneCtrl::ShareOut(const Node& line, int extent) const
{
    const int count = static_cast<int>(line.children.size());
    if (!count)
        return {};
    const int total = RoomIn(line, extent);
    const int least = std::min(MinExtent(line), total / count);
    std::vector<int> sizes;
    int rest = total;
    for (const auto& child : line.children) {
        sizes.push_back(child == line.children.back() ? rest : Rounded(total * child->now.portion));
        rest -= sizes.back();
    }
    LONGLONG excess = 0, deficit = 0;
    for (const int size : sizes)
        (size > least ? excess : deficit) += std::abs(LONGLONG(size) - least);
    rest = total;
    for (int i = 0; i < count - 1; ++i) {
        int& size = sizes[i];
        if (size > least)
            size -= Rounded(static_cast<double>(deficit) * (size - least) / static_cast<double>(excess));
        size = std::max(size, least);
        rest -= size;
    }
    sizes.back() = std::max(0, rest);
    return sizes;
}

// --- portions ---

CRect MultiPaneCtrl::GetRect(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node ? node->now.rect : CRect();
}

CRect MultiPaneCtrl::GetSplitterRect(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node ? node->now.splitter : CRect();
}

double MultiPaneCtrl::GetPortion(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node ? node->now.portion : 0;
}

void MultiPaneCtrl::SetPortions(_HNODE* handle, const int* percents)
{
    const auto here = AfterDragging();
    Node* const line = here ? Find(handle) : nullptr;
    if (!line || std::accumulate(percents, percents + line->children.size(), 0) != 100)
        return;
    for (const auto& child : line->children)
        child->now.portion = *percents++ / 100.0;
}

// The neighbours give or take the difference. Nothing changes when they have not that much.
void MultiPaneCtrl::SetPortion(_HNODE* handle, double portion, SPACE space)
{
    const auto here = AfterDragging();
    Node* const node = here ? FindChild(handle) : nullptr;
    if (!node || !(portion >= 0))
        return;
    Node *const previous = node->Previous(), *const next = node->Next();
    const bool both = previous && next && space == SPACE_BOTH;
    Node* const neighbour = !previous                          ? next
                            : !next || space == SPACE_PREVIOUS ? previous
                            : space == SPACE_NEXT              ? next
                                                               : nullptr;
    if (!both && !neighbour)
        return;
    const double others = both ? previous->now.portion + next->now.portion : neighbour->now.portion;
    const double rest = others + node->now.portion - portion;
    if (!(rest > 0))
        return;
    if (both) {
        previous->now.portion = others > 0 ? rest * previous->now.portion / others : rest / 2;
        next->now.portion = rest - previous->now.portion;
    } else {
        neighbour->now.portion = rest;
    }
    node->now.portion = portion;
}

void MultiPaneCtrl::CopyPortions(_HNODE* line, const MultiPaneCtrl* from, _HNODE* fromLine)
{
    const auto here = AfterDragging();
    const int count = here && from ? std::min(GetCount(line), from->GetCount(fromLine)) : 0;
    for (int i = 0; i < count; ++i)
        Find(GetPane(line, i))->now.portion = from->GetPortion(from->GetPane(fromLine, i));
}

void MultiPaneCtrl::SetEqualPaneSize(_HNODE* handle)
{
    const auto here = AfterDragging();
    if (const Node* line = here ? Find(handle) : nullptr)
        for (const auto& child : line->children)
            child->now.portion = 1.0 / static_cast<double>(line->children.size());
}

void MultiPaneCtrl::SetEqualPaneSize()
{
    if (const auto here = AfterDragging())
        for (Node* node : Nodes())
            SetEqualPaneSize(node);
}
