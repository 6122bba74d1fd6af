// Rectangles filled, framed and inverted.
#include "gdi/Paint.h"

#include "win/user.h"

using namespace gdi;

namespace {

// Callers may name a system colour by its number + 1.
const Brush* brushOf(HBRUSH handle)
{
    // Numbers from 1 to COLOR_MENUBAR + 1 are colours, so COLOR_WINDOW + 1 gives the brush of
    // COLOR_WINDOW. Null must skip this step, or it would ask for colour -1.
    const auto number = reinterpret_cast<uintptr_t>(handle);
    return Find<Brush>(number && number <= COLOR_MENUBAR + 1 ? GetSysColorBrush(int(number) - 1) : handle);
}

}

int FillRect(HDC handle, const RECT* rect, HBRUSH brush)
{
    Context* dc = Context::Find(handle);
    const Brush* chosen = brushOf(brush);
    if (!dc || !rect || !chosen)
        return 0;
    const RECT area = dc->ToTarget(*rect);
    // Made before the canvas, whose last argument depends on what kind of paint this is.
    const Paint paint(*dc, *chosen, kCopyPattern);
    const Canvas canvas(*dc, area, paint.IsPlain() && !paint.IsNone());
    // An empty canvas is no failure: nothing is painted and the result is still 1.
    if (canvas)
        paint.Rect(canvas, area);
    return 1;
}

int FrameRect(HDC handle, const RECT* rect, HBRUSH brush)
{
    Context* dc = Context::Find(handle);
    const Brush* chosen = brushOf(brush);
    if (!dc || !rect || !chosen)
        return 0;
    const RECT r = dc->ToTarget(*rect);
    const Canvas canvas(*dc, r);
    if (!canvas)
        return 1;
    const Paint paint(*dc, *chosen, kCopyPattern);
    // The four strips lie inside the rectangle, one pixel thick, and share the corner pixels.
    paint.Rect(canvas, {r.left, r.top, r.right, r.top + 1});
    paint.Rect(canvas, {r.left, r.bottom - 1, r.right, r.bottom});
    paint.Rect(canvas, {r.left, r.top, r.left + 1, r.bottom});
    paint.Rect(canvas, {r.right - 1, r.top, r.right, r.bottom});
    return 1;
}

// A null rectangle gives FALSE before PatBlt is reached. DSTINVERT needs no brush, and a second
// call restores the pixels.
BOOL InvertRect(HDC dc, const RECT* r)
{
    return r && PatBlt(dc, r->left, r->top, r->right - r->left, r->bottom - r->top, DSTINVERT);
}

// Every other pixel of the frame is inverted, so that drawing it again takes it away.
BOOL DrawFocusRect(HDC handle, const RECT* rect)
{
    Context* dc = Context::Find(handle);
    if (!dc || !rect)
        return FALSE;
    const RECT r = dc->ToTarget(*rect);
    const Canvas canvas(*dc, r);
    if (!canvas)
        return TRUE;
    canvas.EachPart([&](const RECT& part) {
        const auto invert = [&](int x, int y) {
            // Counted from the frame's own corner rather than the part's, so the dots line up
            // across parts and a repeated call hits the same pixels. The mask leaves the top byte
            // alone.
            if ((x - r.left + y - r.top) % 2 == 0)
                canvas.Target().At(x, y) ^= 0xFFFFFF;
        };
        for (int y = part.top; y < part.bottom; ++y) {
            // The top and bottom rows include the corners. Going on to the side columns would
            // invert those a second time and undo them.
            if (y == r.top || y == r.bottom - 1) {
                for (int x = part.left; x < part.right; ++x)
                    invert(x, y);
                continue;
            }
            if (part.left == r.left)
                invert(r.left, y);
            // In a frame one pixel wide both sides are the same column, and a second inversion
            // would cancel the first.
            if (part.right == r.right && Width(r) > 1)
                invert(r.right - 1, y);
        }
    });
    return TRUE;
}
