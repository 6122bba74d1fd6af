#include "docking/looks/MarkerStyles.h"

#include "docking/Drawing.h"

using namespace docking;

void DockingMarkersDrawBase::DrawMarker(DockingMarkers*, CDC* dc, const CRect*, DOCKMARKER, CImageList* images,
                                        bool highlight, bool disable)
{
    images->Draw(dc, disable ? 2 : highlight ? 1 : 0, CPoint(0, 0), ILD_NORMAL);
}

// --- the shape ---

int DockingMarkersDrawBase::GetSelectBarBorderWidth(DockingMarkers*) { return 3; }
int DockingMarkersDrawBase::GetSelectFrameWidth(DockingMarkers*) { return 4; }
COLORREF DockingMarkersDrawBase::GetSelectBarInsideColor(DockingMarkers*) { return GetSysColor(COLOR_HIGHLIGHT); }
COLORREF DockingMarkersDrawBase::GetSelectBarBorderColor(DockingMarkers*) { return GetSysColor(COLOR_ACTIVEBORDER); }

void DockingMarkersDrawBase::DrawSelectBarInside(DockingMarkers* markers, CDC* dc, const CRect* rect)
{
    FillSolidRect(dc, rect, GetSelectBarInsideColor(markers));
}

void DockingMarkersDrawBase::DrawSelectBarBorder(DockingMarkers* markers, CDC* dc, const CRect* rect)
{
    FillSolidRect(dc, rect, GetSelectBarBorderColor(markers));
}

// Lets only the border be drawn; `inside` is what it surrounds. Whether it has a tab, which needs some room.
bool DockingMarkersDrawBase::ClipBorder(DockingMarkers* markers, CDC* dc, const CRect& rect, bool tab, bool top,
                                        int tabHeight, int width, CRgn& inside)
{
    const bool hasTab = tab && rect.Width() >= 75 && rect.Height() >= 2 * tabHeight;
    CRect plain = rect;
    plain.DeflateRect(width, width);
    RgnEx border(&rect);
    inside.SetRectRgn(&plain);
    if (hasTab) {
        POINT outer[8], inner[8];
        GetOuterOutline(markers, &rect, top, tabHeight, width, outer);
        GetInnerOutline(markers, &rect, top, tabHeight, width, inner);
        const RgnEx outerShape(outer, 8), innerShape(inner, 8);
        border.CopyRgn(&outerShape);
        inside.CopyRgn(&innerShape);
    }
    border.CombineRgn(&border, &inside, RGN_DIFF);
    dc->SelectClipRgn(&border, RGN_COPY);
    return hasTab;
}

void DockingMarkersDrawBase::DrawSelectWindow(DockingMarkers* markers, CDC* dc, const CRect* rect, bool tab, bool top,
                                              int tabHeight)
{
    RgnEx inside;
    CRect area = *rect;
    const int width = GetSelectBarBorderWidth(markers);
    const bool hasTab = ClipBorder(markers, dc, *rect, tab, top, tabHeight, width, inside);
    DrawSelectBarBorder(markers, dc, rect);
    dc->SelectClipRgn(&inside, RGN_COPY);
    if (!hasTab)
        area.DeflateRect(width, width);
    DrawSelectBarInside(markers, dc, &area);
    dc->SelectClipRgn(nullptr, RGN_COPY);
}

// Drawn a second time, a shape is gone.
void DockingMarkersDrawBase::DrawSelectFrame(DockingMarkers* markers, CDC* dc, const CRect* now, const CRect* before,
                                             bool tab, bool top, int tabHeight)
{
    RgnEx inside;
    const CRect* const rect = now ? now : before;
    ClipBorder(markers, dc, *rect, tab, top, tabHeight, GetSelectFrameWidth(markers), inside);
    DrawSelectFrame(markers, dc, rect);
    dc->SelectClipRgn(nullptr, RGN_COPY);
}

void DockingMarkersDrawBase::DrawSelectFrame(DockingMarkers*, CDC* dc, const CRect* rect)
{
    InvertWith(dc, *rect, CDC::GetHalftoneBrush());
}

// --- outlines: from the body's first corner around the tab to its last ---

