/*
 * Turns window messages into edits, positions and settings of a source text. Handle offers a
 * message to one part after another until one gives an answer, and RichEdit takes what is left.
 * Callers count in bytes and the document in characters, so Character and Byte convert at the
 * border, and TextOf writes the line ends that m_lineEnd holds. Put keeps the side tables in step:
 * it gathers what it needs of the old text before RichEdit::Put changes it, and then passes on to
 * lines, syntax and closed folds how many lines came or went.
 */
#include "controls/editor/TextEditor.h"

#include "kernel/Modules.h"

#include <algorithm>

namespace editor {

// The comma yields true whatever the call returns; the variable exists so that the call runs while
// statics are initialised.
static const bool g_provided =
    (kernel::ProvideSystemModule(EDITOR_LIBRARY,
                                 {{}, [] { controls::Control::RegisterAs<TextEditor>(EDITOR_CLASS, CS_DBLCLKS); }}),
     true);

TextEditor::TextEditor(HWND window) : RichEdit(window, this) { m_hasFormats = false; }

LRESULT TextEditor::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    const rich::History::Fits fits(m_history);
    const int line = m_document.ParagraphAt(m_caret);
    Keep(message, wParam, lParam);
    Answer answer;
    // The first part that answers decides, so their order matters where two know the same message.
    // An answer of 0 still counts; an empty one passes the message on.
    for (const auto part : {&TextEditor::OnWindow, &TextEditor::OnText, &TextEditor::OnEditing, &TextEditor::OnPlace,
                            &TextEditor::OnSearch, &TextEditor::OnLook, &TextEditor::OnMargin, &TextEditor::OnFold})
        if (!answer)
            answer = (this->*part)(message, wParam, lParam);
    if (!answer)
        answer = RichEdit::Handle(message, wParam, lParam);
    // The message may have ended the window, so its looks are brought up to date only while it
    // lives.
    if (Lives() && m_isMultiline) {
        ShowMargins(); // there may be more lines
        ShowSelection();
        if (m_showsCaretLine && line != m_document.ParagraphAt(m_caret))
            Repaint();
    }
    return *answer;
}

TextEditor::Answer TextEditor::OnWindow(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_CREATE: // its title is not its text
        m_isMultiline = m_hasBar[SB_HORZ] = m_hasBar[SB_VERT] = true;
        SetWindowLong(m_window, GWL_STYLE, GetWindowLong(m_window, GWL_STYLE) | ES_NOHIDESEL); // who searches sees it
        ShowStyles();
        return 0;
    case WM_GETDLGCODE: return DLGC_WANTALLKEYS | DLGC_WANTCHARS | DLGC_WANTARROWS | DLGC_HASSETSEL;
    case WM_SETCURSOR: {
        POINT pointer;
        GetCursorPos(&pointer);
        ScreenToClient(m_window, &pointer);
        if (LOWORD(lParam) != HTCLIENT || pointer.x >= Area().left)
            return {};
        SetCursor(LoadCursor(nullptr, IDC_ARROW));
        return TRUE;
    }
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
        const int line = FoldAt(controls::PointOf(lParam));
        if (line < 0)
            return {};
        if (!HasFocus())
            SetFocus(m_window);
        // SetFocus sends messages of its own, and their handlers may have destroyed the window by
        // now.
        if (Lives())
            ToggleFold(line);
        return 0;
    }
    case WM_KEYDOWN:
        if (wParam != VK_INSERT || controls::IsKeyDown(VK_SHIFT) || controls::IsKeyDown(VK_CONTROL))
            return {};
        m_typesOver = !m_typesOver;
        return 0;
    case WM_CHAR:
        if (wParam == VK_TAB && (controls::IsKeyDown(VK_SHIFT) || SelectedLines().Length() > 1)) {
            Indent(controls::IsKeyDown(VK_SHIFT));
            return 0;
        }
        // This may select the character to be overwritten; the empty answer then lets RichEdit
        // type over that selection.
        TypeOver(wParam);
        return {};
    default: return {};
    }
}

