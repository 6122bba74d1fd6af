/*
 * Hands a part's redraw, or its outdated mark, to the chart.
 */
#include "chart/ChartPart.h"

#include "chart/ChartCtrl.h"

void ChartPart::Refresh()
{
    if (m_parent)
        m_parent->RefreshCtrl();
}

void ChartPart::Outdate()
{
    if (m_parent)
        m_parent->m_isOutdated = true;
}
