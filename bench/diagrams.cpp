// How long a pie and a histogram take at a screen's size: painted anew, shown again, and under the pointer.
#include "diagrams/HistogramList.h"
#include "diagrams/PieChartWnd.h"
#include "StartUp.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kWidth = 800, kHeight = 600;

struct Frame : CFrameWnd
{
    Frame()
    {
        // GDI+ has to run before a window that may draw with it exists. The destructor goes the
        // other way round, and a Pie's chart member is destroyed before that destructor starts.
        InitGDIPlus();
        Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, kWidth, kHeight));
    }
    ~Frame() override
    {
        DestroyWindow();
        UninitGDIPlus();
    }
    // The frame lives on the stack of a benchmark, so the base class must not delete it.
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
            // The sizes go from 1 to 5 and repeat, and each slice has its own colour: slice 7 has
            // size 3 and the colour 84, 120, 166. At 20 slices i * 12 reaches 228, so both bytes
            // stay in range.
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
        // Each round turns the pie by 7 degrees, so the picture before cannot be used again. The
        // angle is not brought back below 360.
        window.pie.SetStartAngle(angle += 7);
        window.pie.UpdateWindow();
    }
}
BENCHMARK_CAPTURE(PaintPie, tilted, PIE_TILTED)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PaintPie, flat, PIE_FLAT)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PaintPie, doughnut, PIE_DOUGHNUT)->Unit(benchmark::kMillisecond);

void Add2000Slices(benchmark::State& state)
{
    Pie window(PIE_FLAT);
    for (auto _ : state) {
        // Empties the pie so that each round inserts exactly 2000 slices. The loop never calls
        // UpdateWindow, so inserting is measured and not painting.
        window.pie.RemoveAllItem();
        for (int i = 0; i < 2000; ++i) {
            CString name;
            name.Format("行业%d", i);
            window.pie.InsertItem(name, name, 1 + i % 5, Gdiplus::Color(200, 120, 50));
        }
    }
}
BENCHMARK(Add2000Slices)->Unit(benchmark::kMillisecond);

void ShowPieAgain(benchmark::State& state)
{
    Pie window(PIE_TILTED);
    for (auto _ : state) {
        // Nothing about the pie changes between the rounds. Compare with the tilted run of
        // PaintPie, which paints the same pie at a new angle each time.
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
        // 3 and 350 have no common factor, so the pointer visits every x from 100 to 449 before it
        // repeats, along the middle of the window's height.
        window.pie.SendMessage(WM_MOUSEMOVE, 0, MAKELPARAM(100 + (x += 3) % 350, 300));
        window.pie.UpdateWindow();
    }
}
BENCHMARK(HoverOverPie)->Unit(benchmark::kMillisecond);

// A cell of a list of 2,000 rows is chosen.
void ShowColumnOfList(benchmark::State& state)
{
    constexpr int kRows = 2000;
    Frame frame;
    ZAMHistogramList sheet;
    sheet.Create(&frame, CRect(0, 0, kWidth, kHeight), WS_CHILD | WS_VISIBLE, 1);
    sg_head name, value;
    strcpy(name.title, "代码");
    strcpy(value.title, "净利润");
    value.value_type = VALUE_DOUBLE;
    value.format = SHOW_GROUPED;
    value.decimals = 2;
    VList& list = *sheet.GetList();
    // The order of the heads gives the columns their numbers, 0 for the codes and 1 for the
    // figures, and SetCellData below relies on them.
    list.InsertHead(&name);
    list.InsertHead(&value);
    for (int row = 0; row < kRows; ++row) {
        list.SetCellData({{}, "600000"}, 0, row);
        // The figures follow a sine between minus and plus a million. The 2000 rows cover 20
        // radians, a little over three waves, so bars of both signs occur.
        list.SetCellData({{.fraction = std::sin(row * 0.01) * 1e6}}, 1, row);
    }
    // The list is painted before the loop, so its first picture is not part of the measured time.
    frame.UpdateWindow();
    for (auto _ : state) {
        // Sent straight to the sheet, so no real click is needed. SendMessage returns only when
        // the message is handled, so the histogram is painted afterwards with what the choice has
        // changed.
        sheet.SendMessage(WM_USER + 1, 1000, 1);
        sheet.GetHistogram()->UpdateWindow();
    }
    // Done while the frame still exists, as it is the sheet's parent and goes only at the end of
    // the function.
    sheet.DestroyWindow();
}
BENCHMARK(ShowColumnOfList)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
