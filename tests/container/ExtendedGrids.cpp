/*
 * Drives the extended grids of a page through its UGrid calls, and checks the outcome in the grid
 * objects behind them, in the notices that the host hears and in what is painted. The fixture
 * makes one filled grid and throws away the notices of its making, so a test starts with a silent
 * listener. Page calls name a grid by its id, while Grid turns the id into the object for a look
 * at what was stored. Several tests remove, recycle or delete windows, some of them from inside a
 * notice, to see that ids, cell types and cells do not pass to the wrong user.
 */
#include "ContainerFixture.h"

#include "container/families/UGridBridge.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTopHeading.h"
#include "sheet/cells/CellTypes.h"

// Five columns of 60 and twenty rows, with an empty text in each cell.
class UGridTest : public ContainerTest
{
protected:
    // Pump lets the notices of creation and first painting arrive, and Take then empties the
    // listener. In the other order they would turn up in a test's first look.
    UGridTest()
    {
        id = Add();
        Fill(id);
        Pump();
        listener.Take();
    }
    int Add()
    {
        int added = -1;
        EXPECT_TRUE(page->UGrid_AddWnd(10, 20, 400, 200, added, ""));
        return added;
    }
    void Fill(int grid)
    {
        page->UGrid_SetDefColWidth(grid, 60);
        page->UGrid_SetNumberCols(grid, 5, false);
        page->UGrid_SetNumberRows(grid, 20, false);
        // Writing even an empty text makes the cell exist. A cell never written refuses a param,
        // as a case further down expects.
        for (int row = 0; row < 20; ++row)
            for (int col = 0; col < 5; ++col)
                page->UGrid_QuickSetText(grid, col, row, "");
        page->UGrid_AdjustComponentSizes(grid);
    }
    // The cast to a reference throws if the window is no extended grid, so a wrong id stops the
    // test instead of yielding a null pointer.
    CUGCtrl& Grid(int grid) { return dynamic_cast<CUGCtrl&>(*Child(grid)); }
    std::string Text(int grid, int col, int row)
    {
        // The question mark stays if the read fails, so a failure cannot be taken for an empty
        // cell.
        std::string text = "?";
        EXPECT_TRUE(page->UGrid_QuickGetText(grid, col, row, text));
        return text;
    }
    void ClickCell(int col, long row)
    {
        CRect rect;
        // The rectangle is in the coordinates of the cell area, not of the whole grid with its
        // headings, so the click has to go to that window.
        Grid(id).GetCellRect(col, row, rect);
        Click(Grid(id).CellArea(), rect.CenterPoint().x, rect.CenterPoint().y);
    }
    std::string Told() // each grid's own number as "#"
    {
        std::string told = listener.Take();
        const std::string number = " " + std::to_string(id);
        // With an id of 1001, "OnLClicked 1001 1 2 1" becomes "OnLClicked # 1 2 1". The loop ends
        // because the replacement no longer contains the number.
        for (size_t at; (at = told.find(number)) != std::string::npos;)
            told.replace(at, number.size(), " #");
        return told;
    }

    int id = -1;
};

