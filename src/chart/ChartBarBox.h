// A bar as a box that is seen from its right and a little from above.
#pragma once

#include "ZAMCommon.h"

#include "gdiplus.h"

// Within the bar's rectangle. Each face runs downwards from one of the colours to another.
void DrawBarBox(Gdiplus::Graphics&, const CRect& bar, const COLORREF (&faces)[12], BYTE alpha, COLORREF edges);

int BarBoxDepth(const CRect& bar); // pixels by which the back stands above the front
