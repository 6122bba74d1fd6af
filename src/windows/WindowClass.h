// The window classes that the library's controls are made with.
#pragma once

#include "ZAMCommon.h"

// Registers the class unless it is there: with the system's own procedure, which the framework replaces when a
// window is made. Whether there is such a class now.
bool RegisterControlClass(const char* name, UINT style = CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS,
                          LPCSTR cursor = IDC_ARROW,
                          HBRUSH background = static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
