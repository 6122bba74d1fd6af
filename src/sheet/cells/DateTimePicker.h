// A cell with a date and a button that opens a month calendar below it. The cell keeps the date as text, as the user's
// locale writes it; a derived type may write and read it otherwise.
//
// The grid hears 201 with the calendar's settings before it shows, and may change them; and 200 with the day that was
// picked and its text, before the cell takes that text.
#pragma once

#include "sheet/cells/CellParts.h"

#include "afxdisp.h"
#include "afxdtctl.h"

struct _tagUGCTCONVERTDATE
{
    COleDateTime date;
    CString text; // the cell's from now on
};
typedef _tagUGCTCONVERTDATE UGCTCONVERTDATE;

struct _tagUGCTMONTHCALSETTINGS
{
    DWORD style;        // MCS_WEEKNUMBERS, MCS_NOTODAYCIRCLE, MCS_NOTODAY
    int firstDayOfWeek; // 0 is Monday
    int monthDelta;     // how far the arrows scroll
    CSize dimension;    // months across and down, 12 at most
    LOGFONT font;
    COLORREF background, text, monthBackground, titleText, titleBackground, trailingText;
    COleDateTime date; // the day first selected
};
typedef _tagUGCTMONTHCALSETTINGS UGCTMONTHCALSETTINGS;

class AFX_EXT_CLASS CUGCTDateTimePicker : public SheetButtonCell
{
public:
    CUGCTDateTimePicker();

    int DisplayMonthCalendar(); // for the current cell; answers when it has closed. 1: there is none

    // Both answer 1 when it was done. The size leaves room for the frame.
    static int SetMonthCalDimension(CMonthCalCtrl* cal, CSize dimension, CSize margin);
    static int GetMonthCalReqRect(CMonthCalCtrl* cal, RECT* rect, int cols, int rows);

    LPCSTR GetName() override { return "Date-Time Picker"; }
    const UGID* GetUGID() override;
    int OnLClicked(int col, long row, int updn, RECT* rect, POINT* point) override;
    int OnDClicked(int col, long row, RECT* rect, POINT* point) override { return PressAgain(col, row, rect, point); }
    int OnKeyDown(int col, long row, UINT* vcKey) override;
    int OnCharDown(int col, long row, UINT* vcKey) override;
    int OnMouseMove(int col, long row, POINT* point, UINT flags) override;
    void OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current) override;
    void OnKillFocus(int col, long row, CUGCell* cell) override {}

    virtual void ConvertDateToString(COleDateTime& date, CString& text);
    virtual BOOL ConvertStringToDate(CString& text, COleDateTime& date);
    virtual void AdjustMonthCalPosition(RECT* rect); // on the screen: into the part that can be seen

private:
    bool IsOpen() const { return ::IsWindow(m_calendar); }
    int OpenCalendar(int col, long row);
    void Follow(const SheetPlace&, CMonthCalCtrl&); // its cell; it closes when that no longer shows
    void Close(CMonthCalCtrl&);
    // False: who heard of it has ended it.
    bool ShowCalendar(const SheetPlace&, CMonthCalCtrl&, CFont&, const COleDateTime& date);
    bool PickDay(CMonthCalCtrl&, COleDateTime& day, MSG& heldBack);
    void Store(const SheetPlace&, const COleDateTime& day);

    HWND m_calendar = nullptr; // the last one
    bool m_isClosing = false;  // the press that closed it is on its way to its window
    int m_lastCol = -1;        // the cell whose calendar it was
    long m_lastRow = -1;
};
