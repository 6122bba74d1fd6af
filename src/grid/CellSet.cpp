/*
 * Keeps a set of cells as a map from the first row of a run to its columns, changed one rectangle
 * at a time. Set cuts the runs at both edges of the range with StartAt, alters the columns
 * between, and lets Join merge what has become alike. The reading methods rely on the form this
 * leaves.
 */
#include "grid/CellSet.h"

int CellSet::Count() const
{
    int count = 0;
    // Rows 2 to 4 with columns 1 and 2 make runs at 2 and 5, so 2 * (5 - 2) = 6. The last run is
    // empty, so std::next has a run to read wherever it is used.
    for (auto run = m_runs.begin(); run != m_runs.end(); ++run)
        if (const Columns& cols = run->second; !cols.empty())
            count +=
                static_cast<int>(std::count(cols.begin(), cols.end(), true)) * (std::next(run)->first - run->first);
    return count;
}

bool CellSet::Holds(int row, int col) const
{
    const auto next = m_runs.upper_bound(row);
    if (next == m_runs.begin() || col < 0)
        return false;
    const Columns& cols = std::prev(next)->second;
    return static_cast<size_t>(col) < cols.size() && cols[col];
}

void CellSet::Set(const CCellRange& range, bool in)
{
    const auto first = StartAt(range.GetMinRow()), end = StartAt(range.GetMaxRow() + 1);
    const size_t from = range.GetMinCol(), to = range.GetMaxCol() + size_t(1);
    for (auto run = first; run != end; ++run) {
        Columns& cols = run->second;
        if (in && cols.size() < to)
            cols.resize(to);
        if (from < cols.size())
            std::fill(cols.begin() + from, cols.begin() + std::min(to, cols.size()), in);
        // Without this, runs with the same cells could differ in length and Join would keep both;
        // Bounds takes the last element as in.
        while (!cols.empty() && !cols.back())
            cols.pop_back();
    }
    Join(first, end);
}

void CellSet::Trim(int rows, int cols)
{
    if (m_runs.empty())
        return;
    // INT_MAX - 1, because Set adds 1 to the last row.
    Set({rows, 0, INT_MAX - 1, INT_MAX - 1}, false);
    Set({0, cols, INT_MAX - 1, INT_MAX - 1}, false);
}

CCellRange CellSet::Bounds() const
{
    if (m_runs.empty())
        return {};
    CCellRange bounds(m_runs.begin()->first, INT_MAX, m_runs.rbegin()->first - 1, -1);
    for (const auto& [row, cols] : m_runs) {
        const auto first = std::find(cols.begin(), cols.end(), true);
        if (first == cols.end())
            continue;
        bounds.SetMinCol(std::min(bounds.GetMinCol(), static_cast<int>(first - cols.begin())));
        bounds.SetMaxCol(std::max(bounds.GetMaxCol(), static_cast<int>(cols.size()) - 1));
    }
    return bounds;
}

// The run that starts with this row; cuts it off the one before when there is none yet.
CellSet::Runs::iterator CellSet::StartAt(int row)
{
    const auto next = m_runs.lower_bound(row);
    if (next != m_runs.end() && next->first == row)
        return next;
    return m_runs.emplace_hint(next, row, next == m_runs.begin() ? Columns() : std::prev(next)->second);
}

// Of runs that are alike the first remains.
void CellSet::Join(Runs::iterator first, Runs::iterator last)
{
    // The run at `last` is compared too, as it may now equal its predecessor.
    const auto behind = std::next(last);
    while (first != behind) {
        const bool same = first == m_runs.begin() ? first->second.empty() : first->second == std::prev(first)->second;
        first = same ? m_runs.erase(first) : std::next(first);
    }
}
