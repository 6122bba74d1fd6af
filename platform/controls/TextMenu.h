// The menu that every text field has: undo, cut, copy, paste, delete, select all. It comes when neither the field's
// owner nor any window above it has taken WM_CONTEXTMENU.
#pragma once

#include "win/user.h"

namespace controls {

// `at` is a point of the screen; -1, -1, as the menu key brings it: at the caret. The field may be gone afterwards.
void OfferTextMenu(HWND field, POINT at);
}
