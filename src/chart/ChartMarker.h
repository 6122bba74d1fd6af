// The shape that marks a point.
#pragma once

#include "ZAMCommon.h"

struct ChartMarker
{
    enum Shape { Ellipse = 0, Rectangle = 1, Triangle = 2 }; // any other draws nothing

    int width, height;
    Shape shape = Ellipse;

    int Reach() const { return std::max(width, height) / 2 + 1; } // pixels around the point
    CRect At(const CPoint& point) const;
    CRect In(const CRect& legend) const; // in its middle, or all of it when it is too small
    void Draw(CDC*, const CRect&) const; // with the selected pen and brush
};
