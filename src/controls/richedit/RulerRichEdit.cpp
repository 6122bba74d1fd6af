/*
 * Filters what a rich edit control gets and reports what becomes of its text. Characters and
 * pastes are checked in WindowProc before the control sees them, and the horizontal scroll
 * position is compared before and after a message to keep the ruler in step. The parent hears of
 * keys and changes by posted messages, which it handles after the control has finished its own
 * work. Handlers called on the way may end the window, so members are used after such calls only
 * if StillThere allows it.
 */
#include "controls/richedit/RulerRichEdit.h"

#include "controls/richedit/RichEditFormats.h"
#include "controls/richedit/RulerRichEditCtrl.h"
#include "text/ClipboardText.h"
#include "text/WideText.h"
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
    // Windows knows this class only once the rich edit library has been loaded, which has to
    // happen before.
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
        // Only the characters end here; the key presses come as WM_KEYDOWN and reach OnKeyDown.
        if (wParam == VK_TAB || wParam == VK_RETURN || wParam == VK_ESCAPE)
            return 0;
        // Ctrl+C arrives as character 3 and Backspace as 8, so both pass in a field for digits.
        const bool isText = wParam >= ' ' && wParam != kDelete; // else a command: copying, undoing
        if (m_digitsOnly && isText && !(wParam >= '0' && wParam <= '9'))
            return 1;
    }
    if (message == WM_PASTE && PastesByItself())
        return 0;
    const StillThere here(this);
    const int scrolled = GetScrollPos(SB_HORZ);
    const LRESULT answer = CRichEditCtrl::WindowProc(message, wParam, lParam);
    if (here && GetScrollPos(SB_HORZ) != scrolled) // by a key, a click, the host
        UpdateRuler();
    return answer;
}

// A field of one line takes the first one. Tables copy a cell with its line end, behind which the field would show
// nothing.
bool CRulerRichEdit::PastesByItself()
{
    const bool hasLines = GetStyle() & ES_MULTILINE;
    if (hasLines && !m_digitsOnly)
        return false;
    const std::string copied = ClipboardText(m_hWnd).value_or("");
    // In a field of one line "12\r\n34" gives "12". A clipboard without text gives two empty
    // strings, which count as whole, and the control pastes for itself.
    const std::string text = copied.substr(0, hasLines ? copied.npos : copied.find_first_of("\r\n"));
    const bool isWhole = text.size() == copied.size();
    // A shortened text is entered by ReplaceSel and not by the control's own paste, so MayEnter
    // has to check here whether it is allowed and fits.
    if ((m_digitsOnly && !IsNumber(text)) || (!isWhole && !MayEnter(text)))
        return MessageBeep(0), true;
    // A copy that begins with a line end leaves nothing to enter; the selection then stays instead
    // of being deleted.
    if (!isWhole && !text.empty())
        ReplaceSel(text.c_str(), TRUE);
    return !isWhole;
}

bool CRulerRichEdit::MayEnter(const std::string& text) const
{
    CHARRANGE selection;
    GetSel(selection);
    CRRECCharFormat format(CFM_PROTECTED);
    // The returned mask has the bit only if the whole selection agrees on it, so a partly
    // protected selection is not free either.
    const bool isFree = GetSelectionCharFormat(format) & CFM_PROTECTED && !(format.dwEffects & CFE_PROTECTED);
    // What stays when the selection is replaced: of 8 characters with 3 selected 5 stay, and a
    // limit of 10 leaves room for 5. The new text is counted in wide characters, not bytes.
    const long rest = Length() - (selection.cpMax - selection.cpMin);
    return !(GetStyle() & ES_READONLY) && isFree
           && rest + static_cast<long>(WideText(text.c_str()).size()) <= GetLimitText();
}

// The letter or digit on a key; 0 for other keys. Those beside the digits of the number pad, and the function keys up
// to F11, have codes like small letters and count as such.
static char CharacterOf(UINT key)
{
    // The number pad has to be turned into digits first: VK_NUMPAD1 is 97, which is also the code
    // of 'a'.
    const auto code = static_cast<unsigned char>(key >= VK_NUMPAD0 && key <= VK_NUMPAD9 ? key - VK_NUMPAD0 + '0' : key);
    const bool counts = (code >= '0' && code <= '9') || (code >= 'A' && code <= 'Z') || (code >= 'a' && code <= 'z');
    return counts ? static_cast<char>(code) : 0;
}

void CRulerRichEdit::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_RETURN) {
        Post(RICHEDIT_VK_RETURN, VK_RETURN);
        // Without this style Enter does nothing in the text, and the parent just gets the message.
        if (!(GetStyle() & ES_WANTRETURN))
            return;
    } else if (const char character = CharacterOf(key)) {
        Post(RICHEDIT_EN_CHANGE, character);
    }
    CRichEditCtrl::OnKeyDown(key, repeat, flags);
}

// --- the text ---

long CRulerRichEdit::Length() const
{
    // Where the last line begins plus its length, in the same units as the positions from GetSel.
    const int last = LineIndex(GetLineCount() - 1);
    return last + LineLength(last);
}

// Replaces the text under somebody's hands: the cursor keeps its distance from the end. In "1234"
// rewritten as "1,234" it goes from 2 to 3 and still stands before "34". Without the focus, or if
// read-only, there is no place to keep.
void CRulerRichEdit::Rewrite(LPCSTR text)
{
    if (::GetFocus() != m_hWnd || GetStyle() & ES_READONLY)
        return SetWindowText(text);
    long start, end;
    GetSel(start, end);
    const long length = Length();
    const StillThere here(this);
    SetWindowText(text);
    if (!here)
        return;
    // A text that became much shorter could give a negative place, hence the 0.
    const auto moved = [by = Length() - length](long at) { return std::max(0L, at + by); };
    SetSel(start == 0 && end > 0 ? 0 : moved(start), moved(end)); // what was selected from the start still is
    if (here)
        SendMessage(EM_SCROLLCARET);
}

// --- what the parent hears ---

void CRulerRichEdit::Post(UINT message, LPARAM lParam) const
{
    if (const HWND parent = ::GetParent(m_hWnd))
        ::PostMessage(parent, message, 0, lParam);
}

void CRulerRichEdit::ReportChanges(bool report)
{
    // Turning the reports on takes the present text as the one to compare with, so earlier changes
    // are not told. Doing so again while they are on leaves it alone.
    if (report && !std::exchange(m_reportsChanges, report) && m_hWnd)
        GetWindowText(m_lastText);
    // Needed for turning off, where the condition above ends before its exchange.
    m_reportsChanges = report;
}

void CRulerRichEdit::OnChange()
{
    UpdateRuler();
    if (!m_reportsChanges)
        return;
    CString text;
    GetWindowText(text);
    // A notification that leaves the text as it was is not passed on.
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
    // Under another kind of parent the cast gives null and there is no ruler to move.
    if (const auto editor = dynamic_cast<CRulerRichEditCtrl*>(GetParent()))
        editor->UpdateRuler();
}
