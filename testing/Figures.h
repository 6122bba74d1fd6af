// What a person reads of a figure that has little room. One that is cut must not read like another: without its sign,
// its first or its last digits -295,400.00 is "295,400".
//
//     EXPECT_EQ(ReadFigure(grid, cell, colour, font, "-295,400.00"), "-295,4...");
#pragma once

#include "testing/Testing.h"

namespace levers {

inline const std::string kMisread = "(another figure)";

// The text as it stands in a part of a window, where nothing else has its colour: whole, or ending in dots; else
// kMisread. Nothing at all is "".
std::string ReadFigure(Target, const RECT& area, COLORREF, const LOGFONT&, const std::string& text);
}
