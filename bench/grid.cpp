// How long a grid takes for what a trader waits for: filling it, painting a page of 50 rows by 15 columns, live values,
// selecting and sizing.
#include "grid/GridCtrl.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kRows = 5000, kCols = 30, kRowHeight = 18, kColWidth = 100;
constexpr int kShownRows = 50, kShownCols = 15;

class BenchGrid : public CGridCtrl
{
public:
    using CGridCtrl::SelectAllCells;

    BenchGrid()
    {
        m_host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1600, 1000));
        // Room for 50 rows and the fixed one: 51 * 18 + 16 = 934 pixels high, and 15 * 100 + 16 =
        // 1516 wide.
        CGridCtrl::Create(CRect(0, 0, kShownCols * kColWidth + 16, (kShownRows + 1) * kRowHeight + 16), &m_host, 1,
                          WS_CHILD | WS_VISIBLE);
        // A copy of the default font, changed below and then given to all four kinds of default
        // cell: plain, fixed by row, by column, and by both.
        LOGFONT font = *GetDefaultCell(FALSE, FALSE)->GetFont();
        // Negative, so it is the height of the characters and not that of the line.
        font.lfHeight = -12;
        strcpy(font.lfFaceName, "Arial");
        for (const auto& [fixedRow, fixedCol] : {std::pair(0, 0), {0, 1}, {1, 0}, {1, 1}})
            GetDefaultCell(fixedRow, fixedCol)->SetFont(&font);
        SetDefCellHeight(kRowHeight);
        SetDefCellWidth(kColWidth);
        EnableTitleTips(FALSE);
    }
    ~BenchGrid() override
    {
        // The grid is a child of the host, so its window goes first, while both objects are still
        // whole.
        DestroyWindow();
        m_host.DestroyWindow();
    }

    void Shape(int rows, int cols)
    {
        // The fixed row is one of these rows, so they are set before it, and data begins at row 1:
        // Shape(5000, 30) leaves 4999 rows that scroll.
        SetRowCount(rows);
        SetColumnCount(cols);
        SetFixedRowCount(1);
    }
    void Fill()
    {
        for (int row = 0; row < GetRowCount(); ++row)
            FillRow(row);
    }
    void FillRow(int row)
    {
        for (int col = 0; col < GetColumnCount(); ++col)
            Put(row, col, row * 0.37 + col);
    }
    void Put(int row, int col, double value)
    {
        // One item is used again for all cells. Its mask names the text alone, so colours, fonts
        // and states of the cell are left as they are.
        m_item.row = row, m_item.col = col;
        m_item.text.Format("%.2f", value);
        SetItem(&m_item);
    }

private:
    GV_ITEM m_item {.mask = GV_MASK_TEXT};
    class Host : public CFrameWnd
    {
        // CFrameWnd would delete itself here. This host is a member of the grid and not from new,
        // so that must not happen.
        void PostNcDestroy() override {}
    } m_host;
};

struct FullGrid : BenchGrid
{
    FullGrid()
    {
        Shape(kRows, kCols);
        Fill();
        // Paints what filling has made invalid, so the first timed round does not pay for it.
        UpdateWindow();
    }
};

void Fill5000x30(benchmark::State& state)
{
    BenchGrid grid;
    for (auto _ : state) {
        // Without this the second round would overwrite existing cells instead of making them.
        grid.DeleteAllItems();
        grid.Shape(kRows, kCols);
        grid.Fill();
    }
}
BENCHMARK(Fill5000x30)->Unit(benchmark::kMillisecond);

void Fill5000x30RowByRow(benchmark::State& state)
{
    BenchGrid grid;
    for (auto _ : state) {
        grid.DeleteAllItems();
        // Only the fixed row at first. Row n exists once the count is n + 1, so the count is
        // raised before the row is filled.
        grid.Shape(1, kCols);
        for (int row = 1; row < kRows; ++row) {
            grid.SetRowCount(row + 1);
            grid.FillRow(row);
        }
    }
}
BENCHMARK(Fill5000x30RowByRow)->Unit(benchmark::kMillisecond);

void Paint50x15(benchmark::State& state)
{
    FullGrid grid;
    for (auto _ : state) {
        grid.Invalidate();
        // Paints at once, not when the queue runs dry, so the painting falls within the round.
        grid.UpdateWindow();
    }
}
BENCHMARK(Paint50x15)->Unit(benchmark::kMillisecond);

