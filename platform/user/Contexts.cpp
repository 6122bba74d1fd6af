// Device contexts onto windows, and what of a window can be seen.
#include "user/Contexts.h"

#include "gdi/WindowContext.h"
#include "user/Clicks.h"
#include "user/Layers.h"
#include "user/Tree.h"

namespace user {
namespace {

// Remembers what was asked for, so that the target can be worked out anew whenever the layout
// changes. The flag beside the limit tells an empty limit, which lets nothing through, from none
// at all.
struct OpenContext
{
    HDC dc;
    HWND window;
    UINT how;
    bool limited;
    Region limit; // in window points
};

// Few at a time: a context lives as long as a paint.
std::vector<OpenContext>& contexts()
{
    static auto* const all = new std::vector<OpenContext>;
    return *all;
}

// Where a window lets nothing below it show, in its parent's client points.
bool hides(const Window& w) { return w.IsVisible() && !(w.exStyle & WS_EX_TRANSPARENT); }

// Takes from the area what one window covers. Its place counts from the parent's client corner:
// with that at 10,30, a place of 5,5,25,15 covers 15,35,35,45 on the surface.
void subtract(Region& area, const Window& w, POINT client)
{
    RECT r = w.place;
    OffsetRect(&r, client.x, client.y);
    if (!area.Touches(r))
        return;
    if (!w.shape) {
        area -= r;
        return;
    }
    Region shape = *w.shape;
    // The shape is cut to the window's rectangle first, since parts of it outside hide nothing.
    area -= (shape.Offset(r.left, r.top) &= r);
}

bool isLocked(const Window& w)
{
    const Window* locked = Find(Shared().locked);
    return locked && IsWithin(&w, *locked);
}

// Redrawing that is switched off in one window also stops everything inside it, hence the walk up
// to the top.
bool isDrawable(const Window& window, UINT how)
{
    for (const Window* w = &window; w; w = w->parent)
        if (!w->redraw)
            return false;
    return IsShown(window) && (how & kDespiteLock || !isLocked(window));
}

// Starts with the whole rectangle in points of the top-level surface and only ever takes away:
// what lies beyond the surface or a shape, then beyond each ancestor's client area, then under
// siblings, and last under children.
Region calculate(const Window& window, UINT how)
{
    const Window& top = TopLevel(window);
    if (!isDrawable(window, how) || (!top.surface && &window != Shared().desktop))
        return {};
    POINT at = OnSurface(window);
    RECT area = how & kWholeWindow ? window.Area() : window.client;
    OffsetRect(&area, at.x, at.y);
    Region visible(area);
    if (top.surface) // it stays small when there is no memory for more
        visible &= RECT {0, 0, top.surface->Width(), top.surface->Height()};
    // Needs no shift, because the surface begins at the top-level window's corner.
    if (window.shape && IsTopLevel(window))
        visible &= *window.shape;
    for (const Window* w = &window; w != &top; w = w->parent) {
        const Window& parent = *w->parent;
        const POINT corner = OnSurface(parent);
        const POINT client {corner.x + parent.client.left, corner.y + parent.client.top};
        RECT inside = parent.client;
        OffsetRect(&inside, corner.x, corner.y);
        // In a parent whose client area is 100 wide, a child from 90 to 130 keeps only 90 to 100.
        visible &= inside;
        if (w->shape)
            visible &= Region(*w->shape).Offset(client.x + w->place.left, client.y + w->place.top);
        // The caller decides about siblings for the window itself; for its ancestors their own
        // style does. Those earlier in the list lie above.
        if (w == &window ? how & kClipSiblings : w->style & WS_CLIPSIBLINGS)
            for (const Window* above = w->previous; above && !visible.IsEmpty(); above = above->previous)
                if (hides(*above))
                    subtract(visible, *above, client);
    }
    // Direct children are enough, as theirs cannot show outside them.
    if (how & kClipChildren)
        for (const Window* child = window.first; child && !visible.IsEmpty(); child = child->next)
            if (hides(*child))
                subtract(visible, *child, {at.x + window.client.left, at.y + window.client.top});
    return visible;
}

// No window means the whole screen. A window that has gone gives a target with only its handle, so
// the context can stay open until it is released.
gdi::ContextTarget targetOf(const OpenContext& context)
{
    gdi::ContextTarget target;
    target.window = context.window;
    if (!context.window) { // the whole screen
        target.surface = TheScreen();
        target.size = kernel::Facts().screen;
        target.visible = Region(RECT {0, 0, target.size.cx, target.size.cy});
        return target;
    }
    Window* w = Find(context.window);
    if (!w)
        return target;
    const bool whole = context.how & kWholeWindow;
    const POINT corner = OnSurface(*w);
    // While drawing is off the context has no surface; a later LayoutChanged can give it one.
    target.surface = isDrawable(*w, context.how) ? TopLevel(*w).surface.get() : nullptr;
    target.origin = whole ? corner : POINT {corner.x + w->client.left, corner.y + w->client.top};
    target.size = whole ? SIZE {w->Width(), w->Height()}
                        : SIZE {w->client.right - w->client.left, w->client.bottom - w->client.top};
    target.isMirrored = !whole && IsMirrored(*w);
    target.visible = VisibleArea(*w, context.how);
    // The limit counts from the window's corner, even for a context onto the client area.
    if (context.limited)
        target.visible &= Region(context.limit).Offset(corner.x, corner.y);
    return target;
}

HDC open(OpenContext context)
{
    context.dc = gdi::OpenWindowContext(targetOf(context));
    // A context that could not be opened is not noted, and the caller gets null.
    if (context.dc)
        contexts().push_back(std::move(context));
    return context.dc;
}

}

HDC OpenContextOn(const Window& w, UINT how, const Region* limit)
{
    return open({nullptr, w.handle, how, limit != nullptr, limit ? *limit : Region()});
}

bool CloseContext(HDC dc)
{
    auto& all = contexts();
    for (auto each = all.rbegin(); each != all.rend(); ++each)
        if (each->dc == dc) {
            // A reverse iterator's base lies one element further on, so the next one's base is the
            // element found. Erasing spoils the iterators, which is why the loop ends here.
            all.erase(std::next(each).base());
            gdi::CloseWindowContext(dc);
            return true;
        }
    return false;
}

// Keeps one result per window, good for one layout number and one set of flags. The reference is
// overwritten by the next call that differs in either, so copy what must last. Any change to what
// can be seen has to go through LayoutChanged, or the old area is handed out again.
const Region& VisibleArea(Window& w, UINT how)
{
    Window::Seen& seen = w.seen;
    if (seen.layout != Shared().layout || seen.how != how)
        seen = {Shared().layout, how, calculate(w, how)};
    return seen.area;
}

UINT ClipStyle(const Window& w)
{
    return (w.style & WS_CLIPCHILDREN ? kClipChildren : 0) | (w.style & WS_CLIPSIBLINGS ? kClipSiblings : 0);
}

void LayoutChanged()
{
    State& state = Shared();
    // Comes before the loop below, which would otherwise get the remembered areas of the old
    // layout.
    ++state.layout;
    state.pointerStale = true;
    NoteHidden();
    for (const OpenContext& each : contexts())
        if (each.window)
            gdi::RetargetWindowContext(each.dc, targetOf(each));
}

void EndContexts(Window& w)
{
    // The contexts stay in the list and merely lose their target; whoever opened them still has to
    // release them.
    for (OpenContext& each : contexts())
        if (each.window == w.handle)
            gdi::RetargetWindowContext(each.dc, {w.handle});
}
}

