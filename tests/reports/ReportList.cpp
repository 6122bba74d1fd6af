// The report list: heads and their layout, values, and drawing all anew.
#include "ReportFixture.h"

#include "grid/GridCustomScrollFrame.h"

// Puts heads and values into the list and compares the text, colours, sizes and merged cells it
// shows. Several tests also change the list's stored heads and cells directly and call FlushList
// to have them drawn, or turn the table with Reverse and back. Cells are addressed in two ways:
// SetCellData takes column and record, GetItemText takes row and column with the head lines
// counted.
class ReportListTest : public ReportTest
{
};

// The third head is put beside the first of its group, so 名称 moves from column 1 to 2. One merge
// spans the group's name over columns 0 and 1, the other spans 名称 over both head lines. A grouped
// head is found only by its full title with the group in front.
TEST_F(ReportListTest, HeadsOfAGroupStandTogetherUnderItsName)
{
    AddHeads({Head("利润|收入"), Head("名称"), Head("利润|成本")});
    EXPECT_EQ(Shown(), "利润 利润 名称\n收入 成本 名称");
    EXPECT_EQ(list->GetFixColNum(), 2);
    const auto merges = list->GetMergeInfo();
    ASSERT_EQ(merges.size(), 2u);
    EXPECT_EQ(merges[0].range, CCellRange(0, 0, 0, 1));
    EXPECT_EQ(merges[1].range, CCellRange(0, 2, 1, 2));
    EXPECT_EQ(list->GetHeadPosByTitle("利润|成本"), 1);
    EXPECT_EQ(list->GetHeadPosByTitle("成本"), -1);
}

TEST_F(ReportListTest, HeadsDecideWidthHeightLooksAndUnit)
{
    sg_head wide = Head("每股&收益"), narrow = Head("金额", VALUE_DOUBLE, SHOW_MONEY);
    wide.width = 500;
    wide.head_style = 3;
    narrow.width = 0;
    narrow.money_unit = SG_MONEY_TEN_THOUSAND;
    AddHeads({wide, narrow});
    // Widths are held within bounds: 500 becomes 400 and 0 becomes 10, and the head that
    // GetHeadData returns carries the corrected width too.
    EXPECT_EQ(list->GetColumnWidth(0), 400);
    EXPECT_EQ(list->GetColumnWidth(1), 10);
    EXPECT_EQ(list->GetRowHeight(0), 36);
    EXPECT_EQ(list->GetItemFgColour(0, 0), RGB(255, 0, 0));
    EXPECT_EQ(list->GetItemText(0, 1), "金额(万元)");
    sg_head kept;
    ASSERT_TRUE(list->GetHeadData(kept, 0));
    EXPECT_EQ(kept.width, 400);
    EXPECT_FALSE(list->GetHeadData(kept, 2));
    // Widens the column whose head asked for width 0, which stood at 10 until now.
    list->ResizeZeroWidthCol();
    EXPECT_GT(list->GetColumnWidth(1), 60);
}

TEST_F(ReportListTest, ValuesAreShownInTheColoursOfTheirColumn)
{
    sg_head signs = Head("涨跌", VALUE_DOUBLE, SHOW_WAN, 2), own = Head("说明", VALUE_TEXT),
            link = Head("公告", VALUE_TEXT, SHOW_LINK);
    signs.color_mode = 4;
    AddHeads({signs, own, link});
    sg_cell green = Text("x");
    green.color = 0x00AA00;
    list->SetCellData(Double(-12345), 0, 0);
    list->SetCellData(Double(0), 0, 1);
    list->SetCellData(green, 1, 0);
    list->SetCellData(Text("季报URL:http://a"), 2, 0);
    EXPECT_EQ(Row(1), "-1.23 x 季报"); // no unit in reports
    // A COLORREF has red in its low byte, so the negative value is red and the zero below it dark
    // blue.
    EXPECT_EQ(list->GetItemFgColour(1, 0), 0x0000FFu);
    EXPECT_EQ(list->GetItemFgColour(2, 0), 0x960000u);
    // A colour set in the cell itself is the one shown.
    EXPECT_EQ(list->GetItemFgColour(1, 1), 0x00AA00u);
    EXPECT_EQ(list->GetItemFgColour(1, 2), 0xFF0000u);
    EXPECT_TRUE(list->GetItemFont(1, 2)->lfUnderline);
    list->SetGridBkColor(0);
    // Only the part before "URL:" was shown above; without that part the text is still drawn as a
    // link, now in the colour for a black background.
    list->SetCellData(Text("季报"), 2, 0);
    EXPECT_EQ(list->GetItemFgColour(1, 2), 0xCCFFFFu);
    EXPECT_FALSE(list->SetCellData(Int(1), 3, 0));
    EXPECT_FALSE(list->SetCellData(Int(1), 0, -1));
}

