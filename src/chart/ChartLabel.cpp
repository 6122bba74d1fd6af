#include "chart/ChartLabel.h"

#include "chart/ChartCtrl.h"
#include "chart/ChartSerieBase.h"
#include "chart/PaintTools.h"

constexpr int kStem = 20, kMargin = 5, kRounding = 10;

// Above the point, or else below it: where its text is read whole, and covers no other. Nowhere when the point is out
// of sight, or when the labels crowd: people zoom to see them all.
static std::vector<CRect> PlacesFor(const CSize& size, const CPoint& point, const CRect& plot)
{
    if (point.x < plot.left || point.x > plot.right || point.y < plot.top || point.y > plot.bottom)
        return {};
    const int left = std::max(plot.left, std::min(point.x - size.cx / 2, plot.right - size.cx));
    const CRect above(CPoint(left, point.y - kStem + 1 - size.cy), size),
        below(CPoint(left, point.y + kStem - 1), size);
    if (below.bottom > plot.bottom)
        return {above};
    return above.top < plot.top ? std::vector {below} : std::vector {above, below};
}

template <class T> void CChartBalloonLabel<T>::Draw(CDC* dc, unsigned index)
{
    if (!this->HasSomethingToDraw())
        return;
    const CPoint point = this->m_series->GetPointScreenCoord(index);
    const std::string& text = this->m_text;
    const ContextScope scope(dc);
    m_font.SelectFont(dc);
    const CSize size = TextSize(dc, text) + CSize(2 * kMargin, 2 * kMargin);
    const std::vector<CRect> places = PlacesFor(size, point, this->m_parent->GetPlottingRect());
    const auto stemEnd = [&](const CRect& place) { return place.top < point.y ? point.y - kStem : point.y + kStem; };
    const auto balloon = std::find_if(places.begin(), places.end(), [&](const CRect& place) {
        const auto [top, bottom] = std::minmax({point.y, stemEnd(place)});
        return this->m_parent->TakeRoom(place, CRect(point.x, top, point.x + 1, bottom));
    });
    if (balloon == places.end())
        return;

    CPen line(PS_SOLID, 1, m_lineColour), border(PS_SOLID, 1, m_borderColour);
    CBrush back(m_backColour);
    dc->SelectObject(&line);
    dc->MoveTo(point);
    dc->LineTo(point.x, stemEnd(*balloon));
    dc->SelectObject(&border);
    dc->SelectObject(&back);
    dc->RoundRect(*balloon, CPoint(kRounding, kRounding));
    dc->SetTextColor(m_textColour);
    WriteText(dc, balloon->TopLeft() + CPoint(kMargin, kMargin), text);
}

template class CChartLabel<SChartXYPoint>;
template class CChartBalloonLabel<SChartXYPoint>;
