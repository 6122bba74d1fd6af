// Editing cells in place.
#include "GridFixture.h"
#include "grid/GridCellNumeric.h"

// Begins each test with the focus on 3,3, which holds 12.5 and is not marked as modified, so a
// mark found later comes from the test itself.
class EditTest : public GridTest
{
protected:
    EditTest()
    {
        grid.SetFocus();
        grid.SetFocusCell(3, 3);
        grid.SetItemText(3, 3, "12.5");
        grid.SetModified(FALSE);
    }
};

TEST_F(EditTest, WhatStartsAnEditDecidesWhatBecomesOfTheText)
{
    // shown is the editor's text after the start, or (none) if no editor opened. A typed character
    // replaces 12.5, while F2, Return and a click keep it with the caret at its end. Backspace
    // opens the editor and takes off the last character, and Space opens it without adding a
    // blank. The characters $, %, ( and # have the codes of Home, Left, Down and End and must
    // still count as text.
    struct Case
    {
        const char* what;
        std::function<void()> start;
        const char* shown;
    };
    const Case cases[] = {
        {"a character", [] { Type("7"); }, "7"},
        {"characters with the numbers of navigation keys", [] { Type("$5%(#"); }, "$5%(#"},
        {"Chinese", [] { Type("涨停"); }, "涨停"},
        {"F2", [] { Press(VK_F2), Type("7"); }, "12.57"},
        {"Return, held a little", [] { HoldKey(VK_RETURN), Press(VK_RETURN), Type("7"); }, "12.57"},
        {"Backspace", [] { Press(VK_BACK); }, "12."},
        {"Space", [] { Press(VK_SPACE); }, "12.5"},
        {"a click on the text", [&] { ClickCell(3, 3), Type("7"); }, "12.57"},
        {"Escape", [] { Press(VK_ESCAPE); }, "(none)"},
        {"a character with Control", [] { Press(VK_CONTROL, 'Q'); }, "(none)"},
    };
    for (const Case& c : cases) {
        c.start();
        EXPECT_EQ(Shown(), c.shown) << c.what;
        // Escape also follows the cases that opened no editor. It brings back the old text, so the
        // next case starts from the same state.
        Press(VK_ESCAPE);
        EXPECT_EQ(Text(3, 3), "12.5") << c.what;
        EXPECT_FALSE(Editor()) << c.what;
        EXPECT_FALSE(grid.GetModified(3, 3)) << c.what;
        EXPECT_EQ(::GetFocus(), grid.m_hWnd) << c.what;
    }
}

TEST_F(EditTest, TheNextCellIsEditedAfterTabAndArrows)
{
    // Empties the log, so that the comparison below covers just this edit and the step to the next
    // cell.
    owner.Take();
    Type("8");
    Press(VK_TAB);
    // The order is part of the contract: 3,3 is checked first, then the selection moves and 3,4
    // opens, and the final word about 3,3 comes last.
    EXPECT_EQ(
        owner.Take(),
        "BEGINEDIT 3,3\nENDEDIT 3,3\nSELCHANGING 3,4\nSELCHANGED 3,4\nselected 3,4\nBEGINEDIT 3,4\nEDIT ended 3,3 8");
    EXPECT_EQ(Text(3, 3), "8");
    EXPECT_EQ(Shown(), "3,4");
    Type("9"); // the whole text was selected
    Press(VK_DOWN);
    EXPECT_EQ(Text(3, 4), "9");
    EXPECT_EQ(Shown(), "4,4");
    // Return is held and repeats. The first one closes the editor, and the repeat must not open it
    // again.
    HoldKey(VK_RETURN), Press(VK_RETURN);
    EXPECT_EQ(Shown(), "(none)");
    EXPECT_EQ(Focus(), "4,4");
    EXPECT_EQ(grid.GetWindow(GW_CHILD), nullptr);

    Press(VK_F2); // there the arrows move the caret
    Press(VK_LEFT);
    // The caret stood behind 4,4 and has gone one place to the left, so x comes before the last 4.
    Type("x");
    EXPECT_EQ(Shown(), "4,x4");
}

