// From a drawing's coordinates to pixels.
#pragma once

#include "gdi/Outline.h"
#include "gdi/Pixels.h"
#include "gdiplus.h"

#include <cmath>

namespace Gdiplus {

struct Graphics::Placing
{
    // As they stand, these values leave coordinates unchanged.
    double scaleX = 1, scaleY = 1, x = 0, y = 0;

    gdi::Spot operator()(double px, double py) const { return {px * scaleX + x, py * scaleY + y}; }
    gdi::Spot operator()(const PointF& p) const { return (*this)(p.X, p.Y); }
    RECT Rect(const RectF& r) const // its edges between pixels, its corners in order
    {
        // The limits come before rounding, so that huge values still fit an int.
        const auto whole = [](double v) {
            return int(std::lround(std::clamp(v, -double(gdi::kFar), double(gdi::kFar))));
        };
        const gdi::Spot a = (*this)(r.X, r.Y), b = (*this)(double(r.X) + r.Width, double(r.Y) + r.Height);
        // A negative scale or size swaps the corners; sorting them keeps left <= right and top <=
        // bottom.
        return {whole(std::min(a.x, b.x)), whole(std::min(a.y, b.y)), whole(std::max(a.x, b.x)),
                whole(std::max(a.y, b.y))};
    }
};
}
