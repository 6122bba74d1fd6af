// Cells of the extended grid are edited in place.
#include "tests/sheet/SheetFixture.h"

#include "text/ClipboardText.h"

namespace {

// Runs a second grid beside the fixture's own, 4 columns by 20 rows, where each cell's text is its
// own place. A text that turns up in the wrong cell thus gives itself away.
class SheetEditTest : public SheetTest
{
protected:
    struct Edited : TestSheet
    {
        // The answer of OnEditFinish: false keeps the edit open, for cancelled edits as well as
        // finished ones.
        bool mayEnd = true;
        int OnEditFinish(int col, long row, CWnd*, LPCSTR text, BOOL cancelled) override
        {
            Note((cancelled ? "cancelled " : "finished ") + At(col, row) + " " + text);
            return mayEnd;
        }
        void OnCharDown(UINT* key, int) override
        {
            // Tab, return and escape have codes below the space and must not open an edit.
            if (*key >= ' ')
                StartEdit(static_cast<int>(*key));
        }
    } grid;

    SheetEditTest()
    {
        grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 400, 450), &host, 2);
        grid.SetNumberCols(4);
        grid.SetNumberRows(20);
        for (long row = 0; row < 20; ++row)
            for (int col = 0; col < 4; ++col)
                grid.QuickSetText(col, row, TestSheet::At(col, row).c_str());
        grid.SetFocus();
        Pump();
        // Drops the notes of the setup, so that a test sees only its own.
        grid.Take();
    }

    std::string Editor() // where it stands, and its text
    {
        CWnd* const editor = CWnd::GetFocus();
        // An edit counts only if the grid says it is on and its editor has the focus; otherwise
        // keys would go elsewhere.
        if (!grid.Editing().isOn || editor != grid.Editing().editor)
            return "none";
        CString text;
        editor->GetWindowText(text);
        CRect place, cell;
        editor->GetWindowRect(place);
        grid.CellArea().ScreenToClient(place);
        int col = -1;
        long row = -1;
        // The cell is found from where the window stands, one pixel inside its corner, and not
        // from what the grid records about the edit. An editor left behind by a scroll or a sort
        // thus shows up as a wrong cell.
        grid.GetCellFromPoint(place.left + 1, place.top + 1, &col, &row, cell);
        return TestSheet::At(col, row) + " " + LPCSTR(text);
    }
};

}

TEST_F(SheetEditTest, TypingReplacesTheTextAndKeysLeadOn)
{
    // The first letter opens the edit in place of the old text 0,0; the others go to the editor.
    Type("abc");
    EXPECT_EQ(Editor(), "0,0 abc");
    Press(VK_TAB);
    EXPECT_EQ(grid.Take(), "finished 0,0 abc");
    EXPECT_EQ(grid.Text(0, 0), "abc");
    EXPECT_EQ(Editor(), "1,0 1,0");
    Press(VK_RETURN);
    EXPECT_EQ(Editor(), "1,1 1,1");
    Press(VK_ESCAPE);
    // Leaving 1,0 untouched still reports it as finished; only escape reports a cancelled edit.
    EXPECT_EQ(grid.Take(), "finished 1,0 1,0\ncancelled 1,1 1,1");
    EXPECT_EQ(Editor(), "none");
    EXPECT_EQ(CWnd::GetFocus(), &grid.CellArea());

    Type("汉字");
    EXPECT_EQ(Editor(), "1,1 汉字");
    // A click on another cell stores the text and makes that cell current.
    Click(grid.CellArea(), 250, 90);
    EXPECT_EQ(grid.Text(1, 1), "汉字");
    EXPECT_EQ(grid.Current(), "3,4");
}

