/*
 * Settles in its constructors what a pen or brush puts on pixels, then writes it row by row. Rect
 * lets the canvas split a rectangle into parts and sends their rows through Span, which fills
 * plain colours itself and leaves patterns and raster operations to Combine. The pattern of a
 * brush is pointed to, not copied, so a Paint must not outlive its brush.
 */
#include "gdi/Paint.h"

#include "gdi/Page.h"
#include "kernel/SystemFacts.h"

namespace gdi {
namespace {

constexpr SIZE kHatchSize {8, 8};

// By HS_ number; 0 is the hatch, 1 the gap.
const uint32_t* hatchOf(int hatch)
{
    struct Hatches
    {
        uint32_t tiles[6][64];
        Hatches()
        {
            for (int y = 0; y < 8; ++y) {
                for (int x = 0; x < 8; ++x) {
                    // The position in this list is the HS_ number, so the order must stay.
                    const bool lines[6] = {y == 4, x == 4, x == y, x + y == 7, x == 4 || y == 4, x == y || x + y == 7};
                    for (int i = 0; i < 6; ++i)
                        tiles[i][y * 8 + x] = !lines[i];
                }
            }
        }
    };
    static const Hatches hatches;
    return hatches.tiles[std::clamp(hatch, 0, 5)];
}

int remainder(int value, int by)
{
    // In C++ the remainder takes the sign of the value: -3 % 8 is -3, which becomes 5 here. So a
    // pattern goes on evenly to the left of its origin and above it.
    const int rest = value % by;
    return rest < 0 ? rest + by : rest;
}

}

Paint::Paint(const Context& dc, const Pen& pen)
    : m_pixel(dc.PixelOf(pen.colour)), m_op(RasterOp::OfPen(dc.now.penMode)), m_isNone(pen.style == PS_NULL)
{
}

Paint::Paint(const Context& dc, const Brush& brush) : Paint(dc, brush, RasterOp::OfPen(dc.now.penMode)) {}

Paint::Paint(const Context& dc, const Brush& brush, RasterOp op) : m_op(op), m_isNone(brush.style == BS_NULL)
{
    m_pixel = dc.PixelOf(brush.Colour());
    // Without a pattern m_pattern stays null, which is how IsPlain and Combine recognise a single
    // colour.
    if (brush.style == BS_SOLID || m_isNone)
        return;

    const POINT origin = dc.Origin();
    m_origin = {origin.x + dc.now.brushOrigin.x, origin.y + dc.now.brushOrigin.y};
    m_gap = dc.PixelOf(dc.now.backColour);
    if (brush.style == BS_HATCHED) {
        m_pattern = hatchOf(brush.hatch);
        m_size = kHatchSize;
        m_isTwoColoured = true;
        // Only hatches heed the background mode; a pattern brush paints its gaps in either mode.
        m_isGapClear = dc.now.backMode == TRANSPARENT;
        return;
    }
    m_pattern = brush.tile.data();
    m_size = brush.tileSize;
    m_isTwoColoured = brush.monochrome;
    // A monochrome tile takes its colours from the context, not from the brush: text colour where
    // it holds 0, background colour where it holds 1.
    if (brush.monochrome)
        m_pixel = dc.PixelOf(dc.now.textColour);
}

void Paint::Rect(const Canvas& canvas, const RECT& rect) const
{
    if (m_isNone)
        return;
    // Only plain colours go to the page as areas; the pixels are painted in any case.
    if (canvas.IsPrinted() && IsPlain())
        canvas.Printed()->Area(rect, m_pixel);
    canvas.EachPart(rect, [&](const RECT& part) {
        const Pixels& target = canvas.Target();
        if (Width(part) == 1 && IsPlain()) { // an upright line
            uint32_t* pixel = &target.At(part.left, part.top);
            for (int rows = Height(part); rows > 0; --rows, pixel += target.pitch)
                *pixel = m_pixel;
            return;
        }
        for (int y = part.top; y < part.bottom; ++y)
            Span(target.Row(y), part.left, y, Width(part));
    });
}

void Paint::Combine(uint32_t* row, int x, int y, int count) const
{
    const RasterOp::Masks masks = m_op.Spread();
    uint32_t* to = row + x;
    if (!m_pattern) {
        for (int i = 0; i < count; ++i)
            to[i] = masks(m_pixel, 0, to[i]);
        return;
    }
    const uint32_t* tile = m_pattern + ptrdiff_t(remainder(y - m_origin.y, m_size.cy)) * m_size.cx;
    int column = remainder(x - m_origin.x, m_size.cx);
    // With 20 pixels and a tile 8 wide, 8 are worked out and the other 12 copied from 8 places
    // before. This holds only when the result does not depend on what was there: other operations
    // and clear gaps need every pixel worked out.
    const int once = m_op == kCopyPattern && !m_isGapClear ? std::min(count, int(m_size.cx)) : count;
    for (int i = 0; i < once; ++i) {
        const uint32_t value = tile[column];
        if (++column == m_size.cx)
            column = 0;
        if (!m_isTwoColoured)
            to[i] = masks(value, 0, to[i]);
        else if (!value || !m_isGapClear)
            to[i] = masks(value ? m_gap : m_pixel, 0, to[i]);
    }
    for (int i = once; i < count; ++i) // it repeats
        to[i] = to[i - once];
}
}
