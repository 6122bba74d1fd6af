/*
 * Drives a grid with simulated keys, clicks and drags, and compares the clipboard's text and the
 * cells' texts with what is expected. The tests share a block of nine known cells that one string
 * describes, so a wrong write to a neighbour shows up too. Text goes to and from the clipboard
 * through plain Windows calls, past the grid's own code, so that copying and pasting can be
 * checked apart from each other. The drag tests build on the same block, add a second grid, and
 * lay up the steps of a drag before the mouse move that starts it.
 */
#include "GridFixture.h"

#include "grid/GridDropTarget.h"

namespace {

// Rows 2 to 4 and columns 2 to 4 hold a to i.
class GridClipboardTest : public GridTest
{
protected:
    GridClipboardTest()
    {
        // i / 3 picks the row and i % 3 the column, so i = 5 puts f into row 3, column 4.
        for (int i = 0; i < 9; ++i)
            grid.SetItemTextFmt(2 + i / 3, 2 + i % 3, "%c", 'a' + i);
    }
    // Clicks one corner and Shift-clicks the other. Shift has to be let go again, or the clicks
    // and keys that follow would come with it held.
    void Select(int row, int col, int lastRow, int lastCol)
    {
        ClickCell(row, col);
        HoldKey(VK_SHIFT);
        ClickCell(lastRow, lastCol);
        LetKeyGo(VK_SHIFT);
    }
    // Gives the nine texts as one string, with a bar between columns and a slash between rows. The
    // untouched block reads a|b|c/d|e|f/g|h|i.
    std::string Block() const
    {
        std::string texts;
        // The slash is added after row has gone up, so the condition looks at the coming row and
        // no slash follows the last one.
        for (int row = 2; row < 5; ++row, texts += row < 5 ? "/" : "")
            for (int col = 2; col < 5; ++col)
                texts += Text(row, col) + (col < 4 ? "|" : "");
        return texts;
    }
    static void Offer(const std::string& bytes) // as another program does
    {
        OpenClipboard(nullptr);
        // Drops the formats left from an earlier copy, so that this text is what a paste finds.
        EmptyClipboard();
        const HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE, bytes.size());
        memcpy(GlobalLock(memory), bytes.data(), bytes.size());
        GlobalUnlock(memory);
        // Once this succeeds the memory belongs to the system, which is why it is not freed here.
        SetClipboardData(CF_TEXT, memory);
        CloseClipboard();
    }
    static std::string Offered()
    {
        OpenClipboard(nullptr);
        const HANDLE memory = GetClipboardData(CF_TEXT);
        // The text is copied into a string while the clipboard is still open, because the memory
        // is not ours to keep. With no CF_TEXT there, the word "nothing" stands for it.
        const std::string text = memory ? static_cast<const char*>(GlobalLock(memory)) : "nothing";
        GlobalUnlock(memory);
        CloseClipboard();
        return text;
    }
};

TEST_F(GridClipboardTest, CopiesWhatIsSelectedAndShown)
{
    // The cases build on each other, so their order matters. A masked cell is copied as six stars
    // whatever its length, and an unselected one as an empty field that keeps the columns in line.
    // Hidden column 3 goes together with its tab, but hidden column 4, the last one selected,
    // leaves the tab after a. Hiding row 3 likewise leaves the line break of row 2.
    const struct
    {
        std::function<void()> prepare;
        const char* copied;
    } cases[] = {
        {[] {}, "a\tb\tc\r\nd\te\tf"},
        {[&] { grid.SetItemState(2, 3, GV_STATE_SELECTED | GV_STATE_MASKED); }, "a\t******\tc\r\nd\te\tf"},
        {[&] { grid.SetItemState(2, 3, 0); }, "a\t\tc\r\nd\te\tf"},
        {[&] { grid.SetColumnWidth(3, 0); }, "a\tc\r\nd\tf"},
        {[&] { grid.SetColumnWidth(4, 0); }, "a\t\r\nd\t"},
        {[&] { grid.SetRowHeight(3, 0); }, "a\t\r\n"},
    };
    Select(2, 2, 3, 4);
    for (const auto& [prepare, copied] : cases) {
        prepare();
        Press(VK_CONTROL, 'C');
        EXPECT_EQ(Offered(), copied);
    }
}

