/*
 * Converts between clock readings, broken-down dates and 64-bit file times, which count
 * 100-nanosecond ticks from 1 January 1601 in two 32-bit halves.
 */
#include "kernel/Clock.h"
#include "kernel/Dates.h"
#include "win/kernel.h"

#include <ctime>

namespace {

constexpr int64_t kTicksPerMillisecond = 10'000, kTicksPerDay = 86'400'000 * kTicksPerMillisecond;
constexpr int64_t kFirstDay = kernel::DayNumber(1601, 1, 1);

}

DWORD GetTickCount() { return static_cast<DWORD>(kernel::Ticks()); }

void GetLocalTime(SYSTEMTIME* time)
{
    // Milliseconds since 1970: the quotient by 1000 gives the date and time, the remainder the
    // milliseconds.
    const int64_t now = kernel::WallClock();
    const time_t seconds = now / 1000;
    tm local;
    *time = kernel::TimeOf(*localtime_r(&seconds, &local), now % 1000);
}

BOOL SystemTimeToFileTime(const SYSTEMTIME* time, FILETIME* file)
{
    if (!kernel::IsTime(*time) || time->wYear < 1601) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    // 2 January 1601, 00:00:00.001 gives 864,000,010,000 ticks, stored as high 201 and low
    // 711,583,504.
    const int64_t ticks = (kernel::DayNumber(time->wYear, time->wMonth, time->wDay) - kFirstDay) * kTicksPerDay
                          + kernel::MillisecondOfDay(*time) * kTicksPerMillisecond;
    *file = {static_cast<DWORD>(ticks), static_cast<DWORD>(ticks >> 32)};
    return TRUE;
}

BOOL FileTimeToSystemTime(const FILETIME* file, SYSTEMTIME* time)
{
    const int64_t ticks = static_cast<int64_t>(file->dwHighDateTime) << 32 | file->dwLowDateTime;
    // Negative means that the top bit of the high half is set.
    if (ticks < 0) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    *time = kernel::TimeOf(kFirstDay + ticks / kTicksPerDay, ticks % kTicksPerDay / kTicksPerMillisecond);
    return TRUE;
}
