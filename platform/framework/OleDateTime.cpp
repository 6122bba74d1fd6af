/*
 * Converts between calendar parts, text and a DATE, which counts days from 30 December 1899 with
 * the time of day as the fraction. Everything that sets parts, parsing included, ends in
 * SetDateTime, and everything that reads them goes through GetAsSystemTime and partsOf. Stored
 * dates are folded before the first day, so arithmetic and comparison unfold them with straight
 * and fold the result again. A status of valid, invalid or null travels along and decides whether
 * the number means anything.
 */
#include "afxdisp.h"
#include "afxwin.h"

#include "framework/TimeText.h"
#include "kernel/Clock.h"
#include "kernel/Dates.h"

#include <algorithm>
#include <optional>

namespace {

constexpr int64_t kFirstDay = kernel::DayNumber(1899, 12, 30), kSecondsPerDay = 86400;
// Both are straight days from the first day; the earliest is within the range, the latest just
// outside it.
constexpr double kEarliest = kernel::DayNumber(100, 1, 1) - kFirstDay,
                 kLatest = kernel::DayNumber(10000, 1, 1) - kFirstDay;

// Before the first day the fraction still counts forward, so that -1.25 is six in the morning of the day before.
// Straight days have no such fold and can be added.
double straight(DATE date) { return date >= 0 ? date : std::ceil(date) + (std::ceil(date) - date); }

// Undoes straight: -0.75 has the whole day -1 and the fraction 0.25, which gives -1.25.
DATE folded(double days)
{
    const double whole = std::floor(days);
    return days >= 0 || days == whole ? days : whole - (days - whole);
}

std::optional<SYSTEMTIME> partsOf(DATE date)
{
    const double days = straight(date);
    // Written as a negation so that a NaN is refused too.
    if (!(days >= kEarliest && days < kLatest))
        return std::nullopt;
    const auto seconds = static_cast<int64_t>(std::floor(days * kSecondsPerDay + 0.5));
    // Division cuts toward zero, but the day must be rounded down: -64800 seconds is day -1 with
    // 21600 seconds left, six in the morning.
    const int64_t day = seconds >= 0 ? seconds / kSecondsPerDay : -((kSecondsPerDay - 1 - seconds) / kSecondsPerDay);
    return kernel::TimeOf(kFirstDay + day, (seconds - day * kSecondsPerDay) * 1000);
}

// --- reading ---

struct Reader
{
    const char* p;

    void SkipBlanks()
    {
        while (isspace(static_cast<BYTE>(*p)))
            ++p;
    }
    bool Take(const char* text)
    {
        const size_t length = strlen(text);
        if (strncmp(p, text, length))
            return false;
        p += length;
        return true;
    }
    int Number(int* digits = nullptr) // -1 when there is none
    {
        const char* const start = p;
        int number = 0;
        // Six digits at most keep the number from overflowing; a seventh is left unread.
        for (; isdigit(static_cast<BYTE>(*p)) && p - start < 6; ++p)
            number = number * 10 + (*p - '0');
        if (digits)
            *digits = static_cast<int>(p - start);
        return p == start ? -1 : number;
    }
};

// With up to two digits, 29 is 2029 and 30 is 1930. The digits count, not the value, so 0008 stays
// the year 8.
int wholeYear(int year, int digits) { return digits > 2 ? year : year < 30 ? year + 2000 : year + 1900; }

// 2008-1-5, also with slashes, dots or the words for year, month and day; without a year it is this one.
bool readDate(Reader& in, SYSTEMTIME& time)
{
    // Reading on a copy leaves the caller's place alone on failure. For 13:04 the 13 is read here,
    // the colon is refused, and readTime starts again at the 13.
    Reader at = in;
    int digits = 0;
    const int first = at.Number(&digits);
    const bool words = at.Take("年");
    const char mark = words ? 0 : *at.p;
    // strchr also finds the terminating zero, so the end of the text needs a test of its own.
    if (first < 0 || (!words && (!mark || !strchr("-/.", mark))))
        return false;
    at.p += !words;
    const int second = at.Number();
    if (second < 0)
        return false;
    // The second mark must equal the first. 2008-1-5 has both and gives year, month and day; 1-5
    // has only one, so its numbers are month and day.
    if (words ? at.Take("月") : *at.p == mark) {
        at.p += !words;
        const int third = at.Number();
        if (third < 0)
            return false;
        at.Take("日");
        time.wYear = static_cast<WORD>(wholeYear(first, digits));
        time.wMonth = static_cast<WORD>(second);
        time.wDay = static_cast<WORD>(third);
    } else {
        SYSTEMTIME now;
        GetLocalTime(&now);
        time.wYear = now.wYear;
        time.wMonth = static_cast<WORD>(first);
        time.wDay = static_cast<WORD>(second);
    }
    in = at;
    return true;
}

// 13:04, 13:04:05, and with AM, PM or their Chinese words on either side.
bool readTime(Reader& in, SYSTEMTIME& time)
{
    Reader at = in;
    // Gives 1 for the morning, 2 for the afternoon and 0 when neither word is there.
    const auto half = [&] {
        at.SkipBlanks();
        if (at.Take("上午") || at.Take("AM") || at.Take("am"))
            return 1;
        return at.Take("下午") || at.Take("PM") || at.Take("pm") ? 2 : 0;
    };
    int part = half();
    at.SkipBlanks();
    int hour = at.Number();
    if (hour < 0 || !at.Take(":"))
        return false;
    const int minute = at.Number(), second = at.Take(":") ? at.Number() : 0;
    if (minute < 0 || second < 0)
        return false;
    // The word after the time is looked for only when there was none before it.
    part = part ? part : half();
    if (part && (hour < 1 || hour > 12))
        return false;
    // 12 AM becomes 0, 12 PM stays 12 and 1 PM becomes 13.
    if (part)
        hour = hour % 12 + (part == 2 ? 12 : 0);
    time.wHour = static_cast<WORD>(hour);
    time.wMinute = static_cast<WORD>(minute);
    time.wSecond = static_cast<WORD>(second);
    in = at;
    return true;
}

}

