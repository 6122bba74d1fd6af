/*
 * Registers the rich edit class and answers its messages about the window, text, selection and
 * settings. Changes to the text run through Put, which updates the document first and the layout
 * after it. Replace adds undo, caret and notices to that; Enter and Erase put the checks for a
 * person's changes before it, while SetWholeText and Restore call Put and do their own
 * bookkeeping. Notices to the host come last, since its answer may destroy the window; a false
 * result from Changed, Select or TellSelection tells the caller to leave the members alone.
 */
#include "controls/rich/RichEdit.h"

#include "kernel/Characters.h"
#include "kernel/Modules.h"

#include <algorithm>

namespace rich {
namespace {

constexpr char kLibrary[] = "riched20.dll";
// The registration is a side effect of initialising this constant; the comma drops the call's
// result and yields true.
const bool g_provided =
    (kernel::ProvideSystemModule(kLibrary,
                                 {{}, [] { controls::Control::RegisterAs<RichEdit>(RICHEDIT_CLASS, CS_DBLCLKS); }}),
     true);

CharacterFormat formatOf(HFONT font)
{
    LOGFONT record {};
    GetObject(font, sizeof record, &record);
    TEXTMETRIC metrics {};
    const HDC dc = CreateCompatibleDC(nullptr);
    {
        const controls::Selected selected(dc, font);
        GetTextMetrics(dc, &metrics);
    }
    DeleteDC(dc);
    CharacterFormat format;
    format.SetFace(record.lfFaceName);
    // A negative lfHeight is the letters' height itself, any other value is not, so the font is
    // measured instead: a cell of 16 with an internal leading of 3 gives 13, the same as an
    // lfHeight of -13.
    format.size = Twips(record.lfHeight < 0 ? -record.lfHeight : metrics.tmHeight - metrics.tmInternalLeading);
    format.isBold = record.lfWeight > FW_MEDIUM;
    format.isItalic = record.lfItalic;
    format.isUnderlined = record.lfUnderline;
    return format;
}

}

// Relies on the order of the members: the layout is built on the document, and m_default copies
// the first run's format. Even an empty document has that run.
RichEdit::RichEdit(HWND window, const Overlay* overlay)
    : TextField(window), m_document(formatOf(Font()), {}), m_layout(m_document, overlay),
      m_default(*m_document.Runs()[0].format)
{
}

LRESULT RichEdit::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    // FALSE here makes the window's creation fail.
    if (message == WM_NCCREATE && !GetModuleHandle(kLibrary))
        return FALSE; // the class goes with its library
    const History::Fits fits(m_history);
    return AnswerBy<RichEdit>({&RichEdit::OnText, &RichEdit::OnInput, &RichEdit::OnSelection, &RichEdit::OnLines,
                               &RichEdit::OnFormat, &RichEdit::OnTransfer, &RichEdit::OnSetting, &RichEdit::OnWindow,
                               &RichEdit::OnField},
                              message, wParam, lParam);
}

void RichEdit::Create(const CREATESTRUCT& creation)
{
    // Must be known before the text goes in, as TextPiece cuts at the first line break when there
    // is one line. The text goes through Put and not Replace, so it can't be undone, doesn't count
    // as a modification and sends no EN_CHANGE.
    m_isMultiline = Has(ES_MULTILINE);
    m_wraps = m_isMultiline && !Has(ES_AUTOHSCROLL);
    m_hasBar[SB_HORZ] = Has(WS_HSCROLL) || (m_isMultiline && !m_wraps);
    m_hasBar[SB_VERT] = Has(WS_VSCROLL);
    if (creation.lpszName)
        Put({}, TextPiece(creation.lpszName));
    Arrange();
}

RichEdit::Answer RichEdit::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_CREATE: Create(*reinterpret_cast<const CREATESTRUCT*>(lParam)); return 0;
    case WM_SIZE:
        Arrange();
        Repaint();
        return 0;
    case WM_SETFONT:
        // First, so that Font() below gives the new font. FALSE leaves the drawing to SetFont,
        // which repaints anyway.
        StandardControl::Handle(message, wParam, FALSE);
        SetFont(formatOf(Font()));
        return 0;
    default: return {};
    }
}

