// The items of the styled tree and their records, what is selected and what is open.
#include "controls/tree/XHtmlTree.h"

#include "RegisteredMessages.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

// Keeps a record beside each item of the control and holds the two in step through inserting,
// deleting, selecting and opening. The records sit in m_records under the item's handle, and
// having one is what makes an item count as known: for others the setters do nothing and the
// getters answer 0. Deleting drops the records before the control's items, inserting adds them
// after. Handlers in the message map catch what the control reports, whoever caused it. Since
// messages to the parent can end the window or delete items, methods that go on afterwards check
// both again.
IMPLEMENT_DYNAMIC(CXHtmlTree, CTreeCtrl)
BEGIN_MESSAGE_MAP(CXHtmlTree, CTreeCtrl)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SYSCOLORCHANGE()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_MOUSEMOVE()
    ON_MESSAGE(WM_MOUSELEAVE, OnMouseLeave)
    ON_MESSAGE(kMakeToolTips, OnMakeToolTips)
    ON_NOTIFY_REFLECT_EX(NM_CUSTOMDRAW, OnCustomDraw)
    ON_NOTIFY_REFLECT_EX(NM_CLICK, OnClick)
    ON_NOTIFY_REFLECT_EX(NM_DBLCLK, OnDblclk)
    ON_NOTIFY_REFLECT_EX(TVN_SELCHANGING, OnSelchanging)
    ON_NOTIFY_REFLECT_EX(TVN_SELCHANGED, OnSelchanged)
    ON_NOTIFY_REFLECT_EX(TVN_ITEMEXPANDING, OnItemExpanding)
    ON_NOTIFY_REFLECT_EX(TVN_BEGINLABELEDIT, OnBeginlabeledit)
    ON_NOTIFY_REFLECT_EX(TVN_ENDLABELEDIT, OnEndlabeledit)
    ON_NOTIFY_EX_RANGE(TTN_NEEDTEXTA, 0, 0xFFFF, OnToolTipText)
    ON_NOTIFY_EX_RANGE(TTN_NEEDTEXTW, 0, 0xFFFF, OnToolTipText)
END_MESSAGE_MAP()

CXHtmlTree::CXHtmlTree() { SetColors(); }

CXHtmlTree::~CXHtmlTree()
{
    // Here and not in a base destructor, while the members that the handlers use still exist.
    EndWindow(*this);
    for (const HCURSOR cursor : m_hDropCursors)
        if (cursor)
            ::DestroyCursor(cursor);
}

// Brings the tree back to an empty start with the given features; items, tips and box pictures
// from before are gone. It can be called again at any time after the window exists.
CXHtmlTree& CXHtmlTree::Initialize(BOOL checkBoxes, BOOL toolTips)
{
    const StillThere here(this);
    DeleteAllItems();
    if (!here)
        return *this;
    m_pToolTip.reset();
    // The control lets go of the list before it is deleted, so it never draws from a dead handle.
    SetImageList(nullptr, TVSIL_STATE);
    m_stateImages.DeleteImageList();
    m_bCheckBoxes = checkBoxes;
    m_bToolTips = toolTips;
    m_bSmartCheckBox = FALSE;
    m_bSelectFollowsCheck = m_bTipsPending = m_bHtml = TRUE;
    m_bLogfont = FALSE;
    m_lf = {};
    SetColors();
    if (toolTips) {
        m_pToolTip = std::make_unique<CToolTipCtrl>();
        m_pToolTip->Create(this, TTS_NOPREFIX); // an "&" in a name is one
        // A new tip control has no tools yet, so CreateToolTipsForTree must not try to remove the
        // old ones from it. The tools themselves come with the first drawing, through
        // m_bTipsPending.
        m_nToolCount = 0;
    }
    if (checkBoxes)
        CreateCheckboxImages();
    return *this;
}

BOOL CXHtmlTree::PreCreateWindow(CREATESTRUCT& create)
{
    // The tree brings its own tips, and the control's would appear beside them.
    create.style |= TVS_NOTOOLTIPS;
    return CTreeCtrl::PreCreateWindow(create);
}

