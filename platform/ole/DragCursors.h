// The pointer's looks while it carries something.
#pragma once

#include "afxole.h"

namespace ole {

HCURSOR DragCursor(DROPEFFECT); // the barred circle where nothing can be dropped
}
