// What waits to be painted, and the messages that paint it. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

// Adds what has come to light to what waits to be painted. `area` in window points; the frame only counts with
// RDW_FRAME. Who asks for a repaint as a program does calls RedrawWindow.
void Invalidate(Window&, const Region& area, UINT redrawFlags);
void Uncover(Window& parent, const Region& onSurface); // something that lay there is gone

void WaitToPaint(Window&);        // call when something has come to wait there, or can be painted again
Window* NextToPaint(HWND within); // among the windows of this thread
bool IsHalfPainted();             // one of them waits
void PaintStaleFrame(Window&);
}
