/*
 * Checks the date and time types: how they normalise or refuse dates that do not exist, convert to
 * and from numbers, format, and read typed text. The types differ on a bad date: CTime rolls it
 * over, while SYSTEMTIME conversion and COleDateTime reject it. Only the reading test depends on
 * the present, so it holds the clock at a fixed day and releases it afterwards.
 */
#include "framework.h"

#include "afxdisp.h"
#include "kernel/Clock.h"

#include <gtest/gtest.h>

TEST(Times, RollOverAndFormat)
{
    // February 2008 has 29 days, so its 31st becomes 2 March, a Sunday, which counts as 1.
    const CTime time(2008, 2, 31, 13, 4, 5);
    EXPECT_STREQ(time.Format("%Y-%m-%d %H:%M:%S %b %p 日"), "2008-03-02 13:04:05 Mar PM 日");
    EXPECT_STREQ(time.Format("%%c %c"), "%c 2008-03-02 13:04:05");
    EXPECT_EQ(time.GetDayOfWeek(), 1);
    EXPECT_STREQ((time - CTime(2008, 3, 1, 0, 0, 0)).Format("%D/%H/%M/%S%%"), "1/13/04/05%");
}

TEST(Times, FileTimesAreExact)
{
    // The weekday stands before the day: 4 is Thursday, 29 the date. The way back must work it out
    // again, as all bytes are compared.
    const SYSTEMTIME time {2024, 2, 4, 29, 23, 59, 58, 999};
    FILETIME file;
    SYSTEMTIME back;
    EXPECT_TRUE(SystemTimeToFileTime(&time, &file) && FileTimeToSystemTime(&file, &back));
    EXPECT_EQ(memcmp(&time, &back, sizeof time), 0);
    const SYSTEMTIME never {2023, 2, 0, 29, 0, 0, 0, 0};
    EXPECT_FALSE(SystemTimeToFileTime(&never, &file));
}

TEST(Times, AutomationDatesCountFromTheEndOf1899)
{
    // clang-format off
    struct { int year, month, day, hour; double value; } const cases[] = {
        {1899, 12, 30, 0, 0}, {1899, 12, 31, 6, 1.25}, {1899, 12, 29, 6, -1.25}, {2008, 1, 5, 12, 39452.5},
        {9999, 12, 31, 0, 2958465}};
    // clang-format on
    for (const auto& c : cases) {
        const COleDateTime date(c.year, c.month, c.day, c.hour, 0, 0);
        EXPECT_DOUBLE_EQ(date, c.value);
        EXPECT_TRUE(date.GetYear() == c.year && date.GetMonth() == c.month && date.GetDay() == c.day
                    && date.GetHour() == c.hour)
            << c.value;
    }
    const COleDateTime before(-1.25);
    // The fraction counts forward from midnight even in negative dates: -1.25 is 29 December,
    // 6:00. A day later is 0.25, not -0.25, and -1.75 is 18:00, later than -1.25.
    EXPECT_DOUBLE_EQ(before + COleDateTimeSpan(1.0), 0.25); // across the fold
    EXPECT_LT(COleDateTime(-1.25), COleDateTime(-1.75));
    EXPECT_EQ(COleDateTime(2023, 2, 29, 0, 0, 0).GetStatus(), COleDateTime::invalid);
    const COleDateTimeSpan span = COleDateTime(2008, 1, 2, 1, 0, 0) - COleDateTime(2008, 1, 1, 0, 59, 59);
    EXPECT_TRUE(span.GetDays() == 1 && span.GetHours() == 0 && span.GetMinutes() == 0 && span.GetSeconds() == 1);
}

TEST(Times, DatesAreReadAsPeopleWriteThem)
{
    // "3-4" has no year and takes it from the clock.
    kernel::HoldClock(CTime(2026, 6, 1, 12, 0, 0).GetTime() * 1000);
    // clang-format off
    struct { const char* text; const char* read; } const cases[] = {
        {"2008-1-5", "2008-1-5"}, {"2008/01/05 13:04:05", "2008-1-5 13:04:05"}, {"08.1.5", "2008-1-5"},
        {"2008年1月5日", "2008-1-5"},
        {"3-4", "2026-3-4"}, {"下午 1:04", "13:04:00"}, {"12:30 AM", "0:30:00"}, {"2008-13-5", ""},
        {"2008-2-30", ""},
        {"2008-1/5", ""}, {"abc", ""}, {"", ""}, {"25:00", ""}};
    // clang-format on
    for (const auto& c : cases) {
        COleDateTime date;
        const bool good = date.ParseDateTime(c.text);
        EXPECT_STREQ(good ? date.Format() : CString(), c.read) << c.text;
    }
    kernel::ReleaseClock();
    EXPECT_STREQ(COleDateTime(39452.5).Format(VAR_DATEVALUEONLY), "2008-1-5");
    EXPECT_STREQ(COleDateTime(39452.5).Format("%d %b %H:00"), "05 Jan 12:00");
}
