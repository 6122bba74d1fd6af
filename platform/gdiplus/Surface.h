// The pixels of smooth pictures: 0xaarrggbb, colours multiplied by their opacity.
#pragma once

#include "gdi/PixelMemory.h"
#include "gdi/Pixels.h"
#include "gdiplus.h"

namespace Gdiplus {

struct Surface
{
    gdi::PixelMemory memory;
    gdi::Pixels pixels;
    bool isOpaque = false; // surely; else nothing is known
    RECT Bounds() const { return {0, 0, pixels.size.cx, pixels.size.cy}; }

    static std::shared_ptr<Surface> Make(int width, int height); // clear; null when there is no memory for it
};

bool IsStarted();
}
