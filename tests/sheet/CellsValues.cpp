// Cells whose values are dragged, timed, charted, and cells that change the sheet around them.
#include "tests/sheet/CellsFixture.h"

#include "sheet/cells/AdvProgressType.h"
#include "sheet/cells/AutoSizeType.h"
#include "sheet/cells/CellTypes.h"
#include "sheet/cells/DropGrid.h"
#include "sheet/cells/ExpandType.h"
#include "sheet/cells/MailSortType.h"
#include "sheet/cells/MailType.h"
#include "sheet/cells/MarqueeType.h"
#include "sheet/cells/MultiFontType.h"
#include "sheet/cells/NoteType.h"
#include "sheet/cells/PieChartType.h"
#include "sheet/cells/SliderType.h"
#include "testing/Repaint.h"

namespace {
// Drives cells whose values follow the mouse or the clock, cells that draw from other cells, and
// cells that hide rows or widen columns. A test adds a type, gives cells its number, sends
// presses, moves or passing time, and then compares values, row heights, pixels or the notices in
// sheet.Take(). Within a test the steps build on one another: the value, the thumb or the hidden
// rows that one step leaves are where the next one starts. Most types are locals of their test and
// so end before the sheet does.
double NumberOf(CUGCtrl& sheet, int col, long row)
{
    CUGCell cell;
    sheet.GetCell(col, row, &cell);
    return cell.GetNumber();
}
}

TEST_F(CellsTest, KindsHaveNumbers)
{
    // Goes one beyond each end of the range. Kinds below DateTimeCellKind give null as well, since
    // the sheet has those built in.
    for (int kind = -1; kind <= CellKindCount; ++kind)
        EXPECT_EQ(MakeCellType(kind) != nullptr, kind >= DateTimeCellKind && kind < CellKindCount) << kind;
    EXPECT_STREQ(MakeCellType(AdvProgressCellKind)->GetName(), "Advanced Progress Bar");
    EXPECT_STREQ(MakeCellType(PieChartCellKind)->GetName(), "Pie Chart");
}

// --- bars ---
TEST_F(CellsTest, ABarIsSetByTheMouseAndSnapsToItsEndsOnlyWhenPressed)
{
    CUGAdvProgressType type;
    Add(type, 1, 1);
    const CRect cell = RectOf(1, 1); // 100 wide
    const int y = cell.CenterPoint().y;
    Click({cell.left + 99, y});
    EXPECT_EQ(NumberOf(sheet, 1, 1), 100);
    // Pressed one pixel from the left the bar snaps to 0, but the next move at the same place,
    // with the button still down, gives the exact 1.
    Hold({cell.left + 1, y});
    EXPECT_EQ(NumberOf(sheet, 1, 1), 0);
    MoveTo({cell.left + 1, y + 1});
    EXPECT_EQ(NumberOf(sheet, 1, 1), 1);
    // Beyond the cell the drag still counts, and the value stops at 100.
    MoveTo({cell.right + 80, y + 60});
    EXPECT_EQ(NumberOf(sheet, 1, 1), 100);
    LetGo(); // over another cell
    // This press begins in another cell, so passing over the bar at 30 must not set it.
    Hold({cell.left + 250, y + 60});
    MoveTo({cell.left + 30, y}); // a selection comes by
    LetGo();
    EXPECT_EQ(NumberOf(sheet, 1, 1), 100);
    type.SetDirection(CUGAdvProgressType::ToLeft);
    // With the bar running to the left, 70 pixels from the left are 30 from its start.
    Click({cell.left + 70, y});
    EXPECT_NEAR(NumberOf(sheet, 1, 1), 30, 1);
    type.SetDirection(CUGAdvProgressType::ToRight);
    Click({cell.left + 99, y});

    // The setters give 0 when they take a value and 1 when they refuse it. No sections at all is
    // accepted, so the bar is then drawn once in that state.
    EXPECT_EQ(type.SetSectionPercent(1, 50), 1);
    EXPECT_EQ(type.SetSectionPercent(0, 95), 0);
    EXPECT_EQ(type.SetDirection(5), 1);
    EXPECT_EQ(type.SetNumberSections(101), 1);
    EXPECT_EQ(type.SetNumberSections(0), 0);
    sheet.RedrawAll();
    type.SetCanAdjust(0);
    Click({cell.left + 30, y});
    EXPECT_EQ(NumberOf(sheet, 1, 1), 100);
}

