// Copying pixels between contexts, and filling them by raster operation.
#include "gdi/Paint.h"
#include "gdi/Sampler.h"

using namespace gdi;

namespace {

// Copies between pictures of one bit and of colours go by the text and back colour.
void matchColours(Sampler& sampler, const Context& dc, const Context& source)
{
    // From one bit to colours the target's text and back colour count, the other way the back
    // colour of the source. Pictures of the same kind are left as they are.
    if (source.IsMonochrome() && !dc.IsMonochrome())
        sampler.Colour(ToPixel(dc.now.textColour), ToPixel(dc.now.backColour));
    else if (dc.IsMonochrome() && !source.IsMonochrome())
        sampler.Reduce(ToPixel(source.now.backColour));
}

bool carriesAlpha(const Context& dc) { return dc.IsMemory() && dc.now.bitmap->hasAlpha; }

// Rows of a plain copy, in the order that an overlapping one needs.
void copyRows(const Canvas& canvas, Sampler& sampler, const RECT& part, bool upwards, bool dropAlpha)
{
    const int rows = Height(part), width = Width(part);
    for (int i = 0; i < rows; ++i) {
        // Moving rows 0 to 9 down to 5 to 14 has to begin with the last: writing row 5 first would
        // destroy what row 10 still needs.
        const int y = upwards ? part.bottom - 1 - i : part.top + i;
        uint32_t* to = canvas.Target().Row(y) + part.left;
        const uint32_t* from = sampler.Line(part.left, y, width);
        // memmove allows from and to to overlap within one row, which memcpy would not. The other
        // branch clears the top byte of each pixel.
        if (!dropAlpha)
            memmove(to, from, size_t(width) * sizeof *to);
        else
            for (int x = 0; x < width; ++x)
                to[x] = from[x] & 0xFFFFFF;
    }
}

// Patterns take part row by row, as a brush would paint them.
void combineRows(const Canvas& canvas, Sampler& sampler, const RECT& part, RasterOp op, const Context& dc)
{
    const RasterOp::Masks masks = op.Spread();
    const int width = Width(part);
    // Stays all zero when op uses no pattern, so that masks can be given an element in either
    // case.
    std::vector<uint32_t> pattern(width);
    const Paint brush(dc, *dc.now.brush, kCopyPattern);
    for (int y = part.top; y < part.bottom; ++y) {
        // Span is given target columns, so the pointer is moved back by part.left and the first
        // column lands in pattern[0].
        if (op.UsesPattern())
            brush.Span(pattern.data() - part.left, part.left, y, width);
        uint32_t* to = canvas.Target().Row(y) + part.left;
        const uint32_t* from = sampler.Line(part.left, y, width);
        for (int x = 0; x < width; ++x)
            to[x] = masks(pattern[x], from[x], to[x]);
    }
}

bool copy(Context& dc, const RECT& toRect, Context& source, const RECT& fromRect, RasterOp op)
{
    const Stretch stretch = Stretch::Of(dc, toRect, source, fromRect);
    if (IsEmpty(stretch.to) || IsEmpty(stretch.from))
        return true;
    Pixels pixels = source.Readable(stretch.from);
    Canvas canvas(dc, stretch.to);
    if (!canvas || !pixels.first)
        return true;

    // A copy within one picture must not read what it has written.
    std::vector<uint32_t> snapshot;
    // The same first pixel means the same picture; only then, and if the two areas meet, can
    // writing disturb reading.
    const bool isWithin = pixels.first == canvas.Target().first && !IsEmpty(Common(stretch.to, stretch.from));
    // The order of rows is enough only for a plain, unscaled copy into one rectangle. With several
    // parts, one that is written early may be the source of a later one, and the other operations
    // do not go through copyRows with its order.
    if (isWithin && (op != kCopySource || stretch.IsScaled() || !dc.Visible().IsRect())) {
        // Only the area to be read is copied, but the snapshot has the size of the whole picture,
        // so that the source coordinates stay valid. This must happen before the sampler is made,
        // as that takes first and pitch from pixels.
        const RECT all = Common(stretch.from, {0, 0, pixels.size.cx, pixels.size.cy});
        snapshot.resize(size_t(pixels.size.cx) * pixels.size.cy);
        for (int y = all.top; y < all.bottom; ++y)
            std::copy_n(pixels.Row(y) + all.left, Width(all), &snapshot[size_t(y) * pixels.size.cx + all.left]);
        pixels.first = snapshot.data();
        pixels.pitch = pixels.size.cx;
    }

    Sampler sampler(pixels, stretch, dc.now.stretchMode == HALFTONE);
    matchColours(sampler, dc, source);
    // With equal tops each row reads only itself, so either order will do.
    const bool upwards = isWithin && stretch.to.top > stretch.from.top;
    const bool dropAlpha = carriesAlpha(source) && !dc.IsMemory();
    // A plain copy hands the mark for transparency on to the target's bitmap. It is only ever
    // added here, since pixels outside the copied area may still have their alpha.
    if (op == kCopySource && dc.IsMemory())
        dc.now.bitmap->hasAlpha |= carriesAlpha(source);
    canvas.EachPart(sampler.Covered(), [&](const RECT& part) {
        if (op == kCopySource)
            copyRows(canvas, sampler, part, upwards, dropAlpha);
        else
            combineRows(canvas, sampler, part, op, dc);
    });
    return true;
}

RECT rectAt(int x, int y, int width, int height)
{
    return {Near(x), Near(y), Near(int64_t(x) + width), Near(int64_t(y) + height)};
}

}

