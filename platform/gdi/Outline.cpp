/*
 * Finds the pixels within closed outlines, row by row. Start turns the figures into edges sorted
 * by first row, and FindSpans gives the stretches of one row from the edges that cross it.
 * FindSpans moves its edges on by one step per call, so after Start it has to be called for every
 * row in turn, beginning at m_row. ToRegion gathers the stretches as rectangles one row high.
 */
#include "gdi/Outline.h"

#include "gdi/Page.h"
#include "gdi/Pixels.h"
#include "win/gdi.h"

#include <cmath>

namespace gdi {
namespace {

// 2.0 gives 2 and 2.1 gives 3, the first pixel whose middle is not before the value. The clamp
// comes before the cast, which is undefined for a double that does not fit an int.
int firstAtOrAfter(double v) { return int(std::ceil(std::clamp(v, -double(kFar), double(kFar)))); }

}

void Outline::Clear()
{
    m_spots.clear();
    m_ends.clear();
}

RECT Outline::Bounds() const
{
    if (m_spots.empty())
        return {};
    double left = m_spots[0].x, right = left, top = m_spots[0].y, bottom = top;
    for (const Spot& s : m_spots) {
        left = std::min(left, s.x);
        right = std::max(right, s.x);
        top = std::min(top, s.y);
        bottom = std::max(bottom, s.y);
    }
    return {firstAtOrAfter(left), firstAtOrAfter(top), firstAtOrAfter(right), firstAtOrAfter(bottom)};
}

void Outline::Start(int fillMode, int top, int bottom)
{
    m_winds = fillMode == WINDING;
    m_edges.clear();
    m_active.clear();
    m_next = 0;
    size_t begin = 0;
    for (size_t end : m_ends) {
        for (size_t i = begin; i < end; ++i) {
            // The last spot of a figure is joined to its first, so callers need not repeat it.
            Spot a = m_spots[i], b = m_spots[i + 1 < end ? i + 1 : begin];
            const int direction = a.y < b.y ? 1 : -1;
            if (direction < 0)
                std::swap(a, b);
            // An edge from y 1.5 to 4 covers rows 2 and 3. A level edge gets first == last at best
            // and is skipped, which keeps the division below from a height of zero.
            const int first = std::max(firstAtOrAfter(a.y), top), last = std::min(firstAtOrAfter(b.y), bottom);
            if (first >= last)
                continue;
            const double step = (b.x - a.x) / (b.y - a.y);
            // x is moved to the middle of the first row: from (0, 1.5) to (5, 4) the step is 2,
            // and row 2 begins with x 1.
            m_edges.push_back({a.x + (first - a.y) * step, step, first, last, direction});
        }
        begin = end;
    }
    std::sort(m_edges.begin(), m_edges.end(), [](const Edge& a, const Edge& b) { return a.first < b.first; });
    m_row = m_edges.empty() ? bottom : m_edges[0].first;
}

void Outline::FindSpans(int y)
{
    m_spans.clear();
    std::erase_if(m_active, [y](const Edge& e) { return e.last <= y; });
    for (; m_next < m_edges.size() && m_edges[m_next].first <= y; ++m_next)
        m_active.push_back(m_edges[m_next]);
    std::sort(m_active.begin(), m_active.end(), [](const Edge& a, const Edge& b) { return a.x < b.x; });

    int winding = 0;
    bool wasInside = false;
    for (Edge& edge : m_active) {
        // With WINDING, edges going down and up cancel each other; otherwise crossings are
        // counted, and odd counts are inside.
        winding += m_winds ? edge.direction : 1;
        const bool isInside = m_winds ? winding != 0 : winding % 2 != 0;
        if (isInside != wasInside) {
            // A hair beside a pixel's middle is on it: steps add up inexactly.
            const int x = firstAtOrAfter(edge.x - 1e-7);
            // Stretches 2 to 5 and 5 to 9 become 2 to 9: the 5 is taken off again, and m_spans
            // keeps alternating between beginnings and ends.
            if (isInside && !m_spans.empty() && m_spans.back() == x)
                m_spans.pop_back(); // goes on where the last stretch ended
            else
                m_spans.push_back(x);
        }
        wasInside = isInside;
        edge.x += edge.step;
    }
}

void Outline::Print(Page& page, int fillMode, uint32_t pixel) const { page.Area(m_spots, m_ends, fillMode, pixel); }

Region Outline::ToRegion(int fillMode)
{
    const RECT bounds = Bounds();
    std::vector<RECT> rows;
    EachSpan(fillMode, bounds.top, bounds.bottom, [&](int y, int left, int right) {
        if (left < right)
            rows.push_back({left, y, right, y + 1});
    });
    return Region::Of(rows);
}
}
