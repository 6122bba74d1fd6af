// The characters of one text, laid onto the pixels.
#pragma once

#include "gdi/Paint.h"
#include "gdi/Text.h"

namespace gdi {

// Where things lie along and below a text that runs at an angle, in tenths of a degree against the clock.
struct Direction
{
    Direction() = default; // to the right
    explicit Direction(int angle);
    POINT From(POINT start, double along, double down) const;
    double x = 1, y = 0; // one pixel along the text
};

// `start` is on the base line; `widths` are the caller's own steps, a byte each, in logical units.
void DrawGlyphs(const Canvas&, const Context&, Typeface&, POINT start, uint32_t pixel, const char* text, int bytes,
                const int* widths);
}
