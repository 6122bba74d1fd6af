/*
 * Drives a quote grid through its host interface and checks what the control inside it shows,
 * keeps and reports. A test inserts heads, writes cells by column title and data row, then reads
 * texts, colours, tips or pixels back. Two ways of counting rows meet here: data rows start at 0
 * below the fixed rows, while grid rows include the headings, so data row 0 is grid row 1 under
 * one heading row. Painting needs Pump, and the end of a highlight needs Advance, before either is
 * checked.
 */
#include "testing/Testing.h"

#include "quote/HQGridFrame.h"

#include <random>

namespace {

hq_head Head(const char* title, int type = VALUE_TEXT, int format = 0, int mode = 0)
{
    hq_head head {};
    strcpy(head.title, title);
    head.width = 80;
    head.decimals = 2;
    head.value_type = type;
    head.format = format;
    head.color_mode = mode;
    return head;
}

hq_cell Text(const char* text)
{
    hq_cell cell;
    cell.text = text;
    return cell;
}

hq_cell Price(double value)
{
    hq_cell cell;
    cell.value.fraction = value;
    return cell;
}
}

class QuoteGrid : public DesktopTest
{
protected:
    enum { kLeft = WM_APP + 1, kRight, kTwice, kUnused, kSort, kPage };
    HQGridFrame* frame = nullptr;
    // Owned by the test until handed over; frame points to the same object and dangles once it is
    // deleted.
    IHQGrid* quotes = nullptr;

    void SetUp() override
    {
        quotes = CreateHQGrid(&host, CRect(0, 0, 400, 300), WS_CHILD | WS_VISIBLE, 1);
        frame = dynamic_cast<HQGridFrame*>(quotes);
        // With the icon on, the first column would lose its title and could not be found by it.
        quotes->Grid_SetFirstDisplayIcon(false);
    }
    // A test whose host deletes the grid leaves quotes null, so null can arrive here.
    void TearDown() override { DeleteHQGrid(quotes); }

    HQGridCtrl& Grid() { return *static_cast<HQGridCtrl*>(frame->GetDlgItem(10000)); }
    int Insert(hq_head head) { return quotes->Grid_InsertHead(&head, 0); }
    // Yields 1 when the cell was written and 0 when it was refused. A row past the end is
    // appended, together with empty rows before it.
    int Set(const hq_cell& cell, const char* title, int row, double reference = 0, const char* content = "")
    {
        return quotes->Grid_SetCellData(cell, title, row, reference, 0, "", content, false);
    }
    std::string Shown(const char* title, int row)
    {
        std::string text = "(none)";
        quotes->Grid_GetCellAsStr(title, row, text);
        return text;
    }
    CRect Cell(int row, int col)
    {
        CRect rect;
        Grid().GetCellRect(row, col, rect);
        return rect;
    }
    void ClickCell(int row, int col) { Click(Grid(), Cell(row, col).CenterPoint().x, Cell(row, col).CenterPoint().y); }
};

// The middle title opens the group 利润 over 收入; the third, equal to the group's name, joins it, so
// the top heading spans columns 1 and 2.
TEST_F(QuoteGrid, AColumnTitledLikeTheGroupBesideItBelongsToIt)
{
    for (const char* title : {"代码", "利润|收入", "利润"})
        Insert(Head(title));
    const auto merges = Grid().GetMergeInfo();
    ASSERT_EQ(merges.size(), 2u);
    EXPECT_EQ(merges[1].range, CCellRange(0, 1, 0, 2));
    EXPECT_EQ(Grid().GetItemText(1, 2), "利润");
    // Adding the two heading rows to INT_MAX would overflow, so the row has to be refused.
    EXPECT_EQ(Set(Text("x"), "代码", INT_MAX), 0);
}

