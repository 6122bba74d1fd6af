/*
 * Draws lines, shapes and brush fills into small sheets and compares the pixels with expected
 * pictures written as text. Art gives one character per pixel and a newline between rows: a dot
 * for white, # for black, and a letter for a colour named in the map passed to it. Where a picture
 * would be too large to write out, two sheets drawn in different ways are compared, or Ink gives
 * the rectangle that was drawn on. Wipe clears the pixels between steps, while the selected pens,
 * brushes and colours stay in force.
 */
#include "Sheet.h"

namespace {

TEST(Lines, LeaveOutTheirLastPoint)
{
    Sheet sheet(8, 6);
    sheet.MoveTo(1, 1);
    // Covers x 1 to 5 in row 1. The pixel at (6, 1) comes from the next line, which starts there,
    // while (6, 4) stays white because no line goes on from it.
    sheet.LineTo(6, 1);
    sheet.LineTo(6, 4);
    sheet.MoveTo(4, 5);
    // At x = 3 the path lies at y = 4.5 and at x = 1 at y = 3.5. Both ties go to the smaller y,
    // hence (3, 4) and (1, 3).
    sheet.LineTo(0, 3);
    EXPECT_EQ(sheet.Art(), "........\n.######.\n......#.\n.#....#.\n..##....\n....#...");
}

// Whoever draws a line back over itself with an exclusive or takes it away: it must be the same pixels.
TEST(Lines, AreTheSameInBothDirections)
{
    // The 400 end points around (10, 10) give steep, flat and diagonal slopes to all sides. When
    // the end is the middle itself, LineTo draws nothing and SetPixel supplies the single pixel.
    for (int x = 0; x < 20; ++x) {
        for (int y = 0; y < 20; ++y) {
            Sheet there(20, 20), back(20, 20);
            const CPoint middle(10, 10), end(x, y);
            there.MoveTo(middle);
            there.LineTo(end);
            // Adds the end point that LineTo leaves out, so that both sheets cover the same points
            // and can differ only in how ties are rounded.
            there.SetPixel(end, 0);
            back.MoveTo(end);
            back.LineTo(middle);
            back.SetPixel(middle, 0);
            ASSERT_EQ(there.Art(), back.Art()) << x << ", " << y;
        }
    }
}

TEST(Lines, AreCutWhereTheClipEndsWithoutChange)
{
    Sheet whole(30, 30), parts(30, 30);
    // The corners lie far outside the sheet, so a line that was started anew at the clip's edge
    // would round differently and show a step there.
    const POINT path[] = {{-2000, -700}, {23, 17}, {3, 500000}, {28, 2}, {-5, 40}};
    whole.Polyline(path, 5);
    for (int i = 0; i < 30; i += 5) {
        // IntersectClipRect can only shrink the clip. Without the save and restore the second tile
        // would meet the first in an empty region and nothing more would be drawn. The twelve
        // tiles cover the sheet once, without overlap.
        parts.SaveDC();
        parts.IntersectClipRect(i, 0, i + 5, 13);
        parts.Polyline(path, 5);
        parts.RestoreDC(-1);
        parts.SaveDC();
        parts.IntersectClipRect(i, 13, i + 5, 30);
        parts.Polyline(path, 5);
        parts.RestoreDC(-1);
    }
    EXPECT_EQ(whole.Art(), parts.Art());
    // Two blank sheets would be equal too, so this makes sure that something was drawn.
    EXPECT_GT(whole.Ink().Width(), 20);
}

TEST(Lines, DashesGoOnAroundCornersAndGapsShowTheBackground)
{
    const COLORREF back = RGB(255, 255, 0);
    Sheet sheet(12, 3);
    CPen dots(PS_DOT, 1, RGB(0, 0, 0));
    sheet.SelectObject(&dots);
    sheet.SetBkColor(back);
    sheet.MoveTo(0, 0);
    // Draws pixels 0 to 10 of a pattern of three on and three off. The corner is step 11, still a
    // gap, and the next line goes on with steps 12 and 13, which are ink at (11, 1) and (11, 2).
    sheet.LineTo(11, 0);
    sheet.LineTo(11, 3);
    EXPECT_EQ(sheet.Art({{back, 'b'}}), "###bbb###bbb\n...........#\n...........#");

    sheet.Wipe();
    const LOGBRUSH black {BS_SOLID, 0, 0};
    CPen alternate(PS_COSMETIC | PS_ALTERNATE, 1, &black); // its gaps stay clear
    sheet.SelectObject(&alternate);
    sheet.MoveTo(0, 0);
    sheet.LineTo(7, 0);
    EXPECT_EQ(sheet.Art().substr(0, 12), "#.#.#.#.....");
}

TEST(Lines, BroadOnesLieAroundTheirPath)
{
    struct
    {
        int width;
        const char* rows;
    } cases[] = {{0, "......\n......\n######\n......\n......"},
                 {2, "......\n######\n######\n......\n......"},
                 {3, "......\n######\n######\n######\n......"}};
    for (const auto& c : cases) {
        Sheet sheet(6, 5);
        CPen pen(PS_SOLID, c.width, RGB(0, 0, 0));
        sheet.SelectObject(&pen);
        // Both ends lie outside the sheet, so the shape of the line's ends cannot affect the
        // picture.
        sheet.MoveTo(-5, 2);
        sheet.LineTo(12, 2);
        EXPECT_EQ(sheet.Art(), c.rows) << c.width;
    }
}

TEST(Shapes, LeaveOutTheirRightAndBottomEdge)
{
    const COLORREF grey = RGB(128, 128, 128);
    Sheet sheet(9, 7);
    CBrush brush(grey);
    sheet.SelectObject(&brush);
    sheet.Rectangle(1, 1, 8, 6);
    EXPECT_EQ(sheet.Art({{grey, 'o'}}), ".........\n.#######.\n.#ooooo#.\n.#ooooo#.\n.#ooooo#.\n.#######.\n.........");
    sheet.Wipe();
    sheet.SelectStockObject(NULL_PEN); // a shape without a frame is a pixel smaller
    sheet.Rectangle(1, 1, 8, 6);
    EXPECT_EQ(sheet.Ink(), CRect(1, 1, 7, 5));
    sheet.Wipe();
    sheet.SelectStockObject(BLACK_PEN);
    sheet.Ellipse(0, 0, 9, 7);
    EXPECT_EQ(sheet.Art({{grey, 'o'}}), "..#####..\n.#ooooo#.\n#ooooooo#\n#ooooooo#\n#ooooooo#\n.#ooooo#.\n..#####..");
}

TEST(Shapes, ArcsRunAgainstTheClock)
{
    Sheet arc(11, 11), pie(11, 11);
    // The last four numbers are two points that give directions from the centre; they need not lie
    // on the curve or in the box.
    arc.Arc(0, 0, 11, 11, 20, 5, 5, -10); // from the right to the top
    EXPECT_EQ(arc.Ink(), CRect(6, 0, 11, 6));
    pie.SelectStockObject(BLACK_BRUSH);
    pie.Pie(0, 0, 11, 11, 5, -10, 20, 5); // the other three quarters
    EXPECT_EQ(pie.Ink(), CRect(0, 0, 11, 11));
    EXPECT_EQ(pie.At(8, 2), RGB(255, 255, 255));
    EXPECT_EQ(pie.At(2, 8), RGB(0, 0, 0));

    for (const int size : {10, 11}) {
        Sheet circle(size, size), around(size, size);
        circle.Ellipse(0, 0, size, size);
        // Start and end in the same direction mean the whole ellipse, not an empty arc.
        around.Arc(0, 0, size, size, size / 2, -99, size / 2, -99);
        EXPECT_EQ(around.Art(), circle.Art());

        // The quarter that begins at the top is the first one's mirror image.
        Sheet first(size, size), second(size, size);
        for (Sheet* sheet : {&first, &second})
            sheet->SelectStockObject(BLACK_BRUSH);
        first.Pie(0, 0, size, size, 99, size / 2, size / 2, -99);
        second.Pie(0, 0, size, size, size / 2, -99, -99, size / 2);
        // Column x is mirrored to size - 1 - x. The columns at the middle are left out: 4 and 5
        // for size 10, 5 for size 11.
        for (int y = 0; y < size / 2; ++y)
            for (int x = size / 2 + 1; x < size; ++x)
                EXPECT_EQ(first.At(x, y), second.At(size - 1 - x, y)) << size << ": " << x << ", " << y;
    }
}

TEST(Shapes, DrawnTwiceByExclusiveOrAreGone)
{
    // Each of these modes undoes itself when applied again with the same pen, and the order does
    // not matter. That is why the second pass can repeat the overlapping shapes in the same order.
    for (int mode : {R2_XORPEN, R2_NOTXORPEN, R2_NOT}) {
        Sheet sheet(40, 40);
        sheet.TextOut(3, 3, "Quote", 5);
        const std::string before = sheet.Art();
        CBrush hatch(HS_DIAGCROSS, RGB(200, 10, 90));
        sheet.SelectObject(&hatch);
        sheet.SetROP2(mode);
        for (int i = 0; i < 2; ++i) {
            const POINT star[] = {{20, 1}, {32, 38}, {1, 14}, {39, 14}, {8, 38}};
            sheet.Polygon(star, 5);
            sheet.Ellipse(3, 5, 30, 31);
            sheet.DrawFocusRect(CRect(2, 2, 33, 20));
            // Without this check the test would also pass if the shapes drew nothing at all.
            if (!i) {
                EXPECT_NE(sheet.Art(), before);
            }
        }
        EXPECT_EQ(sheet.Art(), before) << mode;
    }
}

TEST(Brushes, PatternsStandOnTheirOrigin)
{
    const COLORREF ink = RGB(0, 0, 200), paper = RGB(250, 250, 0);
    const WORD rows[8] = {0x7F, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF}; // its first pixel alone is black
    CBitmap picture;
    picture.CreateBitmap(8, 8, 1, 1, rows);
    CBrush brush(&picture);
    picture.DeleteObject(); // the brush keeps a copy
    Sheet sheet(10, 3);
    sheet.SetTextColor(ink);
    sheet.SetBkColor(paper);
    sheet.FillRect(CRect(0, 0, 10, 3), &brush);
    EXPECT_EQ(sheet.Art({{ink, 'i'}, {paper, 'p'}}), "ipppppppip\npppppppppp\npppppppppp");
    // The black pixel moves to x = -6 + 8 = 2 in row 1. Row 0 now shows the pattern's last row,
    // which is paper throughout.
    sheet.SetBrushOrg(-6, 1);
    sheet.FillRect(CRect(0, 0, 10, 3), &brush);
    EXPECT_EQ(sheet.Art({{ink, 'i'}, {paper, 'p'}}), "pppppppppp\nppippppppp\npppppppppp");
}

TEST(Brushes, HatchesLetTheTargetThroughWhenTransparent)
{
    const COLORREF ink = RGB(0, 0, 200);
    CBrush hatch(HS_VERTICAL, ink);
    Sheet sheet(8, 1);
    sheet.SetBkColor(RGB(0, 0, 0));
    sheet.FillRect(CRect(0, 0, 8, 1), &hatch);
    EXPECT_EQ(sheet.Art({{ink, 'i'}}), "####i###");
    // The background colour stays black. White gaps after this therefore come from the transparent
    // mode and not from the colour.
    sheet.Wipe();
    sheet.SetBkMode(TRANSPARENT);
    sheet.FillRect(CRect(0, 0, 8, 1), &hatch);
    EXPECT_EQ(sheet.Art({{ink, 'i'}}), "....i...");
}

}
