// The current cell and the view of the extended grid move by keys, mouse, wheel and bars, and everybody hears of it.
#include "tests/sheet/SheetFixture.h"

TEST_F(SheetTest, KeysMoveTheCurrentCellAndTheViewFollows)
{
    // The steps run on from each other: each starts from the cell and view that the last one left,
    // so a new step changes what is expected after it. Ten columns and a hundred rows are there,
    // of which six and ten fit in the view. It moves no further than the cell needs: page down
    // leads from row 1 to 11, and rows 2 to 11 then fill the view, so it starts at 2. End leads to
    // column 9, shown with columns 4 to 9. The page back from 99 to 89 ends one row above the
    // view, so that goes from 90 to 89.
    const struct
    {
        int held, key;
        const char *cell, *view;
    } steps[] = {{0, VK_RIGHT, "1,0", "0,0"},  {0, VK_DOWN, "1,1", "0,0"},           {0, VK_NEXT, "1,11", "0,2"},
                 {0, VK_END, "9,11", "4,2"},   {VK_CONTROL, VK_END, "9,99", "4,90"}, {0, VK_PRIOR, "9,89", "4,89"},
                 {0, VK_HOME, "0,89", "0,89"}, {VK_CONTROL, VK_HOME, "0,0", "0,0"},  {0, VK_UP, "0,0", "0,0"},
                 {0, VK_LEFT, "0,0", "0,0"}};
    for (const auto& step : steps) {
        // A held key of 0 means that the key is pressed alone.
        step.held ? Press(step.held, step.key) : Press(step.key);
        EXPECT_EQ(sheet.Current(), step.cell) << step.key;
        EXPECT_EQ(TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow()), step.view) << step.key;
    }
}

// A result of 0 says that the move took place and 2 that the host refused it. A refused move
// leaves no notes.
TEST_F(SheetTest, AMoveIsToldInItsOrderAndMayBeRefused)
{
    sheet.notesMoves = true;
    EXPECT_EQ(sheet.GotoCell(8, 20), 0);
    // The notes on the cell come before those on the view. Six columns up to 8 begin at 3 and ten
    // rows up to 20 begin at 11, which gives the new left and top.
    EXPECT_EQ(sheet.Take(), "col 0 to 8\nrow 0 to 20\ncell 0,0 to 8,20\nleft 0 to 3\ntop 0 to 11");
    // A question that begins with this word is refused, as find gives 0 for it. The next function
    // replaces this one, so moves are allowed again from there on.
    sheet.allows = [&](const std::string& asked) { return asked.find("move") != 0; };
    EXPECT_EQ(sheet.GotoRow(3), 2);
    sheet.allows = [&](const std::string& asked) { return asked.find("view") != 0; };
    EXPECT_EQ(sheet.SetTopRow(0), 2);
    EXPECT_EQ(sheet.GotoRow(21), 2); // behind the last row in view
    // The view shows rows 11 to 20. Row 19 can be reached without scrolling, so it does not matter
    // that the view may not move.
    EXPECT_EQ(sheet.GotoRow(19), 0);
    // Only changes are told: the column and the view stayed, and the refused moves since the last
    // Take have added nothing.
    EXPECT_EQ(sheet.Take(), "row 20 to 19\ncell 8,20 to 8,19");
}

