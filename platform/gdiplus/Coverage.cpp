/*
 * Turns an outline into stretches of equally covered pixels, row by row. The constructor gathers
 * the edges sorted by their tops; EachStretch then has FindStretches add the current row's edges
 * as changes of coverage and sum these from left to right. Each row leaves the changes at zero for
 * the next. The working arrays belong to the thread, so a second Coverage must not be built on it
 * while one is still being gone through.
 */
#include "gdiplus/Coverage.h"

#include "gdi/Pixels.h"
#include "win/gdi.h"

#include <bit>
#include <cmath>

namespace Gdiplus {

RECT PixelsOf(const gdi::Outline& outline)
{
    if (outline.IsEmpty())
        return {};
    const auto [left, right] = std::minmax_element(outline.Spots().begin(), outline.Spots().end(),
                                                   [](const gdi::Spot& a, const gdi::Spot& b) { return a.x < b.x; });
    const auto [top, bottom] = std::minmax_element(outline.Spots().begin(), outline.Spots().end(),
                                                   [](const gdi::Spot& a, const gdi::Spot& b) { return a.y < b.y; });
    // Limited before the conversion, as turning a double beyond the range of int into one is
    // undefined.
    const auto whole = [](double v) { return int(std::clamp(v, -double(gdi::kFar), double(gdi::kFar))); };
    // Rounded outwards: from 2.3 to 5.1 gives 2 up to 6.
    return {whole(std::floor(left->x)), whole(std::floor(top->y)), whole(std::ceil(right->x)),
            whole(std::ceil(bottom->y))};
}

Coverage::Room& Coverage::ThreadsRoom()
{
    static thread_local Room room;
    return room;
}

Coverage::Coverage(const gdi::Outline& outline, int fillMode, const RECT& within)
    : m_within(within), m_width(gdi::Width(within)), m_winds(fillMode == WINDING), m_row(within.top),
      m_room(ThreadsRoom())
{
    m_room.edges.clear();
    m_room.active.clear();
    m_room.changes.assign(m_width, 0);
    m_room.changed.assign((m_width + 63) / 64, 0);
    size_t begin = 0;
    for (const size_t end : outline.Ends()) {
        for (size_t i = begin; i < end; ++i) {
            // The last point of a figure is joined to its first, so open figures are closed.
            gdi::Spot a = outline.Spots()[i], b = outline.Spots()[i + 1 < end ? i + 1 : begin];
            const int direction = a.y < b.y ? 1 : -1;
            if (direction < 0)
                std::swap(a, b);
            // Level edges cover nothing and would divide by zero. Edges left of the area are kept,
            // because they still cover the pixels to their right.
            if (a.y < b.y && b.y > within.top && a.y < within.bottom)
                m_room.edges.push_back({a.x, a.y, b.y, (b.x - a.x) / (b.y - a.y), direction});
        }
        begin = end;
    }
    // AddEdges walks the list once with m_next and depends on this order.
    std::sort(m_room.edges.begin(), m_room.edges.end(), [](const Edge& a, const Edge& b) { return a.top < b.top; });
    if (m_room.edges.empty())
        m_row = within.bottom;
    else if (m_room.edges[0].top > m_row)
        m_row = int(m_room.edges[0].top);
}

int Coverage::FindStretches()
{
    const int rows = AddEdges();
    m_room.stretches.clear();
    int start = 0, level = 0, covered = 0;
    const auto finish = [&](int end) {
        if (level)
            m_room.stretches.push_back({m_within.left + start, end - start, level});
        start = end;
    };
    for (size_t word = 0; word < m_room.changed.size(); ++word) {
        // Visits just the pixels with a change, lowest bit first: bit 3 of word 1 is pixel 67.
        // Bits and changes are cleared as they are read.
        for (uint64_t rest = std::exchange(m_room.changed[word], 0); rest; rest &= rest - 1) {
            const int x = int(word * 64) + std::countr_zero(rest);
            covered += std::exchange(m_room.changes[x], 0);
            // A change that leaves the level as it was does not split the stretch.
            if (const int next = Level(covered); next != level) {
                finish(x);
                level = next;
            }
        }
    }
    finish(m_width);
    return rows;
}

// Rows are alike as long as upright edges alone pass them.
int Coverage::AddEdges()
{
    std::vector<Edge>& active = m_room.active;
    std::erase_if(active, [this](const Edge& e) { return e.bottom <= m_row; });
    for (; m_next < m_room.edges.size() && m_room.edges[m_next].top < m_row + 1; ++m_next)
        active.push_back(m_room.edges[m_next]);

    // A row can be repeated until the next edge begins, a present one ends or the area stops.
    // Upright edges from 2 to 9.5 give 7 like rows at row 2; row 9 is then worked out anew with
    // half the height.
    double alikeUntil = m_next < m_room.edges.size() ? m_room.edges[m_next].top : m_within.bottom;
    for (const Edge& edge : active) {
        const double top = std::max(edge.top, double(m_row)), bottom = std::min(edge.bottom, m_row + 1.0);
        const double x = edge.x - m_within.left;
        // The height is the part of the row that the edge spans, signed by its direction, so
        // opposite edges cancel out.
        AddPiece(x + (top - edge.top) * edge.slope, x + (bottom - edge.top) * edge.slope,
                 int((bottom - top) * kFull) * edge.direction);
        alikeUntil = std::min(alikeUntil, edge.slope || top > m_row ? m_row : edge.bottom);
    }
    return std::max(int(std::min(alikeUntil, double(m_within.bottom))) - m_row, 1);
}

// Everything to the right of a piece of an edge is covered as high as the piece is; the pixels that it passes itself
// only in part.
void Coverage::AddPiece(double x0, double x1, int height)
{
    if (x0 > x1)
        std::swap(x0, x1);
    if (x0 >= m_width)
        return;
    const double perPixel = x1 > x0 ? height / (x1 - x0) : 0;
    const auto cut = [&](double at) { // answers the height of what lies before
        const int before = int((at - x0) * perPixel);
        height -= before;
        x0 = at;
        return before;
    };
    // A piece wholly to the left covers the row from its first pixel on.
    if (x1 <= 0) {
        Change(0, height);
        return;
    }
    if (x0 < 0)
        Change(0, cut(0));
    // The piece's mean position divides its height between this pixel and the next. An upright
    // edge at 3.25 with 65536 adds 49152 at pixel 3 and 16384 at pixel 4: three quarters covered,
    // then fully.
    const auto add = [this](int x, double middle, int height) {
        const int later = int(height * (middle - x));
        Change(x, height - later);
        Change(x + 1, later);
    };
    int x = int(x0);
    for (; x + 1 < x1; ++x) {
        if (x >= m_width)
            return;
        // Worked out before cut moves x0 to the pixel's right side.
        const double middle = (x0 + x + 1) / 2;
        add(x, middle, cut(x + 1));
    }
    // The last pixel takes whatever height is left, so the cuts' rounding loses nothing.
    add(x, (x0 + x1) / 2, height);
}
}
