// How long the extended grid takes for a page of 60 rows by 25 columns whose cells have types, for the tick of its
// running texts, and for texts that are fitted into their cells.
#include "sheet/SheetControl.h"
#include "sheet/cells/CellTypes.h"
#include "sheet/cells/MarqueeType.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kRows = 60, kCols = 25, kRowHeight = 16, kColWidth = 72;

class TypeSheet : public CUGCtrl
{
public:
    TypeSheet()
    {
        // The cells take 25 * 72 = 1800 by 60 * 16 = 960 pixels, and 40 and 20 are added, so the
        // window is 1840 by 980 and has room for the whole page.
        const CRect place(0, 0, 40 + kCols * kColWidth, 20 + kRows * kRowHeight);
        m_host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, place);
        CreateGrid(WS_CHILD | WS_VISIBLE, place, &m_host, 1);
        SetDefFont(AddFont("宋体", -12, FW_NORMAL));
        SetDefRowHeight(kRowHeight);
        SetDefColWidth(kColWidth);
        SetNumberCols(kCols, FALSE);
        SetNumberRows(kRows, FALSE);
        AdjustComponentSizes();
        // Both vectors get one entry for each kind, null types included, so a kind can be used
        // directly as an index into m_ids. A kind for which MakeCellType returns nothing keeps its
        // own number as its id.
        for (int kind = 0; kind < CellKindCount; ++kind) {
            m_types.push_back(MakeCellType(kind));
            m_ids.push_back(m_types.back() ? AddCellType(m_types.back().get()) : kind);
        }
    }
    // The window has to go here, in the body: the members, among them the cell types and the host
    // window, are destroyed only afterwards.
    ~TypeSheet() override { DestroyWindow(); }

    void Put(int col, long row, int kind)
    {
        CUGCell cell;
        // The cell is read first, so whatever Put does not set stays as it was.
        GetCell(col, row, &cell);
        cell.SetCellType(static_cast<int>(m_ids[kind]));
        cell.SetLabelText("buy\nsell\n");
        // The pie gets lines of text as its value, every other kind a number from 0 to 99: row 2,
        // column 3 gives 74 + 33 = 107 and so 7.
        if (kind == PieChartCellKind)
            cell.SetText("0\n0\n0\n3\n");
        else
            cell.SetNumber((row * 37 + col * 11) % 100);
        SetCell(col, row, &cell);
    }

private:
    class Host : public CFrameWnd
    {
        // CFrameWnd would delete itself here, but this host is a member and not on the heap.
        void PostNcDestroy() override {}
    } m_host;
    // Owns the types. The grid is given bare pointers to them, so they must outlive its window.
    std::vector<std::unique_ptr<CUGCellType>> m_types;
    std::vector<long> m_ids;
};

void Paint1500MixedCells(benchmark::State& state)
{
    TypeSheet sheet;
    for (long row = 0; row < kRows; ++row)
        for (int col = 0; col < kCols; ++col)
            sheet.Put(col, row, static_cast<int>(row * kCols + col) % CellKindCount);
    // A first drawing outside the loop keeps the work that is done only once out of the measured
    // time.
    sheet.RedrawAll();
    for (auto _ : state)
        sheet.RedrawAll();
}
BENCHMARK(Paint1500MixedCells)->Unit(benchmark::kMillisecond);

void PaintPageOf(benchmark::State& state)
{
    TypeSheet sheet;
    for (long row = 0; row < kRows; ++row)
        for (int col = 0; col < kCols; ++col)
            sheet.Put(col, row, static_cast<int>(state.range(0)));
    sheet.RedrawAll();
    for (auto _ : state)
        sheet.RedrawAll();
}
// One run for each kind, the last one included, so that an expensive kind shows up on its own and
// not only in the mixed page.
BENCHMARK(PaintPageOf)->DenseRange(NormalCellKind, CellKindCount - 1)->Unit(benchmark::kMillisecond);

// With so many decimals, or as many as they have (below 0).
void PaintPageOfPrices(benchmark::State& state)
{
    TypeSheet sheet;
    for (long row = 0; row < kRows; ++row)
        for (int col = 0; col < kCols; ++col) {
            CUGCell cell;
            // Row 1, column 2 gives 3723 * 0.37 = 1377.51. Products of 0.37 have up to two
            // decimals, which makes the run with -1 comparable to the one with 2.
            cell.SetNumber((row * 3701 + col * 11) % 9973 * 0.37);
            if (state.range(0) >= 0)
                cell.SetNumberDecimals(static_cast<int>(state.range(0)));
            sheet.SetCell(col, row, &cell);
        }
    for (auto _ : state)
        sheet.RedrawAll();
}
BENCHMARK(PaintPageOfPrices)->Arg(2)->Arg(-1)->Unit(benchmark::kMillisecond);

// The using declaration makes the inherited TimerProc public, so a tick can be called directly
// instead of waiting for a timer.
struct Ticker : CUGMarqueeType
{
    using CUGMarqueeType::TimerProc;
};

void Tick200RunningTexts(benchmark::State& state)
{
    TypeSheet sheet;
    for (long row = 0; row < kRows; ++row)
        for (int col = 0; col < kCols; ++col)
            sheet.Put(col, row, row < 20 && col < 10 ? MarqueeCellKind : NormalCellKind);
    sheet.RedrawAll();
    CUGCell cell;
    // Cell 0, 0 is one of the 20 * 10 running texts, so its type is the id that the timer
    // procedure is given below.
    sheet.GetCell(0, 0, &cell);
    for (auto _ : state)
        Ticker::TimerProc(sheet.m_hWnd, WM_TIMER, cell.GetCellType(), 0);
}
BENCHMARK(Tick200RunningTexts)->Unit(benchmark::kMillisecond);
}

int main(int count, char** words)
{
    // The application object is made before the first benchmark opens a window and lives until all
    // have run, which is why main is written out here.
    CWinApp application("bench");
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
