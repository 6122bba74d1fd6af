// What the extended grid paints: the same whatever has led there, and no more than needed.
#include "testing/Repaint.h"
#include "tests/sheet/SheetFixture.h"

#include <random>

TEST_F(SheetTest, NothingStaleIsLeftByAnyOrderOfSteps)
{
    const auto cells = [&] { return &sheet.CellArea(); };
    // The seed decides the whole run, so a failure can be repeated with the same one.
    std::mt19937 random(27 + Seed());
    // Some steps add the result to a key code: VK_LEFT and the three codes after it are the
    // arrows, and VK_PRIOR is followed by VK_NEXT, so those counts must not grow. Columns and rows
    // are picked without regard to the present size, so a step may also name a cell that is gone.
    const auto any = [&](int count) { return static_cast<int>(random() % count); };
    // clang-format off
    const std::vector<std::pair<const char*, std::function<void()>>> steps = {
        {"a live value", [&] { sheet.QuickSetText(any(10), any(20), "new"), sheet.RedrawAll(); }},
        {"a live cell",
         [&] {
             // Two of the five are empty, so cells are often cleared again and a long text beside
             // them can run on.
             constexpr const char* kTexts[] = {"", "", "a text that runs on and on", "12345678901", "12,345,678,901,234.00"};
             // Kept in variables because the cell that is redrawn has to be the one that was
             // changed.
             const int col = any(10), row = any(20);
             sheet.QuickSetText(col, row, kTexts[any(5)]);
             sheet.RedrawCell(col, row);
         }},
        {"a key", [&] { Press(VK_LEFT + any(4)); }},
        {"a page", [&] { Press(VK_PRIOR + any(2)); }},
        {"the wheel", [&] { Wheel(cells(), 50, 50, any(5) - 2); }},
        {"a click", [&] { Click(cells(), any(300), any(200)); }},
        {"a selection", [&] { Drag(cells(), {any(300), any(200)}, {any(300), any(200)}); }},
        {"a column", [&] { sheet.MoveLeftCol(any(2)); }},
        {"highlighted rows", [&] { sheet.SetHighlightRow(any(2), any(2)); }},
        {"locked cells", [&] { sheet.LockColumns(any(3)), sheet.LockRows(any(3)); }},
        {"a join", [&] { sheet.JoinCells(any(3), any(4), 3 + any(3), 5); }},
        {"a selection by the host", [&] { sheet.SelectRange(any(8), any(12), any(8), any(12)); }},
        {"nothing selected", [&] { any(2) ? sheet.ClearSelections() : sheet.HideCurrentCell(); }},
        {"another look", [&] { sheet.SetCurrentCellMode(any(4)), sheet.EnableExcelBorders(any(2)); }},
        {"a row more", [&] { sheet.InsertRow(any(20)); }},
        {"a row less", [&] { sheet.DeleteRow(any(20)); }},
        {"a picture in between", [&] { sheet.SetDoubleBufferMode(any(2)); }},
        {"another focus", [&] { any(2) ? host.SetFocus() : sheet.SetFocus(); }},
        {"more or fewer columns", [&] { sheet.SetNumberCols(3 + any(10)); }},
        {"a column in between", [&] { any(2) ? sheet.InsertCol(any(8)) : sheet.DeleteCol(any(8)); }},
        {"a column hidden or shown", [&] { sheet.SetColWidth(any(8), any(2) * 50); }},
        {"a row hidden or shown", [&] { sheet.SetRowHeight(any(12), any(2) * 20); }},
        {"another order", [&] { sheet.SortBy(any(5), any(2) * 2); }},
        {"more or fewer rows", [&] { sheet.SetNumberRows(3 + any(60)); }},
        {"a column of another width", [&] { Drag(sheet.TopHeading(), {49, 10}, {30 + any(60), 10}); }},
        {"a row of another height", [&] { Drag(sheet.SideHeading(), {10, 19}, {10, 10 + any(30)}); }},
        {"a heading dragged away", [&] { Drag(sheet.TopHeading(), {20 + any(250), 10}, {any(300), 10}); }},
        {"an edit", [&] { sheet.StartEdit(any(10), any(20), 'x'), Press(any(2) ? VK_RETURN : VK_ESCAPE); }},
        {"the editor", [&] { sheet.StartEdit(any(10), any(20), 'x'); }},
        {"another sheet", [&] { sheet.SetSheetNumber(any(2)); }},
    };
    // clang-format on
    sheet.SetMultiSelectMode(1);
    // Without this, dragging a heading would not move its column.
    sheet.EnableColSwapping(TRUE);
    // Has to be in place before there is a second sheet, which gets its columns and rows from it.
    sheet.sheetSetup = [&](int) { sheet.SetNumberCols(4), sheet.SetNumberRows(20); };
    sheet.SetNumberSheets(2);
    // Texts run on over their neighbours only when they are at the left, so every other column
    // gets that alignment.
    for (int col = 0; col < 10; col += 2)
        for (long row = 0; row < 20; ++row)
            sheet.QuickSetAlignment(col, row, ugaLeft);
    for (int round = 0; round < 400; ++round) {
        // The number of steps enters the choice, so adding or removing one gives other sequences
        // for the same seed.
        const auto& [name, step] = steps[random() % steps.size()];
        step();
        // The check follows each single step, since a later repaint could cover what an earlier
        // one left behind.
        ExpectNothingStale(sheet, std::string(name) + " in round " + std::to_string(round));
        // A fatal failure inside a helper ends only that helper, so the loop has to stop by
        // itself.
        if (HasFatalFailure())
            return;
    }
}

