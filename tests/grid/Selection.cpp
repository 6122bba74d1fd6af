// Focus and selection, by call and by key.
#include "GridFixture.h"

TEST_F(GridTest, KeysMoveTheFocusPastWhatIsHidden)
{
    struct Case
    {
        const char* from;
        int held, key;
        const char* to;
    };
    const Case cases[] = {
        {"3,3", 0, VK_DOWN, "5,3"},
        {"5,3", 0, VK_UP, "3,3"},
        {"1,3", 0, VK_UP, "1,3"},
        {"20,3", 0, VK_DOWN, "20,3"},
        {"3,3", 0, VK_RIGHT, "3,5"},
        {"3,5", 0, VK_LEFT, "3,3"},
        {"3,1", 0, VK_LEFT, "3,1"},
        {"3,9", 0, VK_RIGHT, "3,9"},
        {"3,3", 0, VK_TAB, "3,5"},
        {"3,9", 0, VK_TAB, "5,1"},
        {"20,9", 0, VK_TAB, "20,9"},
        {"5,1", VK_SHIFT, VK_TAB, "3,9"},
        {"1,1", VK_SHIFT, VK_TAB, "1,1"},
        {"3,5", 0, VK_HOME, "3,1"},
        {"3,5", 0, VK_END, "3,9"},
        {"3,5", VK_CONTROL, VK_HOME, "1,1"},
        {"3,5", VK_CONTROL, VK_END, "20,9"},
        {"3,3", 0, VK_NEXT, "13,3"},
        {"19,3", 0, VK_NEXT, "20,3"},
        {"15,3", 0, VK_PRIOR, "5,3"},
        {"2,3", 0, VK_PRIOR, "1,3"},
    };
    grid.SetRowHeight(4, 0);
    grid.SetColumnWidth(4, 0);
    grid.SetColumnWidth(10, 0);
    grid.SetFocus();
    for (const Case& c : cases) {
        int row, col;
        sscanf(c.from, "%d,%d", &row, &col);
        grid.SendMessage(WM_VSCROLL, row > 10 ? SB_BOTTOM : SB_TOP);
        grid.EnsureVisible(row, col);
        grid.SetFocusCell(row, col);
        c.held ? Press(c.held, c.key) : Press(c.key);
        EXPECT_EQ(Focus(), c.to) << "from " << c.from << " by " << c.key;
        EXPECT_TRUE(grid.IsCellVisible(grid.GetFocusCell()));
        EXPECT_TRUE(grid.GetItemState(grid.GetFocusCell().row, grid.GetFocusCell().col) & GV_STATE_FOCUSED);
    }
}

TEST_F(GridTest, TheOwnerHearsOfAKeyMoveBeforeTheFocusIsThere)
{
    grid.SetFocusCell(3, 2);
    grid.SetFocus();
    std::string focusThen;
    owner.react = [&](const std::string&) { return focusThen += Focus() + " ", 0; };
    Press(VK_DOWN);
    EXPECT_EQ(owner.Take(), "SELCHANGING 4,2\nSELCHANGED 4,2\nselected 4,2");
    EXPECT_EQ(focusThen, "3,2 3,2 ");
    owner.react = [&](const std::string& told) {
        if (told == "NM_RETURN 4,2")
            grid.SetFocusCell(6, 3); // as hosts do that lead the person through a form
        return 0;
    };
    Press(VK_RETURN);
    EXPECT_EQ(owner.Take().substr(0, 13), "NM_RETURN 4,2");
    EXPECT_EQ(Focus(), "6,3");
    grid.EndEditing();
    owner.Take();
    grid.SetFocusCell(-1, -1);
    Press(VK_DOWN);
    EXPECT_EQ(owner.Take(), "");
}

TEST_F(GridTest, AHeldReturnIsToldOnce)
{
    ClickCell(3, 3);
    owner.Take();
    owner.react = [&](const std::string& told) { // the next order stands in its place
        if (told.starts_with("NM_RETURN"))
            grid.DeleteRow(3), grid.SetFocusCell(3, 3);
        return 0;
    };
    grid.SetEditable(FALSE);
    for (int i = 0; i < 3; ++i)
        HoldKey(VK_RETURN);
    LetKeyGo(VK_RETURN);
    EXPECT_EQ(owner.Take(), "NM_RETURN 3,3");
}

TEST_F(GridTest, KeysAreToldOnlyWhileThereIsAFocusCell)
{
    grid.SetFocus();
    owner.hearsAll = true;
    Press(VK_F7);
    EXPECT_EQ(owner.Take(), "KEYUP 118");
    grid.SetFocusCell(3, 2);
    Press(VK_F7);
    EXPECT_EQ(owner.Take(), "KEYDOWN 118\nKEYUP 118");
}

TEST_F(GridTest, ControlShiftInsertCopiesAndThenPastes)
{
    class Commands : public TestGrid
    {
    public:
        std::string done;
        void OnEditCopy() override { done += "copy "; }
        void OnEditPaste() override { done += "paste "; }
        void OnEditCut() override { done += "cut "; }
    } second;
    Open(second, CRect(400, 0, 700, 200));
    second.SetFocus();
    Press(VK_CONTROL, 'C');
    EXPECT_EQ(second.done, "");
    second.SetFocusCell(2, 2);
    Press(VK_CONTROL, VK_SHIFT, VK_INSERT);
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(second.done, "copy paste cut ");
}

