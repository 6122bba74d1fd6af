/*
 * Turns the combo box's own notifications into messages posted to the windows registered for
 * selection, focus and edits. Registering again replaces the earlier window.
 */
#include "controls/combos/XComboBox.h"

#include "windows/WindowClass.h"

// These plain reflecting entries use the notifications up: the parent's message map does not get
// them.
BEGIN_MESSAGE_MAP(CXComboBox, CComboBox)
    ON_CONTROL_REFLECT(CBN_SELCHANGE, OnSelchange)
    ON_CONTROL_REFLECT(CBN_SETFOCUS, OnComboSetFocus)
    ON_CONTROL_REFLECT(CBN_KILLFOCUS, OnComboKillFocus)
    ON_CONTROL_REFLECT(CBN_EDITCHANGE, OnEditchange)
END_MESSAGE_MAP()

CXComboBox::CXComboBox()
{
    if (!RegisterControlClass("XComboBox", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW,
                              GetSysColorBrush(COLOR_BTNFACE)))
        AfxThrowResourceException();
}

BOOL CXComboBox::Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
{
    if (!CComboBox::Create(style, rect, parent, id))
        return FALSE;
    // Create sets this font each time, so a caller's own font has to be set after it.
    SetComboFont(90, "宋体");
    return TRUE;
}

void CXComboBox::SetComboFont(int pointSize, const CString& face)
{
    CFont before; // in use until the window has the new one
    before.Attach(m_font.Detach());
    m_font.CreatePointFont(pointSize, face);
    // Without a window the new font is only kept. With one, the old font is deleted at the end of
    // the function, when the window no longer uses it.
    if (m_hWnd)
        SetFont(&m_font);
}

void CXComboBox::RegisterSelChangeNotify(HWND window, UINT message, UINT wParam, LPARAM)
{
    m_selection = {window, message, wParam};
}

void CXComboBox::RegisterFocusNotify(HWND window, UINT message, UINT wParam, LPARAM)
{
    m_focus = {window, message, wParam};
}

void CXComboBox::RegisterEditChangeNotify(HWND window, UINT message, UINT, LPARAM) { m_edited = {window, message, 0}; }

void CXComboBox::OnSelchange() { m_selection.Post(GetCurSel()); }
void CXComboBox::OnComboSetFocus() { m_focus.Post(0); }
void CXComboBox::OnComboKillFocus() { m_focus.Post(1); }
void CXComboBox::OnEditchange() { m_edited.Post(reinterpret_cast<LPARAM>(m_hWnd)); }
