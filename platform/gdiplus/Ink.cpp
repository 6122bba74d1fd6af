/*
 * Turns the colours of a brush into pixels and lays them over rows. The constructor settles how:
 * one colour throughout, one colour a row, or a ramp of 256 colours for slanting gradients. A
 * gradient without a usable length leaves the Ink false, which callers test before they lay
 * anything. The colour of the last row is remembered, so laying changes the object.
 */
#include "gdiplus/Ink.h"

#include "gdi/Pixels.h"

#include <cmath>

namespace Gdiplus {
namespace {

constexpr double kShortest = 0.001; // gradient, in pixels

}

Ink::Ink(const Brush::Colours& colours, gdi::Spot from, gdi::Spot to)
    : m_first(colours.first), m_last(colours.isPlain ? colours.first : colours.last), m_from(from)
{
    if (colours.isPlain || colours.first == colours.last) {
        m_pixel = Mix(0);
        return;
    }
    const double dx = to.x - from.x, dy = to.y - from.y, square = dx * dx + dy * dy;
    // Written as a negation so that a NaN ends here too.
    if (!(square > kShortest * kShortest && std::isfinite(square))) {
        m_kind = None;
        return;
    }
    // Divided by the squared length, the way along is 0 at `from` and 1 at `to`. A gradient from
    // (0, 0) to (0, 4) steps by 0.25 a row.
    m_step = {dx / square, dy / square};
    m_kind = dx ? Slanting : Downwards;
    m_isOpaque = colours.first.GetAlpha() == 255 && colours.last.GetAlpha() == 255;
    // Each entry takes the middle of its 256th of the way.
    for (size_t i = 0; dx && i < m_ramp.size(); ++i)
        m_ramp[i] = Mix(uint32_t(i << 24 | 1 << 23));
}

Ink::Channels::Channels(const Color& c)
    : even(uint64_t(c.GetRed()) << 32 | c.GetBlue()), odd(uint64_t(c.GetAlpha()) << 32 | c.GetGreen())
{
}

uint32_t Ink::Mix(uint32_t along) const
{
    // One multiplication serves two channels, as each product stays below 2^24 and cannot spill
    // into the other. `half` rounds both: halfway from 0 to 255 is 127.5 and gives 128.
    const uint64_t part = along >> 16, rest = 0x10000 - part, half = 0x800000008000;
    const uint64_t even = m_first.even * rest + m_last.even * part + half,
                   odd = m_first.odd * rest + m_last.odd * part + half;
    const uint32_t alpha = uint32_t(odd >> 48);
    const uint32_t pixel =
        0xFF000000 | uint32_t(even >> 48) << 16 | uint32_t(odd >> 16 & 0xFF) << 8 | (even >> 16 & 0xFF);
    return alpha == 255 ? pixel : gdi::Thinned(pixel, alpha);
}

void Ink::LayEven(uint32_t* row, int y, int x, int count, int coverage)
{
    // Mixing is done once a row, however many stretches the row has.
    if (m_kind == Downwards && y != m_row) {
        m_pixel = Mix(Along(x, y));
        m_row = y;
    }
    const uint32_t pixel = coverage == 255 ? m_pixel : gdi::Thinned(m_pixel, coverage);
    if (pixel >> 24 == 255) {
        gdi::FillPixels(row + x, count, pixel);
        return;
    }
    for (uint32_t* to = row + x; count > 0; ++to, --count)
        *to = gdi::LayOver(pixel, *to);
}

void Ink::LaySlanting(uint32_t* row, int y, int x, int count, int coverage)
{
    // Overflow is wanted: it starts the gradient again. A step backwards works as well, since
    // -0.25 becomes 0xC0000000, and adding that takes a quarter away. The top 8 bits cannot exceed
    // the ramp.
    uint32_t along = Along(x, y);
    const uint32_t step = Fraction(m_step.x);
    uint32_t* to = row + x;
    if (m_isOpaque && coverage == 255) {
        for (; count > 0; --count, along += step)
            *to++ = m_ramp[along >> 24];
        return;
    }
    for (; count > 0; ++to, --count, along += step)
        *to = gdi::LayOver(gdi::Thinned(m_ramp[along >> 24], coverage), *to);
}
}
