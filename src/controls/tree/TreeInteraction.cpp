// The styled tree under the mouse and the keys; editing labels; notes and cut-off texts as tool tips.
#include "controls/tree/XHtmlTree.h"

#include "RegisteredMessages.h"
#include "text/WideText.h"
#include "windows/HeldKey.h"
#include "windows/PointerWatch.h"
#include "windows/StillThere.h"

// Turns mouse, keys and label editing into changes of the tree, and supplies the text of its tips.
// Mouse and key handlers find the item, ask its record whether it is enabled or a separator, and
// then either act, swallow the input or leave it to the control. Calls that reach the host may end
// the window or delete the item, so a StillThere and a fresh look at the record follow them. Tips
// belong to rows of the client area, numbered from this constant, and their text is looked up only
// when a tip asks for it.
static constexpr int kFirstTool = 10000;

// --- the mouse ---

void CXHtmlTree::OnLButtonDown(UINT keys, CPoint point)
{
    UINT flags = 0;
    const HTREEITEM item = HitTest(point, &flags);
    // A click on the button of a disabled item ends here, so its branch neither opens nor closes.
    if (item && flags & TVHT_ONITEMBUTTON && HasRecord(item) && !IsEnabled(item))
        return;
    CTreeCtrl::OnLButtonDown(keys, point); // it begins an edit too, once no double click can come of it
}

void CXHtmlTree::OnMouseMove(UINT keys, CPoint point)
{
    UINT flags = 0;
    const HTREEITEM item = HitTest(point, &flags);
    SetHotItem(item, flags);
    SetLinkItem(IsOverAnchor(item, point) ? item : nullptr);
    // Word of the pointer leaving is needed only while an item is marked, as OnMouseLeave does
    // nothing but take the marks away.
    if (m_hHotItem || m_hLinkItem)
        TellWhenPointerLeaves(m_hWnd);
    CTreeCtrl::OnMouseMove(keys, point);
}

LRESULT CXHtmlTree::OnMouseLeave(WPARAM, LPARAM)
{
    SetHotItem(nullptr, 0);
    SetLinkItem(nullptr);
    return Default();
}

void CXHtmlTree::SetLinkItem(HTREEITEM item)
{
    const HTREEITEM before = std::exchange(m_hLinkItem, item);
    // The mouse moves far more often than the item changes; without this, both rows would be
    // repainted at each step.
    if (before == item)
        return;
    RepaintItem(before);
    RepaintItem(item);
}

// Left and right come from the anchor's rectangle in the record, top and bottom from where the
// text stands now. Without an enabled anchor the rectangle stays empty, which holds no point, and
// the caller's area gets that empty rectangle too.
BOOL CXHtmlTree::IsOverAnchor(HTREEITEM item, CPoint point, CRect* area) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item);
    CRect link(0, 0, 0, 0), text;
    if (record && record->m_bAnchor && record->m_bEnabled && GetItemRect(item, text, TRUE))
        link.SetRect(record->m_rectAnchor.left, text.top, record->m_rectAnchor.right, text.bottom);
    if (area)
        *area = link;
    return link.PtInRect(point);
}

// NM_CLICK and NM_DBLCLK bring no position with them, so the pointer is asked for its own.
static CPoint Pointer(const CWnd& window)
{
    CPoint point;
    GetCursorPos(&point);
    window.ScreenToClient(&point);
    return point;
}

// TRUE keeps the click from the parent.
BOOL CXHtmlTree::OnClick(NMHDR*, LRESULT* result)
{
    *result = 0;
    UINT flags = 0;
    const HTREEITEM item = HitTest(Pointer(*this), &flags);
    if (!item || !HasRecord(item))
        return FALSE;
    if (IsSeparator(item) || !IsEnabled(item))
        return TRUE;
    if (!(flags & TVHT_ONITEMSTATEICON))
        return FALSE;
    if (m_bReadOnly)
        return TRUE;
    // SetCheck may reach the host, which can delete the item or end the window. Hence both are
    // looked at again before the selection, and a vanished window answers TRUE so that the message
    // goes no further.
    const StillThere here(this);
    SetCheck(item, NextCheck(item));
    if (here && m_bSelectFollowsCheck && HasRecord(item))
        SelectItem(item);
    return !here;
}

BOOL CXHtmlTree::OnDblclk(NMHDR* header, LRESULT* result)
{
    UINT flags = 0;
    const HTREEITEM item = HitTest(Pointer(*this), &flags);
    // Two quick clicks come as NM_CLICK and then NM_DBLCLK. Handling both turns the box twice, and
    // TRUE keeps the control from opening the branch as well.
    if (flags & TVHT_ONITEMSTATEICON && HasRecord(item)) { // the second of two quick clicks on its box
        OnClick(header, result);
        return *result = TRUE;
    }
    return *result = item && HasRecord(item) && !IsEnabled(item);
}

