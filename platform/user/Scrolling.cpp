// Moving what is painted instead of painting it again.
#include "user/Contexts.h"
#include "user/Painting.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

// Null for within moves every child. Each handle is looked up anew, since moving one window can
// run code that destroys another. SWP_NOREDRAW is there because scroll() has already moved the
// visible pixels.
void moveChildren(Window& w, int dx, int dy, const RECT* within)
{
    for (HWND child : Children(w)) {
        const Window* each = Find(child);
        RECT common;
        const RECT place = each ? Turned(w, each->place) : RECT {};
        if (each && (!within || IntersectRect(&common, &place, within)))
            SetWindowPos(child, nullptr, place.left + dx, place.top + dy, 0, 0,
                         SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOREDRAW);
    }
}

void report(const Region& client, HRGN region, RECT* box)
{
    if (Region* out = gdi::RegionOf(region))
        *out = client;
    if (box)
        *box = client.Bounds();
}

struct Scroll
{
    int dx, dy;
    RECT area, clip; // in window points
    bool withChildren;
};

// Returns what must be painted, in window points.
Region scroll(Window& w, const Scroll& s)
{
    const POINT corner = OnSurface(w);
    // Children that come along are moved with the pixels around them; others stay where they are.
    const UINT how = kClipSiblings | (s.withChildren ? 0 : ClipStyle(w) & kClipChildren);
    Region seen = VisibleArea(w, how);
    seen.Offset(-corner.x, -corner.y);
    // Target is what can be copied: seen before the move, inside the area, and still seen and
    // inside the clip after it. With 0 to 100 visible and dx 10, target becomes 10 to 100 and
    // stale below becomes 0 to 10.
    Region target = seen, landing(s.area);
    landing.Offset(s.dx, s.dy);
    (target &= s.area).Offset(s.dx, s.dy) &= seen;
    target &= s.clip;
    // Target names where pixels arrive, so the shift is taken off again to name where they start,
    // and corner turns window points into surface points.
    if (gdi::Surface* surface = TopLevel(w).surface.get(); surface && !target.IsEmpty())
        surface->Move(Region(target).Offset(corner.x - s.dx, corner.y - s.dy), s.dx, s.dy);

    Region stale(s.area); // where pixels left or should have come, and none did
    stale |= landing;
    stale &= seen;
    (stale &= s.clip) -= target;

    // What still waits to be painted has wrong pixels, and those have just moved, so the request
    // moves with them.
    Region waiting = w.update;
    waiting &= s.area;
    if (!waiting.IsEmpty()) {
        w.update -= waiting;
        w.update |= waiting.Offset(s.dx, s.dy) &= s.clip;
    }
    return stale;
}

}
}

using namespace user;

int ScrollWindowEx(HWND window, int dx, int dy, const RECT* area, const RECT* clip, HRGN region, RECT* box, UINT flags)
{
    Window* w = FindOrFail(window);
    if (!w)
        return ERROR_REGION;
    Pin pin(*w);
    Region stale;
    const RECT client = w->client;
    if ((dx || dy) && IsShown(*w)) {
        // Window points are not mirrored, so dx changes sign for a mirrored window. moveChildren()
        // below gets the caller's own dx, as it works in the caller's points.
        Scroll s {IsMirrored(*w) ? -dx : dx, dy, client, client, (flags & SW_SCROLLCHILDREN) != 0};
        // Brings a caller's client rectangle into window points and cuts the part down to it. No
        // rectangle leaves the whole client area; one that misses it leaves nothing.
        const auto narrow = [&](RECT& part, const RECT* given) {
            RECT r = given ? Turned(*w, *given) : RECT {};
            OffsetRect(&r, client.left, client.top);
            if (given && !IntersectRect(&part, &part, &r))
                part = {};
        };
        narrow(s.area, area);
        narrow(s.clip, clip);
        stale = scroll(*w, s);
    }
    // After the pixels, because scroll() works out the visible area from where the children still
    // are.
    if (flags & SW_SCROLLCHILDREN && (dx || dy))
        moveChildren(*w, dx, dy, area);
    if (w->IsGone())
        return ERROR_REGION;
    if (flags & SW_INVALIDATE)
        Invalidate(*w, stale, RDW_ALLCHILDREN | (flags & SW_ERASE ? RDW_ERASE : 0));
    // Offset changes stale itself, from window to client points, so this has to follow
    // Invalidate().
    report(Turned(*w, stale.Offset(-client.left, -client.top)), region, box);
    return stale.Kind();
}

BOOL ScrollWindow(HWND window, int dx, int dy, const RECT* area, const RECT* clip)
{
    const UINT children = area ? 0 : SW_SCROLLCHILDREN;
    return ScrollWindowEx(window, dx, dy, area, clip, nullptr, nullptr, SW_INVALIDATE | SW_ERASE | children)
           != ERROR_REGION;
}

BOOL ScrollDC(HDC dc, int dx, int dy, const RECT* scroll, const RECT* clip, HRGN region, RECT* box)
{
    RECT visible;
    if (GetClipBox(dc, &visible) == ERROR_REGION)
        return FALSE;
    RECT area = visible, target;
    if (scroll && !IntersectRect(&area, &area, scroll))
        return TRUE;
    if (clip && !IntersectRect(&area, &area, clip))
        return TRUE;
    target = area;
    OffsetRect(&target, dx, dy);
    const bool stays = IntersectRect(&target, &target, clip ? clip : &visible);
    if (stays
        && !BitBlt(dc, target.left, target.top, target.right - target.left, target.bottom - target.top, dc,
                   target.left - dx, target.top - dy, SRCCOPY))
        return FALSE;
    // With area 0 to 100, dx 10 and no clip, 10 to 100 is copied and 0 to 10 is uncovered. If
    // nothing stays, the whole area is.
    Region uncovered(area);
    if (stays)
        uncovered -= target;
    report(uncovered, region, box);
    return TRUE;
}
