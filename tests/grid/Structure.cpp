// Rows, columns, items, sizes and merges.
#include "GridFixture.h"

// The cases run in order on one grid, each starting from what the last one left: 21 rows grow to
// 22, shrink to 21, grow to 23 through the fixed count and end at nothing.
TEST_F(GridTest, RowsComeAndGoWithTheirCells)
{
    struct Case
    {
        const char* what;
        std::function<bool()> change;
        int rows, cols, fixedRows;
    };
    const Case cases[] = {
        {"at the end", [&] { return grid.InsertRow("new", -1) == 21; }, 22, 11, 1},
        {"among the fixed", [&] { return grid.InsertRow("no", 0) == -1; }, 22, 11, 1},
        {"behind the end", [&] { return grid.InsertRow("no", 22) == -1; }, 22, 11, 1},
        {"a column at the end", [&] { return grid.InsertColumn("new", DT_CENTER, 11) == 11; }, 22, 12, 1},
        {"one less", [&] { return grid.DeleteRow(21) && grid.DeleteColumn(11); }, 21, 11, 1},
        {"not there", [&] { return !grid.DeleteRow(21) && !grid.DeleteColumn(-1); }, 21, 11, 1},
        {"less than none",
         [&] { return !grid.SetRowCount(-1) && !grid.SetFixedRowCount(-1) && !grid.SetFixedColumnCount(-2); }, 21, 11,
         1},
        {"more fixed than there are", [&] { return grid.SetFixedRowCount(23); }, 23, 11, 23},
        {"fewer than fixed", [&] { return grid.SetRowCount(2); }, 2, 11, 2},
        {"none", [&] { return grid.DeleteAllItems(); }, 0, 0, 0},
        {"the first column makes a row", [&] { return grid.InsertColumn("A", DT_CENTER, -1) == 0; }, 1, 1, 0},
    };
    for (const Case& c : cases) {
        EXPECT_TRUE(c.change()) << c.what;
        EXPECT_EQ(grid.GetRowCount(), c.rows) << c.what;
        EXPECT_EQ(grid.GetColumnCount(), c.cols) << c.what;
        EXPECT_EQ(grid.GetFixedRowCount(), c.fixedRows) << c.what;
        // The counts could be right while the cells are not: a row that missed an added column
        // would be one short here.
        for (const auto& row : grid.m_rows)
            EXPECT_EQ(row.size(), static_cast<size_t>(c.cols)) << c.what;
    }
    EXPECT_EQ(Text(0, 0), "A");
}

TEST_F(GridTest, TheFocusStaysOnItsCellWhenOthersComeAndGo)
{
    // 5,5 goes to 6,5 by the row put in at 2, to 6,6 by the column at 5, and back to 5,6 when row
    // 1 goes. Column 9 lies behind the focus and moves nothing.
    grid.SetFocusCell(5, 5);
    grid.SetSelectedRange(5, 5, 6, 6);
    grid.InsertRow("", 2);
    EXPECT_EQ(Focus(), "6,5");
    EXPECT_EQ(Selected(), "nothing");
    grid.InsertColumn("", 0, 5);
    EXPECT_EQ(Focus(), "6,6");
    grid.DeleteRow(1);
    grid.DeleteColumn(9);
    EXPECT_EQ(Focus(), "5,6");
    EXPECT_EQ(Text(5, 6), "5,5");
    EXPECT_TRUE(grid.GetItemState(5, 6) & GV_STATE_FOCUSED);
    grid.DeleteRow(5);
    EXPECT_EQ(Focus(), "-1,-1");
}

TEST_F(GridTest, ACellThatBecomesFixedOrFreeLosesItsColours)
{
    const COLORREF red = RGB(255, 0, 0);
    for (const int row : {1, 2})
        grid.SetItemFgColour(row, 3, red);
    grid.SetFixedRowCount(2);
    EXPECT_EQ(grid.GetItemFgColour(1, 3), CLR_DEFAULT);
    EXPECT_EQ(grid.GetItemFgColour(2, 3), red);
    EXPECT_EQ(grid.GetItemState(1, 3), GV_STATE_FIXED | GV_STATE_FIXEDROW);
    // Freeing row 1 takes the red from 1,3, which becomes free, but not from 1,0, which the fixed
    // column still holds.
    grid.SetItemFgColour(1, 3, red);
    grid.SetItemFgColour(1, 0, red);
    grid.SetFixedRowCount(1);
    EXPECT_EQ(grid.GetItemFgColour(1, 3), CLR_DEFAULT);
    EXPECT_EQ(grid.GetItemState(1, 3), 0u);
    EXPECT_EQ(grid.GetItemFgColour(1, 0), red); // still fixed, beside the rows
    EXPECT_EQ(grid.GetItemState(1, 0), GV_STATE_FIXED | GV_STATE_FIXEDCOL);
}