// --- spans ---

// Parts are those of the nearest whole second.
LONG COleDateTimeSpan::GetDays() const { return static_cast<LONG>(std::llround(m_span * 86400) / 86400); }
// The remainder keeps the sign: -1.25 days is -108000 seconds, which gives -1 day and -6 hours.
int COleDateTimeSpan::GetHours() const { return static_cast<int>(std::llround(m_span * 86400) / 3600 % 24); }
int COleDateTimeSpan::GetMinutes() const { return static_cast<int>(std::llround(m_span * 86400) / 60 % 60); }
int COleDateTimeSpan::GetSeconds() const { return static_cast<int>(std::llround(m_span * 86400) % 60); }

// --- dates ---

COleDateTime::COleDateTime(time_t time)
{
    SYSTEMTIME parts;
    CTime(time).GetAsSystemTime(parts);
    *this = parts;
}

COleDateTime::COleDateTime(const SYSTEMTIME& t)
{
    // Milliseconds and the day of the week are not taken over.
    SetDateTime(t.wYear, t.wMonth, t.wDay, t.wHour, t.wMinute, t.wSecond);
}

COleDateTime COleDateTime::GetCurrentTime()
{
    SYSTEMTIME now;
    GetLocalTime(&now);
    return now;
}

BOOL COleDateTime::GetAsSystemTime(SYSTEMTIME& time) const
{
    // Without a valid date in range, the caller's time stays as it was.
    const auto parts = m_status == valid ? partsOf(m_dt) : std::nullopt;
    if (parts)
        time = *parts;
    return parts.has_value();
}

int COleDateTime::Part(WORD SYSTEMTIME::*part) const
{
    SYSTEMTIME time;
    return GetAsSystemTime(time) ? time.*part : -1;
}

int COleDateTime::GetDayOfYear() const
{
    SYSTEMTIME t;
    if (!GetAsSystemTime(t))
        return -1;
    return static_cast<int>(kernel::DayNumber(t.wYear, t.wMonth, t.wDay) - kernel::DayNumber(t.wYear, 1, 1)) + 1;
}

// Returns 0 on success, the reverse of ParseDateTime. Parts that make no date leave the value 0
// and the status invalid.
int COleDateTime::SetDateTime(int year, int month, int day, int hour, int minute, int second)
{
    // Clamping keeps 65537 from wrapping round to 1. It also turns negatives into 0, which is a
    // real hour, minute or second, so those are tested unclamped below.
    const auto word = [](int number) { return static_cast<WORD>(std::clamp(number, 0, 0xFFFF)); };
    const SYSTEMTIME time {word(year), word(month), 0, word(day), word(hour), word(minute), word(second), 0};
    const bool exists = year >= 100 && year <= 9999 && hour >= 0 && minute >= 0 && second >= 0 && kernel::IsTime(time);
    m_status = exists ? valid : invalid;
    m_dt = exists ? folded(static_cast<double>(kernel::DayNumber(year, month, day) - kFirstDay)
                           + (hour * 3600 + minute * 60 + second) / 86400.0)
                  : 0;
    return !exists;
}

