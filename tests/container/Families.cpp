/*
 * Each test drives a page the way a host does: it makes windows through the page's calls, keeps
 * the ids, and sends real clicks and keys to the windows behind them. Results come back by three
 * ways: getters, the lines of text that the listener gathers until Take() fetches them, and pixels
 * compared through Picture(). Several tests recycle a window and add one of the same kind, which
 * has to return under the same id; what it may bring along differs by kind. The opener of links is
 * shared by all windows, so a test that sets one also takes it away.
 */
#include "ContainerFixture.h"

#include "grid/GridCtrl.h"
#include "outside/Opener.h"
#include "quote/MiniQuoteControl.h"
#include "StartUp.h"

TEST_F(ContainerTest, GridEventsNameTheGridByItsId)
{
    // Row 0 is the heading, so a click at (30, 40) lands in row 1, column 0. Selecting is told
    // before the click, and each line names grid, row and column.
    const int id = AddGrid(0, 0);
    Click(Child(id), 30, 40);
    const std::string grid = std::to_string(id);
    EXPECT_EQ(listener.Take(), "SelectChangedNotify " + grid + " 1 0\nLButtonClkNotify " + grid + " 1 0\n");
    page->RecycleWnd(id);
    // An id that was never given out is answered, not refused, and the two getters differ: -1 for
    // a row count, 0 for a width.
    EXPECT_EQ(page->Grid_GetRowCount(12345), -1);
    EXPECT_EQ(page->Grid_GetColumnWidth(12345, 0), 0);
}

TEST_F(ContainerTest, LinksStayWithTheirCellsWhenAnotherGridGoes)
{
    // Both grids get a link in the same cell (1, 0), so a store that looks only at row and column,
    // or drops too much with the first grid, would show here.
    const int first = AddGrid(0, 0), second = AddGrid(0, 110);
    page->Grid_SetItemUrl(first, 1, 0, "http://first.example/");
    page->Grid_SetItemText(second, 1, 0, "http://text.example/");
    page->Grid_SetCellType(second, 1, 0, 0); // it would open its text
    page->Grid_SetItemUrl(second, 1, 0, "http://second.example/");
    page->Grid_SetItemUrl(second, 2, 0, "notepad http://hidden.example/");
    page->DeleteWnd(first);
    std::string opened;
    // Targets are appended, not replaced. The string staying the same after the second click
    // therefore proves that nothing more was opened, not just that the same link was.
    outside::SetOpener([&](const std::string& target) { return opened += target, true; });
    Click(Child(second), 30, 40);
    EXPECT_EQ(opened, "http://second.example/");
    Click(Child(second), 30, 60); // a prefix in the middle makes no link
    EXPECT_EQ(opened, "http://second.example/");
    // The opener holds a reference to the local string, so it has to go before the test returns.
    outside::SetOpener(nullptr);
}

TEST_F(ContainerTest, LinksGoWithTheirCellsWhenRowsAreSorted)
{
    const int id = AddGrid(0, 0);
    // Three rows are the heading and two rows of data. Sorting upwards turns B, A into A, B, so
    // the cell with b's link moves from row 1 to row 2. Row 1 then gets a link of its own, and a
    // click at y = 60, which is row 2, must still open b's.
    page->Grid_SetRowCount(id, 3);
    page->Grid_SetItemText(id, 1, 0, "B");
    page->Grid_SetItemText(id, 2, 0, "A");
    page->Grid_SetItemUrl(id, 1, 0, "http://b.example/");
    page->Grid_SortItems(id, 0, true);
    page->Grid_SetItemUrl(id, 1, 0, "http://a.example/"); // where the other one was
    std::string opened;
    outside::SetOpener([&](const std::string& target) { return opened += target, true; });
    Click(Child(id), 30, 60);
    EXPECT_EQ(opened, "http://b.example/");
    outside::SetOpener(nullptr);
}

