/*
 * Breaks the document's text into lines when a question needs them. Changed drops the lines that
 * began in the removed text, shifts the later ones and widens m_dirty; the next question goes
 * through All() to Arrange, which refills lines until one begins where an old one did, and moves
 * those below. Fill breaks a line and Measure gives its height, with 0 for a folded one; the rest
 * maps between positions, lines and pixels. The lines and measures are caches that even const
 * methods change.
 */
#include "controls/rich/Layout.h"

#include <algorithm>

namespace rich {

void Layout::SetWidth(int width, bool wraps)
{
    width = std::max(1, width);
    if (width == m_width && wraps == m_wraps)
        return;
    if (wraps || m_wraps) { // else only the sides move that text is aligned to
        m_lines = {};
        m_widest = 0;
    }
    m_width = width;
    m_wraps = wraps;
}

void Layout::Changed(int start, int removed, int added)
{
    const int delta = added - removed;
    // Tops stay old until Arrange. With lines at 0, 10, 20 and 30, taking out 12 to 25 drops the
    // one at 20 and moves the last to 17.
    Put(LinesUpTo(start), LinesUpTo(start + removed), {}, {delta, 0});

    const auto moved = [&](int at) { return at <= start ? at : std::max(start, at + delta); };
    const int end = start + std::max(1, added); // what now stands where text went has another place
    const bool isClean = m_dirty.start > m_dirty.end;
    m_dirty = isClean ? TextRange {start, end}
                      : TextRange {std::min(start, m_dirty.start), std::max(end, moved(m_dirty.end))};
}

void Layout::Put(int first, int end, std::span<const Line> lines, LineList::Way way) const
{
    // Must be asked before Replace takes these lines away.
    const int gone = Widest(first, end);
    m_lines.Replace(first, end, lines, way);
    const int come = Widest(first, first + static_cast<int>(lines.size()));
    // At 300, a gone line of 200 changes nothing; if one of 300 goes and 250 comes, only
    // WidestLine's full count can tell.
    if (m_widest >= 0) // it stays known while it stays, or a wider one comes
        m_widest = come >= m_widest ? come : gone < m_widest ? m_widest : -1;
}

int Layout::Widest(int first, int end) const
{
    int widest = 0;
    for (int i = first; i < end; ++i)
        if (const Line line = m_lines[i]; line.height)
            widest = std::max(widest, line.indent + line.width);
    return widest;
}

void Layout::Arrange() const
{
    const bool isAll = !m_lines.Count();
    const TextRange dirty = isAll ? TextRange {0, m_document.Length()} : m_dirty;

    // A word may have room on the line before now; where it fills a line of its own, that is two above.
    int first = isAll ? 0 : LinesUpTo(dirty.start) - 1;
    // A paragraph's end stops the climb: a change behind it cannot alter the lines before it.
    for (int above = 2; above > 0 && first > 0 && m_document.Text()[m_lines[first].start - 1] != kParagraphEnd; --above)
        --first;
    int kept = std::min(first + 1, m_lines.Count()); // the old line that comes next
    int top = first ? m_lines[first - 1].top + m_lines[first - 1].height : 0;
    std::vector<Line> fresh;
    // Runs at least once, so even an empty document has a line, and a paragraph end at the very
    // end is followed by an empty one.
    for (int start = isAll ? 0 : m_lines[first].start; start >= 0;) {
        Line line {start, top};
        start = Fill(line);
        top += line.height;
        fresh.push_back(line);
        while (kept < m_lines.Count() && (start < 0 || m_lines[kept].start < start))
            ++kept;
        // From here on the text is as before and lines begin alike, so the old ones still hold.
        if (start >= dirty.end && kept < m_lines.Count() && m_lines[kept].start == start)
            break;
    }
    // Kept lines still have their old tops: if the fresh ones take 16 pixels more in all, those
    // below move down 16.
    const int below = kept < m_lines.Count() ? top - m_lines[kept].top : 0;
    Put(first, kept, fresh, {0, below}); // without the memory all stays dirty
    m_dirty = kClean;
}

// --- one line ---

// Marks that close something stand with it.
static bool isClosing(char16_t c)
{
    static const std::u16string marks = Characters("!%),.:;?]}、。，；：？！…—～·’”）〕〉》」』〗】］｝％‰℃");
    return marks.find(c) != std::u16string::npos;
}

bool Layout::MayBreakBefore(int position) const
{
    const char16_t before = m_document.Text()[position - 1], c = m_document.Text()[position];
    if (before == u' ' || before == u'\t')
        return c != u' ';
    return (IsWide(before) || IsWide(c)) && c != u' ' && !isClosing(c);
}

int Layout::Indent(int paragraph, bool isFirstLine) const
{
    const ParagraphFormat& format = *m_document.Paragraphs()[paragraph].format;
    constexpr int kBulletRoom = 240; // at least
    const int offset = format.hasBullet ? std::max(kBulletRoom, format.offset) : isFirstLine ? 0 : format.offset;
    return std::max(0, Pixels(format.startIndent + offset));
}

int Layout::Fill(Line& line) const
{
    const GapList<char16_t>& text = m_document.Text();
    const int paragraph = m_document.ParagraphAt(line.start);
    line.indent = Indent(paragraph, line.start == m_document.Paragraphs()[paragraph].start);
    // inked ends behind the last character that is no space, reached behind the last one of all.
    // widthThere is inked at lastBreak, so spaces before the break do not count.
    int next = -1, lastBreak = -1, widthThere = line.indent, inked = line.indent, reached = line.indent;
    const std::span<const Run> runs = std::span(m_document.Runs()).subspan(m_document.RunAt(line.start));
    Walk(runs, {line.start, m_document.Length()}, line.indent, [&](int at, const Run&, int, int right) {
        const char16_t c = text[at];
        if (c == kParagraphEnd) {
            next = at + 1;
            return false;
        }
        if (m_wraps && at > line.start && MayBreakBefore(at)) {
            lastBreak = at;
            widthThere = inked;
        }
        // At 10 pixels a letter and a width of 100, the d of "hello world" would end at 110: the
        // next line begins at 6, and this one is 50 wide. Spaces may stand out, and a line's first
        // character stays however wide, so each line moves on.
        if (m_wraps && right > m_width && c != u' ' && at > line.start) {
            next = lastBreak > 0 ? lastBreak : at; // a word wider than the line breaks where it must
            inked = reached = lastBreak > 0 ? widthThere : inked;
            return false;
        }
        reached = right;
        if (c != u' ')
            inked = right;
        return true;
    });
    // Spaces count as far as the edge: with no indent, letters to 90 and spaces to 130 give 100 in
    // a width of 100.
    line.width = (m_wraps ? std::max(inked, std::min(reached, m_width)) : reached) - line.indent;
    Measure(line, next < 0 ? m_document.Length() : next);
    return next;
}

// As high as its highest letters; an empty line as what goes in there.
void Layout::Measure(Line& line, int end) const
{
    int above = 0, below = 0;
    const auto add = [&](const CharacterFormat* format) {
        const Letters& letters = LettersOf(format);
        above = std::max(above, letters.above);
        below = std::max(below, letters.below);
    };
    if (end > line.start && m_document.Text()[end - 1] == kParagraphEnd)
        --end;
    const std::vector<Run>& runs = m_document.Runs();
    if (end == line.start)
        add(m_document.LookAt(line.start).format);
    else
        for (size_t i = m_document.RunAt(line.start); i < runs.size() && runs[i].start < end; ++i)
            add(runs[i].format);

    const int paragraph = m_document.ParagraphAt(line.start),
              wanted = m_document.Paragraphs()[paragraph].format->lineHeight;
    // At least 1, as 0 is the sign of a folded line.
    line.height = std::max(1, wanted < 0 ? Pixels(-wanted) : std::max(Pixels(wanted), above + below));
    // Spare room goes half above and half below: letters of 12 and 3 in a height of 21 have their
    // base at 15.
    line.base = above + (line.height - above - below) / 2;
    if (m_overlay && m_overlay->Hides(paragraph))
        line.height = 0;
}

// Walk takes the first run for the first character, so this is asked for line starts; an overlay's
// lines do not wrap and start where their paragraph does.
std::span<const Run> Layout::LookAt(int position) const
{
    return m_overlay ? m_overlay->LookOf(m_document.ParagraphAt(position))
                     : std::span(m_document.Runs()).subspan(m_document.RunAt(position));
}

const Letters& Layout::LettersOf(const CharacterFormat* format) const
{
    constexpr int kHuge = 100;
    // An entry without a typeface is new. References into the map hold while others are added.
    Letters& letters = m_letters[format];
    if (letters.typeface)
        return letters;
    LOGFONT font = format->Font();
    letters.typeface = &gdi::Typeface::For(font, font.lfHeight, 0);
    letters.above = letters.typeface->metrics.ascent;
    letters.below = letters.typeface->metrics.descent;
    if (letters.typeface->style.height > kHuge) {
        letters.height = letters.typeface->style.height;
        letters.typeface = &gdi::Typeface::For(font, -kHuge, 0);
    }
    return letters;
}

int Layout::TabBehind(int x, const ParagraphFormat& paragraph) const
{
    constexpr int kEvery = 720; // where the paragraph has none of its own
    for (int i = 0; i < paragraph.tabs; ++i)
        if (const int stop = Pixels(paragraph.tabStops[i]); stop > x)
            return stop;
    // At 96 dots per inch, an x of 50 is 750 twips, so the next stop is at 1440 twips or 96
    // pixels.
    return Pixels((Twips(x) / kEvery + 1) * kEvery);
}

// --- asking ---

TextRange Layout::TextOf(int line) const
{
    const int start = All()[line].start, next = line + 1 < Lines() ? All()[line + 1].start : m_document.Length();
    const bool ends = line + 1 < Lines() && m_document.Text()[next - 1] == kParagraphEnd;
    return {start, next - ends};
}

int Layout::LineAt(int position) const
{
    All();
    return LinesUpTo(position) - 1;
}

int Layout::LineAtY(int y) const
{
    const int line = std::max(0, CountWhile(Lines(), [&](int i) { return m_lines[i].top <= y; }) - 1);
    return All()[line].height ? line : std::max(0, PreviousShown(line)); // the last ones are folded away
}

// Lines that are folded away begin where the next one does that shows.
int Layout::NextShown(int line) const
{
    if (++line == Lines() || All()[line].height)
        return line;
    // The last line with this top is the one that shows; when the rest is folded, LineAtY answers
    // with one above.
    const int next = LineAtY(All()[line].top);
    return next > line ? next : Lines();
}

int Layout::PreviousShown(int line) const
{
    if (--line < 0 || All()[line].height)
        return line;
    return CountWhile(line, [this, top = m_lines[line].top](int i) { return m_lines[i].top < top; }) - 1;
}

int Layout::Height() const
{
    const Line last = All()[Lines() - 1];
    return last.top + last.height;
}

int Layout::WidestLine() const
{
    // Comes first, because arranging may change m_widest.
    const int lines = Lines();
    if (m_widest < 0)
        m_widest = Widest(0, lines);
    return m_widest;
}

int Layout::Left(int line) const
{
    const Line& l = All()[line];
    const int free = std::max(0, m_width - l.indent - l.width);
    switch (m_document.Paragraphs()[m_document.ParagraphAt(l.start)].format->alignment) {
    case PFA_RIGHT: return l.indent + free;
    case PFA_CENTER: return l.indent + free / 2;
    default: return l.indent;
    }
}

int Layout::X(int line, int position) const
{
    int x = Left(line);
    const int start = All()[line].start;
    if (start < position)
        Walk(LookAt(start), {start, position}, x, [&](int, const Run&, int, int right) { return x = right, true; });
    return x;
}

int Layout::PositionAt(int line, int x) const
{
    int position = TextOf(line).end;
    EachCharacter(line, [&](int at, const Run&, int left, int right) {
        // For a character from 10 to 20, an x of 14 gives the edge before it, and 15 goes on.
        if (x >= (left + right + 1) / 2)
            return true;
        position = at;
        return false;
    });
    return position;
}

int Layout::CharacterAt(int line, int x) const
{
    int position = -1;
    EachCharacter(line, [&](int at, const Run&, int left, int right) {
        if (x >= left && x < right)
            position = at;
        // A right edge belongs to the next character; an x left of the text ends the search with
        // -1.
        return x >= right;
    });
    return position;
}
}
