/*
 * Keeps each item in two structures at once: the links to parent, siblings and children give the
 * order, and a randomly balanced search tree per parent sums rows and widths. Insert and TakeOut
 * change both, Open only the state, and each then passes new sums upwards, from a siblings' tree
 * to the parent and on. RowOf climbs along these sums and At descends by them, so both rely on
 * every change having been summed. A closed item's siblings' tree below keeps its own sums up to
 * date but is not counted in the item.
 */
#include "controls/tree/TreeItems.h"

#include "kernel/Handles.h"

#include <algorithm>

namespace controls {

// Any sequence serves that does not follow the items' own.
static UINT nextPriority()
{
    // The start must not be zero, because shifts and exclusive ors of zero give zero for ever.
    // Each thread has its own sequence and needs no lock.
    static thread_local UINT last = 2463534242;
    last ^= last << 13;
    last ^= last >> 17;
    return last ^= last << 5;
}

TreeItem::TreeItem(TreeItems& owner) : tree(owner), m_priority(nextPriority()) {}

TreeItem::~TreeItem()
{
    if (handle)
        kernel::Unregister(handle);
}

// The root counts as open from the start; otherwise its children would have no rows.
TreeItems::TreeItems() : m_root(*this) { m_root.state = TVIS_EXPANDED; }

TreeItems::~TreeItems()
{
    TreeItem* last = nullptr; // a chain needs no memory
    // Following does not read m_above, so that link can carry the chain. Nothing is deleted until
    // the walk is over, since it still climbs through the parents; then the children go before
    // their parents.
    for (TreeItem* item = m_root.first; item; item = Following(*item, m_root))
        item->m_above = std::exchange(last, item);
    while (last)
        delete std::exchange(last, last->m_above);
}

TreeItem* TreeItems::Find(HTREEITEM handle) const
{
    auto* const item = kernel::Find<TreeItem>(handle, kernel::Kind::TreeItem);
    // A handle of another tree is known to the kernel as well, but is refused here.
    return item && &item->tree == this ? item : nullptr;
}

// --- the siblings' search tree: sums below, and the highest priority on top, which keeps it flat ---

// False when nothing changed.
bool TreeItems::Sum(TreeItem& item) const
{
    // An open item with 3 rows below it and a left neighbour tree of 2 rows gets 1 + 3 + 2 = 6.
    // The reach below grows by one indent per level, so widths are stored without their
    // indentation.
    int rows = 1, reach = item.width;
    if (item.IsOpen() && item.m_order) {
        rows += item.m_order->m_rows;
        reach = std::max(reach, m_indent + item.m_order->m_reach);
    }
    for (const TreeItem* side : {item.m_left, item.m_right})
        if (side) {
            rows += side->m_rows;
            reach = std::max(reach, side->m_reach);
        }
    if (rows == item.m_rows && reach == item.m_reach)
        return false;
    item.m_rows = rows;
    item.m_reach = reach;
    return true;
}

void TreeItems::SumUp(TreeItem* item) const
{
    // Where a sum stays the same, all those above it stay the same too, so the climb can stop. At
    // a closed parent it stops for this reason.
    while (item && Sum(*item))
        item = item->m_above ? item->m_above : item->parent;
}

// Exchanges an item with the one above it.
void TreeItems::Lift(TreeItem& item) const
{
    TreeItem& above = *item.m_above;
    // The subtree that lies between the two in order changes sides, so the order of the siblings
    // is kept. The reference names the slot in the item that the one above moves into afterwards.
    TreeItem*& inner = above.m_left == &item ? item.m_right : item.m_left;
    (above.m_left == &item ? above.m_left : above.m_right) = inner;
    if (inner)
        inner->m_above = &above;
    inner = &above;
    item.m_above = above.m_above;
    above.m_above = &item;
    if (TreeItem* const top = item.m_above)
        (top->m_left == &above ? top->m_left : top->m_right) = &item;
    else
        item.parent->m_order = &item;
    // The lower one first, because the item's sum now includes it.
    Sum(above);
    Sum(item);
}

void TreeItems::PutInOrder(TreeItem& item) const
{
    // The new place must be right between the neighbours. If the previous one has a right subtree,
    // the next one is the leftmost in it and so has a free left side. The sibling links must
    // therefore be set before.
    TreeItem* const above = item.previous && !item.previous->m_right ? item.previous : item.next;
    item.m_above = above;
    if (!above)
        item.parent->m_order = &item;
    else
        (above == item.previous ? above->m_right : above->m_left) = &item;
    Sum(item);
    // Rises until the one above has no lower priority.
    while (item.m_above && item.m_above->m_priority < item.m_priority)
        Lift(item);
    SumUp(item.m_above ? item.m_above : item.parent);
}

void TreeItems::TakeFromOrder(TreeItem& item) const
{
    // Sinks until it has nothing below it, each time lifting the child of higher priority, so the
    // others keep their priority order. Then it can simply be cut off.
    while (item.m_left || item.m_right)
        Lift(!item.m_right || (item.m_left && item.m_left->m_priority > item.m_right->m_priority) ? *item.m_left
                                                                                                  : *item.m_right);
    TreeItem* const above = item.m_above;
    if (!above)
        item.parent->m_order = nullptr;
    else
        (above->m_left == &item ? above->m_left : above->m_right) = nullptr;
    SumUp(above ? above : item.parent);
}

// --- items ---

void TreeItems::Insert(std::unique_ptr<TreeItem> owned, TreeItem& parent, TreeItem* previous)
{
    TreeItem& item = *owned.release(); // the tree's until it is taken out
    item.parent = &parent;
    item.previous = previous;
    item.next = previous ? previous->next : parent.first;
    (item.previous ? item.previous->next : parent.first) = &item;
    (item.next ? item.next->previous : parent.last) = &item;
    PutInOrder(item);
    ++m_count;
}

TreeItem* TreeItems::PlaceByText(const TreeItem& parent, const std::string& text) const
{
    // Works only if the siblings are already sorted by the same comparison, which ignores case. An
    // equal text goes behind: "b" among a, b, c gives b. Null means the first place.
    TreeItem* before = nullptr;
    for (TreeItem* item = parent.m_order; item;) {
        const bool isAfter = lstrcmpi(text.c_str(), item->text.c_str()) >= 0;
        if (isAfter)
            before = item;
        item = isAfter ? item->m_right : item->m_left;
    }
    return before;
}

void TreeItems::TakeOut(TreeItem& branch, std::vector<std::unique_ptr<TreeItem>>& to)
{
    TreeItem* const first = &branch == &m_root ? m_root.first : &branch;
    // Counted first so that the only step that can fail, getting memory, comes before any change;
    // the emplace_back calls below then need none. Doubling keeps many small calls from copying
    // the list each time.
    size_t count = 0;
    for (const TreeItem* item = first; item; item = Following(*item, branch))
        ++count;
    if (to.capacity() < to.size() + count)
        to.reserve(std::max(to.size() + count, to.size() * 2)); // without the memory all stay
    for (TreeItem* item = first; item; item = Following(*item, branch)) {
        item->isGoing = true;
        to.emplace_back(item);
    }
    m_count -= static_cast<int>(count);
    if (&branch == &m_root) {
        m_root.first = m_root.last = m_root.m_order = nullptr;
        // Without children the root sums to 1 row, itself, and Rows() gives 0.
        Sum(m_root);
        return;
    }
    TakeFromOrder(branch);
    (branch.previous ? branch.previous->next : branch.parent->first) = branch.next;
    (branch.next ? branch.next->previous : branch.parent->last) = branch.previous;
    // A parent that loses its last child becomes closed, so a child inserted later does not show
    // by itself. The sums are right already, as TakeFromOrder left it without any rows below.
    if (!branch.parent->first && branch.parent != &m_root)
        branch.parent->state &= ~TVIS_EXPANDED;
    branch.previous = branch.next = nullptr;
}

void TreeItems::Open(TreeItem& item, bool open)
{
    item.state = open ? item.state | TVIS_EXPANDED : item.state & ~TVIS_EXPANDED;
    SumUp(&item);
}

// --- rows ---

bool TreeItems::IsShown(const TreeItem& item) const
{
    for (const TreeItem* above = item.parent; above; above = above->parent)
        if (!above->IsOpen())
            return false;
    return true;
}

int TreeItems::RowsOf(const TreeItem& item) const
{
    return item.m_rows - RowsUnder(item.m_left) - RowsUnder(item.m_right);
}

// Row of z, where A has one row and B is open with x, y, z: under y on top, z starts with 0 and as
// a right child adds y's 3 rows less its own 1, making 2. Then B adds itself and A on its left: 2
// + 1 + 1 = 4.
int TreeItems::RowOf(const TreeItem& item) const
{
    int row = RowsUnder(item.m_left);
    for (const TreeItem* at = &item;;) {
        if (const TreeItem* const above = at->m_above) {
            if (at == above->m_right)
                row += above->m_rows - at->m_rows;
            at = above;
        } else {
            at = at->parent;
            if (at == &m_root)
                return row;
            row += 1 + RowsUnder(at->m_left);
        }
    }
}

TreeItem* TreeItems::At(int row) const
{
    if (row < 0)
        return nullptr;
    for (TreeItem* item = m_root.m_order; item;) {
        if (row < RowsUnder(item->m_left)) {
            item = item->m_left;
            continue;
        }
        row -= RowsUnder(item->m_left);
        if (row == 0)
            return item;
        if (row < RowsOf(*item)) {
            // The item's own row is passed, and what remains counts among its children. Row 4 in
            // the example at RowOf: past A leaves 3, inside B 2, past x 1, past y 0, which is z.
            --row;
            item = item->m_order;
        } else {
            row -= RowsOf(*item);
            item = item->m_right;
        }
    }
    return nullptr;
}

TreeItem* TreeItems::After(const TreeItem& item) const
{
    if (item.IsOpen())
        return item.first;
    const TreeItem* at = &item;
    // Climbs to the nearest parent that has a next sibling. The root has none, so after the last
    // row the result is null.
    while (at->parent && !at->next)
        at = at->parent;
    return at->next;
}

TreeItem* TreeItems::Before(const TreeItem& item) const
{
    if (!item.previous)
        return item.parent == &m_root ? nullptr : item.parent;
    // The row above is the last open one under the previous sibling, not that sibling itself
    // unless it is closed.
    TreeItem* at = item.previous;
    while (at->IsOpen())
        at = at->last;
    return at;
}

int TreeItems::LevelOf(const TreeItem& item) const
{
    int level = 0;
    for (const TreeItem* above = item.parent; above != &m_root; above = above->parent)
        ++level;
    return level;
}

bool TreeItems::IsWithin(const TreeItem& item, const TreeItem& branch)
{
    const TreeItem* at = &item;
    while (at && at != &branch)
        at = at->parent;
    return at != nullptr;
}

TreeItem* TreeItems::Following(const TreeItem& item, const TreeItem& branch) const
{
    if (item.first)
        return item.first;
    const TreeItem* at = &item;
    // The item must lie in the branch, as the climb has no other end than a next sibling or the
    // branch itself.
    while (at != &branch && !at->next)
        at = at->parent;
    return at == &branch ? nullptr : at->next;
}
}