// --- keys ---

BOOL CXHtmlTree::PreTranslateMessage(MSG* message)
{
    const bool isKey = message->message == WM_KEYDOWN || message->message == WM_CHAR;
    // While a label is edited its keys go straight to the edit control. Otherwise a dialog could
    // take Enter or Escape for itself before the editor sees them.
    if (GetEditControl() && (isKey || GetKeyState(VK_CONTROL) < 0)) {
        ::TranslateMessage(message);
        ::DispatchMessage(message);
        return TRUE;
    }
    if (m_pToolTip && m_pToolTip->m_hWnd)
        m_pToolTip->RelayEvent(message);
    // The space is used up even where no box is turned, or the control would take it for a search
    // by typing. The high word of lParam tells whether the key was down already, so that holding
    // it does not keep turning the box.
    if (message->message == WM_CHAR && message->wParam == VK_SPACE && m_bCheckBoxes && !m_bReadOnly) {
        const HTREEITEM item = GetSelectedItem();
        if (HasRecord(item) && !IsSeparator(item) && !IsHeld(HIWORD(message->lParam)))
            SetCheck(item, NextCheck(item));
        return TRUE;
    }
    if (message->message == WM_KEYDOWN && MoveSelection(static_cast<UINT>(message->wParam)))
        return TRUE;
    return CTreeCtrl::PreTranslateMessage(message);
}

// Past what is disabled.
bool CXHtmlTree::MoveSelection(UINT key)
{
    if (key != VK_UP && key != VK_DOWN)
        return false;
    const UINT code = key == VK_UP ? TVGN_PREVIOUSVISIBLE : TVGN_NEXTVISIBLE;
    HTREEITEM item = GetSelectedItem();
    // From A, with B and C disabled and D enabled, Down selects D.
    while (item && (item = GetNextItem(item, code)))
        if (IsEnabled(item)) {
            SelectItem(item);
            return true;
        }
    return GetSelectedItem() != nullptr; // the control would stop at a disabled one
}

// --- editing labels ---

BOOL CXHtmlTree::OnBeginlabeledit(NMHDR* header, LRESULT* result)
{
    // OnEndlabeledit compares with this: a tree that stood at the far left and was scrolled by the
    // editing goes back there, one scrolled earlier stays put.
    m_nScrollAtEdit = GetScrollPos(SB_HORZ);
    return *result = m_bReadOnly || IsSeparator(reinterpret_cast<const NMTVDISPINFO*>(header)->item.hItem);
}

BOOL CXHtmlTree::OnEndlabeledit(NMHDR*, LRESULT* result)
{
    *result = 0;
    if (!m_nScrollAtEdit && GetScrollPos(SB_HORZ))
        SendMessage(WM_HSCROLL, SB_LEFT);
    return FALSE;
}

BOOL CXHtmlTree::OnCommand(WPARAM wParam, LPARAM lParam)
{
    CEdit* const editor = GetEditControl();
    const bool isEditors = editor && reinterpret_cast<HWND>(lParam) == editor->m_hWnd;
    // The editor is a child of the tree, so its notifications arrive here. It is placed again at
    // each change of text, after the control has given it a size of its own.
    if (isEditors && (HIWORD(wParam) == EN_SETFOCUS || HIWORD(wParam) == EN_UPDATE))
        AdjustEditRect();
    return CTreeCtrl::OnCommand(wParam, lParam);
}

// Over the text, and as far as there is room.
void CXHtmlTree::AdjustEditRect()
{
    CRect text, client;
    CEdit* const editor = GetEditControl();
    if (!editor || !GetItemRect(GetSelectedItem(), text, TRUE))
        return;
    GetClientRect(client);
    // Together the two steps move the left and top edges out by 2 and leave the others: (40, 20,
    // 94, 36) becomes (38, 18, 94, 36).
    text.InflateRect(1, 1);
    text.OffsetRect(-1, -1);
    editor->MoveWindow(CRect(std::max(0L, long(text.left)), text.top, client.right - 1, text.bottom));
}

// --- tool tips: one for each row ---

CXHtmlTree& CXHtmlTree::SetItemNote(HTREEITEM item, LPCTSTR note, int width)
{
    // A null note changes nothing, whereas an empty one takes the old note away.
    if (XHTMLTREEDATA* const record = note ? GetItemDataStruct(item) : nullptr) {
        record->m_strNote = note;
        record->m_nTipWidth = width;
    }
    return *this;
}

CString CXHtmlTree::GetItemNote(HTREEITEM item, BOOL) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item);
    return record ? record->m_strNote.c_str() : "";
}

