/*
 * Checks copying between drawing contexts: raster codes, overlap, stretching, clipping at the
 * source's edge, one-bit masks, blending and gradients. Each test paints a few pixels on small
 * sheets, makes one or more copies and compares the target with hand-written art or computed
 * colours. A fresh sheet is white, so untouched pixels can be told from black or coloured ones.
 */
#include "Sheet.h"

namespace {

TEST(Blits, CombineBitByBit)
{
    // Each outcome computes the expected pixel from pattern, source and target, so a code is
    // checked against its formula and not against a stored colour.
    struct
    {
        const char* name;
        DWORD code;
        uint32_t (*outcome)(uint32_t pattern, uint32_t source, uint32_t target);
    } cases[] = {
        {"SRCCOPY", SRCCOPY, [](uint32_t, uint32_t s, uint32_t) { return s; }},
        {"SRCAND", SRCAND, [](uint32_t, uint32_t s, uint32_t d) { return s & d; }},
        {"SRCPAINT", SRCPAINT, [](uint32_t, uint32_t s, uint32_t d) { return s | d; }},
        {"SRCINVERT", SRCINVERT, [](uint32_t, uint32_t s, uint32_t d) { return s ^ d; }},
        {"SRCERASE", SRCERASE, [](uint32_t, uint32_t s, uint32_t d) { return s & ~d; }},
        {"NOTSRCCOPY", NOTSRCCOPY, [](uint32_t, uint32_t s, uint32_t) { return ~s; }},
        {"MERGEPAINT", MERGEPAINT, [](uint32_t, uint32_t s, uint32_t d) { return ~s | d; }},
        {"MERGECOPY", MERGECOPY, [](uint32_t p, uint32_t s, uint32_t) { return p & s; }},
        {"PATCOPY", PATCOPY, [](uint32_t p, uint32_t, uint32_t) { return p; }},
        {"PATINVERT", PATINVERT, [](uint32_t p, uint32_t, uint32_t d) { return p ^ d; }},
        {"DSTINVERT", DSTINVERT, [](uint32_t, uint32_t, uint32_t d) { return ~d; }},
        {"BLACKNESS", BLACKNESS, [](uint32_t, uint32_t, uint32_t) { return 0u; }},
        {"WHITENESS", WHITENESS, [](uint32_t, uint32_t, uint32_t) { return ~0u; }},
        {"brush where black", 0x00B8074A, [](uint32_t p, uint32_t s, uint32_t d) { return (p & ~s) | (d & s); }}};
    // In each byte these are 00001111, 00110011 and 01010101. Read column by column they give all
    // eight combinations, so one pixel tests a whole raster code: SRCERASE gives 0x33 & ~0x55 =
    // 0x22.
    const COLORREF pattern = 0x0F0F0F, source = 0x333333, target = 0x555555; // every mixture of three bits
    CBrush brush(pattern);
    for (const auto& c : cases) {
        Sheet from(2, 1), to(2, 1);
        from.SetPixel(0, 0, source);
        to.SetPixel(0, 0, target);
        to.SelectObject(&brush);
        EXPECT_TRUE(to.BitBlt(0, 0, 1, 1, &from, 0, 0, c.code));
        // The mask removes the top byte, which a complement would set but a colour does not use.
        EXPECT_EQ(to.At(0, 0), c.outcome(pattern, source, target) & 0xFFFFFF) << c.name;
        // The copy is one pixel wide, so the second pixel has to stay white.
        EXPECT_EQ(to.At(1, 0), RGB(255, 255, 255)) << c.name;
    }
}

// A context scrolls within itself in any direction, also through a clip with a hole.
TEST(Blits, MayOverlapThemselves)
{
    for (int dy = -2; dy <= 2; ++dy) {
        for (int dx = -2; dx <= 2; ++dx) {
            Sheet sheet(12, 12), expected(12, 12);
            // Each pixel has its own number as its colour, so a wrong result shows where it was
            // copied from.
            for (int i = 0; i < 144; ++i) {
                sheet.SetPixel(i % 12, i / 12, i);
                expected.SetPixel(i % 12, i / 12, i);
            }
            // The hole limits only what is written; pixels inside it are still read as source.
            sheet.ExcludeClipRect(5, 5, 7, 7);
            sheet.BitBlt(2 + dx, 2 + dy, 8, 8, &sheet, 2, 2, SRCCOPY);
            // The expected colours come from the original numbers and not from the sheet, so the
            // order of copying cannot spoil them. For dx = 1 and dy = 0 the pixel at 2, 2 has
            // number 26 and belongs at 3, 2.
            for (int y = 2; y < 10; ++y)
                for (int x = 2; x < 10; ++x)
                    if (!CRect(5, 5, 7, 7).PtInRect({x + dx, y + dy}))
                        expected.SetPixel(x + dx, y + dy, y * 12 + x);
            for (int i = 0; i < 144; ++i)
                ASSERT_EQ(sheet.At(i % 12, i / 12), expected.At(i % 12, i / 12)) << dx << "," << dy << " at " << i;
        }
    }
}

TEST(Blits, StretchMirrorAndAverage)
{
    Sheet from(4, 2), to(8, 4);
    from.SetPixel(0, 0, 0);
    from.SetPixel(3, 1, 0);
    to.StretchBlt(0, 0, 8, 4, &from, 0, 0, 4, 2, SRCCOPY);
    EXPECT_EQ(to.Art(), "##......\n##......\n......##\n......##");
    to.Wipe();
    // A width of -4 starting at x = 4 covers columns 0 to 3 in reverse, so the black pixel from
    // column 0 lands in column 3.
    to.StretchBlt(4, 0, -4, 2, &from, 0, 0, 4, 2, SRCCOPY);
    EXPECT_EQ(to.Art(), "...#....\n#.......\n........\n........");
    to.SetStretchBltMode(HALFTONE);
    to.StretchBlt(0, 0, 1, 1, &from, 0, 0, 4, 2, SRCCOPY);
    // Six white pixels of eight give 6 * 255 / 8 = 191.25, cut to 191.
    EXPECT_EQ(to.At(0, 0), RGB(191, 191, 191)); // two of eight are black
}

TEST(Blits, ReadNothingBeyondTheSource)
{
    Sheet from(3, 3), to(8, 2);
    from.PatBlt(0, 0, 3, 3, BLACKNESS);
    // The source columns run from -2 to 5 and the rows from 2 to 3, but only columns 0 to 2 of row
    // 2 exist. They land in columns 2 to 4, and the other pixels are left alone.
    to.BitBlt(0, 0, 8, 2, &from, -2, 2, SRCCOPY);
    EXPECT_EQ(to.Art(), "..###...\n........");
    EXPECT_TRUE(to.BitBlt(0, 0, 8, 2, &from, 2000000000, 2000000000, SRCCOPY));
    // Start plus size, or the shift from target to source, does not fit 32 bits here, so the
    // clipping must not wrap round.
    EXPECT_TRUE(to.BitBlt(INT32_MIN, INT32_MIN, INT32_MAX, INT32_MAX, &from, INT32_MAX, INT32_MIN, SRCCOPY));
    EXPECT_EQ(to.Art(), "..###...\n........");
}

TEST(Blits, OneBitPicturesTakeTextAndBackColour)
{
    const COLORREF key = RGB(255, 0, 255), ink = RGB(200, 0, 0), paper = RGB(0, 0, 90);
    Sheet colours(3, 1), result(3, 1);
    colours.SetPixel(1, 0, key);
    CDC mask;
    mask.CreateCompatibleDC(&colours);
    CBitmap bits;
    bits.CreateBitmap(3, 1, 1, 1, nullptr);
    mask.SelectObject(&bits);
    colours.SetBkColor(key); // it alone becomes white
    mask.BitBlt(0, 0, 3, 1, &colours, 0, 0, SRCCOPY);
    EXPECT_EQ(mask.GetPixel(0, 0), RGB(0, 0, 0));
    EXPECT_EQ(mask.GetPixel(1, 0), RGB(255, 255, 255));
    // On the way back to colour, black bits take the text colour and white bits the background
    // colour.
    result.SetTextColor(ink);
    result.SetBkColor(paper);
    result.BitBlt(0, 0, 3, 1, &mask, 0, 0, SRCCOPY);
    EXPECT_EQ(result.Art({{ink, 'i'}, {paper, 'p'}}), "ipi");
}

TEST(Blits, BlendByConstantByPixelAndByKey)
{
    Sheet from(2, 1), to(2, 1);
    from.SetPixel(0, 0, RGB(255, 0, 0));
    from.SetPixel(1, 0, RGB(0, 255, 0));
    to.PatBlt(0, 0, 2, 1, BLACKNESS);
    // A constant of 128 over black gives 255 * 128 / 255 = 128.
    EXPECT_TRUE(AlphaBlend(to, 0, 0, 2, 1, from, 0, 0, 2, 1, {AC_SRC_OVER, 0, 128, 0}));
    EXPECT_EQ(to.At(0, 0), RGB(128, 0, 0));

    const uint32_t half[] = {0x80400000, 0}; // a half covering dark red, and nothing
    CBitmap clear;
    clear.CreateBitmap(2, 1, 1, 32, half);
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    CBitmap* const old = memory.SelectObject(&clear);
    to.Wipe();
    EXPECT_TRUE(AlphaBlend(to, 0, 0, 2, 1, memory, 0, 0, 2, 1, {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA}));
    // The source is already multiplied by its alpha, so its 0x40 is added whole to what remains of
    // the white, 255 - 128 = 127.
    EXPECT_EQ(to.At(0, 0), RGB(0x40 + 127, 127, 127));
    EXPECT_EQ(to.At(1, 0), RGB(255, 255, 255));
    memory.SelectObject(old);

    EXPECT_TRUE(TransparentBlt(to, 0, 0, 2, 1, from, 0, 0, 2, 1, RGB(255, 0, 0)));
    // Red is the key, so the first pixel keeps the blend from before and only the green one is
    // copied.
    EXPECT_EQ(to.At(0, 0), RGB(0x40 + 127, 127, 127));
    EXPECT_EQ(to.At(1, 0), RGB(0, 255, 0));
}

TEST(Gradients, RunFromCornerToCorner)
{
    Sheet sheet(256, 3);
    // Channels have 16 bits, and 0xFF00 stands for 255. The right and lower edges are left out, so
    // the fill covers columns 0 to 255 and rows 0 and 1.
    TRIVERTEX corners[] = {{0, 0, 0, 0xFF00, 0, 0}, {256, 2, 0xFF00, 0, 0, 0}};
    GRADIENT_RECT mesh {0, 1};
    EXPECT_TRUE(GradientFill(sheet, corners, 2, &mesh, 1, GRADIENT_FILL_RECT_H));
    EXPECT_EQ(sheet.At(0, 1), RGB(0, 255, 0));
    // Halfway the red is 255 * 128 / 256 = 127.5, so either rounding is accepted.
    EXPECT_NEAR(GetRValue(sheet.At(128, 0)), 127, 1);
    EXPECT_NEAR(GetRValue(sheet.At(255, 0)), 254, 1);
    EXPECT_EQ(sheet.At(5, 2), RGB(255, 255, 255));
    mesh.LowerRight = 2;
    EXPECT_FALSE(GradientFill(sheet, corners, 2, &mesh, 1, GRADIENT_FILL_RECT_H)); // there is no third corner
}

}
