// Texts for which there is not enough room.
#pragma once

#include "ZAMCommon.h"

// As much of a text as there is room for, and dots; `room` in the context's units.
CString Shortened(CDC* dc, LPCSTR text, int length, int room);

// Most figures do, and need not be measured one by one.
bool SurelyFits(LPCSTR text, int digitWidth, int room);

// A figure that lost its first or last digits would read like another one: without room for all of it, it is shortened.
// Other texts stay as they are.
CString FittedFigure(CDC* dc, const CString& text, int room);
