/*
 * Changes where windows stand, how large they are, whether they show and in which order, and has
 * just the pixels repainted that cannot be kept. SetWindowPos is the way for the others: moving,
 * raising and deferred batches end there. It lets the window alter the request, reduces it to real
 * changes, applies them, and then activates and notifies. Applying compares a snapshot taken
 * before the change with the state after it. Handlers run in between and may destroy the window,
 * so it is pinned and checked again after messages.
 */
#include "user/Placement.h"

#include "user/Contexts.h"
#include "user/Focus.h"
#include "user/Layers.h"
#include "user/Painting.h"
#include "user/Queue.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

// Told in WM_WINDOWPOSCHANGED: the client area kept its size, its place.
constexpr UINT kSameClientSize = 0x0800, kSameClientPlace = 0x1000;
constexpr LRESULT kPaintAnew = 0x300; // answered to WM_NCCALCSIZE
constexpr UINT kSameAll = SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER;

// How a window stood on its surface before a change.
struct Stand
{
    bool shown;
    // `place` counts from the parent's client corner, `client` from the window's own corner; a
    // mere move thus leaves `client` unchanged.
    RECT place, client;
    POINT corner;
    // Serves for comparison: pixels can be moved only if the window still draws on the same
    // surface.
    gdi::Surface* surface;
    Region visible; // left out when nothing is to be repainted: it costs a look at every sibling
};

Stand standOf(Window& w, bool repaints)
{
    const bool shown = IsShown(w);
    return {shown,
            w.place,
            w.client,
            OnSurface(w),
            TopLevel(w).surface.get(),
            shown && repaints ? VisibleArea(w, kWholeWindow | kClipSiblings) : Region()};
}

// Turns a request into its real changes: whatever equals the present state gets its "no" flag, and
// unused fields are filled with present values. Afterwards position and size are valid whatever
// the flags say, and apply relies on that.
void fillIn(const Window& w, WINDOWPOS& p)
{
    if (p.flags & SWP_NOMOVE || (p.x == w.place.left && p.y == w.place.top)) {
        p.flags |= SWP_NOMOVE;
        p.x = w.place.left;
        p.y = w.place.top;
    }
    // Comes before the comparison: a width of -5 for a window that is 0 wide is no change.
    p.cx = std::max(p.cx, 0);
    p.cy = std::max(p.cy, 0);
    if (p.flags & SWP_NOSIZE || (p.cx == w.Width() && p.cy == w.Height())) {
        p.flags |= SWP_NOSIZE;
        p.cx = w.Width();
        p.cy = w.Height();
    }
    // Showing what is shown, or hiding what is hidden, is dropped, so the flags that remain mean a
    // real switch.
    if (w.IsVisible())
        p.flags &= ~SWP_SHOWWINDOW;
    else
        p.flags &= ~SWP_HIDEWINDOW;
    // Children, windows that stay or become hidden, and the one already active are not activated.
    const bool seen = w.IsVisible() || p.flags & SWP_SHOWWINDOW;
    if (w.IsChild() || !seen || p.flags & SWP_HIDEWINDOW || Shared().active == w.handle)
        p.flags |= SWP_NOACTIVATE;
    if (!(p.flags & SWP_NOZORDER) && IsInOrder(w, p.hwndInsertAfter))
        p.flags |= SWP_NOZORDER;
}

