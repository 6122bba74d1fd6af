// Cells that open something below them: a list, a calendar, a grid. A press that closes it does not open it again.
#include "tests/sheet/CellsFixture.h"

#include "sheet/cells/DateTimePicker.h"
#include "sheet/cells/DropGrid.h"

namespace {
// Presses the button of a cell to open a list, a calendar or a grid, and checks where the choice
// lands, which notices the host hears and where the focus goes. The first three fixtures prepare
// cell 1,1 in their constructors; the tests then press its button and read the notices with
// sheet.Take(). For the list and the grid that press returns while they are open, so a test acts
// on them afterwards. The calendar holds the press until it closes, so what is to happen meanwhile
// must be handed to Meanwhile before the click.
constexpr long kDropList = 1;

class DropListTest : public CellsTest
{
protected:
    DropListTest()
    {
        sheet.QuickSetCellType(1, 1, kDropList);
        // Each line that ends in a newline is an entry, so this makes two, limit and market, and
        // stop is left out.
        sheet.QuickSetLabelText(1, 1, "limit\nmarket\nstop");
        sheet.QuickSetText(1, 1, "limit");
        sheet.RedrawAll();
    }
    // Looks the list up by its control id on each call and gives null when none is open. Tests use
    // that as the check for open, and hold no pointer to a list that has closed.
    CListBox* List() { return static_cast<CListBox*>(sheet.CellArea().GetDlgItem(123)); }
};
}

TEST_F(DropListTest, AChoiceBecomesTheCellsText)
{
    Click(Button(1, 1));
    ASSERT_TRUE(List());
    EXPECT_EQ(List()->GetCount(), 2); // the last line is not closed
    CRect list;
    List()->GetWindowRect(list);
    sheet.CellArea().ScreenToClient(list);
    EXPECT_EQ(list.TopLeft(), CPoint(RectOf(1, 1).left + 10, RectOf(1, 1).bottom));
    // One item height plus 4 pixels falls within the second entry, market, whose index 1 then
    // comes with the 102 notice.
    levers::Click(*List(), 10, List()->GetItemHeight(0) + 4);
    EXPECT_EQ(sheet.Take(), "100 at 1,1\n102 at 1,1 is 1\n101 at 1,1\n103 at 1,1");
    EXPECT_EQ(sheet.Text(1, 1), "market");
    EXPECT_FALSE(List());

    Press(VK_RETURN);
    // The list opens on market, so one step up reaches limit. From any other starting entry this
    // would not give limit.
    Press(VK_UP), Press(VK_RETURN);
    EXPECT_EQ(sheet.Text(1, 1), "limit") << "the keys go on from the cell's text";
    EXPECT_EQ(GetFocus(), sheet.CellArea().m_hWnd);
}

TEST_F(DropListTest, ANumberThatIsChosenStaysOne)
{
    // Both lines are closed here, so 200 is entry 1 and is selected when the list opens.
    sheet.QuickSetLabelText(1, 1, "100\n200\n");
    sheet.QuickSetNumber(1, 1, 200);
    sheet.GotoCell(1, 1);
    // The order matters: the first two cases need 200 still in the cell, and the last one changes
    // it to 100. Taking the selected entry by key tells nothing after the 100 of opening, while a
    // click on the same entry brings 102, 101 and 103. For entry 0 the 102 line has no value,
    // since the fixture leaves a zero out.
    const struct
    {
        int clicked; // -1: a key takes the one that is selected
        const char *told, *text;
    } cases[] = {{-1, "100 at 1,1", "200"},
                 {1, "100 at 1,1\n102 at 1,1 is 1\n101 at 1,1\n103 at 1,1", "200"},
                 {0, "100 at 1,1\n102 at 1,1\n101 at 1,1\n103 at 1,1", "100"}};
    for (const auto& c : cases) {
        Press(VK_RETURN);
        ASSERT_TRUE(List());
        c.clicked < 0 ? Press(VK_RETURN) : levers::Click(*List(), 10, c.clicked * List()->GetItemHeight(0) + 4);
        EXPECT_FALSE(List());
        EXPECT_EQ(sheet.Take(), c.told);
        CUGCell cell;
        sheet.GetCell(1, 1, &cell);
        // The text alone would look the same if the choice had turned the number into a string, so
        // the data type is compared too.
        EXPECT_EQ(cell.GetDataType(), ugdNumber) << c.clicked;
        EXPECT_STREQ(cell.GetText(), c.text);
    }
}

