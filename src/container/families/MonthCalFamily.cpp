#include "container/families/MonthCalFamily.h"

#include "RegisteredMessages.h"

BEGIN_MESSAGE_MAP(MonthCalFamily, XPagingFamily)
    ON_REGISTERED_MESSAGE(MONTHCAL_SELCHANGED, OnMonthCalSelChanged)
END_MESSAGE_MAP()

MonthCalFamily::MonthCalFamily()
{
    Of(WT_MonthCal).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->MonthCal_AddWnd(x, y, width, height, id);
    };
}

LRESULT MonthCalFamily::OnMonthCalSelChanged(WPARAM, LPARAM window)
{
    const int id = GetWndIDByHwnd(window);
    std::string date;
    return MonthCal_GetCurSel32(id, date) ? TellOf(id, &CContainerListener::OnMonthCalSelChanged, date) : -1;
}
