/*
 * Keeps one check per item beside a system combo box and paints a box before each text. The
 * handlers for the add, insert, delete and reset messages keep m_checks in step with the items.
 * The open list is a window of its own: OnCtlColor hooks it, and List then sees its mouse and key
 * messages first. A click on a box, or the space key, ends in ToggleByPerson, which changes the
 * check, tells the parent and posts the registered message. The parent's handlers may destroy the
 * combo box on the way, so StillThere guards what is read afterwards.
 */
#include "controls/combos/CheckComboBox.h"

#include "drawing/Selected.h"
#include "windows/HeldKey.h"
#include "windows/StillThere.h"
#include "windows/WindowClass.h"

BEGIN_MESSAGE_MAP(CCheckComboBox, CComboBox)
    ON_MESSAGE(CB_ADDSTRING, OnAddString)
    ON_MESSAGE(CB_INSERTSTRING, OnAddString)
    ON_MESSAGE(CB_DELETESTRING, OnDeleteString)
    ON_MESSAGE(CB_RESETCONTENT, OnResetContent)
    ON_WM_CTLCOLOR()
    ON_WM_CHAR()
    ON_WM_KEYDOWN()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
    ON_CONTROL_REFLECT_EX(CBN_DROPDOWN, OnDropDown)
    ON_CONTROL_REFLECT_EX(CBN_CLOSEUP, OnDropUp)
END_MESSAGE_MAP()

CCheckComboBox::CCheckComboBox()
{
    if (!RegisterControlClass("XCheckComboBox", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW,
                              GetSysColorBrush(COLOR_BTNFACE)))
        AfxThrowResourceException();
}

BOOL CCheckComboBox::Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
{
    // The two lowest bits hold the kind of combo box, so any kind that the caller passes becomes a
    // drop-down list.
    return CComboBox::Create((style & ~3u) | CBS_DROPDOWNLIST | CBS_OWNERDRAWVARIABLE, rect, parent, id);
}

void CCheckComboBox::PreSubclassWindow()
{
    // What an earlier window has left.
    m_checks.clear();
    m_fieldMeasured = false;
    CComboBox::PreSubclassWindow();
}

void CCheckComboBox::RegisterItemClickNotify(HWND window, UINT message, UINT, LPARAM)
{
    m_clickWindow = window;
    m_clickMessage = message;
}

void CCheckComboBox::RegisterUpDown(HWND window, UINT closed, UINT opened)
{
    m_upDownWindow = window;
    m_closedMessage = closed;
    m_openedMessage = opened;
}

// --- items and their checks ---

LRESULT CCheckComboBox::OnAddString(WPARAM, LPARAM)
{
    // The control stores the item first, since only its answer tells where a sorted list has put
    // it. A negative answer means that nothing was added.
    const LRESULT item = Default();
    if (item < 0)
        return item;
    // Later checks move up with their items: {1, 0} with a new item at 0 becomes {0, 1, 0}. The
    // bound keeps the insertion within the vector should the list hold more items than it has
    // checks.
    m_checks.insert(m_checks.begin() + std::min<size_t>(item, m_checks.size()), 0);
    if (GetCurSel() < 0)
        Invalidate(FALSE); // the field selects the first one
    return item;
}

LRESULT CCheckComboBox::OnDeleteString(WPARAM item, LPARAM)
{
    const LRESULT left = Default();
    // The answer is the number of items left, not an index, so the check to erase is found by
    // wParam.
    if (left != CB_ERR && Has(static_cast<int>(item)))
        m_checks.erase(m_checks.begin() + item);
    return left;
}

LRESULT CCheckComboBox::OnResetContent(WPARAM, LPARAM)
{
    m_checks.clear();
    return Default();
}

void CCheckComboBox::CheckAll(BOOL check)
{
    for (int item = 0; item < static_cast<int>(m_checks.size()); ++item)
        SetCheck(item, check);
}

