// Sorting rows, and looking for the next cell in some state.

#include "grid/CellCompare.h"
#include "grid/GridCtrl.h"

// --- sorting ---

BOOL CGridCtrl::SortItems(int col, BOOL ascending, LPARAM data)
{
    // The column's own function goes first, then the grid's, then the comparison by text.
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
    // This is set, and the selection dropped, even if the rows then cannot be sorted, as in
    // virtual mode. The selection is kept by place and would otherwise lie on other records.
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
    // Of 10 rows with 1 unsorted at the end, row 8 is the last to take part.
    if (high == -1)
        high = GetRowCount() - 1 - m_unsortedRows;
    if (m_virtual || !compare || low < 0 || high <= low || !IsValid(high, col))
        return FALSE;
    struct Place
    {
        LPARAM cell;
        long long rank;
        int row;
    };
    // The rows themselves are not touched while they are compared: the order is worked out on this
    // list, and MoveRows then applies it.
    std::vector<Place> order;
    order.reserve(high - low + 1);
    CellRank rank = RankOfCompare(compare);
    for (int row = low; row <= high; ++row) {
        order.push_back({reinterpret_cast<LPARAM>(m_rows[row][col]), 0, row});
        if (!order.back().cell)
            rank = nullptr; // it equals all others
    }
    const auto sort = [&](auto difference) {
        // Descending asks for greater instead of turning the sorted list round, which would also
        // turn round equal rows.
        std::stable_sort(order.begin(), order.end(), [&](const Place& first, const Place& second) {
            return ascending ? difference(first, second) < 0 : difference(first, second) > 0;
        });
    };
    // The rank of a row is worked out once, before sorting, so that a comparison takes just two
    // numbers.
    if (rank) {
        for (Place& place : order)
            place.rank = rank(TextOfCell(place.cell));
        sort([](const Place& first, const Place& second) {
            // This gives -1, 0 or 1, while subtracting two long long values could overflow.
            return (first.rank > second.rank) - (first.rank < second.rank);
        });
    } else {
        sort([&](const Place& first, const Place& second) { return compare(first.cell, second.cell, data); });
    }
    std::vector<int> rows;
    rows.reserve(order.size());
    for (const Place& place : order)
        rows.push_back(place.row);
    MoveRows(low, rows);
    return TRUE;
}

// Rows `first` and on become what rows `from` were, heights included; the leading columns that are not sorted stay.
void CGridCtrl::MoveRows(int first, const std::vector<int>& from)
{
    // `from` has to hold each row from `first` on exactly once, or cells would be lost. With first
    // 2 and {4, 2, 3}, row 4 comes to place 2, row 2 to 3 and row 3 to 4.
    const int stay = std::max(0, m_unsortedColumns), count = static_cast<int>(from.size());
    std::vector<CGridCellBase*> staying;
    std::vector<std::vector<CGridCellBase*>> rows(count);
    std::vector<int> heights(count);
    staying.reserve(size_t(count) * stay);
    // The leading cells and the heights are saved first, because the loops below overwrite both.
    // All memory for the move is also taken before the first swap, so a shortage leaves the rows
    // as they were.
    for (int i = 0; i < count; ++i) {
        staying.insert(staying.end(), m_rows[first + i].begin(), m_rows[first + i].begin() + stay);
        heights[i] = m_rowAxis.Length(from[i]);
    }

    ++m_structure;
    for (int i = 0; i < count; ++i)
        rows[i].swap(m_rows[from[i]]);
    bool resized = false;
    for (int i = 0; i < count; ++i) {
        auto& cells = m_rows[first + i];
        cells.swap(rows[i]);
        // Leading cells go back to their own row, so their coordinates still hold and only the
        // others get new ones.
        std::copy_n(staying.begin() + size_t(i) * stay, stay, cells.begin());
        for (int col = stay; col < GetColumnCount(); ++col)
            if (cells[col])
                cells[col]->SetCoords(first + i, col);
        resized |= heights[i] != m_rowAxis.Length(first + i);
        m_rowAxis.SetLength(first + i, heights[i]);
    }
    if (resized)
        SizesChanged();
    // These places follow their record: with first 2 and {4, 2, 3}, a cell pressed in row 4 is now
    // in row 2.
    for (CCellID* pressed : PlacesAtHand()) {
        const auto moved = std::find(from.begin(), from.end(), pressed->row);
        if (moved != from.end())
            pressed->row = first + static_cast<int>(moved - from.begin());
    }
    OnRowsMoved();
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

    // Should the grid change during the search, it ends with an empty cell.
    const Steady steady(*this);
    const auto first = [&](int row, int col, int endRow, int endCol) { // row by row
        for (int r = row; r < endRow; ++r)
            for (int c = col; steady && c < endCol; ++c)
                if (GetItemState(r, c) & wanted)
                    return CCellID(r, c);
        return CCellID();
    };
    const auto last = [&](int row, int col, int endRow, int endCol) { // of one row or one column
        for (int r = endRow - 1; r >= row; --r)
            for (int c = endCol - 1; steady && c >= col; --c)
                if (GetItemState(r, c) & wanted)
                    return CCellID(r, c);
        return CCellID();
    };

    const int rows = GetRowCount(), cols = GetColumnCount();
    // From (3, 2) the search goes on at column 3 of row 3. Without a start it begins behind the
    // fixed rows and columns.
    const int row = start.row < 1 ? m_fixedRows : start.row, right = start.col < 0 ? m_fixedCols : start.col + 1;
    if ((flags & GV_NEXT_ALL) == GV_NEXT_ALL) {
        // Goes on as one reads: the rest of this row, then the rows below from their first column
        // that is not fixed.
        const CCellID inRow = first(row, right, std::min(row + 1, rows), cols);
        return inRow.IsValid() || !steady ? inRow : first(row + 1, m_fixedCols, rows, cols);
    }
    // Below and to the right together search a block, so columns left of the start are passed over
    // in the lower rows too.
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
