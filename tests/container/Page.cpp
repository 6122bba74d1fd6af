#include "ContainerFixture.h"

#include "controls/SwitchEx.h"
#include "testing/Repaint.h"

TEST_F(ContainerTest, ATitlesLabelScrollsToIt)
{
    page->InitWndPool(0);
    int first = -1, second = -1, low = -1;
    page->Title_AddWnd(0, 100, 400, 20, first, "第一部分");
    page->Title_AddWnd(0, 900, 400, 20, second, "第二部分");
    page->Grid_AddWnd(0, 930, 400, 900, low, "");
    page->RefreshScrollWnd();
    page->Navigate_ShowWnd(0, 0, 400, 20);
    Pump();
    auto bar = static_cast<CSwitchEx*>(container->GetDlgItem(13000));
    EXPECT_EQ(bar->GetCaption(0), "第一部分"); // of a title that was used before
    Click(*container, 300, 10);                // the second half of the bar
    int x, y;
    page->GetScrollPos32(x, y);
    EXPECT_EQ(y, 892);

    int top = 0;
    page->GetWndRect(second, x, top, first, low, false);
    EXPECT_EQ(top, 8);
}

TEST_F(ContainerTest, TitlesAndTheirBarShowAtOnceHowTheyLook)
{
    int title = -1;
    page->Title_AddWnd(0, 100, 400, 20, title, "第一部分");
    page->Navigate_ShowWnd(0, 0, 400, 24);
    Pump();
    for (const int style : {0, 2, 99}) {
        page->Navigate_SetStyle(style);
        ExpectNothingStale(*container, std::to_string(style));
    }
    page->Title_SetGoBackColor(title, RGB(255, 0, 0), RGB(0, 0, 255));
    ExpectNothingStale(*container, "the link's colour");
}

// After a title has gone, the next one must not answer to another's label.
TEST_F(ContainerTest, LabelsStayWithTheirTitles)
{
    for (const int gone : {0, 2}) {
        page->InitWndPool(0);
        int ids[3], low = -1, fresh = -1, x, y;
        for (int n = 0; n < 3; ++n)
            page->Title_AddWnd(0, 300 * (n + 1), 400, 20, ids[n], n == 0 ? "甲" : n == 1 ? "乙" : "丙");
        page->Grid_AddWnd(0, 1600, 400, 900, low, "");
        page->RefreshScrollWnd();
        page->Navigate_ShowWnd(0, 0, 600, 20);
        page->DeleteWnd(ids[gone]);
        page->Title_AddWnd(0, 1500, 400, 20, fresh, "丁");
        Pump();
        Click(*container, 75 + 150 * gone, 10); // its label is still there
        page->GetScrollPos32(x, y);
        EXPECT_EQ(y, 0);
        page->Navigate_ShowWnd(0, 0, 600, 20);
        Pump();
        Click(*container, 500, 10); // the third of three
        page->GetScrollPos32(x, y);
        EXPECT_EQ(y, 1492);
    }
}

TEST_F(ContainerTest, OverlaysScrollWithThePageAndLaterOnesCoverEarlier)
{
    page->SetBkClr(RGB(1, 2, 3));
    page->AddLine(CPoint(0, 100), CPoint(100, 100), RGB(255, 0, 0), 1, PS_SOLID);
    const int region = page->AddBkRegion(CRect(50, 90, 200, 200), RGB(0, 0, 255), RGB(0, 0, 255), 0);
    int low = -1;
    page->Grid_AddWnd(0, 1500, 100, 100, low, "");
    page->RefreshScrollWnd();
    page->InvalidateWnd(false);
    Pump();
    EXPECT_EQ(Pixel(*container, 400, 400), RGB(1, 2, 3));
    EXPECT_EQ(Pixel(*container, 20, 100), RGB(255, 0, 0));
    EXPECT_EQ(Pixel(*container, 70, 100), RGB(0, 0, 255));
    page->SetScrollPos32(0, 60);
    Pump();
    EXPECT_EQ(Pixel(*container, 20, 40), RGB(255, 0, 0));
    CRect lower(50, 190, 200, 200);
    page->ReSetBKRegion(region, lower, RGB(0, 255, 0), RGB(0, 255, 0), 0);
    Pump();
    EXPECT_EQ(Pixel(*container, 70, 35), RGB(1, 2, 3));
    EXPECT_EQ(Pixel(*container, 70, 135), RGB(0, 255, 0));
    EXPECT_FALSE(page->DeleteLine(0));

    const CRect place(500, 100, 600, 120);
    page->AddBkText("1.5%", place, "宋体", -12, RGB(250, 0, 0), false, false, false, DT_RIGHT);
    page->InvalidateWnd(false);
    Pump();
    EXPECT_EQ(Count(*container, CRect(500, 40, 550, 60), RGB(250, 0, 0)), 0);
    EXPECT_GT(Count(*container, CRect(550, 40, 600, 60), RGB(250, 0, 0)), 0);
    page->RecycleWndPool(false);
    Pump();
    EXPECT_EQ(Count(*container, CRect(0, 0, 700, 500), RGB(250, 0, 0)), 0);
}

