// The frame that gives a grid scroll bars of its own.
#include "GridFixture.h"

#include "grid/GridCustomScrollFrame.h"

// Puts a grid into a scroll frame of 300 by 200 pixels in place of the fixture's own grid. The
// bars send scroll messages to the inner grid, and the tests compare the bars' position with the
// rows and columns in view.
class ScrollFrameTest : public GridTest
{
protected:
    IGridCustomScrollFrame* scroll = CreateGridCustomScrollFrame(&owner, CRect(), WS_CHILD | WS_VISIBLE, 9);
    // Refers to the same object as scroll and is initialised from it, so it has to stay declared
    // after it.
    GridCustomScrollFrame& frame = *dynamic_cast<GridCustomScrollFrame*>(scroll);
    TestGrid inner; // 20 rows of 20 pixels scroll, and 10 columns of 50

    ScrollFrameTest()
    {
        grid.DestroyWindow();
        Open(inner, CRect());
        // The grid becomes a child of the frame before the frame is told of it, and only then does
        // ReSize lay out both.
        inner.SetParent(&frame);
        scroll->SetChildGridCtrl(&inner);
        scroll->ReSize(CRect(100, 100, 400, 300));
        Pump();
    }
    ~ScrollFrameTest() override
    {
        // The grid's window goes first. As a child of the frame it would otherwise be destroyed
        // along with it.
        inner.DestroyWindow();
        DeleteGridCustomScrollFrame(scroll);
    }

    CXScrollBar& Bar(int bar) { return *static_cast<CXScrollBar*>(frame.GetDlgItem(bar == SB_HORZ ? 5034 : 5035)); }
    CRect Place(const CWnd& window) // in the frame
    {
        CRect rect;
        window.GetWindowRect(&rect);
        frame.ScreenToClient(&rect);
        return rect;
    }
    std::string WholeRows()
    {
        const CCellRange range = inner.GetUnobstructedNonFixedCellRange(TRUE);
        return std::to_string(range.GetMinRow()) + " to " + std::to_string(range.GetMaxRow());
    }
};

TEST_F(ScrollFrameTest, TheBarsLieAlongTheGrid)
{
    // The bars are 17 pixels wide, so 300 by 200 leaves 283 by 183 to the grid and a square of 17
    // in the corner.
    EXPECT_EQ(Place(inner), CRect(0, 0, 283, 183));
    EXPECT_EQ(Place(Bar(SB_HORZ)), CRect(0, 183, 283, 200));
    EXPECT_EQ(Place(Bar(SB_VERT)), CRect(283, 0, 300, 183));
    EXPECT_EQ(Place(*frame.GetDlgItem(65535)), CRect(283, 183, 300, 200));

    scroll->HideScrollBar(SB_VERT, true);
    scroll->ReSize(CRect(100, 100, 400, 301));
    EXPECT_EQ(Place(inner), CRect(0, 0, 300, 184));
    EXPECT_EQ(Place(Bar(SB_VERT)).Width(), 0);
    frame.SetUseGridScroll(true);
    // The switch has to lay the frame out by itself, without a ReSize: the grid takes all 300 by
    // 201 pixels, as its own bars now lie within it.
    EXPECT_EQ(Place(inner), CRect(0, 0, 300, 201)) << "at once";
    scroll->ReSize(CRect(100, 100, 400, 300));
    EXPECT_EQ(Place(Bar(SB_HORZ)).Height(), 0) << "it would lie over the grid";
    EXPECT_TRUE(inner.GetStyle() & WS_VSCROLL);
    frame.SetUseGridScroll(false);
    scroll->HideScrollBar(SB_BOTH, false);
    scroll->ReSize(CRect(100, 100, 400, 301));
    EXPECT_EQ(Place(inner), CRect(0, 0, 283, 184));
    EXPECT_FALSE(inner.GetStyle() & (WS_VSCROLL | WS_HSCROLL));
}

