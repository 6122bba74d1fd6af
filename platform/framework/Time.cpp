/*
 * Converts between a time_t and local calendar fields, and writes times and spans as text. CTime
 * goes through Local() both for a SYSTEMTIME and for its text, which TimeText hands to strftime_l
 * after replacing "%c". CTimeSpan::Format does not use strftime but reads a few fields of its own.
 */
#include "afxdisp.h"
#include "afxwin.h"

#include "framework/TimeText.h"
#include "kernel/Clock.h"
#include "kernel/Dates.h"

#include <ctime>
#include <locale.h>

// Names of days and months are English whatever the machine speaks; "%c", date and time, is in Chinese order.
CString TimeText(LPCSTR format, const tm& time)
{
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    std::string chinese;
    for (const char* p = format; *p; ++p) {
        // A percent sign and its letter are taken as a pair, so "%%c" stays a percent sign and a
        // c. A single one at the very end is copied as it stands.
        const bool isField = *p == '%' && p[1];
        if (isField && p[1] == 'c')
            chinese += "%Y-%m-%d %H:%M:%S";
        else
            chinese.append(p, isField ? 2 : 1);
        p += isField;
    }
    char text[1024];
    // strftime_l returns 0 if the result does not fit, and the text is then empty.
    return {text, static_cast<int>(strftime_l(text, sizeof text, chinese.c_str(), &time, plain))};
}

CString CTimeSpan::Format(LPCSTR format) const
{
    CString text;
    for (const char* p = format; *p; ++p) {
        if (*p != '%' || !p[1]) {
            text += *p;
            continue;
        }
        CString part;
        switch (*++p) {
        case 'D': part.Format("%d", GetDays()); break;
        case 'H': part.Format("%02d", GetHours()); break;
        case 'M': part.Format("%02d", GetMinutes()); break;
        case 'S': part.Format("%02d", GetSeconds()); break;
        // Any other letter stands for itself, so "%%" gives "%".
        default: part = *p;
        }
        text += part;
    }
    return text;
}

CTime::CTime(int year, int month, int day, int hour, int minute, int second, int daylight)
{
    tm time {};
    // tm counts years from 1900 and months from 0: March 2024 is 124 and 2. mktime carries fields
    // that are out of range, so January 32 becomes February 1.
    time.tm_year = year - 1900;
    time.tm_mon = month - 1;
    time.tm_mday = day;
    time.tm_hour = hour;
    time.tm_min = minute;
    time.tm_sec = second;
    time.tm_isdst = daylight;
    m_time = mktime(&time);
}

CTime::CTime(const SYSTEMTIME& t, int daylight)
    : CTime(t.wYear, t.wMonth, t.wDay, t.wHour, t.wMinute, t.wSecond, daylight)
{
}

CTime CTime::GetCurrentTime() { return static_cast<time_t>(kernel::WallClock() / 1000); }

tm CTime::Local() const
{
    tm time;
    localtime_r(&m_time, &time);
    return time;
}

BOOL CTime::GetAsSystemTime(SYSTEMTIME& time) const
{
    time = kernel::TimeOf(Local());
    return TRUE;
}

CString CTime::Format(LPCSTR format) const { return TimeText(format, Local()); }
