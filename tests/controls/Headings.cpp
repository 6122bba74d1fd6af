/*
 * Tests a title bar with a caption and a link at its right, the link button by itself, and link
 * buttons that show the page beneath them. Most checks read pixels from the screen: they count a
 * colour, or compare whole pictures before and after a change that should leave no trace. Pump has
 * to run before such a reading so that pending painting is done, and Advance lets time pass for
 * what happens only after the pointer has left.
 */
#include "tests/scrolling/Page.h"

#include "controls/ColorTitle.h"

class TitleBarTest : public DesktopTest
{
protected:
    TitleBarTest() { title.Create(&host, CRect(0, 0, 400, 24), 1); }
    // Destroys the window while the bar is still a complete object and the base fixture has not
    // yet been torn down.
    ~TitleBarTest() override { title.DestroyWindow(); }
    // Gives screen coordinates. The expected figures can be read as places in the bar because the
    // bar starts at the screen's corner.
    CRect Place(CWnd* child)
    {
        CRect rect;
        child->GetWindowRect(rect);
        return rect;
    }
    CColorTitle title;
};

TEST_F(TitleBarTest, ALinkStandsAtTheRightUntilItIsHidden)
{
    EXPECT_EQ(Place(title.GetGoBack()), CRect(335, 0, 400, 23));
    EXPECT_EQ(Place(title.GetEdit()), CRect(5, 4, 200, 24));
    // Without the link the caption gets the whole width: its right edge goes from 200 to 400.
    title.HideGoBack(TRUE);
    EXPECT_EQ(Place(title.GetEdit()), CRect(5, 4, 400, 24));
    EXPECT_FALSE(title.GetGoBack()->IsWindowVisible());
}

TEST_F(TitleBarTest, TheGroundIsOneColourOrTwo)
{
    title.SetBkClr(RGB(10, 20, 200));
    Pump();
    EXPECT_EQ(Pixel(title, 250, 12), RGB(10, 20, 200));
    EXPECT_EQ(Pixel(title, 398, 12), RGB(10, 20, 200)); // it shows through the link
    // Switched off first, so that the next call has to switch the gradient on by itself.
    title.EnableBackGradient(FALSE);
    title.SetBackGradient(RGB(250, 20, 200), GRADIENT_HORIZONTAL); // switches it on
    Pump();
    // Red runs from 10 to 250 over 400 pixels: about 10 + 240 * 300 / 400 = 190 here, and about
    // 249 at 398, beneath the link.
    EXPECT_GT(GetRValue(Pixel(title, 300, 12).value), 150);
    EXPECT_GT(GetRValue(Pixel(title, 398, 12).value), 230);
    title.SetBackGradient(RGB(250, 20, 200), GRADIENT_MIRROR_VERTICAL);
    // Two halves of 11 rows cover rows 0 to 21. Row 22 is left over and must still get the outer
    // colour, with a red near 10.
    title.MoveWindow(0, 0, 400, 23); // two halves and one line more
    Pump();
    EXPECT_LT(GetRValue(Pixel(title, 300, 22).value), 50);
    title.EnableBackGradient(FALSE);
    Pump();
    EXPECT_EQ(Pixel(title, 300, 12), RGB(10, 20, 200));
}

TEST_F(TitleBarTest, SelectingInTheCaptionLeavesNoTraces)
{
    title.SetBackGradient(RGB(200, 220, 250), GRADIENT_HORIZONTAL);
    title.SetEditText("沪深行情ABC");
    Pump();
    const auto before = Picture(title).pixels;
    Drag(title, {60, 12}, {10, 12});
    EXPECT_NE(Picture(title).pixels, before);
    // Home drops the selection, and moving the focus away then removes the caret, so the picture
    // can be the same as at the start.
    Press(VK_HOME);
    host.SetFocus();
    Pump();
    EXPECT_EQ(Picture(title).pixels, before);
}

// The caption lets the bar paint itself anew where it stands, while the link is lit.
TEST_F(TitleBarTest, ANewCaptionLeavesTheLinkAsItIs)
{
    title.SetBackGradient(RGB(200, 220, 250), GRADIENT_HORIZONTAL);
    title.SetGoBackUnderLine(1);
    Pump();
    const auto before = Picture(title.GetGoBack()).pixels;
    // The pointer lights the link before the caption changes. What the link remembers of the bar
    // beneath it must not contain its own lit text, or the last comparison would fail.
    MoveTo(title.GetGoBack(), 30, 10);
    title.SetEditText("沪深行情");
    Pump();
    EXPECT_NE(Picture(title.GetGoBack()).pixels, before);
    MoveTo(host, 300, 300);
    Advance(200);
    EXPECT_EQ(Picture(title.GetGoBack()).pixels, before);
}

