// Raster operations: each bit of the outcome follows from the bits of pattern, source and target.
#pragma once

#include "win/gdi.h"

#include <cstdint>

namespace gdi {

class RasterOp
{
public:
    // The eight outcomes, by pattern * 4 + source * 2 + target: the third byte of a code like SRCCOPY.
    constexpr explicit RasterOp(uint8_t outcomes) : m_outcomes(outcomes) {}
    static constexpr RasterOp OfBlit(DWORD code) { return RasterOp(uint8_t(code >> 16)); }
    // A pen's mode knows only pattern and target.
    static constexpr RasterOp OfPen(int mode)
    {
        const int bits = mode - 1;
        return RasterOp(uint8_t((bits & 3) * 5 | (bits >> 2 & 3) * 0x50));
    }

    bool operator==(const RasterOp&) const = default;
    constexpr bool UsesPattern() const { return (m_outcomes >> 4 ^ m_outcomes) & 0x0F; }
    constexpr bool UsesSource() const { return (m_outcomes >> 2 ^ m_outcomes) & 0x33; }

    // The masks of all eight outcomes, spread out for a loop over pixels.
    struct Masks
    {
        uint32_t outcome[8];
        uint32_t operator()(uint32_t pattern, uint32_t source, uint32_t target) const
        {
            const auto choose = [](uint32_t bits, uint32_t set, uint32_t clear) {
                return (bits & set) | (~bits & clear);
            };
            const uint32_t low =
                choose(source, choose(target, outcome[3], outcome[2]), choose(target, outcome[1], outcome[0]));
            const uint32_t high =
                choose(source, choose(target, outcome[7], outcome[6]), choose(target, outcome[5], outcome[4]));
            return choose(pattern, high, low) & 0xFFFFFF;
        }
    };
    Masks Spread() const
    {
        Masks masks;
        for (int i = 0; i < 8; ++i)
            masks.outcome[i] = m_outcomes >> i & 1 ? ~0u : 0;
        return masks;
    }

private:
    uint8_t m_outcomes;
};

constexpr RasterOp kCopySource = RasterOp::OfBlit(SRCCOPY), kCopyPattern = RasterOp::OfBlit(PATCOPY);
}