TEST_F(SheetTest, WhatTheHostRefusesNeitherMovesACellNorTheView)
{
    sheet.GotoCell(8, 20);
    const std::string view = TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow());
    // From 8,20 the view shows columns 3 to 8 and rows 11 to 20. Each target lies outside it, so
    // each move needs the cell and the view to be allowed; a target already in view would succeed
    // when only the view is refused. The entries with keys supply the 2 themselves and are judged
    // by the cell and the view.
    const std::function<int()> moves[] = {[&] { return sheet.GotoRow(50); },
                                          [&] { return sheet.GotoCol(9); },
                                          [&] { return sheet.GotoCell(9, 50); },
                                          [&] { return sheet.MoveCurrentRow(PageBack); },
                                          [&] { return sheet.MoveCurrentCol(ToFirst); },
                                          [&] { return Press(VK_PRIOR), Press(VK_HOME), 2; },
                                          [&] { return Press(VK_CONTROL, VK_END), 2; }};
    for (const char* refused : {"move", "view"}) {
        sheet.allows = [=](const std::string& asked) { return asked.find(refused) != 0; };
        for (const auto& move : moves) {
            EXPECT_EQ(move(), 2) << refused;
            EXPECT_EQ(sheet.Current(), "8,20") << refused;
            EXPECT_EQ(TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow()), view) << refused;
        }
    }
    // The function set last in the loop, which refuses the view, is still in force here.
    EXPECT_EQ(sheet.SetTopRow(0), 2);
    EXPECT_EQ(sheet.SetLeftCol(0), 2);
}

TEST_F(SheetTest, KeysEnterAJoinAtItsStartAndLeaveItBehindItsEnd)
{
    // The join covers columns 3 to 5 and rows 0 to 1 and counts as one cell, named by its upper
    // left one. From 3,0 the next cell to the right is therefore in column 6 and the next one
    // below in row 2, and a click on 4,1 means 3,0.
    sheet.JoinCells(3, 0, 5, 1);
    sheet.GotoCell(2, 0);
    Press(VK_RIGHT);
    EXPECT_EQ(sheet.Current(), "3,0");
    Press(VK_RIGHT);
    EXPECT_EQ(sheet.Current(), "6,0");
    Press(VK_LEFT);
    EXPECT_EQ(sheet.Current(), "3,0");
    Press(VK_DOWN);
    EXPECT_EQ(sheet.Current(), "3,2");
    ClickCell(4, 1);
    EXPECT_EQ(sheet.Current(), "3,0");
}

TEST_F(SheetTest, EveryKeyLeadsToTheStartOfATitle)
{
    // The title fills the first two rows over all ten columns. A target inside it, such as row 0
    // of column 4, turns into its start, so the former column is given up: the page down at the
    // end goes on in column 0, ten rows from row 0.
    sheet.JoinCells(0, 0, 9, 1);
    sheet.GotoCell(4, 8);
    Press(VK_PRIOR);
    EXPECT_EQ(sheet.Current(), "0,0");
    sheet.GotoCell(4, 80);
    Press(VK_CONTROL, VK_HOME);
    EXPECT_EQ(sheet.Current(), "0,0");
    for (const int key : {VK_END, VK_RIGHT, VK_UP}) { // nothing lies there
        Press(key);
        EXPECT_EQ(sheet.Current(), "0,0") << key;
    }
    Press(VK_NEXT);
    EXPECT_EQ(sheet.Current(), "0,10");
}

TEST_F(SheetTest, LockedColumnsAndRowsStayWhileTheOthersScroll)
{
    sheet.LockColumns(2);
    sheet.LockRows(1);
    sheet.AdjustComponentSizes();
    sheet.GotoCell(9, 99);
    int col = -1;
    long row = -1;
    // The rest has been scrolled to the last cell, yet the corner still shows the first one.
    EXPECT_EQ(sheet.GetCellFromPoint(10, 10, &col, &row), 0);
    EXPECT_EQ(TestSheet::At(col, row), "0,0");
    // Two locked columns of 50 pixels and one locked row of 20 end just before this point, so it
    // meets the first cell that scrolls.
    EXPECT_EQ(sheet.GetCellFromPoint(101, 21, &col, &row), 0);
    EXPECT_EQ(TestSheet::At(col, row), TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow()));
    Press(VK_CONTROL, VK_HOME);
    EXPECT_EQ(sheet.GetCurrentRow(), 0);
    sheet.SetNumberCols(2); // at most one fewer than there are
    EXPECT_EQ(sheet.Sheet().m_numLockCols, 1);
}

