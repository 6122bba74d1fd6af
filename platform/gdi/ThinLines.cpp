/*
 * Draws lines one pixel wide, unbroken or dashed, and works out the width and dash lengths of a
 * pen. A line is counted in steps along its longer side, from 0 at its start, and its end point is
 * left out so that joined lines do not paint the joint twice. Draw finds the visible steps, splits
 * them into dashes and gaps, and hands these to a fast path for level and upright lines or to the
 * general DrawStretch. The phase is carried from one Draw to the next, so the pattern runs on
 * around corners.
 */
#include "gdi/Lines.h"

#include "gdi/Page.h"

#include <numeric>

namespace gdi {
namespace {

// Lengths in pixels for thin pens, in widths for geometric ones.
struct Pattern
{
    // Entries in use, dashes at even places and gaps at odd ones. A count of 0 means an unbroken
    // line.
    int count;
    int thin[6], broad[6];
};
// Indexed by the pen style, so the order has to follow the values from PS_SOLID to PS_DASHDOTDOT.
constexpr Pattern kPatterns[] = {{0, {}, {}},
                                 {2, {18, 6}, {3, 1}},                         // PS_DASH
                                 {2, {3, 3}, {1, 1}},                          // PS_DOT
                                 {4, {9, 6, 3, 6}, {3, 1, 1, 1}},              // PS_DASHDOT
                                 {6, {9, 3, 3, 3, 3, 3}, {3, 1, 1, 1, 1, 1}}}; // PS_DASHDOTDOT

}

PenShape::PenShape(const Context& dc, const Pen& pen)
{
    // An extended pen that is not geometric is one pixel wide whatever its record says; other
    // widths are scaled and never fall below 1.
    width = pen.extended && !(pen.geometry & PS_GEOMETRIC) ? 1 : std::max(dc.now.mapping.DeviceWidth(pen.width), 1);
    const bool isBroad = pen.geometry & PS_GEOMETRIC;
    if (pen.style == UINT(PS_ALTERNATE)) {
        dashCount = 2;
        dashes[0] = dashes[1] = 1;
    } else if (pen.style == UINT(PS_USERSTYLE)) {
        // Entries beyond the room in `dashes` are dropped. An empty list leaves a count of 0,
        // which Draw takes as unbroken.
        dashCount = int(std::min(pen.dashes.size(), std::size(dashes)));
        // The minimum is taken while the value is still a DWORD, as a large one could turn
        // negative as an int. The lower bound of 1 keeps PatternLength above zero, which the
        // remainders by it need.
        for (int i = 0; i < dashCount; ++i)
            dashes[i] = std::clamp(int(std::min(pen.dashes[i], DWORD(kFar))), 1, kFar / 16);
    } else if (pen.style <= UINT(PS_DASHDOTDOT) && (isBroad || width <= 1)) { // a plain pen loses its dashes when broad
        // A geometric PS_DASH pen 4 pixels wide gets dashes of 12 and gaps of 4; a thin one gets
        // 18 and 6.
        const Pattern& pattern = kPatterns[pen.style];
        dashCount = pattern.count;
        for (int i = 0; i < dashCount; ++i)
            dashes[i] = isBroad ? pattern.broad[i] * width : pattern.thin[i];
    }
}

// The gap paint takes its raster operation from m_paint, so m_paint has to be declared ahead of
// m_gap in the class. Extended pens leave their gaps unpainted even in opaque mode.
ThinLine::ThinLine(const Canvas& canvas, const Context& dc, const Pen& pen, const PenShape& shape)
    : m_canvas(canvas), m_shape(shape), m_paint(dc, pen), m_gap(dc.PixelOf(dc.now.backColour), m_paint.Op()),
      m_paintsGaps(dc.now.backMode == OPAQUE && !pen.extended)
{
}

void ThinLine::Draw(POINT from, POINT to)
{
    if (!m_shape.dashCount) {
        DrawSolid(from, to, m_paint);
        return;
    }
    const int length = std::max(std::abs(to.x - from.x), std::abs(to.y - from.y));
    const auto [first, last] = VisibleSteps(from, to);
    // The fast path stores pixels directly and skips gaps, so it is limited to plain paint on a
    // canvas that is not printed and to gaps that stay unpainted.
    if ((from.x == to.x || from.y == to.y) && m_paint.IsPlain() && !m_paintsGaps && !m_canvas.IsPrinted())
        DrawStraightDashes(from, to, first, last);
    else
        EachDash(first, last, [&](int at, int end, bool isGap) {
            if (!isGap || m_paintsGaps)
                DrawStretch(from, to, at, end, isGap ? m_gap : m_paint);
        });
    // The whole length counts, clipped steps too, or the dashes would shift with the clipping.
    // With dashes of 18 and 6, a line of 10 steps leaves phase 10, and the next line starts with
    // the 8 steps left of that dash.
    phase = int((int64_t(phase) + length) % PatternLength());
}

int ThinLine::PatternLength() const { return std::accumulate(m_shape.dashes, m_shape.dashes + m_shape.dashCount, 0); }

// Calls visit(first, last, whether it is a gap) for the dashes and gaps of some steps.
template <class Visit> void ThinLine::EachDash(int first, int last, Visit visit) const
{
    // Finds the entry in which the first step falls, and how much of it has passed. With 18 and 6
    // and a position of 20, that is the gap with 2 steps gone, so the first piece is 4 long.
    int dash = 0, rest = int((int64_t(phase) + first) % PatternLength());
    while (rest >= m_shape.dashes[dash])
        rest -= m_shape.dashes[dash++];
    // After the first piece each entry starts afresh, hence the rest of 0.
    for (int at = first; at < last; rest = 0) {
        const int end = std::min(at + m_shape.dashes[dash] - rest, last);
        visit(at, end, dash % 2 != 0);
        at = end;
        if (++dash == m_shape.dashCount)
            dash = 0;
    }
}

// Level and upright lines: grids are made of them.
void ThinLine::DrawStraightDashes(POINT from, POINT to, int first, int last) const
{
    const bool isLevel = from.y == to.y;
    const int step = (isLevel ? to.x < from.x : to.y < from.y) ? -1 : 1;
    const int start = isLevel ? from.x : from.y, side = isLevel ? from.y : from.x;
    // Distance in pixels from one step to the next, negative when the line runs left or up.
    const ptrdiff_t stride = step * (isLevel ? 1 : m_canvas.Target().pitch);
    m_canvas.EachPart([&](const RECT& part) {
        if (side < (isLevel ? part.top : part.left) || side >= (isLevel ? part.bottom : part.right))
            return;
        const int low = isLevel ? part.left : part.top, high = isLevel ? part.right : part.bottom;
        // Turns the part's bounds into steps. Going left from 10 through a part from 4 up to 8,
        // begin is 3 (pixel 7) and end is 7, so the last step is 6 (pixel 4).
        const int begin = std::max(first, step > 0 ? low - start : start - high + 1);
        const int end = std::min(last, step > 0 ? high - start : start - low + 1);
        if (begin >= end)
            return;
        const int along = start + step * begin;
        // Taken after the empty case has returned, so the address lies inside the part.
        uint32_t* const pixels = &m_canvas.Target().At(isLevel ? along : side, isLevel ? side : along);
        // Starting from `begin` lets EachDash find the right place in the pattern for this part,
        // so dashes meet where parts adjoin.
        EachDash(begin, end, [&](int at, int stop, bool isGap) {
            for (; !isGap && at < stop; ++at)
                pixels[(at - begin) * stride] = m_paint.Pixel();
        });
    });
}

// Along the line's longer side, as far as that meets the canvas.
std::pair<int, int> ThinLine::VisibleSteps(POINT from, POINT to) const
{
    // Just the longer side is limited here; DrawStretch tests the other side pixel by pixel.
    const RECT& box = m_canvas.Box();
    const bool isWide = std::abs(to.x - from.x) >= std::abs(to.y - from.y);
    const int start = isWide ? from.x : from.y, end = isWide ? to.x : to.y;
    const int low = isWide ? box.left : box.top, high = isWide ? box.right : box.bottom;
    const int first = std::max(0, end > start ? low - start : start - high + 1);
    const int last = std::min(std::abs(end - start), end > start ? high - start : start - low + 1);
    // A line that misses the box gives an empty range, never a reversed one.
    return {first, std::max(first, last)};
}

void ThinLine::DrawSolid(POINT from, POINT to, const Paint& paint) const
{
    // Rectangles leave out their right and bottom edges, so a backward line is shifted by one:
    // from 10 to 4 it covers 5 up to 11, which paints 10 down to 5 and omits the end. Equal points
    // give an empty rectangle.
    if (from.y == to.y)
        paint.Rect(m_canvas, from.x < to.x ? RECT {from.x, from.y, to.x, from.y + 1}
                                           : RECT {to.x + 1, from.y, from.x + 1, from.y + 1});
    else if (from.x == to.x)
        paint.Rect(m_canvas, from.y < to.y ? RECT {from.x, from.y, from.x + 1, to.y}
                                           : RECT {from.x, to.y + 1, from.x + 1, from.y + 1});
    else
        DrawStretch(from, to, 0, std::max(std::abs(to.x - from.x), std::abs(to.y - from.y)), paint);
}

// Steps `first` to `last` of the line along its longer side. On the other side the nearest pixel counts, and of
// two equally near ones the upper or left one: so a line is the same in both directions.
void ThinLine::DrawStretch(POINT from, POINT to, int first, int last, const Paint& paint) const
{
    const int dx = to.x - from.x, dy = to.y - from.y;
    if (m_canvas.IsPrinted() && paint.IsPlain()) {
        const int steps = std::max(std::abs(dx), std::abs(dy));
        const auto at = [&](int step) {
            return POINT {from.x + int(int64_t(dx) * step / steps), from.y + int(int64_t(dy) * step / steps)};
        };
        m_canvas.Printed()->Line(at(first), at(last), paint.Pixel());
    }
    const bool isWide = std::abs(dx) >= std::abs(dy);
    // Length is above zero here: callers pass no steps for a line whose ends coincide.
    const int64_t length = isWide ? std::abs(dx) : std::abs(dy), rise = isWide ? dy : dx;
    const int step = (isWide ? dx : dy) < 0 ? -1 : 1;
    const int start = isWide ? from.x : from.y, across = isWide ? from.y : from.x;
    m_canvas.EachPart([&](const RECT& part) {
        const int low = isWide ? part.left : part.top, high = isWide ? part.right : part.bottom;
        const int sideLow = isWide ? part.top : part.left, sideHigh = isWide ? part.bottom : part.right;
        const int begin = std::max(first, step > 0 ? low - start : start - high + 1);
        const int end = std::min(last, step > 0 ? high - start : start - low + 1);
        if (begin >= end)
            return;
        // side = nearest(rise * i / length), kept as quotient and rest
        const int64_t by = 2 * length, doubled = 2 * rise * begin + length - 1;
        // Adding length - 1 rounds halves down. For 4 across and 2 down, step 1 is 0.5 and gives 7
        // / 8 = 0, and step 3 is 1.5 and gives 15 / 8 = 1. Starting from `begin` makes each part
        // choose the same pixels as its neighbours.
        int64_t side = doubled / by, rest = doubled % by;
        // Division cuts towards zero, but a rising or leftward line needs the next lower whole
        // number. Going back from (4, 2) to (0, 0), step 1 gives side 0 and rest -1, which become
        // -1 and 7: pixel (3, 1), as in the other direction.
        if (rest < 0) {
            rest += by;
            --side;
        }
        const bool isPlain = paint.IsPlain();
        for (int i = begin; i < end; ++i) {
            const int along = start + step * i, beside = across + int(side);
            if (beside >= sideLow && beside < sideHigh) {
                const int x = isWide ? along : beside, y = isWide ? beside : along;
                if (isPlain)
                    m_canvas.Target().At(x, y) = paint.Pixel();
                else
                    paint.Span(m_canvas.Target().Row(y), x, y, 1);
            }
            // The rise is at most the length, so one step changes the side by one pixel at most
            // and a single correction is enough.
            rest += 2 * rise;
            if (rest >= by) {
                rest -= by;
                ++side;
            } else if (rest < 0) {
                rest += by;
                --side;
            }
        }
    });
}
}
