// What a brush puts on the pixels of one drawing call.
#pragma once

#include "gdi/Outline.h"
#include "gdiplus.h"

#include <array>

namespace Gdiplus {

class Ink
{
public:
    // `from` and `to` are where the ends of a gradient lie on the pixels.
    Ink(const Brush::Colours&, gdi::Spot from, gdi::Spot to);
    explicit operator bool() const { return m_kind != None; }

    // Lays it over part of a row that begins at `row`. Coverage goes from 0 to 255.
    void Lay(uint32_t* row, int y, int x, int count, int coverage)
    {
        if (m_kind == Slanting)
            LaySlanting(row, y, x, count, coverage);
        else
            LayEven(row, y, x, count, coverage);
    }

private:
    // How far along the gradient a pixel lies: a fraction of 32 bits, which begins anew by itself as the colours do.
    uint32_t Along(int x, int y) const
    {
        return Fraction((x + 0.5 - m_from.x) * m_step.x + (y + 0.5 - m_from.y) * m_step.y);
    }
    static uint32_t Fraction(double v) { return uint32_t(int64_t(v * 0x1p32)); }
    uint32_t Mix(uint32_t along) const;
    void LayEven(uint32_t* row, int y, int x, int count, int coverage);
    void LaySlanting(uint32_t* row, int y, int x, int count, int coverage);

    enum { None, Plain, Downwards, Slanting } m_kind = Plain; // most gradients have one colour a row
    // Two channels in each, 32 bits apart.
    struct Channels
    {
        uint64_t even, odd;
        explicit Channels(const Color&);
    };
    const Channels m_first, m_last;
    const gdi::Spot m_from;
    gdi::Spot m_step {}; // along the gradient, whose length is 1, from pixel to pixel
    int m_row = INT32_MIN;
    uint32_t m_pixel = 0;             // of that row
    std::array<uint32_t, 256> m_ramp; // of a slanting one
    bool m_isOpaque = false;          // so is all of the ramp
};
}