TEST_F(ReportListTest, DrawingAnewKeepsEachValueBesideItsName)
{
    AddHeads({Head("a"), Head("b"), Head("c")});
    Fill({{1, 2, 3, 4}, {10, -1, 30, 40}, {5, 6, 7, 8}});
    list->FlushList(true);
    EXPECT_EQ(Shown(), "a b c\n1 10 5\n2 . 6\n3 30 7\n4 40 8");

    // Erasing record 2 leaves the numbers 0, 1 and 3. The redraw closes that gap, so "40 8" moves
    // up to the third row, while the missing value of record 1 stays a gap in its own row.
    for (auto& [col, cells] : *list->GetAllCells()) // the host takes a record and a head out
        cells.erase(2);
    list->GetAllHeads()->erase(0);
    list->FlushList(false);
    EXPECT_EQ(Shown(), "b c\n10 5\n. 6\n40 8");
    EXPECT_EQ(list->GetDataRowCount(), 3);
}

TEST_F(ReportListTest, ANewHeadTakesNoValuesFromItsNeighbours)
{
    // x starts in column 1 and is pushed to 2 when G|b joins its group. Its 8 and 9 must go along,
    // and b starts empty.
    AddHeads({Head("G|a"), Head("x")});
    Fill({{1, 2}, {8, 9}});
    AddHeads({Head("G|b")});
    EXPECT_EQ(Shown(), "G G x\na b x\n1 . 8\n2 . 9");
}

TEST_F(ReportListTest, HeadsCanStandOnTheLeftAndGoBack)
{
    sg_head indented = Head("其中&成本");
    indented.head_style = 2;
    AddHeads({Head("利润|收入"), Head("名称"), indented});
    Fill({{1, 2, 3}, {4, -1, 6}, {7, 8, 9}});
    const std::string before = Shown();
    // Each head now begins a row and the records run to the right. Style 2 shows as an indent of
    // four spaces.
    EXPECT_TRUE(list->Reverse());
    EXPECT_FALSE(list->GetHorizontal());
    EXPECT_EQ(Shown(), "利润收入 1 2 3\n名称 4 . 6\n    其中成本 7 8 9");
    EXPECT_EQ(list->GetListData(2, 1), "8");
    // Column and record keep their meaning while the table is turned: this fills the gap of record
    // 1 under head 1, and the next call adds a record 3, which widens every row.
    list->SetCellData(Int(5), 1, 1);
    list->SetCellData(Int(0), 0, 3);
    EXPECT_EQ(Row(0), "利润收入 1 2 3 0");
    EXPECT_EQ(Row(1), "名称 4 5 6 .");
    (*list->GetAllCells())[0].erase(3);
    (*list->GetAllCells())[1].erase(1);
    list->Reverse();
    EXPECT_EQ(Shown(), before);
}

TEST_F(ReportListTest, WithHeadsOnTheLeftNoClickSorts)
{
    list->SetFixFirstCol(1);
    AddHeads({Head("a"), Head("b"), Head("c")});
    Fill({{3, 1}, {2, 5}, {1, 9}});
    ClickHead(1);
    list->Reverse();
    const std::string before = Shown();
    // The click before Reverse leaves no sort column behind. Of the clicks below, the first meets
    // a head and the second a value, since row 0 now holds "a" and its records.
    EXPECT_EQ(list->GetSortColumn(), -1);
    ClickHead(0);
    ClickHead(1);
    EXPECT_EQ(Shown(), before);
    EXPECT_EQ(list->GetSortColumn(), -1);
}

