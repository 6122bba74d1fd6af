#include "chart/ChartLabel.h"

#include "chart/ChartCtrl.h"
#include "chart/ChartSerieBase.h"
#include "chart/ContextScope.h"

template <class T> void CChartLabel<T>::Refresh() { m_parent->RefreshCtrl(); }

template <class T> void CChartLabel<T>::SetVisible(bool visible)
{
    m_visible = visible;
    Refresh();
}

template <class T> void CChartLabel<T>::SetText(const std::string& text)
{
    m_text = text;
    Refresh();
}

template <class T> void CChartBalloonLabel<T>::SetLineColor(COLORREF colour)
{
    m_lineColour = colour;
    this->Refresh();
}

template <class T> void CChartBalloonLabel<T>::SetBackgroundColor(COLORREF colour)
{
    m_backColour = colour;
    this->Refresh();
}

template <class T> void CChartBalloonLabel<T>::SetBorderColor(COLORREF colour)
{
    m_borderColour = colour;
    this->Refresh();
}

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
    const CSize size = dc->GetTextExtent(text.c_str(), static_cast<int>(text.size())) + CSize(2 * kMargin, 2 * kMargin);
    const CRect balloon(CPoint(point.x - size.cx / 2, point.y - kStem + 1 - size.cy), size);
    dc->SelectObject(&border);
    dc->SelectObject(&back);
    dc->RoundRect(balloon, CPoint(kRounding, kRounding));
    dc->TextOut(balloon.left + kMargin, balloon.top + kMargin, text.c_str(), static_cast<int>(text.size()));
}

template class CChartLabel<SChartXYPoint>;
template class CChartBalloonLabel<SChartXYPoint>;
