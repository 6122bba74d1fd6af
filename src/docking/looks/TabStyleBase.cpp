#include "docking/looks/TabStyleBase.h"

#include "docking/Drawing.h"
#include "docking/TabCtrl.h"

using namespace docking;

// --- colours ---

COLORREF TabCtrlStyle_base::GetBorderColor(TabCtrl*) { return GetSysColor(COLOR_BTNSHADOW); }
COLORREF TabCtrlStyle_base::GetTabBorderColor(TabCtrl*) { return GetSysColor(COLOR_BTNSHADOW); }
COLORREF TabCtrlStyle_base::GetCtrlAreaBackColor(TabCtrl*) { return GetSysColor(COLOR_BTNFACE); }
COLORREF TabCtrlStyle_base::GetWndsAreaBackColor(TabCtrl*) { return GetSysColor(COLOR_BTNFACE); }
COLORREF TabCtrlStyle_base::GetTabSelectedBackColor(TabCtrl*) { return GetSysColor(COLOR_WINDOW); }
COLORREF TabCtrlStyle_base::GetChildWndBackColor(TabCtrl*) { return GetSysColor(COLOR_WINDOW); }
COLORREF TabCtrlStyle_base::GetEmptyWndsAreaBackColor(TabCtrl*) { return GetSysColor(COLOR_APPWORKSPACE); }

COLORREF TabCtrlStyle_base::GetTabTextColor(TabCtrl* control, _HTAB* tab)
{
    return GetSysColor(control->IsDisable(tab) ? COLOR_GRAYTEXT : COLOR_BTNTEXT);
}

COLORREF TabCtrlStyle_base::GetButtonMarkerColor(TabCtrl* control, bool, bool)
{
    return GetSysColor(control->GetSel() ? COLOR_BTNTEXT : COLOR_GRAYTEXT);
}

// --- areas ---

void TabCtrlStyle_base::DrawBorder(TabCtrl* control, CDC* dc, const CRect* rect)
{
    DrawRect(dc, rect, GetBorderColor(control));
}

// A line parts the tabs from a strip of the pages' colour, into which the selected tab opens.
void TabCtrlStyle_base::DrawCtrlAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    const CRect padding = control->GetCtrlAreaPadding();
    CRect back = *rect, strip = *rect;
    int line;
    if (control->GetLayout() == TAB_LAYOUT_TOP) {
        back.bottom = strip.top = rect->bottom - padding.bottom;
        line = back.bottom - 1;
    } else {
        back.top = strip.bottom = rect->top + padding.top;
        line = back.top;
    }
    FillSolidRect(dc, &back, GetCtrlAreaBackColor(control));
    FillSolidRect(dc, &strip, GetChildWndBackColor(control));
    DrawLine(dc, rect->left, line, rect->right, line, GetTabBorderColor(control));
}

void TabCtrlStyle_base::DrawWndsAreaBack(TabCtrl* control, CDC* dc, const CRect* rect)
{
    FillSolidRect(dc, rect, control->GetSel() ? GetTabSelectedBackColor(control) : GetEmptyWndsAreaBackColor(control));
}

// --- tabs ---

void TabCtrlStyle_base::DrawTab(TabCtrl* control, CDC* dc, _HTAB* tab, CRgn* clip)
{
    CRect rect;
    control->GetTabRect(tab, rect);
    DrawTabBack(control, dc, tab, &rect, clip);
    DrawTabContext(control, dc, tab, &rect, clip);
}

void TabCtrlStyle_base::DrawTabBack(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn*)
{
    const COLORREF border = GetTabBorderColor(control), back = GetTabSelectedBackColor(control);
    const bool top = control->GetLayout() == TAB_LAYOUT_TOP;
    const Side outer = top ? Side::Top : Side::Bottom;
    if (control->GetSel() == tab)
        return DrawTabShape(dc, rect, outer, 2, border, back);

    if (control->GetHover() == tab && !control->GetPushed() && !control->IsDisable(tab)) {
        CRect face = *rect;
        face.DeflateRect(2, 1, 1, 1);
        DrawTabShape(dc, &face, outer, 1, border, back);
        if (top) {
            face.DeflateRect(1, face.Height() / 2, 1, 0);
            DrawGradient(dc, &face, false, back, border);
        }
    }
    CRect line = *rect;
    const CRect padding = control->GetTabPadding();
    line.DeflateRect(0, padding.top + (top ? 1 : 2), 0, padding.bottom + (top ? 2 : 1));
    DrawLine(dc, line.right, line.top, line.right, line.bottom, border);
    if (control->GetTab(0) == tab)
        DrawLine(dc, line.left, line.top, line.left, line.bottom, border);
}

