/*
 * Lays out text with tabs. RunTabbed cuts it at each tab, measures and optionally draws the
 * pieces, and lets TabStops::After find where the next one begins. GetTabbedTextExtent makes the
 * same run without drawing, so measured and drawn widths agree. Positions are in logical units.
 */
#include "gdi/TabbedText.h"

#include "win/user.h"

using namespace gdi;

namespace gdi {

TabStops TabStops::Every(const Context& dc, int characters)
{
    Typeface& face = TypefaceOf(dc);
    int letters = 0;
    for (int i = 0; i < 26; ++i)
        letters += face.Of('A' + i).advance + face.Of('a' + i).advance;
    // Average of the 52 letters, rounded: a sum of 390 gives 8.
    return {0, dc.now.mapping.LogicalWidth((letters + 26) / 52) * characters};
}

int TabStops::After(int x) const
{
    // Takes the first stop beyond x, so the stops must ascend.
    for (int i = 0; i < count; ++i)
        if (origin + given[i] > x)
            return origin + given[i];
    if (width <= 0)
        return x;
    const int steps = (x - origin) / width;
    // With origin 0 and width 64, both 64 and 100 go to 128. Left of the origin the division
    // already rounds up, so -10 goes to 0.
    return origin + (steps + (x >= origin)) * width;
}

int RunTabbed(HDC handle, const Context& dc, int x, int y, const char* text, int bytes, const TabStops& stops,
              bool draws, UINT options, const RECT* clip)
{
    Typeface& face = TypefaceOf(dc);
    while (bytes > 0) {
        const auto* tab = static_cast<const char*>(memchr(text, '\t', bytes));
        const int length = tab ? int(tab - text) : bytes;
        if (draws && length)
            ExtTextOut(handle, x, y, options, clip, text, length, nullptr);
        x += dc.now.mapping.LogicalWidth(TextWidth(dc, face, text, length));
        if (tab)
            x = stops.After(x);
        // Skips the tab as well; after the last piece bytes becomes -1, which ends the loop.
        text += length + 1;
        bytes -= length + 1;
    }
    return x;
}

}

DWORD GetTabbedTextExtent(HDC handle, LPCSTR text, int bytes, int tabs, const int* stops)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !text || bytes < 0)
        return 0;
    TabStops tabStops = TabStops::Every(*dc, 8);
    // A single stop is a spacing, several are positions.
    if (tabs == 1 && stops)
        tabStops.width = stops[0];
    else if (tabs > 1 && stops)
        tabStops = {0, 0, stops, tabs};
    const int width = RunTabbed(handle, *dc, 0, 0, text, bytes, tabStops, false);
    return MAKELONG(width, dc->now.mapping.LogicalHeight(TypefaceOf(*dc).Height()));
}
