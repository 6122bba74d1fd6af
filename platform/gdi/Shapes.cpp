// Closed shapes: filled with the selected brush, framed with the selected pen.
#include "gdi/Curves.h"
#include "gdi/Lines.h"

using namespace gdi;

namespace {

// Closes the path after its last spot, so each call leaves one more closed contour in the outline;
// PolyPolygon calls it once per polygon to gather them all.
void add(Outline& outline, const std::vector<Spot>& path)
{
    for (const Spot& spot : path)
        outline.Add(spot);
    outline.Close();
}

void fillAndFrame(Context& dc, const std::vector<Spot>& path)
{
    static thread_local Outline outline;
    // The outline outlives the call and still holds the thread's previous shape, which would be
    // filled again without this.
    outline.Clear();
    add(outline, path);
    // The fill comes first, so that the frame lies over its edge.
    Fill(dc, outline, dc.now.fillMode, Paint(dc, *dc.now.brush));
    Stroke(dc, path, true);
}

// The pixels that a shape's frame passes. A pen that stays inside moves it inwards.
RECT framedBox(const Context& dc, int left, int top, int right, int bottom)
{
    RECT box = dc.ToTarget(RECT {left, top, right, bottom});
    const Pen& pen = *dc.now.pen;
    if (pen.style == UINT(PS_INSIDEFRAME)) {
        // Together both sides give up width - 1 pixels, the larger half at the left and top: a pen
        // 4 wide moves them by 2 and the others by 1, a pen 1 wide moves nothing.
        const int width = PenShape(dc, pen).width, before = width / 2, after = (width - 1) / 2;
        box = {box.left + before, box.top + before, box.right - after, box.bottom - after};
    }
    return box;
}

std::vector<Spot> cornersOf(const RECT& box)
{
    // The box excludes its right and bottom edge, but the frame runs through the last pixels
    // inside: {0, 0, 10, 5} gives corners from (0, 0) to (9, 4).
    const double left = box.left, top = box.top, right = box.right - 1, bottom = box.bottom - 1;
    return {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
}

// Arc, chord and pie differ in how their ends meet.
enum class Ends { Open, Joined, InMiddle };

BOOL drawArc(HDC handle, int left, int top, int right, int bottom, POINT from, POINT to, Ends ends)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    const RECT box = framedBox(*dc, left, top, right, bottom);
    if (IsEmpty(box))
        return TRUE;
    std::vector<Spot> path = ArcPath(box, dc->ToTarget(from), dc->ToTarget(to), IsPenThin(*dc));
    // The middle follows the arc's end, so closing the path adds both straight sides of the pie.
    if (ends == Ends::InMiddle)
        path.push_back(MiddleOf(box));
    if (ends == Ends::Open)
        Stroke(*dc, path, false);
    else
        fillAndFrame(*dc, path);
    return TRUE;
}

}

BOOL Rectangle(HDC handle, int left, int top, int right, int bottom)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    const RECT box = framedBox(*dc, left, top, right, bottom);
    const bool isFramed = dc->now.pen->style != UINT(PS_NULL);
    const bool isThin = IsPenThin(*dc);
    if (IsEmpty(box))
        return TRUE;
    if (const Canvas canvas(*dc, box); canvas) {
        // With a thin pen a box from 0 to 10 is filled from 1 to 8 and framed at 0 and 9. A wide
        // pen is stroked over the fill afterwards and needs no inset.
        const int inset = isFramed && isThin; // the frame's own pixels are the pen's alone
        Paint(*dc, *dc->now.brush).Rect(canvas, {box.left + inset, box.top + inset, box.right - 1, box.bottom - 1});
    }
    Stroke(*dc, cornersOf(box), true);
    return TRUE;
}

BOOL RoundRect(HDC handle, int left, int top, int right, int bottom, int width, int height)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    const RECT box = framedBox(*dc, left, top, right, bottom);
    const Mapping& mapping = dc->now.mapping;
    if (!IsEmpty(box))
        fillAndFrame(*dc, RoundedPath(box, {mapping.DeviceWidth(width), mapping.DeviceHeight(height)}, IsPenThin(*dc)));
    return TRUE;
}

BOOL Ellipse(HDC dc, int left, int top, int right, int bottom)
{
    // Corners as large as the box leave no straight sides. The subtraction is done in 64 bits
    // because the distance between two ints may not fit into one.
    return RoundRect(dc, left, top, right, bottom, Near(int64_t(right) - left), Near(int64_t(bottom) - top));
}

BOOL Arc(HDC dc, int left, int top, int right, int bottom, int x1, int y1, int x2, int y2)
{
    return drawArc(dc, left, top, right, bottom, {x1, y1}, {x2, y2}, Ends::Open);
}
BOOL Pie(HDC dc, int left, int top, int right, int bottom, int x1, int y1, int x2, int y2)
{
    return drawArc(dc, left, top, right, bottom, {x1, y1}, {x2, y2}, Ends::InMiddle);
}

BOOL Polygon(HDC dc, const POINT* points, int count) { return PolyPolygon(dc, points, &count, 1); }

BOOL PolyPolygon(HDC handle, const POINT* points, const int* counts, int polygons)
{
    Context* dc = Context::Find(handle);
    // One polygon with fewer than two points fails the whole call before anything is drawn.
    if (!dc || !points || !counts || polygons < 1
        || std::any_of(counts, counts + polygons, [](int n) { return n < 2; }))
        return FALSE;
    std::vector<std::vector<Spot>> paths(polygons);
    static thread_local Outline outline;
    outline.Clear();
    for (int i = 0; i < polygons; ++i) {
        for (int k = 0; k < counts[i]; ++k) {
            // The pointer runs on across polygons: counts of 3 and 4 take points 0 to 2 and then 3
            // to 6.
            const POINT p = dc->ToTarget(*points++);
            paths[i].push_back({double(p.x), double(p.y)});
        }
        add(outline, paths[i]);
    }
    // All polygons are filled as one outline, so the fill mode decides where they overlap; filled
    // singly, they could leave no holes.
    Fill(*dc, outline, dc->now.fillMode, Paint(*dc, *dc->now.brush));
    for (const auto& path : paths)
        Stroke(*dc, path, true);
    return TRUE;
}
