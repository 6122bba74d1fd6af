// A context's clip region: what of its visible part drawing may touch.
#include "gdi/Context.h"

using namespace gdi;

namespace {

// A logical rectangle in device points.
RECT deviceRect(const Context& dc, RECT r)
{
    // ToTarget has added the origin, which is taken off again because the clip is stored relative
    // to it. Visible adds the current origin, so the clip follows a context that is moved.
    const POINT origin = dc.Origin();
    r = dc.ToTarget(r);
    return {r.left - origin.x, r.top - origin.y, r.right - origin.x, r.bottom - origin.y};
}

// The clip region; without one, the whole device.
Region currentClip(const Context& dc)
{
    const SIZE size = dc.Size();
    return dc.now.isClipped ? dc.now.clip : Region({0, 0, size.cx, size.cy});
}

// The answer describes what is left visible, not the region that was set.
int clipTo(Context& dc, const Region& region)
{
    dc.SetClip(&region);
    return dc.Visible().Kind();
}

}

int ExtSelectClipRgn(HDC handle, HRGN region, int how)
{
    Context* dc = Context::Find(handle);
    const RegionObject* chosen = Find<RegionObject>(region);
    // A null region is allowed only with RGN_COPY, where it removes the clip.
    if (!dc || (region && !chosen) || (!region && how != RGN_COPY))
        return ERROR_REGION;
    if (!region) {
        dc->SetClip(nullptr);
        return dc->Visible().Kind();
    }
    // The region is in device points already, so it is only mirrored where needed and not mapped
    // like a rectangle.
    const Region given = dc->Turned(chosen->region);
    // The other modes combine with the clip in force. All work is done on a copy, so an unknown
    // mode returns with the context unchanged.
    Region clip = how == RGN_COPY ? given : currentClip(*dc);
    switch (how) {
    case RGN_COPY: break;
    case RGN_AND: clip &= given; break;
    case RGN_OR: clip |= given; break;
    case RGN_XOR: clip ^= given; break;
    case RGN_DIFF: clip -= given; break;
    default: return ERROR_REGION;
    }
    return clipTo(*dc, clip);
}

int SelectClipRgn(HDC dc, HRGN region) { return ExtSelectClipRgn(dc, region, RGN_COPY); }

int GetClipBox(HDC handle, RECT* box)
{
    const Context* dc = Context::Find(handle);
    if (!dc || !box)
        return ERROR_REGION;
    const POINT origin = dc->Origin();
    // Goes the way of ToTarget backwards: the origin off, the mirroring undone, then to logical
    // points. Turned is its own inverse: at a width of 100, 10 to 30 becomes 70 to 90 and back
    // again.
    RECT bounds = dc->Visible().Bounds();
    OffsetRect(&bounds, -origin.x, -origin.y);
    const RECT turned = dc->Turned(bounds);
    const POINT a = dc->now.mapping.ToLogical({turned.left, turned.top});
    const POINT b = dc->now.mapping.ToLogical({turned.right, turned.bottom});
    *box = IsEmpty(bounds) ? RECT {} : RECT {a.x, a.y, b.x, b.y};
    return dc->Visible().Kind();
}

int IntersectClipRect(HDC handle, int left, int top, int right, int bottom)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return ERROR_REGION;
    const RECT rect = deviceRect(*dc, {left, top, right, bottom});
    // The stored clip is copied before it is cut, so that it changes only through SetClip, which
    // also marks the visible region as out of date.
    return clipTo(*dc, dc->now.isClipped ? Region(dc->now.clip) &= rect : Region(rect));
}

int ExcludeClipRect(HDC handle, int left, int top, int right, int bottom)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return ERROR_REGION;
    // Taking away needs something to take from, so a context without a clip starts from its whole
    // device.
    return clipTo(*dc, currentClip(*dc) -= deviceRect(*dc, {left, top, right, bottom}));
}

UINT SetBoundsRect(HDC handle, const RECT*, UINT flags)
{
    Context* dc = Context::Find(handle);
    if (!dc)
        return 0;
    const UINT before = dc->notesBounds ? DCB_ENABLE : DCB_DISABLE;
    if (flags & DCB_RESET)
        dc->bounds = {};
    // If both flags are given, enabling wins. With neither, the setting stays, and the answer is
    // the state before the call.
    if (flags & (DCB_ENABLE | DCB_DISABLE))
        dc->notesBounds = flags & DCB_ENABLE;
    return before;
}

UINT GetBoundsRect(HDC handle, RECT* bounds, UINT flags)
{
    Context* dc = Context::Find(handle);
    if (!dc || !bounds)
        return 0;
    const RECT r = dc->Turned(dc->bounds);
    const POINT a = dc->now.mapping.ToLogical({r.left, r.top}), b = dc->now.mapping.ToLogical({r.right, r.bottom});
    *bounds = {a.x, a.y, b.x, b.y};
    // Decided before the reset below, so the caller learns about the bounds it was just given.
    const UINT state = IsEmpty(r) ? DCB_RESET : DCB_SET;
    if (flags & DCB_RESET)
        dc->bounds = {};
    return state;
}

BOOL RectVisible(HDC handle, const RECT* rect)
{
    const Context* dc = Context::Find(handle);
    return dc && rect && dc->Visible().Touches(dc->ToTarget(*rect));
}