void CXHtmlTree::PreSubclassWindow()
{
    // The style is taken as a wish for boxes and then removed. With it the control would use its
    // own pictures and turn the boxes itself, on top of what OnClick does.
    if (GetStyle() & TVS_CHECKBOXES)
        m_bCheckBoxes = TRUE;
    ModifyStyle(TVS_CHECKBOXES, TVS_NOTOOLTIPS | TVS_DISABLEDRAGDROP);
    if (m_bCheckBoxes)
        CreateCheckboxImages();
    CTreeCtrl::PreSubclassWindow();
}

int CXHtmlTree::OnCreate(LPCREATESTRUCT create)
{
    if (CTreeCtrl::OnCreate(create) == -1)
        return -1;
    m_skin.Attach(m_hWnd);
    return 0;
}

void CXHtmlTree::OnDestroy()
{
    // The records go before the base class is called, so a handler that runs while the window ends
    // finds no record and does nothing.
    m_records.clear();
    m_hHotItem = m_hLinkItem = m_hLastSelected = nullptr;
    m_skin.Detach();
    CTreeCtrl::OnDestroy();
}

void CXHtmlTree::OnSize(UINT type, int width, int height)
{
    CTreeCtrl::OnSize(type, width, height);
    m_bTipsPending = TRUE;
    // Text stays where it was when the width changes, but a separator is drawn to the end of the
    // row.
    for (const auto& [item, record] : m_records)
        if (record->m_bSeparator) // as long as its row
            RepaintItem(item);
}

LRESULT CXHtmlTree::OnMakeToolTips(WPARAM, LPARAM)
{
    CreateToolTipsForTree();
    return 0;
}

// The notice lives on the stack for the length of the call, so a listener that wants it later has
// to copy it. Without a parent the answer is 0, the same as from a parent that does not care.
LRESULT CXHtmlTree::SendRegisteredMessage(UINT message, HTREEITEM item, LPARAM lParam)
{
    XHTMLTREENOTIFY notice {m_hWnd, static_cast<UINT>(GetDlgCtrlID()), item};
    const HWND listener = ::GetParent(m_hWnd);
    return listener ? ::SendMessage(listener, message, reinterpret_cast<WPARAM>(&notice), lParam) : 0;
}

HCURSOR CXHtmlTree::SetCursor(HCURSOR cursor)
{
    if (cursor == m_hCursor)
        return m_hCursor;
    m_hCursor = cursor;
    return ::SetCursor(cursor);
}

// --- items ---

void XHTMLTREEPICTURE::Delete()
{
    // A bitmap cannot be deleted while it is selected in a device context, so the former one goes
    // back in first.
    if (m_hDC && m_hOldBitmap)
        ::SelectObject(m_hDC, m_hOldBitmap);
    if (m_hDC)
        ::DeleteDC(m_hDC);
    if (m_hBitmap)
        ::DeleteObject(m_hBitmap);
    // With the handles cleared, a second call finds nothing to free.
    m_hDC = nullptr;
    m_hBitmap = m_hOldBitmap = nullptr;
}

// Copies no handles: two pictures with the same ones would each free them. The target just gives
// up what it had and ends up empty.
XHTMLTREEPICTURE& XHTMLTREEPICTURE::operator=(const XHTMLTREEPICTURE& other)
{
    if (&other != this)
        Delete();
    return *this;
}

// Null for an item without a record. The records are held by pointer, so the address stays good
// while others come and go, until this one is erased.
XHTMLTREEDATA* CXHtmlTree::GetItemDataStruct(HTREEITEM item) const
{
    const auto found = m_records.find(item);
    return found == m_records.end() ? nullptr : found->second.get();
}