TEST_F(ContainerTest, WhatAHostUnchecksIsUnchecked)
{
    constexpr int kCheckCell = 1;
    const int grid = AddGrid(0, 0);
    page->Grid_SetCellType(grid, 1, 0, kCheckCell);
    int box, radio, combo, tree, list;
    page->Check_AddWnd(0, 110, 80, 20, box, "");
    page->Radio_AddWnd(0, 130, 80, 20, radio, "");
    page->CheckCombo_AddWnd(0, 150, 80, 20, combo, "");
    page->CheckCombo_AddString(combo, "上证");
    page->ComboTree_AddWnd(0, 180, 80, 20, tree, true);
    // The text is a path: the part after the slash is an item below the first, and the same path
    // finds it again when it is checked.
    page->ComboTree_AddString(tree, "沪深/银行");
    page->CheckBoxList_AddWnd(0, 210, 80, 80, list, false, false);
    page->CheckBoxList_AddItem(list, "上证");
    // Pairs of a setter and the getter that must agree with it. CheckAll has no getter of its own
    // and is judged by the first entry. For the grid cell both the call's success and the value it
    // hands back must be true.
    const std::pair<std::function<void(bool)>, std::function<bool()>> boxes[] = {
        {[&](bool on) { page->Check_SetCheck(box, on); }, [&] { return page->Check_GetCheck(box); }},
        {[&](bool on) { page->Radio_SetCheck(radio, on); }, [&] { return page->Radio_GetCheck(radio); }},
        {[&](bool on) { page->CheckCombo_SetCheck(combo, 0, on); },
         [&] { return page->CheckCombo_GetCheck(combo, 0); }},
        {[&](bool on) { page->CheckCombo_CheckAll(combo, on); }, [&] { return page->CheckCombo_GetCheck(combo, 0); }},
        {[&](bool on) { page->ComboTree_SetCheck(tree, "沪深/银行", on); },
         [&] { return page->ComboTree_IsItemChecked(tree, "沪深/银行"); }},
        {[&](bool on) { page->CheckBoxList_SelectItem(list, 0, on); },
         [&] { return page->CheckBoxList_IsItemSelect(list, 0); }},
        {[&](bool on) { page->Grid_CellCheck_SetCheck(grid, 1, 0, on); },
         [&, on = false]() mutable { return page->Grid_CellCheck_GetCheck(grid, 1, 0, on) && on; }},
    };
    // false comes twice on purpose. A setter that merely toggles would pass true, false, but its
    // second false would check the box again. The last true shows that the box can still be
    // checked afterwards.
    for (const auto& [set, isChecked] : boxes)
        for (const bool on : {true, false, false, true}) {
            set(on);
            // The number printed on failure is a distance in functions, two to a pair: 4 means the
            // third entry.
            EXPECT_EQ(isChecked(), on) << &set - &boxes[0].first;
        }
}

// Rows come and go: what new cells carry takes the places of what went, never of what is still there.
TEST_F(ContainerTest, HiddenStringsStayWithTheirCells)
{
    const int id = AddGrid(0, 0);
    // Growing back to 400 rows makes new cells from the row at which the grid was cut, and only
    // rows beginning with that one get strings. Row 0, the heading, has none.
    const auto fill = [&](int from, const char* prefix) {
        page->Grid_SetRowCount(id, 400);
        for (int row = from; row < 400; ++row)
            page->Grid_SetHideStr(id, row, 0, prefix + std::to_string(row));
    };
    fill(1, "a");
    // Cutting to 200 rows drops the strings of rows 200 to 399, and the refill needs as many
    // again. Several rounds make sure that places which were freed and used once can be freed and
    // used again.
    for (int round = 0; round < 3; ++round) {
        page->Grid_SetRowCount(id, 200);
        fill(200, "b");
    }
    // This replaces a string in a cell that already has one; its neighbours must not change with
    // it.
    page->Grid_SetHideStr(id, 300, 0, "c");
    // The number is joined only to the a or b, not to the c: row 5 holds "a5", row 250 "b250", and
    // row 300 just "c".
    for (int row = 1; row < 400; ++row)
        EXPECT_EQ(page->Grid_GetHideStr(id, row, 0), row == 300 ? "c" : (row < 200 ? "a" : "b") + std::to_string(row));
}

