// Who is active and has the focus. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

bool Activate(Window& top, bool byMouse); // false: it did not come to that
void LoseFocusOf(Window&);                // it was hidden, disabled or is about to go
}