TEST_F(SheetEditTest, KeysPassHiddenCells)
{
    grid.SetColWidth(1, 0);
    grid.SetColWidth(3, 0);
    grid.SetRowHeight(1, 0);
    grid.StartEdit(0, 0, 0);
    // Columns 1 and 3 and row 1 are hidden. Tab from 2,2 finds nothing visible to its right and
    // wraps to column 0 of the same row; up from row 2 passes row 1.
    const std::pair<int, const char*> steps[] = {
        {VK_TAB, "2,0 2,0"}, {VK_RETURN, "2,2 2,2"}, {VK_TAB, "0,2 0,2"}, {VK_UP, "0,0 0,0"}};
    for (const auto& [key, editor] : steps) {
        Press(key);
        EXPECT_EQ(Editor(), editor) << key;
    }
    // Backwards it wraps too: from column 0 to 2, the last one visible.
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(Editor(), "2,0 2,0");
    Press(VK_ESCAPE);
}

TEST_F(SheetEditTest, ACellThatWasScrolledAwayComesBackToBeEdited)
{
    // Three notches scroll nine rows, but the current cell stays 0,0. Typing goes there and brings
    // the view back.
    Wheel(grid.CellArea(), 50, 50, -3);
    EXPECT_EQ(grid.GetTopRow(), 9);
    Type("7");
    EXPECT_EQ(Editor(), "0,0 7");
    EXPECT_EQ(grid.GetTopRow(), 0);
}

TEST_F(SheetEditTest, WhatIsLeftAsItIsIsNotStored)
{
    CUGCell cell;
    grid.GetCell(2, 2, &cell);
    // The editor shows 3.14 for 3.14159. Storing that text on leaving would lose the other
    // decimals though nothing was typed.
    cell.SetNumber(3.14159);
    cell.SetNumberDecimals(2);
    grid.SetCell(2, 2, &cell);
    // Reads into the outer cell, so the data type checked at the end is that of the last reading.
    const auto value = [&] {
        grid.GetCell(2, 2, &cell);
        return cell.GetNumber();
    };
    grid.StartEdit(2, 2, 0);
    EXPECT_EQ(Editor(), "2,2 3.14");
    Press(VK_DOWN);
    // Down has led the edit on to the next cell; escape ends that one.
    Press(VK_ESCAPE);
    EXPECT_EQ(value(), 3.14159);
    grid.StartEdit(2, 2, 0);
    Type("1,234.5");
    Press(VK_UP);
    EXPECT_EQ(value(), 1234.5);
    EXPECT_EQ(cell.GetDataType(), ugdNumber);
}

TEST_F(SheetEditTest, AnEditThatMayNotEndGoesOn)
{
    grid.mayEnd = false;
    Type("abc");
    // Both ways out are refused, the key and the click, and the click may not move the current
    // cell either.
    Press(VK_TAB);
    EXPECT_EQ(Editor(), "0,0 abc");
    Click(grid.CellArea(), 250, 90);
    EXPECT_EQ(Editor(), "0,0 abc");
    EXPECT_EQ(grid.Current(), "0,0");
    // Escape asks OnEditFinish too, so it could not end the edit while the answer is false.
    grid.mayEnd = true;
    Press(VK_ESCAPE);
    EXPECT_EQ(grid.Text(0, 0), "0,0");
}

