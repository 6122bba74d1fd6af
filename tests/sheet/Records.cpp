// What a person chose in an extended grid stays that record and that column while others come, go and change places.
#include "tests/sheet/SheetFixture.h"

#include "sheet/cells/ExpandType.h"

namespace {

// Orders in four columns. What is typed goes to the current cell.
class ChosenTest : public SheetTest
{
protected:
    struct Orders : TestSheet
    {
        void OnCharDown(UINT* key, int) override
        {
            // Return, Escape and other control characters are below the space and must not open an
            // editor.
            if (*key >= ' ')
                StartEdit(static_cast<int>(*key));
        }
    } orders;

    ChosenTest()
    {
        orders.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 400, 450), &host, 2);
        orders.EnableColSwapping(TRUE);
        List(6);
        orders.SetFocus();
        Pump();
    }
    void List(long rows)
    {
        // Going through zero drops what the case before has left, such as hidden rows, other sizes
        // and a changed order. Each cell then gets its own column and row as text, so it can be
        // recognised wherever it moves later.
        orders.SetNumberCols(0);
        orders.SetNumberCols(4);
        orders.SetNumberRows(0);
        orders.SetNumberRows(rows);
        for (long row = 0; row < rows; ++row)
            for (int col = 0; col < 4; ++col)
                orders.QuickSetText(col, row, TestSheet::At(col, row).c_str());
        orders.RedrawAll();
    }
    void ClickOrder(int col, long row)
    {
        // The place is asked for at the time of the click, so it is right after columns and rows
        // have changed.
        CRect cell;
        orders.GetCellRect(col, row, cell);
        Click(orders.CellArea(), cell.CenterPoint().x, cell.CenterPoint().y);
    }
    std::string Selected()
    {
        // Collects the texts and not the positions, so the result names the records that are
        // selected, in the order of the enumeration.
        std::string all;
        int col;
        long row;
        for (int end = orders.EnumFirstSelected(&col, &row); !end; end = orders.EnumNextSelected(&col, &row))
            all += orders.Text(col, row) + " ";
        return all;
    }
};

}

TEST_F(ChosenTest, WhatIsTypedGoesToTheRecordThatWasChosen)
{
    // The chosen cell is the one with the text 1,2. Sorting six rows downwards turns row 2 into
    // row 3, and dragging the first column past the others turns column 1 into 0. Once its row or
    // column is deleted, no cell is current, which reads as -1,-1.
    const struct
    {
        const char* what;
        std::function<void()> change;
        const char* current; // of the third order's second column
    } cases[] = {
        {"a row above", [&] { orders.InsertRow(0); }, "1,3"},
        {"a row below", [&] { orders.InsertRow(3); }, "1,2"},
        {"one less above", [&] { orders.DeleteRow(1); }, "1,1"},
        {"another order", [&] { orders.SortBy(0, 2); }, "1,3"},
        {"a column before", [&] { orders.InsertCol(1); }, "2,2"},
        {"one less before", [&] { orders.DeleteCol(0); }, "0,2"},
        {"moved itself", [&] { orders.MoveColPosition(1, 3, FALSE); }, "3,2"},
        {"dragged past it",
         [&] {
             Drag(orders.TopHeading(), {20, 10}, {290, 10});
         },
         "0,2"},
        {"deleted", [&] { orders.DeleteRow(2); }, "-1,-1"},
        {"its column deleted", [&] { orders.DeleteCol(1); }, "-1,-1"},
    };
    // A current cell has to follow its record whether or not several cells can be selected.
    for (const int several : {0, 1}) {
        orders.SetMultiSelectMode(several);
        for (const auto& [what, change, current] : cases) {
            SCOPED_TRACE(what);
            List(6);
            ClickOrder(1, 2);
            orders.notesMoves = true;
            // Throws away the notes of the click, so that the next Take shows what the change
            // alone has caused.
            orders.Take();
            change();
            EXPECT_EQ(orders.Take(), ""); // it is the same cell
            orders.notesMoves = false;
            EXPECT_EQ(orders.Current(), current);
            Type("9");
            Press(VK_RETURN), Press(VK_ESCAPE);
            // Looks at all cells, so a 9 in a wrong place is found too. For -1,-1 no position
            // matches, and the 9 must not be anywhere.
            for (long row = 0; row < orders.GetNumberRows(); ++row)
                for (int col = 0; col < orders.GetNumberCols(); ++col)
                    EXPECT_EQ(orders.Text(col, row) == "9", TestSheet::At(col, row) == current);
        }
    }
}

