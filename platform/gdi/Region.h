// A set of pixels: visible areas, update areas, clips. Held as disjoint rectangles in bands, top to bottom
// and left to right, so equal sets have equal lists.
#pragma once

#include "win/types.h"

#include <vector>

inline bool operator==(const RECT& a, const RECT& b)
{
    return a.left == b.left && a.top == b.top && a.right == b.right && a.bottom == b.bottom;
}
inline bool operator==(const POINT& a, const POINT& b) { return a.x == b.x && a.y == b.y; }
inline bool operator==(const SIZE& a, const SIZE& b) { return a.cx == b.cx && a.cy == b.cy; }

namespace gdi {

class Region
{
public:
    Region() = default;
    explicit Region(const RECT&); // empty when the rectangle is
    // Of rows of any height: from the top down, each from left to right, none touching another.
    static Region OfRows(const std::vector<RECT>&);

    bool IsEmpty() const { return m_rects.empty(); }
    bool IsRect() const { return m_rects.size() == 1; }
    int Kind() const; // NULLREGION, SIMPLEREGION or COMPLEXREGION
    RECT Bounds() const { return m_bounds; }
    const std::vector<RECT>& Rects() const { return m_rects; }
    bool Contains(POINT) const;
    bool Touches(const RECT&) const;
    bool operator==(const Region&) const = default;

    Region& Offset(int dx, int dy);
    Region& operator|=(const Region&);
    Region& operator&=(const Region&);
    Region& operator-=(const Region&);
    Region& operator^=(const Region&);
    Region& operator|=(const RECT& r) { return *this |= Region(r); }
    Region& operator&=(const RECT& r) { return *this &= Region(r); }
    Region& operator-=(const RECT& r) { return *this -= Region(r); }

private:
    bool HasWithinOne(const RECT&) const;
    // Keeps a point when `kept` has the bit of where it lies: 1 outside both, 2 here only, 4 there only, 8 in both.
    void Combine(const Region&, int kept);
    void Take(std::vector<RECT>&&); // finished bands

    std::vector<RECT> m_rects;
    RECT m_bounds {};
};

Region* RegionOf(HRGN); // what a region handle stands for; null for a dead one
}
