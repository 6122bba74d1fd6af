// The composed desktop as a surface: what a device context for the whole screen draws on. Such drawing stays
// until the windows below it change.
#pragma once

#include "gdi/Surface.h"

namespace screen {
gdi::Surface& Canvas(); // up to date
}