HTREEITEM CXHtmlTree::InsertItem(LPTVINSERTSTRUCT insert, XHTMLTREEDATA* looks)
{
    auto record = std::make_unique<XHTMLTREEDATA>();
    // The looks are copied field by field and the caller keeps its own record; what is not listed
    // here starts as in a new record.
    if (looks) {
        record->m_bChecked = looks->m_bChecked;
        record->m_bEnabled = looks->m_bEnabled;
        record->m_bSeparator = looks->m_bSeparator;
        record->m_crText = looks->m_crText;
        record->m_crBackground = looks->m_crBackground;
        record->m_crTextBackground = looks->m_crTextBackground;
        record->m_crAnchorText = looks->m_crAnchorText;
        record->m_bStateColours = looks->m_bStateColours;
        record->m_dwReserved2 = looks->m_dwReserved2;
        record->m_bBold = looks->m_bBold;
        record->m_bItalic = looks->m_bItalic;
        record->m_bUnderline = looks->m_bUnderline;
        record->m_bStrikeOut = looks->m_bStrikeOut;
        std::copy(std::begin(looks->m_dwReserved3), std::end(looks->m_dwReserved3), record->m_dwReserved3);
        record->m_nFormat = looks->m_nFormat;
        std::copy(std::begin(looks->m_dwReserved5), std::end(looks->m_dwReserved5), record->m_dwReserved5);
    }
    record->m_hWnd = m_hWnd;
    // A copy, so that the caller's structure stays as it was.
    TVINSERTSTRUCT copy = *insert;
    if (!m_bImages) {
        copy.item.mask |= TVIF_IMAGE | TVIF_SELECTEDIMAGE;
        copy.item.iImage = copy.item.iSelectedImage = kNoImage;
    }
    // Picks the box picture: none for a separator, 1 for an empty box, 2 for a checked one, and 4
    // more when disabled. A checked and disabled item gets 6, which becomes 0x6000 in the state
    // bits.
    const int state =
        record->m_bSeparator ? 0 : (record->m_bChecked && m_bCheckBoxes ? 2 : 1) + (record->m_bEnabled ? 0 : 4);
    copy.item.mask |= TVIF_STATE;
    copy.item.state = (copy.item.state & ~TVIS_STATEIMAGEMASK) | state << 12 | (record->m_bBold ? TVIS_BOLD : 0);
    copy.item.stateMask |= TVIS_STATEIMAGEMASK | (record->m_bBold ? TVIS_BOLD : 0);
    const HTREEITEM item = CTreeCtrl::InsertItem(&copy);
    if (!item)
        return nullptr;
    // A separator never counts as checked, whatever its record says.
    const Counts one {1, record->m_bChecked && !record->m_bSeparator, record->m_bSeparator != 0};
    // Only now, when the control has accepted the item and given it a handle; if it refuses, the
    // new record simply goes.
    m_records[item] = std::move(record);
    Add(one, GetParentItem(item));
    return item;
}

HTREEITEM CXHtmlTree::InsertItem(UINT mask, LPCTSTR text, int image, int selectedImage, UINT state, UINT stateMask,
                                 LPARAM data, HTREEITEM parent, HTREEITEM after)
{
    // The cast is needed because the structure serves for reading too; on inserting, the control
    // only reads the text.
    TVINSERTSTRUCT insert {
        parent, after, {mask, nullptr, state, stateMask, const_cast<LPSTR>(text), 0, image, selectedImage, 0, data}};
    return InsertItem(&insert, nullptr);
}

HTREEITEM CXHtmlTree::InsertItem(LPCTSTR text, HTREEITEM parent, HTREEITEM after)
{
    return InsertItem(TVIF_TEXT, text, 0, 0, 0, 0, 0, parent, after);
}

HTREEITEM CXHtmlTree::InsertItem(LPCTSTR text, int image, int selectedImage, HTREEITEM parent, HTREEITEM after)
{
    return InsertItem(TVIF_TEXT | TVIF_IMAGE | TVIF_SELECTEDIMAGE, text, image, selectedImage, 0, 0, 0, parent, after);
}

