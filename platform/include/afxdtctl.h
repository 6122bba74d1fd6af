// Picking dates and times.
#pragma once

#include "afxcmn.h"
#include "afxdisp.h"

// Turns method calls into window messages for the system's calendar and date picker. The date,
// limits and colours live in the control's window: neither class has a field of its own, so a
// window must exist before a call means anything. Inline methods send SYSTEMTIME records as they
// are, with overloads beside them for CTime and COleDateTime. The picker reaches its drop-down
// calendar as a CMonthCalCtrl.
class CMonthCalCtrl : public CWnd
{
    DECLARE_DYNAMIC(CMonthCalCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(MONTHCAL_CLASS, nullptr, style, rect, parent, id);
    }
    virtual BOOL Create(DWORD style, const POINT& at, CWnd* parent, UINT id); // as large as one month needs
    // Fails on a calendar with the style MCS_MULTISELECT, which has a range selected and not one
    // day.
    BOOL GetCurSel(SYSTEMTIME* date) const { return static_cast<BOOL>(SendMessage(MCM_GETCURSEL, 0, (LPARAM)date)); }
    BOOL SetCurSel(const SYSTEMTIME* date) { return static_cast<BOOL>(SendMessage(MCM_SETCURSEL, 0, (LPARAM)date)); }
    BOOL GetCurSel(CTime&) const;
    BOOL SetCurSel(const CTime&);
    BOOL GetCurSel(COleDateTime&) const;
    BOOL SetCurSel(const COleDateTime&);
    BOOL GetToday(SYSTEMTIME* date) const { return static_cast<BOOL>(SendMessage(MCM_GETTODAY, 0, (LPARAM)date)); }
    BOOL GetToday(CTime&) const;
    // Null goes back to following the system's date.
    void SetToday(const SYSTEMTIME* date) { SendMessage(MCM_SETTODAY, 0, (LPARAM)date); }
    void SetToday(const CTime&);
    // A null limit is none; an unset one comes back with the status null. The answer has GDTR_ bits for those set.
    BOOL SetRange(const SYSTEMTIME* minimum, const SYSTEMTIME* maximum);
    BOOL SetRange(const COleDateTime* minimum, const COleDateTime* maximum);
    DWORD GetRange(SYSTEMTIME* minimum, SYSTEMTIME* maximum) const;
    DWORD GetRange(COleDateTime* minimum, COleDateTime* maximum) const;
    int GetMonthRange(SYSTEMTIME* first, SYSTEMTIME* last, DWORD kind) const; // how many months
    int GetMonthRange(COleDateTime& first, COleDateTime& last, DWORD kind) const;
    int GetMonthDelta() const { return static_cast<int>(SendMessage(MCM_GETMONTHDELTA)); } // how far the arrows scroll
    // Answers the former step; 0 restores the default, a scroll by as many months as are shown.
    int SetMonthDelta(int months) { return static_cast<int>(SendMessage(MCM_SETMONTHDELTA, months)); }
    // Needs MCS_DAYSTATE and one element for each month that GetMonthRange counts with
    // GMR_DAYSTATE, partly shown ones included. Bit 0 is the first day: 0x4001 makes the 1st and
    // the 15th bold.
    BOOL SetDayState(int months, LPMONTHDAYSTATE states)
    {
        return static_cast<BOOL>(SendMessage(MCM_SETDAYSTATE, months, (LPARAM)states));
    }
    BOOL GetMinReqRect(RECT* rect) const { return static_cast<BOOL>(SendMessage(MCM_GETMINREQRECT, 0, (LPARAM)rect)); }
    BOOL SizeMinReq(BOOL repaint = TRUE);
    // The caller sets cbSize and the point in `hit` first; the control fills in the rest.
    DWORD HitTest(MCHITTESTINFO* hit) { return static_cast<DWORD>(SendMessage(MCM_HITTEST, 0, (LPARAM)hit)); }
    COLORREF GetColor(int region) const { return static_cast<COLORREF>(SendMessage(MCM_GETCOLOR, region)); }
    COLORREF SetColor(int region, COLORREF colour)
    {
        return static_cast<COLORREF>(SendMessage(MCM_SETCOLOR, region, colour));
    }
    BOOL SetFirstDayOfWeek(int day, int* previous = nullptr); // 0 is Monday; TRUE when one had been set before
    int GetFirstDayOfWeek(BOOL* set = nullptr) const;
};

class CDateTimeCtrl : public CWnd
{
    DECLARE_DYNAMIC(CDateTimeCtrl)
public:
    virtual BOOL Create(DWORD style, const RECT& rect, CWnd* parent, UINT id)
    {
        return CWnd::Create(DATETIMEPICK_CLASS, nullptr, style, rect, parent, id);
    }
    // Compare the answer with GDT_VALID, which is 0: tested as a truth value, a good date would
    // look like a failure.
    DWORD GetTime(SYSTEMTIME* time) const
    {
        return static_cast<DWORD>(SendMessage(DTM_GETSYSTEMTIME, 0, (LPARAM)time));
    }
    DWORD GetTime(CTime&) const;
    BOOL GetTime(COleDateTime&) const;
    BOOL SetTime(const SYSTEMTIME* time)
    {
        // Null clears the check box and so the date, which takes a picker with DTS_SHOWNONE.
        return static_cast<BOOL>(SendMessage(DTM_SETSYSTEMTIME, time ? GDT_VALID : GDT_NONE, (LPARAM)time));
    }
    BOOL SetTime(const CTime*);
    BOOL SetTime(const COleDateTime&);
    // Null brings back the format of the control's style.
    BOOL SetFormat(LPCSTR format) { return static_cast<BOOL>(SendMessage(DTM_SETFORMAT, 0, (LPARAM)format)); }
    BOOL SetRange(const CTime* minimum, const CTime* maximum);
    BOOL SetRange(const COleDateTime* minimum, const COleDateTime* maximum);
    DWORD GetRange(COleDateTime* minimum, COleDateTime* maximum) const; // as the calendar's
    CMonthCalCtrl* GetMonthCalCtrl() const
    {
        // The window belongs to the picker and goes when the calendar closes, so ask again at the
        // next drop.
        return static_cast<CMonthCalCtrl*>(FromHandle((HWND)SendMessage(DTM_GETMONTHCAL)));
    } // only while it is dropped
};
