/*
 * Loads small HTML pages into the browser control and checks what a reader would find at given
 * points. The fixture writes a page into a scratch folder and navigates to it through the
 * control's dispatch interface. Words are read by double-clicking a point and copying the
 * selection through the clipboard; colours and shapes are read from the pixels. Since margins are
 * zero and digits have a fixed size, the expected positions can be worked out from the markup.
 */
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "afxdisp.h"
#include "afxole.h"
#include "exdisp.h"

namespace {

// What a reader sees of a page.
class WebPageTest : public DesktopTest
{
protected:
    WebPageTest()
    {
        EXPECT_TRUE(viewer.CreateControl(CLSID_WebBrowser, "", WS_VISIBLE, CRect(0, 0, 400, 300), &host, 7));
    }
    ~WebPageTest() override { viewer.DestroyWindow(); }

    // Digits are 8 wide, lines 18 high.
    void Show(const std::string& body)
    {
        // The page lies in the scratch folder, so relative names in it reach files written there;
        // those must be written before this call.
        folder.Write("page.htm", "<body style='margin:0; font:16px SimSun'>" + body);
        void* found = nullptr;
        viewer.GetControlUnknown()->QueryInterface(IID_IDispatch, &found);
        // The driver takes over the reference from QueryInterface and releases it at the end of
        // the statement.
        COleDispatchDriver(static_cast<LPDISPATCH>(found))
            .InvokeHelper(kBrowserNavigate, DISPATCH_METHOD, VT_EMPTY, nullptr, reinterpret_cast<const BYTE*>(VTS_BSTR),
                          LPCSTR(folder / "page.htm"));
        Pump();
    }
    std::string WordAt(POINT p) // empty: there is none
    {
        viewer.OpenClipboard();
        // Without this, a double click that selects nothing would return the word of an earlier
        // call.
        EmptyClipboard();
        CloseClipboard();
        DoubleClick(viewer, p.x, p.y);
        Press(VK_CONTROL, 'C');
        COleDataObject data;
        // GetGlobalData hands over a block that the caller owns, so it is freed below, after its
        // text has been copied.
        const HGLOBAL memory = data.AttachClipboard() ? data.GetGlobalData(CF_TEXT) : nullptr;
        const std::string text = memory ? static_cast<const char*>(GlobalLock(memory)) : "";
        GlobalUnlock(memory);
        GlobalFree(memory);
        return text;
    }

