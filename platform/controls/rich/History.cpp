/*
 * Keeps each step as the replacements that take it back, with the selection from before it. Note
 * copies what is about to go; Undo and Redo move a step between m_past and m_future through Step,
 * which works out the opposite step and has the caller's function change the document. A new
 * change empties m_future, as its ranges fit only the text that undoing left.
 */
#include "controls/rich/History.h"

namespace rich {

constexpr size_t kMostSteps = 100;

// Both are pieces of the same paragraphs, or of neighbouring ones.
static void append(Piece& first, const Piece& second)
{
    for (Run run : second.runs) {
        run.start += first.Length();
        first.runs.push_back(run);
    }
    // The seam lies within one paragraph that both pieces have, so the second's first one is left
    // out.
    first.text += second.text;
    first.paragraphs.insert(first.paragraphs.end(), second.paragraphs.begin() + 1, second.paragraphs.end());
}

// What takes them back.
static std::vector<Replacement> inverse(const Document& document, Replacements all)
{
    std::vector<Replacement> back;
    back.reserve(all.size());
    int shift = 0;
    for (const auto& [range, by] : all) {
        // Ranges count in the text before the step and must ascend. If 2 to 5 gets one character,
        // a later 10 to 12 is then found at 8.
        const int start = range.start + shift;
        back.push_back({{start, start + by.Length()}, document.Copy(range)});
        shift += by.Length() - range.Length();
    }
    return back;
}

void History::Note(const Document& document, TextRange selected, TextRange range, int added, bool isTyped)
{
    m_future.clear();
    // Joins only when both this and the last change were typed; the step keeps the selection from
    // before the first of them.
    if (std::exchange(m_runs, isTyped) && isTyped && !m_past.empty() && GoesOn(document, range, added))
        return;
    Add({Replacement {{range.start, range.start + added}, document.Copy(range)}}, selected);
}

void History::Note(const Document& document, TextRange selected, Replacements all)
{
    m_future.clear();
    m_runs = false;
    Add(inverse(document, all), selected);
}

void History::Add(std::vector<Replacement> changes, TextRange selected)
{
    m_past.push_back({std::move(changes), selected});
    if (m_past.size() > kMostSteps)
        m_past.pop_front();
}

bool History::GoesOn(const Document& document, TextRange range, int added)
{
    Replacement& last = m_past.back().back();
    if (range.start == last.range.end) {
        if (!range.IsEmpty())
            append(last.by, document.Copy(range));
        last.range.end += added;
        return true;
    }
    if (added || range.end != last.range.end || !last.range.IsEmpty()) // what was just typed is taken back on its own
        return false;
    // Backspacing again: after {8, 8}, taking out 7 to 8 makes {7, 7}, with that character put
    // before the others.
    Piece before = document.Copy(range);
    append(before, last.by);
    last = {{range.start, range.start}, std::move(before)};
    return true;
}

void History::Clear()
{
    m_past.clear();
    m_future.clear();
    m_runs = false;
}

static std::vector<bool> protectedCharacters(const Piece& piece)
{
    // One mark for each character, so runs that are cut otherwise but protect the same compare
    // equal.
    std::vector<bool> marks(piece.Length());
    for (const Run& run : piece.runs) // each one up to the next
        std::fill(marks.begin() + run.start, marks.end(), run.format->isProtected);
    return marks;
}

bool History::KeepsProtected(const Document& document, bool redo) const
{
    const Piece now = document.Copy(Next(redo)), &then = (redo ? m_future : m_past).back().back().by;
    return now.text == then.text && protectedCharacters(now) == protectedCharacters(then);
}

TextRange History::Step(const Document& document, Steps& from, Steps& to, const Replace& replace)
{
    const Changes changes = std::move(from.back());
    from.pop_back();
    m_runs = false;
    // Comes before replace, which changes the text that is copied here.
    to.push_back({inverse(document, changes), changes.selected});
    replace(changes);
    return to.back().front().range;
}
}
