// Flat tabs in the system's colours: "client" for documents, "bars" for tool windows. The "custom1" ones have the plain
// buttons, and their bars a thin frame around the page.
#pragma once

#include "docking/looks/TabStyleBase.h"

class AFX_EXT_CLASS TabCtrlStyle_VS2003_base : public TabCtrlStyle_base, public TabCtrlRecalcStub
{
public:
    ITabCtrlRecalc* GetRecalcManager() override { return this; }

protected:
    COLORREF GetCtrlAreaBackColor(TabCtrl*) override;
    COLORREF GetTabTextColor(TabCtrl*, _HTAB*) override;
    COLORREF GetButtonMarkerColor(TabCtrl*, bool hover, bool pushed) override;
    void DrawButtonFrame(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed) override;
    void DrawButton(TabCtrl*, CDC*, const CRect*, int glyph, bool hover, bool pushed) override;
};

class AFX_EXT_CLASS TabCtrlStyle_VS2003_client : public TabCtrlStyle_VS2003_base
{
protected:
    COLORREF GetTabBorderColor(TabCtrl*) override;
    void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};

class AFX_EXT_CLASS TabCtrlStyle_VS2003_client_custom1 : public TabCtrlStyle_VS2003_client
{
protected:
    void DrawButtonFrame(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed) override;
    void DrawButton(TabCtrl*, CDC*, const CRect*, int glyph, bool hover, bool pushed) override;
};

class AFX_EXT_CLASS TabCtrlStyle_VS2003_bars : public TabCtrlStyle_VS2003_base
{
protected:
    COLORREF GetTabBorderColor(TabCtrl*) override;
    void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    int GetBorderWidth(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};

class AFX_EXT_CLASS TabCtrlStyle_VS2003_bars_custom1 : public TabCtrlStyle_VS2003_bars
{
protected:
    COLORREF GetTabBorderColor(TabCtrl*) override;
    void DrawButtonFrame(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed) override;
    void DrawButton(TabCtrl*, CDC*, const CRect*, int glyph, bool hover, bool pushed) override;
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};
