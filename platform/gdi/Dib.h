// Pictures as files, resources and programs lay them out: a header, colours, and packed rows padded to four bytes.
#pragma once

#include "win/gdi.h"

#include <array>
#include <cstdint>
#include <optional>

namespace gdi {

struct Dib
{
    SIZE size {};
    int bits = 0; // 1, 4, 8, 16, 24 or 32
    bool topDown = false;
    size_t pitch = 0;       // bytes from row to row
    size_t imageBytes = 0;  // of all rows
    size_t headerBytes = 0; // header and colours: where the rows of a packed picture begin
    uint32_t masks[3] {};   // red, green, blue of 16 and 32 bits
    int colours = 0;
    std::array<uint32_t, 256> table {}; // of up to 8 bits, as pixels

    // What the header says, when it makes sense and lies within `available` bytes. Nothing that it says can make
    // later reading leave the picture.
    static std::optional<Dib> Read(const void* header, size_t available, UINT usage = DIB_RGB_COLORS);
    // The layout of a picture without a colour table of its own.
    static Dib Of(SIZE, int bits);

    const BYTE* Row(const void* rows, int y) const
    {
        return static_cast<const BYTE*>(rows) + pitch * (topDown ? y : size.cy - 1 - y);
    }
    BYTE* Row(void* rows, int y) const { return static_cast<BYTE*>(rows) + pitch * (topDown ? y : size.cy - 1 - y); }

    // Pixels x to x + count of one row.
    void Decode(const BYTE* row, int x, int count, uint32_t* to) const;
    void Encode(BYTE* row, int x, int count, const uint32_t* from) const;
    bool IsPlain() const; // 32 bits in the order of our pixels
    int Nearest(uint32_t pixel) const;
};
}
