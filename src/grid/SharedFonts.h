// Font objects for the fonts that cells have of their own: one for each look, however many cells share it.
#pragma once

#include "StdAfx.h"

CFont* SharedFont(const LOGFONT&); // good until a few dozen other looks have been asked for
