// How long a pie and a histogram take at a screen's size: painted anew, shown again, and under the pointer.
#include "diagrams/Histogram.h"
#include "diagrams/PieChartWnd.h"
#include "StartUp.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kWidth = 800, kHeight = 600;

struct Frame : CFrameWnd
{
    Frame()
    {
        InitGDIPlus();
        Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, kWidth, kHeight));
    }
    ~Frame() override
    {
        DestroyWindow();
        UninitGDIPlus();
    }
    void PostNcDestroy() override {}
};

struct Pie : Frame
{
    CPieChartWnd pie;
    explicit Pie(CPieChartWnd::pie_chart_style style)
    {
        pie.Create("行业分布", CRect(0, 0, kWidth, kHeight), this, 1);
        pie.SetPieChartStyle(style);
        pie.SetInclineAngle(50);
        for (int i = 0; i < 20; ++i) {
            CString name;
            name.Format("行业%d", i);
            pie.InsertItem(name, name, 1 + i % 5, Gdiplus::Color(BYTE(i * 12), 120, BYTE(250 - i * 12)));
        }
        pie.SetDistanceIndex(pie.GetPieChartItem(3), 5);
    }
};

void PaintPie(benchmark::State& state, CPieChartWnd::pie_chart_style style)
{
    Pie window(style);
    float angle = 0;
    for (auto _ : state) {
        window.pie.SetStartAngle(angle += 7);
        window.pie.UpdateWindow();
    }
}
BENCHMARK_CAPTURE(PaintPie, tilted, PIE_TILTED)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PaintPie, flat, PIE_FLAT)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PaintPie, doughnut, PIE_DOUGHNUT)->Unit(benchmark::kMillisecond);

void ShowPieAgain(benchmark::State& state)
{
    Pie window(PIE_TILTED);
    for (auto _ : state) {
        window.pie.Invalidate();
        window.pie.UpdateWindow();
    }
}
BENCHMARK(ShowPieAgain)->Unit(benchmark::kMillisecond);

void HoverOverPie(benchmark::State& state)
{
    Pie window(PIE_TILTED);
    int x = 0;
    for (auto _ : state) {
        window.pie.SendMessage(WM_MOUSEMOVE, 0, MAKELPARAM(100 + (x += 3) % 350, 300));
        window.pie.UpdateWindow();
    }
}
BENCHMARK(HoverOverPie)->Unit(benchmark::kMillisecond);

void FillHistogram(benchmark::State& state)
{
    Frame frame;
    ZAMHistogram histogram;
    histogram.Create(&frame, CRect(0, 0, kWidth, 200), WS_CHILD | WS_VISIBLE, 1);
    for (auto _ : state) {
        histogram.Clear();
        for (int i = 0; i < 2000; ++i)
            histogram.AddItem({"600000", std::sin(i * 0.01) * 100});
        histogram.SetSelect(1000);
        histogram.Invalidate();
        histogram.UpdateWindow();
    }
    histogram.DestroyWindow();
}
BENCHMARK(FillHistogram)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
