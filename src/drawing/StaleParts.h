// What of a window waits to be painted. A few live values far apart are as many small pictures, not one of all that
// lies between them.
#pragma once

#include "ZAMCommon.h"

std::vector<CRect> StaleParts(CWnd&); // of the client area, none over another; to be asked before CPaintDC