RichEdit::Answer RichEdit::OnText(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SETTEXT: SetWholeText(lParam ? reinterpret_cast<const char*>(lParam) : ""); return TRUE;
    case WM_GETTEXT: {
        const int size = static_cast<int>(wParam);
        if (size <= 0)
            return 0;
        const std::string& text = m_document.Bytes();
        // The size includes the closing zero: with 5, at most 4 bytes of text fit. A size of 1
        // gives an empty string and the result 0.
        const size_t room = static_cast<size_t>(size) - 1,
                     length = text.size() <= room ? text.size() : kernel::CutLength(text.c_str(), room);
        memcpy(reinterpret_cast<char*>(lParam), text.data(), length);
        reinterpret_cast<char*>(lParam)[length] = 0;
        return static_cast<LRESULT>(length);
    }
    case WM_GETTEXTLENGTH: return static_cast<LRESULT>(m_document.Bytes().size());
    // Calls Replace directly, so neither read-only, protection nor the limit stops it. With wParam
    // 0 the undo history is lost. WM_CLEAR goes through Erase and does respect read-only and
    // protected text.
    case EM_REPLACESEL:
        if (lParam)
            Replace(Selection(), TextPiece(reinterpret_cast<const char*>(lParam)), wParam ? Undo::Step : Undo::No);
        return 0;
    case WM_CLEAR:
        if (!Selection().IsEmpty())
            Erase(Selection(), Undo::Step);
        return 0;
    case EM_CANUNDO: return m_history.CanUndo();
    case EM_CANREDO: return m_history.CanRedo();
    case EM_UNDO:
    case WM_UNDO:
    case EM_REDO: return Restore(message == EM_REDO);
    case EM_EMPTYUNDOBUFFER: m_history.Clear(); return 0;
    default: return {};
    }
}

RichEdit::Answer RichEdit::OnSelection(UINT message, WPARAM wParam, LPARAM lParam)
{
    // An end of -1 means the text's end, so 0 and -1 select everything. With 3 to 7 selected, a
    // start of -1 and an end of 0 leave the caret at 7. The count lets LinkTakes notice that the
    // host has selected something.
    const auto select = [this](int start, int end) {
        ++m_selections;
        if (start < 0) // nothing: behind all text, or where the selection ends
            start = end = end < 0 ? m_document.Length() : Selection().end;
        Select(start, end < 0 ? m_document.Length() : end);
    };
    switch (message) {
    case EM_EXGETSEL: *reinterpret_cast<CHARRANGE*>(lParam) = {Selection().start, Selection().end}; return 0;
    case EM_SETSEL: select(static_cast<int>(wParam), static_cast<int>(lParam)); return TRUE;
    case EM_EXSETSEL: {
        const auto& range = *reinterpret_cast<const CHARRANGE*>(lParam);
        select(range.cpMin, range.cpMax);
        // Select may have told the host, which may have ended the window.
        return Lives() ? Selection().end : 0;
    }
    default: return {};
    }
}

RichEdit::Answer RichEdit::OnSetting(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case EM_SETLIMITTEXT:
    case EM_EXLIMITTEXT: {
        const LPARAM limit = message == EM_EXLIMITTEXT ? lParam : static_cast<LPARAM>(wParam);
        // Zero and negative values lift the limit. It counts in Enter, not for text the program
        // sets.
        m_limit = limit > 0 ? static_cast<int>(std::min<LPARAM>(limit, INT_MAX)) : INT_MAX;
        return 0;
    }
    case EM_GETLIMITTEXT: return m_limit;
    case EM_GETEVENTMASK: return m_events;
    case EM_SETEVENTMASK: return std::exchange(m_events, static_cast<DWORD>(lParam));
    case EM_SETBKGNDCOLOR: {
        // Compares the colours in effect, so changing from the system's colour to an equal one of
        // its own repaints nothing.
        const COLORREF before = m_back.value_or(GetSysColor(COLOR_WINDOW));
        m_back.reset();
        if (!wParam)
            m_back = static_cast<COLORREF>(lParam) & 0xFFFFFF;
        if (m_back.value_or(GetSysColor(COLOR_WINDOW)) != before)
            Repaint();
        return before;
    }
    default: return {};
    }
}

void RichEdit::SetFocused(bool focused)
{
    m_typed.Forget();
    m_caretHeight = 0;
    if (focused)
        PlaceCaret();
    else
        DestroyCaret();
    // Without ES_NOHIDESEL the selection shows just while the window has the focus, so gaining and
    // losing it both change the picture.
    if (!Selection().IsEmpty() && !Has(ES_NOHIDESEL))
        Repaint();
}

// --- changing the text ---

Piece RichEdit::TextPiece(std::string_view bytes) const
{
    if (!m_isMultiline)
        bytes = bytes.substr(0, bytes.find_first_of("\r\n"));
    return Piece::Of(Characters(bytes), LookOfNext());
}

// The new text looks as the old one began.
void RichEdit::SetWholeText(std::string_view text)
{
    // The history's positions belong to the old text. Caret and chosen look are reset too, because
    // LookOfNext reads them below.
    m_history.Clear();
    m_anchor = m_caret = 0;
    m_look.reset();
    Piece piece;
    piece.paragraphs = {m_document.Paragraphs()[0].format};
    // Empties the document but hands it its first paragraph's format, which would otherwise go
    // with the text.
    Put({0, m_document.Length()}, piece);
    // Made after the emptying, so that its look comes from what the document has kept.
    Put({}, TextPiece(text));
    m_modified = false;
    m_scrolled = {};
    if (Changed())
        TellSelection();
}

