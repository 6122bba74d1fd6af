/*
 * Keeps the chosen day, the first shown month and the allowed range of a calendar window, and
 * changes them by messages, keys and the mouse. What the person does goes through Select, which
 * holds the day within the limits and tells the parent, and Pick adds the notice of a final
 * choice; a program's MCM_SETCURSEL goes through SetSelection and sends no notice of a selection.
 * The shown months move through ShowFrom, which also asks anew for the bold days. The parent may
 * destroy the window during a notice, so Lives() is asked before work goes on after one.
 */
#include "controls/MonthCalendar.h"

#include <algorithm>

namespace controls {

using namespace std::chrono;

namespace {
constexpr int kFirstDelay = 500, kInterval = 150; // while a button is held

// Counted from a to b, so it is negative when b is earlier: from March to January is -2.
int MonthsFrom(Month a, Month b) { return static_cast<int>((b - a).count()); }

SYSTEMTIME* Times(LPARAM lParam) { return reinterpret_cast<SYSTEMTIME*>(lParam); }
}

// The colours stand in the order of the MCSC_ indexes, by which MCM_SETCOLOR and MCM_GETCOLOR
// reach them.
MonthCalendar::MonthCalendar(HWND window)
    : StandardControl(window, static_cast<HFONT>(GetStockObject(DEFAULT_GUI_FONT))), m_first(MonthOf(Today())),
      m_selected(Today()), m_colours {GetSysColor(COLOR_WINDOW),        GetSysColor(COLOR_WINDOWTEXT),
                                      GetSysColor(COLOR_ACTIVECAPTION), GetSysColor(COLOR_CAPTIONTEXT),
                                      GetSysColor(COLOR_WINDOW),        GetSysColor(COLOR_GRAYTEXT)}
{
    MeasureFont();
}

MonthCalendar::~MonthCalendar() { DeleteObject(m_bold); }

LRESULT MonthCalendar::Handle(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_SIZE:
        // Another size may have room for another number of months, which moves the latest possible
        // first month and changes how many day states are needed.
        ShowFrom(m_first);
        if (Lives())
            Repaint();
        return 0;
    case WM_GETDLGCODE: return DLGC_WANTARROWS | DLGC_WANTCHARS;
    case WM_SETFONT:
        StandardControl::Handle(message, wParam, lParam);
        // Measured before ShowFrom, because the size of the rows and columns decides how many
        // months fit.
        MeasureFont();
        ShowFrom(m_first);
        if (Lives())
            Repaint();
        return 0;
    case WM_STYLECHANGED:
    case WM_SETFOCUS:
    case WM_KILLFOCUS: Repaint(); return 0;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: Press(PointOf(lParam)); return 0;
    case WM_KEYDOWN: return Key(static_cast<int>(wParam)) ? 0 : StandardControl::Handle(message, wParam, lParam);
    default:
        return message >= MCM_GETCURSEL && message <= MCM_SETMONTHDELTA
                   ? HandleCalendarMessage(message, wParam, lParam)
                   : StandardControl::Handle(message, wParam, lParam);
    }
}

