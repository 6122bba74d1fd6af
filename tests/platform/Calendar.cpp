/*
 * Works the month calendar, the date picker and the up-down control by mouse and keys, and checks
 * the date or number they hold and the notifications they send. Their parent, Owner, turns the
 * notification codes into words that Told() hands out and clears, so an expectation covers only
 * what came since the last one. Through onNotice a test can answer a notification or destroy the
 * control in the middle of it. Places in a calendar are found with its own HitTest. The expected
 * dates rest on a clock that stands at 2 January 2024.
 */
#include "testing/Testing.h"

#include "afxdtctl.h"

#include <map>

namespace {

class CalendarTest : public DesktopTest
{
protected:
    class Owner : public CWnd
    {
    public:
        std::string told;
        std::function<void(NMHDR*)> onNotice;

    protected:
        // The word is logged before the hook runs, since the hook may destroy the sender. Codes
        // without a name are not logged but still reach the hook.
        BOOL OnNotify(WPARAM, LPARAM lParam, LRESULT*) override
        {
            static const std::map<UINT, const char*> names = {
                {MCN_SELCHANGE, "SELCHANGE"},   {MCN_SELECT, "SELECT"},     {MCN_GETDAYSTATE, "GETDAYSTATE"},
                {DTN_DATETIMECHANGE, "CHANGE"}, {DTN_DROPDOWN, "DROPDOWN"}, {DTN_CLOSEUP, "CLOSEUP"},
                {UDN_DELTAPOS, "DELTAPOS"}};
            auto* const header = reinterpret_cast<NMHDR*>(lParam);
            if (const auto name = names.find(header->code); name != names.end())
                told += (told.empty() ? "" : " ") + std::string(name->second);
            if (onNotice)
                onNotice(header);
            return FALSE;
        }
    };
    Owner owner;

    CalendarTest()
    {
        owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN, CRect(0, 0, 800, 600), &host, 1);
    }
    // The controls are members of the derived fixtures and so are destructed before this runs.
    ~CalendarTest() override { owner.DestroyWindow(); }
    std::string Told() { return std::exchange(owner.told, {}); }

    // The two controls name their getter differently. The constexpr branch keeps the call that a
    // type does not have from being compiled.
    template <class Control> static std::string DateOf(const Control& control)
    {
        COleDateTime date;
        if constexpr (std::is_same_v<Control, CDateTimeCtrl>)
            control.GetTime(date);
        else
            control.GetCurSel(date);
        return static_cast<LPCSTR>(date.Format("%Y-%m-%d"));
    }

    // Where a day stands that the calendar shows.
    static CPoint PlaceOf(CMonthCalCtrl& calendar, UINT kind, int day = 0)
    {
        CRect client;
        calendar.GetClientRect(&client);
        for (int y = 0; y < client.bottom; y += 3)
            for (int x = 0; x < client.right; x += 3) {
                MCHITTESTINFO hit {sizeof hit, {x, y}};
                if (calendar.HitTest(&hit) == kind && (!day || hit.st.wDay == day))
                    return {x + 2, y + 2};
            }
        ADD_FAILURE() << "not shown: " << std::hex << kind << " day " << std::dec << day;
        return {};
    }
    static void ClickOn(CMonthCalCtrl& calendar, UINT kind, int day = 0)
    {
        const CPoint at = PlaceOf(calendar, kind, day);
        Click(calendar, at.x, at.y);
    }
};

class MonthTest : public CalendarTest
{
protected:
    CMonthCalCtrl calendar;
    void Open(DWORD style = 0)
    {
        ASSERT_TRUE(calendar.Create(style | WS_CHILD | WS_VISIBLE, CPoint(10, 10), &owner, 5));
        Pump();
        Told();
    }
};

