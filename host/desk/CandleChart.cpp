#include "desk/CandleChart.h"

BEGIN_MESSAGE_MAP(CandleChart, CChartCtrl)
    ON_WM_SIZE()
    ON_WM_LBUTTONUP()
END_MESSAGE_MAP()

CChartCandlestickSerie& CandleChart::OpenCandles(COLORREF rise, COLORREF fall, bool right)
{
    m_candles = CreateCandlestickSerie(false, right);
    m_candles->SetColor(fall);
    m_candles->SetEmptyColor(rise);
    m_candles->EnableShadow(false);
    return *m_candles;
}

void CandleChart::FitCandles()
{
    constexpr int kPrices = 60; // beside the days
    CRect client;
    GetClientRect(client);
    double first, last;
    GetBottomAxis()->GetMinMax(first, last);
    const double day = std::max(0, client.Width() - kPrices) / std::max(1.0, last - first);
    m_candles->SetWidth(std::max(1, static_cast<int>(day * 3 / 4)) | 1);
}

void CandleChart::OnSize(UINT type, int width, int height)
{
    CChartCtrl::OnSize(type, width, height);
    if (m_candles)
        FitCandles();
}

void CandleChart::OnLButtonUp(UINT flags, CPoint point)
{
    CChartCtrl::OnLButtonUp(flags, point);
    if (m_hWnd && m_candles)
        FitCandles();
}
