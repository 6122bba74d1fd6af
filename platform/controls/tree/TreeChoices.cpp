// What is selected in a tree view, and what is open.
#include "controls/tree/TreeView.h"

namespace controls {

TreeView::Answer TreeView::OnChoices(UINT message, WPARAM wParam, LPARAM lParam)
{
    TreeItem* const item = message == TVM_SELECTITEM || message == TVM_EXPAND || message == TVM_ENSUREVISIBLE
                               ? Item(reinterpret_cast<HTREEITEM>(lParam))
                               : nullptr;
    switch (message) {
    case TVM_SELECTITEM:
        if (lParam && !item)
            return FALSE;
        if (wParam == TVGN_CARET)
            return Select(item, TVC_UNKNOWN);
        if (wParam == TVGN_DROPHILITE)
            SetDropTarget(item);
        else if (wParam != TVGN_FIRSTVISIBLE || !item)
            return FALSE;
        else if (const HTREEITEM handle = item->handle; EnsureVisible(*item), Item(handle))
            ScrollTo(m_items.RowOf(*item), m_scrolled);
        return TRUE;
    case TVM_EXPAND: return item && Expand(*item, static_cast<UINT>(wParam));
    case TVM_ENSUREVISIBLE: return item && EnsureVisible(*item);
    default: return {};
    }
}

// --- selection ---

bool TreeView::Select(TreeItem* item, UINT by)
{
    if (item == m_selected)
        return true;
    const HTREEITEM handle = HandleOf(item);
    if (Tell(TVN_SELCHANGING, by, m_selected, item) || !Lives())
        return false;
    item = Item(handle);
    if (handle && !item)
        return false;
    SetSelected(item, by);
    return true;
}

void TreeView::SetSelected(TreeItem* item, UINT by)
{
    if (item == m_selected)
        return;
    const HTREEITEM from = HandleOf(m_selected), to = HandleOf(item);
    if (m_selected)
        SetState(*m_selected, m_selected->state & ~TVIS_SELECTED);
    m_selected = item;
    if (item) {
        SetState(*item, item->state | TVIS_SELECTED);
        EnsureVisible(*item, by != TVC_BYMOUSE); // under a pressed mouse nothing moves sideways
    }
    if (HandleOf(m_selected) == to) // else its owner has heard of a later one
        Tell(TVN_SELCHANGED, by, Item(from), Item(to));
}

// To the next one beside it, else the one before it, else its parent.
void TreeView::LeaveBranch(TreeItem& branch)
{
    const HTREEITEM handle = branch.handle;
    if (const TreeItem* const edited = Item(m_edited); edited && TreeItems::IsWithin(*edited, branch))
        EndEdit(false);
    if (m_dropTarget && Item(handle) && TreeItems::IsWithin(*m_dropTarget, branch))
        SetDropTarget(nullptr);
    const auto holdsSelection = [&] { return m_selected && Item(handle) && TreeItems::IsWithin(*m_selected, branch); };
    if (!holdsSelection())
        return;
    TreeItem* const heir = branch.next       ? branch.next
                           : branch.previous ? branch.previous
                                             : Related(&branch, TVGN_PARENT);
    if (heir)
        Select(heir, TVC_UNKNOWN);
    if (holdsSelection()) // refused
        SetSelected(nullptr, TVC_UNKNOWN);
}

void TreeView::SetDropTarget(TreeItem* item)
{
    if (item == m_dropTarget)
        return;
    if (m_dropTarget)
        SetState(*m_dropTarget, m_dropTarget->state & ~TVIS_DROPHILITED);
    m_dropTarget = item;
    if (item)
        SetState(*item, item->state | TVIS_DROPHILITED);
}

// --- what is open ---

bool TreeView::Expand(TreeItem& item, UINT how)
{
    const bool resets = how & TVE_COLLAPSERESET;
    const UINT wish = resets ? TVE_COLLAPSE : how & TVE_TOGGLE;
    const bool opens = wish == TVE_TOGGLE ? !item.IsOpen() : wish == TVE_EXPAND;
    if (!item.HasChildren() || (opens == item.IsOpen() && !resets))
        return false;
    const HTREEITEM handle = item.handle;
    const UINT action = opens ? TVE_EXPAND : resets ? TVE_COLLAPSE | TVE_COLLAPSERESET : TVE_COLLAPSE;
    if (Tell(TVN_ITEMEXPANDING, action, nullptr, &item) || !Item(handle))
        return false;
    if (opens && !item.first) // its owner had none to bring
        return false;
    SetOpen(item, opens);
    if (opens)
        item.state |= TVIS_EXPANDEDONCE;
    if (!opens && m_selected && m_selected != &item && TreeItems::IsWithin(*m_selected, item))
        Select(&item, TVC_UNKNOWN);
    if (const TreeItem* const still = Item(handle))
        Tell(TVN_ITEMEXPANDED, action, nullptr, still);
    if (resets)
        while (const TreeItem* const parent = Item(handle)) {
            if (!parent->first) {
                item.state &= ~TVIS_EXPANDEDONCE;
                break;
            }
            Delete(*parent->first);
        }
    return true;
}

void TreeView::SetOpen(TreeItem& item, bool open)
{
    const bool isShown = m_items.IsShown(item);
    const int row = isShown ? m_items.RowOf(item) : 0, before = m_items.RowsOf(item);
    m_items.Open(item, open);
    if (isShown)
        RowsChanged(row + 1, m_items.RowsOf(item) - before, row);
}

bool TreeView::EnsureVisible(TreeItem& item, bool sideways)
{
    const HTREEITEM handle = item.handle;
    while (!m_items.IsShown(item)) {
        TreeItem* closed = nullptr; // the topmost one
        for (TreeItem* above = item.parent; above != &m_items.Root(); above = above->parent)
            if (!above->IsOpen())
                closed = above;
        const HTREEITEM opened = closed->handle;
        const auto isOpen = [&] { return Item(opened) && Item(opened)->IsOpen(); };
        if (!Expand(*closed, TVE_EXPAND) || !isOpen() || !Item(handle))
            return false;
    }
    return ScrollIntoView(item, sideways);
}
}