TEST_F(EditTest, TheOwnerMayRefuseBeforeAndAfter)
{
    // A sort column is set so that the test can see whether an edit makes the grid forget it.
    grid.SetSortColumn(3);
    std::string refused = "BEGINEDIT 3,3", seen;
    // Answers -1 to the message named in refused and 0 to the others, and notes what the cell
    // holds at that moment.
    owner.react = [&](const std::string& told) {
        seen = Text(3, 3);
        return told == refused ? -1 : 0;
    };
    Type("8");
    EXPECT_FALSE(Editor());
    refused = "ENDEDIT 3,3";
    Type("8");
    Press(VK_RETURN);
    EXPECT_EQ(seen, "8"); // it had seen the new text
    EXPECT_EQ(Text(3, 3), "12.5");
    EXPECT_FALSE(grid.GetModified(3, 3));
    // A refused text leaves the column as it was, so its order still holds. The accepted one below
    // may break the order, and the sort column becomes -1.
    EXPECT_EQ(grid.GetSortColumn(), 3);
    refused.clear();
    Type("8");
    Press(VK_RETURN);
    EXPECT_TRUE(grid.GetModified(3, 3));
    EXPECT_EQ(grid.GetSortColumn(), -1);

    grid.SetItemState(3, 3, GV_STATE_READONLY);
    Type("9");
    EXPECT_FALSE(Editor());
}

TEST_F(EditTest, AnEditEndsBeforeTheGridChangesUnderIt)
{
    struct Case
    {
        const char* what;
        std::function<void()> change;
    };
    // The cases run on one grid and change it for those that follow. DeleteAllItems stands last
    // because it leaves no cell to edit.
    const Case cases[] = {
        {"InsertRow", [&] { grid.InsertRow("", 1); }},
        {"DeleteRow", [&] { grid.DeleteRow(1); }},
        {"InsertColumn", [&] { grid.InsertColumn("", 0, 1); }},
        {"DeleteColumn", [&] { grid.DeleteColumn(1); }},
        {"SetFixedRowCount", [&] { grid.SetFixedRowCount(2); }},
        {"SetCellType", [&] { grid.SetCellType(3, 3, RUNTIME_CLASS(CGridCell)); }},
        {"scrolling", [&] { grid.SendMessage(WM_VSCROLL, SB_LINEDOWN); }},
        {"SetRowCount", [&] { grid.SetRowCount(15); }},
        {"DeleteAllItems", [&] { grid.DeleteAllItems(); }},
    };
    for (const Case& c : cases) {
        grid.SetFocusCell(3, 3);
        Type("8");
        ASSERT_TRUE(Editor()) << c.what;
        // Drops the messages from the start of the edit, so what is taken next was caused by the
        // change.
        owner.Take();
        c.change();
        const std::string told = owner.Take();
        // The end is reported for 3,3, the place the cell had before rows or columns shifted.
        EXPECT_NE(told.find("EDIT ended 3,3 8"), std::string::npos) << c.what << ": " << told;
        EXPECT_FALSE(Editor()) << c.what;
        Pump();
    }
}