TEST_F(DropListTest, APressElsewhereOnlyClosesIt)
{
    for (const bool byKey : {false, true}) {
        byKey ? Press(VK_CONTROL, VK_DOWN) : Click(Button(1, 1));
        ASSERT_TRUE(List()) << byKey;
        // Moves the selection inside the list off limit. Had closing taken the selected entry
        // over, the text check below would find market.
        Press(VK_DOWN);
        // This press on the button closes the list and must not open it again; the next one does
        // open it.
        Click(Button(1, 1));
        EXPECT_FALSE(List()) << byKey;
        Click(Button(1, 1));
        ASSERT_TRUE(List()) << byKey;
        Press(VK_DOWN);
        Click(Middle(3, 6));
        EXPECT_FALSE(List()) << byKey;
        EXPECT_EQ(sheet.Text(1, 1), "limit") << byKey;
        // Makes 1,1 the current cell again, because the keys of the next round, and the Return
        // after the loop, open the list of the current cell.
        Click(Middle(1, 1));
    }
    Press(VK_RETURN);
    Press(VK_ESCAPE);
    EXPECT_FALSE(List());
    // With the list closed the arrow moves the grid's current cell from 1,1 to 2,1, so the keys
    // are the grid's again.
    Press(VK_RIGHT);
    EXPECT_EQ(sheet.Current(), "2,1");
}

// New orders come, others go, while the person chooses.
TEST_F(DropListTest, AChoiceGoesToTheRecordWhoseListItIs)
{
    // Each case starts at the row where the one before left the record, so they cannot be
    // reordered alone. The record of row 1 goes to 2 with the insertion and back to 1 with the
    // deletion. Sorted downwards, 10 of the 12 rows come before it, which makes it row 10, and
    // there it is deleted.
    const struct
    {
        std::function<void()> change;
        long row; // of the record by now
    } cases[] = {
        {[&] { sheet.InsertRow(0); }, 2},
        {[&] { sheet.DeleteRow(0); }, 1},
        {[&] { sheet.SortBy(0, 2); }, 10},
        {[&] { sheet.DeleteRow(10); }, -1},
    };
    // Gives each record a text of its own in column 0, so that the sort below has a definite
    // order.
    for (long row = 0; row < 12; ++row)
        sheet.QuickSetText(0, row, TestSheet::At(0, row).c_str());
    long row = 1;
    for (const auto& each : cases) {
        sheet.QuickSetText(1, row, "limit");
        Click(Button(1, row));
        ASSERT_TRUE(List());
        each.change();
        // The list stays open through a move of its record and closes when the record is deleted,
        // for which the table has -1.
        ASSERT_EQ(List() != nullptr, each.row >= 0);
        if (List())
            levers::Click(*List(), 10, List()->GetItemHeight(0) + 4);
        // Looks at each row, not just the expected one, so a choice written to the row where the
        // list was opened is found as well. After the deletion no row may show market.
        for (long r = 0; r < sheet.GetNumberRows(); ++r)
            EXPECT_EQ(sheet.Text(1, r), r == each.row ? "market" : "(none)") << r << " of " << each.row;
        row = each.row;
    }
}

TEST_F(DropListTest, ItClosesWhenTheViewScrolls)
{
    // Forty rows of 20 pixels are 800, far more than the grid's 264, so the view can scroll. Row 1
    // then lies above the top row 5 and no longer shows.
    sheet.SetNumberRows(40);
    Click(Button(1, 1));
    sheet.SetTopRow(5);
    EXPECT_FALSE(List());
}

