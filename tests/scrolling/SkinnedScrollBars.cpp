/*
 * Drives windows with skinned scroll bars through simulated mouse input and advanced time, and
 * checks the outcome by position, by logged messages and by pixels read from the screen. The
 * fixture chooses type 1 before a page exists, because a page takes its look from the type in
 * force when it is shown. Positions are set and read with the system's own scroll functions, which
 * the skin has to answer. Several cases change or end things from inside a scroll message, so the
 * bar must cope with finding itself changed when its own call returns.
 */
#include "tests/scrolling/Page.h"

#include "StartUp.h"

#include "afxcmn.h"

namespace {
// A page of 200 x 100 with a bar of 16 x 100 at its right: arrows at y 0 and 84, a channel of 68 between them.
class SkinnedScrollBarTest : public DesktopTest
{
protected:
    // Centres of the parts, so a press is clear of their edges: 184 + 8 = 192 across, 0 + 8 and 84
    // + 8 = 92 down.
    static constexpr int kBar = 192, kFirstArrow = 8, kLastArrow = 92; // x, y, y

    SkinnedScrollBarTest() { ZAMSetScrollBarType(1); }
    // The type belongs to the process and would reach later tests. This body runs before the page
    // member is destroyed, so a skin has to come off with the type already back at 0.
    ~SkinnedScrollBarTest() override { ZAMSetScrollBarType(0); }

    // The document is 150 wide and fits beside the bar, 200 - 16 = 184, so only the vertical bar
    // is needed. A height of 1000 gives the range 0 to 999 and 900 as the last position.
    void Show(int height, int line = 10) // of the document
    {
        page.line = CSize(line, line);
        page.page = CSize(100, 100);
        page.Show(host, {200, 100}, {150, height});
    }
    int Position() { return page.GetScrollPosition().y; }

    Page page;
};
}

TEST_F(SkinnedScrollBarTest, TheProcessChoosesTheLook)
{
    // Makes a page of its own for one type, reads the strip where its bar stands and removes the
    // page again, so that the strips of two types can be compared.
    const auto lookOf = [this](int type) {
        ZAMSetScrollBarType(type);
        Page other;
        other.Show(host, {200, 100}, {150, 1000});
        EXPECT_EQ(SkinSB_IsValid(other), type >= 1 && type <= 4);
        ZAMSetScrollBarType(0); // what was put on is taken off all the same
        const auto look = screen::Read({184, 0, 200, 100}).pixels;
        // Sent by hand while the window still exists, so that the skin can be asked about on a
        // live handle. DestroyWindow then brings the message a second time.
        other.SendMessage(WM_DESTROY);
        EXPECT_FALSE(SkinSB_IsValid(other));
        other.DestroyWindow();
        return look;
    };
    const auto system = lookOf(0), graphite = lookOf(1), azure = lookOf(2), paper = lookOf(3);
    EXPECT_NE(system, graphite);
    EXPECT_NE(graphite, azure);
    EXPECT_NE(azure, paper);
    // 4 gives the same picture as 1, and a number past 4 leaves the system's bar.
    EXPECT_EQ(lookOf(4), graphite);
    EXPECT_EQ(lookOf(5), system);
}

TEST_F(SkinnedScrollBarTest, TheSystemsFunctionsAskTheSkin)
{
    Show(1000);
    SCROLLINFO info = {sizeof info, SIF_ALL};
    ASSERT_TRUE(GetScrollInfo(page, SB_VERT, &info));
    EXPECT_EQ(info.nMax, 999);
    EXPECT_EQ(info.nPage, 100u);
    EXPECT_EQ(SetScrollPos(page, SB_VERT, 5000, TRUE), 0); // kept as given
    EXPECT_EQ(GetScrollPos(page, SB_VERT), 5000);
    // The answer is the position before the call, which shows that 5000 was really stored although
    // 900 is the last position that leaves a full page.
    EXPECT_EQ(SetScrollPos(page, SB_VERT, 300, TRUE), 5000);

    ASSERT_TRUE(ZAMScrollBar_Uninit(page)); // the system's bars go on from there
    EXPECT_FALSE(ZAMScrollBar_Uninit(page));
    // Filled anew, which also zeroes the other fields, so values from the first call cannot
    // satisfy the checks below.
    info = {sizeof info, SIF_ALL};
    ASSERT_TRUE(GetScrollInfo(page, SB_VERT, &info));
    EXPECT_EQ(info.nMax, 999);
    EXPECT_EQ(info.nPos, 300);

    CBitmap skin;
    skin.LoadBitmap(10010);
    EXPECT_FALSE(ZAMScrollBar_Init(page, nullptr));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_HANDLE);
    // An attempt that fails halfway has to leave nothing behind, or the next one with the same
    // bitmap would be refused as a second skin.
    FailNext(Fault::Memory);
    EXPECT_FALSE(ZAMScrollBar_Init(page, skin));
    ASSERT_TRUE(ZAMScrollBar_Init(page, skin));
    EXPECT_FALSE(ZAMScrollBar_Init(page, skin));
    EXPECT_EQ(GetScrollPos(page, SB_VERT), 300);
}

