// The tree of panes: walking it, building it, and taking it apart.
//
// The host is told of each node that comes and goes, and may change the tree meanwhile.
#include "docking/BadAllocation.h"
#include "docking/PaneNode.h"
#include "windows/WindowHelpers.h"

using namespace docking;

// --- walking ---

static void Collect(PaneNode& node, std::vector<PaneNode*>& all)
{
    all.push_back(&node);
    for (const auto& child : node.children)
        Collect(*child, all);
}

std::vector<PaneNode*> MultiPaneCtrl::Nodes(Node* top) const
{
    std::vector<Node*> nodes;
    Collect(top ? *top : *m_root, nodes);
    return nodes;
}

std::vector<PaneNode*> MultiPaneCtrl::Panes(Node* top) const
{
    std::vector<Node*> panes = Nodes(top);
    std::erase_if(panes, [](const Node* node) { return node->IsLine() || !node->tabs; });
    return panes;
}

PaneNode* MultiPaneCtrl::Find(const _HNODE* handle) const
{
    if (!handle)
        return m_root.get();
    const std::vector<Node*> nodes = Nodes();
    const auto found = std::find(nodes.begin(), nodes.end(), handle);
    return found != nodes.end() ? *found : nullptr;
}

PaneNode* MultiPaneCtrl::FindPane(const _HNODE* handle) const
{
    Node* const node = Find(handle);
    return node && !node->IsLine() && node->tabs ? node : nullptr;
}

PaneNode* MultiPaneCtrl::FindLine(const _HNODE* handle) const
{
    Node* const node = Find(handle);
    return node && node->IsLine() ? node : nullptr;
}

PaneNode* MultiPaneCtrl::FindChild(const _HNODE* handle) const
{
    Node* const node = Find(handle);
    return node && node->parent ? node : nullptr;
}

_HNODE* MultiPaneCtrl::GetRoot() const { return m_root.get(); }
bool MultiPaneCtrl::IsExist(const _HNODE* node) const { return node && Find(node); }

_HNODE* MultiPaneCtrl::GetParent(_HNODE* node) const
{
    const Node* const child = FindChild(node);
    return child ? child->parent : nullptr;
}

_HNODE* MultiPaneCtrl::GetPane(_HNODE* line, int index) const
{
    const Node* const node = Find(line);
    return node ? node->Child(index) : nullptr;
}

int MultiPaneCtrl::GetIndex(_HNODE* node) const
{
    const Node* const child = FindChild(node);
    return child ? child->Index() : -1;
}

int MultiPaneCtrl::GetCount(_HNODE* line) const
{
    const Node* const node = Find(line);
    return node ? static_cast<int>(node->children.size()) : 0;
}

_HNODE* MultiPaneCtrl::GetPrevChild(_HNODE* sibling) const
{
    const Node* const node = FindChild(sibling);
    return node ? node->Previous() : nullptr;
}

_HNODE* MultiPaneCtrl::GetNextChild(_HNODE* sibling) const
{
    const Node* const node = FindChild(sibling);
    return node ? node->Next() : nullptr;
}

_HNODE* MultiPaneCtrl::GetLast() const { return Nodes().back(); }

_HNODE* MultiPaneCtrl::Neighbour(const _HNODE* node, int step) const
{
    const std::vector<Node*> nodes = Nodes();
    const auto found = std::find(nodes.begin(), nodes.end(), node);
    const auto index = found - nodes.begin() + step;
    return found != nodes.end() && index >= 0 && index < std::ssize(nodes) ? nodes[index] : nullptr;
}

bool MultiPaneCtrl::IsSinglePaneWithTabs() const { return Panes().size() < 2; }
_HNODE* MultiPaneCtrl::GetFirstPaneWithTabs() const { return Panes().empty() ? nullptr : Panes().front(); }

// --- what a node holds ---

bool MultiPaneCtrl::IsHorizontal(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node && node->horizontal;
}

void MultiPaneCtrl::SetOrientation(_HNODE* handle, bool horizontal)
{
    const auto here = AfterDragging();
    if (Node* node = here ? Find(handle) : nullptr)
        node->horizontal = horizontal;
}

void MultiPaneCtrl::SetData(_HNODE* handle, __int64 data)
{
    if (Node* node = Find(handle))
        node->data = data;
}

__int64 MultiPaneCtrl::GetData(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node ? node->data : 0;
}

TabCtrl* MultiPaneCtrl::GetTabCtrl(_HNODE* handle) const
{
    const Node* const node = Find(handle);
    return node ? node->tabs.get() : nullptr;
}

// --- building ---

