/*
 * Reads a source picture row by row for a blit, scaled, turned or recoloured as needed.
 * Stretch::Of converts both rectangles to target pixels, and the constructor finds the part of the
 * target that the source can fill. Line then delivers a row of it, which LayOver copies or blends
 * onto a target. Colour or Reduce has to be called before the rows are read. A row may lie in a
 * buffer that the next call of Line overwrites, so use it up first.
 */
#include "gdi/Sampler.h"

namespace gdi {
namespace {

std::vector<uint32_t>& lineBuffer()
{
    // One for each thread, so samplers on different threads cannot overwrite each other's rows.
    static thread_local std::vector<uint32_t> line;
    return line;
}

// Where on the source a target's pixel edge lies, in 1/256 of a pixel.
int64_t edgeOf(int target, int toLength, int fromLength) { return int64_t(target) * fromLength * 256 / toLength; }

}

Stretch Stretch::Of(const Context& dc, const RECT& to, const Context& source, const RECT& from)
{
    const auto isReversed = [](const Context& c, const RECT& r, bool vertical) {
        const POINT a = c.now.mapping.ToDevice({r.left, r.top}), b = c.now.mapping.ToDevice({r.right, r.bottom});
        return vertical ? a.y > b.y : a.x > b.x;
    };
    // Only a difference between the two sides turns the picture; when both are reversed, the
    // reversals cancel out.
    return {dc.ToTarget(to), source.ToTarget(from), isReversed(dc, to, false) != isReversed(source, from, false),
            isReversed(dc, to, true) != isReversed(source, from, true)};
}

Sampler::Sampler(const Pixels& pixels, const Stretch& stretch, bool smooth)
    : m_pixels(pixels), m_stretch(stretch), m_covered(stretch.to), m_isScaled(stretch.IsScaled()),
      m_isSmooth(smooth && (Width(stretch.to) != Width(stretch.from) || Height(stretch.to) != Height(stretch.from))),
      m_line(lineBuffer())
{
    const RECT whole {0, 0, pixels.size.cx, pixels.size.cy}, seen = Common(stretch.from, whole);
    // A source rectangle wholly outside the picture covers nothing.
    if (IsEmpty(seen)) {
        m_covered = {};
    } else if (!m_isScaled) {
        // Unscaled, only what the source really has is covered: columns -5..15 of a picture 10
        // wide, going to 100..120, have dx = 105 and cover 105..115. Scaled, the whole target
        // stays covered and edge pixels are repeated.
        const int dx = stretch.to.left - stretch.from.left, dy = stretch.to.top - stretch.from.top;
        m_covered = {seen.left + dx, seen.top + dy, seen.right + dx, seen.bottom + dy};
    }
}

void Sampler::Colour(uint32_t black, uint32_t white)
{
    // Colour and Reduce set the same switch, so the later call wins.
    m_change = ToColours;
    m_black = black;
    m_white = white;
}

void Sampler::Reduce(uint32_t white)
{
    // Line compares this with pixels whose high byte is cut off, so its own high byte must be zero
    // to match any.
    m_change = ToMonochrome;
    m_white = white;
}

const uint32_t* Sampler::Line(int x, int y, int count)
{
    const uint32_t* line;
    if (m_isScaled) {
        m_line.resize(std::max<size_t>(m_line.size(), count));
        if (m_isSmooth)
            SampleSmooth(x, y, count);
        else
            SampleNearest(x, y, count);
        line = m_line.data();
    } else {
        // Points straight into the source, without a copy or a check of bounds: x, y and count
        // must stay within the covered part.
        line = m_pixels.Row(y - m_stretch.to.top + m_stretch.from.top) + x - m_stretch.to.left + m_stretch.from.left;
    }
    if (m_change == None)
        return line;
    // After scaling, `line` already points into m_line. That was made large enough above, so this
    // cannot move it, and each pixel can be changed in place.
    m_line.resize(std::max<size_t>(m_line.size(), count));
    for (int i = 0; i < count; ++i)
        m_line[i] = m_change == ToColours ? (line[i] & 0xFFFFFF ? m_white : m_black)
                                          : ((line[i] & 0xFFFFFF) == m_white ? kWhite : kBlack);
    return m_line.data();
}

void Sampler::LayOver(const Pixels& target, const RECT& part, bool isOpaque)
{
    const int width = Width(part);
    for (int y = part.top; y < part.bottom; ++y) {
        const uint32_t* line = Line(part.left, y, width);
        uint32_t* to = target.Row(y) + part.left;
        // Blending expects colours already multiplied by their opacity; copying takes the high
        // byte along unchanged.
        if (isOpaque)
            std::copy_n(line, width, to);
        else
            std::transform(line, line + width, to, to, gdi::LayOver);
    }
}

void Sampler::SampleNearest(int x, int y, int count)
{
    const RECT &to = m_stretch.to, &from = m_stretch.from;
    // Takes the source row under the middle of the target's: from 4 rows to 2, rows 0 and 1 read
    // rows 1 and 3. The product is formed in 64 bits so that it cannot overflow.
    int row = int((int64_t(y - to.top) * 2 + 1) * Height(from) / (2 * Height(to)));
    if (m_stretch.isUpsideDown)
        row = Height(from) - 1 - row;
    // A source rectangle may reach beyond the picture; the nearest edge row stands in there.
    const uint32_t* source = m_pixels.Row(std::clamp(from.top + row, 0, int(m_pixels.size.cy) - 1));
    for (int i = 0; i < count; ++i) {
        int column = int((int64_t(x + i - to.left) * 2 + 1) * Width(from) / (2 * Width(to)));
        if (m_stretch.isMirrored)
            column = Width(from) - 1 - column;
        m_line[i] = source[std::clamp(from.left + column, 0, int(m_pixels.size.cx) - 1)];
    }
}

uint32_t Sampler::PixelNear(int x, int y) const
{
    // The picture must have at least one pixel, or the limits of clamp would be the wrong way
    // round.
    return m_pixels.Row(std::clamp(y, 0, int(m_pixels.size.cy) - 1))[std::clamp(x, 0, int(m_pixels.size.cx) - 1)];
}

// Each pixel is the average of the area that falls onto it.
void Sampler::SampleSmooth(int x, int y, int count)
{
    const RECT &to = m_stretch.to, &from = m_stretch.from;
    const int row = m_stretch.isUpsideDown ? to.bottom - 1 - y : y - to.top;
    const int64_t top = edgeOf(row, Height(to), Height(from));
    // From 3 rows to 2, the first covers 0 to 384: all of source row 0 and half of row 1. When
    // enlarging, both edges may fall on the same number; at least 1 keeps the area, and so the
    // divisor below, from being zero.
    const int64_t bottom = std::max(edgeOf(row + 1, Height(to), Height(from)), top + 1);
    for (int i = 0; i < count; ++i) {
        const int column = m_stretch.isMirrored ? to.right - 1 - x - i : x + i - to.left;
        const int64_t left = edgeOf(column, Width(to), Width(from));
        const int64_t right = std::max(edgeOf(column + 1, Width(to), Width(from)), left + 1);
        // An average over a single pixel is that pixel, so the sums can be skipped.
        if (top / 256 == (bottom - 1) / 256 && left / 256 == (right - 1) / 256) { // within one, as where it grows
            m_line[i] = PixelNear(int(from.left + left / 256), int(from.top + top / 256));
            continue;
        }
        uint64_t sums[4] {}, total = 0;
        // Goes from one source pixel's edge to the next, so the first and last steps may cover
        // only part of a pixel.
        for (int64_t v = top; v < bottom; v = (v / 256 + 1) * 256) {
            const int64_t high = std::min(bottom, (v / 256 + 1) * 256) - v;
            for (int64_t u = left; u < right; u = (u / 256 + 1) * 256) {
                // The area shared with this source pixel, at most 256 * 256 for a whole one.
                const uint64_t weight = high * (std::min(right, (u / 256 + 1) * 256) - u);
                const uint32_t p = PixelNear(int(from.left + u / 256), int(from.top + v / 256));
                for (int c = 0; c < 4; ++c)
                    sums[c] += weight * (p >> 8 * c & 0xFF);
                total += weight;
            }
        }
        uint32_t pixel = 0;
        // Half the total is added to round to the nearest: 0 and 255 in equal parts give 128. The
        // high byte is averaged like the colours.
        for (int c = 0; c < 4; ++c)
            pixel |= uint32_t((sums[c] + total / 2) / total) << 8 * c;
        m_line[i] = pixel;
    }
}
}
