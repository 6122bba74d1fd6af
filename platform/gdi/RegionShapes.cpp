// Regions of other shapes than rectangles, and regions painted into a context.
#include "gdi/Curves.h"
#include "gdi/Paint.h"

#include "win/user.h"

using namespace gdi;

namespace {

constexpr int kLargest = (1 << 14) - 1; // no screen reaches further

HRGN make(Region region)
{
    // Made empty through the public call and filled afterwards. If no handle could be made,
    // RegionOf finds nothing and the null handle is returned.
    const HRGN handle = CreateRectRgn(0, 0, 0, 0);
    if (Region* made = RegionOf(handle))
        *made = std::move(region);
    return handle;
}

// A region in logical units, on the target.
Region onTarget(const Context& dc, const Region& region)
{
    Region result;
    // Without scaling or mirroring a shift does for the whole region; otherwise each rectangle is
    // converted by itself and the union joins them again.
    if (dc.now.mapping.IsPlain() && !dc.IsMirrored()) {
        const POINT origin = dc.ToTarget(POINT {0, 0});
        result = region;
        return result.Offset(origin.x, origin.y);
    }
    for (const RECT& rect : region.Rects())
        result |= dc.ToTarget(rect);
    return result;
}

void paint(Context& dc, const Region& region, const Paint& paint)
{
    const Canvas canvas(dc, region.Bounds());
    if (canvas)
        for (const RECT& rect : region.Rects())
            paint.Rect(canvas, rect);
}

// What stays of a region that loses a border of its own pixels.
Region inner(const Region& region, int width, int height)
{
    // First the sides: rectangles of one band do not touch each other, so each can lose `width` at
    // both ends. What is not wider than twice that disappears.
    std::vector<RECT> bands;
    for (RECT rect : region.Rects()) {
        rect.left += width;
        rect.right -= width;
        if (!IsEmpty(rect))
            bands.push_back(rect);
    }
    const Region narrow = Region::Of(bands);
    Region result = narrow;
    // Then top and bottom: a pixel stays if those up to `height` above and below it are there too.
    // Rows 0..10 with height 2 leave 2..8. Every step is needed, as a single shift by `height`
    // would jump over a thinner gap.
    for (int i = 1; i <= height && !result.IsEmpty(); ++i) {
        result &= Region(narrow).Offset(0, i);
        result &= Region(narrow).Offset(0, -i);
    }
    return result;
}

}

HRGN CreateRoundRectRgn(int left, int top, int right, int bottom, int width, int height)
{
    // Limits each edge after putting the corners in order, so wild coordinates cannot ask for a
    // gigantic shape.
    const auto limited = [](int v) { return std::clamp(v, -kLargest, kLargest); };
    const RECT box {limited(std::min(left, right)), limited(std::min(top, bottom)), limited(std::max(left, right)),
                    limited(std::max(top, bottom))};
    // Near comes before abs, since the lowest int has no positive counterpart.
    return make(RoundedRegion(box, {std::abs(Near(width)), std::abs(Near(height))}));
}

HRGN CreateEllipticRgn(int left, int top, int right, int bottom)
{
    // An ellipse is a rounded rectangle whose corners are as large as itself. The difference is
    // taken in 64 bits, as it may not fit an int; swapped corners make it negative, which the
    // callee's abs undoes.
    return CreateRoundRectRgn(left, top, right, bottom, Near(int64_t(right) - left), Near(int64_t(bottom) - top));
}

HRGN CreatePolygonRgn(const POINT* points, int count, int mode)
{
    return CreatePolyPolygonRgn(points, &count, 1, mode);
}

HRGN CreatePolyPolygonRgn(const POINT* points, const int* counts, int polygons, int mode)
{
    if (!points || !counts || polygons < 1 || (mode != ALTERNATE && mode != WINDING))
        return nullptr;
    Outline outline;
    for (int i = 0; i < polygons; ++i) {
        // `points` runs on through all polygons, so the array must hold the sum of the counts. A
        // count of zero adds no points.
        for (int k = 0; k < counts[i]; ++k, ++points)
            outline.Add({double(Near(points->x)), double(Near(points->y))});
        outline.Close();
    }
    return make(outline.ToRegion(mode));
}

BOOL FillRgn(HDC handle, HRGN region, HBRUSH brush)
{
    Context* dc = Context::Find(handle);
    const Region* shape = RegionOf(region);
    const Brush* chosen = Find<Brush>(brush);
    if (!dc || !shape || !chosen)
        return FALSE;
    paint(*dc, onTarget(*dc, *shape), Paint(*dc, *chosen));
    return TRUE;
}

BOOL FrameRgn(HDC handle, HRGN region, HBRUSH brush, int width, int height)
{
    Context* dc = Context::Find(handle);
    const Region* shape = RegionOf(region);
    const Brush* chosen = Find<Brush>(brush);
    if (!dc || !shape || !chosen || !width || !height)
        return FALSE;
    // The border is measured on the target, after conversion, so its width and height are
    // converted to device pixels as well. At least 1 keeps a border visible where scaling would
    // round it to nothing.
    Region border = onTarget(*dc, *shape);
    border -= inner(border, std::max(dc->now.mapping.DeviceWidth(width), 1),
                    std::max(dc->now.mapping.DeviceHeight(height), 1));
    paint(*dc, border, Paint(*dc, *chosen));
    return TRUE;
}
