// Font objects for the fonts that cells have of their own: one for each look, however many cells share it.
#pragma once

#include "ZAMCommon.h"

CFont* SharedFont(const LOGFONT&); // good until a few dozen other looks have been asked for

// One record for cells that get the same look one after the other, as those of a column do.
std::shared_ptr<LOGFONT> SharedLook(const LOGFONT&);
