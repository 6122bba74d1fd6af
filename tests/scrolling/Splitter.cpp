/*
 * Places two panes in a splitter and checks how they share its width while it is dragged, resized,
 * reduced to one pane or focused. The fixture makes the splitter first, as the panes are its
 * children, and then hands them over. Resize must come before positions are checked, since the
 * layout follows from the width. Later cases take the mouse away during a drag, or destroy the
 * splitter from within its own call.
 */
#include "testing/Testing.h"

#include "scrolling/StaticSplitterWnd.h"

namespace {
// 400 x 100 with two panes: a bar 4 wide, panes of at least 4.
class SplitterTest : public DesktopTest
{
protected:
    SplitterTest()
    {
        splitter.CreateVertical(&host, WS_CHILD | WS_VISIBLE, 1);
        // Created without a size, because the splitter lays them out.
        for (CStatic* pane : {&left, &right})
            pane->Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 0, 0), &splitter);
        splitter.SetSplitterPanes(&left, &right);
    }
    void Resize(int width, int height = 100)
    {
        splitter.MoveWindow(0, 0, width, height);
        Pump();
    }
    // Gives screen coordinates. They can be compared with positions in the splitter because it
    // stands at the screen's origin.
    CRect PlaceOf(const CWnd& pane)
    {
        CRect rect;
        pane.GetWindowRect(rect);
        return rect;
    }

    CStaticSplitterWnd splitter;
    CStatic left, right;
};
}

TEST_F(SplitterTest, TheBarStartsInTheMiddleAndFollowsThePointer)
{
    Resize(404);
    EXPECT_EQ(PlaceOf(left), CRect(0, 0, 200, 100));
    EXPECT_EQ(PlaceOf(right), CRect(204, 0, 404, 100));
    EXPECT_EQ(Pixel(host, 202, 50), GetSysColor(COLOR_BTNFACE));
    // Takes the bar 2 pixels from its left edge at 200; that offset is kept, so 102 puts the edge
    // at 100.
    Drag(splitter, {202, 50}, {102, 50});
    EXPECT_EQ(PlaceOf(left), CRect(0, 0, 100, 100));
    EXPECT_EQ(PlaceOf(right), CRect(104, 0, 404, 100));
    Drag(splitter, {102, 50}, {1, 50}); // to -1, which is not the middle
    EXPECT_EQ(splitter.GetSplitterPos(), 4);
    // Held at 404 - 4 - 4 = 396, which leaves the bar and the smallest right pane.
    Drag(splitter, {6, 50}, {900, 50});
    EXPECT_EQ(splitter.GetSplitterPos(), 396);
    DoubleClick(splitter, 398, 50);
    EXPECT_EQ(splitter.GetSplitterPos(), 200);
}

TEST_F(SplitterTest, ResizingKeepsTheFractionOrTheFarDistance)
{
    Resize(404);
    splitter.SetSplitterPos(100);
    // 100 of 404 - 4 = 400 is a quarter, and a quarter of 800 is 200.
    Resize(804);
    EXPECT_EQ(splitter.GetSplitterPos(), 200);
    splitter.SetSplitterExtendedStyle(SPLIT_RIGHTALIGNED);
    splitter.SetSplitterPos(700);
    // 804 - 4 - 700 = 100 lie to the right of the bar and stay: 404 - 4 - 100 = 300.
    Resize(404);
    EXPECT_EQ(splitter.GetSplitterPos(), 300);
}

// For lack of room the bar stands at the start, and is where it was when there is room again.
TEST_F(SplitterTest, SurvivesBeingSmallerThanItsBar)
{
    Resize(404);
    splitter.SetSplitterPos(100);
    // From 10 down, less than the smallest pane to the right of the bar at 3, and at 0 nothing at
    // all. The limited positions must not replace the one that was asked for.
    for (const int width : {10, 7, 5, 3, 0}) {
        Resize(width);
        EXPECT_GE(splitter.GetSplitterPos(), 0);
    }
    Resize(404);
    EXPECT_EQ(splitter.GetSplitterPos(), 100);
    Resize(5);
    EXPECT_FALSE(splitter.SetSplitterPos(50)); // there is no other place
}

