// Paints a rectangle from one colour to another.
#pragma once

#include "ZAMCommon.h"

enum EGradientType : int {
    GRADIENT_HORIZONTAL = 0,        // first colour at the left
    GRADIENT_VERTICAL = 1,          // first colour at the top
    GRADIENT_MIRROR_HORIZONTAL = 2, // first colour at both sides, second in the middle
    GRADIENT_MIRROR_VERTICAL = 3    // first colour at top and bottom
};

class CGradient
{
public:
    static void DrawGradient(CDC*, const CRect&, COLORREF from, COLORREF to, EGradientType);

    // The system's painter is looked up when the library is loaded; without it a rectangle is filled with the
    // first colour.
    static void InitGradientFillPtr();
    static void DistroyGradientFillPtr();
};