// The new client area, as the window wants it; in the parent's points. `redraw`: what must be painted anew.
RECT askForClient(Window& w, WINDOWPOS& p, LRESULT& redraw)
{
    const RECT place {p.x, p.y, p.x + p.cx, p.y + p.cy};
    RECT client = w.client;
    OffsetRect(&client, w.place.left, w.place.top);
    // Without a new size or a changed frame the client area just moves along, and the window is
    // not asked. Moved from 10 to 25, its left edge goes from 14 to 29.
    if (p.flags & SWP_NOSIZE && !(p.flags & SWP_FRAMECHANGED)) {
        OffsetRect(&client, p.x - w.place.left, p.y - w.place.top);
        return client;
    }
    // In the order the message prescribes: new window, old window, old client area. The answer
    // comes back in the first one.
    NCCALCSIZE_PARAMS sizes {{place, w.place, client}, &p};
    redraw = SendMessage(w.handle, WM_NCCALCSIZE, TRUE, reinterpret_cast<LPARAM>(&sizes));
    RECT& answer = sizes.rgrc[0];
    // A frame thicker than the window would turn the client area inside out; it becomes empty
    // instead.
    answer.right = std::max(answer.left, answer.right);
    answer.bottom = std::max(answer.top, answer.bottom);
    return answer;
}

// Which pixels stay good: the whole window when it only moved, else what both client areas share.
Region keptPixels(const Window& w, const Stand& before, bool sameSize, POINT& shift)
{
    const POINT corner = OnSurface(w);
    // The way the window's corner went on the surface; a child moved from 10 to 30 gives 20.
    shift = {corner.x - before.corner.x, corner.y - before.corner.y};
    if (sameSize)
        return before.visible;
    const RECT &from = before.client, &to = w.client;
    shift.x += to.left - from.left;
    shift.y += to.top - from.top;
    // Both client areas are laid corner on corner, and the smaller width and height count: 100 by
    // 50 turned into 80 by 70 shares 80 by 50.
    RECT shared {from.left, from.top, from.left + std::min(from.right - from.left, to.right - to.left),
                 from.top + std::min(from.bottom - from.top, to.bottom - to.top)};
    OffsetRect(&shared, before.corner.x, before.corner.y);
    Region kept = before.visible;
    return kept &= shared;
}