TEST_F(GridClipboardTest, CuttingEmptiesOnlyWhatWasCopied)
{
    // b is masked and column 4 gets hidden, so the real texts of b, c and f do not reach the
    // clipboard, and the cut has to leave them in place.
    grid.SetItemState(2, 3, GV_STATE_MASKED);
    Select(2, 2, 3, 4);
    grid.SetColumnWidth(4, 0);
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(Offered(), "a\t******\t\r\nd\te\t");
    EXPECT_EQ(Block(), "|b|c/||f/g|h|i");
    // Delete copies nothing, so it has no reason to spare them: b, c and f go as well.
    Press(VK_DELETE);
    EXPECT_EQ(Block(), "||/||/g|h|i");
}

TEST_F(GridClipboardTest, WhatWasCutStaysThoughTheKeyIsPressedAgain)
{
    grid.SetItemState(2, 4, GV_STATE_READONLY);
    Select(2, 2, 2, 4);
    // The second X comes with Control still held, when a and b are already empty. If it copied
    // again, the clipboard would hold two empty fields and c in place of the texts just cut. The
    // read-only c is copied but not emptied.
    Press(VK_CONTROL, 'X', 'X');
    EXPECT_EQ(Offered(), "a\tb\tc");
    EXPECT_EQ(Block(), "||c/d|e|f/g|h|i");
    ClickCell(2, 4); // nothing of it can be cut, and it is copied as ever
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(Offered(), "c");
}

TEST_F(GridClipboardTest, CuttingEmptiesWhatWasSelectedThoughTheOwnerSelectsAnew)
{
    Select(2, 2, 3, 4);
    // The owner selects row 9 while the cut is under way, at the second of its six cells. Both
    // branches return 0, so no cell is refused, and the rest of the old selection must still be
    // emptied.
    owner.react = [&](const std::string& told) { return told == "ENDEDIT 2,3" ? grid.SelectRows(9), 0 : 0; };
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(Block(), "||/||/g|h|i");
}

TEST_F(GridClipboardTest, NothingIsCutWhileAnotherProgramHoldsTheClipboard)
{
    Select(2, 2, 3, 4);
    FailNext(Fault::Clipboard);
    // The answer is laid up before the key is pressed, as the question comes up during the cut.
    Answer(IDOK);
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(Questions(), 1);
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|h|i");
}

TEST_F(GridClipboardTest, WhatWasCopiedOutlivesTheGrid)
{
    // Each round copies another text, so what the first round left on the clipboard cannot make
    // the second one pass.
    for (const bool busy : {false, true}) {
        {
            TestGrid brief;
            Open(brief, CRect(400, 0, 700, 200));
            brief.SetItemText(1, 1, busy ? "x" : "y");
            brief.SetSelectedRange(1, 1, 1, 1);
            brief.OnEditCopy();
            // The fault is set after the copy and just before the inner block ends, so with busy
            // it meets the grid while it is being destroyed.
            FailNext(Fault::Clipboard, busy);
        }
        EXPECT_EQ(Offered(), busy ? "x" : "y");
    }
}

