/*
 * Draws a dotted line across the plot at each pixel position in m_ticks. Positions pile up with
 * AddTick until ClearTicks empties them, so they must be cleared before an axis hands over a new
 * set.
 */
#include "chart/ChartGrid.h"

#include "chart/ChartCtrl.h"
#include "chart/PaintTools.h"

void CChartGrid::ClearTicks()
{
    m_ticks.clear();
    m_baseLine = -1;
}

// A dot, and three pixels left out.
void CChartGrid::Draw(CDC* dc) const
{
    if (!m_visible || m_ticks.empty() || !CanDrawOn(dc))
        return;
    const CRect plot = m_parent->GetPlottingRect();
    constexpr DWORD kDots[] = {1, 3};
    const LOGBRUSH colour {BS_SOLID, m_colour, 0};
    // Declared before the scope, the pen is destroyed after it.
    CPen pen(PS_COSMETIC | PS_USERSTYLE, 1, &colour, 2, kDots);
    const ContextScope scope(dc, plot);
    dc->SelectObject(&pen);
    for (const int tick : m_ticks) {
        dc->MoveTo(m_horizontal ? CPoint(tick, plot.bottom) : CPoint(plot.left, tick));
        dc->LineTo(m_horizontal ? CPoint(tick, plot.top) : CPoint(plot.right, tick));
    }
}
