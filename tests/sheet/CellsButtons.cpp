// Cells that are pressed: buttons, ticks, choices. One press is tracked, wherever it ends.
#include "tests/sheet/CellsFixture.h"

#include "sheet/cells/ButtonType.h"
#include "sheet/cells/CheckBoxType.h"
#include "sheet/cells/EllipsisType.h"
#include "sheet/cells/MailType.h"
#include "sheet/cells/RadioType.h"
#include "sheet/cells/SliderType.h"
#include "sheet/cells/SortArrowType.h"
#include "sheet/cells/SpinButtonType.h"
#include "testing/Repaint.h"

namespace {
// The number of the built-in tick type, used in cells without adding a type first.
constexpr long kCheckBox = 2;
constexpr COLORREF kWhite = RGB(255, 255, 255);
}

TEST_F(CellsTest, AButtonTellsPressReleaseAndClick)
{
    CUGButtonType type;
    // The neighbour gets the same type, so that a release there also ends on a button, though not
    // on the pressed one.
    Add(type, 1, 1), sheet.QuickSetCellType(2, 1, type.GetID());
    // One row of pixels, without the corners. White in it means that the button stands out, none
    // that it is sunken.
    const CRect upperEdge(RectOf(1, 1).left + 2, RectOf(1, 1).top, RectOf(1, 1).right - 2, RectOf(1, 1).top + 1);
    Click(Middle(1, 1));
    EXPECT_EQ(sheet.Take(), "2 at 1,1\n3 at 1,1\n1 at 1,1");

    sheet.told = [&](long code, long) {
        if (code == 1) {
            // Checks the picture from within the click, which is told after the release: by then
            // the button must already be drawn as raised.
            EXPECT_GT(Count(upperEdge, kWhite), 0);
        }
        return 1;
    };
    Hold(Middle(1, 1));
    EXPECT_EQ(Count(upperEdge, kWhite), 0); // sunken
    MoveTo(Middle(1, 3));
    EXPECT_GT(Count(upperEdge, kWhite), 0);
    MoveTo(Middle(1, 1));
    EXPECT_EQ(Count(upperEdge, kWhite), 0);
    LetGo(); // the click is told when the button is up again
    EXPECT_EQ(sheet.Take(), "2 at 1,1\n3 at 1,1\n1 at 1,1");

    Hold(Middle(1, 1));
    MoveTo(Middle(2, 1));
    LetGo();
    // The release is told where it happens, but a click needs press and release on the same cell.
    EXPECT_EQ(sheet.Take(), "2 at 1,1\n3 at 2,1");

    // The second press of a double click counts as a press of its own, so both clicks are told in
    // full.
    DoubleClick(sheet.CellArea(), Middle(1, 1).x, Middle(1, 1).y);
    EXPECT_EQ(sheet.Take(), "2 at 1,1\n3 at 1,1\n1 at 1,1\n2 at 1,1\n3 at 1,1\n1 at 1,1");
    Press(VK_RETURN);
    EXPECT_EQ(sheet.Take(), "1 at 1,1");
}

// The dialog gets the release.
TEST_F(CellsTest, ADialogInTheNoticeOfAPressLeavesNothingPressed)
{
    CUGButtonType button;
    CUGSpinButtonType spin;
    Add(button, 1, 1), Add(spin, 1, 3);
    sheet.told = [&](long code, long) {
        // 2 is the press of the button and 16 the upper half of the spin button. Disabling and
        // enabling the host is what a modal dialog does to its owner, and the press is lost by it.
        if (code == 2 || code == 16) {
            host.EnableWindow(FALSE);
            host.EnableWindow(TRUE);
            sheet.SetFocus();
        }
        return 1;
    };
    Hold(Middle(1, 1));
    LetGo();
    EXPECT_EQ(sheet.Take(), "2 at 1,1");
    // With multiple selection on, a drag that was still going would extend to this cell or move
    // the current one.
    sheet.SetMultiSelectMode(1);
    MoveTo(Middle(3, 5)); // no drag goes on
    EXPECT_EQ(sheet.Current(), "1,1");

    Hold({Button(1, 3).x, RectOf(1, 3).top + 4});
    LetGo();
    const CRect edge(RectOf(1, 3).right - 14, RectOf(1, 3).top, RectOf(1, 3).right - 4, RectOf(1, 3).top + 1);
    // White again on the upper edge: the spin button is not left sunken.
    EXPECT_GT(Count(edge, kWhite), 0);
}

