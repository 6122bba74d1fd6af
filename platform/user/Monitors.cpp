/*
 * Treats the whole screen as one monitor with one fixed handle, the sole handle accepted when its
 * rectangles are asked for.
 */
#include "kernel/SystemFacts.h"
#include "win/kernel.h"
#include "win/user.h"

static const HMONITOR kOnlyOne = reinterpret_cast<HMONITOR>(0x10001);

HMONITOR MonitorFromPoint(POINT point, DWORD otherwise)
{
    const SIZE screen = kernel::Facts().screen;
    const RECT all {0, 0, screen.cx, screen.cy};
    // The right and bottom edges lie outside: on a screen 800 wide, x = 799 hits and x = 800 does
    // not.
    return PtInRect(&all, point) || otherwise != MONITOR_DEFAULTTONULL ? kOnlyOne : nullptr;
}

BOOL GetMonitorInfo(HMONITOR monitor, MONITORINFO* info)
{
    if (monitor != kOnlyOne || !info || info->cbSize != sizeof *info) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    const SIZE screen = kernel::Facts().screen;
    info->rcMonitor = {0, 0, screen.cx, screen.cy};
    info->dwFlags = MONITORINFOF_PRIMARY;
    return SystemParametersInfo(SPI_GETWORKAREA, 0, &info->rcWork, 0);
}