TEST_F(QuoteGrid, AListenerMayGetItsWindowLaterOrAnew)
{
    Insert(Head("代码"));
    Insert(Head("现价"));
    Set(Text("1"), "现价", 0);
    auto listener = std::make_unique<CWnd>();
    Grid().SetMsgHandle(listener.get(), kLeft, kRight, kTwice, kUnused, kSort, kPage);
    // The listener has no window at the first click and gets a new one in each round, so a handle
    // remembered from earlier would miss the click.
    for (int i = 0; i < 2; ++i) {
        ClickCell(1, 1);
        listener->Create(nullptr, "", WS_CHILD, CRect(0, 0, 9, 9), &host, 77);
        MessageLog log(*listener, {kLeft});
        ClickCell(1, 1);
        Pump();
        EXPECT_NE(log.Take(), "");
        listener->DestroyWindow();
    }
    listener.reset();
    ClickCell(1, 1);
}

TEST_F(QuoteGrid, ColumnsOfAGroupStandTogetherUnderOneHeading)
{
    for (const char* title : {"代码", "盘口|买一", "现价", "股東人數", "盘口|卖一"})
        Insert(Head(title)); // "|" is a byte of 東
    EXPECT_EQ(quotes->Grid_GetHeadRowCount(), 2);
    // Inserted last, the head still moves next to its group: the order is 代码, 买一, 卖一, 现价, 股東人數.
    EXPECT_EQ(quotes->Grid_GetHeadPos("盘口|卖一"), 2);
    EXPECT_EQ(quotes->Grid_GetHeadPos("股東人數"), 4);
    EXPECT_EQ(Grid().GetItemText(0, 1), "盘口");
    EXPECT_EQ(Grid().GetItemText(1, 2), "卖一");
    EXPECT_EQ(Grid().GetItemText(1, 4), "股東人數");
    ASSERT_EQ(Grid().GetMergeInfo().size(), 4u); // the group, and three that reach over both rows
    EXPECT_EQ(quotes->Grid_InsertHead(nullptr, 0), -1);

    hq_head wide = Head("宽");
    wide.width = 401;
    Insert(wide);
    quotes->Grid_GetHeadData(wide, "宽");
    EXPECT_EQ(wide.width, 400);

    quotes->Grid_Clean();
    EXPECT_EQ(Grid().GetItemText(0, 0), "");
    EXPECT_EQ(quotes->Grid_GetHeadPos("代码"), -1);
}

TEST_F(QuoteGrid, TheFirstColumnShowsAnIconInPlaceOfItsTitle)
{
    quotes->Grid_SetFirstDisplayIcon(true);
    Insert(Head("代码"));
    EXPECT_EQ(quotes->Grid_GetHeadPos("代码"), -1);
    EXPECT_EQ(Grid().GetItemImage(0, 0), 1);
    EXPECT_EQ(Grid().GetItemText(0, 0), "");
}

TEST_F(QuoteGrid, ValuesAreColouredAgainstTheirReference)
{
    Insert(Head("代码"));
    Insert(Head("现价", VALUE_DOUBLE, 0, 3));
    Insert(Head("量", VALUE_INT, 0, 2));
    ASSERT_EQ(Set(Price(10.5), "现价", 0, 10), 1);
    const auto colour = [&](int col) { return Colour(Grid().GetItemFgColour(1, col)); };
    EXPECT_EQ(colour(1), 0x3232FF);
    for (const auto& [price, expected] : {std::pair(9.5, 0x00E600), {10.0, 0x88F8F0}}) {
        quotes->Grid_UpdateCellData(Price(price), "现价", 0, 10);
        EXPECT_EQ(colour(1), expected);
    }
    hq_cell volume;
    volume.value.whole = 500;
    Set(volume, "量", 0);
    EXPECT_EQ(colour(2), 0x88F8F0) << "a big volume";

    EXPECT_EQ(Set(Price(1), "没有", 0), 0);
    EXPECT_EQ(Set(Price(1), "现价", -1), 0) << "a heading is no row";
    // Grid_SetCellData adds missing rows, but an update for data row 7 is dropped: the count stays
    // at the heading plus one row.
    quotes->Grid_UpdateCellData(Price(1), "现价", 7, 0);
    EXPECT_EQ(quotes->Grid_GetRowCount(), 2) << "a live value adds no rows";
}

