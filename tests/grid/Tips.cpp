// What appears while the pointer rests on a cell.
#include "GridFixture.h"

class TipTest : public GridTest
{
protected:
    // Tips appear only while the grid has the focus, and 3,3 gets a text that needs one.
    TipTest()
    {
        grid.SetFocus();
        grid.EnableTitleTips(TRUE);
        grid.SetItemText(3, 3, "a text too long for its cell");
    }
    void PointAt(int row, int col)
    {
        const CPoint at = Middle(row, col);
        MoveTo(grid, at.x, at.y);
    }
    CRect Tip() const // on the screen; empty while there is none
    {
        CRect rect;
        const HWND tip = ::FindWindow("ZTitleTip", nullptr);
        // A tip window that exists but is hidden counts as none; the rectangle stays empty.
        if (IsWindowVisible(tip))
            GetWindowRect(tip, &rect);
        return rect;
    }
};

TEST_F(TipTest, ACutOffTextIsShownWholeOverItsCell)
{
    PointAt(2, 2);
    EXPECT_TRUE(Tip().IsRectEmpty()); // its text fits
    PointAt(3, 3);
    CRect cell;
    grid.GetCellRect(3, 3, cell);
    grid.ClientToScreen(&cell);
    EXPECT_EQ(Tip().TopLeft(), cell.TopLeft());
    EXPECT_GT(Tip().Width(), cell.Width() + 50);
    // Columns are 50 wide, so text colour to the right of that proves that the cut-off part is
    // really drawn.
    EXPECT_GT(Count(::FindWindow("ZTitleTip", nullptr), CRect(50, 0, 120, 15), GetSysColor(COLOR_INFOTEXT)), 10);

    MoveTo(grid, 155, 70); // still within the cell
    EXPECT_FALSE(Tip().IsRectEmpty());
    PointAt(5, 3);
    EXPECT_TRUE(Tip().IsRectEmpty());
}

TEST_F(TipTest, AFigureThatIsCutReadsAsNoOtherOne)
{
    const auto picture = [&](const char* text, UINT format) {
        grid.SetItemText(3, 3, text);
        grid.SetItemFormat(3, 3, format | DT_SINGLELINE | DT_VCENTER);
        Pump();
        return Picture(grid).pixels;
    };
    GV_ITEM item;
    item.row = item.col = 3;
    item.mask = GV_MASK_ALIGN;
    item.textAlign = 0;
    grid.SetItem(&item);
    grid.SetIndependentTitleTip(TRUE);
    for (const int width : {12, 35}) {
        grid.SetColumnWidth(3, width);
        // The two figures differ only after 3,391, so equal pictures show that their beginning is
        // drawn and not, as right alignment would have it, their end. The next two lines make sure
        // that the cut leaves a mark: it must not pass for a plain 3.
        EXPECT_EQ(picture("3,391.23", DT_RIGHT), picture("3,391,000", DT_RIGHT)) << "its beginning";
        EXPECT_NE(picture("3,391.23", DT_RIGHT), picture("3", DT_RIGHT));
        EXPECT_NE(picture("3,391.23", DT_LEFT), picture("3", DT_LEFT));
    }
    PointAt(3, 3);
    EXPECT_GT(Tip().Width(), 35);
}

TEST_F(TipTest, OneWorksThroughTheTip)
{
    PointAt(3, 3);
    ASSERT_FALSE(Tip().IsRectEmpty());
    ClickCell(3, 3);
    EXPECT_TRUE(Tip().IsRectEmpty());
    EXPECT_EQ(Focus(), "3,3");
    PointAt(5, 5);
    PointAt(3, 3);
    ASSERT_FALSE(Tip().IsRectEmpty());
    Press(VK_DOWN);
    EXPECT_TRUE(Tip().IsRectEmpty());
    EXPECT_EQ(Focus(), "4,3");
}

TEST_F(TipTest, ADoubleClickOnTheTipIsOneInTheGrid)
{
    PointAt(3, 3);
    ASSERT_FALSE(Tip().IsRectEmpty());
    const CPoint at = Middle(3, 3);
    DoubleClick(grid, at.x, at.y);
    EXPECT_NE(owner.Take().find("double-clicked 3,3"), std::string::npos);
    EXPECT_TRUE(grid.IsItemEditing(3, 3));
    EXPECT_TRUE(Tip().IsRectEmpty());
    grid.EndEditing();
    // Lets the time for a double click pass, so that the next click begins anew.
    Advance(1000);
    PointAt(2, 2);
    PointAt(3, 3);
    ClickCell(3, 3);
    ClickCell(5, 3); // quick, but elsewhere
    PointAt(3, 3);
    ClickCell(3, 3);
    // Two quick clicks in two cells with tips are still no double click.
    grid.SetItemText(4, 3, grid.GetItemText(3, 3)); // which has a tip, too
    ClickCell(4, 3);
    EXPECT_EQ(Focus(), "4,3");
    EXPECT_EQ(owner.Take().find("double-clicked"), std::string::npos);
}