TEST_F(CellsTest, APressBelongsToOneCellAndItsRecord)
{
    CUGButtonType button;
    CUGEllipsisType ellipsis;
    Add(button, 1, 1), Add(ellipsis, 1, 3);
    for (const int col : {2, 4})
        sheet.QuickSetCellType(col, 1, button.GetID()), sheet.QuickSetCellType(col, 3, ellipsis.GetID());
    // A type that took the current look for the pressed one would sink the buttons in the whole
    // row, which the count in column 4 would show.
    sheet.SetHighlightRow(TRUE); // all its cells are drawn as current ones
    sheet.RedrawAll();
    for (const long row : {1, 3}) {
        const CRect cell = RectOf(1, row), other(Button(4, row) - CSize(8, 8), CSize(16, 16));
        Click(Middle(5, row));
        const int lit = Count(other, kWhite);
        Hold(Button(1, row));
        EXPECT_EQ(Count(other, kWhite), lit) << row;
        // The right side of a rectangle is not part of it, so this is already the next cell. The
        // button tells of the release there, while the ellipsis tells nothing.
        MoveTo({cell.right, cell.CenterPoint().y}); // the first pixel beside it
        sheet.Take();
        LetGo();
        EXPECT_EQ(sheet.Take(), row == 1 ? "3 at 2,1" : "");
        ExpectNothingStale(sheet, "letting go beside row " + std::to_string(row));

        // Enough time for the next press not to be taken as a double click.
        Advance(1000);
        Hold(Button(1, row));
        sheet.Take();
        // The held record moves down by one row. The cell now under the pointer gets the same
        // type, so only keeping to the record can give the notices for 1,2 and 1,4 expected below.
        sheet.InsertRow(0); // another record comes under the pointer
        sheet.QuickSetCellType(1, row, row == 1 ? button.GetID() : ellipsis.GetID());
        LetGo();
        EXPECT_EQ(sheet.Take(), row == 1 ? "3 at 1,2\n1 at 1,2" : "100 at 1,4");
        sheet.DeleteRow(0);
    }
}

// A list of orders, each with a button that cancels it.
class OrdersTest : public CellsTest
{
protected:
    CUGButtonType cancel;
    std::string cancelled;

    OrdersTest()
    {
        sheet.AddCellType(&cancel);
        for (long row = 0; row < 12; ++row) {
            sheet.QuickSetText(0, row, std::to_string(row).c_str());
            sheet.QuickSetCellType(1, row, cancel.GetID());
            sheet.QuickSetCellType(2, row, kCheckBox);
        }
        // Deletes the row from within the notice of a click or a tick, while the cell type is
        // still at work on it.
        sheet.told = [this](long code, long) {
            if (code == 1 || code == 53)
                Cancel(sheet.GetCurrentRow());
            return 1;
        };
    }
    void Cancel(long row)
    {
        // Notes the record's own text before deleting it. Rows move up, so a row number would not
        // say which order was cancelled.
        cancelled += sheet.Text(0, row) + " ";
        sheet.DeleteRow(row);
    }
};

