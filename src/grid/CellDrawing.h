// What the drawing of cells and of the grid around them share. Nothing here makes a pen or a brush: a paint has
// hundreds of cells.
#pragma once

#include "drawing/Selected.h"

// Fills and one-pixel lines; each leaves its colour as the back colour.
inline void Fill(CDC* dc, const CRect& area, COLORREF colour) { dc->FillSolidRect(&area, colour); }
inline void HorizontalLine(CDC* dc, int left, int right, int y, COLORREF colour)
{
    Fill(dc, {left, y, right, y + 1}, colour);
}
inline void VerticalLine(CDC* dc, int x, int top, int bottom, COLORREF colour)
{
    Fill(dc, {x, top, x + 1, bottom}, colour);
}
inline void Frame(CDC* dc, const CRect& r, COLORREF colour) // inside the rectangle
{
    HorizontalLine(dc, r.left, r.right, r.top, colour);
    HorizontalLine(dc, r.left, r.right, r.bottom - 1, colour);
    VerticalLine(dc, r.left, r.top, r.bottom, colour);
    VerticalLine(dc, r.right - 1, r.top, r.bottom, colour);
}

// The raised border of a heading, along the rectangle's last pixels.
inline void RaisedBorder(CDC* dc, const CRect& r, COLORREF light, COLORREF dark)
{
    HorizontalLine(dc, r.left, r.right + 1, r.top, light);
    VerticalLine(dc, r.left, r.top, r.bottom, light);
    VerticalLine(dc, r.right, r.top, r.bottom, dark);
    HorizontalLine(dc, r.left + 1, r.right + 1, r.bottom, dark);
}

// Too light to be read on paper or on a worksheet, as texts for a dark ground are.
inline bool IsFaint(COLORREF colour)
{
    return 30 * GetRValue(colour) + 59 * GetGValue(colour) + 11 * GetBValue(colour) > 100 * 190;
}

// Whether a text in one colour can be read on the other.
inline bool StandsOut(COLORREF text, COLORREF ground)
{
    const auto light = [](COLORREF colour) { // as the eye sees it, and some from the room
        const double red = GetRValue(colour) / 255.0, green = GetGValue(colour) / 255.0,
                     blue = GetBValue(colour) / 255.0;
        return 0.21 * red * red + 0.72 * green * green + 0.07 * blue * blue + 0.05;
    };
    const auto [darker, lighter] = std::minmax({light(text), light(ground)});
    return lighter >= 2 * darker;
}

// A cell's rectangle ends on its last pixel; the area it covers ends behind it.
inline CRect Covered(const CRect& rect) { return {rect.left, rect.top, rect.right + 1, rect.bottom + 1}; }
