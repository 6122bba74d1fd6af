/*
 * Exercises two paging controls, a progress bar, a date field and a month calendar through clicks,
 * keys and pixel comparisons. The controls are children of the host, and a MessageLog on the host
 * records what they post to it. Pump lets pending painting finish before a picture is taken or a
 * place is clicked. Where a message box is expected, Answer has to come before the action, because
 * the box waits for its reply inside that action.
 */
#include "testing/Testing.h"

#include "RegisteredMessages.h"
#include "controls/TextProgressCtrl.h"
#include "controls/dates/XDateTimeCtrl.h"
#include "controls/dates/XMonthCalCtrl.h"
#include "controls/paging/PagingCtrl.h"
#include "controls/paging/XPagingCtrl.h"

namespace {
constexpr DWORD kShown = WS_CHILD | WS_VISIBLE | WS_TABSTOP;

TEST_F(DesktopTest, APagingBarShowsThePagesAroundTheCurrentOne)
{
    CPagingCtrl bar;
    bar.Create("", kShown, CRect(0, 0, 140, 20), &host, 3); // 20 pixels a number
    // Clicks the middle of a slot and returns the page that is current afterwards; a slot without
    // a number leaves the page as it was.
    const auto pageAt = [&](int slot) {
        Pump();
        Click(bar, slot * 20 + 10, 10);
        return bar.GetCurPageNo();
    };
    // clang-format off
    struct { int slots, total, current, slot, page; } cases[] = {
        {7, 20, 10, 0, 6}, {7, 20, 3, 6, 7}, {7, 20, 20, 4, 20}, {7, 20, 20, 5, 20}, {7, 5, 0, 4, 5},
        {9, 20, 10, 6, 12}, {0, 20, 9, 0, 9}, {7, 0, 0, 0, 0}, {7, INT_MAX, INT_MAX, 4, INT_MAX},
        {7, INT_MAX, INT_MAX, 6, INT_MAX}, {7, INT_MIN, 3, 1, 3}, {7, 5, INT_MIN, 1, 2},
    };
    // clang-format on
    for (const auto& c : cases) {
        // With 7 slots, 20 pages and page 10 current, the bar begins at 6. With page 20 it begins
        // at 16, so slot 4 is the last page and slot 5 is empty. The rows with INT_MAX and INT_MIN
        // would expose an overflow in this arithmetic.
        bar.SetMaxPagenumber(c.slots);
        bar.SetTotalPageNum(c.total);
        bar.SetCurPageNo(c.current);
        EXPECT_EQ(pageAt(c.slot), c.page) << c.slots << " " << c.total << " " << c.current;
    }
    bar.SetMaxPagenumber(7);
    bar.SetTotalPageNum(20);
    bar.SetCurPageNo(10);
    Pump();
    // Around page 10 the bar shows 6 to 12, so the first click on slot 6 gives 12; it then shows 8
    // to 14, and the second click gives 14.
    DoubleClick(bar, 6 * 20 + 10, 10);
    EXPECT_EQ(bar.GetCurPageNo(), 14) << "two quick clicks are two";
    bar.SetCurPageNo(0);
    bar.SetTotalPageNum(9);
    bar.MoveWindow(0, 0, 5, 20); // no room for any
    Pump();
    Click(bar, 3, 10);
    EXPECT_EQ(bar.GetCurPageNo(), 0);
}

class PagerTest : public DesktopTest
{
protected:
    PagerTest()
    {
        pager.Create(&host, CRect(0, 0, 700, 24), kShown, 3);
        // Taken before there are any pages, for comparison with the width once there are 100.
        needsBefore = pager.GetReqSize().cx;
        pager.SetTotalPageNum(100);
        Pump();
    }
    // Enters the pager afresh each time, so that Delete clears the old number before the new one
    // is typed; an empty string leaves the field empty for Return.
    void GoTo(const char* page)
    {
        host.SetFocus();
        pager.SetFocus(); // as the Tab key does
        Press(VK_DELETE);
        Type(page);
        Press(VK_RETURN);
    }
    CXPagingCtrl pager;
    int needsBefore = 0;
    MessageLog log {host, {XPAGE_ITEMCLICKED}};
};

TEST_F(PagerTest, GoesWhereThePersonSays)
{
    EXPECT_GT(needsBefore, 100);
    EXPECT_GT(pager.GetReqSize().cx, needsBefore);
    EXPECT_EQ(pager.GetCurrentPageNo(), 1);
    GoTo("50");
    EXPECT_EQ(pager.GetCurrentPageNo(), 50);
    EXPECT_EQ(log.Count("posted"), 1);
    pager.SetFocus();
    SendMessage(GetFocus(), WM_SETTEXT, 0, reinterpret_cast<LPARAM>(" 60")); // pasted
    Press(VK_RETURN);
    EXPECT_EQ(pager.GetCurrentPageNo(), 60);
    // Zero, nothing, one past the end and a number too large even for 64 bits: each brings a box,
    // and none changes the page or posts a message.
    for (const char* none : {"0", "", "101", "99999999999999999999"}) {
        Answer(IDOK);
        GoTo(none);
        EXPECT_EQ(pager.GetCurrentPageNo(), 60) << none;
    }
    EXPECT_EQ(Questions(), 4);
    EXPECT_EQ(log.Count("posted"), 2);
    Answer(IDOK);
    Click(pager, pager.GetReqSize().cx - 15, 12); // "go to" with what still stands in the field
    EXPECT_EQ(Questions(), 5);
}

TEST_F(PagerTest, AReleaseMeansWhatWasPressed)
{
    const int next = pager.GetReqSize().cx - 145; // before the last page, the field and "go to"
    Click(pager, next, 12);
    ASSERT_EQ(pager.GetCurrentPageNo(), 2);
    pager.SetCurrentPageNo(1);
    Pump();
    MoveTo({}, 750, 500);
    MoveTo(pager, next, 12);
    LetGo(); // the press was another window's, which has made room
    EXPECT_EQ(pager.GetCurrentPageNo(), 1);
    // Lets the double-click time run out, so the next press does not pair with the last one.
    Advance(1000);
    for (int page = 2; page < 6; ++page) {
        HoldAgain(pager, next, 12), LetGo();
        EXPECT_EQ(pager.GetCurrentPageNo(), page) << "though the first click has moved all items";
    }
}

TEST_F(PagerTest, KeepsThePageWithinTheTotal)
{
    EXPECT_TRUE(pager.SetCurrentPageNo(100));
    EXPECT_FALSE(pager.SetCurrentPageNo(101));
    EXPECT_FALSE(pager.SetCurrentPageNo(-1));
    // A total of 0 does not give up the current page: clicks meanwhile do nothing, and page 100 is
    // there again under a total of 200. A total of 7, by contrast, cuts it to 7.
    pager.SetTotalPageNum(0);
    for (int x = 100; x < pager.GetReqSize().cx - 80; x += 10)
        Click(pager, x, 12);
    pager.SetTotalPageNum(200);
    EXPECT_EQ(pager.GetCurrentPageNo(), 100) << "they were only loading";
    pager.SetTotalPageNum(7);
    EXPECT_EQ(pager.GetCurrentPageNo(), 7);
    const int width = pager.GetReqSize().cx;
    pager.SetTextFont(200, "Arial");
    EXPECT_GT(pager.GetReqSize().cx, width);
    pager.SetBkColor(RGB(200, 255, 200));
    Pump();
    EXPECT_EQ(Pixel(pager, 699, 1), RGB(200, 255, 200)) << "at once";
    pager.RestoreInitialState();
    EXPECT_EQ(pager.GetCurrentPageNo(), 0);
}

TEST_F(PagerTest, ItsWindowMayBeMadeAnew)
{
    // The same object gets a second window, and the field in it must work there as well.
    pager.DestroyWindow();
    pager.Create(&host, CRect(0, 0, 700, 24), kShown, 3);
    pager.SetTotalPageNum(100);
    GoTo("50");
    EXPECT_EQ(pager.GetCurrentPageNo(), 50);
}

TEST_F(DesktopTest, AProgressBarCountsInWholeNumbers)
{
    CTextProgressCtrl bar;
    EXPECT_EQ(bar.SetPos(5), -1);
    bar.Create(kShown, CRect(0, 0, 200, 20), &host, 3);
    EXPECT_EQ(bar.SetPos(29), 0);
    Pump();
    // 29 percent of 200 pixels is 58, so pixels 0 to 57 are filled. Worked out as 0.29 * 200 in
    // floating point and cut off, it would be 57.
    EXPECT_EQ(Pixel(bar, 57, 2), GetSysColor(COLOR_HIGHLIGHT));
    EXPECT_EQ(Pixel(bar, 58, 2), GetSysColor(COLOR_WINDOW));
    const auto percent = Picture(bar).pixels;
    bar.SetWindowText("29%");
    Pump();
    EXPECT_EQ(Picture(bar).pixels, percent);
    bar.SetWindowText("收盘");
    Pump();
    EXPECT_NE(Picture(bar).pixels, percent);
    // SetStep returns the step just given, whereas StepIt returns the position before its move.
    EXPECT_EQ(bar.SetStep(7), 7);
    EXPECT_EQ(bar.StepIt(), 29);
}

TEST_F(DesktopTest, ADatePickedInTheCalendarIsToldOnce)
{
    CXDateTimeCtrl field;
    field.Create(kShown, CRect(10, 10, 150, 32), &host, 3);
    Pump();
    MessageLog log(host, {DATEITEM_CHANGED});
    // Two different rows, so that the second pick is a change as well. Both lie below the field,
    // which is 22 pixels high, in its dropped calendar.
    for (const int y : {100, 120}) {
        Click(field, 130, 10);
        Click(field, 80, y); // some day
        EXPECT_EQ(log.Count("posted"), 1);
        EXPECT_EQ(field.SendMessage(DTM_GETMONTHCAL), 0);
        log.Take();
    }
    Press(VK_UP);
    EXPECT_EQ(log.Count("posted"), 1);
}

TEST_F(DesktopTest, AMonthCalendarTellsOfOtherDaysAndShowsBoldOnes)
{
    CXMonthCalCtrl calendar;
    calendar.Create(kShown | MCS_DAYSTATE | MCS_NOTODAY, CRect(10, 10, 250, 200), &host, 3);
    Pump();
    MessageLog log(host, {MONTHCAL_SELCHANGED});
    calendar.SelToday();
    Pump();
    EXPECT_EQ(log.Take(), "");
    const auto plain = Picture(calendar).pixels;
    // These months and days do not exist; they must be ignored rather than make some neighbouring
    // day bold.
    for (const auto& [month, day] : {std::pair(0, 5), {13, 5}, {1, 32}, {1, -1}, {1, 0}})
        calendar.AddBoldDay(2024, month, day, TRUE);
    Pump();
    EXPECT_EQ(Picture(calendar).pixels, plain);
    calendar.AddBoldDay(2024, 1, 15, TRUE);
    Pump();
    EXPECT_NE(Picture(calendar).pixels, plain);
    calendar.Flush();
    Pump();
    EXPECT_EQ(Picture(calendar).pixels, plain);
    calendar.MoveWindow(10, 10, 500, 200); // two months
    Pump();
    const auto wide = Picture(calendar).pixels;
    // Makes an arrow scroll by one month although two are shown.
    calendar.SendMessage(MCM_SETMONTHDELTA, 1);
    Click(calendar, 12, 12);
    EXPECT_NE(Picture(calendar).pixels, wide);
    // Besides clearing bold days, Flush brings back the months shown before the scroll.
    calendar.Flush();
    host.SetFocus();
    Pump();
    EXPECT_TRUE(Picture(calendar).pixels == wide);
    calendar.MoveWindow(10, 10, 240, 190);
    Pump();
    Click(calendar, 100, 100);
    // Selects the day that is already selected, so there is one message in all; the scrolling
    // above has posted none.
    Click(calendar, 100, 100);
    EXPECT_EQ(log.Count("posted"), 1);
}
}