TEST_F(GridTest, CountsStayTrueWhenMemoryRunsOut)
{
    class PoorGrid : public CGridCtrl
    {
    public:
        int cells = 0;
        CGridCellBase* CreateCell(int row, int col) override
        {
            // The count is tested before it goes down: with 1 the first cell is made and the
            // second throws, leaving -1. After that cells are made again, so each failure needs
            // the allowance set anew.
            if (!cells--)
                AfxThrowMemoryException();
            return CGridCtrl::CreateCell(row, col);
        }
        // Whole means as many rows as reported, each as long as the column count, with no null
        // where a cell belongs.
        bool IsWhole() const
        {
            return std::all_of(m_rows.begin(), m_rows.end(),
                               [&](const auto& row) {
                                   return static_cast<int>(row.size()) == GetColumnCount()
                                          && !std::count(row.begin(), row.end(), nullptr);
                               })
                   && static_cast<int>(m_rows.size()) == GetRowCount();
        }
    } poor;
    poor.cells = 1000;
    poor.SetColumnCount(4);
    // Rows of four: eight cells fill two rows, and the third gets two before it fails. Only
    // finished rows may stay.
    poor.cells = 10; // two rows and a half
    Answer(IDOK);
    EXPECT_FALSE(poor.SetRowCount(5));
    EXPECT_EQ(poor.GetRowCount(), 2);
    poor.cells = 3;
    Answer(IDOK);
    EXPECT_FALSE(poor.SetColumnCount(6));
    EXPECT_EQ(poor.GetColumnCount(), 4);
    poor.cells = 1;
    Answer(IDOK);
    EXPECT_EQ(poor.InsertColumn("x", 0, 1), -1);
    EXPECT_TRUE(poor.IsWhole());
}

TEST_F(GridTest, AChangeMarksTheCellAndEndsTheOrderOfItsColumn)
{
    // An item with no more than its place filled in still counts as a change and marks its cell.
    // Column 3 leaves the order by column 1 alone; the same item in column 1 ends it, and -1 means
    // no sorted column.
    GV_ITEM nothing;
    nothing.row = 2, nothing.col = 3;
    grid.SetSortColumn(1);
    EXPECT_TRUE(grid.SetItem(&nothing));
    EXPECT_EQ(grid.GetSortColumn(), 1);
    EXPECT_TRUE(grid.GetModified(2, 3));
    EXPECT_TRUE(grid.GetModified());
    nothing.col = 1;
    grid.SetItem(&nothing);
    EXPECT_EQ(grid.GetSortColumn(), -1);
    grid.SetModified(FALSE);
    EXPECT_FALSE(grid.GetModified(2, 3));
}

TEST_F(GridTest, VirtualModeAsksForEveryCellItNeeds)
{
    grid.SetVirtualMode(TRUE);
    EXPECT_EQ(grid.GetRowCount(), 0);
    grid.SetRowCount(100000);
    grid.SetColumnCount(3);
    // Texts come from this function, which gets the 5 back as offset: row 99999 reads 100004.
    grid.SetCallbackFunc(
        [](tagGV_DISPINFO* request, LPARAM offset) {
            request->item.text.Format("%d", request->item.row + int(offset));
            return 0;
        },
        5);
    EXPECT_EQ(Text(99999, 1), "100004");
    EXPECT_FALSE(grid.SetItemText(1, 1, "x"));
    // FALSE comes back, yet the cell counts as selected afterwards. Row 70000 - 65536 = 4464 would
    // seem selected too if row numbers were cut to 16 bits.
    EXPECT_FALSE(grid.SetItemState(70000, 2, GV_STATE_SELECTED));
    EXPECT_TRUE(grid.IsCellSelected(70000, 2));
    EXPECT_FALSE(grid.IsCellSelected(70000 - 65536, 2));
    EXPECT_EQ(grid.GetItemState(70000, 2), GV_STATE_SELECTED);
}