TextRange TextEditor::SelectedLines() const
{
    const TextRange selection = Selection();
    const int first = m_document.ParagraphAt(selection.start), last = m_document.ParagraphAt(selection.end);
    const bool isLastMeant = last == first || m_document.Paragraphs()[last].start < selection.end;
    return {first, last + isLastMeant};
}

// The selected lines go in by a tab, or out by what is left of one.
void TextEditor::Indent(bool back)
{
    const auto& text = m_document.Text();
    std::vector<rich::Replacement> changes;
    const TextRange lines = SelectedLines();
    for (int line = lines.start; line < lines.end; ++line) {
        const int start = m_document.Paragraphs()[line].start;
        int end = start;
        // Going out takes up to m_tabWidth blanks, and a tab only if no blank stood before it.
        // With a width of 4, two blanks and a tab lose just the blanks.
        if (back)
            while (end < start + m_tabWidth && end < m_document.Length() && text[end] == ' ')
                ++end;
        if (back && end == start && end < m_document.Length() && text[end] == '\t')
            ++end;
        const bool hasText = start < m_document.Length() && text[start] != rich::kParagraphEnd;
        if (back ? end > start : hasText)
            changes.push_back({{start, end}, PieceAt(start, back ? "" : "\t")});
    }
    if (IsReadOnly())
        MessageBeep(0);
    else if (!changes.empty()) {
        Replace(changes);
        Changed();
    }
}

// The next character goes for the one that comes.
void TextEditor::TypeOver(WPARAM character)
{
    // At the end of a line there is nothing to overwrite, so typing there inserts and the line end
    // stays.
    const bool hasNext = m_caret < m_document.Length() && m_document.Text()[m_caret] != rich::kParagraphEnd;
    if (m_typesOver && hasNext && character >= ' ' && Selection().IsEmpty() && !IsReadOnly())
        Select(m_caret, m_caret + 1);
}

// Many changes as one, with the text between them. All of it looks alike, also what comes back by undoing.
rich::Replacement TextEditor::Joined(rich::Replacements all) const
{
    // The list must not be empty. For {2, 3} by two characters and {5, 6} by none, the range is
    // {2, 6} and the length 4 + 1 - 1 = 4: the two new characters and the old ones at 3 and 4.
    const TextRange range {all.front().range.start, all.back().range.end};
    int length = range.Length(), at = range.start;
    for (const auto& [each, by] : all)
        length += by.Length() - each.Length();
    std::u16string text;
    text.reserve(length);
    for (const auto& [each, by] : all) {
        m_document.Text().AppendTo(text, at, each.start);
        text += by.text;
        at = each.end;
    }
    return {range, rich::Piece::Of(std::move(text), m_document.Runs()[0])};
}

bool TextEditor::LooksAsAll(const rich::Piece& piece) const
{
    return (piece.runs.empty() || piece.runs[0].LooksAs(m_document.Runs()[0]))
           && (piece.paragraphs.empty() || piece.paragraphs[0] == m_document.Paragraphs()[0].format);
}

void TextEditor::Put(rich::Replacements all)
{
    OpenChanged(all);
    // These numbers and the line change count in the old text, so they must be found before
    // RichEdit::Put.
    const int first = m_document.ParagraphAt(all.front().range.start),
              last = m_document.ParagraphAt(all.back().range.end), behind = LinesOf(all).end + 1;
    const LineTable::Change lines = m_lines.Find(m_document, all);
    if (all.size() == 1 && LooksAsAll(all[0].by)) {
        RichEdit::Put(all);
    } else {
        const rich::Replacement whole = Joined(all);
        RichEdit::Put({&whole, 1});
    }
    // Negative when lines are lost. Putting text with two line ends in place of one word gives 2.
    const int before = m_lines.Count();
    m_lines.Keep(lines);
    const int more = m_lines.Count() - before;
    m_syntax.Replaced(first, last, more);
    m_closed.Shift(behind, more);
}

// --- text ---

std::string TextEditor::TextOf(TextRange range) const
{
    std::string text = m_document.Bytes(range); // its lines end with CR LF
    // Where the text's line end is a single character, the other one goes. The second byte of a
    // GBK character is 0x40 or higher, so this cuts none in half.
    if (LineEnd() == 1)
        std::erase(text, m_lineEnd == "\n" ? '\r' : '\n');
    return text;
}

