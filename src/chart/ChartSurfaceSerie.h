// The area between the curve through the points and one of the axes.
#pragma once

#include "chart/ChartXYSerie.h"

class AFX_EXT_CLASS CChartSurfaceSerie : public CChartXYSerie
{
public:
    enum FillStyle {
        Solid = 0,
        ForwardDiagonal = 1,
        BackwardDiagonal = 2,
        Cross = 3,
        DiagonalCross = 4,
        Horizontal = 5,
        Vertical = 6
    }; // any other hatches horizontally
    using CChartXYSerie::CChartXYSerie;

    void SetFillStyle(FillStyle style) { Set(m_fillStyle, style); }
    FillStyle GetFillStyle() const { return m_fillStyle; }
    void SetHorizontal(bool); // down to the horizontal axis, points by x; else to the vertical one, points by y
    bool GetHorizontal() const { return m_horizontal; }
    void SetSeriesOrdering(PointsOrdering) override {} // goes with the orientation alone

    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;
    bool DrawsNewPointsAlone() const override { return false; }

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    int Reach() const override { return 5; }
    double FilledFrom() const override { return EdgeOfPlot(); }

private:
    void MakeBrush(CBrush&) const;
    CPoint OnAxis(const CPoint&) const; // straight from a point of the curve

    FillStyle m_fillStyle = ForwardDiagonal;
    bool m_horizontal = true;
};
