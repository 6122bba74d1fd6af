#include "afxdtctl.h"

IMPLEMENT_DYNAMIC(CMonthCalCtrl, CWnd)
IMPLEMENT_DYNAMIC(CDateTimeCtrl, CWnd)

namespace {

SYSTEMTIME ToSystem(const CTime& time)
{
    SYSTEMTIME system {};
    time.GetAsSystemTime(system);
    return system;
}

COleDateTime FromSystem(const SYSTEMTIME& system, bool set = true)
{
    if (set)
        return COleDateTime(system);
    COleDateTime none;
    none.SetStatus(COleDateTime::null);
    return none;
}

// Sends the limits that are given, as both controls take them.
template <class Time, class Convert>
BOOL SendRange(const CWnd& control, UINT message, const Time* minimum, const Time* maximum, Convert convert)
{
    SYSTEMTIME limits[2] {};
    if ((minimum && !convert(*minimum, limits[0])) || (maximum && !convert(*maximum, limits[1])))
        return FALSE;
    const UINT which = (minimum ? GDTR_MIN : 0) | (maximum ? GDTR_MAX : 0);
    return static_cast<BOOL>(control.SendMessage(message, which, reinterpret_cast<LPARAM>(limits)));
}

BOOL FromOle(const COleDateTime& time, SYSTEMTIME& system) { return time.GetAsSystemTime(system); }
BOOL FromTime(const CTime& time, SYSTEMTIME& system) { return time.GetAsSystemTime(system); }
BOOL FromItself(const SYSTEMTIME& time, SYSTEMTIME& system) { return system = time, TRUE; }

DWORD ReadRange(const CWnd& control, UINT message, COleDateTime* minimum, COleDateTime* maximum)
{
    SYSTEMTIME limits[2] {};
    const auto which = static_cast<DWORD>(control.SendMessage(message, 0, reinterpret_cast<LPARAM>(limits)));
    if (minimum)
        *minimum = FromSystem(limits[0], which & GDTR_MIN);
    if (maximum)
        *maximum = FromSystem(limits[1], which & GDTR_MAX);
    return which;
}
}

// --- the month calendar ---

BOOL CMonthCalCtrl::Create(DWORD style, const POINT& at, CWnd* parent, UINT id)
{
    return Create(style, CRect(at, CSize(0, 0)), parent, id) && SizeMinReq();
}

BOOL CMonthCalCtrl::SizeMinReq(BOOL repaint)
{
    RECT size;
    return GetMinReqRect(&size)
           && ::SetWindowPos(m_hWnd, nullptr, 0, 0, size.right, size.bottom,
                             SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | (repaint ? 0 : SWP_NOREDRAW));
}

BOOL CMonthCalCtrl::GetCurSel(CTime& date) const
{
    SYSTEMTIME system;
    if (!GetCurSel(&system))
        return FALSE;
    date = CTime(system);
    return TRUE;
}

BOOL CMonthCalCtrl::SetCurSel(const CTime& date)
{
    const SYSTEMTIME system = ToSystem(date);
    return SetCurSel(&system);
}

BOOL CMonthCalCtrl::GetCurSel(COleDateTime& date) const
{
    SYSTEMTIME system;
    if (!GetCurSel(&system))
        return FALSE;
    date = COleDateTime(system);
    return TRUE;
}

BOOL CMonthCalCtrl::SetCurSel(const COleDateTime& date)
{
    SYSTEMTIME system;
    return date.GetAsSystemTime(system) && SetCurSel(&system);
}

BOOL CMonthCalCtrl::GetToday(CTime& date) const
{
    SYSTEMTIME system;
    if (!GetToday(&system))
        return FALSE;
    date = CTime(system);
    return TRUE;
}

void CMonthCalCtrl::SetToday(const CTime& date)
{
    const SYSTEMTIME system = ToSystem(date);
    SetToday(&system);
}

