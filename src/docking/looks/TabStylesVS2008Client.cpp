#include "docking/looks/TabStylesVS2008Client.h"

#include "docking/looks/TabStyleTools.h"

using namespace docking;

// --- measures ---

// The neighbours overlap by the slant but for this much.
static constexpr int kSlantKept = 6;

int TabCtrlStyle_VS2008_client_base::GetSlantWidth(TabCtrl* control) { return CRect(control->GetTabsArea()).Height(); }
int TabCtrlStyle_VS2008_client_base::GetBorderWidth(TabCtrl*, ITabCtrlRecalc*) { return 0; }
CRect TabCtrlStyle_VS2008_client_base::GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc*) { return {0, 0, 3, 0}; }

CRect TabCtrlStyle_VS2008_client_base::GetWndsAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return HidesItsTab(control) ? CRect(5, 5, 5, 5) : IsTop(control) ? CRect(5, 3, 5, 5) : CRect(5, 5, 5, 3);
}

CRect TabCtrlStyle_VS2008_client_base::GetTabPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(6, 3, 6, 5) : CRect(6, 4, 6, 4);
}

// The first tab has no neighbour to reach under.
int TabCtrlStyle_VS2008_client_base::GetTabExtraWidth(TabCtrl* control, ITabCtrlRecalc*, _HTAB* tab)
{
    return control->GetTab(0) == tab ? GetSlantWidth(control) - kSlantKept : 0;
}

int TabCtrlStyle_VS2008_client_base::GetTabMinWidth(TabCtrl* control, ITabCtrlRecalc* base)
{
    return base->GetTabMinWidth(control, base) + GetSlantWidth(control) - kSlantKept;
}

// --- the shape of a tab ---

// In the top layout; below the page it stands on its head, but for its two closing corners.
TabCtrlStyle_VS2008_client_base::Outline TabCtrlStyle_VS2008_client_base::GetTabOutline(TabCtrl* control, _HTAB* tab,
                                                                                        const CRect& rect)
{
    const bool selected = control->GetSel() == tab, first = control->GetTab(0) == tab;
    CRect r = rect;
    int slant = GetSlantWidth(control);
    if (!selected) {
        r.DeflateRect(0, 2);
        slant -= 4;
    }
    if (!first)
        r.left -= slant - kSlantKept;
    else if (!selected)
        r.left += 4;

    const int l = r.left, right = r.right - 1, foot = selected ? l + 2 : l;
    Outline outline {{}, r};
    if (!selected && !first)
        outline.area.left = rect.left;
    if (IsTop(control)) {
        const int t = r.top, b = r.bottom;
        const POINT corners[] = {{foot, b},
                                 {selected ? foot : l + 1, selected ? b - 2 : b - 1},
                                 {l + slant - 2, t + 2},
                                 {l + slant + 3, t},
                                 {r.right - 3, t},
                                 {right, t + 2},
                                 {right, selected ? b - 1 : b},
                                 {right, b}};
        std::copy(std::begin(corners), std::end(corners), outline.corners);
    } else {
        const int t = r.top, b = r.bottom - 1;
        const POINT corners[] = {{foot, t},
                                 {selected ? foot : l + 1, selected ? t + 1 : t},
                                 {l + slant - 2, b - 2},
                                 {l + slant + 3, b},
                                 {r.right - 3, b},
                                 {right, b - 2},
                                 {right, selected ? t : t - 1},
                                 {right, t}};
        std::copy(std::begin(corners), std::end(corners), outline.corners);
    }
    return outline;
}

bool TabCtrlStyle_VS2008_client_base::HitTest(TabCtrl* control, _HTAB* tab, CPoint point)
{
    CRect rect;
    control->GetTabRect(tab, rect);
    const Outline outline = GetTabOutline(control, tab, rect);
    return RgnEx(outline.corners, std::size(outline.corners)).PtInRegion(point);
}

_HTAB* TabCtrlStyle_VS2008_client_base::HitTest(TabCtrl* control, ITabCtrlBehavior*, CPoint point)
{
    _HTAB* const selected = control->GetSel();
    if (!CRect(control->GetTabsArea()).PtInRect(point))
        return nullptr;
    if (selected && HitTest(control, selected, point))
        return selected;
    for (int i = 0; i < control->GetCount(); ++i)
        if (control->GetTab(i) != selected && HitTest(control, control->GetTab(i), point))
            return control->GetTab(i);
    return nullptr;
}

// --- tabs ---

