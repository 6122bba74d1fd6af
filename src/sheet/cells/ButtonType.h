// A cell that is a push button with its text on it. The grid hears when it is pressed (2), let go (3) and clicked (1),
// in this order; Return clicks the current one.
#pragma once

#include "sheet/cells/CellParts.h"

class AFX_EXT_CLASS CUGButtonType : public CUGCellType
{
public:
    static constexpr long kNoFocusRect = 0x10; // in the cell's extended type value

    CUGButtonType() { m_canTextEdit = m_canOverLap = 0; }

    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnKeyDown(int col, long row, UINT* vcKey) override;
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override { m_press.End(); }

private:
    CellPress m_press;
};
