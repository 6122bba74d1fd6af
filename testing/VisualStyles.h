// A visual-styles library in place of the one that this system lacks: it notes what it draws.
//
//     VisualStyles styles;
//     CThemeHelperST helper; // whoever loads the library from now on finds it
//     ...
//     EXPECT_EQ(styles.Drawn(), "parent, BUTTON 1 2"); // part 1, state 2
#pragma once

#include "uxtheme.h"

#include <string>

namespace levers {

class VisualStyles
{
public:
    VisualStyles();
    ~VisualStyles();
    VisualStyles(const VisualStyles&) = delete;
    VisualStyles& operator=(const VisualStyles&) = delete;

    std::string Drawn();                                      // since the last call
    static constexpr COLORREF kBackground = RGB(1, 120, 240); // of whatever it draws
};
}

using levers::VisualStyles;