TEST_F(ContainerTest, TheSplitterMovesWhatHangsOnIt)
{
    const int above = AddGrid(0, 0, 300, 200), below = AddGrid(0, 210, 300, 100);
    page->AddContainerSplitterWndDrag(above, 1);
    page->AddContainerSplitterWndDrag(below, 0);
    page->SetContainerSplitterPos(205);
    Pump();
    EXPECT_EQ(listener.Take(), "OnSplitterPos 205\n");

    Drag(*container, CPoint(350, 205), CPoint(350, 245));
    int x, y, width, height;
    page->GetWndRect(above, x, y, width, height, true);
    EXPECT_EQ(height, 242); // the bar's own points begin two pixels above the division
    page->GetWndRect(below, x, y, width, height, true);
    EXPECT_EQ(y, 252);
    EXPECT_EQ(listener.Take(), "OnSplitterPos 247\n");

    const screen::Picture before = Picture(*container);
    Drag(*container, CPoint(350, 247), CPoint(350, 2)); // the upper grid has no room for that
    EXPECT_EQ(listener.Take(), "");
    EXPECT_EQ(Picture(*container).pixels, before.pixels); // nor does the line leave a trace

    Advance(1000);
    Drag(*container, CPoint(350, 247), CPoint(350, 580));
    EXPECT_EQ(listener.Take(), "OnSplitterPos 495\n") << "it stays where it can be reached";
    page->AddBkText("行情", CRect(400, 400, 500, 520), "宋体", -12, RGB(1, 2, 3), false, false, false, 0);
    page->InvalidateWnd(false);
    page->SetContainerSplitterPos(395); // the text below comes along
    Pump();
    const auto shown = Picture(*container).pixels;
    page->InvalidateWnd(false);
    Pump();
    EXPECT_EQ(Picture(*container).pixels, shown);
}

TEST_F(ContainerTest, AWindowUsedAgainHangsOnTheSplitterNoMore)
{
    const int below = AddGrid(0, 210);
    page->AddContainerSplitterWndDrag(below, 0);
    page->SetContainerSplitterPos(205);
    page->RecycleWnd(below);
    ASSERT_EQ(AddGrid(0, 10), below);
    Drag(*container, CPoint(350, 205), CPoint(350, 245));
    int x, y, width, height;
    page->GetWndRect(below, x, y, width, height, true);
    EXPECT_EQ(y, 10);
}

// The edit that a window's new size ends is told, and the host goes on to its next page.
TEST_F(ContainerTest, AHostMayBeginAnotherPageWhileTheSplitterMoves)
{
    const int first = AddGrid(0, 210, 300, 100), second = AddGrid(310, 210, 300, 100);
    for (const int id : {first, second}) {
        page->Grid_SetEditable(id, true);
        page->AddContainerSplitterWndDrag(id, 3);
    }
    page->SetContainerSplitterPos(205);
    Click(Child(first), 30, 40);
    Press(VK_F2);
    Type("7");
    listener.Take();
    listener.meanwhile = [&] { page->RecycleWndPool(true); };
    Drag(*container, CPoint(350, 205), CPoint(350, 235));
    const std::string told = listener.Take();
    EXPECT_EQ(told.find("CellEndEdit"), 0u);
    EXPECT_EQ(told.find("OnSplitterPos"), std::string::npos) << "the next page has no division yet";
}

