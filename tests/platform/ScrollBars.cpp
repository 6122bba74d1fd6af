// The scroll bars of windows: their values, when they show, and what pressing them does.
#include "tests/platform/PlainWindow.h"

#include "interception.h"

namespace {

// Each test gets its own window, whose handler moves the position when a scroll message comes, so
// a press can be followed through to Position(). The member is made before the constructor's body
// gives it 100 values and a page of 25. That makes a thumb of 21 pixels, a quarter of the
// channel's 84, with 63 left to travel.
class ScrollBarsTest : public PlainTest
{
protected:
    // 200 x 116 with a vertical bar: arrows of 16, a channel of 84.
    HWND window = Make(WS_CHILD | WS_VISIBLE | WS_VSCROLL, host, {0, 0, 200, 116}, Scrolling());

    ScrollBarsTest()
    {
        Set(SIF_RANGE | SIF_PAGE, 0, 99, 25);
        // Painting that is still pending gets done here, or it would turn up in the logs that
        // tests open later.
        Pump();
    }
    // Follows every scroll message by lines of 1 and pages of 25.
    static Handler Scrolling()
    {
        return [](HWND window, UINT message, WPARAM wParam, LPARAM) -> std::optional<LRESULT> {
            if (message != WM_VSCROLL)
                return {};
            // A dragged position is read from nTrackPos, since the message itself has only 16 bits
            // for it.
            SCROLLINFO now {sizeof now, SIF_ALL};
            GetScrollInfo(window, SB_VERT, &now);
            // Indexed by the request: SB_LINEUP, SB_LINEDOWN, SB_PAGEUP and SB_PAGEDOWN are 0 to
            // 3. SetScrollPos keeps the sum within the range, so nothing is checked here.
            const int steps[] {-1, 1, -25, 25};
            if (LOWORD(wParam) <= SB_PAGEDOWN)
                SetScrollPos(window, SB_VERT, now.nPos + steps[LOWORD(wParam)], TRUE);
            else if (LOWORD(wParam) == SB_THUMBTRACK)
                SetScrollPos(window, SB_VERT, now.nTrackPos, TRUE);
            return 0;
        };
    }
    // Fields that the mask leaves out are ignored, so their defaults change nothing.
    int Set(UINT mask, int low = 0, int high = 0, UINT page = 0, int position = 0)
    {
        const SCROLLINFO info {sizeof info, mask, low, high, page, position, 0};
        return SetScrollInfo(window, SB_VERT, &info, TRUE);
    }
    int Position() const { return GetScrollPos(window, SB_VERT); }
    bool Shown() const { return GetWindowLong(window, GWL_STYLE) & WS_VSCROLL; }
};

}

TEST_F(ScrollBarsTest, ValuesStayInTheirRange)
{
    // Each step starts from what the last one left, so their order matters. The highest position
    // is high - page + 1, or high without a page: 99 - 25 + 1 = 75, later 99 - 60 + 1 = 40 when
    // the page grows under a position of 99, then 70 - 60 + 1 = 11. With INT_MAX, high + 1 would
    // overflow if it were counted before the page is taken off.
    const struct
    {
        UINT mask;
        int low, high;
        UINT page;
        int position, expected;
    } steps[] = {
        {SIF_POS, 0, 0, 0, 50, 50},
        {SIF_POS, 0, 0, 0, 1000, 75},
        {SIF_POS, 0, 0, 0, -3, 0},
        {SIF_PAGE, 0, 0, 0, 0, 0},
        {SIF_POS, 0, 0, 0, 1000, 99},
        {SIF_PAGE, 0, 0, 60, 0, 40},
        {SIF_RANGE, 10, 70, 0, 0, 11},
        {SIF_ALL, 0, INT_MAX, 10, INT_MAX, INT_MAX - 9},
        {SIF_ALL, 0, 3000000, 10, 2999000, 2999000},
    };
    for (const auto& s : steps) {
        Set(s.mask, s.low, s.high, s.page, s.position);
        EXPECT_EQ(Position(), s.expected);
    }
    EXPECT_EQ(SetScrollPos(window, SB_VERT, 5, TRUE), 2999000) << "the old one";
    SCROLLINFO small {sizeof small, 0};
    EXPECT_FALSE(GetScrollInfo(window, SB_HORZ, &small)) << "never had any values";
}

