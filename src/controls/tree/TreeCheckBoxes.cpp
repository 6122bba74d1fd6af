// Check boxes: their pictures, and parents that follow what is under them.
#include "controls/tree/XHtmlTree.h"

#include "RegisteredMessages.h"
#include "drawing/Selected.h"
#include "drawing/UxThemeLoader.h"
#include "windows/StillThere.h"

enum StateImage { kUnchecked = 1, kChecked, kPartly, kDisabled = 4, kHot = 8 };

// --- the pictures ---

struct BoxLook
{
    int theme; // the state of the visual styles' check box; 0: no box
    UINT frame;
};
static constexpr UINT kFlat = DFCS_BUTTONCHECK | DFCS_FLAT, kGrey = kFlat | DFCS_INACTIVE,
                      kThird = DFCS_BUTTON3STATE | DFCS_CHECKED;
// clang-format off
static constexpr BoxLook kBoxes[] = {
    {}, {1, kFlat}, {5, kFlat | DFCS_CHECKED}, {9, kFlat | kThird},
    {}, {4, kGrey}, {8, kGrey | DFCS_CHECKED}, {12, kGrey | kThird},
    {}, {2, kFlat}, {6, kFlat | DFCS_CHECKED}, {10, kFlat | kThird},
    {}, {4, kGrey}, {8, kGrey | DFCS_CHECKED}, {12, kGrey | kThird},
    {}};
// clang-format on

BOOL CreateCheckboxImageList(CDC* dc, CImageList* images, int size, COLORREF background)
{
    constexpr int kCount = std::size(kBoxes), kCheckBox = 3;
    if (!dc || !images || size < 1)
        return FALSE;
    images->DeleteImageList();
    CBitmap bitmap;
    if (!bitmap.CreateCompatibleBitmap(dc, kCount * size, size)
        || !images->Create(size, size, ILC_COLOR32 | ILC_MASK, kCount, 1))
        return FALSE;
    {
        PictureDC picture(dc, bitmap);
        picture.FillSolidRect(0, 0, kCount * size, size, background);
        static constexpr WCHAR kButton[] = {'B', 'U', 'T', 'T', 'O', 'N', 0};
        const bool isThemed = g_uxTheme.IsThemeActive() && g_uxTheme.IsAppThemed();
        const HTHEME theme = isThemed ? g_uxTheme.OpenThemeData(nullptr, kButton) : nullptr;
        for (int i = 0; i < kCount; ++i) {
            CRect box(CPoint(i * size + 1, 1), CSize(size - 2, size - 2));
            if (kBoxes[i].theme && theme) {
                g_uxTheme.DrawThemeBackground(theme, picture, kCheckBox, kBoxes[i].theme, box, nullptr);
                g_uxTheme.DrawThemeEdge(theme, picture, kCheckBox, kBoxes[i].theme, box, 0, 0, nullptr);
            } else if (kBoxes[i].theme)
                picture.DrawFrameControl(box, DFC_BUTTON, kBoxes[i].frame);
        }
        if (theme)
            g_uxTheme.CloseThemeData(theme);
    }
    return images->Add(&bitmap, RGB(255, 0, 255)) >= 0;
}

BOOL CXHtmlTree::CreateCheckboxImages()
{
    constexpr int kSize = 16;
    CClientDC dc(this);
    const BOOL made = CreateCheckboxImageList(&dc, &m_stateImages, kSize, m_crWindow);
    SetImageList(&m_stateImages, TVSIL_STATE);
    return made;
}

int CXHtmlTree::GetStateImage(HTREEITEM item) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!record || record->m_bSeparator)
        return 0;
    const bool isPartly = m_bSmartCheckBox && record->m_nCheckedChildren && !record->m_bChecked;
    return (isPartly ? kPartly : record->m_bChecked ? kChecked : kUnchecked) + (record->m_bEnabled ? 0 : kDisabled);
}

void CXHtmlTree::ShowState(HTREEITEM item)
{
    const int image = GetStateImage(item), hot = item == m_hHotItem && image && !(image & kDisabled) ? kHot : 0;
    const UINT state = static_cast<UINT>(image + hot) << 12;
    if (GetItemState(item, TVIS_STATEIMAGEMASK) != state)
        SetItemState(item, state, TVIS_STATEIMAGEMASK);
}

