#include "gdi/Region.h"

#include "win/gdi.h"

#include <algorithm>
#include <climits>

namespace gdi {
namespace {

bool isEmpty(const RECT& r) { return r.left >= r.right || r.top >= r.bottom; }

bool contains(const RECT& outer, const RECT& inner)
{
    return outer.left <= inner.left && outer.top <= inner.top && outer.right >= inner.right
           && outer.bottom >= inner.bottom;
}

bool meet(const RECT& a, const RECT& b)
{
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
}

// Walks the bands of one region downwards: the rectangles [first, last) share top and bottom.
class Bands
{
public:
    explicit Bands(const std::vector<RECT>& rects) : m_end(rects.data() + rects.size()), first(rects.data())
    {
        FindLast();
    }

    bool Over() const { return first == m_end; }
    bool Covers(int y) const { return !Over() && first->top <= y; }
    int NextEdge(int y) const { return Over() ? INT_MAX : Covers(y) ? first->bottom : first->top; }
    void MoveTo(int y)
    {
        if (Over() || first->bottom > y)
            return;
        first = last;
        FindLast();
    }

private:
    void FindLast()
    {
        last = first;
        while (last != m_end && last->top == first->top)
            ++last;
    }
    const RECT* m_end;

public:
    const RECT *first, *last;
};

// Combines one band of each side between two heights and appends the outcome.
void appendBand(std::vector<RECT>& to, const RECT* a, const RECT* aEnd, const RECT* b, const RECT* bEnd, int top,
                int bottom, int kept)
{
    bool inA = false, inB = false, open = false;
    int left = 0;
    for (;;) {
        const int edgeA = a == aEnd ? INT_MAX : inA ? a->right : a->left;
        const int edgeB = b == bEnd ? INT_MAX : inB ? b->right : b->left;
        const int x = std::min(edgeA, edgeB);
        if (x == INT_MAX)
            return;
        if (edgeA == x) {
            a += inA;
            inA = !inA;
        }
        if (edgeB == x) {
            b += inB;
            inB = !inB;
        }
        const bool keep = kept >> (inA + 2 * inB) & 1;
        if (keep && !open)
            left = x;
        else if (!keep && open)
            to.push_back({left, top, x, bottom});
        open = keep;
    }
}

// Two bands that touch and hold the same stretches are one.
void joinBands(std::vector<RECT>& rects, size_t& previous, size_t current)
{
    const size_t count = rects.size() - current;
    if (!count)
        return;
    const bool same =
        current - previous == count && rects[previous].bottom == rects[current].top
        && std::equal(rects.begin() + previous, rects.begin() + current, rects.begin() + current,
                      [](const RECT& a, const RECT& b) { return a.left == b.left && a.right == b.right; });
    if (!same) {
        previous = current;
        return;
    }
    const int bottom = rects[current].bottom;
    for (size_t i = previous; i < current; ++i)
        rects[i].bottom = bottom;
    rects.resize(current);
}

}

Region::Region(const RECT& rect)
{
    if (isEmpty(rect))
        return;
    m_rects.push_back(rect);
    m_bounds = rect;
}

int Region::Kind() const { return IsEmpty() ? NULLREGION : IsRect() ? SIMPLEREGION : COMPLEXREGION; }
bool Region::Contains(POINT p) const { return Touches({p.x, p.y, p.x + 1, p.y + 1}); }

bool Region::Touches(const RECT& rect) const
{
    if (isEmpty(rect) || !meet(m_bounds, rect))
        return false;
    auto it = std::partition_point(m_rects.begin(), m_rects.end(), [&](const RECT& r) { return r.bottom <= rect.top; });
    for (; it != m_rects.end() && it->top < rect.bottom; ++it)
        if (meet(*it, rect))
            return true;
    return false;
}

// Whether one of the rectangles covers all of this one.
bool Region::HasWithinOne(const RECT& rect) const
{
    auto it = std::partition_point(m_rects.begin(), m_rects.end(), [&](const RECT& r) { return r.bottom <= rect.top; });
    for (; it != m_rects.end() && it->top <= rect.top; ++it)
        if (contains(*it, rect))
            return true;
    return false;
}

Region& Region::Offset(int dx, int dy)
{
    const auto move = [&](RECT& r) { r = {r.left + dx, r.top + dy, r.right + dx, r.bottom + dy}; };
    if (IsEmpty())
        return *this;
    for (RECT& r : m_rects)
        move(r);
    move(m_bounds);
    return *this;
}

Region& Region::operator|=(const Region& other)
{
    if (other.IsEmpty() || (IsRect() && contains(m_bounds, other.m_bounds)))
        return *this;
    if (IsEmpty() || (other.IsRect() && contains(other.m_bounds, m_bounds)))
        return *this = other;
    Combine(other, 2 | 4 | 8);
    return *this;
}

Region& Region::operator&=(const Region& other)
{
    if (IsEmpty() || (IsRect() && other.HasWithinOne(m_bounds))
        || (other.IsRect() && contains(other.m_bounds, m_bounds)))
        return *this;
    if (!meet(m_bounds, other.m_bounds))
        return *this = Region();
    if ((other.IsRect() && HasWithinOne(other.m_bounds)) || (IsRect() && contains(m_bounds, other.m_bounds)))
        return *this = other;
    Combine(other, 8);
    return *this;
}

Region& Region::operator-=(const Region& other)
{
    if (!meet(m_bounds, other.m_bounds))
        return *this;
    Combine(other, 2);
    return *this;
}

Region& Region::operator^=(const Region& other)
{
    Combine(other, 2 | 4);
    return *this;
}

void Region::Combine(const Region& other, int kept)
{
    std::vector<RECT> result;
    result.reserve(m_rects.size() + other.m_rects.size());
    Bands a(m_rects), b(other.m_rects);
    size_t previous = 0;
    int y = std::min(a.NextEdge(INT_MIN), b.NextEdge(INT_MIN));
    while (!a.Over() || !b.Over()) {
        const int next = std::min(a.NextEdge(y), b.NextEdge(y));
        const size_t current = result.size();
        appendBand(result, a.first, a.Covers(y) ? a.last : a.first, b.first, b.Covers(y) ? b.last : b.first, y, next,
                   kept);
        joinBands(result, previous, current);
        a.MoveTo(next);
        b.MoveTo(next);
        y = next;
    }

    Take(std::move(result));
}

Region Region::OfRows(const std::vector<RECT>& rows)
{
    std::vector<RECT> bands;
    size_t previous = 0;
    for (size_t i = 0; i < rows.size();) {
        const size_t current = bands.size();
        const int top = rows[i].top;
        for (; i < rows.size() && rows[i].top == top; ++i)
            bands.push_back(rows[i]);
        joinBands(bands, previous, current);
    }
    Region region;
    region.Take(std::move(bands));
    return region;
}

void Region::Take(std::vector<RECT>&& rects)
{
    m_rects = std::move(rects);
    m_bounds = {};
    if (m_rects.empty())
        return;
    m_bounds = {INT_MAX, m_rects.front().top, INT_MIN, m_rects.back().bottom};
    for (const RECT& r : m_rects) {
        m_bounds.left = std::min(m_bounds.left, r.left);
        m_bounds.right = std::max(m_bounds.right, r.right);
    }
}
}
