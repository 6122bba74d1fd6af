/*
 * Keeps the items of a tree as linked nodes, with parent, first and last child and siblings, and
 * the roots apart in a deque. Adding or removing an item marks the cached rows and width as out of
 * date, and the next query that needs them works them out again. Walks follow the links through
 * Next and After, so they need neither a stack nor recursion. Const queries can therefore rewrite
 * mutable state, the root numbers and row numbers inside the items included.
 */
#include "reports/TListTreeMgr.h"

#include "reports/TListTree.h"

TListTreeMgr::TListTreeMgr(TListTree* tree) : m_tree(tree) {}

TListTreeMgr::~TListTreeMgr() { DeleteAll(); }

// --- links ---

TListTreeItem* TListTreeMgr::After(const TListTreeItem* item, const TListTreeItem* top)
{
    // Climbs until an ancestor has a next sibling. Stopping at top keeps the walk from running on
    // into the siblings of top.
    while (item && item != top && !item->m_sibling)
        item = item->m_parent;
    return item && item != top ? item->m_sibling : nullptr;
}

// Parents come before their children: with A over B and C, and D under B, the walk from A gives A,
// B, D, C and then null. The item must not be null.
TListTreeItem* TListTreeMgr::Next(const TListTreeItem* item, const TListTreeItem* top)
{
    return item->m_child ? item->m_child : After(item, top);
}

TListTreeItem* TListTreeMgr::AddItem(TListTreeItem* parent)
{
    auto item = new TListTreeItem(m_tree);
    if (parent) {
        item->m_parent = parent;
        item->m_depth = parent->m_depth + 1;
        // Has to be read before m_lastChild moves on to the new item.
        item->m_before = parent->m_lastChild;
        (parent->m_lastChild ? parent->m_lastChild->m_sibling : parent->m_child) = item;
        parent->m_lastChild = item;
    } else {
        // Numbers go on counting past roots removed from the front, so the index is m_root -
        // m_rootsGone. With 2 gone and 3 held, the new root gets 5 and stands at index 3.
        item->m_root = m_rootsGone + m_roots.size();
        m_roots.push_back(item);
    }
    m_isMeasured = m_placed = false;
    return item;
}

void TListTreeMgr::Unlink(TListTreeItem* item)
{
    if (TListTreeItem* parent = item->m_parent) {
        (item->m_before ? item->m_before->m_sibling : parent->m_child) = item->m_sibling;
        (item->m_sibling ? item->m_sibling->m_before : parent->m_lastChild) = item->m_before;
    } else {
        // Leaving a null keeps the other roots at their indexes, so their numbers stay right
        // without a pass over them.
        m_roots[item->m_root - m_rootsGone] = nullptr;
        ++m_gaps;
        // Each pop at the front raises m_rootsGone with it. Of roots 0, 1 and 2, removing 1 leaves
        // a gap; removing 0 then pops both, and root 2 is found at 2 - 2 = 0.
        for (; !m_roots.empty() && !m_roots.front(); --m_gaps, ++m_rootsGone)
            m_roots.pop_front();
        for (; !m_roots.empty() && !m_roots.back(); --m_gaps)
            m_roots.pop_back();
    }
}

void TListTreeMgr::CompactRoots() const
{
    if (!std::exchange(m_gaps, 0))
        return;
    std::erase(m_roots, nullptr);
    // The survivors have moved up, so their numbers must be set again or Unlink would clear the
    // wrong place.
    for (size_t root = 0; root < m_roots.size(); ++root)
        m_roots[root]->m_root = m_rootsGone + root;
}

void TListTreeMgr::DeleteItem(TListTreeItem* item)
{
    if (!item || !FindItemRoot(item))
        return;
    // Comes first, while the item and its links still exist.
    m_tree->Forget(item);
    Unlink(item);
    DeleteSubtree(item);
}

// Needs no memory: the children of each queue up behind what is still to go.
void TListTreeMgr::DeleteSubtree(TListTreeItem* top)
{
    TListTreeItem* last = top;
    // Cuts the item off from siblings that stay; otherwise the queue would run on and delete them.
    last->m_sibling = nullptr;
    for (TListTreeItem* item = top; item;) {
        if (item->m_child) {
            last->m_sibling = item->m_child;
            last = item->m_lastChild;
        }
        // The next item is read before the current one is deleted.
        delete std::exchange(item, item->m_sibling);
    }
}

void TListTreeMgr::Clear()
{
    m_tree->Forget(nullptr);
    DeleteAll();
}

void TListTreeMgr::DeleteAll()
{
    // With the gaps closed first, front() cannot be null when DeleteSubtree dereferences it.
    for (CompactRoots(); !m_roots.empty();) {
        TListTreeItem* const root = m_roots.front();
        m_roots.pop_front();
        ++m_rootsGone;
        DeleteSubtree(root);
    }
}

void TListTreeMgr::ItemGone(const TListTreeItem& item)
{
    // The cached rows may still point at this item, so they must be rebuilt before anyone reads
    // them.
    m_placed = false;
    WidthGone(item);
}

// --- looking for items ---