TEST_F(SheetEditTest, TheTextStaysWhereItIsAsAnEditBegins)
{
    // Lists the place of every black pixel, so a text that shifts by one pixel gives another
    // string. Two pixels are left out on each side to keep borders out of it.
    const auto ink = [&] { // of the cell 1,1
        CRect cell;
        grid.GetCellRect(1, 1, cell);
        std::string text;
        for (int y = cell.top + 2; y < cell.bottom - 2; ++y)
            for (int x = cell.left + 2; x < cell.right - 2; ++x)
                if (Pixel(grid.CellArea(), x, y) == Colour(RGB(0, 0, 0)))
                    text += std::to_string(x) + "," + std::to_string(y) + " ";
        return text;
    };
    const struct
    {
        int align, border;
        long kind;
        const char* mask;
    } cases[] = {{0, 0, 0, nullptr},
                 {ugaLeft | ugaVCenter, 0, 0, nullptr},
                 {ugaLeft | ugaBottom, ugbLeft | ugbTop, 0, nullptr},
                 {ugaRight, 0, 0, nullptr},
                 {ugaRight | ugaVCenter, ugbRaised, 0, nullptr},
                 {ugaCenter, 0, 0, nullptr},
                 {ugaCenter | ugaVCenter, ugbRight << 4, 0, nullptr},
                 {ugaLeft, 0, kCellWordWrap, nullptr},
                 {ugaRight, 0, kCellWordWrap, nullptr},
                 {ugaLeft, 0, 0, "00.00"},
                 {ugaRight | ugaVCenter, 0, 0, "00.00"}};
    // Leaves room above and below the text, so that top, centred and bottom alignment differ.
    grid.SetRowHeight(1, 31);
    for (const auto& c : cases) {
        CUGCell cell;
        cell.SetText("12.34");
        cell.SetAlignment(c.align);
        cell.SetBorder(c.border);
        cell.SetCellTypeEx(c.kind);
        if (c.mask)
            cell.SetMask(c.mask);
        grid.SetCell(1, 1, &cell);
        // Takes the current cell elsewhere, so that its marking does not colour the picture taken
        // before the edit.
        grid.GotoCell(3, 3);
        grid.RedrawAll();
        const std::string before = ink();
        grid.StartEdit(1, 1, 0);
        // Selected text is not drawn in black, and the caret would add ink of its own; both are
        // removed before the second picture.
        static_cast<CEdit*>(grid.Editing().editor)->SetSel(0, 0);
        HideCaret(*grid.Editing().editor);
        Pump();
        EXPECT_EQ(before, ink()) << "aligned " << c.align << ", border " << c.border << ", kind " << c.kind;
        // Two blank pictures would be equal as well. The size counts characters of the list, not
        // pixels.
        EXPECT_GT(before.size(), 50u);
        Press(VK_ESCAPE);
    }
}

TEST_F(SheetEditTest, ATextTooLongForItsCellStaysOnOneLine)
{
    CEdit* editor = nullptr;
    // Where a character begins in the editor; a negative value means that it has been scrolled out
    // to the left.
    const auto x = [&](int character) { return int(editor->PosFromChar(character).x); };
    for (const int align : {ugaRight, ugaCenter}) {
        grid.QuickSetText(1, 1, "123456789,123456789.00");
        grid.QuickSetAlignment(1, 1, align);
        grid.StartEdit(1, 1, 0);
        editor = static_cast<CEdit*>(grid.Editing().editor);
        EXPECT_EQ(editor->GetLineCount(), 1);
        // The edit opens on the beginning of the text. After the end key the second character is
        // out of view, so the text has scrolled and not wrapped.
        EXPECT_GT(x(1), 0);
        Press(VK_END);
        EXPECT_LT(x(1), 0);
        Press(VK_ESCAPE);

        grid.QuickSetText(1, 1, "1");
        grid.StartEdit(1, 1, 0);
        for (const char figure : std::string("123456789012")) {
            Type(std::string(1, figure).c_str());
            EXPECT_EQ(editor->GetLineCount(), 1);
        }
        EXPECT_LT(x(0), 0); // the last figure shows
        // Six of twelve figures remain and fit again, so the text has to return to its alignment
        // instead of staying scrolled to the left.
        for (int i = 0; i < 6; ++i)
            Press(VK_BACK);
        EXPECT_GT(x(0), 5);
        Press(VK_ESCAPE);
    }
}

