/*
 * Lays a run of characters onto a canvas. DrawGlyphs sends the text through `eachGlyph`, which
 * finds the pen position of each character and passes it to a visitor; one visitor gathers letters
 * for a printed page, another draws into the visible parts of the canvas. Colour targets blend by
 * coverage, four pixels at a time where the glyph's left side is not cut off and singly elsewhere,
 * and both ways must give equal results or seams would show. Black and white targets go by a
 * threshold instead. Coverage is stored as four shorts a pixel, hence the factor 4 in the indexes.
 */
#include "gdi/GlyphRun.h"

#include "gdi/Page.h"

#include <cmath>

namespace gdi {
namespace {

// Four pixels at a time, a byte a lane.
typedef uint8_t Bytes __attribute__((vector_size(16)));
// Signed lanes of 16 bits just suffice: the largest product is 255 * 128 = 32640.
typedef int16_t Shorts __attribute__((vector_size(32)));

void mixFour(uint32_t* to, const Bytes& ink, const short* coverage)
{
    Bytes bytes;
    Shorts cover;
    // Copied in and out with memcpy, since the pixels need not be aligned as a vector would have
    // to be.
    memcpy(&bytes, to, sizeof bytes);
    memcpy(&cover, coverage, sizeof cover);
    Shorts below = __builtin_convertvector(bytes, Shorts);
    // A cover of 128 gives the ink itself, 0 leaves what is there. Ink 0 over 200 at 64: -200 * 64
    // >> 7 is -100, which leaves 100.
    below += ((__builtin_convertvector(ink, Shorts) - below) * cover) >> 7;
    bytes = __builtin_convertvector(below, Bytes);
    memcpy(to, &bytes, sizeof bytes);
}

void mixOne(uint32_t& to, uint32_t pixel, int cover) // to the bit as four at a time
{
    uint32_t mixed = 0;
    for (int shift = 0; shift < 24; shift += 8) {
        const int below = to >> shift & 0xFF, ink = pixel >> shift & 0xFF;
        // The same formula and shift as in `mixFour`; a negative product rounds down in both.
        mixed |= uint32_t(below + ((ink - below) * cover >> 7)) << shift;
    }
    to = mixed;
}

void drawGlyph(const Pixels& target, const RECT& part, const Glyph& glyph, POINT pen, uint32_t pixel, const Bytes& ink)
{
    // `glyph.top` counts upward from the base line, while rows of the target count downward.
    const int left = pen.x + glyph.left, top = pen.y - glyph.top;
    const RECT seen = Common(part, {left, top, left + glyph.width, top + glyph.height});
    const int first = seen.left - left, last = seen.right - left;
    // Groups of four start at the glyph's first column, so they are used when nothing is cut off
    // on the left. They end before the right edge of the part: with 10 pixels of room and a pitch
    // of 16, 8 go in fours.
    const int inFours = first ? 0 : std::min<int>(glyph.pitch, (part.right - left) / 4 * 4); // the rest one by one
    for (int y = seen.top; y < seen.bottom; ++y) {
        const short* coverage = glyph.Row(y - top);
        uint32_t* row = target.Row(y) + left;
        for (int x = 0; x < inFours; x += 4)
            mixFour(row + x, ink, coverage + 4 * x);
        for (int x = std::max(first, inFours); x < last; ++x)
            if (coverage[4 * x])
                mixOne(row[x], pixel, coverage[4 * x]);
    }
}

// A target of black and white takes a pixel or leaves it.
void stampGlyph(const Pixels& target, const RECT& part, const Glyph& glyph, POINT pen, uint32_t pixel)
{
    const int left = pen.x + glyph.left, top = pen.y - glyph.top;
    const RECT seen = Common(part, {left, top, left + glyph.width, top + glyph.height});
    // The first of the four shorts decides for the whole pixel: from half of full coverage on, it
    // takes the colour.
    for (int y = seen.top; y < seen.bottom; ++y)
        for (int x = seen.left; x < seen.right; ++x)
            if (glyph.Row(y - top)[4 * (x - left)] >= Glyph::kFull / 2)
                target.At(x, y) = pixel;
}

}

// Sine is negated because y grows downward: 900, a quarter turn, gives x = 0 and y = -1, straight
// up.
Direction::Direction(int angle) : x(std::cos(angle * M_PI / 1800)), y(-std::sin(angle * M_PI / 1800)) {}

// "Down" is the text direction turned a quarter clockwise. For text running upward, 10 along moves
// the point 10 up, and 5 down moves it 5 to the right.
POINT Direction::From(POINT start, double along, double down) const
{
    return {start.x + int(std::lround(along * x - down * y)), start.y + int(std::lround(along * y + down * x))};
}

// Calls visit(character, glyph, pen) for each character, until it returns false.
template <class Visit>
static void eachGlyph(const Context& dc, Typeface& face, POINT start, const char* text, int bytes, const int* widths,
                      Visit visit)
{
    const int extra = dc.now.characterExtra;
    const Direction direction = face.style.angle ? Direction(face.style.angle) : Direction();
    // The distance is summed along the text, and each pen is worked out anew from `start`.
    // Rounding at an angle therefore does not add up from letter to letter.
    int along = 0;
    EachCharacter(text, bytes, [&](unsigned character, int index, int length) {
        const Glyph& glyph = face.Of(character);
        const POINT pen = face.style.angle ? direction.From(start, along, 0) : POINT {start.x + along, start.y};
        if (widths) {
            // A character of two bytes owns two entries in `widths`, and its step is their sum.
            // With `widths` given, neither the glyph's advance nor the extra spacing counts.
            const int step = widths[index] + (length == 2 ? widths[index + 1] : 0);
            along += step < 0 ? -dc.now.mapping.DeviceWidth(step) : dc.now.mapping.DeviceWidth(step);
        } else {
            along += glyph.advance + extra;
        }
        return visit(character, glyph, pen);
    });
}

void DrawGlyphs(const Canvas& canvas, const Context& dc, Typeface& face, POINT start, uint32_t pixel, const char* text,
                int bytes, const int* widths)
{
    if (canvas.IsPrinted() && face.style.family != Family::Symbols) {
        Page& page = *canvas.Printed();
        Region shown; // the text may be cut off by a rectangle of its own
        canvas.EachPart([&](const RECT& part) { shown |= part; });
        page.Clip(shown);
        page.Text(text, bytes, start);
        std::vector<Page::Letter> letters;
        eachGlyph(dc, face, start, text, bytes, widths, [&](unsigned character, const Glyph&, POINT pen) {
            letters.push_back({UnicodeOf(character), pen});
            return true;
        });
        page.Letters(face.style, letters, pixel);
    }

    const bool isMonochrome = dc.IsMonochrome();
    const uint32_t inks[4] = {pixel, pixel, pixel, pixel};
    Bytes ink;
    memcpy(&ink, inks, sizeof ink);
    canvas.EachPart([&](const RECT& part) {
        // Straight text may stop once the pen is past the part; the font's height is added for
        // glyphs that reach back to the left of their pen. With an angle or the caller's own steps
        // a later character can still fall inside, so the walk goes on.
        const int end = face.style.angle || widths ? kFar : part.right + face.style.height;
        eachGlyph(dc, face, start, text, bytes, widths, [&](unsigned, const Glyph& glyph, POINT pen) {
            if (isMonochrome)
                stampGlyph(canvas.Target(), part, glyph, pen, pixel);
            else
                drawGlyph(canvas.Target(), part, glyph, pen, pixel, ink);
            return pen.x < end;
        });
    });
}
}
