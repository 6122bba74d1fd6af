// Texts with tabs: each moves on to the next stop.
#pragma once

#include "gdi/Text.h"

namespace gdi {

struct TabStops
{
    int origin = 0;             // where stops are counted from, logical
    int width = 0;              // between the stops after the last given one
    const int* given = nullptr; // from the origin, ascending
    int count = 0;

    static TabStops Every(const Context&, int characters); // that many average ones
    int After(int x) const;
};

// Where a text that begins at x ends; draws it at y on the way when asked to.
int RunTabbed(HDC, const Context&, int x, int y, const char* text, int bytes, const TabStops&, bool draws,
              UINT options = 0, const RECT* clip = nullptr);
}
