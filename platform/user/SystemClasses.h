// The window classes that the system brings along: known to every module, for the life of the process.
#pragma once

#include "win/user.h"

namespace user {

// Static initialisers call it, so it must not rely on any other one having run.
ATOM RegisterSystemClass(const WNDCLASS&);

// Sent to the window that WM_CONTEXTMENU was for, with the same point, when none of the windows above it took that.
constexpr UINT kShowOwnMenu = 0x03A0;
}
