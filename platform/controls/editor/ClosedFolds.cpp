/*
 * Keeps the closed folds in two lists sorted by first line: all of them, and those that lie in no
 * other. Closing and opening edit the full list and then derive the outer one from it, while
 * shifting moves both alike. The outer folds do not overlap, so a single binary search tells
 * whether a line is hidden.
 */
#include "controls/editor/ClosedFolds.h"

#include <algorithm>

namespace editor {

// The last one that begins before the line.
static const Fold* before(const std::vector<Fold>& folds, int line)
{
    const auto next =
        std::lower_bound(folds.begin(), folds.end(), line, [](const Fold& fold, int at) { return fold.line < at; });
    return next == folds.begin() ? nullptr : &*std::prev(next);
}

const Fold* ClosedFolds::Hiding(int line) const
{
    const Fold* fold = before(m_outermost, line);
    return fold && fold->end >= line ? fold : nullptr;
}

const Fold* ClosedFolds::At(int line) const
{
    // The search is for folds strictly before a line, so line + 1 lets one that begins on the line
    // itself be found.
    const Fold* fold = before(m_all, line + 1);
    return fold && fold->line == line ? fold : nullptr;
}

void ClosedFolds::Close(Fold fold)
{
    const Fold* last = before(m_all, fold.line);
    // The fold goes right behind the last one that begins earlier, or to the front if there is
    // none, which keeps the order the searches rely on.
    m_all.insert(m_all.begin() + (last ? last - m_all.data() + 1 : 0), fold);
    FindOutermost();
}

void ClosedFolds::Open(int line)
{
    std::erase_if(m_all, [&](const Fold& fold) { return fold.line == line; });
    FindOutermost();
}

Fold ClosedFolds::OpenAmong(int first, int last)
{
    Fold opened {0, -1};
    std::erase_if(m_all, [&](const Fold& fold) {
        const bool touches = fold.line <= last && fold.end >= first;
        // The list is in order, so the first fold touched gives the start, while the end is the
        // furthest of them. With folds 2 to 5 and 10 to 14, asking for 4 to 11 opens both and
        // returns 2 to 14.
        if (touches)
            opened = {opened.end < 0 ? fold.line : opened.line, std::max(opened.end, fold.end)};
        return touches;
    });
    FindOutermost();
    return opened;
}

void ClosedFolds::Shift(int from, int lines)
{
    for (std::vector<Fold>* folds : {&m_all, &m_outermost})
        for (Fold& fold : *folds)
            if (fold.line >= from) {
                fold.line += lines;
                fold.end += lines;
            }
}

void ClosedFolds::FindOutermost()
{
    m_outermost.reserve(m_all.size());
    m_outermost.clear();
    // An outer fold comes before those inside it, so one that begins no later than the last kept
    // end is nested and left out.
    for (const Fold& fold : m_all)
        if (m_outermost.empty() || m_outermost.back().end < fold.line)
            m_outermost.push_back(fold);
}
}