void RichEdit::Put(Replacements all)
{
    // Backwards, so that the ranges still to come keep their positions; they must be in ascending
    // order. If 2-4 becomes five characters and 10-12 is replaced as well, going forwards would
    // move the second range to 13.
    for (auto each = all.rbegin(); each != all.rend(); ++each) {
        m_document.Replace(each->range, each->by);
        m_layout.Changed(each->range.start, each->range.Length(), each->by.Length());
    }
}

void RichEdit::Replace(TextRange range, const Piece& piece, Undo undo)
{
    if (range.IsEmpty() && piece.text.empty())
        return;
    // Steps noted earlier would no longer fit the text after a change they don't know of.
    if (undo == Undo::No)
        m_history.Clear();
    else
        m_history.Note(m_document, Selection(), range, piece.Length(), undo == Undo::Typing);
    // After Note, which needs the old text and selection.
    Put(range, piece);
    m_anchor = m_caret = range.start + piece.Length();
    m_look.reset();
    m_modified = true;
    if (Changed())
        TellSelection();
}

bool RichEdit::Changed()
{
    // Forgets the column for steps up and down, then arranges before it scrolls, as the lines may
    // have moved. EN_CHANGE goes last and just to a host that asked for it.
    m_column = -1;
    m_isAtLineEnd = false;
    Arrange();
    ScrollCaretIntoView();
    Repaint();
    return !(m_events & ENM_CHANGE) || Command(EN_CHANGE);
}

bool RichEdit::MayChange(TextRange range) const
{
    if (!IsReadOnly() && !m_document.IsProtected(range))
        return true;
    MessageBeep(0);
    return false;
}

bool RichEdit::Enter(Piece piece, Undo undo)
{
    const TextRange selection = Selection();
    if (!MayChange(selection))
        return false;
    // Refuses the whole piece instead of cutting it. With a limit of 10 and 10 characters, three
    // may replace three, but four would make 11.
    if (m_document.Length() - selection.Length() + piece.Length() > m_limit) {
        MessageBeep(0);
        Command(EN_MAXTEXT);
        return false;
    }
    Replace(selection, piece, undo);
    return true;
}

bool RichEdit::Erase(TextRange range, Undo undo)
{
    // Before the test for an empty range, so Delete at the end of read-only text still makes the
    // sound.
    if (!MayChange(range))
        return false;
    if (!range.IsEmpty())
        Replace(range, {}, undo);
    return true;
}

bool RichEdit::Restore(bool redo)
{
    if (IsReadOnly() || !(redo ? m_history.CanRedo() : m_history.CanUndo()))
        return false;
    // Makes the sound if refused; read-only text or an empty history ends silently above.
    if (!m_history.KeepsProtected(m_document, redo) && !MayChange(m_history.Next(redo)))
        return false;
    const auto put = [this](Replacements all) { Put(all); };
    const TextRange back = redo ? m_history.Redo(m_document, put) : m_history.Undo(m_document, put);
    m_anchor = back.start;
    m_caret = back.end;
    m_look.reset();
    m_modified = true;
    if (Changed())
        TellSelection();
    return true;
}

// --- selection ---

bool RichEdit::Select(int anchor, int caret)
{
    const TextRange before = Selection();
    // True also when the selection stays the same but anchor and caret change places, or the caret
    // leaves the end of a wrapped line for the same position on the next. Then just the caret is
    // placed, and neither the chosen look nor the host hears of it.
    const bool moves = anchor != m_anchor || caret != m_caret || m_isAtLineEnd;
    m_isAtLineEnd = false;
    m_anchor = std::clamp(anchor, 0, m_document.Length());
    m_caret = std::clamp(caret, 0, m_document.Length());
    // The next typing becomes an undo step of its own, even if the caret has not moved.
    m_history.EndRun();
    if (Selection() == before) {
        if (moves)
            PlaceCaret();
        return true;
    }
    m_look.reset();
    if (!Selection().IsEmpty() || !before.IsEmpty())
        Repaint();
    PlaceCaret();
    return TellSelection();
}

bool RichEdit::TellSelection() const
{
    if (!(m_events & ENM_SELCHANGE))
        return true;
    const TextRange selection = Selection();
    SELCHANGE notice {{}, {selection.start, selection.end}, static_cast<WORD>(!selection.IsEmpty())};
    Notify(EN_SELCHANGE, notice);
    return Lives();
}
}
