// Which cells of a grid are drawn as one: ranges of fixed cells, and neighbouring columns of the others.
#pragma once

#include "grid/GridItem.h"

class CellMerges
{
public:
    BOOL MergeFixed(const CCellRange&, const CCellID& drawer); // FALSE: refused, and nothing changed
    const GV_MERGE* Fixed(int row, int col) const;
    const std::vector<GV_MERGE>& AllFixed() const { return m_fixed; }
    void SplitAllFixed() { m_fixed.clear(); }

    struct Columns
    {
        int first, last;
    };
    BOOL MergeColumns(Columns); // FALSE: it overlaps another
    const Columns* Of(int col) const;
    bool HasColumns() const { return !m_columns.empty(); }

private:
    std::vector<GV_MERGE> m_fixed;
    std::vector<Columns> m_columns;
};
