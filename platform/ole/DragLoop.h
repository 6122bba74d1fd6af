// Carrying data from one window to another with the pointer.
#pragma once

#include "afxole.h"

namespace ole {

// Runs until the button that is down is let go, or the person gives up. Answers what became of the data: one
// of the allowed effects, or none when nobody took it.
DROPEFFECT Drag(COleDataObject&, DROPEFFECT allowed, const RECT* start);
}
