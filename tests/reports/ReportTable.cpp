// What the report list does with the table as a whole: summaries, sorting, comparing, moving columns.
#include "ReportFixture.h"

// Treats the table as records, summaries and columns that can be reordered, and checks that each
// figure stays with its record. Tests fill the list, then sort, move, delete or redraw, and often
// write once more under the old record number to see where the value lands. Pump is called where a
// summary or row may settle later. The drag tests at the end do the same with the right mouse
// button and listen through a notification object.
class ReportTableTest : public ReportTest
{
};

TEST_F(ReportTableTest, SummariesFollowTheRulesOfTheirColumn)
{
    AddHeads({Head("名称", VALUE_TEXT), Head("数量"), Head("金额", VALUE_DOUBLE, SHOW_GROUPED, 2), Head("其他")});
    for (const auto& [row, count, money] : {std::tuple(0, 1, 3e9), {1, 2, 4e9}, {2, 2, 3.5e9}}) {
        list->SetCellData(Int(count), 1, row);
        list->SetCellData(Double(money), 2, row);
    }
    for (const SG_SUMARY kind : {SG_TOTAL, SG_COUNT, SG_MINIMUM, SG_MAXIMUM, SG_AVERAGE})
        list->AddSumaryRow({"数量", "金额"}, kind);
    // No kind has the number 9, and no column is named: the row is added but stays blank.
    list->AddSumaryRow({}, static_cast<SG_SUMARY>(9));
    // Row 0 holds the heads and rows 1 to 3 the records, so summaries start at row 4. The labels
    // use the text column, and 其他, which was not named, stays empty.
    EXPECT_EQ(Row(4), "合计 5 10,500,000,000.00 .");
    EXPECT_EQ(Row(5), "总量 3 3.00 .");
    EXPECT_EQ(Row(6), "最小值 1 3,000,000,000.00 .");
    EXPECT_EQ(Row(7), "最大值 2 4,000,000,000.00 .");
    // The average of a whole-number column is cut to a whole number: 5 / 3 gives 1.
    EXPECT_EQ(Row(8), "平均值 1 3,500,000,000.00 .");
    EXPECT_EQ(Row(9), ". . . .");
}

TEST_F(ReportTableTest, UnknownValuesCountAndChangeNoSum)
{
    sg_head shares = Head("股本");
    shares.invalid_show = 1;
    AddHeads({shares, Head("无", VALUE_DOUBLE)});
    // 87654321 is counted but left out of the other figures: the count is 3, the total 4000000000
    // and the average that total divided by 2. The total is larger than a 32-bit int can hold,
    // though the column is VALUE_INT.
    Fill({{2000000000, 87654321, 2000000000}});
    for (const SG_SUMARY kind : {SG_TOTAL, SG_COUNT, SG_AVERAGE, SG_MINIMUM})
        list->AddSumaryRow({"股本", "无"}, kind);
    // These rows show what a column without values gives: 0 for total and count, a blank for the
    // average, and the largest int for the minimum.
    EXPECT_EQ(list->GetItemText(4, 1), "0");
    EXPECT_EQ(list->GetItemText(5, 1), "0");
    EXPECT_EQ(list->GetItemText(6, 1), " ");
    EXPECT_EQ(list->GetItemText(7, 1), "2147483647");
    AddHeads({Head("名称", VALUE_TEXT)}); // takes the labels
    for (const SG_SUMARY kind : {SG_TOTAL, SG_COUNT, SG_AVERAGE, SG_MINIMUM})
        list->AddSumaryRow({"股本"}, kind);
    EXPECT_EQ(Row(4), "4000000000 . 合计");
    EXPECT_EQ(Row(5), "3 . 总量");
    EXPECT_EQ(Row(6), "2000000000 . 平均值");
    EXPECT_EQ(Row(7), "2000000000 . 最小值");
}