TEST_F(MonthTest, ADayIsPickedWhereItStands)
{
    Open();
    EXPECT_EQ(DateOf(calendar), "2024-01-02");
    ClickOn(calendar, MCHT_CALENDARDATE, 19);
    EXPECT_EQ(DateOf(calendar), "2024-01-19");
    EXPECT_EQ(Told(), "SELCHANGE SELECT");
    ClickOn(calendar, MCHT_CALENDARDATE, 19);
    EXPECT_EQ(Told(), "SELECT") << "nothing changed";

    // A greyed day keeps its place until the button is let go; then its month is shown.
    const CPoint next = PlaceOf(calendar, MCHT_CALENDARDATENEXT, 3);
    // The 3rd of February is shown greyed below January. Were the month changed on the press, the
    // day under the pointer would be another one by the time the button is let go.
    Hold(calendar, next.x, next.y);
    EXPECT_EQ(PlaceOf(calendar, MCHT_CALENDARDATENEXT, 3), next);
    LetGo();
    EXPECT_EQ(DateOf(calendar), "2024-02-03");
    // Called for its check alone: a 29th of the month itself must be visible, with February 2024
    // now on show.
    PlaceOf(calendar, MCHT_CALENDARDATE, 29);
    ClickOn(calendar, MCHT_TODAYLINK);
    EXPECT_EQ(DateOf(calendar), "2024-01-02");

    Told();
    // The third number is the day of the week, which does not count here: this is 7 May 2023. A
    // date set by the program sends no notification, and month 13 is refused.
    SYSTEMTIME date {2023, 5, 0, 7};
    EXPECT_TRUE(calendar.SetCurSel(&date));
    EXPECT_EQ(Told(), "") << "the program knows what it does";
    date.wMonth = 13;
    EXPECT_FALSE(calendar.SetCurSel(&date));
}

TEST_F(MonthTest, TheArrowsScrollAndTheKeysChoose)
{
    Open();
    ClickOn(calendar, MCHT_TITLEBTNNEXT);
    EXPECT_EQ(Told(), "") << "looking at another month chooses nothing";
    SYSTEMTIME first, last;
    EXPECT_EQ(calendar.GetMonthRange(&first, &last, GMR_VISIBLE), 1);
    EXPECT_EQ(first.wMonth, 2);
    EXPECT_EQ(last.wDay, 29);

    const CPoint back = PlaceOf(calendar, MCHT_TITLEBTNPREV);
    // The press goes from February to January at once, the first repeat after 500 ms to December
    // and the next 150 ms later to November. The 20 extra make sure that the last one has come.
    Hold(calendar, back.x, back.y);
    Advance(500 + 150 + 20);
    LetGo();
    calendar.GetMonthRange(&first, &last, GMR_VISIBLE);
    EXPECT_EQ(first.wMonth, 11) << "held, it goes on";

    // Scrolling has left the selection on 2 January, from where each key goes on from the date
    // before. A month after 31 January there is only the 29th, and the way back keeps that 29 and
    // does not return to 31.
    const struct
    {
        int key;
        const char* date;
    } keys[] = {{VK_RIGHT, "2024-01-03"}, {VK_DOWN, "2024-01-10"}, {VK_END, "2024-01-31"},  {VK_NEXT, "2024-02-29"},
                {VK_PRIOR, "2024-01-29"}, {VK_HOME, "2024-01-01"}, {VK_LEFT, "2023-12-31"}, {VK_UP, "2023-12-24"}};
    calendar.SetFocus();
    for (const auto& step : keys) {
        Press(step.key);
        EXPECT_EQ(DateOf(calendar), step.date);
        EXPECT_EQ(Told(), "SELCHANGE");
    }
}

TEST_F(MonthTest, StaysWithinItsRange)
{
    Open();
    const COleDateTime from(2024, 1, 10, 0, 0, 0), to(2024, 2, 20, 0, 0, 0);
    // The selected 2 January lies before the range, so the selection moves to its first day.
    ASSERT_TRUE(calendar.SetRange(&from, &to));
    EXPECT_EQ(DateOf(calendar), "2024-01-10");
    // December lies outside the range, so the arrow leaves January in view.
    ClickOn(calendar, MCHT_TITLEBTNPREV);
    SYSTEMTIME first;
    calendar.GetMonthRange(&first, nullptr, GMR_VISIBLE);
    EXPECT_EQ(first.wMonth, 1);
    calendar.SetFocus();
    Press(VK_LEFT);
    EXPECT_EQ(DateOf(calendar), "2024-01-10");
    EXPECT_FALSE(calendar.SetCurSel(COleDateTime(2024, 2, 21, 0, 0, 0)));

    COleDateTime minimum, maximum;
    EXPECT_EQ(calendar.GetRange(&minimum, &maximum), DWORD(GDTR_MIN | GDTR_MAX));
    EXPECT_EQ(maximum, to);
    // Two null pointers remove both limits. The cast is needed to choose among the overloads.
    calendar.SetRange(static_cast<SYSTEMTIME*>(nullptr), nullptr);
    EXPECT_EQ(calendar.GetRange(&minimum, &maximum), 0u);
    EXPECT_EQ(minimum.GetStatus(), COleDateTime::null);
}

