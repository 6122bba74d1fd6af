/*
 * Converts positions between characters and bytes, and carries the marks of lines through changes
 * of the text. Starts leave line ends out, so both conversions add lineEnd once for each line
 * before. A change takes two steps: Find works out the new lines from the old text, and Keep puts
 * them in. Conversions need a table and a document that are in step.
 */
#include "controls/editor/LineTable.h"

namespace editor {

static int widthOf(char16_t c) { return c == rich::kParagraphEnd ? 0 : rich::IsWide(c) ? 2 : 1; }

LineTable::LineTable()
{
    const Line first {0, 0};
    m_lines.Replace(0, 0, {&first, 1});
}

// A line end that stays keeps its line, one that comes begins a new one, and one that goes leaves the marks to the line
// before.
LineTable::Change LineTable::Find(const rich::Document& document, rich::Replacements all)
{
    const int first = document.ParagraphAt(all.front().range.start),
              end = document.ParagraphAt(all.back().range.end) + 1;
    std::vector<Line> lines {m_lines[first]};
    int next = first + 1; // of the lines as they were
    int shift = 0;        // of the bytes from there on
    const auto keepUpTo = [&](int line) {
        for (; next < line; ++next)
            lines.push_back({m_lines[next].start + shift, m_lines[next].marks});
    };
    // This walk only goes forward, so the replacements must come in the order of the text.
    int counted = document.Paragraphs()[first].start, bytes = lines[0].start; // of the text as it was
    const auto byteOf = [&](int character) {
        for (; counted < character; ++counted)
            bytes += widthOf(document.Text()[counted]);
        return bytes;
    };

    for (const auto& [range, by] : all) {
        keepUpTo(document.ParagraphAt(range.start) + 1);
        int at = byteOf(range.start) + shift;
        // Whole lines put in at the very start of a line push its text down. The swap below lets
        // the marks go with that text instead of staying with the new line.
        const bool movesDown = range.IsEmpty() && at == lines.back().start && by.text.ends_with(rich::kParagraphEnd);
        for (const int behind = document.ParagraphAt(range.end) + 1; next < behind; ++next)
            lines.back().marks |= m_lines[next].marks;
        const size_t begun = lines.size() - 1;
        for (const char16_t c : by.text) {
            at += widthOf(c);
            if (c == rich::kParagraphEnd)
                lines.push_back({at, 0});
        }
        if (movesDown)
            std::swap(lines[begun].marks, lines.back().marks);
        // If the first change puts 5 narrow characters for 3 at byte 10, at is 15 and the old end
        // 13, so what follows moves by 2.
        shift = at - byteOf(range.end);
    }
    m_lines.Reserve(static_cast<int>(lines.size())); // so that keeping them cannot fail
    return {first, end, std::move(lines), shift};
}

void LineTable::Keep(const Change& change) { m_lines.Replace(change.first, change.end, change.lines, {change.bytes}); }

void LineTable::ForgetMarks()
{
    for (int line = 0; line < Count(); ++line)
        SetMarks(line, 0);
}

int LineTable::ByteAt(const rich::Document& document, int character, int lineEnd) const
{
    const int line = document.ParagraphAt(character);
    int byte = m_lines[line].start + line * lineEnd;
    for (int at = document.Paragraphs()[line].start; at < character; ++at)
        byte += widthOf(document.Text()[at]);
    return byte;
}

int LineTable::CharacterAt(const rich::Document& document, int byte, int lineEnd) const
{
    const auto beginsThere = [&](int line) { return m_lines[line].start + line * lineEnd <= byte; }; // or before
    // A negative byte fits no line and falls to the first.
    const int line = std::max(0, rich::CountWhile(Count(), beginsThere) - 1);
    int at = document.Paragraphs()[line].start;
    for (int left = byte - m_lines[line].start - line * lineEnd; at < document.Length(); ++at) {
        const char16_t c = document.Text()[at];
        left -= widthOf(c);
        // The second byte of a wide character still gives that character, as left goes from 1 to
        // -1. A byte within a line end gives the end of that line.
        if (left < 0 || c == rich::kParagraphEnd)
            break;
    }
    return at;
}
}
