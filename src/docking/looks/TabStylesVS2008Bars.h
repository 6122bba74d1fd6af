// Tabs of tool windows, hanging from a line: the selected one is a plain card that opens into the page, and the others
// step back from it to both sides. The "custom1" ones have a thin frame around the page.
#pragma once

#include "docking/looks/TabColours.h"
#include "docking/looks/TabStyleBase.h"

class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_base : public TabCtrlStyle_base, public TabCtrlRecalcStub
{
public:
    ITabCtrlRecalc* GetRecalcManager() override { return this; }

    // What a colour scheme consists of. The gradient is light at the tab's outer edge.
    using TabCtrlStyle_base::GetTabBorderColor;
    virtual COLORREF GetTabBorderColor(TabCtrl*, bool hot) = 0;
    virtual COLORREF GetTabGradientLightColor(TabCtrl*, bool hovered, bool disabled) = 0;
    virtual COLORREF GetTabGradientDarkColor(TabCtrl*, bool hovered, bool disabled) = 0;

protected:
    COLORREF GetTabTextColor(TabCtrl*, _HTAB*) override;
    void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    void DrawTabContext(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;

    int GetBorderWidth(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;

private:
    void DrawSelectedBack(TabCtrl*, CDC*, const CRect&, bool first);
};

class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_custom1_base : public TabCtrlStyle_VS2008_bars_base
{
protected:
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
};

namespace docking {

struct BarsTabScheme
{
    TabColour border, hotBorder, light, hoveredLight, dark, hoveredDark;
    WarmButtons buttons;
};
extern const BarsTabScheme kClassicBarsTabs, kBlueBarsTabs, kSilverBarsTabs, kOliveBarsTabs;

template <class Base, const BarsTabScheme& s> class BarsTabsIn : public ButtonsIn<Base, s>
{
public:
    using Base::GetTabBorderColor;
    COLORREF GetTabBorderColor(TabCtrl*, bool hot) override { return hot ? s.hotBorder : s.border; }
    COLORREF GetTabGradientLightColor(TabCtrl*, bool hovered, bool disabled) override
    {
        return hovered && !disabled ? s.hoveredLight : s.light;
    }
    COLORREF GetTabGradientDarkColor(TabCtrl*, bool hovered, bool disabled) override
    {
        return hovered && !disabled ? s.hoveredDark : s.dark;
    }
};
template <const BarsTabScheme& scheme> using PlainBarsTabs = BarsTabsIn<TabCtrlStyle_VS2008_bars_base, scheme>;
template <const BarsTabScheme& scheme> using FramedBarsTabs = BarsTabsIn<TabCtrlStyle_VS2008_bars_custom1_base, scheme>;
}

class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_classic : public docking::PlainBarsTabs<docking::kClassicBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_blue : public docking::PlainBarsTabs<docking::kBlueBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_silver : public docking::PlainBarsTabs<docking::kSilverBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_olive : public docking::PlainBarsTabs<docking::kOliveBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_classic_custom1 : public docking::FramedBarsTabs<docking::kClassicBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_blue_custom1 : public docking::FramedBarsTabs<docking::kBlueBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_silver_custom1 : public docking::FramedBarsTabs<docking::kSilverBarsTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_bars_olive_custom1 : public docking::FramedBarsTabs<docking::kOliveBarsTabs>
{
};