TEST_F(EditTest, AFigureStaysWholeWhateverTheGridDoesMeanwhile)
{
    // Each change interrupts an edit after 12 has been typed, and what is typed next has to
    // continue the same figure in the same cell, wherever that cell is by then.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a row comes", [&] { grid.InsertRow("", 1); }},
        {"one goes", [&] { grid.DeleteRow(1); }},
        {"a column comes", [&] { grid.InsertColumn("", 0, 1); }},
        {"the rows are sorted", [&] { grid.SortTextItems(1, FALSE); }},
        {"the cell is of another type", [&] { grid.SetCellType(3, 3, RUNTIME_CLASS(CGridCellNumeric)); }},
        {"the view scrolls", [&] { grid.SendMessage(WM_VSCROLL, SB_PAGEDOWN); }},
        {"the window grows", [&] { grid.MoveWindow(0, 0, 400, 300); }},
    };
    int row = 0, col = 0;
    // Leaves the position in row and col, which the clearing below relies on. Headings are not
    // searched.
    const auto cell = [&](const char* text) { // where the one with this text is by now
        for (row = grid.GetRowCount() - 1; row > 0; --row)
            for (col = grid.GetColumnCount() - 1; col > 0; --col)
                if (Text(row, col) == text)
                    return true;
        return false;
    };
    for (const auto& [what, change] : changes) {
        SCOPED_TRACE(what);
        const auto type = [&](const char* text) {
            grid.SetItemText(3, 3, "600");
            grid.SetFocusCell(3, 3);
            Type(text);
            change();
            // Works off the waiting messages, so that the edit can be taken up again before more
            // is typed.
            Pump();
        };
        type("12");
        Type("00");
        // After typing, an arrow stores the figure and opens the neighbouring cell. The Escape
        // that follows closes that second editor and does not undo 1200.
        Press(VK_LEFT);
        Press(VK_ESCAPE);
        EXPECT_TRUE(cell("1200"));
        // The found cell is cleared, or a later search could come upon this old text.
        grid.SetItemText(row, col, "");

        type("12");
        Press(VK_BACK);
        Press(VK_RETURN);
        EXPECT_TRUE(cell("1"));
        grid.SetItemText(row, col, "");

        type("12");
        Press(VK_ESCAPE);
        // The change had already ended the edit with 12, yet Escape must go back to 600, the text
        // before the person began.
        EXPECT_TRUE(cell("600"));
        grid.SetItemText(row, col, "");
    }

    // Here the edit must not be continued. The row is inserted below the cell, which therefore
    // stays at 3,3, and after the pause a typed 5 has to replace the text: 5 is right and 125
    // would be wrong.
    const auto after = [&](const std::function<void()>& pause) {
        grid.SetFocusCell(3, 3);
        Type("12");
        grid.InsertRow("", 5);
        pause();
        Type("5");
        grid.EndEditing();
        return Text(3, 3);
    };
    EXPECT_EQ(after([] { Advance(4000); }), "5");
    EXPECT_EQ(after([&] { ClickCell(6, 3), ClickCell(3, 3); }), "5");
    EXPECT_EQ(after([&] { host.SetFocus(), grid.SetFocus(); }), "5");
    owner.react = [&](const std::string& told) {
        if (told.starts_with("ENDEDIT"))
            Advance(500), Press(VK_SHIFT); // a message box is read and answered
        return 0;
    };
    // The pause itself is empty, as the time and the key press come from the owner during ENDEDIT.
    EXPECT_EQ(after([] {}), "5");
}

TEST_F(EditTest, OneEditorsEndDoesNotKeepAnotherOpen)
{
    TestGrid second;
    Open(second, CRect(400, 0, 700, 200));
    second.SetFocusCell(2, 2);
    Type("8");
    owner.react = [&](const std::string& told) {
        if (told == "ENDEDIT 3,3") {
            // The second grid begins and ends an edit while the first is still ending its own. If
            // grids shared a mark for an edit being ended, the second would keep its editor.
            second.SendMessage(WM_CHAR, 'x');
            EXPECT_TRUE(second.IsItemEditing(2, 2));
            second.EndEditing();
            EXPECT_FALSE(second.IsItemEditing(2, 2));
        }
        return 0;
    };
    Press(VK_RETURN);
    EXPECT_EQ(Text(3, 3), "8");
    // The editor's window has to be gone too, not just the editing state.
    EXPECT_FALSE(second.GetDlgItem(GRID_EDITOR_ID));
}

TEST_F(EditTest, TheEditorGrowsWithItsTextUpToTheWindowsEdge)
{
    Type("1234567890123");
    CRect editor;
    Editor()->GetWindowRect(&editor);
    EXPECT_GT(editor.Width(), 60);
    Type("12345678901234567890123456789012345678901234567890");
    Editor()->GetWindowRect(&editor);
    CRect client;
    grid.GetClientRect(&client);
    // The editor's rectangle is in screen coordinates, so the client area is converted before
    // their right edges are compared.
    grid.ClientToScreen(&client);
    EXPECT_EQ(editor.right, client.right);
}