// All lines end as the first one does.
void TextEditor::SetText(std::string_view text)
{
    const size_t end = text.find_first_of("\r\n");
    m_lineEnd = end == text.npos ? m_nextLineEnd : text.substr(end, 2) == "\r\n" ? "\r\n" : text.substr(end, 1);
    m_lines.ForgetMarks();
    SetWholeText(text);
}

static std::string_view textAt(WPARAM length, LPARAM text)
{
    const auto bytes = reinterpret_cast<const char*>(text);
    if (!bytes)
        return {};
    // A negative length means that a zero ends the text; the cast to int finds -1 in either width.
    return static_cast<int>(length) < 0 ? std::string_view(bytes) : std::string_view(bytes, static_cast<int>(length));
}

static const char* const kLineEnds[] = {"\r\n", "\r", "\n"};

TextEditor::Answer TextEditor::OnText(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case EDITOR_ADDTEXT: Enter(TextPiece(textAt(wParam, lParam)), Undo::Typing); return 0;
    case EDITOR_LENGTH:
    case EDITOR_TEXTLENGTH: return Byte(m_document.Length());
    case EDITOR_LINECOUNT: return m_lines.Count();
    case EDITOR_SETTEXT: SetText(textAt(static_cast<WPARAM>(-1), lParam)); return TRUE;
    case EDITOR_GETTEXT: {
        // wParam is the buffer's size with the closing zero: 10 leaves room for nine bytes, and 0
        // would wrap round in wParam - 1.
        if (!wParam || !lParam)
            return 0;
        const std::string text = TextOf({0, m_document.Length()});
        const size_t length = text.copy(reinterpret_cast<char*>(lParam), wParam - 1);
        reinterpret_cast<char*>(lParam)[length] = 0;
        return static_cast<LRESULT>(length);
    }
    case EDITOR_SETSAVEPOINT: m_modified = false; return 0;
    case EDITOR_CONVERTLINEENDS:
    case EDITOR_SETLINEENDS:
        if (wParam >= std::size(kLineEnds))
            return 0;
        m_nextLineEnd = kLineEnds[wParam];
        // The document keeps one character per line end, so converting changes just the bytes
        // given out and counted. EDITOR_SETLINEENDS leaves the present text's line end alone
        // unless it has a single line, and so none to keep.
        if (message == EDITOR_CONVERTLINEENDS || m_lines.Count() == 1)
            m_lineEnd = m_nextLineEnd;
        return 0;
    default: return {};
    }
}

TextEditor::Answer TextEditor::OnEditing(UINT message, WPARAM wParam, LPARAM)
{
    switch (message) {
    case EDITOR_UNDO:
    case EDITOR_REDO: Restore(message == EDITOR_REDO); return 0;
    case EDITOR_CANUNDO: return m_history.CanUndo();
    case EDITOR_CANREDO: return m_history.CanRedo();
    case EDITOR_CANPASTE: return !IsReadOnly() && IsClipboardFormatAvailable(CF_TEXT);
    case EDITOR_CUT: return RichEdit::Handle(WM_CUT, 0, 0);
    case EDITOR_COPY: return RichEdit::Handle(WM_COPY, 0, 0);
    case EDITOR_PASTE: return RichEdit::Handle(WM_PASTE, 0, 0);
    case EDITOR_CLEAR: return RichEdit::Handle(WM_CLEAR, 0, 0);
    case EDITOR_DELETEBACK: return RichEdit::Handle(WM_CHAR, VK_BACK, 1);
    case EDITOR_SETOVERTYPE: m_typesOver = wParam != 0; return 0;
    case EDITOR_GETOVERTYPE: return m_typesOver;
    default: return {};
    }
}

// --- places ---

int TextEditor::Character(LPARAM byte) const
{
    return m_lines.CharacterAt(m_document, static_cast<int>(std::clamp<LPARAM>(byte, 0, INT_MAX)), LineEnd());
}

