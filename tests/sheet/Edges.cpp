// What surrounds the cells of the extended grid: headings that are dragged, tabs, the menu, tips; and its pages.
#include "tests/sheet/SheetFixture.h"

namespace {

// Its host ends it as it is asked for a cell for the so-manieth time.
struct EndingWhenAsked : TestSheet
{
    // Cell requests still to come before the grid deletes itself. Zero means never, so a test can
    // create and fill the grid first and set the count only for the step it examines.
    int left = 0;
    void OnGetCell(int, long, CUGCell*) override
    {
        // An unset count is not decremented. With left = 3, two requests bring it down to 1 and
        // the third deletes the grid. The object is gone when this returns, so nothing may follow
        // the delete, and the grid must come from new.
        if (left && --left == 0)
            delete this;
    }
};

}

TEST_F(SheetTest, EdgesOfHeadingsSizeColumnsRowsAndHeadings)
{
    CWnd& top = sheet.TopHeading();
    CWnd& side = sheet.SideHeading();
    // The columns start 50 wide, so x = 100 is the edge behind column 1, and 30 pixels to the
    // right make it 80.
    Drag(top, {100, 10}, {130, 10});
    EXPECT_EQ(sheet.GetColWidth(1), 80);
    // The pull is 79 pixels to the left on a column of 50. The width stops at 0 instead of turning
    // negative.
    Drag(top, {49, 10}, {-30, 10});
    EXPECT_EQ(sheet.GetColWidth(0), 0);
    Drag(side, {10, 40}, {10, 50});
    EXPECT_EQ(sheet.GetRowHeight(1), 30);
    // Row 19 is the heading's last line of pixels, so ten further down turn a height of 20 into
    // 30.
    Drag(top, {20, 19}, {20, 29});
    EXPECT_EQ(sheet.GetTH_Height(), 30);
    Drag(sheet.Corner(), {39, 5}, {60, 5});
    EXPECT_EQ(sheet.GetSH_Width(), 60);

    sheet.QuickSetText(2, 0, "a longer text");
    // The drags above have shifted column 2, so its right edge is asked for. Cells and top heading
    // share their x, which lets the cell's edge serve as a place in the heading.
    CRect col;
    sheet.GetCellRect(2, 0, col);
    // A double click on the edge fits the column to its text. How wide that is depends on the
    // font, so the test asks only for more than 60.
    DoubleClick(top, col.right, 10);
    EXPECT_GT(sheet.GetColWidth(2), 60);
    sheet.SetUserSizingMode(0);
    const int width = sheet.GetColWidth(2);
    // The double click has moved the edge, so a drag at the old place would miss it and prove
    // nothing about the sizing mode.
    sheet.GetCellRect(2, 0, col);
    Drag(top, {col.right, 10}, {col.right + 20, 10});
    EXPECT_EQ(sheet.GetColWidth(2), width);
}

TEST_F(SheetTest, RowsOfOneHeightShareTheWayToThePointer)
{
    sheet.SetUniformRowHeight(1);
    // Three rows of 20 end at y = 60. A drag to 75 gives each of them 75 / 3 = 25, whether it
    // began at 59, inside the third row, or at 61, inside the fourth.
    for (const int from : {59, 61}) { // on either side of the third row's edge
        // The first round leaves the rows at 25, which would put the third edge at 75, out of
        // reach of the second press.
        sheet.SetDefRowHeight(20);
        sheet.RedrawAll();
        Advance(1000); // no double click
        Drag(sheet.SideHeading(), {10, from}, {10, 75});
        EXPECT_EQ(sheet.GetRowHeight(0), 25) << from;
    }
}

TEST_F(SheetTest, AnEdgeThatMayNotBeSizedSizesNoOther)
{
    struct Refusing : TestSheet
    {
        int OnCanSizeCol(int col) override { return col != 1; }
    } grid;
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
    grid.SetDefColWidth(50);
    grid.SetNumberCols(3);
    Pump();
    // The pointer first rests on the edge of column 0, which may be sized. Should the grid still
    // hold on to that edge when the button goes down at 100, on the refused one, column 0 would
    // change; hence both widths are checked.
    MoveTo(grid.TopHeading(), 50, 5);
    Drag(grid.TopHeading(), {100, 5}, {130, 5});
    EXPECT_EQ(grid.GetColWidth(0), 50);
    EXPECT_EQ(grid.GetColWidth(1), 50);
}

