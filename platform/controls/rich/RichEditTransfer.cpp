// Text that leaves the rich text window and comes into it: through a program's callback, and by the clipboard.
#include "controls/ClipboardText.h"
#include "controls/rich/RichEdit.h"
#include "controls/rich/Rtf.h"

#include <algorithm>

namespace rich {

// The most that one call of a program's callback is asked to read or write, in bytes.
constexpr LONG kPieceSize = 1 << 16;
constexpr DWORD kNotReadable = 13;

// Programs that register the same name get the same number, which is how they exchange this
// format.
static UINT rtfFormat()
{
    static const UINT format = RegisterClipboardFormat("Rich Text Format");
    return format;
}

RichEdit::Answer RichEdit::OnTransfer(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case EM_STREAMIN: return StreamIn(static_cast<UINT>(wParam), *reinterpret_cast<EDITSTREAM*>(lParam));
    case EM_STREAMOUT: return StreamOut(static_cast<UINT>(wParam), *reinterpret_cast<EDITSTREAM*>(lParam));
    case WM_COPY: Copy(); return 0;
    case WM_CUT:
        // Asked before Copy, so a cut that is refused leaves the clipboard as it was.
        if (Selection().IsEmpty() || !MayChange(Selection()))
            return 0;
        Copy();
        if (Lives())
            Erase(Selection(), Undo::Step);
        return 0;
    case WM_PASTE: Paste(); return 0;
    default: return {};
    }
}

// --- streams ---

// The text is read whole before the old one goes: a stream that fails changes nothing.
int RichEdit::StreamIn(UINT kind, EDITSTREAM& stream)
{
    int total = 0;
    stream.dwError = 0;
    // Serves both the RTF reader and the plain loop. An error or a destroyed window looks like the
    // end of the text to them, so both must be checked again before anything is inserted.
    const ByteSource source = [&](char* buffer, size_t size) -> size_t {
        if (!Lives())
            return 0;
        LONG done = 0;
        const LONG room = static_cast<LONG>(std::min<size_t>(size, kPieceSize));
        stream.dwError = stream.pfnCallback(stream.dwCookie, reinterpret_cast<BYTE*>(buffer), room, &done);
        // The callback's own count is held to the room it was given, or bytes behind the buffer
        // would be taken for text.
        done = stream.dwError ? 0 : std::clamp(done, 0, room);
        total += done;
        return done;
    };
    const bool isPart = kind & SFF_SELECTION;
    std::optional<Piece> piece;
    if (kind & SF_RTF) {
        piece = ReadRtf(source, isPart ? Extent::Part : Extent::Whole);
    } else {
        std::string text;
        std::vector<char> buffer(kPieceSize);
        while (const size_t more = source(buffer.data(), buffer.size()))
            text.append(buffer.data(), more);
        // Plain text ends at its first zero byte.
        if (Lives())
            piece = TextPiece(text.c_str());
    }
    // An error of the callback's own is kept; this one is for bytes that are no readable RTF.
    if (!piece && !stream.dwError)
        stream.dwError = kNotReadable;
    if (!Lives() || stream.dwError)
        return 0;
    InsertFormatted(*piece, isPart ? Selection() : TextRange {0, m_document.Length()}, isPart);
    return total;
}

// Text that others formatted goes in. Where it ends inside a paragraph, the rest of that keeps its format.
void RichEdit::InsertFormatted(Piece piece, TextRange range, bool isPart)
{
    // A single line has no formats of its own, so only the characters are taken over.
    if (!m_isMultiline)
        piece = TextPiece(Bytes(piece.text));
    if (!isPart) {
        // The undo steps belong to the text that is replaced here, and would not fit the new one.
        m_history.Clear();
        m_look.reset();
        Put(range, piece);
        m_anchor = m_caret = 0;
        m_scrolled = {};
        m_modified = false;
        if (Changed())
            TellSelection();
        return;
    }
    if (!piece.paragraphs.empty()) {
        // Copies, taken while the old paragraphs still stand.
        const Paragraph first = m_document.Paragraphs()[m_document.ParagraphAt(range.start)],
                        last = m_document.Paragraphs()[m_document.ParagraphAt(range.end)];
        // If "X", a paragraph's end and "Y" go between "abc" and "def", "abcX" and "Ydef" both
        // keep the old paragraph's format. Only when the text fills the last paragraph to its end
        // does its own last format count.
        const bool fillsLast = range.end == m_document.Length() && !piece.text.ends_with(kParagraphEnd);
        if (piece.paragraphs.size() == 1 || !fillsLast)
            piece.paragraphs.back() = last.format;
        // Comes after the last one, so a piece of a single paragraph takes the format of the
        // paragraph in which the range starts.
        if (first.start < range.start || piece.paragraphs.size() == 1)
            piece.paragraphs.front() = first.format;
    }
    Replace(range, piece, Undo::Step);
}