    // Declared before the viewer, so it is destroyed after it.
    const ScratchFolder folder;
    CWnd viewer;
};

TEST_F(WebPageTest, APageShowsItsPicturesAndStyles)
{
    folder.Write("look.css", "div { background: #0000ff; width: 50px; height: 40px }");
    // A picture of one red pixel.
    folder.Write("dot.gif", std::string("GIF89a\1\0\1\0\x80\0\0\xFF\0\0\0\0\0,\0\0\0\0\1\0\1\0\0\2\2D\1\0;", 35));
    Show("<link rel=stylesheet href=look.css><style>body { background: #ffff00 }</style><div></div>"
         "<img src='dot.gif' width=30 height=20 style='display:block'>中文");
    // The div covers y 0 to 39, the picture, stretched to 30 by 20, covers 40 to 59, and the text
    // starts at 60.
    EXPECT_EQ(Pixel(viewer, 25, 20), RGB(0, 0, 255));
    EXPECT_EQ(Pixel(viewer, 15, 50), RGB(255, 0, 0));
    EXPECT_EQ(Pixel(viewer, 300, 200), RGB(255, 255, 0));
    EXPECT_GT(Count(viewer, {0, 60, 60, 90}, RGB(0, 0, 0)), 20);
    Show("<img width=30 height=20 src='data:image/gif;base64,"
         "R0lGODlhAQABAIAAAP8AAAAAACwAAAAAAQABAAACAkQBADs='>");
    EXPECT_EQ(Pixel(viewer, 15, 10), RGB(255, 0, 0)) << "one that the page brings along";
}

TEST_F(WebPageTest, AHugePictureTakesItsWholePlace)
{
    constexpr int kSide = 4200; // two colours, of which the lower half has the second
    // One bit per pixel makes 4200 / 8 = 525 bytes a row, padded to a multiple of four: 528. The
    // 62 in front are two headers of 14 and 40 bytes and two palette entries of 4.
    std::string file(62 + kSide * 528, 0);
    const auto put = [&](size_t at, int value) { memcpy(&file[at], &value, sizeof value); };
    memcpy(file.data(), "BM", 2);
    // Offset and value of the header fields. The entry at 26 fills two 16-bit fields at once, one
    // plane and one bit per pixel. Palette bytes run blue, green, red, so 0x00FF00 is green and
    // 0x0000FF is blue.
    for (const auto& [at, value] : {std::pair {2, int(file.size())},
                                    {10, 62},
                                    {14, 40},
                                    {18, kSide},
                                    {22, kSide},
                                    {26, 1 | 1 << 16},
                                    {54, 0x00FF00},
                                    {58, 0x0000FF}})
        put(at, value);
    // Rows are stored from the bottom up, so the first half of the data is the lower half of the
    // picture.
    std::fill(file.begin() + 62, file.begin() + 62 + kSide / 2 * 528, '\xFF');
    folder.Write("huge.bmp", file);
    Show("<img src=huge.bmp style='display:block'>");
    EXPECT_EQ(Pixel(viewer, 200, 100), RGB(0, 255, 0));
    // Gives the page the focus, so that the End key reaches it.
    Click(viewer, 200, 100);
    Press(VK_END);
    EXPECT_EQ(Pixel(viewer, 200, 100), RGB(0, 0, 255));
    // The end is the picture's height less the window's 300, or 3900, with some room for edges and
    // bars.
    EXPECT_NEAR(GetScrollPos(viewer, SB_VERT), kSide - 300, 20);
}

TEST_F(WebPageTest, EverythingStandsWhereAReaderLooksForIt)
{
    const struct
    {
        // One page splits its string after \x96, because a hex escape would otherwise take in the
        // 7 that follows.
        const char* page;
        // Points aim inside the expected word. With cellpadding 20 the first cell is 20 + 32 + 20
        // = 72 wide, so "-123" runs from 92 to 124 and x = 100 hits it. In the code pages, eight
        // characters and a blank put "one" at 72, for narrow and wide letters alike.
        POINT at;
        // The copied text may differ from the source: the superscript two comes back as "^2" and
        // the minus entity as a plain hyphen.
        const char* word;
    } cases[] = {
        {"one<br>two", {5, 27}, "two"},
        {"<table cellspacing=0><thead><tr><th>head<tbody><tr><td>body</table>", {10, 30}, "body"},
        {"<table cellspacing=0 cellpadding=20><td>9401<td>-123</table>", {100, 30}, "-123"},
        {"<table cellspacing=0 border=10><td>9401</table>", {15, 20}, "9401"},
        {"<table border=0><thead><tr><td colspan=1>a<td>bcd</table>", {20, 10}, "bcd"},
        {"<code>iiiiiiii</code> <code>one</code>", {85, 9}, "one"},
        {"<code>MMMMMMMM</code> <code>one</code>", {85, 9}, "one"},
        {"<div style='height:10px; overflow:auto'>one<br>two</div>three", {5, 45}, "three"},
        {"<div style='position:sticky; top:0'>one</div>two", {5, 27}, "two"},
        {"<div style='display:flex'><span>one</span><span>two</span></div>", {205, 9}, "two"},
        {"<input value=600519>", {15, 10}, "600519"},
        {"<select><option>one<option selected>two</select>", {15, 10}, "two"},
        {"<style>@media (prefers-color-scheme: dark) { b { display: none } }</style><b>one", {5, 9}, "one"},
        {"<style>@media (width <= 600px) { u { display: none } } @media (pointer: coarse), (any-hover: none) { b { "
         "display: none } }</style><u>x</u><b>one",
         {5, 9},
         "one"},
        {"<style>@media (width >= 300px) and (hover: hover) { u { display: none } }</style><u>x</u><b>one",
         {5, 9},
         "one"},
        {"<style>.none b, .Hide { display: none } b:not(.none) { display: block }</style><u class='x hide'>x</u>"
         "<b>one",
         {5, 9},
         "one"},
        {"<style media=print>b { display: none }</style><b>one", {5, 9}, "one"},
        {"&minus;15.4", {5, 9}, "-15.4"},
        {"&yen;2,150", {20, 9}, "￥2,150"},
        {"30m&sup2;", {5, 9}, "30m^2"},
        {"?&#x1F4C8;", {5, 9}, "?□"},
        {"<meta charset=windows-1252>\x96"
         "7.5%",
         {24, 9},
         "–7.5%"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.page);
        Show(c.page);
        EXPECT_EQ(WordAt(c.at), c.word);
    }
    Show("<div style='padding:20px'>1,498<sup>2</sup></div>");
    // The figure's five characters end at x = 60 and its line starts at y = 20. Ink above that
    // line is expected beside the figure, where the raised 2 stands, and not over the figure
    // itself.
    EXPECT_GT(Count(viewer, {55, 10, 80, 22}, 0), 0) << "no plain figure";
    EXPECT_EQ(Count(viewer, {0, 10, 55, 20}, 0), 0);
}

TEST_F(WebPageTest, ColumnsAreAsWideAsBrowsersMakeThem)
{
    const struct
    {
        const char* page;
        // Each point lies about 4 pixels into the digit. A fifth of 300 is 60 and leaves 120 for
        // each other column, so the middle one starts at 120 and is hit at 124. A table of width 9
        // still grows to its content, 8 + 16 + 8, so the "3" starts at 24.
        POINT at;
        const char* word;
    } cases[] = {
        {"<table width=300><td>1<td>2<td>3</table>", {104, 9}, "2"},
        {"<div style='width:50%'><table width=100%><td>1<td>2</table></div>", {104, 9}, "2"},
        {"<table width=300><td width=200>1<td>2<td>3</table>", {204, 9}, "2"},
        {"<table width=300><td>1<td width=20%>2<td>3</table>", {124, 9}, "2"},
        {"<table width=300><tr><td colspan=2>1234567890<tr><td>1<td>2</table>", {154, 27}, "2"},
        {"<table width=300 style='table-layout:fixed'><colgroup><col width=200></colgroup><td>1<td>2</table>",
         {204, 9},
         "2"},
        {"<table><td><div style='float:right'>12</div><td>3</table>", {20, 9}, "3"},
        {"<table width=9><td>1<td><div style='float:right'>12</div><td>3</table>", {28, 9}, "3"},
        {"<table><td>1 <b style='padding:0 6px'>2</b><td>3</table>", {40, 9}, "3"},
        {"<table><td><table width=100%><td>1</table><td>2</table>", {12, 9}, "2"},
        {"<table><tr><td style='height:20px'>1<br>2<tr><td>3</table>", {4, 45}, "3"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.page);
        // Spacing and padding are set to zero so that positions depend on the column widths alone.
        Show("<style>table { border-spacing: 0 } td { padding: 0 }</style>" + std::string(c.page));
        EXPECT_EQ(WordAt(c.at), c.word);
    }
}

TEST_F(WebPageTest, FloatsLeaveTheLinesInTheirPlaces)
{
    Show("<div align=right>11<br>22 <span style='float:right'>3</span><span style='float:right'>4</span></div>");
    // The two digits end at the right edge of 400 and start at 384. The floats belong to the
    // second line and must not push the first one aside.
    EXPECT_EQ(WordAt({392, 9}), "11");
    Show("<div style='float:right; width:30%'>1</div><div style='float:left; width:70%' align=right>2</div>");
    // 70% of 400 is 280, so the digit aligned right covers 272 to 280, beside the other float.
    EXPECT_EQ(WordAt({276, 9}), "2");
    Show("<div style='width:100px'><div style='float:right; width:200px'>1</div></div>");
    // Aligned to the right of a 100-pixel box, a float 200 wide would start at -100; it is
    // expected at 0 instead.
    EXPECT_EQ(WordAt({4, 9}), "1") << "nothing is lost to the left of the page";
}

TEST_F(WebPageTest, AFigureThatItsBoxCutsOffSaysSo)
{
    // Compares pixels, not text: the first string is shown in a box that hides its overflow, the
    // second as it stands, and the 80 by 18 pixels of the box must match.
    const auto isSameAs = [&](const std::string& whole, const std::string& cut) {
        const auto show = [&](const std::string& text, const char* overflow) {
            Show("<div style='white-space:nowrap; width:80px; overflow:" + std::string(overflow) + "'>" + text
                 + "</div>");
            const screen::Picture picture = Picture(viewer);
            std::vector<COLORREF> box;
            for (int i = 0; i < 80 * 18; ++i)
                box.push_back(picture.At(i % 80, i / 80));
            return box;
        };
        return show(whole, "hidden") == show(cut, "visible");
    };
    // 80 pixels hold ten characters. The figure has twelve, so seven remain and three dots follow,
    // and a cut number cannot pass for a smaller whole one.
    EXPECT_TRUE(isSameAs("1,234,567.89", "1,234,5..."));
    EXPECT_TRUE(isSameAs("123,456.78亿", "123,456..."));
    EXPECT_TRUE(isSameAs("1,234,5678", "1,234,5678")) << "it has room";
    // Twelve letters do not fit either, but they are simply cut, without dots.
    EXPECT_TRUE(isSameAs("abcdefghijkl", "abcdefghijkl")) << "a word does not mislead";
}

TEST_F(WebPageTest, RoundCornersStayInTheirBox)
{
    // The radius is far larger than the box and has to be reduced to fit it.
    Show("<div style='width:100px; height:20px; border-radius:999px; background:#ff0000'></div>");
    EXPECT_EQ(Pixel(viewer, 50, 10), RGB(255, 0, 0));
    EXPECT_EQ(Pixel(viewer, 1, 1), RGB(255, 255, 255));
    // The whole area below the box, 400 by 280 pixels, must stay white, so no part of the curve
    // may spill over.
    EXPECT_EQ(Count(viewer, {0, 20, 400, 300}, RGB(255, 255, 255)), 400 * 280);
}

}
