/*
 * Draws the calendar from back to front into the rectangles that the layout functions give: the
 * background, each month with its title, weekday names and days, then the two buttons and the line
 * for today. Paint leads, and the other methods each draw one part for one place. None of them
 * changes the control; they read the colours, the selected day and the pressed button as they
 * stand. The sizes and the bold font must have been set by MeasureFont before.
 */
#include "controls/MonthCalendar.h"

namespace controls {

using namespace std::chrono;

namespace {
constexpr COLORREF kTodayCircle = RGB(255, 0, 0);

void CentredText(HDC dc, RECT area, const std::string& text, COLORREF colour)
{
    SetTextColor(dc, colour);
    DrawText(dc, text.c_str(), static_cast<int>(text.size()), &area,
             DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}

// Draws a line as a filled rectangle at least one pixel thick: from (10, 20) to (100, 20) it fills
// the row from y 20 to 21.
void Line(HDC dc, int x1, int y1, int x2, int y2, COLORREF colour)
{
    Fill(dc, {x1, y1, std::max(x2, x1 + 1), std::max(y2, y1 + 1)}, colour);
}
}

void MonthCalendar::Paint(HDC dc) const
{
    Fill(dc, Client(), m_colours[MCSC_BACKGROUND]);
    SetBkMode(dc, TRANSPARENT);
    for (int place = 0; place < Months(); ++place) {
        Fill(dc, MonthRect(place), m_colours[MCSC_MONTHBK]);
        PaintTitle(dc, place);
        PaintNames(dc, place);
        PaintDays(dc, place);
    }
    // The buttons lie on the titles, so they come after all months; a title filled later would
    // cover them.
    for (const int direction : {-1, 1}) {
        RECT button = ButtonRect(direction);
        // Only the button of the direction being scrolled looks pushed, and only while the press
        // is on a button.
        const bool pressed = m_pressed == Pressed::Button && m_scrolling == direction;
        DrawFrameControl(dc, &button, DFC_SCROLL,
                         (direction < 0 ? DFCS_SCROLLLEFT : DFCS_SCROLLRIGHT) | (pressed ? DFCS_PUSHED : 0));
    }
    if (!Has(MCS_NOTODAY))
        PaintToday(dc);
}

void MonthCalendar::PaintTitle(HDC dc, int place) const
{
    Fill(dc, TitleRect(place), m_colours[MCSC_TITLEBK]);
    const Selected font(dc, m_bold);
    CentredText(dc, TitleRect(place), Written("yyyy'年'M'月'", TimeOf(FirstOf(MonthAt(place)))),
                m_colours[MCSC_TITLETEXT]);
}

void MonthCalendar::PaintNames(HDC dc, int place) const
{
    const Selected font(dc, Font());
    const RECT names = NamesRect(place);
    for (int column = 0; column < 7; ++column) {
        const int x = names.left + column * m_columnWidth;
        // The names are taken from the days of the first row, so they fit the columns whatever
        // weekday a week begins with.
        CentredText(dc, {x, names.top, x + m_columnWidth, names.bottom},
                    ShortName(weekday(FirstCell(place) + days(column))), m_colours[MCSC_TITLEBK]);
    }
    Line(dc, names.left, names.bottom, names.right, names.bottom, m_colours[MCSC_TEXT]);
}

void MonthCalendar::PaintDays(HDC dc, int place) const
{
    for (int week = 0; week < kWeeks; ++week)
        for (int column = 0; column < 7; ++column)
            if (const auto day = DayIn({place, week, column}))
                PaintDay(dc, {place, week, column}, *day);
    if (!Has(MCS_WEEKNUMBERS))
        return;
    const Selected font(dc, Font());
    for (int week = 0; week < kWeeks; ++week) {
        // The day after the row's last one has the weekday of the first column, which tells
        // WeekOfYear where weeks begin.
        const Day last = FirstCell(place) + days(week * 7 + 6);
        if (DayIn({place, week, 0}) || DayIn({place, week, 6}))
            CentredText(dc, CellRect({place, week, -1}), std::to_string(WeekOfYear(last, weekday(last + days(1)))),
                        m_colours[MCSC_TITLEBK]);
    }
    const RECT names = NamesRect(place);
    // The cell below the last week gives the lower end of the line between week numbers and days.
    Line(dc, names.left - 1, names.bottom, names.left, CellRect({place, kWeeks, 0}).top, m_colours[MCSC_TEXT]);
}

void MonthCalendar::PaintDay(HDC dc, const Cell& cell, Day day) const
{
    const RECT area = CellRect(cell);
    const bool selected = day == m_selected, trailing = MonthOf(day) != MonthAt(cell.place);
    if (selected) {
        // The inner block ends before the brush is deleted, because GDI objects must not be
        // deleted while a context has them selected.
        const HBRUSH brush = CreateSolidBrush(m_colours[MCSC_TITLEBK]);
        {
            const Selected fill(dc, brush), outline(dc, GetStockObject(NULL_PEN));
            // Without a pen the ellipse comes out one pixel smaller, which the added 1 makes up
            // for.
            Ellipse(dc, area.left, area.top, area.right + 1, area.bottom + 1);
        }
        DeleteObject(brush);
    }
    const Selected font(dc, IsBold(day) ? m_bold : Font());
    // Being selected outweighs trailing: a selected day of the next month gets the title's text
    // colour, to stand out on the filled circle.
    CentredText(dc, area, std::to_string(TimeOf(day).wDay),
                m_colours[selected   ? MCSC_TITLETEXT
                          : trailing ? MCSC_TRAILINGTEXT
                                     : MCSC_TEXT]);
    // The circle follows the fill and the number, so it stays visible when today is also the
    // selected day.
    if (day == TodayShown() && !Has(MCS_NOTODAYCIRCLE))
        CircleToday(dc, area);
    if (selected && HasFocus())
        DrawFocusRect(dc, &area);
}

void MonthCalendar::PaintToday(HDC dc) const
{
    const Selected font(dc, m_bold);
    RECT line = TodayRect();
    // The mark is as large as a day's cell, so the circle looks as it does in the month. Without
    // the circle the text moves left to where the mark would have begun.
    const RECT mark = {line.left + 6, line.top + 2, line.left + 6 + m_columnWidth, line.top + 2 + m_rowHeight};
    const bool marked = !Has(MCS_NOTODAYCIRCLE);
    if (marked)
        CircleToday(dc, mark);
    line.left = marked ? mark.right + 4 : mark.left;
    const std::string text = "今天: " + Written(ShortDatePicture(), TimeOf(TodayShown()));
    SetTextColor(dc, m_colours[MCSC_TEXT]);
    DrawText(dc, text.c_str(), static_cast<int>(text.size()), &line, DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}

void MonthCalendar::CircleToday(HDC dc, RECT area) const
{
    // As with the brush in PaintDay, the pen leaves the context at the end of the block and is
    // deleted after that.
    const HPEN pen = CreatePen(PS_SOLID, 1, kTodayCircle);
    {
        const Selected outline(dc, pen), fill(dc, GetStockObject(NULL_BRUSH));
        Ellipse(dc, area.left, area.top, area.right, area.bottom);
    }
    DeleteObject(pen);
}
}