TEST_F(SheetEditTest, TheEditorGrowsByWhatItsTextNeeds)
{
    CRect view;
    grid.CellArea().GetClientRect(view);
    // An editor covers whole cells less one pixel. The 48 pixels of 600021 fit into a column of
    // 54, giving 53; a column of 53 is too narrow, so it takes two: 2 * 53 - 1 = 105. When the row
    // is used up it grows downwards, to 2 * 20 - 1 = 39.
    const struct
    {
        int colWidth;
        const char *text, *typed;
        int width, height;
    } cases[] = {
        {54, "600021", "", 53, 19}, // 48 pixels
        {54, "60002", "1", 53, 19},
        {53, "600021", "", 105, 19}, // with the cell beside it
        {53, "60002", "1", 105, 19},
        {60, "600021 600021", "", 119, 19},
        {50, "", "600021 600021 600021", 199, 19},
        {50, "", "a text that goes on and on, over all that there is of this row", view.right - 1, 39},
    };
    grid.SetNumberCols(10);
    grid.SetUniformRowHeight(1);
    grid.SetDefRowHeight(20);
    // The first column is locked in the second round; growing across the border of the locked part
    // must give the same sizes.
    for (const int locked : {0, 1}) {
        grid.LockColumns(locked);
        for (const auto& c : cases) {
            for (int col = 0; col < 10; ++col)
                grid.SetColWidth(col, c.colWidth);
            grid.QuickSetText(0, 1, c.text);
            grid.StartEdit(0, 1, 0);
            // Puts the caret behind the text, so that 60002 with a typed 1 needs as much as 600021
            // does from the start.
            Press(VK_END);
            Type(c.typed);
            CRect place;
            CWnd::GetFocus()->GetWindowRect(place);
            EXPECT_EQ(place.Size(), CSize(c.width, c.height)) << c.colWidth << ": " << c.text << c.typed;
            Press(VK_ESCAPE);
        }
    }
}

TEST_F(SheetEditTest, TheEditorFollowsItsCell)
{
    grid.StartEdit(1, 3, 'x');
    grid.InsertRow(0);
    EXPECT_EQ(Editor(), "1,4 x");
    // Deleting row 2 moves the edit from row 4 to 3, and the new column in front moves it from 1
    // to 2.
    grid.DeleteRow(2);
    grid.InsertCol(0);
    EXPECT_EQ(Editor(), "2,3 x");
    grid.SortBy(2, 2); // the highest row comes first
    // Taken before the edit ends, to be compared with the row where the text is really stored.
    const std::string place = Editor();
    Press(VK_UP);
    Press(VK_ESCAPE);
    int found = 0;
    for (long row = 0; row < grid.GetNumberRows(); ++row) {
        if (grid.Text(2, row) == "x") {
            ++found;
            // The neighbour was at 2,3 when the grid was filled, as the edited cell was at 1,3. It
            // shows that the text went into its own row and not into the one that took its place.
            EXPECT_EQ(grid.Text(3, row), "2,3");
            EXPECT_EQ(place, TestSheet::At(2, row) + " x");
        }
    }
    EXPECT_EQ(found, 1);

    // Letters sort behind the figures of the other rows, so this row goes from 0 to 19, the last
    // of twenty.
    grid.QuickSetText(1, 0, "last");
    grid.StartEdit(1, 0, 'y');
    grid.SortBy(1);
    EXPECT_EQ(Editor(), "1,19 y"); // in view
    EXPECT_EQ(grid.Current(), "1,19");
    Press(VK_ESCAPE);

    grid.StartEdit(1, 6, 'z');
    // The target counts the columns before the move: taking column 1 out shifts the place before 4
    // to 3. Moving column 0 behind all five then brings the edit from 3 to 2.
    grid.MoveColPosition(1, 4, TRUE);
    EXPECT_EQ(Editor(), "3,6 z");
    grid.MoveColPosition(0, 5, TRUE);
    EXPECT_EQ(Editor(), "2,6 z");
    Press(VK_ESCAPE);

    // The check below wants the cancellation as the first note, so older ones are cleared.
    grid.Take();
    grid.StartEdit(2, 5, 'y');
    grid.DeleteRow(5);
    EXPECT_EQ(Editor(), "none");
    EXPECT_EQ(grid.Take().find("cancelled"), 0u);
}

