// A cell whose number, 0 to 100, is a bar of coloured sections with marks along it. The mouse may set it. Setters
// answer 1, and change nothing, when an argument is out of range.
#pragma once

#include "sheet/cells/CellParts.h"

class AFX_EXT_CLASS CUGAdvProgressType : public CUGCellType
{
public:
    enum Direction { Down = 1, ToRight, ToLeft, Up };

    CUGAdvProgressType(); // green up to 50, yellow up to 90, red; marks every 5
    CUGAdvProgressType(int canAdjust, int graduation,
                       int layout); // 1: these three, 0: all green, 255: shades; else none

    int SetNumberSections(int count);                // evenly, in reds
    int SetSectionPercent(int section, int percent); // where it ends: behind the one before
    int SetSectionColor(int section, unsigned long color);
    int SetGraduationLinePercent(int spacing); // 0: no marks
    int SetCanAdjust(int flag) { return m_canAdjust = flag != 0, 0; }
    int SetDirection(int direction);
    int SetMargin(int pixels) { return m_margin = pixels, 0; }    // left free on both sides of the bar
    int CalcPointFromValue(int value, POINT* point) { return 0; } // leaves the point as it is

    LPCSTR GetName() override { return "Advanced Progress Bar"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override
    {
        return OnLClicked(col, row, 1, rect, point);
    }
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override { m_drag.End(); }
    void GetBestSize(CDC* dc, CSize* size, CUGCell* cell) override;

private:
    struct Section
    {
        int end; // percent
        COLORREF color;
    };
    bool IsVertical() const { return m_direction == Down || m_direction == Up; }
    CRect Part(CRect bar, int from, int to) const; // percent
    float ValueAt(const CRect& cell, POINT) const;
    bool Store(int col, long row, float value); // false: it may not change
    void DrawMarks(CDC*, const CRect& bar);

    CellPress m_drag;
    int m_canAdjust = 1;
    std::vector<Section> m_sections;
    int m_graduation = 5;
    int m_direction = ToRight;
    int m_margin = 4;
};