void TabCtrlStyle_VS2008_client_base::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn* clip)
{
    const bool selected = control->GetSel() == tab, disabled = control->IsDisable(tab);
    const bool hovered = control->GetHover() == tab && !control->GetPushed();
    const COLORREF light = GetTabGradientLightColor(control, selected, hovered, disabled),
                   dark = GetTabGradientDarkColor(control, selected, hovered, disabled);
    const Outline outline = GetTabOutline(control, tab, *rect);
    const POINT* const p = outline.corners;

    RgnEx inside(p, std::size(outline.corners));
    inside.CombineRgn(&inside, clip, RGN_AND);
    dc->SelectClipRgn(&inside, RGN_COPY);
    DrawGradient(dc, &outline.area, false, IsTop(control) ? light : dark, IsTop(control) ? dark : light);
    DrawPath(dc, {{p[1].x + 1, p[1].y}, {p[2].x + 1, p[2].y}, {p[3].x + 1, p[3].y}},
             GetTabOutlineColor(control, selected, hovered, disabled, true));
    DrawPath(dc, {{p[4].x - 1, p[4].y}, {p[5].x - 1, p[5].y}, {p[6].x - 1, p[6].y}},
             GetTabOutlineColor(control, selected, hovered, disabled, false));
    dc->SelectClipRgn(clip, RGN_COPY);
    DrawPath(dc, {p[1], p[2], p[3], p[4], p[5], p[6]}, GetTabBorderColor(control, selected, disabled));
}

void TabCtrlStyle_VS2008_client_base::DrawTabContext(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect,
                                                     CRgn* clip)
{
    CRect r = *rect;
    if (control->GetSel() != tab)
        IsTop(control) ? r.top += 2 : r.bottom -= 2;
    r.left += control->GetTabExtraWidth(tab);
    TabCtrlStyle_base::DrawTabContext(control, dc, tab, &r, clip);
}

// --- areas ---

// A ledge below the tabs joins the frame around the page.
void TabCtrlStyle_VS2008_client_base::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* r)
{
    const bool hasSelected = control->GetSel(), top = IsTop(control);
    const COLORREF border = GetTabBorderColor(control, true, !hasSelected),
                   outline = GetTabOutlineColor(control, true, false, !hasSelected, true);
    const int inner = top ? r->bottom - 1 : r->top, outer = top ? r->bottom - 2 : r->top + 1;
    FillSolidRect(dc, r, GetCtrlAreaBackColor(control));
    if (hasSelected) {
        DrawPath(dc,
                 {{r->left + 1, inner},
                  {r->left + 2, outer},
                  {r->right - 3, outer},
                  {r->right - 1, top ? r->bottom : r->top - 1}},
                 border);
        DrawLine(dc, r->left + 2, inner, r->right - 2, inner, outline);
    } else {
        DrawLine(dc, r->left, outer, r->right, outer, border);
        DrawLine(dc, r->left, inner, r->right, inner, outline);
    }
}

// Rings from outside in: border, light, twice dark, and a border again right around the page.
void TabCtrlStyle_VS2008_client_base::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    if (!control->GetSel())
        return TabCtrlStyle_base::DrawWndsAreaBack(control, dc, rect);
    const COLORREF border = GetTabBorderColor(control, true, false),
                   dark = GetTabGradientDarkColor(control, true, false, false);
    CRect ring = DrawOuterRing(control, dc, *rect, border, GetWndsAreaBackColor(control));
    for (const COLORREF colour : {border, dark, dark}) {
        if (!ring.IsRectEmpty())
            DrawRect(dc, &ring, colour);
        ring.InflateRect(1, 1);
    }
    ring.DeflateRect(1, 1);
    DrawInnerLight(control, dc, ring, GetTabOutlineColor(control, true, false, false, true));
}

// The corners away from the tabs are rounded. Answers the innermost ring.
CRect TabCtrlStyle_VS2008_client_base::DrawOuterRing(TabCtrl* control, CDC* dc, const CRect& r, COLORREF border,
                                                     COLORREF corners)
{
    const int l = r.left, t = r.top, right = r.right - 1, b = r.bottom - 1;
    const bool hidden = HidesItsTab(control), top = IsTop(control);
    if (hidden)
        DrawPath(dc,
                 {{l, t + 2},
                  {l, b - 2},
                  {l + 2, b},
                  {right - 2, b},
                  {right, b - 2},
                  {right, t + 2},
                  {right - 2, t},
                  {l + 2, t},
                  {l, t + 2}},
                 border);
    else if (top)
        DrawPath(dc, {{l, t}, {l, b - 2}, {l + 2, b}, {right - 2, b}, {right, b - 2}, {right, t - 1}}, border);
    else
        DrawPath(dc, {{l, b}, {l, t + 2}, {l + 2, t}, {right - 2, t}, {right, t + 2}, {right, b + 1}}, border);
    const auto cut = [&](int y, int inwards) {
        for (const POINT pixel :
             {POINT {l, y}, {l + 1, y}, {l, y + inwards}, {right, y}, {right - 1, y}, {right, y + inwards}})
            dc->SetPixelV(pixel.x, pixel.y, corners);
    };
    if (hidden || top)
        cut(b, -1);
    if (hidden || !top)
        cut(t, 1);
    CRect inner = r;
    inner.DeflateRect(4, !hidden && top ? 2 : 4, 4, !hidden && !top ? 2 : 4);
    return inner;
}

