// The desktop in a window of the machine, for people.
#pragma once

#include "win/types.h"

namespace screen {

// Shows the desktop and brings in the machine's pointer, keys, typed text and clipboard. `main` fills the window and
// follows its size; closing the window asks it to close. False when the machine has no display.
bool OpenRealWindow(HWND main);
void CloseRealWindow();
}