// As when they are pasted.
TEST_F(SheetEditTest, AmongFiguresATypedTextStaysWhole)
{
    for (const auto& [typed, shown] :
         {std::pair("1.2万", "1.2万"), {"１２", "１２"}, {"abc", "abc"}, {"1,234.5", "1,234.5"}}) {
        // Makes the cell numeric again for each text. Reading only the leading figures would turn
        // 1.2万 into 1.2.
        grid.QuickSetNumber(0, 0, 7);
        grid.StartEdit(0, 0, 0);
        Type(typed);
        Press(VK_RETURN);
        EXPECT_EQ(grid.Text(0, 0), shown);
        Press(VK_ESCAPE);
    }
    CUGCell cell;
    grid.GetCell(0, 0, &cell);
    // Holds for the last text of the list, which is a number with a separator; it has to stay
    // last.
    EXPECT_EQ(cell.GetNumber(), 1234.5);
    EXPECT_EQ(cell.GetDataType(), ugdNumber);
}

TEST_F(SheetEditTest, AMaskAdmitsWhatFits)
{
    // The mask puts in its own signs: ab12 becomes ab-12. What does not fit its place is dropped,
    // as the leading 1 of 1ab1 is, and so is what comes after the last place, the d of a汉cd. A
    // Chinese character takes one place.
    const struct
    {
        const char *mask, *typed, *text;
    } cases[] = {{"LL-99", "ab12", "ab-12"},
                 {"LL-99", "1ab1", "ab-1"},
                 {"\\(999\\)", "1", "(1"},
                 {"&&&", "a汉cd", "a汉c"},
                 {"0000-00-00", "20240102", "2024-01-02"},
                 {"00.00", "12.34", "12.34"},
                 {"####-##-##", "20240305", "2024-03-05"}, // whose places admit the dash as well
                 {"####-##-##", "2024-03-05", "2024-03-05"},
                 {"&&-&&", "ab12", "ab-12"}};
    for (const auto& c : cases) {
        grid.QuickSetText(0, 0, "");
        grid.QuickSetMask(0, 0, c.mask);
        grid.StartEdit(0, 0, 0);
        Type(c.typed);
        EXPECT_EQ(Editor(), std::string("0,0 ") + c.text) << c.mask;
        Press(VK_ESCAPE);
    }
}

TEST_F(SheetEditTest, ACharacterThatAMaskRefusesErasesNothing)
{
    grid.QuickSetText(0, 0, "2024-01-02");
    grid.QuickSetMask(0, 0, "0000-00-00");
    // Opening with a refused letter leaves the text whole but still selected, so the first digit
    // that fits replaces all of it.
    grid.StartEdit(0, 0, 'a');
    Type("b");
    EXPECT_EQ(Editor(), "0,0 2024-01-02");
    Type("3");
    EXPECT_EQ(Editor(), "0,0 3");
}

