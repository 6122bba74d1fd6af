/*
 * Draws on a real window and reads single pixels back. The off-screen classes collect what is
 * drawn and bring it to the window in their destructors, so the inner blocks decide when a pixel
 * may change. Scrolled, scaled and metric coordinates are covered, as are the cases in which no
 * picture can be had. Gradients, colour arithmetic and the edges of frames follow.
 */
#include "testing/Testing.h"

#include "drawing/ColorBlend.h"
#include "drawing/GDIPlusGr.h"
#include "drawing/Gradient.h"
#include "drawing/MemDC.h"
#include "drawing/SystemFrames.h"
#include "StartUp.h"

#include "kernel/Modules.h"

namespace {
// The window must exist before dc is made from it, which holds because host belongs to the base
// class.
class DrawingTest : public DesktopTest
{
protected:
    CClientDC dc {&host};
    Colour At(int x, int y) { return Pixel(host, x, y); }
};
}

// --- off screen ---

TEST_F(DrawingTest, AnOffScreenPictureAppearsWhenItGoesOutOfScope)
{
    const CRect area(10, 10, 30, 30);
    // The background colour fills whatever the drawing leaves free, so it shows at 10, 10 and at
    // 20, 20 afterwards.
    dc.SetBkColor(RGB(0, 0, 99));
    {
        CMemDC memory(&dc, &area);
        memory->FillSolidRect(15, 15, 5, 5, RGB(200, 0, 0));
        // Still white: nothing reaches the window before the block ends.
        EXPECT_EQ(At(17, 17), RGB(255, 255, 255));
    }
    EXPECT_EQ(At(9, 9), RGB(255, 255, 255));
    EXPECT_EQ(At(10, 10), RGB(0, 0, 99));
    EXPECT_EQ(At(15, 15), RGB(200, 0, 0));
    EXPECT_EQ(At(20, 20), RGB(0, 0, 99));
    EXPECT_EQ(At(29, 29), RGB(0, 0, 99));
    EXPECT_EQ(At(30, 30), RGB(255, 255, 255));
}

TEST_F(DrawingTest, AnOffScreenPictureKeepsToTheScrolledOriginAndTheClip)
{
    // Logical 110, 60 becomes pixel 10, 10, because the origin is moved by -100, -50.
    dc.SetViewportOrg(-100, -50);
    dc.IntersectClipRect(110, 60, 120, 70); // 10, 10 to 20, 20 in the window
    {
        CMemDC memory(&dc);
        CRect box;
        memory->GetClipBox(box);
        EXPECT_EQ(box, CRect(110, 60, 120, 70));
        // Far larger than the clip on purpose. It starts at logical 115, so pixel 14 stays white
        // and 15 is the first green one, and the clip ends it before pixel 20.
        memory->FillSolidRect(115, 0, 500, 500, RGB(0, 120, 0));
    }
    EXPECT_EQ(At(14, 15), RGB(255, 255, 255));
    EXPECT_EQ(At(15, 10), RGB(0, 120, 0));
    EXPECT_EQ(At(19, 19), RGB(0, 120, 0));
    EXPECT_EQ(At(20, 19), RGB(255, 255, 255));
}

TEST_F(DrawingTest, AnOffScreenPictureLandsOnItsLogicalRectangle)
{
    dc.SetMapMode(MM_ANISOTROPIC);
    dc.SetWindowExt(100, 100);
    dc.SetViewportExt(200, -200); // two pixels a unit, upwards
    dc.SetViewportOrg(0, 300);
    // Pixels are x * 2 and 300 - y * 2, so this covers 20 to 80 across and 200 to 260 down. Top is
    // greater than bottom because y runs upwards.
    const CRect area(10, 50, 40, 20);
    {
        CMemDC memory(&dc, &area);
        // Lands on pixels 20 to 40 across and 200 to 220 down, which the checks below touch near
        // its corners.
        memory->FillSolidRect(CRect(10, 50, 20, 40), RGB(200, 0, 0));
        memory->FillSolidRect(CRect(20, 50, 40, 20), RGB(0, 0, 200));
    }
    EXPECT_EQ(At(20, 201), RGB(200, 0, 0));
    EXPECT_EQ(At(39, 219), RGB(200, 0, 0));
    EXPECT_EQ(At(40, 201), RGB(0, 0, 200));
    EXPECT_EQ(At(79, 259), RGB(0, 0, 200));
    EXPECT_EQ(At(80, 230), RGB(255, 255, 255));
}

