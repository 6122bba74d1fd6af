/*
 * Moves activation and the keyboard focus between windows and tells the windows concerned. Both
 * are handles in Shared(). Activate lets the old window go through deactivate, records and raises
 * the new one, and gives it the focus unless that is inside already; SetFocus activates the
 * top-level window first if need be. Messages sent on the way may run program code that changes
 * this state or destroys windows, so the handles are compared again between steps.
 */
#include "user/Focus.h"

#include "user/Asking.h"

#include "user/Input.h"
#include "user/InputState.h"
#include "user/Menus.h"
#include "user/Tree.h"

namespace user {
namespace {

HWND focusable(Window* w)
{
    // A minimized or disabled window on the way up to the top-level one rules out the focus for
    // everything inside it. Owners are not asked.
    for (Window* each = w; each && each->parent; each = each->parent) {
        if (each->IsMinimized() || each->style & WS_DISABLED)
            return nullptr;
        if (!each->IsChild())
            break;
    }
    return w ? w->handle : nullptr;
}

// Whoever sets the focus inside these messages has the last word.
void moveFocus(HWND to)
{
    HWND& focus = Shared().focus;
    const HWND old = focus;
    if (old == to)
        return;
    // Recorded before the messages, so that GetFocus answers the new window during WM_KILLFOCUS.
    focus = to;
    if (IsWindow(old))
        SendMessage(old, WM_KILLFOCUS, reinterpret_cast<WPARAM>(to), 0);
    // If WM_KILLFOCUS moved the focus elsewhere, that nested call has already told the right
    // window.
    if (focus == to && IsWindow(to))
        SendMessage(to, WM_SETFOCUS, reinterpret_cast<WPARAM>(old), 0);
}

void tellProgram(bool active)
{
    static bool told;
    // Going from one window of the program to another sends nothing; only a real change does.
    if (std::exchange(told, active) == active)
        return;
    for (HWND each : Children(*Shared().desktop))
        if (IsWindow(each))
            SendMessage(each, WM_ACTIVATEAPP, active, GetCurrentThreadId());
}

// Nobody is active while the old window hears that it no longer is: it may well end itself then.
// False when another window was activated meanwhile.
bool deactivate(HWND next)
{
    EndMenus();
    HWND& active = Shared().active;
    const HWND old = active;
    if (!old)
        return true;
    SendMessage(old, WM_NCACTIVATE, FALSE, 0);
    // The handler activated another window or none; only with none may the caller go on.
    if (active != old)
        return !active;
    active = nullptr;
    SendMessage(old, WM_ACTIVATE, WA_INACTIVE, reinterpret_cast<LPARAM>(next));
    return !active;
}

bool canFollow(const Window& w)
{
    // Tool windows are passed over only when a successor is sought; Activate itself takes them.
    return w.IsVisible() && !(w.style & WS_DISABLED) && !w.IsChild() && !w.IsMinimized()
           && !(w.exStyle & (WS_EX_NOACTIVATE | WS_EX_TOOLWINDOW));
}

Window* successor(const Window& gone)
{
    // The nearest usable owner comes first, so closing a dialog leads back to the window it
    // belongs to. Only then are the other top-level windows tried in their order.
    for (Window* owner = gone.owner; owner; owner = owner->owner)
        if (!owner->IsEnding() && canFollow(TopLevel(*owner)))
            return &TopLevel(*owner);
    for (Window* w = Shared().desktop->first; w; w = w->next)
        if (w != &gone && !w->IsEnding() && canFollow(*w))
            return w;
    return nullptr;
}

void activateNone()
{
    if (!deactivate(nullptr))
        return;
    tellProgram(false);
    // WM_ACTIVATEAPP may have activated a window, which then keeps its focus.
    if (!Shared().active)
        moveFocus(nullptr);
}

}

bool Activate(Window& top, bool byMouse)
{
    State& state = Shared();
    if (top.IsChild() || top.IsEnding())
        return false;
    if (state.active == top.handle)
        return true;
    // The messages below may destroy the window, yet `top` is still asked afterwards whether it is
    // gone.
    Pin pin(top);
    const HWND old = state.active, next = top.handle;
    // A handler may have activated this very window already, which counts as success.
    if (!deactivate(next) || top.IsGone())
        return state.active == next;
    state.active = next;
    state.foreground = true;
    SetWindowPos(next, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    tellProgram(true);
    if (state.active == next)
        SendMessage(next, WM_NCACTIVATE, TRUE, 0);
    if (state.active == next)
        SendMessage(next, WM_ACTIVATE, byMouse ? WA_CLICKACTIVE : WA_ACTIVE, reinterpret_cast<LPARAM>(old));
    // A handler of WM_ACTIVATE may have chosen a control, as a dialog does; the window itself gets
    // the focus only if none inside has it.
    if (state.active == next && !top.IsGone() && !IsWithin(Find(state.focus), top))
        moveFocus(focusable(&top));
    return state.active == next;
}

void LoseFocusOf(Window& w)
{
    if (Shared().active == w.handle) {
        if (Window* next = successor(w))
            Activate(*next, false);
        else
            activateNone();
    }
    // Activating a successor usually moves the focus too; what follows is for a focus still
    // inside.
    if (!IsWithin(Find(Shared().focus), w))
        return;
    moveFocus(w.IsChild() && w.parent != Shared().desktop && !(w.style & WS_DISABLED) ? focusable(w.parent) : nullptr);
}

void input::SwitchProgram(bool here)
{
    static HWND last;
    State& state = Shared();
    if (state.foreground == here)
        return;
    state.foreground = here;
    if (!here) {
        // Read before activateNone clears it; it is activated again on return if it still exists
        // and nothing else is active.
        last = state.active;
        activateNone();
    } else if (Window* w = Find(last); w && !state.active) {
        Activate(*w, false);
    }
}
}

using namespace user;

HWND SetFocus(HWND window)
try {
    State& state = Shared();
    const HWND old = state.focus;
    if (!window) {
        moveFocus(nullptr);
        return old;
    }
    Window* w = FindOrFail(window);
    if (!w || !focusable(w) || w->IsEnding())
        return nullptr;
    Window& top = TopLevel(*w);
    if (!top.IsChild() && state.active != top.handle && !Activate(top, false))
        return nullptr;
    // Activation sent messages, in which the window may have been destroyed.
    if (!IsWindow(window))
        return nullptr;
    moveFocus(window);
    return old;
} catch (const std::bad_alloc&) {
    SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    return nullptr;
}

HWND GetFocus() { return Shared().focus; }
HWND GetActiveWindow() { return Shared().active; }
HWND GetForegroundWindow() { return Shared().foreground ? Shared().active : nullptr; }

HWND SetActiveWindow(HWND window)
{
    const HWND old = Shared().active;
    Window* w = FindOrFail(window);
    return w && Activate(*w, false) ? old : nullptr;
}

BOOL SetForegroundWindow(HWND window)
{
    // A control stands for its top-level window here, while SetActiveWindow fails for a child.
    Window* w = FindOrFail(window);
    return w && Activate(TopLevel(*w), false);
}

BOOL EnableWindow(HWND window, BOOL enable)
{
    Window* w = FindOrFail(window);
    if (!w)
        return FALSE;
    const bool was = !(w->style & WS_DISABLED);
    // The answer tells whether the window was disabled before. Without a change no message is
    // sent.
    if (was == !!enable)
        return !was;
    Pin pin(*w);
    if (!enable) {
        // Sent while the window is still enabled, so that it can give up a drag or a menu
        // properly.
        SendMessage(window, WM_CANCELMODE, 0, 0);
        if (const HWND held = GetCapture(); held && IsChild(window, held)) // a dialog comes: it gets the release
            SendMessage(held, WM_CANCELMODE, 0, 0);
        if (w->IsGone())
            return FALSE;
        w->style |= WS_DISABLED;
        // Only the window's own focus is taken; one in a child stays there.
        if (Find(Shared().focus) == w)
            moveFocus(nullptr);
        EndCaptureOf(*w);
    } else {
        w->style &= ~WS_DISABLED;
    }
    if (!w->IsGone())
        SendMessage(window, WM_ENABLE, !!enable, 0);
    return !was;
}

BOOL IsWindowEnabled(HWND window)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    return w && !(w->style & WS_DISABLED);
}
