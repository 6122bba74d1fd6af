/*
 * Measures and draws text on a Sheet and compares the results with exact numbers, reading the
 * pixels back as single colours, as the rectangle they cover or as rows of characters. Unless a
 * font is selected, a one-byte character is 6 wide, a Chinese one 12, and both are 12 high; most
 * expected widths are sums of these. Where a test selects its own font, it puts another one back
 * before that font is destroyed, because the sheet outlives it.
 */
#include "Sheet.h"

namespace {

TEST(Fonts, ComeBackAsGiven)
{
    LOGFONT given, back;
    // The comparison below covers the whole record, so the bytes after the terminator of "Arial"
    // must come back as well. The filling gives them a value that a cleared or shortened copy
    // would not have.
    memset(&given, 0xA5, sizeof given); // also what lies behind the name
    strcpy(given.lfFaceName, "Arial");
    CFont font;
    font.CreateFontIndirect(&given);
    EXPECT_EQ(font.GetLogFont(&back), int(sizeof back));
    EXPECT_FALSE(memcmp(&given, &back, sizeof given));
}

TEST(Fonts, PointsBecomePixels)
{
    CFont font;
    font.CreatePointFont(90, "宋体");
    LOGFONT record;
    font.GetLogFont(&record);
    // 90 tenths of a point are 9 points, and at 96 pixels to the inch 9 * 96 / 72 = 12. The minus
    // sign asks for the height of the characters rather than of the cell.
    EXPECT_EQ(record.lfHeight, -12);
}

// The look of every screen rests on these: cells, columns and labels are laid out by them.
TEST(Fonts, MeasureTheSameEverywhere)
{
    // A positive height is that of the cell, a negative one that of the characters: Arial at 16 is
    // 16 tall, but at -12 it is 14. Bold adds one pixel to each character: at 13, ten digits grow
    // from 70 to 80 and four Chinese characters from 52 to 56.
    struct
    {
        const char* face;
        int height, weight;
        int tall, ascent, digits, chinese; // of "0123456789", and of four characters
    } cases[] = {{"宋体", -12, 400, 12, 10, 60, 48},
                 {"宋体", 12, 400, 12, 10, 60, 48},
                 {"宋体", 13, 700, 13, 11, 80, 56},
                 {"宋体", -13, 400, 13, 11, 70, 52},
                 {"宋体", -16, 400, 16, 14, 80, 64},
                 {"Arial", -12, 400, 14, 11, 70, 48},
                 {"Arial", 16, 400, 16, 13, 80, 56},
                 {"Tahoma", -11, 400, 12, 10, 60, 44},
                 {"Times New Roman", -13, 400, 15, 12, 60, 52}};
    Sheet sheet(1, 1);
    for (const auto& c : cases) {
        CFont font;
        font.CreateFont(c.height, 0, 0, 0, c.weight, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, c.face);
        CFont* const old = sheet.SelectObject(&font);
        TEXTMETRIC metrics;
        sheet.GetTextMetrics(&metrics);
        EXPECT_EQ(metrics.tmHeight, c.tall) << c.face << c.height;
        EXPECT_EQ(metrics.tmAscent, c.ascent) << c.face << c.height;
        EXPECT_EQ(sheet.GetTextExtent("0123456789"), CSize(c.digits, c.tall)) << c.face << c.height;
        EXPECT_EQ(sheet.GetTextExtent("中国平安").cx, c.chinese) << c.face << c.height;
        // The font ends with this round while the sheet goes on, so it must not stay selected.
        sheet.SelectObject(old);
    }
}

// As mainland readers know them: the face itself has them in the middle.
TEST(Texts, HaveTheirMarksAtTheLowerLeftOfTheSquare)
{
    for (const int height : {12, 14, 16, 20, 40}) {
        Sheet sheet(height, height);
        CFont font;
        font.CreateFont(-height, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, "宋体");
        sheet.SelectObject(&font);
        for (const char* mark : {"，", "。", "、", "；", "："}) {
            // Without this the ink of the earlier marks would count towards the rectangle of this
            // one.
            sheet.Wipe();
            sheet.TextOut(0, 0, mark);
            const CRect ink = sheet.Ink();
            EXPECT_GT(ink.left, 0) << mark << height;
            EXPECT_LE(ink.right, height / 2 + 1) << mark << height;
            // The slack grows with the size by whole division: 10.8 give or take 1 at height 12,
            // 36 give or take 3 at height 40.
            EXPECT_NEAR(ink.bottom, height * 0.9, 1 + height / 16) << mark << height;
        }
        sheet.SelectStockObject(SYSTEM_FONT);
    }
}

TEST(Texts, AreMeasuredByCharacter)
{
    Sheet sheet(1, 1);
    const CString text = "a中b";
    int fit, ends[4];
    SIZE size;
    // The fit is counted in bytes and the ends add up from the start: 6 for "a", 18 with the
    // Chinese character, 24 with "b". A limit of 17 is one short of the second end; 18 lets both
    // of its bytes in.
    EXPECT_TRUE(GetTextExtentExPoint(sheet, text, 4, 17, &fit, ends, &size));
    EXPECT_EQ(fit, 1); // the second character takes 12 more
    EXPECT_TRUE(GetTextExtentExPoint(sheet, text, 4, 18, &fit, ends, &size));
    EXPECT_EQ(fit, 3);
    // Without a place for the fit the limit of 0 does not count, and the ends are filled for the
    // whole text. Both bytes of the Chinese character get the same end, 18.
    EXPECT_TRUE(GetTextExtentExPoint(sheet, text, 4, 0, nullptr, ends, &size));
    EXPECT_EQ(ends[0], 6);
    EXPECT_EQ(ends[1], 18);
    EXPECT_EQ(ends[2], 18);
    EXPECT_EQ(ends[3], 24);
    EXPECT_EQ(size.cx, 24);
    EXPECT_EQ(sheet.GetTextExtent(text, 2).cx, 12); // half a character counts as one byte
}

TEST(Texts, StandWhereTheirAlignmentSays)
{
    // The text is 24 x 12, so centred it starts at 50 - 12 = 38 and right-aligned at 50 - 24 = 26.
    // On the baseline its top is at 50 - 10 = 40, 10 being the ascent.
    struct
    {
        UINT align;
        int left, top; // of the text cell, drawn at (50, 50)
    } cases[] = {{TA_LEFT, 50, 50},
                 {TA_CENTER, 38, 50},
                 {TA_RIGHT, 26, 50},
                 {TA_BOTTOM, 50, 38},
                 {TA_BASELINE | TA_RIGHT, 26, 40}};
    for (const auto& c : cases) {
        Sheet sheet(100, 100);
        sheet.SetBkColor(RGB(0, 0, 0)); // the whole cell is seen
        sheet.SetTextAlign(c.align);
        sheet.TextOut(50, 50, "中国", 4);
        EXPECT_EQ(sheet.Ink(), CRect(CPoint(c.left, c.top), CSize(24, 12))) << c.align;
    }
    Sheet sheet(100, 30);
    sheet.SetTextAlign(TA_UPDATECP);
    sheet.MoveTo(10, 5);
    // With TA_UPDATECP the 0, 0 is ignored: the text starts at the current position and moves it
    // on by its width, 10 + 12 = 22.
    sheet.TextOut(0, 0, "ab", 2);
    EXPECT_EQ(sheet.GetCurrentPosition(), CPoint(22, 5));
}

TEST(Texts, FillAndClipTheirRectangle)
{
    Sheet sheet(60, 20);
    sheet.SetBkColor(RGB(0, 0, 255));
    // The text alone would cover 48 x 12 from the corner. Filling makes the ink reach every edge
    // of the rectangle, and clipping keeps it from going beyond.
    sheet.ExtTextOut(0, 0, ETO_OPAQUE | ETO_CLIPPED, CRect(5, 2, 20, 8), "中国平安", nullptr);
    EXPECT_EQ(sheet.Ink(), CRect(5, 2, 20, 8));
    sheet.Wipe();
    sheet.SetBkMode(TRANSPARENT);
    sheet.ExtTextOut(0, 0, 0, nullptr, "中国", nullptr);
    for (int x = 0; x < 60; ++x) // the built-in pictures of this size have no greys
        for (int y = 0; y < 20; ++y)
            ASSERT_TRUE(sheet.At(x, y) == 0 || sheet.At(x, y) == RGB(255, 255, 255));
}

TEST(Texts, DrawnInPartsAreTheSame)
{
    Sheet whole(80, 20), parts(80, 20);
    CFont font;
    font.CreatePointFont(90, "Arial"); // with greys at its edges
    for (Sheet* sheet : {&whole, &parts})
        sheet->SelectObject(&font);
    whole.TextOut(1, 2, "Wave 3051.25");
    for (int x = 0; x < 80; x += 3) {
        // Clipping can only narrow what is there, so without saving and restoring the second strip
        // would meet the first in nothing. The strips are 3 wide and cut through letters, whose
        // greys must not depend on where the clip falls.
        parts.SaveDC();
        parts.IntersectClipRect(x, 0, x + 3, 20);
        parts.TextOut(1, 2, "Wave 3051.25");
        parts.RestoreDC(-1);
    }
    for (int i = 0; i < 80 * 20; ++i)
        ASSERT_EQ(whole.At(i % 80, i / 80), parts.At(i % 80, i / 80)) << i % 80 << "," << i / 80;
    whole.SelectStockObject(SYSTEM_FONT);
    parts.SelectStockObject(SYSTEM_FONT);
}

TEST(Texts, TurnAroundTheirUpperLeftCorner)
{
    // Angles are in tenths of a degree, counterclockwise about (50, 50). At 900 the 24 pixels of
    // width run upwards, from 50 to 26, and the 12 of height go to the right, from 50 to 62.
    struct
    {
        int angle;
        CRect cell;
    } cases[] = {{0, {50, 50, 74, 62}}, {900, {50, 26, 62, 50}}, {1800, {26, 38, 50, 50}}, {2700, {38, 50, 50, 74}}};
    for (const auto& c : cases) {
        Sheet sheet(100, 100);
        sheet.SetBkMode(TRANSPARENT);
        CFont font;
        font.CreateFont(-12, 0, c.angle, c.angle, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
        sheet.SelectObject(&font);
        sheet.TextOut(50, 50, "中国", 4);
        const CRect ink = sheet.Ink();
        // The intersection equals the ink only if no pixel lies outside the cell. The background
        // is not painted, so the strokes may fall up to 3 short of the cell's size.
        EXPECT_EQ(ink & c.cell, ink) << c.angle;
        EXPECT_GE(ink.Width(), c.cell.Width() - 3) << c.angle;
        EXPECT_GE(ink.Height(), c.cell.Height() - 3) << c.angle;
        sheet.SelectStockObject(SYSTEM_FONT);
    }
}

// In a cell of 72 x 40 at (4, 4), characters 6 or 12 wide and 12 high.
TEST(DrawText, LaysLinesOut)
{
    // The cell ends at (76, 44). Centred, "ab" starts at 4 + (72 - 12) / 2 = 34. The result runs
    // from the top of the cell to the bottom of the text, hence 40 at the bottom and 14 + 12 = 26
    // in the middle. On a single line the "\r\n" takes up two characters. An ellipsis is 18 wide
    // and leaves 54: nine letters fill that, but only four Chinese characters fit, ending at 4 +
    // 48 + 18 = 70.
    struct
    {
        const char* text;
        UINT format;
        int height;           // the result
        int left, right, top; // of the drawn cells
    } cases[] = {{"ab", 0, 12, 4, 16, 4},
                 {"ab", DT_CENTER, 12, 34, 46, 4},
                 {"ab", DT_RIGHT | DT_SINGLELINE | DT_BOTTOM, 40, 64, 76, 32},
                 {"ab", DT_SINGLELINE | DT_VCENTER, 26, 4, 16, 18},
                 {"ab", DT_VCENTER, 12, 4, 16, 4}, // counts for single lines alone
                 {"ab\r\nabcd\ne", 0, 36, 4, 28, 4},
                 {"ab\r\ncd", DT_SINGLELINE, 12, 4, 40, 4},
                 {"one two three four", DT_WORDBREAK, 24, 4, 64, 4},
                 {"中国平安保险集团", DT_WORDBREAK, 24, 4, 76, 4},
                 {"abcdefghijklmnop", DT_WORDBREAK, 12, 4, 76, 4}, // one word, and clipped
                 {"abcdefghijklmnop", DT_WORDBREAK | DT_NOCLIP, 12, 4, 100, 4},
                 {"abcdefghijklmnop", DT_WORDBREAK | DT_EDITCONTROL, 24, 4, 76, 4},
                 {"&a&&b", 0, 12, 4, 22, 4},
                 {"&a&&b", DT_NOPREFIX, 12, 4, 34, 4},
                 {"abcdefghijklmnop", DT_SINGLELINE | DT_END_ELLIPSIS, 12, 4, 76, 4},
                 {"中国平安保险集团", DT_SINGLELINE | DT_END_ELLIPSIS, 12, 4, 70, 4}};
    for (const auto& c : cases) {
        Sheet sheet(110, 50);
        sheet.SetBkColor(RGB(0, 0, 200));
        CRect cell(CPoint(4, 4), CSize(72, 40));
        EXPECT_EQ(sheet.DrawText(c.text, cell, c.format), c.height) << c.text << " " << c.format;
        const CRect ink = sheet.Ink();
        EXPECT_EQ(ink.left, c.left) << c.text << " " << c.format;
        EXPECT_EQ(ink.right, c.right) << c.text << " " << c.format;
        EXPECT_EQ(ink.top, c.top) << c.text << " " << c.format;
    }
}

TEST(DrawText, CalculatesWithoutDrawing)
{
    // The space at a break is not counted: "one two" is 42 wide and ends at 47. A word that is too
    // long widens the rectangle, here from 20 to 72, and a line break at the very end adds no
    // line.
    struct
    {
        const char* text;
        UINT format;
        CRect before, after;
    } cases[] = {{"abcd", DT_SINGLELINE, {5, 5, 5, 5}, {5, 5, 29, 17}},
                 {"one two three", DT_WORDBREAK, {5, 5, 55, 6}, {5, 5, 47, 29}},
                 {"incomparable", DT_WORDBREAK, {5, 5, 25, 6}, {5, 5, 77, 17}},
                 {"a\nbcd\n", 0, {}, {0, 0, 18, 24}}};
    for (const auto& c : cases) {
        Sheet sheet(100, 50);
        CRect rect = c.before;
        EXPECT_EQ(sheet.DrawText(c.text, rect, c.format | DT_CALCRECT), c.after.Height()) << c.text;
        EXPECT_EQ(rect, c.after) << c.text;
        EXPECT_EQ(sheet.Ink(), CRect());
    }
}

TEST(DrawText, UnderlinesTheMarkedCharacter)
{
    Sheet plain(40, 14), marked(40, 14), hidden(40, 14);
    CRect cell(0, 0, 40, 14);
    plain.DrawText("File", cell, DT_SINGLELINE);
    marked.DrawText("F&ile", cell, DT_SINGLELINE);
    hidden.DrawText("F&ile", cell, DT_SINGLELINE | DT_HIDEPREFIX);
    EXPECT_EQ(hidden.Art(), plain.Art());
    // A row takes 41 characters, 40 of them pixels, so this is row 11. The line runs below the "i"
    // alone, from 6 to 12.
    EXPECT_EQ(marked.Art().substr(11 * 41, 40), "......######............................");
}

TEST(DrawText, GivesTheShortenedTextBack)
{
    Sheet sheet(1, 1);
    // Arrays rather than literals, because DT_MODIFYSTRING writes into them. At 60, 18 go to the
    // dots and 42 hold three characters. At 108, 18 characters fit, and the path keeps its last
    // part whole.
    char end[] = "中国平安保险", path[] = "C:\\Terminal\\Data\\day.txt";
    CRect narrow(0, 0, 60, 12), wide(0, 0, 108, 12);
    DrawTextEx(sheet, end, -1, narrow, DT_SINGLELINE | DT_END_ELLIPSIS | DT_MODIFYSTRING, nullptr);
    EXPECT_STREQ(end, "中国平...");
    DrawTextEx(sheet, path, -1, wide, DT_SINGLELINE | DT_PATH_ELLIPSIS | DT_MODIFYSTRING, nullptr);
    EXPECT_STREQ(path, "C:\\Term...\\day.txt");
}

TEST(Texts, TabsReachTheirStops)
{
    Sheet sheet(1, 1);
    int stops[] = {30, 40};
    // Without stops they come every 8 * 6 = 48, so "b" ends at 54. In the last case "abcdef" ends
    // at 36, past the stop at 30, so "b" starts at 40.
    EXPECT_EQ(sheet.GetTabbedTextExtent("a\tb", 3, 0, nullptr), CSize(54, 12)); // eight average characters
    EXPECT_EQ(sheet.GetTabbedTextExtent("a\tb", 3, 1, stops), CSize(36, 12));
    EXPECT_EQ(sheet.GetTabbedTextExtent("abcdef\tb", 8, 2, stops), CSize(46, 12));
}

}
