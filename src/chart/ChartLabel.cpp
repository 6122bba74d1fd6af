#include "chart/ChartLabel.h"

#include "chart/ChartSerieBase.h"
#include "chart/PaintTools.h"

template <class T> void CChartBalloonLabel<T>::Draw(CDC* dc, unsigned index)
{
    if (!this->HasSomethingToDraw())
        return;
    constexpr int kStem = 20, kMargin = 5, kRounding = 10;
    const CPoint point = this->m_series->GetPointScreenCoord(index);
    const std::string& text = this->m_text;
    CPen line(PS_SOLID, 1, m_lineColour), border(PS_SOLID, 1, m_borderColour);
    CBrush back(m_backColour);

    const ContextScope scope(dc);
    dc->SelectObject(&line);
    dc->MoveTo(point);
    dc->LineTo(point.x, point.y - kStem);

    m_font.SelectFont(dc);
    const CSize size = TextSize(dc, text) + CSize(2 * kMargin, 2 * kMargin);
    const CRect balloon(CPoint(point.x - size.cx / 2, point.y - kStem + 1 - size.cy), size);
    dc->SelectObject(&border);
    dc->SelectObject(&back);
    dc->RoundRect(balloon, CPoint(kRounding, kRounding));
    WriteText(dc, balloon.TopLeft() + CPoint(kMargin, kMargin), text);
}

template class CChartLabel<SChartXYPoint>;
template class CChartBalloonLabel<SChartXYPoint>;
