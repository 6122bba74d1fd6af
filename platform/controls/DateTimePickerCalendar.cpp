// The calendar that drops down from a date-time picker. The picker keeps the focus and the capture, and passes
// on what is meant for the calendar; a press anywhere else closes it.

#include "controls/DateTimePicker.h"

#include <algorithm>

namespace controls {

void DateTimePicker::Drop()
{
    if (Has(DTS_UPDOWN) || IsDropped() || !Finish())
        return;
    m_calendar = CreateWindowEx(WS_EX_TOOLWINDOW, MONTHCAL_CLASS, "", WS_POPUP | WS_BORDER, 0, 0, 0, 0, m_window,
                                nullptr, nullptr, nullptr);
    if (!Lives()) // it went while its calendar came
        DestroyWindow(std::exchange(m_calendar, nullptr));
    if (!m_calendar)
        return;
    SendMessage(m_calendar, WM_SETFONT, reinterpret_cast<WPARAM>(Font()), FALSE);
    SYSTEMTIME limits[2] = {m_minimum, m_maximum};
    SendMessage(m_calendar, MCM_SETRANGE, m_limits, reinterpret_cast<LPARAM>(limits));
    SendMessage(m_calendar, MCM_SETCURSEL, 0, reinterpret_cast<LPARAM>(&m_time));
    Notify(DTN_DROPDOWN);
    if (!Lives() || !IsDropped())
        return;

    RECT size {};
    SendMessage(m_calendar, MCM_GETMINREQRECT, 0, reinterpret_cast<LPARAM>(&size));
    const POINT at = CalendarPlace({size.right, size.bottom});
    SetWindowPos(m_calendar, HWND_TOP, at.x, at.y, size.right, size.bottom, SWP_NOACTIVATE | SWP_SHOWWINDOW);
    SetCapture(m_window);
    Repaint();
}

// Below the field, or above it where the screen ends.
POINT DateTimePicker::CalendarPlace(SIZE size) const
{
    RECT own;
    GetWindowRect(m_window, &own);
    const int x = Has(DTS_RIGHTALIGN) ? own.right - size.cx : own.left;
    const int y = own.bottom + size.cy <= GetSystemMetrics(SM_CYSCREEN) ? own.bottom : own.top - size.cy;
    return {std::clamp(x, 0, std::max(0, GetSystemMetrics(SM_CXSCREEN) - static_cast<int>(size.cx))), std::max(0, y)};
}

void DateTimePicker::CloseUp()
{
    const HWND calendar = std::exchange(m_calendar, nullptr);
    if (!calendar)
        return;
    if (GetCapture() == m_window || GetCapture() == calendar)
        ReleaseCapture();
    DestroyWindow(calendar);
    if (!Lives())
        return;
    Repaint();
    Notify(DTN_CLOSEUP);
}

bool DateTimePicker::PassToCalendar(UINT message, WPARAM keys, POINT at)
{
    POINT inside = at;
    MapWindowPoints(m_window, m_calendar, &inside, 1);
    RECT area;
    GetClientRect(m_calendar, &area);
    if (!PtInRect(&area, inside))
        return false;
    SendMessage(m_calendar, message, keys, MAKELPARAM(inside.x, inside.y));
    return true;
}

void DateTimePicker::CalendarNotice(UINT code)
{
    if (code == NM_RELEASEDCAPTURE)
        SetCapture(m_window);
    else if (code == MCN_SELECT)
        PickFromCalendar();
}

// Owners know a pick by two reports that come while the calendar is still there.
void DateTimePicker::PickFromCalendar()
{
    SYSTEMTIME picked;
    SendMessage(m_calendar, MCM_GETCURSEL, 0, reinterpret_cast<LPARAM>(&picked));
    picked.wHour = m_time.wHour, picked.wMinute = m_time.wMinute, picked.wSecond = m_time.wSecond;
    picked.wMilliseconds = m_time.wMilliseconds;
    picked = NearestAllowed(picked); // on the first or last day the hour may be outside
    const bool changed = Seconds(picked) != Seconds(m_time);
    if (!Change(picked) || (changed && !Report()))
        return;
    CloseUp();
}
}
