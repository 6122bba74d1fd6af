#include "controls/editor/LineTable.h"

#include <algorithm>
#include <numeric>

namespace editor {

static int widthOf(char16_t c) { return c == rich::kParagraphEnd ? 0 : rich::IsWide(c) ? 2 : 1; }

void LineTable::Replace(const rich::Document& document, rich::Replacements all)
{
    const std::u16string& text = document.Text();
    const auto bytesOf = [](std::u16string_view part) {
        return std::accumulate(part.begin(), part.end(), 0, [](int sum, char16_t c) { return sum + widthOf(c); });
    };
    const int first = document.ParagraphAt(all.front().range.start);
    const std::vector<Line> behind(m_lines.begin() + first + 1, m_lines.end()); // as they were
    m_lines.resize(first + 1);
    size_t next = 0; // of these
    int shift = 0;   // of what stands there
    const auto moveOn = [&](int line) {
        for (; static_cast<int>(next) <= line - first - 1; ++next)
            m_lines.push_back({behind[next].start + shift, behind[next].marks});
    };
    int known = document.Paragraphs()[first].start, at = m_lines.back().start; // a character, and its byte from now on
    for (const auto& [range, by] : all) {
        const int line = document.ParagraphAt(range.start), last = document.ParagraphAt(range.end);
        moveOn(line);
        if (const int start = document.Paragraphs()[line].start; start > known)
            known = start, at = m_lines.back().start;
        at += bytesOf({text.data() + known, size_t(range.start - known)});
        const bool movesDown = range.IsEmpty() && at == m_lines.back().start && by.text.ends_with(rich::kParagraphEnd);
        for (; static_cast<int>(next) <= last - first - 1; ++next) // what is left of them goes on as the first
            m_lines.back().marks |= behind[next].marks;
        const size_t before = m_lines.size() - 1;
        shift -= bytesOf({text.data() + range.start, size_t(range.Length())});
        shift += bytesOf(by.text);
        for (const char16_t c : by.text) {
            at += widthOf(c);
            if (c == rich::kParagraphEnd)
                m_lines.push_back({at, 0});
        }
        if (movesDown)
            std::swap(m_lines[before].marks, m_lines.back().marks);
        known = range.end;
    }
    moveOn(first + static_cast<int>(behind.size()));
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
