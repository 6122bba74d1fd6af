// What the looks ask again and again. Private to them.
#pragma once

#include "docking/Drawing.h"
#include "docking/TabCtrl.h"

namespace docking {

inline bool IsTop(const TabCtrl* control) { return control->GetLayout() == TAB_LAYOUT_TOP; }
inline bool HidesItsTab(const TabCtrl* control) { return control->GetCount() == 1 && control->IsHideSingleTab(); }

// Text and glyphs that step back from the selected tab's.
inline COLORREF SoftTextColor() { return MixColors(GetSysColor(COLOR_BTNSHADOW), RGB(0, 0, 0), 55); }

// One pixel around the page, open towards the tabs; all around a page whose tab is hidden.
inline void DrawPageFrame(const TabCtrl* control, CDC* dc, const CRect* r, COLORREF colour)
{
    const int right = r->right - 1, bottom = r->bottom - 1;
    if (HidesItsTab(control))
        DrawRect(dc, r, colour);
    else if (IsTop(control))
        DrawPath(dc, {{r->left, r->top}, {r->left, bottom}, {right, bottom}, {right, r->top - 1}}, colour);
    else
        DrawPath(dc, {{r->left, bottom}, {r->left, r->top}, {right, r->top}, {right, r->bottom}}, colour);
}
inline CRect PageFramePadding(const TabCtrl* control)
{
    return HidesItsTab(control) ? CRect(1, 1, 1, 1) : IsTop(control) ? CRect(1, 0, 1, 1) : CRect(1, 1, 1, 0);
}
}
