// Month calendars.
#pragma once

#include "container/families/XPagingFamily.h"

// Adds month calendars to the families of controls on a page. The host names a calendar by its id
// and gives and gets dates as text.
class CXMonthCalCtrl;

class MonthCalFamily : public XPagingFamily
{
public:
    bool MonthCal_AddWnd(int x, int y, int width, int height, int& id) override;
    bool MonthCal_SetColor32(int id, int index, COLORREF colour) override;
    bool MonthCal_BOLDDAY(int id, int year, int month, int day, bool redraw) override;
    bool MonthCal_SelToday(int id) override;
    bool MonthCal_SetCurSel32(int id, const std::string& date) override;
    bool MonthCal_GetCurSel32(int id, std::string& date) override;
    bool MonthCal_SetRange32(int id, const std::string& from, const std::string& to) override;
    bool MonthCal_GetRange32(int id, std::string& from, std::string& to) override;
    bool MonthCal_GetCurShowRange(int id, int flag, std::string& from, std::string& to) override;

protected:
    MonthCalFamily();
    LRESULT OnMonthCalSelChanged(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    // Narrows With to calendars, so that an id of another kind is not taken for one. The call may
    // return nothing, as in MonthCal_SetColor32, and still yields a bool that can be chained with
    // &&.
    template <class Call, class Answer = bool> Answer WithMonthCal(int id, Call call, Answer otherwise = false) const
    {
        return With<CXMonthCalCtrl>(id, WT_MonthCal, call, otherwise);
    }
};