TEST_F(ScrollFrameTest, ArrowsAndChannelActWhenLetGoAndRepeatWhenHeld)
{
    CXScrollBar& bar = Bar(SB_VERT); // arrows of 16 pixels at both ends
    MessageLog log(inner, {WM_VSCROLL});
    // The bar is 183 long, so 175 lies on the lower arrow. Pressing alone sends nothing yet. The
    // line is sent on release, and only if the pointer is still on the arrow.
    Hold(bar, 8, 175);
    EXPECT_EQ(log.Take(), "");
    LetGo();
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_LINEDOWN");
    DoubleClick(bar, 8, 175); // two more
    // Three lines down so far, one from the first press and two from the double click, each moving
    // the view by one row from 1 to 4.
    EXPECT_EQ(WholeRows(), "4 to 11");
    log.Take();
    Hold(bar, 8, 175);
    MoveTo(bar, 8, 100); // thought better of it
    LetGo();
    EXPECT_EQ(log.Take(), "");

    Hold(bar, 8, 8);
    Advance(260);
    LetGo();
    // Two repeats fall into the 260 milliseconds and the release adds the third, which leads from
    // row 4 back to row 1.
    EXPECT_EQ(log.Count("SB_LINEUP"), 3); // two while it was held
    log.Take();
    EXPECT_EQ(WholeRows(), "1 to 8");

    Click(bar, 8, 160);
    EXPECT_EQ(log.Count("SB_PAGEDOWN"), 1);
    EXPECT_EQ(WholeRows(), "9 to 16"); // one page, not two
    Hold(bar, 8, 160);
    Advance(2000); // the thumb came to the pointer
    LetGo();
    // Paging stops once the thumb has reached the pointer, so two seconds of holding send no more
    // than two messages.
    EXPECT_EQ(log.Count("WM_VSCROLL"), 2);
    EXPECT_EQ(WholeRows(), "14 to 20");
}

TEST_F(ScrollFrameTest, TheThumbFollowsThePointer)
{
    CXScrollBar& bar = Bar(SB_HORZ);
    MessageLog log(inner, {WM_HSCROLL});
    MoveTo(bar, 60, 8);
    EXPECT_EQ(GetCursor(), LoadCursor(nullptr, IDC_HAND));
    Hold(bar, 60, 8);
    for (int x = 61; x <= 120; ++x)
        MoveTo(bar, x, 30); // beside it too
    const int position = bar.GetScrollPos();
    // 60 pixels of the track stand for 60 * 500 / 249 = 120 pixels of the cells. That is within
    // column 3, and the first cell in view is expected to be the next one, column 4.
    EXPECT_NEAR(position, 60 * 500 / 249, 1); // pixels of the cells for pixels of the track
    EXPECT_EQ(inner.GetScrollPos32(SB_HORZ), position);
    EXPECT_EQ(inner.GetTopleftNonFixedCell().col, 4);
    MoveTo(bar, 60, 8);
    EXPECT_EQ(bar.GetScrollPos(), 0);
    LetGo();
    // Both counts being equal means that no other kind of scroll message was sent, not even on
    // release.
    EXPECT_EQ(log.Count("SB_THUMBTRACK"), log.Count("WM_HSCROLL"));
    MoveTo(inner, 30, 30);
    Advance(100);
    EXPECT_EQ(GetCursor(), LoadCursor(nullptr, IDC_ARROW));
}

