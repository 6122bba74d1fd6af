// A cell that makes room for itself: its column and row grow until its text fits, and get no smaller than that.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGCTAutoSize : public CUGCellType
{
public:
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnChangedCellWidth(int col, long row, int* width) override;
    void OnChangedCellHeight(int col, long row, int* height) override;

private:
    CSize SizeOf(int col, long row);
};
