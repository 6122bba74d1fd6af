// The shown top-level windows as the screen sees them.
#pragma once

#include "gdi/Region.h"
#include "gdi/Surface.h"

namespace user {

struct LayerOnScreen
{
    gdi::Surface* surface;
    RECT place;               // on the screen
    const gdi::Region* shape; // in window points; null: all of it
    BYTE alpha = 255;
    bool hasKey = false;
    COLORREF key = 0; // pixels of this colour are not there
    bool IsOpaque() const { return alpha == 255 && !hasKey; }
};

std::vector<LayerOnScreen> Layers(); // topmost first
void StaleOnScreen(const RECT& screen);
gdi::Region TakeStaleScreen(); // where windows came, went or moved since the last call

// Whoever composes them says here how to get the outcome, up to date. A device context for the whole screen draws on
// it, and such drawing stays until the windows below it change.
using ComposedScreen = gdi::Surface& (*)();
void SetComposedScreen(ComposedScreen);
gdi::Surface* TheScreen(); // null: nobody composes one
}
