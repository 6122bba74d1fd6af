// Raised, sunken and etched edges in the classic look.
#include "gdi/Paint.h"

#include "win/user.h"

using namespace gdi;

namespace {

// A pair of system colour numbers for one ring: the first for its top and left lines, the second
// for its bottom and right ones.
struct Tones // system colours
{
    int topLeft, bottomRight;
};

// Tests run in order of precedence: mono beats flat, flat beats the edge style, and raised wins if
// the raised and sunken bits are both set.
Tones outerTones(UINT edge, UINT flags)
{
    if (flags & BF_MONO)
        return {COLOR_WINDOWFRAME, COLOR_WINDOWFRAME};
    if (flags & BF_FLAT)
        return {COLOR_3DSHADOW, COLOR_3DSHADOW};
    if (edge & BDR_RAISEDOUTER)
        return {flags & BF_SOFT ? COLOR_3DHIGHLIGHT : COLOR_3DLIGHT, COLOR_3DDKSHADOW};
    return {flags & BF_SOFT ? COLOR_3DDKSHADOW : COLOR_3DSHADOW, COLOR_3DHIGHLIGHT};
}

Tones innerTones(UINT edge, UINT flags)
{
    if (flags & BF_MONO)
        return {COLOR_WINDOW, COLOR_WINDOW};
    if (flags & BF_FLAT)
        return {COLOR_3DFACE, COLOR_3DFACE};
    if (edge & BDR_RAISEDINNER)
        return {flags & BF_SOFT ? COLOR_3DLIGHT : COLOR_3DHIGHLIGHT, COLOR_3DSHADOW};
    return {flags & BF_SOFT ? COLOR_3DSHADOW : COLOR_3DDKSHADOW, COLOR_3DLIGHT};
}

Paint systemPaint(const Context& dc, int colour) { return Paint(dc.PixelOf(GetSysColor(colour))); }

// One pixel on each chosen side; the lower and right lines have the corners. Leaves what lies inside.
void drawRing(const Context& dc, const Canvas& canvas, RECT& r, Tones tones, UINT sides)
{
    const Paint light = systemPaint(dc, tones.topLeft), dark = systemPaint(dc, tones.bottomRight);
    // The order matters: the bottom and right lines are painted later and so cover the ends of the
    // light ones.
    if (sides & BF_TOP)
        light.Rect(canvas, {r.left, r.top, r.right, r.top + 1});
    if (sides & BF_LEFT)
        light.Rect(canvas, {r.left, r.top, r.left + 1, r.bottom});
    if (sides & BF_BOTTOM)
        dark.Rect(canvas, {r.left, r.bottom - 1, r.right, r.bottom});
    if (sides & BF_RIGHT)
        dark.Rect(canvas, {r.right - 1, r.top, r.right, r.bottom});
    // Shrinks the rectangle by one pixel on each drawn side, so the next ring or the middle fits
    // inside. The double negation turns a flag of any value into 0 or 1.
    r = {r.left + !!(sides & BF_LEFT), r.top + !!(sides & BF_TOP), r.right - !!(sides & BF_RIGHT),
         r.bottom - !!(sides & BF_BOTTOM)};
}

}

BOOL DrawEdge(HDC handle, RECT* rect, UINT edge, UINT flags)
{
    Context* dc = Context::Find(handle);
    if (!dc || !rect || flags & BF_DIAGONAL)
        return FALSE;
    // In a mirrored context a lone left or right side changes places. With both or neither set the
    // toggle would clear or set both, so those cases are left alone.
    if (dc->IsMirrored() && !(flags & BF_LEFT) != !(flags & BF_RIGHT))
        flags ^= BF_LEFT | BF_RIGHT;
    const RECT outside = dc->ToTarget(*rect);
    RECT inside = outside;
    const Canvas canvas(*dc, outside);
    // The outer ring goes first, since it shrinks the rectangle for the inner one: with all sides,
    // 0 to 10 becomes 1 to 9, then 2 to 8.
    if (edge & (BDR_RAISEDOUTER | BDR_SUNKENOUTER))
        drawRing(*dc, canvas, inside, outerTones(edge, flags), flags);
    if (edge & (BDR_RAISEDINNER | BDR_SUNKENINNER))
        drawRing(*dc, canvas, inside, innerTones(edge, flags), flags);
    if (flags & BF_MIDDLE)
        systemPaint(*dc, flags & BF_MONO ? COLOR_WINDOW : COLOR_3DFACE).Rect(canvas, inside);
    // The shrinkage was measured on the target, where mirroring exchanges the sides, so it is
    // swapped back for the caller's rectangle.
    if (flags & BF_ADJUST) {
        const int left = inside.left - outside.left, right = outside.right - inside.right;
        *rect = {rect->left + (dc->IsMirrored() ? right : left), rect->top + inside.top - outside.top,
                 rect->right - (dc->IsMirrored() ? left : right), rect->bottom + inside.bottom - outside.bottom};
    }
    return TRUE;
}
