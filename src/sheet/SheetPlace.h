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
    bool IsThere() const { return m_grid; } // neither cleared nor gone, with its grid perhaps
    bool IsAt(int inCol, long inRow) const { return m_grid && col == inCol && row == inRow; }

    int col = -1;
    long row = -1;
    std::function<void()> whenAllGo; // with the grid's window, or for other cells: the place is cleared by then

private:
    friend class SheetPlaces;
    SheetPlaces* m_grid = nullptr;
};

// All of a grid.
class SheetPlaces
{
public:
    ~SheetPlaces() { Clear(); }

    // `count` rows or columns were inserted there, or deleted from there on (below 0).
    void RowsChanged(long row, long count);
    void ColsChanged(int col, int count);
    void ColMoved(int col, int to);
    void RowsSorted(long start, const std::vector<int>& order); // which row each place had before
    void Clear();

private:
    friend class SheetPlace;
    template <class Change> void Each(Change change);
    std::vector<SheetPlace*> m_places;
};