// Null puts the line at the very top. Below an open item it becomes the first child, so that it
// shows directly under it; otherwise it follows the item as a sibling.
HTREEITEM CXHtmlTree::InsertSeparator(HTREEITEM item)
{
    char none[] = "";
    TVINSERTSTRUCT insert {
        TVI_ROOT,
        TVI_FIRST,
        {TVIF_TEXT | TVIF_IMAGE | TVIF_SELECTEDIMAGE, nullptr, 0, 0, none, 0, kNoImage, kNoImage, 0, 0}};
    if (item && IsExpanded(item)) {
        insert.hParent = item;
    } else if (item) {
        const HTREEITEM parent = GetParentItem(item);
        // A top-level item has no parent to name, and the control expects TVI_ROOT there.
        insert.hParent = parent ? parent : TVI_ROOT;
        insert.hInsertAfter = item;
    }
    XHTMLTREEDATA line;
    line.m_bSeparator = TRUE;
    return InsertItem(&insert, &line);
}

// Its records go first: whoever hears of the end of its items finds none.
BOOL CXHtmlTree::DeleteItem(HTREEITEM item)
{
    if (!item)
        return FALSE;
    if (item == TVI_ROOT)
        return DeleteAllItems();
    // Counts and parent are read while records and item still exist; after the loop there would be
    // nothing left to read them from.
    const Counts counts = CountsOf(item);
    const HTREEITEM parent = GetParentItem(item);
    for (const HTREEITEM gone : Branch(item)) {
        m_records.erase(gone);
        // These handles outlive the loop, and the control may give the same value to a later item.
        for (HTREEITEM* kept : {&m_hHotItem, &m_hLinkItem, &m_hLastSelected})
            if (*kept == gone)
                *kept = nullptr;
    }
    Add({-counts.children, -counts.checked, -counts.separators}, parent);
    return CTreeCtrl::DeleteItem(item);
}

BOOL CXHtmlTree::DeleteAllItems()
{
    m_records.clear();
    m_hHotItem = m_hLinkItem = m_hLastSelected = nullptr;
    // Without a window there are only the tree's own fields to clear, and the answer is FALSE.
    return m_hWnd && CTreeCtrl::DeleteAllItems();
}

CString CXHtmlTree::GetItemText(HTREEITEM item, BOOL) const { return item ? CTreeCtrl::GetItemText(item) : CString(); }

BOOL CXHtmlTree::SetItemText(HTREEITEM item, LPCTSTR text)
{
    return !IsSeparator(item) && CTreeCtrl::SetItemText(item, text);
}

void CXHtmlTree::RepaintItem(HTREEITEM item)
{
    CRect row;
    // There is no rectangle for an item in a closed branch, so nothing happens for it. The
    // background need not be erased, because drawing an item fills its whole row.
    if (item && m_hWnd && CTreeCtrl::GetItemRect(item, row, FALSE))
        InvalidateRect(row, FALSE);
}

void CXHtmlTree::RedrawItem(HTREEITEM item)
{
    RepaintItem(item);
    if (item)
        UpdateWindow();
}

// The setters below share this: it swaps one field of the record and returns the old value, and
// repaints only if the value really changed. An unknown item gives 0.
template <class T> T CXHtmlTree::Change(HTREEITEM item, T XHTMLTREEDATA::*member, T value)
{
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!record)
        return 0;
    const T before = std::exchange(record->*member, value);
    if (before != value)
        RepaintItem(item);
    return before;
}

// For a missing record this is 0, so an unknown item is neither enabled, nor bold, nor a
// separator.
template <class T> static T ValueOf(const XHTMLTREEDATA* record, T XHTMLTREEDATA::*member)
{
    return record ? record->*member : 0;
}