TEST_F(SheetTest, TheWheelAndTheBarMoveTheViewAlone)
{
    // One notch of the wheel moves three rows, a click on the bar's arrow one, and a click on the
    // shaft above that arrow a page of ten. The current cell stays behind, unlike with keys.
    Wheel(sheet.CellArea(), 50, 50, -1);
    EXPECT_EQ(sheet.GetTopRow(), 3);
    EXPECT_EQ(sheet.Current(), "0,0");
    CRect bar;
    sheet.VScroll().GetClientRect(bar);
    Click(sheet.VScroll(), bar.right / 2, bar.bottom - 5);
    EXPECT_EQ(sheet.GetTopRow(), 4);
    Click(sheet.VScroll(), bar.right / 2, bar.bottom - 30);
    EXPECT_EQ(sheet.GetTopRow(), 14);

    sheet.SetVScrollMode(2); // the thumb only says which way
    // Position 2 does not mean row 2 in this mode. It turns a page on, from row 14 to 24.
    sheet.SendMessage(WM_VSCROLL, MAKELONG(SB_THUMBPOSITION, 2), 0);
    EXPECT_EQ(sheet.GetTopRow(), 24);
    sheet.SetVScrollMode(0);
    sheet.SetNumberRows(5000); // a thousand positions for 4,990
    // Half of the positions give half of the way: 500 * 4990 / 1000 = 2495. A position taken for a
    // row would give 500.
    sheet.SendMessage(WM_VSCROLL, MAKELONG(SB_THUMBPOSITION, 500), 0);
    EXPECT_EQ(sheet.GetTopRow(), 2495);
}

TEST_F(SheetTest, HiddenRowsTakeNothingOfAPageOrATurnOfTheWheel)
{
    // Rows 5 to 44 are hidden. A page is ten rows that show: 0 to 4 and 45 to 49 make one, so the
    // next begins at 50. The three rows of a wheel's notch from row 3 are 4, 45 and 46, and the
    // way back has to pass the same ones.
    for (long row = 5; row < 45; ++row)
        sheet.SetRowHeight(row, 0);
    Press(VK_NEXT);
    EXPECT_EQ(sheet.Current(), "0,50");
    Press(VK_PRIOR);
    EXPECT_EQ(sheet.Current(), "0,0");
    sheet.MoveTopRow(PageOn);
    EXPECT_EQ(sheet.GetTopRow(), 50);
    sheet.MoveTopRow(PageBack);
    EXPECT_EQ(sheet.GetTopRow(), 0);
    sheet.SetTopRow(3);
    Wheel(sheet.CellArea(), 50, 50, -1);
    EXPECT_EQ(sheet.GetTopRow(), 46);
    Wheel(sheet.CellArea(), 50, 50, 1);
    EXPECT_EQ(sheet.GetTopRow(), 3);
}

TEST_F(SheetTest, WhatWasScrolledAwayComesBackByKeysAndTheHostMovesOn)
{
    sheet.SetMultiSelectMode(1);
    const auto view = [&] { return TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow()); };
    Wheel(sheet.CellArea(), 50, 50, -3);
    // The wheel has left the current cell 0,0 above the view. Going to another cell has to work
    // from there too.
    EXPECT_EQ(sheet.GotoCell(1, 12), 0);
    EXPECT_EQ(sheet.Current(), "1,12");
    sheet.SendMessage(WM_VSCROLL, SB_PAGEDOWN, 0);
    sheet.GotoCell(0, 0);
    EXPECT_EQ(sheet.Current(), "0,0");

    const struct
    {
        int held, key;
        const char* view;
    } keys[] = {{VK_CONTROL, VK_HOME, "0,0"}, {0, VK_UP, "0,0"}, {0, VK_LEFT, "0,0"}, {0, VK_DOWN, "0,1"}};
    // Each round first scrolls the current cell 0,0 away. The first three keys cannot move it any
    // further and still have to bring it back into view. Down goes on to 0,1, which becomes the
    // top row because the view comes from below it.
    for (const auto& k : keys) {
        sheet.SetTopRow(40);
        sheet.SetLeftCol(3);
        k.held ? Press(k.held, k.key) : Press(k.key);
        EXPECT_EQ(view(), k.view) << k.key;
    }
    int blocks = 0, unused;
    long row;
    // A result other than 0 ends the enumeration. Both corners go into the same variables, since
    // only the number of blocks matters.
    for (int end = sheet.EnumFirstBlock(&unused, &row, &unused, &row); !end;
         end = sheet.EnumNextBlock(&unused, &row, &unused, &row))
        ++blocks;
    EXPECT_EQ(blocks, 1); // showing a cell selects nothing more

    // Since the last key 0,1 is already current, so the call below changes no cell and does not
    // scroll. Column 0 is at the left because that key brought it back.
    sheet.SetTopRow(40);
    sheet.GotoCell(0, 1); // the host leaves the view alone
    EXPECT_EQ(view(), "0,40");
}

