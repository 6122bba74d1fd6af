/*
 * Succeeds only for a structure of the expected size; null fails.
 */
#include "commctrl.h"

BOOL InitCommonControlsEx(const INITCOMMONCONTROLSEX* which) { return which && which->dwSize == sizeof *which; }