// A window that leaves its bars alone.
TEST_F(SkinnedScrollBarTest, SetScrollInfoFitsAndHides)
{
    CWnd plain;
    CBitmap skin;
    skin.LoadBitmap(10008);
    plain.Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_VSCROLL, CRect(0, 0, 200, 100), &host, 7);
    ASSERT_TRUE(ZAMScrollBar_Init(plain, skin));
    // Answers with the position after fitting. Fields outside the mask are passed as 0 and must
    // not be taken for values.
    const auto set = [&](UINT mask, int maximum, UINT pageSize, int position) {
        const SCROLLINFO info = {sizeof info, mask, 0, maximum, pageSize, position, 0};
        return SetScrollInfo(plain, SB_VERT, &info, TRUE);
    };
    const auto width = [&] {
        CRect client;
        plain.GetClientRect(client);
        return client.Width();
    };
    EXPECT_EQ(set(SIF_RANGE | SIF_PAGE, 999, 100, 0), 0);
    EXPECT_EQ(set(SIF_POS, 0, 0, 2000), 900); // the last position that leaves a page
    // The range shrinks under the position: 499 - 100 + 1 = 400, so 900 is pulled back.
    EXPECT_EQ(set(SIF_RANGE, 499, 0, 0), 400);
    // A larger page does the same: 499 - 250 + 1 = 250.
    EXPECT_EQ(set(SIF_PAGE, 0, 250, 0), 250);
    set(SIF_PAGE | SIF_RANGE | SIF_DISABLENOSCROLL, 99, 100, 0);
    EXPECT_EQ(width(), 184); // nothing to scroll, but it stays
    set(SIF_PAGE | SIF_RANGE, 199, 300, 0);
    // A page of 300 over 200 values leaves nothing to scroll, and without SIF_DISABLENOSCROLL the
    // bar goes and the client area gets its 16 pixels back.
    EXPECT_EQ(width(), 200);
    EXPECT_EQ(set(SIF_POS, 0, 0, 50), 0); // a hidden bar takes only ranges
    EXPECT_EQ(GetScrollPos(plain, SB_VERT), 0);
    set(SIF_PAGE | SIF_RANGE | SIF_DISABLENOSCROLL, 199, 50, 0);
    EXPECT_EQ(width(), 184);
    EXPECT_TRUE(SetScrollRange(plain, SB_VERT, 0, 0, TRUE));
    EXPECT_EQ(width(), 200);

    set(SIF_PAGE | SIF_RANGE, 199, 50, 0);
    // The range would still need a bar, 200 values with a page of 50, so it is this call alone
    // that hides it.
    ShowScrollBar(plain, SB_VERT, FALSE);
    ZAMScrollBar_Uninit(plain); // a hidden bar stays hidden
    EXPECT_EQ(width(), 200);
}

TEST_F(SkinnedScrollBarTest, ASilentChangeShowsWithTheNextRepaint)
{
    Show(1000);
    // Pumps first, so that pending painting is on the screen before the pixels are read.
    const auto bar = [this] {
        Pump();
        return screen::Read({184, 0, 200, 100}).pixels;
    };
    SetScrollPos(page, SB_VERT, 500, TRUE);
    const auto half = bar();
    SetScrollPos(page, SB_VERT, 0, TRUE);
    Pump();
    // FALSE stores the position without drawing, so the thumb is still seen at 0 while the stored
    // position is 500.
    SetScrollPos(page, SB_VERT, 500, FALSE);
    EXPECT_NE(bar(), half);
    // The same position once more, now with a repaint. Skipping the drawing because the number has
    // not changed would leave the old thumb on the screen.
    SetScrollPos(page, SB_VERT, 500, TRUE);
    EXPECT_EQ(bar(), half);
}