void CXHtmlTree::SetHotItem(HTREEITEM item, UINT hitFlags)
{
    if (!(hitFlags & TVHT_ONITEMSTATEICON) || !IsEnabled(item))
        item = nullptr;
    const HTREEITEM before = std::exchange(m_hHotItem, item);
    if (before == item)
        return;
    for (const HTREEITEM changed : {before, item})
        if (HasRecord(changed))
            ShowState(changed);
}

// --- counting ---

CXHtmlTree::Counts CXHtmlTree::CountsOf(HTREEITEM item) const
{
    const XHTMLTREEDATA* const r = GetItemDataStruct(item);
    return r ? Counts {r->m_nChildren + 1, r->m_nCheckedChildren + (r->m_bChecked && !r->m_bSeparator),
                       r->m_nSeparators + (r->m_bSeparator != 0)}
             : Counts();
}

void CXHtmlTree::FollowChildren(HTREEITEM item, XHTMLTREEDATA& record)
{
    const int boxes = record.m_nChildren - record.m_nSeparators;
    if (m_bSmartCheckBox && boxes > 0)
        record.m_bChecked = record.m_nCheckedChildren == boxes;
    ShowState(item);
}

void CXHtmlTree::Add(const Counts& more, HTREEITEM parent)
{
    int checked = more.checked;
    for (; parent; parent = GetParentItem(parent)) {
        IncrementChildren(parent, more.children);
        IncrementSeparators(parent, more.separators);
        checked = SetCheckParent(parent, checked);
    }
}

static int Grown(XHTMLTREEDATA* record, int XHTMLTREEDATA::*count, int more)
{
    return record ? record->*count = std::max(0, record->*count + more) : 0;
}

int CXHtmlTree::IncrementChildren(HTREEITEM item, int more)
{
    return Grown(GetItemDataStruct(item), &XHTMLTREEDATA::m_nChildren, more);
}

int CXHtmlTree::IncrementSeparators(HTREEITEM item, int more)
{
    return Grown(GetItemDataStruct(item), &XHTMLTREEDATA::m_nSeparators, more);
}

int CXHtmlTree::SetCheckParent(HTREEITEM item, int delta)
{
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!record)
        return delta;
    Grown(record, &XHTMLTREEDATA::m_nCheckedChildren, delta);
    const bool before = record->m_bChecked;
    if (m_bSmartCheckBox)
        FollowChildren(item, *record);
    return delta + (record->m_bChecked != 0) - before;
}

// Parents come first, so from behind each item is complete when its parent takes it in.
void CXHtmlTree::Recount(const std::vector<HTREEITEM>& branch)
{
    for (const HTREEITEM item : branch)
        if (XHTMLTREEDATA* const record = GetItemDataStruct(item))
            record->m_nChildren = record->m_nCheckedChildren = record->m_nSeparators = 0;
    for (size_t i = branch.size(); i-- > 0;) {
        XHTMLTREEDATA* const record = GetItemDataStruct(branch[i]);
        if (!record)
            continue;
        FollowChildren(branch[i], *record);
        XHTMLTREEDATA* const parent = GetItemDataStruct(GetParentItem(branch[i]));
        if (!parent || (i == 0 && GetParentItem(branch[0]))) // above the branch: the caller's
            continue;
        const Counts counts = CountsOf(branch[i]);
        parent->m_nChildren += counts.children;
        parent->m_nCheckedChildren += counts.checked;
        parent->m_nSeparators += counts.separators;
    }
}

CXHtmlTree& CXHtmlTree::SetSmartCheckBox(BOOL smart)
{
    m_bSmartCheckBox = smart;
    if (m_hWnd)
        Recount(Branch(nullptr));
    return *this;
}

// --- checking ---

BOOL CXHtmlTree::GetCheck(HTREEITEM item) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item);
    return m_bCheckBoxes && record && record->m_bChecked;
}

CXHtmlTree& CXHtmlTree::SetCheckChildren(HTREEITEM item, BOOL check)
{
    const Counts before = CountsOf(item);
    const std::vector<HTREEITEM> branch = item ? Branch(item) : std::vector<HTREEITEM>();
    for (const HTREEITEM one : branch)
        SetItemStateChildren(one, check);
    Recount(branch); // what is disabled stays as it was
    if (item)
        Add({0, CountsOf(item).checked - before.checked, 0}, GetParentItem(item));
    return *this;
}