// A digit in the wrong place may not push the last ones out: the cell would keep another date.
TEST_F(SheetEditTest, AFullMaskTakesOnlyWhatReplacesSomething)
{
    // Without a selection a full mask takes nothing. With two places selected, a pasted 1231 gives
    // only its 12. In 2024-01 two of eight digits are free, so 1999 gives 19 and the rest moves
    // up: 19 and 202401 make 1920-24-01.
    const struct
    {
        const char *mask, *text;
        // Counted in characters, with the mask's own signs included: 5 to 7 is the month of
        // 2024-01-03.
        int start, end; // selected
        const char *typed, *pasted, *result;
    } cases[] = {{"0000-00-00", "2024-01-03", 5, 5, "1", "", "2024-01-03"},
                 {"0000-00-00", "2024-01-03", 5, 5, "", "12", "2024-01-03"},
                 {"0000-00-00", "2024-01-03", 4, 5, "1", "", "2024-01-03"}, // the mask's own stands for nothing
                 {"0000-00-00", "2024-01-03", 4, 4, "-1", "", "2024-01-03"},
                 {"0000-00-00", "2024-01-03", 5, 7, "12", "", "2024-12-03"},
                 {"0000-00-00", "2024-01-03", 5, 7, "", "1231", "2024-12-03"},
                 {"0000-00-00", "2024-01-03", 0, 10, "", "日期 2023/12/31", "2023-12-31"},
                 {"0000-00-00", "2024-01", 0, 0, "", "1999", "1920-24-01"}, // as much as there is room for
                 {"\\(999\\)", "(123)", 2, 2, "4", "", "(123)"},
                 {"\\(999\\)", "(123)", 1, 2, "4", "", "(423)"},
                 {"####-##-##", "2024-03-05", 9, 10, "6", "", "2024-03-06"},
                 {"####-##-##", "2024-03-05", 5, 7, "12", "", "2024-12-05"},
                 {"####-##-##", "2024-03-05", 0, 10, "", "20231231", "2023-12-31"},
                 {"LL99", "ab12", 1, 2, "x", "", "ax12"},
                 {"LL99", "ab1", 1, 1, "x", "", "ab1"}, // a letter behind it would have no place
                 {"&&&", "汉字a", 2, 2, "b", "", "汉字a"},
                 {"&&&", "汉字a", 0, 2, "卖", "", "卖字a"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::string(c.text) + " with " + c.typed + c.pasted + " at " + std::to_string(c.start));
        grid.QuickSetText(0, 0, c.text);
        grid.QuickSetMask(0, 0, c.mask);
        grid.StartEdit(0, 0, 0);
        // The selection is meant for exactly this text; if another stood there, the rest of the
        // test would say nothing.
        ASSERT_EQ(Editor(), std::string("0,0 ") + c.text);
        static_cast<CEdit*>(grid.Editing().editor)->SetSel(c.start, c.end);
        Type(c.typed);
        if (*c.pasted) {
            PutOnClipboard(grid, c.pasted);
            Press(VK_CONTROL, 'V');
        }
        // Return stores the text, so the result is read from the cell and not from the editor. It
        // may lead on to another edit, which escape ends.
        Press(VK_RETURN);
        EXPECT_EQ(grid.Text(0, 0), c.result);
        Press(VK_ESCAPE);
    }
}

TEST_F(SheetEditTest, ReadOnlyCellsAreNotEditedAndHeadingsAre)
{
    CUGCell cell;
    grid.GetCell(1, 1, &cell);
    cell.SetReadOnly(1);
    grid.SetCell(1, 1, &cell);
    // StartEdit returns 1 when it refuses and 0 when the editor is open.
    EXPECT_EQ(grid.StartEdit(1, 1, 0), 1);
    EXPECT_EQ(grid.StartEdit(2, -1, 0), 0);
    Type("head");
    Press(VK_RETURN);
    EXPECT_EQ(grid.Text(2, -1), "head");
    // Return in a heading ends the edit without leading on or scrolling; down then goes from the
    // heading to the first row.
    EXPECT_EQ(grid.GetTopRow(), 0);
    EXPECT_FALSE(grid.Editing().isOn);
    Press(VK_DOWN);
    EXPECT_EQ(grid.Current(), "2,0");
}

TEST_F(SheetEditTest, AnEditEndsWithItsGrid)
{
    Type("abc");
    // Destroying the window cancels the edit, and the host still gets its notice. The cell's text
    // can be read afterwards and is the old one.
    grid.DestroyWindow();
    EXPECT_EQ(grid.Take(), "cancelled 0,0 abc");
    EXPECT_EQ(grid.Text(0, 0), "0,0");
}

TEST_F(SheetEditTest, InCancelModeAnEditEndsWithTheGridsFocus)
{
    grid.SetCancelMode(1);
    Type("abc");
    // A click inside the grid still stores the text and makes 1,4 current.
    Click(grid.CellArea(), 150, 90);
    EXPECT_EQ(grid.Text(0, 0), "abc");
    Type("def");
    // Here the focus leaves the grid altogether, and def is dropped: the cell keeps its old text.
    host.SetFocus();
    EXPECT_EQ(grid.Text(1, 4), "1,4");
}