TEST_F(ReportListTest, TheFirstColumnCanStayInPlace)
{
    list->SetFixFirstCol(1);
    AddHeads({Head("a"), Head("b")});
    Fill({{1, 2}, {3, 4}});
    EXPECT_EQ(list->GetFixedColumnCount(), 1);
    list->Reverse();
    // Turning the table makes the fixed column a fixed row.
    EXPECT_EQ(list->GetFixedRowCount(), 1);
    EXPECT_EQ(Shown(), "a 1 2\nb 3 4");
    list->Reverse();
    list->SetFixFirstCol(0);
    list->FlushList(false);
    EXPECT_EQ(list->GetFixedColumnCount(), 0);

    list->Clean();
    list->SetFixFirstCol(1);
    AddHeads({Head("G|a"), Head("G|b"), Head("G|c")});
    ASSERT_EQ(list->GetMergeInfo().size(), 1u);
    // The fixed column 0 stays out of its group's merge, which therefore starts at column 1.
    EXPECT_EQ(list->GetMergeInfo()[0].range, CCellRange(0, 1, 0, 2)) << "the others of its group";
}

TEST_F(ReportListTest, MoneyChangesItsUnitEverywhere)
{
    AddHeads({Head("收入", VALUE_DOUBLE, SHOW_MONEY, 2), Head("数量")});
    list->SetCellData(Double(123456789), 0, 0);
    EXPECT_EQ(Shown(), "收入(元) 数量\n123,456,789.00 .");
    list->SetMoneyUnit(SG_MONEY_HUNDRED_MILLION);
    // 123456789 divided by 100,000,000 gives 1.23 with two decimals. The head without a money
    // format keeps its title.
    EXPECT_EQ(Shown(), "收入(亿元) 数量\n1.23 .");
}

TEST_F(ReportListTest, DrawingAnewKeepsTheView)
{
    AddHeads({Head("a", VALUE_DOUBLE, SHOW_MONEY, 2)});
    for (int row = 0; row < 100; ++row)
        list->SetCellData(Double(row), 0, row);
    list->SetScrollPos32(SB_VERT, 360);
    list->SetMoneyUnit(SG_MONEY_THOUSAND);
    Pump();
    EXPECT_EQ(list->GetScrollPos32(SB_VERT), 360);
    // Taken after the redraw and before a full repaint; equal pixels show that the redraw left the
    // same picture.
    const auto before = Picture(*list);
    list->Invalidate();
    Pump();
    EXPECT_TRUE(before.pixels == Picture(*list).pixels);
}

TEST_F(ReportListTest, CleaningLeavesNothingOfTheReportBefore)
{
    list->SetFixFirstCol(1);
    AddHeads({Head("G|a"), Head("b")});
    Fill({{1}, {2}});
    list->AddSumaryRow({"b"}, SG_TOTAL);
    list->Clean();
    EXPECT_EQ(list->GetDataRowCount(), 0);
    AddHeads({Head("c"), Head("d")});
    Fill({{1}, {2}});
    EXPECT_EQ(Shown(), "c d\n1 2");
    // Clean also forgets SetFixFirstCol(1), and the summary does not return with the new values.
    EXPECT_EQ(list->GetFixedColumnCount(), 0);
    EXPECT_EQ(list->GetMergeInfo().size(), 0u);
}

TEST_F(ReportListTest, AHostWithoutTheFrameworkGetsOneInAFrame)
{
    IGridCustomScrollFrame* frame = CreateGridCustomScrollFrame(&host, CRect(0, 0, 300, 200), WS_CHILD | WS_VISIBLE, 1);
    CGridCtrl* grid = CreateGridInFrame(&host, frame, 30, CRect(0, 0, 283, 183), WS_CHILD | WS_VISIBLE, 2);
    auto report = dynamic_cast<VList*>(grid);
    ASSERT_TRUE(report);
    // The host is passed as well, yet the grid's parent is the frame. That is why the grid is
    // deleted before the frame: destroying a window destroys its children.
    EXPECT_EQ(grid->GetParent(), dynamic_cast<CWnd*>(frame));
    sg_head head = Head("a");
    EXPECT_EQ(report->InsertHead(&head), 1);
    DeleteGrid(grid);
    DeleteGridCustomScrollFrame(frame);
}
