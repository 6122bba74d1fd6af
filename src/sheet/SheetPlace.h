// The place of a cell that the mouse holds, or that has something open. It changes with the rows and columns that come,
// go and are sorted meanwhile: what is done there is done to the same record.
#pragma once

#include "sheet/SheetChange.h"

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

// All of a grid.
class SheetPlaces
{
public:
    ~SheetPlaces() { Clear(); }

    void RowsChanged(const SheetChange&);
    void ColsChanged(const SheetChange&);
    void Clear();

    bool HasOpenedAt(int col, long row) const;
    void FollowOpened(); // the grid may end meanwhile

private:
    friend class SheetPlace;
    template <class Change> void Each(Change change);
    std::vector<SheetPlace*> m_places;
    std::shared_ptr<int> m_here = std::make_shared<int>(); // goes with the grid
};