// In format 22 the cell shows the part before URL: and Grid_GetHideStr gives the whole text, which
// has to follow its row through updates and deletions.
TEST_F(QuoteGrid, LongTextsAndLinksKeepWhatTheyHide)
{
    Insert(Head("代码"));
    Insert(Head("公告", VALUE_TEXT, 22));
    Insert(Head("说明"));
    Set(Text("年报URL:http://a"), "公告", 0);
    Set(Text("季报URL:http://b"), "公告", 1);
    std::string hidden;
    EXPECT_EQ(Shown("公告", 0), "年报");
    EXPECT_EQ(quotes->Grid_GetHideStr("公告", 1, hidden), 1);
    EXPECT_EQ(hidden, "季报URL:http://b");
    quotes->Grid_UpdateCellData(Text("快报URL:http://c"), "公告", 0, 0);
    quotes->Grid_GetHideStr("公告", 0, hidden);
    EXPECT_EQ(hidden, "快报URL:http://c") << "a live value brings its own address";
    Set(Text("x"), "说明", 2);
    EXPECT_EQ(quotes->Grid_GetHideStr("公告", 2, hidden), 0) << "never written";
    // Grid row 1 is data row 0, so the second text moves up into its place.
    quotes->Grid_DeleteRow(1);
    quotes->Grid_GetHideStr("公告", 0, hidden);
    EXPECT_EQ(hidden, "季报URL:http://b");

    // A text of fifty characters also becomes the cell's tip. A short update takes that tip away,
    // but a tip given as content outlasts even a long update.
    Set(Text(std::string(50, 'x').c_str()), "说明", 0);
    EXPECT_EQ(Grid().GetCell(1, 2)->GetTipText(), "  CONTENT:" + std::string(50, 'x'));
    quotes->Grid_UpdateCellData(Text("kurz"), "说明", 0, 0);
    EXPECT_STREQ(Grid().GetCell(1, 2)->GetTipText(), "");
    Set(Text("x"), "说明", 0, 0, "全文");
    quotes->Grid_UpdateCellData(Text(std::string(60, 'x').c_str()), "说明", 0, 0);
    EXPECT_STREQ(Grid().GetCell(1, 2)->GetTipText(), "全文") << "the host's own";
}

TEST_F(QuoteGrid, AChangedValueLightsUpForAWhile)
{
    Insert(Head("代码"));
    hq_head head = Head("现价", VALUE_DOUBLE);
    head.mine_cell = 1;
    Insert(head);
    for (int row = 0; row < 3; ++row)
        Set(Price(10), "现价", row);
    Pump();
    const auto lit = [&](int row) { return Count(Grid(), Cell(row + 1, 1), GetSysColor(COLOR_HIGHLIGHT)) > 50; };
    quotes->Grid_UpdateCellData(Price(10), "现价", 0, 0);
    quotes->Grid_UpdateCellData(Price(11), "现价", 1, 0);
    quotes->Grid_UpdateCellData(Price(12), "现价", 2, 0);
    Pump();
    EXPECT_FALSE(lit(0));
    EXPECT_TRUE(lit(1));
    // The cell is replaced soon after its value changed, so the four seconds below also pass over
    // the new cell, whose mark has to survive them.
    quotes->Grid_SetCellData(Price(12), "现价", 2, 0, 5, "资讯", "全文", false); // a new cell in its place
    EXPECT_STREQ(Grid().GetCell(3, 1)->GetTipText(), "资讯CONTENT:全文");
    Advance(4000);
    EXPECT_FALSE(lit(1));
    EXPECT_GT(Count(Grid(), Cell(3, 1), 0x00E600), 0) << "the mark";
}