BOOL CCheckComboBox::SetCheck(int item, BOOL check)
{
    const BOOL before = GetCheck(item);
    // GetCheck answers 0 or 1, so the new value is brought to the same form: 2 on a checked item
    // is no change and repaints nothing.
    if (!Has(item) || before == (check != FALSE))
        return before;
    m_checks[item] = check != FALSE;
    Invalidate(FALSE);
    if (m_list.IsHooked())
        ::InvalidateRect(m_list.Window(), nullptr, TRUE);
    return before;
}

// --- what the person does ---

void CCheckComboBox::Command(UINT code)
{
    ::SendMessage(::GetParent(m_hWnd), WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(), code), reinterpret_cast<LPARAM>(m_hWnd));
}

void CCheckComboBox::ToggleByPerson(int item)
{
    SetCheck(item, !GetCheck(item));
    // Command sends, so the parent's handler has run when it returns, and may have destroyed the
    // combo box. The members below may be read only if it has not.
    const StillThere here(this);
    Command(0);
    if (here && m_clickWindow)
        ::PostMessage(m_clickWindow, m_clickMessage, item, reinterpret_cast<LPARAM>(m_hWnd));
}

BOOL CCheckComboBox::OnDropDown()
{
    if (m_upDownWindow)
        ::PostMessage(m_upDownWindow, m_openedMessage, 0, reinterpret_cast<LPARAM>(m_hWnd));
    // FALSE lets the parent have the notification as well.
    return FALSE;
}

BOOL CCheckComboBox::OnDropUp()
{
    if (m_upDownWindow)
        ::PostMessage(m_upDownWindow, m_closedMessage, 0, reinterpret_cast<LPARAM>(m_hWnd));
    return FALSE;
}

void CCheckComboBox::OnLButtonDown(UINT, CPoint point)
{
    const int item = GetCurSel();
    // Only a press on the box of the closed field toggles; others are left to the system. With
    // text 16 pixels high the box is 22 wide: x from 0 to 21 toggles, 22 does not.
    if (GetDroppedState() || item < 0 || point.x < 0 || point.x >= BoxWidth()) {
        Default();
        return;
    }
    const StillThere here(this);
    if (::GetFocus() != m_hWnd)
        SetFocus();
    if (here)
        ToggleByPerson(item);
}

void CCheckComboBox::OnKeyDown(UINT key, UINT, UINT)
{
    if (key != VK_SPACE)
        Default();
}

void CCheckComboBox::OnChar(UINT key, UINT, UINT flags)
{
    // While the list is open, List::WindowProc does the toggling instead, so that one press does
    // not count twice.
    if (key == ' ' && !GetDroppedState() && !IsHeld(flags) && GetCurSel() >= 0)
        ToggleByPerson(GetCurSel());
    else
        Default();
}

// --- the open list ---

// It asks for its colours before it is first seen.
HBRUSH CCheckComboBox::OnCtlColor(CDC* dc, CWnd* list, UINT kind)
{
    if (!m_list.IsHooked() && list && list->m_hWnd != m_hWnd)
        m_list.HookWindow(list);
    return CComboBox::OnCtlColor(dc, list, kind);
}

bool CCheckComboBox::List::IsInside(CPoint point) const
{
    CRect client;
    ::GetClientRect(m_hWnd, client);
    return client.PtInRect(point);
}

int CCheckComboBox::List::ItemAt(CPoint point)
{
    CRect rect;
    const int count = static_cast<int>(Ask(LB_GETCOUNT));
    // Items are walked from the first visible one, by their own rectangles. With item 3 on top and
    // heights of 18, y = 40 passes 3 (0 to 18) and 4 (18 to 36) and answers 5. A point outside the
    // list, or below the last item, gives -1.
    for (int item = static_cast<int>(Ask(LB_GETTOPINDEX)); IsInside(point) && item < count; ++item) {
        Ask(LB_GETITEMRECT, item, reinterpret_cast<LPARAM>(static_cast<LPRECT>(rect)));
        if (rect.PtInRect(point))
            return item;
        if (rect.top > point.y)
            break;
    }
    return -1;
}

