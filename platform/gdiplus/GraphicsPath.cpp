/*
 * Collects lines, arcs, pies and polygons as figures made of points, and tells whether a place
 * lies inside them. The additions go through Append, which checks the points and the limit before
 * it changes the path, so a figure made here holds at least one point; other methods rely on that.
 * Curves are cut into straight pieces on the way in. Lines and arcs go on growing the last open
 * figure, while pies and polygons arrive closed.
 */
#include "gdiplus/Startup.h"

#include <cmath>

namespace Gdiplus {
namespace {

constexpr size_t kMostPoints = 30000; // of one path

// Where the ray at an angle leaves an ellipse around (0, 0), as the angle on the circle that was squeezed into it.
// Both lie in the same quarter.
double onCircle(double degrees, double a, double b)
{
    const double angle = degrees * M_PI / 180;
    // The point at angle t of the circle lands on (a cos t, b sin t), so tan t = a sin / (b cos).
    // With a = 200 and b = 100, 45 degrees become about 63.4, and the point is (89.4, 89.4), which
    // does lie on the ray.
    const double squeezed = std::atan2(a * std::sin(angle), b * std::cos(angle));
    // atan2 knows only one turn, so whole turns are put back: 450 degrees on a circle come out as
    // 90 and get one turn added. Otherwise a sweep of 360 would shrink to nothing.
    return squeezed + 2 * M_PI * std::round((angle - squeezed) / (2 * M_PI));
}

std::vector<PointF> arcPoints(const RectF& r, REAL start, REAL sweep)
{
    constexpr double kDeviation = 0.1; // pixels between the curve and its pieces
    const double a = r.Width / 2, b = r.Height / 2;
    sweep = std::clamp(sweep, -360.0f, 360.0f);
    const double from = onCircle(start, a, b), to = onCircle(start + sweep, a, b);
    // A straight piece over an angle p strays r * (1 - cos(p / 2)) from a circle of radius r,
    // solved here for p. A radius of 100 gives about 0.0894, hence 70 pieces for a full turn. The
    // 1.0 keeps tiny radii within the range of acos.
    const double piece = 2 * std::acos(1 - kDeviation / std::max({a, b, 1.0}));
    const int pieces = std::clamp(int(std::abs(to - from) / piece), 1, 1000);
    std::vector<PointF> points;
    points.reserve(pieces + 1);
    // One point more than there are pieces, so both ends of the arc are included.
    for (int i = 0; i <= pieces; ++i) {
        const double angle = from + (to - from) * i / pieces;
        points.emplace_back(REAL(r.X + a + a * std::cos(angle)), REAL(r.Y + b + b * std::sin(angle)));
    }
    return points;
}

bool isArc(const RectF& r, REAL start, REAL sweep)
{
    return r.Width > 0 && r.Height > 0 && std::isfinite(start) && std::isfinite(sweep);
}

bool isSame(const PointF& a, const PointF& b) { return a.X == b.X && a.Y == b.Y; }

}

Status GraphicsPath::Append(const std::vector<PointF>& points, bool asFigure)
{
    if (!IsStarted())
        return GdiplusNotInitialized;
    size_t count = points.size();
    for (const Figure& figure : m_figures)
        count += figure.points.size();
    if (!std::all_of(points.begin(), points.end(),
                     [](const PointF& p) { return std::isfinite(p.X) && std::isfinite(p.Y); }))
        return InvalidParameter;
    // The limit holds for the whole path, counted before a doubled point is dropped below.
    if (count > kMostPoints)
        return OutOfMemory;
    // A figure that is still open is continued; asFigure starts a new one and closes it at once.
    if (asFigure || m_figures.empty() || m_figures.back().isClosed)
        m_figures.push_back({{}, asFigure});
    std::vector<PointF>& path = m_figures.back().points;
    // A point shared by two additions is kept once: (0, 0)-(5, 0) followed by (5, 0)-(5, 5) gives
    // three points. front() needs a list that is not empty.
    const bool goesOn = !path.empty() && isSame(path.back(), points.front());
    path.insert(path.end(), points.begin() + goesOn, points.end());
    return Ok;
}

Status GraphicsPath::AddLine(REAL x1, REAL y1, REAL x2, REAL y2) { return Append({{x1, y1}, {x2, y2}}, false); }

Status GraphicsPath::AddArc(const RectF& ellipse, REAL start, REAL sweep)
{
    return isArc(ellipse, start, sweep) ? Append(arcPoints(ellipse, start, sweep), false) : InvalidParameter;
}

Status GraphicsPath::CloseFigure()
{
    // The next addition then starts a new figure. Closing an empty path does nothing and is no
    // error.
    if (!m_figures.empty())
        m_figures.back().isClosed = true;
    return Ok;
}

Status GraphicsPath::AddPie(const RectF& ellipse, REAL start, REAL sweep)
{
    if (!isArc(ellipse, start, sweep))
        return InvalidParameter;
    std::vector<PointF> points = arcPoints(ellipse, start, sweep);
    // The centre comes first, so the edge that closes the figure runs from the end of the arc back
    // to it.
    points.emplace(points.begin(), ellipse.X + ellipse.Width / 2, ellipse.Y + ellipse.Height / 2);
    return Append(points, true);
}

Status GraphicsPath::AddPolygon(const PointF* points, INT count)
{
    return points && count >= 3 ? Append({points, points + count}, true) : InvalidParameter;
}

Status GraphicsPath::GetLastPoint(PointF* point) const
{
    if (!point || m_figures.empty())
        return InvalidParameter;
    *point = m_figures.back().points.back();
    return Ok;
}

// Inside are the points from which a ray to the right leaves the outlines an odd number of times.
BOOL GraphicsPath::IsVisible(REAL x, REAL y) const
{
    bool isInside = false;
    for (const Figure& figure : m_figures) {
        // Starting from the last point counts the closing edge too, even for a figure left open.
        PointF a = figure.points.back();
        for (const PointF& b : figure.points) {
            // The first test counts an end on the ray's height on one side only, so a corner
            // passed by the ray is not counted twice. It also rules out a.Y == b.Y, and with it a
            // division by zero. From (1, 1) in a square from 0 to 4 only the edge at x = 4 counts:
            // inside.
            if ((a.Y > y) != (b.Y > y) && x < a.X + (b.X - a.X) * (y - a.Y) / (b.Y - a.Y))
                isInside = !isInside;
            a = b;
        }
    }
    return isInside;
}
}
