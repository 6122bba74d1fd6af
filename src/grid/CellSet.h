// A set of cells: the selection. It is kept by runs of rows that share the same columns, so a range takes the time of a
// single cell, however many rows it has or others are in the set.
#pragma once

#include "grid/CellRange.h"

class CellSet
{
public:
    bool IsEmpty() const { return m_runs.empty(); }
    int Count() const;
    bool Has(int row, int col) const { return !m_runs.empty() && Holds(row, col); }
    void Set(const CCellRange&, bool in); // a valid range: adds it, or takes it out
    void Set(int row, int col, bool in)
    {
        if (Has(row, col) != in)
            Set({row, col, row, col}, in);
    }
    void Trim(int rows, int cols); // takes out what lies behind
    CCellRange Bounds() const;     // not valid when empty

    // Row by row. `visit` leaves this set as it is.
    template <class Visit> void ForEach(Visit visit) const
    {
        for (auto run = m_runs.begin(); run != m_runs.end(); ++run)
            for (int row = run->first; !run->second.empty() && row < std::next(run)->first; ++row)
                for (size_t col = 0; col < run->second.size(); ++col)
                    if (run->second[col])
                        visit(CCellID(row, static_cast<int>(col)));
    }

private:
    using Columns = std::vector<bool>; // up to the last that is in
    using Runs = std::map<int, Columns>;

    bool Holds(int row, int col) const;
    Runs::iterator StartAt(int row);
    void Join(Runs::iterator first, Runs::iterator last);

    // By its first row; a run ends where the next starts. Neighbours differ, and the last is empty.
    Runs m_runs;
};