int TListTreeMgr::IsItemInTree(TListTreeItem* start, TListTreeItem* item) const
{
    // Climbs from the item to the level of start, then looks for that ancestor among start and the
    // siblings after it. Null for either gives FALSE.
    for (; start && item; item = item->m_parent)
        if (item->m_parent == start->m_parent)
            for (const TListTreeItem* sibling = start; sibling; sibling = sibling->m_sibling)
                if (sibling == item)
                    return TRUE;
    return FALSE;
}

TListTreeItem* TListTreeMgr::FindItemRoot(TListTreeItem* item) const
{
    if (!item || item->m_tree != m_tree)
        return nullptr;
    while (item->m_parent)
        item = item->m_parent;
    return item;
}

int TListTreeMgr::GetChildCount(TListTreeItem* item) const
{
    int count = 0;
    for (const TListTreeItem* child = item ? item->m_child : nullptr; child; child = child->m_sibling)
        ++count;
    return count;
}

int TListTreeMgr::GetSiblingCount(TListTreeItem* item) const { return item ? GetChildCount(item->m_parent) : 0; }

TListTreeItem* TListTreeMgr::GetRoot(int index) const
{
    CompactRoots();
    return index >= 0 && index < GetRootsCount() ? m_roots[index] : nullptr;
}

int TListTreeMgr::GetTreeDepth(TListTreeItem* item) const
{
    int depth = 0;
    while (item && (item = item->m_child))
        ++depth;
    return depth;
}

int TListTreeMgr::GetMaxWidth(TListTreeItem* start) const
{
    int width = 0;
    for (TListTreeItem* top = start; top; top = top->m_sibling)
        for (TListTreeItem* item = top; item; item = Next(item, top))
            width = std::max(width, item->GetWidth());
    return width;
}

// --- rows ---

const std::vector<TListTreeMgr::Row>& TListTreeMgr::Rows() const
{
    if (std::exchange(m_placed, true))
        return m_rows;
    CompactRoots();
    m_rows.clear();
    m_height = 0;
    // An open item leads on to its children, while a closed one skips its subtree through After.
    // Heights of 18 and 20 give tops 0 and 18 and a total of 38.
    for (TListTreeItem* root : m_roots)
        for (TListTreeItem* item = root; item; item = item->m_open ? Next(item, root) : After(item, root)) {
            item->m_row = static_cast<int>(m_rows.size());
            m_rows.push_back({item, m_height});
            m_height += item->m_height;
        }
    return m_rows;
}

int TListTreeMgr::Height() const
{
    Rows();
    return m_height;
}

const TListTreeMgr::Row* TListTreeMgr::RowOf(const TListTreeItem* item) const
{
    const std::vector<Row>& rows = Rows();
    // A hidden item can hold a row number from an earlier layout, so the row there must also point
    // back at the item.
    const bool isShown =
        item->m_row >= 0 && item->m_row < static_cast<int>(rows.size()) && rows[item->m_row].item == item;
    return isShown ? &rows[item->m_row] : nullptr;
}

int TListTreeMgr::RowAt(int y) const
{
    const std::vector<Row>& rows = Rows();
    // The bottom edge belongs to the next row: with rows 20 high, y 19 finds row 0 and y 20 finds
    // row 1. Bottoms do not decrease downwards, which the binary search relies on.
    const auto ends = [](const Row& row, int place) { return row.top + row.item->m_height <= place; };
    return static_cast<int>(std::lower_bound(rows.begin(), rows.end(), y, ends) - rows.begin());
}

TListTreeItem* TListTreeMgr::GetListItem(CPoint point, int& onMarker) const
{
    onMarker = 0;
    // RowAt has brought m_rows up to date, so it can be read directly below.
    const size_t row = RowAt(point.y);
    TListTreeItem* item = row < m_rows.size() ? m_rows[row].item : nullptr;
    if (!item || !item->GetCurRect().PtInRect(point))
        return nullptr;
    onMarker = item->InImageRect(point);
    return item;
}

TListTreeItem* TListTreeMgr::GetItem(TListTreeItem* start, CPoint point, int& onMarker) const
{
    TListTreeItem* item = GetListItem(point, onMarker);
    if (IsItemInTree(start, item))
        return item;
    // GetListItem may have set it for an item outside the range of start.
    onMarker = 0;
    return nullptr;
}

// --- the width ---

void TListTreeMgr::WidthGone(const TListTreeItem& item)
{
    m_isMeasured = false;
    if (item.m_width >= m_widthSeen) // the widest may become narrower
        m_widthSeen = 0;
}

void TListTreeMgr::MeasureAll()
{
    CompactRoots();
    for (TListTreeItem* root : m_roots)
        for (TListTreeItem* item = root; item; item = Next(item, root))
            item->ForgetWidth();
}

int TListTreeMgr::Width() const
{
    if (std::exchange(m_isMeasured, true))
        return m_width;
    CompactRoots();
    CClientDC dc(m_tree);
    m_width = 0;
    for (TListTreeItem* root : m_roots)
        for (TListTreeItem* item = root; item; item = Next(item, root))
            m_width = std::max(m_width, item->GetWidth(&dc));
    return m_width;
}

int TListTreeMgr::WidthSeen(int top, int bottom) const
{
    const std::vector<Row>& rows = Rows();
    CClientDC dc(m_tree);
    for (size_t row = RowAt(top); row < rows.size() && rows[row].top < bottom; ++row)
        m_widthSeen = std::max(m_widthSeen, rows[row].item->GetWidth(&dc));
    return m_widthSeen;
}
