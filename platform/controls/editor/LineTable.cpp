#include "controls/editor/LineTable.h"

#include <algorithm>

namespace editor {

static int widthOf(char16_t c) { return c == rich::kParagraphEnd ? 0 : rich::IsWide(c) ? 2 : 1; }

void LineTable::Replace(const rich::Document& document, rich::TextRange range, std::u16string_view with)
{
    const int first = document.ParagraphAt(range.start), last = document.ParagraphAt(range.end);
    const int from = ByteAt(document, range.start, 0), to = ByteAt(document, range.end, 0);
    std::vector<Line> fresh;
    int at = from;
    for (const char16_t c : with) {
        at += widthOf(c);
        if (c == rich::kParagraphEnd)
            fresh.push_back({at, 0});
    }
    for (int line = first + 1; line <= last; ++line) // what is left of them goes on as the first
        m_lines[first].marks |= m_lines[line].marks;
    const bool movesDown =
        range.IsEmpty() && range.start == document.Paragraphs()[first].start && with.ends_with(rich::kParagraphEnd);
    if (movesDown)
        std::swap(m_lines[first].marks, fresh.back().marks);
    for (size_t line = last + 1; line < m_lines.size(); ++line)
        m_lines[line].start += at - to;
    const auto behind = m_lines.begin() + first + 1;
    m_lines.insert(m_lines.erase(behind, m_lines.begin() + last + 1), fresh.begin(), fresh.end());
}

void LineTable::ForgetMarks()
{
    for (Line& line : m_lines)
        line.marks = 0;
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
    int line = 0;
    for (int count = Count(); count > 1;) { // the last line that begins at the byte or before
        const int half = count / 2, middle = line + half;
        const bool isBehind = m_lines[middle].start + middle * lineEnd > byte;
        line = isBehind ? line : middle;
        count = isBehind ? half : count - half;
    }
    int at = document.Paragraphs()[line].start;
    for (int left = byte - m_lines[line].start - line * lineEnd; at < document.Length(); ++at) {
        const char16_t c = document.Text()[at];
        left -= widthOf(c);
        if (left < 0 || c == rich::kParagraphEnd)
            break;
    }
    return at;
}
}
