// Paths and walks of the dropped tree, and what the person does in it.
#include "controls/combotree/ComboTreeDropList.h"

#include "controls/combotree/ComboTree.h"
#include "windows/HeldKey.h"
#include "windows/StillThere.h"

static constexpr UINT kCheckImages = 10013; // no box, empty, ticked, partly ticked

BEGIN_MESSAGE_MAP(ComboTreeDropList, CTreeCtrl)
    ON_WM_CREATE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_KEYDOWN()
    ON_WM_ACTIVATEAPP()
    ON_WM_GETDLGCODE()
    ON_WM_MOUSEACTIVATE()
END_MESSAGE_MAP()

int ComboTreeDropList::OnCreate(LPCREATESTRUCT create)
{
    if (CTreeCtrl::OnCreate(create) == -1 || !m_combo)
        return -1;
    m_levels.clear(); // an earlier window's
    m_tip.Init(this);
    if (!HasBoxes())
        return 0;
    if (!m_checkImages.Create(kCheckImages, 13, 1, RGB(255, 255, 255))) {
        MessageBox("Can't create tree check image list! Make sure bitmap with \"COMBOTREECHECKS\" (note quotes) was "
                   "added as resource",
                   nullptr, MB_OK);
        return -1;
    }
    SetImageList(&m_checkImages, TVSIL_STATE);
    return 0;
}

// --- paths ---

void ComboTreeDropList::SplitPath(const CString& path, CString& first, CString& rest) const
{
    const CString whole = path; // which may be one of the other two
    const int end = whole.Find(m_delimiter);
    first = end < 0 ? whole : whole.Left(end);
    rest = end < 0 ? CString() : whole.Mid(end + 1);
}

HTREEITEM ComboTreeDropList::MatchSibling(HTREEITEM start, const CString& text)
{
    if (start && !GetPrevSiblingItem(start)) {
        const Level& level = LevelOf(GetParentItem(start));
        const auto found = level.byText.find(std::string(text));
        return found != level.byText.end() ? found->second : nullptr;
    }
    while (start && GetItemText(start) != text)
        start = GetNextSiblingItem(start);
    return start;
}

HTREEITEM ComboTreeDropList::FindString(HTREEITEM start, const CString& path, HTREEITEM& last, CString& first,
                                        CString& rest)
{
    last = start;
    SplitPath(path, first, rest);
    if (first.IsEmpty())
        return nullptr;
    HTREEITEM match = MatchSibling(start ? start : GetRootItem(), first);
    while (match && !rest.IsEmpty()) {
        last = match;
        SplitPath(rest, first, rest);
        match = MatchSibling(GetChildItem(match), first);
    }
    return match;
}

HTREEITEM ComboTreeDropList::FindString(const CString& path, HTREEITEM start)
{
    HTREEITEM last;
    CString first, rest;
    return FindString(start, path, last, first, rest);
}

HTREEITEM ComboTreeDropList::SelectString(LPCSTR path, HTREEITEM start)
{
    const HTREEITEM item = FindString(path, start);
    if (item)
        SelectItem(item);
    return item;
}

HTREEITEM ComboTreeDropList::AddString(LPCSTR path) { return path && *path ? DropListAddItem(nullptr, path) : nullptr; }

HTREEITEM ComboTreeDropList::DropListAddItem(HTREEITEM start, const CString& path)
{
    HTREEITEM item;
    CString first, rest;
    if (!m_combo || FindString(start, path, item, first, rest))
        return nullptr;
    const HTREEITEM above = item;
    for (item = Insert(first, above); item && !rest.IsEmpty(); item = Insert(first, item))
        SplitPath(rest, first, rest);
    UpdateParents(above);
    return item;
}

HTREEITEM ComboTreeDropList::Insert(const CString& text, HTREEITEM parent)
{
    const UINT state = HasBoxes() ? INDEXTOSTATEIMAGEMASK(Unchecked) : 0;
    return InsertItem(TVIF_TEXT | TVIF_STATE, text, 0, 0, state, TVIS_STATEIMAGEMASK, 0, parent ? parent : TVI_ROOT,
                      TVI_LAST);
}

CString ComboTreeDropList::GetTreePath(HTREEITEM item) const
{
    if (!item)
        return "";
    CString path = GetItemText(item);
    while ((item = GetParentItem(item)))
        path = GetItemText(item) + m_delimiter + path;
    return path;
}

// --- walking ---

HTREEITEM ComboTreeDropList::FindChildItemData(DWORD_PTR data, HTREEITEM parent) const
{
    HTREEITEM item = parent ? GetChildItem(parent) : GetRootItem();
    while (item && GetItemData(item) != data)
        item = GetNextSiblingItem(item);
    return item;
}

