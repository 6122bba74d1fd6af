// The scroll bars of an extended grid: they move its top row and its left column. Above 1000 rows to scroll, the
// vertical one counts in thousandths of the way. Sections 5 (horizontal) and 6 (vertical) in the grid's notices.
#pragma once

#include "sheet/SheetSections.h"
#include "ZAMCommon.h"

class CUGCtrl;
class CUGGridInfo;

class AFX_EXT_CLASS SheetScrollBar : public CScrollBar
{
public:
    virtual void Moved() = 0; // brings range and position up to date
    void Update() { Moved(); }

    CUGCtrl* m_ctrl = nullptr; // both are the grid's to set
    CUGGridInfo* m_sheet = nullptr;

protected:
    struct Kind // what of the grid belongs to a bar
    {
        SheetSection section;
        int CUGGridInfo::*mode;
        int CUGGridInfo::*showsHints;
        int (CUGCtrl::*move)(int step);
    };
    explicit SheetScrollBar(const Kind& kind) : m_kind(kind) {}

    void Scroll(UINT code, long place); // place: the row or column that the thumb stands for
    virtual void ScrollTo(long place) = 0;
    virtual void ShowHint(long place) = 0;
    void SetRange(int low, int high, int page, UINT alsoPosition = 0);

    int OnCreate(LPCREATESTRUCT);
    void OnRButtonDown(UINT flags, CPoint);
    BOOL OnHelpInfo(HELPINFO*);
    LRESULT OnHelpHitTest(WPARAM, LPARAM point);
    DECLARE_MESSAGE_MAP()

    const Kind m_kind;
};

class AFX_EXT_CLASS CUGVScroll : public SheetScrollBar
{
public:
    CUGVScroll();
    ~CUGVScroll() override;

    void Moved() override;
    void VScroll(UINT code, UINT position); // the grid hands its own notices on

private:
    void SetRange();
    void ScrollTo(long row) override;
    void ShowHint(long row) override;

    struct Range // what it was last set for
    {
        HWND bar = nullptr; // a new one has none yet
        long maxTopRow = -2;
        int scrollMode = -2, lockedRows = -2, page = 0;
        bool operator==(const Range&) const = default;
    } m_range;
    double m_positionsARow = 1.0, m_rowsAPosition = 1.0;
};

class AFX_EXT_CLASS CUGHScroll : public SheetScrollBar
{
public:
    CUGHScroll();
    ~CUGHScroll() override;

    void Moved() override;
    void HScroll(UINT code, UINT position); // the grid hands its own notices on

private:
    void ScrollTo(long col) override;
    void ShowHint(long col) override;

    struct Range // what it was last set for
    {
        HWND bar = nullptr; // a new one has none yet
        int maxLeftCol = -1, lockedCols = -1, page = 0;
        bool operator==(const Range&) const = default;
    } m_range;
};
