// The colour arithmetic of the menus. Internal to menus/.
#pragma once

#include "ZAMCommon.h"

COLORREF ColorLighter(int amount, COLORREF); // 0 leaves it, 255 makes it white
COLORREF ColorDarker(int amount, COLORREF);  // 255 makes it black
COLORREF ColorBlend86(COLORREF, COLORREF);   // 86 and 14 parts of a hundred
COLORREF ColorBlend70(COLORREF, COLORREF);
COLORREF ColorBlendAlpha(COLORREF, COLORREF, int weight); // 256: the second one
COLORREF ColorDimXP(COLORREF);                            // the shadow below a lit icon
bool IsColorBright(COLORREF);
COLORREF XpSelectionColor();
COLORREF FlatMenuPaper(HMENU, bool is2003); // below the texts of a pop-up in the XP and the 2003 look
