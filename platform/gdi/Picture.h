// A picture with transparency: 0xaarrggbb, its colours multiplied by their opacity.
#pragma once

#include "gdi/PixelMemory.h"
#include "gdi/Pixels.h"

#include <memory>

namespace gdi {

struct Picture
{
    PixelMemory memory;
    Pixels pixels;         // rows without gaps
    bool isOpaque = false; // surely, as NoteOpacity has found
    RECT Bounds() const { return {0, 0, pixels.size.cx, pixels.size.cy}; }
    uint32_t* begin() const { return pixels.Row(0); }
    uint32_t* end() const { return pixels.Row(pixels.size.cy); }

    void NoteOpacity(); // once all pixels are there: an opaque picture is copied faster

    static std::shared_ptr<Picture> Make(SIZE); // clear; null when there is no memory for it
};
}
