/*
 * Wraps pixman's regions as a value type with set operators. The operators change the left side in
 * place and return it, so calls can be chained. Rectangles go to and from pixman by casting
 * pointers, without copying. The span from Rects therefore points into the region itself and holds
 * only until that region is changed or destroyed.
 */
#include "gdi/Region.h"

#include "win/gdi.h"

namespace gdi {
namespace {

static_assert(sizeof(RECT) == sizeof(pixman_box32_t)); // the same four numbers

bool isEmpty(const RECT& r) { return r.left >= r.right || r.top >= r.bottom; }
const pixman_box32_t* boxes(const RECT* rects) { return reinterpret_cast<const pixman_box32_t*>(rects); }

}

// Starts from the valid empty set, which an empty rectangle then simply leaves in place.
Region::Region(const RECT& rect) : Region()
{
    if (!isEmpty(rect))
        pixman_region32_init_with_extents(&m_set, boxes(&rect));
}

Region Region::Of(std::span<const RECT> rects)
{
    Region region;
    // The rectangles may overlap and come in any order; pixman sorts them into disjoint bands.
    pixman_region32_init_rects(&region.m_set, boxes(rects.data()), static_cast<int>(rects.size()));
    return region;
}

int Region::Kind() const { return IsEmpty() ? NULLREGION : IsRect() ? SIMPLEREGION : COMPLEXREGION; }

RECT Region::Bounds() const
{
    const pixman_box32_t& box = m_set.extents;
    // An empty set may still have a position in its extents, so plain zeros are given instead.
    return IsEmpty() ? RECT() : RECT {box.x1, box.y1, box.x2, box.y2};
}

std::span<const RECT> Region::Rects() const
{
    int count;
    const pixman_box32_t* rects = pixman_region32_rectangles(&m_set, &count);
    return {reinterpret_cast<const RECT*>(rects), static_cast<size_t>(count)};
}

bool Region::Contains(POINT p) const { return pixman_region32_contains_point(&m_set, p.x, p.y, nullptr); }

bool Region::Touches(const RECT& rect) const
{
    const pixman_box32_t& box = m_set.extents; // most windows lie outside
    // The comparisons are strict because right and bottom lie outside: a rectangle ending at x =
    // 10 does not touch a region that begins there. Lying partly inside is enough.
    return rect.left < box.x2 && rect.top < box.y2 && rect.right > box.x1 && rect.bottom > box.y1 && !isEmpty(rect)
           && pixman_region32_contains_rectangle(&m_set, boxes(&rect)) != PIXMAN_REGION_OUT;
}

bool Region::operator==(const Region& other) const
{
    return IsEmpty() ? other.IsEmpty() : pixman_region32_equal(&m_set, &other.m_set); // an empty one may keep a place
}

Region& Region::operator=(const Region& other)
{
    pixman_region32_copy(&m_set, &other.m_set);
    return *this;
}

Region& Region::operator=(Region&& other) noexcept
{
    // The old set moves to `other`, whose destructor frees it.
    std::swap(m_set, other.m_set);
    return *this;
}

Region& Region::Offset(int dx, int dy)
{
    pixman_region32_translate(&m_set, dx, dy);
    return *this;
}

Region& Region::operator|=(const Region& other)
{
    pixman_region32_union(&m_set, &m_set, &other.m_set);
    return *this;
}

Region& Region::operator&=(const Region& other)
{
    pixman_region32_intersect(&m_set, &m_set, &other.m_set);
    return *this;
}

Region& Region::operator-=(const Region& other)
{
    pixman_region32_subtract(&m_set, &m_set, &other.m_set);
    return *this;
}

Region& Region::operator^=(const Region& other)
{
    // Taken first, because the union below overwrites this set. 0..10 with 6..20 share 6..10; the
    // union 0..20 without it leaves 0..6 and 10..20.
    const Region common = Region(*this) &= other;
    return (*this |= other) -= common;
}
}