TEST_F(ContainerTest, LinksAndHiddenStringsCountApart)
{
    const int id = AddGrid(0, 0);
    const auto* grid = dynamic_cast<CGridCtrl*>(Child(id));
    page->Grid_SetItemUrl(id, 1, 0, "http://a");
    page->Grid_SetHideStr(id, 1, 1, "a");
    page->Grid_SetItemUrl(id, 1, 2, "http://b");
    page->Grid_SetHideStr(id, 2, 0, "b");
    page->Grid_SetHideStr(id, 0, 2, "c");
    // The cell's item data carries the number of its string. Links count from 1 and hidden strings
    // from 100001, each in the order in which they were set, so the link set third overall is
    // still number 2.
    EXPECT_EQ(grid->GetItemData(1, 0), 1);
    EXPECT_EQ(grid->GetItemData(1, 2), 2);
    EXPECT_EQ(grid->GetItemData(1, 1), 100001);
    EXPECT_EQ(grid->GetItemData(2, 0), 100002);

    // Enough links to run past the start of the other count: rows 3 to 100099 add 100097 to the
    // two that exist, which makes 100099, while hidden strings already sit at 100001 to 100003.
    // Neither kind may then be taken for the other.
    constexpr int kLinks = 100'100;
    page->Grid_SetRowCount(id, kLinks);
    for (int row = 3; row < kLinks; ++row)
        page->Grid_SetItemUrl(id, row, 0, "http://" + std::to_string(row));
    page->Grid_SetHideStr(id, kLinks - 1, 1, "last");
    EXPECT_EQ(page->Grid_GetHideStr(id, 1, 1) + page->Grid_GetHideStr(id, 2, 0) + page->Grid_GetHideStr(id, 0, 2),
              "abc");
    EXPECT_EQ(page->Grid_GetHideStr(id, kLinks - 1, 1), "last");
    // This cell has a link with a number beyond 100000, and it must not read as a hidden string.
    EXPECT_EQ(page->Grid_GetHideStr(id, kLinks - 1, 0), "");
    std::string opened;
    outside::SetOpener([&](const std::string& target) { return opened = target, true; });
    page->Grid_SelectRows(id, kLinks - 1);
    // The last row is brought into view first, since GetCellRect is asked afterwards for the place
    // to click.
    page->Grid_SetFocusCell(id, kLinks - 1, 0);
    CRect rect;
    dynamic_cast<CGridCtrl*>(Child(id))->GetCellRect(kLinks - 1, 0, rect);
    Click(Child(id), rect.CenterPoint().x, rect.CenterPoint().y);
    outside::SetOpener(nullptr);
    EXPECT_EQ(opened, "http://" + std::to_string(kLinks - 1));
}

TEST_F(ContainerTest, ARecycledGridKeepsItsColours)
{
    const int id = AddGrid(0, 0);
    // Each colour has a value of its own, so a getter that returns its neighbour's colour would
    // fail.
    page->Grid_SetGridBkColor(id, 0x112233);
    page->Grid_SetTextColor(id, 0x223344);
    page->Grid_SetTextBkColor(id, 0x334455);
    page->Grid_SetFixedTextColor(id, 0x445566);
    page->Grid_SetFixedBkColor(id, 0x556677);
    page->Grid_SetGridLineColor(id, 0x667788);
    page->Grid_SetGridLines(id, 1);
    page->Grid_SetListMode(id, true);
    page->Grid_SetSelColor(id, 0x778899);
    page->RecycleWnd(id);
    int again = -1;
    ASSERT_TRUE(page->Grid_AddWnd(0, 0, 300, 100, again, ""));
    // The same id means that the window itself came back, which is what makes the checks below say
    // something about recycling.
    ASSERT_EQ(again, id);
    const auto& grid = *dynamic_cast<CGridCtrl*>(Child(id));
    EXPECT_EQ(grid.GetGridBkColor(), 0x112233u);
    EXPECT_EQ(grid.GetTextColor(), 0x223344u);
    EXPECT_EQ(grid.GetTextBkColor(), 0x334455u);
    EXPECT_EQ(grid.GetFixedTextColor(), 0x445566u);
    EXPECT_EQ(grid.GetFixedBkColor(), 0x556677u);
    EXPECT_EQ(grid.GetGridLineColor(), 0x667788u);
    EXPECT_EQ(grid.GetGridLines(), 1);
    EXPECT_TRUE(grid.GetListMode());
    // The selection colour is the exception: 0x778899 is gone and the default cell has the
    // system's highlight colour again.
    EXPECT_EQ(grid.GetDefaultCell(FALSE, FALSE)->GetSelBkClr(), GetSysColor(COLOR_HIGHLIGHT)) << "this one is new";
}