TEST_F(DropListTest, ALongListShows15RowsInsideTheGridAndTheHostMayChangeOrRefuseIt)
{
    // The 100 notice carries the list of entries as a CStringList, which the host may extend
    // before it is shown. The two entries of the cell and these 18 make 20.
    sheet.told = [](long code, long param) {
        for (int i = 0; code == 100 && i < 18; ++i)
            reinterpret_cast<CStringList*>(param)->AddTail("one more");
        return code != 101;
    };
    Click(Button(1, 1));
    ASSERT_TRUE(List());
    CRect list;
    List()->GetWindowRect(list);
    // In the cell area's own coordinates its edges are 0 and room.bottom, and the list has to lie
    // between them.
    sheet.CellArea().ScreenToClient(list);
    CRect room;
    sheet.CellArea().GetClientRect(room);
    EXPECT_LE(list.bottom, room.bottom);
    EXPECT_GE(list.top, 0);
    levers::Click(*List(), 10, 4);
    EXPECT_EQ(sheet.Text(1, 1), "limit"); // refused

    // Now the host also refuses 100, so no list may open. The second round shows that a refused
    // opening is not remembered as an open list, which the next press would just close.
    sheet.told = [](long, long) { return 0; };
    for (int i = 0; i < 2; ++i) {
        sheet.Take();
        Click(Button(1, 1));
        EXPECT_EQ(sheet.Take(), "100 at 1,1"); // asked each time
        EXPECT_FALSE(List());
    }
    // The host agrees again, so that the read-only flag is what keeps the list closed below.
    sheet.told = [](long, long) { return 1; };
    CUGCell cell;
    sheet.GetCell(1, 1, &cell);
    cell.SetReadOnly(TRUE);
    sheet.SetCell(1, 1, &cell);
    Click(Button(1, 1));
    EXPECT_FALSE(List());
}

// --- the calendar ---
namespace {
class DateCellTest : public CellsTest
{
protected:
    // Belongs to the derived fixture and is therefore destroyed before the sheet, which is a
    // member of the base.
    CUGCTDateTimePicker type;

    DateCellTest()
    {
        Add(type, 1, 1);
        sheet.QuickSetText(1, 1, "2024-3-5");
        sheet.RedrawAll();
    }
    // The open calendar has the focus, so this names it only while it is open, that is inside a
    // Meanwhile step.
    static HWND Calendar() { return ::GetFocus(); }
    static void ClickOn(UINT what, int day) // a day of the month that shows, or the link to today
    {
        CRect client;
        GetClientRect(Calendar(), client);
        // Tries points 4 pixels apart and asks the control what lies at each, so the test needs no
        // knowledge of the calendar's layout.
        for (int y = 0; y < client.bottom; y += 4) {
            for (int x = 0; x < client.right; x += 4) {
                MCHITTESTINFO hit {};
                // The control goes by this size to tell which form of the structure it was given,
                // so it must be set before the message is sent.
                hit.cbSize = sizeof hit;
                hit.pt = {x, y};
                SendMessage(Calendar(), MCM_HITTEST, 0, reinterpret_cast<LPARAM>(&hit));
                // Day 0 matches whatever day the hit reports, as the link to today is found by its
                // kind alone.
                if (hit.uHit == what && (!day || hit.st.wDay == day)) {
                    levers::Click(Calendar(), x, y);
                    // The click may close the calendar, after which Calendar() would name another
                    // window, so the search must end here.
                    return;
                }
            }
        }
        ADD_FAILURE() << "no such day shows";
    }
    // Lets the type itself format the date, so the expected text follows the form in which the
    // cell is written.
    CString Written(int year, int month, int day)
    {
        COleDateTime date(year, month, day, 0, 0, 0);
        CString text;
        type.ConvertDateToString(date, text);
        return text;
    }
};
}

TEST_F(DateCellTest, ADayOrTodayOrTheSelectedOneIsWritten)
{
    // Each step starts from the date the one before wrote. From 5 March comes the 14th, then 2
    // April among the next month's days at the end of March, then today, 2 January. One step right
    // with Return gives the 3rd, and one with Escape leaves it.
    const struct
    {
        std::function<void()> step;
        CString text;
    } cases[] = {
        {[] { ClickOn(MCHT_CALENDARDATE, 14); }, Written(2024, 3, 14)},
        {[] { ClickOn(MCHT_CALENDARDATENEXT, 2); }, Written(2024, 4, 2)},
        {[] { ClickOn(MCHT_TODAYLINK, 0); }, Written(2024, 1, 2)},
        {[] { Press(VK_RIGHT), Press(VK_RETURN); }, Written(2024, 1, 3)},
        {[] { Press(VK_RIGHT), Press(VK_ESCAPE); }, Written(2024, 1, 3)},
    };
    for (const auto& each : cases) {
        Meanwhile([&] {
            levers::MoveTo(Calendar(), 80, 80); // which chooses nothing
            each.step();
        });
        Click(Button(1, 1));
        EXPECT_EQ(sheet.Text(1, 1), std::string(each.text));
        EXPECT_EQ(GetFocus(), sheet.CellArea().m_hWnd);
    }
    // The first 21 characters are two notices of 10 and the newline between them: 201 on opening,
    // then 200 when the date is written.
    EXPECT_EQ(sheet.Take().substr(0, 21), "201 at 1,1\n200 at 1,1");
}

