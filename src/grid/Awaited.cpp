// Members that are still to be built. Each fails as it would without anything to work on, and gives way to the real one
// as soon as that is there; this file goes with the last.

#include "grid/GridCtrl.h"
#include "grid/GridURLCell.h"

#define AWAITED __attribute__((weak))

AWAITED HCURSOR CGridURLCell::GetHandCursor() { return LoadCursor(nullptr, IDC_HAND); }