// A unit is no whole number of pixels there.
TEST_F(DrawingTest, AnOffScreenPictureInMetricUnitsIsTheOneDrawnAtOnce)
{
    // Sixty small boxes at uneven steps, so that a rounding that differs between window and memory
    // shows up somewhere.
    const auto draw = [](CDC& target) {
        for (int i = 0; i < 60; ++i)
            target.FillSolidRect(CRect(203 + 7 * i, -301 - 5 * i, 208 + 7 * i, -309 - 5 * i), RGB(4 * i, 0, 200));
    };
    dc.SetMapMode(MM_LOMETRIC);
    draw(dc);
    const auto direct = Picture(host).pixels;
    // Wipes the direct drawing, otherwise the comparison could succeed on its remains.
    host.RedrawWindow();
    // The uncovered part of the area is filled with this colour and must equal the white window of
    // the first picture.
    dc.SetBkColor(RGB(255, 255, 255));
    // Has to hold all boxes: the last one, with i = 59, reaches from 616, -596 to 621, -604.
    const CRect area(187, -277, 700, -651);
    {
        CMemDC memory(&dc, &area);
        draw(memory);
    }
    EXPECT_TRUE(Picture(host).pixels == direct);
}

// And on a screen that has no memory for a picture.
TEST_F(DrawingTest, WithoutAPictureTheTargetItselfIsDrawnOn)
{
    // Two ways to end up without a picture: the target is a printer, or the bitmap cannot be made.
    for (const bool printing : {true, false}) {
        CClientDC target(&host);
        target.m_bPrinting = printing;
        if (!printing)
            FailNext(Fault::Bitmap);
        const CRect area(0, 0, 20, 20);
        {
            CMemDC memory(&target, &area);
            // The flag is the blue part, 1 and then 0, so the second round cannot pass on the
            // colour of the first.
            memory->FillSolidRect(area, RGB(0, 90, printing));
            // Read inside the block, as the drawing must already be on the target by now.
            EXPECT_EQ(At(5, 5), RGB(0, 90, printing));
        }
        EXPECT_TRUE(target.Rectangle(0, 0, 5, 5)); // it is still whole
    }
}

TEST_F(DrawingTest, ASmoothSurfaceLandsOnItsAreaAlone)
{
    const CRect area(10, 10, 30, 30);
    // Alpha 128 over white leaves 255 - 128 = 127 in green and blue, while red stays 255.
    const Gdiplus::SolidBrush half(Gdiplus::Color(128, 255, 0, 0));
    EXPECT_EQ(CGDIPlusGr(&dc, area).GetGraphics(), nullptr) << "before the library's start";
    InitGDIPlus();
    {
        const CGDIPlusGr surface(&dc, area);
        // Coordinates are those of the window, not of the area: 0 to 20 across, cut by the area to
        // 10 to 20. Hence 20, 15 stays white.
        surface.GetGraphics()->FillRectangle(&half, 0, 0, 20, 100);
        EXPECT_EQ(At(15, 15), RGB(255, 255, 255));
    }
    EXPECT_EQ(At(9, 15), RGB(255, 255, 255));
    EXPECT_EQ(At(10, 10), RGB(255, 127, 127));
    EXPECT_EQ(At(19, 29), RGB(255, 127, 127));
    EXPECT_EQ(At(20, 15), RGB(255, 255, 255));
    EXPECT_EQ(At(15, 30), RGB(255, 255, 255));
    // Without a target, or with an empty area, there is no surface, so callers have to test the
    // pointer.
    EXPECT_EQ(CGDIPlusGr(nullptr, area).GetGraphics(), nullptr);
    EXPECT_EQ(CGDIPlusGr(&dc, CRect()).GetGraphics(), nullptr);
    UninitGDIPlus();
}

// --- gradients ---

TEST_F(DrawingTest, GradientsRunInTheirDirection)
{
    const COLORREF from = RGB(200, 0, 0), to = RGB(0, 0, 200);
    const auto redAt = [this](int x, int y) { return GetRValue(At(x, y).value); };
    const CRect area(0, 0, 101, 51);
    CGradient::DrawGradient(&dc, area, from, to, GRADIENT_HORIZONTAL);
    EXPECT_GT(redAt(1, 5), 190);
    EXPECT_LT(redAt(99, 45), 10);
    CGradient::DrawGradient(&dc, area, from, to, GRADIENT_VERTICAL);
    EXPECT_GT(redAt(99, 1), 190);
    EXPECT_LT(redAt(1, 49), 10);

    // Clears the window, so that the mirrored checks cannot be met by the gradient before.
    host.RedrawWindow();
    CGradient::DrawGradient(&dc, area, from, to, GRADIENT_MIRROR_HORIZONTAL);
    EXPECT_GT(redAt(1, 5), 190);
    // Column 50 is the middle of 101, where the second colour is reached before it turns back.
    EXPECT_LT(redAt(50, 5), 10);
    EXPECT_GT(redAt(100, 5), 185); // both halves have the middle one of an odd number of columns
    host.RedrawWindow();
    CGradient::DrawGradient(&dc, area, from, to, GRADIENT_MIRROR_VERTICAL);
    EXPECT_LT(redAt(50, 25), 10);
    EXPECT_GT(redAt(50, 50), 175);
}

