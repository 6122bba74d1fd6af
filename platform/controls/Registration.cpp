#include "commctrl.h"

// Every class is registered when the system is loaded; callers still announce what they are about to use.
void InitCommonControls() {}
BOOL InitCommonControlsEx(const INITCOMMONCONTROLSEX* which) { return which && which->dwSize == sizeof *which; }
