// The composed desktop: every shown top-level window's surface, in z-order, layered ones blended.
#pragma once

#include "gdi/Region.h"

#include <cstdint>
#include <string>
#include <vector>

namespace screen {

struct Picture
{
    int width = 0, height = 0;
    std::vector<uint32_t> pixels; // 0x00rrggbb
    COLORREF At(int x, int y) const
    {
        const uint32_t p = pixels[static_cast<size_t>(y) * width + x];
        return RGB(p >> 16, p >> 8, p);
    }
};

Picture Read();                    // the whole screen as it stands now
Picture Read(const RECT& area);    // clipped to the screen
std::string ToPng(const Picture&); // a file; empty for a picture without pixels
bool SavePng(const Picture&, const std::string& file);

// Brings the real window's picture up to date, which holds the whole screen from earlier calls, and returns what
// changed in it. Its rows lie `pitch` pixels apart.
gdi::Region Refresh(uint32_t* pixels, int pitch);
}
