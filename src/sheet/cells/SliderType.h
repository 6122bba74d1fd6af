// A cell whose value, 0 to 100, is the place of a thumb on a track. Dragging the thumb changes it, and the grid hears
// 100 with each new value; a click beside it does nothing.
#pragma once

#include "sheet/cells/CellParts.h"

class AFX_EXT_CLASS CUGSliderType : public CUGCellType
{
public:
    CUGSliderType() { m_canTextEdit = m_canOverLap = 0; }

    LPCSTR GetName() override { return "Slider Control"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override { m_drag.End(); }

private:
    static int ValueOf(CUGCell&);
    static int TrackLength(const RECT& cell) { return cell.right - cell.left - 6; }
    static int ThumbAt(const RECT& cell, int value) { return cell.left + 3 + TrackLength(cell) * value / 100; }
    void DrawTrack(CDC*, const CRect& cell, int state);
    void DrawThumb(CDC*, const CRect& cell, int x, int state);

    CellPress m_drag;
    int m_heldAt = INT_MIN; // x of the press, until the pointer leaves it
};
