// What it costs to show live values that changed all over a page, each a cell of 84 x 17.
#include "framework.h"
#include "screen/Screen.h"

#include <benchmark/benchmark.h>

namespace {

void ShowScatteredValues(benchmark::State& state)
{
    const CSize size(GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN));
    CWnd window;
    window.CreateEx(0, AfxRegisterWndClass(0), "", WS_POPUP | WS_VISIBLE, CRect(CPoint(), size), nullptr, 0);
    // One value for each pixel of the screen, row after row without gaps; the row length passed to
    // Refresh must therefore be the screen's width.
    std::vector<uint32_t> shown(static_cast<size_t>(size.cx) * size.cy);
    screen::Refresh(shown.data(), size.cx);
    CClientDC dc(&window);
    unsigned place = 0;
    for (auto _ : state) {
        for (int i = 0; i < state.range(); ++i) {
            // A simple generator of scattered numbers that relies on unsigned overflow wrapping
            // round. It starts at 0, so every run draws the same places.
            place = place * 1664525 + 1013904223;
            // Picks one of 16 x 48 places, 85 and 18 pixels apart, which leaves a gap of one pixel
            // between cells. The remainder keeps the colour within 24 bits.
            dc.FillSolidRect(place / 7 % 16 * 85, place / 1009 % 48 * 18, 84, 17, place % 0x1000000);
        }
        benchmark::DoNotOptimize(screen::Refresh(shown.data(), size.cx));
    }
    window.DestroyWindow();
}
BENCHMARK(ShowScatteredValues)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

}

BENCHMARK_MAIN();
