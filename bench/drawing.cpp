// How long painting takes. The cells are a quote page's: 50 rows of 15, each 100 x 18 with its text, background and
// lines.
#include "framework.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kRows = 50, kColumns = 15, kCellWidth = 100, kCellHeight = 18;
constexpr int kWidth = kColumns * kCellWidth, kHeight = kRows * kCellHeight;

// A page as large as the window that shows it.
struct Page
{
    // Declared before the bitmap, so it is destroyed after it; the destructor first puts the old
    // bitmap back, since GDI does not delete a bitmap that is still selected.
    CDC dc;
    CBitmap bitmap;
    CBitmap* old;
    Page()
    {
        dc.CreateCompatibleDC(nullptr);
        // 32 bits a pixel are asked for outright: a bitmap made compatible with a fresh memory DC
        // would be monochrome.
        bitmap.CreateBitmap(kWidth, kHeight, 1, 32, nullptr);
        old = dc.SelectObject(&bitmap);
    }
    ~Page() { dc.SelectObject(old); }
};

struct Cells
{
    CFont font;
    CPen line {PS_SOLID, 1, RGB(192, 192, 192)};
    std::vector<CString> texts;

    explicit Cells(const char* face)
    {
        // CreatePointFont counts in tenths of a point, so 90 is 9 points.
        font.CreatePointFont(90, face);
        for (int i = 0; i < kRows * kColumns; ++i) {
            texts.emplace_back();
            // The division is of whole numbers and comes first: i = 31 is row 2, column 1, and
            // gives 2 * 0.37 + 1, shown as 1.74.
            texts.back().Format("%.2f", i / kColumns * 0.37 + i % kColumns);
        }
    }

    void Paint(CDC& dc)
    {
        for (int i = 0; i < kRows * kColumns; ++i) {
            CRect cell(CPoint(i % kColumns * kCellWidth, i / kColumns * kCellHeight), CSize(kCellWidth, kCellHeight));
            // Saved and restored for each cell, so the font, the background mode and the colour
            // that FillSolidRect sets do not reach the next cell or the lines.
            dc.SaveDC();
            dc.SetBkMode(TRANSPARENT);
            dc.FillSolidRect(cell, i / kColumns % 2 ? RGB(240, 240, 255) : RGB(255, 255, 255));
            dc.SelectObject(&font);
            cell.DeflateRect(2, 0);
            dc.DrawText(texts[i], cell, DT_SINGLELINE | DT_VCENTER | DT_RIGHT | DT_NOPREFIX);
            dc.RestoreDC(-1);
        }
        CPen* const old = dc.SelectObject(&line);
        for (int row = 1; row <= kRows; ++row) {
            // The line takes the last pixel row of its cells: 17 for the first row, 899 for the
            // last, which still lies within the bitmap. LineTo leaves out its end point, so kWidth
            // ends the line at x = 1499.
            dc.MoveTo(0, row * kCellHeight - 1);
            dc.LineTo(kWidth, row * kCellHeight - 1);
        }
        for (int column = 1; column <= kColumns; ++column) {
            dc.MoveTo(column * kCellWidth - 1, 0);
            dc.LineTo(column * kCellWidth - 1, kHeight);
        }
        // The pen belongs to Cells, which is destroyed before the page in the benchmarks, so it
        // must not stay selected.
        dc.SelectObject(old);
    }
};

void PaintCells(benchmark::State& state, const char* face)
{
    Page page;
    Cells cells(face);
    for (auto _ : state)
        cells.Paint(page.dc);
}
BENCHMARK_CAPTURE(PaintCells, Arial, "Arial")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(PaintCells, Song, "宋体")->Unit(benchmark::kMicrosecond);

// As windows paint that must not flicker: into a picture made for it, then copied.
void PaintCellsBuffered(benchmark::State& state)
{
    Page page;
    Cells cells("Arial");
    for (auto _ : state) {
        // Made anew within the loop, so the time includes creating and freeing the picture.
        CDC memory;
        memory.CreateCompatibleDC(&page.dc);
        CBitmap bitmap;
        // Compatible with the page's DC, not with the memory DC, which still holds its one-pixel
        // monochrome bitmap.
        bitmap.CreateCompatibleBitmap(&page.dc, kWidth, kHeight);
        CBitmap* const old = memory.SelectObject(&bitmap);
        memory.FillSolidRect(CRect(0, 0, kWidth, kHeight), RGB(255, 255, 255));
        cells.Paint(memory);
        page.dc.BitBlt(0, 0, kWidth, kHeight, &memory, 0, 0, SRCCOPY);
        // The bitmap is destroyed before its DC, being declared later, and has to be out of it by
        // then.
        memory.SelectObject(old);
    }
}
BENCHMARK(PaintCellsBuffered)->Unit(benchmark::kMicrosecond);

void CopyScreen(benchmark::State& state)
{
    Page from, to;
    for (auto _ : state)
        to.dc.BitBlt(0, 0, kWidth, kHeight, &from.dc, 0, 0, SRCCOPY);
    // The cast widens the product before it can overflow: 1500 * 900 * 4 is 5,400,000 bytes a
    // round, and the rounds multiply that.
    state.SetBytesProcessed(state.iterations() * int64_t(kWidth) * kHeight * 4);
}
BENCHMARK(CopyScreen)->Unit(benchmark::kMicrosecond);

void CopyMemory(benchmark::State& state) // what the one above is measured by
{
    std::vector<uint32_t> from(kWidth * kHeight, 1), to(kWidth * kHeight);
    for (auto _ : state) {
        memcpy(to.data(), from.data(), from.size() * 4);
        // Makes the compiler treat the copied bytes as read, or it could drop the memcpy.
        benchmark::ClobberMemory();
    }
    state.SetBytesProcessed(state.iterations() * int64_t(kWidth) * kHeight * 4);
}
BENCHMARK(CopyMemory)->Unit(benchmark::kMicrosecond);

void FillGradient(benchmark::State& state)
{
    Page page;
    TRIVERTEX corners[] = {{0, 0, 0x2000, 0x4000, 0x8000, 0}, {kWidth, kHeight, 0xFF00, 0xF000, 0xE000, 0}};
    // Indexes into the corners: upper left first, then lower right. Their colours have 16 bits a
    // channel, so 0x2000 is 0x20 in a COLORREF.
    GRADIENT_RECT mesh {0, 1};
    for (auto _ : state)
        GradientFill(page.dc, corners, 2, &mesh, 1, ULONG(state.range(0)));
}
BENCHMARK(FillGradient)->Arg(GRADIENT_FILL_RECT_H)->Arg(GRADIENT_FILL_RECT_V)->Unit(benchmark::kMicrosecond);

}

BENCHMARK_MAIN();
