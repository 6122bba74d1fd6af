#include "controls/richedit/RulerRichEdit.h"

#include "controls/richedit/RulerRichEditCtrl.h"
#include "text/ClipboardText.h"
#include "windows/StillThere.h"

IMPLEMENT_DYNAMIC(CRulerRichEdit, CRichEditCtrl)
BEGIN_MESSAGE_MAP(CRulerRichEdit, CRichEditCtrl)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_KEYDOWN()
    ON_WM_HSCROLL()
    ON_WM_GETDLGCODE()
    ON_CONTROL_REFLECT(EN_CHANGE, OnChange)
    ON_CONTROL_REFLECT(EN_SETFOCUS, OnFocus)
    ON_CONTROL_REFLECT(EN_KILLFOCUS, OnFocusLost)
END_MESSAGE_MAP()

CRulerRichEdit::~CRulerRichEdit() = default;

BOOL CRulerRichEdit::Create(DWORD style, CRect rect, CWnd* parent)
{
    return CWnd::Create(RICHEDIT_CLASS, nullptr, style, rect, parent, rich_edit::kText);
}

int CRulerRichEdit::OnCreate(LPCREATESTRUCT create)
{
    if (CRichEditCtrl::OnCreate(create) == -1)
        return -1;
    m_skin.Attach(m_hWnd);
    m_lastText.Empty();
    return 0;
}

void CRulerRichEdit::OnDestroy()
{
    m_skin.Detach();
    CRichEditCtrl::OnDestroy();
}

// --- keys ---

static bool IsNumber(const std::string& text) { return text.find_first_not_of("0123456789\r\n") == text.npos; }

LRESULT CRulerRichEdit::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    constexpr WPARAM kDelete = 127;
    if (message == WM_CHAR) {
        if (wParam == VK_TAB || wParam == VK_RETURN || wParam == VK_ESCAPE)
            return 0;
        const bool isText = wParam >= ' ' && wParam != kDelete; // else a command: copying, undoing
        if (m_digitsOnly && isText && !(wParam >= '0' && wParam <= '9'))
            return 1;
    }
    if (message == WM_PASTE && m_digitsOnly && !IsNumber(ClipboardText(m_hWnd).value_or("")))
        return MessageBeep(0), 0;
    const StillThere here(this);
    const int scrolled = GetScrollPos(SB_HORZ);
    const LRESULT answer = CRichEditCtrl::WindowProc(message, wParam, lParam);
    if (here && GetScrollPos(SB_HORZ) != scrolled) // by a key, a click, the host
        UpdateRuler();
    return answer;
}

// The letter or digit on a key; 0 for other keys. Those beside the digits of the number pad, and the function keys up
// to F11, have codes like small letters and count as such.
static char CharacterOf(UINT key)
{
    const auto code = static_cast<unsigned char>(key >= VK_NUMPAD0 && key <= VK_NUMPAD9 ? key - VK_NUMPAD0 + '0' : key);
    const bool counts = (code >= '0' && code <= '9') || (code >= 'A' && code <= 'Z') || (code >= 'a' && code <= 'z');
    return counts ? static_cast<char>(code) : 0;
}

void CRulerRichEdit::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_RETURN) {
        Post(RICHEDIT_VK_RETURN, VK_RETURN);
        if (!(GetStyle() & ES_WANTRETURN))
            return;
    } else if (const char character = CharacterOf(key)) {
        Post(RICHEDIT_EN_CHANGE, character);
    }
    CRichEditCtrl::OnKeyDown(key, repeat, flags);
}

// --- what the parent hears ---

void CRulerRichEdit::Post(UINT message, LPARAM lParam) const
{
    if (const HWND parent = ::GetParent(m_hWnd))
        ::PostMessage(parent, message, 0, lParam);
}

void CRulerRichEdit::ReportChanges(bool report)
{
    if (report && !std::exchange(m_reportsChanges, report) && m_hWnd)
        GetWindowText(m_lastText);
    m_reportsChanges = report;
}

void CRulerRichEdit::OnChange()
{
    UpdateRuler();
    if (!m_reportsChanges)
        return;
    CString text;
    GetWindowText(text);
    if (text == m_lastText)
        return;
    m_lastText = text;
    Post(RICHEDIT_EN_CHANGE_TWO);
}

void CRulerRichEdit::OnHScroll(UINT code, UINT position, CScrollBar* bar)
{
    const StillThere here(this);
    CRichEditCtrl::OnHScroll(code, position, bar);
    if (here)
        UpdateRuler();
}

void CRulerRichEdit::UpdateRuler() const
{
    if (const auto editor = dynamic_cast<CRulerRichEditCtrl*>(GetParent()))
        editor->UpdateRuler();
}
