#include "docking/looks/TabStylesVS2003.h"

#include "docking/looks/TabStyleTools.h"

using namespace docking;

// --- what they share ---

COLORREF TabCtrlStyle_VS2003_base::GetCtrlAreaBackColor(TabCtrl*)
{
    return MixColors(GetSysColor(COLOR_BTNFACE), GetSysColor(COLOR_BTNHIGHLIGHT), 45);
}

COLORREF TabCtrlStyle_VS2003_base::GetTabTextColor(TabCtrl* control, _HTAB* tab)
{
    if (control->GetSel() == tab)
        return control->IsWatchActivityCtrl() && !control->IsActive() ? SoftTextColor() : GetSysColor(COLOR_BTNTEXT);
    return control->IsDisable(tab) ? TabCtrlStyle_base::GetTabTextColor(control, tab) : SoftTextColor();
}

COLORREF TabCtrlStyle_VS2003_base::GetButtonMarkerColor(TabCtrl* control, bool hover, bool pushed)
{
    return control->GetSel() ? SoftTextColor() : TabCtrlStyle_base::GetButtonMarkerColor(control, hover, pushed);
}

void TabCtrlStyle_VS2003_base::DrawButtonFrame(TabCtrl*, CDC* dc, const CRect* rect, bool hover, bool pushed)
{
    CRect r = *rect;
    if (hover)
        dc->DrawEdge(r, pushed ? BDR_SUNKENINNER : BDR_RAISEDOUTER, BF_RECT);
}

// The glyph goes down with the button.
void TabCtrlStyle_VS2003_base::DrawButton(TabCtrl* control, CDC* dc, const CRect* rect, int glyph, bool hover,
                                          bool pushed)
{
    CRect place = *rect;
    if (hover && pushed)
        place.OffsetRect(1, 1);
    DrawButtonFrame(control, dc, rect, hover, pushed);
    DrawMarker(dc, &place, control->GetSystemImageList(), glyph, GetButtonMarkerColor(control, hover, pushed));
}

// A separator right of a tab that is not selected.
static void DrawSeparator(CDC* dc, const CRect* tab, int top, int bottom)
{
    DrawLine(dc, tab->right, tab->top + top, tab->right, tab->bottom - bottom, GetSysColor(COLOR_BTNSHADOW));
}

// --- documents ---

COLORREF TabCtrlStyle_VS2003_client::GetTabBorderColor(TabCtrl*) { return GetSysColor(COLOR_BTNHIGHLIGHT); }

CRect TabCtrlStyle_VS2003_client::GetCtrlAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(5, 2, 3, 0) : CRect(5, 0, 3, 2);
}

CRect TabCtrlStyle_VS2003_client::GetWndsAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return HidesItsTab(control) ? CRect(2, 2, 2, 2) : IsTop(control) ? CRect(2, 3, 2, 2) : CRect(2, 2, 2, 3);
}

CRect TabCtrlStyle_VS2003_client::GetTabPadding(TabCtrl*, ITabCtrlRecalc*) { return {6, 3, 6, 3}; }

void TabCtrlStyle_VS2003_client::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* r)
{
    const int line = IsTop(control) ? r->bottom - 1 : r->top;
    const COLORREF side = GetWndsAreaBackColor(control);
    FillSolidRect(dc, r, GetCtrlAreaBackColor(control));
    DrawLine(dc, r->left, line, r->right, line, GetSysColor(COLOR_BTNHIGHLIGHT));
    DrawLine(dc, r->left, r->top, r->left, r->bottom, side);
    DrawLine(dc, r->right - 1, r->top, r->right - 1, r->bottom, side);
}

void TabCtrlStyle_VS2003_client::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* r, CRgn*)
{
    if (control->GetSel() != tab) {
        const CRect padding = control->GetTabPadding();
        return DrawSeparator(dc, r, padding.top - 1, padding.bottom - 1);
    }
    const COLORREF light = GetTabBorderColor(control), dark = GetSysColor(COLOR_BTNTEXT);
    const int right = r->right - 1, bottom = r->bottom - 1;
    FillSolidRect(dc, r, GetWndsAreaBackColor(control));
    if (IsTop(control)) {
        DrawPath(dc, {{r->left, bottom}, {r->left, r->top}, {r->right, r->top}}, light);
        DrawLine(dc, right, r->top + 1, right, r->bottom, dark);
    } else {
        DrawPath(dc, {{r->left, r->top}, {r->left, bottom}, {r->right, bottom}}, light);
        DrawLine(dc, right, r->top, right, bottom, dark);
    }
}

// The frame lies right around the page.
void TabCtrlStyle_VS2003_client::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    if (!control->GetSel())
        return TabCtrlStyle_base::DrawWndsAreaBack(control, dc, rect);
    FillSolidRect(dc, rect, GetWndsAreaBackColor(control));
    CRect frame = *rect;
    frame.DeflateRect(GetWndsAreaPadding(control, nullptr));
    frame.InflateRect(1, 1);
    if (!frame.IsRectEmpty())
        DrawRect(dc, &frame, GetBorderColor(control));
}

