// How long the extended grid takes for what a trader waits for: filling and sorting sheets, painting a page of 60 rows
// by 30 columns, scrolling by a row, live values, growing, copying.
#include "sheet/SheetControl.h"

#include "afxdlgs.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kShownRows = 60, kShownCols = 30, kRowHeight = 16, kColWidth = 60;

class BenchSheet : public CUGCtrl
{
public:
    BenchSheet()
    {
        // Room for exactly 30 columns of 60 pixels, plus 40 at the side and the scroll bar: 1840
        // and the bar's width. The height is worked out the same way from the 60 rows, 980 and the
        // bar.
        const int width = 40 + kShownCols * kColWidth + GetSystemMetrics(SM_CXVSCROLL);
        const int height = 20 + kShownRows * kRowHeight + GetSystemMetrics(SM_CYHSCROLL);
        m_host.Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, width, height));
        CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, width, height), &m_host, 1);
        SetDefFont(AddFont("宋体", -12, FW_NORMAL));
    }
    // Destroys the sheet's window while m_host, its parent, is still there; members go only after
    // this body.
    ~BenchSheet() override { DestroyWindow(); }

    void Shape(long rows, int cols)
    {
        SetDefRowHeight(kRowHeight);
        SetDefColWidth(kColWidth);
        SetNumberCols(cols, FALSE);
        SetNumberRows(rows, FALSE);
    }
    void Fill()
    {
        char text[16];
        for (long row = 0; row < GetNumberRows(); ++row)
            for (int col = 0; col < GetNumberCols(); ++col) {
                snprintf(text, sizeof text, "%.2f", row * 0.37 + col);
                // The sheet takes the column first and then the row. The longest text the
                // benchmarks here make is 37028.63, well within the buffer.
                QuickSetText(col, row, text);
            }
    }

private:
    class Host : public CFrameWnd
    {
        void PostNcDestroy() override {}
    } m_host;
};

// A sheet that is filled and painted before the timing begins. By default it has twice as many
// columns as can be shown, so half of each row lies out of view.
struct FullSheet : BenchSheet
{
    explicit FullSheet(long rows = 5000, int cols = 2 * kShownCols)
    {
        Shape(rows, cols);
        Fill();
        RedrawAll();
    }
};

void Fill100000x20(benchmark::State& state)
{
    for (auto _ : state) {
        // Made anew in each pass, so creating and destroying the sheet is timed together with the
        // filling.
        BenchSheet sheet;
        sheet.Shape(100000, 20);
        sheet.Fill();
    }
}
BENCHMARK(Fill100000x20)->Unit(benchmark::kMillisecond);

void Sort100000Rows(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Shape(100000, 5);
    sheet.Fill();
    const bool areTexts = state.range(0); // or numbers
    for (const int col : {1, 2})
        for (long row = 0; row < sheet.GetNumberRows(); ++row) {
            // Scrambles the values: row 1 gets 79.19 in column 1 and 139.26 in column 2. As 99991
            // is a prime, the first 99,991 rows all differ and the last nine repeat rows 0 to 8.
            // The largest product, 99999 * 13926, still fits a long of 32 bits; more rows or a
            // larger factor may not.
            const double value = row * (col * 6007 + 1912) % 99991 * 0.01;
            CString text;
            text.Format("%.2f", value);
            areTexts ? sheet.QuickSetText(col, row, text) : sheet.QuickSetNumber(col, row, value);
        }
    int col = 1;
    for (auto _ : state)
        sheet.SortBy(col = 3 - col);
}
BENCHMARK(Sort100000Rows)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// Through the dialog, as a person does.
void ReplaceIn60000Rows(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Shape(60000, 5);
    sheet.Fill();
    sheet.ReplaceDialog();
    CFindReplaceDialog* dialog = nullptr;
    // Looks through the top-level windows for the dialog that ReplaceDialog has opened.
    // FromHandlePermanent gives null for windows that have no MFC object in this thread, and
    // dynamic_cast passes null on, so windows of other programs are skipped.
    for (HWND w = ::GetTopWindow(nullptr); w && !dialog; w = ::GetWindow(w, GW_HWNDNEXT))
        dialog = dynamic_cast<CFindReplaceDialog*>(CWnd::FromHandlePermanent(w));
    bool isTurned = false;
    for (auto _ : state) {
        // Every pass undoes the one before: 3.74 becomes 3:74 and then 3.74 again, so there is
        // something to replace in each cell every time.
        isTurned = !isTurned;
        strcpy(dialog->m_fr.lpstrFindWhat, isTurned ? "." : ":");
        strcpy(dialog->m_fr.lpstrReplaceWith, isTurned ? ":" : ".");
        dialog->m_fr.Flags = FR_DOWN | FR_REPLACEALL;
        // The registered message is how a find and replace dialog tells its owner what was
        // pressed; the flags set above stand for the Replace All button.
        sheet.SendMessage(RegisterWindowMessage(FINDMSGSTRING), 0, reinterpret_cast<LPARAM>(&dialog->m_fr));
    }
    // Not deleted here: the dialog object deletes itself when its window is destroyed.
    dialog->DestroyWindow();
}
BENCHMARK(ReplaceIn60000Rows)->Unit(benchmark::kMillisecond);

