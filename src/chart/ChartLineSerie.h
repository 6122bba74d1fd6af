// Points joined by a line, straight or smoothed. A point without a neighbour shows nothing; CChartPointsSerie marks it.
#pragma once

#include "chart/ChartXYSerie.h"

class AFX_EXT_CLASS CChartLineSerie : public CChartXYSerie
{
public:
    using CChartXYSerie::CChartXYSerie;

    // Each setter draws the chart anew.
    void SetPenStyle(int style) { Set(m_penStyle, style); } // PS_SOLID, PS_DASH ...
    int GetPenStyle() const { return m_penStyle; }
    void SetWidth(int pixels) { Set(m_width, pixels); }
    int GetWidth() const { return m_width; }
    void SetSmooth(bool smooth) { Set(m_smooth, smooth); }

    bool IsPointOnSerie(const CPoint&, unsigned& index) const override;
    void DrawLegend(CDC*, const CRect&) const override;
    bool DrawsNewPointsAlone() const override;

protected:
    void DrawPoints(CDC*, unsigned first, unsigned end) const override;
    bool JoinsPoints() const override { return true; }
    bool GoesOnFromFirst() const override { return m_penStyle != PS_SOLID; }
    int Reach() const override;
    void MakePen(CPen&, COLORREF, bool geometric = false) const;
    void DrawCurve(CDC*, unsigned first, unsigned end, bool smooth) const; // its shadow first; a smooth one is whole

private:
    static bool IsNearLine(const CPoint& from, const CPoint& to, const CPoint& mouse);

    int m_width = 1, m_penStyle = PS_SOLID;
    bool m_smooth = false;
};
