// Cells of the extended grid as text: copying, cutting, pasting, dragging, finding and replacing.
#include "tests/sheet/SheetFixture.h"

#include "afxdlgs.h"

namespace {

// Puts letters into the corner of the fixture's grid and offers steps for text and for the find
// dialog. Row gives four cells as one string, so a test can see at once what changed and that the
// neighbours did not. Ask plays the open dialog's part by sending the grid the message that the
// dialog would send.
class SheetTextTest : public SheetTest
{
protected:
    SheetTextTest()
    {
        sheet.SetMultiSelectMode(1);
        for (long row = 0; row < 4; ++row)
            for (int col = 0; col < 4; ++col)
                sheet.QuickSetText(col, row, std::string(1, static_cast<char>('a' + row * 4 + col)).c_str());
    }
    // The cell is read first and written back whole, so its text survives the change.
    void MakeReadOnly(int col, long row)
    {
        CUGCell cell;
        sheet.GetCell(col, row, &cell);
        cell.SetReadOnly(1);
        sheet.SetCell(col, row, &cell);
    }
    std::string Row(long row)
    {
        return sheet.Text(0, row) + sheet.Text(1, row) + sheet.Text(2, row) + sheet.Text(3, row);
    }

    // What a person does in the find dialog.
    void Ask(DWORD flags, const char* find, const char* by = "")
    {
        if (!dialog)
            dialog = Open();
        strcpy(dialog->m_fr.lpstrFindWhat, find);
        strcpy(dialog->m_fr.lpstrReplaceWith, by);
        dialog->m_fr.Flags = flags;
        sheet.SendMessage(RegisterWindowMessage(FINDMSGSTRING), 0, reinterpret_cast<LPARAM>(&dialog->m_fr));
        Pump();
    }
    // The grid does not hand out its dialog, so it is looked for among the top windows. Windows
    // that MFC does not own in this thread give null, and the cast passes that on.
    CFindReplaceDialog* Open()
    {
        sheet.ReplaceDialog();
        EXPECT_EQ(sheet.FindDialog(), 1); // one at a time
        for (HWND w = ::GetTopWindow(nullptr); w; w = ::GetWindow(w, GW_HWNDNEXT))
            if (const auto found = dynamic_cast<CFindReplaceDialog*>(CWnd::FromHandlePermanent(w)))
                return found;
        return nullptr;
    }
    CFindReplaceDialog* dialog = nullptr;
};

}

TEST_F(SheetTextTest, WholeRowsAreCopiedWhole)
{
    sheet.SetHighlightRow(TRUE);
    sheet.SetMultiSelectMode(1);
    // Only column 1 is named, but with rows highlighted whole the copy starts at column 0.
    sheet.SelectRange(1, 0, 1, 1);
    sheet.CopySelected();
    CString text;
    sheet.CopyFromClipBoard(&text);
    EXPECT_TRUE(std::string(text).starts_with("a\tb\tc\td\t")) << text;
    EXPECT_NE(std::string(text).find("\ne\tf\tg\th\t"), std::string::npos) << text;
}

TEST_F(SheetTextTest, CopiedCellsArePastedInTheirPlaces)
{
    sheet.SelectRange(0, 0, 1, 1);
    EXPECT_EQ(sheet.CopySelected(), 0);
    CString text;
    EXPECT_EQ(sheet.CopyFromClipBoard(&text), 0);
    EXPECT_STREQ(text, "a\tb\ne\tf");
    sheet.GotoCell(8, 98);
    EXPECT_EQ(sheet.Paste(), 0);
    // The block of two by two just fits into the last corner: "a" goes to 8,98 and "f" to 9,99.
    EXPECT_EQ(sheet.Text(9, 99), "f");

    MakeReadOnly(2, 2);
    sheet.GotoCell(1, 2);
    text = "1\t2\t3\r\n4\t\t6\r\n"; // ends in a line break
    sheet.Paste(text);
    // The read-only "k" stays, and the "2" meant for it is dropped, not moved to the next cell. In
    // the row below, the empty field between two tabs clears its cell.
    EXPECT_EQ(Row(2), "i1k3");
    EXPECT_EQ(Row(3), "m4(none)6");
    // The break at the end does not count as one more row, so the cell below is untouched.
    EXPECT_EQ(sheet.Text(1, 4), "1,4");

    sheet.GotoCell(-1, 1); // a heading, whose neighbours are cells
    text = "x\ty\tz";
    // Refused whole. Otherwise "y" and "z" would land in the cells beside the heading.
    EXPECT_EQ(sheet.Paste(text), 1);
    EXPECT_EQ(Row(1), "efgh");
}