TEST_F(OrdersTest, ASecondPressMeansTheRecordOfTheFirst)
{
    const auto doubleClick = [&](CPoint at) { DoubleClick(sheet.CellArea(), at.x, at.y); };
    // Presses without letting time pass, so that it counts as the second half of a double click,
    // though the rows have changed in between.
    const auto pressAgain = [&](CPoint at) { // soon after a click
        MoveTo(at);
        user::input::Press(Button::Left);
        Pump();
    };
    // The first click cancels 3 and brings 4 under the pointer, where the second press must not
    // cancel it. After that row 5 holds the record 6.
    doubleClick(Middle(1, 3));
    doubleClick({RectOf(2, 5).left + 8, Middle(2, 5).y});
    EXPECT_EQ(std::exchange(cancelled, {}), "3 6 ");
    sheet.Take();
    doubleClick(Middle(0, 2));
    EXPECT_EQ(sheet.Take(), "double click on 0,2");

    Click(Middle(0, 2));
    // The clicked record goes to row 3. The double click is told for it, not for the row now under
    // the pointer.
    sheet.InsertRow(0);
    pressAgain(Middle(0, 2));
    EXPECT_EQ(sheet.Take(), "double click on 0,3");
    LetGo();
    Advance(1000);
    Click({Middle(0, 2).x, RectOf(0, 2).bottom - 1});
    pressAgain({Middle(0, 2).x, RectOf(0, 2).bottom}); // a hand is never quite still
    EXPECT_EQ(sheet.Take(), "double click on 0,2");
    LetGo();
    Advance(1000);
    Click(Middle(0, 2));
    // The clicked record no longer exists, so there is none for which a double click could be
    // told.
    sheet.DeleteRow(2);
    pressAgain(Middle(0, 2));
    EXPECT_EQ(sheet.Take(), "");
    LetGo();
}

TEST_F(OrdersTest, AKeyThatIsHeldPressesOnce)
{
    for (const auto& [col, key] : {std::pair(1, VK_RETURN), {2, VK_SPACE}}) {
        sheet.GotoCell(col, 3);
        // Pressing without letting go stands for the repeats of a held key. The first one deletes
        // record 3, and the others must not go on with the records that move up.
        for (int i = 0; i < 4; ++i)
            HoldKey(key);
        LetKeyGo(key);
    }
    EXPECT_EQ(cancelled, "3 4 ");
    // Down leads to row 3, where the record 5 now stands, and not past it.
    Press(VK_DOWN), Press(VK_SPACE); // with its record the current cell has gone
    EXPECT_EQ(cancelled, "3 4 5 ");
}

// The press itself brings it into view, and another cell under the pointer.
TEST_F(CellsTest, APressOnACellThatIsCutOffMeansThatCell)
{
    CUGButtonType type;
    sheet.SetNumberRows(40);
    CRect room;
    sheet.CellArea().GetClientRect(room);
    // The last line of pixels, where a row is cut off, as the check below makes sure.
    const int y = room.bottom - 1;
    const long row = sheet.RowAt(y);
    ASSERT_GT(RectOf(1, row).bottom, room.bottom);
    Add(type, 1, row);
    Click({Middle(1, row).x, y});
    const std::string at = " at " + TestSheet::At(1, row);
    // The grid scrolls after the press, so the pointer is over another row at the release; the
    // three notices still name the pressed cell.
    EXPECT_EQ(sheet.Take(), "2" + at + "\n3" + at + "\n1" + at);
    // Scrolls back so that the row is cut off again for the next press.
    sheet.SetTopRow(0);
    Hold({Middle(2, row).x, y});
    MoveTo({Middle(2, row).x + 1, y}); // a hand is never quite still
    LetGo();
    EXPECT_EQ(sheet.Current(), TestSheet::At(2, row));

    CUGCTMail mail; // tells of press and release
    Add(mail, 3, row);
    sheet.SetTopRow(0);
    RightClick(sheet.CellArea(), Middle(3, row).x, y);
    EXPECT_EQ(sheet.Take(), "1 at " + TestSheet::At(3, row) + "\n1 at " + TestSheet::At(3, row));
}

TEST_F(CellsTest, ATypeOutlivesTheGridInWhichItWasPressed)
{
    CUGEllipsisType type;
    // One type serves two grids, and this one ends while its button is held. The type must forget
    // the press, or it would refer to a grid that has gone.
    auto other = std::make_unique<CellSheet>();
    other->CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 300, 640, 500), &host, 2);
    other->SetNumberCols(1, FALSE), other->SetNumberRows(1, FALSE);
    other->QuickSetCellType(0, 0, other->AddCellType(&type));
    CRect cell;
    other->GetCellRect(0, 0, cell);
    levers::Hold(other->CellArea(), cell.right - 5, cell.top + 5);
    other.reset();
    Add(type, 1, 1);
    sheet.RedrawAll();
    LetGo();
    Click(Button(1, 1));
    EXPECT_EQ(sheet.Take(), "100 at 1,1");
}

