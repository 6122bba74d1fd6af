/*
 * Checks drawing through Gdiplus by its pixels, on surfaces in memory, on a window and on a
 * printer's page. The fixture keeps the library started for the length of a test, and Canvas pairs
 * a bitmap with the graphics that draw on it. As a canvas starts out clear, the alpha of a pixel
 * painted with an opaque brush tells how much of it was covered, from 0 to 255. Many expected
 * values are therefore areas that can be worked out by hand. On the window, the same drawing is
 * seen mixed with white.
 */
#include "testing/Testing.h"

#include "gdiplus.h"

#include <cmath>

using namespace Gdiplus;

namespace {

constexpr COLORREF kWhite = RGB(255, 255, 255), kRed = RGB(255, 0, 0);

class SmoothDrawing : public DesktopTest
{
protected:
    // The member red is made before this body starts the library and destroyed after the shutdown,
    // so a brush has to get by without a running library at both ends.
    SmoothDrawing()
    {
        const GdiplusStartupInput input;
        GdiplusStartup(&token, &input, nullptr);
    }
    ~SmoothDrawing() override { GdiplusShutdown(token); }

    ULONG_PTR token = 0;
    const SolidBrush red {Color(255, 0, 0)};
};

// A small surface, its pixels as the colour that they give on white.
struct Canvas
{
    // Has to stay above graphics, which is made from its address.
    Bitmap bitmap;
    Graphics graphics {&bitmap};
    Canvas(int width, int height) : bitmap(width, height) { graphics.SetSmoothingMode(SmoothingModeHighQuality); }

    Color Of(int x, int y) const
    {
        Color colour;
        // A pixel outside the bitmap fails the test here instead of passing for a clear one.
        EXPECT_EQ(bitmap.GetPixel(x, y, &colour), Ok);
        return colour;
    }
    int Opacity(int x, int y) const { return Of(x, y).GetAlpha(); }
    // The opaque pixels as "#", clear ones as ".", others as "+".
    std::string Look() const
    {
        std::string look;
        for (UINT y = 0; y < bitmap.GetHeight(); ++y, look += '\n')
            for (UINT x = 0; x < bitmap.GetWidth(); ++x)
                look += Opacity(x, y) == 255 ? '#' : Opacity(x, y) ? '+' : '.';
        return look;
    }
};

}

TEST_F(SmoothDrawing, BeforeItsStartEveryCallAnswersAndNothingIsDrawn)
{
    // Both are made while the library runs, then used without it and after its second start, so
    // they must survive the pause.
    Canvas canvas(10, 10);
    CClientDC dc(&host);
    Graphics onWindow(dc);
    GdiplusShutdown(token);
    EXPECT_EQ(canvas.graphics.FillRectangle(&red, 0, 0, 10, 10), GdiplusNotInitialized);
    EXPECT_EQ(onWindow.FillRectangle(&red, 0, 0, 10, 10), GdiplusNotInitialized);
    EXPECT_EQ(Bitmap(10, 10).GetLastStatus(), GdiplusNotInitialized);
    EXPECT_EQ(GraphicsPath().AddLine(0, 0, 1, 1), GdiplusNotInitialized);

    const GdiplusStartupInput input;
    // Puts the new token in place of the spent one, so that the destructor ends this second start.
    GdiplusStartup(&token, &input, nullptr);
    EXPECT_EQ(canvas.Opacity(5, 5), 0);
    EXPECT_EQ(Pixel(host, 5, 5), kWhite);
    EXPECT_EQ(onWindow.FillRectangle(&red, 0, 0, 10, 10), Ok);
    EXPECT_EQ(Pixel(host, 5, 5), kRed);
}

TEST_F(SmoothDrawing, WholeCoordinatesGiveCrispEdges)
{
    Canvas canvas(9, 9);
    canvas.graphics.FillRectangle(&red, 1, 1, 3, 2);
    const Pen thin(Color(0, 0, 0)), broad(&red, 3);
    // Filled shapes take a whole coordinate as the edge of a pixel, lines as its middle. So the
    // broad line at 6 covers 5 to 8, which is rows 5 to 7 in full, and the thin one from 0 to 4
    // covers half of its first and last pixels: 128 of 255.
    canvas.graphics.DrawLine(&thin, 5, 0, 5, 4);
    canvas.graphics.DrawLine(&broad, 0, 6, 9, 6);
    EXPECT_EQ(canvas.Look(), ".....+...\n"
                             ".###.#...\n"
                             ".###.#...\n"
                             ".....#...\n"
                             ".....+...\n" // lines begin and end in the middle of a pixel
                             "+########\n"
                             "+########\n"
                             "+########\n"
                             ".........\n");
    EXPECT_EQ(canvas.Opacity(5, 0), 128);
}