// Fills by brush and target alone, so an operation that needs a source is refused.
BOOL PatBlt(HDC handle, int x, int y, int width, int height, DWORD rop)
{
    Context* dc = Context::Find(handle);
    const RasterOp op = RasterOp::OfBlit(rop);
    if (!dc || op.UsesSource())
        return FALSE;
    const RECT rect = dc->ToTarget(rectAt(x, y, width, height));
    const Canvas canvas(*dc, rect);
    // An operation without a pattern does not depend on the paint's colour, so black serves and
    // the brush is left alone.
    if (canvas)
        (op.UsesPattern() ? Paint(*dc, *dc->now.brush, op) : Paint(kBlack, op)).Rect(canvas, rect);
    return TRUE;
}

// The try covers the whole body because the snapshot in copy and the pattern row in combineRows
// both allocate by picture size. An operation without a source goes to PatBlt and never looks at
// from, which may then be null.
BOOL StretchBlt(HDC handle, int x, int y, int width, int height, HDC from, int fromX, int fromY, int fromWidth,
                int fromHeight, DWORD rop)
try {
    const RasterOp op = RasterOp::OfBlit(rop);
    if (!op.UsesSource())
        return PatBlt(handle, x, y, width, height, rop);
    Context *dc = Context::Find(handle), *source = Context::Find(from);
    return dc && source
           && copy(*dc, rectAt(x, y, width, height), *source, rectAt(fromX, fromY, fromWidth, fromHeight), op);
} catch (const std::bad_alloc&) { // callers end their pictures with it, where nobody could take it
    return FALSE;
}

BOOL BitBlt(HDC dc, int x, int y, int width, int height, HDC from, int fromX, int fromY, DWORD rop)
{
    return StretchBlt(dc, x, y, width, height, from, fromX, fromY, width, height, rop);
}

COLORREF SetPixel(HDC handle, int x, int y, COLORREF colour)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return CLR_INVALID;
    const POINT p = dc->ToTarget(POINT {x, y});
    const Canvas canvas(*dc, {p.x, p.y, p.x + 1, p.y + 1});
    // The canvas is bounded by a rectangle, but the visible region may have holes in it, so the
    // point is tested by itself.
    if (!canvas || !dc->Visible().Contains(p))
        return CLR_INVALID;
    // The answer is the colour as stored, not as asked for: a monochrome context turns it into
    // black or white first.
    const uint32_t pixel = dc->PixelOf(colour);
    canvas.Target().At(p.x, p.y) = pixel;
    return ToColour(pixel);
}

BOOL SetPixelV(HDC dc, int x, int y, COLORREF colour) { return SetPixel(dc, x, y, colour) != CLR_INVALID; }

COLORREF GetPixel(HDC handle, int x, int y)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return CLR_INVALID;
    const POINT p = dc->ToTarget(POINT {x, y});
    const Pixels pixels = dc->Readable({p.x, p.y, p.x + 1, p.y + 1});
    // Readable hands out the whole picture whatever box was asked for, so the point has to be
    // checked against its size before At reads there.
    const bool isThere = p.x >= 0 && p.y >= 0 && p.x < pixels.size.cx && p.y < pixels.size.cy;
    return isThere && dc->Visible().Contains(p) ? ToColour(pixels.At(p.x, p.y)) : CLR_INVALID;
}