int CXHtmlTree::GetItemNoteWidth(HTREEITEM item) const
{
    const XHTMLTREEDATA* const record = GetItemDataStruct(item);
    return record && !record->m_strNote.empty() ? record->m_nTipWidth : 0;
}

// A width that was set wins. Otherwise a tree 400 wide gives 300, while one 240 wide would give
// 180, below 200, and so takes half the parent's width.
int CXHtmlTree::GetDefaultTipWidth() const
{
    constexpr int kNarrowest = 200;
    const HWND parent = ::GetParent(m_hWnd);
    if (m_nDefaultTipWidth || !parent)
        return m_nDefaultTipWidth ? m_nDefaultTipWidth : kNarrowest;
    CRect own, parents;
    GetWindowRect(own);
    ::GetWindowRect(parent, parents);
    const int width = own.Width() * 3 / 4;
    return width >= kNarrowest ? width : parents.Width() / 2;
}

void CXHtmlTree::CreateToolTipsForTree()
{
    if (!m_pToolTip || !m_pToolTip->m_hWnd)
        return;
    m_pToolTip->SetMaxTipWidth(GetDefaultTipWidth());
    // The old tools go while m_nToolCount still holds their number; after it changes, some could
    // no longer be found.
    for (int i = 0; i < m_nToolCount; ++i)
        m_pToolTip->DelTool(this, kFirstTool + i);
    CRect client;
    GetClientRect(client);
    const int height = GetItemHeight();
    m_nToolCount = static_cast<int>(GetVisibleCount());
    for (int i = 0; i < m_nToolCount; ++i)
        m_pToolTip->AddTool(this, LPSTR_TEXTCALLBACK,
                            CRect(client.left, i * height, client.right, (i + 1) * height - 1), kFirstTool + i);
    SendRegisteredMessage(WM_XHTMLTREE_INIT_TOOLTIP, nullptr, reinterpret_cast<LPARAM>(m_pToolTip.get()));
}

// The tip control fills and reads this memory itself, so the order and size of the fields must
// stay those of the system's wide structure.
struct WideTipText // as a tip asks for it in wide characters
{
    NMHDR hdr;
    LPWSTR lpszText;
    WCHAR szText[80];
};

BOOL CXHtmlTree::OnToolTipText(UINT, NMHDR* header, LRESULT* result)
{
    constexpr int kLongest = 78;
    if (!header->idFrom)
        return TRUE;
    const StillThere here(this);
    CString text;
    *result = 0;
    if (!PreDisplayToolTip(TRUE, text) || !here)
        return !here;
    char cut[kLongest + 1];
    // At most 78 characters and the closing zero, which fits the 80 places of szText in either
    // form.
    lstrcpyn(cut, text, sizeof cut);
    if (header->code == TTN_NEEDTEXTW) {
        const std::u16string wide = WideText(cut);
        std::copy_n(wide.c_str(), wide.size() + 1, reinterpret_cast<WideTipText*>(header)->szText);
    } else {
        lstrcpy(reinterpret_cast<NMTTDISPINFO*>(header)->szText, cut);
    }
    return FALSE;
}

BOOL CXHtmlTree::PreDisplayToolTip(BOOL, CString& text)
{
    text.Empty();
    UINT flags = 0;
    const HTREEITEM item = HitTest(Pointer(*this), &flags);
    const XHTMLTREEDATA* record = GetItemDataStruct(item);
    if (!record || record->m_bSeparator || !(flags & TVHT_ONITEM))
        return FALSE;
    CRect client;
    GetClientRect(client);
    // With client.right at 200, a text ending at 197 gets no tip and one ending at 198 does.
    if (record->m_strNote.empty() && record->m_nRight <= client.right - 3) // all of it is seen
        return FALSE;
    const StillThere here(this);
    const auto tips = reinterpret_cast<LPARAM>(m_pToolTip.get());
    // A parent that answers other than 0 suppresses this tip.
    if ((tips && SendRegisteredMessage(WM_XHTMLTREE_DISPLAY_TOOLTIP, item, tips)) || !here)
        return FALSE;
    record = GetItemDataStruct(item); // the host may have deleted it
    if (!record)
        return FALSE;
    text = record->m_strNote.empty() ? GetItemText(item) : CString(record->m_strNote.c_str());
    // Set for each tip anew, since one tip control serves all rows and the item before may have
    // had another width.
    const int width = GetItemNoteWidth(item) ? GetItemNoteWidth(item) : GetDefaultTipWidth();
    if (m_pToolTip && m_pToolTip->m_hWnd)
        m_pToolTip->SetMaxTipWidth(width);
    return TRUE;
}