TEST_F(SheetTest, AWindowMadeAnewScrollsAsTheOneBefore)
{
    sheet.DestroyWindow();
    sheet.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 340 + bar, 220 + bar), &host, 1);
    Pump();
    // This hides the bar that gave the size above, so the grid has to be created before this line.
    CRect bar;
    sheet.VScroll().GetClientRect(bar);
    Click(sheet.VScroll(), bar.right / 2, bar.bottom - 5);
    EXPECT_EQ(sheet.GetTopRow(), 1);
}

TEST_F(SheetTest, DraggingSelectsAndGoesOnBeyondTheEdge)
{
    sheet.SetMultiSelectMode(1);
    const CPoint from = Middle(1, 2), to = Middle(3, 5);
    Drag(sheet.CellArea(), from, to);
    int left, right;
    long top, bottom;
    // Tells the first block alone, which is enough while there is one.
    const auto selected = [&] {
        sheet.EnumFirstBlock(&left, &top, &right, &bottom);
        return TestSheet::At(left, top) + " to " + TestSheet::At(right, bottom);
    };
    EXPECT_EQ(selected(), "1,2 to 3,5");
    // The cell where the drag began is current, not the one where it ended.
    EXPECT_EQ(sheet.Current(), "1,2");

    Advance(1000); // no double click
    Click(sheet.CellArea(), from.x, from.y);
    EXPECT_EQ(selected(), "1,2 to 1,2");
    Advance(1000);
    Hold(sheet.CellArea(), from.x, from.y);
    // Ten rows of 20 pixels end at 200, so the pointer is now below the cells with the button
    // still held, and time alone goes on scrolling.
    MoveTo(sheet.CellArea(), from.x, 230);
    const long once = sheet.GetTopRow();
    Advance(1000); // some thirty steps
    // From 16 to 39 rows will do, so the test does not depend on the exact rate of the timer.
    EXPECT_GT(sheet.GetTopRow(), once + 15);
    EXPECT_LT(sheet.GetTopRow(), once + 40);
    // Scrolling has to end when the capture is lost, even though the button has not been let go;
    // otherwise the view would run on by itself.
    ReleaseCapture(); // somebody else takes the mouse
    const long stopped = sheet.GetTopRow();
    Advance(1000);
    EXPECT_EQ(sheet.GetTopRow(), stopped);
    LetGo();

    sheet.GotoCell(0, 0);
    Press(VK_SHIFT, VK_DOWN);
    Press(VK_SHIFT, VK_RIGHT);
    EXPECT_EQ(selected(), "0,0 to 1,1");
}

