// The scroll bars of an extended grid: they move its top row and its left column. Above 1000 rows to scroll, the
// vertical one counts in thousandths of the way. Sections 5 (horizontal) and 6 (vertical) in the grid's notices.
#pragma once

#include "StdAfx.h"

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
    double m_positionsARow = 1.0, m_rowsAPosition = 1.0;
    long m_maxTopRow = -2; // with which the range was last set, as the next two
    int m_scrollMode = -2;
    int m_lockedRows = -2;
    long m_trackedRow = 0; // under the dragged thumb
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
    int m_maxLeftCol = -1; // with which the range was last set, as the next
    int m_lockedCols = -1;
    int m_trackedCol = 0; // under the dragged thumb
};
