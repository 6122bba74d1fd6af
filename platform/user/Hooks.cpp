/*
 * Keeps the installed hooks in one list and calls them for messages. A call reaches only the first
 * hook that fits the kind and the current thread; that procedure decides whether the next one
 * hears of it, through CallNextHookEx. Each hook is also registered under a handle, by which it is
 * found again and removed. g_watched sums up whether Watch has a listener, and is refreshed
 * whenever the observer or the list changes.
 */
#include "user/Queue.h"
#include "user/Trace.h"

namespace user {

bool g_watched;

namespace {

// Owned by the list from installation until UnhookWindowsHookEx. A thread of 0 means the hook
// serves every thread.
struct Hook
{
    HHOOK handle;
    int kind;
    HOOKPROC procedure;
    DWORD thread;
};

MessageObserver g_observer;

// The newest first: it is asked first and passes on to the next.
std::vector<Hook*>& hooks()
{
    static auto* const all = new std::vector<Hook*>;
    return *all;
}

Hook* nextOf(int kind, const Hook* after)
{
    const DWORD thread = ThisQueue().thread;
    // Without `after` the search begins at the front. Otherwise the flag turns true only once
    // `after` has been passed, so a hook never finds itself.
    bool reached = !after;
    for (Hook* each : hooks()) {
        if (reached && each->kind == kind && (!each->thread || each->thread == thread))
            return each;
        reached |= each == after;
    }
    return nullptr;
}

}

void UpdateWatched() { g_watched = g_observer || HasHooks(WH_CALLWNDPROC); }

void ObserveMessages(MessageObserver observer)
{
    g_observer = observer;
    UpdateWatched();
}

void Watch(const Window& w, UINT message, WPARAM wParam, LPARAM lParam, bool posted)
{
    // Read before the observer runs, so that `w` is not needed once foreign code has been called.
    const HWND window = w.handle;
    if (g_observer)
        g_observer({window, message, wParam, lParam, posted});
    if (!posted && HasHooks(WH_CALLWNDPROC)) {
        CWPSTRUCT call {lParam, wParam, message, window};
        CallHooks(WH_CALLWNDPROC, HC_ACTION, 0, reinterpret_cast<LPARAM>(&call));
    }
}

// Looks at the kind alone. It may say true for a hook of another thread, in which case CallHooks
// finds nothing and returns 0.
bool HasHooks(int kind)
{
    for (const Hook* each : hooks())
        if (each->kind == kind)
            return true;
    return false;
}

LRESULT CallHooks(int kind, int code, WPARAM wParam, LPARAM lParam)
{
    const Hook* hook = nextOf(kind, nullptr);
    return hook ? hook->procedure(code, wParam, lParam) : 0;
}

bool HooksRefuse(MSG& m, bool removed)
{
    if (hooks().empty())
        return false;
    const int code = removed ? HC_ACTION : HC_NOREMOVE;
    const bool key =
        m.message == WM_KEYDOWN || m.message == WM_KEYUP || m.message == WM_SYSKEYDOWN || m.message == WM_SYSKEYUP;
    if (key && CallHooks(WH_KEYBOARD, code, m.wParam, m.lParam))
        return true;
    const bool pointer = (m.message >= WM_MOUSEFIRST && m.message <= WM_MOUSELAST)
                         || (m.message >= WM_NCMOUSEMOVE && m.message <= WM_NCMBUTTONDBLCLK);
    if (pointer && HasHooks(WH_MOUSE)) {
        struct // what a mouse hook gets
        {
            POINT pt;
            HWND hwnd;
            UINT wHitTestCode;
            ULONG_PTR dwExtraInfo;
        } event {m.pt, m.hwnd, m.message < WM_MOUSEFIRST ? static_cast<UINT>(m.wParam) : HTCLIENT, 0};
        if (CallHooks(WH_MOUSE, code, m.message, reinterpret_cast<LPARAM>(&event)))
            return true;
    }
    // Reached only when no keyboard or mouse hook refused. This hook may rewrite `m` through the
    // pointer, but its answer is not asked.
    CallHooks(WH_GETMESSAGE, HC_ACTION, removed ? PM_REMOVE : PM_NOREMOVE, reinterpret_cast<LPARAM>(&m));
    return false;
}
}

using namespace user;

HHOOK SetWindowsHookEx(int kind, HOOKPROC procedure, HINSTANCE, DWORD thread)
{
    if (!procedure) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    auto* hook = new Hook {nullptr, kind, procedure, thread};
    hook->handle = static_cast<HHOOK>(kernel::Register(kernel::Kind::Hook, hook));
    if (!hook->handle) {
        delete hook;
        return nullptr;
    }
    hooks().insert(hooks().begin(), hook);
    UpdateWatched();
    return hook->handle;
}

BOOL UnhookWindowsHookEx(HHOOK handle)
{
    Hook* hook = kernel::Find<Hook>(handle, kernel::Kind::Hook);
    if (!hook) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    // The handle goes first so that no lookup can reach the deleted hook; the flag comes last
    // because it is worked out from the list.
    kernel::Unregister(handle);
    std::erase(hooks(), hook);
    delete hook;
    UpdateWatched();
    return TRUE;
}

LRESULT CallNextHookEx(HHOOK handle, int code, WPARAM wParam, LPARAM lParam)
{
    const Hook* hook = kernel::Find<Hook>(handle, kernel::Kind::Hook);
    // A handle that is no longer registered ends the chain with 0.
    const Hook* next = hook ? nextOf(hook->kind, hook) : nullptr;
    return next ? next->procedure(code, wParam, lParam) : 0;
}
