/*
 * Runs CScrollWnd through its bars, limits, steps, wheel, drags and map modes by way of a Page
 * shown 200 by 100 in the host's corner. A test changes the document with SetScrollSizes or moves
 * it, then compares the position with the document's size less the part in view. Page colours its
 * stripes by their place in the document, so a pixel tells whether the picture moved along.
 * Presses on the bars go to the host, as the bars lie outside the page's client area.
 */
#include "tests/scrolling/Page.h"

namespace {
class ScrollWndTest : public DesktopTest
{
protected:
    Page page;
};
}

// A bar takes 16 pixels from the other direction, which can make the other bar necessary.
TEST_F(ScrollWndTest, ShowsTheBarsThatTheDocumentNeeds)
{
    // For 190 by 300 the vertical bar leaves 184 across, so the other bar comes up too; the limits
    // are 190 - 184 = 6 and 300 - 84 = 216.
    const struct
    {
        CSize document;
        bool across, down;
        CPoint limit;
    } cases[] = {
        {{100, 50}, false, false, {0, 0}},   {{200, 100}, false, false, {0, 0}}, {{300, 50}, true, false, {100, 0}},
        {{150, 300}, false, true, {0, 200}}, {{190, 300}, true, true, {6, 216}}, {{300, 90}, true, true, {116, 6}},
    };
    page.Show(host, {200, 100}, {0, 0});
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.document.cx << " x " << c.document.cy);
        page.SetScrollSizes(MM_TEXT, c.document);
        EXPECT_EQ(page.Shows(WS_HSCROLL), c.across);
        EXPECT_EQ(page.Shows(WS_VSCROLL), c.down);
        page.ScrollToPosition(CPoint(9999, 9999));
        EXPECT_EQ(page.GetScrollPosition(), c.limit);
    }
}

TEST_F(ScrollWndTest, BarsStandInsideABorder)
{
    // The border takes 2 each way and the bars 16, which leaves 182 by 82.
    page.Show(host, {200, 100}, {500, 500}, WS_BORDER);
    page.ScrollToPosition(CPoint(9999, 9999));
    EXPECT_EQ(page.GetScrollPosition(), CPoint(500 - 182, 500 - 82)); // the last pixel is in view
    page.SetScrollSizes(MM_TEXT, CSize(198, 98));
    EXPECT_FALSE(page.Shows(WS_HSCROLL) || page.Shows(WS_VSCROLL));
}

TEST_F(ScrollWndTest, ScrollingMovesThePictureAndItsChildren)
{
    page.line = CSize(10, 10);
    page.Show(host, {200, 100}, {150, 1000}, WS_CLIPCHILDREN);
    CStatic child;
    child.Create("", WS_CHILD | WS_VISIBLE | SS_BLACKRECT, CRect(20, 60, 40, 80), &page);
    Pump();

    // A width of 150 fits beside the bar, so only the vertical one is up, with its arrow in the
    // window's lower right corner. Three lines of 10 make 30.
    for (int i = 0; i < 3; ++i)
        Click(host, 192, 92); // the lower arrow
    EXPECT_EQ(page.GetScrollPosition(), CPoint(0, 30));
    // At position 30 the edge between the stripes, at 50, stands at 20; the child has gone from 60
    // to 30.
    EXPECT_EQ(Pixel(page, 5, 19), Page::ColourAt(49));
    EXPECT_EQ(Pixel(page, 5, 20), Page::ColourAt(50));
    EXPECT_EQ(Pixel(page, 5, 99), Page::ColourAt(129));
    EXPECT_EQ(Pixel(page, 30, 35), GetSysColor(COLOR_3DDKSHADOW));
    EXPECT_EQ(Pixel(page, 30, 55), Page::ColourAt(85)); // where the child was

    CPoint p(30, 35);
    page.ClientToDocument(p);
    EXPECT_EQ(p, CPoint(30, 65));
    page.DocumentToClient(p);
    EXPECT_EQ(p, CPoint(30, 35));
}

