#include "GridFixture.h"
#include "grid/CellCompare.h"

namespace {

class GridSortTest : public GridTest
{
protected:
    GridSortTest() { grid.SetRowCount(5); }
    void Fill(int col, std::vector<const char*> texts)
    {
        for (size_t i = 0; i < texts.size(); ++i)
            grid.SetItemText(static_cast<int>(i) + 1, col, texts[i]);
    }
    std::string Column(int col) const
    {
        std::string texts;
        for (int row = 0; row < grid.GetRowCount(); ++row)
            texts += Text(row, col) + " ";
        return texts;
    }
};

TEST_F(GridSortTest, AClickOnAHeadingMovesWholeRows)
{
    grid.SetHeaderSort(TRUE);
    grid.SetNonSortColWidth(1);
    Fill(2, {"b", "d", "a", "b"});
    grid.SetRowHeight(2, 33);
    ClickCell(0, 2);
    EXPECT_EQ(Column(2), "0,2 d b b a ");
    EXPECT_EQ(Column(3), "0,3 2,3 1,3 4,3 3,3 ") << "equal ones stay in their order";
    EXPECT_EQ(Column(0), "0,0 1,0 2,0 3,0 4,0 ") << "the leading column stays";
    EXPECT_EQ(grid.GetRowHeight(1) * 100 + grid.GetRowHeight(2), 3320);
    ClickCell(0, 2);
    EXPECT_EQ(Column(2), "0,2 a b b d ");
    EXPECT_EQ(owner.Take().find("HEADERSORT 0,2") == std::string::npos, false);

    grid.SetItemText(1, 3, "z");
    EXPECT_FALSE(grid.SortItems(0, TRUE)) << "a column that stays in place cannot lead the others";
    EXPECT_EQ(Column(3), "0,3 z 1,3 4,3 2,3 ");
    EXPECT_EQ(grid.GetSortColumn(), 2);
}

TEST_F(GridSortTest, TheNextClickTurnsTheOrderRoundWhateverValuesCameInBetween)
{
    grid.SetHeaderSort(TRUE);
    const auto click = [&](int col) {
        Fill(2, {"b", "d", "a", "c"}); // live values
        ClickCell(0, col);
        Advance(1000); // no double click
        return Column(2).substr(4);
    };
    EXPECT_EQ(click(2), "d c b a ");
    EXPECT_EQ(click(2), "a b c d ");
    EXPECT_EQ(click(2), "d c b a ");
    grid.InsertRow("", 1);
    grid.DeleteRow(1);
    grid.InsertColumn("", 0, 1);
    grid.DeleteColumn(1);
    EXPECT_EQ(grid.GetSortColumn(), -1);
    EXPECT_EQ(click(2), "a b c d ");
    click(3);
    EXPECT_EQ(click(2), "d c b a ") << "another heading came in between";
    grid.DeleteNonFixedRows();
    grid.SetRowCount(5);
    EXPECT_EQ(click(2), "d c b a ") << "another table";
}

TEST_F(GridSortTest, AColumnKeepsItsComparisonAndItsHeadingWhenOthersComeAndGo)
{
    grid.SetColCompareFunction(4, zam_cell_compare_double);
    grid.MergeFixedCells(0, 4, 0, 5, 0, 5);
    grid.MergeNonFixedColumn(7, 8);
    const auto merged = [&] {
        const CCellRange range = grid.GetMergeInfo().at(0).range;
        return std::to_string(range.GetMinCol()) + "-" + std::to_string(range.GetMaxCol()) + " by "
               + std::to_string(grid.GetMergeInfo()[0].cell.col);
    };
    const auto sorted = [&](int col) {
        Fill(col, {"10", "9.5", "100", "-1"});
        EXPECT_TRUE(grid.SortItems(col, TRUE));
        return Column(col).substr(4);
    };
    grid.InsertColumn("x", 0, 2);
    EXPECT_EQ(merged(), "5-6 by 6");
    EXPECT_EQ(grid.GetCellFromPt(CPoint(Middle(1, 1).x, Middle(1, 1).y)), CCellID(1, 1));
    EXPECT_EQ(sorted(5), "-1 9.5 10 100 ");
    grid.InsertColumn("in the middle", 0, 6);
    EXPECT_EQ(merged(), "5-7 by 7");
    grid.DeleteColumn(2);
    grid.DeleteColumn(5);
    EXPECT_EQ(merged(), "4-5 by 5");
    EXPECT_EQ(sorted(4), "-1 9.5 10 100 ");
    grid.DeleteColumn(4);
    EXPECT_TRUE(grid.GetMergeInfo().empty()) << "one cell alone";
    EXPECT_EQ(sorted(4), "-1 10 100 9.5 ");
    grid.InsertColumn("at the end", 0);
    grid.SetColCompareFunction(20, zam_cell_compare_double); // of a column to come
    grid.InsertColumn("at the end", 0);
    grid.SetColumnCount(21);
    grid.SetItemText(0, 20, "0,1");
    EXPECT_EQ(sorted(20), "-1 9.5 10 100 ");
}

TEST_F(GridSortTest, AnOpenEditEndsInItsOwnRow)
{
    Fill(2, {"b", "d", "a", "c"});
    ClickCell(3, 5);
    Press(VK_F2);
    Type("!");
    grid.SortItems(2, TRUE);
    EXPECT_EQ(Column(5), "0,5 3,5! 1,5 4,5 2,5 ");
}

TEST_F(GridSortTest, ComparesAsTheColumnOrTheGridSays)
{
    const auto sorted = [&](GridCompare column, GridCompare whole) {
        Fill(2, {"10", "9.5", "9.25", "-1"});
        grid.SetColCompareFunction(2, column);
        if (!column)
            grid.ResetColCompareFunction(2);
        grid.SetCompareFunction(whole);
        EXPECT_TRUE(grid.SortItems(2, TRUE));
        return Column(2).substr(4);
    };
    EXPECT_EQ(sorted(nullptr, nullptr), "-1 10 9.25 9.5 ");
    EXPECT_EQ(sorted(nullptr, CGridCtrl::pfnCellNumericCompare), "-1 9.5 9.25 10 ");
    EXPECT_EQ(sorted(CGridCtrl::pfnCellFloatCompare, CGridCtrl::pfnCellNumericCompare), "-1 9.25 9.5 10 ");
    EXPECT_EQ(CGridCtrl::pfnCellTextCompare(0, reinterpret_cast<LPARAM>(grid.GetCell(1, 2)), 0), 0);
    EXPECT_FALSE(grid.SortItems(11, TRUE));
}

// The grid reads the numbers once; the functions compare any two texts.
TEST_F(GridSortTest, KnownFunctionsOrderRowsAsTheyCompareThem)
{
    constexpr const char* texts[] = {"1,234", "-0.5", "",       "1e3",    "-7",   "2008-01-05", "2008/01/04",
                                     "0",     "-0",   "7",      "1234.5", "中性", "买入",       "99999999999999999999",
                                     "-inf",  "0.25", "-1e-40", " 12",    "+3",   "16777217.1", "16777216"};
    constexpr int count = std::size(texts);
    grid.SetRowCount(count + 1);
    for (const GridCompare compare :
         {pfnCellIntCompare, pfnCellInt64Compare, pfnCellDoubleCompare, pfnCellDateCompare, pfnCellRatingCompare,
          CGridCtrl::pfnCellTextCompare, CGridCtrl::pfnCellNumericCompare, CGridCtrl::pfnCellFloatCompare,
          zam_cell_compare_double})
        for (const bool ascending : {true, false}) {
            for (int i = 0; i < count; ++i) {
                grid.SetItemText(i + 1, 2, texts[i]);
                grid.SetItemData(i + 1, 2, i);
            }
            ASSERT_TRUE(grid.SortItems(compare, 2, ascending));
            for (int row = 2; row <= count; ++row) {
                const CGridCellBase &before = *grid.GetCell(row - 1, 2), &cell = *grid.GetCell(row, 2);
                const int order = compare(reinterpret_cast<LPARAM>(&before), reinterpret_cast<LPARAM>(&cell), 0);
                EXPECT_TRUE(order == 0 ? before.GetData() < cell.GetData() : (order < 0) == ascending)
                    << before.GetText() << " before " << cell.GetText();
            }
        }
}

TEST_F(GridSortTest, FindsTheNextCellInAState)
{
    for (const CCellID cell : {CCellID(2, 2), {2, 4}, {3, 3}, {4, 2}})
        grid.SetItemState(cell.row, cell.col, GV_STATE_SELECTED);
    grid.SetItemState(3, 4, GV_STATE_MODIFIED);
    const struct
    {
        CCellID start;
        int flags;
        CCellID found;
    } cases[] = {
        {{2, 2}, GV_NEXT_SELECTED | GV_NEXT_BELOW, {4, 2}},
        {{4, 2}, GV_NEXT_SELECTED | GV_NEXT_ABOVE, {2, 2}},
        {{2, 2}, GV_NEXT_SELECTED | GV_NEXT_TORIGHT, {2, 4}},
        {{2, 4}, GV_NEXT_SELECTED | GV_NEXT_TOLEFT, {2, 2}},
        {{2, 4}, GV_NEXT_SELECTED | GV_NEXT_ALL, {3, 3}},
        {{-1, -1}, GV_NEXT_SELECTED | GV_NEXT_ALL, {2, 2}},
        {{3, 2}, GV_NEXT_SELECTED | GV_NEXT_BELOW | GV_NEXT_TORIGHT, {3, 3}},
        {{-1, -1}, GV_NEXT_MODIFIED | GV_NEXT_ALL, {3, 4}},
        {{2, 2}, GV_NEXT_ALL, {}},
    };
    for (auto [start, flags, found] : cases) {
        const CCellID next = grid.GetNextItem(start, flags);
        EXPECT_EQ(CPoint(next.col, next.row), CPoint(found.col, found.row)) << start.row << "," << start.col;
    }
}
}
