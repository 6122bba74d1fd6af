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

void Append(CString& text, UINT c)
{
    if (c >= kOneByte)
        text += static_cast<char>(c >> 8);
    text += static_cast<char>(c);
}

size_t CharactersIn(const CString& text) { return _mbslen(Bytes(text)); }

CString WithoutLast(const CString& text)
{
    const char* last = text;
    for (const char* rest = text; *rest; Take(rest))
        last = rest;
    return text.Left(static_cast<int>(last - text));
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
    m_text.Empty();
    OnUpdate();
    return 0;
}

int CUGMaskedEdit::MaskString(CString* text)
{
    if (m_places.empty())
        return 1;
    CString fitted;
    size_t place = 0;
    for (const char* rest = *text; *rest && place < m_places.size();) {
        if (!m_places[place].takesInput) { // if it stands there already, it is no input
            const UINT own = m_places[place++].character;
            Append(fitted, own);
            if (const char* behind = rest; Take(behind) == own)
                rest = behind;
            continue;
        }
        const UINT next = Take(rest);
        if (Admits(static_cast<char>(m_places[place].character), next)) {
            Append(fitted, next);
            ++place;
        }
    }
    *text = fitted;
    return 0;
}

// What the person put into the places from this one on: the characters without the mask's own.
std::vector<UINT> CUGMaskedEdit::InputIn(const CString& text, size_t place) const
{
    std::vector<UINT> input;
    for (const char* rest = text; *rest && place < m_places.size(); ++place) {
        const UINT character = Take(rest);
        if (m_places[place].takesInput)
            input.push_back(character);
    }
    return input;
}

// Puts these behind a text that fits, with the mask's own characters between them. False: some found no place.
bool CUGMaskedEdit::AddInput(CString& text, const std::vector<UINT>& input) const
{
    size_t place = CharactersIn(text);
    bool fits = true;
    for (const UINT character : input) {
        CString added;
        for (; place < m_places.size() && !m_places[place].takesInput; ++place)
            Append(added, m_places[place].character);
        const bool isAdmitted =
            place < m_places.size() && Admits(static_cast<char>(m_places[place].character), character);
        fits &= isAdmitted;
        if (isAdmitted)
            Append(added, character), ++place;
        text += added;
    }
    return fits;
}

// What came stands before the caret, and has the room that the text behind it leaves: a full text takes nothing more.
void CUGMaskedEdit::OnUpdate()
{
    if (m_places.empty() || m_isInserting)
        return;
    CString text;
    GetWindowText(text);
    int start, caret;
    GetSel(start, caret);
    CString front = text.Left(caret), fitted = text;
    const CString behind = text.Mid(caret);
    if (m_text.Right(behind.GetLength()) == behind) {
        if (m_text.Left(caret) != front)
            MaskString(&front);
        const size_t before = InputIn(m_text, 0).size();
        const std::vector<UINT> kept = InputIn(behind, CharactersIn(m_text) - CharactersIn(behind));
        fitted = front;
        while (!AddInput(fitted, kept) && InputIn(front, 0).size() + kept.size() > before)
            fitted = front = WithoutLast(front);
        caret = front.GetLength();
        if (!behind.IsEmpty() && !m_places[CharactersIn(m_text) - 1].takesInput) // such as a bracket that closes
            for (size_t at = CharactersIn(fitted); at < m_places.size() && !m_places[at].takesInput; ++at)
                Append(fitted, m_places[at].character);
    } else { // all of it is new
        MaskString(&fitted);
    }
    m_text = fitted;
    if (fitted == text)
        return;
    m_isInserting = true;
    SetWindowText(fitted);
    SetSel(caret, caret);
    m_isInserting = false;
}

// --- typing ---
// The mask's own characters may be typed, too.
int CUGMaskedEdit::MaskKeyStrokes(UINT* character)
{
    if (m_places.empty() || *character < ' ' || *character == 0x7F)
        return 1;
    int start, end;
    GetSel(start, end);
    CString text;
    GetWindowText(text);
    size_t place = CharactersIn(text.Left(start));
    while (place < m_places.size() && !m_places[place].takesInput && m_places[place].character != *character)
        ++place;
    return place < m_places.size()
           && (!m_places[place].takesInput || Admits(static_cast<char>(m_places[place].character), *character));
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
    if (!here)
        return result;
    m_isInserting = false;
    OnUpdate();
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
        SetMask(nullptr); // the next cell's text comes before its mask
}
