// Whole looks for a tree of panes: its tabs, its splitters and its docking markers.
#pragma once

#include "docking/MultiPaneCtrl.h"
#include "docking/looks/MarkerStyles.h"
#include "docking/looks/TabStylesVS2003.h"
#include "docking/looks/TabStylesVS2008Bars.h"
#include "docking/looks/TabStylesVS2008Client.h"
#include "docking/looks/TabStylesVS2010.h"
#include "windows/WindowHelpers.h"

class AFX_EXT_CLASS MultiPaneCtrlDrawBase : public MultiPaneCtrlDraw
{
public:
    void DrawSplitter(MultiPaneCtrl*, CDC*, bool horizontal, const CRect*) override;
    void DrawSplitterDragRect(MultiPaneCtrl*, CDC*, bool horizontal, const CRect* now, const CRect* before) override;
    void DrawBorder(MultiPaneCtrl*, CDC*, const CRect*) override;

protected:
    virtual COLORREF GetSplitterColor(MultiPaneCtrl*);
    virtual COLORREF GetBorderColor(MultiPaneCtrl*);
    virtual void DrawDragRect(MultiPaneCtrl*, CDC*, const CRect*); // twice: gone
};

class AFX_EXT_CLASS MultiPaneCtrlRecalcStub : public IMultiPaneCtrlRecalc // for looks that change some answers only
{
public:
    int GetBorderWidth(MultiPaneCtrl* control, IMultiPaneCtrlRecalc* base) override
    {
        return base->GetBorderWidth(control, nullptr);
    }
    CSize GetSplitterSize(MultiPaneCtrl* control, IMultiPaneCtrlRecalc* base) override
    {
        return base->GetSplitterSize(control, nullptr);
    }
};

// --- what a generation of looks has in common; its tabs are still to come ---

namespace docking {

template <class Markers> class PaneStyle : public IMultiPaneCtrlStyle, public MultiPaneCtrlDrawBase
{
public:
    DockingMarkersDraw* GetDockMarkersDraw() override { return &m_markers; }
    MultiPaneCtrlDraw* GetDrawManager() override { return this; }
    IMultiPaneCtrlRecalc* GetRecalcManager() override { return nullptr; }

private:
    Markers m_markers;
};

template <class Base, class Tabs> class PaneStyleWith : public Base
{
public:
    ITabCtrlStyle* GetTabStyle() override { return &m_tabs; }

private:
    Tabs m_tabs;
};
}

class AFX_EXT_CLASS MultiPaneCtrlStyle_VS2003_base : public docking::PaneStyle<DockingMarkersDraw_VS2003>
{
};
class AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_base : public docking::PaneStyle<DockingMarkersDraw_VS2008>
{
};
class AFX_EXT_CLASS MultiPaneCtrlStyle_VS2010_base : public docking::PaneStyle<DockingMarkersDraw_VS2010>,
                                                     public MultiPaneCtrlRecalcStub
{
public:
    IMultiPaneCtrlRecalc* GetRecalcManager() override { return this; }
    CSize GetSplitterSize(MultiPaneCtrl*, IMultiPaneCtrlRecalc*) override { return {6, 6}; }

protected:
    COLORREF GetSplitterColor(MultiPaneCtrl*) override { return RGB(46, 64, 94); }
    void DrawDragRect(MultiPaneCtrl*, CDC*, const CRect*) override;
};

// --- the looks ---

struct AFX_EXT_CLASS MultiPaneCtrlStyle_base
    : docking::PaneStyleWith<docking::PaneStyle<DockingMarkersDrawBase>, TabCtrlStyle_base>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2003_client
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2003_base, TabCtrlStyle_VS2003_client>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2003_client_custom1
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2003_base, TabCtrlStyle_VS2003_client_custom1>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2003_bars
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2003_base, TabCtrlStyle_VS2003_bars>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2003_bars_custom1
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2003_base, TabCtrlStyle_VS2003_bars_custom1>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_client_classic
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_client_classic>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_client_blue
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_client_blue>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_client_silver
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_client_silver>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_client_olive
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_client_olive>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_classic
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_classic>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_classic_custom1
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_classic_custom1>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_blue
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_blue>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_blue_custom1
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_blue_custom1>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_silver
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_silver>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_silver_custom1
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_silver_custom1>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_olive
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_olive>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2008_bars_olive_custom1
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2008_base, TabCtrlStyle_VS2008_bars_olive_custom1>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2010_client
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2010_base, TabCtrlStyle_VS2010_client>
{
};
struct AFX_EXT_CLASS MultiPaneCtrlStyle_VS2010_bars
    : docking::PaneStyleWith<MultiPaneCtrlStyle_VS2010_base, TabCtrlStyle_VS2010_bars>
{
};

struct PaneStyles
{
    MultiPaneCtrlStyle_base m_base;
    MultiPaneCtrlStyle_VS2003_client m_VS2003_client;
    MultiPaneCtrlStyle_VS2003_client_custom1 m_VS2003_client_custom1;
    MultiPaneCtrlStyle_VS2003_bars m_VS2003_bars;
    MultiPaneCtrlStyle_VS2003_bars_custom1 m_VS2003_bars_custom1;
    MultiPaneCtrlStyle_VS2008_client_classic m_VS2008_client_classic;
    MultiPaneCtrlStyle_VS2008_client_blue m_VS2008_client_blue;
    MultiPaneCtrlStyle_VS2008_client_silver m_VS2008_client_silver;
    MultiPaneCtrlStyle_VS2008_client_olive m_VS2008_client_olive;
    MultiPaneCtrlStyle_VS2008_bars_classic m_VS2008_bars_classic;
    MultiPaneCtrlStyle_VS2008_bars_classic_custom1 m_VS2008_bars_classic_custom1;
    MultiPaneCtrlStyle_VS2008_bars_blue m_VS2008_bars_blue;
    MultiPaneCtrlStyle_VS2008_bars_blue_custom1 m_VS2008_bars_blue_custom1;
    MultiPaneCtrlStyle_VS2008_bars_silver m_VS2008_bars_silver;
    MultiPaneCtrlStyle_VS2008_bars_silver_custom1 m_VS2008_bars_silver_custom1;
    MultiPaneCtrlStyle_VS2008_bars_olive m_VS2008_bars_olive;
    MultiPaneCtrlStyle_VS2008_bars_olive_custom1 m_VS2008_bars_olive_custom1;
    MultiPaneCtrlStyle_VS2010_client m_VS2010_client;
    MultiPaneCtrlStyle_VS2010_bars m_VS2010_bars;
};

// Panes with all looks at hand, for a host that lets its user choose:
//
//     panes.InstallStyle(&panes.m_VS2010_client);
//     panes.Update();
class AFX_EXT_CLASS MultiPaneCtrlComplex : public MultiPaneCtrl, public PaneStyles
{
public:
    ~MultiPaneCtrlComplex() override { EndWindow(*this); } // while the looks are still there
};
