/*
 * Paints the border as four strips that do not overlap, then fills what they enclose with one
 * colour or a gradient.
 */
#include "chart/ChartBarFace.h"

void ChartBarFace::Draw(CDC* dc, const CRect& bar, COLORREF first, COLORREF second) const
{
    CRect inside = bar;
    inside.DeflateRect(borderWidth, borderWidth);
    // A bar 2 wide with a border of 1 has no inside left; it is filled with the border's colour
    // and so stays visible.
    if (inside.IsRectEmpty()) {
        dc->FillSolidRect(bar, borderColour);
        return;
    }
    if (borderWidth > 0) {
        dc->FillSolidRect(CRect(bar.left, bar.top, bar.right, inside.top), borderColour);
        dc->FillSolidRect(CRect(bar.left, inside.bottom, bar.right, bar.bottom), borderColour);
        dc->FillSolidRect(CRect(bar.left, inside.top, inside.left, inside.bottom), borderColour);
        dc->FillSolidRect(CRect(inside.right, inside.top, bar.right, inside.bottom), borderColour);
    }
    if (hasGradient)
        CGradient::DrawGradient(dc, inside, first, second, gradientType);
    else
        dc->FillSolidRect(inside, first);
}