TEST_F(SmoothDrawing, EdgesBetweenPixelsAreSmoothWhenAskedFor)
{
    Canvas canvas(4, 4);
    // Covers 0.5 to 2.5 across and a quarter of the row: 0.5 * 0.25 * 255 gives 32 in the first
    // pixel, 0.25 * 255 gives 64 in the next.
    canvas.graphics.FillRectangle(&red, 0.5f, 0, 2, 0.25f);
    EXPECT_EQ(canvas.Opacity(0, 0), 32);
    EXPECT_EQ(canvas.Opacity(1, 0), 64);
    // The slope falls by half a pixel per column. In row 2 it leaves three quarters of column 2,
    // 191, and one quarter of column 3, 64.
    const PointF triangle[] = {{0, 2}, {4, 2}, {0, 4}};
    canvas.graphics.FillPolygon(&red, triangle, 3);
    EXPECT_EQ(canvas.Opacity(0, 2), 255);
    EXPECT_EQ(canvas.Opacity(2, 2), 191);
    EXPECT_EQ(canvas.Opacity(3, 2), 64);

    Canvas hard(4, 1);
    hard.graphics.SetSmoothingMode(SmoothingModeNone);
    // Without smoothing a pixel is filled when its middle lies inside: 0.4 to 2.4 holds 0.5 and
    // 1.5 but not 2.5.
    hard.graphics.FillRectangle(&red, 0.4f, 0, 2, 1);
    EXPECT_EQ(hard.Look(), "##..\n");
}

// The faces of a tilted pie meet only if an angle means the same on every ellipse.
TEST_F(SmoothDrawing, AnglesAreThoseSeenFromTheMiddle)
{
    for (const REAL angle : {0, 30, 45, 90, 135, 200, 270, 330, 359, -30}) {
        GraphicsPath path;
        // Starts at 10 and sweeps by the difference, so the arc ends at the angle itself. Were the
        // angle put straight into cosine and sine and then stretched by 100 and 25, 45 degrees
        // would be seen as about 14.
        path.AddPie({0, 0, 200, 50}, 10, angle - 10);
        PointF end;
        ASSERT_EQ(path.GetLastPoint(&end), Ok);
        const double seen = std::atan2(end.Y - 25, end.X - 100) * 180 / M_PI;
        // atan2 answers from -180 to 180, so 270 comes back as -90; remainder() drops the whole
        // turn between them.
        EXPECT_NEAR(std::remainder(seen - angle, 360), 0, 0.01) << angle;
        // The end must also lie on the ellipse, not merely in the right direction.
        EXPECT_NEAR(std::pow((end.X - 100) / 100, 2) + std::pow((end.Y - 25) / 25, 2), 1, 0.001) << angle;
    }
}

TEST_F(SmoothDrawing, APathJoinsItsLinesAndCutsOutWhatLiesWithin)
{
    GraphicsPath path;
    path.AddLine(0, 0, 20, 0);
    // The path runs on by straight lines from (20, 0) down to the arc's start at (20, 20), and
    // from its end at (40, 0) to (40, 40).
    path.AddArc({0, -20, 40, 40}, 90, -90); // against the clock, from its bottom to its right end
    path.AddLine(40, 40, 0, 40);
    // A figure of its own within the first; by the default fill mode, what lies inside both counts
    // as outside.
    const PointF hole[] = {{5, 5}, {15, 5}, {15, 15}, {5, 15}};
    path.AddPolygon(hole, 4);
    Canvas canvas(50, 50);
    canvas.graphics.FillPath(&red, &path);
    const struct
    {
        int x, y;
        bool isInside;
    } points[] = {{2, 20, true},  {10, 10, false}, {17, 2, true},   {25, 10, false},
                  {25, 25, true}, {38, 10, true},  {45, 20, false}, {2, 45, false}};
    for (const auto& p : points) {
        // Asks about the middle of the pixel, to match what the canvas shows there.
        EXPECT_EQ(path.IsVisible(p.x + 0.5f, p.y + 0.5f), p.isInside) << p.x << ' ' << p.y;
        EXPECT_EQ(canvas.Opacity(p.x, p.y), p.isInside ? 255 : 0) << p.x << ' ' << p.y;
    }
}

