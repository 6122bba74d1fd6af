// Where cells are: one by row and column, or a rectangle of them. Plain values that know no grid.
#pragma once

#include "ZAMCommon.h"

// A cell, counted from 0; (-1, -1) is none.
class AFX_EXT_CLASS CCellID
{
public:
    int row, col;

    CCellID(int row_ = -1, int col_ = -1) : row(row_), col(col_) {}
    BOOL IsValid() const { return row >= 0 && col >= 0; } // no matter how large a grid is
    BOOL operator==(const CCellID& other) const { return row == other.row && col == other.col; }
    BOOL operator!=(const CCellID& other) const { return !(*this == other); }
};

// From a first to a last row and column, both inside. All -1 is none.
class AFX_EXT_CLASS CCellRange
{
public:
    CCellRange(int minRow = -1, int minCol = -1, int maxRow = -1, int maxCol = -1)
    {
        Set(minRow, minCol, maxRow, maxCol);
    }
    void Set(int minRow, int minCol, int maxRow, int maxCol)
    {
        m_minRow = minRow, m_minCol = minCol;
        m_maxRow = maxRow, m_maxCol = maxCol;
    }

    int GetMinRow() const { return m_minRow; }
    int GetMinCol() const { return m_minCol; }
    int GetMaxRow() const { return m_maxRow; }
    int GetMaxCol() const { return m_maxCol; }
    void SetMinRow(int row) { m_minRow = row; }
    void SetMinCol(int col) { m_minCol = col; }
    void SetMaxRow(int row) { m_maxRow = row; }
    void SetMaxCol(int col) { m_maxCol = col; }

    int GetRowSpan() const { return m_maxRow - m_minRow + 1; }
    int GetColSpan() const { return m_maxCol - m_minCol + 1; }
    int Count() { return GetRowSpan() * GetColSpan(); } // means something for a valid range only
    CCellID GetTopLeft() const { return CCellID(m_minRow, m_minCol); }

    BOOL IsValid() const { return m_minRow >= 0 && m_minCol >= 0 && m_minRow <= m_maxRow && m_minCol <= m_maxCol; }
    BOOL InRange(int row, int col) const
    {
        return row >= m_minRow && row <= m_maxRow && col >= m_minCol && col <= m_maxCol;
    }
    BOOL InRange(const CCellID& cell) const { return InRange(cell.row, cell.col); }
    // What both cover; not valid when they do not overlap.
    CCellRange Intersect(const CCellRange& other) const
    {
        return {std::max(m_minRow, other.m_minRow), std::max(m_minCol, other.m_minCol),
                std::min(m_maxRow, other.m_maxRow), std::min(m_maxCol, other.m_maxCol)};
    }
    BOOL operator==(const CCellRange& other) const
    {
        return m_minRow == other.m_minRow && m_minCol == other.m_minCol && m_maxRow == other.m_maxRow
               && m_maxCol == other.m_maxCol;
    }
    BOOL operator!=(const CCellRange& other) const { return !(*this == other); }

private:
    int m_minRow, m_minCol, m_maxRow, m_maxCol;
};
