// Clicks, drags, dividers, headings and the right button.
#include "GridFixture.h"

// Drives the fixture's grid with presses, moves and releases, and compares the owner's log, the
// selection, the focus and the sizes that result. Points come from Middle or straight from the
// layout, where columns are 50 wide and rows 20 high, so that column 2 ends at 149. Several tests
// change the rows between a press and its release, or from within a notice, to show that a press
// belongs to the record it hit and not to a row number.
TEST_F(GridTest, AClickIsToldInThisOrder)
{
    ClickCell(3, 3);
    // The selection is told before the click, each by WM_NOTIFY first and by the direct call after
    // it; WM_COMMAND comes last.
    EXPECT_EQ(owner.Take(), "SELCHANGING 3,3\nSELCHANGED 3,3\nselected 3,3\nNM_CLICK 3,3\nclicked 3,3\nWM_COMMAND");
    EXPECT_EQ(Selected(), "3,3 to 3,3");
    const CPoint at = Middle(4, 4);
    DoubleClick(grid, at.x, at.y);
    // The first half is told as a complete click. The second press selects nothing new: it opens
    // the editor and only then tells of the double click, with the cell and its text.
    EXPECT_EQ(owner.Take(),
              "SELCHANGING 4,4\nSELCHANGED 4,4\nselected 4,4\nNM_CLICK 4,4\nclicked 4,4\nWM_COMMAND\n"
              "BEGINEDIT 4,4\nNM_DBLCLK 4,4\ndouble-clicked 4,4 4,4"); // the editor is there to be let go on
}

// The focus cell is edited with a click, and selected from like any other.
TEST_F(GridTest, AHandThatClicksIsNeverQuiteStill)
{
    ClickCell(3, 3);
    const CPoint at = Middle(3, 3);
    // Two pixels across and one down stay within the cell, so this is still a click on the focus
    // cell and opens its editor.
    Drag(grid, at, at + CSize(2, 1));
    EXPECT_EQ(Shown(), "3,3");
    Press(VK_ESCAPE);
    // The same start, but ending in another cell: now it selects and opens no editor.
    Drag(grid, at, Middle(5, 4));
    EXPECT_EQ(Selected(), "3,3 to 5,4");
    EXPECT_FALSE(Editor());

    ClickCell(3, 3);
    Hold(grid, at.x, at.y);
    // Released outside the grid, the press must be over all the same; the move back over the cells
    // may not go on selecting.
    MoveTo(owner, 600, 400);
    LetGo();
    MoveTo(grid, 120, 90);
    EXPECT_EQ(Selected(), "3,3 to 3,3");
    ClickCell(6, 2);
    EXPECT_EQ(Selected(), "6,2 to 6,2");
}

TEST_F(GridTest, AClickIsToldOfTheCellThatWasPressedThoughRowsComeMeanwhile)
{
    const CPoint at = Middle(3, 3);
    // The changes build on each other, as the grid is not refilled. The record at row 3 moves to 2
    // when row 1 goes, to 1 when "zz" is sorted first in falling order, and to 4 when a row is put
    // in above it.
    const std::pair<std::function<void()>, const char*> changes[] = {
        {[&] { grid.DeleteRow(1); }, "clicked 2,3"},
        {[&] { grid.SetItemText(3, 3, "zz"), grid.SortTextItems(3, FALSE); }, "clicked 1,3"},
        {[&] { grid.InsertRow("", 1); }, "clicked 4,3"},
    };
    for (const auto& [change, told] : changes) {
        // All rounds press the same point; without this a press could count as the second half of
        // a double click.
        user::input::ForgetClick();
        Hold(grid, at.x, at.y);
        change();
        MoveTo(grid, at.x + 1, at.y); // a hand is never quite still
        LetGo();
        // Searched for and not compared, as the log also holds what was told of the selection.
        EXPECT_NE(owner.Take().find(told), std::string::npos) << told;
        // The focus is either on the cell that was told or nowhere; on a different cell this
        // fails.
        EXPECT_EQ("clicked " + Focus(), grid.GetFocusCell().IsValid() ? told : "clicked -1,-1");
    }
    Hold(grid, at.x, at.y, Button::Right);
    grid.InsertRow("", 1);
    LetGo(Button::Right);
    EXPECT_EQ(owner.Take(), "NM_RCLICK 4,3");
    EXPECT_EQ(Focus(), "4,3");
}