TEST_F(SheetTextTest, AmongFiguresAPastedFigureIsOne)
{
    CUGCell cell;
    sheet.GetColDefault(1, &cell);
    cell.SetNumberDecimals(2);
    sheet.SetColDefault(1, &cell);
    sheet.GetColDefault(3, &cell);
    cell.SetDataType(ugdNumber);
    sheet.SetColDefault(3, &cell);
    // With its own cell gone, the column's default decides what a pasted text becomes here.
    sheet.DeleteCell(3, 1);
    const struct
    {
        const char *pasted, *shown;
        short type;
    } cases[] = {{"66", "66.00", ugdNumber},    {"1,702.4", "1,702.40", ugdNumber},
                 {" -.5 ", "-0.50", ugdNumber}, {"停牌", "停牌", ugdText},
                 {"12%", "12%", ugdText},       {"3,4", "3,4", ugdText}};
    for (const bool isCut : {false, true}) {
        for (const auto& c : cases) {
            // Each case starts from a figure. After a cut the cell is empty, and what is pasted
            // must still come out as a figure.
            sheet.QuickSetNumber(1, 1, 7);
            sheet.GotoCell(1, 1);
            if (isCut)
                sheet.CutSelected();
            CString text = c.pasted;
            sheet.Paste(text);
            EXPECT_EQ(sheet.Text(1, 1), c.shown) << isCut;
            sheet.GetCell(1, 1, &cell);
            EXPECT_EQ(cell.GetDataType(), c.type) << c.pasted;
        }
    }
    sheet.GotoCell(2, 1);
    CString text = "66\t66";
    sheet.Paste(text);
    sheet.GetCell(2, 1, &cell);
    // This cell held the text "g", so even "66" stays text.
    EXPECT_EQ(cell.GetDataType(), ugdText);
    sheet.GetCell(3, 1, &cell); // where the column says what it holds
    EXPECT_EQ(cell.GetDataType(), ugdNumber);
}

TEST_F(SheetTextTest, NothingIsCutThatIsNotOnTheClipboard)
{
    MakeReadOnly(1, 1);
    sheet.SelectRange(0, 1, 2, 1);
    // The cut has to put the text on the clipboard first: when that fails, no cell may be cleared.
    FailNext(Fault::Clipboard);
    EXPECT_NE(sheet.CutSelected(), 0);
    EXPECT_EQ(Row(1), "efgh");
    EXPECT_EQ(sheet.CutSelected(), 0);
    // The read-only "f" stays in its cell but is copied with the others.
    EXPECT_EQ(Row(1), "(none)f(none)h");
    CString text;
    sheet.CopyFromClipBoard(&text);
    EXPECT_STREQ(text, "e\tf\tg");
}

// Held, a key comes again and again.
TEST_F(SheetTextTest, WhatWasCopiedOrCutStaysOnTheClipboard)
{
    MakeReadOnly(1, 1);
    sheet.SelectRange(0, 0, 1, 1);
    for (const bool cuts : {false, true}) {
        // The second and third cut find the cells already empty. They must report success and not
        // replace the clipboard's text with empty fields.
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(cuts ? sheet.CutSelected() : sheet.CopySelected(), 0);
        CString text;
        sheet.CopyFromClipBoard(&text);
        EXPECT_STREQ(text, "a\tb\ne\tf") << cuts;
    }
    EXPECT_EQ(Row(0) + Row(1), "(none)(none)cd(none)fgh");
}

TEST_F(SheetTextTest, ACellStaysOneWhateverItHolds)
{
    sheet.QuickSetText(0, 0, "two\nlines");
    sheet.QuickSetText(1, 0, "1,234.50");
    sheet.QuickSetText(1, 1, "");
    sheet.SelectRange(0, 0, 1, 1);
    sheet.CopySelected();
    sheet.GotoCell(2, 2);
    sheet.Paste();
    // The line break within the cell did not start a new row, and the comma in the figure did not
    // split it.
    EXPECT_EQ(Row(2), "ijtwo\nlines1,234.50");
    // The empty text copied from 1,1 cleared the "p" at 3,3; the last check shows that nothing
    // went beyond the two by two cells.
    EXPECT_EQ(Row(3), "mne(none)");
    EXPECT_EQ(sheet.Text(2, 4) + sheet.Text(4, 2), "2,44,2");
}