TEST_F(CellsTest, ABarShowsItsSections)
{
    CUGAdvProgressType type;
    Add(type, 1, 1);
    sheet.QuickSetNumber(1, 1, 60);
    // Takes the graduation lines away, which could otherwise fall on a pixel that is read below.
    type.SetGraduationLinePercent(0);
    sheet.RedrawAll();
    const CRect r = RectOf(1, 1); // a line at the right and below
    const auto at = [&](int x) { return Pixel(sheet.CellArea(), r.left + x, r.bottom - 6); };
    // In a cell 100 wide a pixel is one percent. The first section's colour ends before 50, the
    // second goes on up to the value 60, and from there the ground shows.
    EXPECT_EQ(at(48), Colour(0x008000));
    EXPECT_EQ(at(50), Colour(0x00C8C8));
    EXPECT_EQ(at(58), Colour(0x00C8C8));
    EXPECT_EQ(at(60), Colour(GetSysColor(COLOR_WINDOW)));
}

TEST_F(CellsTest, ASliderFollowsItsThumbAlone)
{
    CUGSliderType type;
    Add(type, 1, 1);
    const CRect cell = RectOf(1, 1);
    const int y = cell.CenterPoint().y;
    // The thumb is still at the left end, so a press at 60 misses it and changes nothing.
    Click({cell.left + 60, y});
    EXPECT_EQ(sheet.Take(), "");
    Hold({cell.left + 5, y});
    MoveTo({cell.left + 50, y});
    // Same value as before, so no second notice; the move far outside then gives 100. That makes
    // two notices for three moves.
    MoveTo({cell.left + 50, y + 1});
    MoveTo({cell.left + 300, y + 80});
    LetGo();
    EXPECT_EQ(sheet.Take(), "100 at 1,1 is 50\n100 at 1,1 is 100");
    // The thumb now stands at the right end. Pressing it without a move sets nothing, so the
    // notice expected below comes from the drag alone.
    Click({cell.left + 96, y});
    Hold({cell.left + 96, y}); // a double click takes hold, too
    MoveTo({cell.left + 50, y});
    LetGo();
    EXPECT_EQ(sheet.Take(), "100 at 1,1 is 50");
    // A drag that began in another cell does not take the thumb along.
    Hold(Middle(3, 3));
    MoveTo({cell.left + 20, y});
    LetGo();
    EXPECT_EQ(sheet.Take(), "");

    Add(type, 2, 2); // taken hold of, nothing is set yet
    Hold({RectOf(2, 2).left + 7, Middle(2, 2).y});
    MoveTo({RectOf(2, 2).left + 7, Middle(2, 2).y + 1});
    MoveTo({RectOf(2, 2).left, Middle(2, 2).y});
    LetGo();
    EXPECT_EQ(sheet.Take(), "");
    EXPECT_EQ(sheet.Text(2, 2), "(none)");
}

TEST_F(CellsTest, NobodyChangesAReadOnlyCell)
{
    CUGCTDropGrid dropGrid;
    CUGExpandType expand;
    // Keeps the types alive as long as the sheet refers to them, since it is given plain pointers.
    std::vector<std::unique_ptr<CUGCellType>> made;
    std::vector<long> kinds {DropListCellKind, CheckBoxCellKind, ArrowCellKind, sheet.AddCellType(&dropGrid),
                             sheet.AddCellType(&expand)};
    for (int kind = DateTimeCellKind; kind < CellKindCount; ++kind)
        kinds.push_back(sheet.AddCellType(made.emplace_back(MakeCellType(kind)).get()));
    sheet.told = [&](long code, long param) {
        // Other types send 100 too, with other data, so the cell's type is checked before the
        // parameter is read as a grid's creation.
        if (code == 100 && sheet.GetCellType(1, 1) == &dropGrid) {
            CDropDownCug& opened = *reinterpret_cast<CreateDropDownGrid*>(param)->grid;
            opened.SetNumberCols(1, FALSE), opened.SetNumberRows(1, FALSE);
        }
        return 1;
    };
    Otherwise([] { Press(VK_RETURN); }); // while a calendar is open
    std::set<std::string> changed;
    // The writable round comes first and shows which types these presses and keys really change.
    // Without it the read-only round could pass just because nothing ever happened.
    for (const bool isReadOnly : {false, true}) {
        for (const long kind : kinds) {
            CUGCell cell;
            cell.SetNumber(50);
            cell.SetLabelText("limit\nmarket\n");
            cell.SetCellType(kind);
            cell.SetReadOnly(isReadOnly);
            sheet.SetCell(1, 1, &cell);
            sheet.RedrawAll();
            Click(Button(1, 1));
            Press(VK_DOWN), Press(VK_RETURN);
            Click({RectOf(1, 1).left + 9, Middle(1, 1).y});
            Press(VK_SPACE);
            Drag(sheet.CellArea(), Middle(1, 1), {RectOf(1, 1).left + 20, Middle(1, 1).y});
            // Still the 50 from the start, so nothing in this round changed the cell.
            if (sheet.Text(1, 1) == "50")
                continue;
            EXPECT_FALSE(isReadOnly) << sheet.GetCellType(static_cast<int>(kind))->GetName();
            changed.insert(sheet.GetCellType(static_cast<int>(kind))->GetName());
        }
    }
    EXPECT_EQ(changed, (std::set<std::string> {"Advanced Progress Bar", "CheckBox", "Date-Time Picker",
                                               "Drop down grid", "DropList", "Radio Button", "Slider Control"}));
}

