// Rows, columns and sizes of the extended grid, and where its parts lie.
#include "tests/sheet/SheetFixture.h"

// Reckons in pixels where the parts of the grid lie and checks how counts, widths and heights
// change them. The fixture's round numbers make each expected value a short sum: 40 and 20 for the
// headings, 50 for a column, 20 for a row, plus the width of a scroll bar. Other cases insert,
// delete and fit rows and columns and check the codes for arguments out of range. Many steps build
// on the sizes set just before, so their order within a test matters.
TEST_F(SheetTest, PartsTakeTheRoomThatTheCellsLeave)
{
    const auto layout = [&] {
        const CUGGridInfo& now = sheet.Sheet();
        return std::vector<CRect> {now.m_gridRect, now.m_vScrollRect, now.m_hScrollRect, now.m_tabRect};
    };
    const int right = 340, bottom = 220;
    EXPECT_EQ(layout(), (std::vector<CRect> {{40, 20, right, bottom},
                                             {right, 0, right + bar, bottom},
                                             {0, bottom, right, bottom + bar},
                                             {0, bottom, 0, bottom + bar}}));
    sheet.SetNumberCols(3);
    sheet.SetNumberRows(5);
    sheet.AdjustComponentSizes();
    // Three columns need 40 + 150 = 190 and five rows 20 + 100 = 120. All fits, so the cells get
    // the room of both bars.
    EXPECT_EQ(layout()[0], CRect(40, 20, right + bar, bottom + bar));
    EXPECT_EQ(sheet.GetVS_Width(), bar); // the setting stays

    sheet.SetTabWidth(100); // all columns fit: the tabs take the whole strip
    sheet.AdjustComponentSizes();
    EXPECT_EQ(layout()[3], CRect(0, bottom, right + bar + 6, bottom + bar));
    sheet.SetNumberCols(10);
    // Far wider than the grid: the tabs are held back so that 40 pixels remain for the lower bar,
    // which ten columns need.
    sheet.SetTabWidth(5000);
    sheet.AdjustComponentSizes();
    EXPECT_EQ(layout()[3].right, right + bar - 40); // of 5 rows, no vertical bar
}

TEST_F(SheetTest, CellsBeginBelowTheLockedRowsWhenAllGetOneHeight)
{
    sheet.SetRowHeight(0, 50);
    sheet.LockRows(2);
    CRect cell;
    sheet.GetCellRect(0, 2, cell);
    // The two locked rows are 50 and 20 high. Once all rows have one height they take 2 * 20 = 40.
    EXPECT_EQ(cell.top, 70);
    sheet.SetUniformRowHeight(1);
    sheet.GetCellRect(0, 2, cell);
    EXPECT_EQ(cell.top, 40);
}

TEST_F(SheetTest, TheLowerBarComesAndGoesWithTheColumns)
{
    sheet.SetNumberCols(3);
    // The bar is put away by an empty rectangle, while its window still counts as visible.
    EXPECT_TRUE(sheet.HScroll().IsWindowVisible() && CRect(sheet.Sheet().m_hScrollRect).IsRectEmpty());
    sheet.SetNumberCols(20);
    EXPECT_EQ(CRect(sheet.Sheet().m_hScrollRect).Height(), bar);
}

TEST_F(SheetTest, ABarKnowsHowMuchShows)
{
    sheet.SetNumberCols(3);
    sheet.SetTabWidth(100); // the tabs and the other bar cover the grid whole
    sheet.MoveWindow(0, 0, 400, 400);
    Pump();
    SCROLLINFO info {sizeof info, SIF_ALL};
    sheet.VScroll().GetScrollInfo(&info);
    // Only whole rows count: with a bar of 17 pixels, 363 / 20 gives 18.
    EXPECT_EQ(info.nPage, (400u - 20 - bar) / 20);
    // A Windows scroll bar stops at nMax - nPage + 1, so this maximum lets it end exactly at the
    // last top row.
    EXPECT_EQ(info.nMax, sheet.Sheet().m_maxTopRow + static_cast<int>(info.nPage) - 1);
}