TEST_F(SheetTest, CellsFollowAnEdgeWhileItIsDragged)
{
    // With rows of 20 and columns of 50 pixels, 39 and 99 are the far edges of the second row and
    // the second column. Each step moves the edge by 7 or 9 pixels.
    for (const auto& [heading, from, by] : {std::tuple<Target, CPoint, CPoint> {sheet.SideHeading(), {10, 39}, {0, 7}},
                                            {sheet.TopHeading(), {99, 10}, {9, 0}}}) {
        MoveTo(heading, from.x, from.y);
        Hold(heading, from.x, from.y);
        for (int step = 1; step <= 3; ++step) {
            MoveTo(heading, from.x + step * by.x, from.y + step * by.y);
            // The button is still held, so the cells have to be right during the drag and not just
            // after it.
            ExpectNothingStale(sheet, "step " + std::to_string(step));
        }
        LetGo();
    }
}

TEST_F(SheetTest, JoinedCellsAreRedrawnWithoutTheirFirst)
{
    sheet.JoinCells(1, 2, 2, 5);
    // The join's first cell, in row 2, is now above the view while rows 3 to 5 of it still show.
    // Redrawing the first cell has to repaint that rest.
    sheet.SetTopRow(3);
    sheet.QuickSetBackColor(1, 2, RGB(1, 2, 3));
    sheet.RedrawCell(1, 2);
    ExpectNothingStale(sheet, "a value that is partly scrolled off");
    sheet.SetTopRow(0);
    // Now the first row of the join is hidden instead of scrolled off, and the frame has to fit
    // the rows that remain.
    sheet.SetRowHeight(2, 0);
    sheet.RedrawAll();
    sheet.GotoCell(1, 2);
    ExpectNothingStale(sheet, "the frame around what is partly hidden");
}

TEST_F(SheetTest, ALongTextRunsOnOverEmptyCellsUntilTheNextText)
{
    for (int col = 1; col < 5; ++col)
        sheet.QuickSetText(col, 1, col == 4 ? "x" : "");
    // Thirty wide letters need more than the four columns before the x, so only that text can stop
    // them.
    sheet.QuickSetText(0, 1, "MMMMMMMMMMMMMMMMMMMMMMMMMMMMMM");
    sheet.RedrawAll();
    // Tells whether a long text crosses the cell. The outermost pixels are left out because of the
    // lines between cells, and the limit of 30 black pixels keeps the single x from counting.
    const auto ink = [&](int col) {
        CRect cell;
        sheet.GetCellRect(col, 1, cell);
        cell.DeflateRect(1, 1);
        return Count(sheet.CellArea(), cell, RGB(0, 0, 0)) > 30;
    };
    EXPECT_TRUE(ink(0));
    EXPECT_TRUE(ink(1));
    EXPECT_TRUE(ink(3));
    EXPECT_FALSE(ink(4));
    constexpr long kCheckBox = 2;
    sheet.QuickSetCellType(2, 1, kCheckBox); // it does not come out again behind one
    // Only this cell is redrawn, but the text has to vanish from column 3 as well, so the redraw
    // has to reach beyond the cell.
    sheet.RedrawCell(2, 1);
    EXPECT_TRUE(ink(1));
    EXPECT_FALSE(ink(3));
    sheet.QuickSetCellType(2, 1, 0L);
    sheet.QuickSetAlignment(0, 1, ugaCenter); // only texts at the left do
    // Again one redrawn cell has to clear the columns over which its text used to run.
    sheet.RedrawCell(0, 1);
    EXPECT_FALSE(ink(1));
    EXPECT_FALSE(ink(3));
}