TEST_F(SmoothDrawing, GradientsRunAlongTheirLineAndBeginAnewBeyondIt)
{
    Canvas canvas(10, 30);
    const LinearGradientBrush down(RectF(0, 0, 10, 10), Color(0, 0, 0), Color(200, 100, 40),
                                   LinearGradientModeVertical);
    canvas.graphics.FillRectangle(&down, 0, 0, 10, 30);
    // A row has the colour of its middle: row 0 lies at 0.5 of 10, so 5 percent of 200, 100 and
    // 40; row 9 lies at 95 percent. Row 10 starts over.
    EXPECT_EQ(canvas.Of(9, 0).GetValue(), Color(10, 5, 2).GetValue());
    EXPECT_EQ(canvas.Of(0, 9).GetValue(), Color(190, 95, 38).GetValue());
    EXPECT_EQ(canvas.Of(5, 10).GetValue(), canvas.Of(5, 0).GetValue());
    EXPECT_EQ(canvas.Of(5, 29).GetValue(), canvas.Of(5, 9).GetValue());

    LinearGradientBrush across({0, 0}, {10, 10}, Color(0, 0, 0), Color(0, 0, 0));
    // Replaces both colours after the brush was made, which the next fill has to follow.
    across.SetLinearColors(Color(0, 0, 0), Color(200, 0, 0));
    canvas.graphics.FillRectangle(&across, 0, 0, 10, 10);
    EXPECT_NEAR(canvas.Of(0, 0).GetRed(), 10, 1);
    // Along the diagonal the middle of this pixel, (9.5, 0.5), lies at (9.5 + 0.5) / 20, which is
    // half way.
    EXPECT_NEAR(canvas.Of(9, 0).GetRed(), 100, 1);
    EXPECT_NEAR(canvas.Of(0, 9).GetRed(), 100, 1);
    EXPECT_NEAR(canvas.Of(9, 9).GetRed(), 190, 1);
}

TEST_F(SmoothDrawing, TransparencyMixesWithWhatLiesBelow)
{
    Canvas canvas(4, 1);
    const SolidBrush half(Color(128, 0, 0, 255)), blue(Color(0, 0, 255));
    canvas.graphics.FillRectangle(&red, 0, 0, 2, 1);
    canvas.graphics.FillRectangle(&half, 1, 0, 2, 1);
    // Over opaque red, blue takes 128 parts of 255 and leaves red 127. On the clear pixel beside
    // it the colour stays as it was given, with its own alpha.
    EXPECT_EQ(canvas.Of(1, 0).GetValue(), Color(127, 0, 128).GetValue());
    EXPECT_EQ(canvas.Of(2, 0).GetValue(), Color(128, 0, 0, 255).GetValue());

    HBITMAP handle = nullptr;
    // The colour given here lies behind the picture: it shows fully through the clear pixel and by
    // 127 through the half clear one.
    ASSERT_EQ(canvas.bitmap.GetHBITMAP(Color(0, 255, 0), &handle), Ok);
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    // Kept to be put back, since a bitmap cannot be deleted while a context has it selected.
    const HGDIOBJ old = ::SelectObject(memory, handle);
    EXPECT_EQ(Colour(memory.GetPixel(0, 0)), kRed);
    EXPECT_EQ(Colour(memory.GetPixel(2, 0)), RGB(0, 127, 128));
    EXPECT_EQ(Colour(memory.GetPixel(3, 0)), RGB(0, 255, 0));
    ::SelectObject(memory, old);
    ::DeleteObject(handle);

    const std::unique_ptr<Bitmap> part(canvas.bitmap.Clone(1, 0, 2, 1, PixelFormat32bppARGB));
    const CachedBitmap cached(part.get(), &canvas.graphics);
    // Paints over the source, so the clone and the cached picture must have pixels of their own to
    // pass below.
    canvas.graphics.FillRectangle(&blue, 0, 0, 4, 1);
    CClientDC dc(&host);
    Graphics window(dc);
    // Stretches two pixels to 20 by 10: the opaque one fills 10 to 19, the half clear one 20 to
    // 29.
    window.DrawImage(part.get(), 10, 10, 20, 10);
    window.DrawCachedBitmap(&cached, 50, 10);
    EXPECT_EQ(Pixel(host, 10, 10), RGB(127, 0, 128));
    EXPECT_EQ(Pixel(host, 29, 19), RGB(127, 127, 255));
    EXPECT_EQ(Pixel(host, 30, 19), kWhite);
    EXPECT_EQ(Pixel(host, 50, 10), RGB(127, 0, 128));
    EXPECT_EQ(Pixel(host, 52, 10), kWhite);
}