static CImageList* ImagesOf(TabCtrl* control, _HTAB* tab, CSize& size)
{
    CImageList *normal, *disabled;
    CSize normalSize, disabledSize;
    control->GetImageLists(&normal, &disabled);
    control->GetImageSizes(&normalSize, &disabledSize);
    size = control->IsDisable(tab) ? disabledSize : normalSize;
    return control->IsDisable(tab) ? disabled : normal;
}

void TabCtrlStyle_base::DrawTabContext(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn* clip)
{
    CRect r = *rect;
    r.DeflateRect(control->GetTabPadding());
    CSize size;
    const CImageList* images = ImagesOf(control, tab, size);
    const bool hasImage = control->GetTabImage(tab) >= 0 && images && images->m_hImageList;
    const int beforeText = hasImage ? size.cx + control->GetTabImageTextGap() : 0;
    const int content = beforeText + dc->GetTextExtent(control->GetTabText(tab)).cx;
    r.left += std::max(0, r.Width() - content) / 2;
    if (hasImage)
        DrawTabImage(control, dc, tab, &r, clip);
    r.left += beforeText;
    if (!r.IsRectEmpty())
        DrawTabText(control, dc, tab, &r, clip);
}

void TabCtrlStyle_base::DrawTabImage(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn*)
{
    CSize size;
    if (CImageList* images = ImagesOf(control, tab, size))
        images->Draw(dc, control->GetTabImage(tab), CPoint(rect->left, (rect->top + rect->bottom - size.cy + 1) / 2),
                     ILD_TRANSPARENT);
}

void TabCtrlStyle_base::DrawTabText(TabCtrl* control, CDC* dc, _HTAB* tab, const CRect* rect, CRgn*)
{
    const CString text = control->GetTabText(tab);
    CRect r = *rect;
    const int missing = dc->GetTextExtent(text).cy - r.Height(); // some looks leave less than a character's height
    r.InflateRect(0, std::max(0, missing + 1) / 2);
    dc->SetTextColor(GetTabTextColor(control, tab));
    dc->DrawText(text, r, DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS);
}

// --- buttons ---

void TabCtrlStyle_base::DrawButtonFrame(TabCtrl*, CDC* dc, const CRect* rect, bool hover, bool pushed)
{
    if (!hover && !pushed)
        return;
    const COLORREF highlight = GetSysColor(COLOR_HIGHLIGHT);
    FillSolidRect(dc, rect, MixColors(highlight, GetSysColor(COLOR_WINDOW), hover && pushed ? 22 : 30));
    DrawRect(dc, rect, highlight);
}

// The glyphs in their order in the system image list.
enum { CloseGlyph, MenuGlyph, MenuHiddenTabsGlyph, LeftGlyph, NoLeftGlyph, RightGlyph, NoRightGlyph };

void TabCtrlStyle_base::DrawButton(TabCtrl* control, CDC* dc, const CRect* rect, int glyph, bool hover, bool pushed)
{
    DrawButtonFrame(control, dc, rect, hover, pushed);
    DrawMarker(dc, rect, control->GetSystemImageList(), glyph, GetButtonMarkerColor(control, hover, pushed));
}

void TabCtrlStyle_base::DrawButtonClose(TabCtrl* control, CDC* dc, const CRect* rect, bool hover, bool pushed)
{
    DrawButton(control, dc, rect, CloseGlyph, hover, pushed);
}

void TabCtrlStyle_base::DrawButtonMenu(TabCtrl* control, CDC* dc, const CRect* rect, bool hover, bool pushed,
                                       bool partialView)
{
    DrawButton(control, dc, rect, partialView ? MenuHiddenTabsGlyph : MenuGlyph, hover, pushed);
}

void TabCtrlStyle_base::DrawButtonScrollLeft(TabCtrl* control, CDC* dc, const CRect* rect, bool hover, bool pushed,
                                             bool enabled)
{
    DrawButton(control, dc, rect, enabled ? LeftGlyph : NoLeftGlyph, hover, pushed);
}

void TabCtrlStyle_base::DrawButtonScrollRight(TabCtrl* control, CDC* dc, const CRect* rect, bool hover, bool pushed,
                                              bool enabled)
{
    DrawButton(control, dc, rect, enabled ? RightGlyph : NoRightGlyph, hover, pushed);
}
