/*
 * Paints a bar as a box with GDI+. BarBoxDepth tells how far the back stands above the front; from
 * that the eight corners are laid out, and the six faces and then the edges are painted over one
 * another.
 */
#include "chart/ChartBarBox.h"

#include "drawing/ColorBlend.h"

using namespace Gdiplus;

int BarBoxDepth(const CRect& bar)
{
    // A bar 30 wide and 100 high gets a depth of 10; one only 6 high gets 3, so that half of its
    // height is left for the front.
    const int depth = bar.Width() / 3;
    return bar.Height() > depth ? depth : bar.Height() / 2;
}

void DrawBarBox(Graphics& graphics, const CRect& bar, const COLORREF (&faces)[12], BYTE alpha, COLORREF edges)
{
    const int lift = BarBoxDepth(bar), aside = bar.Width() / 3;
    const CRect front(bar.left, bar.top + lift, bar.right - aside, bar.bottom);
    const CRect back = front + CPoint(aside - 4, -lift);
    const auto corner = [](int x, int y) { return PointF(static_cast<REAL>(x), static_cast<REAL>(y)); };
    // 0 to 3 go round the front from its upper left corner, downwards first; 4 to 7 are the same
    // corners of the back, so n and n + 4 are joined by an edge.
    const PointF p[] = {corner(front.left, front.top),     corner(front.left, front.bottom),
                        corner(front.right, front.bottom), corner(front.right, front.top),
                        corner(back.left, back.top),       corner(back.left, back.bottom),
                        corner(back.right, back.bottom),   corner(back.right, back.top)};

    constexpr struct
    {
        int corners[4], upper, lower; // colours
        float lighter, darker;
    } kFaces[] = {{{4, 5, 6, 7}, 1, 0, 120, 10}, {{0, 1, 5, 4}, 4, 5, 120, 10}, {{1, 2, 6, 5}, 0, 1, 120, 10},
                  {{3, 2, 6, 7}, 6, 7, 120, 10}, {{0, 3, 7, 4}, 8, 9, 120, 10}, {{0, 1, 2, 3}, 2, 3, 0, 0}};
    const auto colour = [=](COLORREF c, BYTE opacity) {
        return Color(opacity, GetRValue(c), GetGValue(c), GetBValue(c));
    };
    // The back comes first and the front last: with an alpha below 255 the covered faces shine
    // through.
    for (const auto& face : kFaces) {
        // The brush spans the whole bar, so each face shows the part of the run that lies at its
        // own height.
        const LinearGradientBrush brush(RectF(bar.left, bar.top, bar.Width(), bar.Height()),
                                        zam_lighten_color(colour(faces[face.upper], alpha), face.lighter),
                                        zam_darken_color(colour(faces[face.lower], alpha), face.darker),
                                        LinearGradientModeVertical);
        const PointF outline[] = {p[face.corners[0]], p[face.corners[1]], p[face.corners[2]], p[face.corners[3]]};
        graphics.FillPolygon(&brush, outline, 4);
    }

    const Pen hidden(colour(edges, 60)), seen(colour(edges, 128));
    // Of the upright edge at the back only the lowest third is hinted at.
    graphics.DrawLine(&hidden, p[5], corner(back.left, back.bottom - back.Height() / 3));
    for (const auto& [from, to] : {std::pair(1, 5), {5, 6}})
        graphics.DrawLine(&hidden, p[from], p[to]);
    for (const auto& [from, to] : {std::pair(0, 3), {3, 7}, {7, 4}, {4, 0}, {6, 2}, {2, 1}})
        graphics.DrawLine(&seen, p[from], p[to]);
}
