// Draws a document's lines.
#pragma once

#include "controls/rich/Layout.h"

namespace rich {

struct Look
{
    COLORREF text, link;    // of characters without a colour of their own
    bool isGrey = false;    // all of it in `text`
    TextRange selection {}; // shown in the system's colours
};

// `corner` is where the text's own corner goes. Only what shows in `area` is drawn; its background is there already.
void Paint(HDC, const Document&, const Layout&, POINT corner, const RECT& area, const Look&);
}
