// The calendar as plain arithmetic: days are counted from 1970-01-01.
#pragma once

#include "win/kernel.h"

#include <ctime>

namespace kernel {

constexpr int64_t DayNumber(int year, int month, int day)
{
    // Years begin in March here, so that the leap day is the last one.
    const int64_t y = year - (month <= 2), era = (y >= 0 ? y : y - 399) / 400, yearOfEra = y - era * 400;
    const int64_t dayOfYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146097 + yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100 + dayOfYear - 719468;
}

constexpr int DaysInMonth(int year, int month)
{
    return static_cast<int>(DayNumber(year + month / 12, month % 12 + 1, 1) - DayNumber(year, month, 1));
}

constexpr int64_t MillisecondOfDay(const SYSTEMTIME& time)
{
    return ((time.wHour * 60 + time.wMinute) * 60 + time.wSecond) * 1000LL + time.wMilliseconds;
}

constexpr SYSTEMTIME TimeOf(int64_t dayNumber, int64_t millisecondOfDay)
{
    const int64_t days = dayNumber + 719468, era = (days >= 0 ? days : days - 146096) / 146097;
    const int64_t dayOfEra = days - era * 146097;
    const int64_t yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
    const int64_t dayOfYear = dayOfEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    const int64_t shifted = (5 * dayOfYear + 2) / 153, month = shifted + (shifted < 10 ? 3 : -9);
    const int64_t seconds = millisecondOfDay / 1000;
    return {static_cast<WORD>(yearOfEra + era * 400 + (month <= 2)),
            static_cast<WORD>(month),
            static_cast<WORD>(((dayNumber + 4) % 7 + 7) % 7),
            static_cast<WORD>(dayOfYear - (153 * shifted + 2) / 5 + 1),
            static_cast<WORD>(seconds / 3600),
            static_cast<WORD>(seconds / 60 % 60),
            static_cast<WORD>(seconds % 60),
            static_cast<WORD>(millisecondOfDay % 1000)};
}

constexpr SYSTEMTIME TimeOf(const tm& t, int64_t milliseconds = 0)
{
    return {static_cast<WORD>(t.tm_year + 1900), static_cast<WORD>(t.tm_mon + 1), static_cast<WORD>(t.tm_wday),
            static_cast<WORD>(t.tm_mday),        static_cast<WORD>(t.tm_hour),    static_cast<WORD>(t.tm_min),
            static_cast<WORD>(t.tm_sec),         static_cast<WORD>(milliseconds)};
}

// Whether such a date and time exists.
constexpr bool IsTime(const SYSTEMTIME& time)
{
    return time.wMonth >= 1 && time.wMonth <= 12 && time.wDay >= 1 && time.wDay <= DaysInMonth(time.wYear, time.wMonth)
           && time.wHour < 24 && time.wMinute < 60 && time.wSecond < 60 && time.wMilliseconds < 1000;
}
}
