// How long an extended grid's cells take without any window: 100,000 rows of 20 texts filled, sorted and searched, a
// part of them copied; and how much memory a text takes.
#include "sheet/SheetOwner.h"
#include "sheet/SheetState.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

namespace {

constexpr int kRows = 100'000, kCols = 20;

// Stands where the grid would be.
struct BenchSheet : SheetOwner
{
    CUGGridInfo sheet;
    CUGMem& cells = sheet.m_ownSource;

    BenchSheet()
    {
        cells.SetOwner(this);
        sheet.m_numberRows = kRows;
        sheet.m_numberCols = kCols;
    }
    // As the grid sets the text of one cell: what is kept stays, but for the text.
    void SetText(int col, long row, LPCSTR text)
    {
        m_scratch.ClearAll();
        m_scratch.SetPropertyFlags(0);
        cells.GetCell(col, row, &m_scratch);
        m_scratch.SetText(text);
        cells.SetCell(col, row, &m_scratch);
    }
    void Fill(const std::vector<std::string>& texts)
    {
        for (long row = 0; row < kRows; ++row)
            for (int col = 0; col < kCols; ++col)
                SetText(col, row, texts[(row * 7919 + col * 31) % texts.size()].c_str());
    }

    CUGGridInfo* CurrentSheet() override { return &sheet; }
    CUGDrawHint* CellHints() override { return nullptr; }
    CString ShownText(int col, long row) override
    {
        m_scratch.SetPropertyFlags(0);
        cells.GetCell(col, row, &m_scratch);
        return m_scratch.GetText();
    }
    void OnSelectionChanged(int, long, int, long, int) override {}
    void RowsSorted(long, const std::vector<int>&) override {}
    int OnSortEvaluate(CUGCell* first, CUGCell* second, int flags) override
    {
        if (flags & 2)
            std::swap(first, second);
        const auto text = [](CUGCell* cell) { return reinterpret_cast<const BYTE*>(cell->GetText()); };
        return !text(first) ? 1 : !text(second) ? -1 : _mbscmp(text(first), text(second));
    }

private:
    CUGCell m_scratch;
};

std::vector<std::string> prices()
{
    std::vector<std::string> texts;
    for (int i = 0; i < 65'537; ++i)
        texts.push_back(std::to_string(i * 37 % 9973) + "." + std::to_string(10 + i % 90));
    return texts;
}

size_t memoryInUse()
{
    const auto memory = mallinfo2();
    return memory.uordblks + memory.hblkhd;
}

void Fill100000x20(benchmark::State& state)
{
    const auto texts = prices();
    for (auto _ : state) {
        state.PauseTiming();
        auto sheet = std::make_unique<BenchSheet>();
        const size_t before = memoryInUse();
        state.ResumeTiming();
        sheet->Fill(texts);
        state.PauseTiming();
        state.counters["bytes a text"] = double(memoryInUse() - before) / kRows / kCols;
        sheet.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(Fill100000x20)->Unit(benchmark::kMillisecond);

// Up and down in turn, each time from a column that is in no order.
void Sort100000(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Fill(prices());
    int turn = 0;
    for (auto _ : state) {
        int col = turn++ % kCols;
        sheet.cells.SortBy(col, turn % 2 ? 0 : 2);
    }
}
BENCHMARK(Sort100000)->Unit(benchmark::kMillisecond);

void FindNothing(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Fill(prices());
    for (auto _ : state) {
        CString text = "nowhere";
        int col = 0;
        long row = 0;
        benchmark::DoNotOptimize(sheet.cells.FindNext(&text, &col, &row, static_cast<int>(state.range(0))));
    }
}
BENCHMARK(FindNothing)->ArgName("flags")->Arg(9)->Arg(11)->Unit(benchmark::kMillisecond);

// As a copy to the clipboard reads them: one selected cell after the other.
void CopySelected(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Fill(prices());
    CUGMultiSelect& selection = *sheet.sheet.m_multiSelect;
    selection.SetOwner(&sheet, &sheet.sheet);
    selection.SelectMode(1);
    selection.StartBlock(0, 50'000);
    selection.EndBlock(kCols - 1, 50'000 + state.range(0) - 1);
    for (auto _ : state) {
        CString all;
        CUGCell cell;
        int col;
        long row;
        for (int end = selection.EnumFirstSelected(&col, &row); !end; end = selection.EnumNextSelected(&col, &row)) {
            cell.SetPropertyFlags(0);
            sheet.cells.GetCell(col, row, &cell);
            all += cell.GetText();
        }
        benchmark::DoNotOptimize(all);
    }
}
BENCHMARK(CopySelected)->ArgName("rows")->Arg(1000)->Arg(10'000)->Unit(benchmark::kMillisecond);

// The texts of a page of 60 x 30 numbers, as painting asks for them: with 2 decimals, with all.
void ShowNumbers(benchmark::State& state)
{
    CUGCell cell;
    if (state.range(0) >= 0)
        cell.SetNumberDecimals(static_cast<int>(state.range(0)));
    for (auto _ : state)
        for (int i = 0; i < 60 * 30; ++i) {
            cell.SetNumber(i * 37.01);
            benchmark::DoNotOptimize(cell.GetText());
        }
}
BENCHMARK(ShowNumbers)->ArgName("decimals")->Arg(2)->Arg(-1)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
