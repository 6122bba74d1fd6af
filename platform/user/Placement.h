// A window's place and size, and what it hears of them. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

MINMAXINFO LimitsOf(Window&); // asks the window
void DefaultPositionChanging(Window&, WINDOWPOS&);
void DefaultPositionChanged(Window&, const WINDOWPOS&);
void TellSize(Window&);
void TellMove(Window&);
}
