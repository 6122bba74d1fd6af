/*
 * Gathers the cell ranges that have to be painted and keeps one range around them all, so that a
 * lookup can turn a cell down before it searches the list. Cells painted already stand in a list
 * of their own: marking one there takes nothing out of the ranges. Clearing empties both lists,
 * and the next pass begins from there.
 */
#include "sheet/SheetDrawHints.h"

void CUGDrawHint::Range::Widen(const Range& other)
{
    left = std::min(left, other.left);
    right = std::max(right, other.right);
    top = std::min(top, other.top);
    bottom = std::max(bottom, other.bottom);
}

void CUGDrawHint::AddHint(int startCol, long startRow, int endCol, long endRow)
{
    const Range range {startCol, endCol, startRow, endRow};
    // The first range replaces the total, because ClearHints leaves the old one standing; later
    // ones widen it.
    m_invalid.empty() ? m_total = range : (m_total.Widen(range), range);
    m_invalid.push_back(range);
}

void CUGDrawHint::AddToHint(int startCol, long startRow, int endCol, long endRow)
{
    if (m_invalid.empty())
        return AddHint(startCol, startRow, endCol, endRow);
    const Range range {startCol, endCol, startRow, endRow};
    m_invalid.front().Widen(range);
    m_total.Widen(range);
}

int CUGDrawHint::IsInvalid(int col, long row) const
{
    // Ranges over columns 1 to 2 and 5 to 6 give a total of 1 to 6, so column 3 passes the first
    // test and is turned down by the search.
    return !m_invalid.empty() && m_total.Holds(col, row)
           && std::any_of(m_invalid.begin(), m_invalid.end(), [&](const Range& r) { return r.Holds(col, row); });
}

int CUGDrawHint::GetTotalRange(int* startCol, long* startRow, int* endCol, long* endRow) const
{
    const Range total = m_invalid.empty() ? Range {} : m_total;
    *startCol = total.left;
    *startRow = total.top;
    *endCol = total.right;
    *endRow = total.bottom;
    return !m_invalid.empty();
}

void CUGDrawHint::SetAsValid(int col, long row) { m_valid.emplace_back(col, row); }

int CUGDrawHint::IsValid(int col, long row) const
{
    return std::find(m_valid.begin(), m_valid.end(), std::pair(col, row)) != m_valid.end();
}

void CUGDrawHint::ClearHints()
{
    m_invalid.clear();
    m_valid.clear();
}
