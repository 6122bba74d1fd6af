// Texts in a context's font: measuring and drawing, in pixels.
#pragma once

#include "gdi/Context.h"
#include "gdi/Typeface.h"

namespace gdi {

// The typeface that a context's font and mapping give.
Typeface& TypefaceOf(const Context&);

// Calls visit(character, index, bytes) for each character of GBK text; returning false ends it.
template <class Visit> void EachCharacter(const char* text, int bytes, Visit visit)
{
    const auto* p = reinterpret_cast<const BYTE*>(text);
    for (int i = 0; i < bytes;) {
        const bool isPair = p[i] >= 0x81 && p[i] <= 0xFE && i + 1 < bytes && p[i + 1] >= 0x40 && p[i + 1] != 0xFF;
        const unsigned character = isPair ? p[i] << 8 | p[i + 1] : p[i];
        if (!visit(character, i, 1 + isPair))
            return;
        i += 1 + isPair;
    }
}

// How far a text reaches, the context's extra space included.
int TextWidth(const Context&, Typeface&, const char* text, int bytes);
}
