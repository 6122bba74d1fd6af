/*
 * Tells what figure stands in a part of the screen by drawing candidates anew in the same font and
 * comparing shapes. Both sides are cropped to the pixels that have ink, so where the figure stands
 * in its area does not matter. The candidates are the whole text, then ever longer beginnings with
 * three dots, then fewer dots alone; the first that matches is the answer. Candidates once drawn
 * are kept for the life of the process.
 */
#include "testing/Figures.h"

namespace levers {

namespace {

// The pixels of a text's colour, without the empty ones around them.
struct Ink
{
    CSize size {0, 0};
    std::vector<bool> pixels;
    bool operator==(const Ink& other) const { return size == other.size && pixels == other.pixels; }
};

template <class IsInk> Ink InkOf(CSize area, IsInk isInk)
{
    // The bounds start inside out, so the first ink pixel sets all four sides: (3,2) in an area of
    // 10 x 10 gives 3,2 to 4,3. A right side still 0 afterwards means no ink.
    CRect bounds(area.cx, area.cy, 0, 0);
    for (int y = 0; y < area.cy; ++y)
        for (int x = 0; x < area.cx; ++x)
            if (isInk(x, y))
                bounds = CRect(std::min<int>(bounds.left, x), std::min<int>(bounds.top, y),
                               std::max<int>(bounds.right, x + 1), y + 1);
    Ink ink;
    if (bounds.right == 0)
        return ink;
    ink.size = bounds.Size();
    for (int y = bounds.top; y < bounds.bottom; ++y)
        for (int x = bounds.left; x < bounds.right; ++x)
            ink.pixels.push_back(isInk(x, y));
    return ink;
}

const Ink& Written(const std::string& text, const LOGFONT& look)
{
    static std::map<std::tuple<std::string, std::string, int, int>, Ink> known; // there are many cases with few texts
    Ink& ink = known[{text, look.lfFaceName, look.lfHeight, look.lfWeight}];
    if (!ink.pixels.empty())
        return ink;
    CFont font;
    font.CreateFontIndirect(&look);
    CDC dc;
    dc.CreateCompatibleDC(nullptr);
    dc.SelectObject(&font);
    const CSize size = dc.GetTextExtent(text.c_str()) + CSize(8, 0); // some letters overhang
    CClientDC screen(nullptr);
    CBitmap bitmap;
    bitmap.CreateCompatibleBitmap(&screen, size.cx, size.cy);
    dc.SelectObject(&bitmap);
    dc.FillSolidRect(CRect(CPoint(), size), RGB(255, 255, 255));
    dc.TextOut(4, 0, text.c_str());
    // Text comes out black on the white ground, and only full black counts as ink, not the shades
    // of smoothed edges.
    return ink = InkOf(size, [&](int x, int y) { return dc.GetPixel(x, y) == 0; });
}
}

std::string ReadFigure(Target target, const RECT& area, COLORREF colour, const LOGFONT& look, const std::string& text)
{
    RECT place = area;
    MapWindowPoints(target.window, nullptr, reinterpret_cast<POINT*>(&place), 2);
    const screen::Picture picture = screen::Read(place);
    const Ink shown = InkOf({picture.width, picture.height}, [&](int x, int y) { return picture.At(x, y) == colour; });
    if (shown.pixels.empty())
        return "";
    if (Written(text, look) == shown)
        return text;
    // For "-29" this tries "...", "-...", "-2..." and "-29...". CharNext keeps a double-byte
    // character whole.
    for (const char *begin = text.c_str(), *end = begin;; end = CharNext(end)) {
        const std::string cut = std::string(begin, end) + "...";
        if (Written(cut, look) == shown)
            return cut;
        if (!*end)
            break;
    }
    for (const char* dots : {"..", "."}) // where there is no room for more
        if (Written(dots, look) == shown)
            return dots;
    return kMisread;
}
}
