// Where cells lie, what is in view, and scrolling.
#include "GridFixture.h"

#include "grid/GridCellCheck.h"

static std::string Describe(const CCellRange& r)
{
    return std::to_string(r.GetMinRow()) + "," + std::to_string(r.GetMinCol()) + " to " + std::to_string(r.GetMaxRow())
           + "," + std::to_string(r.GetMaxCol());
}

TEST_F(GridTest, EveryPointBelongsToTheCellWhoseRectangleHoldsIt)
{
    CRect rect;
    ASSERT_TRUE(grid.GetCellRect(1, 1, rect));
    EXPECT_EQ(rect, CRect(50, 20, 99, 39)); // its last pixel included
    EXPECT_TRUE(grid.GetCellFromPt(CPoint(99, 39)) == CCellID(1, 1));
    EXPECT_TRUE(grid.GetCellFromPt(CPoint(100, 40)) == CCellID(2, 2));
    EXPECT_TRUE(grid.GetCellFromPt(CPoint(120, 5), FALSE) == CCellID(-1, 2));
    EXPECT_TRUE(grid.GetCellFromPt(CPoint(-1, 5)) == CCellID(0, -1));

    grid.SendMessage(WM_VSCROLL, SB_LINEDOWN);
    EXPECT_FALSE(grid.GetCellRect(1, 1, rect));  // scrolled off
    EXPECT_TRUE(grid.GetCellRect(20, 10, rect)); // beyond the edges it has a place
    EXPECT_TRUE(grid.GetCellFromPt(CPoint(50, 20)) == CCellID(2, 1));
}

TEST_F(GridTest, ScrollingMovesByWholeCells)
{
    struct Case
    {
        const char* what;
        UINT message;
        int code;
        const char* view;
    };
    grid.SetRowHeight(2, 0);
    grid.SetRowHeight(3, 35);
    const Case cases[] = {
        {"a line up at the top", WM_VSCROLL, SB_LINEUP, "1,1 to 10,5"},
        {"a line", WM_VSCROLL, SB_LINEDOWN, "2,1 to 11,5"},
        {"over what is hidden", WM_VSCROLL, SB_LINEDOWN, "4,1 to 12,5"},
        {"back", WM_VSCROLL, SB_LINEUP, "2,1 to 11,5"},
        {"a page", WM_VSCROLL, SB_PAGEDOWN, "12,1 to 20,5"},
        {"no further than the end", WM_VSCROLL, SB_PAGEDOWN, "12,1 to 20,5"},
        {"the top", WM_VSCROLL, SB_TOP, "1,1 to 10,5"},
        {"a column", WM_HSCROLL, SB_LINERIGHT, "1,2 to 10,6"},
        {"the right end", WM_HSCROLL, SB_RIGHT, "1,6 to 10,10"},
        {"not beyond it", WM_HSCROLL, SB_LINERIGHT, "1,6 to 10,10"},
        {"a page back stops at the start", WM_HSCROLL, SB_PAGELEFT, "1,1 to 10,5"},
    };
    for (const Case& c : cases) {
        grid.SendMessage(c.message, c.code);
        EXPECT_EQ(Describe(grid.GetVisibleNonFixedCellRange()), c.view) << c.what;
    }
    grid.SetScrollPos32(SB_HORZ, 70); // within a column: the next one stands at the edge
    EXPECT_EQ(grid.GetTopleftNonFixedCell().col, 3);
}

TEST_F(GridTest, EachBarAppearsWhenCellsNoLongerFit)
{
    const auto bars = [&](int width, int height) {
        grid.MoveWindow(0, 0, width, height);
        return std::string(grid.IsVisibleHScroll() ? "H" : "") + (grid.IsVisibleVScroll() ? "V" : "");
    };
    const int bar = GetSystemMetrics(SM_CXVSCROLL); // the cells take 550 x 420
    EXPECT_EQ(bars(550, 420), "");
    EXPECT_EQ(bars(550 + bar, 419), "V");
    EXPECT_EQ(bars(550 + bar - 1, 419), "HV"); // the one takes the room that the other needs
    EXPECT_EQ(bars(549, 420 + bar), "H");
    EXPECT_EQ(bars(549, 420 + bar - 1), "HV");
    EXPECT_EQ(bars(50, 300), ""); // no room beside the fixed column
    EXPECT_EQ(bars(550, 420), "");
}

TEST_F(GridTest, ExpandingTheLastColumnLeavesABarThatIsNeeded)
{
    MessageLog log(grid, {WM_SIZE}); // a host that expands with each would never get out
    grid.ExpandLastColumn();
    EXPECT_EQ(log.Take(), "");
    grid.SetColumnCount(3);
    grid.ExpandLastColumn();
    EXPECT_EQ(grid.GetVirtualWidth(), 300);
}

