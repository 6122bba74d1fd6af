// How long a chart takes for what a trader waits for: long curves, candles, and both growing with the market.
#include "chart/ChartBarCtrl.h"
#include "chart/ChartBarSerie.h"
#include "chart/ChartCandlestickSerie.h"
#include "chart/ChartLineSerie.h"
#include "chart/ChartStandardAxis.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kPoints = 100000;

template <class Chart> class Bench : public Chart
{
public:
    // With an xMax of 0 no axes are made. The branch is still compiled for each Chart, so each
    // must have the members that it calls.
    explicit Bench(double xMax = 0)
    {
        m_host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1600, 900));
        // The base class depends on the template parameter, so its members are found only through
        // this->.
        this->Create(&m_host, CRect(0, 0, 1600, 900), 1, WS_CHILD | WS_VISIBLE);
        if (xMax) {
            this->SetBackColor(RGB(255, 255, 255));
            this->CreateStandardAxis(CChartCtrl::LeftAxis)->SetMinMax(0, 100);
            this->CreateStandardAxis(CChartCtrl::BottomAxis)->SetMinMax(0, xMax);
        }
        // The first paint is done here, before a benchmark adds its series or starts its loop.
        this->UpdateWindow();
    }
    ~Bench() override
    {
        // The child window goes before its host, and both while m_host, a member, still exists.
        this->DestroyWindow();
        m_host.DestroyWindow();
    }
    void DrawAndShow()
    {
        this->RefreshCtrl();
        // UpdateWindow paints the invalid part before it returns. Without it the painting would
        // wait for a message loop, which these benchmarks do not run, and would not be measured.
        this->UpdateWindow();
    }

private:
    class Host : public CFrameWnd
    {
        // Keeps CFrameWnd from deleting a host that is a member and was never allocated with new.
        void PostNcDestroy() override {}
    } m_host;
};

// The same curve and candles that are drawn with other plotting libraries for comparison.
double Price(int i) { return 50 + 30 * std::sin(i * 0.001) + i * 7919 % 1000 * 0.01; }

void AddCandle(CChartCandlestickSerie& candles, int day)
{
    // The close lies between 3 below and 3 above the open, so candles of both directions and flat
    // ones occur. Day 0 opens at 50 and closes at 47, which gives a low of 45 and a high of 52;
    // day 3 closes where it opened.
    const double open = 50 + std::sin(day * 0.01) * 20, close = open + day % 7 - 3;
    candles.AddPoint(day, std::min(open, close) - 2, std::max(open, close) + 2, open, close);
}

void SetPoints(CChartLineSerie& line)
{
    std::vector<double> x(kPoints), y(kPoints);
    // The x values are the indexes and therefore ascend, and the axis of the benchmarks that use
    // this starts at 0, so the first point sits at its left end.
    for (int i = 0; i < kPoints; ++i)
        x[i] = i, y[i] = Price(i);
    line.SetPoints(x.data(), y.data(), kPoints);
}

void Line100000(benchmark::State& state)
{
    Bench<CChartCtrl> chart(kPoints);
    SetPoints(*chart.CreateLineSerie());
    for (auto _ : state)
        chart.DrawAndShow();
}
BENCHMARK(Line100000)->Unit(benchmark::kMillisecond);

void AppendPointTo100000(benchmark::State& state)
{
    // The axis is twice as long as the curve, so the first 100,000 appended points land inside its
    // range.
    Bench<CChartCtrl> chart(2 * kPoints);
    CChartLineSerie& line = *chart.CreateLineSerie();
    SetPoints(line);
    // Paints the whole curve before the loop, so that the rounds pay for an appended point and not
    // for this first picture.
    chart.UpdateWindow();
    int i = kPoints;
    for (auto _ : state) {
        line.AddPoint(i, Price(i));
        ++i;
        chart.UpdateWindow();
    }
}
BENCHMARK(AppendPointTo100000)->Unit(benchmark::kMicrosecond);

// One by one, and shown once.
void Append100000Points(benchmark::State& state)
{
    Bench<CChartCtrl> chart(kPoints);
    for (auto _ : state) {
        // Each round starts with an empty chart. This also ends the series of the round before, so
        // the reference has to be taken anew below and must not be kept across rounds.
        chart.RemoveAllSeries();
        CChartLineSerie& line = *chart.CreateLineSerie();
        for (int i = 0; i < kPoints; ++i)
            line.AddPoint(i, Price(i));
        chart.UpdateWindow();
    }
}
BENCHMARK(Append100000Points)->Unit(benchmark::kMillisecond);

// A window of 40,000 points that slides with the feed, and each of them corrected; shown once.
void SlideAndCorrect40000Points(benchmark::State& state)
{
    constexpr int kWindow = 40000;
    Bench<CChartCtrl> chart(kPoints);
    CChartLineSerie& line = *chart.CreateLineSerie();
    int next = 0;
    while (next < kWindow)
        line.AddPoint(next, Price(next)), ++next;
    for (auto _ : state) {
        for (int i = 0; i < kWindow; ++i, ++next) {
            // One point leaves and one enters in each step, so the count stays at 40,000 and every
            // i of the loop is a valid index.
            line.RemovePointsFromBegin(1);
            line.AddPoint(next, Price(next));
            // The index counts from the front of a window that has already lost i + 1 points. In
            // the first round step 0 therefore sets the point at x = 1, and step 39,999 the one at
            // x = 79,999.
            line.SetYPointValue(i, i % 100);
        }
        chart.UpdateWindow();
    }
}
BENCHMARK(SlideAndCorrect40000Points)->Unit(benchmark::kMillisecond);

