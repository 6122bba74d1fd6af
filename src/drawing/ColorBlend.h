// Lighter, darker and mixed colours.
#pragma once

#include "ZAMCommon.h"

#include "gdiplus.h"

// amount: 0 leaves the colour, 255 makes it white or black. The result is opaque.
Gdiplus::Color zam_lighten_color(Gdiplus::Color, float amount);
Gdiplus::Color zam_darken_color(Gdiplus::Color, float amount);

bool IsDark(COLORREF ground); // what is drawn on it is white, not black

COLORREF zam_blend_color(COLORREF first, COLORREF second, BYTE weight); // 0: the first, 255: the second