// Moves the pixels that stay good and lets the rest be painted.
void repaint(Window& w, const Stand& before, bool mayCopy)
{
    // Needs the new place, order and style to be set already, since it is compared with what was
    // visible before.
    const Region now = IsShown(w) ? VisibleArea(w, kWholeWindow | kClipSiblings) : Region();
    gdi::Surface* surface = TopLevel(w).surface.get();
    const bool sameSize = before.client == w.client && before.place.right - before.place.left == w.Width()
                          && before.place.bottom - before.place.top == w.Height();
    Region kept;
    if (mayCopy && before.shown && surface && surface == before.surface) {
        POINT shift;
        kept = keptPixels(w, before, sameSize, shift);
        // Now the kept area stands at its new place, without what is hidden there. Move wants the
        // source, so the shift is taken off again: pixels meant for 30 after a shift of 20 are
        // fetched from 10.
        kept.Offset(shift.x, shift.y) &= now;
        if (shift.x || shift.y)
            surface->Move(Region(kept).Offset(-shift.x, -shift.y), shift.x, shift.y);
    }
    const POINT corner = OnSurface(w);
    Region stale = now;
    stale -= kept;
    Invalidate(w, stale.Offset(-corner.x, -corner.y), RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    // Where a child stood and stands no more, its parent comes to light.
    if (!IsTopLevel(w) && before.surface == surface && !before.visible.IsEmpty()) {
        Region uncovered = before.visible;
        Uncover(*w.parent, uncovered -= now);
    }
}

// Asked before anything changes: will the window need pixels it does not have yet? Only then is
// the old screen of use. A window that shrinks already has enough.
bool getsPixels(const Window& w, const WINDOWPOS& p)
{
    return IsTopLevel(w) && !(p.flags & SWP_HIDEWINDOW) && (w.IsVisible() || p.flags & SWP_SHOWWINDOW)
           && (!w.surface || p.cx > w.surface->Width() || p.cy > w.surface->Height());
}

void copyFromScreen(gdi::Surface& surface, Region area, POINT corner, const gdi::Surface& screen)
{
    // Cut to the screen, as rows and columns beyond it cannot be read. For a window at x = -20 the
    // copy starts at screen column 0, which is the window's column 20; the first 20 are not filled
    // from the screen.
    area.Offset(corner.x, corner.y) &= RECT {0, 0, screen.Width(), screen.Height()};
    for (const RECT& r : area.Rects())
        for (int y = r.top; y < r.bottom; ++y)
            std::copy(screen.Row(y) + r.left, screen.Row(y) + r.right, surface.Row(y - corner.y) + r.left - corner.x);
}

// A shown top-level window has pixels of its own. New ones begin as what the screen showed there, so that nothing
// flashes until the window has painted itself. Returns those it had, if it needs them no more.
std::unique_ptr<gdi::Surface> updateSurface(Window& w, const gdi::Surface* screenBefore)
{
    if (!IsTopLevel(w))
        return nullptr;
    // Handed to the caller instead of being freed here: the snapshot still points to this surface
    // and is compared with it later.
    if (!w.IsVisible())
        return std::move(w.surface);
    if (!w.surface)
        w.surface = std::make_unique<gdi::Surface>();
    // Just what goes beyond the old size is filled from the screen. From 100 to 120 wide at equal
    // height, that is a strip of 20 columns; the rest keeps its own pixels.
    Region fresh(w.Area());
    fresh -= RECT {0, 0, w.surface->Width(), w.surface->Height()};
    w.surface->Resize({w.Width(), w.Height()});
    if (screenBefore)
        copyFromScreen(*w.surface, std::move(fresh), {w.place.left, w.place.top}, *screenBefore);
    return nullptr;
}

void staleOnScreen(const Window& w, const Stand& before)
{
    if (!IsTopLevel(w))
        return;
    // Both places are marked: the old one shows what lay behind, the new one the window.
    if (before.shown)
        StaleOnScreen(before.place);
    if (w.IsVisible())
        StaleOnScreen(w.place);
}

// False when the window went meanwhile.
bool apply(Window& w, WINDOWPOS& p)
{
    LRESULT redraw = 0;
    // Comes before the snapshot, because the handler may change or destroy the window.
    const RECT client = askForClient(w, p, redraw);
    if (w.IsGone())
        return false;
    const bool repaints = !(p.flags & SWP_NOREDRAW);
    const Stand before = standOf(w, repaints);
    // Fetched before order, place and visibility change.
    const gdi::Surface* screenBefore = getsPixels(w, p) ? TheScreen() : nullptr;
    if (!(p.flags & SWP_NOZORDER))
        Reorder(w, p.hwndInsertAfter, !(p.flags & SWP_NOOWNERZORDER));
    w.place = {p.x, p.y, p.x + p.cx, p.y + p.cy};
    w.client = client;
    // The answer was in the parent's points; it is stored counted from the window's corner.
    OffsetRect(&w.client, -p.x, -p.y);
    if (p.flags & SWP_SHOWWINDOW)
        w.style |= WS_VISIBLE;
    if (p.flags & SWP_HIDEWINDOW)
        w.style &= ~WS_VISIBLE;
    // In a mirrored window children keep their distance from the right edge. If the client area
    // grows by 10, each must go 10 to the right in unmirrored points.
    const int wider = (client.right - client.left) - (before.client.right - before.client.left);
    const bool turns = wider && IsMirrored(w);
    for (Window* child = turns ? w.first : nullptr; child; child = child->next)
        OffsetRect(&child->place, wider, 0);
    // Held until the end of this method, so that no new surface can take the old address while the
    // two are compared.
    const auto unused = updateSurface(w, screenBefore);
    // Follows once place, style, order and surface are all set, and comes before repaint asks for
    // visible areas.
    LayoutChanged();

    const RECT &a = before.client, &b = w.client;
    const bool sameSize = a.right - a.left == b.right - b.left && a.bottom - a.top == b.bottom - b.top;
    const bool sameCorner = a.left == b.left && a.top == b.top;
    // Goes out with WM_WINDOWPOSCHANGED, where DefaultPositionChanged reads it to leave out
    // WM_SIZE; the next flag does the same for WM_MOVE.
    if (sameSize)
        p.flags |= kSameClientSize;
    if (sameCorner && before.place.left == p.x && before.place.top == p.y)
        p.flags |= kSameClientPlace;
    // Waiting areas beyond the new edges are cut off, and a hidden window waits for nothing.
    if (w.IsVisible())
        w.update &= w.Area();
    else
        w.update = {};
    staleOnScreen(w, before);
    if (repaints) {
        const UINT style = w.type->look.style;
        // Reasons to give up the old pixels: mirrored children moved, the window said so in its
        // answer, or its class redraws on a change of this width or height.
        const bool anew = turns || redraw & kPaintAnew || (style & CS_HREDRAW && a.right - a.left != b.right - b.left)
                          || (style & CS_VREDRAW && a.bottom - a.top != b.bottom - b.top);
        repaint(w, before, sameCorner && !(p.flags & SWP_NOCOPYBITS) && !anew);
        // A changed frame is stale even where its pixels could be kept, so it is added by itself,
        // without the children.
        if (p.flags & SWP_FRAMECHANGED)
            Invalidate(w, Region(w.Area()) -= w.client, RDW_FRAME | RDW_NOCHILDREN);
        PaintStaleFrame(w);
    }
    return !w.IsGone();
}

}

