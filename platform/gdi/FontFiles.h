// The pinned fonts of this system: which file draws a face name, and one glyph out of it.
#pragma once

#include "win/gdi.h"

#include <memory>
#include <vector>

namespace gdi {

enum class Family : BYTE { Song, Sans, Serif, Mono, Symbols };

struct FamilyName
{
    const char* name; // as fonts ask for it
    Family family;
};
const std::vector<FamilyName>& FamilyNames(); // those that are listed to the user first

// The family for a request. A name that nobody knows goes by character set and kind of face.
Family FamilyOf(const LOGFONT&);

struct FontStyle
{
    Family family = Family::Song;
    bool isBold = false, isItalic = false;
    int height = 0, width = 0; // of the em square, in pixels
    int angle = 0;             // of the text, in tenths of a degree against the clock; 0 to 3599
    bool operator==(const FontStyle&) const = default;
};

struct FontMetrics
{
    int ascent = 0, descent = 0, maxWidth = 0;
    int underline = 0, strikeOut = 0, thickness = 1; // top edges, downwards from the base line
};

// A glyph's picture: how much of each pixel it covers, 0 to 255.
struct GlyphPicture
{
    int advance = 0;       // to the next character, along the text
    int left = 0, top = 0; // of the picture: right of the pen, up from the base line
    int width = 0, height = 0;
    std::vector<BYTE> coverage;
};

// The em square's height whose ascent and descent fill so many pixels.
int EmOfCell(Family, int cellHeight);
FontMetrics MetricsOf(const FontStyle&);
GlyphPicture DrawGlyph(const FontStyle&, char32_t character);

// Where a character's shape comes from.
struct GlyphSource
{
    const char* file = nullptr; // null: nobody has it
    unsigned index = 0;
    bool hasStyles = false;   // else bold and italic letters are made from its plain ones
    double right = 0, up = 0; // how far the shape is to be moved, in ems
};
GlyphSource FindGlyph(const FontStyle&, char32_t character);
}
