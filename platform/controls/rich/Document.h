// A text with its formats: runs of characters that look alike, and paragraphs. Nothing here knows of a window.
//
// A character is one number, whether GBK writes it as one byte or two, and so is the end of a paragraph. Positions
// count characters.
#pragma once

#include "controls/EditText.h"
#include "controls/rich/Formats.h"
#include "controls/rich/GapList.h"

#include <string_view>
#include <vector>

namespace rich {

using controls::TextRange;

constexpr char16_t kParagraphEnd = u'\r';
inline bool IsWide(char16_t c) { return c > 0xFF; } // Chinese letters and marks, and all else of two bytes

// From GBK bytes and back. Any line end in the bytes ends a paragraph; a paragraph's end is written as CR LF.
std::u16string Characters(std::string_view bytes);
std::string Bytes(std::u16string_view);

// A stretch of text that leads somewhere. Two of them side by side are two objects, and each goes where its text goes.
struct Link
{
    std::string address; // empty: the text itself
};

struct Run
{
    int start;
    const CharacterFormat* format;
    std::shared_ptr<const Link> link; // none: no link
    bool LooksAs(const Run& other) const { return format == other.format && link == other.link; }
};

struct Paragraph
{
    int start;
    const ParagraphFormat* format;
};

// A piece of text on its way: to be inserted, undone or written.
struct Piece
{
    std::u16string text;
    std::vector<Run> runs; // starts count from the piece's own
    // Of each paragraph that it is part of, so one more than it has ends. Empty: as where it goes.
    std::vector<const ParagraphFormat*> paragraphs;

    static Piece Of(std::u16string, const Run& look);
    int Length() const { return static_cast<int>(text.size()); }
    void Add(std::u16string_view, const Run& look);
};

// What goes in place of a stretch of text. Several at once stand from left to right, without a common character, and
// their ranges count in the text as it is before.
struct Replacement
{
    TextRange range;
    Piece by;
};
using Replacements = std::span<const Replacement>;

class Document
{
public:
    Document(const CharacterFormat&, const ParagraphFormat&);

    int Length() const { return m_text.Count(); }
    const GapList<char16_t>& Text() const { return m_text; }
    std::u16string Characters(TextRange) const;
    const std::string& Bytes() const; // the whole text
    std::string Bytes(TextRange range) const { return rich::Bytes(Characters(range)); }

    // Never empty; the first begins at 0.
    const std::vector<Run>& Runs() const { return m_runs; }
    int RunAt(int position) const;
    const GapList<Paragraph, &Paragraph::start>& Paragraphs() const { return m_paragraphs; }
    int ParagraphAt(int position) const;

    // How text looks that goes in here: like what stands before it, but behind a link or a protected stretch like
    // neither.
    Run LookAt(int position) const;
    bool IsProtected(TextRange) const;    // of an empty one: whether it lies inside protected text
    TextRange LinkAt(int position) const; // empty: there is none

    int NextWord(int position) const;
    int PreviousWord(int position) const;
    TextRange WordAt(int position) const; // with the blanks behind it, inside its paragraph
    TextRange TextOfParagraph(int number) const;

    Piece Copy(TextRange) const;
    void Replace(TextRange, const Piece&);
    template <class Change> void FormatRuns(TextRange range, Change change) // change(Run&)
    {
        const size_t first = SplitAt(range.start), last = range.end < Length() ? SplitAt(range.end) : m_runs.size();
        for (size_t i = first; i < last; ++i)
            change(m_runs[i]);
        Join(first, last);
    }
    // The paragraphs that the range touches; one that only begins at its end is not meant, unless the text ends there.
    TextRange ParagraphsOf(TextRange) const;                                      // by number
    template <class Change> void FormatParagraphs(TextRange range, Change change) // change(ParagraphFormat&)
    {
        const TextRange which = ParagraphsOf(range);
        for (int i = which.start; i < which.end; ++i) {
            ParagraphFormat format = *m_paragraphs[i].format;
            change(format);
            m_paragraphs.Set(i, {m_paragraphs[i].start, Shared(format)});
        }
    }

private:
    enum class Sort { Blank, Narrow, Wide }; // a word is a run of one sort
    Sort SortAt(int at) const;
    size_t SplitAt(int position);         // the number of the run that begins here from now on
    void Join(size_t first, size_t last); // runs that look alike, from the one before these to the one behind them
    std::vector<Paragraph> ParagraphsFrom(TextRange, const Piece&) const;

    GapList<char16_t> m_text;
    std::vector<Run> m_runs;
    GapList<Paragraph, &Paragraph::start> m_paragraphs;
    mutable int m_lastRun = 0, m_lastParagraph = 0; // that somebody asked for
    mutable std::string m_bytes;                    // while somebody asks for them
    mutable bool m_hasBytes = false;
};
}
