// Lines from point to point.
#include "gdi/Lines.h"

#include "gdi/Page.h"

#include <cmath>

namespace gdi {
namespace {

// Halves go away from zero: 2.5 becomes 3 and -2.5 becomes -3.
POINT nearest(Spot s) { return {Near(std::llround(s.x)), Near(std::llround(s.y))}; }

// Through the points that at(0) to at(count - 1) answer.
template <class PointAt> void strokeThin(Context& dc, const PenShape& shape, size_t count, bool isClosed, PointAt at)
{
    // Starts inside out, so that the first point sets all four sides. Right and bottom lie one
    // past the last pixel. At least one point is needed, as at(0) is read below; the callers see
    // to that.
    RECT box {kFar, kFar, -kFar, -kFar};
    for (size_t i = 0; i < count; ++i) {
        const POINT p = at(i);
        box = {std::min(box.left, p.x), std::min(box.top, p.y), std::max(box.right, p.x + 1),
               std::max(box.bottom, p.y + 1)};
    }
    const Canvas canvas(dc, box);
    if (!canvas)
        return;
    ThinLine line(canvas, dc, *dc.now.pen, shape);
    POINT from = at(0);
    // A closed path takes one step more, back to the first point: with 4 points, i = 4 asks for
    // at(0). One ThinLine serves the whole path, so dashes run on round the corners.
    for (size_t i = 1; i < count + isClosed; ++i) {
        const POINT to = at(i < count ? i : 0);
        line.Draw(from, to);
        from = to;
    }
}

std::vector<Spot> targetPath(const Context& dc, const POINT* points, size_t count)
{
    std::vector<Spot> path;
    path.reserve(count + 1);
    for (size_t i = 0; i < count; ++i) {
        const POINT p = dc.ToTarget(points[i]);
        path.push_back({double(p.x), double(p.y)});
    }
    return path;
}

// The points of Bezier curves; each takes three further ones.
std::vector<Spot> flatten(const std::vector<Spot>& control)
{
    std::vector<Spot> path {control[0]};
    // Neighbouring curves share a point, so 7 points make two curves, starting at 0 and 3.
    for (size_t i = 0; i + 3 < control.size(); i += 3) {
        const Spot* p = &control[i];
        double reach = 0;
        for (int k = 0; k < 3; ++k)
            reach += std::hypot(p[k + 1].x - p[k].x, p[k + 1].y - p[k].y);
        // The way along the control points is never shorter than the curve, so a step covers about
        // three pixels at most on average. A way of 90 gives 30 steps; one of 6 would give 2 and
        // is raised to 4.
        const int steps = std::clamp(int(reach / 3), 4, 1000);
        for (int k = 1; k <= steps; ++k) {
            const double t = double(k) / steps, u = 1 - t;
            const double a = u * u * u, b = 3 * u * u * t, c = 3 * u * t * t, d = t * t * t;
            path.push_back(
                {a * p[0].x + b * p[1].x + c * p[2].x + d * p[3].x, a * p[0].y + b * p[1].y + c * p[2].y + d * p[3].y});
        }
    }
    return path;
}

}

// tell(page) says to a printed page what is filled here.
template <class Tell> static void fill(Context& dc, Outline& outline, int fillMode, const Paint& paint, Tell tell)
{
    // The order matters: nothing is told to a page when there is no paint or no canvas. Telling
    // the page does not replace the painting, which follows in either case.
    if (paint.IsNone())
        return;
    const Canvas canvas(dc, outline.Bounds());
    if (!canvas)
        return;
    if (canvas.IsPrinted() && paint.IsPlain())
        tell(*canvas.Printed());
    outline.EachSpan(fillMode, canvas.Box().top, canvas.Box().bottom, [&](int y, int left, int right) {
        canvas.EachPart({left, y, right, y + 1},
                        [&](const RECT& part) { paint.Span(canvas.Target().Row(y), part.left, y, Width(part)); });
    });
}

bool IsPenThin(const Context& dc) { return PenShape(dc, *dc.now.pen).IsThin(); }

void Stroke(Context& dc, const std::vector<Spot>& path, bool isClosed)
{
    if (path.empty())
        return;
    const Pen& pen = *dc.now.pen;
    if (pen.style == UINT(PS_NULL))
        return;
    const PenShape shape(dc, pen);
    if (!shape.IsThin()) {
        // One outline per thread is used again and again, so it must be emptied before a new path
        // goes in.
        static thread_local Outline outline;
        outline.Clear();
        AddStroke(outline, path, isClosed, pen, shape);
        const Paint paint(dc, pen);
        // WINDING keeps places filled where the stroke crosses itself; counting by turns could
        // leave holes there.
        fill(dc, outline, WINDING, paint,
             [&](Page& page) { page.Stroke(path, isClosed, pen.geometry, shape, paint.Pixel()); });
        return;
    }
    strokeThin(dc, shape, path.size(), isClosed, [&](size_t i) { return nearest(path[i]); });
}

void Fill(Context& dc, Outline& outline, int fillMode, const Paint& paint)
{
    fill(dc, outline, fillMode, paint, [&](Page& page) { outline.Print(page, fillMode, paint.Pixel()); });
}
}