TEST_F(TipTest, MergedCellsAreMeasuredAsOne)
{
    // Four columns of 50 make 200 pixels: the first text fits there and gets no tip, though it is
    // too long for one column. For the second the tip starts at column 3, even with the pointer on
    // column 4.
    grid.MergeNonFixedColumn(3, 6);
    grid.SetItemText(3, 6, "longer than a column");
    PointAt(3, 3);
    EXPECT_TRUE(Tip().IsRectEmpty());
    grid.SetItemText(4, 6, "much longer than all of the four columns together are");
    PointAt(4, 4);
    CRect cell;
    grid.GetCellRect(4, 3, cell);
    grid.ClientToScreen(&cell);
    EXPECT_EQ(Tip().TopLeft(), cell.TopLeft());
    EXPECT_GT(Tip().Width(), 200);

    // The merge shows 0,2 in 150 pixels. With the pointer on 0,3 that text is measured, not the
    // longer hidden one.
    grid.MergeFixedCells(0, 2, 0, 4, 0, 2);
    grid.SetItemText(0, 2, "longer than a column");
    grid.SetItemText(0, 3, "longer than a column too, but hidden by the merge");
    PointAt(0, 3);
    EXPECT_TRUE(Tip().IsRectEmpty());
}

TEST_F(TipTest, ItFollowsALiveValue)
{
    const auto shown = [] { return Picture(::FindWindow("ZTitleTip", nullptr)).pixels; };
    grid.SetItemText(3, 3, "1,234,567,890.12");
    PointAt(3, 3);
    const auto before = shown();
    // Time alone changes nothing. Only the last digit differs afterwards, so the tip must be drawn
    // anew, and it goes once the text fits.
    Advance(300);
    EXPECT_EQ(shown(), before);
    grid.SetItemText(3, 3, "1,234,567,890.13");
    Advance(300);
    ASSERT_FALSE(Tip().IsRectEmpty());
    EXPECT_NE(shown(), before);
    grid.SetItemText(3, 3, "1.5");
    Advance(300);
    EXPECT_TRUE(Tip().IsRectEmpty());
}

TEST_F(TipTest, ItGoesWithItsCell)
{
    // Hiding the owner and widening column 2 are undone after each round; the move is not, so a
    // case added after it starts with the grid elsewhere.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"another page comes", [&] { owner.ShowWindow(SW_HIDE); }},
        {"the columns are sized", [&] { grid.SetColumnWidth(2, 150); }},
        {"the grid moves", [&] { grid.MoveWindow(300, 200, 300, 200); }},
    };
    for (const auto& [what, change] : changes) {
        PointAt(5, 5);
        PointAt(3, 3);
        ASSERT_FALSE(Tip().IsRectEmpty()) << what;
        change();
        Advance(300);
        EXPECT_TRUE(Tip().IsRectEmpty()) << what;
        owner.ShowWindow(SW_SHOW);
        grid.SetFocus();
        grid.SetColumnWidth(2, 50);
    }
}

TEST_F(TipTest, ItsEndCanBeReadAtTheScreensEdge)
{
    const int right = GetSystemMetrics(SM_CXSCREEN);
    // Too little of the screen is left for the whole text, so the tip is moved left until it ends
    // at the edge.
    host.MoveWindow(right - 220, 0, 800, 600);
    PointAt(3, 3);
    ASSERT_FALSE(Tip().IsRectEmpty());
    EXPECT_EQ(Tip().right, right);
    MoveTo(grid, 155, 70); // still within the cell
    EXPECT_FALSE(Tip().IsRectEmpty());
    PointAt(5, 3);
    EXPECT_TRUE(Tip().IsRectEmpty());
    host.MoveWindow(0, 0, 800, 600);
}

TEST_F(TipTest, NothingAppearsWhileNobodyWorksHere)
{
    ::SetFocus(nullptr);
    PointAt(3, 3);
    EXPECT_TRUE(Tip().IsRectEmpty());
}

TEST_F(TipTest, ANoteStandsBesideThePointer)
{
    grid.SetIndependentTitleTip(TRUE);
    // A note of the cell's own is placed by the pointer, 10 to the right and below, and not over
    // the cell.
    grid.GetCell(4, 4)->SetTipText("浦发银行CONTENT:配股缴款起始日");
    const CPoint at = Middle(4, 4);
    MoveTo(grid, at.x, at.y);
    CPoint pointer = at;
    grid.ClientToScreen(&pointer);
    EXPECT_EQ(Tip().TopLeft(), pointer + CSize(10, 10));
    const HWND tip = ::FindWindow("ZTitleTip", nullptr);
    EXPECT_EQ(Pixel(tip, 2, 0), Colour(RGB(255, 255, 225)));
    grid.SetItemText(4, 4, "new"); // leaves the note as it is
    EXPECT_STREQ(grid.GetCell(4, 4)->GetTipText(), "浦发银行CONTENT:配股缴款起始日");

    // The pointer leaves first, so that it enters the cell anew. In the new place too little room
    // is left below the pointer, so the note is shifted up to end at the screen's bottom.
    MoveTo(host, 500, 500);
    const int bottom = GetSystemMetrics(SM_CYSCREEN);
    host.MoveWindow(0, bottom - 100, 800, 600);
    PointAt(4, 4);
    EXPECT_EQ(Tip().bottom, bottom);
    host.MoveWindow(0, 0, 800, 600);
}
