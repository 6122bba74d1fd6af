// The desktop in a window of the machine, for people.
#pragma once

#include "win/types.h"

namespace screen {

// Shows the desktop and brings in the machine's pointer, keys, typed text and clipboard. It opens by itself where a
// program first waits for input with a window shown; who wants it earlier, or wants to know whether the machine has a
// display, calls this. `main` fills the window and follows its size; closing the window asks it to close. Null: the
// application's main window, as soon as it is there.
bool OpenRealWindow(HWND main);
void CloseRealWindow(); // until something is to be seen again
}
