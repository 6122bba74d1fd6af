#include "container/families/DateTimeFamily.h"

#include "RegisteredMessages.h"
#include "controls/dates/XDateTimeCtrl.h"

BEGIN_MESSAGE_MAP(DateTimeFamily, SpinFamily)
    ON_REGISTERED_MESSAGE(DATEITEM_CHANGED, OnDateTimeChanged)
END_MESSAGE_MAP()

DateTimeFamily::DateTimeFamily()
{
    Of(WT_DateTime).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->DateTime_AddWnd(x, y, width, height, id, 0, false);
    };
    Of(WT_DateTime).flush = [this](int id) {
        WithDateTime(id, [](CXDateTimeCtrl& field) {
            field.SetRange(static_cast<const COleDateTime*>(nullptr), nullptr);
            field.SetTime(COleDateTime::GetCurrentTime());
            field.SetFormat(nullptr); // the part in which somebody typed is no longer chosen
        });
    };
}

LRESULT DateTimeFamily::OnDateTimeChanged(WPARAM, LPARAM window)
{
    const int id = GetWndIDByHwnd(window);
    std::string date, time;
    return DateTime_GetDateTime(id, date, time) ? TellPostedOf(id, &CContainerListener::OnDateTimeChanged, date, time)
                                                : -1;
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

// Formats: 0 a short date, 1 a long one, 2 a time. Arrows come with the window, and stay.
bool DateTimeFamily::DateTime_AddWnd(int x, int y, int width, int height, int& id, int format, bool upDown)
{
    const DWORD look = format == 1 ? DTS_LONGDATEFORMAT : format == 2 ? DTS_TIMEFORMAT : 0;
    const DWORD arrows = upDown || format == 2 ? DTS_UPDOWN : 0;
    const auto make = [=, this](const CRect& rect, UINT control) {
        auto field = std::make_unique<CXDateTimeCtrl>();
        if (!field->Create(WS_CHILD | WS_VISIBLE | WS_TABSTOP | look | arrows, rect, this, control))
            return std::unique_ptr<CXDateTimeCtrl>();
        field->SetFont(&m_font);
        return field;
    };
    const auto fits = [=](CXDateTimeCtrl& field) { return (field.GetStyle() & DTS_UPDOWN) == arrows; };
    CXDateTimeCtrl* field = Add<CXDateTimeCtrl>(WT_DateTime, x, y, width, height, id, make, fits);
    if (!field)
        return false;
    field->ModifyStyle((DTS_LONGDATEFORMAT | DTS_TIMEFORMAT) & ~DTS_UPDOWN, look);
    field->SetTime(COleDateTime::GetCurrentTime()); // it may have waited since yesterday
    return true;
}

bool DateTimeFamily::DateTime_GetDateTime(int id, std::string& date, std::string& time)
{
    return GetDateTime_DateTime(Window<CXDateTimeCtrl>(id, WT_DateTime), date, time);
}

bool DateTimeFamily::DateTime_SetDateTime(int id, const std::string& date, const std::string& time)
{
    return SetDateTime_DateTime(Window<CXDateTimeCtrl>(id, WT_DateTime), date, time);
}

bool DateTimeFamily::DateTime_SetRange32(int id, const std::string& fromDate, const std::string& fromTime,
                                         const std::string& toDate, const std::string& toTime)
{
    return SetRange32_DateTime(Window<CXDateTimeCtrl>(id, WT_DateTime), fromDate, fromTime, toDate, toTime);
}

bool DateTimeFamily::DateTime_GetRange32(int id, std::string& fromDate, std::string& fromTime, std::string& toDate,
                                         std::string& toTime)
{
    return GetRange32_DateTime(Window<CXDateTimeCtrl>(id, WT_DateTime), fromDate, fromTime, toDate, toTime);
}