TEST_F(SheetTest, HeadingsKeepTheirSharesWhenTheyAreSized)
{
    const struct
    {
        int first, second, height, firstThen, secondThen;
    } cases[] = {{20, 20, 50, 25, 25}, {10, 20, 40, 13, 27}, {0, 0, 30, 15, 15}};
    // The first row keeps its share, rounded, and the second takes the rest: 10 of 30 in a height
    // of 40 is 13, leaving 27. If both are 0 there are no shares to keep, and each gets half.
    sheet.SetTH_NumberRows(2);
    for (const auto& c : cases) {
        sheet.Sheet().m_topRowHeights = {c.first, c.second};
        sheet.SetTH_Height(c.height);
        EXPECT_EQ(sheet.Sheet().m_topRowHeights, (std::vector<int> {c.firstThen, c.secondThen}));
    }
    // Two codes tell the reasons apart: 2 for the height, 1 for a row that is not there, since two
    // heading rows are -1 and -2.
    EXPECT_EQ(sheet.SetTH_RowHeight(-1, 1025), 2);
    EXPECT_EQ(sheet.SetTH_RowHeight(-3, 10), 1);
}

TEST_F(SheetTest, RowsAndColumnsMoveWithTheirCells)
{
    sheet.SetColWidth(2, 80);
    EXPECT_EQ(sheet.InsertCol(2), 0);
    EXPECT_EQ(sheet.GetNumberCols(), 11);
    EXPECT_EQ(sheet.Text(2, 5), "(none)");
    EXPECT_EQ(sheet.Text(3, 5), "2,5");
    // The width of 80 went along with its column from place 2 to 3.
    EXPECT_EQ(sheet.GetColWidth(3), 80);
    EXPECT_EQ(sheet.DeleteCol(2), 0);
    EXPECT_EQ(sheet.Text(2, 5), "2,5");

    EXPECT_EQ(sheet.InsertRow(5), 0);
    EXPECT_EQ(sheet.Text(1, 6), "1,5");
    EXPECT_EQ(sheet.DeleteRow(5), 0);
    // Past the end. At 100, the place just behind the last row, inserting is refused as well and
    // AppendRow has to be used.
    EXPECT_EQ(sheet.InsertRow(101), 1);
    EXPECT_EQ(sheet.InsertRow(100), 1); // nothing is stored there
    EXPECT_EQ(sheet.AppendRow(), 0);
    EXPECT_EQ(sheet.GetNumberRows(), 101);
}

TEST_F(SheetTest, ManyRowsAreAllOfOneHeight)
{
    sheet.SetNumberRows(70000);
    sheet.SetRowHeight(5, 30);
    // With this many rows a height set for one row holds for all of them, even the last.
    EXPECT_EQ(sheet.GetRowHeight(69999), 30);
    sheet.SetNumberRows(100);
    EXPECT_EQ(sheet.SetUniformRowHeight(0), 0); // each has its own again
    sheet.SetRowHeight(7, 44);
    EXPECT_EQ(sheet.GetRowHeight(7), 44);
    // Row 99 keeps the common height, while row 7 now differs from it.
    EXPECT_EQ(sheet.GetRowHeight(99), 30);
    EXPECT_EQ(sheet.SetNumberCols(32001), 1);
    sheet.SetNumberRows(0);
    // Without rows there is no current one, and -1 says so.
    EXPECT_EQ(sheet.GetCurrentRow(), -1);
}

TEST_F(SheetTest, ColumnsFitTheirContentOrTheWindow)
{
    sheet.SetNumberCols(3);
    sheet.SetNumberRows(5);
    sheet.AdjustComponentSizes();
    EXPECT_EQ(sheet.FitToWindow(0, 2), 0);
    // Five rows need no vertical bar, so its room goes to the columns. The last column takes what
    // the division leaves: of 317 pixels, 105, 105 and 107.
    const int room = 300 + bar, each = room / 3;
    EXPECT_EQ(sheet.GetColWidth(0), each);
    EXPECT_EQ(sheet.GetColWidth(2), room - 2 * each);
    EXPECT_EQ(sheet.FitToWindow(1, 3), 1);

    sheet.QuickSetText(1, 2, "a text that is far wider than all the others, and than the window that shows them all");
    EXPECT_EQ(sheet.BestFit(0, 1, 0, 0), 0);
    EXPECT_LT(sheet.GetColWidth(0), 60);
    // The long text does not get its full width: the column stops at the window's room less a bar.
    EXPECT_EQ(sheet.GetColWidth(1), room - bar);
    // The codes differ by reason: a start too far left, an end past the last column, a start
    // behind the end.
    EXPECT_EQ(sheet.BestFit(-2, 0, 0, 0), 1);
    EXPECT_EQ(sheet.BestFit(0, 3, 0, 0), 2);
    EXPECT_EQ(sheet.BestFit(2, 1, 0, 0), 3);
}