// The next one is not chosen by that, but the keys go on from there.
TEST_F(ChosenTest, WithoutItsRecordNoCellIsCurrent)
{
    for (const int several : {0, 1}) {
        orders.SetMultiSelectMode(several);
        List(30);
        ClickOrder(1, 2);
        orders.DeleteRow(2);
        // Neither a new row nor scrolling may make a cell current again.
        orders.AppendRow();
        orders.SetTopRow(1);
        EXPECT_EQ(orders.Current(), "-1,-1");
        Press(VK_DOWN);
        // Row 2 was deleted and the next record moved up into it. Down chooses that one; counting
        // on from the old position would skip it and give row 3.
        EXPECT_EQ(orders.Current(), "1,2");
        EXPECT_EQ(orders.Text(1, 2), "1,3");
    }
}

TEST_F(ChosenTest, WhatIsSelectedStaysSo)
{
    // The block covers columns 1 and 2 of rows 1 to 3, and the expected texts follow the
    // enumeration, row by row. A row inserted inside it is not selected, so no empty text turns
    // up; a deleted row or column takes its cells out and leaves the others.
    const struct
    {
        std::function<void()> change;
        const char* selected;
    } cases[] = {
        {[&] { orders.InsertRow(0); }, "1,1 2,1 1,2 2,2 1,3 2,3 "},
        {[&] { orders.InsertRow(2); }, "1,1 2,1 1,2 2,2 1,3 2,3 "},
        {[&] { orders.DeleteRow(1); }, "1,2 2,2 1,3 2,3 "},
        {[&] { orders.SortBy(3, 2); }, "1,3 2,3 1,2 2,2 1,1 2,1 "},
        {[&] { orders.MoveColPosition(2, 0, TRUE); }, "2,1 1,1 2,2 1,2 2,3 1,3 "},
        {[&] { orders.DeleteCol(1); }, "2,1 2,2 2,3 "},
    };
    orders.SetMultiSelectMode(1);
    for (const auto& [change, selected] : cases) {
        List(6);
        orders.ClearSelections();
        orders.SelectRange(1, 1, 2, 3);
        change();
        EXPECT_EQ(Selected(), selected);
    }
    orders.SetHighlightRow(1);
    List(6);
    orders.ClearSelections();
    orders.SelectRange(0, 1, 0, 3);
    int col;
    long row;
    // Rows are deleted while they are enumerated. After row 1 is gone the order 0,2 stands in its
    // place, so an enumeration that merely counted on would miss it. Orders 1 to 3 have to go and
    // no others.
    for (int end = orders.EnumFirstSelected(&col, &row); !end; end = orders.EnumNextSelected(&col, &row))
        orders.DeleteRow(row);
    std::string left;
    for (row = 0; row < orders.GetNumberRows(); ++row)
        left += orders.Text(0, row) + " ";
    EXPECT_EQ(left, "0,0 0,4 0,5 ");
}

TEST_F(ChosenTest, HiddenRecordsStayHidden)
{
    // Orders 2 and 3 are hidden in each case. In the last one a hidden row is deleted itself, and
    // the shown order 4 that moves into its place must not become hidden.
    const struct
    {
        std::function<void()> change;
        const char* shown;
    } cases[] = {
        {[&] { orders.SortBy(0, 2); }, "0,5 0,4 0,1 0,0 "},
        {[&] { orders.InsertRow(0); }, "(none) 0,0 0,1 0,4 0,5 "},
        {[&] { orders.DeleteRow(1); }, "0,0 0,4 0,5 "},
        {[&] { orders.DeleteRow(3); }, "0,0 0,1 0,4 0,5 "},
    };
    for (const auto& [change, expected] : cases) {
        List(6);
        orders.SetRowHeight(2, 0), orders.SetRowHeight(3, 0);
        change();
        std::string shown;
        for (long row = 0; row < orders.GetNumberRows(); ++row)
            if (orders.GetRowHeight(row))
                shown += orders.Text(0, row) + " ";
        EXPECT_EQ(shown, expected);
    }

    CUGExpandType groups;
    List(6);
    orders.QuickSetCellType(0, 1, orders.AddCellType(&groups));
    orders.SetRowHeight(3, 33);
    // The collapsed rows are hidden, and their heights have to be kept for the records and not for
    // the positions. After a row is inserted above, the height of 33 belongs to row 4, and the
    // last order, now row 6, has the usual 20.
    groups.CollapseAll(0);
    orders.InsertRow(0);
    groups.ExpandAll(0);
    EXPECT_EQ(orders.GetRowHeight(4), 33);
    EXPECT_EQ(orders.GetRowHeight(6), 20);
}