TEST_F(GridClipboardTest, PastesFromTheFirstSelectedCellOn)
{
    // Tabs and commas both part fields, and spaces around a field are dropped, but a comma that
    // groups digits by threes stays: 1,234.50 is one cell, while 600000,1234,5 makes three. A
    // blank line ended by a bare line feed skips its row and leaves d, whereas one ended by CR LF
    // empties it. A line end after the last row adds no row. The selection afterwards spans the
    // pasted area, skipped rows included.
    const struct
    {
        const char *offered, *block, *selected;
    } cases[] = {
        {"1\t2\r\n3\t4", "1|2|c/3|4|f/g|h|i", "2,2 to 3,3"},
        {" 1 ,\t2 ", "1||2/d|e|f/g|h|i", "2,2 to 2,4"},
        {"x,y", "x|y|c/d|e|f/g|h|i", "2,2 to 2,3"},
        {"1\n\n2\n", "1|b|c/d|e|f/2|h|i", "2,2 to 4,2"},
        {"1\r\n\r\n2\r\n", "1|b|c/|e|f/2|h|i", "2,2 to 4,2"},
        {"1,234.50", "1,234.50|b|c/d|e|f/g|h|i", "2,2 to 2,2"}, // as fields and spreadsheets show it
        {"-1,234,567\t￥5,000万\r\n", "-1,234,567|￥5,000万|c/d|e|f/g|h|i", "2,2 to 2,3"},
        {"HK$1,234.50", "HK$1,234.50|b|c/d|e|f/g|h|i", "2,2 to 2,2"},
        {"600000,1234,5", "600000|1234|5/d|e|f/g|h|i", "2,2 to 2,4"},
    };
    for (const auto& [offered, block, selected] : cases) {
        // The case before has overwritten cells, so the letters are put back first.
        for (int i = 0; i < 9; ++i)
            grid.SetItemTextFmt(2 + i / 3, 2 + i % 3, "%c", 'a' + i);
        Offer(offered);  // without a zero at its end
        ClickCell(6, 5); // a second click on the same cell would edit it
        ClickCell(2, 2);
        Press(VK_CONTROL, 'V');
        EXPECT_EQ(Block(), block) << offered;
        EXPECT_EQ(Selected(), selected) << offered;
    }
}

TEST_F(GridClipboardTest, WhatAGridCopiedIsPastedCellByCell)
{
    grid.SetItemText(2, 2, "1,234.50");
    grid.SetItemText(2, 3, "");
    grid.SetItemText(3, 3, "");
    // The copy holds 1,234.50 and an empty field, then d and an empty field. Pasted from 3,3 on,
    // the empty fields clear f and i, and the comma does not split the figure.
    Select(2, 2, 3, 3);
    Press(VK_CONTROL, 'C');
    ClickCell(6, 5);
    ClickCell(3, 3);
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(Block(), "1,234.50||c/d|1,234.50|/g|d|");
}

TEST_F(GridClipboardTest, PastingFlowsAroundWhatIsHiddenAndKeepsWhatIsProtected)
{
    grid.SetColumnWidth(3, 0);
    grid.SetRowHeight(3, 0);
    grid.SetItemState(2, 4, GV_STATE_READONLY);
    // 1 goes to 2,2 and 3 to 4,2, past hidden row 3. 2 belongs to the read-only 2,4 and is dropped
    // rather than moved on to another cell, and 4 lands in 4,4.
    Offer("1\t2\n3\t4");
    ClickCell(2, 2);
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(Block(), "1|b|c/d|e|f/3|h|4");

    Press(VK_CONTROL, VK_END); // there is room for one cell only
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(Text(20, 10), "1");
    // 21 rows and 11 columns make 2111, so this one number shows that the paste added neither.
    EXPECT_EQ(grid.GetRowCount() * 100 + grid.GetColumnCount(), 2111);
}

TEST_F(GridClipboardTest, MergedColumnsAreOneCell)
{
    // The merged cell keeps its text in column 3, the last of the two. The a in column 2 lies
    // beneath it and survives both the paste and the cut.
    grid.MergeNonFixedColumn(2, 3);
    Offer("1\t2\t3");
    ClickCell(2, 1);
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(Text(2, 1), "1");
    EXPECT_EQ(Block(), "a|2|3/d|e|f/g|h|i");
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(Offered(), "1\t2\t3");
    EXPECT_EQ(Block(), "a||/d|e|f/g|h|i");
}

TEST_F(GridClipboardTest, AnOpenEditorGetsThePaste)
{
    Offer("1\t2");
    ClickCell(2, 2);
    Press(VK_F2);
    // The command goes to the grid, which has to hand it to the open editor. There the tab is part
    // of the text and parts no cells, and the cell itself changes with Return.
    grid.SendMessage(WM_COMMAND, ID_EDIT_PASTE);
    Pump();
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|h|i");
    Press(VK_RETURN);
    EXPECT_EQ(Block(), "a1\t2|b|c/d|e|f/g|h|i");
}