// Open towards the tabs, and without its corner pixels.
void TabCtrlStyle_VS2008_client_base::DrawInnerLight(TabCtrl* control, CDC* dc, CRect ring, COLORREF colour)
{
    const bool hidden = HidesItsTab(control), top = IsTop(control);
    ring.InflateRect(1, !hidden && top ? 0 : 1, 1, !hidden && !top ? 0 : 1);
    if (ring.IsRectEmpty())
        return;
    const int l = ring.left, t = ring.top, r = ring.right - 1, b = ring.bottom - 1;
    if (hidden) {
        DrawLine(dc, l, t + 1, l, b, colour);
        DrawLine(dc, l + 1, b, r, b, colour);
        DrawLine(dc, r, b - 1, r, t, colour);
        DrawLine(dc, r - 1, t, l, t, colour);
    } else if (top) {
        DrawLine(dc, l, t, l, b, colour);
        DrawLine(dc, l + 1, b, r, b, colour);
        DrawLine(dc, r, b - 1, r, t - 1, colour);
    } else {
        DrawLine(dc, l, b, l, t, colour);
        DrawLine(dc, l + 1, t, r, t, colour);
        DrawLine(dc, r, t + 1, r, b + 1, colour);
    }
}

// --- schemes ---

namespace docking {

static constexpr TabColour kFace = TabColour::System(COLOR_BTNFACE), kHighlight = TabColour::System(COLOR_BTNHIGHLIGHT),
                           kShadow = TabColour::System(COLOR_BTNSHADOW), kWindow = TabColour::System(COLOR_WINDOW);

constexpr ClientTabScheme kClassicClientTabs {
    .selectedBorder = kShadow,
    .border = kShadow,
    .outline = kWindow,
    .leftOutline = kFace,
    .rightOutline = kFace,
    .disabledOutline = kFace,
    .selectedLight = kHighlight,
    .hoveredLight = kHighlight,
    .light = kFace,
    .disabledLight = kFace,
    .selectedDark = kFace,
    .hoveredDark = kHighlight,
    .dark = kFace,
    .disabledDark = kFace,
    .buttons = {0},
};
constexpr ClientTabScheme kBlueClientTabs {
    .selectedBorder = 0x69A1BF,
    .border = 0x9196A2,
    .outline = 0xFFFFFF,
    .leftOutline = 0xF2FAFF,
    .rightOutline = 0x8CABCC,
    .disabledOutline = 0x8CABCC,
    .selectedLight = 0xFCFDFE,
    .hoveredLight = 0xF7FCFE,
    .light = 0xECF5FC,
    .disabledLight = 0xCFDFED,
    .selectedDark = 0xD2E6FA,
    .hoveredDark = 0x81D0F1,
    .dark = 0x98B4D2,
    .disabledDark = 0xCFDFED,
    .buttons = {0},
};
constexpr ClientTabScheme kSilverClientTabs {
    .selectedBorder = 0x9391B0,
    .border = 0x9D9DA1,
    .outline = 0xFFFFFF,
    .leftOutline = 0xFFFFFF,
    .rightOutline = 0xACABC4,
    .disabledOutline = 0xACABC4,
    .selectedLight = 0xF7F7FD,
    .hoveredLight = 0xF7F7FD,
    .light = 0xEAEBF0,
    .disabledLight = 0xCBCDD9,
    .selectedDark = 0xE1E2EC,
    .hoveredDark = 0xB6B9C9,
    .dark = 0xACABC4,
    .disabledDark = 0xCBCDD9,
    .buttons = {0x4A496B},
};
constexpr ClientTabScheme kOliveClientTabs {
    .selectedBorder = 0x93A070,
    .border = 0xACA899,
    .outline = 0xFFFFFF,
    .leftOutline = 0xFFFFFF,
    .rightOutline = 0xA5B385,
    .disabledOutline = 0xA5B385,
    .selectedLight = 0xFAFBF7,
    .hoveredLight = 0xF5F7F0,
    .light = 0xF1F4E9,
    .disabledLight = 0xD0D9B5,
    .selectedDark = 0xADBE7E,
    .hoveredDark = 0xC5D2A5,
    .dark = 0xA5B385,
    .disabledDark = 0xD0D9B5,
    .buttons = {0x76805F},
};
}
