// A window without a printing of its own answers WM_PRINTCLIENT as WM_PAINT, in the context that it is given.
#pragma once

#include "user/Window.h"

namespace user {

void PaintInto(Window&, HDC);
HDC PaintsInto(HWND); // for BeginPaint; null: onto the screen
}