TEST_F(ReportTableTest, RecordsThatComeLaterStandAboveTheSummaries)
{
    AddHeads({Head("名称", VALUE_TEXT), Head("数量"), Head("手数")});
    Fill({{}, {1, 2}, {5, 6}});
    list->AddSumaryRow({"数量", "手数"}, SG_TOTAL);
    list->AddSumaryRow({"数量"}, SG_COUNT);
    // Writes record 2 after the summaries were added. Its row goes in above them, and the total of
    // 手数 grows from 11 to 18.
    Fill({{}, {1, 2, 3}, {5, 6, 7}});
    Pump();
    EXPECT_EQ(Shown(), "名称 数量 手数\n. 1 5\n. 2 6\n. 3 7\n合计 6 18\n总量 3 .");
}

TEST_F(ReportTableTest, ARecordThatComesLateFindsItsPlaceFree)
{
    // Each entry makes the list rebuild its rows in a different way. Sort(9) names a column that
    // does not exist, and the pairs of Reverse and Replace undo themselves, so the same rows are
    // expected after all six.
    const std::function<void()> rebuilds[] = {[&] { list->SetMoneyUnit(SG_MONEY_YUAN); },
                                              [&] { list->Sort(0, TRUE); },
                                              [&] { list->Sort(9, TRUE); },
                                              [&] { list->Reverse(), list->Reverse(); },
                                              [&] { list->Replace(1, 2), list->Replace(2, 1); },
                                              [&] { AddHeads({Head("d")}); }};
    for (const auto& rebuild : rebuilds) {
        list->Clean();
        AddHeads({Head("a"), Head("b", VALUE_INT, SHOW_MONEY), Head("c")});
        // Record 1 is missing from every column, which leaves a gap between records 0 and 3.
        Fill({{1, -1, 3, 4}, {10, -1, 30, 40}, {5, -1, 7, 8}});
        rebuild();
        Fill({{2}, {20}, {6}});
        // The late record must take row 2, and its neighbours must stay in rows 3 and 4.
        list->SetCellData(Int(2), 0, 1);
        EXPECT_EQ(list->GetItemText(2, 0), "2") << &rebuild - rebuilds;
        // Six characters cover the first three columns; the last rebuild adds a fourth. The number
        // printed on failure is the index of the rebuild.
        EXPECT_EQ(Row(3).substr(0, 6), "3 30 7") << &rebuild - rebuilds;
        EXPECT_EQ(Row(4).substr(0, 6), "4 40 8") << &rebuild - rebuilds;
    }
}

TEST_F(ReportTableTest, SummariesFollowTheValuesAboveThem)
{
    AddHeads({Head("数量"), Head("手数")});
    Fill({{1, 2}, {5, 6}});
    for (const SG_SUMARY kind : {SG_TOTAL, SG_MAXIMUM})
        list->AddSumaryRow({"数量", "手数"}, kind);
    ClickHead(1);
    list->SetCellData(Int(9), 1, 0);
    // Record 0 changes from 5 to 9, so the total is 9 + 6. GetListData counts rows below the head,
    // so its row 2 is grid row 3.
    EXPECT_EQ(list->GetListData(1, 2), "15") << "at once";
    list->SetCellData(Int(3), 0, 0);
    Pump();
    // Without a free column the label stands in the first one, in place of that column's own
    // total.
    EXPECT_EQ(Row(3), "合计 15");
    EXPECT_EQ(Row(4), "最大值 9");

    list->DestroyWindow();
    // The list keeps records while it has no window. The new one appears after Create, and both
    // summaries move down a row with 9 + 6 + 10 = 25.
    list->SetCellData(Int(10), 1, 2);
    list->Create(CRect(0, 0, 600, 400), &host, 1, WS_CHILD | WS_VISIBLE);
    EXPECT_EQ(Row(4), "合计 25");
    EXPECT_EQ(Row(5), "最大值 10");
}

