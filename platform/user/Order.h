// Moving windows among their siblings. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

// `after`: the window to stand right below, or HWND_TOP, _BOTTOM, _TOPMOST, _NOTOPMOST.
bool IsInOrder(const Window&, HWND after);
void Reorder(Window&, HWND after, bool withOwners);
}