TEST_F(ScrollWndTest, AShorterDocumentPullsThePositionBack)
{
    page.Show(host, {200, 100}, {150, 1000});
    page.ScrollToPosition(CPoint(0, 900));
    page.SetScrollSizes(MM_TEXT, CSize(150, 300));
    EXPECT_EQ(page.GetScrollPosition(), CPoint(0, 200));
    page.SetScrollSizes(MM_TEXT, CSize(150, 80));
    EXPECT_EQ(page.GetScrollPosition(), CPoint(0, 0));
    EXPECT_FALSE(page.Shows(WS_VSCROLL));
}

TEST_F(ScrollWndTest, StepsAreTenthsUnlessGiven)
{
    int mode;
    SIZE total, pageStep, lineStep;
    // No window has been created yet. A page of 0 becomes a tenth of the document, and a line of 0
    // a tenth of the page: 1000, 100, 10.
    page.SetScrollSizes(MM_TEXT, CSize(9, 1000), CSize(0, 0), CSize(0, 0));
    page.GetDeviceScrollSizes(mode, total, pageStep, lineStep);
    EXPECT_EQ(CSize(pageStep), CSize(0, 100));
    EXPECT_EQ(CSize(lineStep), CSize(0, 10));
    page.SetScrollSizes(MM_TEXT, CSize(1000, 1000), CSize(60, 100), CSize(0, 7));
    page.GetDeviceScrollSizes(mode, total, pageStep, lineStep);
    EXPECT_EQ(CSize(lineStep), CSize(6, 7));
}

TEST_F(ScrollWndTest, TheWheelScrollsTenLinesAndAtMostAPageDown)
{
    page.line = CSize(4, 4);
    page.page = CSize(100, 30);
    page.Show(host, {200, 100}, {150, 1000});
    page.SetFocus();
    // Ten lines of 4 would be 40, but going down stops at a page of 30, even for four notches.
    // Going up takes the full 40, from 60 to 20.
    Wheel(page, 50, 50, -1);
    EXPECT_EQ(page.GetScrollPosition().y, 30);
    Wheel(page, 50, 50, -4);
    EXPECT_EQ(page.GetScrollPosition().y, 60);
    Wheel(page, 50, 50, 1);
    EXPECT_EQ(page.GetScrollPosition().y, 20);
    page.ScrollToPosition(CPoint(0, 100));
    EXPECT_TRUE(page.DoMouseWheel(0, 12, CPoint(0, 0))); // one line's worth is a page
    EXPECT_EQ(page.GetScrollPosition().y, 70);
    HoldKey(VK_SHIFT);
    Wheel(page, 50, 50, -1);
    LetKeyGo(VK_SHIFT);
    EXPECT_EQ(page.GetScrollPosition().y, 70);
}

TEST_F(ScrollWndTest, AWheelThatFindsNothingToScrollGoesToTheParent)
{
    page.Show(host, {200, 100}, {150, 1000});
    Page inner;
    // The inner document fits its window, so the outer page moves instead: ten lines of 10.
    inner.total = CSize(50, 50);
    ASSERT_TRUE(inner.Create(&page, CRect(0, 0, 100, 60), WS_CHILD | WS_VISIBLE, 1));
    inner.SetFocus();
    Wheel(inner, 20, 20, -1);
    EXPECT_EQ(page.GetScrollPosition().y, 100);
}

// The message carries 16 bits of the thumb's position.
TEST_F(ScrollWndTest, DragsFarIntoALongDocument)
{
    page.Show(host, {200, 100}, {150, 300000});
    Hold(host, 192, 20);
    MoveTo(host, 192, 60);
    EXPECT_GT(page.GetScrollPosition().y, 100000);
    LetGo();
    EXPECT_GT(page.GetScrollPosition().y, 100000);
    // This added to the current position is more than an int holds; the page must still stop at
    // its end.
    EXPECT_TRUE(page.OnScrollBy(CSize(0, INT32_MAX))); // to the end, wherever it stands
    EXPECT_EQ(page.GetScrollPosition().y, 300000 - 100);
}

