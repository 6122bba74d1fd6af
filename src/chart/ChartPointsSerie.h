// A marker at every point.
#pragma once

#include "chart/ChartXYSerie.h"

// Puts a marker, 5 by 5 pixels unless set otherwise, at the points of an XY series. The base class
// keeps the points and picks the range to draw; this one supplies the painting, the hit test and
// how far a mark extends beyond its point.
class AFX_EXT_CLASS CChartPointsSerie : public CChartXYSerie
{
public:
    using PointType = ChartMarker::Shape;
    using CChartXYSerie::CChartXYSerie;

    // Each setter draws the chart anew.
    void SetPointSize(int width, int height);
    void GetPointSize(int& width, int& height) const { width = m_marker.width, height = m_marker.height; }
    void SetPointType(PointType type) { Set(m_marker.shape, type); }
    PointType GetPointType() const { return m_marker.shape; }
    void SetBorderColor(COLORREF colour) { Set(m_borderColour, colour); }
    COLORREF GetBorderColor() const { return m_borderColour; }

    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    int Reach() const override;

private:
    ChartMarker m_marker {5, 5};
    COLORREF m_borderColour = 0;
};
