/*
 * Finds the window under a screen point and keeps the state that hangs on the pointer: capture,
 * the running press, one request for hover or leave messages, and the cursor. AimAt lets a
 * capturing window go before the search, while WindowAt searches without sending any message.
 * Presses and capture are tied together: BeginPress takes the capture, and a change of capture
 * cancels the press still held in g_press. TrackMouseEvent fills g_tracking, which the hover timer
 * and TellLeaving then use up.
 */
#include "user/Input.h"
#include "user/InputState.h"

namespace user {
namespace {

std::shared_ptr<Press> g_press;
HCURSOR g_cursor;

bool hasPixel(const Window& w, POINT at)
{
    if (!(w.layer.flags & LWA_COLORKEY) || !w.surface)
        return true;
    // A COLORREF has red in its lowest byte, the surface has it in bits 16 to 23. So the key
    // RGB(255, 0, 0), 0x0000FF, is compared as 0xFF0000, and the pixel's top byte is masked off.
    const COLORREF key = w.layer.key;
    const uint32_t pixel = w.surface->Row(at.y)[at.x];
    return (pixel & 0xFFFFFF) != static_cast<uint32_t>(GetRValue(key) << 16 | GetGValue(key) << 8 | GetBValue(key));
}

// Whether the window has something there, a point of the parent's client area.
bool covers(const Window& w, POINT p)
{
    if (!w.IsVisible() || !PtInRect(&w.place, p))
        return false;
    const POINT inside {p.x - w.place.left, p.y - w.place.top};
    if (w.shape && !w.shape->Contains(inside))
        return false;
    if (!(w.exStyle & WS_EX_LAYERED))
        return true;
    // A layered window without any layer flags counts as not there, as does a transparent one.
    return !(w.exStyle & WS_EX_TRANSPARENT) && w.layer.flags && hasPixel(w, inside);
}

// Topmost first, children before what they lie on; `asked` says whether the windows are asked, too.
Aim findUnder(Window& parent, POINT p, POINT screen, bool asked)
{
    for (Window* w = parent.first; w; w = w->next) {
        const bool disabled = w->style & WS_DISABLED;
        // A disabled child is passed over, so the point falls to what lies behind it or to its
        // parent. A disabled window that is no child ends the search with HTERROR instead.
        if (!covers(*w, p) || (disabled && w->IsChild()))
            continue;
        if (disabled)
            return {w->handle, HTERROR};
        // Held because the hit test below runs the window's own code, which may destroy it, and
        // IsGone and `next` are read afterwards.
        Pin pin(*w);
        // `place` counts from the parent's client area and `client` from the window's corner. With
        // p.x 120, place.left 100 and client.left 4, the point lies at 16.
        const POINT inside {p.x - w->place.left - w->client.left, p.y - w->place.top - w->client.top};
        const RECT client {0, 0, w->client.right - w->client.left, w->client.bottom - w->client.top};
        // A window that went away while its children were asked ends the search with an empty
        // answer, as its siblings can no longer be relied on.
        if (!w->IsMinimized() && PtInRect(&client, inside))
            if (const Aim inner = findUnder(*w, inside, screen, asked); inner.window || w->IsGone())
                return inner;
        if (!asked)
            return {w->handle, HTCLIENT};
        const auto hit = static_cast<int>(SendMessage(w->handle, WM_NCHITTEST, 0, MAKELPARAM(screen.x, screen.y)));
        if (w->IsGone())
            return {};
        // HTTRANSPARENT sends the search on to the next sibling below.
        if (hit != HTTRANSPARENT)
            return {w->handle, hit};
    }
    return {};
}

}

Aim AimAt(POINT screen)
{
    State& state = Shared();
    if (state.capture)
        return {state.capture, HTCLIENT};
    return findUnder(*state.desktop, screen, screen, true);
}

HWND WindowAt(POINT screen) { return findUnder(*Shared().desktop, screen, screen, false).window; }

// --- presses ---

std::shared_ptr<Press> CurrentPress() { return g_press; }

void BeginPress(HWND window, std::shared_ptr<Press> press)
{
    // The old press ends first, since that releases the capture. The new one is stored only after
    // SetCapture, because a change of capture cancels whatever g_press holds.
    EndPress(true);
    SetCapture(window);
    g_press = std::move(press);
}

void EndPress(bool cancelled)
{
    // g_press is emptied before the capture is released: changeCapture calls back here when it
    // finds a press, and End would run twice.
    const auto press = std::move(g_press);
    g_press = nullptr;
    if (!press)
        return;
    ReleaseCapture();
    press->End(TheInput().pointer, cancelled);
}

void EndCaptureOf(Window& w)
{
    if (Shared().capture == w.handle)
        ReleaseCapture();
}

// --- leaving and resting ---

namespace {

struct Tracking
{
    HWND window;
    DWORD flags;
    DWORD hoverTime;
    POINT rest;
} g_tracking;

bool isOver(const Tracking& tracking, const Aim& aim)
{
    // The kinds must agree too: a request with TME_NONCLIENT holds only while the hit is something
    // other than HTCLIENT.
    return tracking.window == aim.window && !(tracking.flags & TME_NONCLIENT) == (aim.hit == HTCLIENT);
}

void hover(HWND window)
{
    // The timer serves once. The request may have been dropped or moved to another window since it
    // was set, hence the test that follows.
    KillSystemTimer(window, &hover);
    if (g_tracking.window != window || !(g_tracking.flags & TME_HOVER))
        return;
    POINT at = TheInput().pointer;
    ScreenToClient(window, &at);
    g_tracking.flags &= ~TME_HOVER;
    PostMessage(window, WM_MOUSEHOVER, HeldKeys(), MAKELPARAM(at.x, at.y));
}

void stopTracking(DWORD flags)
{
    g_tracking.flags &= ~flags;
    // Must come before the record is cleared, which would lose the window that the timer belongs
    // to.
    if (flags & TME_HOVER)
        KillSystemTimer(g_tracking.window, &hover);
    if (!(g_tracking.flags & (TME_HOVER | TME_LEAVE)))
        g_tracking = {};
}

}

bool TellLeaving(const Aim& aim)
{
    if (!g_tracking.window)
        return false;
    if (isOver(g_tracking, aim)) {
        const POINT at = TheInput().pointer;
        // Small movements count as resting. With a doubleClickSlack of 4 the pointer may stray 2
        // points; at 3 the rest point moves along and the hover time starts anew.
        const int slack = kernel::Facts().doubleClickSlack / 2;
        if (g_tracking.flags & TME_HOVER
            && (abs(at.x - g_tracking.rest.x) > slack || abs(at.y - g_tracking.rest.y) > slack)) {
            g_tracking.rest = at;
            SetSystemTimer(g_tracking.window, &hover, static_cast<int>(g_tracking.hoverTime));
        }
        return false;
    }
    // Copied because stopTracking wipes the record. The result tells whether a leave message was
    // posted, not whether the pointer left.
    const Tracking left = g_tracking;
    stopTracking(TME_HOVER | TME_LEAVE);
    if (!(left.flags & TME_LEAVE))
        return false;
    return PostMessage(left.window, left.flags & TME_NONCLIENT ? WM_NCMOUSELEAVE : WM_MOUSELEAVE, 0, 0);
}
}