// Rows: 100 or 100,000, held by the owner alone.
void ScrollVirtualRows(benchmark::State& state)
{
    BenchGrid grid;
    grid.SetVirtualMode(TRUE);
    // Gives the same text for any cell, so next to nothing of the time goes into making texts. It
    // captures nothing, as a plain function pointer requires.
    grid.SetCallbackFunc(
        [](tagGV_DISPINFO* request, LPARAM) {
            request->item.text = "12.34";
            return 0;
        },
        0);
    grid.Shape(static_cast<int>(state.range(0)), kCols);
    // Starts at the bottom, where only a step up can move; the flag is flipped before use, so the
    // first step is up and the second comes back.
    grid.SendMessage(WM_VSCROLL, SB_BOTTOM);
    bool up = false;
    for (auto _ : state) {
        grid.SendMessage(WM_VSCROLL, (up = !up) ? SB_LINEUP : SB_LINEDOWN);
        grid.UpdateWindow();
    }
}
BENCHMARK(ScrollVirtualRows)->Arg(100)->Arg(100000)->Unit(benchmark::kMillisecond);

void LiveValues1000(benchmark::State& state)
{
    FullGrid grid;
    int round = 0;
    for (auto _ : state) {
        ++round;
        // Goes down the rows, then to the next column: n = 760 is row 11 and column 15 % 15 = 0.
        // The 1000 values fall on 750 cells, so those of the first five columns are written twice
        // before the one repaint.
        for (int n = 0; n < 1000; ++n)
            grid.Put(1 + n % kShownRows, n / kShownRows % kShownCols, round + n * 0.01);
        grid.UpdateWindow();
    }
}
BENCHMARK(LiveValues1000)->Unit(benchmark::kMillisecond);

// Far apart from each other.
void ScatteredLiveValues20(benchmark::State& state)
{
    FullGrid grid;
    unsigned place = 1;
    for (auto _ : state) {
        for (int n = 0; n < 20; ++n) {
            // A linear congruential generator: unsigned arithmetic wraps as it should, and the
            // fixed start gives the same places in every run. Row and column come from higher
            // bits, as the lowest ones repeat after few steps.
            place = place * 1103515245 + 12345;
            grid.Put(1 + (place >> 8) % kShownRows, (place >> 16) % kShownCols, place % 10000 * 0.01);
        }
        grid.UpdateWindow();
    }
}
BENCHMARK(ScatteredLiveValues20)->Unit(benchmark::kMicrosecond);

void OneLiveValue(benchmark::State& state)
{
    FullGrid grid;
    int round = 0;
    for (auto _ : state) {
        // The number grows each round, so the text is always a new one.
        grid.Put(7, 7, ++round);
        grid.UpdateWindow();
    }
}
BENCHMARK(OneLiveValue)->Unit(benchmark::kMicrosecond);

void OneLiveValueBesideMergedHeadings(benchmark::State& state)
{
    BenchGrid grid;
    const int rows = static_cast<int>(state.range(0));
    grid.Shape(rows, kCols);
    // The merged cells must lie in fixed columns, so there are two before the merging. One merge a
    // row makes 4,999 or 49,999 of them, none touching the cell that changes.
    grid.SetFixedColumnCount(2);
    for (int row = 1; row < rows; ++row)
        grid.MergeFixedCells(row, 0, row, 1, row, 0);
    grid.UpdateWindow();
    int round = 0;
    for (auto _ : state) {
        grid.SetItemText(7, 7, std::to_string(++round).c_str());
        grid.UpdateWindow();
    }
}
BENCHMARK(OneLiveValueBesideMergedHeadings)->Arg(5000)->Arg(50000)->Unit(benchmark::kMicrosecond);

// News come in at the top, and old ones go there.
void RowAtTheTopComesAndGoes(benchmark::State& state)
{
    BenchGrid grid;
    grid.Shape(static_cast<int>(state.range(0)), 5);
    for (auto _ : state) {
        // Right below the fixed row. Deleting the same row restores the count, so all rounds work
        // on equally many rows.
        grid.InsertRow("600000", 1);
        grid.DeleteRow(1);
    }
}
BENCHMARK(RowAtTheTopComesAndGoes)->Arg(1000)->Arg(100000)->Unit(benchmark::kMicrosecond);

