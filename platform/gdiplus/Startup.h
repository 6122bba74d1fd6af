// Whether smooth drawing was started.
#pragma once

#include "gdiplus.h"

namespace Gdiplus {
bool IsStarted();
}
