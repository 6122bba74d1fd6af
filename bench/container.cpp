// What a host feels when it turns pages and feeds grids through the container.
#include "container/Container.h"
#include "grid/GridCtrl.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

namespace {

struct Page
{
    CFrameWnd* frame = new CFrameWnd;
    IZAMContainer* container;

    Page()
    {
        const CRect rect(0, 0, 1200, 800);
        frame->Create(nullptr, "", WS_POPUP | WS_VISIBLE, rect);
        container = CreateZAMContainerInstance(frame, &rect, 0);
    }
    ~Page()
    {
        DeleteZAMContainerInstance(container);
        // This also frees the frame, as CFrameWnd deletes itself after its window is gone, so
        // nothing may use it afterwards. The container has to be deleted before it.
        frame->DestroyWindow();
    }
    // Paints the frame and all its children before it returns, so a benchmark can count the
    // painting without running a message loop.
    void Paint() { RedrawWindow(frame->m_hWnd, nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW | RDW_ALLCHILDREN); }
    // Four windows to a line, and every fifth one a title: 50 windows are 40 grids and 10 titles.
    // Window 7 is a grid at 900, 120. The 50th line up to a height of 1550, more than the frame's
    // 800, so there is something to scroll.
    void Fill(int windows)
    {
        int id;
        for (int n = 0; n < windows; ++n) {
            if (n % 5)
                container->Grid_AddWnd(n % 4 * 300, n / 4 * 120, 290, 110, id, "");
            else
                container->Title_AddWnd(n % 4 * 300, n / 4 * 120, 290, 24, id, "行情");
        }
        // Called once, after the last window is placed, and not for each of them.
        container->RefreshScrollWnd();
    }
};

void TurnAPageOf50Windows(benchmark::State& state)
{
    Page page;
    page.Fill(50);
    // The first page is made and painted untimed, so that each round starts with a full page to
    // give back.
    page.Paint();
    for (auto _ : state) {
        page.container->RecycleWndPool(false);
        page.Fill(50);
        page.Paint();
    }
}

void ScrollAPageOf50WindowsAnd200Overlays(benchmark::State& state)
{
    Page page;
    page.Fill(50);
    for (int n = 0; n < 200; ++n) {
        // Ten overlays to a line and twenty lines, spread to a height of 1580 and so over the part
        // of the page that is scrolled to as well.
        page.container->AddBkRegion(CRect(n % 10 * 110, n / 10 * 80, n % 10 * 110 + 100, n / 10 * 80 + 60), n * 1000,
                                    n * 2000, n % 4);
        page.container->AddBkText("沪深300", CRect(n % 10 * 110, n / 10 * 80, n % 10 * 110 + 100, n / 10 * 80 + 20),
                                  "宋体", -12, 0, false, false, false, 0);
    }
    page.Paint();
    int step = 0;
    for (auto _ : state) {
        // The position goes through 10, 20 and so on to 190 and then back to 0, so it differs from
        // the one before in every round.
        page.container->SetScrollPos32(0, ++step % 20 * 10);
        UpdateWindow(page.frame->m_hWnd);
        // Unlike Paint this does not invalidate anything: only what the scrolling itself left to
        // be painted is painted and measured.
        RedrawWindow(page.frame->m_hWnd, nullptr, nullptr, RDW_UPDATENOW | RDW_ALLCHILDREN);
    }
}

constexpr int kRows = 5000, kCols = 30;

void Fill5000x30ThroughTheContainer(benchmark::State& state)
{
    Page page;
    int id;
    page.container->Grid_AddWnd(0, 0, 1000, 700, id, "");
    char text[32];
    for (auto _ : state) {
        page.container->Grid_Clean(id);
        page.container->Grid_SetRowCount(id, kRows);
        page.container->Grid_SetColumnCount(id, kCols);
        for (int row = 0; row < kRows; ++row) {
            for (int col = 0; col < kCols; ++col) {
                // The longest text is 1878.63, for the last cell, so the buffer has ample room.
                // The next benchmark formats the same figures, so this cost is in both and the
                // difference between them is that of the container.
                _snprintf(text, sizeof text, "%.2f", row * 0.37 + col);
                page.container->Grid_SetItem(id, row, col, RGB(255, 255, 255), 0, text, 2);
            }
        }
    }
}

void Fill5000x30OfTheGridItself(benchmark::State& state)
{
    Page page;
    CGridCtrl grid;
    // The grid is a direct child of the frame and bypasses the container, with the same size,
    // rows, columns and texts as above.
    grid.Create(CRect(0, 0, 1000, 700), page.frame, 1);
    char text[32];
    for (auto _ : state) {
        grid.DeleteAllItems();
        grid.SetRowCount(kRows);
        grid.SetColumnCount(kCols);
        for (int row = 0; row < kRows; ++row) {
            for (int col = 0; col < kCols; ++col) {
                _snprintf(text, sizeof text, "%.2f", row * 0.37 + col);
                GV_ITEM item;
                item.row = row, item.col = col;
                // Each field that is filled below has its bit in the mask. The row and the column
                // only say which cell is meant and need none.
                item.mask =
                    GV_MASK_TEXT | GV_MASK_BKCLR | GV_MASK_FGCLR | GV_MASK_FORMAT | GV_MASK_MARGIN | GV_MASK_ALIGN;
                item.text = text;
                item.backColour = RGB(255, 255, 255);
                item.format = DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX | DT_END_ELLIPSIS | DT_RIGHT;
                item.margin = 1;
                item.textAlign = 2;
                grid.SetItem(&item);
            }
        }
    }
    // The grid's window is destroyed while the page and with it the parent frame still exist.
    grid.DestroyWindow();
}

// A grid goes back to the pool: no cell is made for that, whether it was full (1) or only large (0).
void FlushAPooledGridOf64000x30(benchmark::State& state)
{
    Page page;
    size_t made = 0;
    for (auto _ : state) {
        // Only RecycleWnd is timed. Making the grid and filling up to 1,920,000 cells happens
        // while the clock stands still.
        state.PauseTiming();
        int id;
        page.container->UGrid_AddWnd(0, 0, 1000, 700, id, "");
        page.container->UGrid_SetNumberCols(id, kCols, false);
        page.container->UGrid_SetNumberRows(id, 64000, false);
        // With an argument of 0 the condition fails at once and the grid keeps its 64,000 rows
        // without any text.
        for (int row = 0; state.range(0) && row < 64000; ++row)
            for (int col = 0; col < kCols; ++col)
                page.container->UGrid_QuickSetText(id, col, row, "600519");
        // The C library counts blocks that it maps directly apart from the others, so both figures
        // are needed to see large allocations too.
        const size_t before = mallinfo2().uordblks + mallinfo2().hblkhd;
        state.ResumeTiming();
        page.container->RecycleWnd(id);
        state.PauseTiming();
        const size_t after = mallinfo2().uordblks + mallinfo2().hblkhd;
        // The sizes are unsigned. If recycling frees more than it allocates, the plain difference
        // would wrap to a huge number, so such a round adds 0.
        made += after > before ? after - before : 0;
        // The clock has to run again at the end of the round, as the next one begins by pausing
        // it.
        state.ResumeTiming();
    }
    // Divides the total by the number of rounds, so the counter shows the growth for one recycled
    // grid.
    state.counters["bytes more"] = benchmark::Counter(static_cast<double>(made), benchmark::Counter::kAvgIterations);
}

// A list of links that is filled again and again costs what it did at first: compare 10 fillings with 2,000.
void FillAListOf1000Links(benchmark::State& state)
{
    Page page;
    int id;
    page.container->Grid_AddWnd(0, 0, 1000, 700, id, "");
    page.container->Grid_SetColumnCount(id, 10);
    page.container->Grid_SetFixedRowCount(id, 1);
    for (auto _ : state) {
        page.container->Grid_CleanNonFixedCell(id);
        // One fixed row and 1000 rows for the links. The loop starts at 1 because row 0 is the
        // fixed one, which the cleaning above leaves alone.
        page.container->Grid_SetRowCount(id, 1001);
        for (int row = 1; row <= 1000; ++row)
            page.container->Grid_SetItemUrl(id, row, 0, "http://news.example/600000");
    }
}

void Set1000HiddenStringsAgain(benchmark::State& state)
{
    Page page;
    int id;
    page.container->Grid_AddWnd(0, 0, 1000, 700, id, "");
    page.container->Grid_SetRowCount(id, 1000);
    page.container->Grid_SetColumnCount(id, 10);
    // Nothing is cleared between the rounds, so from the second one on each call replaces a string
    // that is already there.
    for (auto _ : state)
        for (int row = 0; row < 1000; ++row)
            page.container->Grid_SetHideStr(id, row, 0, "600000.SH");
}

BENCHMARK(FillAListOf1000Links)->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(FillAListOf1000Links)->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(Set1000HiddenStringsAgain)->Unit(benchmark::kMillisecond);
// The number of rounds is fixed because the library would choose it by the timed part alone, and
// the untimed filling takes far longer than that.
BENCHMARK(FlushAPooledGridOf64000x30)->Arg(0)->Arg(1)->Iterations(5)->Unit(benchmark::kMillisecond);
BENCHMARK(TurnAPageOf50Windows)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollAPageOf50WindowsAnd200Overlays)->Unit(benchmark::kMillisecond);
BENCHMARK(Fill5000x30ThroughTheContainer)->Unit(benchmark::kMillisecond);
BENCHMARK(Fill5000x30OfTheGridItself)->Unit(benchmark::kMillisecond);

}

BENCHMARK_MAIN();