using namespace user;

// Siblings are spared if either the flags or the window's style ask for it, but children only if
// the flags do, unlike in GetDC.
static UINT howFrom(const Window& w, DWORD flags)
{
    return (flags & DCX_WINDOW ? kWholeWindow : 0) | (flags & DCX_CLIPCHILDREN ? kClipChildren : 0)
           | (flags & DCX_CLIPSIBLINGS ? kClipSiblings : ClipStyle(w) & kClipSiblings)
           | (flags & DCX_LOCKWINDOWUPDATE ? kDespiteLock : 0);
}

HDC GetDC(HWND window)
{
    if (!window || window == GetDesktopWindow())
        return open({});
    const Window* w = FindOrFail(window);
    return w ? OpenContextOn(*w, ClipStyle(*w), nullptr) : nullptr;
}

HDC GetWindowDC(HWND window)
{
    if (!window || window == GetDesktopWindow())
        return open({});
    const Window* w = FindOrFail(window);
    // Clipping of children is left out even if the style has it; only that of siblings is kept.
    return w ? OpenContextOn(*w, kWholeWindow | (ClipStyle(*w) & kClipSiblings), nullptr) : nullptr;
}

// A region comes in screen points and belongs to the call.
HDC GetDCEx(HWND window, HRGN region, DWORD flags)
{
    if (!window || window == GetDesktopWindow())
        return open({});
    const Window* w = FindOrFail(window);
    if (!w)
        return nullptr;
    // Without one of these two flags the region is ignored and stays the caller's.
    const gdi::Region* given = flags & (DCX_INTERSECTRGN | DCX_EXCLUDERGN) ? gdi::RegionOf(region) : nullptr;
    if (!given)
        return OpenContextOn(*w, howFrom(*w, flags), nullptr);
    const POINT corner = OnScreen(*w);
    // Copied before the region is deleted. For a window at 100,50 on the screen, a region from
    // 120,60 becomes one from 20,10.
    Region limit = *given;
    limit.Offset(-corner.x, -corner.y);
    DeleteObject(region);
    // Excluding turns the limit round: the whole window less the region. It wins if both flags are
    // set.
    if (flags & DCX_EXCLUDERGN)
        limit = Region(w->Area()) -= limit;
    return OpenContextOn(*w, howFrom(*w, flags), &limit);
}

// The context alone decides; the window is not looked at, and a context not opened here gives 0.
int ReleaseDC(HWND, HDC dc) { return CloseContext(dc); }
