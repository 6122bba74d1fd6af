/*
 * Keeps the tree of windows below one desktop and answers questions about kinship, order and
 * position from it. A parent points to its topmost child and siblings point to each other, so Link
 * and Unlink have to mend both directions at once. The public functions that look at a window find
 * it by handle with Find or FindOrFail, walk these pointers and give handles back. Positions are
 * the sum of places and client offsets on the way up to the desktop, with x counted from the other
 * side in mirrored windows. Enumerations copy the handles first, because the call-backs may change
 * the tree.
 */
#include "user/Tree.h"

#include "user/Asking.h"
#include "user/MainWindow.h"
#include "user/Queue.h"

namespace user {
namespace {

Window* makeDesktop()
{
    // Static because the desktop keeps a pointer to it. Queue and handle are those of the calling
    // thread, so whichever thread first calls Shared() owns the desktop.
    static WindowClass type;
    type.name = "#32769";
    type.atom = 32769;
    type.look.lpfnWndProc = &DefWindowProc;
    type.look.lpszClassName = type.name.c_str();
    auto* w = new Window;
    w->type = &type;
    w->procedure = &DefWindowProc;
    w->queue = &ThisQueue();
    w->queue->hasWindows = true;
    w->style = WS_VISIBLE | WS_CLIPCHILDREN | WS_POPUP;
    w->handle = static_cast<HWND>(kernel::Register(kernel::Kind::Window, w, ThisQueue().thread));
    return w;
}

}

// Never destroyed: windows outlive the statics of every module.
State& Shared()
{
    // Runs once, at the first call, even if several threads arrive together. makeDesktop must not
    // call Shared() itself: the static is not ready until it has returned.
    static State* const state = [] {
        auto* s = new State;
        s->desktop = makeDesktop();
        return s;
    }();
    return *state;
}

// The one thread that NoteWindowThread has seen; null before the first and for good after a
// second.
std::atomic<const void*> g_windowThread;
std::recursive_mutex g_asking;

void NoteWindowThread()
{
    // The initialiser runs once, so only the first thread is ever stored. Once another thread has
    // put null here, nothing sets it back.
    static const void* const first = g_windowThread = __builtin_thread_pointer();
    if (first != __builtin_thread_pointer())
        g_windowThread = nullptr;
}

Pin::~Pin()
{
    // Pins on one window may nest: the last to go deletes the record, and only if its life has
    // reached Gone.
    if (--m_window.pins || !m_window.IsGone())
        return;
    LetThemFinish();
    delete &m_window;
}

Window* FindOrFail(HWND window)
{
    // The desktop is made without a size and gets it here, at each lookup by handle. Its place and
    // client are equal and start at (0, 0), so it adds nothing to the sums in OnScreen.
    Window* w = Find(window);
    if (!w)
        SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    else if (!w->parent && w == Shared().desktop) // the screen may have got another size
        w->place = w->client = {0, 0, kernel::Facts().screen.cx, kernel::Facts().screen.cy};
    return w;
}

// False for the desktop itself, which has no parent.
bool IsTopLevel(const Window& w) { return w.parent == Shared().desktop; }

Window& TopLevel(Window& window)
{
    // A window without a parent, such as the desktop, is its own answer.
    Window* w = &window;
    while (w->parent && !IsTopLevel(*w))
        w = w->parent;
    return *w;
}

bool IsWithin(const Window* inner, const Window& outer)
{
    while (inner && inner != &outer)
        inner = inner->parent;
    return inner;
}

bool IsShown(const Window& window)
{
    // A minimized ancestor hides what it holds, but the window's own minimized state does not
    // count.
    for (const Window* w = &window; w; w = w->parent)
        if (!w->IsVisible() || (w != &window && w->IsMinimized()))
            return false;
    return true;
}

void Link(Window& w, Window& parent, Window* above)
{
    // The window must not stand in a list at this point, as its former neighbours are not mended
    // here; to move it, call Unlink first.
    w.parent = &parent;
    w.previous = above;
    w.next = above ? above->next : parent.first;
    (above ? above->next : parent.first) = &w;
    if (w.next)
        w.next->previous = &w;
    // The newcomer may have something to paint and may stand above the child where the search
    // began, so the search starts at the top again.
    parent.waitsFrom = parent.first;
}

void Unlink(Window& w)
{
    if (!w.parent)
        return;
    (w.previous ? w.previous->next : w.parent->first) = w.next;
    // The children above waitsFrom have nothing to paint, so the next lower one is the right place
    // to go on from.
    if (w.parent->waitsFrom == &w)
        w.parent->waitsFrom = w.next;
    if (w.next)
        w.next->previous = w.previous;
    // The parent pointer stays. Do not unlink twice without a Link between: with both neighbours
    // null, the second call would set the parent's first child to null and lose the siblings.
    w.next = w.previous = nullptr;
}

Window* LowestSibling(const Window& parent)
{
    Window* w = parent.first;
    while (w && w->next)
        w = w->next;
    return w;
}

std::vector<HWND> Children(const Window& parent)
{
    const Asking asking;
    std::vector<HWND> children;
    for (const Window* w = parent.first; w; w = w->next)
        children.push_back(w->handle);
    return children;
}

bool IsMirrored(const Window& w) { return w.exStyle & WS_EX_LAYOUTRTL && lstrcmpi(w.type->name.c_str(), "Edit") != 0; }

int TurnedLeft(const Window& parent, int left, int width)
{
    // The same sum converts in both directions. In a mirrored client area 100 wide, something 20
    // wide at 10 lies at 100 - 10 - 20 = 70, and 70 gives 10 again.
    return IsMirrored(parent) ? parent.client.right - parent.client.left - left - width : left;
}

RECT Turned(const Window& w, RECT r)
{
    const int left = TurnedLeft(w, r.left, r.right - r.left);
    return {left, r.top, left + r.right - r.left, r.bottom};
}

Region Turned(const Window& w, const Region& region)
{
    if (!IsMirrored(w))
        return region;
    Region turned;
    for (const RECT& r : region.Rects())
        turned |= Turned(w, r);
    return turned;
}

POINT ClientOnScreen(const Window& w)
{
    const POINT corner = OnScreen(w);
    return {corner.x + w.client.left, corner.y + w.client.top};
}

POINT OnScreen(const Window& w)
{
    // A child at (10, 20), in a top-level window at (100, 50) whose client area begins at (4, 30),
    // lies at (114, 100).
    POINT at {w.place.left, w.place.top};
    for (const Window* p = w.parent; p; p = p->parent) {
        at.x += p->place.left + p->client.left;
        at.y += p->place.top + p->client.top;
    }
    return at;
}

POINT OnSurface(const Window& w)
{
    // Gives (0, 0) for a top-level window, since its children draw into its surface and count from
    // its corner.
    const POINT top = OnScreen(TopLevel(w)), own = OnScreen(w);
    return {own.x - top.x, own.y - top.y};
}
}

