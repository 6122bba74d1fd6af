// Linked last into every program and library that stands on the platform, so that its one static object is the
// last to be made and the first to go.
#include "win/module.h"

#pragma weak DllMain

static const ModuleStart g_start(&DllMain);
