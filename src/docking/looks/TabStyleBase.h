// The plain look of the tabs, in the system's colours, and what all other looks change parts of.
#pragma once

#include "docking/TabCtrlManagers.h"

class AFX_EXT_CLASS TabCtrlStyle_base : public ITabCtrlStyle, public TabCtrlDraw
{
public:
    TabCtrlDraw* GetDrawManager() override { return this; }
    ITabCtrlRecalc* GetRecalcManager() override { return nullptr; }
    ITabCtrlBehavior* GetBehaviorManager() override { return nullptr; }
    ITabCtrlToolTip* GetToolTipManager() override { return nullptr; }

protected:
    virtual COLORREF GetBorderColor(TabCtrl*);
    virtual COLORREF GetTabBorderColor(TabCtrl*);
    virtual COLORREF GetCtrlAreaBackColor(TabCtrl*);
    virtual COLORREF GetWndsAreaBackColor(TabCtrl*);
    virtual COLORREF GetTabSelectedBackColor(TabCtrl*);
    virtual COLORREF GetTabTextColor(TabCtrl*, _HTAB*);
    virtual COLORREF GetButtonMarkerColor(TabCtrl*, bool hover, bool pushed);
    virtual COLORREF GetChildWndBackColor(TabCtrl*);
    virtual COLORREF GetEmptyWndsAreaBackColor(TabCtrl*);

    // The steps of a tab and of a button.
    virtual void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip);
    virtual void DrawTabContext(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip); // image and text
    virtual void DrawTabImage(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip);
    virtual void DrawTabText(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip);
    virtual void DrawButtonFrame(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed);
    virtual void DrawButton(TabCtrl*, CDC*, const CRect*, int glyph, bool hover, bool pushed); // frame and glyph

    void DrawBorder(TabCtrl*, CDC*, const CRect*) override;
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    void DrawTab(TabCtrl*, CDC*, _HTAB*, CRgn* clip) override;
    void DrawButtonClose(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed) override;
    void DrawButtonMenu(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed, bool partialView) override;
    void DrawButtonScrollLeft(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed, bool enabled) override;
    void DrawButtonScrollRight(TabCtrl*, CDC*, const CRect*, bool hover, bool pushed, bool enabled) override;
    void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*) override;
};