// --- groups of rows ---
TEST_F(CellsTest, AHeaderHidesAndShowsItsRows)
{
    CUGExpandType type;
    // Row 0 has to come first, because adding the type gives it the number that rows 4 and 8 use.
    for (const long row : {0, 4, 8})
        row ? sheet.QuickSetCellType(1, row, type.GetID()), void() : void(Add(type, 1, 0));
    // Limits the header in row 4 to rows 5 and 6, so row 7 belongs to no group. The others reach
    // further: row 0 to the next header, row 8 to the end.
    type.SetNumberOfRows(1, 4, 2);
    // A height of its own, to see that showing the row again brings back 33 and not the usual 20.
    sheet.SetRowHeight(5, 33);
    sheet.RedrawAll();
    // One character for each row: a dot for hidden, a dash for 20 pixels, a plus for another
    // height.
    const auto heights = [&] {
        std::string all;
        for (long row = 0; row < 12; ++row)
            all += sheet.GetRowHeight(row) ? (sheet.GetRowHeight(row) == 20 ? '-' : '+') : '.';
        return all;
    };
    sheet.GotoCell(3, 3);
    sheet.Take();
    Click(Middle(1, 4)); // makes it the current cell
    EXPECT_EQ(heights(), "-----+------");
    sheet.RedrawCell(1, 4); // live values paint it
    Click(Middle(1, 4));
    EXPECT_EQ(heights(), "-----..-----");
    EXPECT_EQ(sheet.Take(), "16 at 1,4 is 1");
    Press(VK_DOWN); // past the rows that are hidden
    EXPECT_EQ(sheet.Current(), "1,7");
    Press(VK_UP);
    EXPECT_EQ(sheet.Current(), "1,4");
    Press(VK_SPACE);
    EXPECT_EQ(heights(), "-----+------");
    const CRect header = RectOf(1, 0);
    Click({header.left + 8, header.top + 8}); // on its box, from elsewhere
    EXPECT_EQ(heights(), "-...-+------");
    sheet.GotoCell(3, 8);
    // Either way a double click turns the group just once: hidden by the first, shown by the
    // second. Counted as two presses it would end where it began.
    for (const char row : {'.', '+'}) { // from elsewhere, then on the current one
        DoubleClick(sheet.CellArea(), Middle(1, 4).x, Middle(1, 4).y);
        EXPECT_EQ(heights()[5], row);
    }
    type.CollapseAll(1);
    // The headers in 0, 4 and 8 stay, and so does row 7, which has no group.
    EXPECT_EQ(heights(), "-...-..--...");
    type.ExpandAll(1);
    EXPECT_EQ(heights(), "-----+------");
    type.ShowGroups(false);
    // Without groups the headers are what is hidden, and the other rows show.
    EXPECT_EQ(heights(), ".---.+--.---");
    type.ShowGroups(true);

    // The host answers 0, so the key must not hide the rows.
    sheet.told = [](long, long) { return 0; };
    Press(VK_SPACE);
    sheet.told = [](long, long) { return 1; };
    EXPECT_EQ(heights(), "-----+------");
    Press(VK_SPACE);
    // Rows 5 and 6 are hidden and move to 6 and 7. Showing them must use the new places, so the 33
    // pixels turn up in row 6.
    sheet.InsertRow(5);
    Press(VK_SPACE); // the row that came meanwhile stays
    EXPECT_EQ(heights(), "------+-----");
    sheet.SetUniformRowHeight(1); // one row would hide them all
    Press(VK_SPACE);
    EXPECT_EQ(sheet.GetRowHeight(3), 20);
}

