#include "controls/editor/LineTable.h"

namespace editor {

static int widthOf(char16_t c) { return c == rich::kParagraphEnd ? 0 : rich::IsWide(c) ? 2 : 1; }

// A line end that stays keeps its line, one that comes begins a new one, and one that goes leaves the marks to the line
// before.
void LineTable::Replace(const rich::Document& document, rich::Replacements all)
{
    const int first = document.ParagraphAt(all.front().range.start);
    const std::vector<Line> behind(m_lines.begin() + first + 1, m_lines.end()); // as they were
    m_lines.resize(first + 1);
    auto next = behind.begin();
    const auto upTo = [&](int character) { return behind.begin() + (document.ParagraphAt(character) - first); };
    int shift = 0; // of the bytes from there on
    const auto keep = [&](auto end) {
        for (; next != end; ++next)
            m_lines.push_back({next->start + shift, next->marks});
    };
    int counted = document.Paragraphs()[first].start, bytes = m_lines.back().start; // of the text as it was
    const auto byteOf = [&](int character) {
        for (; counted < character; ++counted)
            bytes += widthOf(document.Text()[counted]);
        return bytes;
    };

    for (const auto& [range, by] : all) {
        keep(upTo(range.start));
        int at = byteOf(range.start) + shift;
        const bool movesDown = range.IsEmpty() && at == m_lines.back().start && by.text.ends_with(rich::kParagraphEnd);
        for (const auto end = upTo(range.end); next != end; ++next)
            m_lines.back().marks |= next->marks;
        const size_t begun = m_lines.size() - 1;
        for (const char16_t c : by.text) {
            at += widthOf(c);
            if (c == rich::kParagraphEnd)
                m_lines.push_back({at, 0});
        }
        if (movesDown)
            std::swap(m_lines[begun].marks, m_lines.back().marks);
        shift = at - byteOf(range.end);
    }
    keep(behind.end());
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
