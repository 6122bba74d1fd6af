// Pictures laid over others: half transparent, by their own transparency, or without one colour.
#include "gdi/Sampler.h"

using namespace gdi;

namespace {

// value / 255 to the nearest, for products of two bytes
constexpr uint32_t by255(uint32_t value) { return (value + 128 + ((value + 128) >> 8)) >> 8; }

// Runs blend row by row: it gets the target row, the source row already stretched to the target's
// width, and the count. An unknown context gives FALSE, while an empty area or missing pixels
// counts as success with nothing drawn.
template <class Blend> BOOL lay(HDC handle, const RECT& to, HDC from, const RECT& fromRect, Blend blend)
{
    Context *dc = Context::Find(handle), *source = Context::Find(from);
    if (!dc || !source)
        return FALSE;
    const Stretch stretch = Stretch::Of(*dc, to, *source, fromRect);
    if (IsEmpty(stretch.to) || IsEmpty(stretch.from))
        return TRUE;
    const Pixels pixels = source->Readable(stretch.from);
    const Canvas canvas(*dc, stretch.to);
    if (!canvas || !pixels.first)
        return TRUE;
    Sampler sampler(pixels, stretch, false);
    canvas.EachPart(sampler.Covered(), [&](const RECT& part) {
        for (int y = part.top; y < part.bottom; ++y)
            blend(canvas.Target().Row(y) + part.left, sampler.Line(part.left, y, Width(part)), Width(part));
    });
    return TRUE;
}

// The far edges are summed in 64 bits, since x + width could overflow an int before Near narrows
// it.
RECT rectAt(int x, int y, int width, int height)
{
    return {Near(x), Near(y), Near(int64_t(x) + width), Near(int64_t(y) + height)};
}

}

// A source with transparency has its colours multiplied by it already.
BOOL AlphaBlend(HDC dc, int x, int y, int width, int height, HDC from, int fromX, int fromY, int fromWidth,
                int fromHeight, BLENDFUNCTION how)
{
    if (how.BlendOp != AC_SRC_OVER || how.BlendFlags || width < 0 || height < 0 || fromWidth < 0 || fromHeight < 0)
        return FALSE;
    const uint32_t constant = how.SourceConstantAlpha;
    const bool hasAlpha = how.AlphaFormat == AC_SRC_ALPHA;
    return lay(dc, rectAt(x, y, width, height), from, rectAt(fromX, fromY, fromWidth, fromHeight),
               [&](uint32_t* to, const uint32_t* line, int count) {
                   for (int i = 0; i < count; ++i) {
                       // The share of the source in this pixel. An alpha of 128 under a constant
                       // of 128 gives own 64, so 191 parts of the old pixel stay.
                       const uint32_t own = hasAlpha ? by255((line[i] >> 24) * constant) : constant, rest = 255 - own;
                       uint32_t pixel = 0;
                       // Without alpha the loop stops after three bytes, so the top byte of the
                       // result is zero.
                       for (int shift = 0; shift < (hasAlpha ? 32 : 24); shift += 8) {
                           const uint32_t above = line[i] >> shift & 0xFF, below = to[i] >> shift & 0xFF;
                           // The colour is multiplied by constant alone, because its own alpha is
                           // already in it. A colour larger than its alpha could pass 255 and
                           // spill into the next byte: 255 with alpha 0 over 255 gives 510, which
                           // min cuts to 255.
                           pixel |= std::min(by255(above * constant + below * rest), 255u) << shift;
                       }
                       to[i] = pixel;
                   }
               });
}

BOOL TransparentBlt(HDC dc, int x, int y, int width, int height, HDC from, int fromX, int fromY, int fromWidth,
                    int fromHeight, UINT key)
{
    const uint32_t clear = ToPixel(key);
    return lay(dc, rectAt(x, y, width, height), from, rectAt(fromX, fromY, fromWidth, fromHeight),
               [&](uint32_t* to, const uint32_t* line, int count) {
                   // The top byte takes no part in the comparison, and copied pixels get it as
                   // zero.
                   for (int i = 0; i < count; ++i)
                       if ((line[i] & 0xFFFFFF) != clear)
                           to[i] = line[i] & 0xFFFFFF;
               });
}