// True unless the grid calls it a mistake: its refusals count as done.
TEST_F(UGridTest, OperationsAnswerAsTheGridDoes)
{
    // Two kinds of wrong id: the window of an ordinary grid, and a number that no window has. Both
    // must get the same answer.
    const int other = AddGrid(0, 300), nobody = 12345;
    // The cases run in this order on one grid and build on each other. The appended column makes 1
    // + 6 = 7, and it is column 5, whose cell was never written, that later refuses a param. "a
    // font" expects 1 for a wrong id too, as it compares two equal answers.
    const struct
    {
        const char* what;
        // The parameter hides the fixture's id, so that one call can be put to the grid and to
        // both wrong ids.
        std::function<long(int id)> call;
        long answer, unknown;
    } cases[] = {
        {"rows", [&](int id) { return page->UGrid_GetNumberRows(id); }, 20, -1},
        {"a column more", [&](int id) { return page->UGrid_AppendCol(id) + page->UGrid_GetNumberCols(id); }, 7, -1},
        {"a column's width", [&](int id) { return page->UGrid_GetColWidth(id, 2); }, 60, -1},
        {"a width outside", [&](int id) { return page->UGrid_GetColWidth(id, 99); }, 0, -1},
        {"the heading's height", [&](int id) { return page->UGrid_GetTH_Height(id); }, 20, -1},
        {"a bar's width", [&](int id) { return page->UGrid_GetVS_Width(id); }, GetSystemMetrics(SM_CXVSCROLL), 0},
        {"a bar's height", [&](int id) { return page->UGrid_GetHS_Height(id); }, GetSystemMetrics(SM_CYHSCROLL), 0},
        {"no such column", [&](int id) { return page->UGrid_InsertCol(id, 99); }, 0, 0},
        {"a fit from right to left", [&](int id) { return page->UGrid_BestFit(id, 3, 1, 0, 0); }, 1, 0},
        {"a fit outside", [&](int id) { return page->UGrid_BestFit(id, -9, 1, 0, 0); }, 0, 0},
        {"a cell to go to",
         [&](int id) { return page->UGrid_GotoCell(id, 2, 3) && page->UGrid_GetCurrentRow(id) == 3; }, 1, 0},
        {"painting", [&](int id) { return page->UGrid_GetPaintMode(id); }, 1, 0},
        {"no painting", [&](int id) { return page->UGrid_SetPaintMode(id, 0) && !page->UGrid_GetPaintMode(id); }, 1, 0},
        {"a picture", [&](int id) { return page->UGrid_QuickSetBitmap(id, 0, 0, 0); }, 1, 0},
        {"a param of a cell never written", [&](int id) { return page->UGrid_QuickSetParam(id, 5, 0, 7); }, 0, 0},
        {"a param",
         [&](int id) { return page->UGrid_QuickSetParam(id, 1, 0, 7) * page->UGrid_QuickGetParam(id, 1, 0); }, 7, 0},
        {"a font",
         [&](int id) { return page->UGrid_AddFont(id, 90, "宋体", 700) == page->UGrid_AddFont(id, 90, "宋体", 700); },
         1, 1},
        {"a cell's type", [&](int id) { return page->UGrid_Cell_GetType(id, 0, 0); }, 0, -1},
        {"an option", [&](int id) { return page->UGrid_Cell_GetTypeEx(id, 0, 0); }, 0, -1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(c.call(id), c.answer);
        EXPECT_EQ(c.call(nobody), c.unknown);
        EXPECT_EQ(c.call(other), c.unknown);
    }
}

TEST_F(UGridTest, SortsBothWays)
{
    for (int row = 0; row < 20; ++row)
        page->UGrid_QuickSetNumber(id, 0, row, row * 7 % 20);
    EXPECT_TRUE(page->UGrid_SortBy(id, 0, true));
    EXPECT_EQ(Text(id, 0, 0) + " " + Text(id, 0, 19), "0 19");
    EXPECT_TRUE(page->UGrid_SortBy(id, 0, false));
    EXPECT_EQ(Text(id, 0, 0) + " " + Text(id, 0, 19), "19 0");
}

// A host's numbers become the bits that the cells know.
TEST_F(UGridTest, CellsTakeTheHostsNumbers)
{
    // Reads the cell from the grid itself, past the page's calls, so that the bits are seen as
    // they are stored.
    const auto stored = [&] {
        CUGCell cell;
        Grid(id).GetCell(1, 1, &cell);
        return std::tuple(int(cell.GetAlignment()), int(cell.GetBorder()), cell.GetCellTypeEx());
    };
    // Number n sets bit n for one direction and bit n + 3 for the other: 1 gives 0x02 | 0x10 =
    // 0x12. Numbers outside 0 to 2 give no alignment at all.
    for (const auto& [number, alignment] : {std::pair(0, 0x09), {1, 0x12}, {2, 0x24}, {3, 0}, {-1, 0}}) {
        page->UGrid_QuickSetAlignment(id, 1, 1, number, number);
        EXPECT_EQ(std::get<0>(stored()), alignment) << number;
    }
    // Here number n is simply bit n, so 13 gives 0x2000, and 14 is already outside and gives 0.
    for (const auto& [number, border] : {std::pair(0, 1), {13, 0x2000}, {14, 0}}) {
        page->UGrid_QuickSetBorder(id, 1, 1, number);
        EXPECT_EQ(std::get<1>(stored()), border) << number;
    }

    const struct
    {
        const char* what;
        std::function<bool()> call;
        // from is stored before the call and to is expected after it, which shows what a call
        // leaves alone. The label case adds 0x09 to 0x10 and keeps it, while the checks replace
        // both bits of 0x5000 by 0x2C00.
        long from, to;
    } cases[] = {
        {"a label on one line", [&] { return page->UGrid_Cell_Common_SetTypeEx(id, 1, 1, 1, 1, 2, true); }, 0x10, 0x19},
        {"no label", [&] { return page->UGrid_Cell_Common_SetTypeEx(id, 1, 1, 9, 1, 2, false); }, 0x19, 0x11},
        {"a button on the current cell only", [&] { return page->UGrid_Cell_DropList_SetTypeEx(id, 1, 1, true); }, 1,
         0x201},
        {"checks", [&] { return page->UGrid_Cell_Check_SetTypeEx(id, 1, 1, 4, true, false, true, false); }, 0x5000,
         0x2C00},
        {"a button's frame", [&] { return page->UGrid_Cell_Button_SetTypeEx(id, 1, 1, true); }, 0x11, 1},
        {"no frame", [&] { return page->UGrid_Cell_Button_SetTypeEx(id, 1, 1, false); }, 1, 0x11},
        {"a second arrow", [&] { return page->UGrid_Cell_Arrow_SetTypeEx(id, 1, 1, 1); }, 0x10, 0x30},
        {"an order", [&] { return page->UGrid_Cell_Sort_SetTypeEx(id, 1, 1, false); }, 0x20, 0x30},
        {"progress", [&] { return page->UGrid_Cell_Progress_SetTypeEx(id, 1, 1, false); }, 3, 1},
        {"slices", [&] { return page->UGrid_Cell_PieData_SetTypeEx(id, 1, 1, true); }, 1, 0xC1},
        {"a pie", [&] { return page->UGrid_Cell_PieChart_SetTypeEx(id, 1, 1, true); }, 1, 0x11},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        page->UGrid_QuickSetCellTypeEx(id, 1, 1, c.from);
        EXPECT_TRUE(c.call());
        EXPECT_EQ(std::get<2>(stored()), c.to);
    }

    // Each call appends its font and colour as marks in front of its text, so the second text
    // follows the first in the same cell.
    page->UGrid_Cell_MultiFont_AddText(id, 1, 1, "abc", "Arial", 12, 700, RGB(255, 0, 0));
    page->UGrid_Cell_MultiFont_AddText(id, 1, 1, "涨", "宋体", 9, 400, RGB(1, 2, 3));
    EXPECT_EQ(Text(id, 1, 1), "<:F,Arial,12,700> <:C,255,0,0>abc<:F,宋体,9,400> <:C,1,2,3>涨");
    // An empty text is stored as a single space, which is the one between the first colour and the
    // second font in the expected string.
    page->UGrid_Cell_MultiFont_AddText(id, 2, 1, "", "Arial", 12, 700, 0);
    page->UGrid_Cell_MultiFont_AddText(id, 2, 1, "abc", "Arial", 12, 700, 0);
    EXPECT_EQ(Text(id, 2, 1), "<:F,Arial,12,700> <:C,0,0,0> <:F,Arial,12,700> <:C,0,0,0>abc");
}

TEST_F(UGridTest, CellTypesBelongToTheirGrid)
{
    const int second = Add();
    // A built-in kind keeps its own number, and a number past the last kind is refused. The two
    // kinds after that get new numbers from 4 on, counted for each grid separately, which is why
    // the second grid starts at 4 again.
    EXPECT_EQ(page->UGrid_AddCellType(id, CheckBoxCellKind), CheckBoxCellKind);
    EXPECT_EQ(page->UGrid_AddCellType(id, CellKindCount), -1);
    EXPECT_EQ(page->UGrid_AddCellType(id, AdvProgressCellKind), 4);
    EXPECT_EQ(page->UGrid_AddCellType(id, ButtonCellKind), 5);
    EXPECT_EQ(page->UGrid_AddCellType(second, ButtonCellKind), 4);
    EXPECT_TRUE(page->UGrid_AdvProgress_SetMargin(id, 4, 2));
    EXPECT_FALSE(page->UGrid_AdvProgress_SetNumberSections(id, 4, -1));
    EXPECT_FALSE(page->UGrid_AdvProgress_SetMargin(id, 5, 2)) << "a button";

    EXPECT_TRUE(page->UGrid_RemoveCellType(id, 4));
    EXPECT_FALSE(page->UGrid_RemoveCellType(id, 4));
    EXPECT_EQ(page->UGrid_GetCellType(id, 4), -1);
    // A built-in kind is known even without a grid, while an added number means something only
    // together with its grid.
    EXPECT_EQ(page->UGrid_GetCellType(-1, ArrowCellKind), ArrowCellKind);
    page->RecycleWnd(id);
    EXPECT_EQ(page->UGrid_GetCellType(id, 5), -1);
    EXPECT_EQ(page->UGrid_GetCellType(second, 4), ButtonCellKind);
}

TEST_F(UGridTest, TheNextUserFindsNothingOfTheOneBefore)
{
    page->UGrid_SetNumberSheets(id, 2);
    // Sheet 0 comes last and stays the current one, so the border, the cell and the open editor
    // below belong to it.
    for (const int sheet : {1, 0}) {
        page->UGrid_SetSheetNumber(id, sheet, true);
        Fill(id);
        page->UGrid_QuickSetText(id, 2, 3, "持仓");
        page->UGrid_QuickSetText(id, 2, -1, "数量");
        page->UGrid_SetMultiSelectMode(id, 1);
        page->UGrid_SelectRange(id, 0, 0, 2, 5);
        EXPECT_TRUE(Grid(id).IsSelected(1, 4));
    }
    page->UGrid_QuickSetBorder(id, 2, -1, 3);
    page->UGrid_QuickSetBorderColor(id, 2, -1, RGB(255, 0, 0), 1, PS_SOLID);
    page->UGrid_GotoCell(id, 1, 1);
    page->UGrid_StartEdit(id);
    // The editor is left open on purpose: its "7" must not reach cell (1, 1), which is read again
    // after the window has been recycled.
    Type("7");
    page->RecycleWndPool(true);
    EXPECT_EQ(page->UGrid_GetNumberRows(id), 0);
    EXPECT_EQ(page->UGrid_GetNumberCols(id), 0);

    EXPECT_EQ(Add(), id);
    for (const int sheet : {1, 0}) {
        page->UGrid_SetSheetNumber(id, sheet, true);
        // The old size is restored first, because leftover texts or selections could not be seen
        // in a grid of no rows and columns.
        page->UGrid_SetNumberCols(id, 5, true);
        page->UGrid_SetNumberRows(id, 20, true);
        EXPECT_EQ(Text(id, 2, 3) + Text(id, 1, 1), "");
        EXPECT_EQ(Text(id, 2, -1), "数量") << "headings stay";
        EXPECT_FALSE(Grid(id).IsSelected(1, 4));
    }
    Pump(); // the heading's border was drawn with a pen that has gone
    EXPECT_EQ(Count(Grid(id).TopHeading(), {0, 0, 300, 20}, RGB(255, 0, 0)), 0);
}

TEST_F(UGridTest, BordersThatLookAlikeShareAPen)
{
    const auto pen = [&](int row) {
        CUGCell cell;
        Grid(id).GetCell(0, row, &cell);
        return cell.GetBorderColor();
    };
    for (int row = 0; row < 3; ++row)
        page->UGrid_QuickSetBorderColor(id, 0, row, RGB(255, 0, 0), row / 2 + 1, PS_SOLID);
    // Rules out that the next comparison passes because both pens are null.
    EXPECT_TRUE(pen(0));
    EXPECT_EQ(pen(0), pen(1));
    EXPECT_NE(pen(0), pen(2));
}

TEST_F(UGridTest, TellsWhatHappensByItsId)
{
    ClickCell(1, 2);
    // The focus comes before the click, and the click is told twice, with 1 when the button goes
    // down and 0 when it comes up.
    EXPECT_EQ(Told(), "OnSetFocus # 1\nOnLClicked # 1 2 1\nOnLClicked # 1 2 0\n");
    Press(VK_DOWN);
    EXPECT_EQ(Told(), "OnKeyDown # 40\n");

    const int button = page->UGrid_AddCellType(id, ButtonCellKind);
    page->UGrid_Cell_SetType(id, 0, 0, button);
    page->UGrid_QuickSetText(id, 1, 0, "x");
    page->UGrid_Cell_SetType(id, 1, 0, DropListCellKind);
    page->UGrid_QuickSetLabelText(id, 1, 0, "买入\n卖出\n");
    Pump();
    ClickCell(0, 0);
    // The 4 is the number of the added type. Other notices come with the click, so the one is
    // searched for, and Told empties the listener for the check of the lost focus.
    EXPECT_NE(Told().find("OnButtonCellNotify # 4 0 0 1\n"), std::string::npos);

    host.SetFocus();
    EXPECT_EQ(Told(), "OnKillFocus # 1\n");
}

// The host hears of a new grid by the id that it is about to get, and may already use it.
TEST_F(UGridTest, IsFilledWhileItIsMade)
{
    int title = -1, made = -1;
    // Runs inside a notice, before UGrid_AddWnd has returned. The title added there must not take
    // the number promised to the grid, and the three columns set through id + 1 must still be
    // there afterwards.
    listener.meanwhile = [&] {
        page->Title_AddWnd(0, 0, 100, 20, title, "自选");
        page->UGrid_SetNumberCols(id + 1, 3, false);
    };
    ASSERT_TRUE(page->UGrid_AddWnd(0, 0, 200, 100, made, ""));
    const std::string number = std::to_string(made);
    EXPECT_EQ(listener.Take(), "OnSetup " + number + "\nOnReset " + number + "\nOnSheetSetup " + number + " 0\n");
    EXPECT_NE(title, made);
    EXPECT_EQ(page->UGrid_GetNumberCols(made), 3);

    const int windows = page->GetWndCount();
    // Deletes the window that is being made. The add must then fail, set made back to -1 and leave
    // the count of windows as it was, just as when the system cannot create the window.
    listener.meanwhile = [&] { page->DeleteWnd(page->GetAllWndID().back()); };
    EXPECT_FALSE(page->UGrid_AddWnd(0, 0, 200, 100, made, ""));
    EXPECT_EQ(made, -1);
    FailNext(Fault::CreateWindow, 1);
    EXPECT_FALSE(page->UGrid_AddWnd(0, 0, 200, 100, made, ""));
    EXPECT_EQ(page->GetWndCount(), windows);
    EXPECT_FALSE(page->AddWnd(WT_UGrid, 0, 0, 200, 100, made, ""));
}

TEST_F(UGridTest, AHeldKeyTakesLargerAndLargerSteps)
{
    page->UGrid_SetBallisticKeyMode(id, 3);
    // The click gives the grid the focus that the keys need, and UGrid_GotoCell then puts the
    // start back to row 0.
    Click(Child(id), 30, 30);
    page->UGrid_GotoCell(id, 0, 0);
    std::vector<int> rows;
    for (int repeat = 0; repeat < 6; ++repeat) {
        HoldKey(VK_DOWN);
        rows.push_back(page->UGrid_GetCurrentRow(id));
    }
    // The steps are 1, 1, 2, 2, 2 and 9 rows. Letting the key go starts the count afresh, so the
    // next press moves one row, from 17 to 16.
    EXPECT_EQ(rows, std::vector({1, 2, 4, 6, 8, 17}));
    LetKeyGo(VK_DOWN);
    Press(VK_UP);
    EXPECT_EQ(page->UGrid_GetCurrentRow(id), 16);
}

TEST_F(UGridTest, AHostMayEndAnythingInANoticeOfACell)
{
    // Where an action destroys the page, it also sets page to null, which tells the loop below to
    // open a new one.
    const std::function<void(int type)> ends[] = {
        [&](int type) { page->UGrid_RemoveCellType(id, type); },
        [&](int) { page->RecycleWnd(id); },
        [&](int) { page->DeleteWnd(id); },
        [&](int) { page->RecycleWndPool(true); },
        [&](int) { page->DeleteWndPool(); },
        [&](int) { DeleteZAMContainerInstance(std::exchange(page, nullptr)); },
        [&](int) { page = nullptr, delete container; },
    };
    Otherwise([] { Press(VK_RETURN); }); // while a calendar is open
    for (const auto& end : ends)
        for (int kind = DropListCellKind; kind < CellKindCount; ++kind)
            for (int notice = 1, left = 0; !left; ++notice) {
                SCOPED_TRACE("end " + std::to_string(&end - ends) + ", type " + std::to_string(kind) + ", notice "
                             + std::to_string(notice));
                if (!page)
                    Open();
                id = Add();
                Fill(id);
                const int type = page->UGrid_AddCellType(id, kind);
                page->UGrid_QuickSetNumber(id, 1, 1, 1);
                page->UGrid_QuickSetLabelText(id, 1, 1, "买入\n卖出\n");
                page->UGrid_Cell_SetType(id, 1, 1, type);
                Pump();
                left = notice;
                // The handler counts down and sets itself again until its turn comes. It is held
                // by reference, so listener.meanwhile has to be cleared before this round's hear
                // goes out of scope.
                std::function<void()> hear = [&] {
                    if (--left)
                        listener.meanwhile = hear;
                    else
                        end(type);
                };
                listener.meanwhile = hear;
                CRect cell;
                Grid(id).GetCellRect(1, 1, cell);
                // The place is turned into screen coordinates while the grid still exists. The
                // steps after it name no window, because the first notice may already have ended
                // the grid.
                Grid(id).CellArea().ClientToScreen(cell);
                const CPoint middle = cell.CenterPoint();
                Hold({}, cell.left + 9, middle.y); // a box, a thumb
                MoveTo({}, middle.x, middle.y);
                LetGo();
                Click({}, cell.right - 8, middle.y); // a button
                Press(VK_DOWN), Press(VK_RETURN);    // in the list that it may have opened
                Advance(100);
                listener.meanwhile = nullptr;
                if (page)
                    page->DeleteWndPool();
                // Time goes on once more after the windows have gone, so that a late timer or
                // message would still meet the missing grid within this round.
                Advance(20);
            }
}

// Made for itself, it is a grid like any other.
TEST_F(UGridTest, ABridgeWithoutAContainerAnswersForItself)
{
    for (const BOOL notify : {FALSE, TRUE}) {
        // Either the container is missing or the notices are switched off. One of the two is
        // enough for the grid to answer by itself and leave the listener silent.
        MyCug grid(notify ? nullptr : container, notify);
        ASSERT_TRUE(grid.CreateGrid(WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 100), container, 1));
        EXPECT_EQ(grid.OnGetDefBackColor(CellSection), GetSysColor(COLOR_WINDOW));
        EXPECT_EQ(grid.OnCellTypeNotify(1, 0, 0, 0, 0), 1);
        EXPECT_EQ(listener.Take(), "");
    }
}
