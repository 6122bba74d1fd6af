// What waits to be painted, and the messages that paint it.
#include "user/Painting.h"

#include "user/Contexts.h"
#include "user/Layers.h"
#include "user/LentContext.h"
#include "user/PrintClient.h"
#include "user/Queue.h"
#include "user/Tree.h"

namespace user {
namespace {

// Flags gather until the window is painted: a later call without RDW_ERASE does not take back an
// erase asked for earlier.
void add(Window& w, const Region& area, UINT flags)
{
    w.update |= area;
    w.erase |= (flags & RDW_ERASE) != 0;
    w.frameStale |= (flags & RDW_FRAME) != 0;
    WaitToPaint(w);
}

void remove(Window& w, const Region& area, UINT flags)
{
    w.update -= area;
    if (flags & RDW_NOFRAME)
        w.frameStale = false;
    // With nothing left to paint there is nothing left to erase either; a remaining area keeps its
    // erase unless RDW_NOERASE is given.
    if (w.update.IsEmpty() || flags & RDW_NOERASE)
        w.erase = false;
}

// Calls `act` with each visible child that the area touches, and the area in that child's points.
template <class Act> void eachTouched(Window& w, const Region& area, Act act)
{
    for (Window* child = w.first; child; child = child->next) {
        // A child's place counts from its parent's client corner, the area from the parent's
        // window corner. With the client area at 4 and the child at 10, the child lies at 14, and
        // an area that begins at 20 begins at 6 for the child.
        RECT place = child->place;
        OffsetRect(&place, w.client.left, w.client.top);
        if (!child->IsVisible() || !area.Touches(place))
            continue;
        Region part = area;
        (part &= place).Offset(-place.left, -place.top);
        if (child->shape)
            part &= *child->shape;
        act(*child, part);
    }
}

void validate(Window& w, const Region& area, UINT flags)
{
    remove(w, area, flags);
    if (!(flags & RDW_NOCHILDREN) && (flags & RDW_ALLCHILDREN || !(w.style & WS_CLIPCHILDREN)))
        eachTouched(w, area, [=](Window& child, const Region& part) { validate(child, part, flags); });
}

// An area that lies in the frame alone is no reason for WM_PAINT; a window marked with
// `paintAnyway` gets the message even without an area.
bool hasClientUpdate(const Window& w) { return w.paintAnyway || (!w.update.IsEmpty() && w.update.Touches(w.client)); }

// Painted over by their parent, which did not leave them out.
void repaintCovered(Window& w, const Region& area)
{
    if (w.style & WS_CLIPCHILDREN)
        return;
    eachTouched(w, area, [](Window& child, const Region& part) {
        Invalidate(child, part, RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    });
}

bool sendErase(Window& w, HDC dc)
{
    // Cleared before the message goes out, so that an erase asked for by the handler itself is not
    // lost.
    w.erase = false;
    return SendMessage(w.handle, WM_ERASEBKGND, reinterpret_cast<WPARAM>(dc), 0);
}

void eraseNow(Window& w)
{
    if (!w.erase || !IsShown(w))
        return;
    const Region area = w.update;
    const LentContext dc(OpenContextOn(w, ClipStyle(w), &area));
    // A window that declined to erase keeps the wish, and BeginPaint asks it once more. The
    // handler may also have destroyed the window, hence the second test.
    if (!sendErase(w, dc) && !w.IsGone())
        w.erase = true;
}

// Wider than what findToPaint accepts, since it asks neither for visibility nor for the thread. A
// child that waits but cannot be painted now thus still holds the search's starting point.
bool mayWait(const Window& w) { return w.waitsFrom || w.paintAnyway || w.frameStale || !w.update.IsEmpty(); }

// Parents before their children; a transparent window after the siblings below it.
Window* findToPaint(Window& w)
{
    if (!w.IsVisible() || !w.redraw)
        return nullptr;
    // Windows of other threads are passed over, but the search still goes down into their
    // children.
    if (w.queue == &ThisQueue() && (hasClientUpdate(w) || w.frameStale))
        return &w;
    if (w.IsMinimized())
        return nullptr;
    Window* transparent = nullptr;
    // Siblings before `waitsFrom` have nothing waiting; WaitToPaint sets it back when that
    // changes.
    for (Window* child = w.waitsFrom; child; child = child->next) {
        Window* found = findToPaint(*child);
        // Moves on only from the front. With A, B, C and A done, the start goes to B; while B
        // waits it stays there, even if C has nothing.
        if (child == w.waitsFrom && !mayWait(*child))
            w.waitsFrom = child->next; // the next search begins behind it
        if (!found)
            continue;
        if (!(child->exStyle & WS_EX_TRANSPARENT))
            return found;
        // Kept back while an opaque sibling further down may still have to paint; of several
        // transparent ones the topmost found wins.
        if (!transparent)
            transparent = found;
    }
    return transparent;
}

}

void WaitToPaint(Window& w)
{
    // Just has to be nonzero while something may wait; NextToPaint sets it to zero once a full
    // search finds nothing.
    ++w.queue->toPaint;
    for (Window* each = &w; each->parent; each = each->parent) {
        Window*& from = each->parent->waitsFrom;
        // Marks the way from the root down to the window. If another sibling is marked already,
        // the order of the two is not looked up: the search simply starts again at the first
        // child, which costs time but misses nobody.
        from = !from || from == each ? each : each->parent->first;
    }
}

// Who asks for a repaint gets one, also where children cover the whole window; what merely came to light concerns a
// window only where it shows.
static void invalidate(Window& w, const Region& given, UINT flags, bool isAsked)
{
    if (!IsShown(w))
        return;
    Region area = given;
    // Without RDW_FRAME an area that reaches into the frame is cut to the client area; if nothing
    // remains, the window is left alone.
    area &= flags & RDW_FRAME ? w.Area() : w.client;
    if (!w.redraw) // whoever held it up repaints the client area; nobody thinks of the bars
        area -= w.client;
    if (area.IsEmpty())
        return;
    const bool leavesOutChildren = w.style & WS_CLIPCHILDREN;
    if (!(flags & RDW_NOCHILDREN) && (flags & RDW_ALLCHILDREN || !leavesOutChildren)) {
        // A child's frame lies inside its parent's client area, so for children it counts even if
        // the caller meant client areas alone. Where the parent does not leave its children out,
        // it paints over them, and they must erase too.
        const UINT inner = flags | RDW_FRAME | (leavesOutChildren ? 0 : RDW_ERASE);
        Region client = area;
        client &= w.client;
        eachTouched(w, client, [=](Window& child, const Region& part) { invalidate(child, part, inner, isAsked); });
    }
    // The parent would be asked to paint pixels that its children hide. Shaped and transparent
    // children are not subtracted, as the parent shows through them.
    if (leavesOutChildren && !isAsked)
        for (const Window* child = w.first; child; child = child->next)
            if (child->IsVisible() && !child->shape && !(child->exStyle & WS_EX_TRANSPARENT)) {
                RECT place = child->place;
                OffsetRect(&place, w.client.left, w.client.top);
                // Cut to the client area, because a child that sticks out does not cover the
                // parent's frame.
                if (IntersectRect(&place, &place, &w.client) && area.Touches(place))
                    area -= place;
            }
    if (!area.IsEmpty())
        add(w, area, flags);
}

void Invalidate(Window& w, const Region& area, UINT flags) { invalidate(w, area, flags, false); }

void Uncover(Window& parent, const Region& onSurface)
{
    if (onSurface.IsEmpty())
        return;
    // Surface points become the parent's window points by taking off its corner.
    const POINT corner = OnSurface(parent);
    Region area = onSurface;
    Invalidate(parent, area.Offset(-corner.x, -corner.y), RDW_ERASE | RDW_ALLCHILDREN);
}

void PaintStaleFrame(Window& w)
{
    if (!w.frameStale || !IsShown(w))
        return;
    // Cleared first, so that a repaint of the frame asked for during WM_NCPAINT counts as a new
    // one.
    w.frameStale = false;
    Region frame = w.update;
    frame -= w.client;
    // From here the frame part lives in `frame` alone; what waits in the client area stays for
    // WM_PAINT.
    w.update &= w.client;
    if (frame.IsEmpty())
        return;
    const POINT corner = OnScreen(w);
    // WM_NCPAINT carries a region handle in screen points. It belongs to this method, which
    // deletes it once the message has been answered.
    const HRGN region = CreateRectRgn(0, 0, 0, 0);
    if (Region* r = gdi::RegionOf(region))
        *r = Region(frame).Offset(corner.x, corner.y);
    SendMessage(w.handle, WM_NCPAINT, reinterpret_cast<WPARAM>(region), 0);
    DeleteObject(region);
}

static void paintNow(Window& w, bool children)
{
    if (!w.IsVisible())
        return;
    // The messages below may destroy the window; the pin keeps the object readable so that IsGone
    // can be asked.
    Pin pin(w);
    PaintStaleFrame(w);
    if (!w.IsGone() && hasClientUpdate(w) && w.queue == &ThisQueue()) {
        w.paintAnyway = false;
        SendMessage(w.handle, WM_PAINT, 0, 0);
    }
    if (w.IsGone() || !children || !w.waitsFrom)
        return;
    // Goes by a list of handles, looked up one by one, since painting one child may destroy or
    // move its siblings.
    for (HWND child : Children(w))
        if (Window* each = Find(child))
            paintNow(*each, true);
}

// Frames are painted on the way; only a client area is a reason for WM_PAINT.
Window* NextToPaint(HWND within)
{
    if (within && !IsShown(*Find(within)))
        return nullptr;
    // A window whose frame alone was stale is finished after PaintStaleFrame, so the search starts
    // over until a client area turns up or nothing is left.
    for (;;) {
        Window* w = findToPaint(within ? *Find(within) : *Shared().desktop);
        // Only a search from the desktop proves that the thread has nothing left; one within a
        // single window says nothing about the others.
        if (!w && !within)
            ThisQueue().toPaint = 0;
        if (!w)
            return nullptr;
        Pin pin(*w);
        PaintStaleFrame(*w);
        if (!w->IsGone() && hasClientUpdate(*w))
            return w;
    }
}

// The counter spares the walk through the tree when nothing has been added since the last
// fruitless search.
bool IsHalfPainted() { return ThisQueue().toPaint && findToPaint(*Shared().desktop); }
}

using namespace user;

HDC BeginPaint(HWND window, PAINTSTRUCT* paint)
{
    Window* w = FindOrFail(window);
    if (!w || !paint)
        return nullptr;
    // The window is being asked to paint into a context handed to it: the waiting area and the
    // erase flag stay as they are for the real painting.
    if (const HDC dc = PaintsInto(window)) {
        *paint = {dc};
        GetClipBox(dc, &paint->rcPaint);
        return dc;
    }
    Pin pin(*w);
    // The frame goes first, since the next step drops whatever part of the waiting area lies
    // outside the client area.
    PaintStaleFrame(*w);
    if (w->IsGone())
        return nullptr;
    *paint = {};
    w->paintAnyway = false;
    // Taken out before anything is sent or drawn. What is invalidated from here on, even in
    // WM_ERASEBKGND, gathers anew and leads to another WM_PAINT.
    const Region area = std::exchange(w->update, Region()) &= w->client;
    const bool erase = std::exchange(w->erase, false);
    repaintCovered(*w, area);
    LentContext dc(OpenContextOn(*w, ClipStyle(*w), &area));
    GetClipBox(dc, &paint->rcPaint);
    // Tells the program that it must erase by itself: set if an erase was due and WM_ERASEBKGND
    // returned zero.
    paint->fErase = erase && !sendErase(*w, dc);
    // From here the context belongs to the caller, until EndPaint closes it.
    return paint->hdc = dc.Keep();
}

BOOL EndPaint(HWND window, const PAINTSTRUCT* paint)
{
    // A context that was handed in from outside is not closed here.
    return paint && (PaintsInto(window) || CloseContext(paint->hdc));
}

// An area in client points, or neither: all of the window.
static void redraw(Window& w, const RECT* rect, const Region* region, UINT flags)
{
    Pin pin(w);
    if (flags & (RDW_INVALIDATE | RDW_VALIDATE)) {
        // Starts from the largest area the flags allow; a given rectangle or region can only make
        // it smaller.
        Region area(flags & (RDW_FRAME | RDW_NOFRAME) ? w.Area() : w.client);
        if (region || rect) // they count from the client area's corner, also into the frame
            area &= Turned(w, region ? *region : Region(*rect)).Offset(w.client.left, w.client.top);
        // The desktop itself is not invalidated: its children are, each as a whole, whatever
        // rectangle was given.
        if (flags & RDW_INVALIDATE && &w == Shared().desktop)
            for (HWND each : Children(w))
                RedrawWindow(each, nullptr, nullptr, flags | RDW_FRAME | RDW_ALLCHILDREN);
        else if (flags & RDW_INVALIDATE)
            invalidate(w, area, flags, true);
        else
            validate(w, area, flags);
    }
    // Marked before the immediate painting below, so that both flags together send WM_PAINT even
    // without a waiting area.
    if (flags & RDW_INTERNALPAINT && IsShown(w)) {
        w.paintAnyway = true;
        WaitToPaint(w);
    }
    if (flags & RDW_NOINTERNALPAINT)
        w.paintAnyway = false;
    if (flags & RDW_UPDATENOW) {
        if (IsShown(w))
            paintNow(w, !(flags & RDW_NOCHILDREN));
    } else if (flags & RDW_ERASENOW) {
        // Stops short of WM_PAINT: the frame and the background are drawn now, the client area
        // goes on waiting.
        PaintStaleFrame(w);
        if (!w.IsGone())
            eraseNow(w);
    }
}

void user::AskForRepaint(Repaint wanted)
{
    Queue* owner = QueueOf(wanted.window);
    if (!owner)
        return;
    {
        std::lock_guard guard(owner->lock);
        // Looks at the latest request for this window alone. An older one with equal flags must
        // not be widened, since a different one in between, such as a validation, would then take
        // effect in the wrong order.
        const auto last = std::find_if(owner->repaints.rbegin(), owner->repaints.rend(),
                                       [&](const Repaint& each) { return each.window == wanted.window; });
        if (last != owner->repaints.rend() && last->flags == wanted.flags) {
            // A missing area means the whole window, so joining anything with it gives the whole
            // window again.
            if (last->area && wanted.area)
                *last->area |= *wanted.area;
            else
                last->area.reset();
            return;
        }
        owner->repaints.push_back(std::move(wanted));
        owner->hasRepaints = true;
        // Counts entries, not calls: a merged request returns above, and TakeRepaints takes off
        // exactly the number it removes.
        ++owner->waiting;
    }
    // Done after the lock is released, so the woken thread need not wait for it.
    WakeUp(*owner);
}

void user::TakeRepaints(Queue& queue)
{
    if (!queue.hasRepaints)
        return;
    std::vector<Repaint> wanted;
    {
        std::lock_guard guard(queue.lock);
        queue.hasRepaints = false;
        // The list is emptied under the lock but worked off outside it, since redrawing sends
        // messages whose handlers may ask for repaints again.
        wanted.swap(queue.repaints);
        queue.waiting -= static_cast<int>(wanted.size());
    }
    // A window may have gone since the request was made; it is then skipped.
    for (const Repaint& each : wanted)
        if (Window* w = FindOwn(each.window))
            redraw(*w, nullptr, each.area ? &*each.area : nullptr, each.flags);
}

BOOL RedrawWindow(HWND window, const RECT* rect, HRGN region, UINT flags)
try {
    if (!window)
        window = GetDesktopWindow();
    const Region* given = gdi::RegionOf(region);
    // What other threads asked for belongs to the update that is about to happen, so it is taken
    // in first.
    if (flags & RDW_UPDATENOW)
        TakeRepaints(ThisQueue());
    // A window of this thread is handled at once. One of another thread gets a request with a copy
    // of the area, because the caller may delete its region as soon as this returns. If both are
    // given, the region wins over the rectangle.
    if (Window* w = FindOwn(window))
        redraw(*w, rect, given, flags);
    else if (QueueOf(window))
        AskForRepaint({window, flags,
                       given  ? std::optional(*given)
                       : rect ? std::optional(Region(*rect))
                              : std::nullopt});
    else {
        SetLastError(ERROR_INVALID_WINDOW_HANDLE);
        return FALSE;
    }
    return TRUE;
} catch (const std::bad_alloc&) {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return FALSE;
}

BOOL InvalidateRect(HWND window, const RECT* rect, BOOL erase)
{
    return RedrawWindow(window, rect, nullptr, RDW_INVALIDATE | (erase ? RDW_ERASE : 0));
}

BOOL ValidateRect(HWND window, const RECT* rect)
{
    return RedrawWindow(window, rect, nullptr, RDW_VALIDATE | RDW_NOCHILDREN);
}

BOOL UpdateWindow(HWND window) { return RedrawWindow(window, nullptr, nullptr, RDW_UPDATENOW | RDW_ALLCHILDREN); }

// The part of the client area that waits, in client points.
static Region pending(Window& w, BOOL erase)
{
    // Requests from other threads count as waiting too, and must be taken in before the area is
    // read.
    TakeRepaints(ThisQueue());
    if (erase)
        eraseNow(w);
    Region area = w.update;
    return Turned(w, (area &= w.client).Offset(-w.client.left, -w.client.top));
}

BOOL GetUpdateRect(HWND window, RECT* rect, BOOL erase)
{
    Window* w = FindOrFail(window);
    if (!w)
        return FALSE;
    Pin pin(*w);
    const Region area = pending(*w, erase);
    // Merely reports: the area keeps waiting until it is painted or validated.
    if (rect)
        *rect = area.Bounds();
    return !area.IsEmpty();
}

int GetUpdateRgn(HWND window, HRGN region, BOOL erase)
{
    Window* w = FindOrFail(window);
    Region* out = gdi::RegionOf(region);
    if (!w || !out)
        return ERROR_REGION;
    Pin pin(*w);
    *out = pending(*w, erase);
    return out->Kind();
}

BOOL LockWindowUpdate(HWND window)
{
    State& state = Shared();
    // One window at a time can be locked; null takes the lock away.
    if (window && (!FindOrFail(window) || state.locked))
        return FALSE;
    const HWND old = std::exchange(state.locked, window);
    LayoutChanged();
    // Reached when a lock ends: the window is repainted in full, children and frames included.
    if (old)
        RedrawWindow(old, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    return TRUE;
}

int SetWindowRgn(HWND window, HRGN region, BOOL redraw)
{
    Window* w = FindOrFail(window);
    const Region* shape = gdi::RegionOf(region);
    if (!w || (region && !shape))
        return 0;
    // Must be read before the shape changes; the difference to the area seen afterwards is what
    // the parent has to paint.
    Region before = IsShown(*w) ? VisibleArea(*w, kWholeWindow | kClipSiblings) : Region();
    if (w->shapeHandle)
        DeleteObject(w->shapeHandle);
    w->shapeHandle = region;
    w->shape = shape ? std::make_unique<Region>(*shape) : nullptr;
    LayoutChanged();
    if (IsTopLevel(*w) && w->IsVisible())
        StaleOnScreen(w->place);
    if (!redraw || !IsShown(*w))
        return 1;
    // With 100 pixels seen before and 60 of them still covered now, the parent gets the other 40.
    // Top-level windows have no parent to repaint; their place on the screen was marked above.
    if (!IsTopLevel(*w))
        Uncover(*w->parent, before -= VisibleArea(*w, kWholeWindow | kClipSiblings));
    Invalidate(*w, Region(w->Area()), RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    return 1;
}

BOOL SetLayeredWindowAttributes(HWND window, COLORREF key, BYTE alpha, DWORD flags)
{
    Window* w = FindOrFail(window);
    if (!w || !(w->exStyle & WS_EX_LAYERED)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return FALSE;
    }
    // Without LWA_ALPHA the given alpha is ignored and 255 is stored. Flags of 0 become LWA_ALPHA
    // with 255, a fully opaque window.
    w->layer = {key, static_cast<BYTE>(flags & LWA_ALPHA ? alpha : 255), flags ? flags : LWA_ALPHA};
    // The window's own pixels are unchanged, so its place on the screen is marked and nothing is
    // invalidated.
    if (w->IsVisible())
        StaleOnScreen(w->place);
    return TRUE;
}