LRESULT MonthCalendar::HandleCalendarMessage(UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case MCM_GETCURSEL: *Times(lParam) = TimeOf(m_selected); return TRUE;
    case MCM_SETCURSEL: return lParam && SetSelection(*Times(lParam));
    case MCM_GETMONTHRANGE: return MonthRange(static_cast<DWORD>(wParam), Times(lParam));
    case MCM_SETDAYSTATE: {
        const auto states = reinterpret_cast<MONTHDAYSTATE*>(lParam);
        // The array must cover the shown months and one on either side: four entries for two
        // months. It is copied, so the caller may free it afterwards.
        if (!states || static_cast<int>(wParam) != MonthRange(GMR_DAYSTATE, nullptr))
            return FALSE;
        m_dayStates.assign(states, states + wParam);
        Repaint();
        return TRUE;
    }
    case MCM_GETMINREQRECT: {
        const SIZE size = MinimumSize();
        *reinterpret_cast<RECT*>(lParam) = {0, 0, size.cx, size.cy};
        return TRUE;
    }
    case MCM_SETCOLOR:
        if (wParam >= std::size(m_colours))
            return -1;
        Repaint();
        return static_cast<LRESULT>(std::exchange(m_colours[wParam], static_cast<COLORREF>(lParam)));
    case MCM_GETCOLOR: return wParam < std::size(m_colours) ? static_cast<LRESULT>(m_colours[wParam]) : -1;
    case MCM_SETTODAY:
        // Without a valid date the calendar goes back to the clock's day.
        m_today.reset();
        if (lParam && IsDate(*Times(lParam)))
            m_today = DayOf(*Times(lParam));
        Repaint();
        return 0;
    case MCM_GETTODAY: *Times(lParam) = TimeOf(TodayShown()); return TRUE;
    case MCM_HITTEST: {
        auto& hit = *reinterpret_cast<MCHITTESTINFO*>(lParam);
        if (hit.cbSize < sizeof hit)
            return -1;
        HitTest(hit);
        return hit.uHit;
    }
    case MCM_SETFIRSTDAYOFWEEK: { // 0 is Monday; -1 and others: as people here count
        const LRESULT previous = HandleCalendarMessage(MCM_GETFIRSTDAYOFWEEK, 0, 0);
        m_firstWeekday.reset();
        // The message counts from Monday as 0, weekday from Sunday as 0. So 6, Sunday, becomes (6
        // + 1) % 7 = 0, and MCM_GETFIRSTDAYOFWEEK turns it back with (0 + 6) % 7 = 6.
        if (lParam >= 0 && lParam <= 6)
            m_firstWeekday = weekday(static_cast<unsigned>(lParam + 1) % 7);
        AskDayStates();
        if (Lives())
            Repaint();
        return previous;
    }
    case MCM_GETFIRSTDAYOFWEEK:
        // The high word tells whether the day was set by a program or is the one usual here.
        return MAKELONG((m_firstWeekday.value_or(FirstDayOfWeek()).c_encoding() + 6) % 7, m_firstWeekday.has_value());
    case MCM_SETRANGE: return SetRange(static_cast<UINT>(wParam), Times(lParam));
    case MCM_GETRANGE:
        Times(lParam)[0] = m_limits & GDTR_MIN ? TimeOf(m_minimum) : SYSTEMTIME {};
        Times(lParam)[1] = m_limits & GDTR_MAX ? TimeOf(m_maximum) : SYSTEMTIME {};
        return m_limits;
    case MCM_GETMONTHDELTA: return m_monthDelta ? m_monthDelta : Months();
    case MCM_SETMONTHDELTA: return std::exchange(m_monthDelta, static_cast<int>(wParam));
    default: return 0;
    }
}

// --- what it shows ---

Day MonthCalendar::FirstCell(int place) const
{
    const Day first = FirstOf(MonthAt(place));
    const auto before = weekday(first) - m_firstWeekday.value_or(FirstDayOfWeek());
    // With weeks from Monday, a month that begins on a Wednesday starts its cells 2 days earlier.
    // One that begins on a Monday starts 7 days earlier, with a full row of the month before.
    return first - (before == days(0) ? days(7) : before);
}

bool MonthCalendar::IsBold(Day day) const
{
    // The first entry belongs to the month before m_first, hence the 1. Bit 0 is the first day, so
    // the 15th is bit 14. Months outside the states are not bold.
    const int month = MonthsFrom(m_first, MonthOf(day)) + 1;
    const unsigned date = static_cast<unsigned>(year_month_day(day).day());
    return month >= 0 && month < static_cast<int>(m_dayStates.size()) && (m_dayStates[month] >> (date - 1) & 1);
}

void MonthCalendar::ShowFrom(Month first)
{
    const Month last = MonthOf(m_maximum) - months(Months() - 1);
    // With three months shown and December as the last allowed, the first is October at the
    // latest. The minimum is applied last and wins when the range has fewer months than are shown.
    m_first = std::max(std::min(first, last), MonthOf(m_minimum));
    AskDayStates();
}

void MonthCalendar::Reveal(Day day)
{
    // Moves no further than needed: an earlier month becomes the first one shown, a later one the
    // last. With January to March shown, a day in May leads to March to May.
    const Month month = MonthOf(day);
    if (month < m_first)
        ShowFrom(month);
    else if (month > LastMonth())
        ShowFrom(month - months(Months() - 1));
}