TEST_F(ChosenTest, RowsThatAreNoLongerListedDoNotComeBack)
{
    const char* const before[] = {"D", "A", "C", "B"};
    const char* const now[] = {"D", "C", "B"};
    List(4);
    for (long row = 0; row < 4; ++row)
        orders.QuickSetText(0, row, before[row]);
    // The fourth row leaves the list, and the others are written anew. The sort must neither bring
    // it back nor mix its old text in, and the row appended later has to be empty.
    orders.SetNumberRows(3);
    for (long row = 0; row < 3; ++row)
        orders.QuickSetText(0, row, now[row]);
    orders.SortBy(0);
    EXPECT_EQ(orders.Text(0, 0) + orders.Text(0, 1) + orders.Text(0, 2), "BCD");
    orders.AppendRow();
    EXPECT_EQ(orders.Text(0, 3), "(none)");
}

TEST_F(ChosenTest, ADragMeansTheRowOrColumnThatWasTakenHoldOf)
{
    // Lists the rows and columns of unusual size by their texts, with the difference in pixels, so
    // 0,1 10 means that the second order became 10 higher wherever it stands now.
    const auto sized = [&](int usual) {
        std::string all;
        for (long row = 0; row < orders.GetNumberRows(); ++row)
            if (orders.GetRowHeight(row) != 20)
                all += orders.Text(0, row) + " " + std::to_string(orders.GetRowHeight(row) - 20);
        for (int col = 0; col < orders.GetNumberCols(); ++col)
            if (orders.GetColWidth(col) != usual)
                all += orders.Text(col, 0) + " " + std::to_string(orders.GetColWidth(col) - usual);
        return all;
    };
    // The number is not used. It gives this function the same form as the one above, so that
    // either fits into the table.
    const auto order = [&](int) {
        std::string all;
        for (int col = 0; col < orders.GetNumberCols(); ++col)
            all += orders.Text(col, 0) + " ";
        return all;
    };
    List(6);
    const int width = orders.GetColWidth(0);
    // With rows of 20 pixels, 39 is the lower edge of the second row, and 2 * width - 1 is the
    // right edge of the second column. The last two points take the first heading by its middle
    // and drop it near the end of the third.
    const CPoint row(10, 39), col(2 * width - 1, 10), heading(width / 2, 10), behindThird(3 * width - 5, 10);
    // The size goes to the row or column that was held, even after it has moved, and to none if it
    // was deleted. A dragged heading goes behind the column it was over; if either of the two is
    // deleted, the others keep their order.
    const struct
    {
        Target part;
        CPoint from, to;
        std::function<void()> change;
        std::function<std::string(int)> look;
        const char* expected;
    } cases[] = {
        {orders.SideHeading(), row, {10, 49}, [&] { orders.InsertRow(0); }, sized, "0,1 10"},
        {orders.SideHeading(), row, {10, 49}, [&] { orders.DeleteRow(0); }, sized, "0,1 10"},
        {orders.SideHeading(), row, {10, 49}, [&] { orders.SortBy(0, 2); }, sized, "0,1 10"},
        {orders.SideHeading(), row, {10, 49}, [&] { orders.DeleteRow(1); }, sized, ""},
        {orders.TopHeading(), col, col + CPoint(10, 0), [&] { orders.InsertCol(0); }, sized, "1,0 10"},
        {orders.TopHeading(), col, col + CPoint(10, 0), [&] { orders.MoveColPosition(1, 3, 0); }, sized, "1,0 10"},
        {orders.TopHeading(), col, col + CPoint(10, 0), [&] { orders.DeleteCol(1); }, sized, ""},
        {orders.TopHeading(), heading, behindThird, [&] { orders.InsertCol(0); }, order, "(none) 1,0 2,0 0,0 3,0 "},
        {orders.TopHeading(), heading, behindThird, [&] { orders.DeleteCol(1); }, order, "2,0 0,0 3,0 "},
        {orders.TopHeading(), heading, behindThird, [&] { orders.DeleteCol(0); }, order, "1,0 2,0 3,0 "},
        {orders.TopHeading(), heading, behindThird, [&] { orders.DeleteCol(2); }, order, "0,0 1,0 3,0 "},
    };
    for (const auto& c : cases) {
        // The cases have no names, so a failure tells the index in the table.
        SCOPED_TRACE(&c - cases);
        List(6);
        Advance(1000); // no double click
        // The change comes in the middle of the drag. A heading is moved first, so that its target
        // is already chosen; an edge is only held, so that the size is worked out after the
        // change.
        const bool isMoved = c.to == behindThird;
        Hold(c.part, c.from.x, c.from.y);
        if (isMoved)
            MoveTo(c.part, c.to.x, c.to.y);
        c.change();
        if (!isMoved)
            MoveTo(c.part, c.to.x, c.to.y);
        LetGo();
        EXPECT_EQ(c.look(width), c.expected);
    }
}
