/*
 * Measures and draws GBK text in a context's font, working in device pixels and turning extents
 * back into logical units for the caller. The exported calls find the context and check their
 * arguments; drawText then picks the typeface, takes the width, places the text by its alignment
 * and paints background, glyphs and rules in that order. Measuring and drawing share TypefaceOf
 * and TextWidth, so a text drawn without given widths is as wide as it was measured.
 */
#include "gdi/Text.h"

#include "gdi/GlyphRun.h"

#include <cmath>

namespace gdi {

Typeface& TypefaceOf(const Context& dc)
{
    Font& font = *dc.now.font;
    const Mapping& mapping = dc.now.mapping;
    // With a plain mapping the typeface depends on the font alone, so the font remembers it and
    // later calls skip the locked search in Typeface::For. The pointer stays good because
    // typefaces are not freed.
    if (mapping.IsPlain()) {
        if (!font.plain)
            font.plain = &Typeface::For(font.record, font.record.lfHeight, font.record.lfWidth);
        return *font.plain;
    }
    // A height scaled down to 0 would select the default height in styleOf, hence at least 1. The
    // record's sign is put back because it tells an em height from a cell height.
    const int height = std::max(mapping.DeviceHeight(font.record.lfHeight), 1);
    return Typeface::For(font.record, font.record.lfHeight < 0 ? -height : height,
                         mapping.DeviceWidth(font.record.lfWidth));
}

int TextWidth(const Context& dc, Typeface& face, const char* text, int bytes)
{
    // Summed in 64 bits, so that a long text cannot overflow before Near narrows the result.
    int64_t width = 0;
    const int extra = dc.now.characterExtra;
    EachCharacter(text, bytes, [&](unsigned character, int, int) {
        width += face.Of(character).advance + extra;
        return true;
    });
    return Near(width);
}

namespace {

// What a text does to the pixels: where it stands, what it covers, where the next one would begin.
struct Placement
{
    POINT start {}; // of the base line
    RECT cell {};   // of an upright text
};

int widthOf(const Context& dc, Typeface& face, const char* text, int bytes, const int* widths)
{
    if (!widths)
        return TextWidth(dc, face, text, bytes);
    // Given widths are logical and there is one for each byte, trail bytes included. They are
    // added up before scaling, so rounding happens once.
    int64_t sum = 0;
    for (int i = 0; i < bytes; ++i)
        sum += widths[i];
    return dc.now.mapping.DeviceWidth(Near(sum));
}

Placement place(const Context& dc, const Typeface& face, POINT at, int width)
{
    const UINT align = dc.now.textAlign;
    // TA_CENTER contains the bit of TA_RIGHT, so it is compared as a whole and first. TA_BASELINE
    // and TA_BOTTOM below overlap in the same way.
    int across = (align & TA_CENTER) == TA_CENTER ? width / 2 : align & TA_RIGHT ? width : 0;
    // With a width of 10, left alignment gives 9 here: the cell runs from at.x - 9 up to at.x + 1,
    // and its last pixel is the one at at.x.
    if (dc.IsMirrored()) // it reads from left to right all the same
        across = width - 1 - across;
    const int up = (align & TA_BASELINE) == TA_BASELINE ? face.metrics.ascent : align & TA_BOTTOM ? face.Height() : 0;
    Placement placement;
    if (!face.style.angle) {
        placement.cell = {at.x - across, at.y - up, at.x - across + width, at.y - up + face.Height()};
        placement.start = {placement.cell.left, placement.cell.top + face.metrics.ascent};
        return placement;
    }
    // A turned text gets no cell; drawText takes its bounds from around() instead.
    const Direction direction(face.style.angle);
    placement.start = direction.From(at, -across, face.metrics.ascent - up);
    return placement;
}

// Under and through the text.
void drawRules(const Canvas& canvas, const Font& font, const FontMetrics& metrics, POINT start, int width,
               uint32_t pixel)
{
    const auto rule = [&](int offset) {
        Paint(pixel).Rect(canvas, {start.x, start.y + offset, start.x + width, start.y + offset + metrics.thickness});
    };
    if (font.record.lfUnderline)
        rule(metrics.underline);
    if (font.record.lfStrikeOut)
        rule(metrics.strikeOut);
}

// The pixels that a turned text can reach from where it starts.
RECT around(POINT start, int width, int height)
{
    // Generous enough for any angle: a width of 100 and a height of 16 reach 132 pixels to each
    // side of the start.
    const int reach = width + 2 * height;
    return {start.x - reach, start.y - reach, start.x + reach, start.y + reach};
}

void drawText(Context& dc, POINT at, UINT options, const RECT* clip, const char* text, int bytes, const int* widths)
{
    Typeface& face = TypefaceOf(dc);
    const bool movesOn = dc.now.textAlign & TA_UPDATECP;
    const int width = widthOf(dc, face, text, bytes, widths);
    // Under TA_UPDATECP the current position replaces the point that the caller gave.
    const Placement placement = place(dc, face, dc.ToTarget(movesOn ? dc.now.position : at), width);
    // This has to come before the canvas is tested, as a text that is clipped away still moves the
    // position.
    if (movesOn && !face.style.angle)
        dc.now.position.x += dc.now.mapping.LogicalWidth(width) * (dc.now.textAlign & TA_RIGHT ? -1 : 1);

    const int overhang = face.style.height; // slanted and turned glyphs leave their cell
    RECT box = face.style.angle ? around(placement.start, width, face.Height())
                                : RECT {placement.cell.left - overhang, placement.cell.top - overhang,
                                        placement.cell.right + overhang, placement.cell.bottom + overhang};
    if (clip && options & ETO_CLIPPED)
        box = Common(box, *clip);
    const Canvas canvas(dc, box);
    if (!canvas)
        return;
    // The background fills the cell, not the wider box, and goes first because the glyphs are laid
    // over it.
    if (dc.now.backMode == OPAQUE && !face.style.angle)
        Paint(dc.PixelOf(dc.now.backColour)).Rect(canvas, placement.cell);
    const uint32_t pixel = dc.PixelOf(dc.now.textColour);
    DrawGlyphs(canvas, dc, face, placement.start, pixel, text, bytes, widths);
    if (!face.style.angle)
        drawRules(canvas, *dc.now.font, face.metrics, placement.start, width, pixel);
}

}
}

