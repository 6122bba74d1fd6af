#include "controls/DateFields.h"

#include <algorithm>

namespace controls {

using namespace std::chrono;

FieldLimits LimitsOf(char field, const SYSTEMTIME& time)
{
    switch (field) {
    case 'y': return {1753, 9999};
    case 'M': return {1, 12};
    case 'd': return {1, static_cast<int>(static_cast<unsigned>(year_month_day(LastOf(MonthOf(DayOf(time)))).day()))};
    case 't': return {0, 1};
    case 'h':
    case 'H': return {0, 23};
    default: return {0, 59};
    }
}

int ValueOf(char field, const SYSTEMTIME& time)
{
    switch (field) {
    case 'y': return time.wYear;
    case 'M': return time.wMonth;
    case 'd': return time.wDay;
    case 't': return time.wHour / 12;
    case 'm': return time.wMinute;
    case 's': return time.wSecond;
    default: return time.wHour;
    }
}

SYSTEMTIME With(char field, int value, SYSTEMTIME time)
{
    const auto word = static_cast<WORD>(value);
    switch (field) {
    case 'y': time.wYear = word; break;
    case 'M': time.wMonth = word; break;
    case 'd': time.wDay = word; break;
    case 't': time.wHour = static_cast<WORD>(time.wHour % 12 + 12 * value); break;
    case 'm': time.wMinute = word; break;
    case 's': time.wSecond = word; break;
    default: time.wHour = word; break;
    }
    const year_month_day last(LastOf(year {time.wYear} / month {time.wMonth}));
    time.wDay = std::min(time.wDay, static_cast<WORD>(static_cast<unsigned>(last.day())));
    time.wDayOfWeek = TimeOf(DayOf(time)).wDayOfWeek;
    return time;
}

int Meant(const PicturePiece& piece, int typed, const SYSTEMTIME& time)
{
    if (piece.field == 'y' && typed < 100)
        return typed + (typed < 30 ? 2000 : 1900);
    if (piece.field == 'h' && typed >= 1 && typed <= 12)
        return typed % 12 + (time.wHour >= 12 ? 12 : 0);
    return typed;
}

int64_t Seconds(const SYSTEMTIME& time)
{
    return DayOf(time).time_since_epoch().count() * int64_t {86400} + time.wHour * 3600 + time.wMinute * 60
           + time.wSecond;
}

bool IsTime(const SYSTEMTIME& time)
{
    return IsDate(time) && time.wHour < 24 && time.wMinute < 60 && time.wSecond < 60;
}
}