void TabCtrlStyle_VS2003_client_custom1::DrawButtonFrame(TabCtrl* control, CDC* dc, const CRect* rect, bool hover,
                                                         bool pushed)
{
    TabCtrlStyle_base::DrawButtonFrame(control, dc, rect, hover, pushed);
}

void TabCtrlStyle_VS2003_client_custom1::DrawButton(TabCtrl* control, CDC* dc, const CRect* rect, int glyph, bool hover,
                                                    bool pushed)
{
    TabCtrlStyle_base::DrawButton(control, dc, rect, glyph, hover, pushed);
}

// --- tool windows ---

COLORREF TabCtrlStyle_VS2003_bars::GetTabBorderColor(TabCtrl*) { return GetSysColor(COLOR_BTNTEXT); }
int TabCtrlStyle_VS2003_bars::GetBorderWidth(TabCtrl*, ITabCtrlRecalc*) { return 0; }
CRect TabCtrlStyle_VS2003_bars::GetCtrlAreaPadding(TabCtrl*, ITabCtrlRecalc*) { return {5, 2, 3, 2}; }
CRect TabCtrlStyle_VS2003_bars::GetTabPadding(TabCtrl*, ITabCtrlRecalc*) { return {6, 2, 6, 2}; }

// The tabs hang from a dark line; beyond it a strip belongs to the page.
void TabCtrlStyle_VS2003_bars::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* r)
{
    const bool top = IsTop(control);
    const COLORREF page = GetWndsAreaBackColor(control);
    const int outer = top ? r->top : r->bottom - 1, line = top ? r->bottom - 3 : r->top + 2;
    const CRect back(r->left, top ? r->top + 1 : r->top + 3, r->right, top ? r->bottom - 3 : r->bottom - 1);
    const CRect strip(r->left, top ? r->bottom - 2 : r->top, r->right, top ? r->bottom : r->top + 2);
    DrawLine(dc, r->left + 1, outer, r->right - 1, outer, page);
    FillSolidRect(dc, &back, GetCtrlAreaBackColor(control));
    DrawLine(dc, r->left + 1, line, r->right - 1, line, GetSysColor(COLOR_BTNTEXT));
    FillSolidRect(dc, &strip, page);
    DrawLine(dc, r->left, r->top, r->left, r->bottom, page);
    DrawLine(dc, r->right - 1, r->top, r->right - 1, r->bottom, page);
}

void TabCtrlStyle_VS2003_bars::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* r, CRgn*)
{
    const bool top = IsTop(control);
    if (control->GetSel() != tab) {
        const CRect padding = control->GetTabPadding();
        return DrawSeparator(dc, r, padding.top + !top, padding.bottom + top);
    }
    const COLORREF light = GetSysColor(COLOR_BTNHIGHLIGHT), dark = GetTabBorderColor(control);
    const int left = r->left + 1, right = r->right - 1, bottom = r->bottom - 1;
    const CRect face(left, r->top + top, right, r->bottom - !top); // covers the dark line
    FillSolidRect(dc, &face, GetWndsAreaBackColor(control));
    if (top) {
        DrawPath(dc, {{left, r->top}, {right, r->top}, {right, r->bottom}}, dark);
        DrawLine(dc, r->left, r->top, r->left, bottom, light);
    } else {
        DrawPath(dc, {{left, bottom}, {right, bottom}, {right, r->top - 1}}, dark);
        DrawLine(dc, r->left, r->top + 1, r->left, r->bottom, light);
    }
}

COLORREF TabCtrlStyle_VS2003_bars_custom1::GetTabBorderColor(TabCtrl*) { return GetSysColor(COLOR_BTNSHADOW); }

CRect TabCtrlStyle_VS2003_bars_custom1::GetCtrlAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return IsTop(control) ? CRect(4, 1, 2, 0) : CRect(4, 0, 2, 1);
}

CRect TabCtrlStyle_VS2003_bars_custom1::GetWndsAreaPadding(TabCtrl* control, ITabCtrlRecalc*)
{
    return PageFramePadding(control);
}

void TabCtrlStyle_VS2003_bars_custom1::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* r)
{
    const int line = IsTop(control) ? r->bottom - 1 : r->top;
    FillSolidRect(dc, r, GetCtrlAreaBackColor(control));
    DrawLine(dc, r->left, line, r->right, line, GetTabBorderColor(control));
}

void TabCtrlStyle_VS2003_bars_custom1::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    if (control->GetSel())
        DrawPageFrame(control, dc, rect, GetTabBorderColor(control));
    else
        TabCtrlStyle_base::DrawWndsAreaBack(control, dc, rect);
}

void TabCtrlStyle_VS2003_bars_custom1::DrawButtonFrame(TabCtrl* control, CDC* dc, const CRect* rect, bool hover,
                                                       bool pushed)
{
    TabCtrlStyle_base::DrawButtonFrame(control, dc, rect, hover, pushed);
}

void TabCtrlStyle_VS2003_bars_custom1::DrawButton(TabCtrl* control, CDC* dc, const CRect* rect, int glyph, bool hover,
                                                  bool pushed)
{
    TabCtrlStyle_base::DrawButton(control, dc, rect, glyph, hover, pushed);
}