TEST_F(ReportTableTest, WholeNumbersInALargerUnitSortByTheirFractions)
{
    AddHeads({Head("股本", VALUE_INT64, SHOW_WAN, 2)});
    // In units of ten thousand these are 1.21, 1.29 and 1.25. Cut to whole numbers they would all
    // be 1 and could not be put in order.
    for (const int row : {0, 1, 2})
        list->SetCellData({{.wide = std::array {12100, 12900, 12500}[row]}}, 0, row);
    ClickHead(0);
    EXPECT_EQ(Shown(), "股本\n1.29\n1.25\n1.21");
}

TEST_F(ReportTableTest, DatesAndPeriodsSortByTimeHoweverTheyAreWritten)
{
    AddHeads({Head("名"), Head("日", VALUE_INT, 12), Head("短", VALUE_INT, 16), Head("期", VALUE_INT, 19)});
    Fill({{1, 2, 3}, {20241231, 20250102, 19991130}, {20241231, 20250102, 19991130}, {20250331, 20241231, 20250630}});
    const auto sorted = [&](int col) {
        ClickHead(col); // the latest first
        Advance(1000);  // no double click
        // The first column numbers the records, so the three texts joined give their order: "213"
        // means that 20250102 comes before 20241231 and 19991130.
        return std::string(list->GetListData(0, 0) + list->GetListData(0, 1) + list->GetListData(0, 2));
    };
    EXPECT_EQ(sorted(1), "213");
    EXPECT_EQ(sorted(2), "213");
    EXPECT_EQ(sorted(3), "312");
}

TEST_F(ReportTableTest, ALiveValueStandsInItsRecordsRowAlsoAmongPinnedOnes)
{
    AddHeads({Head("a"), Head("b")});
    Fill({{3, 1, 2}, {30, 10, 20}});
    ClickHead(0);
    Advance(1000);
    list->SetFixedRowCount(3); // the first two
    // After the click the rows stand as records 0, 2, 1, but the host still counts as it did
    // before. Record 0 is in row 1, inside the pinned part, and record 1 in row 3, below it.
    list->SetCellData(Int(33), 1, 0);
    list->SetCellData(Int(11), 1, 1);
    EXPECT_EQ(Shown(), "a b\n3 33\n2 20\n1 11");
    list->SetCellData(Int(40), 1, 3);
    EXPECT_EQ(Row(4), ". 40");
}

TEST_F(ReportTableTest, AClickOnAHeadSortsTheRecordsAndEachIsStillFound)
{
    sg_head compared = Head("现价");
    strcpy(compared.compare_title, "昨收");
    AddHeads({Head("昨收"), compared});
    Fill({{-1, 20, 30}, {21, 23, 22}});
    list->AddSumaryRow({"现价"}, SG_TOTAL);
    ClickHead(1);
    EXPECT_EQ(Shown(), "昨收 现价\n20 23\n30 22\n. 21\n合计 66");

    // Records 0 and 2 stand in rows 3 and 2 after the sort. New values go there without sorting
    // again, so 24 stays below 23, and the text of the total is still 66.
    list->SetCellData(Int(10), 0, 0);
    list->SetCellData(Int(24), 1, 2);
    EXPECT_EQ(Shown(), "昨收 现价\n20 23\n30 24\n10 21\n合计 66");
    EXPECT_EQ(list->GetListData(1, 0), "23");
    list->ChangeColorByCompareCol();
    // Each price is compared with 昨收 in its own row: 23 is above 20.
    EXPECT_EQ(list->GetItemFgColour(1, 1), 0x960000u);
    EXPECT_EQ(list->GetItemFgColour(2, 1), 0x0000FFu); // 24 below 30
    ClickHead(1);
    // The next sort brings the total up to date: 24 + 23 + 21.
    EXPECT_EQ(list->GetItemText(4, 1), "68");
}