std::unique_ptr<TabCtrl> MultiPaneCtrl::NewTabCtrl()
{
    constexpr UINT kControlId = 100;
    auto tabs = std::make_unique<TabCtrl>();
    PreCreateTabCtrl(*tabs);
    if (!tabs->Create(this, WS_CHILD, CRect(), kControlId)) // the layout shows it
        throw BadAllocation();
    HandOnLooks(*tabs); // it has given itself fonts where there were none
    return tabs;
}

// Tells the host of a new node. Whether it is still there then.
bool MultiPaneCtrl::Complete(Node& node)
{
    node.complete = true;
    return Tell(&MultiPaneCtrlNotify::OnPanePostCreate, &node) && IsExist(&node);
}

PaneNode* MultiPaneCtrl::NewNode(Node& line, int index, bool withTabs)
{
    Node* const node = Allocating([&] {
        auto made = std::make_unique<Node>(&line);
        if (withTabs)
            made->tabs = NewTabCtrl();
        return line.children.insert(line.children.begin() + index, std::move(made))->get();
    });
    return Complete(*node) ? node : nullptr;
}

_HNODE* MultiPaneCtrl::ConvertToLine(_HNODE* handle, bool horizontal)
{
    const auto here = AfterDragging();
    Node* const pane = here ? FindPane(handle) : nullptr;
    Node* const child = pane ? NewNode(*pane, 0, false) : nullptr;
    if (!child)
        return nullptr;
    child->tabs = std::move(pane->tabs);
    pane->horizontal = horizontal;
    return child;
}

_HNODE* MultiPaneCtrl::Add(_HNODE* handle)
{
    const auto here = AfterDragging();
    Node* const line = here ? FindLine(handle) : nullptr;
    Node* const node = line ? NewNode(*line, GetCount(line), true) : nullptr;
    if (Node* previous = node ? node->Previous() : nullptr)
        node->now.portion = previous->now.portion /= 2;
    return node;
}

_HNODE* MultiPaneCtrl::Insert(_HNODE* before, SPACE space)
{
    const auto here = AfterDragging();
    const Node* const sibling = here ? FindChild(before) : nullptr;
    Node* const node = sibling ? NewNode(*sibling->parent, sibling->Index(), true) : nullptr;
    if (node)
        TakeRoom(*node, space);
    return node;
}

void MultiPaneCtrl::TakeRoom(Node& node, SPACE space)
{
    Node *const previous = node.Previous(), *const next = node.Next();
    if (!next)
        return;
    if (!previous || space == SPACE_NEXT) {
        node.now.portion = next->now.portion /= 2;
    } else if (space == SPACE_PREVIOUS) {
        node.now.portion = previous->now.portion /= 2;
    } else if (space == SPACE_BOTH) { // a third of what both have
        const double total = previous->now.portion + next->now.portion;
        previous->now.portion *= 2.0 / 3;
        next->now.portion *= 2.0 / 3;
        node.now.portion = total - previous->now.portion - next->now.portion;
    }
}

void MultiPaneCtrl::Remove(_HNODE* before, _HNODE* moved)
{
    const auto here = AfterDragging();
    if (!here)
        return;
    const Node *const sibling = FindChild(before), *const node = FindChild(moved);
    if (!sibling || !node || sibling == node || sibling->parent != node->parent)
        return;
    const int from = node->Index(), to = sibling->Index();
    const auto nodes = node->parent->children.begin();
    if (from < to)
        std::rotate(nodes + from, nodes + from + 1, nodes + to);
    else
        std::rotate(nodes + to, nodes + from, nodes + from + 1);
}

_HNODE* MultiPaneCtrl::InsertIntermediate(_HNODE* handle, bool horizontal)
{
    const auto here = AfterDragging();
    Node* const line = here ? FindLine(handle) : nullptr;
    if (!line)
        return nullptr;
    std::vector<std::unique_ptr<Node>> only;
    Allocating([&] { only.push_back(std::make_unique<Node>(line)); });
    Node* const node = only.front().get();
    node->horizontal = horizontal;
    node->children.swap(line->children);
    line->children.swap(only);
    for (const auto& child : node->children)
        child->parent = node;
    return Complete(*node) ? node : nullptr;
}

// --- taking apart ---

void MultiPaneCtrl::Delete(_HNODE* handle, SPACE space)
{
    const auto here = AfterDragging();
    Node* const node = here ? FindChild(handle) : nullptr;
    if (!node)
        return;
    GiveRoomAway(*node, space);
    DestroyBranch(*node);
}

