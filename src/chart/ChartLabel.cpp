/*
 * Draws a text box with a stem for one point of a series. Draw measures the text in its own font,
 * asks the chart's shared m_labelRoom for a free place and paints there. Since the room remembers
 * what it gave away, the labels drawn first get the better places.
 */
#include "chart/ChartLabel.h"

#include "chart/ChartCtrl.h"
#include "chart/ChartSerieBase.h"
#include "chart/PaintTools.h"

constexpr int kMargin = 5, kRounding = 10;

template <class T> void CChartBalloonLabel<T>::Draw(CDC* dc, unsigned index)
{
    const std::string text = this->m_visible ? this->TextOf(index) : "";
    if (text.empty())
        return;
    const CPoint point = this->m_series->GetPointScreenCoord(index);
    const ContextScope scope(dc);
    m_font.SelectFont(dc);
    // The font has to be selected by now; a text of 40 by 13 pixels asks for 50 by 23.
    const CSize size = TextSize(dc, text) + CSize(2 * kMargin, 2 * kMargin);
    ChartLabelRoom& room = this->m_parent->m_labelRoom;
    const std::optional<CRect> balloon = room.Take(point, size, text);
    if (!balloon)
        return;

    CPen line(PS_SOLID, 1, m_lineColour), border(PS_SOLID, 1, m_borderColour);
    CBrush back(m_backColour);
    // The stem goes first, as it ends inside the box, which then covers that end.
    dc->SelectObject(&line);
    room.DrawStem(dc, point, *balloon);
    dc->SelectObject(&border);
    dc->SelectObject(&back);
    dc->RoundRect(*balloon, CPoint(kRounding, kRounding));
    dc->SetTextColor(m_textColour);
    WriteText(dc, balloon->TopLeft() + CPoint(kMargin, kMargin), text);
}

template class CChartLabel<SChartXYPoint>;
template class CChartBalloonLabel<SChartXYPoint>;
