#include "docking/looks/TabStylesVS2008Bars.h"

#include "docking/looks/TabStyleTools.h"

using namespace docking;

int TabCtrlStyle_VS2008_bars_base::GetBorderWidth(TabCtrl*, ITabCtrlRecalc*) { return 0; }

CRect TabCtrlStyle_VS2008_bars_base::GetCtrlAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(0, 1, 0, 2) : CRect(0, 2, 0, 1);
}

CRect TabCtrlStyle_VS2008_bars_base::GetTabPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(3, 4, 3, 2) : CRect(3, 2, 3, 4);
}

COLORREF TabCtrlStyle_VS2008_bars_base::GetTabTextColor(TabCtrl* control, _HTAB* tab)
{
    if (control->IsDisable(tab))
        return TabCtrlStyle_base::GetTabTextColor(control, tab);
    return control->GetSel() == tab ? GetSysColor(COLOR_BTNTEXT) : SoftTextColor();
}

void TabCtrlStyle_VS2008_bars_base::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* r)
{
    const int line = IsTop(control) ? r->bottom - 3 : r->top + 2;
    FillSolidRect(dc, r, GetCtrlAreaBackColor(control));
    DrawLine(dc, r->left, line, r->right, line, GetTabBorderColor(control, false));
}

// --- tabs ---

// Covers the line; only the first tab's left edge reaches down to it.
void TabCtrlStyle_VS2008_bars_base::DrawSelectedBack(TabCtrl* control, CDC* dc, const CRect& r, bool first)
{
    const COLORREF border = GetTabBorderColor(control, false);
    const int l = r.left, t = r.top, right = r.right - 1, b = r.bottom - 1;
    FillSolidRect(dc, &r, GetTabSelectedBackColor(control));
    if (IsTop(control))
        DrawPath(dc, {{l, first ? b : b - 1}, {l, t}, {right, t}, {right, b}}, border);
    else
        DrawPath(dc, {{l, first ? t : t + 1}, {l, b}, {right, b}, {right, t}}, border);
}

// Edged on the side that faces away from the selected tab, with a light line inside.
void TabCtrlStyle_VS2008_bars_base::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn*)
{
    if (control->GetSel() == tab)
        return DrawSelectedBack(control, dc, *rect, control->GetTab(0) == tab);

    const bool top = IsTop(control), disabled = control->IsDisable(tab),
               hovered = control->GetHover() == tab && !control->GetPushed(), hot = hovered && !disabled;
    const bool before = !control->GetSel() || control->CmpTabs(tab, control->GetSel()) < 0;
    const COLORREF light = GetTabGradientLightColor(control, hovered, disabled),
                   dark = GetTabGradientDarkColor(control, hovered, disabled), edge = GetTabBorderColor(control, hot);
    CRect r = *rect;
    r.DeflateRect(0, top ? 2 : 1, 0, top ? 1 : 2); // off the line
    const int l = r.left, t = r.top, right = r.right - 1, b = r.bottom - 1;
    DrawGradient(dc, &r, false, top ? light : dark, top ? dark : light);
    if (top && before) {
        DrawPath(dc, {{l, b}, {l, t}, {r.right, t}}, edge);
        DrawLine(dc, l + 1, t + 1, l + 1, r.bottom, light);
    } else if (top) {
        DrawPath(dc, {{l, t}, {right, t}, {right, r.bottom}}, edge);
        DrawLine(dc, right - 1, t + 1, right - 1, r.bottom, light);
    } else if (before) {
        DrawPath(dc, {{l, t}, {l, b}, {r.right, b}}, edge);
        DrawLine(dc, l + 1, t, l + 1, b, light);
    } else {
        DrawPath(dc, {{l, b}, {right, b}, {right, t - 1}}, edge);
        DrawLine(dc, right - 1, t, right - 1, b, light);
    }
    if (before && control->GetTab(control->GetCount() - 1) == tab) // without a selected tab nobody else closes the row
        DrawLine(dc, right, t, right, r.bottom, GetTabBorderColor(control, false));
}

void TabCtrlStyle_VS2008_bars_base::DrawTabContext(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn* clip)
{
    CRect r = *rect;
    if (control->GetSel() == tab)
        IsTop(control) ? r.top -= 2 : r.bottom += 2;
    TabCtrlStyle_base::DrawTabContext(control, dc, tab, &r, clip);
}

// --- framed pages ---

CRect TabCtrlStyle_VS2008_bars_custom1_base::GetCtrlAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(0, 1, 0, 0) : CRect(0, 0, 0, 1);
}

CRect TabCtrlStyle_VS2008_bars_custom1_base::GetWndsAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return PageFramePadding(control);
}

void TabCtrlStyle_VS2008_bars_custom1_base::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* r)
{
    const int line = IsTop(control) ? r->bottom - 1 : r->top;
    FillSolidRect(dc, r, GetCtrlAreaBackColor(control));
    DrawLine(dc, r->left, line, r->right, line, GetTabBorderColor(control, false));
}

void TabCtrlStyle_VS2008_bars_custom1_base::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    if (control->GetSel())
        DrawPageFrame(control, dc, rect, GetTabBorderColor(control, false));
    else
        TabCtrlStyle_base::DrawWndsAreaBack(control, dc, rect);
}

// --- schemes ---

namespace docking {

constexpr BarsTabScheme kClassicBarsTabs {
    .border = TabColour::System(COLOR_BTNSHADOW),
    .hotBorder = TabColour::System(COLOR_3DDKSHADOW),
    .light = TabColour::System(COLOR_WINDOW),
    .hoveredLight = TabColour::System(COLOR_WINDOW),
    .dark = TabColour::System(COLOR_BTNSHADOW, 55),
    .hoveredDark = TabColour::System(COLOR_BTNSHADOW, 75),
    .buttons = {0},
};
constexpr BarsTabScheme kBlueBarsTabs {
    .border = 0x898C95,
    .hotBorder = 0x3C7FB1,
    .light = 0xFCFCFC,
    .hoveredLight = 0xFAFDFE,
    .dark = 0xCFCFCF,
    .hoveredDark = 0xA7D9F5,
    .buttons = {0},
};
constexpr BarsTabScheme kSilverBarsTabs {
    .border = 0x898C95,
    .hotBorder = 0x777792,
    .light = 0xFCFCFC,
    .hoveredLight = 0xF7F7FD,
    .dark = 0xCFCFCF,
    .hoveredDark = 0xB4B3CA,
    .buttons = {0x4A496B},
};
constexpr BarsTabScheme kOliveBarsTabs {
    .border = 0x898C95,
    .hotBorder = 0x8F9E74,
    .light = 0xFCFCFC,
    .hoveredLight = 0xFAFBF7,
    .dark = 0xCFCFCF,
    .hoveredDark = 0xB6C68D,
    .buttons = {0x76805F},
};
}
