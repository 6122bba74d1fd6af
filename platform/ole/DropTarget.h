// Which target a window has.
#pragma once

#include "win/types.h"

class COleDropTarget;

namespace ole {

COleDropTarget* TargetOf(HWND);
HWND FindTargetWindow(POINT screen); // the window there or the nearest of its parents that has a target
}
