// A cell, most of all a heading, whose text has a small triangle at the right that shows how a column is sorted.
#pragma once

#include "sheet/SheetCellType.h"

class AFX_EXT_CLASS CUGSortArrowType : public CUGCellType
{
public:
    static constexpr long kPointsUp = 0x10; // in the cell's extended type value

    CUGSortArrowType();

    LPCSTR GetName() override { return "Sort Arrow"; }
    const UGID* GetUGID() override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

private:
    void DrawArrow(CDC*, const CRect& place, bool isUp, COLORREF ground);
    void PrintArrow(CDC*, const CRect& cell, bool isUp, COLORREF ground);

    int m_arrowWidth; // pixels, with the room around it
};
