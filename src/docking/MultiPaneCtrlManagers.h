// Whom a tree of panes asks for its look, its measures and its permissions, and whom it tells what happens.
//
// It never owns them, and each call names the control, so one object may serve many.
#pragma once

#include "docking/TabCtrlManagers.h"

class MultiPaneCtrl;
struct DockingMarkersDraw;
struct _HNODE
{
}; // a pane, or a line of panes; known by its address

enum DOCKSIDE { DOCKSIDE_LEFT = 1, DOCKSIDE_TOP, DOCKSIDE_RIGHT, DOCKSIDE_BOTTOM, DOCKSIDE_TABS }; // 0: none

// A horizontal splitter lies between panes that stand one below the other.
struct MultiPaneCtrlDraw
{
    virtual void DrawBegin(MultiPaneCtrl*, CDC*) {}
    virtual void DrawSplitter(MultiPaneCtrl*, CDC*, bool horizontal, const CRect*) {}
    // Straight onto the screen: takes the old one away if there is one, and shows the new one if there is one.
    virtual void DrawSplitterDragRect(MultiPaneCtrl*, CDC*, bool horizontal, const CRect* now, const CRect* before) {}
    virtual void DrawBorder(MultiPaneCtrl*, CDC*, const CRect* client) {}
    virtual void DrawEnd(MultiPaneCtrl*, CDC*) {}
};

struct MultiPaneCtrlUserAbility
{
    virtual bool CanDrop(MultiPaneCtrl*, _HTAB* dragged, DOCKSIDE, _HNODE* pane) { return true; }
    virtual bool CanShowCloseButton(MultiPaneCtrl*, TabCtrl*) { return true; }
    virtual bool CanShowMenuButton(MultiPaneCtrl*, TabCtrl*) { return true; }
    virtual bool CanShowScrollButtons(MultiPaneCtrl*, TabCtrl*) { return true; }
};

// Inside each of these the control, its panes, its tabs and its pages may be deleted. Points are the screen's.
struct MultiPaneCtrlNotify
{
    virtual void OnTabPreCreate(MultiPaneCtrl*, TabCtrl*, HWND page, LPCTSTR text, int image) {}
    virtual void OnTabPostCreate(MultiPaneCtrl*, TabCtrl*, _HTAB*) {}
    virtual void OnTabPreDestroy(MultiPaneCtrl*, TabCtrl*, _HTAB*) {}
    virtual void OnTabCloseButtonClicked(MultiPaneCtrl*, TabCtrl*, const CRect* button, CPoint) {}
    virtual void OnTabMenuButtonClicked(MultiPaneCtrl*, TabCtrl*, const CRect* button, CPoint) {}
    virtual void OnTabSelected(MultiPaneCtrl*, TabCtrl*, _HTAB*) {}
    virtual void OnTabLButtonDown(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnTabLButtonDblClk(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnTabRButtonDown(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnTabRButtonUp(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnTabStartDrag(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint) {}
    virtual void OnTabDrag(MultiPaneCtrl*, TabCtrl*, _HTAB*, CPoint, bool outside) {}
    // After a drop the tab, and the control if it was its last one, are no longer in the tree, but can still be asked.
    virtual void OnTabFinishDrag(MultiPaneCtrl*, TabCtrl*, _HTAB*, bool cancelled) {}
    virtual void OnPanePostCreate(MultiPaneCtrl*, _HNODE*) {}
    virtual void OnPanePreDestroy(MultiPaneCtrl*, _HNODE*) {}
};

// `base` is the control itself: ask it, with null as its base, for what you leave as it is.
struct IMultiPaneCtrlRecalc
{
    virtual int GetBorderWidth(MultiPaneCtrl*, IMultiPaneCtrlRecalc* base) = 0;
    virtual CSize GetSplitterSize(MultiPaneCtrl*, IMultiPaneCtrlRecalc* base) = 0; // thickness: vertical, horizontal
};

// All that a look consists of.
struct IMultiPaneCtrlStyle
{
    virtual ITabCtrlStyle* GetTabStyle() = 0;
    virtual DockingMarkersDraw* GetDockMarkersDraw() = 0;
    virtual MultiPaneCtrlDraw* GetDrawManager() = 0;
    virtual IMultiPaneCtrlRecalc* GetRecalcManager() = 0; // null: as the control does it itself
};
