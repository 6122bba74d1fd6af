// Timers of the window manager's own: they call back from inside the message loop, unseen by the program, once the
// person's input is dealt with.
#pragma once

#include "win/types.h"

namespace user {

using Ring = void (*)(HWND);
void SetSystemTimer(HWND, Ring, int interval, int firstDelay = 0); // milliseconds; 0: the first as the others
void KillSystemTimer(HWND, Ring);
}