TEST_F(EditTest, TheTextStaysInItsPlaceWhenTheEditBegins)
{
    grid.SetColumnWidth(3, 90);
    CRect cell;
    grid.GetCellRect(3, 3, cell);
    // Goes right in strips one pixel wide until one holds the text colour, and returns its
    // distance from the cell's left edge. It starts two pixels in and leaves out three at top and
    // bottom to keep clear of the edges. With no text found it returns the cell's width.
    const auto textBegins = [&] {
        int x = cell.left + 2;
        while (x < cell.right && !Count(grid, {x, cell.top + 3, x + 1, cell.bottom - 3}, GetSysColor(COLOR_WINDOWTEXT)))
            ++x;
        return x - cell.left;
    };
    for (const UINT side : {DT_LEFT, DT_CENTER, DT_RIGHT}) {
        grid.GetCell(3, 3)->SetTextAlign(side);
        grid.RedrawCell(3, 3);
        Pump();
        const int shown = textBegins();
        Press(VK_F2);
        // Each alignment is measured in the painted cell first and then in the editor, so a shift
        // of a single pixel fails.
        EXPECT_EQ(textBegins(), shown) << side;
        Press(VK_ESCAPE);
    }
}

// Which of them holds the text is nobody's business.
TEST_F(EditTest, MergedColumnsAreOneCellToThePerson)
{
    grid.MergeNonFixedColumn(2, 4);
    const int inFirst = Middle(5, 2).x, y = Middle(5, 2).y;
    Click(grid, inFirst, y);
    // The click fell on column 2, but the focus goes to column 4, where the merged cell keeps its
    // text.
    EXPECT_EQ(Focus(), "5,4");
    Press(VK_F2);
    CRect rect;
    Editor()->GetWindowRect(&rect);
    // The editor spans the three merged columns: 3 times 50 pixels, less one.
    EXPECT_EQ(rect.Width(), 149);
    Press(VK_ESCAPE);
    Type("x");
    Press(VK_RETURN);
    EXPECT_EQ(Text(5, 4), "x");
    EXPECT_EQ(Text(5, 2), "5,2");

    // From 5,4 one step left skips the covered columns 3 and 2, and a step right comes back to 4.
    Press(VK_LEFT);
    EXPECT_EQ(Focus(), "5,1");
    Press(VK_RIGHT);
    EXPECT_EQ(Focus(), "5,4");
    Press(VK_RIGHT);
    EXPECT_EQ(Focus(), "5,5");
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(Focus(), "5,4");
    // Naming a covered column from code leads to the same cell.
    grid.SetFocusCell(7, 3);
    EXPECT_EQ(Focus(), "7,4");
}

TEST_F(EditTest, TypingNeverChangesAHeading)
{
    for (const bool row : {true, false}) {
        // Selecting a whole row or column, or clicking its heading, must not leave a heading ready
        // to be typed into.
        row ? grid.SelectRows(4) : grid.SelectColumn(4);
        Type("x");
        EXPECT_FALSE(Editor()) << Focus();
        Press(VK_F2);
        EXPECT_FALSE(Editor()) << Focus();
        row ? ClickCell(4, 0) : ClickCell(0, 4);
        EXPECT_FALSE(Editor()) << Focus();
    }
    grid.SetSelectedRange(2, 2, 2, 2);
    grid.OnEditCopy();
    grid.EnableSelection(FALSE);
    grid.SelectRows(4);
    Press(VK_CONTROL, 'V');
    // The paste into row 4 begins in column 1, so the heading 4,0 keeps its text even with
    // selecting switched off.
    EXPECT_EQ(Text(4, 0) + " " + Text(4, 1), "4,0 2,2");
}

