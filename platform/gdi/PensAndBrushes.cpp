// Pens, brushes and palettes: making them.
#include "gdi/Context.h"

#include "kernel/SystemFacts.h"
#include "win/user.h"

#include <array>

using namespace gdi;

namespace {

HPEN makePen(UINT style, UINT geometry, int width, COLORREF colour)
{
    auto pen = std::make_unique<Pen>();
    pen->style = style;
    pen->geometry = geometry;
    // The sign is dropped: a width of -3 makes a pen 3 wide.
    pen->width = std::abs(Near(width));
    pen->colour = colour;
    // The pen now belongs to Register; callers get nothing but the handle.
    return static_cast<HPEN>(Register(std::move(pen)));
}

HBRUSH makeBrush(UINT style, COLORREF colour, int hatch = 0)
{
    auto brush = std::make_unique<Brush>();
    brush->style = style;
    brush->colour = colour;
    brush->hatch = hatch;
    return static_cast<HBRUSH>(Register(std::move(brush)));
}

}

HPEN CreatePen(int style, int width, COLORREF colour)
{
    const UINT kind = style & PS_STYLE_MASK;
    // Styles beyond PS_INSIDEFRAME become solid. PS_USERSTYLE, for one, needs dash lengths, which
    // this call cannot take.
    return makePen(kind <= UINT(PS_INSIDEFRAME) ? kind : UINT(PS_SOLID), 0, width, colour);
}

HPEN ExtCreatePen(DWORD style, DWORD width, const LOGBRUSH* brush, DWORD dashes, const DWORD* lengths)
{
    const UINT kind = style & PS_STYLE_MASK;
    const bool isGeometric = style & PS_GEOMETRIC;
    // A pen that is not geometric must have width 1, and PS_ALTERNATE is for such pens only.
    // PS_USERSTYLE needs 1 to 16 lengths.
    if (!brush || kind > UINT(PS_ALTERNATE) || (!isGeometric && width != 1)
        || (isGeometric && kind == UINT(PS_ALTERNATE))
        || (kind == UINT(PS_USERSTYLE) && (!dashes || dashes > 16 || !lengths)))
        return nullptr;
    // A null brush makes a null pen, whatever the style asks for. The bits outside the style mask
    // are kept as geometry, where the ends and joins are found later.
    const HPEN handle =
        makePen(brush->lbStyle == BS_NULL ? UINT(PS_NULL) : kind, style & ~PS_STYLE_MASK, int(width), brush->lbColor);
    // Without a pen behind the handle there is nothing to complete, and the handle is returned as
    // it is.
    if (Pen* pen = Find<Pen>(handle)) {
        pen->extended = true;
        if (kind == UINT(PS_USERSTYLE))
            pen->dashes.assign(lengths, lengths + dashes);
    }
    return handle;
}

HBRUSH CreateSolidBrush(COLORREF colour) { return makeBrush(BS_SOLID, colour); }

HBRUSH CreateHatchBrush(int hatch, COLORREF colour)
{
    // An unknown hatch gives a null handle rather than a substitute.
    return hatch >= HS_HORIZONTAL && hatch <= HS_DIAGCROSS ? makeBrush(BS_HATCHED, colour, hatch) : nullptr;
}

HBRUSH CreatePatternBrush(HBITMAP handle)
{
    Bitmap* bitmap = Find<Bitmap>(handle);
    if (!bitmap)
        return nullptr;
    const SIZE size = bitmap->pixels.size;
    auto brush = std::make_unique<Brush>(); // copies the bitmap, which the caller may delete
    brush->style = BS_PATTERN;
    brush->monochrome = bitmap->monochrome;
    brush->tileSize = size;
    brush->tile.reserve(size_t(size.cx) * size.cy);
    bitmap->Fetch({0, 0, size.cx, size.cy});
    // Row after row without gaps, as Paint::Combine steps through a tile by its width. Monochrome
    // tiles hold just 0 and 1, which Paint turns into text and background colour; others lose
    // their top byte.
    for (int y = 0; y < size.cy; ++y)
        for (int x = 0; x < size.cx; ++x)
            brush->tile.push_back(bitmap->monochrome ? bitmap->pixels.At(x, y) != 0
                                                     : bitmap->pixels.At(x, y) & 0xFFFFFF);
    return static_cast<HBRUSH>(Register(std::move(brush)));
}

HBRUSH gdi::CheckeredBrush()
{
    // Made at the first call; later calls return the same handle. The tile's rows are 0 1 and 1 0,
    // so neighbouring pixels always differ.
    static const HBRUSH handle = [] {
        auto brush = std::make_unique<Brush>();
        brush->shared = true;
        brush->style = BS_PATTERN;
        brush->monochrome = true;
        brush->tileSize = {2, 2};
        brush->tile = {0, 1, 1, 0};
        return static_cast<HBRUSH>(Register(std::move(brush)));
    }();
    return handle;
}

// A number out of range gives 0, which cannot be told from black.
DWORD GetSysColor(int which) { return which >= 0 && which <= COLOR_MENUBAR ? kernel::Facts().colours[which] : 0; }

HBRUSH GetSysColorBrush(int which)
{
    // All brushes are made at the first call and then handed out again and again, hence marked as
    // shared. Each is tied to its number by systemColour; the 0 passed as colour is only a filler.
    static const auto brushes = [] {
        std::array<HBRUSH, COLOR_MENUBAR + 1> made;
        for (size_t i = 0; i < made.size(); ++i) {
            made[i] = makeBrush(BS_SOLID, 0);
            Find<Brush>(made[i])->shared = true;
            Find<Brush>(made[i])->systemColour = int(i);
        }
        return made;
    }();
    return which >= 0 && which <= COLOR_MENUBAR ? brushes[which] : nullptr;
}
