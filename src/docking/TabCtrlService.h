// The managers that every tab control brings with it. Private to the tab control.
#pragma once

#include "docking/TabCtrl.h"

class TabCtrl::Service : public ITabCtrlRecalc, public ITabCtrlBehavior, public ITabCtrlToolTip
{
public:
    int GetBorderWidth(TabCtrl*, ITabCtrlRecalc*) override { return 1; }
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc*) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc*) override { return {}; }
    CRect GetTabHorzMargin(TabCtrl*, ITabCtrlRecalc*) override { return {}; }
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc*) override { return {5, 3, 5, 3}; }
    int GetTabImageTextGap(TabCtrl*, ITabCtrlRecalc*) override { return 3; }
    int GetTabExtraWidth(TabCtrl*, ITabCtrlRecalc*, _HTAB*) override { return 0; }
    int GetTabMinWidth(TabCtrl*, ITabCtrlRecalc*) override;
    CRect GetLeftScrollButtonHorzMargin(TabCtrl*, ITabCtrlRecalc*) override { return {8, 0, 0, 0}; }
    CRect GetRightScrollButtonHorzMargin(TabCtrl*, ITabCtrlRecalc*) override { return {}; }
    CRect GetMenuButtonHorzMargin(TabCtrl*, ITabCtrlRecalc*) override { return {8, 0, 0, 0}; }
    CRect GetCloseButtonHorzMargin(TabCtrl*, ITabCtrlRecalc*) override { return {2, 0, 2, 0}; }

    _HTAB* HitTest(TabCtrl*, ITabCtrlBehavior*, CPoint client) override;
    bool SetCursor(TabCtrl*, ITabCtrlBehavior*) override;

    CToolTipCtrl* CreateToolTip(TabCtrl*, ITabCtrlToolTip*) override;

private:
    CToolTipCtrl m_toolTip;
};
