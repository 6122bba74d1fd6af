// Ellipses and rounded rectangles as paths.
#pragma once

#include "gdi/Outline.h"

namespace gdi {

// Runs clockwise from the top. `box` holds the pixels that the path passes, right and bottom excluded; each corner
// is a quarter of an ellipse of the given size. A thin pen wants one spot a pixel, a broad one a smooth curve.
std::vector<Spot> RoundedPath(const RECT& box, SIZE corner, bool isThin);

// Every pixel that such a path passes, and what lies between.
Region RoundedRegion(const RECT& box, SIZE corner);

// The part of an ellipse between the rays from its middle through two points, against the clock.
std::vector<Spot> ArcPath(const RECT& box, POINT from, POINT to, bool isThin);
Spot MiddleOf(const RECT& box);
}
