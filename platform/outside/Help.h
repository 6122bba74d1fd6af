// What shows a program's help. This machine has nothing for it; a test's function is told.
#pragma once

#include "win/types.h"

#include <functional>

namespace outside {

typedef std::function<void(UINT command, DWORD_PTR topic)> HelpViewer;
void SetHelpViewer(HelpViewer);
}