bool CCheckComboBox::List::OnPress(CPoint point)
{
    const int item = ItemAt(point);
    m_chooses = false;
    if (item < 0)
        return true;
    // The list is a member of the combo box and goes with it. So the reference is copied to the
    // stack, and after each call to the parent no member is touched unless the combo box still
    // stands.
    CCheckComboBox& combo = m_combo;
    const StillThere here(combo);
    const bool onBox = point.x < combo.BoxWidth();
    combo.Command(CBN_SELCHANGE);
    if (here && onBox)
        combo.ToggleByPerson(item);
    if (here)
        m_chooses = !onBox;
    return static_cast<bool>(here);
}

LRESULT CCheckComboBox::List::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    const CPoint point(GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam));
    switch (message) {
    case WM_CHAR:
        if (wParam != ' ' || IsHeld(HIWORD(lParam)))
            break;
        if (const int item = static_cast<int>(Ask(LB_GETCURSEL)); item >= 0)
            m_combo.ToggleByPerson(item);
        return 0;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        if (!OnPress(point))
            return 0;
        break;
    case WM_LBUTTONUP: // outside, it lets go of the arrow that opened the list
        // A release inside after a press on a box is swallowed, which keeps the list open. After a
        // press on the text it passes once, as the exchange uses up the flag. A release outside
        // leaves the flag alone; the next press resets it.
        if (IsInside(point) && !std::exchange(m_chooses, false))
            return 0;
        break;
    }
    return CSubclassWnd::WindowProc(message, wParam, lParam);
}

// --- measuring and painting ---

int CCheckComboBox::TextHeight() const
{
    // Measured anew at each call, so that painting and hit testing, which both use BoxWidth, agree
    // after a change of font.
    CClientDC dc(const_cast<CCheckComboBox*>(this));
    const Selected font(&dc, GetFont());
    TEXTMETRIC metrics;
    dc.GetTextMetrics(&metrics);
    return metrics.tmHeight + metrics.tmExternalLeading;
}

// The field is as high as an item of the first font, until its owner says otherwise.
void CCheckComboBox::MeasureItem(LPMEASUREITEMSTRUCT item)
{
    // One pixel above and one below, which DrawItem takes off the box again: text of 16 gives an
    // item of 18 and a box 16 high.
    item->itemHeight = TextHeight() + 2;
    if (!std::exchange(m_fieldMeasured, true))
        SetItemHeight(-1, item->itemHeight);
}

void CCheckComboBox::DrawItem(LPDRAWITEMSTRUCT draw)
{
    const int item = static_cast<int>(draw->itemID);
    // An empty field has the item -1. With items in the list the first is selected; with none, the
    // code below paints a blank field without a box.
    if (item < 0 && GetCount() > 0) {
        SetCurSel(0); // which draws it anew
        return;
    }
    CDC* dc = CDC::FromHandle(draw->hDC);
    const ContextScope scope(dc);
    const bool enabled = IsWindowEnabled(), selected = draw->itemState & ODS_SELECTED;
    CRect text = draw->rcItem, box = text;
    CString words;
    if (item >= 0) {
        box.right = box.left + BoxWidth();
        text.left = box.right;
        dc->FillSolidRect(box, GetSysColor(enabled ? COLOR_WINDOW : COLOR_BTNFACE));
        box.DeflateRect(0, 1);
        dc->DrawFrameControl(box, DFC_BUTTON,
                             DFCS_BUTTONCHECK | (GetCheck(item) ? DFCS_CHECKED : 0) | (enabled ? 0 : DFCS_INACTIVE));
        GetLBText(item, words);
        words = " " + words;
    }
    dc->FillSolidRect(text, GetSysColor(selected ? COLOR_HIGHLIGHT : enabled ? COLOR_WINDOW : COLOR_BTNFACE));
    dc->SetTextColor(GetSysColor(selected ? COLOR_HIGHLIGHTTEXT : enabled ? COLOR_WINDOWTEXT : COLOR_GRAYTEXT));
    if (selected && draw->itemState & ODS_FOCUS)
        dc->DrawFocusRect(text); // beneath the words, which may touch it
    dc->DrawText(words, text, DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
}
