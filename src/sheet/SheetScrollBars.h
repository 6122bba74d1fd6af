// The scroll bars of an extended grid: they move its top row and its left column. Above 1000 rows to scroll, the
// vertical one counts in thousandths of the way. Sections 5 (horizontal) and 6 (vertical) in the grid's notices.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS CUGVScroll : public CScrollBar
{
public:
    CUGVScroll();
    ~CUGVScroll() override;

    void Moved(); // brings range and position up to date
    void Update() { Moved(); }
    void VScroll(UINT code, UINT position); // the grid hands its own notices on

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnRButtonDown(UINT flags, CPoint);
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    DECLARE_MESSAGE_MAP()

private:
    struct Range // what it was last set for
    {
        long maxTopRow = -2;
        int scrollMode = -2, lockedRows = -2, page = 0;
        bool operator==(const Range&) const = default;
    } m_range;
    void SetRange();
    void ShowHint(long row);

    double m_positionsARow = 1.0, m_rowsAPosition = 1.0;
};

class AFX_EXT_CLASS CUGHScroll : public CScrollBar
{
public:
    CUGHScroll();
    ~CUGHScroll() override;

    void Moved(); // brings range and position up to date
    void Update() { Moved(); }
    void HScroll(UINT code, UINT position); // the grid hands its own notices on

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    int OnCreate(LPCREATESTRUCT);
    void OnRButtonDown(UINT flags, CPoint);
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    DECLARE_MESSAGE_MAP()

private:
    struct Range // what it was last set for
    {
        int maxLeftCol = -1, lockedCols = -1, page = 0;
        bool operator==(const Range&) const = default;
    } m_range;
    void ShowHint(int col);
};