TEST_F(ContainerTest, ItemsLookAsAligned)
{
    const int id = AddGrid(0, 0);
    struct
    {
        int align;
        UINT format, margin;
    } cases[] = {{0, 0x8824, 3}, {1, 0x8825, 1}, {2, 0x8826, 1}, {5, 0x8824, 1}};
    for (const auto& c : cases) {
        ASSERT_TRUE(page->Grid_SetItem(id, 1, 1, 0, RGB(255, 255, 255), "12.50", c.align));
        auto grid = static_cast<CGridCtrl*>(Child(id));
        EXPECT_EQ(grid->GetCell(1, 1)->GetFormat(), c.format);
        EXPECT_EQ(grid->GetCell(1, 1)->GetMargin(), c.margin);
    }
    // The new alignment has to replace the old one. If it were merely added, 5 and 6 would combine
    // to 0x8827 instead of 0x8826.
    page->Grid_SetItemText2(id, 1, 1, "12.60", 1);
    page->Grid_SetItemText2(id, 1, 1, "12.60", 2);
    EXPECT_EQ(static_cast<CGridCtrl*>(Child(id))->GetCell(1, 1)->GetFormat(), 0x8826u);
    EXPECT_TRUE(page->Grid_SetHideStr(id, 1, 1, "机密"));
    EXPECT_EQ(page->Grid_GetHideStr(id, 1, 1), "机密");
    // Type 7 is taken on an existing column. Column 3 is refused, as the last column of this grid
    // is 2.
    EXPECT_TRUE(page->Grid_SetColumnType(id, 1, static_cast<VSL_GridColType>(7)));
    EXPECT_FALSE(page->Grid_SetColumnType(id, 3, VSL_GRIDCOL_INT));
}

TEST_F(ContainerTest, AGridTellsWhichCellsAreInView)
{
    const int id = AddGrid(0, 0, 200, 100);
    page->Grid_SetRowCount(id, 5000);
    int firstRow, firstCol, lastRow, lastCol;
    ASSERT_TRUE(page->Grid_GetVisibleNonFixed(id, firstRow, firstCol, lastRow, lastCol));
    const int height = page->Grid_GetRowHeight(id, 1), width = page->Grid_GetColumnWidth(id, 0);
    EXPECT_EQ(firstRow, 1);
    EXPECT_EQ(firstCol, 0);
    // All rows count from the top edge, the heading included, and the last pixel is number 99.
    // With rows 25 high, 99 / 25 gives row 3, the one that ends exactly at the edge; 100 / 25
    // would name row 4, which begins just below it. The columns work the same way but stop at 2.
    EXPECT_EQ(lastRow, (100 - 1) / height);
    EXPECT_EQ(lastCol, std::min(2, (200 - 1) / width));
}

TEST_F(ContainerTest, LabelBarsAndCheckBoxListsReport)
{
    const int bar = AddSwitch(0, 0);
    Click(Child(bar), 70, 10);
    EXPECT_EQ(listener.Take(), "OnSwitchChanged " + std::to_string(bar) + " 1\n");
    // After a click the page has the focus again, whereas a bar that was given the focus and is
    // used by keys keeps it, so that further keys reach it.
    EXPECT_EQ(CWnd::GetFocus(), container);
    page->SetFocusWnd(bar);
    Press(VK_HOME);
    EXPECT_EQ(listener.Take(), "OnSwitchChanged " + std::to_string(bar) + " 0\n");
    EXPECT_EQ(CWnd::GetFocus(), Child(bar)) << "the keys go on";
    page->Switch_EnableMsg(bar, false);
    Click(Child(bar), 20, 10);
    EXPECT_EQ(listener.Take(), "");

    int list = -1;
    ASSERT_TRUE(page->CheckBoxList_AddWnd(0, 50, 200, 100, list, false, false));
    page->CheckBoxList_AddItem(list, "成交量");
    page->CheckBoxList_AddItem(list, "均线");
    Pump();
    // The click falls on the second entry. The event gives the list, the entry's index and its new
    // state, 1 for checked.
    Click(Child(list), 10, 27);
    EXPECT_EQ(listener.Take(), "OnCheckBoxListClk " + std::to_string(list) + " 1 1\n");
    EXPECT_TRUE(page->CheckBoxList_IsItemSelect(list, 1));

    // The value names no list of this page, so the message has to be dropped without a line to the
    // listener.
    container->PostMessage(WM_USER + 25, 0, 0x1234560); // from a list that is gone
    Pump();
    EXPECT_EQ(listener.Take(), "");
}

