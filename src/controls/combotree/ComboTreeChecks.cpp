// The check boxes of the dropped tree, and what it knows of each level.
#include "controls/combotree/ComboTree.h"

bool ComboTreeDropList::HasBoxes() const { return m_combo && m_combo->GetHasCheckboxes(); }

// --- the levels ---

ComboTreeDropList::Level* ComboTreeDropList::KnownLevel(HTREEITEM parent)
{
    const auto found = m_levels.find(parent);
    return found != m_levels.end() ? &found->second : nullptr;
}

ComboTreeDropList::Level& ComboTreeDropList::LevelOf(HTREEITEM parent)
{
    const auto [entry, isNew] = m_levels.try_emplace(parent);
    if (isNew)
        for (HTREEITEM item = parent ? GetChildItem(parent) : GetRootItem(); item; item = GetNextSiblingItem(item))
            Enter(entry->second, item);
    return entry->second;
}

void ComboTreeDropList::Enter(Level& level, HTREEITEM item)
{
    if (!level.byText.try_emplace(std::string(GetItemText(item)), item).second)
        level.hasTwins = true;
    ++level.count;
    ++level.inState[std::min<UINT>(GetCheckState(item), PartlyChecked)];
}

void ComboTreeDropList::OnInserted(HTREEITEM item)
{
    const HTREEITEM parent = GetParentItem(item);
    Level* level = KnownLevel(parent);
    if (!level)
        return;
    Enter(*level, item);
    if (level->hasTwins && GetNextSiblingItem(item)) // it may be the first one with its text now
        m_levels.erase(parent);
}

void ComboTreeDropList::OnDeleting(HTREEITEM branch)
{
    const HTREEITEM end = [&] {
        HTREEITEM last = branch;
        while (last && !GetNextSiblingItem(last))
            last = GetParentItem(last);
        return last ? GetNextSiblingItem(last) : nullptr;
    }();
    for (HTREEITEM item = branch; item && item != end; item = GetNextItem(item))
        m_levels.erase(item);

    const HTREEITEM parent = GetParentItem(branch);
    Level* level = KnownLevel(parent);
    if (!level)
        return;
    if (level->hasTwins) {
        m_levels.erase(parent);
        return;
    }
    level->byText.erase(std::string(GetItemText(branch)));
    --level->count;
    --level->inState[std::min<UINT>(GetCheckState(branch), PartlyChecked)];
}

LRESULT ComboTreeDropList::ChangeItem(const TVITEM& change, WPARAM wParam, LPARAM lParam)
{
    const HTREEITEM item = change.hItem, parent = GetParentItem(item);
    if (change.mask & TVIF_TEXT)
        m_levels.erase(parent);
    Level* level = change.mask & TVIF_STATE && change.stateMask & TVIS_STATEIMAGEMASK ? KnownLevel(parent) : nullptr;
    if (!level)
        return CTreeCtrl::WindowProc(TVM_SETITEM, wParam, lParam);
    --level->inState[std::min<UINT>(GetCheckState(item), PartlyChecked)];
    const LRESULT result = CTreeCtrl::WindowProc(TVM_SETITEM, wParam, lParam);
    ++level->inState[std::min<UINT>(GetCheckState(item), PartlyChecked)];
    return result;
}

LRESULT ComboTreeDropList::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case TVM_INSERTITEM: {
        const LRESULT item = CTreeCtrl::WindowProc(message, wParam, lParam);
        if (item)
            OnInserted(reinterpret_cast<HTREEITEM>(item));
        return item;
    }
    case TVM_SETITEM: return ChangeItem(*reinterpret_cast<const TVITEM*>(lParam), wParam, lParam);
    case TVM_DELETEITEM: {
        const HTREEITEM item = reinterpret_cast<HTREEITEM>(lParam);
        if (!item || item == TVI_ROOT) {
            m_levels.clear();
            break;
        }
        const HTREEITEM parent = GetParentItem(item);
        OnDeleting(item);
        const LRESULT result = CTreeCtrl::WindowProc(message, wParam, lParam);
        UpdateParents(parent);
        return result;
    }
    }
    return CTreeCtrl::WindowProc(message, wParam, lParam);
}

// --- the boxes ---

BOOL ComboTreeDropList::SetCheck(HTREEITEM item, CheckType type)
{
    if (!HasBoxes() || !item)
        return FALSE;
    const UINT before = GetCheckState(item);
    const UINT state = type == Check                           ? Checked
                       : type == Uncheck                       ? Unchecked
                       : type == Toggle && before == Unchecked ? Checked
                       : type == Toggle && before > Unchecked  ? Unchecked
                                                               : before;
    if (state == Unchecked || state == Checked)
        SetChildState(item, state);
    SetParentState(item);
    if (type != Refresh)
        m_combo->SendParentComboMessage(ComboTree::CheckNotification);
    return TRUE;
}

void ComboTreeDropList::SetChildState(HTREEITEM branch, UINT state)
{
    SetItemState(branch, INDEXTOSTATEIMAGEMASK(state), TVIS_STATEIMAGEMASK);
    for (HTREEITEM item = GetChildItem(branch); item; item = GetNextSiblingItem(item))
        SetChildState(item, state);
}

void ComboTreeDropList::SetParentState(HTREEITEM item) { UpdateParents(item ? GetParentItem(item) : nullptr); }

void ComboTreeDropList::UpdateParents(HTREEITEM parent)
{
    for (; HasBoxes() && parent; parent = GetParentItem(parent)) {
        const Level& level = LevelOf(parent);
        if (!level.count)
            continue; // it has lost its last child, and keeps its own state
        const UINT state = level.inState[Checked] == level.count                       ? Checked
                           : level.inState[Checked] + level.inState[PartlyChecked] > 0 ? PartlyChecked
                                                                                       : Unchecked;
        if (state != GetCheckState(parent))
            SetItemState(parent, INDEXTOSTATEIMAGEMASK(state), TVIS_STATEIMAGEMASK);
    }
}

BOOL ComboTreeDropList::IsItemChecked(HTREEITEM item) const
{
    return HasBoxes() && item && GetCheckState(item) == Checked;
}

HTREEITEM ComboTreeDropList::NextChecked(HTREEITEM item) const
{
    while (item && GetCheckState(item) != Checked) {
        const HTREEITEM sibling = GetNextSiblingItem(item);
        item = GetCheckState(item) != PartlyChecked && sibling ? sibling : GetNextItem(item);
    }
    return item;
}

HTREEITEM ComboTreeDropList::GetFirstCheckedItem() const { return HasBoxes() ? NextChecked(GetRootItem()) : nullptr; }

HTREEITEM ComboTreeDropList::GetNextCheckedItem(HTREEITEM item) const
{
    return HasBoxes() ? NextChecked(GetNextItem(item)) : nullptr;
}

HTREEITEM ComboTreeDropList::GetPrevCheckedItem(HTREEITEM item) const
{
    if (!HasBoxes())
        return nullptr;
    do
        item = GetPrevItem(item);
    while (item && GetCheckState(item) != Checked);
    return item;
}