TEST_F(MonthTest, ShowsAsManyMonthsAsFitAndAsksForTheirBoldDays)
{
    int asked = 0;
    // The calendar passes an array with one entry for each month it asks about. Zeros mean no bold
    // days.
    owner.onNotice = [&](NMHDR* header) {
        if (header->code == MCN_GETDAYSTATE) {
            auto& question = *reinterpret_cast<NMDAYSTATE*>(header);
            asked = question.cDayState;
            for (int i = 0; i < question.cDayState; ++i)
                question.prgDayState[i] = 0;
        }
    };
    Open(MCS_DAYSTATE);
    EXPECT_EQ(asked, 3) << "the days of the months before and after are seen, too";
    CRect one;
    calendar.GetMinReqRect(&one);
    // Room for three months across and two down shows January to June. With the month before and
    // the one after, eight are asked for, December to July.
    calendar.SetWindowPos(nullptr, 0, 0, 3 * one.right + 12, 2 * one.bottom - 12, SWP_NOMOVE | SWP_NOZORDER);
    EXPECT_EQ(asked, 8);
    SYSTEMTIME first, last;
    EXPECT_EQ(calendar.GetMonthRange(&first, &last, GMR_VISIBLE), 6);
    EXPECT_EQ(last.wMonth, 6);
    EXPECT_EQ(calendar.GetMonthRange(&first, &last, GMR_DAYSTATE), 8);
    EXPECT_EQ(first.wMonth, 12);
    EXPECT_EQ(last.wMonth, 7);

    const CPoint day = PlaceOf(calendar, MCHT_CALENDARDATE, 17);
    // Counts the black pixels around the day, as bold digits have more of them.
    const auto ink = [&] { return Count(calendar, CRect(day.x - 4, day.y - 4, day.x + 16, day.y + 10), RGB(0, 0, 0)); };
    Pump();
    const int plain = ink();
    // Entry 0 is December and entry 1 January. Bit 0 is the first day, so bit 16 makes the 17th
    // bold. The number of entries must be the 8 the calendar asks for; 7 are refused.
    MONTHDAYSTATE states[8] = {0, 1u << 16};
    EXPECT_FALSE(calendar.SetDayState(7, states));
    EXPECT_TRUE(calendar.SetDayState(8, states));
    Pump();
    EXPECT_GT(ink(), plain);
}

TEST_F(MonthTest, HasTheColoursItWasGiven)
{
    Open(MCS_NOTODAY);
    // SetColor returns the colour that was there before, and CLR_INVALID for a part that does not
    // exist.
    EXPECT_EQ(calendar.SetColor(MCSC_TITLEBK, RGB(9, 99, 9)), RGB(10, 36, 106));
    EXPECT_EQ(calendar.GetColor(MCSC_TITLEBK), RGB(9, 99, 9));
    EXPECT_EQ(calendar.SetColor(6, 0), CLR_INVALID);
    Pump();
    const CPoint title = PlaceOf(calendar, MCHT_TITLEBK);
    EXPECT_EQ(Pixel(calendar, title.x, title.y), RGB(9, 99, 9));
    CRect least;
    calendar.GetMinReqRect(&least);
    // Taking the style away from the living control brings back the line with today's date, so the
    // least height grows.
    calendar.ModifyStyle(MCS_NOTODAY, 0);
    CRect withToday;
    calendar.GetMinReqRect(&withToday);
    EXPECT_GT(withToday.bottom, least.bottom);
}

TEST_F(MonthTest, MayBeEndedByWhoeverItTells)
{
    Open();
    owner.onNotice = [&](NMHDR* header) {
        // The selection is told first. With the window gone the calendar must stop there, and the
        // SELECT that would follow does not come.
        if (header->code == MCN_SELCHANGE)
            calendar.DestroyWindow();
    };
    ClickOn(calendar, MCHT_CALENDARDATE, 19);
    EXPECT_EQ(calendar.m_hWnd, nullptr);
    EXPECT_EQ(Told(), "SELCHANGE");
}