TEST_F(TitleBarTest, ANewFontReplacesTheOldTexts)
{
    title.SetBackGradient(RGB(250, 250, 250), GRADIENT_HORIZONTAL);
    title.SetBkClr(RGB(250, 250, 250));
    title.SetEditTextColor(RGB(0, 0, 200), TRUE);
    title.SetTitleFont(12, "宋体", FALSE);
    title.SetEditText("沪深行情");
    Pump();
    // The text colour has a red of 0 and the ground one of 250, so a red below 100 means ink. Only
    // the first 100 columns are looked at, which keeps the link out of the count.
    const auto textHeight = [&] { // in rows that hold any ink
        const auto shown = Picture(title);
        std::set<int> rows;
        for (int y = 0; y < shown.height; ++y)
            for (int x = 0; x < 100; ++x)
                if (GetRValue(shown.At(x, y)) < 100)
                    rows.insert(y);
        return rows.size();
    };
    const auto small = Picture(title).pixels;
    EXPECT_LE(textHeight(), 12u);
    title.SetTitleFont(20, "宋体", TRUE);
    Pump();
    EXPECT_GT(textHeight(), 15u);
    // Going back to the first font must give the very same pixels, with nothing left over from the
    // larger text.
    title.SetTitleFont(12, "宋体", FALSE);
    Pump();
    EXPECT_EQ(Picture(title).pixels, small);
}

TEST_F(TitleBarTest, APressOnTheLinkIsTold)
{
    MessageLog log(host, {WM_USER + 3});
    Click(title.GetGoBack());
    // Nobody is registered yet, so the first click posts nothing.
    EXPECT_EQ(log.Take(), "");
    title.RegisterGoBackMsg(host, WM_USER + 3, 7, 0);
    Click(title.GetGoBack());
    EXPECT_EQ(log.Count("posted"), 1);
}

class LinkButtonTest : public DesktopTest
{
protected:
    LinkButtonTest()
    {
        button.Create("", WS_CHILD | WS_VISIBLE, CRect(20, 20, 120, 44), &host, 5);
        button.SetButtonText("公告");
        button.SetNormalText(RGB(0, 0, 255));
        button.SetHoverText(RGB(255, 0, 0));
        button.IsFlat(TRUE, 0, 0);
    }
    ~LinkButtonTest() override { button.DestroyWindow(); }
    // Counts exact matches over the whole 100 by 24 button; blended edge shades are not included.
    int Inked(COLORREF colour) { return Count(button, CRect(0, 0, 100, 24), colour); }
    CHyperButtonEx button;
};

TEST_F(LinkButtonTest, ItChangesUnderThePointer)
{
    button.SetCustomFont("宋体", 9, FW_NORMAL, FALSE); // its bitmaps have no soft edges
    button.SetUnderline(1);
    Pump();
    const int plain = Inked(RGB(0, 0, 255));
    EXPECT_GT(plain, 0);
    MoveTo(button, 50, 12);
    EXPECT_EQ(Inked(RGB(0, 0, 255)), 0);
    EXPECT_GT(Inked(RGB(255, 0, 0)), plain); // by the underline
    MoveTo(host, 300, 300);
    Advance(200);
    EXPECT_EQ(Inked(RGB(0, 0, 255)), plain);
}

TEST_F(LinkButtonTest, ItTellsOfAPressBeforeItsClick)
{
    button.RegisterLBDownMsg(host, WM_USER + 13, 7, 0);
    MessageLog log(host, {WM_USER + 13, WM_COMMAND});
    // Pressing without letting go separates the two: the registered message comes with the press,
    // WM_COMMAND only with the release.
    Hold(button, 50, 12);
    EXPECT_EQ(log.Count("posted"), 1);
    EXPECT_FALSE(log.Has("WM_COMMAND"));
    EXPECT_EQ(GetCursor(), LoadCursor(nullptr, IDC_HAND));
    LetGo();
    EXPECT_TRUE(log.Has("WM_COMMAND"));
    DoubleClick(button, 50, 12);
    // One from the press held above and two from the double click.
    EXPECT_EQ(log.Count("posted"), 3) << "quick presses count one by one";
}

TEST_F(LinkButtonTest, ItsLightGoesWithThePointer)
{
    // Two ways in which the light could get stuck: the pointer leaves while the button is pressed,
    // or it leaves while there is no window that could notice.
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"dragged out and let go",
         [&] {
             Hold(button, 50, 12);
             MoveTo(host, 300, 300);
             LetGo();
         }},
        {"made anew", [&] {
             // The same object gets a new window, so a lit state kept in the object would show
             // again here.
             button.DestroyWindow();
             MoveTo(host, 300, 300);
             button.Create("", WS_CHILD | WS_VISIBLE, CRect(20, 20, 120, 44), &host, 5);
         }}};
    for (const auto& [how, end] : endings) {
        MoveTo(button, 50, 12);
        EXPECT_GT(Inked(RGB(255, 0, 0)), 0) << how;
        end();
        Pump();
        EXPECT_EQ(Inked(RGB(255, 0, 0)), 0) << how;
        EXPECT_GT(Inked(RGB(0, 0, 255)), 0) << how;
    }
}

