/*
 * Moves through the text of an edit field by characters, words and lines, and changes it so that
 * the last change can be undone. Movement rests on Next, which measures the character at a
 * position; Boundary walks forward with it, and the word functions build on both. Replace updates
 * the remembered change before it touches the text. Undo swaps the two, so a second Undo restores
 * what the first took back.
 */
#include "controls/EditText.h"

#include "win/kernel.h"

#include <algorithm>

namespace controls {

// No byte below this one is the second of a character.
constexpr BYTE kFirstTrailByte = 0x40;

int EditText::Next(int at) const
{
    if (at + 1 >= Length())
        return Length();
    const BYTE first = m_text[at], second = m_text[at + 1];
    const bool isPair = (first == '\r' && second == '\n') || (IsDBCSLeadByte(first) && second >= kFirstTrailByte);
    return at + (isPair ? 2 : 1);
}

int EditText::Boundary(int at, int known) const
{
    at = std::clamp(at, 0, Length());
    if (at > 0 && at < Length() && m_text[at] == '\n' && m_text[at - 1] == '\r')
        return at - 1;
    // Going back stops behind a byte too low to be half of a pair, where a character surely
    // begins; from there Next finds the true boundaries.
    int start = at;
    while (start > known && static_cast<BYTE>(m_text[start - 1]) >= kFirstTrailByte)
        --start;
    while (start < at) {
        const int next = Next(start);
        if (next > at)
            break;
        start = next;
    }
    return start;
}

EditText::Sort EditText::SortAt(int at) const
{
    const BYTE first = m_text[at];
    if (first <= ' ')
        return Sort::Blank;
    return Next(at) - at == 2 ? Sort::Wide : Sort::Narrow;
}

int EditText::NextWord(int at) const
{
    if (at >= Length())
        return Length();
    const Sort sort = SortAt(at);
    while (at < Length() && SortAt(at) == sort)
        at = Next(at);
    while (at < Length() && SortAt(at) == Sort::Blank)
        at = Next(at);
    return at;
}

int EditText::PreviousWord(int at) const
{
    while (at > 0 && SortAt(Previous(at)) == Sort::Blank)
        at = Previous(at);
    if (at == 0)
        return 0;
    const Sort sort = SortAt(Previous(at));
    while (at > 0 && SortAt(Previous(at)) == sort)
        at = Previous(at);
    return at;
}

TextRange EditText::ParagraphAt(int at) const
{
    const size_t before = at > 0 ? m_text.rfind("\r\n", at - 1) : std::string::npos;
    return {before == std::string::npos ? 0 : static_cast<int>(before) + 2,
            static_cast<int>(std::min(m_text.size(), m_text.find("\r\n", at)))};
}

TextRange EditText::WordAt(int at) const
{
    const TextRange paragraph = ParagraphAt(at);
    // PreviousWord looks at what lies before its position, so it starts behind the character: in
    // "ab cd" position 3 gives 4 and then 3, where starting at 3 would give 0.
    const int start =
        std::max(paragraph.start, PreviousWord(at < paragraph.end && SortAt(at) != Sort::Blank ? Next(at) : at));
    return {start, std::min(paragraph.end, NextWord(start))};
}

void EditText::Assign(std::string text)
{
    m_text = std::move(text);
    m_change.reset();
}

bool EditText::Joins(TextRange range) const
{
    return m_running && m_change && range.end >= m_change->start && range.start <= m_change->end;
}

void EditText::Replace(TextRange range, const std::string& with)
{
    if (!Joins(range))
        m_change = Change {range.start, range.start, {}};

    // The remembered stretch grows over what this change takes away beside it.
    Change& change = *m_change;
    const TextRange whole {std::min(change.start, range.start), std::max(change.end, range.end)};
    // Part reads the text as it still is, so this comes before m_text.replace. Typing X at the end
    // of "abc" and then deleting {2, 4} leaves "c" as replaced and an empty stretch at 2, so Undo
    // restores "abc".
    change.replaced = Part({whole.start, change.start}) + change.replaced + Part({change.end, whole.end});
    change.start = whole.start;
    change.end = whole.end - range.Length() + static_cast<int>(with.size());

    m_text.replace(range.start, range.Length(), with);
    m_running = true;
}

TextRange EditText::Undo()
{
    // CanUndo must hold, as m_change is not checked here.
    Change& change = *m_change;
    const TextRange now {change.start, change.end};
    const TextRange back {change.start, change.start + static_cast<int>(change.replaced.size())};
    const std::string undone = Part(now);
    m_text.replace(now.start, now.Length(), change.replaced);
    change = {back.start, back.end, undone};
    m_running = false;
    return back;
}
}