// Else only the last row would be left in view.
TEST_F(ScrollFrameTest, WhatIsInViewFollowsTheRowsThatGoAndTheFrameThatGrows)
{
    inner.EnsureVisible(20, 1);
    Pump();
    EXPECT_EQ(WholeRows(), "13 to 20");
    scroll->ReSize(CRect(100, 100, 400, 360));
    Pump();
    EXPECT_EQ(WholeRows(), "11 to 20");
    inner.SetRowCount(16);
    Pump();
    EXPECT_EQ(WholeRows(), "6 to 15");
    inner.SetRowCount(5);
    Pump();
    EXPECT_EQ(WholeRows(), "1 to 4");
    Click(Bar(SB_VERT), 8, 120); // the thumb fills the track
    EXPECT_EQ(Bar(SB_VERT).GetScrollPos(), 0);
    // A frame of 20 by 18 pixels leaves the bar no track to measure a thumb against. The click
    // there must do no harm, and the view has to be as before once the size is back.
    scroll->ReSize(CRect(100, 100, 120, 118)); // no track
    Click(Bar(SB_HORZ), 1, 8);
    scroll->ReSize(CRect(100, 100, 400, 300));
    Pump();
    EXPECT_EQ(WholeRows(), "1 to 4");
}

TEST_F(ScrollFrameTest, RowsThatArriveLaterLeaveTheViewAlone)
{
    inner.EnsureVisible(20, 1);
    inner.SetRowCount(12); // the view follows the rows that go
    const CCellID first = inner.GetTopleftNonFixedCell();
    EXPECT_LT(first.row, 6);
    inner.SetRowCount(40);
    // The view moved up when rows went, but new rows must not pull it down again to where it had
    // been.
    EXPECT_EQ(inner.GetTopleftNonFixedCell(), first);
}

TEST_F(ScrollFrameTest, ColumnsThatFitBesideTheBarDoNotScroll)
{
    inner.SetColumnCount(6);
    // Five columns of 50 and one of 33 make 283, exactly the width left beside the bar. One pixel
    // more and dragging has to scroll.
    inner.SetColumnWidth(5, 33); // 283 in all, as wide as the grid
    CXScrollBar& bar = Bar(SB_HORZ);
    Drag(bar, {100, 8}, {200, 8});
    EXPECT_EQ(inner.GetScrollPos32(SB_HORZ), 0);
    inner.SetColumnWidth(5, 34);
    Drag(bar, {100, 8}, {200, 8});
    EXPECT_GT(inner.GetScrollPos32(SB_HORZ), 0);
}

TEST_F(ScrollFrameTest, TheGridsOwnBarsReachTheLastRow)
{
    inner.EnsureVisible(10, 1);
    const CCellID first = inner.GetTopleftNonFixedCell();
    frame.SetUseGridScroll(true);
    // Changing from the frame's bars to the grid's own keeps the first cell in view, so the
    // position is carried over.
    EXPECT_EQ(inner.GetTopleftNonFixedCell(), first);
    EXPECT_TRUE(inner.GetStyle() & WS_VSCROLL);
    scroll->ReSize(CRect(100, 100, 400, 301));
    inner.SendMessage(WM_VSCROLL, SB_BOTTOM);
    EXPECT_NE(WholeRows().find(" to 20"), std::string::npos) << WholeRows();
    frame.SetUseGridScroll(false);
    scroll->ReSize(CRect(100, 100, 400, 300));
    EXPECT_NE(WholeRows().find(" to 20"), std::string::npos) << WholeRows();
}