TEST_F(SheetTest, AButtonLetGoWithoutAPressIsNoClick)
{
    // Each part notes its own name and updn, which is 1 for a press and 0 for a release.
    struct Clicked : TestSheet
    {
        void OnLClicked(int, long, int updn, RECT*, POINT*, int) override { Note("cell " + std::to_string(updn)); }
        void OnTH_LClicked(int, long, int updn, RECT*, POINT*, int) override { Note("top " + std::to_string(updn)); }
        void OnSH_LClicked(int, long, int updn, RECT*, POINT*, int) override { Note("side " + std::to_string(updn)); }
        void OnCB_LClicked(int updn, RECT*, POINT*, int) override { Note("corner " + std::to_string(updn)); }
    } grid;
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
    grid.SetNumberCols(3);
    grid.SetNumberRows(3);
    Pump();
    for (const auto& [part, name] : std::initializer_list<std::pair<Target, std::string>> {{grid.CellArea(), "cell"},
                                                                                           {grid.TopHeading(), "top"},
                                                                                           {grid.SideHeading(), "side"},
                                                                                           {grid.Corner(), "corner"}}) {
        // The press goes to the host at a point outside the grid, so the part under test sees only
        // the release and has to keep quiet about it.
        Hold(host, 600, 500);
        MoveTo(part, 10, 10);
        LetGo();
        EXPECT_EQ(grid.Take(), "");
        Click(part, 10, 10);
        EXPECT_EQ(grid.Take(), name + " 1\n" + name + " 0");
    }
    // A right click comes in between while the left button is down. Once the left one is let go,
    // no window may still hold the mouse, or later input would go astray.
    Hold(grid.CellArea(), 10, 10);
    RightClick(grid.CellArea(), 10, 10);
    LetGo();
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(SheetTest, AHeadingIsDraggedToAnotherPlace)
{
    sheet.EnableColSwapping(1);
    // With columns 50 wide, x = 25 lies in column 0 and x = 140 in column 2. The texts still name
    // the old places, so the order 1, 2, 0 shows that whole columns have moved.
    Drag(sheet.TopHeading(), {25, 10}, {140, 10}); // behind the third
    EXPECT_EQ(sheet.Text(0, 0) + " " + sheet.Text(1, 0) + " " + sheet.Text(2, 0), "1,0 2,0 0,0");
    // The next press is at the same point as the last one and would count as a double click if it
    // came at once.
    Advance(1000);
    Hold(sheet.TopHeading(), 25, 10);
    // Held beyond the right end, the pointer makes the view scroll as time passes, without a
    // further move.
    MoveTo(sheet.TopHeading(), 500, 10);
    Advance(1000);
    EXPECT_EQ(sheet.GetLeftCol(), 4); // the view has come to its end
    // Back over the headings, the pointer now stands on the last column. The one that is dragged
    // was first, with the text 1,0, and lands at index 9.
    MoveTo(sheet.TopHeading(), 280, 10);
    LetGo();
    EXPECT_EQ(sheet.Text(9, 0), "1,0");
}

TEST_F(SheetTest, TabsLeadToSheets)
{
    struct Tabbed : TestSheet
    {
        void OnTabSelected(int id) override { Note("tab " + std::to_string(id)); }
        int OnMenuStart(int col, long row, int section) override
        {
            // The comma notes the call and then answers 1, which lets the menu open.
            return Note("menu " + At(col, row) + " of " + std::to_string(section)), 1;
        }
        void OnMenuCommand(int col, long row, int section, int item) override
        {
            Note("item " + std::to_string(item) + " at " + At(col, row));
        }
    } grid;
    grid.setup = [&] {
        grid.SetNumberCols(10);
        grid.SetNumberRows(30);
        grid.SetTabWidth(150);
        for (int id : {7, 8, 9})
            grid.AddTab("tab", id);
    };
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
    Pump();
    // The tabs begin behind two scroll arrows of the system's width, and each tab here is 28 wide.
    // One and a half tabs further on is the middle of the second, whose id is 8.
    const int first = 2 * GetSystemMetrics(SM_CXHSCROLL), width = 28;
    Click(grid.Tabs(), first + width + width / 2, 5);
    EXPECT_EQ(grid.Take(), "tab 8");
    EXPECT_EQ(grid.GetCurrentTab(), 1);
    // Ids stay while indexes shift: a tab put in front moves the current one from 1 to 2. When the
    // current tab itself is deleted, index 0 becomes current.
    grid.InsertTab(0, "new", 6);
    EXPECT_EQ(grid.GetCurrentTab(), 2);
    grid.DeleteTab(8);
    EXPECT_EQ(grid.GetCurrentTab(), 0);
    // SetCurrentTab takes an id, not an index. It returns 1 for the deleted id 8 and 0 for 9. Only
    // the successful call is noted; the insertion, the deletion and the failed call leave no note.
    EXPECT_EQ(grid.SetCurrentTab(8), 1);
    EXPECT_EQ(grid.SetCurrentTab(9), 0);
    EXPECT_EQ(grid.Take(), "tab 9");
    // The width follows the pointer's place and not the distance: 177, where 150 + 30 would be
    // 180.
    Drag(grid.Tabs(), {147, 5}, {177, 5});
    EXPECT_EQ(grid.Sheet().m_tabWidth, 177);

    // The right clicks below hit a point inside this block, and both notes name its first cell,
    // 1,1.
    grid.JoinCells(1, 1, 2, 2);
    grid.AddMenuItem(1000, "item");
    EXPECT_EQ(grid.Take(), "");
    // Items alone do not open a menu: until EnableMenu is called, OnMenuStart is not even asked.
    RightClick(grid.CellArea(), 170, 50);
    EXPECT_EQ(grid.Take(), "");
    grid.EnableMenu(1);
    // An open menu keeps RightClick from returning, so the keys are handed over beforehand and
    // pressed while it is up: down marks the item, return picks it.
    Meanwhile([] { Press(VK_DOWN); });
    Meanwhile([] { Press(VK_RETURN); });
    RightClick(grid.CellArea(), 170, 50);
    EXPECT_EQ(grid.Take(), "menu 1,1 of 1\nitem 1000 at 1,1");

    // The changes add up on one grid. A row put in front moves the clicked cell 3,4 to 3,5, a
    // column moves it to 4,4, and deleting its row leaves nothing to name but -1,-1.
    const std::pair<std::function<void()>, const char*> changes[] = {{[&] { grid.InsertRow(0); }, "3,5"},
                                                                     {[&] { grid.InsertCol(0); }, "4,4"},
                                                                     {[&] { grid.DeleteRow(4); }, "-1,-1"}};
    for (const auto& [change, at] : changes) { // while it is open
        // The binding is copied under its own name because C++17 does not let a lambda capture
        // structured bindings. The change precedes the key, so the item is picked in a grid that
        // already differs from the one clicked.
        Meanwhile([&, change = change] { change(), Press(VK_DOWN); });
        Meanwhile([] { Press(VK_RETURN); });
        CRect cell;
        // Inserted rows and columns alter the layout, so the place of 3,4 is asked for in each
        // round.
        grid.GetCellRect(3, 4, cell);
        RightClick(grid.CellArea(), cell.left + 5, cell.top + 5);
        EXPECT_EQ(grid.Take(), std::string("menu 3,4 of 1\nitem 1000 at ") + at);
    }
}

TEST_F(SheetTest, TipsAndHelpBelongToTheirCell)
{
    struct Helping : TestSheet
    {
        // The id packs section, column and row into decimal places, so one number tells which cell
        // was asked for.
        DWORD OnGetContextHelpID(int col, long row, int section) override { return section * 1000 + col * 100 + row; }
    } grid;
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
    grid.SetNumberCols(5);
    grid.SetNumberRows(50);
    grid.UseHints(1);
    Pump();
    // Looks for the tooltip among the top-level windows by its class. A missing window and a
    // hidden one both give an empty text.
    const auto tip = [] {
        char text[64] = "";
        const HWND window = ::FindWindow(TOOLTIPS_CLASS, nullptr);
        if (window && IsWindowVisible(window))
            ::GetWindowText(window, text, sizeof text);
        return std::string(text);
    };
    MoveTo(grid.CellArea(), 80, 25);
    MoveTo(grid.CellArea(), 81, 25);
    Advance(1000);
    EXPECT_EQ(tip(), "Col:1 Row:1");
    // No time is advanced here: the tip has to vanish with the move into another row, not after a
    // delay.
    MoveTo(grid.CellArea(), 81, 45);
    EXPECT_EQ(tip(), "");

    grid.SetFocus();
    grid.GotoCell(3, 4);
    Press(VK_F1);
    // F1 asks for the current cell and not the one under the pointer: section 1, column 3, row 4
    // give 1000 + 300 + 4.
    EXPECT_EQ(HelpShown(), std::vector<DWORD_PTR> {1304});

    grid.UseVScrollHints(1);
    CRect bar;
    grid.VScroll().GetClientRect(bar);
    // The upper arrow is SM_CYVSCROLL high. Five pixels below it the press takes hold of the
    // thumb, which is at the top as the grid has not been scrolled.
    Hold(grid.VScroll(), bar.right / 2, GetSystemMetrics(SM_CYVSCROLL) + 5);
    for (const int y : {40, 90}) {
        MoveTo(grid.VScroll(), bar.right / 2, y);
        CRect hint;
        grid.Hint().GetWindowRect(hint);
        // GetWindowRect gives screen coordinates; in those of the bar, the hint's middle can be
        // compared with the pointer's y. One pixel is allowed for halving its height.
        grid.VScroll().ScreenToClient(hint);
        EXPECT_TRUE(grid.Hint().IsWindowVisible());
        EXPECT_NEAR(hint.CenterPoint().y, y, 1);
    }
    LetGo();
    EXPECT_FALSE(grid.Hint().IsWindowVisible());
}

TEST_F(SheetTest, APageHoldsWhatFitsAndEachColumnOnce)
{
    CDC printer;
    printer.CreateDC(nullptr, "", nullptr, nullptr);
    // MFC's print framework would set this flag; this device context is made by hand.
    printer.m_bPrinting = TRUE;
    printer.StartDoc("sheet");
    sheet.SetNumberRows(10);
    // PrintPage answers 1 as long as PrintInit has laid out no pages; further down, 0 means that
    // the page was drawn.
    EXPECT_EQ(sheet.PrintPage(&printer, 1), 1);
    EXPECT_EQ(sheet.PrintInit(&printer, nullptr, 0, 0, 9, 9), 1);
    // Column 0 fills the first page, the broad column 1 the second although it exceeds the paper,
    // and columns 2 to 9 the third.
    sheet.SetColWidth(1, 5000);
    EXPECT_EQ(sheet.PrintInit(&printer, nullptr, 0, 0, 9, 9), 3); // it stands alone
    for (const int margin : {CUGPrint::LeftMargin, CUGPrint::RightMargin}) {
        // Such a margin leaves no room for cells, and PrintInit reports no pages. It is put back
        // to 25 afterwards so that the other margin is tested alone.
        sheet.PrintSetOption(margin, 1000);
        EXPECT_EQ(sheet.PrintInit(&printer, nullptr, 0, 0, 9, 9), 0);
        sheet.PrintSetOption(margin, 25);
    }
    sheet.SetColWidth(1, 50);
    sheet.PrintSetOption(CUGPrint::TopHeading, 1);
    sheet.QuickSetText(2, -1, "heading");
    sheet.PrintInit(&printer, nullptr, 0, 0, 9, 9);
    printer.StartPage();
    EXPECT_EQ(sheet.PrintPage(&printer, 1), 0);
    printer.EndPage();
    printer.EndDoc();
    EXPECT_TRUE(LastPrinted().pages[0].Has("heading"));
    EXPECT_TRUE(LastPrinted().pages[0].Has("9,9"));

    // With the option off, the heading can reach the page only as row -1 of the range itself.
    sheet.PrintSetOption(CUGPrint::TopHeading, 0);
    printer.StartDoc("from a heading");
    EXPECT_EQ(sheet.PrintInit(&printer, nullptr, 0, -1, 2, 4), 1);
    printer.StartPage();
    EXPECT_EQ(sheet.PrintPage(&printer, 1), 0);
    printer.EndPage();
    printer.EndDoc();
    EXPECT_TRUE(LastPrinted().pages[0].Has("heading"));
    EXPECT_TRUE(LastPrinted().pages[0].Has("2,4"));
}

TEST_F(SheetTest, TheHostMayEndTheGridWhileItAsksForAnyCellToPaint)
{
    bool hasEnded = true;
    // Each round ends the grid one request later than the last, so every request of a repaint gets
    // its turn. The loop stops when a repaint needs fewer requests than were counted out.
    for (int asked = 1; hasEnded; ++asked) {
        auto* const grid = new EndingWhenAsked;
        grid->CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
        grid->SetNumberCols(5);
        grid->SetNumberRows(2);
        grid->EnableCellOverLap(TRUE);
        grid->EnableJoins(TRUE);
        // The long text looks into its empty neighbours and the join below into its first cell, so
        // painting asks for cells by more than one route.
        grid->QuickSetText(0, 0, "a text that runs on over all the empty cells");
        grid->QuickSetAlignment(0, 0, ugaLeft);
        grid->JoinCells(1, 1, 2, 1);
        Pump();
        // The handle is kept because the pointer may dangle after the repaint; IsWindow can be
        // asked without touching the object.
        const HWND window = grid->m_hWnd;
        grid->left = asked;
        grid->RedrawAll();
        Pump();
        hasEnded = !IsWindow(window);
        if (!hasEnded) {
            // Guards against an empty success: a grid that hardly asks for cells would survive at
            // once and have tested little.
            EXPECT_GT(asked, 20); // it was asked that often
            delete grid;
        }
    }
}

TEST_F(SheetTest, TheHostMayEndTheGridWhileItAsksForTheCellUnderThePointer)
{
    // The steps capture these variables by reference, so one list of steps serves the new grid
    // that each round creates.
    EndingWhenAsked* grid = nullptr;
    Target cells, above, beside;
    const std::pair<const char*, std::function<void()>> steps[] = {
        {"rests", [&] { MoveTo(cells, 100, 50), MoveTo(cells, 101, 50), Advance(900); }},
        {"clicks", [&] { Click(cells, 100, 50); }},
        {"clicks twice", [&] { DoubleClick(cells, 100, 50); }},
        {"opens a menu", [&] { RightClick(cells, 100, 50); }},
        {"drags",
         [&] {
             Drag(cells, {100, 50}, {20, 90});
         }},
        {"clicks above", [&] { Click(above, 100, 5); }},
        {"clicks twice above", [&] { DoubleClick(above, 100, 5); }},
        {"opens a menu above", [&] { RightClick(above, 100, 5); }},
        {"moves a column",
         [&] {
             Drag(above, {20, 5}, {200, 5});
         }},
        {"clicks beside", [&] { Click(beside, 10, 30); }},
        {"opens a menu beside", [&] { RightClick(beside, 10, 30); }},
        {"asks for help", [] { Press(VK_F1); }},
        {"edits", [&] { grid->StartEdit('x'), Press(VK_TAB); }},
        {"finds",
         [&] {
             // The only cell filled holds a number, so no match cuts the search short.
             CString text = "none";
             int col = 0;
             long row = 0;
             grid->FindFirst(&text, &col, &row, 8);
         }},
        {"pastes",
         [&] {
             CString text = "1\t2\n3";
             grid->Paste(text);
         }},
    };
    for (const auto& [name, step] : steps) {
        bool hasEnded = true;
        // The count rises until the grid outlives its step. The limit of 300 ends the loop if it
        // never does, and the check behind the loop then fails with the step's name.
        for (int asked = 1; hasEnded && asked < 300; ++asked) {
            grid = new EndingWhenAsked;
            grid->CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
            cells = grid->CellArea(), above = grid->TopHeading(), beside = grid->SideHeading();
            grid->SetNumberCols(4);
            grid->SetNumberRows(6);
            grid->QuickSetNumber(1, 3, 5);
            grid->EnableColSwapping(TRUE);
            grid->UseHints(TRUE);
            grid->SetFocus();
            // The pointer leaves the grid and time passes, so that neither a tip nor a click of
            // the last round joins with this one.
            MoveTo({}, 700, 20);
            Advance(1000);
            const HWND window = grid->m_hWnd;
            // Set last, for the calls above may ask for cells as well.
            grid->left = asked;
            step();
            hasEnded = !IsWindow(window);
            if (!hasEnded)
                delete grid;
            // Runs whether or not the grid is gone, so that no held button or waiting message
            // reaches the next one.
            LetGo();
            Pump();
        }
        EXPECT_FALSE(hasEnded) << name;
    }
}

TEST_F(SheetTest, TheHostMayTakeAwayTheColumnThatComes)
{
    sheet.SetNumberCols(0);
    // The hook is called during the insertion, removes all columns and then answers 1 to allow it.
    // The count has to end at 0, with nothing added to columns that are gone.
    sheet.allows = [&](const std::string&) { return sheet.SetNumberCols(0), 1; };
    sheet.InsertCol(0);
    EXPECT_EQ(sheet.GetNumberCols(), 0);
}

TEST_F(SheetTest, TheHostMayEndTheGridInEveryNotice)
{
    struct Ending : TestSheet
    {
        std::string when;
        void End(const std::string& notice)
        {
            // A notice that comes while there is no window ends nothing. After the delete, the
            // callers below return constants and touch no member.
            if (notice == when && m_hWnd)
                delete this;
        }
        void OnRowChange(long, long) override { End("row"); }
        void OnTopRowChange(long, long) override { End("top"); }
        void OnGetCell(int, long, CUGCell*) override { End("get"); }
        void OnSetCell(int, long, CUGCell*) override { End("set"); }
        void OnLClicked(int, long, int, RECT*, POINT*, int) override { End("click"); }
        void OnKeyDown(UINT*, int) override { End("key"); }
        // Typing has to open an edit, or the notices about edits would not come.
        void OnCharDown(UINT* key, int) override { StartEdit(*key); }
        void OnSetFocus(int) override { End("focus"); }
        void OnKillFocus(int) override { End("blur"); }
        void OnViewMoved(int, long, long) override { End("view"); }
        int OnEditStart(int, long, CWnd**) override { return End("start"), 1; }
        int OnEditVerify(int, long, CWnd*, UINT*) override { return End("verify"), 1; }
        int OnEditFinish(int, long, CWnd*, LPCSTR, BOOL) override { return End("finish"), 1; }
        int OnEditContinue(int, long, int*, long*) override { return End("continue"), 1; }
        void OnScreenDCSetup(CDC*, CDC*, int) override { End("paint"); }
        void OnColSized(int, int*) override { End("sized"); }
        int OnCanSizeCol(int) override { return End("size column"), 1; }
        int OnCanSizeRow(long) override { return End("size row"), 1; }
        int OnCanSizeTopHdg() override { return End("size top"), 1; }
        int OnCanSizeSideHdg() override { return End("size side"), 1; }
        void OnTH_LClicked(int, long, int, RECT*, POINT*, int) override { End("heading"); }
        void OnDrawFocusRect(CDC*, RECT*) override { End("frame"); }
        void OnSelectionChanged(int, long, int, long, int) override { End("selection"); }
        COLORREF OnGetDefBackColor(int) override { return End("back"), 0; }
    };
    for (const char* when :
         {"row",   "top",       "get",    "set",         "click",    "key",      "focus",    "blur",
          "view",  "start",     "verify", "finish",      "continue", "paint",    "sized",    "heading",
          "frame", "selection", "back",   "size column", "size row", "size top", "size side"}) {
        auto* const grid = new Ending;
        grid->CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 300, 450), &host, 2);
        grid->SetNumberCols(3);
        grid->SetNumberRows(30);
        grid->SetMultiSelectMode(1);
        Pump();
        // Filling and the first painting send notices too. Until now the name was empty and
        // matched none of them.
        grid->when = when;
        const HWND window = grid->m_hWnd;
        // Asks by handle, since the grid may be gone. The steps build on each other: typing opens
        // the edit that tab then finishes and continues, and each step runs only while the window
        // exists.
        const auto here = [&] { return IsWindow(window) != 0; };
        // clang-format off
        const std::vector<std::function<void()>> steps = {
            [&] { Click(grid->CellArea(), 100, 50); }, [&] { Press(VK_DOWN); },    [&] { Press(VK_NEXT); },
            [&] { Type("x"); },                        [&] { Press(VK_TAB); },     [&] { Press(VK_ESCAPE); },
            [&] { Drag(grid->TopHeading(), {75, 5}, {95, 5}); }, [&] { Click(grid->TopHeading(), 20, 5); },
            [&] { MoveTo(grid->SideHeading(), 5, grid->GetRowHeight(0)); },
            [&] { MoveTo(grid->Corner(), 5, grid->GetTH_Height() - 1); },
            [&] { MoveTo(grid->Corner(), grid->GetSH_Width() - 1, 5); },
            [&] { grid->QuickSetText(0, 0, "x"); },    [&] { host.SetFocus(); }};
        // clang-format on
        for (const auto& step : steps)
            if (here())
                step();
        // A surviving grid means that no step has brought about this notice, so the test also
        // fails if a notice stops being sent.
        EXPECT_FALSE(here()) << when;
        if (here())
            delete grid;
        Pump();
    }
}