TEST_F(SheetTextTest, HiddenCellsAreNeitherCutNorPastedOver)
{
    sheet.SetRowHeight(1, 0), sheet.SetColWidth(1, 0);
    sheet.SelectRange(0, 0, 2, 2);
    sheet.CutSelected();
    // Only the four shown corners of the block are cut. Row 1 and the letters b and j are hidden
    // and stay.
    EXPECT_EQ(Row(0) + Row(1) + Row(2), "(none)b(none)defgh(none)j(none)l");
    sheet.GotoCell(0, 0);
    sheet.Paste();
    CString text = "1\t2\n3\t4";
    EXPECT_EQ(Row(0) + Row(1) + Row(2), "abcdefghijkl");
    sheet.GotoCell(0, 0);
    sheet.Paste(text);
    // A text from elsewhere steps over hidden lines as well: "2" goes to column 2 and the second
    // line to row 2.
    EXPECT_EQ(Row(0) + Row(1) + Row(2), "1b2defgh3j4l");
}

TEST_F(SheetTextTest, DraggedCellsFallWhereThePointerIs)
{
    struct Taking : TestSheet
    {
        DROPEFFECT OnDragEnter(COleDataObject*) override { return DROPEFFECT_COPY; }
        DROPEFFECT OnDragOver(COleDataObject*, int, long) override { return DROPEFFECT_COPY; }
        DROPEFFECT OnDragDrop(COleDataObject*, int, long) override { return DROPEFFECT_COPY; }
    } grid;
    // Placed below the fixture's grid, so both are in sight for one drag.
    grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 250, 400, 450), &host, 2);
    grid.SetNumberCols(5);
    grid.SetNumberRows(5);
    grid.SetMultiSelectMode(1);
    grid.DragDropTarget(TRUE);
    grid.GotoCell(0, 0);
    Pump();
    const auto drop = [&](CPoint at) {
        sheet.SelectRange(0, 0, 1, 0);
        Hold(sheet.CellArea(), Middle(0, 0).x, Middle(0, 0).y);
        // Selected once more, because pressing the button on a cell has changed the selection.
        // What is queued by Meanwhile then runs inside StartDragDrop, which returns only when the
        // drag is over.
        sheet.SelectRange(0, 0, 1, 0);
        Meanwhile([&grid, at] { MoveTo(grid.CellArea(), at.x, at.y); });
        Meanwhile([] { LetGo(); });
        sheet.StartDragDrop();
    };
    HoldKey(VK_SHIFT); // which would extend a selection
    drop({160, 30});
    LetKeyGo(VK_SHIFT);
    EXPECT_EQ(grid.Text(2, 1) + grid.Text(3, 1) + grid.Text(0, 0), "ab(none)");
    // A target that refuses the move to the cell gets nothing, and what was dropped before stays.
    grid.allows = [](const std::string&) { return 0; };
    drop({10, 70});
    EXPECT_EQ(grid.Text(0, 3) + grid.Text(2, 1), "(none)a");

    grid.allows = [](const std::string&) { return 1; };
    grid.SetNumberRows(50);
    Hold(sheet.CellArea(), Middle(0, 0).x, Middle(0, 0).y);
    std::string views;
    // Negative numbers count from the lower edge. Each move differs from the one before, so the
    // pointer really moves.
    for (const int y : {-3, -4, -3, 3, 4}) // near the lower edge, then the upper one
        Meanwhile([&, y] {
            MoveTo(grid.CellArea(), 100 + y, y < 0 ? grid.Sheet().m_gridHeight + y : y);
            // Written before the grid has handled this move, so each entry shows the effect of the
            // one before: 0 at first, 1 2 3 after the three low points, then 2, and 1 from the
            // last step.
            views += std::to_string(grid.GetTopRow()) + " ";
        });
    // Escape ends the drag without a drop.
    Meanwhile([&] { views += std::to_string(grid.GetTopRow()), Press(VK_ESCAPE); });
    sheet.StartDragDrop();
    EXPECT_EQ(views, "0 1 2 3 2 1"); // each move was handled after its step
}