// WM_MOVE goes out before WM_SIZE, and its handler may destroy the window, hence the test between
// them.
void DefaultPositionChanged(Window& w, const WINDOWPOS& p)
{
    Pin pin(w);
    if (!(p.flags & kSameClientPlace))
        TellMove(w);
    if (!(p.flags & kSameClientSize) && !w.IsGone())
        TellSize(w);
}

void TellSize(Window& w)
{
    w.sizeToTell &= !w.IsVisible(); // a size that is told before, of a new menu bar for example, does not count
    const int how = w.state == ShowState::Maximized ? SIZE_MAXIMIZED : w.IsMinimized() ? SIZE_MINIMIZED : SIZE_RESTORED;
    SendMessage(w.handle, WM_SIZE, how, MAKELPARAM(w.client.right - w.client.left, w.client.bottom - w.client.top));
}

void TellMove(Window& w)
{
    // The client corner in the parent's points: a window at 100 with a frame of 4 tells 104.
    SendMessage(w.handle, WM_MOVE, 0, MAKELPARAM(w.place.left + w.client.left, w.place.top + w.client.top));
}
}

using namespace user;

BOOL SetWindowPos(HWND window, HWND after, int x, int y, int width, int height, UINT flags)
try {
    Window* w = FindOrFail(window);
    if (!w || w == Shared().desktop)
        return FALSE;
    Pin pin(*w);
    // In a mirrored parent x counts from the right. A new width alone therefore moves the left
    // edge too, so even with SWP_NOMOVE a new x is worked out and the flag dropped. If neither
    // place nor size changes, there is nothing to turn.
    if (IsMirrored(*w->parent) && !((flags & SWP_NOMOVE) && (flags & SWP_NOSIZE))) {
        const int wide = flags & SWP_NOSIZE ? w->Width() : std::max(width, 0);
        x = TurnedLeft(*w->parent, flags & SWP_NOMOVE ? TurnedLeft(*w->parent, w->place.left, w->Width()) : x, wide);
        y = flags & SWP_NOMOVE ? w->place.top : y;
        flags &= ~SWP_NOMOVE;
    }
    WINDOWPOS p {window, after, x, y, width, height, flags};
    // The handler may rewrite any field of `p`, which is why fillIn runs after it.
    if (!(flags & SWP_NOSENDCHANGING))
        SendMessage(window, WM_WINDOWPOSCHANGING, 0, reinterpret_cast<LPARAM>(&p));
    if (w->IsGone())
        return FALSE;
    fillIn(*w, p);
    const bool changes =
        (p.flags & kSameAll) != kSameAll || p.flags & (SWP_SHOWWINDOW | SWP_HIDEWINDOW | SWP_FRAMECHANGED);
    // The window went while the change was under way; there is nobody left to activate or to tell.
    if (changes && !apply(*w, p))
        return TRUE;
    if (!(p.flags & SWP_NOACTIVATE))
        Activate(*w, false);
    if (changes && !w->IsGone())
        SendMessage(window, WM_WINDOWPOSCHANGED, 0, reinterpret_cast<LPARAM>(&p));
    // Asked anew, since a handler may have shown the window again.
    if (p.flags & SWP_HIDEWINDOW && !w->IsGone() && !w->IsVisible())
        LoseFocusOf(*w);
    return TRUE;
} catch (const std::bad_alloc&) {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return FALSE;
}

BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint)
{
    return SetWindowPos(window, nullptr, x, y, width, height,
                        SWP_NOZORDER | SWP_NOACTIVATE | (repaint ? 0 : SWP_NOREDRAW));
}

BOOL BringWindowToTop(HWND window) { return SetWindowPos(window, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE); }

// --- several at once ---

using Positions = std::vector<WINDOWPOS>;

HDWP BeginDeferWindowPos(int count)
try {
    auto positions = std::make_unique<Positions>();
    // The count is a mere hint: 5000 reserves room for 1000, -1 for none, and the list grows as
    // needed.
    positions->reserve(static_cast<size_t>(std::clamp(count, 0, 1000)));
    const auto batch = static_cast<HDWP>(kernel::Register(kernel::Kind::DeferredPositions, positions.get()));
    // Let go only after the registration has succeeded; if that throws, the list is still freed.
    positions.release();
    return batch;
} catch (const std::bad_alloc&) {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return nullptr;
}

HDWP DeferWindowPos(HDWP batch, HWND window, HWND after, int x, int y, int width, int height, UINT flags)
{
    auto* positions = kernel::Find<Positions>(batch, kernel::Kind::DeferredPositions);
    if (!positions || !FindOrFail(window))
        return nullptr;
    // Nothing moves yet; the request is kept as it is, and EndDeferWindowPos passes it on.
    positions->push_back({window, after, x, y, width, height, flags});
    return batch;
}

BOOL EndDeferWindowPos(HDWP batch)
{
    // Takes the list over from the handle and frees it on return.
    const std::unique_ptr<Positions> positions(kernel::Find<Positions>(batch, kernel::Kind::DeferredPositions));
    if (!positions) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    // Comes before the moves, so that a handler they call can no longer find this batch by its
    // handle.
    kernel::Unregister(batch);
    // One by one, in the order they were added; a window that has gone meanwhile does not stop the
    // rest.
    for (const WINDOWPOS& p : *positions)
        SetWindowPos(p.hwnd, p.hwndInsertAfter, p.x, p.y, p.cx, p.cy, p.flags);
    return TRUE;
}

// --- another parent ---

HWND SetParent(HWND child, HWND parent)
{
    Window* w = FindOrFail(child);
    Window* to = parent ? FindOrFail(parent) : Shared().desktop;
    // A window cannot go into itself or into something inside it, as the tree would become a ring.
    // The desktop has no parent and stays where it is.
    if (!w || !to || !w->parent || IsWithin(to, *w)) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    const HWND old = w->parent->handle;
    if (to == w->parent)
        return old;
    Pin pin(*w);
    // Hidden while it changes parents, so that the old place is repainted under the old parent.
    bool visible = ShowWindow(child, SW_HIDE);
    visible |= ShowWindow(child, SW_HIDE) != FALSE; // who lost the focus by it may have had it shown again
    if (w->IsGone() || !IsWindow(to->handle))
        return old;
    Unlink(*w);
    // Enters at the top of its new siblings, still hidden.
    Link(*w, *to, nullptr);
    LayoutChanged();
    // Showing it through SetWindowPos also gives it a surface if it has just become a top-level
    // window.
    if (visible)
        SetWindowPos(child, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
    return old;
}