TEST_F(ScrollWndTest, CanKeepItsVerticalBar)
{
    page.SetAlwaysShowVScroll(TRUE);
    page.Show(host, {200, 100}, {50, 50});
    EXPECT_TRUE(page.Shows(WS_VSCROLL));
    CRect client;
    page.GetClientRect(client);
    EXPECT_EQ(client, CRect(0, 0, 184, 100));
    Click(host, 192, 92);
    EXPECT_EQ(page.GetScrollPosition(), CPoint(0, 0));
    page.SetScrollSizes(MM_TEXT, CSize(190, 50)); // the bar hides a little of it
    page.ScrollToPosition(CPoint(INT32_MAX, 0));
    EXPECT_EQ(page.GetScrollPosition(), CPoint(6, 0));
    page.SetScrollSizes(MM_TEXT, CSize(400, 50));
    page.ScrollToPosition(CPoint(INT32_MAX, 0));
    EXPECT_EQ(page.GetScrollPosition(), CPoint(400 - 184, 0));
    page.SetAlwaysShowVScroll(FALSE);
    page.SetScrollSizes(MM_TEXT, CSize(50, 50));
    EXPECT_FALSE(page.Shows(WS_VSCROLL));
}

TEST_F(ScrollWndTest, MeasuresTheDocumentInItsMapMode)
{
    page.Show(host, {200, 100}, {0, 0});
    page.SetScrollSizes(MM_LOENGLISH, CSize(1000, 1000)); // ten inches: 960 pixels
    // In this mode 100 units are an inch and y grows upwards, so one inch down is -100, or 96
    // pixels.
    page.ScrollToPosition(CPoint(0, -100));
    EXPECT_EQ(page.GetDeviceScrollPosition(), CPoint(0, 96));
    EXPECT_EQ(page.GetScrollPosition(), CPoint(0, -100));
    CPoint p(96, 0);
    page.ClientToDocument(p);
    EXPECT_EQ(p, CPoint(100, -100));
}

TEST_F(ScrollWndTest, CanFitTheWholeDocumentIntoTheWindow)
{
    page.Show(host, {200, 100}, {400, 400});
    page.SetScaleToFitSize(CSize(400, 400));
    Pump();
    EXPECT_FALSE(page.Shows(WS_HSCROLL) || page.Shows(WS_VSCROLL));
    // Each direction has its own scale: 400 go into 200 across and 100 down, so row 20 shows 80,
    // and row 99 shows 396, in the same stripe as 399.
    EXPECT_EQ(Pixel(page, 199, 99), Page::ColourAt(399));
    EXPECT_EQ(Pixel(page, 5, 20), Page::ColourAt(80));
}

namespace {
// Its host ends it when a bar has made it narrower.
struct ShortLived : Page
{
    // The vertical bar takes the width from 200 to 184, which sets ends. The base handles the
    // message first; after the delete only locals may be touched, so the result is kept in one.
    // The object must come from new.
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        const bool ends = message == WM_SIZE && LOWORD(lParam) < 200;
        const LRESULT result = Page::WindowProc(message, wParam, lParam);
        if (ends)
            delete this;
        return result;
    }
};
}

TEST_F(ScrollWndTest, MayEndWhileItsBarsComeUp)
{
    auto* own = new ShortLived;
    // A document of 100 by 100 needs no bar, so the page lives through Show.
    own->Show(host, {200, 100}, {100, 100});
    // Copied now, as own is no longer valid after the next call.
    const HWND window = *own;
    own->SetScrollSizes(MM_LOMETRIC, CSize(9000, 9000));
    EXPECT_FALSE(IsWindow(window));
}
