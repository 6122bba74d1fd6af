// The dotted lines across the plot at the ticks of an axis.
#pragma once

#include "StdAfx.h"

class CChartCtrl;

class AFX_EXT_CLASS CChartGrid
{
public:
    virtual ~CChartGrid() = default;

    // Each setter draws the chart anew.
    void SetVisible(bool);
    bool IsVisible() const { return m_visible; }
    void SetColor(COLORREF);
    COLORREF GetColor() const { return m_colour; }
    void EnableAxisBaseLine(bool); // kept; nothing looks different

private:
    friend class CChartAxis;
    friend class CChartCtrl;
    CChartGrid() = default;
    void AddTick(int pixel) { m_ticks.push_back(pixel); }
    void ClearTicks();
    void SetAxisBaseLinePos(int pixel) { m_baseLine = pixel; }
    void Draw(CDC*) const;
    void Refresh();

    COLORREF m_colour = RGB(128, 128, 128);
    CChartCtrl* m_parent = nullptr;
    bool m_visible = true;
    std::vector<int> m_ticks; // where the axis drew them last
    bool m_horizontal = true; // the axis; its lines run down
    bool m_hasBaseLine = false;
    int m_baseLine = -1;
};