using namespace user;

static MainWindowFinder g_findMain;
void user::SetMainWindowFinder(MainWindowFinder finder) { g_findMain = finder; }
HWND user::MainWindow() { return g_findMain ? g_findMain() : nullptr; }

static HWND handleOf(const Window* w) { return w ? w->handle : nullptr; }

HWND GetDesktopWindow() { return Shared().desktop->handle; }
BOOL IsWindow(HWND window) { return Find(window) != nullptr; }

HWND GetParent(HWND window)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    if (!w)
        return nullptr;
    // A window that is no child answers its owner, or null without one, and not the desktop that
    // is its parent in the tree.
    return handleOf(w->IsChild() ? w->parent : w->owner);
}

HWND GetAncestor(HWND window, UINT kind)
{
    const Asking asking;
    Window* w = FindOrFail(window);
    if (!w || w == Shared().desktop)
        return nullptr;
    if (kind == GA_PARENT)
        return handleOf(w->parent);
    w = &TopLevel(*w);
    // An owner may itself lie inside another window, so each step climbs to the top level before
    // looking for the next owner. Any other kind but GA_PARENT stops at the first top-level
    // window.
    while (kind == GA_ROOTOWNER && w->owner)
        w = &TopLevel(*w->owner);
    return w->handle;
}

