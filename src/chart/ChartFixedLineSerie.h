// A line that marks its points. It has a smoothing of its own; a smoothed one shows no marks.
#pragma once

#include "chart/ChartLineSerie.h"

class AFX_EXT_CLASS CChartFixedLineSerie : public CChartLineSerie
{
public:
    using PointType = ChartMarker::Shape;
    using CChartLineSerie::CChartLineSerie;

    // Each setter draws the chart anew.
    void EnableFixedPoint(bool enable) { Set(m_fixedPoints, enable); }
    void SetSmooth(bool smooth) { Set(m_smooth, smooth); }
    void SetPointSize(int width, int height);
    void GetPointSize(int& width, int& height) const { width = m_marker.width, height = m_marker.height; }
    void SetPointType(PointType type) { Set(m_marker.shape, type); }
    PointType GetPointType() const { return m_marker.shape; }
    void SetPointColor(COLORREF); // until then marks have the colour of the line
    COLORREF GetPointColor() const { return m_pointColourSet ? m_pointColour : m_colour; }
    void SetBorderColor(COLORREF colour) { Set(m_borderColour, colour); }
    COLORREF GetBorderColor() const { return m_borderColour; }

    void DrawLegend(CDC*, const CRect&) const override;
    void Draw(CDC*) override;
    bool DrawsNewPointsAlone() const override { return !m_smooth && CChartLineSerie::DrawsNewPointsAlone(); }

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    int Reach() const override;

private:
    bool m_smooth = false, m_fixedPoints = true;
    ChartMarker m_marker {6, 6};
    COLORREF m_borderColour = 0, m_pointColour = 0;
    bool m_pointColourSet = false;
    bool m_isGrowing = false; // while only new points are drawn
};