TEST_F(ReportTableTest, SortingReordersTheRecordsThemselves)
{
    AddHeads({Head("a"), Head("b")});
    Fill({{3, 1, -1, 2}, {30, 10, 99, -1, 50}});
    list->Sort(0, TRUE);
    // Records without a value in the sorted column stay at the end in their old order, whichever
    // way the sort goes.
    EXPECT_EQ(Shown(), "a b\n1 10\n2 .\n3 30\n. 99\n. 50");
    list->Sort(0, FALSE);
    EXPECT_EQ(Shown(), "a b\n3 30\n2 .\n1 10\n. 99\n. 50");
    sg_cell cell;
    // Unlike a click on a head, Sort renumbers the records: number 2 is now the one with 1 in the
    // first column.
    ASSERT_TRUE(list->GetCellData(cell, 0, 2));
    EXPECT_EQ(cell.value.whole, 1);
    EXPECT_FALSE(list->GetCellData(cell, 1, 1));
    // There is no column 7; the call has to be harmless.
    list->Sort(7, TRUE);
}

TEST_F(ReportTableTest, TheSelectedRecordStaysSelectedWhenAllIsDrawnAnew)
{
    AddHeads({Head("a"), Head("b", VALUE_INT, SHOW_MONEY)});
    Fill({{3, 1, 2}, {30, 10, 20}});
    Click(*list, 10, CellRect(1, 0).CenterPoint().y);
    // The selected record moves under the selection: it is in row 1 at first, in row 3 after the
    // ascending sort, and in row 4 once the grouped head adds a second head line.
    const std::function<void()> steps[] = {[&] { list->SetMoneyUnit(SG_MONEY_THOUSAND); }, [&] { list->Sort(0, TRUE); },
                                           [&] { AddHeads({Head("G|c")}); }};
    for (const auto& step : steps) {
        step();
        EXPECT_EQ(list->GetItemText(list->GetSelectedCellRange().GetMinRow(), 0), "3") << &step - steps;
    }
    Press(VK_UP);
    EXPECT_EQ(list->GetItemText(list->GetSelectedCellRange().GetMinRow(), 0), "2");
}

TEST_F(ReportTableTest, ADoubleClickMeansTheRecordThatWasPressedThoughAllIsDrawnAnew)
{
    struct : IGridNotifyMsg
    {
        std::string told;
        void LButtonClkNotify(CGridCtrl*, int, int) override {}
        void LButtonDblClkNotify(CGridCtrl*, const CString& text, int, int) override { told += LPCSTR(text); }
        void ManualResizeColNotify(CGridCtrl*, int, int) override {}
        void SelectChangedNotify(CGridCtrl*, int, int) override {}
        void CheckCellClicked(CGridCtrl*) override {}
        void ComboCellSelChange(CGridCtrl*, int, int, const std::string&) override {}
        void CellEndEdit(CGridCtrl*, const std::string&, int, int, const std::string&) override {}
    } owner;
    list->SetGridNotifyMsg(&owner);
    AddHeads({Head("a")});
    Fill({{3, 1, 2}});
    ClickHead(0); // 3, 2, 1
    const CPoint at = CellRect(3, 0).CenterPoint();
    // Row 3 holds 1 when first pressed. A plain redraw leaves it there, so the double click is
    // told. Sorting puts another record under the pointer and deleting takes the row away, and
    // then nothing may be told.
    const std::pair<std::function<void()>, const char*> changes[] = {
        {[&] { list->FlushList(false); }, "1"}, {[&] { list->Sort(0, TRUE); }, ""}, {[&] { list->DeleteRow(3); }, ""}};
    for (const auto& [change, told] : changes) {
        Click(*list, at.x, at.y);
        change();
        HoldAgain(*list, at.x, at.y);
        LetGo();
        EXPECT_EQ(std::exchange(owner.told, {}), told);
    }
}