void Set100000Points(benchmark::State& state)
{
    Bench<CChartCtrl> chart(kPoints);
    CChartLineSerie& line = *chart.CreateLineSerie();
    // The arrays are filled once, outside the loop. The SetPoints function above would build them
    // in each round and add that to the time.
    std::vector<double> x(kPoints), y(kPoints);
    for (int i = 0; i < kPoints; ++i)
        x[i] = i, y[i] = Price(i);
    // The batch stays open until the function returns and the loop never calls UpdateWindow, so
    // handing over the points is measured and not a paint.
    const ChartBatch batch(chart);
    for (auto _ : state)
        line.SetPoints(x.data(), y.data(), kPoints);
}
BENCHMARK(Set100000Points)->Unit(benchmark::kMicrosecond);

void CrossHairFollowsTheMouse(benchmark::State& state)
{
    Bench<CChartCtrl> chart(kPoints);
    SetPoints(*chart.CreateLineSerie());
    chart.CreateCrossHairCursor();
    int x = 0;
    for (auto _ : state) {
        // The pointer steps 7 pixels to the right and wraps after 200 places, so x stays within
        // 100 and 1499, inside the chart's width of 1600, and no two moves in a row go to the same
        // place.
        chart.SendMessage(WM_MOUSEMOVE, 0, MAKELPARAM(100 + (x += 7) % 1400, 300));
        chart.UpdateWindow();
    }
}
BENCHMARK(CrossHairFollowsTheMouse)->Unit(benchmark::kMicrosecond);

void Candles5000(benchmark::State& state)
{
    Bench<CChartCtrl> chart(5000);
    CChartCandlestickSerie& candles = *chart.CreateCandlestickSerie();
    for (int day = 0; day < 5000; ++day)
        AddCandle(candles, day);
    // The candles are in place before this loop, so only drawing them is timed.
    for (auto _ : state)
        chart.DrawAndShow();
}
BENCHMARK(Candles5000)->Unit(benchmark::kMillisecond);

void AppendCandle(benchmark::State& state)
{
    // The fixed axis is long enough for a million appended candles. At 1600 pixels more than 600
    // days share one pixel column.
    Bench<CChartCtrl> chart(1000000);
    CChartCandlestickSerie& candles = *chart.CreateCandlestickSerie();
    int day = 0;
    for (auto _ : state) {
        AddCandle(candles, ++day);
        chart.UpdateWindow();
    }
}
BENCHMARK(AppendCandle)->Unit(benchmark::kMicrosecond);

// As hosts fill a chart: each day widens the automatic axes.
void CandlesAndVolumesOneByOne(benchmark::State& state)
{
    // Any value but 0 will do: it makes Bench create the left and the bottom axis, whose fixed
    // ranges are then given up for automatic ones. The right axis has to be added here.
    Bench<CChartCtrl> chart(1);
    chart.CreateStandardAxis(CChartCtrl::RightAxis);
    for (const auto position : {CChartCtrl::LeftAxis, CChartCtrl::BottomAxis, CChartCtrl::RightAxis})
        chart.GetAxis(position)->SetAutomatic(true);
    for (auto _ : state) {
        CChartCandlestickSerie& candles = *chart.CreateCandlestickSerie();
        CChartBarSerie& volumes = *chart.CreateBarSerie(false, true);
        for (int day = 0; day < 2500; ++day) {
            AddCandle(candles, day);
            // Volumes run from 1000 to 3499 while the candles stay below 80, and both grow by one
            // point a day, so each day brings new extremes for the automatic ranges.
            volumes.AddPoint(day, 1000 + day);
        }
        chart.UpdateWindow();
        // Removal is part of the measured round, and it lets the next one begin with no series.
        chart.RemoveAllSeries();
    }
}
BENCHMARK(CandlesAndVolumesOneByOne)->Unit(benchmark::kMillisecond);

// The minute that runs is taken out and put in again with every tick.
void LiveCandleOf240(benchmark::State& state)
{
    Bench<CChartCtrl> chart(240);
    CChartCandlestickSerie& candles = *chart.CreateCandlestickSerie();
    for (int minute = 0; minute < 240; ++minute)
        AddCandle(candles, minute);
    for (auto _ : state) {
        {
            // The inner braces end the batch before UpdateWindow, so taking out and putting in
            // form one change and the paint follows it.
            const ChartBatch batch(chart);
            candles.RemovePointsFromEnd(1);
            // 239 is the last of the minutes 0 to 239, so the candle just removed comes back and
            // the count stays at 240 in every round.
            AddCandle(candles, 239);
        }
        chart.UpdateWindow();
    }
}
BENCHMARK(LiveCandleOf240)->Unit(benchmark::kMillisecond);

void Add500Bars(benchmark::State& state)
{
    for (auto _ : state) {
        // The chart is made inside the loop, so opening and destroying its windows is part of the
        // time.
        Bench<CChartBarCtrl> chart;
        for (int i = 0; i < 500; ++i)
            chart.AddBar(i, i % 20, "", CChartBarCtrl::kDefaultColour, false);
        chart.UpdateWindow();
    }
}
// Exactly one round is run, so the figure is a single measurement and not an average.
BENCHMARK(Add500Bars)->Unit(benchmark::kMillisecond)->Iterations(1);

}

int main(int count, char** words)
{
    CWinApp application("bench");
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
