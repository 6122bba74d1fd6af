/*
 * Puts month calendars on the page, hands the host's calls to the calendar with the given id and
 * reports a new selection to the listener. The calls go through WithMonthCal, whose answer is
 * false unless a call says otherwise. Dates cross this interface as text: they are parsed on the
 * way in and written out on the way back, and a date that cannot be parsed or read makes the call
 * fail.
 */
#include "container/families/MonthCalFamily.h"

#include "RegisteredMessages.h"
#include "controls/dates/XMonthCalCtrl.h"

BEGIN_MESSAGE_MAP(MonthCalFamily, XPagingFamily)
    ON_REGISTERED_MESSAGE(MONTHCAL_SELCHANGED, OnMonthCalSelChanged)
END_MESSAGE_MAP()

MonthCalFamily::MonthCalFamily()
{
    Of(WT_MonthCal).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->MonthCal_AddWnd(x, y, width, height, id);
    };
    Of(WT_MonthCal).flush = [this](int id) { WithMonthCal(id, Pass(&CXMonthCalCtrl::Flush)); };
}

LRESULT MonthCalFamily::OnMonthCalSelChanged(WPARAM, LPARAM window)
{
    // The message brings the window, not the id or the date. The id is looked up and the date read
    // from the calendar itself; if that fails, the listener hears nothing and the answer is -1.
    const int id = GetWndIDByHwnd(window);
    std::string date;
    return MonthCal_GetCurSel32(id, date) ? TellPostedOf(id, &CContainerListener::OnMonthCalSelChanged, date) : -1;
}

bool MonthCalFamily::MonthCal_AddWnd(int x, int y, int width, int height, int& id)
{
    const auto make = [this](const CRect& rect, UINT control) {
        auto calendar = std::make_unique<CXMonthCalCtrl>();
        // MCS_DAYSTATE lets the control show single days in bold, which MonthCal_BOLDDAY relies
        // on; MCS_NOTODAY leaves out the line with today's date.
        constexpr DWORD kStyle = WS_CHILD | WS_VISIBLE | WS_TABSTOP | MCS_DAYSTATE | MCS_NOTODAY;
        // If Create fails, the unique_ptr deletes the object and Add gets null.
        return calendar->Create(kStyle, rect, this, control) ? std::move(calendar) : nullptr;
    };
    return Add<CXMonthCalCtrl>(WT_MonthCal, x, y, width, height, id, make)
           && WithMonthCal(id, Pass(&CXMonthCalCtrl::Flush)); // it may have waited since yesterday
}

bool MonthCalFamily::MonthCal_SetColor32(int id, int index, COLORREF colour)
{
    constexpr int kColours = 6;
    // Indexes 0 to 5 go on to the calendar; -1 or 6 answers false without touching it.
    return index >= 0 && index < kColours
           && WithMonthCal(id, [&](CXMonthCalCtrl& calendar) { calendar.SetColor(index, colour); });
}

bool MonthCalFamily::MonthCal_BOLDDAY(int id, int year, int month, int day, bool redraw)
{
    return WithMonthCal(id, Pass(&CXMonthCalCtrl::AddBoldDay, year, month, day, redraw));
}

bool MonthCalFamily::MonthCal_SelToday(int id) { return WithMonthCal(id, Pass(&CXMonthCalCtrl::SelToday)); }

bool MonthCalFamily::MonthCal_SetCurSel32(int id, const std::string& date)
{
    return WithMonthCal(id, [&](CXMonthCalCtrl& calendar) {
        COleDateTime day;
        // The order matters: SetCurSel runs only with a day that was really parsed.
        return GetDateTimeByFormatStr(day, date, "") && calendar.SetCurSel(day);
    });
}

bool MonthCalFamily::MonthCal_GetCurSel32(int id, std::string& date)
{
    return WithMonthCal(id, [&](CXMonthCalCtrl& calendar) {
        SYSTEMTIME day {};
        if (!calendar.GetCurSel(&day))
            return false;
        CString text;
        // Month and day are padded to two digits, so 5 March 2024 becomes 20240305. When there is
        // no selection, date keeps what the caller had in it.
        text.Format("%d%02d%02d", day.wYear, day.wMonth, day.wDay);
        date = text;
        return true;
    });
}

bool MonthCalFamily::MonthCal_SetRange32(int id, const std::string& from, const std::string& to)
{
    return WithMonthCal(id, [&](CXMonthCalCtrl& calendar) {
        COleDateTime first, last;
        // Both ends must parse before SetRange is called, so one bad date leaves the old range in
        // place.
        return GetDateTimeByFormatStr(first, from, "") && GetDateTimeByFormatStr(last, to, "")
               && calendar.SetRange(&first, &last);
    });
}

bool MonthCalFamily::MonthCal_GetRange32(int id, std::string& from, std::string& to)
{
    return WithMonthCal(id, [&](CXMonthCalCtrl& calendar) {
        COleDateTime first, last;
        std::string time;
        if (!calendar.GetRange(&first, &last))
            return false;
        GetFormatStrByDateTime(first, from, time);
        GetFormatStrByDateTime(last, to, time);
        return true;
    });
}

bool MonthCalFamily::MonthCal_GetCurShowRange(int id, int flag, std::string& from, std::string& to)
{
    return WithMonthCal(id, [&](CXMonthCalCtrl& calendar) {
        COleDateTime first, last;
        std::string time;
        // The flag is passed on as it is and decides which range GetMonthRange reports.
        if (!calendar.GetMonthRange(first, last, flag))
            return false;
        GetFormatStrByDateTime(first, from, time);
        GetFormatStrByDateTime(last, to, time);
        return true;
    });
}
