// The signs of the system's controls: arrows, check marks, caption buttons. They are the font "Marlett", and
// whoever draws such a control takes them from there.
#pragma once

#include "gdi/FontFiles.h"

namespace gdi {

// Its letters, as far as anybody uses them.
enum class Symbol : char {
    Minimize = '0',
    Maximize = '1',
    Restore = '2',
    Close = 'r',
    Left = '3',
    Right = '4',
    Up = '5',
    Down = '6',
    Submenu = '8',
    Check = 'b',
    Bullet = 'i'
};

// In a square cell of `size` pixels.
GlyphPicture DrawSymbolGlyph(char32_t letter, int size, bool isBold);
}