void MonthCalendar::Scroll(int direction)
{
    ShowFrom(m_first + months(direction * (m_monthDelta ? m_monthDelta : Months())));
    if (Lives())
        Repaint();
}

void MonthCalendar::AskDayStates()
{
    // One month more on either side, as the cells also show days of the neighbouring months. They
    // begin as zeros, so a parent that does not answer gets no bold days.
    std::vector<MONTHDAYSTATE> states(Months() + 2);
    // Cleared before asking, so that old marks never stand under other months, and so that states
    // set during the notice can be recognised below.
    m_dayStates.clear();
    if (!Has(MCS_DAYSTATE))
        return;
    NMDAYSTATE question {};
    question.stStart = TimeOf(FirstOf(m_first - months(1)));
    question.cDayState = static_cast<int>(states.size());
    question.prgDayState = states.data();
    const Month asked = m_first;
    Notify(MCN_GETDAYSTATE, question);
    // The answer counts only if the window still lives, shows the same months and was given no
    // states meanwhile. The parent may put in an array of its own, which must be as long as
    // cDayState says.
    if (Lives() && m_first == asked && m_dayStates.empty() && question.prgDayState)
        m_dayStates.assign(question.prgDayState, question.prgDayState + states.size());
}

int MonthCalendar::MonthRange(DWORD kind, SYSTEMTIME* limits) const
{
    // For GMR_DAYSTATE the neighbouring months count too: two shown months give 4, and the limits
    // are the first and last cells instead of the first and last days of the months.
    const bool partial = kind == GMR_DAYSTATE;
    if (limits) {
        limits[0] = TimeOf(partial ? FirstCell(0) : FirstOf(m_first));
        limits[1] = TimeOf(partial ? LastCell(Months() - 1) : LastOf(LastMonth()));
    }
    return Months() + (partial ? 2 : 0);
}

// --- choosing ---

bool MonthCalendar::Select(Day day)
{
    // A day out of range becomes the nearest allowed one. If that is already selected, the parent
    // hears nothing.
    day = std::clamp(day, m_minimum, m_maximum);
    if (day == m_selected)
        return true;
    m_selected = day;
    Repaint();
    NMSELCHANGE change {};
    change.stSelStart = change.stSelEnd = TimeOf(day);
    Notify(MCN_SELCHANGE, change);
    return Lives();
}

bool MonthCalendar::Pick(Day day)
{
    if (!Select(day))
        return false;
    // m_selected is used from here on instead of `day`, since Select may have clamped it and the
    // parent may have set another during the notice.
    Reveal(m_selected);
    if (!Lives())
        return false;
    Repaint();
    NMSELCHANGE choice {};
    choice.stSelStart = choice.stSelEnd = TimeOf(m_selected);
    Notify(MCN_SELECT, choice);
    return Lives();
}

BOOL MonthCalendar::SetSelection(const SYSTEMTIME& time)
{
    // A day out of range is refused here, not clamped as in Select.
    if (!IsDate(time) || !IsAllowed(DayOf(time)))
        return FALSE;
    m_selected = DayOf(time);
    Reveal(m_selected);
    if (Lives())
        Repaint();
    return TRUE;
}

BOOL MonthCalendar::SetRange(UINT which, const SYSTEMTIME* limits)
{
    // Null is accepted only when neither limit is given, which removes both.
    if ((which && !limits) || (which & GDTR_MIN && !IsDate(limits[0])) || (which & GDTR_MAX && !IsDate(limits[1])))
        return FALSE;
    Day minimum = which & GDTR_MIN ? std::max(DayOf(limits[0]), kFirstDay) : kFirstDay;
    Day maximum = which & GDTR_MAX ? std::min(DayOf(limits[1]), kLastDay) : kLastDay;
    if (minimum > maximum)
        std::swap(minimum, maximum);
    m_minimum = minimum, m_maximum = maximum, m_limits = which;
    // The selected day is drawn into the new range without a notice.
    m_selected = std::clamp(m_selected, m_minimum, m_maximum);
    ShowFrom(m_first);
    if (Lives())
        Repaint();
    return TRUE;
}

