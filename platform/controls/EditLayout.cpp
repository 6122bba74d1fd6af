/*
 * Splits text into lines and converts between byte positions and pixels. Arrange must run before
 * the other methods and again after a change of text, font or width: it keeps a pointer to the
 * text, records where each line starts and discards old measurements. Measure gives the x at each
 * byte edge, EdgesOf keeps the result for one line at a time, and X, PositionAt and Indent work
 * from it. The text object has to outlive its use here.
 */
#include "controls/EditLayout.h"

#include "controls/Control.h"

#include <algorithm>

namespace controls {

constexpr int kTabWidth = 8; // in average characters

namespace {
class FontContext
{
public:
    explicit FontContext(HFONT font) : m_dc(CreateCompatibleDC(nullptr)), m_font(m_dc, font) {}
    ~FontContext() { DeleteDC(m_dc); }
    operator HDC() const { return m_dc; }

private:
    HDC m_dc;
    Selected m_font;
};
}

void EditLayout::Arrange(const EditText& text, const EditManner& manner)
{
    m_text = &text;
    m_manner = manner;
    // The edges at hand belong to the previous text or font.
    m_measuredLine = -1;

    const FontContext dc(manner.font);
    TEXTMETRIC metrics {};
    GetTextMetrics(dc, &metrics);
    // At least 1, because callers divide by the line height, and Measure divides by a tab width
    // made from the average width.
    m_lineHeight = std::max(1, metrics.tmHeight);
    m_averageWidth = std::max(1, metrics.tmAveCharWidth);

    m_starts = {0};
    m_widest = 0;
    if (!manner.multiline)
        return;
    // "ab\r\ncd" gives the starts 0 and 4. Text that ends in a break gets an empty last line,
    // where the caret can stand.
    for (int start = 0;;) {
        const size_t found = text.String().find("\r\n", start);
        const bool isLast = found == std::string::npos;
        const int end = isLast ? text.Length() : static_cast<int>(found);
        if (manner.wraps) {
            for (int next = WrapAt(dc, {start, end}); next < end; next = WrapAt(dc, {next, end}))
                m_starts.push_back(next);
        } else {
            m_widest = std::max(m_widest, Measure(dc, {start, end}).back());
        }
        if (isLast)
            return;
        start = end + 2;
        m_starts.push_back(start);
    }
}

// Where the line that begins at rest.start ends: behind a blank or beside a double-byte character; blanks may
// stand out at the right.
int EditLayout::WrapAt(HDC dc, TextRange rest) const
{
    // Measures no more than a line can hold, so a long paragraph costs as much as its length.
    const int most = std::max(m_manner.width, m_averageWidth) + 2;
    const TextRange candidate {rest.start, std::min(rest.end, m_text->Boundary(rest.start + most, rest.start))};
    const Edges edges = Measure(dc, candidate);
    const std::string& text = m_text->String();

    int fits = rest.start, lastBreak = rest.start;
    for (int next; fits < candidate.end; fits = next) {
        next = m_text->Next(fits);
        if (edges[next - rest.start] > m_manner.width)
            break;
        // A break is allowed behind a blank, behind a double-byte character and in front of one.
        if (text[fits] == ' ' || text[fits] == '\t' || next - fits == 2 || m_text->Next(next) - next == 2)
            lastBreak = next;
    }
    if (fits == rest.end)
        return fits;
    // Blanks that no longer fit stay on this line: where only "ab" of "ab cd" fits, the next line
    // starts at c.
    while (fits < rest.end && text[fits] == ' ')
        lastBreak = ++fits;
    if (lastBreak > rest.start)
        return lastBreak;
    // At least one character is taken even if the area is narrower than that, or the loop in
    // Arrange would never advance.
    return std::max(fits, m_text->Next(rest.start)); // a word wider than the line
}

TextRange EditLayout::Line(int line) const
{
    const int start = m_starts[line];
    if (line + 1 == Lines())
        return {start, m_text->Length()};
    const int next = m_starts[line + 1];
    const bool isBroken = next - start >= 2 && m_text->String().compare(next - 2, 2, "\r\n") == 0;
    return {start, isBroken ? next - 2 : next};
}

int EditLayout::LineAt(int position) const
{
    return static_cast<int>(std::upper_bound(m_starts.begin(), m_starts.end(), position) - m_starts.begin()) - 1;
}

std::string EditLayout::Shown(TextRange range) const
{
    if (!m_manner.mask)
        return m_text->Part(range);
    std::string masked;
    for (int at = range.start; at < range.end; at = m_text->Next(at))
        masked += m_manner.mask;
    return masked;
}

EditLayout::Edges EditLayout::Measure(HDC dc, TextRange range) const
{
    Edges edges(range.Length() + 1);
    if (m_manner.mask) {
        SIZE one {};
        GetTextExtentPoint32(dc, &m_manner.mask, 1, &one);
        for (int at = range.start, x = 0; at < range.end;) {
            const int next = m_text->Next(at);
            // Both bytes of a double-byte character get the x behind it. With a mask 6 wide, a
            // single and a double byte give 0, 6, 12, 12.
            std::fill(edges.begin() + (at - range.start) + 1, edges.begin() + (next - range.start) + 1, x += one.cx);
            at = next;
        }
        return edges;
    }

    const int tab = kTabWidth * m_averageWidth;
    const std::string_view text = std::string_view(m_text->String()).substr(range.start, range.Length());
    for (int from = 0; from < range.Length();) {
        const int to = static_cast<int>(std::min(text.size(), text.find('\t', from)));
        if (to > from) {
            SIZE size {};
            // Widths are counted from the start of the piece, so the loop below adds the x where
            // the piece begins.
            GetTextExtentExPoint(dc, text.data() + from, to - from, 0, nullptr, edges.data() + from + 1, &size);
            for (int i = from + 1; i <= to; ++i)
                edges[i] += edges[from];
        }
        if (to < range.Length())
            edges[to + 1] = (edges[to] / tab + 1) * tab;
        from = to + 1;
    }
    return edges;
}

// The reference holds only until another line is asked for or Arrange runs.
const EditLayout::Edges& EditLayout::EdgesOf(int line) const
{
    if (line != m_measuredLine) {
        m_edges = Measure(FontContext(m_manner.font), Line(line));
        m_measuredLine = line;
    }
    return m_edges;
}

int EditLayout::Indent(int line) const
{
    if (m_manner.alignment == ES_LEFT)
        return 0;
    // Text wider than the area gets no indent. A line of 40 in a width of 100 is moved by 60 at
    // the right, by 30 in the centre.
    const int free = std::max(0, m_manner.width - EdgesOf(line).back());
    return m_manner.alignment == ES_RIGHT ? free : free / 2;
}

int EditLayout::X(int line, int position) const
{
    const TextRange range = Line(line);
    // The clamp puts a position inside the break at the line's visible end.
    return Indent(line) + EdgesOf(line)[std::clamp(position, range.start, range.end) - range.start];
}

int EditLayout::PositionAt(int line, int x) const
{
    const TextRange range = Line(line);
    const Edges& edges = EdgesOf(line);
    x -= Indent(line);
    int at = range.start;
    while (at < range.end) {
        const int next = std::min(m_text->Next(at), range.end);
        // The middle of a character decides: between edges 10 and 16, an x of 12 stays before it
        // and 13 goes behind.
        if (x < (edges[at - range.start] + edges[next - range.start] + 1) / 2)
            break;
        at = next;
    }
    return at;
}

void EditLayout::Draw(HDC dc, int x, int y, int line, TextRange range) const
{
    // Cut only at the end, so offsets into it are still positions in the whole text, as X expects.
    const std::string_view text = std::string_view(m_text->String()).substr(0, range.end);
    for (int at = range.start; at < range.end;) {
        const size_t found = m_manner.mask ? std::string::npos : text.find('\t', at);
        const int end = static_cast<int>(std::min(text.size(), found));
        const std::string part = Shown({at, end});
        // Each piece between tabs is placed by X, so drawing agrees with measuring; the tabs
        // themselves are not drawn.
        TextOut(dc, x + X(line, at), y, part.data(), static_cast<int>(part.size()));
        at = end + 1;
    }
}
}