using namespace gdi;

BOOL MoveToEx(HDC handle, int x, int y, POINT* old)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    if (old)
        *old = dc->now.position;
    dc->now.position = {x, y};
    // A new start begins the dashes afresh, while LineTo calls that follow one another carry them
    // on.
    dc->dashPhase = 0;
    return TRUE;
}

BOOL GetCurrentPositionEx(HDC handle, POINT* position)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !position)
        return FALSE;
    *position = dc->now.position;
    return TRUE;
}

BOOL LineTo(HDC handle, int x, int y)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    // The old position has to be read before the next line replaces it. The position moves even
    // when the pen draws nothing.
    const POINT from = dc->ToTarget(dc->now.position), to = dc->ToTarget(POINT {x, y});
    dc->now.position = {x, y};
    const Pen& pen = *dc->now.pen;
    if (pen.style == UINT(PS_NULL))
        return TRUE;
    const PenShape shape(*dc, pen);
    if (!shape.IsThin()) {
        Stroke(*dc, {{double(from.x), double(from.y)}, {double(to.x), double(to.y)}}, false);
        return TRUE;
    }
    const Canvas canvas(
        *dc, {std::min(from.x, to.x), std::min(from.y, to.y), std::max(from.x, to.x) + 1, std::max(from.y, to.y) + 1});
    if (!canvas)
        return TRUE;
    ThinLine line(canvas, *dc, pen, shape);
    // The phase is borrowed from the context and handed back after drawing, so a dash cut off at
    // the end of this line continues in the next.
    line.phase = dc->dashPhase;
    line.Draw(from, to);
    dc->dashPhase = line.phase;
    return TRUE;
}

BOOL Polyline(HDC handle, const POINT* points, int count)
{
    Context* dc = Context::Find(handle);
    if (!dc || !points || count < 2)
        return FALSE;
    const PenShape shape(*dc, *dc->now.pen);
    // Stroke also takes the null pen, because it checks for that and strokeThin does not. Thin
    // lines skip the detour through a vector of spots. The current position is neither used nor
    // moved.
    if (!shape.IsThin() || dc->now.pen->style == UINT(PS_NULL))
        Stroke(*dc, targetPath(*dc, points, count), false);
    else
        strokeThin(*dc, shape, count, false, [&](size_t i) { return dc->ToTarget(points[i]); });
    return TRUE;
}

BOOL PolyBezier(HDC handle, const POINT* points, DWORD count)
{
    Context* dc = Context::Find(handle);
    // The first curve takes four points and each further one three: 4, 7, 10 and so on.
    if (!dc || !points || count < 4 || count % 3 != 1)
        return FALSE;
    // Converted to pixels before flattening, so that the number of steps follows the size on the
    // target.
    Stroke(*dc, flatten(targetPath(*dc, points, count)), false);
    return TRUE;
}
