// The dotted lines across the plot at the ticks of an axis.
#pragma once

#include "chart/ChartPart.h"

class AFX_EXT_CLASS CChartGrid : public ChartPart
{
public:
    virtual ~CChartGrid() = default;

    // Each setter draws the chart anew.
    void SetVisible(bool visible) { Set(m_visible, visible); }
    bool IsVisible() const { return m_visible; }
    void SetColor(COLORREF colour) { Set(m_colour, colour); }
    COLORREF GetColor() const { return m_colour; }
    void EnableAxisBaseLine(bool enable) { Set(m_hasBaseLine, enable); } // kept; nothing looks different

private:
    friend class CChartAxis;
    friend class CChartCtrl;
    CChartGrid() = default;
    void AddTick(int pixel) { m_ticks.push_back(pixel); }
    void ClearTicks();
    void SetAxisBaseLinePos(int pixel) { m_baseLine = pixel; }
    void Draw(CDC*) const;

    COLORREF m_colour = RGB(128, 128, 128);
    bool m_visible = true;
    std::vector<int> m_ticks; // where the axis drew them last
    bool m_horizontal = true; // the axis; its lines run down
    bool m_hasBaseLine = false;
    int m_baseLine = -1;
};
