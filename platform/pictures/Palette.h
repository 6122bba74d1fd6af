// A picture in at most 255 colours.
#pragma once

#include "gdi/Picture.h"

#include <vector>

namespace pictures {

struct Paletted
{
    static constexpr BYTE kClear = 255; // of pixels that are mostly transparent
    std::vector<uint32_t> colours;
    std::vector<BYTE> pixels;
    bool hasClear = false;

    explicit Paletted(const gdi::Picture&);

private:
    bool TakeExact(const gdi::Picture&);
    void TakeNearest(const gdi::Picture&);
};
}
