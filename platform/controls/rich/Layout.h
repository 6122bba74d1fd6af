// A document's lines, as wide as they may be. They are laid out when somebody asks, and after a change only those
// that it touched; what stands below merely moves.
//
// x and y count from the text's corner, before any scrolling.
#pragma once

#include "controls/rich/Document.h"
#include "gdi/Typeface.h"

#include <climits>
#include <unordered_map>

namespace rich {

struct Line
{
    int start; // of its text
    int top, height;
    int base;   // of its letters, below the top
    int indent; // where the text begins when it is at the left
    int width;  // of the text; blanks that stand out at the right do not count
};

// What a line needs to know of a font. Huge letters are measured by smaller ones: only those that show are made.
struct Letters
{
    gdi::Typeface* typeface = nullptr;
    int above = 0, below = 0; // the base line
    int height = 0;           // of the letters, where the typeface is smaller

    int WidthOf(char16_t c) const
    {
        const int width = typeface->Of(c).advance;
        return height ? MulDiv(width, height, typeface->style.height) : width;
    }
};

// What a window shows otherwise than the document has it: words in colour, lines that are folded away. Lines must not
// wrap then; they are measured as the document says.
class Overlay
{
public:
    virtual std::span<const Run> LookOf(int paragraph) const = 0; // good until the next one is asked for
    virtual bool Hides(int paragraph) const = 0;

protected:
    ~Overlay() = default;
};

class Layout
{
public:
    explicit Layout(const Document& document, const Overlay* overlay = nullptr)
        : m_document(document), m_overlay(overlay)
    {
    }

    void SetWidth(int width, bool wraps);
    void Changed(int start, int removed, int added); // in the document; formats: as much added as removed

    int Lines() const { return All().Count(); }
    Line operator[](int line) const { return All()[line]; }
    TextRange TextOf(int line) const; // without its paragraph's end
    int LineAt(int position) const;
    int LineAtY(int y) const;          // the nearest that shows
    int NextShown(int line) const;     // Lines(): there is none
    int PreviousShown(int line) const; // -1: there is none

    int Height() const;
    int WidestLine() const;   // with what stands before it
    int Left(int line) const; // where its text begins
    int X(int line, int position) const;
    int X(int position) const { return X(LineAt(position), position); }
    int PositionAt(int line, int x) const;  // the nearest edge between two characters
    int CharacterAt(int line, int x) const; // the one that is there; -1: none

    // Goes through a line's characters: visit(position, run, left, right), until it returns false.
    template <class Visit> void EachCharacter(int line, Visit visit) const
    {
        const TextRange text = TextOf(line);
        Walk(LookAt(text.start), text, Left(line), visit);
    }

private:
    using LineList = GapList<Line, &Line::start, &Line::top>;
    const LineList& All() const
    {
        if (!m_lines.Count() || m_dirty.start <= m_dirty.end)
            Arrange();
        return m_lines;
    }
    void Arrange() const;
    int LinesUpTo(int position) const
    {
        return CountWhile(m_lines.Count(), [&](int i) { return m_lines[i].start <= position; });
    }
    void Put(int first, int end, std::span<const Line>, LineList::Way) const; // in place of these
    int Widest(int first, int end) const;                                     // of those that show
    int Fill(Line&) const; // sets what follows from its start; returns where the next begins, -1: nowhere
    void Measure(Line&, int end) const;
    bool MayBreakBefore(int position) const;
    int Indent(int paragraph, bool isFirstLine) const;
    const Letters& LettersOf(const CharacterFormat*) const;
    int TabBehind(int x, const ParagraphFormat&) const;
    std::span<const Run> LookAt(int position) const; // from the run there on
    template <class Visit> void Walk(std::span<const Run>, TextRange, int x, Visit visit) const;

    const Document& m_document;
    const Overlay* const m_overlay;
    int m_width = 0;
    bool m_wraps = true;
    mutable LineList m_lines; // none: all are to be laid out
    static constexpr TextRange kClean {INT_MAX, -1};
    mutable TextRange m_dirty = kClean; // text that has changed since
    mutable int m_widest = 0;           // -1: not known now
    mutable std::unordered_map<const CharacterFormat*, Letters> m_letters;
};

template <class Visit> void Layout::Walk(std::span<const Run> runs, TextRange range, int x, Visit visit) const
{
    const GapList<char16_t>& text = m_document.Text();
    const ParagraphFormat& paragraph = *m_document.Paragraphs()[m_document.ParagraphAt(range.start)].format;
    int at = range.start;
    for (size_t i = 0; at < range.end; ++i) {
        const Letters& letters = LettersOf(runs[i].format);
        const int behind = i + 1 < runs.size() ? std::min(range.end, runs[i + 1].start) : range.end;
        for (; at < behind; ++at) {
            const char16_t c = text[at];
            const int right = c == u'\t' ? TabBehind(x, paragraph) : x + letters.WidthOf(c);
            if (!visit(at, runs[i], x, right))
                return;
            x = right;
        }
    }
}
}
