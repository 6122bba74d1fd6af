#include "gdi/GlyphRun.h"

#include <cmath>

namespace gdi {
namespace {

uint32_t mix(uint32_t below, uint32_t above, uint32_t cover)
{
    const uint32_t part = cover + (cover >> 7); // 0 to 256
    const uint32_t redBlue = (below & 0xFF00FF) + (((above & 0xFF00FF) - (below & 0xFF00FF)) * part >> 8);
    const uint32_t green = (below & 0xFF00) + (((above & 0xFF00) - (below & 0xFF00)) * part >> 8);
    return (redBlue & 0xFF00FF) | (green & 0xFF00);
}

void drawGlyph(const Pixels& target, const RECT& part, const Glyph& glyph, POINT pen, uint32_t pixel, bool isSharp)
{
    const int left = pen.x + glyph.left, top = pen.y - glyph.top;
    const RECT seen = Common(part, {left, top, left + glyph.width, top + glyph.height});
    for (int y = seen.top; y < seen.bottom; ++y) {
        const BYTE* cover = glyph.coverage + ptrdiff_t(y - top) * glyph.width - left;
        uint32_t* row = target.Row(y);
        if (isSharp) {
            for (int x = seen.left; x < seen.right; ++x)
                row[x] = cover[x] >= 128 ? pixel : row[x];
            continue;
        }
        for (int x = seen.left; x < seen.right; ++x)
            if (cover[x])
                row[x] = cover[x] == 255 ? pixel : mix(row[x], pixel, cover[x]);
    }
}

}

Direction::Direction(int angle) : x(std::cos(angle * M_PI / 1800)), y(-std::sin(angle * M_PI / 1800)) {}

POINT Direction::From(POINT start, double along, double down) const
{
    return {start.x + int(std::lround(along * x - down * y)), start.y + int(std::lround(along * y + down * x))};
}

void DrawGlyphs(const Canvas& canvas, const Context& dc, Typeface& face, POINT start, uint32_t pixel, const char* text,
                int bytes, const int* widths)
{
    const bool needsSharp = dc.IsMonochrome();
    const int extra = dc.now.characterExtra;
    const Direction direction(face.style.angle);
    canvas.EachPart([&](const RECT& part) {
        int along = 0;
        EachCharacter(text, bytes, [&](unsigned character, int index, int length) {
            const Glyph& glyph = face.Of(character);
            const POINT pen = face.style.angle ? direction.From(start, along, 0) : POINT {start.x + along, start.y};
            drawGlyph(canvas.Target(), part, glyph, pen, pixel, needsSharp || glyph.isSharp);
            if (widths) {
                const int step = widths[index] + (length == 2 ? widths[index + 1] : 0);
                along += step < 0 ? -dc.now.mapping.DeviceWidth(step) : dc.now.mapping.DeviceWidth(step);
            } else {
                along += glyph.advance + extra;
            }
            return face.style.angle || start.x + along <= part.right + face.style.height;
        });
    });
}
}
