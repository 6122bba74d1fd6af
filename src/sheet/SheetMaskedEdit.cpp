#include "ZAMCommon.h"

#include "sheet/SheetMaskedEdit.h"

#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

#include <cctype>

BEGIN_MESSAGE_MAP(CUGMaskedEdit, CUGEditBase)
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_CHAR()
    ON_MESSAGE(WM_IME_CHAR, OnImeChar)
    ON_CONTROL_REFLECT(EN_UPDATE, OnUpdate)
END_MESSAGE_MAP()

namespace {
constexpr UINT kOneByte = 0x100; // characters from here on have two

const unsigned char* Bytes(const char* text) { return reinterpret_cast<const unsigned char*>(text); }

// Whether a mask's character stands for this one.
bool Admits(char mask, UINT c)
{
    const bool isSingle = c < 0x80;
    const bool isDigit = isSingle && isdigit(c), isLetter = isSingle && isalpha(c), isSpace = c == ' ';
    switch (mask) {
    case '0': return isDigit;
    case '9': return isDigit || isSpace;
    case '#': return isDigit || isSpace || c == '+' || c == '-';
    case 'L': return isLetter;
    case '?': return isLetter || isSpace;
    case 'A': return isLetter || isDigit;
    case 'a': return isLetter || isDigit || isSpace;
    default: return c >= kOneByte || (isSingle && isprint(c)); // & and C
    }
}

// The character at the front of a text, which loses it.
UINT Take(const char*& text)
{
    const unsigned char* const at = Bytes(text);
    const bool isDouble = _mbsinc(at) - at == 2;
    text += isDouble ? 2 : 1;
    return isDouble ? at[0] << 8 | at[1] : at[0];
}

void Append(std::string& text, UINT c)
{
    if (c >= kOneByte)
        text += static_cast<char>(c >> 8);
    text += static_cast<char>(c);
}
}

CUGMaskedEdit::CUGMaskedEdit() = default;
CUGMaskedEdit::~CUGMaskedEdit() = default;

BOOL CUGMaskedEdit::PreCreateWindow(CREATESTRUCT& create)
{
    create.style |= ES_AUTOHSCROLL;
    return CUGEditBase::PreCreateWindow(create);
}

// --- the mask ---
int CUGMaskedEdit::SetMask(LPCSTR mask)
{
    m_places.clear();
    for (const char* at = mask ? mask : ""; *at;) {
        const bool isEscaped = *at == '\\' && at[1];
        at += isEscaped;
        const UINT character = Take(at);
        const bool takesInput = !isEscaped && character < 0x80 && strchr("09#L?Aa&C", static_cast<int>(character));
        m_places.push_back({takesInput, character});
    }
    if (m_places.empty())
        return 0;
    SetLimitText(static_cast<UINT>(2 * m_places.size())); // bytes
    OnUpdate();
    return 0;
}

int CUGMaskedEdit::MaskString(CString* text)
{
    if (m_places.empty())
        return 1;
    std::string fitted;
    size_t place = 0;
    for (const char* rest = *text; *rest && place < m_places.size();) {
        if (!m_places[place].takesInput) {
            Append(fitted, m_places[place++].character);
            continue;
        }
        const UINT next = Take(rest);
        if (Admits(static_cast<char>(m_places[place].character), next)) {
            Append(fitted, next);
            ++place;
        }
    }
    *text = CString(fitted.data(), static_cast<int>(fitted.size()));
    return 0;
}

void CUGMaskedEdit::OnUpdate()
{
    if (m_places.empty() || m_isInserting)
        return;
    CString text;
    GetWindowText(text);
    CString fitted(text);
    MaskString(&fitted);
    if (fitted == text)
        return;
    int start, end;
    GetSel(start, end);
    m_isInserting = true;
    SetWindowText(fitted);
    SetSel(start, end);
    m_isInserting = false;
}

// --- typing ---
int CUGMaskedEdit::MaskKeyStrokes(UINT* character)
{
    if (m_places.empty() || *character < ' ' || *character == 0x7F)
        return 1;
    int start, end;
    GetSel(start, end);
    if (start != end && !Fits(*character)) // what is selected stays
        return 0;
    Clear();
    size_t place = CaretPlace();
    while (place < m_places.size() && !m_places[place].takesInput) { // the editor types them itself
        const UINT literal = m_places[place].character;
        m_isInserting = true;
        std::string text;
        Append(text, literal);
        ReplaceSel(text.c_str(), TRUE);
        m_isInserting = false;
        ++place;
        if (literal == *character)
            return 0; // typed by hand, too
    }
    return place < m_places.size() && Admits(static_cast<char>(m_places[place].character), *character);
}

// Whether the mask has a place for a character that replaces the selection.
bool CUGMaskedEdit::Fits(UINT character)
{
    size_t place = CaretPlace();
    while (place < m_places.size() && !m_places[place].takesInput && m_places[place].character != character)
        ++place;
    return place < m_places.size()
           && (!m_places[place].takesInput || Admits(static_cast<char>(m_places[place].character), character));
}

// How many characters stand before the caret.
size_t CUGMaskedEdit::CaretPlace()
{
    int start, end;
    GetSel(start, end);
    CString text;
    GetWindowText(text);
    return _mbslen(Bytes(text.Left(start)));
}

// The grid hears once more of what fits the mask, and may still refuse it.
bool CUGMaskedEdit::IsAdmitted(UINT character)
{
    const StillThere here(this);
    if (!MaskKeyStrokes(&character) || !here)
        return false;
    const SheetEditing& edited = m_ctrl->Editing();
    return m_ctrl->OnEditVerify(edited.col, edited.row, this, &character) && here;
}

void CUGMaskedEdit::OnChar(UINT character, UINT, UINT)
{
    const StillThere here(this);
    if ((m_isInserting || IsAdmitted(character)) && here)
        DefWindowProc(WM_CHAR, character, 1);
}

// A character of two bytes, which then come one by one.
LRESULT CUGMaskedEdit::OnImeChar(WPARAM character, LPARAM)
{
    const StillThere here(this);
    if (!IsAdmitted(static_cast<UINT>(character)) || !here)
        return 0;
    m_isInserting = true;
    const LRESULT result = DefWindowProc(WM_IME_CHAR, character, 1);
    if (here)
        m_isInserting = false;
    return result;
}

void CUGMaskedEdit::ShowInvalidEntryMessage() { MessageBeep(MB_OK); }

// --- focus ---
void CUGMaskedEdit::OnSetFocus(CWnd* old)
{
    SetMask(m_ctrl->Editing().cell.GetMask());
    SetSel(0, -1);
    CUGEditBase::OnSetFocus(old);
}

void CUGMaskedEdit::OnKillFocus(CWnd* next)
{
    const StillThere here(this);
    CUGEditBase::OnKillFocus(next);
    if (here)
        SetLimitText(0);
}
