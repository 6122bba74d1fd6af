// The month calendar: as many months as its window has room for, one chosen day, and bold days.
#pragma once

#include "controls/Dates.h"
#include "controls/Standard.h"

#include <optional>

namespace controls {

class MonthCalendar : public StandardControl
{
public:
    explicit MonthCalendar(HWND);
    ~MonthCalendar() override;

private:
    LRESULT Handle(UINT message, WPARAM, LPARAM) override;
    LRESULT HandleCalendarMessage(UINT message, WPARAM, LPARAM);

    // --- what it shows (MonthCalendar.cpp) ---
    int Months() const { return Across() * Down(); }
    Month MonthAt(int place) const { return m_first + std::chrono::months(place); }
    Month LastMonth() const { return MonthAt(Months() - 1); }
    Day FirstCell(int place) const; // at least one day of the month before stands in the first row
    Day LastCell(int place) const { return FirstCell(place) + std::chrono::days(kWeeks * 7 - 1); }
    bool IsAllowed(Day day) const { return day >= m_minimum && day <= m_maximum; }
    bool IsBold(Day) const;
    Day TodayShown() const { return m_today.value_or(Today()); }
    void ShowFrom(Month); // as far as the allowed days let it
    void Reveal(Day);
    void Scroll(int direction);
    void AskDayStates();
    int MonthRange(DWORD kind, SYSTEMTIME* limits) const;

    // --- choosing (MonthCalendar.cpp) ---
    bool Select(Day); // tells the parent; false when the window is gone
    bool Pick(Day);   // the person has decided
    BOOL SetSelection(const SYSTEMTIME&);
    BOOL SetRange(UINT which, const SYSTEMTIME* limits);
    void Press(POINT);
    void OnDrag(POINT) override;
    void OnHeld(POINT) override;
    void OnDragEnd(POINT, bool letGo) override;
    bool Key(int key); // false for a key that means nothing here

    // --- where everything stands (MonthCalendarLayout.cpp) ---
    struct Cell
    {
        int place, week, column;
    };
    static constexpr int kWeeks = 6, kMonthGap = 6, kMostMonths = 12;
    void MeasureFont();
    SIZE MonthSize() const;
    int TodayHeight() const { return Has(MCS_NOTODAY) ? 0 : m_rowHeight + 4; }
    SIZE MinimumSize() const; // of the window, frame included
    int Across() const;
    int Down() const;
    RECT MonthRect(int place) const;
    RECT TitleRect(int place) const;
    RECT TitleTextRect(int place) const;
    RECT ButtonRect(int direction) const; // -1: back, 1: on
    RECT NamesRect(int place) const;
    RECT CellRect(const Cell&) const; // column -1: the week's number
    RECT TodayRect() const;
    std::optional<Day> DayIn(const Cell&) const; // none: the cell stays empty
    void HitTest(MCHITTESTINFO&) const;
    void HitTitle(int place, MCHITTESTINFO&) const;
    void HitDays(int place, MCHITTESTINFO&) const;

    // --- painting (MonthCalendarPaint.cpp) ---
    void Paint(HDC) const override;
    void PaintTitle(HDC, int place) const;
    void PaintNames(HDC, int place) const;
    void PaintDays(HDC, int place) const;
    void PaintDay(HDC, const Cell&, Day) const;
    void PaintToday(HDC) const;
    void CircleToday(HDC, RECT) const;

    Month m_first;
    Day m_selected;
    Day m_minimum = kFirstDay, m_maximum = kLastDay;
    UINT m_limits = 0;          // GDTR_ bits that were set
    std::optional<Day> m_today; // unless it was told, today is what the clock says
    std::optional<std::chrono::weekday> m_firstWeekday;
    int m_monthDelta = 0;                   // 0: as many as are shown
    std::vector<MONTHDAYSTATE> m_dayStates; // from the month before the first on
    COLORREF m_colours[6];

    HFONT m_bold = nullptr;
    int m_rowHeight = 0, m_columnWidth = 0;

    enum class Pressed { Nothing, Day, Today, Button };
    Pressed m_pressed = Pressed::Nothing;
    int m_scrolling = 0; // the direction of the pressed button
};
}
