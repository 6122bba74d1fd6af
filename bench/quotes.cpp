// What the screen of quotes costs: 5,000 securities with 40 columns.
#include "quote/HQGridFrame.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kRows = 5000, kColumns = 40;

struct Quotes
{
    // Must come from new and is not deleted here: a CFrameWnd deletes itself once its window is
    // destroyed, which the destructor brings about.
    CFrameWnd* frame = new CFrameWnd;
    IHQGrid* grid;

    Quotes()
    {
        const CRect rect(0, 0, 1200, 800);
        frame->Create(nullptr, "", WS_POPUP | WS_VISIBLE, rect);
        grid = CreateHQGrid(frame, rect, WS_CHILD | WS_VISIBLE, 1);
        for (int column = 0; column < kColumns; ++column) {
            hq_head head {};
            _snprintf(head.title, sizeof head.title, "%d", column);
            head.width = 60;
            head.decimals = 2;
            // Goes together with Value: columns 0 and 1 hold text and have type 0, the 38 others
            // hold numbers and have type 1.
            head.value_type = column > 1;
            head.color_mode = 3;
            head.mine_cell = column == 2;
            grid->Grid_InsertHead(&head, 0);
        }
    }
    ~Quotes()
    {
        DeleteHQGrid(grid);
        frame->DestroyWindow();
    }
    void Fill()
    {
        for (int row = 0; row < kRows; ++row)
            for (int column = 0; column < kColumns; ++column)
                grid->Grid_SetCellData(Value(row, column, 0), column, row, 10, 0, "", "", false);
    }
    // Columns 0 and 1 both get the security's code, whatever the time: row 3 gives 600003. The
    // others get a price from 10.00 to 10.99: row 3, column 2, time 0 makes 21 + 6 = 27 and so
    // 10.27. The benchmarks look rows up by the code in column 1.
    static hq_cell Value(int row, int column, int time)
    {
        hq_cell cell;
        if (column > 1)
            cell.value.fraction = 10 + (row * 7 + column * 3 + time) % 100 * 0.01;
        else
            cell.text = std::to_string(600000 + row).c_str();
        return cell;
    }
    // Reaches the control behind the interface through the windows: the first child of the frame,
    // then that child's own child with the ID 10000. The static_cast checks nothing, so both the
    // ID and the class must stay as they are in the grid.
    HQGridCtrl& Grid() { return *static_cast<HQGridCtrl*>(frame->GetWindow(GW_CHILD)->GetDlgItem(10000)); }
    void Paint() { Grid().UpdateWindow(); }
};

void FillRowByRow(benchmark::State& state)
{
    Quotes quotes;
    for (auto _ : state) {
        quotes.grid->Grid_ClearNonHeadCell();
        quotes.Fill();
    }
}

// A second of the market: ten thousand values, painted in 20 pictures.
void TenThousandValues(benchmark::State& state)
{
    Quotes quotes;
    quotes.Fill();
    quotes.Paint();
    int time = 0;
    for (auto _ : state) {
        for (int n = 0; n < 10000; ++n) {
            // Scatters the changes over rows 0 to 4999 and columns 2 to 39, past the two columns
            // of codes: n = 1 gives row 31, column 19. Row and column together repeat only after
            // 95,000 steps, so the 10,000 values of a pass go to 10,000 different cells.
            const int row = n * 31 % kRows, column = 2 + n * 17 % (kColumns - 2);
            quotes.grid->Grid_UpdateCellData(Quotes::Value(row, column, ++time), column, row, 10.5);
            // True for n = 0, 500 and so on to 9500, which makes the 20 pictures. The values after
            // the last one are painted with the first picture of the next pass.
            if (n % 500 == 0)
                quotes.Paint();
        }
    }
}

void FindAThousandRowsAfterSorting(benchmark::State& state)
{
    Quotes quotes;
    quotes.Fill();
    bool ascending = false;
    for (auto _ : state) {
        state.PauseTiming();
        // Turns the order round before each timed part, so the lookups cannot go on using row
        // positions from the pass before.
        quotes.Grid().SortItems(1, ascending = !ascending);
        state.ResumeTiming();
        for (int n = 0; n < 1000; ++n)
            benchmark::DoNotOptimize(quotes.grid->Grid_GetRowSeq(1, std::to_string(600000 + n * 5)));
    }
}

void FindAThousandRowsByTwoKeysInTurn(benchmark::State& state)
{
    Quotes quotes;
    quotes.Fill();
    // Even n search column 1, odd n column 2, so no two lookups in a row use the same column.
    for (auto _ : state)
        for (int n = 0; n < 1000; ++n)
            benchmark::DoNotOptimize(quotes.grid->Grid_GetRowSeq(1 + n % 2, std::to_string(600000 + n * 5)));
}
BENCHMARK(FindAThousandRowsByTwoKeysInTurn)->Unit(benchmark::kMillisecond);

// A host asks for a security's row, and adds one for those that are new.
void FillByKey(benchmark::State& state)
{
    Quotes quotes;
    for (auto _ : state) {
        quotes.grid->Grid_ClearNonHeadCell();
        // A negative result means that no row has the code yet. Since the grid has just been
        // cleared, each code is looked up once and then added, and lookups and insertions
        // alternate while the grid grows.
        for (int row = 0; row < kRows; ++row)
            if (quotes.grid->Grid_GetRowSeq(1, std::to_string(600000 + row)) < 0)
                quotes.grid->Grid_SetCellData(Quotes::Value(row, 1, 0), 1, row, 10, 0, "", "", false);
    }
}

// Half of the securities leave the list, each known by its code.
void HalfOfTheRowsGoByKey(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        Quotes quotes;
        quotes.Fill();
        state.ResumeTiming();
        // Takes out 600000, 600002 and so on to 604998, 2500 rows in all. Each is found by its
        // code just before it goes, so it does not matter how far earlier deletions have moved it.
        for (int row = 0; row < kRows; row += 2)
            quotes.grid->Grid_DeleteRow(quotes.grid->Grid_GetRowSeq(1, std::to_string(600000 + row)) + 1);
    }
}
BENCHMARK(HalfOfTheRowsGoByKey)->Unit(benchmark::kMillisecond);

void FiveHundredCellsLightUpAndGoOut(benchmark::State& state)
{
    Quotes quotes;
    quotes.Fill();
    quotes.Paint();
    int time = 0;
    for (auto _ : state) {
        for (int row = 0; row < 500; ++row)
            quotes.grid->Grid_UpdateCellData(Quotes::Value(row, 2, ++time), 2, row, 10.5);
        quotes.Paint();
        quotes.grid->Grid_ClearFlickerQueue();
    }
}

// Benchmarks run in the order in which they are registered, so these five come after the two
// registered beside their functions.
BENCHMARK(FillRowByRow)->Unit(benchmark::kMillisecond);
BENCHMARK(TenThousandValues)->Unit(benchmark::kMillisecond);
BENCHMARK(FindAThousandRowsAfterSorting)->Unit(benchmark::kMillisecond);
BENCHMARK(FillByKey)->Unit(benchmark::kMillisecond);
BENCHMARK(FiveHundredCellsLightUpAndGoOut)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