HWND GetWindow(HWND window, UINT relation)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    if (!w)
        return nullptr;
    switch (relation) {
    case GW_HWNDFIRST: return handleOf(w->parent ? w->parent->first : w);
    case GW_HWNDLAST: return handleOf(w->parent ? LowestSibling(*w->parent) : w);
    case GW_HWNDNEXT: return handleOf(w->next);
    case GW_HWNDPREV: return handleOf(w->previous);
    case GW_OWNER: return handleOf(w->owner);
    case GW_CHILD: return handleOf(w->first);
    }
    SetLastError(ERROR_INVALID_PARAMETER);
    return nullptr;
}

HWND GetTopWindow(HWND window)
{
    const Asking asking;
    const Window* w = window ? FindOrFail(window) : Shared().desktop;
    return w ? handleOf(w->first) : nullptr;
}

HWND GetNextWindow(HWND window, UINT direction) { return GetWindow(window, direction); }

BOOL IsChild(HWND parent, HWND window)
{
    const Asking asking;
    const Window *outer = Find(parent), *w = Find(window);
    // Climbs only through child windows, so the search ends at a popup or top-level window; an
    // owner does not count, nor does a window count as its own child.
    while (outer && w && w->IsChild()) {
        w = w->parent;
        if (w == outer)
            return TRUE;
    }
    return FALSE;
}

HWND GetLastActivePopup(HWND window)
{
    const Asking asking;
    const Window* active = Find(Shared().active);
    // Follows the owners up from the active window. If the one asked about is among them, the
    // active window is the answer; otherwise it answers for itself.
    for (const Window* w = active; w; w = w->owner)
        if (w->handle == window)
            return active->handle;
    return window;
}

// --- enumerating: windows may come and go in the call-backs ---

static void collect(const Window& parent, std::vector<HWND>& all)
{
    // Each window comes before its own descendants, and those come before its next sibling.
    for (const Window* w = parent.first; w; w = w->next) {
        all.push_back(w->handle);
        collect(*w, all);
    }
}

static BOOL offer(const std::vector<HWND>& windows, WNDENUMPROC take, LPARAM parameter)
{
    // Call-backs may destroy windows further on in the list, so each handle is looked up again
    // just before its turn. The first FALSE ends the round.
    for (HWND each : windows)
        if (IsWindow(each) && !take(each, parameter))
            return FALSE;
    return TRUE;
}

BOOL EnumChildWindows(HWND parent, WNDENUMPROC take, LPARAM parameter)
{
    std::vector<HWND> all;
    {
        // The block ends this Asking before the first call-back runs.
        const Asking asking;
        const Window* w = parent ? FindOrFail(parent) : Shared().desktop;
        if (!w || !take)
            return FALSE;
        collect(*w, all);
    }
    return offer(all, take, parameter);
}

BOOL EnumWindows(WNDENUMPROC take, LPARAM parameter)
{
    return take && offer(Children(*Shared().desktop), take, parameter);
}

HWND FindWindow(LPCSTR className, LPCSTR title) { return FindWindowEx(nullptr, nullptr, className, title); }

HWND FindWindowEx(HWND parent, HWND after, LPCSTR className, LPCSTR title)
{
    const Asking asking;
    const Window* outer = parent ? FindOrFail(parent) : Shared().desktop;
    const Window* previous = Find(after);
    if (!outer || (previous && previous->parent != outer))
        return nullptr;
    // The search goes through direct children only, from the topmost or from right below `after`.
    // Class names match in either case, while titles must match exactly.
    for (const Window* w = previous ? previous->next : outer->first; w; w = w->next) {
        const bool fits = !className
                          || (IS_INTRESOURCE(className) ? w->type->atom == LOWORD(className)
                                                        : !lstrcmpi(w->type->name.c_str(), className));
        if (fits && (!title || w->text == title))
            return w->handle;
    }
    return nullptr;
}

// --- points ---