TEST_F(CellsTest, ACellMakesRoomForItselfUnlessTheHostHoldsItBack)
{
    CUGCTAutoSize type;
    Add(type, 1, 1);
    sheet.QuickSetCellType(-1, 1, type.GetID()); // headings have their own sizes
    sheet.QuickSetText(-1, 1, "heading");
    sheet.QuickSetText(1, 1, "a text that is broader than its column");
    sheet.RedrawAll();
    Pump();
    const int width = sheet.GetColWidth(1);
    EXPECT_GT(width, 100);
    sheet.SetColWidth(1, 50);
    // The column grows back at once when it is made too narrow for the text.
    EXPECT_EQ(sheet.GetColWidth(1), width);
    // Once the width fits, no further paint may come, or the cell and its column would keep each
    // other busy.
    MessageLog log(sheet.CellArea(), {WM_PAINT});
    Pump();
    EXPECT_EQ(log.Take(), "");
}

// --- what moves ---
TEST_F(CellsTest, AMarqueeMovesWhatIsInViewAndStopsWithItsGrid)
{
    auto type = std::make_unique<CUGMarqueeType>();
    Add(*type, 1, 1);
    sheet.QuickSetText(1, 1, "news");
    sheet.RedrawAll();
    const auto passed = [&] {
        CUGCell cell;
        sheet.GetCell(1, 1, &cell);
        return cell.GetParam();
    };
    Advance(500);
    // Ten steps in 500 milliseconds, one for each 50. At an interval of 200 the next 400 add two,
    // which makes 12.
    EXPECT_EQ(passed(), 10);
    EXPECT_EQ(type->SetScrollInterval(0), 1);
    type->SetScrollInterval(200);
    Advance(400);
    EXPECT_EQ(passed(), 12);
    EXPECT_GT(Count(RectOf(1, 1), 0), 0);
    // 200 more steps would give 212 if the text just went on, so a value below 150 shows that it
    // started over.
    Advance(40000);
    EXPECT_LT(passed(), 150); // it came again
    type.reset();
    const long last = passed();
    Advance(1000);
    EXPECT_EQ(passed(), last);

    type = std::make_unique<CUGMarqueeType>();
    Add(*type, 1, 1);
    sheet.RedrawAll();
    // The marquee is still running when its grid's window goes, and the type itself ends only
    // after that.
    sheet.DestroyWindow();
}

TEST_F(CellsTest, AMarqueeGoesOnWhenItIsAddedAgain)
{
    CUGMarqueeType type;
    auto other = std::make_unique<CUGMarqueeType>();
    // Adds the type to the same cell and lets ten steps pass. The count is kept in the cell, so
    // another type goes on from it.
    const auto passedBy = [&](CUGMarqueeType& added) {
        Add(added, 1, 1);
        sheet.RedrawAll();
        Advance(500);
        CUGCell cell;
        sheet.GetCell(1, 1, &cell);
        return cell.GetParam();
    };
    EXPECT_EQ(passedBy(*other), 10);
    sheet.RemoveCellType(other->GetID());
    EXPECT_EQ(passedBy(type), 20); // under the same number
    // The first type ends while the second runs under the number it had, and must not stop it. The
    // cell goes from 20 to 30, rests while the type is removed, and reaches 40 after it is added
    // again.
    other.reset();
    Advance(500);
    sheet.RemoveCellType(type.GetID());
    Advance(500);
    EXPECT_EQ(passedBy(type), 40);
}

// What it draws is larger than it is.
TEST_F(CellsTest, ASmallCellKeepsToItself)
{
    sheet.SetColWidth(2, 8);
    sheet.QuickSetCellType(2, 3, 1);
    sheet.RedrawAll();
    const auto shown = Picture(sheet.CellArea());
    // Redraws just the neighbour on the left. Had the small cell painted over into it, this would
    // wipe that away and the two pictures would differ.
    sheet.RedrawCell(1, 3);
    EXPECT_EQ(shown.pixels, Picture(sheet.CellArea()).pixels);
}

