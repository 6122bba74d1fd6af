// Which cells of a grid are drawn as one: ranges of fixed cells, and neighbouring columns of the others.
#pragma once

#include "grid/GridItem.h"

class CellMerges
{
public:
    BOOL MergeFixed(const CCellRange&, const CCellID& drawer); // FALSE: refused, and nothing changed
    const GV_MERGE* Fixed(int row, int col) const;
    const std::vector<GV_MERGE>& AllFixed() const { return m_fixed; }
    void SplitAllFixed() { m_fixed.clear(), m_byTop.clear(); }
    // Those that have a cell in these rows, from below to above, until the visitor answers false.
    template <class Visit> void EachIn(int firstRow, int lastRow, Visit visit) const
    {
        auto place = std::upper_bound(m_byTop.begin(), m_byTop.end(), lastRow,
                                      [](int row, const Place& merge) { return row < merge.top; });
        while (place != m_byTop.begin() && (--place)->reach >= firstRow)
            if (const GV_MERGE& merge = m_fixed[place->index]; merge.range.GetMaxRow() >= firstRow && !visit(merge))
                return;
    }

    // Merges go along with their cells when a row, or a column, has come at a place (1) or gone from there (-1).
    void Follow(bool rows, int at, int change);

    struct Columns
    {
        int first, last;
    };
    BOOL MergeColumns(Columns); // FALSE: it overlaps another
    const Columns* Of(int col) const;
    bool HasColumns() const { return !m_columns.empty(); }

private:
    struct Place
    {
        int top, reach; // its first row, and the last one of it and all before it
        size_t index;
    };
    std::vector<GV_MERGE> m_fixed;
    std::vector<Place> m_byTop;
    std::vector<Columns> m_columns;
};