TEST_F(QuoteGrid, PinnedRowsKeepTheirWholeTextsWhenTheOthersGo)
{
    Insert(Head("代码"));
    Insert(Head("公告", VALUE_TEXT, 22));
    const auto fill = [&](const char* name, int count) {
        for (int row = 0; row < count; ++row)
            Set(Text((name + std::to_string(row) + "URL:http://" + std::to_string(row)).c_str()), "公告", row);
    };
    const auto hidden = [&](int row) {
        std::string text;
        return quotes->Grid_GetHideStr("公告", row, text) ? text : "(none)";
    };
    fill("a", 100);
    // Fixes the heading and 50 rows, a0 to a49. Data rows now start below them, so b0 lands in
    // grid row 51 and is data row 50 once only the heading is fixed again.
    quotes->Grid_SetFixedRowCount(51);
    quotes->Grid_ClearNonHeadCell();
    fill("b", 100);
    quotes->Grid_SetFixedRowCount(1);
    EXPECT_EQ(hidden(0), "a0URL:http://0");
    EXPECT_EQ(hidden(49), "a49URL:http://49");
    EXPECT_EQ(hidden(50), "b0URL:http://0");
    quotes->Grid_UpdateCellData(Text("cURL:http://c"), "公告", 3, 0);
    // Grid row 8 is data row 7: a7 goes and a8 takes its place, while rows 3 and 4 stay.
    quotes->Grid_DeleteRow(8);
    EXPECT_EQ(hidden(3) + hidden(4) + hidden(7), "cURL:http://ca4URL:http://4a8URL:http://8");
    quotes->Grid_Clean();
    EXPECT_EQ(quotes->Grid_GetRowCount(), 1);
}

// The first grouped title brings a second heading row, so grid row 1, where data row 0 was, is a
// heading afterwards. It must not take over that record's cell type, tip or highlight.
TEST_F(QuoteGrid, TheFirstGroupOfHeadsFindsNothingOfTheRecordsInTheHeadings)
{
    for (const char* title : {"代码", "现价"}) {
        hq_head head = Head(title, VALUE_DOUBLE);
        head.mine_cell = 1;
        Insert(head);
    }
    quotes->Grid_SetCellData(Price(12), "现价", 0, 0, 5, "资讯", "全文", true);
    Insert(Head("盘口|买一"));
    ASSERT_EQ(quotes->Grid_GetFixedRowCount(), 2);
    EXPECT_FALSE(dynamic_cast<GridCellMine*>(Grid().GetCell(1, 1)));
    EXPECT_STREQ(Grid().GetCell(1, 1)->GetTipText(), "");
    Pump();
    EXPECT_EQ(Count(Grid(), Cell(1, 1), GetSysColor(COLOR_HIGHLIGHT)), 0);
}

TEST_F(QuoteGrid, AHighlightEndsAlsoInARowThatWasPinnedMeanwhile)
{
    hq_head price = Head("现价", VALUE_DOUBLE);
    price.mine_cell = 1;
    Insert(Head("代码"));
    Insert(price);
    for (int row = 0; row < 3; ++row)
        Set(Price(10), "现价", row);
    quotes->Grid_UpdateCellData(Price(11), "现价", 0, 0);
    quotes->Grid_SetFixedRowCount(2);
    Pump();
    EXPECT_GT(Count(Grid(), Cell(1, 1), GetSysColor(COLOR_HIGHLIGHT)), 50);
    Advance(4000);
    EXPECT_EQ(Count(Grid(), Cell(1, 1), GetSysColor(COLOR_HIGHLIGHT)), 0);
}

TEST_F(QuoteGrid, ACellThatWasNewsMayGo)
{
    hq_head price = Head("现价", VALUE_DOUBLE);
    price.mine_cell = 1;
    Insert(price);
    Set(Price(1), "现价", 0);
    quotes->Grid_UpdateCellData(Price(2), "现价", 0, 0);
    quotes->Grid_UpdateCellData("现价", 0, GridCellMine::Star, "", "", false); // a mark that is no news
    // Removes the rows at the control, past the host interface, while the highlight still has time
    // to run; Advance then passes its end.
    Grid().DeleteNonFixedRows();
    Advance(5000);
    EXPECT_EQ(quotes->Grid_GetRowCount(), 1);
}

