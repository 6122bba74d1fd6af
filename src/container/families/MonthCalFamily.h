// Month calendars. Still to come.
#pragma once

#include "container/families/XPagingFamily.h"

class MonthCalFamily : public XPagingFamily
{
public:
    bool MonthCal_AddWnd(int x, int y, int width, int height, int& id) override { return false; }
    bool MonthCal_SetColor32(int id, int index, COLORREF colour) override { return false; }
    bool MonthCal_BOLDDAY(int id, int year, int month, int day, bool redraw) override { return false; }
    bool MonthCal_SelToday(int id) override { return false; }
    bool MonthCal_SetCurSel32(int id, const std::string& date) override { return false; }
    bool MonthCal_GetCurSel32(int id, std::string& date) override { return false; }
    bool MonthCal_SetRange32(int id, const std::string& from, const std::string& to) override { return false; }
    bool MonthCal_GetRange32(int id, std::string& from, std::string& to) override { return false; }
    bool MonthCal_GetCurShowRange(int id, int flag, std::string& from, std::string& to) override { return false; }

protected:
    MonthCalFamily();
    LRESULT OnMonthCalSelChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()
};
