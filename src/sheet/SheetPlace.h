// The place of a cell that the mouse holds, or that has something open. It changes with the rows and columns that come,
// go and are sorted meanwhile: what is done there is done to the same record.
#pragma once

#include "ZAMCommon.h"

#include <functional>

class SheetPlaces;

class SheetPlace
{
public:
    SheetPlace() = default;
    SheetPlace(SheetPlaces& grid, int inCol, long inRow) { Set(grid, inCol, inRow); }
    ~SheetPlace() { Clear(); }
    SheetPlace(const SheetPlace&) = delete;
    SheetPlace& operator=(const SheetPlace&) = delete;

    void Set(SheetPlaces& grid, int inCol, long inRow);
    void Clear();
    bool IsThere() const { return m_grid && !m_isLost; } // neither cleared nor gone, with its grid perhaps
    bool IsAt(int inCol, long inRow) const { return IsThere() && col == inCol && row == inRow; }

    int col = -1;
    long row = -1;
    std::function<void()> follow;    // for what is open there: the cell may show elsewhere by now, or have gone
    std::function<void()> whenAllGo; // with the grid's window, or for other cells: the place is cleared by then

private:
    friend class SheetPlaces;
    SheetPlaces* m_grid = nullptr;
    bool m_isLost = false; // its cell has gone, and what is open there is yet to follow
};

// How the number of a row or column changes with the others: `count` of them were inserted at `from`, or deleted from
// there on (below 0), and it may have gone with them: false.
template <class Number> bool FollowChange(Number& at, Number from, Number count)
{
    if (at < from || at < 0)
        return true;
    if (count < 0 && at < from - count)
        return false;
    at += count;
    return true;
}
// Whether it had a part in a column's move, or in a sort: `order` tells which row each place had before.
bool FollowMove(int& at, int col, int to);
bool FollowSort(long& at, long start, const std::vector<int>& order);

// All of a grid.
class SheetPlaces
{
public:
    ~SheetPlaces() { Clear(); }

    void RowsChanged(long row, long count);
    void ColsChanged(int col, int count);
    void ColMoved(int col, int to);
    void RowsSorted(long start, const std::vector<int>& order);
    void Clear();

    bool HasOpenedAt(int col, long row) const;
    void FollowOpened(); // the grid may end meanwhile

private:
    friend class SheetPlace;
    template <class Change> void Each(Change change);
    std::vector<SheetPlace*> m_places;
    std::shared_ptr<int> m_here = std::make_shared<int>(); // goes with the grid
};