TEST_F(SplitterTest, CanShowOnePaneAlone)
{
    Resize(404);
    EXPECT_TRUE(splitter.SetSinglePaneMode(1));
    EXPECT_FALSE(left.IsWindowVisible());
    EXPECT_EQ(PlaceOf(right), CRect(0, 0, 404, 100));
    // A hidden pane cannot become active; the next call is refused because the panes are numbered
    // 0 and 1.
    EXPECT_FALSE(splitter.SetActivePane(0));
    EXPECT_FALSE(splitter.SetSinglePaneMode(2));
    EXPECT_TRUE(splitter.SetSinglePaneMode());
    EXPECT_TRUE(left.IsWindowVisible());
    EXPECT_EQ(PlaceOf(left), CRect(0, 0, 200, 100));
}

TEST_F(SplitterTest, AGhostOfTheBarMovesWhereWindowsAreNotDraggedWhole)
{
    // Shared by the process, hence set back at the end. The splitter takes it over through
    // GetSystemSettings.
    kernel::Facts().dragFullWindows = false;
    Resize(404);
    splitter.GetSystemSettings(TRUE);
    Pump();
    const auto before = Picture(host).pixels;
    Hold(splitter, 202, 50);
    MoveTo(splitter, 102, 50);
    EXPECT_EQ(PlaceOf(left), CRect(0, 0, 200, 100));
    EXPECT_NE(Picture(host).pixels, before);
    // Back at the start the ghost must vanish completely, as the panes have not moved to cover it.
    MoveTo(splitter, 202, 50);
    LetGo();
    EXPECT_EQ(Picture(host).pixels, before);

    Advance(1000); // no double click
    Hold(splitter, 202, 50);
    MoveTo(splitter, 102, 50);
    // Losing the capture ends the drag and takes over the place reached, so the pane is now 100
    // wide.
    left.SetCapture(); // somebody takes the mouse away
    EXPECT_EQ(PlaceOf(left), CRect(0, 0, 100, 100));
    ReleaseCapture();
    LetGo();
    splitter.SetSplitterPos();
    Pump();
    EXPECT_EQ(Picture(host).pixels, before); // no ghost is left
    kernel::Facts().dragFullWindows = true;
}

TEST_F(SplitterTest, TheFocusGoesFromPaneToPane)
{
    Resize(404);
    EXPECT_EQ(splitter.GetActivePane(), -1);
    EXPECT_TRUE(splitter.ActivateNextPane());
    EXPECT_EQ(GetFocus(), left.m_hWnd);
    EXPECT_TRUE(splitter.ActivateNextPane());
    EXPECT_EQ(GetFocus(), right.m_hWnd);
    host.SetFocus();
    splitter.SetFocus();
    // The splitter passes the focus on to the pane that had it last, not to the first one.
    EXPECT_EQ(GetFocus(), right.m_hWnd);
}

TEST_F(SplitterTest, APaneMayEndTheSplitterWhenItGetsTheFocus)
{
    struct Pane : CWnd
    {
        std::unique_ptr<CStaticSplitterWnd> around = std::make_unique<CStaticSplitterWnd>();
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            // Destroys the splitter while its SetActivePane is still running, so that call may not
            // touch its members after setting the focus and still has to answer TRUE.
            if (message == WM_SETFOCUS)
                around.reset();
            return CWnd::WindowProc(message, wParam, lParam);
        }
    } pane;
    pane.around->CreateVertical(&host, WS_CHILD | WS_VISIBLE, 2);
    // A child of the host, not of the splitter, so that the pane's window outlives it.
    pane.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 0, 0), &host, 3);
    pane.around->SetSplitterPanes(&pane, &left);
    EXPECT_TRUE(pane.around->SetActivePane(0));
    EXPECT_FALSE(pane.around);
}
