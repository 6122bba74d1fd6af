// Report pages, and grids with their looks on the way into a saved workbook.
#include "ZAMCommon.h"

#include "container/Container.h"
#include "container/QuietListener.h"
#include "grid/GridCtrl.h"
#include "pages/ScrollContainer.h"
#include "reports/VList.h"
#include "user/Answers.h"

#include <benchmark/benchmark.h>

namespace {

// Both the name laid ready for the saving and the one it must return.
constexpr char kFile[] = "/tmp/bench-pages.xls";

// Texts, whole numbers and prices in turn.
void SaveGridWithLooks(benchmark::State& state)
{
    const int rows = static_cast<int>(state.range(0)), columns = static_cast<int>(state.range(1));
    CFrameWnd& host = *new CFrameWnd; // ends with its window
    host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 900, 700));
    const CRect rect(0, 0, 800, 600);
    IZAMContainer* const page = CreateZAMContainerInstance(&host, &rect, 0);
    int id = -1;
    page->Grid_AddWnd(0, 0, 800, 600, id, "");
    page->Grid_SetRowCount(id, rows);
    page->Grid_SetColumnCount(id, columns);
    page->Grid_SetFixedRowCount(id, 1);
    static constexpr const char* kTexts[] = {"600000", "1200", "12.34"};
    // Type and text go together by col % 3: "600000" as text, "1200" as a whole number, "12.34" as
    // a price.
    for (int col = 0; col < columns; ++col) {
        page->Grid_SetColumnType(id, col,
                                 col % 3 == 0   ? VSL_GRIDCOL_TEXT
                                 : col % 3 == 1 ? VSL_GRIDCOL_INT
                                                : VSL_GRIDCOL_FLOAT);
        // Takes in the fixed row. The last colour differs by one step of blue between odd and even
        // rows, so neighbours in a column never look quite the same.
        for (int row = 0; row < rows; ++row)
            page->Grid_SetItem(id, row, col, RGB(255, 255, 255), RGB(200, 0, row % 2), kTexts[col % 3], 0);
    }
    for (auto _ : state) {
        state.PauseTiming();
        // Removed first, so no round writes over the file of the one before; the answer is laid
        // ready anew for each saving. Both stay outside the timing.
        DeleteFile(kFile);
        user::answers::LayReady({.file = kFile});
        state.ResumeTiming();
        // Any other result is reported as an error, so a failed saving does not pass for a fast
        // one.
        if (page->ContainerSaveExcel(std::to_string(id), "行情") != kFile)
            state.SkipWithError("not saved");
    }
    DeleteFile(kFile);
    DeleteZAMContainerInstance(page);
    host.DestroyWindow();
}
// 65,536 rows are all that a sheet of an .xls file can hold. With 30 columns that makes 1,966,080
// cells, hence the fixed three rounds.
BENCHMARK(SaveGridWithLooks)->Args({2000, 50})->Args({65536, 30})->Unit(benchmark::kMillisecond)->Iterations(3);

// A page of 50 lists gets another width.
void SizeReportPage(benchmark::State& state)
{
    CFrameWnd& host = *new CFrameWnd; // ends with its window
    host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 1000, 800));
    ScrollContainer page;
    page.Create(&host, CRect(0, 0, 900, 700), WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, 1);
    for (int i = 0; i < 50; ++i) {
        int id = -1;
        // AddWnd serves several kinds of window, so the cast gets at the functions of a list.
        auto* const list = dynamic_cast<VList*>(page.AddWnd("表", EWndType::List, id));
        for (int col = 0; col < 8; ++col) {
            sg_head head;
            strcpy(head.title, "指标");
            head.width = 120;
            // The column goes in before its cells are set. In all there are 50 * 8 * 20 = 8,000
            // cells.
            list->InsertHead(&head);
            for (int row = 0; row < 20; ++row)
                list->SetCellData({{}, "12.34"}, col, row);
        }
    }
    // The width the page was made with, so the first round goes to 880 and the second back to 900.
    // Moving to the same size would send no WM_SIZE.
    int width = 900;
    for (auto _ : state)
        page.MoveWindow(0, 0, width = width == 900 ? 880 : 900, 700);
    // The page is a local object and its window a child of the host, so it is closed before the
    // host takes it along.
    page.DestroyWindow();
    host.DestroyWindow();
}
BENCHMARK(SizeReportPage)->Unit(benchmark::kMicrosecond);
}

BENCHMARK_MAIN();