namespace {

// Distances of a tab's edges from the left, of the body from the edge that the tab is at, and of both from the others.
void Outline(const CRect& r, bool top, int tabLeft, int tabRight, int tabEdge, int body, int inset, POINT points[8])
{
    const int outer = top ? r.top + tabEdge : r.bottom - tabEdge, edge = top ? r.top + body : r.bottom - body,
              far = top ? r.bottom - inset : r.top + inset;
    const POINT corners[8] = {{r.left + inset, far},     {r.left + inset, edge},     {r.left + tabLeft, edge},
                              {r.left + tabLeft, outer}, {r.left + tabRight, outer}, {r.left + tabRight, edge},
                              {r.right - inset, edge},   {r.right - inset, far}};
    std::copy(std::begin(corners), std::end(corners), points);
}

constexpr int kTabLeft = 15, kTabRight = 60;

}

void DockingMarkersDrawBase::GetOuterOutline(DockingMarkers*, const CRect* rect, bool top, int tabHeight, int width,
                                             POINT points[8])
{
    Outline(*rect, top, kTabLeft, kTabRight, 0, tabHeight - (width == 1 ? 1 : width / 2), 0, points);
}

void DockingMarkersDrawBase::GetInnerOutline(DockingMarkers*, const CRect* rect, bool top, int tabHeight, int width,
                                             POINT points[8])
{
    Outline(*rect, top, kTabLeft + width, kTabRight - width, width, tabHeight + width / 2, width, points);
}

void DockingMarkersDraw_VS2010::GetOuterOutline(DockingMarkers*, const CRect* rect, bool top, int tabHeight, int,
                                                POINT points[8])
{
    Outline(*rect, top, 0, kTabRight, 0, tabHeight, 0, points);
    points[1] = points[2] = points[3];
}

void DockingMarkersDraw_VS2010::GetInnerOutline(DockingMarkers*, const CRect* rect, bool top, int tabHeight, int width,
                                                POINT points[8])
{
    Outline(*rect, top, width, kTabRight - width, width, tabHeight + width, width, points);
    points[1] = points[2] = points[3];
}

// --- variants ---

COLORREF DockingMarkersDraw_VS2010::GetSelectBarInsideColor(DockingMarkers*)
{
    return MixColors(GetSysColor(COLOR_HIGHLIGHT), RGB(255, 255, 255), 80);
}

// Only the lines are drawn: what lies below shows between them.
void DockingMarkersDraw_custom1::DrawSelectBarInside(DockingMarkers*, CDC* dc, const CRect* rect)
{
    CBrush hatch(HS_BDIAGONAL, RGB(110, 110, 110));
    dc->SetBkColor(RGB(255, 128, 0));
    dc->FillRect(rect, &hatch);
}

void DockingMarkersDraw_custom1::DrawSelectFrame(DockingMarkers*, CDC* dc, const CRect* rect)
{
    CBrush hatch(HS_BDIAGONAL, GetSysColor(COLOR_WINDOWTEXT));
    InvertWith(dc, *rect, &hatch);
}

// --- arrangements ---

constexpr COLORREF kMask = RGB(255, 0, 255);

MarkersLayoutA::MarkersLayoutA()
    : LayoutPane(107, 105, {CPoint(0, 35), 10014, CRect(2, 2, 34, 33)}, {CPoint(36, 0), 10015, CRect(2, 2, 33, 34)},
                 {CPoint(71, 35), 10016, CRect(2, 2, 34, 33)}, {CPoint(36, 69), 10017, CRect(2, 2, 33, 34)},
                 {CPoint(15, 15), 10018, CRect(2, 2, 75, 73)}, kMask)
{
}

MarkersLayoutB::MarkersLayoutB()
    : LayoutPane(88, 88, {CPoint(0, 29), 10019, CRect(0, 0, 28, 29)}, {CPoint(29, 0), 10020, CRect(0, 0, 29, 28)},
                 {CPoint(61, 29), 10021, CRect(-1, 0, 27, 29)}, {CPoint(29, 60), 10022, CRect(0, -1, 29, 28)},
                 {CPoint(0, 0), 10023, CRect(24, 24, 63, 63)}, kMask)
{
}

MarkersLayoutC::MarkersLayoutC()
    : LayoutPane(112, 112, {CPoint(4, 40), 10024, CRect(0, 0, 32, 32)}, {CPoint(40, 4), 10025, CRect(0, 0, 32, 32)},
                 {CPoint(76, 40), 10026, CRect(0, 0, 32, 32)}, {CPoint(40, 76), 10027, CRect(0, 0, 32, 32)},
                 {CPoint(0, 0), 10028, CRect(36, 36, 76, 76)}, kMask)
{
}