// Values that change under the line while the splitter is dragged leave nothing of it behind.
TEST_F(ContainerTest, TheDragLineLeavesLiveValuesClean)
{
    const int grid = AddGrid(0, 210);
    page->SetContainerSplitterPos(205);
    Pump();
    Hold(*container, 350, 205);
    MoveTo(*container, 350, 237);
    page->Grid_SetItem(grid, 1, 1, RGB(255, 255, 255), 0, "12.50", 0);
    Pump();
    MoveTo(*container, 350, 400);
    const screen::Picture cell = Picture(Child(grid));
    Child(grid)->RedrawWindow();
    EXPECT_EQ(cell.pixels, Picture(Child(grid)).pixels);
    LetGo();
}

TEST_F(ContainerTest, TabGoesThroughTheWindowsAsTheHostAddedThem)
{
    page->InitWndPool(2); // holds some of each kind, in another order
    const int first = AddGrid(0, 0);
    int second = -1;
    page->Button_AddWnd(0, 110, 80, 24, second, "");
    const int third = AddGrid(0, 140);
    page->EnableContainerWindow(AddGrid(0, 250), false);
    page->SetFocusWnd(first);
    for (const int next : {second, third, first}) {
        Press(VK_TAB);
        EXPECT_EQ(GetFocus(), Child(next)->m_hWnd);
    }
}

TEST_F(ContainerTest, TabLeavesTheChosenRecordBehindAsItIs)
{
    const int orders = AddGrid(0, 0);
    int cancel = -1;
    page->Button_AddWnd(0, 110, 80, 24, cancel, "撤单");
    page->Grid_SetListMode(orders, true);
    Click(Child(orders), 250, 40);
    Press(VK_END); // its last column
    int row = -1, col = -1, rowNow = -1;
    page->Grid_GetFocusCell(orders, row, col);
    EXPECT_EQ(col, 2);
    Press(VK_TAB);
    EXPECT_EQ(GetFocus(), Child(cancel)->m_hWnd);
    page->Grid_GetFocusCell(orders, rowNow, col);
    EXPECT_EQ(rowNow, row);
    EXPECT_TRUE(page->Grid_IsCellSelected(orders, row, 1));
}

TEST_F(ContainerTest, TabBringsWhatItReachesIntoViewWithAFrameUntilTheMouseIsUsed)
{
    const int first = AddGrid(20, 20), far = AddGrid(20, 3000);
    page->RefreshScrollWnd();
    page->SetFocusWnd(first);
    Press(VK_TAB);
    Pump();
    CRect client, reached;
    container->GetClientRect(client);
    Child(far)->GetWindowRect(reached);
    container->ScreenToClient(reached);
    EXPECT_EQ(CRect(client & reached), reached);
    const auto beside = [&](int pixels) { return Pixel(*container, reached.left - pixels, reached.top + 5); };
    EXPECT_NE(beside(1), beside(5));
    host.SetFocus();
    Pump();
    EXPECT_EQ(beside(1), beside(5)) << "it goes with the focus";
    Child(far)->SetFocus();
    Pump();
    EXPECT_NE(beside(1), beside(5));
    Click(Child(far), 5, 5);
    Pump();
    EXPECT_EQ(beside(1), beside(5));
}

// The edit that Tab leaves is reported while the focus is on its way.
TEST_F(ContainerTest, AHostMayDeleteTheWindowThatTabGoesTo)
{
    const int grid = AddGrid(0, 0), next = AddGrid(0, 110);
    page->Grid_SetEditable(grid, true);
    Click(Child(grid), 30, 40);
    Press(VK_F2);
    Type("7");
    listener.meanwhile = [&] { page->DeleteWnd(next); };
    HoldKey(VK_TAB);
    Advance(20);
    EXPECT_EQ(page->GetWndType(next), WT_None);
    LetKeyGo(VK_TAB);
}

TEST_F(ContainerTest, ThePageScrollsOnceForANotchWhereverThePointerIs)
{
    const int grid = AddGrid(0, 0, 300, 100);
    AddGrid(0, 3000, 300, 100);
    page->RefreshScrollWnd();
    int x, overPage, overGrid;
    container->SetFocus();
    Wheel(*container, 500, 300, -1);
    page->GetScrollPos32(x, overPage);
    page->SetFocusWnd(grid);
    page->SetScrollPos32(0, 0);
    Wheel(Child(grid), 30, 30, -1);
    page->GetScrollPos32(x, overGrid);
    EXPECT_GT(overPage, 0);
    EXPECT_EQ(overGrid, overPage);
}