TEST_F(ScrollBarsTest, ABarShowsWhenThereIsSomethingToScroll)
{
    MessageLog log(window, {WM_SIZE});
    // A page of 100 holds all the values from 0 to 99, so the bar goes and the client area gains
    // its 16 pixels. A range up to 100 has one value too many and brings it back.
    Set(SIF_RANGE | SIF_PAGE, 0, 99, 100);
    EXPECT_FALSE(Shown());
    EXPECT_EQ(log.Take(), "sent WM_SIZE 200x116") << "inside the call";
    Set(SIF_RANGE | SIF_PAGE, 0, 99, 100);
    EXPECT_EQ(log.Take(), "");
    Set(SIF_RANGE | SIF_PAGE, 0, 100, 100);
    EXPECT_TRUE(Shown());
    EXPECT_EQ(log.Take(), "sent WM_SIZE 184x116");
    Set(SIF_RANGE | SIF_PAGE | SIF_DISABLENOSCROLL, 0, 9, 100);
    EXPECT_TRUE(Shown()) << "stays, but dead";
    Click({}, 190, 110);
    EXPECT_EQ(Position(), 0);
    Set(SIF_RANGE | SIF_PAGE | SIF_DISABLENOSCROLL, 0, 99, 10);
    Click({}, 190, 110);
    EXPECT_EQ(Position(), 1);
    SetScrollRange(window, SB_VERT, 0, 0, TRUE);
    EXPECT_FALSE(Shown());
    // This shows both bars though the range is empty; the horizontal one takes 16 of the height,
    // 116 - 16 = 100.
    ShowScrollBar(window, SB_BOTH, TRUE);
    CRect client;
    GetClientRect(window, &client);
    EXPECT_EQ(client.Size(), CSize(184, 100));
}

TEST_F(ScrollBarsTest, NothingIsPaintedWhenNothingChanges)
{
    MessageLog log(window);
    // The values set up to the next Pump() are those the window already has.
    Set(SIF_RANGE | SIF_PAGE, 0, 99, 25);
    Set(SIF_POS);
    SetScrollPos(window, SB_VERT, 0, TRUE);
    ShowScrollBar(window, SB_VERT, TRUE);
    Pump();
    EXPECT_EQ(log.Take(), "");
    SetScrollPos(window, SB_VERT, 10, TRUE);
    Pump();
    const char* const bar = "sent WM_NCPAINT\nsent WM_CTLCOLORSCROLLBAR";
    EXPECT_EQ(log.Take(), bar) << "the bar alone";
    // Stores 20 without painting, so the next call finds its value already set while the screen
    // still shows 10.
    SetScrollPos(window, SB_VERT, 20, FALSE);
    SetScrollPos(window, SB_VERT, 20, TRUE);
    SetScrollPos(window, SB_VERT, 30, TRUE);
    Pump();
    EXPECT_EQ(log.Take(), bar) << "a change that was made silently shows at last, and with the next one at once";
}

TEST_F(ScrollBarsTest, ABarShowsWhatChangedWhileNothingWasRedrawn)
{
    const auto bar = [&] {
        Pump();
        return screen::Read({184, 0, 200, 100}).pixels;
    };
    const auto before = bar();
    SendMessage(window, WM_SETREDRAW, FALSE, 0);
    SetScrollPos(window, SB_VERT, 50, TRUE);
    EXPECT_TRUE(bar() == before);
    SendMessage(window, WM_SETREDRAW, TRUE, 0);
    const auto after = bar();
    EXPECT_FALSE(after == before);
    // Painting the whole frame anew must change nothing, which proves that the bar was already
    // complete.
    RedrawWindow(window, nullptr, nullptr, RDW_INVALIDATE | RDW_FRAME);
    EXPECT_TRUE(bar() == after);
}

