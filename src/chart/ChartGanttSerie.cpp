/*
 * Draws a horizontal bar for each drawable point in the range and tells which bar lies under the
 * mouse. GetBarRectangle turns a point into pixels for both tasks, so a hit agrees with what is
 * seen. The constructor has the points ordered by their height rather than by their start.
 */
#include "chart/ChartGanttSerie.h"

#include "chart/PaintTools.h"

CChartGanttSerie::CChartGanttSerie(CChartCtrl* parent) : CChartSerieBase(parent)
{
    m_shadow = true;
    m_points.SetOrdering(YOrdering);
}

void CChartGanttSerie::AddPoint(double start, double end, double y) { Add({start, end, y}); }

void CChartGanttSerie::SetGradient(COLORREF second, EGradientType type)
{
    m_face.gradientColour = second;
    m_face.gradientType = type;
    Refresh();
}

// SetBarWidth takes negative numbers too; the reach has to be positive.
int CChartGanttSerie::Reach() const { return std::abs(m_barWidth); }

CRect CChartGanttSerie::GetBarRectangle(unsigned index) const
{
    CPoint start, end;
    ValueToScreen(m_points[index].start, m_points[index].y, start);
    ValueToScreen(m_points[index].end, m_points[index].y, end);
    // The width goes to both sides: 10 at pixel row 100 gives a bar from 90 to 110.
    CRect bar(start.x, start.y - m_barWidth, end.x, end.y + m_barWidth);
    // An end left of its start would otherwise give a rectangle in which PtInRect finds nothing.
    bar.NormalizeRect();
    return bar;
}

void CChartGanttSerie::DrawPoints(CDC* dc, unsigned first, unsigned end) const
{
    CRect clip = m_plottingRect;
    clip.DeflateRect(1, 1);
    const ContextScope scope(dc, clip);
    for (unsigned i = first; i < end; ++i) {
        if (!IsDrawable(m_points[i]))
            continue;
        const CRect bar = GetBarRectangle(i);
        // Shadow and bar are drawn point by point, so the shadow of a later bar can fall on an
        // earlier one.
        if (m_shadow)
            dc->FillSolidRect(bar + CPoint(m_shadowDepth, m_shadowDepth), m_shadowColour);
        m_face.Draw(dc, bar, m_colour);
    }
}

void CChartGanttSerie::DrawLegend(CDC* dc, const CRect& rect) const
{
    if (GetName().empty() || !CanDrawOn(dc))
        return;
    const ContextScope scope(dc);
    m_face.Draw(dc, rect, m_colour);
}

bool CChartGanttSerie::IsPointOnSerie(const CPoint& mouse, unsigned& index) const
{
    return FindPoint(mouse, index, [&](unsigned i) { return GetBarRectangle(i).PtInRect(mouse); });
}