TEST_F(SheetTextTest, AnOpenFindDialogComesToTheFrontWhenItIsAskedForAgain)
{
    dialog = Open();
    const HWND typedInto = ::GetFocus();
    EXPECT_TRUE(::IsChild(*dialog, typedInto));
    for (const auto ask : {&CUGCtrl::FindDialog, &CUGCtrl::ReplaceDialog}) {
        sheet.SetFocus();
        EXPECT_EQ((sheet.*ask)(), 1);
        // The focus must return to the very field that had it, not just to the dialog.
        EXPECT_EQ(::GetFocus(), typedInto);
        EXPECT_EQ(::GetActiveWindow(), dialog->m_hWnd);
    }
    dialog->DestroyWindow();
}

// Or it would replace what nobody sees, or what the next page shows there.
TEST_F(SheetTextTest, AFindDialogClosesWithThePageThatItSearches)
{
    // The grid itself is hidden, then the window that holds it. The second Open also needs the
    // first dialog to be gone.
    for (const HWND page : {sheet.m_hWnd, host.m_hWnd}) {
        Open();
        ::ShowWindow(page, SW_HIDE);
        ::ShowWindow(page, SW_SHOW);
        Pump();
        EXPECT_FALSE(sheet.IsFindDialogOpen());
    }
}

TEST_F(SheetTextTest, WhatACellShowsIsFound)
{
    CUGCell cell;
    sheet.GetColDefault(1, &cell);
    cell.SetNumberDecimals(2);
    sheet.SetColDefault(1, &cell);
    sheet.QuickSetNumber(1, 2, 107.16);
    sheet.QuickSetText(2, 3, "B");
    // The host shows another text than the one stored, and the search has to go by what is shown:
    // "B" is not found.
    sheet.getCell = [](int col, long row, CUGCell* shown) {
        if (col == 2 && row == 3)
            shown->SetText("买入");
    };
    sheet.MoveColPosition(1, 4, TRUE); // the source's columns stay
    const struct
    {
        // 107.16 has no exact binary form; the long digits are what is stored, the two decimals
        // what is shown.
        const char *text, *at;
    } cases[] = {{"107.16", "1,2"}, {"107.15999999999999658939", "none"}, {"买入", "2,3"}, {"B", "none"}};
    for (const auto& c : cases) {
        CString text = c.text;
        int col = 0;
        long row = 0;
        const bool isFound = sheet.FindFirst(&text, &col, &row, 8) == 0;
        EXPECT_EQ(isFound ? TestSheet::At(col, row) : "none", c.at) << c.text;
    }
}