COLORREF CXHtmlTree::GetItemTextColor(HTREEITEM i) const
{
    return ValueOf(GetItemDataStruct(i), &XHTMLTREEDATA::m_crText);
}
COLORREF CXHtmlTree::SetItemTextColor(HTREEITEM i, COLORREF c) { return Change(i, &XHTMLTREEDATA::m_crText, c); }
COLORREF CXHtmlTree::GetItemTextBkColor(HTREEITEM i) const
{
    return ValueOf(GetItemDataStruct(i), &XHTMLTREEDATA::m_crTextBackground);
}
COLORREF CXHtmlTree::SetItemTextBkColor(HTREEITEM i, COLORREF c)
{
    return Change(i, &XHTMLTREEDATA::m_crTextBackground, c);
}
BOOL CXHtmlTree::GetItemBold(HTREEITEM i) const { return ValueOf(GetItemDataStruct(i), &XHTMLTREEDATA::m_bBold); }
BOOL CXHtmlTree::SetItemBold(HTREEITEM i, BOOL bold)
{
    if (HasRecord(i)) // the control makes room for the letters
        SetItemState(i, bold ? TVIS_BOLD : 0, TVIS_BOLD);
    return Change(i, &XHTMLTREEDATA::m_bBold, bold);
}
BOOL CXHtmlTree::IsEnabled(HTREEITEM i) const { return ValueOf(GetItemDataStruct(i), &XHTMLTREEDATA::m_bEnabled); }
BOOL CXHtmlTree::IsSeparator(HTREEITEM i) const { return ValueOf(GetItemDataStruct(i), &XHTMLTREEDATA::m_bSeparator); }

BOOL CXHtmlTree::EnableItem(HTREEITEM item, BOOL enable)
{
    if (!HasRecord(item))
        return TRUE;
    const BOOL before = Change(item, &XHTMLTREEDATA::m_bEnabled, enable);
    ShowState(item);
    return before;
}

// Separators in the branch are left out. The answer is the earlier state of the branch's own item,
// read before the loop changes it.
BOOL CXHtmlTree::EnableBranch(HTREEITEM branch, BOOL enable)
{
    if (!branch || IsSeparator(branch))
        return TRUE;
    const BOOL before = IsEnabled(branch);
    for (const HTREEITEM item : Branch(branch))
        if (!IsSeparator(item))
            EnableItem(item, enable);
    return before;
}

// --- selection ---

// The parent hears of it once: from here, and not again when the control tells of the change itself.
BOOL CXHtmlTree::SelectItem(HTREEITEM item)
{
    if (IsSelected(item))
        return TRUE;
    // A disabled item is not selected; the present selection is chosen again instead, and with
    // none there is nothing to do.
    if (!IsEnabled(item))
        return !GetSelectedItem() || CTreeCtrl::SelectItem(GetSelectedItem());
    const StillThere here(this);
    NMTREEVIEW notice {};
    notice.hdr = {m_hWnd, static_cast<UINT_PTR>(GetDlgCtrlID()), TVN_SELCHANGED};
    notice.itemNew.hItem = item;
    if (const HWND listener = ::GetParent(m_hWnd))
        ::SendMessage(listener, WM_NOTIFY, notice.hdr.idFrom, reinterpret_cast<LPARAM>(&notice));
    // The parent has just run its own code, in which the item or the whole window may have gone.
    if (!here || !HasRecord(item))
        return FALSE;
    const BOOL selected = CTreeCtrl::SelectItem(item);
    if (here)
        m_hLastSelected = GetSelectedItem(); // the parent may have refused
    return selected;
}

BOOL CXHtmlTree::OnSelchanging(NMHDR* header, LRESULT* result)
{
    const HTREEITEM item = reinterpret_cast<const NMTREEVIEW*>(header)->itemNew.hItem;
    // TRUE as the result forbids the change, and TRUE as the return value keeps the parent from
    // hearing of it. Items without a record are let through.
    return *result = HasRecord(item) && !IsEnabled(item);
}

BOOL CXHtmlTree::OnSelchanged(NMHDR* header, LRESULT* result)
{
    const HTREEITEM item = reinterpret_cast<const NMTREEVIEW*>(header)->itemNew.hItem;
    *result = 0;
    // TRUE, which keeps the notification from the parent, when m_hLastSelected already named this
    // item.
    return std::exchange(m_hLastSelected, item) == item;
}

// --- open and closed; the control tells of each change, whoever makes it ---