// What a function answers through a pointer about a window that there is.
template <class Answer, class Find> static BOOL tell(HWND window, Answer* answer, Find find)
{
    // The answer is complete before it is written, so `find` may read the very point that it
    // replaces, and it runs only after the null check.
    const Asking asking;
    const Window* w = FindOrFail(window);
    if (!w || !answer)
        return FALSE;
    *answer = find(*w);
    return TRUE;
}

BOOL GetWindowRect(HWND window, RECT* rect)
{
    return tell(window, rect, [](const Window& w) {
        const POINT at = OnScreen(w);
        return RECT {at.x, at.y, at.x + w.Width(), at.y + w.Height()};
    });
}

BOOL GetClientRect(HWND window, RECT* rect)
{
    return tell(window, rect, [](const Window& w) {
        return RECT {0, 0, w.client.right - w.client.left, w.client.bottom - w.client.top};
    });
}

int MapWindowPoints(HWND from, HWND to, POINT* points, UINT count)
{
    const Asking asking;
    const Window* source = from ? FindOrFail(from) : Shared().desktop;
    const Window* target = to ? FindOrFail(to) : Shared().desktop;
    if (!source || !target || !points)
        return 0;
    // Both corners are in screen points, so their difference moves a point from one client area to
    // the other. The result packs this shift alone, without any turning.
    const POINT a = ClientOnScreen(*source), b = ClientOnScreen(*target);
    const int dx = a.x - b.x, dy = a.y - b.y;
    const bool turns = IsMirrored(*source) || IsMirrored(*target);
    const int edge = turns && count == 2 ? 0 : 1; // two points are a rectangle, whose right edge lies outside
    for (UINT i = 0; i < count; ++i) {
        points[i].x = TurnedLeft(*target, TurnedLeft(*source, points[i].x, edge) + dx, edge);
        points[i].y += dy;
    }
    // Turning swaps left and right. In a mirrored source 100 wide, edges 10 and 30 become 90 and
    // 70, before the shift; the swap puts the smaller one first again.
    if (turns && count == 2 && points[0].x > points[1].x)
        std::swap(points[0].x, points[1].x);
    return MAKELONG(dx, dy);
}

BOOL ClientToScreen(HWND window, POINT* point)
{
    return tell(window, point, [=](const Window& w) {
        // A point is one pixel wide here: in a mirrored client area 100 wide, x = 0 is the
        // rightmost pixel, 99 from the left. ScreenToClient undoes the steps in reverse order.
        const POINT at = ClientOnScreen(w);
        return POINT {TurnedLeft(w, point->x, 1) + at.x, point->y + at.y};
    });
}

BOOL ScreenToClient(HWND window, POINT* point)
{
    return tell(window, point, [=](const Window& w) {
        const POINT at = ClientOnScreen(w);
        return POINT {TurnedLeft(w, point->x - at.x, 1), point->y - at.y};
    });
}

HWND ChildWindowFromPoint(HWND parent, POINT p) { return ChildWindowFromPointEx(parent, p, CWP_ALL); }

HWND ChildWindowFromPointEx(HWND parent, POINT p, UINT skip)
{
    const Asking asking;
    const Window* outer = FindOrFail(parent);
    if (!outer)
        return nullptr;
    const RECT inside {0, 0, outer->client.right - outer->client.left, outer->client.bottom - outer->client.top};
    if (!PtInRect(&inside, p))
        return nullptr;
    // The children's places count from the left even in a mirrored parent, so the point has to be
    // turned before it is compared.
    p.x = TurnedLeft(*outer, p.x, 1);
    // The topmost match wins, and its own children are not looked at. With no match, a point
    // inside the client area belongs to the parent.
    for (const Window* w = outer->first; w; w = w->next) {
        if ((skip & CWP_SKIPINVISIBLE && !w->IsVisible()) || (skip & CWP_SKIPDISABLED && w->style & WS_DISABLED)
            || (skip & CWP_SKIPTRANSPARENT && w->exStyle & WS_EX_TRANSPARENT))
            continue;
        if (PtInRect(&w->place, p))
            return w->handle;
    }
    return outer->handle;
}
