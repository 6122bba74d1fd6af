// Changes that glyph pictures of a font without such styles get.
#pragma once

#include "gdi/FontFiles.h"

namespace gdi {

void Crop(GlyphPicture&);               // to what is covered
void Crop(GlyphPicture&);               // to what is covered
void Embolden(GlyphPicture&);           // every stroke a pixel wider
void Slant(GlyphPicture&);              // leans to the right
void Turn(GlyphPicture&, int quarters); // against the clock, around the pen
}
