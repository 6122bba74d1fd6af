// Scroll bars that a grid uses in place of its window's own. `bar` is SB_HORZ or SB_VERT.
#pragma once

#include "ZAMCommon.h"

class AFX_EXT_CLASS IGridScroll
{
public:
    virtual ~IGridScroll() = default;
    virtual void ResetScrollBars(int bar, SCROLLINFO& info) = 0; // a new range and page
    virtual void EnableScrollBars(int bar, int enable) = 0;      // shows or hides
    virtual int GetScrollPos32(int bar, int trackPos) = 0;
    virtual int SetScrollPos32(int bar, int pos, int redraw) = 0;
    virtual int GetSystemMetrics(int index) = 0; // SM_CXVSCROLL and SM_CYHSCROLL: how thick the bars are
};