CXHtmlTree& CXHtmlTree::SetItemStateChildren(HTREEITEM item, BOOL check)
{
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!record || !record->m_bEnabled || record->m_bSeparator)
        return *this;
    record->m_bChecked = check;
    record->m_nCheckedChildren = check ? std::max(0, record->m_nChildren - record->m_nSeparators) : 0;
    ShowState(item);
    return *this;
}

CXHtmlTree& CXHtmlTree::SetCheck(HTREEITEM item, BOOL check)
{
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!m_bCheckBoxes || !record || !record->m_bEnabled || record->m_bSeparator)
        return *this;
    const bool changes = !record->m_bChecked != !check || (!check && record->m_nCheckedChildren);
    if (m_bSmartCheckBox && changes) {
        SetCheckChildren(item, check);
    } else if (changes) {
        const int before = record->m_bChecked != 0;
        record->m_bChecked = check;
        ShowState(item);
        Add({0, (check != 0) - before, 0}, GetParentItem(item));
    }
    SendRegisteredMessage(WM_XHTMLTREE_CHECKBOX_CLICKED, item, check);
    return *this;
}

// A parent that cannot be whole, since something disabled under it is unchecked, is emptied once it is as full as can
// be.
BOOL CXHtmlTree::NextCheck(HTREEITEM item) const
{
    const XHTMLTREEDATA& own = *GetItemDataStruct(item);
    if (own.m_bChecked || !m_bSmartCheckBox || !own.m_nCheckedChildren)
        return !own.m_bChecked;
    const std::vector<HTREEITEM> branch = Branch(item);
    return std::any_of(branch.begin(), branch.end(), [&](HTREEITEM one) {
        const XHTMLTREEDATA* const record = GetItemDataStruct(one);
        return record && !GetChildItem(one) && record->m_bEnabled && !record->m_bSeparator && !record->m_bChecked;
    });
}

void CXHtmlTree::CheckAll(BOOL check)
{
    const StillThere here(this);
    if (m_bCheckBoxes)
        for (const HTREEITEM item : m_bSmartCheckBox ? TopLevel() : Branch(nullptr))
            if (here)
                SetCheck(item, check);
}

HTREEITEM CXHtmlTree::GetFirstCheckedItem() const
{
    const HTREEITEM first = GetRootItem();
    return GetCheck(first) ? first : GetNextCheckedItem(first);
}

HTREEITEM CXHtmlTree::GetNextCheckedItem(HTREEITEM item) const
{
    while (m_bCheckBoxes && item && (item = GetNextItem(item)))
        if (GetCheck(item))
            return item;
    return nullptr;
}

HTREEITEM CXHtmlTree::GetPrevCheckedItem(HTREEITEM item) const
{
    while (m_bCheckBoxes && item && (item = GetPrevItem(item)))
        if (GetCheck(item))
            return item;
    return nullptr;
}

int CXHtmlTree::GetCheckedCount() const
{
    return static_cast<int>(
        std::count_if(m_records.begin(), m_records.end(), [this](const auto& entry) { return GetCheck(entry.first); }));
}

int CXHtmlTree::GetChildrenCheckedCount(HTREEITEM item) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item ? item : GetRootItem());
    return m_bCheckBoxes && record ? record->m_nCheckedChildren : 0;
}

int CXHtmlTree::GetChildrenCount(HTREEITEM item) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item ? item : GetRootItem());
    return record ? record->m_nChildren : 0;
}

int CXHtmlTree::GetSeparatorCount(HTREEITEM item) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item ? item : GetRootItem());
    return record ? record->m_nSeparators : 0;
}

int CXHtmlTree::GetChildrenDisabledCount(HTREEITEM item) const
{
    const HTREEITEM top = item ? item : GetRootItem();
    const std::vector<HTREEITEM> branch = top ? Branch(top) : std::vector<HTREEITEM>();
    return static_cast<int>(std::count_if(
        branch.begin(), branch.end(), [&](HTREEITEM one) { return one != top && HasRecord(one) && !IsEnabled(one); }));
}
