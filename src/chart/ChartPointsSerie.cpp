/*
 * Draws one marker per point and answers mouse hits by the points' places on the screen. The chart
 * asks for ranges of points; markers, legend sample and reach all come from `m_marker`.
 */
#include "chart/ChartPointsSerie.h"

#include "chart/PaintTools.h"

constexpr int kHitReach = 5; // pixels, whatever the marker's size

void CChartPointsSerie::SetPointSize(int width, int height)
{
    m_marker.width = width;
    m_marker.height = height;
    Refresh();
}

// At least the hit distance, so that a tiny marker does not shrink it.
int CChartPointsSerie::Reach() const { return std::max(m_marker.Reach(), kHitReach); }

void CChartPointsSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    const ContextScope scope(dc, m_plottingRect);
    DrawMarkers(dc, m_marker, first, end, m_colour, m_borderColour);
}

void CChartPointsSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty())
        return;
    // Declared ahead of `scope` so that it is destroyed after it: a brush must not be deleted
    // while selected.
    CBrush brush(m_colour);
    const ContextScope scope(dc);
    dc->SelectObject(&brush);
    m_marker.Draw(dc, m_marker.In(rect));
}

bool CChartPointsSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    return FindPoint(mouse, index, [&](unsigned i) {
        const CPoint place = GetPointScreenCoord(i);
        return std::abs(place.x - mouse.x) <= kHitReach && std::abs(place.y - mouse.y) <= kHitReach;
    });
}
