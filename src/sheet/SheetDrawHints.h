// Which cells a part of the grid has to paint, and which joined ones it has painted already in this pass. Ranges hold
// their last row and column, and start no later than they end.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS CUGDrawHint
{
public:
    void AddHint(int col, long row) { AddHint(col, row, col, row); }
    void AddHint(int startCol, long startRow, int endCol, long endRow);
    void AddToHint(int col, long row) { AddToHint(col, row, col, row); }
    void AddToHint(int startCol, long startRow, int endCol, long endRow); // widens the first range

    int IsInvalid(int col, long row) const;
    int GetTotalRange(int* startCol, long* startRow, int* endCol, long* endRow) const; // 0 without any

    void SetAsValid(int col, long row);
    int IsValid(int col, long row) const;

    void ClearHints();

private:
    struct Range
    {
        int left, right;
        long top, bottom;

        bool Holds(int col, long row) const { return col >= left && col <= right && row >= top && row <= bottom; }
        void Widen(const Range&);
    };

    std::vector<Range> m_invalid;
    Range m_total {}; // around all of them
    std::vector<std::pair<int, long>> m_valid;
};
