// How the window manager opens a device context onto a part of a window's surface.
#pragma once

#include "gdi/Region.h"

namespace gdi {

class Surface;

struct ContextTarget
{
    HWND window = nullptr;      // what WindowFromDC answers
    Surface* surface = nullptr; // null: drawing goes nowhere, as for a hidden window
    POINT origin {};            // where the context's device point (0, 0) lies on the surface
    SIZE size {};               // of the area that it stands for
    Region visible;             // in surface points: what may be painted at all
    bool isMirrored = false;    // points count from the right
};

HDC OpenWindowContext(const ContextTarget&);
void CloseWindowContext(HDC);

// The window moved, was covered, or lost its surface while a context on it is open.
void RetargetWindowContext(HDC, const ContextTarget&);
}
