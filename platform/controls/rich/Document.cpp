/*
 * Keeps a text beside two sorted lists, runs of one look and paragraphs, whose entries hold just a
 * start and reach to the next one's start. RunAt and ParagraphAt turn a position into an entry,
 * and the questions about looks, links and words build on them. Replace changes the text and both
 * lists together: it prepares the new entries and the memory, splits the runs at both ends of the
 * range, swaps the contents and joins neighbours that look alike. GBK bytes are converted at the
 * border by Characters and Bytes.
 */
#include "controls/rich/Document.h"

#include "kernel/Characters.h"

#include <algorithm>

namespace rich {

std::u16string Characters(std::string_view bytes)
{
    std::u16string text;
    text.reserve(bytes.size());
    // The bytes need not end with a zero, so the last one is read from this copy; half a two-byte
    // character there meets the zero instead of foreign memory.
    const std::string last(bytes.substr(bytes.size() - std::min<size_t>(bytes.size(), 1))); // ends with a zero
    for (size_t i = 0; i < bytes.size();) {
        const char* const p = i + 1 < bytes.size() ? bytes.data() + i : last.c_str();
        i += static_cast<size_t>(kernel::CharacterLength(p));
        if (*p == '\n' || *p == '\r')
            text += kParagraphEnd;
        else
            text += static_cast<char16_t>(kernel::CharacterAt(p));
        if (*p == '\r' && i < bytes.size() && bytes[i] == '\n')
            ++i;
    }
    return text;
}

std::string Bytes(std::u16string_view text)
{
    std::string bytes;
    bytes.reserve(text.size() * 2);
    for (const char16_t c : text) {
        if (IsWide(c))
            bytes += static_cast<char>(c >> 8);
        bytes += static_cast<char>(c);
        if (c == kParagraphEnd)
            bytes += '\n';
    }
    return bytes;
}

Piece Piece::Of(std::u16string text, const Run& look)
{
    Piece piece;
    if (!text.empty())
        piece.runs.push_back({0, look.format, look.link});
    piece.text = std::move(text);
    return piece;
}

void Piece::Add(std::u16string_view more, const Run& look)
{
    if (more.empty())
        return;
    // Text that looks like the last run just lengthens it. A new run must take Length() before the
    // text grows.
    if (runs.empty() || !runs.back().LooksAs(look))
        runs.push_back({Length(), look.format, look.link});
    text += more;
}

Document::Document(const CharacterFormat& characters, const ParagraphFormat& paragraph)
    : m_runs {{0, Shared(characters), {}}}
{
    const Paragraph first {0, Shared(paragraph)};
    m_paragraphs.Replace(0, 0, {&first, 1});
}

std::u16string Document::Characters(TextRange range) const
{
    std::u16string text;
    text.reserve(range.Length());
    m_text.AppendTo(text, range.start, range.end);
    return text;
}

// Converted once and then kept: Replace carries the bytes along when text is added at the end and
// gives them up on other changes. The reference shows the present text until the next change.
const std::string& Document::Bytes() const
{
    if (!m_hasBytes)
        m_bytes = Bytes({0, Length()});
    m_hasBytes = true;
    return m_bytes;
}

// Who asks goes on from there as a rule: it is the one of the last answer, or the next.
template <class Stretches> static int stretchAt(const Stretches& all, int count, int position, int& last)
{
    // The last answer may be out of date after a change, so it is tested like any guess. With
    // starts 0, 5 and 9, position 7 and last = 0, the second try gives 1. A position behind the
    // text belongs to the last stretch.
    for (int i = last; i < std::min(last + 2, count) && all[i].start <= position; ++i)
        if (i + 1 == count || position < all[i + 1].start)
            return last = i;
    return last = std::max(0, CountWhile(count, [&](int i) { return all[i].start <= position; }) - 1);
}

int Document::RunAt(int position) const
{
    return stretchAt(m_runs, static_cast<int>(m_runs.size()), position, m_lastRun);
}

int Document::ParagraphAt(int position) const
{
    return stretchAt(m_paragraphs, m_paragraphs.Count(), position, m_lastParagraph);
}

Run Document::LookAt(int position) const
{
    // At the start of a paragraph that has text, the character behind decides, since the one
    // before belongs to another paragraph.
    const bool isFirst = position == 0 || m_text[position - 1] == kParagraphEnd;
    const bool hasNext = position < Length() && m_text[position] != kParagraphEnd;
    Run look = m_runs[RunAt(isFirst && hasNext ? position : std::max(0, position - 1))];
    look.start = position;
    if (!look.link && !look.format->isProtected)
        return look;

    // Text keeps the link or protection only inside it: with one link on both sides, or within a
    // single run. In a protected run from 3 to 6, position 4 stays protected, while position 6
    // gets the same look without protection.
    if (position > 0 && position < Length()) {
        const Run &before = m_runs[RunAt(position - 1)], &behind = m_runs[RunAt(position)];
        if (before.link == behind.link && (before.link || &before == &behind))
            return look;
    }
    CharacterFormat plain = *look.format;
    plain.isProtected = false;
    return {position, Shared(plain), {}};
}

bool Document::IsProtected(TextRange range) const
{
    if (range.IsEmpty())
        return LookAt(range.start).format->isProtected;
    for (int i = RunAt(range.start); i < static_cast<int>(m_runs.size()) && m_runs[i].start < range.end; ++i)
        if (m_runs[i].format->isProtected)
            return true;
    return false;
}

TextRange Document::LinkAt(int position) const
{
    if (position < 0 || position >= Length())
        return {};
    int first = RunAt(position);
    const auto link = m_runs[first].link;
    if (!link)
        return {};
    size_t behind = first + 1;
    // One link may span several runs of different formats. Links are compared by pointer, so two
    // with equal addresses stay apart.
    while (first > 0 && m_runs[first - 1].link == link)
        --first;
    while (behind < m_runs.size() && m_runs[behind].link == link)
        ++behind;
    return {m_runs[first].start, behind < m_runs.size() ? m_runs[behind].start : Length()};
}

// --- words ---

Document::Sort Document::SortAt(int at) const
{
    constexpr char16_t kWideBlank = 0xA1A1;
    const char16_t c = m_text[at];
    return c <= u' ' || c == kWideBlank ? Sort::Blank : IsWide(c) ? Sort::Wide : Sort::Narrow;
}

int Document::NextWord(int at) const
{
    if (at >= Length())
        return Length();
    const Sort sort = SortAt(at);
    while (at < Length() && SortAt(at) == sort)
        ++at;
    while (at < Length() && SortAt(at) == Sort::Blank)
        ++at;
    return at;
}

int Document::PreviousWord(int at) const
{
    while (at > 0 && SortAt(at - 1) == Sort::Blank)
        --at;
    if (at == 0)
        return 0;
    const Sort sort = SortAt(at - 1);
    while (at > 0 && SortAt(at - 1) == sort)
        --at;
    return at;
}

TextRange Document::WordAt(int at) const
{
    const TextRange text = TextOfParagraph(ParagraphAt(at));
    // PreviousWord looks at what stands before a position, so at + 1 makes it count the character
    // at this one. In "ab  cd", position 4 gives {4, 6}; the blank at 3 belongs to the word before
    // it and gives {0, 4}.
    const int start = std::max(text.start, PreviousWord(at < text.end && SortAt(at) != Sort::Blank ? at + 1 : at));
    return {start, std::min(text.end, NextWord(start))};
}

TextRange Document::TextOfParagraph(int number) const
{
    const bool isLast = number + 1 == m_paragraphs.Count();
    return {m_paragraphs[number].start, isLast ? Length() : m_paragraphs[number + 1].start - 1};
}

// --- changing ---

Piece Document::Copy(TextRange range) const
{
    Piece piece;
    piece.text = Characters(range);
    for (size_t i = RunAt(range.start); i < m_runs.size() && m_runs[i].start < range.end; ++i)
        piece.runs.push_back({std::max(0, m_runs[i].start - range.start), m_runs[i].format, m_runs[i].link});
    for (int i = ParagraphAt(range.start), last = ParagraphAt(range.end); i <= last; ++i)
        piece.paragraphs.push_back(m_paragraphs[i].format);
    return piece;
}

template <class List> static void makeRoom(List& list, size_t more)
{
    // At least doubling keeps a series of small insertions from moving the whole list each time.
    if (list.capacity() < list.size() + more)
        list.reserve(std::max(list.size() + more, list.size() * 2));
}

// All that may fail comes first: without memory the document stays as it was.
void Document::Replace(TextRange range, const Piece& piece)
{
    const bool appends = m_hasBytes && range.start == Length();
    const std::string more = appends ? rich::Bytes(piece.text) : "";
    const int first = ParagraphAt(range.start), last = ParagraphAt(range.end);
    const std::vector<Paragraph> paragraphs = ParagraphsFrom(range, piece);
    std::vector<Run> runs = piece.runs;
    for (Run& run : runs)
        run.start += range.start;
    Run lookOfNone {}; // the look of the last text waits for the next
    if (range.Length() == Length() && !piece.Length()) {
        CharacterFormat plain = *(range.IsEmpty() ? LookAt(range.start) : m_runs[RunAt(range.start)]).format;
        plain.isProtected = false;
        lookOfNone.format = Shared(plain);
    }
    // Splitting at the start and at the end of the range may add one run each.
    constexpr int kSplit = 2;
    makeRoom(m_bytes, more.size());
    makeRoom(m_runs, runs.size() + kSplit);
    m_text.Reserve(piece.Length());
    m_paragraphs.Reserve(static_cast<int>(paragraphs.size()));

    m_bytes += more;
    m_hasBytes = appends;
    const int delta = piece.Length() - range.Length();
    m_paragraphs.Replace(first, last + 1, paragraphs, {delta});

    // The start is split first: the second split lies at or behind it, so firstRun stays right.
    const size_t firstRun = SplitAt(range.start), lastRun = SplitAt(range.end);
    for (size_t i = lastRun; i < m_runs.size(); ++i)
        m_runs[i].start += delta;
    m_runs.insert(m_runs.erase(m_runs.begin() + firstRun, m_runs.begin() + lastRun), runs.begin(), runs.end());
    m_text.Replace(range.start, range.end, piece.text);
    // A split at the end of the text leaves a run without characters, which goes here. This needs
    // the new Length(), so it comes after the text is replaced.
    while (!m_runs.empty() && m_runs.back().start >= Length())
        m_runs.pop_back();
    if (m_runs.empty())
        m_runs.push_back(lookOfNone);
    Join(firstRun, firstRun + runs.size());
}

// The paragraphs in place of those that the range touches. What is left of two of them goes on as the first, unless
// nothing is left of that.
std::vector<Paragraph> Document::ParagraphsFrom(TextRange range, const Piece& piece) const
{
    const int first = ParagraphAt(range.start), last = ParagraphAt(range.end);
    const bool firstGoes = first != last && m_paragraphs[first].start == range.start;
    const ParagraphFormat* const joined = m_paragraphs[firstGoes ? last : first].format;
    const auto formatOf = [&](size_t i) { return i < piece.paragraphs.size() ? piece.paragraphs[i] : joined; };
    std::vector<Paragraph> fresh {{m_paragraphs[first].start, formatOf(0)}};
    // A paragraph begins behind its predecessor's end: inserting "a", a paragraph end and "b" at 4
    // puts the new one at 4 + 1 + 1 = 6.
    for (size_t end = piece.text.find(kParagraphEnd); end != std::u16string::npos;
         end = piece.text.find(kParagraphEnd, end + 1))
        fresh.push_back({range.start + static_cast<int>(end) + 1, formatOf(fresh.size())});
    return fresh;
}

size_t Document::SplitAt(int position)
{
    const size_t run = RunAt(position);
    if (m_runs[run].start == position)
        return run;
    m_runs.insert(m_runs.begin() + run + 1, {position, m_runs[run].format, m_runs[run].link});
    return run + 1;
}

void Document::Join(size_t first, size_t last)
{
    // Replace may have dropped runs at the end, so both bounds are held within the list. The first
    // of several alike stays, and with it the right start.
    const auto from = m_runs.begin() + std::min(first > 0 ? first - 1 : 0, m_runs.size()),
               to = m_runs.begin() + std::min(last + 1, m_runs.size());
    m_runs.erase(std::unique(from, to, [](const Run& a, const Run& b) { return a.LooksAs(b); }), to);
}

TextRange Document::ParagraphsOf(TextRange range) const
{
    // With a paragraph starting at 3, the range {0, 3} means just the one before it, as position 2
    // is asked for.
    const bool endIsMeant = range.IsEmpty() || range.end == Length();
    return {ParagraphAt(range.start), ParagraphAt(endIsMeant ? range.end : range.end - 1) + 1};
}
}
