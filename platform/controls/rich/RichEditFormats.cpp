// The formats of the rich text window's characters and paragraphs, as the program sets and reads them.
#include "controls/rich/RichEdit.h"

namespace rich {

RichEdit::Answer RichEdit::OnFormat(UINT message, WPARAM wParam, LPARAM lParam)
{
    // The record's first field is its size. Longer, newer records pass and are read as the shorter
    // one they begin with; null or a shorter one is refused.
    const auto isRecord = [&](size_t size) { return lParam && *reinterpret_cast<const UINT*>(lParam) >= size; };
    switch (message) {
    case EM_SETCHARFORMAT:
        if (!isRecord(sizeof(CHARFORMAT)))
            return FALSE;
        FormatCharacters(static_cast<UINT>(wParam), *reinterpret_cast<const CHARFORMAT*>(lParam));
        return TRUE;
    case EM_GETCHARFORMAT:
        // Any value but SCF_DEFAULT asks about the selection.
        return isRecord(sizeof(CHARFORMAT)) ? Describe(*reinterpret_cast<CHARFORMAT*>(lParam), wParam != SCF_DEFAULT)
                                            : 0;
    case EM_SETPARAFORMAT:
        if (!isRecord(sizeof(PARAFORMAT)))
            return FALSE;
        FormatParagraphs(*reinterpret_cast<const PARAFORMAT*>(lParam));
        return TRUE;
    case EM_GETPARAFORMAT: return isRecord(sizeof(PARAFORMAT)) ? Describe(*reinterpret_cast<PARAFORMAT*>(lParam)) : 0;
    default: return {};
    }
}

Run RichEdit::LookOfNext() const
{
    const TextRange selection = Selection();
    // A look chosen at the caret comes first. Replace, Restore, SetWholeText and a Select that
    // changes the selection drop it, so it doesn't follow the caret elsewhere.
    if (m_look)
        return *m_look;
    if (selection.IsEmpty())
        return m_document.LookAt(selection.start);
    // What takes the place of text looks as that began, but is neither its link nor protected.
    Run look = m_document.Runs()[m_document.RunAt(selection.start)];
    CharacterFormat plain = *look.format;
    plain.isProtected = false;
    return {selection.start, Shared(plain), {}};
}

void RichEdit::FormatCharacters(UINT which, const CHARFORMAT& record)
{
    // An empty document has no characters to select, so any request goes to its one look. That is
    // why SCF_DEFAULT returns early just when there is text: in an empty document the text typed
    // next must show the new default.
    const bool isWhole = which & SCF_ALL || m_document.Length() == 0;
    if (which == SCF_DEFAULT)
        Apply(record, m_default);
    if (which == SCF_DEFAULT && m_document.Length())
        return;

    const TextRange range = isWhole ? TextRange {0, m_document.Length()} : Selection();
    const bool linked = record.dwEffects & CFE_LINK && !range.IsEmpty();
    // One Link for the whole range, shared by its runs, so that they belong together as one link.
    // It stays null when the record clears CFE_LINK, and change then removes the runs' links;
    // without CFM_LINK in the mask they are left as they are.
    const auto link = record.dwMask & CFM_LINK && linked ? std::make_shared<const Link>() : nullptr;
    const auto change = [&](Run& run) {
        CharacterFormat format = *run.format;
        Apply(record, format);
        run.format = Shared(format);
        if (record.dwMask & CFM_LINK)
            run.link = link;
    };
    if (range.IsEmpty() && !isWhole) { // for what is inserted here next
        m_look = LookOfNext();
        change(*m_look);
        return;
    }
    if (m_look && isWhole)
        change(*m_look);
    // Noted before the runs change, as undo needs their old formats. The length is the same before
    // and after, since no character is added or removed.
    if (!range.IsEmpty())
        m_history.Note(m_document, Selection(), range, range.Length(), false);
    m_document.FormatRuns(range, change);
    // The same length twice, yet the lines must be measured again: a new font or size changes
    // widths and heights. Changed() is not called, as the text is the same, so no EN_CHANGE is
    // sent from here.
    m_layout.Changed(range.start, range.Length(), range.Length());
    m_modified = true;
    Arrange();
    Repaint();
}

void RichEdit::FormatParagraphs(const PARAFORMAT& record)
{
    const TextRange which = m_document.ParagraphsOf(Selection());
    // Paragraph formats hold for whole paragraphs, so the range grows from the selection to their
    // borders. which.end is one past the last: a caret in paragraph 2 gives 2 to 3, and 3 - 1 is
    // the paragraph whose end counts.
    const TextRange range {m_document.Paragraphs()[which.start].start, m_document.TextOfParagraph(which.end - 1).end};
    m_history.Note(m_document, Selection(), range, range.Length(), false);
    m_document.FormatParagraphs(Selection(), [&](ParagraphFormat& format) { Apply(record, format); });
    m_layout.Changed(range.start, range.Length(), range.Length());
    m_modified = true;
    Arrange();
    Repaint();
}

// The window's font is that of all its text, the next included.
void RichEdit::SetFont(const CharacterFormat& font)
{
    // Takes over the whole new font, then puts back colour and protection, which a window font
    // doesn't have. Links live in the run and not in its format, so they stay as well.
    const auto change = [&](CharacterFormat format) {
        const CharacterFormat old = std::exchange(format, font);
        format.colour = old.colour;
        format.hasColour = old.hasColour;
        format.isProtected = old.isProtected;
        return format;
    };
    m_default = change(m_default);
    if (m_look)
        m_look->format = Shared(change(*m_look->format));
    const TextRange all {0, m_document.Length()};
    m_document.FormatRuns(all, [&](Run& run) { run.format = Shared(change(*run.format)); });
    m_layout.Changed(0, all.end, all.end);
    m_history.Clear(); // its pieces have the old font
    Arrange();
    Repaint();
}

DWORD RichEdit::Describe(CHARFORMAT& record, bool isSelection) const
{
    // The summary works on the caller's record, so the mask is read after the last Add.
    CharacterSummary summary(record);
    const TextRange selection = Selection();
    if (!isSelection) {
        summary.Add(m_default, false);
    } else if (selection.IsEmpty()) {
        const Run look = LookOfNext();
        summary.Add(*look.format, look.link != nullptr);
    } else {
        const std::vector<Run>& runs = m_document.Runs();
        // Runs are in order of their start. With runs at 0, 5 and 9 and 6 to 9 selected, this
        // begins with the one at 5 and stops before the one at 9.
        for (size_t i = m_document.RunAt(selection.start); i < runs.size() && runs[i].start < selection.end; ++i)
            summary.Add(*runs[i].format, runs[i].link != nullptr);
    }
    return record.dwMask;
}

DWORD RichEdit::Describe(PARAFORMAT& record) const
{
    ParagraphSummary summary(record);
    const TextRange which = m_document.ParagraphsOf(Selection());
    for (int i = which.start; i < which.end; ++i)
        summary.Add(*m_document.Paragraphs()[i].format);
    return record.dwMask;
}
}