// Once at once, then after 400 ms every 50 ms while the pointer is on the arrow.
TEST_F(SkinnedScrollBarTest, AHeldArrowRepeats)
{
    Show(1000);
    MessageLog log(page, {WM_VSCROLL});
    Hold(host, kBar, kLastArrow);
    EXPECT_EQ(Position(), 10);
    Advance(390);
    EXPECT_EQ(Position(), 10);
    // 390 + 160 = 550 ms after the press three repeats have come: 10 + 3 x 10 = 40.
    Advance(160);
    EXPECT_EQ(Position(), 40);
    MoveTo(host, 100, kLastArrow);
    Advance(500);
    EXPECT_EQ(Position(), 40);
    // Coming back goes on with the 50 ms rhythm, without another wait of 400 ms.
    MoveTo(host, kBar, kLastArrow);
    Advance(50);
    EXPECT_EQ(Position(), 50);
    // Empties the log, so that the last check sees nothing but what the release sends.
    log.Take();
    LetGo();
    Advance(1000);
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_ENDSCROLL");
}

TEST_F(SkinnedScrollBarTest, PagingStopsAtThePointer)
{
    Show(1000);
    Hold(host, kBar, 50);
    Advance(3000);
    // The time would do for far more pages, up to the end at 900. Paging stops after four because
    // the thumb no longer lies above y 50.
    EXPECT_EQ(Position(), 400); // the thumb has reached it
    LetGo();
}

TEST_F(SkinnedScrollBarTest, TheThumbFollowsThePointer)
{
    Show(680); // the thumb is 10 long and travels 58 for 580
    MessageLog log(page, {WM_VSCROLL});
    // The thumb lies from y 16 to 26, so 20 takes hold of it. One pixel is worth 580 / 58 = 10,
    // and the 29 pixels to y 49 make 290.
    Hold(host, kBar, 20);
    MoveTo(host, kBar, 49);
    EXPECT_EQ(Position(), 290);
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_THUMBTRACK 290");
    // Far below the window; the capture still brings the move, and the position is held at the
    // end, 680 - 100 = 580.
    MoveTo(host, kBar, 400);
    EXPECT_EQ(Position(), 580);
    LetGo();
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_THUMBTRACK 580\n"
                          "sent WM_VSCROLL SB_THUMBPOSITION 580\n"
                          "sent WM_VSCROLL SB_ENDSCROLL");
}

namespace {
// Scrolls only when the thumb is let go.
class LatePage : public Page
{
protected:
    // Swallows the other scroll codes, so during a drag the stored position stays where it was
    // while the bar's own thumb moves on.
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        if (message != WM_VSCROLL)
            return Page::WindowProc(message, wParam, lParam);
        if (LOWORD(wParam) == SB_THUMBPOSITION)
            SetScrollPos(SB_VERT, HIWORD(wParam));
        return 0;
    }
};
}

TEST_F(SkinnedScrollBarTest, DraggingAwayAndBackEndsWhereItBegan)
{
    LatePage late;
    late.Show(host, {200, 100}, {150, 680});
    Hold(host, kBar, 20);
    MoveTo(host, kBar, 49);
    // The stored position has been 0 all along. The release must report where the thumb is now,
    // not the 290 of the farthest point.
    MoveTo(host, kBar, 20);
    LetGo();
    EXPECT_EQ(GetScrollPos(late, SB_VERT), 0);
}

TEST_F(SkinnedScrollBarTest, AThumbThatFillsItsChannelGoesNowhere)
{
    Show(680);
    // 1000 values with a page of 999 leave the positions 0 and 1, but the thumb takes 68 x 999 /
    // 1000 = 67.9 of the 68 pixels. With no travel left, there is nothing by which a drag could be
    // divided.
    const SCROLLINFO nearlyAll = {sizeof nearlyAll, SIF_RANGE | SIF_PAGE, 0, 999, 999, 0, 0};
    SetScrollInfo(page, SB_VERT, &nearlyAll, TRUE);
    MessageLog log(page, {WM_VSCROLL});
    Hold(host, kBar, 40);
    MoveTo(host, kBar, 60);
    EXPECT_EQ(log.Take(), "");
    LetGo();
}

