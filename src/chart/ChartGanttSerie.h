// Horizontal bars, each from a start to an end at its height.
#pragma once

#include "chart/ChartBarFace.h"
#include "chart/ChartSerieBase.h"

class AFX_EXT_CLASS CChartGanttSerie : public CChartSerieBase<SChartGanttPoint>
{
public:
    explicit CChartGanttSerie(CChartCtrl* parent);
    void AddPoint(double start, double end, double y);

    // Each setter draws the chart anew.
    void SetBorderColor(COLORREF colour) { Set(m_face.borderColour, colour); }
    COLORREF GetBorderColor() const { return m_face.borderColour; }
    void SetBorderWidth(int pixels) { Set(m_face.borderWidth, pixels); }
    int GetBorderWidth() const { return m_face.borderWidth; }
    void SetBarWidth(int pixels) { Set(m_barWidth, pixels); } // half the height of a bar
    int GetBarWidth() const { return m_barWidth; }
    void ShowGradient(bool show) { Set(m_face.hasGradient, show); }
    void SetGradient(COLORREF second, EGradientType);

    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    bool IsNarrow(PointsOrdering by) const override { return by == YOrdering; }
    int Reach() const override;

private:
    CRect GetBarRectangle(unsigned index) const;

    int m_barWidth = 10;
    ChartBarFace m_face;
};