using namespace user;

BOOL TrackMouseEvent(TRACKMOUSEEVENT* event)
{
    if (!event || event->cbSize != sizeof *event)
        return FALSE;
    if (event->dwFlags & TME_QUERY) {
        event->hwndTrack = g_tracking.window;
        event->dwFlags = g_tracking.flags;
        event->dwHoverTime = g_tracking.hoverTime;
        return TRUE;
    }
    if (!FindOrFail(event->hwndTrack))
        return FALSE;
    const DWORD wanted = event->dwFlags & (TME_HOVER | TME_LEAVE);
    if (event->dwFlags & TME_CANCEL) {
        if (g_tracking.window == event->hwndTrack)
            stopTracking(wanted);
        return TRUE;
    }
    const DWORD place = event->dwFlags & TME_NONCLIENT;
    // There is one request at a time: another window or area replaces the old one without a leave
    // message, while the same one gains the new flags.
    if (g_tracking.window != event->hwndTrack || (g_tracking.flags & TME_NONCLIENT) != place)
        stopTracking(TME_HOVER | TME_LEAVE);
    g_tracking.window = event->hwndTrack;
    g_tracking.flags |= wanted | place;
    if (wanted & TME_HOVER) {
        const DWORD time = event->dwHoverTime;
        // Both 0 and HOVER_DEFAULT stand for the system's hover time.
        g_tracking.hoverTime = time && time != HOVER_DEFAULT ? time : static_cast<DWORD>(kernel::Facts().hoverTime);
        g_tracking.rest = TheInput().pointer;
        SetSystemTimer(event->hwndTrack, &hover, static_cast<int>(g_tracking.hoverTime));
    }
    if (WindowAt(TheInput().pointer) != event->hwndTrack && !Shared().capture)
        TellLeaving({}); // it is not even there
    return TRUE;
}

