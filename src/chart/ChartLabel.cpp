#include "chart/ChartLabel.h"

#include "chart/ChartCtrl.h"
#include "chart/ChartSerieBase.h"
#include "chart/PaintTools.h"

constexpr int kStem = 20, kMargin = 5, kRounding = 10;

// Above the point. Where the plot ends it hangs below, or moves aside: its text is read whole.
static CRect BalloonAt(const CPoint& point, const CSize& size, const CRect& plot)
{
    CPoint corner(point.x - size.cx / 2, point.y - kStem + 1 - size.cy);
    if (point.x >= plot.left && point.x <= plot.right && point.y >= plot.top && point.y <= plot.bottom) {
        const int below = point.y + kStem - 1;
        if (corner.y < plot.top && below + size.cy <= plot.bottom)
            corner.y = below;
        corner.x = std::max(plot.left, std::min(corner.x, plot.right - size.cx));
    }
    return {corner, size};
}

template <class T> void CChartBalloonLabel<T>::Draw(CDC* dc, unsigned index)
{
    if (!this->HasSomethingToDraw())
        return;
    const CPoint point = this->m_series->GetPointScreenCoord(index);
    const std::string& text = this->m_text;
    CPen line(PS_SOLID, 1, m_lineColour), border(PS_SOLID, 1, m_borderColour);
    CBrush back(m_backColour);

    const ContextScope scope(dc);
    m_font.SelectFont(dc);
    const CSize size = TextSize(dc, text) + CSize(2 * kMargin, 2 * kMargin);
    const CRect balloon = BalloonAt(point, size, this->m_parent->GetPlottingRect());
    dc->SelectObject(&line);
    dc->MoveTo(point);
    dc->LineTo(point.x, balloon.top < point.y ? point.y - kStem : point.y + kStem);

    dc->SelectObject(&border);
    dc->SelectObject(&back);
    dc->RoundRect(balloon, CPoint(kRounding, kRounding));
    dc->SetTextColor(m_textColour);
    WriteText(dc, balloon.TopLeft() + CPoint(kMargin, kMargin), text);
}

template class CChartLabel<SChartXYPoint>;
template class CChartBalloonLabel<SChartXYPoint>;
