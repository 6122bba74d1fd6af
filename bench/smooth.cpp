// How long smooth drawing takes on a picture of 800 x 600, as pies and three-dimensional bars use it.
#include "drawing/GDIPlusGr.h"
#include "StartUp.h"

#include "pictures/Formats.h"

#include <benchmark/benchmark.h>

using namespace Gdiplus;

namespace {

constexpr int kWidth = 800, kHeight = 600;

// Twenty slices: each a dark pie with a lighter one on it.
void DrawPie(benchmark::State& state)
{
    // This runs once for a call of the benchmark, ahead of the timed loop, so starting GDI+ is no
    // part of the figures.
    InitGDIPlus();
    constexpr int kSlices = 20;
    // Twenty slices make 18 degrees each. The rim takes 15 pixels off each side, so the inner pie
    // is 710 x 510 within the outer one of 740 x 540.
    constexpr REAL kSweep = 360.0f / kSlices, kRim = 15;
    const RectF outer(30, 30, kWidth - 60, kHeight - 60),
        inner(outer.X + kRim, outer.Y + kRim, outer.Width - 2 * kRim, outer.Height - 2 * kRim);
    Bitmap bitmap(kWidth, kHeight);
    Graphics graphics(&bitmap);
    graphics.SetSmoothingMode(SmoothingModeHighQuality);
    for (auto _ : state) {
        for (int i = 0; i < kSlices; ++i) {
            // Red climbs and blue falls by 12 a slice, from (0, 120, 250) to (228, 120, 22) at the
            // last. With more than 21 slices blue would drop below zero and wrap in the cast to
            // BYTE.
            const Color colour(BYTE(i * 12), 120, BYTE(250 - i * 12));
            LinearGradientBrush brush(PointF(0, outer.Y), PointF(0, outer.Y + outer.Height), Color(20, 20, 60), colour);
            graphics.FillPie(&brush, outer, i * kSweep, kSweep);
            // Only the colours are replaced. The gradient still spans the height of the outer pie,
            // so the inner one, which starts 15 pixels lower, shows neither end colour in full.
            brush.SetLinearColors(colour, Color(255, 255, 255));
            graphics.FillPie(&brush, inner, i * kSweep, kSweep);
        }
    }
    UninitGDIPlus();
}
BENCHMARK(DrawPie)->Unit(benchmark::kMillisecond);

// A hundred boxes of six faces and six edges, on one surface that then lands on the chart's picture.
void DrawBars(benchmark::State& state)
{
    InitGDIPlus();
    constexpr int kBars = 100, kDepth = 6;
    CDC dc;
    CBitmap picture;
    dc.CreateCompatibleDC(nullptr);
    // A new memory DC holds a single monochrome pixel, so without a bitmap of its own nothing of
    // the drawing would be kept.
    picture.CreateBitmap(kWidth, kHeight, 1, 32, nullptr);
    CBitmap* const old = dc.SelectObject(&picture);
    for (auto _ : state) {
        // The surface is made and destroyed in each pass, so both ends of its life count in the
        // time, along with the drawing.
        const CGDIPlusGr surface(&dc, CRect(0, 0, kWidth, kHeight));
        Graphics& graphics = *surface.GetGraphics();
        const Pen edge(Color(0, 80, 160));
        for (int i = 0; i < kBars; ++i) {
            // Bars start 8 pixels apart but are 20 wide, so each covers part of the one before.
            // The remainder is taken before the 40 is added: bar 11 gives 407 % 400 = 7 and a top
            // of 47.
            const REAL left = REAL(i * 8), top = REAL(40 + i * 37 % 400), right = left + 20, bottom = kHeight;
            const LinearGradientBrush brush(RectF(left, top, 20, bottom - top), Color(85, 197, 255), Color(5, 102, 206),
                                            LinearGradientModeVertical);
            const PointF front[] = {{left, top}, {left, bottom}, {right, bottom}, {right, top}};
            PointF back[4];
            // The back face is the front one moved 6 to the right and 6 up: (0, 40) becomes (6,
            // 34).
            std::transform(front, front + 4, back, [](PointF p) { return PointF(p.X + kDepth, p.Y - kDepth); });
            // The order hides what lies behind: the back face first, then the four sides, and the
            // front over them all.
            graphics.FillPolygon(&brush, back, 4);
            for (int corner = 0; corner < 4; ++corner) {
                const int next = (corner + 1) % 4;
                const PointF side[] = {front[corner], front[next], back[next], back[corner]};
                graphics.FillPolygon(&brush, side, 4);
            }
            graphics.FillPolygon(&brush, front, 4);
            // Corners 0 to 3 run down the left side, along the bottom and up the right, so the top
            // edge of the front gets no line.
            for (int corner = 0; corner < 3; ++corner) {
                graphics.DrawLine(&edge, front[corner], front[corner + 1]);
                graphics.DrawLine(&edge, front[corner], back[corner]);
            }
        }
    }
    // A bitmap can't be deleted while it is selected into a DC, so the former one goes back before
    // the two objects are destroyed.
    dc.SelectObject(old);
    UninitGDIPlus();
}
BENCHMARK(DrawBars)->Unit(benchmark::kMillisecond);

// One frame of an animated picture, in as many colours as it can have.
void DecodeGif(benchmark::State& state)
{
    const auto picture = gdi::Picture::Make({kWidth, kHeight});
    // Red rises to the right and green downwards, while blue stays within 0 to 63. The pixel at
    // (400, 300) becomes 0xFF7F7F0B.
    for (int y = 0; y < kHeight; ++y)
        for (int x = 0; x < kWidth; ++x)
            picture->pixels.At(x, y) = 0xFF000000 | x * 255 / kWidth << 16 | y * 255 / kHeight << 8 | (x ^ y) / 16;
    // Writing the file happens once, outside the loop; only reading it back is timed.
    const std::string file = pictures::ToGif(*picture);
    for (auto _ : state)
        benchmark::DoNotOptimize(pictures::Read({reinterpret_cast<const BYTE*>(file.data()), file.size()}));
}
BENCHMARK(DecodeGif)->Unit(benchmark::kMillisecond);
}

BENCHMARK_MAIN();
