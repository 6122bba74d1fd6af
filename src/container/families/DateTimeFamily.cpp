#include "container/families/DateTimeFamily.h"

#include "RegisteredMessages.h"
#include "afxdtctl.h"

BEGIN_MESSAGE_MAP(DateTimeFamily, SpinFamily)
    ON_REGISTERED_MESSAGE(DATEITEM_CHANGED, OnDateTimeChanged)
END_MESSAGE_MAP()

DateTimeFamily::DateTimeFamily()
{
    Of(WT_DateTime).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->DateTime_AddWnd(x, y, width, height, id, 0, false);
    };
}

LRESULT DateTimeFamily::OnDateTimeChanged(WPARAM, LPARAM window)
{
    const int id = GetWndIDByHwnd(window);
    std::string date, time;
    return DateTime_GetDateTime(id, date, time) ? TellOf(id, &CContainerListener::OnDateTimeChanged, date, time) : -1;
}

void DateTimeFamily::GetFormatStrByDateTime(const COleDateTime& value, std::string& date, std::string& time)
{
    date = value.Format("%Y%m%d");
    time = value.Format("%H%M%S");
}

// A date of another length than eight digits means today, a time of another length than six midnight.
bool DateTimeFamily::GetDateTimeByFormatStr(COleDateTime& value, const std::string& date, const std::string& time)
{
    if (date.size() == 8) {
        const std::string text = date.substr(0, 4) + "-" + date.substr(4, 2) + "-" + date.substr(6);
        if (!value.ParseDateTime(text.c_str(), 0, LOCALE_USER_DEFAULT))
            return false;
    } else {
        value = COleDateTime::GetCurrentTime();
    }
    const auto pair = [&](int at) { return time.size() == 6 ? atoi(time.substr(at, 2).c_str()) : 0; };
    value.SetDateTime(value.GetYear(), value.GetMonth(), value.GetDay(), pair(0), pair(2), pair(4));
    return true;
}

bool DateTimeFamily::GetDateTime_DateTime(CDateTimeCtrl* control, std::string& date, std::string& time)
{
    COleDateTime value;
    if (!control || !control->GetTime(value))
        return false;
    GetFormatStrByDateTime(value, date, time);
    return true;
}

bool DateTimeFamily::SetDateTime_DateTime(CDateTimeCtrl* control, const std::string& date, const std::string& time)
{
    COleDateTime value;
    return control && GetDateTimeByFormatStr(value, date, time) && control->SetTime(value);
}

bool DateTimeFamily::SetRange32_DateTime(CDateTimeCtrl* control, const std::string& fromDate,
                                         const std::string& fromTime, const std::string& toDate,
                                         const std::string& toTime)
{
    COleDateTime from, to;
    return control && GetDateTimeByFormatStr(from, fromDate, fromTime) && GetDateTimeByFormatStr(to, toDate, toTime)
           && control->SetRange(&from, &to);
}

bool DateTimeFamily::GetRange32_DateTime(CDateTimeCtrl* control, std::string& fromDate, std::string& fromTime,
                                         std::string& toDate, std::string& toTime)
{
    COleDateTime from, to;
    if (!control || !control->GetRange(&from, &to))
        return false;
    GetFormatStrByDateTime(from, fromDate, fromTime);
    GetFormatStrByDateTime(to, toDate, toTime);
    return true;
}