TEST_F(QuoteGrid, TheHostIsToldAndSortsItself)
{
    quotes->Frame_SetMsgHandle(&host, kLeft, kRight, kTwice, kUnused, kSort, kPage);
    Insert(Head("代码"));
    Insert(Head("现价", VALUE_DOUBLE));
    for (int row = 0; row < 30; ++row)
        Set(Text(std::to_string(600000 + row).c_str()), "代码", row), Set(Price(row), "现价", row);
    // The grid leaves sorting to the host, which is told by a sent message; presses on rows and
    // the page key are posted.
    quotes->Grid_SetHeaderSort(false);
    Pump();
    MessageLog told(host, {kLeft, kRight, kSort, kPage});
    ClickCell(2, 1);
    EXPECT_EQ(told.Count("posted"), 1);
    // The point lies in grid row 1, column 1, as columns are 80 wide and rows 18 high. Counts add
    // up until Take empties the log.
    RightClick(Grid(), 100, 30);
    EXPECT_EQ(told.Count("posted"), 2);
    told.Take();
    ClickCell(0, 1);
    EXPECT_EQ(told.Count("sent"), 1);
    quotes->Grid_UpdateCellData(Price(99), "现价", 3, 0);
    EXPECT_EQ(Grid().GetSortColumn(), 1) << "a live value leaves the arrow alone";

    Press(VK_DOWN); // goes on from the row, also after a press on a heading
    const int row = quotes->Grid_GetSelectRow();
    EXPECT_GE(row, 1);
    Press(VK_DOWN);
    EXPECT_EQ(quotes->Grid_GetSelectRow(), row + 1);
    told.Take();
    // Page Down is handed to the host and leaves the selection where it was.
    Press(VK_NEXT);
    EXPECT_EQ(told.Count("posted"), 1);
    EXPECT_EQ(quotes->Grid_GetSelectRow(), row + 1);
}

TEST_F(QuoteGrid, ADoubleClickOpensTheShareOfItsFirstPress)
{
    quotes->Frame_SetMsgHandle(&host, kLeft, kRight, kTwice, kUnused, kSort, kPage);
    Insert(Head("代码"));
    Insert(Head("现价", VALUE_DOUBLE));
    for (int row = 0; row < 9; ++row)
        Set(Text(std::to_string(600000 + row).c_str()), "代码", row);
    const CPoint at = Cell(3, 1).CenterPoint();
    MessageLog told(host, {kTwice});
    Click(Grid(), at.x, at.y);
    // The pressed share moves from grid row 3 to 4 between the two presses, and the message has to
    // name row 4, not the row now under the pointer.
    Grid().InsertRow("", 1);
    HoldAgain(Grid(), at.x, at.y);
    LetGo();
    EXPECT_TRUE(told.Take().ends_with(" 4 1"));
    Click(Grid(), at.x, at.y);
    // The share itself is gone, so row and column come as -1.
    Grid().DeleteRow(3);
    HoldAgain(Grid(), at.x, at.y);
    LetGo();
    EXPECT_TRUE(told.Take().ends_with(" -1 -1"));
}

TEST_F(QuoteGrid, KeysLeaveTheColumnsInViewWhereTheyAre)
{
    for (const char* title : {"代码", "a", "b", "c", "d", "e", "f", "g"})
        Insert(Head(title));
    for (int row = 0; row < 40; ++row)
        Set(Text("x"), "代码", row);
    // Eight columns of 80 do not fit the 400 pixels, so this scrolls sideways; the arrow keys may
    // then scroll down only.
    Grid().EnsureVisible(1, 7);
    const int first = Grid().GetTopleftNonFixedCell().col;
    ASSERT_GT(first, 1);
    quotes->Grid_SetSelectRow(1);
    for (int row = 2; row < 30; ++row) {
        Press(VK_DOWN);
        ASSERT_EQ(quotes->Grid_GetSelectRow(), row);
        ASSERT_EQ(Grid().GetTopleftNonFixedCell().col, first);
    }
    EXPECT_GT(Grid().GetTopleftNonFixedCell().row, 1);
}

