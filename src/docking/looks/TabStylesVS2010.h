// Flat tabs with light text on a dark blue strip. "client" is for documents: a strip above and below the page glows
// while the focus is in the control; "custom1" always glows, "custom2" never. "bars" is for tool windows.
#pragma once

#include "docking/looks/TabStyleBase.h"

namespace docking {

// What both have in common.
class AFX_EXT_CLASS DarkTabs : public TabCtrlStyle_base, public TabCtrlRecalcStub
{
public:
    ITabCtrlRecalc* GetRecalcManager() override { return this; }

protected:
    COLORREF GetCtrlAreaBackColor(TabCtrl*) override;
    COLORREF GetTabTextColor(TabCtrl*, _HTAB*) override;
    COLORREF GetButtonMarkerColor(TabCtrl*, bool hover, bool pushed) override;
    COLORREF GetEmptyWndsAreaBackColor(TabCtrl*) override;
    void DrawButtonFrame(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed) override;
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    int GetBorderWidth(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};
}

class AFX_EXT_CLASS TabCtrlStyle_VS2010_client : public docking::DarkTabs
{
protected:
    virtual void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*, bool top, bool active);
    virtual void DrawTabBack(TabCtrl*, CDC*, const CRect*, bool top, bool active, bool selected, bool hovered);

    virtual bool Glows(TabCtrl*);
    void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};

class AFX_EXT_CLASS TabCtrlStyle_VS2010_client_custom1 : public TabCtrlStyle_VS2010_client
{
protected:
    bool Glows(TabCtrl*) override { return true; }
};

class AFX_EXT_CLASS TabCtrlStyle_VS2010_client_custom2 : public TabCtrlStyle_VS2010_client
{
protected:
    bool Glows(TabCtrl*) override { return false; }
};

class AFX_EXT_CLASS TabCtrlStyle_VS2010_bars : public docking::DarkTabs
{
protected:
    void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};