TEST_F(DateCellTest, APressElsewhereClosesItAndStillCounts)
{
    // The second press lands on the button while the calendar is open. It closes the calendar and
    // must not open another, which would add a second 201.
    Meanwhile([&] { Click(Button(1, 1)); });
    Click(Button(1, 1));
    EXPECT_EQ(sheet.Take(), "201 at 1,1"); // opened once
    Meanwhile([&] { Click(Middle(3, 4)); });
    Click(Button(1, 1));
    EXPECT_EQ(sheet.Current(), "3,4");
    // The text is as it was set, not even written anew in the type's own form.
    EXPECT_EQ(sheet.Text(1, 1), "2024-3-5");
}

TEST_F(DateCellTest, TheGridChangesTheCalendar)
{
    // Filled while the calendar is open, because its window is gone when the click returns.
    CSize size;
    sheet.told = [&](long code, long param) {
        if (code == 201) {
            auto& settings = *reinterpret_cast<UGCTMONTHCALSETTINGS*>(param);
            // The settings arrive with the date already read from the cell, here the 5th of
            // 2024-3-5; the host's own date then replaces it.
            EXPECT_EQ(settings.date.GetDay(), 5);
            settings.dimension = CSize(2, 1);
            settings.date = COleDateTime(2025, 6, 7, 0, 0, 0);
            settings.titleBackground = RGB(1, 2, 3);
        } else {
            // By the time of this notice the date is already text, so what the host appends ends
            // up in the cell.
            reinterpret_cast<UGCTCONVERTDATE*>(param)->text += "!";
        }
        return 1;
    };
    Meanwhile([&] {
        CRect client;
        GetClientRect(Calendar(), client);
        size = client.Size();
        EXPECT_GT(levers::Count(Calendar(), client, RGB(1, 2, 3)), 0);
        Press(VK_RETURN);
    });
    Click(Button(1, 1));
    // Two months side by side have to be more than one and a half times as wide as they are high.
    EXPECT_GT(size.cx, size.cy * 3 / 2);
    EXPECT_EQ(sheet.Text(1, 1), std::string(Written(2025, 6, 7)) + "!");
}

TEST_F(DateCellTest, WhoeverGoesWhileItIsOpenIsNotTouched)
{
    // The quit message reaches the loop that waits for the calendar. That loop has to end and pass
    // the message on with its exit code, or the peek below finds nothing. Taking it out there also
    // keeps it from ending a later loop.
    Meanwhile([] { PostQuitMessage(7); });
    Click(Button(1, 1));
    MSG message;
    EXPECT_TRUE(PeekMessage(&message, nullptr, WM_QUIT, WM_QUIT, PM_REMOVE)); // the application's loop gets it, too
    EXPECT_EQ(message.wParam, 7u);

    // The sheet's window goes while its own click is still being handled, and the click has to
    // return all the same.
    Meanwhile([&] { sheet.DestroyWindow(); });
    Click(Button(1, 1));
    EXPECT_FALSE(sheet.m_hWnd);
}

TEST_F(DateCellTest, ItClosesWhenTheFocusGoes)
{
    Meanwhile([&] { host.SetFocus(); });
    Click(Button(1, 1));
    // Closing must not pull the focus back to the cells when somebody else has taken it.
    EXPECT_EQ(GetFocus(), host.m_hWnd);
    EXPECT_EQ(sheet.Take(), "201 at 1,1");
}

TEST_F(DateCellTest, TheDayGoesToItsRecord)
{
    // The insertion moves the record from row 1 to row 2 before Return chooses, so the date
    // belongs in row 2 and row 1 stays empty.
    Meanwhile([&] { sheet.InsertRow(0), Press(VK_RETURN); });
    Click(Button(1, 1));
    EXPECT_EQ(sheet.Text(1, 1), "(none)");
    EXPECT_EQ(sheet.Text(1, 2), std::string(Written(2024, 3, 5)));
}

