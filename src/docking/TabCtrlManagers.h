// Whom a tab control asks for its look, its measures and its permissions, and whom it tells what happens.
//
// It never owns them, and each call names the control, so one object may serve many. Points in notices are the
// screen's.
#pragma once

#include "ZAMCommon.h"

class TabCtrl;
struct _HTAB
{
}; // a tab, known by its address

enum TAB_LAYOUT { TAB_LAYOUT_TOP, TAB_LAYOUT_BOTTOM };         // where the tabs stand
enum TAB_BEHAVIOR { TAB_BEHAVIOR_SCALE, TAB_BEHAVIOR_SCROLL }; // tabs that do not fit are narrowed, or scroll

// Paints. What lies between Begin and End goes off screen first.
struct TabCtrlDraw
{
    virtual bool IsStraightOrder(TabCtrl*) { return true; } // the first tab is painted first; the selected one is last
    virtual void DrawBegin(TabCtrl*, CDC*) {}
    virtual void DrawBorder(TabCtrl*, CDC*, const CRect* client) {}
    virtual void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect* ctrlArea) {}
    virtual void DrawTab(TabCtrl*, CDC*, _HTAB*, CRgn* clip) {}
    virtual void DrawButtonClose(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed) {}
    virtual void DrawButtonMenu(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed, bool partialView) {}
    virtual void DrawButtonScrollLeft(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed, bool enabled) {}
    virtual void DrawButtonScrollRight(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed, bool enabled) {}
    virtual void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect* windowsArea) {}
    virtual void DrawEnd(TabCtrl*, CDC*) {}
};

struct TabCtrlUserAbility
{
    virtual bool CanShowCloseButton(TabCtrl*) { return true; }
    virtual bool CanShowMenuButton(TabCtrl*) { return true; }
    virtual bool CanShowScrollButtons(TabCtrl*) { return true; }
};

// Inside each of these the control, its tabs and its pages may be deleted.
struct TabCtrlNotify
{
    virtual void OnTabPreCreate(TabCtrl*, HWND page, const char* text, int image) {}
    virtual void OnTabPostCreate(TabCtrl*, _HTAB*) {}
    virtual void OnTabPreDestroy(TabCtrl*, _HTAB*) {}
    virtual void OnCloseButtonClicked(TabCtrl*, const CRect* button, CPoint) {}
    virtual void OnMenuButtonClicked(TabCtrl*, const CRect* button, CPoint) {}
    virtual void OnTabSelected(TabCtrl*, _HTAB*) {} // by a click
    virtual void OnLButtonDown(TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnLButtonDblClk(TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnRButtonDown(TabCtrl*, _HTAB*, CPoint) {} // null: beside the tabs
    virtual void OnRButtonUp(TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnStartDrag(TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnDrag(TabCtrl*, _HTAB*, CPoint, bool outside) {} // of the strip of tabs
    virtual void OnFinishDrag(TabCtrl*, _HTAB*, bool cancelled) {}
};

// `base` is the control's own manager of that kind: ask it, with null as its base, for what you leave as it is.

// Pixels. A rectangle holds four amounts: left, top, right, bottom; those of a "horz margin" are left and right.
struct ITabCtrlRecalc
{
    virtual int GetBorderWidth(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) = 0; // around the strip of tabs
    virtual CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) = 0; // around the page
    virtual CRect GetTabHorzMargin(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual int GetTabImageTextGap(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual int GetTabExtraWidth(TabCtrl*, ITabCtrlRecalc* base, _HTAB*) = 0;
    virtual int GetTabMinWidth(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual CRect GetLeftScrollButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual CRect GetRightScrollButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual CRect GetMenuButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) = 0;
    virtual CRect GetCloseButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) = 0;
};

struct ITabCtrlBehavior
{
    virtual _HTAB* HitTest(TabCtrl*, ITabCtrlBehavior* base, CPoint client) = 0;
    virtual bool SetCursor(TabCtrl*, ITabCtrlBehavior* base) = 0; // whether it has set one
};

struct ITabCtrlToolTip
{
    virtual CToolTipCtrl* CreateToolTip(TabCtrl*, ITabCtrlToolTip* base) = 0; // stays its maker's; null: no tips
};

// All that a look consists of. Null for the last three: as the control does it itself.
struct ITabCtrlStyle
{
    virtual TabCtrlDraw* GetDrawManager() = 0;
    virtual ITabCtrlRecalc* GetRecalcManager() = 0;
    virtual ITabCtrlBehavior* GetBehaviorManager() = 0;
    virtual ITabCtrlToolTip* GetToolTipManager() = 0;
};

// For looks that change some answers only.
struct AFX_EXT_CLASS TabCtrlRecalcStub : ITabCtrlRecalc
{
    int GetBorderWidth(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabHorzMargin(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    int GetTabImageTextGap(TabCtrl*, ITabCtrlRecalc* base) override;
    int GetTabExtraWidth(TabCtrl*, ITabCtrlRecalc* base, _HTAB*) override;
    int GetTabMinWidth(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetLeftScrollButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetRightScrollButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetMenuButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetCloseButtonHorzMargin(TabCtrl*, ITabCtrlRecalc* base) override;
};

struct AFX_EXT_CLASS TabCtrlBehaviorStub : ITabCtrlBehavior
{
    _HTAB* HitTest(TabCtrl*, ITabCtrlBehavior* base, CPoint client) override;
    bool SetCursor(TabCtrl*, ITabCtrlBehavior* base) override;
};