int RichEdit::StreamOut(UINT kind, EDITSTREAM& stream) const
{
    const bool isPart = kind & SFF_SELECTION;
    const TextRange range = isPart ? Selection() : TextRange {0, m_document.Length()};
    std::string text = kind & SF_RTF ? WriteRtf(m_document.Copy(range), isPart ? Extent::Part : Extent::Whole)
                                     : m_document.Bytes(range);
    stream.dwError = 0;
    size_t sent = 0;
    // What the callback did not take is offered again: 100000 bytes go as 65536 and 34464 if it
    // takes all. One that takes nothing ends the loop, and the text left over becomes an error.
    while (sent < text.size() && !stream.dwError) {
        LONG done = 0;
        const LONG size = static_cast<LONG>(std::min<size_t>(text.size() - sent, kPieceSize));
        stream.dwError = stream.pfnCallback(stream.dwCookie, reinterpret_cast<BYTE*>(text.data() + sent), size, &done);
        if (done <= 0)
            break;
        sent += std::min(done, size);
    }
    if (sent < text.size() && !stream.dwError)
        stream.dwError = kNotReadable;
    return static_cast<int>(sent);
}

// --- the clipboard ---

void RichEdit::Copy() const
{
    const TextRange selection = Selection();
    if (selection.IsEmpty())
        return;
    std::vector<std::pair<UINT, std::string>> formats;
    if (m_hasFormats)
        formats.emplace_back(rtfFormat(), WriteRtf(m_document.Copy(selection), Extent::Part));
    formats.emplace_back(CF_TEXT, m_document.Bytes(selection));
    controls::PutOnClipboard(m_window, formats);
}

void RichEdit::Paste()
{
    if (!MayChange(Selection()) || !OpenClipboard(m_window))
        return;
    // Both forms are fetched in one opening. The owner may have to render them first, and messages
    // run meanwhile, so the window is checked afterwards, but only once the clipboard is closed
    // for others to use.
    const std::string rtf = m_hasFormats ? controls::TextOnClipboard(rtfFormat()) : "",
                      text = controls::TextOnClipboard(CF_TEXT);
    CloseClipboard();
    if (!Lives())
        return;

    std::optional<Piece> piece;
    if (!rtf.empty()) {
        size_t read = 0;
        const ByteSource source = [&](char* buffer, size_t size) {
            size = rtf.copy(buffer, size, read);
            read += size;
            return size;
        };
        piece = ReadRtf(source, Extent::Part);
    }
    // Reached without RTF on the clipboard and also when it could not be read.
    if (!piece)
        piece = TextPiece(text);
    if (piece->text.empty())
        return;
    // The selection will be replaced and does not count: with a limit of 100, a text of 90 and 20
    // selected, 30 may come in. More than fits is refused whole, not cut.
    const int length = m_document.Length() - Selection().Length();
    if (piece->Length() > m_limit - length) {
        MessageBeep(0);
        Command(EN_MAXTEXT);
        return;
    }
    for (Run& run : piece->runs) { // what a person brings is that person's
        // A format may be shared with other runs, so a changed copy takes its place.
        CharacterFormat free = *run.format;
        free.isProtected = false;
        run.format = Shared(free);
    }
    InsertFormatted(std::move(*piece), Selection(), true);
}
}