TEST_F(ScrollFrameTest, AScrollMayEndTheFrame)
{
    // Stands in for the grid as the receiver and deletes the frame in the middle of a scroll
    // message. The bar that sent it belongs to that frame, so its code returns into an object that
    // has ended and must not touch it. The exchange lets the delete happen only once.
    struct Closer : CWnd
    {
        IGridCustomScrollFrame* scroll = nullptr;
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            if (message == WM_VSCROLL)
                DeleteGridCustomScrollFrame(std::exchange(scroll, nullptr));
            return CWnd::WindowProc(message, wParam, lParam);
        }
    } closer;
    closer.Create(nullptr, nullptr, WS_CHILD, CRect(), &host, 77);
    // clang-format off
    const std::function<void()> scrolls[] = {
        [] { Click({}, 391, 275); },
        [] { Click({}, 391, 260); },
        [] { Drag({}, {391, 125}, {391, 180}); },
        [] { Hold({}, 391, 275), Advance(300), LetGo(); },
    };
    // clang-format on
    for (const auto& does : scrolls) {
        // The pointer is given without a window: x = 391 is 8 pixels into the vertical bar, which
        // begins at 383. The four ways in which a scroll starts are the arrow, the channel, the
        // dragged thumb and the repeating timer, and each pass needs a new frame.
        closer.scroll = CreateGridCustomScrollFrame(&host, CRect(100, 100, 400, 300), WS_CHILD | WS_VISIBLE, 10);
        auto& other = *dynamic_cast<GridCustomScrollFrame*>(closer.scroll);
        // The fixture's frame covers the same rectangle and would otherwise take the clicks.
        other.SetWindowPos(&CWnd::wndTop, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
        auto& bar = *static_cast<CXScrollBar*>(other.GetDlgItem(5035));
        bar.SetSendMsgWnd(&closer);
        bar.SetScrollRange(0, 399, 166);
        does();
        EXPECT_FALSE(closer.scroll) << &does - scrolls;
    }
}

TEST_F(ScrollFrameTest, TheFrameOutlivesItsGrid)
{
    // The first grid's window is ended so that brief takes its place. After brief is deleted the
    // frame has no grid, but a click must still be harmless and ReSize must still place the bars,
    // at 200 - 17 = 183.
    inner.DestroyWindow();
    auto* brief = new TestGrid;
    Open(*brief, CRect());
    brief->SetParent(&frame);
    scroll->SetChildGridCtrl(brief);
    DeleteGrid(brief);
    Click(Bar(SB_VERT), 8, 175);
    scroll->ReSize(CRect(100, 100, 300, 300));
    EXPECT_EQ(Place(Bar(SB_VERT)).left, 183);
}

TEST_F(ScrollFrameTest, TheBarsTakeTheNearerOfTwoLooks)
{
    scroll->SetScrollColor(RGB(0, 0, 0));
    EXPECT_EQ(Bar(SB_VERT).GetScrollStyle(), CXScrollBar::DarkGrey16);
    Pump();
    const Colour dark = Pixel(Bar(SB_VERT), 8, 150);
    scroll->SetScrollColor(RGB(80, 80, 80));
    // Black takes the dark look, while a grey of 80 already takes the light one. Both bars change
    // together, and the paint has to follow.
    EXPECT_EQ(Bar(SB_HORZ).GetScrollStyle(), CXScrollBar::Light16);
    Pump();
    EXPECT_NE(Pixel(Bar(SB_VERT), 8, 150), dark);
}

// A host without the framework's classes holds both, and ends them as it likes.
TEST_F(ScrollFrameTest, GridAndFrameMayGoInAnyOrder)
{
    const auto make = [&] {
        auto* other = CreateGridCustomScrollFrame(&owner, CRect(0, 0, 200, 100), WS_CHILD | WS_VISIBLE, 10);
        return std::pair(other, CreateGridInFrame(&owner, other, 30, CRect(0, 0, 100, 50), WS_CHILD | WS_VISIBLE, 11));
    };
    const auto [first, firstGrid] = make();
    // First the grid goes and the frame is still resized and clicked. Below, the frame goes first
    // and the grid is still given rows and asked for its position. Each is deleted by its holder
    // exactly once, so neither may delete the other.
    delete firstGrid;
    first->ReSize(CRect(0, 0, 300, 200));
    Click(dynamic_cast<CWnd*>(first)->GetDlgItem(5035), 5, 5);
    DeleteGridCustomScrollFrame(first);

    const auto [second, secondGrid] = make();
    DeleteGridCustomScrollFrame(second);
    secondGrid->SetRowCount(50);
    secondGrid->DeleteNonFixedRows();
    secondGrid->GetScrollPos32(SB_VERT);
    DeleteGrid(secondGrid);
}
