// The shape of a tip that speaks out of what it explains: a rounded box with a tail to a point of the screen.
#pragma once

#include "windows.h"

namespace controls {

class Balloon
{
public:
    Balloon(POINT point, SIZE content); // above the point, or below it where the screen ends

    const RECT& Place() const { return m_place; } // on the screen
    RECT Content() const;                         // in window points, like the shape
    HRGN Shape() const;                           // the caller's
private:
    RECT Box() const;

    POINT m_point;
    RECT m_place;
    bool m_hangs = false;
};
}
