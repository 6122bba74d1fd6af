// How the bars of a chart are painted: a border, and in it one colour or a run of two.
#pragma once

#include "drawing/Gradient.h"

struct ChartBarFace
{
    int borderWidth = 1;
    COLORREF borderColour = 0;
    bool hasGradient = true;
    COLORREF gradientColour = 0xFFFFFF; // the second one
    EGradientType gradientType = GRADIENT_MIRROR_HORIZONTAL;

    void Draw(CDC* dc, const CRect& bar, COLORREF colour) const { Draw(dc, bar, colour, gradientColour); }
    void Draw(CDC*, const CRect& bar, COLORREF first, COLORREF second) const;
};