TEST_F(SheetTest, ADragBackOverLockedCellsGoesOnWhileThePointerRests)
{
    sheet.SetMultiSelectMode(1);
    sheet.LockColumns(1);
    sheet.LockRows(1);
    sheet.GotoCell(9, 60);
    // Measured after the scrolling, since the place of a cell depends on the view.
    const CPoint from = Middle(9, 60);
    Hold(sheet.CellArea(), from.x, from.y);
    // This point is in the locked cell 0,0 and not beyond an edge. The view has to scroll back all
    // the same while the pointer rests there, or the cells hidden behind the locked ones could not
    // be reached by a drag.
    MoveTo(sheet.CellArea(), 10, 10);
    Advance(4000);
    LetGo();
    int left, right;
    long top, bottom;
    sheet.EnumFirstBlock(&left, &top, &right, &bottom);
    // The block is told from its upper left to its lower right cell, although it was dragged the
    // other way.
    EXPECT_EQ(TestSheet::At(left, top) + " to " + TestSheet::At(right, bottom), "0,0 to 9,60");
}

TEST_F(SheetTest, ADragGoesFasterTheFurtherItIsBeyondTheEdge)
{
    sheet.SetMultiSelectMode(1);
    // A step of 7 from column 5 leads to column 12, which the usual ten columns do not have.
    sheet.SetNumberCols(100);
    sheet.SetBallisticMode(2);
    const int width = sheet.Sheet().m_gridWidth;
    // The expected steps are one plus the pixels beyond the edge over 50, squared and cut to a
    // whole number: 10 gives 1.2 squared, 1.44, so 1, and 90 gives 2.8 squared, 7.84, so 7. The
    // view goes back to column 0 before Middle measures, which makes column 5 the last one in
    // view.
    const auto firstStep = [&](int beyond) { // in columns
        sheet.SetLeftCol(0);
        const CPoint from = Middle(5, 3);
        Advance(1000);
        Hold(sheet.CellArea(), from.x, from.y);
        MoveTo(sheet.CellArea(), width + beyond, from.y);
        // Read before any time passes, so that further steps of the timer do not count.
        const int reached = sheet.Sheet().m_targetCol;
        LetGo();
        return reached - 5;
    };
    EXPECT_EQ(firstStep(10), 1);
    EXPECT_EQ(firstStep(25), 2); // (1 + 1/2) squared
    EXPECT_EQ(firstStep(90), 7);
}

// The keys go on from a selection's last cell, although its first one is current.
TEST_F(SheetTest, AfterCopyingASelectionGrowsFromTheCurrentCell)
{
    sheet.SetMultiSelectMode(1);
    ClickCell(1, 1);
    // Copying must not lose the cell from which Shift extends: 1,1 has to be part of both
    // selections below.
    sheet.CopySelected();
    Press(VK_SHIFT, VK_DOWN);
    EXPECT_TRUE(sheet.IsSelected(1, 1));
    EXPECT_TRUE(sheet.IsSelected(1, 2));
    sheet.CopySelected();
    // Shift has to be down while the click is handled and up again for whatever follows.
    HoldKey(VK_SHIFT);
    ClickCell(2, 3);
    LetKeyGo(VK_SHIFT);
    EXPECT_TRUE(sheet.IsSelected(1, 1));
    EXPECT_TRUE(sheet.IsSelected(2, 3));
}

TEST_F(SheetTest, AMoveToASelectionsLastCellMakesItCurrent)
{
    const auto select = [&] { sheet.SelectRange(2, 5, 3, 6); };
    const auto selectByClick = [&] {
        ClickCell(3, 5);
        HoldKey(VK_SHIFT);
        ClickCell(3, 6);
        LetKeyGo(VK_SHIFT);
    };
    // Each selection ends at 3,6. Going there has to drop the rest of it, although that cell is
    // selected already. The row and column cases name one coordinate and take the other from the
    // selection's last cell. Down starts from the clicked cell 3,5 and so arrives at 3,6 as well.
    const struct
    {
        const char* by;
        std::function<void()> select, move;
    } cases[] = {
        {"cell", select, [&] { sheet.GotoCell(3, 6); }},
        {"row", select, [&] { sheet.GotoRow(6); }},
        {"column", select, [&] { sheet.GotoCol(3); }},
        {"click", select, [&] { ClickCell(3, 6); }},
        {"edit", select, [&] { sheet.StartEdit(3, 6, 0), sheet.EditCancel(); }},
        {"cell that was clicked", selectByClick, [&] { sheet.GotoCell(3, 6); }},
        {"key", selectByClick, [] { Press(VK_DOWN); }},
    };
    sheet.SetMultiSelectMode(1);
    for (const auto& each : cases) {
        // Each case starts with a current cell outside the selection.
        sheet.GotoCell(0, 2);
        each.select();
        each.move();
        EXPECT_EQ(sheet.Current(), "3,6") << each.by;
        EXPECT_FALSE(sheet.IsSelected(3, 5)) << each.by;
    }
    // Scrolling is no move, so here the current cell and the whole block have to remain.
    selectByClick();
    sheet.SetTopRow(3); // the view alone
    EXPECT_EQ(sheet.Current(), "3,5");
    EXPECT_TRUE(sheet.IsSelected(3, 6));
}

