// The words of the visual-styles library. Its functions are looked up by name when they are needed.
#pragma once

#include "win/gdi.h"

DECLARE_HANDLE(HTHEME);
struct MARGINS
{
    int cxLeftWidth, cxRightWidth, cyTopHeight, cyBottomHeight;
};
struct INTLIST
{
    int iValueCount;
    int iValues[10];
};
enum THEMESIZE { TS_MIN, TS_TRUE, TS_DRAW };
enum PROPERTYORIGIN { PO_STATE, PO_PART, PO_CLASS, PO_GLOBAL, PO_NOTFOUND };
