// How long a trader waits for copying and pasting 5,000 rows by 10 columns, and for sorting 20,000 rows by 30 columns.
#include "grid/GridCtrl.h"

#include <benchmark/benchmark.h>

namespace {

class BenchGrid : public CGridCtrl
{
public:
    // Each cell gets row * 0.37 + col with two decimals, so row 2, column 3 shows 3.74. The first
    // painting is done here, before a benchmark starts its clock.
    BenchGrid(int rows, int cols)
    {
        m_host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1600, 1000));
        Create(CRect(0, 0, 1500, 900), &m_host, 1, WS_CHILD | WS_VISIBLE);
        SetRowCount(rows);
        SetColumnCount(cols);
        for (int row = 0; row < rows; ++row)
            for (int col = 0; col < cols; ++col)
                SetItemTextFmt(row, col, "%.2f", row * 0.37 + col);
        UpdateWindow();
    }
    ~BenchGrid() override
    {
        // The grid's window goes first, while its parent, a member of this object, still exists.
        DestroyWindow();
        m_host.DestroyWindow();
    }

private:
    class Host : public CFrameWnd
    {
        // CFrameWnd's own version deletes the object, but this one is a member and was not made
        // with new.
        void PostNcDestroy() override {}
    } m_host;
};

void Copy5000x10(benchmark::State& state)
{
    BenchGrid grid(5000, 10);
    grid.SetSelectedRange(grid.GetCellRange());
    for (auto _ : state)
        grid.OnEditCopy();
}
BENCHMARK(Copy5000x10)->Unit(benchmark::kMillisecond);

void Paste5000x10(benchmark::State& state)
{
    BenchGrid grid(5000, 10);
    grid.SetSelectedRange(grid.GetCellRange());
    // Fills the clipboard once; every pass below pastes the same 50,000 texts.
    grid.OnEditCopy();
    for (auto _ : state) {
        state.PauseTiming();
        for (int row = 0; row < 5000; ++row) // so that every cell changes
            for (int col = 0; col < 10; ++col)
                grid.SetItemText(row, col, "");
        state.ResumeTiming();
        grid.OnEditPaste();
        grid.UpdateWindow();
    }
}
BENCHMARK(Paste5000x10)->Unit(benchmark::kMillisecond);

// As text, as numbers; there and back in turn.
void Sort20000x30(benchmark::State& state)
{
    BenchGrid grid(20000, 30);
    // Argument 0 compares texts, 1 compares numbers. The order differs: column 3 has 3.00 in row 0
    // and 10.03 in row 19, and as text 10.03 comes first.
    const GridCompare compare = state.range(0) ? CGridCtrl::pfnCellFloatCompare : CGridCtrl::pfnCellTextCompare;
    BOOL ascending = TRUE;
    for (auto _ : state) {
        // The first pass sorts downwards, since the column is filled with rising numbers. After
        // that each pass has to reverse what the last one left.
        grid.SortItems(compare, 3, ascending = !ascending);
        grid.UpdateWindow();
    }
}
BENCHMARK(Sort20000x30)->ArgName("numbers")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);
}

int main(int count, char** words)
{
    // MFC code reaches the application object through AfxGetApp, so it is made before the first
    // benchmark and outlives the last. BENCHMARK_MAIN would leave no place for it.
    CWinApp application("bench");
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