// --- a grid in the grid ---
namespace {
class DropGridTest : public CellsTest
{
protected:
    // Held by pointer so that a test can end the type while its grid is open or being opened.
    std::unique_ptr<CUGCTDropGrid> type = std::make_unique<CUGCTDropGrid>();
    // The grid that the 100 notice hands to the host; the fixture does not own it.
    CDropDownCug* opened = nullptr;

    DropGridTest()
    {
        Add(*type, 1, 1);
        sheet.QuickSetText(1, 1, "old");
        sheet.told = [&](long code, long param) {
            if (code == 100) {
                auto& creation = *reinterpret_cast<CreateDropDownGrid*>(param);
                opened = creation.grid;
                opened->SetNumberCols(2, FALSE);
                opened->SetNumberRows(3, FALSE);
                for (int row = 0; row < 3; ++row)
                    opened->QuickSetText(1, row, TestSheet::At(1, row).c_str());
                // The left and top already place the grid at the bottom left of the cell, so the
                // host sets a size of 200 by 150 relative to them.
                creation.rect.right = creation.rect.left + 200;
                creation.rect.bottom = creation.rect.top + 150;
            }
            return 1;
        };
        sheet.RedrawAll();
    }
    // Works on the handle that Open kept and asks IsWindow first, so a hidden window and a
    // destroyed one both count as closed.
    bool IsOpen() const { return opened && IsWindow(m_last) && IsWindowVisible(m_last); }
    void Open()
    {
        Click(Button(1, 1));
        // The handler for 100 sets opened during the click, so the handle can be read only after
        // it.
        m_last = opened->m_hWnd;
    }

private:
    HWND m_last = nullptr;
};
}

TEST_F(DropGridTest, APickBecomesTheCellsText)
{
    Open();
    ASSERT_TRUE(IsOpen());
    CRect place;
    opened->GetWindowRect(place);
    CRect cell = RectOf(1, 1);
    sheet.CellArea().ClientToScreen(cell);
    EXPECT_EQ(place, CRect(cell.left, cell.bottom, cell.left + 200, cell.bottom + 150));
    CRect at;
    opened->GetCellRect(1, 2, at);
    DoubleClick(opened->CellArea(), at.left + 5, at.top + 5);
    // A pick is told by 102, before the 101 of closing. Closing without a pick gives 100 and 101
    // alone.
    EXPECT_EQ(sheet.Take(), "100 at 1,1\n102 at 1,1\n101 at 1,1");
    EXPECT_EQ(sheet.Text(1, 1), "1,2");
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(GetFocus(), sheet.CellArea().m_hWnd);
}

TEST_F(DropGridTest, ItClosesOnceHoweverThatComes)
{
    // By key, by the button, by a press elsewhere and by the program. Some of these also move the
    // focus or the current cell, and still 101 may come just once.
    const std::function<void()> ways[] = {[] { Press(VK_ESCAPE); }, [&] { Click(Button(1, 1)); },
                                          [&] { Click(Middle(3, 5)); }, [&] { sheet.GotoCell(4, 4); }};
    for (const auto& way : ways) {
        Open();
        ASSERT_TRUE(IsOpen());
        way();
        EXPECT_FALSE(IsOpen());
        EXPECT_EQ(sheet.Take(), "100 at 1,1\n101 at 1,1");
        EXPECT_EQ(sheet.Text(1, 1), "old");
    }
    EXPECT_EQ(sheet.Current(), "4,4");
}

TEST_F(DropGridTest, OpenedAnewItClosesFirst)
{
    Open();
    sheet.InsertRow(0);
    type->ShowPopupGridWnd();
    // The inserted row has moved the record to row 2, so the grid that was opened at 1,1 closes as
    // 1,2 before it opens there again.
    EXPECT_EQ(sheet.Take(), "100 at 1,1\n101 at 1,2\n100 at 1,2");
    const HWND popup = ::GetParent(opened->m_hWnd);
    // The host refuses now, so the grid that is open closes and nothing takes its place.
    sheet.told = [](long, long) { return 0; };
    type->ShowPopupGridWnd();
    EXPECT_FALSE(IsWindowVisible(popup));
}

