// Document tabs with a slanted left edge that reaches under the left neighbour; the selected one is taller, lies on top
// of all and goes over into a broad frame around the page. The slant is as wide as the strip of tabs is high.
#pragma once

#include "docking/looks/TabColours.h"
#include "docking/looks/TabStyleBase.h"

class AFX_EXT_CLASS TabCtrlStyle_VS2008_client_base : public TabCtrlStyle_base,
                                                      public TabCtrlRecalcStub,
                                                      public TabCtrlBehaviorStub
{
public:
    ITabCtrlRecalc* GetRecalcManager() override { return this; }
    ITabCtrlBehavior* GetBehaviorManager() override { return this; }

    // What a colour scheme consists of. The gradient is light at the tab's outer edge.
    using TabCtrlStyle_base::GetTabBorderColor;
    virtual COLORREF GetTabBorderColor(TabCtrl*, bool selected, bool disabled) = 0;
    virtual COLORREF GetTabOutlineColor(TabCtrl*, bool selected, bool hovered, bool disabled, bool left) = 0; // inside
    virtual COLORREF GetTabGradientLightColor(TabCtrl*, bool selected, bool hovered, bool disabled) = 0;
    virtual COLORREF GetTabGradientDarkColor(TabCtrl*, bool selected, bool hovered, bool disabled) = 0;

protected:
    void DrawTabBack(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    void DrawTabContext(TabCtrl*, CDC*, _HTAB*, const CRect*, CRgn* clip) override;
    bool IsStraightOrder(TabCtrl*) override { return false; } // each tab covers the slant of the next one
    void DrawCtrlAreaBack(TabCtrl*, CDC*, const CRect*) override;
    void DrawWndsAreaBack(TabCtrl*, CDC*, const CRect*) override;

    int GetBorderWidth(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    CRect GetTabPadding(TabCtrl*, ITabCtrlRecalc* base) override;
    int GetTabExtraWidth(TabCtrl*, ITabCtrlRecalc* base, _HTAB*) override;
    int GetTabMinWidth(TabCtrl*, ITabCtrlRecalc* base) override;

    _HTAB* HitTest(TabCtrl*, ITabCtrlBehavior* base, CPoint client) override; // as the tabs were painted

private:
    struct Outline
    {
        POINT corners[8]; // from the open side around the tab; the first and the last only close it
        CRect area;       // to be filled within them
    };
    static int GetSlantWidth(TabCtrl*);
    static Outline GetTabOutline(TabCtrl*, _HTAB*, const CRect&);
    static bool HitTest(TabCtrl*, _HTAB*, CPoint);
    static CRect DrawOuterRing(TabCtrl*, CDC*, const CRect&, COLORREF border, COLORREF corners);
    static void DrawInnerLight(TabCtrl*, CDC*, CRect ring, COLORREF);
};

namespace docking {

struct ClientTabScheme
{
    TabColour selectedBorder, border;
    TabColour outline, leftOutline, rightOutline, disabledOutline; // the first for selected and hovered tabs
    TabColour selectedLight, hoveredLight, light, disabledLight;
    TabColour selectedDark, hoveredDark, dark, disabledDark;
    WarmButtons buttons;
};
extern const ClientTabScheme kClassicClientTabs, kBlueClientTabs, kSilverClientTabs, kOliveClientTabs;

template <const ClientTabScheme& s> class ClientTabsIn : public ButtonsIn<TabCtrlStyle_VS2008_client_base, s>
{
public:
    using TabCtrlStyle_VS2008_client_base::GetTabBorderColor;
    COLORREF GetTabBorderColor(TabCtrl*, bool selected, bool) override
    {
        return selected ? s.selectedBorder : s.border;
    }
    COLORREF GetTabOutlineColor(TabCtrl*, bool selected, bool hovered, bool disabled, bool left) override
    {
        return Choose(selected, hovered, disabled, s.outline, s.outline, left ? s.leftOutline : s.rightOutline,
                      s.disabledOutline);
    }
    COLORREF GetTabGradientLightColor(TabCtrl*, bool selected, bool hovered, bool disabled) override
    {
        return Choose(selected, hovered, disabled, s.selectedLight, s.hoveredLight, s.light, s.disabledLight);
    }
    COLORREF GetTabGradientDarkColor(TabCtrl*, bool selected, bool hovered, bool disabled) override
    {
        return Choose(selected, hovered, disabled, s.selectedDark, s.hoveredDark, s.dark, s.disabledDark);
    }

private:
    static COLORREF Choose(bool isSelected, bool isHovered, bool isDisabled, const TabColour& selected,
                           const TabColour& hovered, const TabColour& usual, const TabColour& disabled)
    {
        return isSelected ? selected : isDisabled ? disabled : isHovered ? hovered : usual;
    }
};
}

class AFX_EXT_CLASS TabCtrlStyle_VS2008_client_classic : public docking::ClientTabsIn<docking::kClassicClientTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_client_blue : public docking::ClientTabsIn<docking::kBlueClientTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_client_silver : public docking::ClientTabsIn<docking::kSilverClientTabs>
{
};
class AFX_EXT_CLASS TabCtrlStyle_VS2008_client_olive : public docking::ClientTabsIn<docking::kOliveClientTabs>
{
};