TEST_F(SheetTest, OnlyWhatChangedIsAskedFor)
{
    int asked = 0;
    // Each request for a cell counts, so the limits below measure how much a change makes the grid
    // read again.
    sheet.getCell = [&](int, long, CUGCell*) { ++asked; };
    sheet.RedrawCell(3, 3);
    EXPECT_LE(asked, 8); // the cell and the current one
    asked = 0;
    sheet.MoveTopRow(StepOn);
    EXPECT_LE(asked, 60); // of some 70 in view, with headings
    asked = 0;
    // One request for each new row is the most that is allowed, as none of them comes into view.
    for (int i = 0; i < 100; ++i)
        sheet.AppendRow(); // far below the view
    EXPECT_LE(asked, 100);

    // With all cells empty a text could run on to either side without meeting another, which is
    // the widest case for a redraw.
    sheet.Sheet().m_ownSource.EmptyCells();
    sheet.RedrawAll();
    asked = 0;
    sheet.QuickSetText(3, 3, "1");
    sheet.RedrawCell(3, 3);
    EXPECT_LE(asked, 12); // no further than its text might reach
}

TEST_F(SheetTest, NothingIsPaintedWhilePaintingIsOff)
{
    sheet.SetPaintMode(0);
    int asked = 0;
    sheet.getCell = [&](int col, long, CUGCell*) { asked += col >= 0; }; // the side heading paints
    sheet.QuickSetBackColor(1, 1, RGB(255, 0, 0));
    sheet.RedrawAll();
    // The window is still sent its paint message. It has to accept the area as done without
    // reading cells, or the message would come again and again; the update rectangle below shows
    // that nothing is pending.
    sheet.CellArea().Invalidate();
    Pump();
    EXPECT_EQ(asked, 0);
    EXPECT_FALSE(sheet.CellArea().GetUpdateRect(nullptr));
    // Turning painting on has to bring up the colour set meanwhile, without another call to
    // redraw.
    sheet.SetPaintMode(1);
    Pump();
    CRect cell;
    sheet.GetCellRect(1, 1, cell);
    // A point near the lower left corner, inside the cell's borders, shows the background.
    EXPECT_EQ(Pixel(sheet.CellArea(), cell.left + 2, cell.bottom - 3), Colour(RGB(255, 0, 0)));
}

TEST_F(SheetTest, ASpreadsheetsFrameLeavesNoTraces)
{
    struct Framed : TestSheet
    {
        // Replaces the usual frame around the current cell, which the checks below then follow
        // from cell to cell.
        void OnDrawFocusRect(CDC* dc, RECT* rect) override { DrawExcelFocusRect(dc, rect); }
    } grid;
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 400, 450), &host, 2);
    grid.SetNumberCols(8);
    grid.SetNumberRows(50);
    grid.SetMultiSelectMode(1);
    grid.SetFocus();
    Click(grid.CellArea(), 100, 50);
    // Each key comes first alone, which moves the frame, and then with Shift, which extends the
    // selection from there. Page keys also scroll the old frame away or along.
    for (const int key : {VK_DOWN, VK_RIGHT, VK_NEXT, VK_UP, VK_NEXT, VK_PRIOR}) {
        Press(key);
        ExpectNothingStale(grid, "key " + std::to_string(key));
        Press(VK_SHIFT, key);
        ExpectNothingStale(grid, "shift and key " + std::to_string(key));
    }
}