// Inside a two-byte character, Character may answer with one that begins before the byte asked
// for; then the next is meant. The end of the text stays the end.
int TextEditor::CharacterBehind(LPARAM byte) const
{
    const int character = Character(byte);
    return character < m_document.Length() && Byte(character) < byte ? character + 1 : character;
}

// A tab reaches to the next multiple of m_tabWidth. With a width of 4, what follows two letters
// and a tab stands in column 4. A two-byte character counts as one column.
int TextEditor::ColumnOf(int character) const
{
    int column = 0;
    for (int at = m_document.Paragraphs()[m_document.ParagraphAt(character)].start; at < character; ++at)
        column += m_document.Text()[at] == u'\t' ? m_tabWidth - column % m_tabWidth : 1;
    return column;
}

// Counts braces of one kind, forwards from an opening one and backwards from a closing one. In
// "(a(b))" from 0 the depth runs 1, 1, 2, 2, 1, 0, so the answer is 5. Other kinds are passed
// over; without a partner the search runs off the text and gives -1.
int TextEditor::OtherBrace(int character) const
{
    static constexpr std::u16string_view kOpen = u"([{<", kClose = u")]}>";
    const auto& text = m_document.Text();
    if (character < 0 || character >= m_document.Length())
        return -1;
    const bool opens = kOpen.find(text[character]) != kOpen.npos;
    const size_t kind = (opens ? kOpen : kClose).find(text[character]);
    if (kind == kOpen.npos)
        return -1;
    const int step = opens ? 1 : -1;
    for (int at = character, depth = 0; at >= 0 && at < m_document.Length(); at += step) {
        depth += (text[at] == kOpen[kind]) - (text[at] == kClose[kind]);
        if (!depth)
            return at;
    }
    return -1;
}

TextEditor::Answer TextEditor::OnPlace(UINT message, WPARAM wParam, LPARAM lParam)
{
    const LPARAM first = static_cast<int>(wParam); // -1 comes in either width
    const int lines = m_lines.Count();
    switch (message) {
    case EDITOR_CURRENTPOSITION: return Byte(m_caret);
    case EDITOR_SELECTIONSTART: return Byte(Selection().start);
    case EDITOR_SELECTIONEND: return Byte(Selection().end);
    case EDITOR_LINEFROMPOSITION: return m_document.ParagraphAt(Character(first));
    case EDITOR_COLUMN: return ColumnOf(Character(first));
    case EDITOR_STYLEAT: return StyleAt(Character(first));
    case EDITOR_GOTOPOSITION: GoTo(Character(first)); return 0;
    case EDITOR_GOTOLINE: GoTo(m_document.Paragraphs()[std::clamp<LPARAM>(first, 0, lines - 1)].start); return 0;
    case EDITOR_SELECTALL: Select(0, m_document.Length()); return 0;
    case EDITOR_SETSELECTION:
        // A negative end means the end of the text, while a negative start becomes 0 in Character.
        if (Select(Character(first), static_cast<int>(lParam) < 0 ? m_document.Length() : Character(lParam)))
            ScrollCaretIntoView();
        return 0;
    case EDITOR_GETSELECTEDTEXT: {
        const std::string text = TextOf(Selection());
        // Without a buffer the answer is just the size needed, closing zero included; a buffer
        // must hold that many bytes.
        if (lParam)
            memcpy(reinterpret_cast<char*>(lParam), text.c_str(), text.size() + 1);
        return static_cast<LRESULT>(text.size() + 1);
    }
    case EDITOR_BRACEMATCH: {
        const int other = first < 0 ? -1 : OtherBrace(Character(first));
        return other < 0 ? -1 : Byte(other);
    }
    case EDITOR_BRACEHIGHLIGHT: {
        const int before[] {m_braces[0], m_braces[1]};
        m_braces[0] = first < 0 ? -1 : Character(first);
        m_braces[1] = static_cast<int>(lParam) < 0 ? -1 : Character(lParam);
        if (!std::equal(before, before + 2, m_braces))
            Repaint();
        return 0;
    }
    default: return {};
    }
}
}
