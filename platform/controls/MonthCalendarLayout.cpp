// Where the parts of the month calendar stand. Painting and the hit test ask the same functions.

#include "controls/MonthCalendar.h"

#include <algorithm>

namespace controls {

using namespace std::chrono;

namespace {
// The margins and the padding are in pixels, and MonthSize, NamesRect and CellRect share them, so
// a change here moves both the picture and the hit areas.
constexpr int kSideMargin = 6, kButtonWidth = 20, kButtonMargin = 6, kColumnPadding = 8;

std::string YearText(Month month) { return std::to_string(static_cast<int>(month.year())) + "年"; }
std::string MonthText(Month month) { return std::to_string(static_cast<unsigned>(month.month())) + "月"; }
}

// Sets the row height and column width on which all other measures here rest. It has to run before
// them, because HitDays divides by both values, and again after each change of font.
void MonthCalendar::MeasureFont()
{
    LOGFONT look {};
    GetObject(Font(), sizeof look, &look);
    look.lfWeight = FW_BOLD;
    // The bold font is made anew from the current one, so the previous one is released first;
    // otherwise each change of font would leave a GDI object behind.
    DeleteObject(m_bold);
    m_bold = CreateFontIndirect(&look);

    const Measuring bold(m_bold);
    m_rowHeight = bold.Height() + 2;
    // Columns must hold two-digit days as well as weekday names. Both are measured in bold,
    // because bold days stand in the same cells as plain ones.
    int widest = bold.Extent("00").cx;
    for (unsigned day = 0; day < 7; ++day)
        widest = std::max<int>(widest, bold.Extent(ShortName(weekday(day))).cx);
    m_columnWidth = widest + kColumnPadding;
}

SIZE MonthCalendar::MonthSize() const
{
    // Week numbers take one more column of the same width: with columns of 24 pixels a month is 7
    // * 24 + 12 = 180 wide without them and 204 with them. The height is the weeks and the row of
    // names, then the title of m_rowHeight + 10, then the 2 pixels that CellRect leaves under the
    // names.
    const int columns = 7 + Has(MCS_WEEKNUMBERS);
    return {columns * m_columnWidth + 2 * kSideMargin, m_rowHeight * (kWeeks + 1) + m_rowHeight + 10 + 2};
}

SIZE MonthCalendar::MinimumSize() const
{
    const SIZE month = MonthSize();
    RECT frame = {0, 0, month.cx, month.cy + TodayHeight()};
    AdjustWindowRectEx(&frame, static_cast<DWORD>(GetWindowLong(m_window, GWL_STYLE)), FALSE,
                       static_cast<DWORD>(GetWindowLong(m_window, GWL_EXSTYLE)));
    return {Width(frame), Height(frame)};
}

int MonthCalendar::Across() const
{
    // There is one gap fewer than there are months, so one gap is added to the width before
    // dividing. With months of 180 and a gap of 6, a client width of 366 gives 372 / 186 = 2. A
    // window too narrow for a single month still gets one.
    return std::clamp((Width(Client()) + kMonthGap) / (MonthSize().cx + kMonthGap), 1, kMostMonths);
}

int MonthCalendar::Down() const
{
    // The upper bound keeps rows times columns within kMostMonths, and it must not fall below 1,
    // since std::clamp needs ordered bounds.
    return std::clamp((Height(Client()) - TodayHeight()) / MonthSize().cy, 1, std::max(1, kMostMonths / Across()));
}

// The months stand in the middle of the window.
RECT MonthCalendar::MonthRect(int place) const
{
    const RECT client = Client();
    const SIZE month = MonthSize();
    const int across = Across(), down = Down();
    // The last month of a row has no gap behind it, so one is given back: 400 wide with two months
    // of 180 and a gap of 6 leaves (400 - 372 + 6) / 2 = 17 on either side. A window that is too
    // small starts at 0, which keeps the first month's corner visible.
    const int left = std::max(0, (Width(client) - across * (month.cx + kMonthGap) + kMonthGap) / 2);
    const int top = std::max(0, (Height(client) - down * month.cy - TodayHeight()) / 2);
    // Places count row by row: with three months across, place 4 is the second month of the second
    // row.
    const int x = left + place % across * (month.cx + kMonthGap), y = top + place / across * month.cy;
    return {x, y, x + month.cx, y + month.cy};
}

RECT MonthCalendar::TitleRect(int place) const
{
    RECT title = MonthRect(place);
    title.bottom = title.top + m_rowHeight + 10;
    return title;
}

RECT MonthCalendar::TitleTextRect(int place) const
{
    const RECT title = TitleRect(place);
    // This has to be the text and font that PaintTitle draws, or clicks on year and month would
    // miss what is seen.
    const SIZE text = Measuring(m_bold).Extent((YearText(MonthAt(place)) + MonthText(MonthAt(place))).c_str());
    const int x = (title.left + title.right - text.cx) / 2, y = (title.top + title.bottom - text.cy) / 2;
    return {x, y, x + text.cx, y + text.cy};
}

// Back stands over the first month, on over the last one of the first row.
RECT MonthCalendar::ButtonRect(int direction) const
{
    const RECT title = TitleRect(direction < 0 ? 0 : Across() - 1);
    const int x = direction < 0 ? title.left + kButtonMargin : title.right - kButtonMargin - kButtonWidth;
    return {x, title.top + 4, x + kButtonWidth, title.bottom - 4};
}

RECT MonthCalendar::NamesRect(int place) const
{
    const RECT title = TitleRect(place);
    const int left = title.left + kSideMargin + (Has(MCS_WEEKNUMBERS) ? m_columnWidth : 0);
    return {left, title.bottom, left + 7 * m_columnWidth, title.bottom + m_rowHeight};
}

RECT MonthCalendar::CellRect(const Cell& cell) const
{
    const RECT names = NamesRect(cell.place);
    // Callers also pass cells outside the grid: column -1 is the week number left of the names,
    // and week kWeeks starts where the last row ends.
    const int x = names.left + cell.column * m_columnWidth, y = names.bottom + 2 + cell.week * m_rowHeight;
    return {x, y, x + m_columnWidth, y + m_rowHeight};
}

RECT MonthCalendar::TodayRect() const
{
    // The empty rectangle contains no point, so HitTest needs no check of the style.
    if (Has(MCS_NOTODAY))
        return {};
    const RECT first = MonthRect(0), last = MonthRect(Months() - 1);
    return {first.left, last.bottom, last.right, last.bottom + TodayHeight()};
}

std::optional<Day> MonthCalendar::DayIn(const Cell& cell) const
{
    const Day day = FirstCell(cell.place) + days(cell.week * 7 + cell.column);
    const Month month = MonthOf(day), own = MonthAt(cell.place);
    // Days of a neighbouring month show only before the first month and after the last one. In
    // between they would appear twice, once in each of two adjoining months.
    if (!IsAllowed(day) || (month < own && cell.place != 0) || (month > own && cell.place != Months() - 1))
        return {};
    return day;
}

void MonthCalendar::HitTest(MCHITTESTINFO& hit) const
{
    hit.uHit = MCHT_NOWHERE;
    hit.st = {};
    const RECT client = Client(), today = TodayRect();
    if (!PtInRect(&client, hit.pt))
        return;
    if (PtInRect(&today, hit.pt)) {
        hit.uHit = MCHT_TODAYLINK;
        return;
    }
    // The title lies inside the month's rectangle, so it is tested first.
    for (int place = 0; place < Months(); ++place) {
        const RECT month = MonthRect(place), title = TitleRect(place);
        if (PtInRect(&title, hit.pt))
            return HitTitle(place, hit);
        if (PtInRect(&month, hit.pt))
            return HitDays(place, hit);
    }
}

void MonthCalendar::HitTitle(int place, MCHITTESTINFO& hit) const
{
    const RECT back = ButtonRect(-1), on = ButtonRect(1), text = TitleTextRect(place);
    hit.st = TimeOf(FirstOf(MonthAt(place)));
    if (PtInRect(&back, hit.pt))
        hit.uHit = MCHT_TITLEBTNPREV;
    else if (PtInRect(&on, hit.pt))
        hit.uHit = MCHT_TITLEBTNNEXT;
    else if (!PtInRect(&text, hit.pt))
        hit.uHit = MCHT_TITLEBK;
    else
        hit.uHit = hit.pt.x < text.left + Measuring(m_bold).Extent(YearText(MonthAt(place)).c_str()).cx
                       ? MCHT_TITLEYEAR
                       : MCHT_TITLEMONTH;
}

void MonthCalendar::HitDays(int place, MCHITTESTINFO& hit) const
{
    hit.uHit = MCHT_CALENDARBK;
    const RECT names = NamesRect(place), first = CellRect({place, 0, 0});
    // Division rounds towards zero, so a point 5 pixels left of the names would come out as column
    // 0; it is set to -1 by hand.
    const int column = hit.pt.x < names.left ? -1 : (hit.pt.x - names.left) / m_columnWidth;
    if (hit.pt.x >= names.right || hit.pt.x < names.left - (Has(MCS_WEEKNUMBERS) ? m_columnWidth : 0))
        return;
    if (PtInRect(&names, hit.pt)) {
        hit.uHit = MCHT_CALENDARDAY;
        hit.st = TimeOf(FirstCell(place) + days(column));
        return;
    }
    // A point just above the first row would also come out as week 0, which is why the next check
    // compares the point itself.
    const int week = (hit.pt.y - first.top) / m_rowHeight;
    if (hit.pt.y < first.top || week >= kWeeks)
        return;
    if (column < 0) {
        hit.uHit = MCHT_CALENDARWEEKNUM;
        hit.st = TimeOf(FirstCell(place) + days(week * 7));
        return;
    }
    if (const auto day = DayIn({place, week, column})) {
        const Month month = MonthOf(*day), own = MonthAt(place);
        hit.uHit = month < own ? MCHT_CALENDARDATEPREV : month > own ? MCHT_CALENDARDATENEXT : MCHT_CALENDARDATE;
        hit.st = TimeOf(*day);
    }
}
}
