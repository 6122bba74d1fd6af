/*
 * Draws a line and lays a mark on its points while marks are enabled and the line is not smoothed.
 * Draw sets m_isGrowing around the drawing of the base class, and DrawPoints reads it to hold back
 * the mark of the last point. The setters end in a redraw of the chart.
 */
#include "chart/ChartFixedLineSerie.h"

#include "chart/PaintTools.h"

void CChartFixedLineSerie::SetPointSize(int width, int height)
{
    m_marker.width = width;
    m_marker.height = height;
    Refresh();
}

void CChartFixedLineSerie::SetPointColor(COLORREF colour)
{
    m_pointColour = colour;
    m_pointColourSet = true;
    Refresh();
}

int CChartFixedLineSerie::Reach() const { return std::max(CChartLineSerie::Reach(), m_marker.Reach()); }

void CChartFixedLineSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    // With end below first the unsigned difference would wrap and pass this test, so callers keep
    // first <= end.
    if (end - first < 2)
        return;
    const ContextScope scope(dc, m_plottingRect);
    DrawCurve(dc, first, end, m_smooth);
    // The flag counts as 1: first 4 and end 7 mark points 4 and 5 while growing, otherwise 4 to 6.
    if (m_fixedPoints && !m_smooth)
        DrawMarkers(dc, m_marker, first, end - m_isGrowing, GetPointColor(), m_borderColour);
}

// Each new line brings the mark of the point that it starts from; the newest point gets its own with the next one.
void CChartFixedLineSerie::Draw(CDC* dc)
{
    m_isGrowing = true;
    CChartLineSerie::Draw(dc);
    m_isGrowing = false;
}

void CChartFixedLineSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    // The base makes the same test, but only for its line; without this one the mark would still
    // be drawn.
    if (GetName().empty())
        return;
    CChartLineSerie::DrawLegend(dc, CRect(rect.left + m_marker.width / 2, rect.top, rect.right, rect.bottom));
    if (!m_fixedPoints)
        return;
    CPen pen(PS_SOLID, 1, m_borderColour);
    CBrush brush(m_colour);
    const ContextScope scope(dc);
    dc->SelectObject(&pen);
    dc->SelectObject(&brush);
    CRect mark = m_marker.In(rect);
    mark.OffsetRect(rect.left - mark.left, 0); // where the line begins
    m_marker.Draw(dc, mark);
}
