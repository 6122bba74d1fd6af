// A cell whose text has two small buttons beside it. The grid hears when the upper (16) or the lower one (17) is
// pressed; changing the value is its business.
#pragma once

#include "sheet/cells/CellParts.h"

class AFX_EXT_CLASS CUGSpinButtonType : public SheetButtonCell
{
public:
    LPCSTR GetName() override { return "Spin Button"; }
    const UGID* GetUGID() override;
    int GetEditArea(RECT* rect) override { return SheetButtonCell::GetEditArea(rect), 1; }
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;

private:
    struct Halves
    {
        CRect upper, lower;
    };
    static Halves HalvesOf(const CRect& buttons);
    void DrawHalf(CDC*, const CRect& half, bool isUpper, bool isPressed, bool isLit, bool hasArrow, CUGCell*);

    bool m_isUpper = false; // that the press is on
};