TEST_F(SmoothDrawing, AContextCountsInItsOwnCoordinatesAndKeepsToItsClip)
{
    CClientDC dc(&host);
    // Comes before the extents, which other mapping modes ignore.
    dc.SetMapMode(MM_ANISOTROPIC);
    dc.SetWindowExt(100, 100);
    dc.SetViewportExt(200, -200); // two pixels a unit, upwards
    dc.SetViewportOrg(50, 100);
    // In pixels this is 50 to 70 across and 90 to 100 down. Together with the rectangle below, 60
    // to 70 across remain.
    dc.IntersectClipRect(0, 0, 10, 5);
    Graphics graphics(dc);
    graphics.TranslateTransform(5, 0);
    graphics.FillRectangle(&red, 0, 0, 10, 10); // 60 to 80, 80 to 100
    EXPECT_EQ(Pixel(host, 59, 95), kWhite);
    EXPECT_EQ(Pixel(host, 60, 95), kRed);
    EXPECT_EQ(Pixel(host, 69, 91), kRed);
    EXPECT_EQ(Pixel(host, 71, 95), kWhite);
    EXPECT_EQ(Pixel(host, 65, 88), kWhite);
}

TEST_F(SmoothDrawing, APrinterGetsItToo)
{
    Printer().pixels = {200, 100};
    Printer().keepsPictures = true;
    // Angles grow clockwise from the right, so the pie from 0 to 90 fills the lower right quarter
    // around (50, 50).
    Printer().folder = "";
    const HDC dc = ::CreateDC("WINSPOOL", "", nullptr, nullptr);
    ASSERT_TRUE(dc);
    const DOCINFO document {sizeof document, "Pie"};
    ::StartDoc(dc, &document);
    ::StartPage(dc);
    Graphics graphics(dc);
    EXPECT_EQ(graphics.FillPie(&red, {0, 0, 100, 100}, 0, 90), Ok);
    ::EndPage(dc);
    ::EndDoc(dc);
    ::DeleteDC(dc);
    EXPECT_EQ(Colour(LastPrinted().pages[0].At(70, 70)), kRed);
    EXPECT_EQ(Colour(LastPrinted().pages[0].At(30, 70)), kWhite);
}

