#include "docking/looks/TabStylesVS2010.h"

#include "docking/looks/TabColours.h"
#include "docking/looks/TabStyleTools.h"

using namespace docking;

namespace {

// The pixels that round a corner: the corner itself, beside it along the strip, and beside it along the side.
struct RoundCorner
{
    TabColour corner, along, beside;
};

struct Edge // the outer rows of a rectangle, from its top or its bottom inwards
{
    const CRect& rect;
    bool top;
    int Row(int inwards) const { return top ? rect.top + inwards : rect.bottom - 1 - inwards; }
};

void Round(CDC* dc, const Edge& edge, bool left, const RoundCorner& colours)
{
    const int x = left ? edge.rect.left : edge.rect.right - 1, inwards = left ? 1 : -1;
    dc->SetPixelV(x, edge.Row(0), colours.corner);
    dc->SetPixelV(x + inwards, edge.Row(0), colours.along);
    dc->SetPixelV(x, edge.Row(1), colours.beside);
}

void RoundBoth(CDC* dc, const Edge& edge, const RoundCorner& colours)
{
    Round(dc, edge, true, colours);
    Round(dc, edge, false, colours);
}

// The colours of the outer edge come first.
void DrawFace(CDC* dc, const CRect& rect, bool top, TabColour outer, TabColour inner)
{
    DrawGradient(dc, &rect, false, top ? outer : inner, top ? inner : outer);
}

// A frame that is open towards the page has its corners rounded off.
void RoundHovered(CDC* dc, const CRect& rect, bool top)
{
    const Edge edge {rect, top};
    RoundBoth(dc, edge, {0x32415D, 0x78879D, 0x758296});
    for (const int x : {rect.left + 1, rect.right - 2})
        dc->SetPixelV(x, edge.Row(1), TabColour(0x737E8B));
}

constexpr TabColour kBack = 0x2E405E, kHoverFrame = 0x9BA7B7;
TabColour Glow(bool active) { return active ? 0xFFE8A6 : 0xCED4DF; }

}

// --- what both have in common ---

COLORREF DarkTabs::GetCtrlAreaBackColor(TabCtrl*) { return kBack; }
COLORREF DarkTabs::GetEmptyWndsAreaBackColor(TabCtrl*) { return kBack; }
int DarkTabs::GetBorderWidth(TabCtrl*, ITabCtrlRecalc*) { return 0; }
CRect DarkTabs::GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc*) { return {0, 0, 3, 0}; }

COLORREF DarkTabs::GetTabTextColor(TabCtrl* control, _HTAB* tab)
{
    return TabColour(control->GetSel() == tab ? 0x0D0005 : 0xF8FFFF);
}

COLORREF DarkTabs::GetButtonMarkerColor(TabCtrl*, bool hover, bool pushed)
{
    return TabColour(hover || pushed ? 0x000000 : 0xCED4DD);
}

void DarkTabs::DrawButtonFrame(TabCtrl*, CDC* dc, const CRect* rect, bool hover, bool pushed)
{
    if (!hover && !pushed)
        return;
    FillSolidRect(dc, rect, TabColour(hover && pushed ? 0xFFE8A6 : 0xFFFCF4));
    DrawRect(dc, rect, TabColour(0xE5C365));
}

void DarkTabs::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    FillSolidRect(dc, rect, GetCtrlAreaBackColor(control));
}

// --- documents ---

bool TabCtrlStyle_VS2010_client::Glows(TabCtrl* control) { return control->IsActive(); }
CRect TabCtrlStyle_VS2010_client::GetWndsAreaPadding(TabCtrl*, ITabCtrlRecalc*) { return {0, 4, 0, 4}; }

CRect TabCtrlStyle_VS2010_client::GetTabPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(5, 4, 5, 3) : CRect(5, 3, 5, 4);
}

void TabCtrlStyle_VS2010_client::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn*)
{
    if (!control->IsDisable(tab))
        DrawTabBack(control, dc, rect, IsTop(control), Glows(control), control->GetSel() == tab,
                    control->GetHover() == tab);
}

