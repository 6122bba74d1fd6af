// Days that can be counted, and how dates and times are written.
#pragma once

#include "win/kernel.h"

#include <chrono>
#include <string>
#include <vector>

namespace controls {

using Day = std::chrono::sys_days;
using Month = std::chrono::year_month;

// What dates the controls know at all.
inline constexpr Day kFirstDay = std::chrono::year {1752} / 9 / 14, kLastDay = std::chrono::year {9999} / 12 / 31;

bool IsDate(const SYSTEMTIME&);
Day DayOf(const SYSTEMTIME&);
SYSTEMTIME TimeOf(Day); // at midnight
Day Today();
inline Month MonthOf(Day day)
{
    const std::chrono::year_month_day date(day);
    return date.year() / date.month();
}
inline Day FirstOf(Month month) { return month / 1; }
inline Day LastOf(Month month) { return month / std::chrono::last; }
Day MovedByMonths(Day, int months);              // the 31st becomes the 30th where there is none
int WeekOfYear(Day, std::chrono::weekday first); // the week of January 1 is the first
LPCSTR ShortName(std::chrono::weekday);
std::chrono::weekday FirstDayOfWeek(); // as people here count

// A picture such as "yyyy-M-d" or "H:mm:ss", in pieces: fields, and the texts between them. Quotes hold text.
struct PicturePiece
{
    char field;       // d M y h H m s t, and 0 for plain text
    int letters;      // of the field
    std::string text; // the plain text
};
std::vector<PicturePiece> PiecesOf(const std::string& picture);
std::string Written(const PicturePiece&, const SYSTEMTIME&);
std::string Written(const std::string& picture, const SYSTEMTIME&);
std::string ShortDatePicture();
inline constexpr LPCSTR kLongDatePicture = "yyyy'年'M'月'd'日'", kTimePicture = "H:mm:ss";
}