// A host that was built earlier reaches each operation through its place in the table.
TEST_F(ContainerTest, OperationsKeepTheirPlaces)
{
    // The virtual destructor takes two entries in the table, and the places below are counted
    // without them.
    constexpr int kDestructors = 2;
    // This relies on how the Itanium C++ ABI stores a pointer to a virtual member: its first word
    // is the byte offset in the table plus one. With pointers of 8 bytes, the first operation
    // after the destructors holds 17, and (17 - 1) / 8 - 2 gives 0.
    const auto place = [](auto member) {
        INT_PTR offset;
        memcpy(&offset, &member, sizeof offset);
        return static_cast<int>((offset - 1) / sizeof(void*)) - kDestructors;
    };
    EXPECT_EQ(place(&IZAMContainer::InitContainerMenu), 0);
    EXPECT_EQ(place(&IZAMContainer::AddLine), 17);
    EXPECT_EQ(place(&IZAMContainer::ScreenToClient32), 27);
    EXPECT_EQ(place(&IZAMContainer::AddWnd), 61);
    EXPECT_EQ(place(&IZAMContainer::Title_AddWnd), 66);
    EXPECT_EQ(place(&IZAMContainer::Grid_AddWnd), 75);
    // The casts choose between the overloads. Their order counts as well: the one with a single
    // parameter comes directly before the other.
    EXPECT_EQ(place(static_cast<bool (IZAMContainer::*)(int)>(&IZAMContainer::Grid_EnableSelectFixedColumn)) + 1,
              place(static_cast<bool (IZAMContainer::*)(int, bool)>(&IZAMContainer::Grid_EnableSelectFixedColumn)));
    EXPECT_EQ(place(&IZAMContainer::UGrid_AddWnd), 173);
    EXPECT_EQ(place(&IZAMContainer::Chart_AddWnd), 318);
    EXPECT_EQ(place(&IZAMContainer::Pie_AddWnd), 474);
    EXPECT_EQ(place(&IZAMContainer::Switch_AddWnd), 551);
    // An operation put in anywhere earlier moves this place and others behind it: one more before
    // Pie_AddWnd would make that 475. Additions therefore belong at the end of the interface.
    EXPECT_EQ(place(&IZAMContainer::CheckBoxList_GetItemCount), 716);
}

TEST_F(ContainerTest, PiesTellTheSliceThatWasClicked)
{
    InitGDIPlus();
    int id = -1;
    ASSERT_TRUE(page->Pie_AddWnd(0, 0, 400, 200, id, "行业"));
    const std::string pie = std::to_string(id);
    page->Pie_ShowPieLable(id, false);
    page->Pie_SetPieChartStyle(id, 1);
    EXPECT_TRUE(page->Pie_InsertItem(id, "a", "A", 1, RGB(200, 0, 0)));
    // A second element with the same id is refused, so "a" exists once and one removal is enough.
    EXPECT_FALSE(page->Pie_InsertItem(id, "a", "A", 1, RGB(200, 0, 0)));
    page->Pie_InsertItem(id, "b", "B", 1, RGB(0, 200, 0));
    page->Pie_InsertItem(id, "c", "C", 2, RGB(0, 0, 200));
    page->Pie_RemoveItem(id, "a");
    // c went in as the third element with number 2, and after a was removed d is the third again.
    // The number alone no longer tells them apart, which is why the event also carries the id.
    page->Pie_InsertItem(id, "d", "D", 1, RGB(0, 0, 200)); // has c's number now
    // The values left are 1, 2 and 1. c has half of the pie, on the left, and d a quarter at the
    // upper right, where the next click goes.
    Click(Child(id), 130, 100);
    EXPECT_EQ(listener.Take(), "OnPieSelChanged " + pie + " 2 c\n");
    Click(Child(id), 230, 60);
    EXPECT_EQ(listener.Take(), "OnPieSelChanged " + pie + " 2 d\n");
    // A click beside the pie clears the selection: number -1 and an empty id. Asking for the
    // selected element still succeeds and overwrites the string with nothing.
    Click(Child(id), 5, 5);
    EXPECT_EQ(listener.Take(), "OnPieSelChanged " + pie + " -1 \n");
    std::string selected = "none";
    EXPECT_TRUE(page->Pie_GetSelectedElement(id, selected));
    EXPECT_EQ(selected, "");
    EXPECT_EQ(page->Pie_GetElementGrLight(id, "x"), -1);
    EXPECT_FALSE(page->Pie_UpdateItemLabel(id, "x", "X"));

    page->RecycleWnd(id);
    int again = -1;
    page->Pie_AddWnd(0, 0, 400, 200, again, "新标题");
    EXPECT_EQ(again, id);
    // Elements do not survive recycling, unlike the colours of a grid.
    EXPECT_EQ(page->Pie_GetElementID(id, "c"), -1);
    UninitGDIPlus();
}

