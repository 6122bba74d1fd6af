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
    first.text += second.text;
    first.paragraphs.insert(first.paragraphs.end(), second.paragraphs.begin() + 1, second.paragraphs.end());
}

void History::Note(const Document& document, TextRange range, int added, bool isTyped)
{
    m_future.clear();
    if (std::exchange(m_runs, isTyped) && isTyped && !m_past.empty() && GoesOn(document, range, added))
        return;
    if (std::exchange(m_isNew, !m_gathers))
        m_past.emplace_back();
    m_past.back().push_back({{range.start, range.start + added}, document.Copy(range)});
    if (m_past.size() > kMostSteps)
        m_past.pop_front();
}

bool History::GoesOn(const Document& document, TextRange range, int added)
{
    Change& last = m_past.back().back();
    if (range.start == last.now.end) {
        if (!range.IsEmpty())
            append(last.before, document.Copy(range));
        last.now.end += added;
        return true;
    }
    if (added || range.end != last.now.end)
        return false;
    if (range.start >= last.now.start) { // takes back what was just typed
        last.now.end = range.start;
        return true;
    }
    if (!last.now.IsEmpty())
        return false;
    Piece before = document.Copy(range);
    append(before, last.before);
    last = {{range.start, range.start}, std::move(before)};
    return true;
}

void History::Clear()
{
    m_past.clear();
    m_future.clear();
    m_runs = false;
    m_isNew = true;
}

TextRange History::Step(const Document& document, Steps& from, Steps& to, const Replace& replace)
{
    const Changes changes = std::move(from.back());
    from.pop_back();
    m_runs = false;
    m_isNew = true;
    Changes& others = to.emplace_back();
    TextRange back;
    for (auto change = changes.rbegin(); change != changes.rend(); ++change) {
        back = {change->now.start, change->now.start + change->before.Length()};
        others.push_back({back, document.Copy(change->now)});
        replace(change->now, change->before);
    }
    return back;
}
}
