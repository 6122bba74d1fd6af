/*
 * Checks image lists by drawing their pictures and reading the pixels back as letters. MakeStrip
 * turns two rows of letters into a bitmap, a list cuts it into pictures of 2 x 2, and Drawn paints
 * one of them on a white ground and returns its four pixels row by row, so pictures are compared
 * as short strings. Magenta is the mask colour: where a list has a mask, such a pixel lets the
 * ground through and reads as a dot. The last case also counts the bitmaps alive before and after,
 * so that failures leave none behind.
 */
#include "testing/Testing.h"

#include "kernel/Handles.h"

#include "afxcmn.h"

namespace {

// Red and blue differ in more than the swapped channels: kRed with red and blue exchanged is (20,
// 10, 200), which is not kBlue, and reads as '?'.
constexpr COLORREF kWhite = RGB(255, 255, 255), kMagenta = RGB(255, 0, 255), kRed = RGB(200, 10, 20),
                   kBlue = RGB(10, 20, 200);

class ImageListTest : public DesktopTest
{
protected:
    // Pictures of 2 x 2, side by side, from letters: r, b, and m for the colour that is to be transparent.
    static void MakeStrip(CBitmap& strip, const char* top, const char* bottom)
    {
        // The width is taken from the top row, so both rows must have the same length. A letter
        // other than r and b becomes magenta.
        std::vector<uint32_t> pixels;
        for (const char* row : {top, bottom})
            for (; *row; ++row) {
                const COLORREF colour = *row == 'r' ? kRed : *row == 'b' ? kBlue : kMagenta;
                // A COLORREF has red in its lowest byte and a 32-bit pixel has blue there, so the
                // channels are put together anew: kRed becomes 0xC80A14.
                pixels.push_back(GetRValue(colour) << 16 | GetGValue(colour) << 8 | GetBValue(colour));
            }
        ASSERT_TRUE(strip.CreateBitmap(static_cast<int>(strlen(top)), 2, 1, 32, pixels.data()));
    }