TEST_F(ScrollBarsTest, ArrowsAndChannelRepeatWhileTheyAreHeld)
{
    MessageLog log(window, {WM_VSCROLL});
    Hold({}, 190, 110);
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_LINEDOWN");
    // The press itself makes the first step. Repeats begin after 400 ms and follow every 50: at
    // 390 there is none, at 500 there have been three, at 400, 450 and 500.
    Advance(390);
    EXPECT_EQ(Position(), 1);
    Advance(10 + 50 + 50);
    EXPECT_EQ(Position(), 4);
    MoveTo({}, 150, 110);
    Advance(200);
    EXPECT_EQ(Position(), 4) << "not while the pointer is elsewhere";
    MoveTo({}, 190, 110);
    Advance(50);
    EXPECT_EQ(Position(), 5);
    log.Take();
    LetGo();
    EXPECT_EQ(log.Take(), "sent WM_VSCROLL SB_ENDSCROLL");

    SetScrollPos(window, SB_VERT, 0, TRUE);
    // The thumb covers 16 to 37 at first, 37 to 58 after one page and 58 to 79 after two, when it
    // lies under the pointer at 60.
    Hold({}, 190, 60);
    Advance(2000);
    LetGo();
    EXPECT_EQ(Position(), 50) << "paging ends when the thumb has reached the pointer";
}

TEST_F(ScrollBarsTest, TheThumbIsDraggedWithThirtyTwoBits)
{
    Set(SIF_RANGE | SIF_PAGE, 0, 9999999, 2500000);
    MessageLog log(window, {WM_VSCROLL});
    Hold({}, 190, 20);
    EXPECT_EQ(log.Take(), "");
    // 63 pixels are the thumb's whole way, so this is the last position: 9999999 - 2500000 + 1.
    MoveTo({}, 190, 20 + 63);
    EXPECT_EQ(Position(), 7500000);
    MoveTo({}, 600, 20 + 63);
    EXPECT_EQ(Position(), 0) << "a pointer far away lets the thumb jump back";
    MoveTo({}, 195, 300);
    EXPECT_EQ(Position(), 0);
    // Some distance beyond the bar's end is still allowed, and the thumb stops at its end.
    MoveTo({}, 195, 200);
    LetGo();
    EXPECT_EQ(Position(), 7500000);
    EXPECT_EQ(log.Count("SB_THUMBPOSITION"), 1);
    EXPECT_EQ(log.Count("SB_ENDSCROLL"), 1);
}

TEST_F(ScrollBarsTest, AScrolledWindowMayGoInTheMidstOfIt)
{
    HWND victim = Make(WS_CHILD | WS_VISIBLE | WS_VSCROLL, host, {300, 0, 500, 116},
                       [](HWND w, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
                           if (message == WM_VSCROLL)
                               DestroyWindow(w);
                           return {};
                       });
    Hold({}, 490, 110);
    // Long enough for a repeat to fire, had the press left one running for the destroyed window.
    Advance(1000);
    LetGo();
    EXPECT_FALSE(IsWindow(victim));
    EXPECT_EQ(GetCapture(), nullptr);
}

// Global because the replacement has to be a plain function pointer, for which a lambda may
// capture nothing.
static int (*g_realGetPos)(HWND, int);

TEST_F(ScrollBarsTest, AReplacedFunctionAnswersEverybody)
{
    using GetPos = int(HWND, int);
    static const auto answer = [](HWND window, int bar) { return g_realGetPos(window, bar) + 1000; };
    GetPos* const replacement = answer;
    g_realGetPos = ReplaceFunction<GetPos>("GetScrollPos", replacement);
    ASSERT_NE(g_realGetPos, nullptr);
    EXPECT_EQ(Position(), 1000);
    // The null result is not stored, or the replacement would have no real function left to call.
    EXPECT_EQ(ReplaceFunction<GetPos>("GetScrollPos", replacement), nullptr);
    EXPECT_TRUE(RestoreFunction<GetPos>("GetScrollPos", replacement));
    EXPECT_EQ(Position(), 0);
}

TEST_F(ScrollBarsTest, ABarThatGoesWhileItIsPressedLeavesNoRepeatBehind)
{
    const HWND other = Make(WS_CHILD | WS_VISIBLE | WS_VSCROLL, host, {300, 0, 400, 100},
                            [](HWND w, UINT message, WPARAM, LPARAM) -> std::optional<LRESULT> {
                                // Holds only while the bar is painted pressed, so earlier painting
                                // leaves the window alive.
                                if (message == WM_CTLCOLORSCROLLBAR && GetCapture() == w)
                                    DestroyWindow(w);
                                return {};
                            });
    Hold({}, 392, 92);
    EXPECT_FALSE(IsWindow(other));
    LetGo();
    // A repeat left over from the first press would be due within the 200 + 390 ms and move the
    // position past 1.
    Advance(200);
    Hold({}, 190, 110);
    Advance(390);
    EXPECT_EQ(Position(), 1);
    LetGo();
}