TEST_F(GridClipboardTest, MenusOfferWhatCanBeDone)
{
    class Entry : public CCmdUI
    {
    public:
        // The question mark stays if nothing calls Enable, which tells a command without a handler
        // from one that is switched off.
        std::string state = "?";
        void Enable(BOOL on) override { state = on ? "on" : "off"; }
    };
    const auto offered = [&] {
        std::string all;
        for (const UINT command : {ID_EDIT_COPY, ID_EDIT_CUT, ID_EDIT_PASTE}) {
            Entry entry;
            entry.m_nID = command;
            entry.DoUpdate(&grid, FALSE);
            all += entry.state + " ";
        }
        return all;
    };
    Offer("1");
    // There is text to paste, but no cell is selected yet that could take it.
    EXPECT_EQ(offered(), "off off off ");
    ClickCell(2, 2);
    EXPECT_EQ(offered(), "on on on ");
    grid.SetEditable(FALSE);
    EXPECT_EQ(offered(), "on off off ");
}

// --- dragging ---

class GridDragTest : public GridClipboardTest
{
protected:
    TestGrid other;
    GridDragTest()
    {
        Open(other, CRect(400, 0, 700, 200));
        grid.EnableDragAndDrop();
        other.EnableDragAndDrop();
        // The cells carried are a, b, d and e.
        Select(2, 2, 3, 3);
    }
    // Carries the selected cells to a point; `meanwhile` comes before they are let go.
    void Carry(
        const CWnd& to, CPoint point, std::function<void()> meanwhile = [] {})
    {
        const CPoint from = Middle(2, 3);
        user::input::ForgetClick();
        Hold(grid, from.x, from.y);
        // These steps are laid up first, since the moves at the end start the drag and the button
        // has to go up during it. The first move stops one pixel short, so the target sees the
        // pointer move once more after it has come in.
        Meanwhile([&to, point] { MoveTo(to, point.x - 1, point.y); });
        Meanwhile([&to, point] { MoveTo(to, point.x, point.y); });
        Meanwhile(meanwhile);
        Meanwhile([] { LetGo(); });
        // One pixel should not start a drag yet; five are more than the usual Windows threshold of
        // four.
        MoveTo(grid, from.x + 1, from.y); // a hand is never quite still
        MoveTo(grid, from.x + 5, from.y);
    }
    inline static const CPoint kTarget {75, 30}; // in cell 1, 1
    // Reads two opposite corners of the landing place. With a dropped on 1,1, e belongs in 2,2; an
    // untouched grid gives 1,1|2,2.
    std::string Landed() const { return LPCSTR(other.GetItemText(1, 1) + "|" + other.GetItemText(2, 2)); }
};

TEST_F(GridDragTest, MovesToAnotherGridButForWhatItDidNotTake)
{
    // The new state replaces the old one, so the selected flag is given again to keep b among the
    // carried cells. Being masked it is not handed over, and so it must stay behind.
    grid.SetItemState(2, 3, GV_STATE_SELECTED | GV_STATE_MASKED);
    Carry(other, kTarget, [&] { EXPECT_TRUE(other.GetItemState(1, 1) & GV_STATE_DROPHILITED); });
    EXPECT_EQ(Landed(), "a|e");
    EXPECT_EQ(Block(), "|b|c/||f/g|h|i");
    EXPECT_FALSE(other.GetItemState(1, 1) & GV_STATE_DROPHILITED);
    // The mouse took hold of 2,3, yet the drag is reported for 2,2.
    EXPECT_NE(owner.Take().find("BEGINDRAG 2,2"), std::string::npos);
}

