// A grid's cells on their way into a worksheet, which has room for 65,536 rows and 256 columns: what lies beyond stays
// behind. The grid's first row goes below the sheet's first `above` rows.
#pragma once

#include "automation/Excel.h"
#include "grid/GridCtrl.h"

class SheetCells
{
public:
    explicit SheetCells(const CGridCtrl&, int above = 0);

    int Rows() const { return m_rows; }
    int Columns() const { return m_columns; }

    CString TextOf(int row,
                   int col) const; // as it is shown: the first cell of a merge has the text that all of it shows
    void Put(_Worksheet&, int row, int col, const excel::Cell&) const;

    // Calls merge(range) for each range of fixed cells that the grid draws as one, cut to what was written.
    template <class Merge> void EachMerge(_Worksheet& sheet, Merge merge) const
    {
        for (const GV_MERGE& known : m_merges) {
            const CCellRange& r = known.range;
            if (r.GetMinRow() >= m_rows || r.GetMinCol() >= m_columns)
                continue;
            excel::Range range = excel::CellsOf(sheet, r.GetMinRow() + m_above + 1, r.GetMinCol() + 1,
                                                std::min(r.GetMaxRow(), m_rows - 1) + m_above + 1,
                                                std::min(r.GetMaxCol(), m_columns - 1) + 1);
            merge(range);
        }
    }

private:
    const CGridCtrl& m_grid;
    const int m_above, m_rows, m_columns;
    const std::vector<GV_MERGE> m_merges;
    std::map<std::pair<int, int>, CCellID> m_shown; // by the first cells of merges: the ones that draw them
};