class PickerTest : public CalendarTest
{
protected:
    CDateTimeCtrl picker;
    // The fixed date and time make the texts predictable, and the focus sends the typed keys to
    // the picker, with its first field marked.
    void Open(DWORD style = 0)
    {
        ASSERT_TRUE(picker.Create(style | WS_CHILD | WS_VISIBLE, CRect(10, 10, 150, 32), &owner, 5));
        picker.SetTime(COleDateTime(2024, 1, 31, 9, 5, 30));
        picker.SetFocus();
        Pump();
        Told();
    }
    std::string Text() const
    {
        CString text;
        picker.GetWindowText(text);
        return static_cast<LPCSTR>(text);
    }
    // The button that opens the calendar is at the right edge. The result is null when no calendar
    // opens, and it serves only while the calendar is open.
    CMonthCalCtrl* Drop()
    {
        CRect client;
        picker.GetClientRect(&client);
        Click(picker, client.right - 5, 5);
        return picker.GetMonthCalCtrl();
    }
};

TEST_F(PickerTest, IsTypedFieldByField)
{
    Open();
    EXPECT_EQ(Text(), "2024-1-31");
    EXPECT_GT(Count(picker, CRect(0, 0, 40, 20), GetSysColor(COLOR_HIGHLIGHT)), 0);
    Type("2023");
    EXPECT_EQ(Told(), "CHANGE") << "one for the whole number";
    Press(VK_RIGHT);
    Type("1");
    EXPECT_EQ(Told(), "") << "it may become 10, 11 or 12";
    // The second digit completes the month. The day was 31 and is cut to the 30 that November has.
    Type("1");
    EXPECT_EQ(Told(), "CHANGE");
    EXPECT_EQ(Text(), "2023-11-30") << "November has no 31st";
    Press(VK_RIGHT);
    // From 30, the last day of November, the day goes round to 1 and leaves the month alone.
    Press(VK_UP);
    EXPECT_EQ(Text(), "2023-11-1") << "only its own field begins anew";
    Type("7");
    EXPECT_EQ(Text(), "2023-11-7");
    Press(VK_LEFT);
    // The 1 waits for a second digit, and the 3 makes an impossible 13, so both are dropped
    // without a notification. The two that are told come from the arrow key and from the 7, which
    // no second digit could follow.
    Type("13");
    EXPECT_EQ(Text(), "2023-11-7") << "there is no such month";
    EXPECT_EQ(Told(), "CHANGE CHANGE");
    // The waiting 1 is not told yet, but reading the date already counts it as January. Backspace
    // takes it away and November is back.
    Type("1");
    EXPECT_EQ(DateOf(picker), "2023-01-07") << "whoever asks gets what is seen";
    Press(VK_BACK);
    EXPECT_EQ(DateOf(picker), "2023-11-07") << "taken back";
    Type("1");
    owner.SetFocus();
    EXPECT_EQ(Text(), "2023-1-7") << "leaving it ends the number";
    // One notification for everything since the last count: neither asking for the date nor taking
    // the digit back adds another.
    EXPECT_EQ(Told(), "CHANGE");
}

TEST_F(PickerTest, APickInTheCalendarIsToldTwiceWhileItIsOpen)
{
    Open();
    std::string open;
    owner.onNotice = [&](NMHDR* header) {
        // Notes at each change whether the calendar is still open, as an owner may look at it from
        // inside the handler.
        if (header->code == DTN_DATETIMECHANGE)
            open += picker.GetMonthCalCtrl() ? "open " : "closed ";
    };
    EXPECT_EQ(picker.GetMonthCalCtrl(), nullptr);
    CMonthCalCtrl* calendar = Drop();
    ASSERT_NE(calendar, nullptr);
    EXPECT_EQ(DateOf(*calendar), "2024-01-31");
    ClickOn(*calendar, MCHT_CALENDARDATE, 12);
    EXPECT_EQ(Told(), "DROPDOWN CHANGE CHANGE CLOSEUP");
    EXPECT_EQ(open, "open open ");
    EXPECT_EQ(picker.GetMonthCalCtrl(), nullptr);
    EXPECT_EQ(DateOf(picker), "2024-01-12");
    SYSTEMTIME time;
    picker.GetTime(&time);
    // A calendar knows only dates, so the picker has to keep its own time when it takes one over.
    EXPECT_EQ(time.wHour, 9) << "the time of day stays";

    Drop(); // with the keys alone
    Press(VK_RIGHT);
    Press(VK_RETURN);
    EXPECT_EQ(Told(), "DROPDOWN CHANGE CHANGE CLOSEUP");
    EXPECT_EQ(DateOf(picker), "2024-01-13");

    // F4 opens the calendar and also closes it, and closing it this way accepts the day.
    Press(VK_F4);
    Press(VK_RIGHT);
    Press(VK_F4);
    EXPECT_EQ(Told(), "DROPDOWN CHANGE CHANGE CLOSEUP");
    EXPECT_EQ(DateOf(picker), "2024-01-14");

    // Escape and a click elsewhere close the calendar without taking the day. No change is told
    // for the arrow key either, so days walked over by key are not announced until they are
    // accepted.
    Drop();
    Press(VK_RIGHT);
    Press(VK_ESCAPE);
    Drop();
    Click(owner, 500, 500);
    EXPECT_EQ(Told(), "DROPDOWN CLOSEUP DROPDOWN CLOSEUP");
    EXPECT_EQ(DateOf(picker), "2024-01-14");
}

