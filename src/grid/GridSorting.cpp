// Sorting rows, and looking for the next cell in some state.

#include "grid/CellCompare.h"
#include "grid/GridCtrl.h"

// --- sorting ---

BOOL CGridCtrl::SortItems(int col, BOOL ascending, LPARAM data)
{
    const auto own = m_colCompare.find(col);
    GridCompare compare = own != m_colCompare.end() ? own->second : m_compare;
    if (!SortItems(compare ? compare : pfnCellTextCompare, col, ascending, data))
        return FALSE;
    if (m_sortedGoHead)
        EnsureVisible(m_fixedRows, GetVisibleNonFixedCellRange().GetMinCol());
    return TRUE;
}

BOOL CGridCtrl::SortTextItems(int col, BOOL ascending, LPARAM data)
{
    return SortItems(pfnCellTextCompare, col, ascending, data);
}

BOOL CGridCtrl::SortItems(GridCompare compare, int col, BOOL ascending, LPARAM data)
{
    if (col < m_unsortedColumns) // its own cells would stay where they are
        return FALSE;
    if (!FinishEdit()) // it would end in another record
        return FALSE;
    SetSortColumn(col);
    SetSortAscending(ascending);
    ResetSelectedRange();
    const BOOL sorted = SortItems(compare, col, ascending, data, m_fixedRows, -1);
    Refresh();
    return sorted;
}

// Rows that compare equal stay in their order.
BOOL CGridCtrl::SortItems(GridCompare compare, int col, BOOL ascending, LPARAM data, int low, int high)
{
    if (high == -1)
        high = GetRowCount() - 1 - m_unsortedRows;
    if (m_virtual || !compare || low < 0 || high <= low || !IsValid(high, col))
        return FALSE;
    std::vector<std::pair<LPARAM, int>> order; // cells at hand, and their rows
    order.reserve(high - low + 1);
    for (int row = low; row <= high; ++row)
        order.emplace_back(reinterpret_cast<LPARAM>(m_rows[row][col]), row);
    std::stable_sort(order.begin(), order.end(), [&](const auto& first, const auto& second) {
        const int difference = compare(first.first, second.first, data);
        return ascending ? difference < 0 : difference > 0;
    });
    std::vector<int> rows;
    rows.reserve(order.size());
    for (const auto& [cell, row] : order)
        rows.push_back(row);
    MoveRows(low, rows);
    return TRUE;
}

// Rows `first` and on become what rows `from` were, heights included; the leading columns that are not sorted stay.
void CGridCtrl::MoveRows(int first, const std::vector<int>& from)
{
    const int firstCol = std::max(0, m_unsortedColumns);
    std::vector<CGridCellBase*> cells;
    std::vector<int> heights;
    cells.reserve(from.size() * (GetColumnCount() - firstCol));
    heights.reserve(from.size());
    for (const int row : from) {
        cells.insert(cells.end(), m_rows[row].begin() + firstCol, m_rows[row].end());
        heights.push_back(m_rowAxis.Length(row));
    }

    ++m_structure;
    auto cell = cells.begin();
    int row = first;
    bool resized = false;
    for (const int height : heights) {
        for (int col = firstCol; col < GetColumnCount(); ++col)
            SetCell(row, col, *cell++);
        resized |= height != m_rowAxis.Length(row);
        m_rowAxis.SetLength(row++, height);
    }
    if (resized)
        SizesChanged();
    const auto anchor = std::find(from.begin(), from.end(), m_anchor.row);
    if (anchor != from.end())
        m_anchor.row = first + static_cast<int>(anchor - from.begin());
}

// --- comparing ---

int CALLBACK CGridCtrl::pfnCellTextCompare(LPARAM first, LPARAM second, LPARAM)
{
    return first && second ? strcmp(TextOfCell(first), TextOfCell(second)) : 0;
}

int CALLBACK CGridCtrl::pfnCellNumericCompare(LPARAM first, LPARAM second, LPARAM)
{
    return CompareCells(first, second, atol);
}

int CALLBACK CGridCtrl::pfnCellFloatCompare(LPARAM first, LPARAM second, LPARAM)
{
    return CompareCells(first, second, [](LPCTSTR text) { return static_cast<float>(ReadNumber(text)); });
}

// --- searching ---

// The start itself is never looked at.
CCellID CGridCtrl::GetNextItem(CCellID& start, int flags) const
{
    constexpr std::pair<int, UINT> kStates[] = {
        {GV_NEXT_FOCUSED, GV_STATE_FOCUSED},   {GV_NEXT_SELECTED, GV_STATE_SELECTED},
        {GV_NEXT_READONLY, GV_STATE_READONLY}, {GV_NEXT_DROPHILITED, GV_STATE_DROPHILITED},
        {GV_NEXT_FIXED, GV_STATE_FIXED},       {GV_NEXT_MODIFIED, GV_STATE_MODIFIED}};
    UINT wanted = 0;
    for (const auto& [flag, state] : kStates)
        wanted |= flags & flag ? state : 0;

    const auto first = [&](int row, int col, int endRow, int endCol) { // row by row
        for (int r = row; r < endRow; ++r)
            for (int c = col; c < endCol; ++c)
                if (GetItemState(r, c) & wanted)
                    return CCellID(r, c);
        return CCellID();
    };
    const auto last = [&](int row, int col, int endRow, int endCol) { // of one row or one column
        for (int r = endRow - 1; r >= row; --r)
            for (int c = endCol - 1; c >= col; --c)
                if (GetItemState(r, c) & wanted)
                    return CCellID(r, c);
        return CCellID();
    };

    const int rows = GetRowCount(), cols = GetColumnCount();
    const int row = start.row < 1 ? m_fixedRows : start.row, right = start.col < 0 ? m_fixedCols : start.col + 1;
    if ((flags & GV_NEXT_ALL) == GV_NEXT_ALL) {
        const CCellID inRow = first(row, right, std::min(row + 1, rows), cols);
        return inRow.IsValid() ? inRow : first(row + 1, m_fixedCols, rows, cols);
    }
    if (flags & GV_NEXT_BELOW && flags & GV_NEXT_TORIGHT)
        return first(row, right, rows, cols);
    if (flags & GV_NEXT_ABOVE)
        return last(m_fixedRows, start.col, start.row, start.col + 1);
    if (flags & GV_NEXT_BELOW)
        return first(start.row + 1, start.col, rows, start.col + 1);
    if (flags & GV_NEXT_TOLEFT)
        return last(start.row, m_fixedCols, start.row + 1, start.col);
    if (flags & GV_NEXT_TORIGHT)
        return first(start.row, start.col + 1, start.row + 1, cols);
    return CCellID();
}