void TabCtrlStyle_VS2010_client::DrawTabBack(TabCtrl*, CDC* dc, const CRect* rect, bool top, bool active, bool selected,
                                             bool hovered)
{
    if (selected) { // the half towards the page is plain
        CRect plain = *rect, shaded = *rect;
        (top ? plain.top : plain.bottom) = (top ? shaded.bottom : shaded.top) = (rect->top + rect->bottom) / 2;
        FillSolidRect(dc, &plain, Glow(active));
        DrawFace(dc, shaded, top, active ? 0xFFFCF2 : 0xFBFCFC, active ? 0xFFF3CF : 0xD7DCE4);
        RoundBoth(dc, {*rect, top},
                  active ? RoundCorner {0x5E6D85, 0xC3C6C7, 0xC3C5C5} : RoundCorner {0x5D6D87, 0xC0C6CE, 0xBEC4CC});
    } else if (hovered) {
        const int l = rect->left, r = rect->right - 1, outer = top ? rect->top : rect->bottom - 1,
                  inner = top ? rect->bottom : rect->top;
        DrawPath(dc, {{l, inner}, {l, outer}, {r, outer}, {r, inner}}, kHoverFrame);
        CRect face = *rect;
        face.DeflateRect(1, top, 1, !top);
        DrawFace(dc, face, top, 0x6F7776, 0x4F5F74);
        RoundHovered(dc, *rect, top);
    }
}

void TabCtrlStyle_VS2010_client::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    if (control->GetSel())
        DrawWndsAreaBack(control, dc, rect, IsTop(control), Glows(control));
    else
        TabCtrlStyle_base::DrawWndsAreaBack(control, dc, rect);
}

// A strip above the page and one below. Of the one beside the tabs, a selected first tab keeps the left corner, and
// scrolling tabs keep both.
void TabCtrlStyle_VS2010_client::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* area, bool top, bool active)
{
    const RoundCorner left = active ? RoundCorner {0x565F69, 0xC6BC95, 0xC3B890}
                                    : RoundCorner {0x4C5B74, 0xA3ADBE, 0xA0A9B9},
                      belowHovered = active ? RoundCorner {0xAFB4B4, 0xCDC298, 0xE3D6AB}
                                            : RoundCorner {0xA5B0BF, 0xAAB3C1, 0xC0C7D4},
                      right = active ? RoundCorner {0x646A6D, 0xCDC094, 0xC3B890}
                                     : RoundCorner {0x57647C, 0xA8B0C0, 0xA0A9B9};
    CRect upper = *area, lower = *area;
    upper.bottom = area->top + 4;
    lower.top = area->bottom - 4;
    FillSolidRect(dc, &upper, Glow(active));
    FillSolidRect(dc, &lower, Glow(active));

    const Edge away {*area, !top}, besideTabs {*area, top};
    Round(dc, away, true, left);
    Round(dc, away, false, right);
    if (control->GetBehavior() != TAB_BEHAVIOR_SCALE)
        return;
    _HTAB* const first = control->GetTab(0);
    if (control->GetSel() != first || HidesItsTab(control))
        Round(dc, besideTabs, true, control->GetHover() == first ? belowHovered : left);
    Round(dc, besideTabs, false, right);
}

// --- tool windows ---

CRect TabCtrlStyle_VS2010_bars::GetTabPadding(TabCtrl*, ITabCtrlRecalc*) { return {5, 2, 5, 2}; }

void TabCtrlStyle_VS2010_bars::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn*)
{
    const bool top = IsTop(control);
    if (control->IsDisable(tab))
        return;
    if (control->GetSel() == tab) {
        FillSolidRect(dc, rect, RGB(255, 255, 255));
        RoundBoth(dc, {*rect, top}, {0x67748A, 0xDDE0E4, 0xC5CAD2});
    } else if (control->GetHover() == tab) {
        DrawRect(dc, rect, kHoverFrame);
        CRect face = *rect;
        face.DeflateRect(1, 1);
        DrawFace(dc, face, top, 0x4C5C74, 0x6F7776);
        RoundHovered(dc, *rect, top);
    }
}