TEST_F(CellsTest, AHostMayEndTheTypeOrTheGridInItsNotices)
{
    for (const bool endsGrid : {false, true}) {
        // 1 comes last because on the second round the grid itself is destroyed in that notice,
        // and no further press is possible.
        for (const long when : {2, 3, 1}) {
            auto type = std::make_unique<CUGButtonType>();
            Add(*type, 1, 1);
            sheet.told = [&](long code, long) {
                // Ends the object whose code is sending the notice. After each one the sender has
                // to find out whether it still exists before it uses a member.
                if (code == when)
                    endsGrid&& when == 1 ? static_cast<void>(sheet.DestroyWindow()) : type.reset();
                return 1;
            };
            Click(Middle(1, 1));
            EXPECT_TRUE(!type || !sheet.m_hWnd);
            // The former callback refers to variables of this loop body and must be gone before
            // they are.
            sheet.told = [](long, long) { return 1; };
        }
    }
}

// As in memory that is given out again.
TEST_F(CellsTest, AnotherTypeAtTheSameAddressDoesNotGoOnWithTheClick)
{
    // An optional builds its new value in its own storage, so the second type has exactly the
    // address of the first.
    std::optional<CUGButtonType> type(std::in_place);
    Add(*type, 1, 1);
    sheet.told = [&](long code, long) {
        // Replaced during the release, before the click is told. Comparing addresses would take
        // the newcomer for the pressed type and tell a click.
        if (code == 3)
            type.reset(), sheet.AddCellType(&type.emplace());
        return 1;
    };
    Click(Middle(1, 1));
    EXPECT_EQ(sheet.Take(), "2 at 1,1\n3 at 1,1");
}

TEST_F(CellsTest, AnEllipsisTellsOnlyOfItsButton)
{
    CUGEllipsisType type;
    Add(type, 1, 1);
    Click(Middle(1, 1));
    // One scroll bar's width from the right edge is still just outside the button.
    Click({RectOf(1, 1).right - GetSystemMetrics(SM_CXVSCROLL), Middle(1, 1).y});
    EXPECT_EQ(sheet.Take(), "");
    Click(Button(1, 1));
    EXPECT_EQ(sheet.Take(), "100 at 1,1");
    Hold(Button(1, 1));
    MoveTo(Middle(1, 1));
    LetGo();
    EXPECT_EQ(sheet.Take(), "");
    // Unlike a plain button, the ellipsis does not tell of the second press.
    DoubleClick(sheet.CellArea(), Button(1, 1).x, Button(1, 1).y);
    EXPECT_EQ(sheet.Take(), "100 at 1,1"); // the first of both
}

TEST_F(CellsTest, ASpinButtonTellsWhichHalfWasPressed)
{
    CUGSpinButtonType type;
    Add(type, 1, 1);
    const CRect cell = RectOf(1, 1);
    // The last line of the upper half; the next click is one pixel lower and belongs to the lower
    // half.
    Click({Button(1, 1).x, cell.top + cell.Height() / 2 - 1});
    EXPECT_EQ(sheet.Take(), "16 at 1,1");
    Click({Button(1, 1).x, cell.top + cell.Height() / 2});
    EXPECT_EQ(sheet.Take(), "17 at 1,1");
    Click({cell.right - GetSystemMetrics(SM_CXVSCROLL), Middle(1, 1).y});
    EXPECT_EQ(sheet.Take(), "");
}

