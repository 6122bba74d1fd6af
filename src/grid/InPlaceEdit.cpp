#include "grid/InPlaceEdit.h"

#include "grid/EditorEnd.h"
#include "grid/GridItem.h"

BEGIN_MESSAGE_MAP(CInPlaceEdit, CEdit)
    ON_WM_KILLFOCUS()
    ON_WM_CHAR()
    ON_WM_KEYDOWN()
    ON_WM_GETDLGCODE()
END_MESSAGE_MAP()

CInPlaceEdit::CInPlaceEdit(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CString text, UINT start)
    : m_row(row), m_col(col), m_initialText(text), m_exitOnArrows(start != VK_LBUTTON), m_rect(rect)
{
    m_open = CEdit::Create(style | WS_CHILD | WS_VISIBLE | WS_BORDER | ES_AUTOHSCROLL, rect, grid, id);
    if (!m_open)
        return;
    SetFont(grid->GetFont());
    SetWindowText(m_initialText);
    const HWND window = m_hWnd;
    SetFocus();
    if (IsWindow(window)) // whoever lost the focus may have taken it back, and this editor ended
        PlaceCaret(start);
}

// A typed character replaces the text; a click or F2 leaves it, with the caret behind.
void CInPlaceEdit::PlaceCaret(UINT start)
{
    const bool keepsText = start == VK_LBUTTON || start == VK_RETURN || start == VK_BACK;
    SetSel(keepsText ? m_initialText.GetLength() : 0, -1);
    const bool isCharacter =
        !(start & GRID_KEY) && start != VK_LBUTTON && start != VK_RETURN && start != VK_TAB && start != VK_SPACE;
    if (isCharacter)
        PostMessage(start < 128 ? WM_CHAR : WM_IME_CHAR, start);
}

void CInPlaceEdit::OnChar(UINT character, UINT, UINT)
{
    if (character == VK_ESCAPE)
        SetWindowText(m_initialText);
    if (IsEndKey(character)) {
        LeaveBy(character);
        return;
    }
    Default();
    WidenToText();
}

void CInPlaceEdit::OnKeyDown(UINT key, UINT, UINT)
{
    if (IsMoveKey(key) && (m_exitOnArrows || GetKeyState(VK_CONTROL) < 0))
        LeaveBy(key);
    else
        Default();
}

// The grid takes the focus, which ends the edit: nothing of this object may be used after it.
void CInPlaceEdit::LeaveBy(UINT key)
{
    m_lastKey = key;
    GetParent()->SetFocus();
}

void CInPlaceEdit::OnKillFocus(CWnd*)
{
    Default();
    EndEdit();
}

void CInPlaceEdit::WidenToText()
{
    CString text;
    GetWindowText(text);
    text += "  ";
    CClientDC dc(this);
    const CGdiObject* old = dc.SelectObject(GetFont());
    const int width = dc.GetTextExtent(text).cx;
    ::SelectObject(dc, old->m_hObject);
    if (width <= m_rect.Width())
        return;
    CRect client;
    GetParent()->GetClientRect(&client);
    m_rect.right = std::min(m_rect.left + width, client.right);
    MoveWindow(&m_rect);
}

void CInPlaceEdit::EndEdit()
{
    if (std::exchange(m_ending, true))
        return;
    const HWND editor = m_hWnd;
    CString text;
    GetWindowText(text);
    ReportEndOfEdit(*this, "EDIT", m_row, m_col, text, m_lastKey); // this object may be gone afterwards
    if (IsWindow(editor))
        ::SendMessage(editor, WM_CLOSE, 0, 0);
}

BOOL CInPlaceEdit::PreTranslateMessage(MSG* message)
{
    return message->message == WM_SYSCHAR || CEdit::PreTranslateMessage(message);
}

void CInPlaceEdit::PostNcDestroy()
{
    CEdit::PostNcDestroy();
    if (m_open) // else whoever made it still holds it
        delete this;
}