BOOL CMonthCalCtrl::SetRange(const SYSTEMTIME* minimum, const SYSTEMTIME* maximum)
{
    return SendRange(*this, MCM_SETRANGE, minimum, maximum, FromItself);
}
BOOL CMonthCalCtrl::SetRange(const COleDateTime* minimum, const COleDateTime* maximum)
{
    return SendRange(*this, MCM_SETRANGE, minimum, maximum, FromOle);
}

DWORD CMonthCalCtrl::GetRange(SYSTEMTIME* minimum, SYSTEMTIME* maximum) const
{
    SYSTEMTIME limits[2] {};
    const auto which = static_cast<DWORD>(SendMessage(MCM_GETRANGE, 0, reinterpret_cast<LPARAM>(limits)));
    if (minimum)
        *minimum = limits[0];
    if (maximum)
        *maximum = limits[1];
    return which;
}

DWORD CMonthCalCtrl::GetRange(COleDateTime* minimum, COleDateTime* maximum) const
{
    return ReadRange(*this, MCM_GETRANGE, minimum, maximum);
}

int CMonthCalCtrl::GetMonthRange(SYSTEMTIME* first, SYSTEMTIME* last, DWORD kind) const
{
    SYSTEMTIME limits[2] {};
    const int months = static_cast<int>(SendMessage(MCM_GETMONTHRANGE, kind, reinterpret_cast<LPARAM>(limits)));
    if (first)
        *first = limits[0];
    if (last)
        *last = limits[1];
    return months;
}

int CMonthCalCtrl::GetMonthRange(COleDateTime& first, COleDateTime& last, DWORD kind) const
{
    SYSTEMTIME from, to;
    const int months = GetMonthRange(&from, &to, kind);
    first = COleDateTime(from);
    last = COleDateTime(to);
    return months;
}

BOOL CMonthCalCtrl::SetFirstDayOfWeek(int day, int* previous)
{
    const LRESULT before = SendMessage(MCM_SETFIRSTDAYOFWEEK, 0, day);
    if (previous)
        *previous = LOWORD(before);
    return HIWORD(before);
}

int CMonthCalCtrl::GetFirstDayOfWeek(BOOL* set) const
{
    const LRESULT day = SendMessage(MCM_GETFIRSTDAYOFWEEK);
    if (set)
        *set = HIWORD(day);
    return LOWORD(day);
}

// --- the date-time picker ---

DWORD CDateTimeCtrl::GetTime(CTime& time) const
{
    SYSTEMTIME system;
    const DWORD kind = GetTime(&system);
    if (kind == GDT_VALID)
        time = CTime(system);
    return kind;
}

BOOL CDateTimeCtrl::GetTime(COleDateTime& time) const
{
    SYSTEMTIME system;
    const bool valid = GetTime(&system) == GDT_VALID;
    time = FromSystem(system, valid);
    return valid;
}

BOOL CDateTimeCtrl::SetTime(const CTime* time)
{
    if (!time)
        return SetTime(static_cast<const SYSTEMTIME*>(nullptr));
    const SYSTEMTIME system = ToSystem(*time);
    return SetTime(&system);
}

BOOL CDateTimeCtrl::SetTime(const COleDateTime& time)
{
    SYSTEMTIME system;
    return time.GetAsSystemTime(system) && SetTime(&system);
}

BOOL CDateTimeCtrl::SetRange(const CTime* minimum, const CTime* maximum)
{
    return SendRange(*this, DTM_SETRANGE, minimum, maximum, FromTime);
}
BOOL CDateTimeCtrl::SetRange(const COleDateTime* minimum, const COleDateTime* maximum)
{
    return SendRange(*this, DTM_SETRANGE, minimum, maximum, FromOle);
}
DWORD CDateTimeCtrl::GetRange(COleDateTime* minimum, COleDateTime* maximum) const
{
    return ReadRange(*this, DTM_GETRANGE, minimum, maximum);
}
