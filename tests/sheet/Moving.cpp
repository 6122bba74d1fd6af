// The current cell and the view of the extended grid move by keys, mouse, wheel and bars, and everybody hears of it.
#include "tests/sheet/SheetFixture.h"

TEST_F(SheetTest, KeysMoveTheCurrentCellAndTheViewFollows)
{
    const struct
    {
        int held, key;
        const char *cell, *view;
    } steps[] = {{0, VK_RIGHT, "1,0", "0,0"},  {0, VK_DOWN, "1,1", "0,0"},           {0, VK_NEXT, "1,11", "0,2"},
                 {0, VK_END, "9,11", "4,2"},   {VK_CONTROL, VK_END, "9,99", "4,90"}, {0, VK_PRIOR, "9,89", "4,89"},
                 {0, VK_HOME, "0,89", "0,89"}, {VK_CONTROL, VK_HOME, "0,0", "0,0"},  {0, VK_UP, "0,0", "0,0"},
                 {0, VK_LEFT, "0,0", "0,0"}};
    for (const auto& step : steps) {
        step.held ? Press(step.held, step.key) : Press(step.key);
        EXPECT_EQ(sheet.Current(), step.cell) << step.key;
        EXPECT_EQ(TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow()), step.view) << step.key;
    }
}

TEST_F(SheetTest, AMoveIsToldInItsOrderAndMayBeRefused)
{
    sheet.notesMoves = true;
    EXPECT_EQ(sheet.GotoCell(8, 20), 0);
    EXPECT_EQ(sheet.Take(), "col 0 to 8\nrow 0 to 20\ncell 0,0 to 8,20\nleft 0 to 3\ntop 0 to 11");
    sheet.allows = [&](const std::string& asked) { return asked.find("move") != 0; };
    EXPECT_EQ(sheet.GotoRow(3), 2);
    sheet.allows = [&](const std::string& asked) { return asked.find("view") != 0; };
    EXPECT_EQ(sheet.SetTopRow(0), 2);
    EXPECT_EQ(sheet.GotoRow(21), 2); // behind the last row in view
    EXPECT_EQ(sheet.GotoRow(19), 0);
    EXPECT_EQ(sheet.Take(), "row 20 to 19\ncell 8,20 to 8,19");
}

TEST_F(SheetTest, KeysEnterAJoinAtItsStartAndLeaveItBehindItsEnd)
{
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

TEST_F(SheetTest, LockedColumnsAndRowsStayWhileTheOthersScroll)
{
    sheet.LockColumns(2);
    sheet.LockRows(1);
    sheet.AdjustComponentSizes();
    sheet.GotoCell(9, 99);
    int col = -1;
    long row = -1;
    EXPECT_EQ(sheet.GetCellFromPoint(10, 10, &col, &row), 0);
    EXPECT_EQ(TestSheet::At(col, row), "0,0");
    EXPECT_EQ(sheet.GetCellFromPoint(101, 21, &col, &row), 0);
    EXPECT_EQ(TestSheet::At(col, row), TestSheet::At(sheet.GetLeftCol(), sheet.GetTopRow()));
    Press(VK_CONTROL, VK_HOME);
    EXPECT_EQ(sheet.GetCurrentRow(), 0);
    sheet.SetNumberCols(2); // at most one fewer than there are
    EXPECT_EQ(sheet.Sheet().m_numLockCols, 1);
}

TEST_F(SheetTest, TheWheelAndTheBarMoveTheViewAlone)
{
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
    sheet.SendMessage(WM_VSCROLL, MAKELONG(SB_THUMBPOSITION, 2), 0);
    EXPECT_EQ(sheet.GetTopRow(), 24);
    sheet.SetVScrollMode(0);
    sheet.SetNumberRows(5000); // a thousand positions for 4,990
    sheet.SendMessage(WM_VSCROLL, MAKELONG(SB_THUMBPOSITION, 500), 0);
    EXPECT_EQ(sheet.GetTopRow(), 2495);
}

TEST_F(SheetTest, AWindowMadeAnewScrollsAsTheOneBefore)
{
    sheet.DestroyWindow();
    sheet.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 340 + bar, 220 + bar), &host, 1);
    Pump();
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
    const auto selected = [&] {
        sheet.EnumFirstBlock(&left, &top, &right, &bottom);
        return TestSheet::At(left, top) + " to " + TestSheet::At(right, bottom);
    };
    EXPECT_EQ(selected(), "1,2 to 3,5");
    EXPECT_EQ(sheet.Current(), "1,2");

    Advance(1000); // no double click
    Click(sheet.CellArea(), from.x, from.y);
    EXPECT_EQ(selected(), "1,2 to 1,2");
    Advance(1000);
    Hold(sheet.CellArea(), from.x, from.y);
    MoveTo(sheet.CellArea(), from.x, 230);
    const long once = sheet.GetTopRow();
    Advance(1000); // some thirty steps
    EXPECT_GT(sheet.GetTopRow(), once + 15);
    EXPECT_LT(sheet.GetTopRow(), once + 40);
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

TEST_F(SheetTest, TheCurrentCellStaysInsideWhenTheGridShrinks)
{
    sheet.SetMultiSelectMode(1);
    sheet.GotoCell(8, 90);
    sheet.SetNumberRows(50);
    sheet.SetNumberCols(7);
    EXPECT_EQ(sheet.Current(), "6,49");
    Wheel(sheet.CellArea(), 50, 50, 3);
    EXPECT_LT(sheet.GetTopRow(), 40);
    EXPECT_EQ(sheet.Current(), "6,49");
}

TEST_F(SheetTest, TheHostMayAddRowsWhereTheyEnd)
{
    struct Growing : TestSheet
    {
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
    Press(VK_DOWN);
    EXPECT_EQ(grid.GetNumberRows(), 23);
    EXPECT_EQ(grid.GetCurrentRow(), 13);
}
