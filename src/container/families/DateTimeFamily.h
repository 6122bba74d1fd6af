// Date and time fields.
#pragma once

#include "container/families/SpinFamily.h"

class CDateTimeCtrl;
class CXDateTimeCtrl;
class COleDateTime;

class DateTimeFamily : public SpinFamily
{
public:
    bool DateTime_AddWnd(int x, int y, int width, int height, int& id, int format, bool upDown) override;
    bool DateTime_GetDateTime(int id, std::string& date, std::string& time) override;
    bool DateTime_SetDateTime(int id, const std::string& date, const std::string& time) override;
    bool DateTime_SetRange32(int id, const std::string& fromDate, const std::string& fromTime,
                             const std::string& toDate, const std::string& toTime) override;
    bool DateTime_GetRange32(int id, std::string& fromDate, std::string& fromTime, std::string& toDate,
                             std::string& toTime) override;

protected:
    DateTimeFamily();
    LRESULT OnDateTimeChanged(WPARAM, LPARAM);

    // --- the interface's texts: "20240229" and "093000" ---
    static void GetFormatStrByDateTime(const COleDateTime&, std::string& date, std::string& time);
    static bool GetDateTimeByFormatStr(COleDateTime&, const std::string& date, const std::string& time);
    static bool GetDateTime_DateTime(CDateTimeCtrl*, std::string& date, std::string& time);
    static bool SetDateTime_DateTime(CDateTimeCtrl*, const std::string& date, const std::string& time);
    static bool SetRange32_DateTime(CDateTimeCtrl*, const std::string& fromDate, const std::string& fromTime,
                                    const std::string& toDate, const std::string& toTime);
    static bool GetRange32_DateTime(CDateTimeCtrl*, std::string& fromDate, std::string& fromTime, std::string& toDate,
                                    std::string& toTime);
    DECLARE_MESSAGE_MAP()

private:
    template <class Call, class Answer = bool> Answer WithDateTime(int id, Call call, Answer otherwise = false) const
    {
        return With<CXDateTimeCtrl>(id, WT_DateTime, call, otherwise);
    }
};
