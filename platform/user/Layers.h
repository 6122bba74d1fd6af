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
bool IsScreenStale();
gdi::Region TakeStaleScreen(); // where windows came, went or moved since the last call
}