TEST_F(ReportTableTest, ColumnsWithNothingToShowAreHidden)
{
    std::vector<sg_head> heads = {Head("a"), Head("b", VALUE_TEXT), Head("c"), Head("d")};
    for (sg_head& head : heads)
        head.hide_empty = 1;
    AddHeads(heads);
    // The first column holds only 0 and 87654321 and is hidden, as is the text column with its
    // empty string. A single 1 keeps the third visible, and the fourth, which has no cells at all,
    // keeps its width too.
    Fill({{0, 87654321}, {}, {0, 1}});
    list->SetCellData(Text(""), 1, 0);
    list->HideHeadAllZeroorInvalid();
    EXPECT_EQ(list->GetColumnWidth(0), 0);
    EXPECT_EQ(list->GetColumnWidth(1), 0);
    EXPECT_EQ(list->GetColumnWidth(2), 60);
    EXPECT_EQ(list->GetColumnWidth(3), 60);
}

// --- moving columns ---

struct Move
{
    // Column positions before the move.
    int from, to;
    // The titles expected afterwards from left to right, as Row() prints them.
    const char* heads;
};

TEST_F(ReportTableTest, AColumnMovesWithItsGroupAndItsValues)
{
    for (const Move& move : {Move {1, 4, "0 2 3 4 1 5"}, {4, 1, "0 4 1 2 3 5"}, {2, 2, "0 1 2 3 4 5"}}) {
        list->Clean();
        AddHeads({Head("0"), Head("1"), Head("2"), Head("3"), Head("4"), Head("5")});
        // Each column's value equals its title, so one expected text serves for the head line and
        // the values.
        Fill({{0}, {1}, {2}, {3}, {4}, {5}});
        EXPECT_EQ(list->Replace(move.from, move.to), move.from != move.to);
        EXPECT_EQ(Row(0), move.heads);
        EXPECT_EQ(Row(1), move.heads);
    }
    // Columns start as A1 A2 A3 x y B1 B2. Moving 1 to 3 takes all of A behind x, and moving 2 to
    // 5 takes it behind the whole of B, never between B1 and B2. A move from 0 to 2 stays within
    // one group and changes nothing.
    for (const Move& move : {Move {1, 3, "x A1 A2 A3 y B1 B2"},
                             {2, 5, "x y B1 B2 A1 A2 A3"},
                             {6, 3, "A1 A2 A3 B1 B2 x y"},
                             {4, 1, "y A1 A2 A3 x B1 B2"},
                             {3, 6, "A1 A2 A3 y B1 B2 x"},
                             {0, 2, "A1 A2 A3 x y B1 B2"}}) {
        list->Clean();
        AddHeads({Head("A|A1"), Head("A|A2"), Head("A|A3"), Head("x"), Head("y"), Head("B|B1"), Head("B|B2")});
        Fill({{0}, {1}, {2}, {3}, {4}, {5}, {6}});
        list->Replace(move.from, move.to);
        EXPECT_EQ(Row(1), move.heads) << move.from << " to " << move.to;
    }
}

TEST_F(ReportTableTest, RowsMayGoWithoutTheirRecords)
{
    sg_head head = Head("a"), other = Head("b");
    strcpy(head.compare_title, "b");
    AddHeads({head, other});
    Fill({{1, 2, 3}, {3, 2, 1}});
    // Only the rows go: the records stay stored, so the colouring in between finds records without
    // rows, and FlushList brings all three back.
    list->DeleteNonFixedRows();
    list->ChangeColorByCompareCol();
    EXPECT_EQ(Shown(), "a b");
    list->FlushList(false);
    EXPECT_EQ(Shown(), "a b\n1 3\n2 2\n3 1");
}

