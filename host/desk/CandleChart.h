// A security's last months, a candle a day with the averages; today's grows while it is traded. The candles are as wide
// as the days that are shown leave room for, also when the person has zoomed.
#pragma once

#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/ChartLineSerie.h"
#include "desk/CrossHair.h"

class CandleChart : public CChartCtrl
{
public:
    struct Look
    {
        COLORREF rise, fall, cross, average5, average20;
        bool right; // where the prices stand
    };
    void OpenCandles(const Look&); // once the chart has its axes
    void Show(Exchange&, size_t security);

protected:
    virtual void OnAnother(const Security&) {}                                                   // one is shown now
    const std::vector<std::pair<int, CChartLineSerie*>>& Averages() const { return m_averages; } // by their days
    void OnSize(UINT type, int width, int height);
    void OnLButtonUp(UINT flags, CPoint);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr size_t kDays = 89; // before today
    void ShowPast(Exchange&, size_t security);
    void Put(const Day&);
    void Drop(size_t newest);
    void FitCandles();
    std::string Tell(int day) const;

    CrossHair m_cross;
    CChartCandlestickSerie* m_candles = nullptr;
    std::vector<std::pair<int, CChartLineSerie*>> m_averages;
    bool m_isRight = false;
    std::vector<std::string> m_dates; // the axis shows them
    std::vector<Day> m_days;          // with today
    const Security* m_security = nullptr;
    COleDateTime m_today;
    int m_lots = 0; // when it was last shown
};