TEST_F(GridTest, ADoubleClickMeansTheRecordOfItsFirstPress)
{
    const CPoint at = Middle(3, 3);
    // The second press falls on the old place, but the notice names the place where the record is
    // now. Sorted as text in falling order, "3,3" comes after "9,3" down to "4,3", six rows, and
    // so lands in row 7. The last two changes remove the record; the new row 3 that
    // SetRowCount(21) brings is not the same one, so no double click is told.
    const std::pair<std::function<void()>, const char*> changes[] = {
        {[&] { grid.InsertRow("", 1); }, "double-clicked 4,3 3,3"},
        {[&] { grid.DeleteRow(1); }, "double-clicked 2,3 3,3"},
        {[&] { grid.SortTextItems(3, FALSE); }, "double-clicked 7,3 3,3"},
        {[&] { grid.DeleteRow(3); }, ""},
        {[&] { grid.SetRowCount(3), grid.SetRowCount(21); }, ""},
    };
    for (const auto& [change, told] : changes) {
        // Each round needs "3,3" back in row 3, from where the previous change has moved or
        // removed it.
        for (int row = 1; row < 21; ++row)
            grid.SetItemTextFmt(row, 3, "%d,3", row);
        Click(grid, at.x, at.y);
        change();
        owner.Take();
        HoldAgain(grid, at.x, at.y + 1);
        const std::string all = owner.Take();
        // Takes the last line of the log. Without a line break rfind gives npos, and npos + 1 is
        // 0, so a single line is taken whole.
        EXPECT_EQ(all.substr(std::min(all.size(), all.rfind('\n') + 1)), told);
        EXPECT_EQ(Shown(), *told ? "3,3" : "(none)");
        LetGo();
        // The release tells of a click only if the record still exists.
        EXPECT_EQ(owner.Take().find("clicked") == std::string::npos, !*told);
        // The next round expects to start without an editor.
        grid.EndEditing();
    }

    // The first to hear of it takes the record away.
    owner.react = [&](const std::string& told) {
        if (told.starts_with("NM_DBLCLK"))
            grid.DeleteRow(3);
        return 0;
    };
    DoubleClick(grid, at.x, at.y);
    EXPECT_EQ(owner.Take().find("double-clicked"), std::string::npos);
}

TEST_F(GridTest, APressMeansTheRecordThatWasThereWhenAnEditEndsInAnotherOrder)
{
    // The edit is open in row 8 when row 3 is pressed. The press ends it, and the owner answers by
    // sorting, so the pressed record may lie in another row before the click is dealt with.
    ClickCell(8, 3);
    Type("0");
    owner.react = [&](const std::string& told) {
        if (told.starts_with("ENDEDIT"))
            grid.SortTextItems(3, TRUE);
        return 0;
    };
    ClickCell(3, 3);
    // Checked by content: whatever row the focus is in must hold the text that was under the
    // pointer.
    EXPECT_EQ(Text(grid.GetFocusCell().row, 3), "3,3");
}

TEST_F(GridTest, AClickThatClosesAnOpenListIsNoClickOnACell)
{
    // Beside the owner, which is 700 wide, so that the list does not cover the cells to be
    // clicked.
    CComboBox list;
    list.Create(WS_CHILD | WS_VISIBLE | CBS_DROPDOWNLIST, CRect(710, 10, 790, 200), &host, 7);
    ClickCell(2, 2);
    // Forgets the click on 2,2; from here on nothing at all may be told.
    owner.Take();
    list.ShowDropDown();
    ClickCell(6, 4);
    EXPECT_FALSE(list.GetDroppedState());
    EXPECT_EQ(owner.Take(), "");
}

TEST_F(GridTest, AMessageWindowHearsInPlaceOfTheOwner)
{
    // Held by pointer, so that the window can be taken away in the middle of the test.
    auto other = std::make_unique<GridOwner>();
    other->Create(nullptr, nullptr, WS_CHILD, CRect(), &host, 9);
    grid.SetMsgWnd(other.get());
    grid.SetGridNotifyMsg(nullptr);
    ClickCell(3, 3);
    EXPECT_EQ(owner.Take(), "");
    // No "selected" or "clicked" lines, since the direct listener was removed; only window
    // messages went to the other window.
    EXPECT_EQ(other->Take(), "SELCHANGING 3,3\nSELCHANGED 3,3\nNM_CLICK 3,3\nWM_COMMAND");
    other.reset();
    ClickCell(4, 4); // nobody hears of it
    // With the message window gone, the grid does not fall back on its parent.
    EXPECT_EQ(owner.Take(), "");
}

