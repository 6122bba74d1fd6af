#include "docking/looks/PaneStyles.h"

#include "docking/Drawing.h"

using namespace docking;

COLORREF MultiPaneCtrlDrawBase::GetSplitterColor(MultiPaneCtrl*) { return GetSysColor(COLOR_BTNFACE); }
COLORREF MultiPaneCtrlDrawBase::GetBorderColor(MultiPaneCtrl*) { return GetSysColor(COLOR_BTNSHADOW); }

void MultiPaneCtrlDrawBase::DrawSplitter(MultiPaneCtrl* control, CDC* dc, bool, const CRect* rect)
{
    FillSolidRect(dc, rect, GetSplitterColor(control));
}

void MultiPaneCtrlDrawBase::DrawBorder(MultiPaneCtrl* control, CDC* dc, const CRect* rect)
{
    DrawRect(dc, rect, GetBorderColor(control));
}

void MultiPaneCtrlDrawBase::DrawDragRect(MultiPaneCtrl*, CDC* dc, const CRect* rect)
{
    InvertWith(dc, *rect, CDC::GetHalftoneBrush());
}

void MultiPaneCtrlStyle_VS2010_base::DrawDragRect(MultiPaneCtrl*, CDC* dc, const CRect* rect)
{
    CBrush brush(~GetSysColor(COLOR_BTNSHADOW) & 0xFFFFFF);
    InvertWith(dc, *rect, &brush);
}

// What both rectangles share stays as it is.
void MultiPaneCtrlDrawBase::DrawSplitterDragRect(MultiPaneCtrl* control, CDC* dc, bool, const CRect* now,
                                                 const CRect* before)
{
    const auto drawWithout = [&](const CRect& rect, const CRect& other) {
        RgnEx clip(&rect);
        const RgnEx shared(&other);
        clip.CombineRgn(&clip, &shared, RGN_DIFF);
        dc->SelectClipRgn(&clip, RGN_COPY);
        DrawDragRect(control, dc, &rect);
        dc->SelectClipRgn(nullptr, RGN_COPY);
    };
    const CRect nothing;
    if (now)
        drawWithout(*now, before ? *before : nothing);
    if (before)
        drawWithout(*before, now ? *now : nothing);
}
