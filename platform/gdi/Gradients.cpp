// Rectangles and triangles whose colour runs from corner to corner.
#include "gdi/Context.h"

using namespace gdi;

namespace {

// The upper byte of each 16 bit channel makes the pixel, red highest and blue lowest.
uint32_t pixelOf(const TRIVERTEX& v) { return uint32_t(v.Red >> 8) << 16 | uint32_t(v.Green >> 8) << 8 | v.Blue >> 8; }

// Steps evenly from one colour to another; each channel in 16.16.
class Ramp
{
public:
    // `At` divides by `length`, so that must not be 0 when a colour is asked for.
    Ramp(const TRIVERTEX& from, const TRIVERTEX& to, int length)
        : m_from {from.Red, from.Green, from.Blue}, m_change {to.Red - from.Red, to.Green - from.Green,
                                                              to.Blue - from.Blue},
          m_length(length)
    {
    }
    uint32_t At(int i) const
    {
        uint32_t pixel = 0;
        // The product is formed in 64 bits, as a change of 65535 would overflow an int after some
        // 32768 steps. From 0 to 0xFF00 over 4 pixels, step 2 gives 32640 >> 8 = 127; step 3 gives
        // 191, so the end colour itself lies one step past the last pixel.
        for (int c = 0; c < 3; ++c)
            pixel = pixel << 8 | uint32_t(m_from[c] + int64_t(m_change[c]) * i / m_length) >> 8;
        return pixel;
    }

private:
    int m_from[3], m_change[3], m_length;
};

void fillRect(Context& dc, TRIVERTEX from, TRIVERTEX to, bool isVertical)
{
    const POINT a = dc.ToTarget(POINT {from.x, from.y}), b = dc.ToTarget(POINT {to.x, to.y});
    // Compared after mapping, because a mapping can turn the axes round. Afterwards `from` is the
    // left or upper end on the target, where the ramp starts counting.
    if (isVertical ? a.y > b.y : a.x > b.x)
        std::swap(from, to);
    const RECT box = dc.ToTarget(RECT {from.x, from.y, to.x, to.y});
    const Canvas canvas(dc, box);
    if (!canvas)
        return;
    // The ramp spans the whole box rather than its visible piece, so a partly covered rectangle
    // keeps the colours it would have in full.
    const Ramp ramp(from, to, isVertical ? Height(box) : Width(box));
    if (isVertical) {
        canvas.EachPart([&](const RECT& part) {
            for (int y = part.top; y < part.bottom; ++y)
                FillPixels(canvas.Target().Row(y) + part.left, Width(part), ramp.At(y - box.top));
        });
        return;
    }
    // Columns have one colour from top to bottom, so a single row is worked out and copied to each
    // line. The buffer is kept between calls, one for each thread.
    static thread_local std::vector<uint32_t> row;
    const RECT seen = canvas.Box();
    row.resize(Width(seen));
    for (int x = seen.left; x < seen.right; ++x)
        row[x - seen.left] = ramp.At(x - box.left);
    canvas.EachPart([&](const RECT& part) {
        // The row starts at the left of the canvas box, not of this part, hence the offset.
        const uint32_t* const from = &row[part.left - seen.left];
        for (int y = part.top; y < part.bottom; ++y) {
            uint32_t* const to = canvas.Target().Row(y) + part.left;
            for (int x = 0; x < Width(part); ++x) // mostly few: a call would cost more
                to[x] = from[x];
        }
    });
}

void fillTriangle(Context& dc, const TRIVERTEX& a, const TRIVERTEX& b, const TRIVERTEX& c)
{
    const POINT p[3] = {dc.ToTarget(POINT {a.x, a.y}), dc.ToTarget(POINT {b.x, b.y}), dc.ToTarget(POINT {c.x, c.y})};
    const RECT box {std::min({p[0].x, p[1].x, p[2].x}), std::min({p[0].y, p[1].y, p[2].y}),
                    std::max({p[0].x, p[1].x, p[2].x}), std::max({p[0].y, p[1].y, p[2].y})};
    // Twice the signed area of the triangle u, v, (x, y). Its sign tells on which side of the line
    // from u to v the point lies.
    const auto cross = [](POINT u, POINT v, double x, double y) {
        return (v.x - u.x) * (y - u.y) - (v.y - u.y) * (x - u.x);
    };
    // The sign depends on the order of the corners. Dividing by it makes the weights positive
    // inside for either order; 0 means the corners lie on one line, and nothing is drawn.
    const double area = cross(p[0], p[1], p[2].x, p[2].y);
    const Canvas canvas(dc, box);
    if (!area || !canvas)
        return;
    canvas.EachPart([&](const RECT& part) {
        for (int y = part.top; y < part.bottom; ++y) {
            for (int x = part.left; x < part.right; ++x) {
                // How much each corner weighs here; the middle of a pixel decides.
                const double u = cross(p[1], p[2], x + 0.5, y + 0.5) / area,
                             v = cross(p[2], p[0], x + 0.5, y + 0.5) / area;
                // The weights sum to 1. For corners (0, 0), (4, 0) and (0, 4), the middle of pixel
                // (1, 1) gives u = 4 / 16 = 0.25, v = 6 / 16 = 0.375 and w = 0.375.
                const double w = 1 - u - v;
                // A weight of exactly 0 passes, so a pixel whose middle lies on an edge is drawn.
                if (u < 0 || v < 0 || w < 0)
                    continue;
                const auto mix = [&](WORD i, WORD j, WORD k) {
                    // Clamped because rounding in the sums could step just outside what a WORD
                    // holds.
                    return WORD(std::clamp(i * u + j * v + k * w, 0.0, 65535.0));
                };
                canvas.Target().At(x, y) = pixelOf(
                    {0, 0, mix(a.Red, b.Red, c.Red), mix(a.Green, b.Green, c.Green), mix(a.Blue, b.Blue, c.Blue), 0});
            }
        }
    });
}

}

BOOL GradientFill(HDC handle, TRIVERTEX* vertices, ULONG count, void* mesh, ULONG elements, ULONG mode)
{
    Context* dc = Context::Find(handle);
    if (!dc || !vertices || !mesh || mode > GRADIENT_FILL_TRIANGLE)
        return FALSE;
    // The mesh is read as a plain run of indexes, three for a triangle and two for a rectangle.
    const ULONG corners = mode == GRADIENT_FILL_TRIANGLE ? 3 : 2;
    const auto* index = static_cast<const ULONG*>(mesh);
    // All indexes are checked before the first element is drawn. A bad one thus fails the call
    // with the target untouched, and the loop below can use them unchecked.
    if (std::any_of(index, index + size_t(elements) * corners, [count](ULONG i) { return i >= count; }))
        return FALSE;
    for (ULONG i = 0; i < elements; ++i, index += corners) {
        if (mode == GRADIENT_FILL_TRIANGLE)
            fillTriangle(*dc, vertices[index[0]], vertices[index[1]], vertices[index[2]]);
        else
            fillRect(*dc, vertices[index[0]], vertices[index[1]], mode == GRADIENT_FILL_RECT_V);
    }
    return TRUE;
}