    // What drawing the picture leaves of a white ground, in the same letters; '.' is the ground.
    static std::string Drawn(CImageList& list, int image, UINT style = ILD_NORMAL)
    {
        CDC dc;
        dc.CreateCompatibleDC(nullptr);
        CBitmap ground;
        // Four by four leaves a border of one pixel around a picture drawn at (1, 1); its corners
        // show whether anything was painted outside.
        const std::vector<uint32_t> white(16, 0xFFFFFF);
        ground.CreateBitmap(4, 4, 1, 32, white.data());
        CBitmap* const previous = dc.SelectObject(&ground);
        if (!list.Draw(&dc, image, {1, 1}, style))
            return "nothing";
        std::string letters;
        for (int y = 1; y < 3; ++y)
            for (int x = 1; x < 3; ++x) {
                const COLORREF c = dc.GetPixel(x, y);
                letters += c == kRed ? 'r' : c == kBlue ? 'b' : c == kMagenta ? 'm' : c == kWhite ? '.' : '?';
            }
        EXPECT_EQ(dc.GetPixel(0, 0), kWhite);
        EXPECT_EQ(dc.GetPixel(3, 3), kWhite);
        dc.SelectObject(previous);
        return letters;
    }
};

TEST_F(ImageListTest, CutsAStripAndLeavesTheMaskColourOut)
{
    CImageList list;
    CBitmap strip;
    // Cut after two columns: the first picture is r m over r r, drawn as "r.rr", and the second b
    // b over m b, drawn as "bb.b".
    MakeStrip(strip, "rmbb", "rrmb");
    ASSERT_TRUE(list.Create(2, 2, ILC_COLOR24 | ILC_MASK, 0, 3));
    EXPECT_EQ(list.Add(&strip, kMagenta), 0);
    EXPECT_EQ(list.GetImageCount(), 2);
    EXPECT_EQ(Drawn(list, 0), "r.rr");
    EXPECT_EQ(Drawn(list, 1), "bb.b");

    list.SetBkColor(kBlue); // now it has a ground of its own
    EXPECT_EQ(Drawn(list, 0), "rbrr");
    EXPECT_EQ(Drawn(list, 0, ILD_TRANSPARENT), "r.rr");

    CImageList opaque;
    // Without ILC_MASK the mask colour has no effect, and magenta is drawn like any other colour.
    ASSERT_TRUE(opaque.Create(2, 2, ILC_COLOR24, 0, 1));
    opaque.Add(&strip, kMagenta);
    EXPECT_EQ(Drawn(opaque, 0), "rmrr");
}

TEST_F(ImageListTest, AnIconComesAndGoesWithoutLoss)
{
    CImageList list, other;
    CBitmap strip;
    MakeStrip(strip, "rmbm", "mbrr");
    list.Create(2, 2, ILC_COLOR24 | ILC_MASK, 0, 1);
    other.Create(2, 2, ILC_COLOR24 | ILC_MASK, 0, 1);
    list.Add(&strip, kMagenta);
    for (int image = 0; image < 2; ++image) {
        // The icon is a new one that belongs to the caller. It is destroyed before the drawing, so
        // the other list must have taken a copy.
        const HICON icon = list.ExtractIcon(image);
        EXPECT_EQ(other.Add(icon), image);
        DestroyIcon(icon);
        EXPECT_EQ(Drawn(other, image), Drawn(list, image));
    }
    // Compared with fixed letters too, since the two lists could be wrong in the same way.
    EXPECT_EQ(Drawn(other, 0), "r..b");
}

TEST_F(ImageListTest, ACopyIsItsOwnAndImagesMoveUp)
{
    CImageList list, copy;
    CBitmap strip;
    MakeStrip(strip, "rrbbmm", "rrbbrr");
    list.Create(2, 2, ILC_COLOR24 | ILC_MASK, 0, 1);
    list.Add(&strip, kMagenta);
    ASSERT_TRUE(copy.Create(&list));
    // The later pictures move up by one, and their masks must move with them: the third, m m over
    // r r, is now number 1 and still "..rr".
    EXPECT_TRUE(list.Remove(0));
    EXPECT_EQ(Drawn(list, 0), "bbbb");
    EXPECT_EQ(Drawn(list, 1), "..rr");
    EXPECT_EQ(Drawn(copy, 0), "rrrr");

    IMAGEINFO info;
    ASSERT_TRUE(copy.GetImageInfo(2, &info));
    EXPECT_EQ(CRect(info.rcImage).Size(), CSize(2, 2));
    BITMAP facts;
    ASSERT_TRUE(GetObject(info.hbmMask, sizeof facts, &facts));
    // Wherever the pictures lie in the shared bitmap, the mask must reach down at least to the end
    // of this one.
    EXPECT_GE(facts.bmHeight, info.rcImage.bottom);
}

TEST_F(ImageListTest, WhatCannotBeDoneIsSaid)
{
    const int before = kernel::Count(kernel::Kind::Bitmap);
    {
        CImageList list;
        EXPECT_FALSE(list.Create(0, 2, ILC_MASK, 1, 1));
        // The next bitmap cannot be made, so Create must fail, and the same object must still be
        // usable for the Create that follows.
        FailNext(Fault::Bitmap);
        EXPECT_FALSE(list.Create(2, 2, ILC_MASK, 1, 1));
        ASSERT_TRUE(list.Create(4, 4, ILC_MASK, 1, 1));
        CBitmap narrow;
        // Two pixels wide, too narrow for a single picture of four, so nothing is added and the
        // list stays empty for the calls below.
        MakeStrip(narrow, "rr", "rr");
        EXPECT_EQ(list.Add(&narrow, kMagenta), -1);
        EXPECT_EQ(Drawn(list, 0), "nothing");
        EXPECT_FALSE(list.Remove(0));
        IMAGEINFO info;
        EXPECT_FALSE(list.GetImageInfo(0, &info));
        EXPECT_EQ(list.ExtractIcon(0), nullptr);
    }
    // Counted after the inner block, when the list and the strip have ended and given their
    // bitmaps back.
    EXPECT_EQ(kernel::Count(kernel::Kind::Bitmap), before);
}
}
