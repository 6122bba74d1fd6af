// The drop-down list over a cell, and the text box in it.

#include "drawing/Selected.h"
#include "grid/GridCellCombo.h"
#include "grid/GridCtrl.h"

static constexpr int kWidestList = 200;

BEGIN_MESSAGE_MAP(CInPlaceList, InPlace<CComboBox>)
    ON_WM_KILLFOCUS()
    ON_WM_CTLCOLOR_REFLECT()
    ON_CONTROL_REFLECT(CBN_DROPDOWN, OnDropDown)
    ON_CONTROL_REFLECT(CBN_SELCHANGE, OnSelChange)
END_MESSAGE_MAP()

BEGIN_MESSAGE_MAP(CComboEdit, CEdit)
    ON_WM_KILLFOCUS()
    ON_WM_KEYDOWN()
    ON_WM_KEYUP()
END_MESSAGE_MAP()

CInPlaceList::CInPlaceList(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CStringArray& options,
                           CString text, UINT start)
    : InPlace("COMBO", row, col, text, start), m_choosesOnly((style & CBS_DROPDOWNLIST) == CBS_DROPDOWNLIST)
{
    constexpr int kLines = 4;
    CRect room = rect; // with the open list
    room.bottom += kLines * rect.Height() + GetSystemMetrics(SM_CYHSCROLL);
    if (!Create(style | WS_CHILD | WS_VISIBLE | WS_VSCROLL | WS_BORDER | CBS_AUTOHSCROLL, room, grid, id))
        return;
    for (int i = 0; i < options.GetSize(); ++i)
        AddString(options[i]);
    SetFont(grid->GetFont());
    SetItemHeight(-1, rect.Height());
    constexpr int kFrame = 4; // of the cell, above and below its text
    SetItemHeight(0, std::max(GetItemHeight(0), rect.Height() - kFrame));
    SetDroppedWidth(GetDropWidth());
    SetHorizontalExtent(0);
    ShowInitialText();
    ShowDropDown();
    if (!m_choosesOnly)
        m_edit.SubclassDlgItem(EditId, this);
    if (TakeFocus() && !m_choosesOnly)
        PlaceCaret(start);
}

void CInPlaceList::ShowInitialText()
{
    int option = FindStringExact(-1, m_initialText);
    if (option < 0 && m_choosesOnly && !m_initialText.IsEmpty()) // it cannot show another text
        option = FindString(-1, m_initialText);
    if (option >= 0)
        SetCurSel(option);
    if (!m_choosesOnly) // an option may differ from it in case
        SetWindowText(m_initialText);
}

// A typed character replaces the text; a click or F2 leaves it, with the caret behind.
void CInPlaceList::PlaceCaret(UINT start)
{
    const bool isClick = start == VK_LBUTTON || start == VK_RETURN;
    m_edit.SetSel(isClick || start == VK_BACK ? m_initialText.GetLength() : 0, -1);
    if (!isClick && !(start & GRID_KEY))
        SendMessage(start < 128 ? WM_CHAR : WM_IME_CHAR, start);
}

// --- the open list ---

int CInPlaceList::GetDropWidth()
{
    CClientDC dc(this);
    const Selected font(&dc, GetFont());
    int widest = 0;
    for (int i = 0; i < GetCount(); ++i) {
        CString option;
        GetLBText(i, option);
        widest = std::max<int>(widest, dc.GetTextExtent(option).cx);
    }
    return std::min<int>(widest + GetSystemMetrics(SM_CXVSCROLL) + dc.GetTextExtent("0").cx, kWidestList);
}

void CInPlaceList::OnDropDown() { SetDroppedWidth(GetDropWidth()); }

void CInPlaceList::OnSelChange()
{
    m_chosen = true;
    if (GetParent()->IsKindOf(RUNTIME_CLASS(CGridCtrl)))
        GetParent()->PostMessage(GRID_COMBO_SELCHANGE, reinterpret_cast<WPARAM>(m_hWnd));
}

// --- its end ---

void CInPlaceList::OnKillFocus(CWnd* next)
{
    const StillThere here(this);
    Default();
    if (here && m_choosesOnly && next != this) // else the text box tells
        EndEdit();
}

// What was there comes back after Escape, and when nothing was chosen.
CString CInPlaceList::Result()
{
    if (m_lastKey == VK_ESCAPE || (m_choosesOnly && !m_chosen))
        return m_initialText;
    CString text;
    GetWindowText(text);
    return text;
}

// --- the text box ---

// The keys come here whatever the windows around the grid would do with them.
BOOL CComboEdit::PreTranslateMessage(MSG* message)
{
    if (message->message == WM_KEYDOWN || message->message == WM_KEYUP) {
        TranslateMessage(message);
        DispatchMessage(message);
        return TRUE;
    }
    return message->message == WM_SYSCHAR || CEdit::PreTranslateMessage(message);
}

void CComboEdit::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (IsMoveKey(key) && GetKeyState(VK_CONTROL) < 0)
        GetParent()->SendMessage(WM_KEYDOWN, key, MAKELPARAM(repeat, flags));
    else
        Default();
}

void CComboEdit::OnKeyUp(UINT key, UINT repeat, UINT flags)
{
    if (IsEndKey(key))
        GetParent()->SendMessage(WM_KEYUP, key, MAKELPARAM(repeat, flags));
    else
        Default();
}

void CComboEdit::OnKillFocus(CWnd*)
{
    const StillThere here(this);
    Default();
    if (here)
        static_cast<CInPlaceList*>(GetParent())->EndEdit();
}