TEST_F(CellsTest, ATickGoesThroughItsStates)
{
    sheet.QuickSetCellType(1, 1, kCheckBox);
    const CPoint box(RectOf(1, 1).left + 8, Middle(1, 1).y);
    const auto number = [&](int col, long row) {
        CUGCell cell;
        sheet.GetCell(col, row, &cell);
        return static_cast<int>(cell.GetNumber());
    };
    Click(box);
    // The second tick takes the number back to 0, which the notice gives without a value. 15
    // pixels in still counts as the box.
    Click({RectOf(1, 1).left + 15, box.y}); // on its right edge
    EXPECT_EQ(sheet.Take(), "53 at 1,1 is 1\n53 at 1,1");
    sheet.QuickSetCellTypeEx(1, 1, CUGCheckBoxType::ThreeStates);
    // From 0 to 1 to 2, and the third press begins again at 0.
    Press(VK_SPACE), Press(VK_SPACE);
    EXPECT_EQ(number(1, 1), 2);
    Press(VK_SPACE);
    EXPECT_EQ(number(1, 1), 0);
    Press('A');
    Click(Middle(1, 1)); // beside the box
    EXPECT_EQ(number(1, 1), 0);

    sheet.QuickSetCellTypeEx(1, 1, CUGCheckBoxType::Disabled);
    Click(box);
    Press(VK_SPACE);
    EXPECT_EQ(number(1, 1), 0);
}

TEST_F(CellsTest, ATickAndAnArrowShowOnAnyGround)
{
    CUGSortArrowType arrow;
    Add(arrow, 2, 1);
    constexpr COLORREF kDark[] = {RGB(20, 20, 24), RGB(0, 0, 160)}, kLight[] = {RGB(250, 240, 160), kWhite};
    // Draws the tick in its three looks, selected and not, and counts the pixels that have exactly
    // the expected ink. A selected cell is drawn on its highlight colour, so the ground is set
    // there instead.
    const auto look = [&](COLORREF ground, COLORREF ink) {
        for (const long look : {0L, long(CUGCheckBoxType::Round), long(CUGCheckBoxType::CheckMark)})
            for (const bool isLit : {false, true}) {
                sheet.QuickSetCellTypeEx(1, 1, look);
                isLit ? sheet.QuickSetHBackColor(1, 1, ground) : sheet.QuickSetBackColor(1, 1, ground);
                isLit ? sheet.Select(1, 1) : sheet.ClearSelections();
                sheet.RedrawAll();
                const CRect cell = RectOf(1, 1);
                EXPECT_GT(Count(CRect(cell.left + 2, cell.top + 2, cell.left + 17, cell.bottom - 1), ink), 30)
                    << look << " on " << ground << (isLit ? ", selected" : "");
            }
        sheet.QuickSetBackColor(2, 1, ground);
        sheet.RedrawAll();
        EXPECT_GT(Count(CRect(Button(2, 1) - CSize(7, 7), CSize(14, 14)), ink), 7) << ground;
    };
    sheet.QuickSetCellType(1, 1, kCheckBox);
    sheet.QuickSetNumber(1, 1, 1);
    // Dark grounds call for white ink, light ones for black, 0. A fixed colour would disappear on
    // one of them.
    for (const COLORREF ground : kDark)
        look(ground, kWhite);
    for (const COLORREF ground : kLight)
        look(ground, 0);
}

TEST_F(CellsTest, ARadioGroupTakesOneOfItsClosedLines)
{
    CUGRadioType type;
    Add(type, 1, 1);
    sheet.SetRowHeight(1, 80);
    sheet.RedrawAll();
    // An option counts once its line is closed by a line feed, so there are two to choose from
    // although three are shown.
    sheet.QuickSetLabelText(1, 1, "buy\nsell\nhold"); // the last one is not closed
    sheet.QuickSetNumber(1, 1, 1);
    CClientDC dc(&sheet);
    const int line = dc.GetTextExtent("X", 1).cy;
    // Aims 3 pixels below the top of an option's line, with the line height measured in the grid's
    // own window.
    const auto click = [&](int option) { Click({Middle(1, 1).x, RectOf(1, 1).top + option * line + 3}); };
    click(1);
    click(0);
    // Brings no notice, whereas the click on option 1, which was already chosen, is told.
    click(2);
    EXPECT_EQ(sheet.Take(), "100 at 1,1 is 1\n100 at 1,1");
    // Space goes from 0 to 1 and then back to 0, passing over the third line.
    Press(VK_SPACE), Press(VK_SPACE);
    EXPECT_EQ(sheet.Take(), "100 at 1,1 is 1\n100 at 1,1");
}