TEST_F(GridTest, EnsureVisibleScrollsNoFurtherThanNeeded)
{
    grid.SetFocus();
    grid.EnsureVisible(15, 8);
    EXPECT_EQ(Describe(grid.GetUnobstructedNonFixedCellRange()), "7,4 to 15,8");
    grid.EnsureVisible(9, 6);
    EXPECT_EQ(grid.GetTopleftNonFixedCell().row, 7);
    grid.EnsureVisible(3, 2);
    EXPECT_TRUE(grid.GetTopleftNonFixedCell() == CCellID(3, 2));
    EXPECT_EQ(::GetFocus(), grid.m_hWnd);

    grid.SetColumnWidth(1, 0);
    grid.SetColumnWidth(2, 400); // wider than the window
    CRect rect;
    for (int time = 0; time < 2; ++time) {
        grid.EnsureVisible(4, 2);
        EXPECT_TRUE(grid.GetCellRect(4, 2, rect)) << time;
    }
}

TEST_F(GridTest, BarsThatDoNotMoveStopNobody)
{
    struct StuckBars : IGridScroll
    {
        void ResetScrollBars(int, SCROLLINFO&) override {}
        void EnableScrollBars(int, int) override {}
        int GetScrollPos32(int, int) override { return 0; }
        int SetScrollPos32(int, int, int) override { return 0; }
        int GetSystemMetrics(int) override { return 17; }
    } stuck;
    grid.SetGridScroll(&stuck);
    grid.EnsureVisible(20, 10);
    EXPECT_TRUE(grid.GetTopleftNonFixedCell() == CCellID(1, 1));
    grid.SetGridScroll(nullptr);
}

TEST_F(GridTest, OneGridsChangeOfSizeDoesNotKeepAnotherFromItsOwn)
{
    TestGrid second;
    Open(second, CRect(400, 0, 700, 200));
    EXPECT_TRUE(second.IsVisibleVScroll());
    grid.SetFocusCell(2, 2);
    grid.SetFocus();
    Press(VK_F2);
    Type("x");
    owner.react = [&](const std::string& told) { // the first grid ends its edit while it changes size
        if (told == "ENDEDIT 2,2")
            second.MoveWindow(0, 0, 700, 500);
        return 0;
    };
    grid.MoveWindow(0, 0, 200, 150);
    EXPECT_FALSE(second.IsVisibleVScroll());
}

TEST_F(GridTest, TheWheelScrollsBySettingAndByPages)
{
    grid.SetFocus();
    Wheel(grid, 100, 100, -1);
    EXPECT_EQ(grid.GetTopleftNonFixedCell().row, 4);
    Wheel(grid, 100, 100, 1);
    EXPECT_EQ(grid.GetTopleftNonFixedCell().row, 1);
    kernel::Facts().wheelLines = -1;
    grid.SendMessage(WM_SETTINGCHANGE);
    Wheel(grid, 100, 100, -1);
    EXPECT_EQ(grid.GetTopleftNonFixedCell().row, 10);
}

namespace {
class CountingCell : public CGridCellCheck
{
    DECLARE_DYNCREATE(CountingCell)
public:
    static inline int drawn = 0;
    BOOL Draw(CDC* dc, int row, int col, CRect rect, BOOL erase) override
    {
        ++drawn;
        return CGridCellCheck::Draw(dc, row, col, rect, erase);
    }
};
IMPLEMENT_DYNCREATE(CountingCell, CGridCellCheck)
}

TEST_F(GridTest, ScrollingMovesWhatStaysInView)
{
    for (int row = 0; row < 21; ++row)
        for (int col = 0; col < 11; ++col)
            grid.SetCellType(row, col, RUNTIME_CLASS(CountingCell));
    grid.Refresh();
    Pump();
    CountingCell::drawn = 0;
    grid.SendMessage(WM_VSCROLL, SB_LINEDOWN);
    Pump();
    EXPECT_EQ(CountingCell::drawn, 6); // a row
    CountingCell::drawn = 0;
    grid.SendMessage(WM_HSCROLL, SB_LINERIGHT);
    Pump();
    EXPECT_EQ(CountingCell::drawn, 10); // a column

    auto& cell = static_cast<CGridCellCheck&>(*grid.GetCell(5, 4)); // it knows where it has moved
    const CPoint at = Middle(5, 4);
    Click(grid, at.x - 17, at.y);
    EXPECT_TRUE(cell.GetCheck());
    const auto shown = Picture(grid);
    grid.Invalidate();
    Pump();
    EXPECT_TRUE(Picture(grid).pixels == shown.pixels);
}
