// Several sheets in one extended grid, and how they go back to what they began with.
#include "tests/sheet/SheetFixture.h"

// Tries adding, removing and switching sheets, also from inside the grid's own notices, and then
// resetting, use without a window and the layout from right to left. Hooks set on the grid do the
// host's part, and results are read back through the sheet that is current. Most cases start from
// the ready grid of the fixture; those about resetting and the missing window build their own, as
// they depend on what happens before a window exists.
TEST_F(SheetTest, NewSheetsAreSetUpWhileTheyAreCurrent)
{
    sheet.sheetSetup = [&](int number) {
        sheet.SetNumberCols(number, FALSE);
        sheet.SetNumberRows(10 * number, FALSE);
    };
    EXPECT_EQ(sheet.SetNumberSheets(3), 0);
    // Sheet 0 is current again after the others were set up, and still has its ten columns.
    EXPECT_EQ(sheet.GetNumberCols(), 10);
    sheet.SetTabWidth(150);
    EXPECT_EQ(sheet.SetSheetNumber(2), 0);
    EXPECT_EQ(sheet.GetNumberRows(), 20);
    EXPECT_EQ(sheet.Sheet().m_tabWidth, 150);
    EXPECT_EQ(sheet.SetNumberSheets(2), 0); // the current one goes
    EXPECT_EQ(sheet.GetSheetNumber(), 1);
    EXPECT_EQ(sheet.GetNumberCols(), 1);
    EXPECT_EQ(sheet.Sheet().m_tabWidth, 150);
    // With two sheets left the highest number is 1, so 2 is refused and sheet 1 stays.
    EXPECT_EQ(sheet.SetSheetNumber(2), 1);
    EXPECT_EQ(sheet.SetNumberSheets(0), 1);
}

TEST_F(SheetTest, SheetsMayGoInAnyNotice)
{
    sheet.sheetSetup = [&](int) {
        sheet.SetNumberSheets(1); // the one being set up, too
        sheet.SetNumberRows(50);
    };
    sheet.SetNumberSheets(3);
    EXPECT_EQ(sheet.GetNumberSheets(), 1);
    EXPECT_EQ(sheet.GetNumberRows(), 50);

    sheet.sheetSetup = [&](int) { sheet.SetNumberCols(2), sheet.SetNumberRows(9); };
    sheet.SetNumberSheets(2);
    sheet.SetSheetNumber(1);
    // Removes the sheet on which the move is being asked about and still allows the move. GotoRow
    // has to come back from this with sheet 0 current.
    sheet.allows = [&](const std::string&) { return sheet.SetNumberSheets(1), 1; };
    sheet.GotoRow(5);
    EXPECT_EQ(sheet.GetSheetNumber(), 0);
}

TEST(SheetReset, CellsAndSizesGoBackToWhatTheyWere)
{
    // A frame window deletes itself when it is destroyed, so it is made with new and ended by
    // DestroyWindow. The inner block sees to it that the grid goes first.
    CFrameWnd* host = new CFrameWnd;
    host->Create(nullptr, "", WS_POPUP | WS_VISIBLE, CRect(0, 0, 300, 200));
    {
        TestSheet sheet;
        // Both this and setup have to be in place before CreateGrid: what setup leaves is the
        // state that ResetAll returns to.
        sheet.UseDefaultStateStorage(true);
        sheet.setup = [&] {
            sheet.SetNumberCols(3);
            sheet.SetNumberRows(4);
            sheet.QuickSetText(1, 1, "first");
            sheet.SetColWidth(1, 33);
        };
        sheet.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 300, 200), host, 1);
        sheet.QuickSetText(1, 1, "changed");
        sheet.QuickSetText(2, 3, "new"); // in the last row
        sheet.SetColWidth(1, 99);
        sheet.ResetAll(true);
        EXPECT_EQ(sheet.Text(1, 1), "first");
        EXPECT_EQ(sheet.Text(2, 3), "(none)");
        EXPECT_EQ(sheet.GetColWidth(1), 33);
    }
    host->DestroyWindow();
}

TEST(SheetWithoutWindow, TakesItsCellsAlready)
{
    CUGCtrl sheet;
    sheet.SetNumberCols(2);
    sheet.SetNumberRows(2);
    sheet.QuickSetText(1, 1, "x");
    sheet.InsertRow(0);
    // The row inserted at 0 pushed the text from row 1 to row 2, without any window.
    EXPECT_STREQ(sheet.QuickGetText(1, 2), "x");
}

TEST_F(SheetTest, TheWholeGridRunsFromRightToLeft)
{
    sheet.SetTabWidth(150);
    sheet.AdjustComponentSizes();
    EXPECT_EQ(sheet.SetGridLayout(1), 0);
    // The layout is already so, and the second call says 1.
    EXPECT_EQ(sheet.SetGridLayout(1), 1);
    CRect side, grid, arrows;
    sheet.Tabs().GetWindow(GW_CHILD)->GetWindowRect(arrows);
    sheet.SideHeading().GetWindowRect(side);
    sheet.GetWindowRect(grid);
    EXPECT_EQ(side.right, grid.right);
    EXPECT_EQ(arrows.right, grid.right);
    Pump();
    // Cells are mirrored too, yet the middle of a cell must still lead a click to that cell.
    ClickCell(2, 3);
    EXPECT_EQ(sheet.Current(), "2,3");
}