void Paint60x30(benchmark::State& state)
{
    FullSheet sheet;
    for (auto _ : state)
        sheet.RedrawAll();
}
BENCHMARK(Paint60x30)->Unit(benchmark::kMillisecond);

// One long text in each row, and nothing beside it: every empty cell looks for it.
void PaintTextsThatRunOn(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Shape(5000, kShownCols);
    // Only the rows in view get a text, since no others are painted.
    for (long row = 0; row < kShownRows; ++row) {
        sheet.QuickSetText(0, row, "a text as long as five columns, and it goes on and on until nobody reads it");
        for (int col = 0; col < kShownCols; ++col)
            sheet.QuickSetAlignment(col, row, ugaLeft);
    }
    for (auto _ : state)
        sheet.RedrawAll();
}
BENCHMARK(PaintTextsThatRunOn)->Unit(benchmark::kMillisecond);

void ScrollOneRow(benchmark::State& state)
{
    FullSheet sheet;
    sheet.SetTopRow(state.range(0));
    bool up = false;
    for (auto _ : state)
        sheet.MoveTopRow((up = !up) ? StepBack : StepOn);
}
BENCHMARK(ScrollOneRow)->Arg(10)->Arg(4000)->Unit(benchmark::kMicrosecond);

void OneLiveValue(benchmark::State& state)
{
    FullSheet sheet(100000, kShownCols);
    // The changed cell is always the eighth row from the top of the view, so it is visible for
    // both arguments. They differ only in how many rows lie above it, none or 90,000.
    const long top = state.range(0);
    sheet.SetTopRow(top);
    int round = 0;
    for (auto _ : state) {
        char text[16];
        snprintf(text, sizeof text, "%d", ++round);
        sheet.QuickSetText(7, top + 7, text);
        sheet.RedrawCell(7, top + 7);
    }
}
BENCHMARK(OneLiveValue)->Arg(0)->Arg(90000)->Unit(benchmark::kMicrosecond);

void OneLiveValueAmongEmptyCells(benchmark::State& state)
{
    BenchSheet sheet;
    sheet.Shape(5000, kShownCols);
    sheet.RedrawAll();
    int round = 0;
    for (auto _ : state) {
        char text[16];
        snprintf(text, sizeof text, "%d", ++round);
        // The only cell with a text in the whole sheet, unlike in OneLiveValue, where its
        // neighbours are filled.
        sheet.QuickSetText(7, 7, text);
        sheet.RedrawCell(7, 7);
    }
}
BENCHMARK(OneLiveValueAmongEmptyCells)->Unit(benchmark::kMicrosecond);

void Append10000Rows(benchmark::State& state)
{
    for (auto _ : state) {
        // A new sheet in each pass, so that every pass grows from 100 rows to 10,100.
        BenchSheet sheet;
        sheet.Shape(100, kShownCols);
        for (int i = 0; i < 10000; ++i)
            sheet.AppendRow();
    }
}
BENCHMARK(Append10000Rows)->Unit(benchmark::kMillisecond);

// Twice the rows take twice the time.
void CopyRows(benchmark::State& state)
{
    const long rows = state.range(0);
    FullSheet sheet(rows, 20);
    sheet.SetMultiSelectMode(1);
    for (auto _ : state) {
        // The last column and row are included, so this takes in all 20 columns and every row.
        // Selecting is timed along with building the text.
        sheet.SelectRange(0, 0, 19, rows - 1);
        CString text;
        sheet.CreateSelectedString(text, FALSE);
    }
}
BENCHMARK(CopyRows)->Arg(5000)->Arg(10000)->Unit(benchmark::kMillisecond);
}

int main(int count, char** words)
{
    // Must be there before the first window is created, as MFC looks the application object up
    // while it works; hence a main of its own.
    CWinApp application("bench");
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
