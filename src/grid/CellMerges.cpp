#include "grid/CellMerges.h"

BOOL CellMerges::MergeFixed(const CCellRange& range, const CCellID& drawer)
{
    if (!range.IsValid() || range.GetTopLeft() == CCellID(range.GetMaxRow(), range.GetMaxCol())
        || !range.InRange(drawer))
        return FALSE;
    if (std::any_of(m_fixed.begin(), m_fixed.end(),
                    [&](const GV_MERGE& held) { return held.range.Intersect(range).IsValid(); }))
        return FALSE;
    m_fixed.push_back({range, drawer});
    return TRUE;
}

const GV_MERGE* CellMerges::Fixed(int row, int col) const
{
    for (const GV_MERGE& merge : m_fixed)
        if (merge.range.InRange(row, col))
            return &merge;
    return nullptr;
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
