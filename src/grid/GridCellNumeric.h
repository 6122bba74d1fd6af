// A cell whose editor takes digits only.
#pragma once

#include "grid/GridCell.h"

class AFX_EXT_CLASS CGridCellNumeric : public CGridCell
{
    DECLARE_DYNCREATE(CGridCellNumeric)
public:
    BOOL Edit(int row, int col, CRect rect, CPoint point, UINT id, UINT start) override;
};
