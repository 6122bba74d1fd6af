// Arithmetic on rectangles.
#include "win/user.h"

#include <algorithm>

BOOL SetRect(RECT* r, int left, int top, int right, int bottom)
{
    *r = {left, top, right, bottom};
    return TRUE;
}
BOOL SetRectEmpty(RECT* r) { return SetRect(r, 0, 0, 0, 0); }
BOOL CopyRect(RECT* to, const RECT* from)
{
    *to = *from;
    return TRUE;
}
// A rectangle whose edges are the wrong way round is empty as well, not only one without width or
// height.
BOOL IsRectEmpty(const RECT* r) { return r->left >= r->right || r->top >= r->bottom; }
// Compares the numbers alone: two empty rectangles at different places are not equal.
BOOL EqualRect(const RECT* a, const RECT* b)
{
    return a->left == b->left && a->top == b->top && a->right == b->right && a->bottom == b->bottom;
}
// The right and bottom edges lie outside, so of two adjoining rectangles only one holds a point on
// their border.
BOOL PtInRect(const RECT* r, POINT p) { return p.x >= r->left && p.x < r->right && p.y >= r->top && p.y < r->bottom; }
BOOL OffsetRect(RECT* r, int x, int y) { return SetRect(r, r->left + x, r->top + y, r->right + x, r->bottom + y); }
// Negative amounts shrink, and may turn the edges round: {0,0,10,10} by -6 gives {6,6,4,4}, which
// IsRectEmpty calls empty.
BOOL InflateRect(RECT* r, int x, int y) { return SetRect(r, r->left - x, r->top - y, r->right + x, r->bottom + y); }

BOOL IntersectRect(RECT* to, const RECT* a, const RECT* b)
{
    const RECT common {std::max(a->left, b->left), std::max(a->top, b->top), std::min(a->right, b->right),
                       std::min(a->bottom, b->bottom)};
    // Rectangles that only touch do not meet: {0,0,10,10} and {10,0,20,10} share left = right =
    // 10, so `to` becomes all zeros.
    const bool meet = !IsRectEmpty(a) && !IsRectEmpty(b) && !IsRectEmpty(&common);
    *to = meet ? common : RECT {};
    return meet;
}

BOOL UnionRect(RECT* to, const RECT* a, const RECT* b)
{
    // An empty rectangle is left out, so its position cannot stretch the result.
    if (IsRectEmpty(a))
        *to = IsRectEmpty(b) ? RECT {} : *b;
    else if (IsRectEmpty(b))
        *to = *a;
    else
        *to = {std::min(a->left, b->left), std::min(a->top, b->top), std::max(a->right, b->right),
               std::max(a->bottom, b->bottom)};
    return !IsRectEmpty(to);
}

// What is left of `a` is a rectangle only when `b` covers it from side to side.
BOOL SubtractRect(RECT* to, const RECT* a, const RECT* b)
{
    // Works on copies, so `to` may be `a` or `b`.
    RECT rest = *a, common;
    if (IntersectRect(&common, a, b)) {
        if (EqualRect(&common, a))
            rest = {};
        else if (common.top == a->top && common.bottom == a->bottom) {
            // {0,0,10,10} less {6,0,20,10} leaves {0,0,6,10}. A `b` that cuts through the middle
            // would leave two pieces, so `a` stays whole then.
            if (common.left == a->left)
                rest.left = common.right;
            else if (common.right == a->right)
                rest.right = common.left;
        } else if (common.left == a->left && common.right == a->right) {
            if (common.top == a->top)
                rest.top = common.bottom;
            else if (common.bottom == a->bottom)
                rest.bottom = common.top;
        }
    }
    *to = rest;
    return !IsRectEmpty(to);
}
