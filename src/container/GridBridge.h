// How the container's grid operations reach their grid. For the sources of that family only.
#pragma once

#include "container/Container.h"
#include "grid/CellCompare.h"
#include "grid/GridCtrl.h"

// The call's own answer, or true when it has none; false for an id that is no grid.
template <class Call> bool CZAMContainer::WithGrid(int id, Call call) const
{
    CGridCtrl* grid = Grid_GetWnd(id);
    if (!grid)
        return false;
    if constexpr (std::is_void_v<decltype(call(*grid))>) {
        call(*grid);
        return true;
    } else {
        return call(*grid);
    }
}

// The cell when it is of that class, else null.
template <class T> T* CZAMContainer::GridCell(int id, int row, int col) const
{
    CGridCtrl* grid = Grid_GetWnd(id);
    return grid ? dynamic_cast<T*>(grid->GetCell(row, col)) : nullptr;
}