TEST_F(QuoteGrid, RowsAreFoundByKeyWhereverSortingPutsThem)
{
    Insert(Head("代码"));
    Insert(Head("名称"));
    for (int row = 0; row < 5; ++row)
        Set(Text(std::to_string(row).c_str()), "名称", row);
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", "3"), 3);
    // Descending, the rows read 4, 3, 2, 1, 0, so key 3 is in row 1, and row 4 holds 0 until neu
    // replaces it.
    Grid().SortItems(1, FALSE);
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", "3"), 1);
    quotes->Grid_UpdateCellData(Text("neu"), "名称", 4, 0);
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", "neu"), 4);
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", "0"), -1);

    Set(Text("4"), "名称", 6); // appended, with an empty one before it
    // Rows 0 and 6 both hold 4 and the upper one counts; when it changes, the lower one has to be
    // found.
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", "4"), 0);
    quotes->Grid_UpdateCellData(Text("5"), "名称", 0, 0);
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", "4"), 6);
    EXPECT_EQ(quotes->Grid_GetRowSeq("名称", ""), 5);
}

// A simple model beside it: a list of codes.
TEST_F(QuoteGrid, RowsAreFoundByKeyWhateverCameAndWent)
{
    Insert(Head("代码"));
    Insert(Head("名称"));
    std::vector<std::string> model;
    // A fixed seed repeats the same steps in every run. Sixty codes are few enough to bring
    // duplicates.
    std::mt19937 random(7);
    for (int step = 0; step < 2000; ++step) {
        const std::string code = std::to_string(random() % 60);
        const int row = model.empty() ? 0 : static_cast<int>(random() % model.size());
        // The first match counts; an index equal to the size means no match and stands for -1.
        const int found = static_cast<int>(std::ranges::find(model, code) - model.begin());
        ASSERT_EQ(quotes->Grid_GetRowSeq("名称", code), found < static_cast<int>(model.size()) ? found : -1) << step;
        switch (random() % 8) {
        case 0:
        case 1:
        case 2:
            if (!model.empty()) {
                quotes->Grid_DeleteRow(row + 1);
                model.erase(model.begin() + row);
            }
            break;
        case 3:
            if (!model.empty()) {
                quotes->Grid_UpdateCellData(Text(code.c_str()), "名称", row, 0);
                model[row] = code;
            }
            break;
        case 4:
            if (!model.empty() && step % 5 == 0) {
                quotes->Grid_InsertRow(row + 1);
                model.insert(model.begin() + row, "");
            }
            break;
        // Cases 5 to 7 append one past the last data row. They are as likely as 0 to 2, which
        // delete, so the list keeps growing and shrinking.
        default: Set(Text(code.c_str()), "名称", static_cast<int>(model.size())); model.push_back(code);
        }
    }
}

TEST_F(QuoteGrid, ASelectedRowComesIntoView)
{
    Insert(Head("代码"));
    for (int row = 0; row < 60; ++row)
        Set(Text("x"), "代码", row);
    for (const int row : {40, 60, 1}) {
        quotes->Grid_SetSelectRow(row);
        EXPECT_EQ(quotes->Grid_GetSelectRow(), row);
        const CCellRange whole = Grid().GetUnobstructedNonFixedCellRange();
        EXPECT_TRUE(row >= whole.GetMinRow() && row <= whole.GetMaxRow()) << row;
    }
}

TEST_F(QuoteGrid, AHeadingOverBothRowsSortsWhereverItIsPressed)
{
    for (const char* title : {"代码", "现价", "盘口|买一", "盘口|卖一"})
        Insert(Head(title));
    quotes->Grid_SetHeaderSort(false);
    quotes->Frame_SetMsgHandle(&host, 0, 0, 0, 0, kSort, 0);
    Pump();
    MessageLog told(host, {kSort});
    const struct
    {
        // A press on 现价 sorts in either half of its heading. On the group's heading it does not,
        // but on the title under that it does.
        int row, col, sorts;
    } presses[] = {{0, 1, 1}, {1, 1, 1}, {0, 2, 0}, {1, 2, 1}};
    for (const auto& press : presses) {
        Click(Grid(), 80 * press.col + 40, 18 * press.row + 9);
        EXPECT_EQ(told.Count("sent"), press.sorts) << press.row << " " << press.col;
        told.Take();
        Advance(1000); // no double click
    }
}

