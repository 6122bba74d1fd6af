/*
 * Ties a series to its two axes: it fits them to changed points, converts between values and
 * pixels through them and signs off from both at its end. Either axis may be null, and conversions
 * then answer 0.
 */
#include "chart/ChartSerie.h"

#include "chart/ChartCtrl.h"
#include "chart/PaintTools.h"

unsigned CChartSerie::m_uNextFreeId = 0;

CChartSerie::~CChartSerie()
{
    for (CChartAxis* axis : {m_horizontalAxis, m_verticalAxis})
        if (axis)
            axis->UnregisterSeries(this);
}

void CChartSerie::RefreshAutoAxes(bool refresh, KeepZoom keep)
{
    // Lives until the function returns, so it spans the fitting of both axes and the refresh.
    const ChartBatch batch(*m_parent);
    for (CChartAxis* axis : {m_horizontalAxis, m_verticalAxis})
        if (axis)
            axis->RefreshAutoAxis(keep);
    if (refresh)
        m_parent->RefreshCtrl();
}

bool CChartSerie::CanDraw(const CDC* dc) const
{
    return m_visible && m_horizontalAxis && m_verticalAxis && !m_plottingRect.IsRectEmpty() && CanDrawOn(dc);
}

// --- through its axes ---

bool CChartSerie::GetSencondVerticalAxis() const { return m_verticalAxis && m_verticalAxis->IsSecondary(); }
bool CChartSerie::GetSencondHorizontalAxis() const { return m_horizontalAxis && m_horizontalAxis->IsSecondary(); }

double CChartSerie::XScreenToValue(long pixel) const
{
    return m_horizontalAxis ? m_horizontalAxis->ScreenToValue(pixel) : 0;
}

double CChartSerie::YScreenToValue(long pixel) const
{
    return m_verticalAxis ? m_verticalAxis->ScreenToValue(pixel) : 0;
}

void CChartSerie::ValueToScreen(double x, double y, CPoint& point) const
{
    // The cast cuts the fraction off rather than rounding: 99.7 becomes pixel 99.
    point.x = m_horizontalAxis ? static_cast<int>(m_horizontalAxis->ValueToScreen(x)) : 0;
    point.y = m_verticalAxis ? static_cast<int>(m_verticalAxis->ValueToScreen(y)) : 0;
}