HTREEITEM ComboTreeDropList::FindChildItem(LPCSTR text, HTREEITEM parent)
{
    return MatchSibling(parent ? GetChildItem(parent) : GetRootItem(), text);
}

HTREEITEM ComboTreeDropList::GetNextItem(HTREEITEM item) const
{
    if (const HTREEITEM child = item ? GetChildItem(item) : nullptr)
        return child;
    for (; item; item = GetParentItem(item))
        if (const HTREEITEM next = GetNextSiblingItem(item))
            return next;
    return nullptr;
}

HTREEITEM ComboTreeDropList::GetPrevItem(HTREEITEM item) const
{
    const HTREEITEM before = item ? GetPrevSiblingItem(item) : nullptr;
    return before ? GetLastItem(before) : item ? GetParentItem(item) : nullptr;
}

HTREEITEM ComboTreeDropList::GetLastItem(HTREEITEM item) const
{
    if (!item)
        item = GetLastSibling(GetRootItem());
    while (const HTREEITEM child = item ? GetChildItem(item) : nullptr)
        item = GetLastSibling(child);
    return item;
}

HTREEITEM ComboTreeDropList::GetLastSibling(HTREEITEM item) const
{
    while (const HTREEITEM next = item ? GetNextSiblingItem(item) : nullptr)
        item = next;
    return item;
}

void ComboTreeDropList::ExpandBranch(HTREEITEM branch)
{
    if (const HTREEITEM child = branch ? GetChildItem(branch) : nullptr) {
        Expand(branch, TVE_EXPAND);
        for (HTREEITEM item = child; item; item = GetNextSiblingItem(item))
            if (GetChildItem(item))
                ExpandBranch(item);
    }
    if (const HTREEITEM selected = GetSelectedItem())
        EnsureVisible(selected);
}

void ComboTreeDropList::CollapseBranch(HTREEITEM branch)
{
    const HTREEITEM child = branch ? GetChildItem(branch) : nullptr;
    if (!child)
        return;
    Expand(branch, TVE_COLLAPSE);
    for (HTREEITEM item = child; item; item = GetNextSiblingItem(item))
        CollapseBranch(item);
}

void ComboTreeDropList::CollapseAllSiblings(HTREEITEM item)
{
    for (HTREEITEM next = item; next && (next = GetNextSiblingItem(next));)
        CollapseBranch(next);
    for (HTREEITEM before = item; before && (before = GetPrevSiblingItem(before));)
        CollapseBranch(before);
}

// --- the person ---

void ComboTreeDropList::OnLButtonDown(UINT keys, CPoint point)
{
    UINT where = 0;
    const HTREEITEM item = HitTest(point, &where);
    const StillThere here(this);
    if (item && where & TVHT_ONITEMSTATEICON) {
        if (SetCheck(item, Toggle) && here)
            m_combo->PostCheck(item);
        return;
    }
    if (item && where & (TVHT_ONITEMICON | TVHT_ONITEMLABEL) && item != GetSelectedItem())
        m_combo->SendParentComboMessage(CBN_SELCHANGE);
    if (here)
        CTreeCtrl::OnLButtonDown(keys, point);
}

// Boxes and buttons take quick clicks one by one.
void ComboTreeDropList::OnLButtonDblClk(UINT keys, CPoint point)
{
    UINT where = 0;
    HitTest(point, &where);
    if (!(where & (TVHT_ONITEMICON | TVHT_ONITEMLABEL)))
        return OnLButtonDown(keys, point);
    const StillThere here(this);
    CTreeCtrl::OnLButtonDblClk(keys, point);
    if (here)
        m_combo->SendParentComboMessage(CBN_DBLCLK);
    if (here)
        m_combo->OnSelection();
    if (here)
        m_combo->PostDblClick();
}

void ComboTreeDropList::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    const HTREEITEM before = GetSelectedItem();
    if (key == VK_SPACE) {
        if (!IsHeld(flags))
            SetCheck(before, Toggle);
        return;
    }
    const StillThere here(this);
    CTreeCtrl::OnKeyDown(key, repeat, flags);
    if (here && GetSelectedItem() != before)
        m_combo->SendParentComboMessage(CBN_SELCHANGE);
}

void ComboTreeDropList::OnActivateApp(BOOL active, DWORD thread)
{
    const StillThere here(this);
    CTreeCtrl::OnActivateApp(active, thread);
    if (here)
        m_combo->Leave();
}
