// What a chart in use costs: the mouse over it, another style, and points that come through the container.
#include "chart/ChartLineSerie.h"
#include "chart/EXChartCtrl.h"
#include "chart/ChartStandardAxis.h"
#include "container/Container.h"

#include <benchmark/benchmark.h>

namespace {

struct Page
{
    // Not deleted anywhere here: a CFrameWnd deletes itself once its window is destroyed, so it
    // must be on the heap.
    CFrameWnd* frame = new CFrameWnd;
    IZAMContainer* container;
    int id = -1;

    Page()
    {
        const CRect rect(0, 0, 1000, 700);
        frame->Create(nullptr, "", WS_POPUP | WS_VISIBLE, rect);
        container = CreateZAMContainerInstance(frame, &rect, 0);
        container->Chart_AddWnd(0, 0, 1000, 700, id, "");
        // With automatic axes the ranges follow the points, so AddLine needs no limits for any
        // number of them.
        for (const int pos : {0, 1}) {
            container->Chart_CreateAxis(id, pos, 0);
            container->Chart_SetAxisAutomatic(id, pos, true);
        }
    }
    ~Page()
    {
        // The container goes first, while the frame it was created in still exists.
        DeleteZAMContainerInstance(container);
        frame->DestroyWindow();
    }
    // Returns the id that the container gives the new series. With 0 points the series is created
    // and stays empty, which is how the last benchmark begins each round.
    int AddLine(int points)
    {
        std::vector<double> x(points), y(points);
        for (int n = 0; n < points; ++n)
            x[n] = n, y[n] = std::sin(n * 0.001) * 50;
        int serie = -1;
        container->Chart_CreateXYPointSeries(id, serie, 1, false, false);
        container->Chart_AddXYPoints(id, serie, x.data(), y.data(), points);
        return serie;
    }
    CEXChartCtrl& Window()
    {
        // The interface is not a window by its static type, so a cross cast finds the CWnd behind
        // it. The chart is then looked up by its control id, 15000 plus the chart's id; this must
        // agree with the container's numbering.
        return *dynamic_cast<CEXChartCtrl*>(dynamic_cast<CWnd*>(container)->GetDlgItem(15000 + id));
    }
};

void MoveTheMouseOver100000Points(benchmark::State& state)
{
    Page page;
    const int serie = page.AddLine(100000);
    if (!page.container->Chart_RegisterXYPointMouseListener(page.id, serie))
        state.SkipWithError("no listener");
    page.container->Chart_ShowCrossHairCursor(page.id, 0, 0, 0, 0, false);
    CChartCtrl& chart = *page.Window().GetChartCtrl();
    // Paints the long curve and the cursor once before the loop, so that the rounds measure only
    // what a move causes.
    chart.UpdateWindow();
    int x = 0;
    for (auto _ : state) {
        // x runs from 100 to 899 and starts again, which keeps the pointer inside the window of
        // 1000 pixels.
        chart.SendMessage(WM_MOUSEMOVE, 0, MAKELPARAM(100 + x++ % 800, 300));
        chart.UpdateWindow();
    }
}

void ChangeTheStyleOfFiveSeriesOf20000Points(benchmark::State& state)
{
    Page page;
    for (int n = 0; n < 5; ++n)
        page.AddLine(20000);
    int button = CChartShift::AsLines;
    for (auto _ : state) {
        page.Window().SendMessage(CChartShift::kPressed, button);
        // The sum of the two styles minus the current one is the other one, so each round really
        // changes the style.
        button = CChartShift::AsLines + CChartShift::AsPoints - button;
    }
}

void TenThousandPointsThroughTheContainer(benchmark::State& state)
{
    Page page;
    for (auto _ : state) {
        const int serie = page.AddLine(0);
        // Refreshing is off while the 10,000 points come in and is switched on again within the
        // same round, so whatever that triggers is measured too.
        page.container->Chart_EnableRefresh(page.id, false);
        for (int n = 0; n < 10000; ++n)
            page.container->Chart_AddXYPoint(page.id, serie, n, n % 100);
        page.container->Chart_EnableRefresh(page.id, true);
        // Without this each round would leave 10,000 more points in the chart.
        page.container->Chart_RemoveSerie(page.id, serie);
    }
}

BENCHMARK(MoveTheMouseOver100000Points)->Unit(benchmark::kMicrosecond);
BENCHMARK(ChangeTheStyleOfFiveSeriesOf20000Points)->Unit(benchmark::kMillisecond);
BENCHMARK(TenThousandPointsThroughTheContainer)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
