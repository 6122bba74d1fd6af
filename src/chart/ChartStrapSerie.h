// A band between an upper and a lower value.
#pragma once

#include "chart/ChartSerieBase.h"

class AFX_EXT_CLASS CChartStrapSerie : public CChartSerieBase<SChartStrapPoint>
{
public:
    using CChartSerieBase::CChartSerieBase;
    void AddPoint(double x, double y1, double y2); // in either order

    // Each setter draws the chart anew.
    void SetBorderColor(COLORREF colour) { Set(m_borderColour, colour); }
    COLORREF GetBorderColor() const { return m_borderColour; }
    void SetBorderWidth(int pixels) { Set(m_borderWidth, pixels); }
    int GetBorderWidth() const { return m_borderWidth; }
    void EnableShowBorder(bool show) { Set(m_showBorder, show); } // else the outline has the colour of the band

    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    bool JoinsPoints() const override { return true; }
    bool IsNarrow(PointsOrdering by) const override { return by == XOrdering; }
    int Reach() const override { return m_borderWidth + 5; }

private:
    void GetStrapPoints(unsigned index, CPoint& upper, CPoint& lower) const;

    bool m_showBorder = false;
    int m_borderWidth = 1;
    COLORREF m_borderColour = 0;
};