TEST_F(DropGridTest, ItGoesWithItsGrid)
{
    Open();
    // Taken before the sheet goes, since afterwards the grid can no longer be asked for its
    // window.
    const HWND popup = ::GetParent(opened->m_hWnd);
    ASSERT_TRUE(IsWindowVisible(popup));
    sheet.DestroyWindow();
    EXPECT_FALSE(IsWindowVisible(popup));
}

TEST_F(DropGridTest, TheHostMayEndTheTypeInItsNotices)
{
    // 102 and 101 come when Return picks, 100 already during the click. After each round the type
    // is gone and the next one makes another.
    for (const long when : {102, 101, 100}) {
        if (!type) {
            type = std::make_unique<CUGCTDropGrid>();
            Add(*type, 1, 1);
        }
        sheet.told = [&, fill = sheet.told](long code, long param) {
            const int answer = code == 100 ? fill(code, param) : 1;
            if (code == when)
                type.reset();
            return answer;
        };
        Click(Button(1, 1));
        Press(VK_RETURN);
        EXPECT_FALSE(type);
    }
}

// --- what all of them have in common ---
namespace {
class OpeningCellsTest : public CellsTest
{
protected:
    CUGCTDateTimePicker date;
    CUGCTDropGrid grid;
    // Adding the types needs date and grid to exist, and members are made in the order of
    // declaration, so this must stay below them. The tests rely on the order list, calendar, grid.
    const long kinds[3] = {kDropList, sheet.AddCellType(&date), sheet.AddCellType(&grid)};

    OpeningCellsTest()
    {
        sheet.told = [&](long code, long param) {
            // The drop list also sends 100, but with a list of strings, so the parameter may be
            // read as a grid's creation only for the grid.
            if (code == 100 && m_kind == kinds[2]) {
                CDropDownCug& opened = *reinterpret_cast<CreateDropDownGrid*>(param)->grid;
                opened.SetNumberCols(1, FALSE);
                opened.SetNumberRows(1, FALSE);
                opened.QuickSetText(0, 0, "picked");
            }
            return 1;
        };
    }
    void Make(long kind, int col, long row)
    {
        // Must be set before the cell is opened, because the handler goes by it.
        m_kind = kind;
        sheet.QuickSetCellType(col, row, kind);
        sheet.QuickSetLabelText(col, row, "limit\nmarket\n");
        sheet.QuickSetText(col, row, "old");
        sheet.RedrawAll();
    }

private:
    long m_kind = 0;
};
}

// The current one may hold a price: a heading leaves it current, and so does a host that lets nobody leave it.
TEST_F(OpeningCellsTest, AChoiceGoesToTheCellWhoseButtonWasPressed)
{
    sheet.SetTH_Height(24);
    sheet.SetSH_Width(90);
    // Refuses each move of the current cell, so it stays away from the cell that is pressed. A
    // choice written to the current cell would overwrite the price at 0,0.
    sheet.allows = [](const std::string& what) { return what.find("move") != 0; };
    sheet.QuickSetText(0, 0, "10.86");
    // Headings are windows of their own, so the press has to go to the one that holds the cell.
    const struct
    {
        int col;
        long row;
        CWnd& window;
    } cases[] = {{2, 3, sheet.CellArea()}, {2, -1, sheet.TopHeading()}, {-1, 3, sheet.SideHeading()}};
    for (const long kind : kinds) {
        for (const auto& [col, row, window] : cases) {
            const std::string at = TestSheet::At(col, row);
            SCOPED_TRACE(std::to_string(kind) + " at " + at);
            Make(kind, col, row);
            sheet.Take();
            CRect opened;
            const auto pick = [&] {
                ::GetWindowRect(::GetFocus(), opened);
                Press(VK_DOWN), Press(VK_RETURN);
            };
            if (kind == kinds[1])
                Meanwhile(pick);
            levers::Click(window, Button(col, row).x, Button(col, row).y);
            if (kind != kinds[1])
                pick();
            EXPECT_EQ(sheet.Text(0, 0), "10.86");
            EXPECT_NE(sheet.Text(col, row), "old");
            const std::string told = sheet.Take() + "\n";
            // The added newline closes the last line, so the newlines count the notices: four for
            // the list, two for the calendar, three for the grid.
            EXPECT_EQ(std::count(told.begin(), told.end(), '\n'), kind == kinds[0] ? 4 : kind == kinds[1] ? 2 : 3);
            // Skips the three digits of the code and compares " at " with the cell. For 2,-1 that
            // is 4 and 4 characters from the fourth on.
            for (size_t line = 0; line < told.size(); line = told.find('\n', line) + 1)
                EXPECT_EQ(told.substr(line + 3, 4 + at.size()), " at " + at);
            CRect cell = RectOf(col, row);
            window.ClientToScreen(cell);
            EXPECT_GE(opened.top, cell.bottom);
            EXPECT_LE(opened.top, cell.bottom + 24); // a grid has a heading
            EXPECT_LE(opened.left, cell.right);
            EXPECT_GT(opened.Width(), 50);
            sheet.QuickSetCellType(col, row, 0);
        }
    }
}