void MonthCalendar::Press(POINT at)
{
    // A calendar that is no child window leaves the focus where it is.
    if (Has(WS_CHILD))
        SetFocus(m_window);
    if (!Lives())
        return;
    MCHITTESTINFO hit {sizeof hit, at};
    HitTest(hit);
    BeginDrag(kInterval, kFirstDelay);
    if (hit.uHit == MCHT_TITLEBTNPREV || hit.uHit == MCHT_TITLEBTNNEXT) {
        m_pressed = Pressed::Button;
        m_scrolling = hit.uHit == MCHT_TITLEBTNNEXT ? 1 : -1;
        // The first step comes at once; OnHeld repeats it while the button stays down.
        Scroll(m_scrolling);
    } else if (hit.uHit == MCHT_TODAYLINK) {
        m_pressed = Pressed::Today;
    } else if ((hit.uHit & ~(MCHT_NEXT | MCHT_PREV)) == MCHT_CALENDARDATE) {
        // Days of the neighbouring months carry MCHT_NEXT or MCHT_PREV; with these bits masked out
        // they can be chosen like the others.
        m_pressed = Pressed::Day;
        Select(DayOf(hit.st));
    }
}

// The shown months stay as they are until the button is let go, so that the day under the pointer does too.
void MonthCalendar::OnDrag(POINT at)
{
    if (m_pressed != Pressed::Day)
        return;
    MCHITTESTINFO hit {sizeof hit, at};
    HitTest(hit);
    if ((hit.uHit & ~(MCHT_NEXT | MCHT_PREV)) == MCHT_CALENDARDATE)
        Select(DayOf(hit.st));
}

void MonthCalendar::OnHeld(POINT)
{
    if (m_pressed == Pressed::Button)
        Scroll(m_scrolling);
}

void MonthCalendar::OnDragEnd(POINT at, bool letGo)
{
    // Cleared before any notice, so that nothing that happens during one still finds a press.
    const Pressed pressed = std::exchange(m_pressed, Pressed::Nothing);
    Repaint();
    if (!letGo)
        return;
    Notify(NM_RELEASEDCAPTURE);
    if (!Lives())
        return;
    MCHITTESTINFO hit {sizeof hit, at};
    HitTest(hit);
    // The day counts wherever the button is let go, as dragging has already selected it. The link
    // to today must be left on the link itself, so moving away calls it off.
    if (pressed == Pressed::Day)
        Pick(m_selected);
    else if (pressed == Pressed::Today && hit.uHit == MCHT_TODAYLINK)
        Pick(TodayShown());
}

bool MonthCalendar::Key(int key)
{
    const bool control = GetKeyState(VK_CONTROL) < 0;
    const Month month = MonthOf(m_selected);
    Day to = m_selected;
    switch (key) {
    case VK_LEFT: to -= days(1); break;
    case VK_RIGHT: to += days(1); break;
    case VK_UP: to -= days(7); break;
    case VK_DOWN: to += days(7); break;
    case VK_PRIOR: to = MovedByMonths(to, control ? -12 : -1); break;
    case VK_NEXT: to = MovedByMonths(to, control ? 12 : 1); break;
    // Without Control, Home and End stay in the month of the selected day; with it they go to the
    // ends of all shown months.
    case VK_HOME: to = FirstOf(control ? m_first : month); break;
    case VK_END: to = LastOf(control ? LastMonth() : month); break;
    case VK_RETURN: Pick(m_selected); return true;
    default: return false;
    }
    // Select holds the day at the limits, so keys cannot leave the range. Moving sends only
    // MCN_SELCHANGE; the final MCN_SELECT comes with Enter.
    if (Select(to))
        Reveal(m_selected);
    if (Lives())
        Repaint();
    return true;
}

namespace {
// Its initialisation registers the window class, and nothing here needs to read the value. With
// CS_DBLCLKS a quick second press comes as WM_LBUTTONDBLCLK, which Handle treats as another press.
[[maybe_unused]] const ATOM g_class =
    Control::RegisterAs<MonthCalendar>(MONTHCAL_CLASS, CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS);
}
}
