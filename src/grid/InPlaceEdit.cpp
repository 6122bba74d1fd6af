#include "grid/InPlaceEdit.h"

#include "drawing/Selected.h"
#include "grid/GridItem.h"
#include "windows/HeldKey.h"

BEGIN_MESSAGE_MAP(CInPlaceEdit, InPlace<CEdit>)
    ON_WM_CHAR()
    ON_WM_KEYDOWN()
    ON_WM_KEYUP()
END_MESSAGE_MAP()

CInPlaceEdit::CInPlaceEdit(CWnd* grid, CRect& rect, DWORD style, UINT id, int row, int col, CString text, UINT start)
    : InPlace("EDIT", row, col, text, start), m_exitOnArrows(start != VK_LBUTTON), m_rect(rect)
{
    m_closesAtOnce = true;
    if (!Create(style | WS_CHILD | WS_VISIBLE | WS_BORDER | ES_AUTOHSCROLL, rect, grid, id))
        return;
    SetFont(grid->GetFont());
    SetWindowText(m_initialText);
    if (TakeFocus())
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

void CInPlaceEdit::KeepTextIn(const CRect& area)
{
    constexpr LONG kEdge = 2; // the border, and the pixel that an edit field leaves beside its text
    if (!m_hWnd)
        return;
    SetMargins(std::max(0, area.left - m_rect.left - kEdge), std::max(0, m_rect.right - area.right - kEdge));
    SendMessage(EM_SCROLLCARET);
}

void CInPlaceEdit::OnChar(UINT character, UINT, UINT flags)
{
    if (character == VK_RETURN && IsHeld(flags)) // it has opened this
        return;
    const StillThere here(this);
    if (character == VK_ESCAPE)
        SetWindowText(m_initialText);
    if (!here)
        return;
    if (IsEndKey(character)) {
        LeaveBy(character);
        return;
    }
    Default();
    if (here)
        WidenToText();
}

void CInPlaceEdit::OnKeyDown(UINT key, UINT, UINT)
{
    if (IsMoveKey(key) && (m_exitOnArrows || GetKeyState(VK_CONTROL) < 0))
        LeaveBy(key);
    else
        Default();
}

void CInPlaceEdit::WidenToText()
{
    CClientDC dc(this);
    const Selected font(&dc, GetFont());
    const DWORD margins = GetMargins();
    const int width = dc.GetTextExtent(Result() + "  ").cx + LOWORD(margins) + HIWORD(margins);
    if (width <= m_rect.Width())
        return;
    CRect client;
    GetParent()->GetClientRect(&client);
    m_rect.right = std::min(m_rect.left + width, client.right);
    MoveWindow(&m_rect);
}

CString CInPlaceEdit::Result()
{
    CString text;
    GetWindowText(text);
    return text;
}

BOOL CInPlaceEdit::PreTranslateMessage(MSG* message)
{
    return message->message == WM_SYSCHAR || CEdit::PreTranslateMessage(message);
}