using namespace gdi;

BOOL ExtTextOut(HDC handle, int x, int y, UINT options, const RECT* rect, LPCSTR text, UINT bytes, const int* widths)
{
    // A null text is accepted when there are no bytes, so a call can fill its rectangle and draw
    // nothing else.
    Context* dc = Context::Find(handle);
    if (!dc || (!text && bytes))
        return FALSE;
    RECT area {};
    if (rect)
        area = dc->ToTarget(*rect);
    // ETO_OPAQUE fills the rectangle whatever the background mode is, and before the text that
    // stands on it.
    if (rect && options & ETO_OPAQUE) {
        const Canvas canvas(*dc, area, true);
        if (canvas)
            Paint(dc->PixelOf(dc->now.backColour)).Rect(canvas, area);
    }
    if (bytes)
        drawText(*dc, {x, y}, options, rect ? &area : nullptr, text, Near(bytes), widths);
    return TRUE;
}

BOOL TextOut(HDC dc, int x, int y, LPCSTR text, int bytes)
{
    // The sign is tested before the count becomes unsigned: -1 would turn into 4294967295 bytes.
    return bytes >= 0 && ExtTextOut(dc, x, y, 0, nullptr, text, bytes, nullptr);
}

BOOL GetTextExtentPoint32(HDC handle, LPCSTR text, int bytes, SIZE* size)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !size || bytes < 0 || (!text && bytes))
        return FALSE;
    Typeface& face = TypefaceOf(*dc);
    *size = {dc->now.mapping.LogicalWidth(TextWidth(*dc, face, text, bytes)),
             dc->now.mapping.LogicalHeight(face.Height())};
    return TRUE;
}

// `fit` counts the bytes whose characters end within `maximum`; `extents` has where each byte's character ends.
BOOL GetTextExtentExPoint(HDC handle, LPCSTR text, int bytes, int maximum, int* fit, int* extents, SIZE* size)
{
    const Context* dc = Context::Find(handle);
    // This checks the remaining arguments and gives `size` the extent of the whole text, whatever
    // `maximum` is.
    if (!dc || !GetTextExtentPoint32(handle, text, bytes, size))
        return FALSE;
    Typeface& face = TypefaceOf(*dc);
    int width = 0, fitting = 0;
    EachCharacter(text, bytes, [&](unsigned character, int index, int length) {
        width += face.Of(character).advance + dc->now.characterExtra;
        // The running total is converted, not each advance, so rounding errors do not add up along
        // the text.
        const int reached = dc->now.mapping.LogicalWidth(width);
        // Without `fit` the maximum is ignored and every extent is filled in. With single bytes 8
        // units wide and a maximum of 20, the ends are 8, 16 and 24: `fit` becomes 2 and the third
        // extent is left untouched.
        if (fit && reached > maximum)
            return false;
        fitting = index + length;
        if (extents)
            std::fill_n(extents + index, length, reached);
        return true;
    });
    if (fit)
        *fit = fitting;
    return TRUE;
}
