#pragma once

#include "ZAMCommon.h"

// A copy in which every pixel has the colour that `map` makes of its own; it is asked row after row. What covers its
// background only partly goes on doing so. Null when the bitmap cannot be read; the caller deletes the copy.
HBITMAP MapColours(HBITMAP, const std::function<COLORREF(COLORREF)>& map);
CSize SizeOf(HBITMAP); // empty for none
