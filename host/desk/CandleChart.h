// A chart of days. Its candles are as wide as the days that it shows leave room for, also when the person has zoomed.
#pragma once

#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartCtrl.h"

class CandleChart : public CChartCtrl
{
public:
    // Once the chart has its axes. The prices stand at its left side, or at its right one.
    CChartCandlestickSerie& OpenCandles(COLORREF rise, COLORREF fall, bool right);

protected:
    void FitCandles(); // after other days than before are shown
    void OnSize(UINT type, int width, int height);
    void OnLButtonUp(UINT flags, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    CChartCandlestickSerie* m_candles = nullptr;
};
