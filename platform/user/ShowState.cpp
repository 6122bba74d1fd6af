// Showing, hiding, minimizing and maximizing.
#include "user/Asking.h"
#include "user/Focus.h"
#include "user/Frame.h"
#include "user/Placement.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

constexpr int kIconicWidth = 160;
constexpr LPARAM kParentClosing = 1, kParentOpening = 3;

// Even a top-level window needs a parent here, since the parent's client area is referred to
// first, so the desktop itself must not come in.
SIZE roomFor(const Window& w)
{
    const RECT& c = w.parent->client;
    return IsTopLevel(w) ? kernel::Facts().screen : SIZE {c.right - c.left, c.bottom - c.top};
}

// Each other minimized, visible sibling takes a slot, from the left and from the bottom row
// upwards. In a room 400 wide, two slots of 160 fit: the second sibling makes 2 * 160 + 160 = 480,
// so the count goes back to column 0 of row 2.
RECT iconicPlace(const Window& w)
{
    const SIZE room = roomFor(w);
    const int height = kernel::Facts().caption + 2 * kernel::Facts().sizingFrame;
    int column = 0, row = 1;
    for (const Window* each = w.parent->first; each; each = each->next)
        if (each != &w && each->IsMinimized() && each->IsVisible()
            && ++column * kIconicWidth + kIconicWidth > room.cx) {
            column = 0;
            ++row;
        }
    const int x = column * kIconicWidth, y = room.cy - row * height;
    return {x, y, x + kIconicWidth, y + height};
}

void enter(Window& w, ShowState state)
{
    // Saved only when leaving the normal state, so going from maximized to minimized keeps the
    // place to restore to.
    if (w.state == ShowState::Normal)
        w.normal = w.place;
    // Set on the way from maximized to minimized and cleared by any other change.
    w.wasMaximized = state == ShowState::Minimized && w.state == ShowState::Maximized;
    w.state = state;
    w.style &= ~(WS_MINIMIZE | WS_MAXIMIZE);
    w.style |= state == ShowState::Minimized ? WS_MINIMIZE : state == ShowState::Maximized ? WS_MAXIMIZE : 0;
}

// Pop-ups vanish with a minimized owner and come back with it.
void showOwned(const Window& owner, bool show)
{
    for (HWND each : Children(*Shared().desktop)) {
        Window* w = Find(each);
        if (!w || w->owner != &owner || w->IsVisible() == show || (show && !w->hiddenByOwner))
            continue;
        // Marks those hidden here, so that a pop-up the program hid itself stays hidden when the
        // owner returns. It is set before the messages, after which w may be gone.
        w->hiddenByOwner = !show;
        SendMessage(each, WM_SHOWWINDOW, show, show ? kParentOpening : kParentClosing);
        SetWindowPos(each, nullptr, 0, 0, 0, 0,
                     (show ? SWP_SHOWWINDOW : SWP_HIDEWINDOW) | SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER
                         | SWP_NOACTIVATE);
    }
}

RECT placeFor(Window& w, ShowState state)
{
    if (state == ShowState::Minimized)
        return iconicPlace(w);
    if (state == ShowState::Normal)
        return w.normal;
    // Asks the window through WM_GETMINMAXINFO, so its code may run and destroy it; change()
    // checks for that.
    const MINMAXINFO limits = LimitsOf(w);
    const POINT at = limits.ptMaxPosition, size = limits.ptMaxSize;
    return {at.x, at.y, at.x + size.x, at.y + size.y};
}

void change(Window& w, ShowState state, UINT flags)
{
    if (w.state == state) {
        SetWindowPos(w.handle, HWND_TOP, 0, 0, 0, 0, flags | SWP_NOMOVE | SWP_NOSIZE);
        return;
    }
    Pin pin(w);
    const ShowState old = w.state;
    const RECT place = placeFor(w, state);
    if (w.IsGone())
        return;
    // Comes before SetWindowPos(), which changes the place that enter() may have to save, and lets
    // messages sent from there find the new state.
    enter(w, state);
    if (state == ShowState::Minimized)
        showOwned(w, false);
    SetWindowPos(w.handle, HWND_TOP, place.left, place.top, place.right - place.left, place.bottom - place.top,
                 flags | SWP_FRAMECHANGED);
    if (w.IsGone())
        return;
    if (old == ShowState::Minimized)
        showOwned(w, true);
    else if (state == ShowState::Minimized)
        LoseFocusOf(w);
}

ShowState stateFor(const Window& w, int how)
{
    switch (how) {
    case SW_SHOWMINIMIZED:
    case SW_MINIMIZE:
    case SW_SHOWMINNOACTIVE: return ShowState::Minimized;
    case SW_SHOWMAXIMIZED: return ShowState::Maximized;
    case SW_RESTORE:
        // Restoring a minimized window that was maximized maximizes it again. enter() then clears
        // wasMaximized, so a second SW_RESTORE gives the normal state.
        if (w.wasMaximized)
            return ShowState::Maximized;
        [[fallthrough]];
    case SW_SHOWNORMAL:
    case SW_SHOWDEFAULT:
    case SW_SHOWNOACTIVATE: return ShowState::Normal;
    }
    return w.state;
}

