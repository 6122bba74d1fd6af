// What every sorted column and every figure runs through.
#include "grid/CellCompare.h"
#include "text/Figures.h"
#include "text/StringSplit.h"
#include "grid/GridCell.h"

#include <benchmark/benchmark.h>

#include <random>

namespace {

// A column of 5,000 rows, sorted from the same disorder each time.
void sortColumn(benchmark::State& state, int (*compare)(LPARAM, LPARAM, LPARAM), const char* (*text)(int))
{
    // A fixed seed gives the same numbers in each run, which keeps the figures and the count of
    // comparisons comparable.
    std::mt19937 random(1);
    // The vector gets its full size here and must not grow later, because the rows to sort are
    // pointers to its elements.
    std::vector<CGridCell> cells(5000);
    std::vector<LPARAM> shuffled;
    for (CGridCell& cell : cells) {
        cell.SetText(text(static_cast<int>(random() % 10'000'000)));
        shuffled.push_back(reinterpret_cast<LPARAM>(&cell));
    }
    long comparisons = 0;
    for (auto _ : state) {
        // Each pass needs a fresh copy, or all but the first would sort a column already in order.
        // The copying is within the measured time.
        std::vector<LPARAM> rows = shuffled;
        // The comparer answers with a sign, of which std::sort needs only "less". The comma counts
        // the call before making it.
        std::sort(rows.begin(), rows.end(), [&](LPARAM a, LPARAM b) { return ++comparisons, compare(a, b, 0) < 0; });
        benchmark::DoNotOptimize(rows.data());
    }
    // The count runs over all passes, so it is divided into an average for one sort.
    state.counters["comparisons"] = static_cast<double>(comparisons) / static_cast<double>(state.iterations());
}

const char* volume(int number)
{
    // The next call writes over these buffers, so a result holds only until then. The same goes
    // for the other makers of texts that print into a static buffer.
    static char text[32], plain[32];
    _snprintf(plain, sizeof plain, "%d", number);
    return AddThousandSeparator(text, plain, lstrlen(plain));
}
const char* price(int number)
{
    static char text[32];
    // 1234567 becomes "12345.67".
    _snprintf(text, sizeof text, "%.2f", number / 100.0);
    return text;
}
const char* date(int number)
{
    static char text[32];
    // Days end at 28, so each date exists in its month. 1234567 gives "1997-05-14".
    _snprintf(text, sizeof text, "%d-%02d-%02d", 1990 + number % 30, 1 + number / 30 % 12, 1 + number / 360 % 28);
    return text;
}
const char* rating(int number)
{
    // Seven words over 5,000 rows mean that a great many comparisons meet equal texts.
    constexpr const char* kWords[] = {"买入", "增持", "中性", "减持", "卖出", "--", "强烈推荐"};
    return kWords[number % 7];
}

}

// Each comparer is paired with the maker of the kind of text it is to order.
BENCHMARK_CAPTURE(sortColumn, volumes, pfnCellIntCompare, volume)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(sortColumn, prices, pfnCellDoubleCompare, price)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(sortColumn, dates, pfnCellDateCompare, date)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(sortColumn, ratings, pfnCellRatingCompare, rating)->Unit(benchmark::kMillisecond);

static void splitMegabytes(benchmark::State& state)
{
    std::string text;
    // The argument counts megabytes of 2^20 bytes. Pieces of 13 bytes overshoot it slightly, so
    // the rate below uses the real size.
    while (text.size() < static_cast<size_t>(state.range(0)) << 20)
        text += "600000|10.25|";
    for (auto _ : state)
        benchmark::DoNotOptimize(zam_string_split(text, "|"));
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(splitMegabytes)->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

static void formatFigure(benchmark::State& state)
{
    CString text;
    // The value grows with each pass, so the same text is not formatted over and over.
    double value = 0;
    for (auto _ : state)
        text.Format("%.2f", value += 12.345);
}
BENCHMARK(formatFigure);

BENCHMARK_MAIN();
