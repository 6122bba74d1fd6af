/*
 * Keeps merged ranges of fixed cells, and merged columns in a list of their own. m_fixed holds the
 * ranges as they came; m_byTop orders them by first row and notes how far down any range up to
 * there reaches, so that EachIn can walk upwards and stop early. MergeFixed lets no two ranges
 * overlap, which is why Fixed may stop at its first hit. Follow shifts the ranges and builds both
 * lists anew.
 */
#include "grid/CellMerges.h"

BOOL CellMerges::MergeFixed(const CCellRange& range, const CCellID& drawer)
{
    if (!range.IsValid() || range.GetTopLeft() == CCellID(range.GetMaxRow(), range.GetMaxCol())
        || !range.InRange(drawer))
        return FALSE;
    bool isFree = true;
    EachIn(range.GetMinRow(), range.GetMaxRow(),
           [&](const GV_MERGE& held) { return isFree = !held.range.Intersect(range).IsValid(); });
    if (!isFree)
        return FALSE;
    const auto isAbove = [](int row, const Place& merge) { return row < merge.top; };
    auto place = std::upper_bound(m_byTop.begin(), m_byTop.end(), range.GetMinRow(), isAbove);
    m_fixed.push_back({range, drawer});
    try {
        place = m_byTop.insert(place, {range.GetMinRow(), range.GetMaxRow(), m_fixed.size() - 1});
    } catch (...) { // there is no memory: neither has it
        m_fixed.pop_back();
        throw;
    }
    // Entries from the new one on may reach further now. A range of rows 2 to 3 behind one of rows
    // 0 to 9 gets the reach 9, not 3.
    for (int reach = place == m_byTop.begin() ? -1 : (place - 1)->reach; place != m_byTop.end(); ++place)
        reach = place->reach = std::max(place->reach, reach);
    return TRUE;
}

const GV_MERGE* CellMerges::Fixed(int row, int col) const
{
    const GV_MERGE* found = nullptr;
    EachIn(row, row, [&](const GV_MERGE& merge) {
        found = merge.range.InRange(row, col) ? &merge : nullptr;
        return !found;
    });
    return found;
}

// False: nothing is left of the stretch.
static bool FollowStretch(int& first, int& last, int at, int change)
{
    first += change > 0 ? first >= at : -(first > at);
    last += change > 0 ? last >= at : -(last >= at);
    return first <= last;
}

void CellMerges::Follow(bool rows, int at, int change)
{
    if (!rows) {
        std::erase_if(m_columns, [&](Columns& columns) {
            return !FollowStretch(columns.first, columns.last, at, change) || columns.first == columns.last;
        });
    } else if (m_byTop.empty() || m_byTop.back().reach < at) {
        // The last entry's reach is the greatest of all, so no range touches the place or lies
        // behind it.
        return;
    }
    // A copy, because MergeFixed fills the same list again.
    const std::vector<GV_MERGE> merges = m_fixed;
    SplitAllFixed();
    for (const GV_MERGE& merge : merges) {
        const CCellRange& range = merge.range;
        int first = rows ? range.GetMinRow() : range.GetMinCol(), last = rows ? range.GetMaxRow() : range.GetMaxCol();
        if (!FollowStretch(first, last, at, change))
            continue;
        CCellID drawer = merge.cell;
        int& place = rows ? drawer.row : drawer.col;
        // A drawer whose own line goes hands over to the next one, or to the last left: in 3 to 5,
        // drawer 5 becomes 4. A range shrunk to a single cell is refused by MergeFixed and so
        // disappears.
        place = std::min(place + (change > 0 ? place >= at : -(place > at)), last);
        MergeFixed(rows ? CCellRange(first, range.GetMinCol(), last, range.GetMaxCol())
                        : CCellRange(range.GetMinRow(), first, range.GetMaxRow(), last),
                   drawer);
    }
}

BOOL CellMerges::MergeColumns(Columns columns)
{
    for (const Columns& held : m_columns)
        if (columns.first <= held.last && columns.last >= held.first)
            return FALSE;
    m_columns.push_back(columns);
    return TRUE;
}

const CellMerges::Columns* CellMerges::Of(int col) const
{
    for (const Columns& columns : m_columns)
        if (col >= columns.first && col <= columns.last)
            return &columns;
    return nullptr;
}