TEST_F(GridDragTest, CopiesWithCtrlAndInsideOneGrid)
{
    Carry(other, kTarget, [] { HoldKey(VK_CONTROL); });
    LetKeyGo(VK_CONTROL);
    EXPECT_EQ(Landed(), "a|e");
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|h|i");
    // Control is no longer held, but within one grid the cells are copied all the same. a and b
    // land in row 4, while d and e go to row 5, outside the block.
    Carry(grid, Middle(4, 3));
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|a|b");
    EXPECT_EQ(Selected(), "nothing");
}

TEST_F(GridDragTest, NothingIsLostThatFoundNoPlace)
{
    // e finds no place. Although a has landed, none of the source cells may be emptied.
    other.SetItemState(2, 2, GV_STATE_READONLY);
    Carry(other, kTarget);
    EXPECT_EQ(Landed(), "a|2,2");
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|h|i");
    other.SetItemState(2, 2, 0);
    // With the heading column this leaves column 1 alone, so there is no room for b and e.
    other.SetColumnCount(2);
    Carry(other, kTarget);
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|h|i");
}

TEST_F(GridDragTest, CellsPutBackStayAsTheyAre)
{
    grid.SetItemText(2, 2, "2,000 股");
    // Carried by b, the cells are dropped with their first cell on 2,2, where they came from.
    // Neither the texts nor the selection may change.
    Carry(grid, Middle(2, 2));
    EXPECT_EQ(Block(), "2,000 股|b|c/d|e|f/g|h|i");
    EXPECT_EQ(Selected(), "2,2 to 3,3");
}

TEST_F(GridDragTest, LandsOnEditableCellsOnly)
{
    other.SetItemState(1, 1, GV_STATE_READONLY);
    Carry(other, kTarget);
    Carry(other, CPoint(75, 10)); // a heading
    EXPECT_EQ(Landed(), "1,1|2,2");
    EXPECT_EQ(Block(), "a|b|c/d|e|f/g|h|i");
    CCellID all;
    // A refused drop must not leave a cell marked as the target.
    EXPECT_FALSE(other.GetNextItem(all, GV_NEXT_ALL | GV_NEXT_DROPHILITED).IsValid());
}

TEST_F(GridDragTest, AGridHasOneTargetAndScrollsForNobody)
{
    CGridDropTarget second;
    EXPECT_FALSE(second.Register(nullptr));
    // The grid registered a target of its own when dragging was enabled, so a second one is turned
    // away.
    EXPECT_FALSE(second.Register(&other));
    other.DestroyWindow();
    Open(other, CRect(400, 0, 700, 200)); // the new window takes drops too
    Carry(other, kTarget);
    EXPECT_EQ(Landed(), "a|e");
}

TEST_F(GridDragTest, ThePictureToDragIsTheFocusCellWithoutItsBackground)
{
    CPoint hotSpot;
    // This grid has no focus cell yet, so there is nothing to draw.
    EXPECT_EQ(other.CreateDragImage(&hotSpot), nullptr);
    grid.SetItemText(3, 3, "###");
    grid.SetItemState(3, 3, 0); // not selected
    const std::unique_ptr<CImageList> picture(grid.CreateDragImage(&hotSpot));
    ASSERT_TRUE(picture);
    EXPECT_EQ(hotSpot, CPoint(49, 19));

    const CRect below(0, 520, 49, 539); // the grid
    CClientDC dc(&host);
    dc.FillSolidRect(below, RGB(0, 255, 0));
    picture->Draw(&dc, 0, below.TopLeft(), ILD_NORMAL);
    // The picture covers 49 by 19, or 931 pixels. More than 700 must stay green, so the background
    // is not painted, and the black ones are the text.
    EXPECT_GT(Count(host, below, RGB(0, 255, 0)), 700);
    EXPECT_GT(Count(host, below, RGB(0, 0, 0)), 20);
}

TEST_F(GridDragTest, TheGridMayEndWhileItsCellsAreCarried)
{
    // The source window goes before the drop, so the carried texts must not depend on it.
    Carry(other, kTarget, [&] { grid.DestroyWindow(); });
    EXPECT_EQ(Landed(), "a|e");
}
}
