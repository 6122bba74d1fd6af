// A month calendar with days in bold, which posts MONTHCAL_SELCHANGED to its parent when the person picks another day.
#pragma once

#include "afxdtctl.h"

class CXMonthCalCtrl : public CMonthCalCtrl
{
public:
    CXMonthCalCtrl();

    void AddBoldDay(int year, int month, int day, BOOL refresh); // what is no month or day is ignored
    void RefreshBoldDays();
    void SelToday(); // tells nobody
    void Flush();    // as new: today, no bold days, the colours and the range that it came with
    static int MakeDateKey(int year, int month, int day) { return year * 10000 + month * 100 + day; }

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnSize(UINT type, int width, int height);
    void OnGetDayState(NMHDR*, LRESULT* result);
    void OnSelChange(NMHDR*, LRESULT* result);
    DECLARE_MESSAGE_MAP()

private:
    struct Day
    {
        int year, month, day;
    };
    std::vector<MONTHDAYSTATE> BoldDays(const SYSTEMTIME& first, int months) const;

    static constexpr int kColours = 6;
    COLORREF m_colours[kColours] {}; // when it was made
    std::vector<Day> m_boldDays;
    Day m_selected {0, 0, 0}; // as last told
};
