// A security's day, minute by minute: series of a chart, or of two charts one below the other.
#pragma once

#include "chart/ChartBarSerie.h"
#include "chart/ChartCtrl.h"
#include "chart/ChartLineSerie.h"
#include "desk/Exchange.h"

// Ctrl+C copies the picture of the chart that has the focus.
inline bool CopiesChart(const MSG& message)
{
    auto* const chart = dynamic_cast<CChartCtrl*>(CWnd::FromHandlePermanent(message.hwnd));
    const bool copies = chart && message.message == WM_KEYDOWN && message.wParam == 'C' && GetKeyState(VK_CONTROL) < 0;
    if (copies)
        chart->SaveClipBoard();
    return copies;
}

template <class Axis> Axis& DressAxis(Axis* axis, COLORREF line, COLORREF text)
{
    axis->SetAxisColor(line);
    axis->SetTextColor(text);
    axis->SetFont(80, "Tahoma");
    axis->GetGrid()->SetColor(line);
    return *axis;
}

struct DayCurve
{
    CChartLineSerie *prices = nullptr, *average = nullptr;
    CChartBarSerie* lots[2] {}; // of minutes that fell, and of those that rose

    void OpenPrices(CChartCtrl& chart, COLORREF price, COLORREF ofAverage)
    {
        average = chart.CreateLineSerie();
        average->SetColor(ofAverage);
        prices = chart.CreateLineSerie();
        prices->SetColor(price);
    }
    void OpenLots(CChartCtrl& chart, bool right, COLORREF rise, COLORREF fall)
    {
        for (const bool up : {true, false}) {
            CChartBarSerie& bars = *(lots[up] = chart.CreateBarSerie(false, right));
            bars.SetGroupId(up); // in its minute's place, not beside the other
            bars.SetColor(up ? rise : fall);
            bars.SetBorderWidth(0);
            bars.SetBarWidth(1);
            bars.ShowGradient(false);
        }
    }

    double Show(const Course& today, double close) const // the most that was traded in a minute
    {
        for (CChartXYSerie* serie : std::initializer_list<CChartXYSerie*> {prices, average, lots[0], lots[1]})
            serie->RemovePointsFromBegin(serie->GetPointsCount());
        double minute = 0, most = 1;
        for (const Minute& m : today.minutes) {
            prices->AddPoint(minute, m.price);
            average->AddPoint(minute, m.average);
            lots[m.price >= close]->AddPoint(minute++, m.lots);
            most = std::max<double>(most, m.lots);
            close = m.price; // of the minute before
        }
        return most;
    }
};

// The hours stand below it.
inline void ShowHours(CChartCtrl& chart)
{
    static constexpr const char* const kHours[] = {"09:30", "10:30", "11:30/13:00", "14:00", "15:00"};
    CChartLineSerie* const hours = chart.CreateLineSerie(); // its points only carry the texts
    hours->SetVisible(false);
    for (int hour = 0; hour <= 4; ++hour)
        hours->AddPoint(hour * 60, 0, const_cast<char*>(kHours[hour]));
    chart.GetBottomAxis()->SetActiveSeries(hours);
    chart.GetBottomAxis()->EnableCustomTick(true);
}