TEST_F(GridTest, AVirtualGridSaysWhichCellsItIsAboutToAskFor)
{
    grid.SetVirtualMode(TRUE);
    grid.SetRowCount(100000);
    grid.SetColumnCount(2);
    grid.EnsureVisible(60000, 0);
    Pump();
    owner.Take();
    owner.hearsAll = true;
    // A row of 2000 pixels fills the window alone, so painting asks for just its two cells: first
    // the range, then the texts, and -1,-1 when it is done.
    grid.SetRowHeight(60000, 2000);
    grid.EnsureVisible(60000, 0);
    owner.Take();
    Pump();
    EXPECT_EQ(owner.Take(),
              "CACHEHINT 60000,0 to 60000,1\nGETDISPINFO 60000,0\nGETDISPINFO 60000,1\nCACHEHINT -1,-1 to -1,-1");
    grid.AutoSizeColumn(1, 1);
    EXPECT_EQ(owner.Take().substr(0, 9), "CACHEHINT");
}

TEST_F(GridTest, ColumnsFitTheirContentAndTheWindow)
{
    const auto widths = [&] {
        std::string all;
        for (int col = 0; col < grid.GetColumnCount(); ++col)
            all += std::to_string(grid.GetColumnWidth(col)) + " ";
        return all;
    };
    grid.SetItemText(3, 2, CString('W', 100));
    grid.SetColumnWidth(4, 0);
    EXPECT_FALSE(grid.SetColumnWidth(2, -1));
    EXPECT_TRUE(grid.AutoSizeColumn(2));
    EXPECT_EQ(grid.GetColumnWidth(2), 400);
    EXPECT_FALSE(grid.AutoSizeColumn(4));
    EXPECT_TRUE(grid.AutoSizeColumn(2, 1)); // the heading alone
    EXPECT_LT(grid.GetColumnWidth(2), 100);
    grid.SetFixedRowCount(0);
    EXPECT_TRUE(grid.AutoSizeColumn(3, 1)); // no heading to measure
    EXPECT_EQ(grid.GetColumnWidth(3), 50);

    struct Case
    {
        std::vector<int> before;
        int room;
        const char* after;
    };
    // The difference is shared evenly and the remainder goes to the first column: 307 - 300 = 7
    // gives 3, 2 and 2. Hidden columns stay at 0. In the last case 303 must shrink by 150, 50 from
    // each; the column of 3 can give 2 and stops at 1, so the others give 74 each: 126 and 26.
    const Case cases[] = {
        {{100, 100, 100}, 307, "103 102 102 "},
        {{100, 100, 100}, 293, "97 98 98 "},
        {{100, 0, 100}, 300, "150 0 150 "},
        {{200, 3, 100}, 153, "126 1 26 "}, // the narrow one gives what it has, the others the rest
    };
    grid.DeleteAllItems();
    grid.SetRowCount(2);
    grid.AutoSizeRows(); // before there are columns
    grid.AutoSize();
    EXPECT_EQ(grid.GetRowHeight(0), grid.GetDefCellHeight());
    grid.SetColumnCount(3);
    for (const Case& c : cases) {
        grid.MoveWindow(0, 0, c.room, 200);
        for (int col = 0; col < 3; ++col)
            grid.SetColumnWidth(col, c.before[col]);
        grid.ExpandColumnsToFit(FALSE);
        EXPECT_EQ(widths(), c.after);
    }
}

TEST_F(GridTest, WrappedTextFitsItsRowInItsOwnFont)
{
    LOGFONT large = *grid.GetItemFont(3, 2);
    large.lfHeight = -24;
    // Measures a text independently of the grid: in the cell's own font, within the column's 50
    // pixels less a margin on both sides. DT_CALCRECT draws nothing but lets the rectangle grow to
    // the height needed.
    const auto needed = [&](int row) {
        CClientDC dc(&grid);
        CFont* font = grid.GetCell(row, 2)->GetFontObject();
        CFont* old = dc.SelectObject(font);
        CRect rect(0, 0, 50 - 2 * static_cast<int>(grid.GetCell(row, 2)->GetMargin()), 0);
        dc.DrawText(grid.GetItemText(row, 2), &rect, DT_WORDBREAK | DT_CALCRECT);
        dc.SelectObject(old);
        return rect.Height();
    };
    GV_ITEM item;
    item.row = 3, item.col = 2;
    item.mask = GV_MASK_TEXT | GV_MASK_FORMAT | GV_MASK_FONT;
    item.text = "涨停\n跌停";
    item.format = DT_WORDBREAK;
    item.font = large;
    grid.SetItem(&item);
    item.row = 4, item.mask &= ~GV_MASK_FONT;
    grid.SetItem(&item);
    Pump();
    EXPECT_GE(grid.GetRowHeight(3), needed(3));
    grid.SetItemFont(4, 2, &large);
    grid.Refresh();
    Pump();
    EXPECT_EQ(grid.GetRowHeight(4), grid.GetRowHeight(3));

    // Without a font of its own the cell goes by the grid's, so enlarging that must reach row 4 as
    // well.
    grid.SetItemFont(4, 2, nullptr);
    CFont larger;
    large.lfHeight = -30;
    larger.CreateFontIndirect(&large);
    grid.SetFont(&larger);
    Pump();
    EXPECT_GE(grid.GetRowHeight(4), needed(4));
}

