// What this system says of itself. Everything reads it here, and a test may change it.
#pragma once

#include "win/types.h"

namespace kernel {

struct SystemFacts
{
    int dotsPerInch = 96;
    SIZE screen = {1440, 900};
    int scrollBar = 16; // thickness of a scroll bar and length of its arrows
    int edge = 2;
    int border = 1;
    int sizingFrame = 4;
    int dialogFrame = 3;
    int caption = 19; // with the line below it
    int menuBar = 19;
    int icon = 32, smallIcon = 16;
    int doubleClickTime = 500;
    int doubleClickSlack = 4; // width and height of the square for the second click
    int dragSlack = 4;
    int caretBlinkTime = 530;
    int hoverTime = 400;
    int wheelLines = 3;
    int versionMajor = 5, versionMinor = 1;
    bool dragFullWindows = true;
    bool highContrast = false;
    bool flatMenus = false;
    bool dropShadow = false;
    bool keyboardCues = true;
    // By COLOR_ number, 0 to 30: the classic look.
    COLORREF colours[31] = {RGB(212, 208, 200), RGB(58, 110, 165),  RGB(10, 36, 106),   RGB(128, 128, 128),
                            RGB(212, 208, 200), RGB(255, 255, 255), RGB(0, 0, 0),       RGB(0, 0, 0),
                            RGB(0, 0, 0),       RGB(255, 255, 255), RGB(212, 208, 200), RGB(212, 208, 200),
                            RGB(128, 128, 128), RGB(10, 36, 106),   RGB(255, 255, 255), RGB(212, 208, 200),
                            RGB(128, 128, 128), RGB(128, 128, 128), RGB(0, 0, 0),       RGB(212, 208, 200),
                            RGB(255, 255, 255), RGB(64, 64, 64),    RGB(212, 208, 200), RGB(0, 0, 0),
                            RGB(255, 255, 225), RGB(181, 181, 181), RGB(0, 0, 128),     RGB(166, 202, 240),
                            RGB(192, 192, 192), RGB(10, 36, 106),   RGB(212, 208, 200)};
};

SystemFacts& Facts();
}
