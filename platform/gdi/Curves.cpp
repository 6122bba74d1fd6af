/*
 * Turns ellipses, rounded rectangles and arcs into lists of spots, where whole numbers are pixels.
 * A quarter of the curve is worked out around (0, 0), and RoundedPath mirrors it into the four
 * corners of a box. ArcPath takes that loop for a full ellipse, turns it against the clock and
 * keeps the part between two rays. RoundedRegion takes the thin loop and fills each pixel row
 * between its outermost spots.
 */
#include "gdi/Curves.h"

#include "gdi/Pixels.h"

#include <cmath>

namespace gdi {
namespace {

constexpr int kLargestExact = 1 << 15; // a curve beyond that is mostly outside of any picture

// A quarter of an ellipse around (0, 0), from its top to its right end, both axes positive. With an even size the
// middle lies between pixels, so all values are halves.
std::vector<Spot> thinQuarter(SIZE size)
{
    // Radii run between pixel centres: a width of 5 gives a = 2 and columns 0, 1, 2, a width of 4
    // gives a = 1.5 and columns 0.5, 1.5.
    const double a = (size.cx - 1) / 2.0, b = (size.cy - 1) / 2.0;
    const double x0 = size.cx % 2 ? 0 : 0.5, y0 = size.cy % 2 ? 0 : 0.5;
    const auto onGrid = [](double v, double offset) { return std::floor(v - offset + 0.5) + offset; };
    std::vector<Spot> quarter;
    double y = b;
    if (a > 0) {
        for (double x = x0; x <= a; ++x) { // while the curve is flat, one spot a column
            const double exact = b * std::sqrt(std::max(0.0, 1 - x * x / (a * a)));
            // The curve falls by x * b * b / (y * a * a) a column; once that passes 1, one spot a
            // column would leave gaps, so the rows take over.
            if (b > 0 && x * b * b > exact * a * a)
                break;
            y = std::max(onGrid(exact, y0), y0);
            quarter.push_back({x, y});
        }
    } else {
        quarter.push_back({0, b});
    }
    // Starts a row below the last spot, so none is given twice. With a height of 1 both b and y
    // are 0, and the loop ends before it would divide by b * b.
    for (--y; y >= y0; --y) // then one a row
        quarter.push_back({std::max(onGrid(a * std::sqrt(std::max(0.0, 1 - y * y / (b * b))), x0), x0), y});
    return quarter;
}

std::vector<Spot> smoothQuarter(SIZE size)
{
    const double a = (size.cx - 1) / 2.0, b = (size.cy - 1) / 2.0;
    const int steps = std::clamp(int((a + b) / 4), 4, 200);
    std::vector<Spot> quarter;
    for (int i = 0; i <= steps; ++i) {
        const double angle = M_PI / 2 * i / steps;
        quarter.push_back({a * std::sin(angle), b * std::cos(angle)});
    }
    return quarter;
}

}

Spot MiddleOf(const RECT& box) { return {(box.left + box.right - 1) / 2.0, (box.top + box.bottom - 1) / 2.0}; }

std::vector<Spot> RoundedPath(const RECT& box, SIZE corner, bool isThin)
{
    // The box must hold at least one pixel, or the limits of the clamp would cross.
    corner = {std::clamp(corner.cx, 1, Width(box)), std::clamp(corner.cy, 1, Height(box))};
    isThin = isThin && std::max(corner.cx, corner.cy) < kLargestExact;
    const std::vector<Spot> quarter = isThin ? thinQuarter(corner) : smoothQuarter(corner);
    const double a = (corner.cx - 1) / 2.0, b = (corner.cy - 1) / 2.0;
    // Middles of the four corner ellipses. A corner as large as the box makes them one: for
    // columns 0 to 9, a is 4.5 and both left and right are 4.5.
    const double left = box.left + a, right = box.right - 1 - a, top = box.top + b, bottom = box.bottom - 1 - b;
    std::vector<Spot> path;
    path.reserve(quarter.size() * 4);
    for (const Spot& s : quarter)
        path.push_back({right + s.x, top - s.y});
    for (auto s = quarter.rbegin(); s != quarter.rend(); ++s)
        path.push_back({right + s->x, bottom + s->y});
    for (const Spot& s : quarter)
        path.push_back({left - s.x, bottom + s.y});
    for (auto s = quarter.rbegin(); s != quarter.rend(); ++s)
        path.push_back({left - s->x, top - s->y});
    return path;
}

std::vector<Spot> ArcPath(const RECT& box, POINT from, POINT to, bool isThin)
{
    std::vector<Spot> loop = RoundedPath(box, {Width(box), Height(box)}, isThin);
    std::reverse(loop.begin(), loop.end());
    if (loop.size() > 1 && loop.front().x == loop.back().x && loop.front().y == loop.back().y)
        loop.pop_back(); // the top of an odd width, where an arc may begin: it would end there, too
    const Spot middle = MiddleOf(box);
    // Rows count downwards, so y is turned over to let angles grow against the clock.
    const auto angleOf = [&](double x, double y) { return std::atan2(middle.y - y, x - middle.x); };
    const auto wrapped = [](double angle) { return angle < 0 ? angle + 2 * M_PI : angle; };
    const double start = angleOf(from.x, from.y);
    double sweep = wrapped(angleOf(to.x, to.y) - start);
    // Both rays in one direction mean the whole ellipse, not nothing.
    if (sweep < 1e-9)
        sweep = 2 * M_PI;
    const auto along = [&](const Spot& s) { return wrapped(angleOf(s.x, s.y) - start); };
    std::rotate(
        loop.begin(),
        std::min_element(loop.begin(), loop.end(), [&](const Spot& a, const Spot& b) { return along(a) < along(b); }),
        loop.end());
    if (sweep == 2 * M_PI)
        loop.push_back(loop.front()); // all around: a line leaves out its last spot
    else
        std::erase_if(loop, [&](const Spot& s) { return along(s) > sweep + 1e-9; });
    return loop;
}

Region RoundedRegion(const RECT& box, SIZE corner)
{
    if (IsEmpty(box))
        return {};
    const std::vector<Spot> path = RoundedPath(box, corner, true);
    std::vector<RECT> rows;
    int top = kFar, bottom = -kFar;
    for (const Spot& s : path) {
        top = std::min(top, int(s.y));
        bottom = std::max(bottom, int(s.y) + 1);
    }
    for (int y = top; y < bottom; ++y)
        rows.push_back({kFar, y, -kFar, y + 1});
    for (const Spot& s : path) {
        RECT& row = rows[int(s.y) - top];
        row.left = std::min(row.left, int(s.x));
        row.right = std::max(row.right, int(s.x) + 1);
    }
    // Row 0 has a spot, since top is the least of them, so each gap finds a filled row above it.
    for (size_t i = 1; i < rows.size(); ++i) // straight sides have spots at their ends alone
        if (IsEmpty(rows[i]))
            rows[i] = {rows[i - 1].left, rows[i].top, rows[i - 1].right, rows[i].bottom};
    return Region::Of(rows);
}
}