TEST_F(SheetTest, TheSelectionIsToldOnceAndEndsWithItsCells)
{
    struct Told : TestSheet
    {
        void OnSelectionChanged(int, long, int, long, int) override { ++count; }
        int count = 0;
    } grid;
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
    grid.SetNumberCols(3);
    grid.SetNumberRows(20);
    grid.SetMultiSelectMode(1);
    Click(grid.CellArea(), 10, 30);
    const int once = grid.count;
    Advance(1000);
    // The cell is selected already, so nothing has changed and nothing may be told.
    Click(grid.CellArea(), 10, 30);
    EXPECT_EQ(grid.count, once);

    grid.ClearSelections();
    grid.SelectRange(0, 2, 1, 4);
    grid.SelectRange(0, 5, 0, 9);
    // Rows 0 to 2 are left. The first block, rows 2 to 4, shrinks to row 2, and the second one,
    // rows 5 to 9, goes altogether.
    grid.SetNumberRows(3);
    std::string selected;
    int col;
    long row;
    for (int end = grid.EnumFirstSelected(&col, &row); !end; end = grid.EnumNextSelected(&col, &row))
        selected += TestSheet::At(col, row) + " ";
    EXPECT_EQ(selected, "0,2 1,2 ");
}

TEST_F(SheetTest, TheCurrentCellStaysInsideWhenTheGridShrinks)
{
    sheet.SetMultiSelectMode(1);
    sheet.GotoCell(8, 90);
    sheet.SetNumberRows(50);
    sheet.SetNumberCols(7);
    // Each index is cut to the last one there is: column 8 to 6 of seven columns, row 90 to 49 of
    // fifty rows.
    EXPECT_EQ(sheet.Current(), "6,49");
    Wheel(sheet.CellArea(), 50, 50, 3);
    // With fifty rows and ten in view, 40 is the furthest top row. Being below it shows that the
    // wheel has moved the view, and the current cell must not follow.
    EXPECT_LT(sheet.GetTopRow(), 40);
    EXPECT_EQ(sheet.Current(), "6,49");
}

TEST_F(SheetTest, TheHostMayAddRowsWhereTheyEnd)
{
    struct Growing : TestSheet
    {
        // The limit ends the growth: 3 rows become 13, then 23, then 33, and from 30 on nothing is
        // added.
        void OnHitBottom(long rows, long, long) override
        {
            if (rows < 30)
                SetNumberRows(rows + 10);
        }
    } grid;
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
    grid.SetNumberCols(2);
    grid.SetNumberRows(3);
    Pump();
    EXPECT_EQ(grid.GetNumberRows(), 13); // as many as fill the view
    grid.SetFocus();
    grid.GotoRow(12);
    // Row 12 is the last of 13. The new rows have to be there before the key completes its move,
    // so that the same press reaches row 13.
    Press(VK_DOWN);
    EXPECT_EQ(grid.GetNumberRows(), 23);
    EXPECT_EQ(grid.GetCurrentRow(), 13);
}