TEST_F(QuoteGrid, TheFrameGivesLabelsRoomWhileThereAreAny)
{
    const auto place = [&](CWnd& window) {
        CRect rect;
        window.GetWindowRect(rect);
        frame->ScreenToClient(rect);
        return rect;
    };
    // 17 of the 300 pixels stay free below the grid, and another 17 once there is a label;
    // together they are the 34 subtracted below.
    EXPECT_EQ(place(Grid()), CRect(0, 0, 400, 283));
    quotes->Switch_InsertLabel(0, "沪深A股", 0, 0, 0, 0, 0, false);
    quotes->Frame_ResizeHScroll();
    EXPECT_EQ(place(Grid()), CRect(0, 0, 400, 266));
    EXPECT_EQ(quotes->Switch_aRgnAt(1, false), nullptr);
    Grid().SetHeadTextFont("宋体", 12, false);
    Grid().SetNonHeadTextFont("宋体", 12);
    EXPECT_EQ(quotes->Frame_GetVisibleNonHeadRow(300), (300 - 18 - 34) / 18);
    // The & makes the heading take a second 18 pixels: 230 / 18 leaves 12 rows instead of 13.
    Insert(Head("涨跌&幅度"));
    EXPECT_EQ(quotes->Frame_GetVisibleNonHeadRow(300), (300 - 2 * 18 - 34) / 18);
}

TEST_F(QuoteGrid, SelectingARowTakesTheFocusFromAFieldWhoseHostMayEndAll)
{
    struct Page : CWnd
    {
        std::function<void()> left;
        // Runs left inside the focus change, so the grid is deleted while its own call is still
        // under way.
        BOOL OnCommand(WPARAM notice, LPARAM) override { return HIWORD(notice) == EN_KILLFOCUS ? left(), TRUE : FALSE; }
    } page;
    page.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(400, 0, 500, 50), &host, 5);
    page.left = [&] { DeleteHQGrid(std::exchange(quotes, nullptr)); };
    CEdit field;
    field.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 90, 20), &page, 1);
    // The plus turns each lambda into a plain function pointer, giving the list one element type.
    for (const auto select :
         {+[](IHQGrid& grid) { grid.Grid_SetSelectRow(1); }, +[](IHQGrid& grid) { grid.Grid_SetFocus(); }}) {
        Insert(Head("代码"));
        Set(Text("600000"), "代码", 0);
        field.SetFocus();
        select(*quotes);
        EXPECT_FALSE(quotes);
        SetUp();
    }
    page.DestroyWindow();
}

TEST_F(QuoteGrid, AHostMayEndTheGridInsideItsRequestToSort)
{
    class Host : public CWnd
    {
    public:
        IHQGrid* grid = nullptr;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message == kSort)
                DeleteHQGrid(std::exchange(grid, nullptr));
            return CWnd::WindowProc(message, wParam, lParam);
        }
    } owner;
    owner.Create(nullptr, "", WS_CHILD, CRect(0, 0, 1, 1), &host, 9);
    Insert(Head("代码"));
    Insert(Head("现价"));
    quotes->Grid_SetHeaderSort(false);
    quotes->Frame_SetMsgHandle(&owner, 0, 0, 0, 0, kSort, 0);
    // The host now owns the grid and quotes is null, so TearDown does not delete it again;
    // ClickCell still gets there through frame.
    owner.grid = std::exchange(quotes, nullptr);
    // The request is sent, not posted, so the grid is gone before its click handling returns and
    // must not be touched afterwards.
    ClickCell(0, 1);
    EXPECT_EQ(owner.grid, nullptr);
}