TEST_F(SmoothDrawing, TextsStandWhereTheirLayoutSays)
{
    const Font font(u"Arial", 9);
    Canvas canvas(200, 60);
    RectF box;
    ASSERT_EQ(canvas.graphics.MeasureString(u"Turnover", -1, &font, RectF(), &box), Ok);
    CClientDC dc(&host);
    CFont same;
    // Counts in tenths of a point, so 90 is the same size as the 9 above.
    same.CreatePointFont(90, "Arial");
    dc.SelectObject(&same);
    EXPECT_EQ(CSize(int(box.Width), int(box.Height)), dc.GetTextExtent("Turnover"));

    // What of the picture the letters touch, as left, top, right and bottom.
    const auto inked = [&](const RectF& layout, int flags, StringAlignment across, StringAlignment down) {
        Canvas sheet(200, 60);
        StringFormat format(flags);
        format.SetAlignment(across);
        format.SetLineAlignment(down);
        EXPECT_EQ(sheet.graphics.DrawString(u"Turnover of today", -1, &font, layout, &format, &red), Ok);
        // Starts inside out, so that the first touched pixel sets all four sides. Right and bottom
        // lie one past the last pixel.
        CRect found(200, 60, 0, 0);
        for (int y = 0; y < 60; ++y)
            for (int x = 0; x < 200; ++x)
                if (sheet.Opacity(x, y))
                    found = CRect(std::min<int>(found.left, x), std::min<int>(found.top, y),
                                  std::max<int>(found.right, x + 1), std::max<int>(found.bottom, y + 1));
        return found;
    };
    // The first reaches from 10 to 190 and the second from 10 to 70, both from 5 to 55 downwards;
    // the limits below are measured against these edges.
    const RectF wide(10, 5, 180, 50), narrow(10, 5, 60, 50);
    const CRect plain = inked(wide, 0, StringAlignmentNear, StringAlignmentNear);
    EXPECT_LT(plain.left, 14);
    EXPECT_LT(plain.bottom, 22);
    EXPECT_GT(inked(wide, 0, StringAlignmentFar, StringAlignmentFar).right, 186);
    EXPECT_GT(inked(wide, 0, StringAlignmentFar, StringAlignmentFar).top, 38);
    // From right to left, the far end is the left one, which gives the plain place again.
    EXPECT_EQ(inked(wide, StringFormatFlagsDirectionRightToLeft, StringAlignmentFar, StringAlignmentNear), plain);
    EXPECT_NEAR(inked(wide, 0, StringAlignmentCenter, StringAlignmentNear).CenterPoint().x, 100, 1);
    const CRect wrapped = inked(narrow, 0, StringAlignmentNear, StringAlignmentNear);
    EXPECT_GT(wrapped.bottom, 30); // a second line
    EXPECT_LE(wrapped.right, 70);
    const CRect cut = inked(narrow, StringFormatFlagsNoWrap, StringAlignmentNear, StringAlignmentNear);
    EXPECT_LE(cut.bottom, plain.bottom);
    // The text is cut at the edge of its layout and not after the last letter that fits.
    EXPECT_EQ(cut.right, 70);
}

TEST_F(SmoothDrawing, NonsenseIsRefused)
{
    EXPECT_EQ(Bitmap(0, 0).GetLastStatus(), InvalidParameter);
    // At four bytes a pixel this comes to nearly 2^64 bytes, so a size counted in too few bits
    // could wrap round to a small one.
    EXPECT_EQ(Bitmap(INT32_MAX, INT32_MAX).GetLastStatus(), OutOfMemory);
    // A bitmap that could not be made is passed on, and whatever is built on it must report
    // failure too.
    Bitmap none(0, 5);
    Graphics nowhere(&none);
    EXPECT_NE(nowhere.FillRectangle(&red, 0, 0, 5, 5), Ok);
    EXPECT_NE(Graphics(HDC(nullptr)).FillRectangle(&red, 0, 0, 5, 5), Ok);
    EXPECT_EQ(CachedBitmap(&none, &nowhere).GetLastStatus(), InvalidParameter);

    Canvas canvas(20, 20);
    // Runs downwards over a height of 0, so there is no length to spread the colours over.
    const LinearGradientBrush flat(RectF(0, 5, 10, 0), Color(0, 0, 0), Color(1, 1, 1), LinearGradientModeVertical);
    const PointF wild[] = {{NAN, 0}, {10, 10}, {0, 10}};
    GraphicsPath path;
    PointF last;
    EXPECT_NE(canvas.graphics.FillRectangle(&flat, 0, 0, 10, 10), Ok);
    EXPECT_NE(canvas.graphics.FillPolygon(&red, wild, 3), Ok);
    EXPECT_NE(canvas.graphics.FillPie(&red, {0, 0, 0, 0}, 0, 90), Ok);
    EXPECT_NE(path.GetLastPoint(&last), Ok);
    // 15 + 10 goes beyond the width of 20; a part that lies only partly inside is refused, not
    // cut.
    EXPECT_EQ(canvas.bitmap.Clone(15, 15, 10, 10, PixelFormat32bppARGB), nullptr);
    // None of the refused calls may have left a trace on the canvas.
    EXPECT_EQ(canvas.Look().find_first_not_of(".\n"), std::string::npos);

    // Far outside is no nonsense, and takes no time.
    canvas.graphics.FillRectangle(&red, -1e30f, -1e30f, 2e30f, 2e30f);
    EXPECT_EQ(canvas.Opacity(19, 19), 255);
}