TEST_F(GridTest, ShiftStretchesTheSelectionAndOtherMovesCollapseIt)
{
    grid.SetFocusCell(3, 2);
    grid.SetFocus();
    Press(VK_RIGHT);
    Press(VK_SHIFT, VK_DOWN);
    Press(VK_SHIFT, VK_RIGHT);
    EXPECT_EQ(Selected(), "3,3 to 4,4");
    Press(VK_DOWN);
    EXPECT_EQ(Selected(), "5,4 to 5,4");
    grid.SetListMode(TRUE);
    grid.SetFocusCell(3, 2);
    Press(VK_DOWN);
    Press(VK_SHIFT, VK_DOWN);
    EXPECT_EQ(Selected(), "4,1 to 5,10");
    Press(VK_CONTROL, 'A');
    EXPECT_EQ(Selected(), "1,1 to 20,10");
    EXPECT_EQ(grid.GetSelectedCount(), 200);
    grid.EnableSelectFixedColumn();
    Press(VK_CONTROL, 'A');
    EXPECT_EQ(Selected(), "1,0 to 20,10") << "what is copied has its names";
}

TEST_F(GridTest, RangesLeaveFixedCellsOutUnlessTheyAreSelectedToo)
{
    grid.SetSelectedRange(0, 0, 2, 2);
    EXPECT_EQ(Selected(), "1,1 to 2,2");
    grid.SetSelectedRange(2, 2, 2, 2, FALSE, FALSE);
    EXPECT_EQ(grid.GetSelectedCount(), 3);
    grid.SetSelectedRange(3, 3, 21, 4); // beyond the last row
    EXPECT_EQ(Selected(), "nothing");
    grid.EnableSelectFixedColumn();
    grid.SetSelectedRange(0, 0, 2, 2);
    EXPECT_EQ(Selected(), "0,0 to 2,2");
    grid.DisableSelectFixedColumn();
    grid.SelectRows(4);
    EXPECT_EQ(Selected(), "4,1 to 4,10");
    EXPECT_EQ(Focus(), "4,0");
    grid.EnableSelection(FALSE);
    grid.SetSelectedRange(2, 2, 3, 3);
    EXPECT_EQ(Selected(), "nothing");
}

TEST_F(GridTest, ACrossIsTheWholeRowAndTheWholeColumn)
{
    const UINT message = WM_USER + 7;
    MessageLog log(owner, {message});
    grid.SetSelectedRange(8, 8, 9, 9);
    grid.SetCrossSelectChangeMessage(owner, message);
    grid.SetFocusCell(8, 8);
    grid.SetCrossSelectedRange(CCellID(5, 3), TRUE);
    EXPECT_EQ(grid.GetSelectedCount(), 20 + 10 - 1);
    EXPECT_TRUE(grid.IsCellSelected(5, 10) && grid.IsCellSelected(20, 3) && !grid.IsCellSelected(8, 8));
    EXPECT_EQ(Focus(), "5,3");
    EXPECT_TRUE(grid.GetItemState(5, 3) & GV_STATE_FOCUSED);
    EXPECT_FALSE(grid.GetItemState(8, 8) & GV_STATE_FOCUSED);
    Pump();
    EXPECT_EQ(log.Take(), "posted WM_USER+7 5 3");
}

TEST_F(GridTest, HeadingsFollowTheFocusHoweverItMoves)
{
    // clang-format off
    const std::function<void()> moves[] = {
        [&] { grid.SelectRows(4); },
        [&] { grid.SelectColumn(3); },
        [&] { grid.SetCrossSelectedRange({6, 2}, FALSE, TRUE); },
        [&] { grid.SelectRows(7); },
        [&] { grid.SetCrossSelectedRange({2, 4}, FALSE); },
        [&] { grid.SetCrossSelectedRange({3, 0}, FALSE); }, // a heading
        [&] { grid.SetCrossSelectedRange({5, 20}, FALSE); }, // not there
        [&] { grid.SelectColumn(1); },
    };
    // clang-format on
    for (const auto& move : moves) {
        move();
        Pump();
        const auto shown = Picture(grid);
        grid.Invalidate();
        Pump();
        EXPECT_TRUE(Picture(grid).pixels == shown.pixels) << &move - moves;
    }
}

// Where a selection with Shift begins.
TEST_F(GridTest, TheAnchorMovesWithItsCell)
{
    const auto selectTo = [&](int row, int col) {
        HoldKey(VK_SHIFT);
        ClickCell(row, col);
        LetKeyGo(VK_SHIFT);
        return Selected();
    };
    ClickCell(4, 3);
    grid.InsertRow("", 2);
    grid.InsertColumn("", DT_LEFT, 1);
    grid.SetColumnWidth(1, 50);
    EXPECT_EQ(selectTo(7, 5), "5,4 to 7,5");
    grid.DeleteRow(1);
    grid.DeleteColumn(1);
    EXPECT_EQ(selectTo(8, 5), "4,3 to 8,5");
    grid.SortTextItems(1, FALSE); // "4,1" comes before "3,1"
    int row = 1;
    while (Text(row, 3) != "4,3") // where it was clicked
        ++row;
    grid.EnsureVisible(row, 3);
    EXPECT_EQ(selectTo(row, 4), std::to_string(row) + ",3 to " + std::to_string(row) + ",4");
}

TEST_F(GridTest, ARowOrColumnBeyondTheLastLeavesTheFocusWhereItIs)
{
    grid.SetFocusCell(3, 4);
    grid.SelectRows(21);
    EXPECT_EQ(Focus() + ", " + Selected(), "3,4, nothing");
    grid.SelectColumn(11);
    EXPECT_EQ(Focus() + ", " + Selected(), "3,4, nothing");
    grid.SetFocus();
    Press(VK_DOWN);
    EXPECT_EQ(Focus(), "4,4");
}