TEST_F(GridTest, WrappedTextsMakeRowsHigherAndLeaveHiddenOnesHidden)
{
    grid.SetRowHeight(4, 0);
    for (const int row : {3, 4}) {
        // Wrapping is set before the text, whose item carries no format; the height follows from
        // both. Row 4 has the same text but is hidden, and neither text, column width nor painting
        // may bring it back.
        grid.SetItemFormat(row, 2, DT_WORDBREAK);
        GV_ITEM item;
        item.row = row, item.col = 2;
        item.mask = GV_MASK_TEXT;
        item.text = "a text that takes several lines";
        grid.SetItem(&item);
    }
    const int height = grid.GetRowHeight(3);
    EXPECT_GT(height, 40);
    EXPECT_EQ(grid.GetRowHeight(4), 0);
    EXPECT_EQ(grid.GetRowHeight(5), 20);
    grid.SetColumnWidth(2, 300);
    EXPECT_LT(grid.GetRowHeight(3), height);
    EXPECT_EQ(grid.GetRowHeight(4), 0);
    Pump();
    EXPECT_EQ(grid.GetRowHeight(4), 0);
}

TEST_F(GridTest, MergesKeepWithinOneAreaAndApart)
{
    grid.SetFixedRowCount(2);
    EXPECT_TRUE(grid.MergeFixedCells(0, 1, 0, 3, 0, 1));
    EXPECT_TRUE(grid.MergeFixedCells(0, 4, 1, 5, 0, 4));
    struct Refused
    {
        const char* why;
        int minRow, minCol, maxRow, maxCol, row, col;
    };
    // Rows 0 and 1 and column 0 are fixed. 2,1 is free, 0,0 lies in the corner of both, and 0,3
    // already belongs to the first merge.
    for (const Refused& r : {Refused {"one cell", 1, 1, 1, 1, 1, 1},
                             {"into the free cells", 1, 1, 2, 1, 1, 1},
                             {"out of the corner", 0, 0, 0, 1, 0, 0},
                             {"drawn from outside", 1, 1, 1, 2, 0, 1},
                             {"over another", 0, 3, 1, 3, 0, 3}})
        EXPECT_FALSE(grid.MergeFixedCells(r.minRow, r.minCol, r.maxRow, r.maxCol, r.row, r.col)) << r.why;
    EXPECT_EQ(grid.GetMergeInfo().size(), 2u);

    EXPECT_TRUE(grid.MergeNonFixedColumn(4, 6));
    // In turn: a single column, the fixed column 0, column 11 past the last one, and three
    // overlaps with 4 to 6. The range 3 to 7 has neither end within the held one, so a check of
    // the ends alone would miss it.
    for (const auto& [first, last] :
         {std::pair(3, 3), {0, 2}, {8, 11}, {6, 8}, {2, 4}, {3, 7}}) // the last encloses the held one
        EXPECT_FALSE(grid.MergeNonFixedColumn(first, last)) << first << " to " << last;
    EXPECT_TRUE(grid.MergeNonFixedColumn(7, 8));
}

TEST_F(GridTest, AGridMayTakeOverAWindowThatIsThere)
{
    const HWND window = CreateWindowEx(0, "ZAMGrid", "", WS_CHILD | WS_VISIBLE | WS_BORDER, 320, 0, 300, 200,
                                       owner.m_hWnd, nullptr, nullptr, nullptr);
    TestGrid second(3, 3, 1, 1);
    ASSERT_TRUE(second.SubclassWindow(window)); // as dialogs do with their controls
    // The border takes part of the 300 by 200, so the size to fill is the client area.
    second.ExpandToFit();
    CRect client;
    second.GetClientRect(&client);
    EXPECT_EQ(CSize(second.GetVirtualWidth(), second.GetVirtualHeight()), client.Size());
}
