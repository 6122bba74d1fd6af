// Texts of the interface that mean links, dates and times.
#include "container/Container.h"

#include "afxdtctl.h"
#include "text/Links.h"

bool CZAMContainer::IsLegalUrl(const CString& text) const { return HasLinkPrefix(text); }
int CZAMContainer::OpenUrl(const char* url) const { return OpenLink(url, SW_SHOWDEFAULT); }

void CZAMContainer::GetFormatStrByDateTime(const COleDateTime& value, std::string& date, std::string& time)
{
    date = value.Format("%Y%m%d");
    time = value.Format("%H%M%S");
}

// A date of another length than eight digits means today, a time of another length than six midnight.
bool CZAMContainer::GetDateTimeByFormatStr(COleDateTime& value, const std::string& date, const std::string& time)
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

bool CZAMContainer::GetDateTime_DateTime(CDateTimeCtrl* control, std::string& date, std::string& time)
{
    COleDateTime value;
    if (!control || !control->GetTime(value))
        return false;
    GetFormatStrByDateTime(value, date, time);
    return true;
}

bool CZAMContainer::SetDateTime_DateTime(CDateTimeCtrl* control, const std::string& date, const std::string& time)
{
    COleDateTime value;
    return control && GetDateTimeByFormatStr(value, date, time) && control->SetTime(value);
}

bool CZAMContainer::SetRange32_DateTime(CDateTimeCtrl* control, const std::string& fromDate,
                                        const std::string& fromTime, const std::string& toDate,
                                        const std::string& toTime)
{
    COleDateTime from, to;
    return control && GetDateTimeByFormatStr(from, fromDate, fromTime) && GetDateTimeByFormatStr(to, toDate, toTime)
        && control->SetRange(&from, &to);
}

bool CZAMContainer::GetRange32_DateTime(CDateTimeCtrl* control, std::string& fromDate, std::string& fromTime,
                                        std::string& toDate, std::string& toTime)
{
    COleDateTime from, to;
    if (!control || !control->GetRange(&from, &to))
        return false;
    GetFormatStrByDateTime(from, fromDate, fromTime);
    GetFormatStrByDateTime(to, toDate, toTime);
    return true;
}
