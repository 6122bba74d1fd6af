// Points, sizes and rectangles with arithmetic.
#pragma once

#include "windows.h"

// Adds no fields to SIZE, so either converts to the other without a cast and a CSize can go
// wherever Windows expects a SIZE. The sums are plain integer arithmetic, without a check for
// overflow.
class CSize : public SIZE
{
public:
    CSize() : SIZE {} {}
    CSize(int x, int y) : SIZE {x, y} {}
    CSize(SIZE size) : SIZE(size) {}
    CSize(POINT point) : SIZE {point.x, point.y} {}
    // Low word to cx, high word to cy. The casts to short keep the sign: 0xFFFF0005 gives cx 5 and
    // cy -1, not 65535. Being explicit, it stops a plain number from turning into a size
    // unnoticed.
    explicit CSize(DWORD packed) : SIZE {(short)LOWORD(packed), (short)HIWORD(packed)} {}

    bool operator==(SIZE other) const { return cx == other.cx && cy == other.cy; }
    bool operator!=(SIZE other) const { return !(*this == other); }
    void operator+=(SIZE by) { cx += by.cx, cy += by.cy; }
    void operator-=(SIZE by) { cx -= by.cx, cy -= by.cy; }
    CSize operator+(SIZE by) const { return {cx + by.cx, cy + by.cy}; }
    CSize operator-(SIZE by) const { return {cx - by.cx, cy - by.cy}; }
    CSize operator-() const { return {-cx, -cy}; }
};

class CPoint : public POINT
{
public:
    CPoint() : POINT {} {}
    CPoint(int x_, int y_) : POINT {x_, y_} {}
    CPoint(POINT point) : POINT(point) {}
    CPoint(SIZE size) : POINT {size.cx, size.cy} {}
    // Unpacks as CSize does, x from the low word. Positions left of or above the origin, as mouse
    // messages carry them, therefore stay negative.
    explicit CPoint(DWORD packed) : POINT {(short)LOWORD(packed), (short)HIWORD(packed)} {}

    void Offset(int dx, int dy) { x += dx, y += dy; }
    void Offset(POINT by) { x += by.x, y += by.y; }
    void Offset(SIZE by) { x += by.cx, y += by.cy; }
    bool operator==(POINT other) const { return x == other.x && y == other.y; }
    bool operator!=(POINT other) const { return !(*this == other); }
    void operator+=(SIZE by) { x += by.cx, y += by.cy; }
    void operator-=(SIZE by) { x -= by.cx, y -= by.cy; }
    void operator+=(POINT by) { x += by.x, y += by.y; }
    void operator-=(POINT by) { x -= by.x, y -= by.y; }
    CPoint operator+(SIZE by) const { return {x + by.cx, y + by.cy}; }
    CPoint operator-(SIZE by) const { return {x - by.cx, y - by.cy}; }
    CPoint operator+(POINT by) const { return {x + by.x, y + by.y}; }
    // Point minus point is a distance, hence a CSize; point minus size, above, is again a point.
    CSize operator-(POINT from) const { return {x - from.x, y - from.y}; }
    CPoint operator-() const { return {-x, -y}; }
};

class CRect : public RECT
{
public:
    CRect() : RECT {} {}
    CRect(int l, int t, int r, int b) : RECT {l, t, r, b} {}
    CRect(const RECT& rect) : RECT(rect) {}
    // Reads through the pointer at once, so null is not allowed here.
    CRect(LPCRECT rect) : RECT(*rect) {}
    // The right and bottom edges lie just outside the area: at (10, 20) with size 30 by 40 gives
    // 10, 20, 40, 60, and Width() is 30 again.
    CRect(POINT at, SIZE size) : RECT {at.x, at.y, at.x + size.cx, at.y + size.cy} {}
    CRect(POINT topLeft, POINT bottomRight) : RECT {topLeft.x, topLeft.y, bottomRight.x, bottomRight.y} {}