bool activates(const Window& w, int how)
{
    return !w.IsChild() && how != SW_SHOWNOACTIVATE && how != SW_SHOWNA && how != SW_SHOWMINNOACTIVE
           && how != SW_MINIMIZE;
}

}

MINMAXINFO LimitsOf(Window& w)
{
    const auto& facts = kernel::Facts();
    const SIZE room = roomFor(w);
    const RECT frame = FrameOf(w.style, w.exStyle, false);
    const int edge = w.style & WS_THICKFRAME ? facts.sizingFrame : 0;
    MINMAXINFO limits {};
    // With a sizing frame of 4 and a room of 800 by 600, this is 808 by 608 at -4, -4, so the
    // frame lies outside the room.
    limits.ptMaxSize = {room.cx + 2 * edge, room.cy + 2 * edge};
    limits.ptMaxPosition = {-edge, -edge};
    limits.ptMinTrackSize = {frame.left + frame.right + 104, frame.top + frame.bottom};
    limits.ptMaxTrackSize = {facts.screen.cx + 12, facts.screen.cy + 12};
    // The window may change any of these defaults. It may also be gone afterwards, so only the
    // local copy is used.
    SendMessage(w.handle, WM_GETMINMAXINFO, 0, reinterpret_cast<LPARAM>(&limits));
    return limits;
}

void DefaultPositionChanging(Window& w, WINDOWPOS& p)
{
    if (p.flags & SWP_NOSIZE || (!(w.style & WS_THICKFRAME) && w.style & (WS_CHILD | WS_POPUP)) || w.IsMinimized())
        return;
    const MINMAXINFO limits = LimitsOf(w);
    const POINT low = limits.ptMinTrackSize, high = limits.ptMaxTrackSize;
    // The lower limit wins if the two conflict, and it counts as at least 0: with a lower limit of
    // 120 and an upper one of 100, a width of 300 becomes 120.
    p.cx = std::max(std::min(p.cx, high.x), std::max(low.x, 0));
    p.cy = std::max(std::min(p.cy, high.y), std::max(low.y, 0));
}
}

using namespace user;

BOOL ShowWindow(HWND window, int how)
try {
    Window* w = FindOrFail(window);
    if (!w || w == Shared().desktop)
        return FALSE;
    const bool was = w->IsVisible(), show = how != SW_HIDE;
    const ShowState state = stateFor(*w, how);
    // Nothing would change, so nothing is sent. SW_SHOWNORMAL and SW_RESTORE go on, since they may
    // still raise and activate the window.
    if (was == show && state == w->state && how != SW_SHOWNORMAL && how != SW_RESTORE)
        return was;
    Pin pin(*w);
    if (was != show)
        SendMessage(window, WM_SHOWWINDOW, show, 0);
    if (w->IsGone())
        return was;
    const bool activate = show && activates(*w, how);
    // Hiding passes the present state, so change() leaves place and state alone.
    change(*w, show ? state : w->state,
           (show ? SWP_SHOWWINDOW : SWP_HIDEWINDOW) | (activate ? 0 : SWP_NOACTIVATE)
               | (w->IsChild() || !activate ? SWP_NOZORDER : 0));
    if (!w->IsGone() && show && w->sizeToTell) {
        TellSize(*w);
        if (!w->IsGone())
            TellMove(*w);
    }
    return was;
} catch (const std::bad_alloc&) {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return FALSE;
}

BOOL IsWindowVisible(HWND window)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    // Every window up to the topmost must be visible; one hidden parent is enough for FALSE.
    for (; w && w->IsVisible(); w = w->parent)
        if (!w->parent)
            return TRUE;
    return FALSE;
}

BOOL IsIconic(HWND window)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    return w && w->IsMinimized();
}

BOOL IsZoomed(HWND window)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    return w && w->state == ShowState::Maximized;
}

BOOL GetWindowPlacement(HWND window, WINDOWPLACEMENT* placement)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    if (!w || !placement)
        return FALSE;
    const int edge = w->style & WS_THICKFRAME ? kernel::Facts().sizingFrame : 0;
    *placement = {sizeof *placement, 0,
                  SW_SHOWNORMAL,     {-1, -1},
                  {-edge, -edge},    w->state == ShowState::Normal ? w->place : w->normal};
    if (w->IsMinimized())
        placement->showCmd = SW_SHOWMINIMIZED;
    else if (w->state == ShowState::Maximized)
        placement->showCmd = SW_SHOWMAXIMIZED;
    return TRUE;
}