TEST_F(PickerTest, TimesHaveArrows)
{
    Open(DTS_TIMEFORMAT);
    EXPECT_EQ(Text(), "9:05:30");
    // In the time format the picker has an up-down control as its child in place of the calendar
    // button. Its lower half counts the marked field down, its upper half up.
    const CWnd* const arrows = picker.GetWindow(GW_CHILD);
    ASSERT_NE(arrows, nullptr);
    CRect client;
    arrows->GetClientRect(&client);
    Click(arrows, 3, client.bottom - 2);
    EXPECT_EQ(Text(), "8:05:30");
    EXPECT_EQ(Told(), "CHANGE");
    Press(VK_RIGHT);
    Click(arrows, 3, 2);
    EXPECT_EQ(Text(), "8:06:30");
    Press(VK_F4);
    EXPECT_EQ(picker.GetMonthCalCtrl(), nullptr);
    // Text in quotes is shown as it stands, and MM pads the month to two digits.
    picker.SetFormat("yyyy'年'MM'月'");
    EXPECT_EQ(Text(), "2024年01月");
}

TEST_F(PickerTest, TheLastOfEachFieldCanBeTyped)
{
    Open();
    picker.SetFormat("MM-dd HH:mm:ss");
    // The month comes first, and December has the 31st that is typed next.
    for (const char* last : {"12", "31", "23", "59", "59"}) {
        Type(last);
        Press(VK_RIGHT);
    }
    EXPECT_EQ(Text(), "12-31 23:59:59");
}

TEST_F(PickerTest, RefusesWhatIsOutOfRange)
{
    Open();
    const COleDateTime from(2024, 1, 10, 0, 0, 0), to(2024, 2, 20, 0, 0, 0);
    ASSERT_TRUE(picker.SetRange(&from, &to));
    EXPECT_FALSE(picker.SetTime(COleDateTime(2024, 3, 1, 0, 0, 0)));
    // No date at all is refused too, as the picker was not created with a style that allows it.
    EXPECT_FALSE(picker.SetTime(static_cast<const CTime*>(nullptr)));
    // 31 January 2025 lies beyond the range, so the year falls back to 2024 and no change is told.
    Type("2025");
    EXPECT_EQ(Text(), "2024-1-31");
    EXPECT_EQ(Told(), "");
    COleDateTime minimum, maximum;
    EXPECT_EQ(picker.GetRange(&minimum, &maximum), DWORD(GDTR_MIN | GDTR_MAX));
    EXPECT_EQ(minimum, from);
}

// Whatever day stands there before, and however its parts lie to the range.
TEST_F(PickerTest, EachDayOfTheRangeCanBeTyped)
{
    Open();
    // The range crosses a year, so a date typed field by field may pass through days outside it.
    // From 2023-11-15, the 2024 of "2024-1-1" would first give 2024-11-15, well after the end.
    // Such a year must be kept until the other fields have followed.
    const COleDateTime from(2023, 11, 15, 12, 0, 0), to(2024, 3, 10, 0, 0, 0);
    ASSERT_TRUE(picker.SetRange(&from, &to));
    for (const char* day : {"2023-11-16", "2023-12-31", "2024-1-1", "2024-2-29", "2024-3-5", "2024-3-10"}) {
        for (const COleDateTime& before :
             {from, to, COleDateTime(2024, 2, 28, 9, 0, 0), COleDateTime(2023, 12, 31, 9, 0, 0)}) {
            ASSERT_TRUE(picker.SetTime(before));
            picker.SetFormat(nullptr); // from its first field
            Type(day);
            // Ends the last number, which may still wait for a second digit, as the 1 of
            // "2024-1-1" does.
            Press(VK_RETURN);
            EXPECT_EQ(Text(), day) << "from " << before.Format("%Y-%m-%d");
        }
    }
    picker.SetTime(COleDateTime(2024, 2, 28, 9, 0, 0));
    Press(VK_LEFT);
    // A month after 28 February would be 28 March, past the end, so the step stops at the last
    // day, 10 March. A typed 4 for April has no day in the range and is refused.
    Press(VK_UP);
    EXPECT_EQ(Text(), "2024-3-10") << "and stepped to";
    Type("4");
    EXPECT_EQ(Text(), "2024-3-10");
}

