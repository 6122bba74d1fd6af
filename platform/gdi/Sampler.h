// Reads a rectangle of pixels as it arrives on a target: moved, stretched, mirrored, and in the target's colours.
#pragma once

#include "gdi/Context.h"

#include <vector>

namespace gdi {

// A rectangle with its direction: right may lie left of left, which mirrors a copy.
struct Stretch
{
    RECT to;   // in order
    RECT from; // in order
    bool isMirrored = false, isUpsideDown = false;

    bool IsScaled() const
    {
        return Width(to) != Width(from) || Height(to) != Height(from) || isMirrored || isUpsideDown;
    }
    // Logical rectangles on both contexts.
    static Stretch Of(const Context& dc, const RECT& to, const Context& source, const RECT& from);
};

class Sampler
{
public:
    // `smooth` averages what falls together; else the nearest pixel counts.
    Sampler(const Pixels&, const Stretch&, bool smooth);

    // A one-bit picture in two colours; and the reverse, where only `white` becomes white.
    void Colour(uint32_t black, uint32_t white);
    void Reduce(uint32_t white);

    // What of the target there are pixels for.
    const RECT& Covered() const { return m_covered; }
    // `count` pixels for the target's row y from column x on. Valid until the next call.
    const uint32_t* Line(int x, int y, int count);
    // Pixels whose colours are multiplied by their opacity, laid over part of the target.
    void LayOver(const Pixels& target, const RECT& part, bool isOpaque);

private:
    void SampleNearest(int x, int y, int count);
    void SampleSmooth(int x, int y, int count);
    uint32_t PixelNear(int x, int y) const; // of the source

    Pixels m_pixels;
    Stretch m_stretch;
    RECT m_covered;
    bool m_isScaled, m_isSmooth;
    enum { None, ToColours, ToMonochrome } m_change = None;
    uint32_t m_black = kBlack, m_white = kWhite;
    std::vector<uint32_t>& m_line; // shared by the thread's copies
};
}