TEST_F(ReportTableTest, ADeletedRowTakesNoOtherFigureWithIt)
{
    AddHeads({Head("名称", VALUE_TEXT), Head("数量")});
    Fill({{}, {1, 2, 3, 4}});
    list->AddSumaryRow({"数量"}, SG_TOTAL);
    list->AddSumaryRow({"数量"}, SG_COUNT);
    // Row 2 is record 1. The others keep their numbers, so record 3 is written below though it now
    // stands in row 3.
    list->DeleteRow(2);
    Pump();
    EXPECT_EQ(Shown(), "名称 数量\n. 1\n. 3\n. 4\n合计 8\n总量 3");
    list->SetCellData(Int(40), 1, 3);
    Pump();
    EXPECT_EQ(Shown(), "名称 数量\n. 1\n. 3\n. 40\n合计 44\n总量 3");
    // A deleted record that gets a value again is added after the remaining ones, not in its old
    // place.
    list->SetCellData(Int(20), 1, 1); // the record has a value again
    list->SetCellData(Int(5), 1, 4);
    Pump();
    EXPECT_EQ(Shown(), "名称 数量\n. 1\n. 3\n. 40\n. 20\n. 5\n合计 69\n总量 5");
    ClickHead(1);
    // Sorted, the rows are 40, 20, 5, 3, 1, so this deletes record 3. Record 1 then turns from 20
    // to 2 without leaving row 1.
    list->DeleteRow(1); // 40
    list->SetCellData(Int(2), 1, 1);
    Pump();
    EXPECT_EQ(Shown(), "名称 数量\n. 2\n. 5\n. 3\n. 1\n合计 11\n总量 4");
    // Four records fill rows 1 to 4, which makes row 5 the total. Only the count is left until all
    // rows are cleared; new records then bring both summaries back.
    list->DeleteRow(5); // a total
    list->SetCellData(Int(6), 1, 4);
    Pump();
    EXPECT_EQ(Shown(), "名称 数量\n. 2\n. 6\n. 3\n. 1\n总量 4");

    list->DeleteNonFixedRows();
    Fill({{}, {7, 8}});
    Pump();
    EXPECT_EQ(Shown(), "名称 数量\n. 7\n. 8\n合计 15\n总量 2");
}

// Notes each finished drag as "column:width " and then runs meanwhile, so a test can act in the
// middle of the list's own handling. The default is an empty lambda because calling an empty
// std::function throws.
class Owner : public IGridNotifyMsg
{
public:
    std::string told;
    std::function<void()> meanwhile = [] {};
    void ManualResizeColNotify(CGridCtrl*, int col, int width) override
    {
        told += std::to_string(col) + ":" + std::to_string(width) + " ";
        meanwhile();
    }
    void LButtonClkNotify(CGridCtrl*, int, int) override {}
    void LButtonDblClkNotify(CGridCtrl*, const CString&, int, int) override {}
    void SelectChangedNotify(CGridCtrl*, int, int) override {}
    void CheckCellClicked(CGridCtrl*) override {}
    void ComboCellSelChange(CGridCtrl*, int, int, const std::string&) override {}
    void CellEndEdit(CGridCtrl*, const std::string&, int, int, const std::string&) override {}
};

// Four columns of 60 pixels under two head lines: a starts at 0, b at 60, x at 120 and y at 180.
// The x coordinates in the tests below pick columns by these bounds.
class ReportDragTest : public ReportTableTest
{
protected:
    ReportDragTest()
    {
        AddHeads({Head("G|a"), Head("G|b"), Head("x"), Head("y")});
        Fill({{1}, {2}, {3}, {4}});
        list->SetGridNotifyMsg(&owner);
        Pump();
    }
    Owner owner;
};

TEST_F(ReportDragTest, TheRightButtonDragsAHeadWithAPictureOfIt)
{
    Hold(*list, 70, 5, Button::Right);
    MoveTo(*list, 200, 45);
    CWnd* image = list->GetDlgItem(65535);
    CRect rect;
    image->GetWindowRect(rect);
    EXPECT_TRUE(image->IsWindowVisible());
    // The picture shows both columns of the group, 120 wide, and keeps the point where it was
    // grasped: (70, 5) moved to (200, 45) puts its corner at (130, 40).
    EXPECT_EQ(rect, CRect(CPoint(130, 40), CSize(120, 18)));
    LetGo(Button::Right);
    EXPECT_FALSE(image->IsWindowVisible());
    EXPECT_EQ(Row(1), "x y a b");
    EXPECT_FALSE(owner.told.empty());
}

