// Where the chosen page stands. A page that needs more room than there is scrolls, and whatever the keys reach in it
// comes into sight.
#pragma once

#include "framework.h"

class Stage : public CWnd
{
public:
    BOOL Create(CWnd* parent);
    void Show(CWnd* page, CSize least); // in its upper left corner
    void BringIntoSight(HWND control);  // one of the page's

private:
    void Arrange();
    void ScrollTo(CPoint);
    void Turn(int bar, UINT code);

    void OnSize(UINT, int, int) { Arrange(); }
    void OnHScroll(UINT code, UINT, CScrollBar*) { Turn(SB_HORZ, code); }
    void OnVScroll(UINT code, UINT, CScrollBar*) { Turn(SB_VERT, code); }
    BOOL OnMouseWheel(UINT keys, short turned, CPoint);
    DECLARE_MESSAGE_MAP()

    CWnd* m_page = nullptr;
    CSize m_least;
    CPoint m_at; // the page's point in the corner
};