BOOL _TrackMouseEvent(TRACKMOUSEEVENT* event) { return TrackMouseEvent(event); }

// --- capture ---

static HWND changeCapture(HWND window)
{
    State& state = Shared();
    const HWND old = state.capture;
    if (old == window)
        return old;
    // Set before the message goes out, so that a handler of WM_CAPTURECHANGED that calls
    // GetCapture gets the new window.
    state.capture = window;
    state.pointerStale = true;
    if (IsWindow(old))
        SendMessage(old, WM_CAPTURECHANGED, 0, reinterpret_cast<LPARAM>(window));
    if (g_press) // another took the pointer away from it
        EndPress(true);
    return old;
}

HWND SetCapture(HWND window)
{
    if (window && !FindOrFail(window))
        return nullptr;
    return changeCapture(window);
}

BOOL ReleaseCapture()
{
    changeCapture(nullptr);
    return TRUE;
}

HWND GetCapture() { return Shared().capture; }

// --- the pointer and its look ---

HWND WindowFromPoint(POINT screen)
{
    const Aim aim = findUnder(*Shared().desktop, screen, screen, true);
    return aim.window ? aim.window : GetDesktopWindow();
}

HCURSOR SetCursor(HCURSOR cursor) { return std::exchange(g_cursor, cursor); }
HCURSOR GetCursor() { return g_cursor; }

BOOL GetCursorPos(POINT* at)
{
    if (!at)
        return FALSE;
    *at = TheInput().pointer;
    return TRUE;
}

BOOL ClipCursor(const RECT* cage)
{
    TheInput().cage = cage ? *cage : RECT {};
    // Puts the pointer through MovePointer again at its present place, now that the cage is set.
    if (cage)
        SetCursorPos(TheInput().pointer.x, TheInput().pointer.y);
    return TRUE;
}

UINT GetDoubleClickTime() { return static_cast<UINT>(kernel::Facts().doubleClickTime); }

// Whether the person drags from there: the pointer leaves a small square before the button is let go.
BOOL DragDetect(HWND window, POINT from)
{
    if (!FindOrFail(window))
        return FALSE;
    const int slack = kernel::Facts().dragSlack;
    SetCapture(window);
    MSG message {};
    // Ends without a drag when a handler takes the capture away, on WM_QUIT and when GetMessage
    // fails.
    while (GetCapture() == window && GetMessage(&message, nullptr, 0, 0) > 0) {
        const bool key = message.message == WM_KEYDOWN && message.wParam == VK_ESCAPE;
        if (message.message == WM_LBUTTONUP || key)
            break;
        if (message.message == WM_MOUSEMOVE) {
            // With a dragSlack of 4 and from.x 100, the pointer at 104 is no drag yet, at 105 it
            // is. Both points are in screen coordinates.
            if (abs(message.pt.x - from.x) > slack || abs(message.pt.y - from.y) > slack) {
                ReleaseCapture();
                return TRUE;
            }
            continue;
        }
        DispatchMessage(&message);
    }
    // This loop has swallowed WM_QUIT, so it is posted again for the caller's loop to end on.
    if (message.message == WM_QUIT)
        PostQuitMessage(static_cast<int>(message.wParam));
    ReleaseCapture();
    return FALSE;
}

BOOL SetCursorPos(int x, int y)
{
    input::MovePointer({x, y});
    return TRUE;
}