// Orders are sorted by a live price, and the host scrolls, while the person chooses.
TEST_F(OpeningCellsTest, WhatIsOpenFollowsItsRecord)
{
    sheet.SetNumberRows(40);
    const struct
    {
        const char* what;
        std::function<void()> change;
        const char* current;
        long row; // of the record by now; -1: it does not show
    } cases[] = {
        {"inserted", [&] { sheet.InsertRow(0); }, "1,3", 3},
        {"sorted", [&] { sheet.SortBy(0); }, "1,5", 5},
        {"sorted out of view", [&] { sheet.SortBy(0, 2); }, "1,34", 34},
        {"scrolled", [&] { sheet.SetTopRow(1); }, "1,2", 2},
        {"scrolled away", [&] { sheet.SetTopRow(20); }, "1,2", -1},
        {"deleted", [&] { sheet.DeleteRow(2); }, "-1,-1", -1},
    };
    for (const long kind : kinds) {
        for (const auto& c : cases) {
            SCOPED_TRACE(std::to_string(kind) + " " + c.what);
            sheet.EmptyCells();
            // The cases before have inserted or deleted a row, so the count is set again.
            sheet.SetNumberRows(40);
            // Row 2 holds 5.5. Sorted upwards, 0, 1, 3, 4 and 5 come before it, which makes it row
            // 5; sorted downwards, the 34 numbers from 39 to 6 do, which makes it row 34.
            for (long row = 0; row < 40; ++row)
                sheet.QuickSetNumber(0, row, row == 2 ? 5.5 : row);
            Make(kind, 1, 2);
            sheet.SetTopRow(0);
            const auto look = [&] {
                // Measures the open window from the corner of its cell. The same distance before
                // and after the change means that it moved along with the cell.
                const auto fromCell = [&](long row) {
                    CRect place;
                    ::GetWindowRect(::GetFocus(), place);
                    sheet.CellArea().ScreenToClient(place);
                    return CPoint(place.TopLeft() - RectOf(1, row).TopLeft());
                };
                const CPoint before = fromCell(2);
                c.change();
                const bool isOpen = ::GetFocus() != sheet.CellArea().m_hWnd;
                EXPECT_EQ(isOpen, c.row >= 0);
                if (isOpen && c.row < 10) { // else there is no room below it
                    EXPECT_EQ(fromCell(c.row), before);
                }
                EXPECT_EQ(sheet.Current(), c.current);
                // Also ends the calendar's wait, without which the click below would not return.
                Press(VK_ESCAPE);
            };
            if (kind == kinds[1])
                Meanwhile(look);
            Click(Button(1, 2));
            if (kind != kinds[1])
                look();
        }
    }
}

TEST_F(OpeningCellsTest, ADoubleClickOnTheButtonDoesNotEditTheText)
{
    for (const long kind : kinds) {
        Make(kind, 1, 1);
        sheet.Take();
        const CPoint at = Button(1, 1);
        if (kind == kinds[1]) { // the first press waits for the calendar's end
            // Sends the rest of the double click from inside the first press: its release, then
            // the second press and release.
            Meanwhile([&] { LetGo(), Hold(at), LetGo(); });
            Click(at);
        } else {
            levers::DoubleClick(sheet.CellArea(), at.x, at.y);
        }
        EXPECT_EQ(sheet.Take().find("double"), std::string::npos) << kind;
        Press(VK_ESCAPE);
        // 40 pixels further left is the cell's text, where a double click does have to reach the
        // host.
        levers::DoubleClick(sheet.CellArea(), at.x - 40, at.y);
        EXPECT_NE(sheet.Take().find("double"), std::string::npos) << kind;
    }
}