TEST_F(ContainerTest, BarsComeBackEmpty)
{
    int id = -1;
    ASSERT_TRUE(page->VChart_AddWnd(0, 0, 400, 200, id, "涨跌"));
    Pump();
    // The empty chart is kept as a picture after it has been painted, to be compared with the
    // recycled one at the end.
    const auto fresh = Picture(Child(id)).pixels;
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(page->VChart_AddItem(id, "银行", i, 0, 0, true), i);
    EXPECT_FALSE(page->VChart_RemoveItem(id, 5));
    // Setting the title that is already there counts as success too.
    EXPECT_TRUE(page->VChart_SetTitle(id, "成交") && page->VChart_SetTitle(id, "成交"));
    EXPECT_EQ(page->VChart_AddItem(id + 1, "银行", 1, 0, 0, true), -1);
    page->RecycleWnd(id);
    int again = -1;
    // Size and title must be those of the first call, because both are in the picture. Equal
    // pixels then mean that the three items and the other title are gone.
    page->VChart_AddWnd(0, 0, 400, 200, again, "涨跌");
    Pump();
    EXPECT_EQ(again, id);
    EXPECT_EQ(Picture(Child(id)).pixels, fresh);
}

TEST_F(ContainerTest, TheQuotePanelWaitsForQuotesAndIsFoundByItsId)
{
    int id = -1;
    ASSERT_TRUE(page->Trade_Quote_AddWnd(0, 0, 200, 300, id, false));
    auto panel = dynamic_cast<CMiniQuoteControl*>(Child(id));
    ASSERT_TRUE(panel);
    Pump();
    const auto waiting = Picture(*panel).pixels;
    MiniQuoteData quote;
    quote.m_nStatus = 1; // none yet
    panel->SetQuote(quote);
    // Forces a new painting, so that the comparison is with what the panel draws for this quote
    // and not with what was left on it.
    panel->Invalidate();
    Pump();
    EXPECT_TRUE(Picture(*panel).pixels == waiting) << "nobody may trade by invented prices";
    quote.m_nStatus = 0;
    // Here SetQuote alone has to bring the prices onto the panel.
    panel->SetQuote(quote);
    Pump();
    EXPECT_FALSE(Picture(*panel).pixels == waiting);
}

TEST_F(ContainerTest, StreamsTellTheNameOnTheBox)
{
    int id = -1, width = 0, height = 0;
    ASSERT_TRUE(page->UpDownStream_AddWnd(0, 0, 774, 307, id));
    EXPECT_TRUE(page->UpDownStream_GetReqSize(id, width, height));
    EXPECT_EQ(CSize(width, height), CSize(774, 307));
    page->UpDownStream_SetStreamItemNum(id, 2, 2);
    page->UpDownStream_SetCurSelItem(id, "汽车");
    page->UpDownStream_AddUpStreamItem(id, std::string("钢铁"), true);
    Pump();
    const std::string stream = std::to_string(id);
    Click(Child(id), 20, 40);
    EXPECT_EQ(listener.Take(), "OnUpDownStreamSelChanged " + stream + " 钢铁\n");
    // The new box lies where the old one was, so the same click must now give the new name.
    page->UpDownStream_SetStreamItemNum(id, 1, 0); // another industry: the boxes at the sides are new
    page->UpDownStream_AddUpStreamItem(id, "橡胶", true);
    Pump();
    Click(Child(id), 20, 40);
    EXPECT_EQ(listener.Take(), "OnUpDownStreamSelChanged " + stream + " 橡胶\n");
    // A click whose box has gone before it was told.
    Child(id)->SendMessage(WM_LBUTTONDOWN, 0, MAKELPARAM(20, 40));
    // The press was handled at once by SendMessage, but the host is told only when messages are
    // pumped. By then the box is gone, and nothing may be reported for it.
    page->UpDownStream_RemoveAllItemInfo(id);
    Pump();
    EXPECT_EQ(listener.Take(), "");
}