TEST_F(GridTest, DraggingSelectsAndControlAddsAndTakesAway)
{
    Drag(grid, Middle(2, 2), Middle(4, 3));
    EXPECT_EQ(Selected(), "2,2 to 4,3");
    HoldKey(VK_CONTROL);
    ClickCell(6, 5);
    // 3 rows by 2 columns are 6 cells, and the click with Control adds one. The next one falls on
    // a selected cell and takes it away again, back to 6.
    EXPECT_EQ(grid.GetSelectedCount(), 7);
    ClickCell(2, 2);
    EXPECT_EQ(grid.GetSelectedCount(), 6);
    EXPECT_FALSE(grid.IsCellSelected(2, 2));
    LetKeyGo(VK_CONTROL);
    ClickCell(5, 2);
    HoldKey(VK_SHIFT);
    ClickCell(7, 4);
    LetKeyGo(VK_SHIFT);
    EXPECT_EQ(Selected(), "5,2 to 7,4");
}

TEST_F(GridTest, ADragBeyondTheEdgeScrollsAndSelectsOn)
{
    const CPoint at = Middle(8, 2);
    Hold(grid, at.x, at.y);
    MoveTo(grid, at.x, 180);
    MoveTo(grid, at.x, 400);
    // The pointer rests below the window meanwhile, so it is the passing time alone that scrolls
    // and selects on.
    Advance(200);
    const int row = grid.GetFocusCell().row;
    EXPECT_GT(row, 12);
    EXPECT_GT(grid.GetTopleftNonFixedCell().row, 2);
    LetGo();
    // As much time again, to show that the release has stopped the scrolling.
    Advance(200);
    EXPECT_EQ(grid.GetFocusCell().row, row);
    EXPECT_EQ(grid.GetSelectedCellRange().GetMinRow(), 8);
}

TEST_F(GridTest, HeadingsSelectWhatTheyHead)
{
    ClickCell(0, 3);
    // The heading itself is not selected: rows start at 1, below the fixed row.
    EXPECT_EQ(Selected(), "1,3 to 20,3");
    ClickCell(4, 0);
    EXPECT_EQ(Selected(), "4,1 to 4,10");
    ClickCell(0, 0);
    EXPECT_EQ(Selected(), "1,1 to 20,10");
    grid.SetFixedColumnSelection(FALSE);
    ClickCell(0, 3);
    // Still the selection of the corner click, as the heading no longer selects.
    EXPECT_EQ(Selected(), "1,1 to 20,10");
}

TEST_F(GridTest, DividersSizeHideAndOpen)
{
    // The new width is where the pointer stops less where the column starts. Column 2 starts at
    // 100, so stopping at 179 gives 79 and at 150 gives 50; 90 lies before its start and gives 0.
    const auto drag = [&](int from, int to) {
        Drag(grid, CPoint(from, 5), CPoint(to, 5));
        return owner.Take();
    };
    EXPECT_EQ(drag(149, 179), "column 2 is 79\nclicked 0,2\nWM_COMMAND"); // the end of column 2
    EXPECT_EQ(drag(180, 150), "column 2 is 50\nclicked 0,2\nWM_COMMAND"); // the start of column 3 is the same divider
    EXPECT_EQ(drag(149, 90), "column 2 is 0\nclicked 0,2\nWM_COMMAND");
    grid.EnableHiddenColUnhide(FALSE);
    // Column 1 starts at 50, so 110 makes it 60 wide. The hidden column 2 now lies at 110, and the
    // next drag, to 140, opens it to 30.
    EXPECT_EQ(drag(101, 110), "column 1 is 60\nclicked 0,1\nWM_COMMAND"); // the hidden one stays
    grid.EnableHiddenColUnhide(TRUE);
    EXPECT_EQ(drag(111, 140), "column 2 is 30\nclicked 0,2\nWM_COMMAND"); // and is dragged open
    grid.EnableColumnHide(FALSE);
    // Again dragged to before its start, but with hiding forbidden the width stops at 1.
    EXPECT_EQ(drag(139, 80), "column 2 is 1\nclicked 0,2\nWM_COMMAND");

    Drag(grid, CPoint(5, 59), CPoint(5, 79)); // the end of row 2
    // Row 2 starts at 40, and 79 - 40 = 39.
    EXPECT_EQ(grid.GetRowHeight(2), 39);
    EXPECT_EQ(owner.Take(), "clicked 2,0\nWM_COMMAND"); // rows are nobody's business
}

