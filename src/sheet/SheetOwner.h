// What a sheet's cells and its selection ask of the grid that shows them. The grid is one.
#pragma once

#include "ZAMCommon.h"

#include <vector>

class CUGCell;
class CUGDrawHint;
class CUGGridInfo;

class SheetOwner
{
public:
    virtual CUGGridInfo* CurrentSheet() = 0;
    virtual CUGDrawHint* CellHints() = 0; // the cell area's

    // Notices to the host, which may do anything in them.
    virtual CString ShownText(int col, long row) = 0;                           // of the source's column
    virtual int OnSortEvaluate(CUGCell* first, CUGCell* second, int flags) = 0; // below 0: the first comes first
    virtual void OnSelectionChanged(int startCol, long startRow, int endCol, long endRow, int block) = 0;

    // After sorting: the row at start + i was the one at start + order[i].
    virtual void RowsSorted(long start, const std::vector<int>& order) = 0;

protected:
    ~SheetOwner() = default;
};