TEST_F(EditTest, AGridMayGoWhileACellIsEdited)
{
    Type("8");
    grid.DestroyWindow();
    // The cells outlive the window, so the text typed last can still be read from them.
    EXPECT_EQ(Text(3, 3), "8");
    EXPECT_FALSE(grid.IsItemEditing(3, 3));
}

TEST_F(EditTest, ANewTextStaysWithItsCellWhenTheOwnerMovesTheRowMeanwhile)
{
    LRESULT answer = 0;
    owner.react = [&](const std::string& told) {
        if (told.find("ENDEDIT") == std::string::npos)
            return LRESULT(0);
        // Shifts the edited cell down by one while the grid waits for the answer, so the row it
        // remembers is out of date when the answer arrives.
        grid.InsertRow("", 1);
        return answer;
    };
    Type("8");
    Press(VK_RETURN);
    EXPECT_EQ(Text(4, 3), "8");
    EXPECT_TRUE(grid.GetModified(4, 3));
    EXPECT_FALSE(grid.GetModified(3, 3));
    EXPECT_FALSE(grid.IsItemEditing(4, 3));
    answer = -1;
    Type("9");
    Press(VK_RETURN);
    // The cell was at 4,3 and has moved to 5,3, where the refused 9 gives way to 8. Going by the
    // old row number would put 8 over the neighbour, which began at 2,3 and moved down twice.
    EXPECT_EQ(Text(5, 3), "8");
    EXPECT_EQ(Text(4, 3), "2,3"); // the neighbour's
}

TEST_F(EditTest, ARefusedTextLeavesTheRecordsAloneThatTheOwnerReadsMeanwhile)
{
    const auto read = [&](const char* text) {
        for (int row = 1; row < 21; ++row)
            for (int col = 1; col < 11; ++col)
                grid.SetItemText(row, col, text);
    };
    // The owner writes into the same cells, makes the rows anew, or makes them anew and sorts
    // them. The new records hold 8, just like the typed text, so equal text does not prove that a
    // cell still holds the edit.
    const std::function<void()> readings[] = {
        [&] { read("8"); }, // the same cells
        [&] { grid.DeleteNonFixedRows(), grid.SetRowCount(21), read("8"); },
        [&] { grid.SetRowCount(2), grid.SetRowCount(21), grid.SortTextItems(1, FALSE), read("8"); },
    };
    for (const auto& reading : readings) {
        read("12.5");
        // Reads the new records first and then refuses the edit. Putting the old 12.5 back now
        // would damage a fresh record.
        owner.react = [&](const std::string& told) { return told == "ENDEDIT 3,3" ? reading(), -1 : 0; };
        grid.SetFocusCell(3, 3);
        Type("8");
        Press(VK_RETURN);
        // The whole grid is searched, because an old text put back after a sort could turn up in
        // another row.
        for (int row = 1; row < 21; ++row)
            for (int col = 1; col < 11; ++col)
                ASSERT_EQ(Text(row, col), "8") << row << "," << col << " reading " << &reading - readings;
        EXPECT_FALSE(Editor());
    }
}

TEST_F(EditTest, AnEditLeftAsItWasKeepsTheValueThatArrivedMeanwhile)
{
    grid.SetSortColumn(3);
    for (const int leaveBy : {VK_RETURN, VK_ESCAPE, VK_TAB}) {
        grid.SetFocusCell(3, 3);
        Press(VK_F2);
        owner.Take();
        // The editor was opened with 12.5 and nothing is typed. Leaving it must not write that
        // older value over 12.6.
        grid.GetCell(3, 3)->SetText("12.6"); // as live values come
        Press(leaveBy);
        EXPECT_EQ(Text(3, 3), "12.6");
        EXPECT_FALSE(grid.GetModified(3, 3));
        EXPECT_EQ(grid.GetSortColumn(), 3);
        const std::string told = owner.Take();
        EXPECT_NE(told.find("EDIT ended 3,3 12.6"), std::string::npos) << told;
        // With nothing changed by the person there is nothing to approve, so ENDEDIT is left out
        // and just the final message comes.
        EXPECT_EQ(told.find("ENDEDIT 3,3"), std::string::npos) << told;
        grid.EndEditing(); // of the next cell, after Tab
    }
}

