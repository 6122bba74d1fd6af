// Filling from a point outwards.
#include "gdi/Paint.h"

using namespace gdi;

// The colour is either the border's, where filling stops, or the surface's, which alone is filled.
BOOL ExtFloodFill(HDC handle, int x, int y, COLORREF colour, UINT mode)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return FALSE;
    const Region& visible = dc->Visible();
    const POINT start = dc->ToTarget(POINT {x, y});
    const Canvas canvas(*dc, visible.Bounds());
    // A start outside the visible region fails before its position is used as an index into the
    // map below.
    if (!canvas || !visible.Contains(start))
        return FALSE;

    const RECT box = canvas.Box();
    const int width = Width(box);
    std::vector<bool> open(size_t(width) * Height(box)); // may be filled, and is not yet
    const auto at = [&](int px, int py) { return size_t(py - box.top) * width + px - box.left; };
    const uint32_t wanted = ToPixel(colour);
    // Pixels outside the canvas's parts stay closed, which keeps the filling from spreading into
    // them.
    canvas.EachPart([&](const RECT& part) {
        // Comparing the two truths serves both modes: for a surface, matching pixels are open; for
        // a border, the differing ones are.
        for (int py = part.top; py < part.bottom; ++py)
            for (int px = part.left; px < part.right; ++px)
                open[at(px, py)] = ((canvas.Target().At(px, py) & 0xFFFFFF) == wanted) == (mode == FLOODFILLSURFACE);
    });
    if (!open[at(start.x, start.y)])
        return FALSE;

    const Paint paint(*dc, *dc->now.brush);
    std::vector<POINT> waiting {start};
    while (!waiting.empty()) {
        const POINT p = waiting.back();
        waiting.pop_back();
        // A point can be pushed from several runs, so it may have been filled since.
        if (!open[at(p.x, p.y)])
            continue;
        // Widens the point to a whole run, with the right end exclusive: open pixels 3 to 7 give 3
        // and 8, a span of 5.
        int left = p.x, right = p.x + 1;
        while (left > box.left && open[at(left - 1, p.y)])
            --left;
        while (right < box.right && open[at(right, p.y)])
            ++right;
        for (int px = left; px < right; ++px) {
            // Closed as soon as it is taken, so each pixel is filled once and the loop ends,
            // whatever colour the brush paints.
            open[at(px, p.y)] = false;
            for (int py : {p.y - 1, p.y + 1})
                if (py >= box.top && py < box.bottom && open[at(px, py)])
                    waiting.push_back({px, py});
        }
        if (!paint.IsNone())
            paint.Span(canvas.Target().Row(p.y), left, p.y, right - left);
    }
    return TRUE;
}