namespace {
// Does something of its own when it is scrolled.
class BusyPage : public Page
{
public:
    std::function<void()> onScroll;

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        // SB_ENDSCROLL is left out so that the callback runs for scroll steps alone. It runs
        // before the page scrolls, and may therefore change the window under the rest of the
        // handling.
        if (message == WM_VSCROLL && LOWORD(wParam) != SB_ENDSCROLL && onScroll)
            onScroll();
        return Page::WindowProc(message, wParam, lParam);
    }
};
}

// The button goes up over the dialog: the bar never hears of it.
TEST_F(SkinnedScrollBarTest, ADialogEndsThePress)
{
    BusyPage busy;
    busy.Show(host, {200, 100}, {150, 1000});
    int scrolls = 0;
    busy.onScroll = [&] {
        // A second step opens no second dialog; it is merely counted, so that the check below can
        // fail instead of the test hanging.
        if (++scrolls > 1)
            return;
        // Runs while the message box below has its own message loop, so the release comes in the
        // middle of the bar's first scroll message. The Return queued after it closes the box.
        Meanwhile([] { LetGo(); });
        Meanwhile([] { Press(VK_RETURN); });
        AfxMessageBox("委托失败");
    };
    Hold(host, kBar, kLastArrow);
    Advance(2000);
    // A bar that still believed itself held would have repeated dozens of times in 2000 ms.
    EXPECT_EQ(scrolls, 1);
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(SkinnedScrollBarTest, AScrollMayTakeTheSkinOff)
{
    BusyPage busy;
    busy.Show(host, {200, 100}, {150, 1000});
    // Removes the skin while its own handling of the press is waiting for this message to return.
    // Neither the repeats nor the release may reach it afterwards, and the capture must be gone.
    busy.onScroll = [&] { ZAMScrollBar_Uninit(busy); };
    Hold(host, kBar, kLastArrow);
    Advance(1000);
    LetGo();
    EXPECT_FALSE(SkinSB_IsValid(busy));
    EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(SkinnedScrollBarTest, DisabledArrowsAddUp)
{
    Show(1000);
    EXPECT_TRUE(EnableScrollBar(page, SB_VERT, ESB_DISABLE_UP));
    EXPECT_TRUE(EnableScrollBar(page, SB_VERT, ESB_DISABLE_DOWN));
    // Both arrows are already off after the two calls above, so nothing changes and the answer is
    // FALSE.
    EXPECT_FALSE(EnableScrollBar(page, SB_VERT, ESB_DISABLE_BOTH));
    Click(host, kBar, kLastArrow);
    // y 60 is in the channel: with both arrows disabled, paging is off too.
    Click(host, kBar, 60);
    EXPECT_EQ(Position(), 0);
    EXPECT_TRUE(EnableScrollBar(page, SB_VERT, ESB_ENABLE_BOTH));
    Click(host, kBar, kLastArrow);
    EXPECT_EQ(Position(), 10);
}

TEST_F(SkinnedScrollBarTest, TheVerticalBarCanStandOnTheLeft)
{
    Show(1000);
    page.ModifyStyleEx(0, WS_EX_LEFTSCROLLBAR);
    Pump();
    CPoint corner(0, 0);
    page.ClientToScreen(&corner);
    // The client area begins to the right of the bar, so the bar covers x 0 to 16 and its centre
    // is at 8.
    EXPECT_EQ(corner, CPoint(16, 0));
    Click(host, 8, kLastArrow);
    EXPECT_EQ(Position(), 10);
}

TEST_F(SkinnedScrollBarTest, TheSystemsBarsShowAtOnceWithoutTheSkin)
{
    Show(1000);
    ZAMScrollBar_Uninit(page);
    Pump();
    const auto left = screen::Read({184, 0, 200, 100}).pixels;
    // A forced redraw of the frame gives the picture as it should be. Equality with the strip read
    // before means that no trace of the skin was waiting for it.
    page.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_FRAME | RDW_UPDATENOW);
    EXPECT_TRUE(screen::Read({184, 0, 200, 100}).pixels == left);
}

TEST_F(SkinnedScrollBarTest, AWindowHearsNothingAfterItsLastMessage)
{
    CBitmap skin;
    skin.LoadBitmap(10008);
    CWnd edit;
    edit.Create("EDIT", "1\r\n2\r\n3\r\n4\r\n5", WS_CHILD | WS_VISIBLE | WS_VSCROLL | WS_HSCROLL | ES_MULTILINE,
                CRect(0, 0, 200, 40), &host, 7);
    ASSERT_TRUE(ZAMScrollBar_Init(edit, skin));
    Pump();
    // Logs without a filter, so that a message sent while the skin is taken off after WM_NCDESTROY
    // would be found at the end.
    MessageLog log(edit);
    edit.DestroyWindow();
    EXPECT_TRUE(log.Take().ends_with("sent WM_NCDESTROY"));
}

// The arrow that one sees is the one that scrolls.
TEST_F(SkinnedScrollBarTest, ABarShorterThanItsArrowsShowsWhatAPressDoes)
{
    Show(1000);
    // The lower arrow begins at y 84; its last six rows, 94 to 100, are kept because no more of it
    // will fit below.
    const auto first = screen::Read({184, 0, 200, 16}).pixels, last = screen::Read({184, 94, 200, 100}).pixels;
    // Two arrows need 32 pixels and get 22. The first keeps its 16, and the last shows its lowest
    // six.
    page.MoveWindow(0, 0, 200, 22);
    Pump();
    EXPECT_TRUE(screen::Read({184, 0, 200, 16}).pixels == first);
    EXPECT_TRUE(screen::Read({184, 16, 200, 22}).pixels == last);
    MoveTo(host, 192, 20); // lights it up
    MoveTo(host, 400, 400);
    EXPECT_TRUE(screen::Read({184, 0, 200, 16}).pixels == first);
    Click(host, 192, 20);
    EXPECT_EQ(Position(), 10);
    // An unclipped last arrow would begin at 22 - 16 = 6 and claim y 14 as well; what is seen
    // there is the first arrow, so it scrolls back.
    Click(host, 192, 14);
    EXPECT_EQ(Position(), 0);
}

TEST_F(SkinnedScrollBarTest, ADoubleClickScrollsOnceAndStillZoomsFromTheCaption)
{
    Show(1000);
    DoubleClick(host, kBar, kLastArrow);
    EXPECT_EQ(Position(), 10);

    // Allocated with new because a CFrameWnd deletes itself when its window is destroyed.
    CFrameWnd* frame = new CFrameWnd;
    frame->Create(nullptr, "", WS_OVERLAPPEDWINDOW | WS_VISIBLE | WS_VSCROLL, CRect(300, 100, 500, 300));
    CBitmap skin;
    skin.LoadBitmap(10008);
    ASSERT_TRUE(ZAMScrollBar_Init(*frame, skin));
    // 12 pixels below the frame's upper edge, in the caption. The skin handles double clicks on
    // the bar and has to pass this one on.
    DoubleClick({}, 350, 112);
    EXPECT_TRUE(frame->IsZoomed());
    frame->DestroyWindow();
}

// The system's tree sets its own bars, also from within its painting.
TEST_F(SkinnedScrollBarTest, ATreesBarsComeAndGoAndThenItRests)
{
    CTreeCtrl tree;
    CBitmap skin;
    skin.LoadBitmap(10008);
    tree.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 200, 160), &host, 7);
    ASSERT_TRUE(ZAMScrollBar_Init(tree, skin));
    // Lets the tree settle, then listens through a second round: a further WM_PAINT would mean
    // that the tree and the skin keep setting each other off.
    const auto width = [&] {
        Pump();
        MessageLog log(tree, {WM_PAINT});
        Pump();
        EXPECT_EQ(log.Take(), "");
        CRect client;
        tree.GetClientRect(client);
        return client.Width();
    };
    for (int i = 0; i < 50; ++i)
        tree.InsertItem("600000");
    EXPECT_EQ(width(), 184);
    EXPECT_FALSE(tree.GetStyle() & WS_HSCROLL);
    // The bar is 160 high here, so its lower arrow lies from y 144 to 160.
    Click(tree, 192, 152); // the lower arrow
    EXPECT_EQ(tree.GetFirstVisibleItem(), tree.GetNextSiblingItem(tree.GetRootItem()));
    tree.DeleteAllItems();
    EXPECT_EQ(width(), 200);
    tree.DestroyWindow();
}