BOOL COleDateTime::ParseDateTime(LPCSTR text, DWORD flags, LCID)
{
    // A text with only a time falls on the first day, so its value is the bare fraction.
    SYSTEMTIME time {1899, 12, 0, 30, 0, 0, 0, 0};
    Reader in {text ? text : ""};
    in.SkipBlanks();
    const bool date = readDate(in, time);
    in.SkipBlanks();
    const bool clock = readTime(in, time);
    in.SkipBlanks();
    // Anything left over refuses the whole text. Only the status changes then; m_dt keeps its old
    // value.
    if (*in.p || (!date && !clock)) {
        m_status = invalid;
        return FALSE;
    }
    if (flags & VAR_DATEVALUEONLY)
        time.wHour = time.wMinute = time.wSecond = 0;
    if (flags & VAR_TIMEVALUEONLY)
        time.wYear = 1899, time.wMonth = 12, time.wDay = 30;
    *this = time;
    // The assignment went through SetDateTime, which may still refuse numbers that the readers let
    // pass.
    return m_status == valid;
}

// 2008-1-5 13:04:05; midnight and the first day are left out.
CString COleDateTime::Format(DWORD flags, LCID) const
{
    SYSTEMTIME t;
    if (!GetAsSystemTime(t))
        return m_status == null ? "" : "无效的日期时间";
    const bool hasClock = t.wHour || t.wMinute || t.wSecond,
               hasDate = t.wYear != 1899 || t.wMonth != 12 || t.wDay != 30;
    CString date, clock;
    date.Format("%d-%d-%d", t.wYear, t.wMonth, t.wDay);
    clock.Format("%d:%02d:%02d", t.wHour, t.wMinute, t.wSecond);
    if (flags & VAR_DATEVALUEONLY)
        return date;
    // The first day at midnight lacks both parts and comes out as 0:00:00.
    if (flags & VAR_TIMEVALUEONLY || !hasDate)
        return clock;
    return hasClock ? date + " " + clock : date;
}

CString COleDateTime::Format(LPCSTR format) const
{
    SYSTEMTIME t;
    if (!GetAsSystemTime(t))
        return m_status == null ? "" : "无效的日期时间";
    tm time {};
    time.tm_year = t.wYear - 1900;
    time.tm_mon = t.wMonth - 1;
    time.tm_mday = t.wDay;
    time.tm_hour = t.wHour;
    time.tm_min = t.wMinute;
    time.tm_sec = t.wSecond;
    time.tm_wday = t.wDayOfWeek;
    // tm counts the days of the year from 0, GetDayOfYear from 1.
    time.tm_yday = GetDayOfYear() - 1;
    return TimeText(format, time);
}

COleDateTime COleDateTime::operator+(const COleDateTimeSpan& span) const
{
    // Half a day after -1.25 is -0.75 + 0.5 = -0.25 in straight days, folded to -1.75: six in the
    // evening of the same day. Adding to the folded number would land on the first day.
    COleDateTime sum = folded(straight(m_dt) + span.m_span);
    const bool known = m_status == valid && span.m_status == COleDateTimeSpan::valid;
    // Null outranks invalid, here and in the difference of two dates.
    if (m_status == null || span.m_status == COleDateTimeSpan::null)
        sum.m_status = null;
    else if (!known || !partsOf(sum.m_dt))
        sum.m_status = invalid;
    return sum;
}

COleDateTime COleDateTime::operator-(const COleDateTimeSpan& span) const
{
    COleDateTimeSpan back = -span.m_span;
    // Negating the number does not carry the status over.
    back.m_status = span.m_status;
    return *this + back;
}

COleDateTimeSpan COleDateTime::operator-(const COleDateTime& from) const
{
    // From -1.25 to 0.25 is exactly one day, since 0.25 - -0.75 = 1; the folded numbers would give
    // 1.5.
    COleDateTimeSpan span = straight(m_dt) - straight(from.m_dt);
    if (m_status == null || from.m_status == null)
        span.m_status = COleDateTimeSpan::null;
    else if (m_status == invalid || from.m_status == invalid)
        span.m_status = COleDateTimeSpan::invalid;
    return span;
}

bool COleDateTime::operator<(const COleDateTime& other) const { return straight(m_dt) < straight(other.m_dt); }