// Before it happens: the host may fill the branch first.
BOOL CXHtmlTree::OnItemExpanding(NMHDR* header, LRESULT* result)
{
    const auto& notice = *reinterpret_cast<const NMTREEVIEW*>(header);
    const HTREEITEM item = notice.itemNew.hItem;
    *result = 0;
    XHTMLTREEDATA* const record = GetItemDataStruct(item);
    if (!record || !record->m_bEnabled)
        return FALSE;
    const BOOL wasOpen = (GetItemState(item, TVIS_EXPANDED) & TVIS_EXPANDED) != 0;
    // The mask removes extra flags such as TVE_EXPANDPARTIAL and leaves the bare action to
    // compare.
    const BOOL open = (notice.action & TVE_TOGGLE) == TVE_EXPAND;
    // Once set, this stays set when the branch closes, unlike m_bExpanded.
    record->m_bHasBeenExpanded |= open;
    record->m_bExpanded = open;
    // Asking to open an open branch is no change, and the parent gets no message for it.
    if (open == wasOpen)
        return FALSE;
    const StillThere here(this);
    SendRegisteredMessage(WM_XHTMLTREE_ITEM_EXPANDED, item, open);
    return !here;
}

BOOL CXHtmlTree::IsExpanded(HTREEITEM item) const
{
    // The control can keep the flag after the last child is gone, so a child is asked for too.
    return HasRecord(item) && GetItemState(item, TVIS_EXPANDED) & TVIS_EXPANDED && GetChildItem(item);
}

BOOL CXHtmlTree::GetHasBeenExpanded(HTREEITEM i) const
{
    return ValueOf(GetItemDataStruct(i), &XHTMLTREEDATA::m_bHasBeenExpanded);
}

BOOL CXHtmlTree::Expand(HTREEITEM item, UINT code) { return item && CTreeCtrl::Expand(item, code); }

void CXHtmlTree::ExpandBranch(HTREEITEM branch)
{
    const StillThere here(this);
    // The list is made before the first branch opens. Children the host adds meanwhile are not in
    // it, and items it deletes are skipped by HasRecord.
    for (const HTREEITEM item : branch ? Branch(branch) : std::vector<HTREEITEM>())
        if (here && HasRecord(item) && GetChildItem(item))
            Expand(item, TVE_EXPAND);
}

// Goes deeper only where the first child has children.
void CXHtmlTree::CollapseBranch(HTREEITEM branch)
{
    const StillThere here(this);
    // A stack in place of recursion, so a deep tree costs no call depth. A null branch has no
    // record and ends the loop at once.
    std::vector<HTREEITEM> items {branch};
    while (here && !items.empty()) {
        const HTREEITEM item = items.back();
        items.pop_back();
        if (!HasRecord(item) || !GetChildItem(item))
            continue;
        Expand(item, TVE_COLLAPSE);
        // The host may have answered the closing by deleting the item, so its children are asked
        // for only after this.
        if (!here || !HasRecord(item))
            continue;
        HTREEITEM child = GetChildItem(item);
        if (child && GetChildItem(child))
            for (; child; child = GetNextSiblingItem(child))
                items.push_back(child);
    }
}

void CXHtmlTree::ExpandAll()
{
    const StillThere here(this);
    // Opening branches moves the view, so the item to come back to is noted first.
    const HTREEITEM kept = GetSelectedItem() ? GetSelectedItem() : GetRootItem();
    if (!kept)
        return;
    // Holds back the painting while many branches open; the matching call at the end needs the
    // window, so it is left out when that is gone.
    SetRedraw(FALSE);
    for (const HTREEITEM item : TopLevel())
        if (here && HasRecord(item))
            ExpandBranch(item);
    if (here && HasRecord(kept))
        SelectItem(kept);
    if (here && HasRecord(kept))
        EnsureVisible(kept);
    if (!here)
        return;
    SendMessage(WM_HSCROLL, SB_LEFT);
    SetRedraw(TRUE);
    // What changed while painting was off has not been drawn, so the whole tree is painted once
    // now.
    Invalidate(FALSE);
}

void CXHtmlTree::CollapseAll()
{
    const StillThere here(this);
    for (const HTREEITEM item : TopLevel())
        if (here && HasRecord(item))
            CollapseBranch(item);
    // The first item is selected because the former selection may now lie hidden in a closed
    // branch.
    if (here && GetRootItem())
        SelectItem(GetRootItem());
    if (here)
        SendMessage(WM_HSCROLL, SB_LEFT);
}
