/*
 * Drives a toolbar with simulated mouse input and checks its buttons, pictures, commands and place
 * in a frame. The fixture loads a module, takes the bar's resources from it and puts the bar on
 * the host window, whose messages the tests log. The bar comes with four buttons, the second being
 * a separator, and tests click at fixed points: 40 lies in button 702, 27 in the separator.
 */
#include "SamplePath.h"
#include "testing/Testing.h"

#include "afxext.h"

namespace {

class ToolBarTest : public DesktopTest
{
protected:
    const HINSTANCE module = LoadLibrary(SamplePath());
    CToolBar bar;

    ToolBarTest()
    {
        // Has to come before LoadToolBar, which looks for its resource in this module.
        AfxSetResourceHandle(module);
        bar.CreateEx(&host);
        EXPECT_TRUE(bar.LoadToolBar(600));
        bar.MoveWindow(0, 0, 300, 24);
        Pump();
    }
    ~ToolBarTest() override
    {
        // The bar goes first and the module last, so that neither the bar nor the resource handle
        // refers to a library already freed.
        bar.DestroyWindow();
        AfxSetResourceHandle(nullptr);
        FreeLibrary(module);
    }
};

TEST_F(ToolBarTest, ButtonsAndPicturesComeFromResources)
{
    CRect area;
    EXPECT_EQ(bar.GetButtonCount(), 4);
    EXPECT_EQ(bar.CommandToIndex(702), 2);
    EXPECT_EQ(bar.CommandToIndex(9), -1);
    EXPECT_TRUE(bar.GetItemRect(2, area));
    // Buttons are 23 wide and the separator 8, so the third item starts at 23 + 8 = 31.
    EXPECT_EQ(area, CRect(31, 0, 54, 21));
    const COLORREF second = RGB(255, 0, 0);
    EXPECT_GT(Count(bar, area, second), 50);
    EXPECT_EQ(Pixel(bar, area.left + 1, area.top + 1), GetSysColor(COLOR_BTNFACE));

    bar.EnableButton(702, FALSE);
    Pump();
    EXPECT_EQ(Count(bar, area, second), 0) << "engraved";
    EXPECT_FALSE(bar.LoadToolBar(1)) << "there is none";
    // Loading a missing resource fails without touching the buttons already there.
    EXPECT_EQ(bar.GetButtonCount(), 4);
}

TEST_F(ToolBarTest, AClickSendsTheCommandUnlessThePointerLeavesFirst)
{
    MessageLog log(host, {WM_COMMAND});
    Click(bar, 40, 10);
    EXPECT_EQ(log.Count("WM_COMMAND"), 1);
    EXPECT_TRUE(log.Has("702"));
    // Empties the log, so that the last check covers only the attempts that must send nothing.
    log.Take();
    Click(bar, 27, 10); // the separator
    // Button 702 ends at 54, so the drag lets go outside it.
    Drag(bar, {40, 10}, {60, 10});
    Hold(bar, 40, 10);
    // Disabled between press and release, the button must not send its command either.
    bar.EnableButton(702, FALSE);
    LetGo();
    Click(bar, 40, 10);
    EXPECT_EQ(log.Take(), "");
}

TEST_F(ToolBarTest, MarksStayAndOfAGroupThereIsOne)
{
    // The separator sets 801 apart from the group of 802 and 803, so pressing it leaves their
    // marks alone. It toggles by itself, while pressing 803 takes the mark from 802, and pressing
    // it again does not clear it.
    const TBBUTTON more[] = {{0, 801, TBSTATE_ENABLED, TBSTYLE_CHECK, 0, -1},
                             {0, 0, 0, TBSTYLE_SEP, 0, -1},
                             {0, 802, TBSTATE_ENABLED | TBSTATE_CHECKED, TBSTYLE_CHECKGROUP, 0, -1},
                             {0, 803, TBSTATE_ENABLED, TBSTYLE_CHECKGROUP, 0, -1}};
    for (const TBBUTTON& each : more)
        bar.AddButtons(1, &each);
    const auto press = [&](int id) {
        CRect area;
        bar.GetItemRect(bar.CommandToIndex(id), area);
        Click(bar, area.left + 5, 10);
        std::string marked;
        for (const int each : {801, 802, 803})
            marked += bar.IsButtonChecked(each) ? std::to_string(each) + " " : "";
        return marked;
    };
    EXPECT_EQ(press(801), "801 802 ");
    EXPECT_EQ(press(801), "802 ");
    EXPECT_EQ(press(803), "803 ");
    EXPECT_EQ(press(803), "803 ");
}

TEST_F(ToolBarTest, OtherControlsStandOnItsGapsAndSpeakToItsParent)
{
    TBBUTTONINFO wide {sizeof wide, TBIF_BYINDEX | TBIF_SIZE};
    wide.cx = 100;
    // With TBIF_BYINDEX the 1 is a position, not a command. It is the separator, widened to hold
    // the button.
    EXPECT_TRUE(bar.SendMessage(TB_SETBUTTONINFO, 1, reinterpret_cast<LPARAM>(&wide)));
    CRect gap;
    bar.GetItemRect(1, gap);
    EXPECT_EQ(gap.Width(), 100);
    CButton button;
    button.Create("", WS_CHILD | WS_VISIBLE, gap, &bar, 900);
    MessageLog log(host, {WM_COMMAND});
    Click(button);
    // The button is a child of the bar, which has to pass its command on to the host.
    EXPECT_TRUE(log.Has("900")) << log.Take();
    button.DestroyWindow();
}

TEST_F(ToolBarTest, AFramePutsItAtItsSideUntilItsHostMovesIt)
{
    bar.DestroyWindow();
    CWnd pane;
    CToolBar tools, status;
    const auto place = [](const CWnd& window) { // of the frame, which stands at the corner
        CRect rect;
        window.GetWindowRect(rect);
        return rect;
    };
    pane.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(), &host, AFX_IDW_PANE_FIRST);
    EXPECT_EQ(place(pane), CRect(0, 0, 800, 600));
    for (CToolBar* each : {&tools, &status}) {
        each->Create(&host, WS_CHILD | WS_VISIBLE | (each == &tools ? CBRS_TOP : CBRS_BOTTOM));
        each->LoadToolBar(600);
    }
    EXPECT_EQ(place(tools), CRect(0, 0, 800, 23));
    EXPECT_EQ(place(status), CRect(0, 577, 800, 600));
    // The bars take 23 each from the top and bottom, and the pane gets the rest. Hiding one gives
    // its strip back.
    EXPECT_EQ(place(pane), CRect(0, 23, 800, 577));
    status.ShowWindow(SW_HIDE);
    EXPECT_EQ(place(pane), CRect(0, 23, 800, 600));
    // Moved by hand, the bar drops out of the layout: it stays put when the host changes size, and
    // the pane covers the whole area.
    tools.MoveWindow(500, 30, 200, 24);
    host.MoveWindow(0, 0, 700, 500);
    EXPECT_EQ(place(tools), CRect(500, 30, 700, 54));
    EXPECT_EQ(place(pane), CRect(0, 0, 700, 500));
    for (CWnd* each : {&pane, static_cast<CWnd*>(&tools), static_cast<CWnd*>(&status)})
        each->DestroyWindow();
}

// A host may close its window in answer.
TEST_F(ToolBarTest, MayEndInItsCommand)
{
    class Closing : public CWnd
    {
        // Destroys the page together with the bar on it, while that bar is still in the midst of
        // handling the click.
        BOOL OnCommand(WPARAM, LPARAM) override { return DestroyWindow(); }
    } page;
    page.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 100, 300, 200), &host, 1);
    CToolBar inner;
    inner.Create(&page);
    inner.LoadToolBar(600);
    inner.MoveWindow(0, 0, 200, 24);
    Click(inner, 5, 5);
    EXPECT_EQ(page.m_hWnd, nullptr);
}

TEST_F(ToolBarTest, ChangesWhileAButtonIsHeldLeaveTheOthersUsable)
{
    Hold(bar, 40, 10);
    // The button under the pointer disappears before the release, so the bar must not go on
    // treating it as held.
    bar.DeleteButton(2);
    LetGo();
    // Takes the pointer off the bar, so that the picture shows it at rest.
    MoveTo({}, 500, 500);
    const auto before = Picture(bar).pixels;
    Hold(bar, 5, 10);
    EXPECT_FALSE(Picture(bar).pixels == before) << "the next one goes down";
    LetGo();
}
}
