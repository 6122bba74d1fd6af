// The tips over a chart and its tools: one a window, its text changes with what the mouse is at.
#pragma once

#include "ZAMCommon.h"

inline void OpenChartTip(CToolTipCtrl& tip, CWnd* window)
{
    tip.DestroyWindow(); // of an earlier window
    tip.Create(window);
    tip.Activate(TRUE);
    tip.AddTool(window, "");
    tip.SetMargin(CRect(5, 2, 5, 2));
    tip.SetTipBkColor(0xE1FFFF);
    tip.SetTipTextColor(0);
    tip.SetMaxTipWidth(200);
    tip.SetDelayTime(500);
}
