// The system's buttons, boxes, arrows and caption signs in the classic look.
#include "gdi/Curves.h"
#include "gdi/GlyphRun.h"
#include "gdi/Symbols.h"

#include "win/user.h"

using namespace gdi;

namespace {

void fill(HDC dc, const RECT& rect, int colour) { FillRect(dc, &rect, GetSysColorBrush(colour)); }

RECT moved(RECT r, int by) { return {r.left + by, r.top + by, r.right + by, r.bottom + by}; }

RECT squareIn(const RECT& r)
{
    // An odd remainder goes to the right or the bottom: in a cell 10 wide and 13 high, the square
    // of 10 starts 1 below the top and leaves 2 beneath it.
    const int side = std::min(Width(r), Height(r));
    const int left = r.left + (Width(r) - side) / 2, top = r.top + (Height(r) - side) / 2;
    return {left, top, left + side, top + side};
}

// A sign as large as its cell allows, in the middle.
void drawSymbol(HDC handle, Symbol symbol, const RECT& cell, int colour)
{
    // The handle is not tested here because DrawFrameControl has done so before any of these
    // helpers run.
    Context& dc = *Context::Find(handle);
    // From here on the cell is in target pixels. Its height is the size asked of the font, and its
    // lower left corner is where the pen starts.
    const RECT place = dc.ToTarget(squareIn(cell));
    if (IsEmpty(place))
        return;
    LOGFONT font {};
    strcpy(font.lfFaceName, "Marlett");
    Typeface& face = Typeface::For(font, Height(place), 0);
    const Canvas canvas(dc, place);
    const char letter = char(symbol);
    if (canvas)
        DrawGlyphs(canvas, dc, face, {place.left, place.bottom}, dc.PixelOf(GetSysColor(colour)), &letter, 1, nullptr);
}

// What cannot be used now looks engraved.
void drawSign(HDC dc, Symbol symbol, RECT cell, UINT state)
{
    // Moved before anything is drawn, so that the highlight of an unusable sign moves along with
    // it.
    if (state & DFCS_PUSHED)
        cell = moved(cell, 1);
    // The highlight goes down first, one pixel right and below. Drawn second, it would cover parts
    // of the shadow-coloured sign.
    if (state & DFCS_INACTIVE)
        drawSymbol(dc, symbol, moved(cell, 1), COLOR_3DHIGHLIGHT);
    drawSymbol(dc, symbol, cell, state & DFCS_INACTIVE ? COLOR_3DSHADOW : COLOR_BTNTEXT);
}

// Every other pixel in the lighter colour: a button that is down, or a box between yes and no.
void fillDithered(HDC dc, const RECT& rect)
{
    // The setters return the colours that were in force. They are put back after the fill, so the
    // caller's text colours survive.
    const COLORREF text = SetTextColor(dc, GetSysColor(COLOR_3DFACE)),
                   back = SetBkColor(dc, GetSysColor(COLOR_3DHIGHLIGHT));
    FillRect(dc, &rect, CheckeredBrush());
    SetTextColor(dc, text);
    SetBkColor(dc, back);
}

UINT edgeStyle(UINT state)
{
    // BF_ADJUST makes DrawEdge shrink the rectangle to what lies inside the edge. The callers
    // count on this when they fill the same rectangle right afterwards.
    return BF_RECT | BF_ADJUST | (state & DFCS_FLAT ? BF_FLAT : 0) | (state & DFCS_MONO ? BF_MONO : 0);
}

void drawPush(HDC dc, RECT& r, UINT state)
{
    // Checked and pushed both look sunken, but the dither is for a button that is checked and not
    // being pressed at the moment.
    const bool isDown = state & (DFCS_PUSHED | DFCS_CHECKED);
    DrawEdge(dc, &r, isDown ? EDGE_SUNKEN : EDGE_RAISED, edgeStyle(state) | BF_SOFT);
    if (state & DFCS_CHECKED && !(state & DFCS_PUSHED))
        fillDithered(dc, r);
    else
        fill(dc, r, COLOR_3DFACE);
}

void drawCheckBox(HDC dc, RECT& rect, UINT state)
{
    // Works on a square of its own, so the caller's rectangle stays as it was, even with
    // DFCS_ADJUSTRECT.
    RECT r = squareIn(rect);
    DrawEdge(dc, &r, EDGE_SUNKEN, edgeStyle(state));
    const bool isBetween = state & DFCS_BUTTON3STATE && state & DFCS_CHECKED;
    if (isBetween)
        fillDithered(dc, r);
    else
        fill(dc, r, state & (DFCS_INACTIVE | DFCS_PUSHED) ? COLOR_3DFACE : COLOR_WINDOW);
    if (state & DFCS_CHECKED)
        drawSymbol(dc, Symbol::Check, r, isBetween || state & DFCS_INACTIVE ? COLOR_3DSHADOW : COLOR_WINDOWTEXT);
}

// Two rings, dark above and left, light below and right, around a disc.
void drawRadio(HDC handle, RECT& rect, UINT state)
{
    Context& dc = *Context::Find(handle);
    const RECT box = dc.ToTarget(squareIn(rect));
    const Canvas canvas(dc, box);
    if (!canvas)
        return;
    const int side = Width(box);
    // The corner ellipses are as wide and high as the shrunken box, which makes the rounded
    // rectangle a full circle. Taking one disc from the next larger one leaves a ring one pixel
    // wide.
    const auto disc = [&](int inset) {
        return RoundedRegion({box.left + inset, box.top + inset, box.right - inset, box.bottom - inset},
                             {side - 2 * inset, side - 2 * inset});
    };
    // The diagonal from lower left to upper right parts the two colours. With a side of 12, pixel
    // (0, 0) has the sum 0, below 11, and is dark; (5, 6) has 11 and is light.
    const auto paint = [&](const Region& region, int above, int below) {
        const Paint dark(dc.PixelOf(GetSysColor(above))), light(dc.PixelOf(GetSysColor(below)));
        for (const RECT& r : region.Rects())
            for (int y = r.top; y < r.bottom; ++y)
                for (int x = r.left; x < r.right; ++x)
                    (x - box.left + y - box.top < side - 1 ? dark : light).Rect(canvas, {x, y, x + 1, y + 1});
    };
    const bool isFlat = state & (DFCS_FLAT | DFCS_MONO);
    const int middle = state & (DFCS_INACTIVE | DFCS_PUSHED) ? COLOR_3DFACE : COLOR_WINDOW;
    // From the outside in: the outer ring, the inner ring, then the middle. A flat button has one
    // colour around its outer ring, and its inner ring melts into the middle.
    paint(disc(0) -= disc(1), COLOR_3DSHADOW, isFlat ? COLOR_3DSHADOW : COLOR_3DHIGHLIGHT);
    paint(disc(1) -= disc(2), isFlat ? middle : COLOR_3DDKSHADOW, isFlat ? middle : COLOR_3DLIGHT);
    paint(disc(2), middle, middle);
    // A side of 13 gives a dot of 4 + 1 = 5 and an inset of 4; a side of 12 gives 4 and 4. With
    // the same parity the rest halves evenly, and the dot sits in the exact centre.
    const int dot = (side - 4) / 2 / 2 * 2 + side % 2, inset = (side - dot) / 2; // as even or odd as the box
    if (state & DFCS_CHECKED) {
        const int colour = state & DFCS_INACTIVE ? COLOR_3DSHADOW : COLOR_WINDOWTEXT;
        paint(disc(inset), colour, colour);
    }
}

void drawButton(HDC dc, RECT& r, UINT state)
{
    // The push bit is looked at first, then the radio bit. What has neither, a state of 0
    // included, is drawn as a check box.
    if (state & DFCS_BUTTONPUSH)
        drawPush(dc, r, state);
    else if (state & DFCS_BUTTONRADIO)
        drawRadio(dc, r, state);
    else
        drawCheckBox(dc, r, state);
}

void drawSizeGrip(HDC dc, const RECT& r)
{
    fill(dc, r, COLOR_3DFACE);
    const int side = std::min(Width(r), Height(r)) - 1;
    // `i` counts diagonals outward from the lower right corner. Those divisible by 4 stay
    // face-coloured as gaps, and the inner loop draws nothing from 12 on, which leaves the groups
    // 1 to 3, 5 to 7 and 9 to 11.
    for (int i = 1; i < side; ++i) { // three ridges, each of a light and two dark lines
        if (i % 4 == 0)
            continue;
        const COLORREF colour = GetSysColor(i % 4 == 3 ? COLOR_3DHIGHLIGHT : COLOR_3DSHADOW);
        // Diagonal `i` has i + 1 pixels, from the bottom row up to the right-hand column.
        for (int k = 0; k <= i && i < 12; ++k)
            SetPixel(dc, r.right - 1 - i + k, r.bottom - 1 - k, colour);
    }
}

void drawScroll(HDC dc, RECT& r, UINT state)
{
    static constexpr Symbol kArrows[] = {Symbol::Up,    Symbol::Down, Symbol::Left,
                                         Symbol::Right, Symbol::Up,   Symbol::Down};
    const UINT kind = state & 0xF;
    if (kind == DFCS_SCROLLSIZEGRIP) {
        drawSizeGrip(dc, r);
        return;
    }
    // Taken before DrawEdge shrinks `r`, so the arrow has the same cell whether the edge is raised
    // or pressed.
    const RECT cell {r.left + 2, r.top + 2, r.right - 2, r.bottom - 2};
    // Kinds above 5 use the last entry, the down arrow, and so cannot read past the table.
    Symbol arrow = kArrows[std::min<UINT>(kind, 5)];
    if (Context::Find(dc)->IsMirrored() && (arrow == Symbol::Left || arrow == Symbol::Right))
        arrow = arrow == Symbol::Left ? Symbol::Right : Symbol::Left; // it points where it leads
    // Pressed, it lies flat; else it is raised.
    DrawEdge(dc, &r, state & DFCS_PUSHED ? BDR_SUNKENOUTER : EDGE_RAISED,
             edgeStyle(state) | (state & DFCS_PUSHED ? BF_FLAT : 0));
    fill(dc, r, COLOR_3DFACE);
    drawSign(dc, arrow, cell, state);
}

void drawCaption(HDC dc, RECT& r, UINT state)
{
    static constexpr Symbol kSigns[] = {Symbol::Close, Symbol::Minimize, Symbol::Maximize, Symbol::Restore};
    const RECT cell {r.left + 2, r.top + 2, r.right - 2, r.bottom - 2};
    // DFCS_CHECKED is taken out, so a caption button does not get the dithered face. The cell
    // above is already worked out, as this call changes `r`.
    drawPush(dc, r, state & ~DFCS_CHECKED);
    drawSign(dc, kSigns[state & 3], cell, state);
}

// Black on white, to be copied as a mask.
void drawMenu(HDC dc, const RECT& r, UINT state)
{
    static constexpr Symbol kSigns[] = {Symbol::Submenu, Symbol::Check, Symbol::Bullet, Symbol::Bullet};
    // Fixed white rather than a system colour, so that the ground of the mask does not change with
    // the colour scheme.
    FillRect(dc, &r, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    drawSymbol(dc, kSigns[state & 3], r, COLOR_MENUTEXT);
}

}

BOOL DrawFrameControl(HDC dc, RECT* rect, UINT kind, UINT state)
{
    // The helpers use the context without looking again, so a bad handle has to stop here.
    if (!Context::Find(dc) || !rect)
        return FALSE;
    // Drawing changes this copy. The caller sees what is left inside the edges when it asks for
    // that with DFCS_ADJUSTRECT.
    RECT r = *rect;
    switch (kind) {
    case DFC_BUTTON: drawButton(dc, r, state); break;
    case DFC_SCROLL: drawScroll(dc, r, state); break;
    case DFC_CAPTION: drawCaption(dc, r, state); break;
    case DFC_MENU: drawMenu(dc, r, state); break;
    default: return FALSE;
    }
    if (state & DFCS_ADJUSTRECT)
        *rect = r;
    return TRUE;
}