TEST_F(GridTest, ALiveValueUnderTheSizingLineLeavesNoTrace)
{
    const auto before = Picture(grid);
    Hold(grid, 149, 5);
    MoveTo(grid, 170, 5);
    const auto line = Picture(grid);
    EXPECT_NE(line.pixels, before.pixels);
    // The cell lies across the line: column 3 runs from 150 to 199 and the line is at 170.
    // Redrawing it must neither wipe the line out nor draw it double.
    grid.RedrawCell(4, 3);
    EXPECT_EQ(Picture(grid).pixels, line.pixels);
    // Back at the starting point before the release, so that no column changes its width and the
    // pictures can be compared.
    MoveTo(grid, 149, 5);
    LetGo();
    EXPECT_EQ(Picture(grid).pixels, before.pixels);
}

TEST_F(GridTest, APressEndsWithoutTheMouse)
{
    const auto before = Picture(grid);
    Hold(grid, 149, 5); // a divider
    MoveTo(grid, 170, 5);
    // The grid loses the mouse here without hearing of a release. It must take the line away, and
    // neither the later move nor the release may size anything.
    owner.SetCapture(); // as a message box does
    ReleaseCapture();
    MoveTo(grid, 190, 5);
    EXPECT_EQ(Picture(grid).pixels, before.pixels);
    LetGo();
    EXPECT_EQ(grid.GetColumnWidth(2), 50);

    const CPoint from = Middle(3, 3), to = Middle(6, 5);
    Hold(grid, from.x, from.y);
    owner.SetCapture();
    ReleaseCapture();
    MoveTo(grid, to.x, to.y);
    // The same for a press on a cell: the selection stays at the cell where it began.
    EXPECT_EQ(Selected(), "3,3 to 3,3");
    LetGo();
}

TEST_F(GridTest, AHiddenLastColumnOpensAtTheEndOfAll)
{
    grid.SetColumnCount(4);
    grid.SetColumnWidth(3, 0);
    // Columns 0 to 2 end at 149, and the hidden one starts at 150. Though seized slightly to the
    // left, the divider opens the hidden column to 190 - 150 = 40 and leaves column 2 alone.
    Drag(grid, CPoint(148, 5), CPoint(190, 5));
    EXPECT_EQ(grid.GetColumnWidth(3), 40);
    EXPECT_EQ(grid.GetColumnWidth(2), 50);
}

TEST_F(GridTest, ADoubleClickOnADividerFitsTheContent)
{
    grid.SetItemText(5, 2, "a rather long text");
    DoubleClick(grid, 149, 5);
    const int width = grid.GetColumnWidth(2);
    // The exact width depends on the font, so only a lower bound is checked here, and the same
    // width is then looked for in the log.
    EXPECT_GT(width, 80);
    EXPECT_NE(owner.Take().find("column 2 is " + std::to_string(width)), std::string::npos);
    grid.SetRowHeight(2, 60);
    DoubleClick(grid, 5, 101); // just below the end of row 2
    EXPECT_LT(grid.GetRowHeight(2), 40);
}

TEST_F(GridTest, TheRightButtonMovesTheFocusAndLeavesTheSelection)
{
    grid.SetSelectedRange(2, 2, 3, 3);
    const CPoint heading = Middle(0, 4);
    RightClick(grid, heading.x, heading.y);
    EXPECT_EQ(owner.Take(), "NM_RCLICK 0,4");
    // A heading cannot have the focus, so it goes to the first row below it.
    EXPECT_EQ(Focus(), "1,4");
    EXPECT_EQ(Selected(), "2,2 to 3,3");
    grid.SetColumnCount(3);
    // Three columns end at 150, so 200 lies beside all cells, which is told as -1,-1.
    RightClick(grid, 200, 100);
    EXPECT_EQ(owner.Take(), "NM_RCLICK -1,-1");
}

TEST_F(GridTest, RawMouseMessagesReachTheOwnerInItsOwnPoints)
{
    // Moved away from 0,0 so that the two sets of points differ: 60 + 40 = 100 and 25 + 30 = 55.
    grid.MoveWindow(40, 30, 300, 200);
    grid.SetSendLBDownMessagetoParent(TRUE);
    grid.SetSendLBUpMessagetoParent(TRUE);
    MessageLog log(owner, {WM_LBUTTONDOWN, WM_LBUTTONUP});
    Click(grid, 60, 25);
    EXPECT_EQ(log.Take(), "sent WM_LBUTTONDOWN 100,55\nsent WM_LBUTTONUP 100,55");
}