TEST_F(ReportDragTest, TheFixedColumnStaysWhereItIs)
{
    list->SetFixFirstCol(1);
    list->FlushList(false);
    Drag(*list, {10, 5}, {200, 5}, Button::Right);
    EXPECT_EQ(Row(1), "a b x y");
    // With a fixed in column 0, grasping the group's name over b moves b alone.
    Drag(*list, {70, 5}, {200, 5}, Button::Right); // without the rest of its group
    EXPECT_EQ(Row(1), "a x y b");
}

TEST_F(ReportDragTest, AHeadOverBothLinesIsGraspedAnywhereATitleInItsGroupNowhere)
{
    // x has no group and fills both head lines, so it can be grasped on the lower one as well.
    Drag(*list, {130, 25}, {10, 5}, Button::Right);
    EXPECT_EQ(Row(1), "x a b y");
    Advance(1000); // no double click
    const CPoint title = CellRect(1, 1).CenterPoint(), group = CellRect(0, 1).CenterPoint(),
                 last = CellRect(0, 3).CenterPoint();
    // Starts on the title a below its group's name and moves nothing; the same drag from the
    // group's name below takes a and b along.
    Drag(*list, title, last, Button::Right);
    EXPECT_EQ(Row(1), "x a b y");
    Advance(1000);
    Drag(*list, group, last, Button::Right);
    EXPECT_EQ(Row(1), "x y a b");
}

TEST_F(ReportDragTest, AHeadThatComesMeanwhileLeavesTheDraggedOneInTheHand)
{
    Hold(*list, 130, 5, Button::Right);
    // The new head takes column 2 and pushes the held x to column 3. The drop at 270 lies on y,
    // now in column 4, and must move x and not c.
    AddHeads({Head("G|c")});
    list->SetCellData(Int(5), 2, 0);
    MoveTo(*list, 270, 5);
    LetGo(Button::Right);
    EXPECT_EQ(Row(1), "a b c y x");
}

TEST_F(ReportDragTest, ADragThatIsTakenAwayMovesNothing)
{
    Hold(*list, 70, 5, Button::Right);
    MoveTo(*list, 200, 5);
    // Giving the capture to another window ends the drag: the picture disappears, and the later
    // release neither moves a column nor tells the owner.
    host.SetCapture();
    ReleaseCapture();
    EXPECT_FALSE(list->GetDlgItem(65535)->IsWindowVisible());
    LetGo(Button::Right);
    EXPECT_EQ(Row(1), "a b x y");
    EXPECT_EQ(owner.told, "");
}

TEST_F(ReportDragTest, OnlyADropOnAHeadOrCellIsTold)
{
    Drag(*list, {130, 5}, {500, 300}, Button::Right);
    EXPECT_EQ(owner.told, "");
    Advance(1000); // no double click
    // Dropped on the column it came from, x does not move, but the owner is still told its
    // position and width.
    Drag(*list, {130, 5}, {135, 8}, Button::Right);
    EXPECT_EQ(owner.told, "2:60 ");
    list->SetEnableDragHead(0);
    Drag(*list, {130, 5}, {10, 5}, Button::Right);
    EXPECT_EQ(Row(1), "a b x y");
}

TEST_F(ReportDragTest, TheHostMayDeleteTheListMeanwhile)
{
    // The list is destroyed inside its own notification, so its code may not touch a member once
    // that call returns.
    owner.meanwhile = [this] { list.reset(); };
    Drag(*list, {130, 5}, {10, 5}, Button::Right);
    EXPECT_FALSE(list);
}