TEST_F(SheetTextTest, ReplacingChangesWhatWasFoundAndEndsAfterOneRound)
{
    const char* texts[] = {"ab", "xaby", "AB", "abc"};
    for (long row = 0; row < 4; ++row)
        sheet.QuickSetText(1, row, texts[row]);
    sheet.SetNumberRows(4);
    MakeReadOnly(1, 3);
    sheet.GotoCell(1, 3);
    Ask(FR_DOWN | FR_FINDNEXT | FR_WHOLEWORD | FR_MATCHCASE, "ab");
    EXPECT_EQ(sheet.Current(), "1,0");
    // Only row 0 fits whole and in case, so the search goes round once and ends on the same cell.
    Ask(FR_DOWN | FR_FINDNEXT | FR_WHOLEWORD | FR_MATCHCASE, "ab");
    EXPECT_EQ(sheet.Current(), "1,0");
    Ask(FR_DOWN | FR_FINDNEXT, "ab");
    // Without the whole-word flag the "ab" inside "xaby" counts too.
    EXPECT_EQ(sheet.Current(), "1,1");
    Ask(FR_DOWN | FR_REPLACE, "ab", "q");
    EXPECT_EQ(sheet.Text(1, 1), "xqy");
    Ask(FR_DOWN | FR_REPLACEALL | FR_WHOLEWORD, "ab", "Ab"); // matches still, ignoring case
    // Row 2 held "AB" and was changed. Row 3 is read-only and has more than the word, so it keeps
    // "abc".
    EXPECT_EQ(sheet.Text(1, 0) + sheet.Text(1, 2) + sheet.Text(1, 3), "AbAbabc");
    Ask(FR_DOWN | FR_REPLACEALL, "a", "aa");
    EXPECT_EQ(sheet.Text(1, 0), "Ab");

    sheet.QuickSetNumber(1, 2, 1250.5);
    Ask(FR_DOWN | FR_REPLACEALL, "50", "70"); // a figure stays one
    CUGCell cell;
    sheet.GetCell(1, 2, &cell);
    EXPECT_EQ(cell.GetDataType(), ugdNumber);
    // The replacement works on the shown "1,250.5" and reads the result, "1,270.5", as a number
    // again.
    EXPECT_EQ(cell.GetNumber(), 1270.5);
    EXPECT_EQ(sheet.Current(), "1,2");
    Ask(FR_DOWN | FR_REPLACEALL, "270", "3700");
    // "1,270.5" turns into "1,3700.5", which is read as 13700.5 and shown with its comma in the
    // right place.
    EXPECT_EQ(sheet.Text(1, 2), "13,700.5");
    Ask(FR_DOWN | FR_REPLACEALL, "700.5", "?"); // and what is none any more is not lost
    EXPECT_EQ(sheet.Text(1, 2), "13,?");
    sheet.QuickSetNumber(1, 2, 1270.5);
    sheet.SetNumberRows(100);
    sheet.SetTopRow(50);
    Ask(FR_DOWN | FR_FINDNEXT, "1,270"); // the only one, which is current
    // A match that is already current still has to be scrolled into view, here from row 50 back to
    // row 2.
    EXPECT_EQ(sheet.GetTopRow(), 2);
    EXPECT_TRUE(FindWindowEx(dialog->m_hWnd, nullptr, "Button", "匹配整个单元格"));

    // The answer is arranged beforehand, because Ask does not come back while the message box
    // waits.
    Answer(IDOK);
    Ask(FR_DOWN | FR_FINDNEXT, "zzz");
    EXPECT_EQ(Asked().text, "Item not found");
    dialog->DestroyWindow();
    Pump();
    EXPECT_FALSE(sheet.IsFindDialogOpen());
}

TEST_F(SheetTextTest, APersonFindsAndReplacesWhatIsShown)
{
    for (const auto& [col, row] : {std::pair(0, 0), {1, 0}, {0, 1}, {2, 2}})
        sheet.QuickSetText(col, row, "xx");
    sheet.SetColWidth(1, 0), sheet.SetRowHeight(1, 0);
    sheet.FindInAllCols(TRUE);
    sheet.GotoCell(0, 0);
    Ask(FR_DOWN | FR_FINDNEXT, "xx");
    // The matches at 1,0 and 0,1 are hidden, so the next one after 0,0 is 2,2.
    EXPECT_EQ(sheet.Current(), "2,2");
    Ask(FR_DOWN | FR_REPLACEALL, "xx", "y");
    // Only the shown two became "y"; both hidden cells still hold "xx".
    EXPECT_EQ(Row(0) + Row(1) + Row(2), "yxxcdxxfghijyl");
    Answer(IDOK);
    Ask(FR_DOWN | FR_FINDNEXT, "xx");
    EXPECT_EQ(Asked().text, "Item not found");
    CString text = "xx";
    int col = 1;
    long row = 0;
    EXPECT_EQ(sheet.FindFirst(&text, &col, &row, 0), 0); // a host finds its record by a hidden column

    // Column 0 goes to the end and is then cut off by the smaller count. Source column 9 now
    // stands at place 8, and the search must still reach it.
    sheet.MoveColPosition(0, 9, FALSE);
    sheet.SetNumberCols(9);
    Ask(FR_DOWN | FR_FINDNEXT, "9,50");
    EXPECT_EQ(sheet.Current(), "8,50");
    sheet.DeleteRow(50); // what is looked for next begins there
    Ask(FR_DOWN | FR_FINDNEXT, "9,5");
    // After the deletion "9,51" stands in row 50, where the last match was. A search starting one
    // row lower would skip it and stop at "9,52".
    EXPECT_EQ(sheet.Text(8, sheet.GetCurrentRow()), "9,51");
    dialog->DestroyWindow();
}