TEST_F(DrawingTest, WithoutTheSystemsPainterAGradientIsFlat)
{
    // The order matters: the function is let go, the module removed, and only then is it looked up
    // again, this time in vain. The first colour then fills the whole area.
    CGradient::DistroyGradientFillPtr();
    kernel::RemoveSystemModule("msimg32.dll");
    CGradient::InitGradientFillPtr();
    CGradient::DrawGradient(&dc, CRect(0, 0, 50, 50), RGB(9, 8, 7), RGB(200, 200, 200), GRADIENT_HORIZONTAL);
    EXPECT_EQ(At(49, 49), RGB(9, 8, 7));
    // Later gradients need the painter, so the module comes back before the lookup is repeated.
    kernel::ResetSystemModules();
    CGradient::InitGradientFillPtr();
}

// --- colours ---

TEST(ColorBlend, LightensDarkensAndMixes)
{
    const Gdiplus::Color colour(10, 200, 100, 0);
    // Each channel moves towards 255 by amount / 255 of the gap: 200 + 55 * 100 / 255 = 221, cut
    // down. The alpha of 10 is dropped and the result is opaque.
    EXPECT_EQ(zam_lighten_color(colour, 100).GetValue(), Gdiplus::Color(221, 160, 100).GetValue());
    // Each channel keeps (255 - amount) / 255 of itself: 200 * 155 / 255 = 121.
    EXPECT_EQ(zam_darken_color(colour, 100).GetValue(), Gdiplus::Color(121, 60, 0).GetValue());
    EXPECT_EQ(zam_lighten_color(colour, 0).GetValue(), Gdiplus::Color(200, 100, 0).GetValue());
    EXPECT_EQ(zam_lighten_color(colour, 255).GetValue(), Gdiplus::Color(255, 255, 255).GetValue());
    EXPECT_EQ(zam_darken_color(colour, 255).GetValue(), Gdiplus::Color(0, 0, 0).GetValue());
    EXPECT_EQ(zam_blend_color(RGB(10, 20, 30), RGB(110, 220, 130), 0), RGB(10, 20, 30));
    EXPECT_EQ(zam_blend_color(RGB(10, 20, 30), RGB(110, 220, 130), 255), RGB(110, 220, 130));
    // 51 of 255 is one fifth, so green falls from 100 to 80 and red rises to 51.
    EXPECT_EQ(zam_blend_color(RGB(0, 100, 0), RGB(255, 0, 0), 51), RGB(51, 80, 0));
}

// --- frames ---

TEST_F(DrawingTest, ASunkenEdgeIsTwoPixelsWide)
{
    // Right and bottom are exclusive: the outer ring lies on pixels 0 and 19, the inner one on 1
    // and 18.
    DrawSunkenEdge(&dc, CRect(0, 0, 20, 20));
    const COLORREF shadow = GetSysColor(COLOR_BTNSHADOW), dark = GetSysColor(COLOR_3DDKSHADOW);
    const COLORREF light = GetSysColor(COLOR_3DLIGHT), highlight = GetSysColor(COLOR_BTNHIGHLIGHT);
    EXPECT_EQ(At(0, 10), shadow);
    EXPECT_EQ(At(10, 0), shadow);
    EXPECT_EQ(At(1, 10), dark);
    EXPECT_EQ(At(10, 1), dark);
    EXPECT_EQ(At(18, 10), light);
    EXPECT_EQ(At(10, 18), light);
    EXPECT_EQ(At(19, 10), highlight);
    EXPECT_EQ(At(10, 19), highlight);
    // Here the outer ring is dark on both sides, and light and shadow lie on the inner one.
    DrawRaisedPanel(&dc, CRect(30, 0, 50, 20));
    EXPECT_EQ(At(30, 10), dark);
    EXPECT_EQ(At(31, 10), highlight);
    EXPECT_EQ(At(40, 10), GetSysColor(COLOR_BTNFACE));
    EXPECT_EQ(At(48, 10), shadow);
    EXPECT_EQ(At(49, 10), dark);
}
