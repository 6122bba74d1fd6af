// What a pen, a brush or a colour puts on the pixels of one drawing call: colour or pattern, and raster operation.
#pragma once

#include "gdi/Context.h"
#include "gdi/RasterOps.h"

namespace gdi {

class Paint
{
public:
    explicit Paint(uint32_t pixel, RasterOp op = kCopyPattern) : m_pixel(pixel), m_op(op) {}
    Paint(const Context&, const Pen&);
    Paint(const Context&, const Brush&); // with the context's mode
    Paint(const Context&, const Brush&, RasterOp);

    bool IsNone() const { return m_isNone; }
    bool IsPlain() const { return !m_pattern && m_op == kCopyPattern; } // one colour, laid over what was there
    uint32_t Pixel() const { return m_pixel; }
    RasterOp Op() const { return m_op; }

    // Paints `count` pixels of a row that begins at `row`, from column x on.
    void Span(uint32_t* row, int x, int y, int count) const
    {
        if (IsPlain())
            FillPixels(row + x, count, m_pixel);
        else
            Combine(row, x, y, count);
    }
    void Rect(const Canvas&, const RECT&) const;

private:
    void Combine(uint32_t* row, int x, int y, int count) const;

    uint32_t m_pixel = 0;
    RasterOp m_op;
    bool m_isNone = false;

    // A pattern of m_size, first row first, that begins at m_origin and repeats. One of two colours holds 0 and 1.
    const uint32_t* m_pattern = nullptr;
    SIZE m_size {};
    POINT m_origin {};
    bool m_isTwoColoured = false;
    bool m_isGapClear = false; // nothing is painted where it holds 1
    uint32_t m_gap = 0;
};
}