TEST_F(CellsTest, ANoteShowsWhileThePointerIsOverItsCell)
{
    CUGNoteType type;
    Add(type, 1, 3);
    sheet.QuickSetLabelText(1, 3, "sell half of it");
    sheet.RedrawAll();
    const CRect cell = RectOf(1, 3);
    EXPECT_GT(Count(CRect(cell.right - 4, cell.top, cell.right - 1, cell.top + 3), 0x0000FF), 0);
    MoveTo(Middle(1, 3));
    CWnd* const note = sheet.CellArea().GetDlgItem(300);
    ASSERT_TRUE(note);
    EXPECT_TRUE(note->IsWindowVisible());
    sheet.QuickSetCellType(1, 4, type.GetID());
    sheet.QuickSetLabelText(1, 4, "buy");
    MoveTo(Middle(1, 4)); // and rests there
    Advance(300);
    EXPECT_TRUE(note->IsWindowVisible());
    CString shown;
    note->GetWindowText(shown);
    EXPECT_EQ(shown, CString("buy"));
    // The text changes while the pointer rests, so no mouse move announces it; the note has to
    // pick it up as time passes.
    sheet.QuickSetLabelText(1, 4, "buy more");
    Advance(300);
    note->GetWindowText(shown);
    EXPECT_EQ(shown, CString("buy more"));
    sheet.SetNumberRows(40);
    sheet.SetTopRow(3); // away from under the pointer
    Advance(300);
    EXPECT_FALSE(note->IsWindowVisible());
    sheet.SetTopRow(0);
    MoveTo(Middle(1, 3));
    // Leaves the grid altogether, where its cells get no more moves.
    levers::MoveTo(host, 790, 590);
    Advance(300);
    EXPECT_FALSE(note->IsWindowVisible());
    EXPECT_EQ(type.SetNoteSize(0, 5), 1);
}

// --- charts and texts ---
TEST_F(CellsTest, APieStaysWithinTheSheet)
{
    CUGPieChartType type;
    Add(type, 1, 1);
    sheet.SetRowHeight(1, 90);
    for (const long row : {5, 6})
        sheet.QuickSetNumber(3, row, 1), sheet.QuickSetHBackColor(3, row, row == 5 ? RGB(1, 2, 3) : RGB(4, 5, 6));
    // The text names a range as column and row of one corner, then of the other: 3,5 to 3,6. The
    // result is the number of pixels in each slice's colour.
    const auto slices = [&](const char* range) {
        sheet.QuickSetText(1, 1, range);
        sheet.RedrawAll();
        return std::pair(Count(RectOf(1, 1), RGB(1, 2, 3)), Count(RectOf(1, 1), RGB(4, 5, 6)));
    };
    const auto [first, second] = slices("3\n5\n3\n6\n");
    EXPECT_GT(first, 1000);
    EXPECT_NEAR(first, second, 100);
    EXPECT_EQ(Pixel(sheet.CellArea(), Middle(1, 1).x, Middle(1, 1).y - 15), Colour(RGB(1, 2, 3)));
    // Corners outside the sheet are cut to what it has, so the two numbers are found again.
    EXPECT_GT(slices("-9\n-9\n99999999\n99999999\n").first, 1000);
    EXPECT_EQ(slices("3\n5\n3\n6").first, 0); // the last line is not closed

    for (const long row : {5, 6})
        sheet.QuickSetCellType(3, row, type.GetID()), sheet.QuickSetCellTypeEx(3, row, CUGPieChartType::DataCell);
    // Called just to paint the pie with the old numbers.
    slices("3\n5\n3\n6\n");
    sheet.QuickSetNumber(3, 6, 9);
    // Redraws only the number's cell. The pie lies elsewhere, so this has to refresh it too, or it
    // would still show two halves.
    sheet.RedrawCell(3, 6);
    ExpectNothingStale(sheet.CellArea(), "a new number of the pie's");
}