void ScrollOneRow(benchmark::State& state)
{
    FullGrid grid;
    for (auto _ : state) {
        grid.SendMessage(WM_VSCROLL, SB_LINEDOWN);
        grid.UpdateWindow();
    }
}
// A set number, because the grid comes to its end: 4999 rows scroll and 50 show, so 4000 steps all
// move. Left to itself the library could go on to steps that do nothing.
BENCHMARK(ScrollOneRow)->Unit(benchmark::kMicrosecond)->Iterations(4000);

// By one column and by another, whose orders have nothing in common.
void Sort100000Rows(benchmark::State& state)
{
    BenchGrid grid;
    grid.Shape(100000, 5);
    grid.Fill();
    for (const int col : {1, 2}) {
        grid.SetColCompareFunction(col, CGridCtrl::pfnCellFloatCompare);
        // Multiplies by 7919 for column 1 and by 13926 for column 2: row 1 gets 79.19 and 139.26.
        // As 99991 is prime, rows 1 to 99991 all differ. The largest product, 99999 * 13926, is
        // about 1.39 billion and still fits an int.
        for (int row = 1; row < grid.GetRowCount(); ++row)
            grid.Put(row, col, row * (col * 6007 + 1912) % 99991 * 0.01);
    }
    // 3 - col swaps 1 and 2, so the first round sorts by column 2 and none finds the order it is
    // about to make.
    int col = 1;
    for (auto _ : state)
        grid.SortItems(col = 3 - col, TRUE);
}
BENCHMARK(Sort100000Rows)->Unit(benchmark::kMillisecond);

// A click, when a thousand or a million rows are selected, or none.
void ClickInTheMiddle(benchmark::State& state)
{
    BenchGrid grid;
    const int rows = static_cast<int>(state.range(0));
    grid.SetVirtualMode(TRUE);
    grid.Shape(rows, 3);
    grid.EnsureVisible(rows / 2, 1);
    // Five rows below the fixed ones: 18 + 90 = 108, in the sixth row shown. The 50 used for x
    // below is the middle of the first column.
    const int y = grid.GetFixedRowHeight() + 5 * kRowHeight;
    for (auto _ : state) {
        if (state.range(1)) {
            // Selecting and its painting stay outside the timing; without UpdateWindow here the
            // click would leave both repaints to be done together.
            state.PauseTiming();
            grid.SelectAllCells();
            grid.UpdateWindow();
            state.ResumeTiming();
        }
        grid.SendMessage(WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(50, y));
        // Ends the press, so that the next round starts a new click and not a drag.
        grid.SendMessage(WM_LBUTTONUP, 0, MAKELPARAM(50, y));
    }
}
BENCHMARK(ClickInTheMiddle)->ArgsProduct({{1000, 1000000}, {0, 1}})->Unit(benchmark::kMicrosecond);

void SelectAll150000(benchmark::State& state)
{
    BenchGrid grid;
    grid.Shape(kRows, kCols);
    for (auto _ : state) {
        grid.SelectAllCells();
        // A range of -1 holds no cell and so clears the selection; the next round then has
        // everything to select again.
        grid.SetSelectedRange(-1, -1, -1, -1);
    }
}
BENCHMARK(SelectAll150000)->Unit(benchmark::kMillisecond);

void SetColumnWidthOf100000Rows(benchmark::State& state)
{
    BenchGrid grid;
    grid.Shape(100000, 3);
    // 130 - width alternates between 80 and 50, so each call really changes the width.
    int width = 50;
    for (auto _ : state)
        grid.SetColumnWidth(1, width = 130 - width);
}
BENCHMARK(SetColumnWidthOf100000Rows)->Unit(benchmark::kMicrosecond);

void AutoSizeColumnOf100000Rows(benchmark::State& state)
{
    BenchGrid grid;
    grid.Shape(100000, 3);
    // The width is found from the texts, so they have to be there.
    grid.Fill();
    for (auto _ : state)
        grid.AutoSizeColumn(1);
}
BENCHMARK(AutoSizeColumnOf100000Rows)->Unit(benchmark::kMillisecond);
}

int main(int count, char** words)
{
    // MFC code reaches the application through this object, so it must exist before the first
    // window and outlive the last. This is why main is written out here.
    CWinApp application("bench");
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
