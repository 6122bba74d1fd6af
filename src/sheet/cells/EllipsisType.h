// A cell whose text has a button with three dots beside it, for a dialog that fills the cell. The grid hears of the
// click (100).
#pragma once

#include "sheet/cells/CellParts.h"

class AFX_EXT_CLASS CUGEllipsisType : public SheetButtonCell
{
public:
    LPCSTR GetName() override { return "Ellipsis Text"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override { return 1; }
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

private:
    void DrawDots(CDC*, const CRect& button);
};