// Bold and underline are the button's, not the font's that a caller gave.
TEST_F(LinkButtonTest, TheCallersFontStaysAsItIs)
{
    LOGFONT font {};
    font.lfHeight = -12;
    font.lfWeight = FW_NORMAL;
    strcpy(font.lfFaceName, "宋体");
    button.SetCustomFont(font);
    Pump();
    const int normal = Inked(RGB(0, 0, 255));
    button.SetBoldFont(TRUE);
    Pump();
    // Bold strokes cover more pixels. Switching bold off must bring back the exact count, which it
    // could not if the weight had been lost.
    EXPECT_GT(Inked(RGB(0, 0, 255)), normal);
    button.SetBoldFont(FALSE);
    Pump();
    EXPECT_EQ(Inked(RGB(0, 0, 255)), normal);
}

namespace {
// Lets a button show what the page has painted beneath it.
class PageWithLink : public Page
{
public:
    CHyperButtonEx link;

protected:
    void OnDraw(CDC* dc) override
    {
        Page::OnDraw(dc);
        // The page paints before its link is created, so the link is handed the context only once
        // it has a window. By then the context already holds the page's own picture.
        if (link.m_hWnd)
            link.ResetBackgroundDC(dc, FALSE, TRUE);
    }
};
}

// The page is painted piece by piece as it scrolls.
TEST_F(DesktopTest, AScrolledPageShinesThroughALink)
{
    PageWithLink page;
    page.line = CSize(10, 10);
    page.Show(host, {200, 100}, {150, 1000});
    page.ScrollToPosition(CPoint(0, 30));
    page.link.Create("", WS_CHILD | WS_VISIBLE, CRect(10, 85, 90, 165), &page, 6); // 115 to 195 in the document
    page.link.IsTransparent(TRUE);
    // Only part of the link's area is painted at first, so its background has to be put together
    // from several paintings.
    page.InvalidateRect(CRect(0, 0, 50, 100));
    Pump();
    page.Invalidate();
    // Each click on the arrow scrolls by a line of 10, so 30 + 8 * 10 = 110.
    for (int i = 0; i < 8; ++i)
        Click(host, 192, 92);
    // An assertion, because with another scroll position the rows read below would belong to other
    // parts of the page.
    ASSERT_EQ(page.GetScrollPosition().y, 110);
    // Rows 116 and 194 lie just inside the link's two ends. Minus 110 they are rows 6 and 84 of
    // the page's window.
    for (const int y : {116, 149, 150, 194})
        EXPECT_EQ(Pixel(page, 60, y - 110), Page::ColourAt(y)) << y;
}

// A page that leaves its children out when it paints.
TEST_F(DesktopTest, ALinkFollowsThePagesNewColour)
{
    struct Page : CWnd
    {
        COLORREF colour = RGB(0, 100, 0);
        CHyperButtonEx link;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            // Only erasing is handled here: wParam carries the device context, and returning TRUE
            // says that the background is done.
            if (message != WM_ERASEBKGND)
                return CWnd::WindowProc(message, wParam, lParam);
            CDC* const dc = CDC::FromHandle(reinterpret_cast<HDC>(wParam));
            dc->FillSolidRect(0, 0, 400, 300, colour);
            // Children are clipped from the painting, so the link gets the new colour only through
            // this call.
            link.ResetBackgroundDC(dc, TRUE, TRUE);
            return TRUE;
        }
    } page;
    page.Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 400, 300), &host, 9);
    page.link.Create("", WS_CHILD | WS_VISIBLE, CRect(10, 10, 90, 40), &page, 6);
    page.link.IsTransparent(TRUE);
    Pump();
    EXPECT_EQ(Pixel(page.link, 2, 2), RGB(0, 100, 0));
    page.colour = RGB(0, 0, 100);
    // Only the page is invalidated; the link has to renew its own picture.
    page.Invalidate();
    Pump();
    EXPECT_EQ(Pixel(page.link, 2, 2), RGB(0, 0, 100));
    page.link.DestroyWindow();
    page.DestroyWindow();
}

TEST_F(LinkButtonTest, ADisabledImageIsEmbossed)
{
    // Without text, only the image can supply the colours counted below.
    button.SetButtonText("");
    button.SetBitmap(4014, 0, TRUE, RGB(192, 192, 192), 0);
    Pump();
    const auto enabled = Picture(button);
    EXPECT_GT(Inked(RGB(44, 108, 190)), 0);
    button.EnableWindow(FALSE);
    Pump();
    EXPECT_EQ(Inked(RGB(44, 108, 190)), 0);
    EXPECT_GT(Inked(GetSysColor(COLOR_BTNSHADOW)), 0);
    button.EnableWindow(TRUE);
    Pump();
    EXPECT_TRUE(Picture(button).pixels == enabled.pixels) << "what was clear is clear again";
}
