// A set of pixels: visible areas, update areas, clips.
#pragma once

#include "win/types.h"

#include <pixman.h>
#include <span>
#include <utility>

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
    Region() { pixman_region32_init(&m_set); }
    explicit Region(const RECT&); // empty when the rectangle is
    static Region Of(std::span<const RECT>);
    Region(const Region& other) : Region() { pixman_region32_copy(&m_set, &other.m_set); }
    Region(Region&& other) noexcept : Region() { std::swap(m_set, other.m_set); }
    ~Region() { pixman_region32_fini(&m_set); }

    bool IsEmpty() const { return m_set.extents.x1 == m_set.extents.x2; }
    bool IsRect() const { return Rects().size() == 1; }
    int Kind() const; // NULLREGION, SIMPLEREGION or COMPLEXREGION
    RECT Bounds() const;
    std::span<const RECT> Rects() const; // disjoint, in bands from the top down, each from left to right
    bool Contains(POINT) const;
    bool Touches(const RECT&) const;
    bool operator==(const Region&) const;

    Region& operator=(const Region&);
    Region& operator=(Region&&) noexcept;
    Region& Offset(int dx, int dy);
    Region& operator|=(const Region&);
    Region& operator&=(const Region&);
    Region& operator-=(const Region&);
    Region& operator^=(const Region&);
    Region& operator|=(const RECT& r) { return *this |= Region(r); }
    Region& operator&=(const RECT& r) { return *this &= Region(r); }
    Region& operator-=(const RECT& r) { return *this -= Region(r); }

private:
    pixman_region32_t m_set;
};

Region* RegionOf(HRGN); // what a region handle stands for; null for a dead one
}