void MultiPaneCtrl::GiveRoomAway(Node& node, SPACE space)
{
    Node *const previous = node.Previous(), *const next = node.Next();
    const double portion = node.now.portion;
    if (!previous || !next) {
        if (Node* neighbour = previous ? previous : next)
            neighbour->now.portion += portion;
    } else if (space == SPACE_PREVIOUS) {
        previous->now.portion += portion;
    } else if (space == SPACE_NEXT) {
        next->now.portion += portion;
    } else if (space == SPACE_BOTH) {
        const double both = previous->now.portion + next->now.portion, total = both + portion;
        next->now.portion = both > 0 ? total * next->now.portion / both : total / 2;
        previous->now.portion = total - next->now.portion;
    }
}

// From the last child to the first. The tabs of a line's last child stay with the line. Answers whether the node is
// still there.
bool MultiPaneCtrl::DestroyChildren(Node& node)
{
    while (node.IsLine())
        if (!DestroyBranch(*node.children.back()) || !IsExist(&node))
            return false;
    return true;
}

// Answers whether the control is still there.
bool MultiPaneCtrl::DestroyBranch(Node& node)
{
    const StillThere here(this);
    const auto kept = m_notices.Keep();
    if (!DestroyChildren(node) || !Tell(&MultiPaneCtrlNotify::OnPanePreDestroy, &node) || !AfterDragging()
        || !IsExist(&node) || !DestroyChildren(node)) // the host may have divided it again
        return static_cast<bool>(here);
    if (&node == m_destination)
        ForgetDestination();

    Node& line = *node.parent;
    const auto place = line.children.begin() + node.Index();
    m_notices.GiveUp(std::move(*place));
    line.children.erase(place);
    if (node.tabs && line.IsLine())
        return LetPagesGo(*node.tabs);
    if (node.tabs) // else it was just being made, and its line has them still
        line.tabs = std::move(node.tabs);
    return true;
}

// The pages live on, hidden, as children of this control. Answers whether it is still there.
bool MultiPaneCtrl::LetPagesGo(TabCtrl& tabs)
{
    return m_notices.Give([&, control = m_hWnd] {
        tabs.CancelDragging(); // which shows the selected page once more
        while (const HWND page = ::GetWindow(tabs, GW_CHILD)) {
            ::ShowWindow(page, SW_HIDE);
            if (!::SetParent(page, control))
                break;
        }
        tabs.DeleteAll();
        tabs.ShowWindow(SW_HIDE);
    });
}

void MultiPaneCtrl::DeleteAll()
{
    const auto here = AfterDragging();
    while (here && m_root->IsLine())
        if (!DestroyBranch(*m_root->children.back()))
            return;
    if (here && m_root->tabs)
        m_root->tabs->DeleteAll();
}

void MultiPaneCtrl::DeleteIntermediate(_HNODE* handle)
{
    const auto isOnlyLine = [=, this] {
        const Node* const line = FindLine(handle);
        return line && line->parent && line->parent->children.size() == 1;
    };
    const auto here = AfterDragging();
    Node* const node = here && isOnlyLine() ? FindLine(handle) : nullptr;
    if (!node || !Tell(&MultiPaneCtrlNotify::OnPanePreDestroy, node) || !isOnlyLine())
        return;
    if (node == m_destination)
        ForgetDestination();
    Node* const line = node->parent;
    m_notices.GiveUp(std::move(line->children.front()));
    line->children = std::move(node->children);
    line->horizontal = node->horizontal;
    for (const auto& child : line->children)
        child->parent = line;
}

void MultiPaneCtrl::DeleteOptimizDown(_HNODE* pane)
{
    if (Node* node = FindPane(pane))
        DeleteOptimizDown(node, true, SPACE_BOTH);
}

void MultiPaneCtrl::DeleteOptimizDown(Node* node, bool optimize, SPACE space)
{
    const StillThere here(this);
    const auto kept = m_notices.Keep();
    const auto isThere = [&](const Node* line) { return here && IsExist(line); };
    while (!node->IsLine()) { // the pane, and each line that it alone filled
        Node* const line = node->parent;
        if (!line)
            return;
        Delete(node, space);
        if (!isThere(line))
            return;
        node = line;
    }
    while (optimize) {
        Node* const line = node->parent;
        if (!node->IsLine()) { // the only one of its line takes the line's place
            if (!line || !node->tabs || (line->children.size() > 1 && node->tabs->GetCount()))
                return;
            Delete(node, SPACE_BOTH);
        } else if (node->children.size() == 1) {
            node = node->children.front().get();
            continue;
        } else {
            if (!line || line->children.size() > 1)
                return;
            DeleteIntermediate(node);
        }
        if (!isThere(line))
            return;
        node = line;
    }
}