// Whoever loses the focus to an editor may do anything.
TEST_F(EditTest, TheCellMayGoWhileItsEditorTakesTheFocus)
{
    struct Loser : CEdit
    {
        std::function<void()> loses = [] {};
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            const LRESULT answer = CEdit::WindowProc(message, wParam, lParam);
            if (message == WM_KILLFOCUS)
                std::exchange(loses, [] {})();
            return answer;
        }
    } loser;
    loser.Create(WS_CHILD | WS_VISIBLE, CRect(0, 300, 50, 320), &host, 3);
    // The first action removes the cell and makes the rows anew, so 3,3 exists for the next round.
    // Destroying the window has to come last.
    const std::function<void()> ends[] = {
        [&] { grid.SetRowCount(1), grid.SetRowCount(21); },
        [&] { grid.EndEditing(); },
        [&] { loser.SetFocus(); },
        [&] { grid.DestroyWindow(); },
    };
    for (const auto& end : ends) {
        grid.SetFocusCell(3, 3);
        loser.SetFocus();
        loser.loses = end;
        // Sent straight to the grid, as the focus is on loser. Opening the editor takes the focus
        // away, and the action runs in the middle of that.
        grid.SendMessage(WM_CHAR, 'x');
        Pump();
        EXPECT_FALSE(Editor());
        EXPECT_FALSE(grid.IsItemEditing(3, 3));
    }
}

TEST_F(EditTest, NothingIsPaintedOverAnOpenEditor)
{
    const std::function<void()> paints[] = {
        [&] { grid.RedrawCell(3, 3); },
        [&] { grid.RedrawRow(3); },
        [&] { grid.RedrawColumn(3); },
        [&] { grid.SetFocusCell(5, 5), grid.SetFocusCell(3, 3); },
        [&] { grid.SetSelectedRange(2, 2, 4, 4, TRUE), grid.SetSelectedRange(-1, -1, -1, -1, TRUE); },
        [&] { grid.SetItemText(3, 3, "12.6"), grid.Refresh(), Pump(); },
    };
    Press(VK_F2);
    // The pixels of the fresh editor are the measure. Even when the cell gets 12.6 and the grid is
    // refreshed, the editor must look the same as before.
    const auto editor = Picture(*Editor()).pixels;
    for (const auto& paint : paints) {
        paint();
        EXPECT_TRUE(Picture(*Editor()).pixels == editor) << &paint - paints;
    }
}

// A host that edits on with each end, while rows go.
TEST_F(EditTest, NoEditorOpensWhileTheGridChangesUnderIt)
{
    class Eager : public GridOwner
    {
    public:
        TestGrid* grid = nullptr;
        void CellEndEdit(CGridCtrl*, const std::string&, int row, int, const std::string&) override
        {
            // Answers each end of an edit by starting one in the row below, which may be the very
            // row that is being deleted.
            grid->SetFocusCell(row + 1, 4);
            grid->SendMessage(WM_CHAR, 'x');
        }
    } eager;
    eager.grid = &grid;
    grid.SetGridNotifyMsg(&eager);
    // clang-format off
    const std::function<void()> changes[] = {
        [&] { grid.DeleteRow(4); },          [&] { grid.DeleteRow(3); },   [&] { grid.InsertRow("", 2); },
        [&] { grid.SortTextItems(1, TRUE); }, [&] { grid.SetRowCount(12); }, [&] { grid.DeleteAllItems(); },
    };
    // clang-format on
    for (const auto& change : changes) {
        grid.SetFocusCell(3, 3);
        Type("8");
        change();
        // Checked right after the change, before messages are worked off, so an editor opened from
        // within the change would be seen.
        EXPECT_FALSE(Editor()) << &change - changes;
        Pump();
    }
}