TEST_F(PickerTest, TakesADateAsPeopleWriteIt)
{
    for (const DWORD style : {DTS_SHORTDATEFORMAT, DTS_LONGDATEFORMAT}) {
        Open(style);
        // Whatever stands between the numbers ends a field, be it a stroke, a Chinese character or
        // a full stop, and full-width digits count as digits.
        for (const char* written : {"2023-4-5", "2023/04/05", "2023年4月5日", "２０２３．４．５", "2023。4。5"}) {
            picker.SetTime(COleDateTime(2024, 1, 31, 9, 5, 30));
            picker.SetFormat(nullptr);
            Type(written);
            Press(VK_RETURN);
            EXPECT_EQ(DateOf(picker), "2023-04-05") << written;
        }
        // Both formats use the one picker member, so its window must go before Open can create the
        // next.
        picker.DestroyWindow();
    }
}

TEST_F(PickerTest, MayBeEndedByWhoeverItTells)
{
    Open();
    owner.onNotice = [&](NMHDR* header) {
        if (header->code == DTN_DATETIMECHANGE)
            picker.DestroyWindow();
    };
    CMonthCalCtrl* const calendar = Drop();
    ASSERT_NE(calendar, nullptr);
    ClickOn(*calendar, MCHT_CALENDARDATE, 12);
    EXPECT_EQ(picker.m_hWnd, nullptr);
    // The second change is not told, since the first one ended the picker, but its open calendar
    // still reports that it closes.
    EXPECT_EQ(Told(), "DROPDOWN CHANGE CLOSEUP");
}

TEST_F(CalendarTest, TheUpDownControlCountsAndAsks)
{
    CSpinButtonCtrl spin;
    CEdit buddy;
    buddy.Create(WS_CHILD | WS_VISIBLE | ES_NUMBER, CRect(10, 10, 80, 30), &owner, 6);
    spin.Create(WS_CHILD | WS_VISIBLE | UDS_ALIGNRIGHT | UDS_SETBUDDYINT | UDS_ARROWKEYS, CRect(0, 0, 0, 0), &owner, 5);
    spin.SetBuddy(&buddy);
    // The upper end does not fit into 16 bits, hence the 32-bit messages for range and position.
    spin.SetRange32(0, 100000);
    spin.SendMessage(UDM_SETPOS32, 0, 70000);
    Pump();
    const auto text = [&] {
        CString shown;
        buddy.GetWindowText(shown);
        return std::string(shown);
    };
    EXPECT_EQ(text(), "70,000");

    MessageLog scrolling(owner, {WM_VSCROLL, WM_NOTIFY});
    Click(spin, 3, 2);
    // The owner is asked first, by a notification from control 5, and then told of the new
    // position. WM_VSCROLL has only 16 bits for it: 70001 - 65536 = 4465. The text beside it shows
    // the full number.
    EXPECT_EQ(scrolling.Take(),
              "sent WM_NOTIFY 5 code -722\nsent WM_VSCROLL SB_THUMBPOSITION 4465\nsent WM_VSCROLL SB_ENDSCROLL");
    EXPECT_EQ(text(), "70,001");
    Type("5");
    EXPECT_EQ(text(), "5") << "what is typed replaces the number";
    // The text is changed behind the control's back. The arrow key must start from the 12 it reads
    // there and not from the number it last set.
    buddy.SetWindowText("12");
    Press(VK_DOWN);
    EXPECT_EQ(spin.SendMessage(UDM_GETPOS32), 11) << "what was typed counts";

    spin.SendMessage(UDM_SETPOS32, 0, 0);
    Hold(spin, 3, 2);
    // After the step on the press and a wait of 500 ms a step follows every 50 ms, so ten of these
    // intervals must bring the number to 10 at least.
    Advance(500 + 10 * 50 + 20);
    LetGo();
    EXPECT_GE(spin.SendMessage(UDM_GETPOS32), 10) << "held, it goes on";
}
}