TEST_F(CellsTest, CommandsInATextAreNotShown)
{
    CUGMultiFontType type;
    Add(type, 1, 1);
    CClientDC dc(&sheet);
    // Measures what the type would draw for a text. A command that is carried out adds no width,
    // so equal widths show that it was recognised.
    const auto width = [&](const char* text) {
        CUGCell cell;
        cell.SetText(text);
        CSize size;
        type.GetBestSize(&dc, &size, &cell);
        return size.cx;
    };
    EXPECT_EQ(width("ab<:c,200>c"), width("abc"));
    EXPECT_EQ(width("ab<:x>价格"), width("ab价格"));
    EXPECT_EQ(width("<:C,1><:C,2>a"), width("<") + width(":C,2>a") - 6); // directly behind another it is text
    EXPECT_GT(width("<:Font,Arial,40>abc"), width("abc") * 2);
    // A command without its closing bracket takes the rest of the text with it.
    EXPECT_EQ(width("ab<:C,200 and no end"), width("ab"));
}

// --- mail ---
TEST_F(CellsTest, AMessageIsKeptAsText)
{
    CUGCTMail::mailItem item;
    item.iconIndex = 2;
    item.firstLine = "desk";
    item.time = CTime::GetCurrentTime();
    item.secondLine = "orders";
    item.flagIndex = 0;
    item.isRead = 1;
    item.number = 1024;
    CUGCell cell;
    // The item goes into the cell as text and is read back from it, so the time returns as a
    // written hour and the number as the string 1024.
    CUGCTMail::SetString(item, 1, 1, &cell, &sheet);
    const CUGCTMail::mailItem read = CUGCTMail::ParseString(&cell);
    EXPECT_EQ(read.iconIndex, 2);
    EXPECT_EQ(read.timeText, CString("09:30 AM"));
    EXPECT_EQ(read.secondLine, CString("orders"));
    EXPECT_EQ(read.seventh, CString("1024")); // an empty field is none
    EXPECT_EQ(read.hasNumber, 0);
}

TEST_F(CellsTest, AFlagIsExchangedAndNothingElse)
{
    CUGCTMail type;
    Add(type, 1, 1);
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    ASSERT_TRUE(type.AddImageList(4009, 19, CUGCTMail::FlagImages, RGB(255, 0, 255)));
    EXPECT_FALSE(type.AddImageList(4009, 0, CUGCTMail::MessageImages, 0));
    // Each field ends in a vertical tab, and two in a row hold an empty one. The fifth field is
    // the flag, the one that changes below from 0 to 1 and back.
    const CString before = "2\v"
                           "desk\v"
                           "0\v"
                           "text\v"
                           "0\v"
                           "1\v\v"
                           "5\v";
    sheet.QuickSetText(1, 1, before);
    sheet.RedrawAll();
    const CPoint flag(RectOf(1, 1).right - 5, Middle(1, 1).y);
    Click(flag);
    EXPECT_EQ(sheet.Text(1, 1), std::string(before)); // no flags were named
    // With both indexes named, a press exchanges one for the other and leaves the remaining fields
    // alone.
    type.SetDefaultFlagIndex(0);
    type.SetCheckIndex(1);
    Click(flag);
    EXPECT_EQ(sheet.Text(1, 1), "2\v"
                                "desk\v"
                                "0\v"
                                "text\v"
                                "1\v"
                                "1\v\v"
                                "5\v");
    CUGCell cell;
    sheet.GetCell(1, 1, &cell);
    cell.SetReadOnly(TRUE); // a flag is no change of the message
    sheet.SetCell(1, 1, &cell);
    Click(flag);
    EXPECT_EQ(sheet.Text(1, 1), std::string(before));
    sheet.Take();
    RightClick(sheet.CellArea(), flag.x, flag.y);
    EXPECT_EQ(sheet.Take(), "0 at 1,1\n1 at 1,1");
}

TEST_F(CellsTest, TheMailHeaderTurnsRound)
{
    CUGCTMailSort type;
    Add(type, 1, 1);
    // At 300 pixels the two presses, 20 from the left and 8 from the right, are well apart. After
    // the left one the order is not ascending, after the right one it is.
    sheet.SetColWidth(1, 300);
    sheet.RedrawAll();
    Click({RectOf(1, 1).left + 20, Middle(1, 1).y});
    EXPECT_FALSE(type.GetIsSortAscending());
    Click(Button(1, 1));
    EXPECT_TRUE(type.GetIsSortAscending());
    EXPECT_EQ(sheet.Take(), "0 at 1,1\n1 at 1,1");
}