    operator LPRECT() { return this; }
    operator LPCRECT() const { return this; }

    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
    CSize Size() const { return {Width(), Height()}; }
    // Views two neighbouring fields of RECT as a point, which relies on left, top, right, bottom
    // lying in this order with the types of POINT. The result is a reference: writing to it moves
    // the corner of this rectangle.
    CPoint& TopLeft() { return *reinterpret_cast<CPoint*>(&left); }
    CPoint& BottomRight() { return *reinterpret_cast<CPoint*>(&right); }
    const CPoint& TopLeft() const { return *reinterpret_cast<const CPoint*>(&left); }
    const CPoint& BottomRight() const { return *reinterpret_cast<const CPoint*>(&right); }
    // The division drops the fraction towards zero: edges 0 and 5 give 2, edges -5 and 0 give -2.
    CPoint CenterPoint() const { return {(left + right) / 2, (top + bottom) / 2}; }
    // Empty means without area and includes reversed edges; null, below, means that all four edges
    // are zero. 5, 5, 5, 9 is empty but not null.
    BOOL IsRectEmpty() const { return right <= left || bottom <= top; }
    BOOL IsRectNull() const { return !left && !top && !right && !bottom; }
    // Left and top belong to the rectangle, right and bottom do not: from 0 to 10, 9 is inside and
    // 10 outside. With reversed edges no point is inside, so normalize first.
    BOOL PtInRect(POINT p) const { return p.x >= left && p.x < right && p.y >= top && p.y < bottom; }

    void SetRect(int l, int t, int r, int b) { left = l, top = t, right = r, bottom = b; }
    void SetRectEmpty() { SetRect(0, 0, 0, 0); }
    void CopyRect(LPCRECT from) { static_cast<RECT&>(*this) = *from; }
    BOOL EqualRect(LPCRECT other) const { return *this == *other; }
    void InflateRect(int x, int y) { left -= x, top -= y, right += x, bottom += y; }
    void InflateRect(SIZE by) { InflateRect(by.cx, by.cy); }
    // Here the four fields are amounts for each side, not a place: 1, 2, 3, 4 moves left out by 1,
    // top by 2, right by 3 and bottom by 4.
    void InflateRect(LPCRECT by) { InflateRect(by->left, by->top, by->right, by->bottom); }
    void InflateRect(int l, int t, int r, int b) { left -= l, top -= t, right += r, bottom += b; }
    void DeflateRect(int x, int y) { InflateRect(-x, -y); }
    void DeflateRect(SIZE by) { InflateRect(-by.cx, -by.cy); }
    void DeflateRect(LPCRECT by) { DeflateRect(by->left, by->top, by->right, by->bottom); }
    void DeflateRect(int l, int t, int r, int b) { left += l, top += t, right -= r, bottom -= b; }
    void OffsetRect(int x, int y) { left += x, top += y, right += x, bottom += y; }
    void OffsetRect(SIZE by) { OffsetRect(by.cx, by.cy); }
    void OffsetRect(POINT by) { OffsetRect(by.x, by.y); }
    // Needed after dragging up or to the left: 50, 40, 10, 60 becomes 10, 40, 50, 60, and width,
    // emptiness and hit tests work again.
    void NormalizeRect()
    {
        if (left > right)
            std::swap(left, right);
        if (top > bottom)
            std::swap(top, bottom);
    }
    BOOL IntersectRect(LPCRECT a, LPCRECT b) { return ::IntersectRect(this, a, b); }
    BOOL UnionRect(LPCRECT a, LPCRECT b) { return ::UnionRect(this, a, b); }
    // The result must be one rectangle, so b is cut away only where it covers a's full width or
    // full height at an edge; otherwise a comes back whole.
    BOOL SubtractRect(LPCRECT a, LPCRECT b) { return ::SubtractRect(this, a, b); }

    bool operator==(const RECT& r) const
    {
        return left == r.left && top == r.top && right == r.right && bottom == r.bottom;
    }
    bool operator!=(const RECT& r) const { return !(*this == r); }
    void operator+=(POINT by) { OffsetRect(by); }
    void operator+=(SIZE by) { OffsetRect(by); }
    void operator-=(POINT by) { OffsetRect(-by.x, -by.y); }
    void operator-=(SIZE by) { OffsetRect(-by.cx, -by.cy); }
    void operator&=(const RECT& r) { ::IntersectRect(this, this, &r); }
    void operator|=(const RECT& r) { ::UnionRect(this, this, &r); }
    CRect operator+(POINT by) const { return {left + by.x, top + by.y, right + by.x, bottom + by.y}; }
    CRect operator-(POINT by) const { return {left - by.x, top - by.y, right - by.x, bottom - by.y}; }
    CRect operator&(const RECT& r) const
    {
        CRect both(*this);
        both &= r;
        return both;
    }
    CRect operator|(const RECT& r) const
    {
        CRect both(*this);
        both |= r;
        return both;
    }
};
