#include "windows/Hooks.h"

#include <mutex>

namespace {

// Who watches through one hook. Never destroyed, since windows may end later than the module's statics; only the hook
// goes with the module.
template <class Watcher> class Watchers
{
public:
    Watchers(int kind, HOOKPROC procedure) : m_hook(SetWindowsHookEx(kind, procedure, nullptr, GetCurrentThreadId())) {}

    void Add(Watcher* watcher, HWND root)
    {
        const std::lock_guard guard(m_lock);
        m_places[watcher] = {root, ++m_added};
    }
    void Delete(Watcher* watcher)
    {
        const std::lock_guard guard(m_lock);
        m_places.erase(watcher);
    }
    bool IsExist(Watcher* watcher)
    {
        const std::lock_guard guard(m_lock);
        return m_places.count(watcher);
    }

    // A watcher that is told may remove itself or any other, and a new one may stand at its address. Whether there was
    // one.
    template <class Tell> bool TellEach(Tell tell)
    {
        const auto all = All();
        for (const auto& [watcher, place] : all)
            if (IsStill(watcher, place))
                tell(*watcher, place.root);
        return !all.empty();
    }

    LRESULT CallNext(int code, WPARAM wParam, LPARAM lParam) const
    {
        return CallNextHookEx(m_hook, code, wParam, lParam);
    }
    void Unhook()
    {
        if (m_hook)
            UnhookWindowsHookEx(m_hook);
    }

private:
    struct Place
    {
        HWND root;
        unsigned number; // never given again
    };
    std::map<Watcher*, Place> All()
    {
        const std::lock_guard guard(m_lock);
        return m_places;
    }
    bool IsStill(Watcher* watcher, const Place& place)
    {
        const std::lock_guard guard(m_lock);
        const auto found = m_places.find(watcher);
        return found != m_places.end() && found->second.number == place.number;
    }

    std::mutex m_lock;
    std::map<Watcher*, Place> m_places;
    unsigned m_added = 0;
    const HHOOK m_hook;
};

template <class Watcher> constinit Watchers<Watcher>* g_made = nullptr; // null: nobody has ever watched

template <class Watcher, int kind, HOOKPROC procedure> Watchers<Watcher>& TheWatchers()
{
    static auto* const watchers = g_made<Watcher> = new Watchers<Watcher>(kind, procedure);
    static const struct AtUnload
    {
        ~AtUnload() { watchers->Unhook(); }
    } atUnload;
    return *watchers;
}

LRESULT CALLBACK OnCall(int code, WPARAM, LPARAM);
LRESULT CALLBACK OnKey(int code, WPARAM, LPARAM);
constexpr auto& Activity = TheWatchers<ActivityHook::INotify, WH_CALLWNDPROC, &OnCall>;
constexpr auto& Keyboard = TheWatchers<KeyboardHook::Notify, WH_KEYBOARD, &OnKey>;

void TellActivity(bool active, HWND window)
{
    Activity().TellEach([=](ActivityHook::INotify& watcher, HWND root) {
        for (HWND each = window; each; each = GetParent(each))
            if (each == root)
                return watcher.OnActive(active, window);
    });
}

// Every message that this thread is sent comes by here.
LRESULT CALLBACK OnCall(int code, WPARAM wParam, LPARAM lParam)
{
    const auto& call = *reinterpret_cast<const CWPSTRUCT*>(lParam);
    if (call.message == WM_SETFOCUS || call.message == WM_KILLFOCUS) [[unlikely]]
        if (code == HC_ACTION)
            TellActivity(call.message == WM_SETFOCUS, call.hwnd);
    return Activity().CallNext(code, wParam, lParam);
}

// Keys are watched during a drag, which ends with Escape. The window with the focus is not meant then, nor the dialog
// around it, however long the key is held.
LRESULT CALLBACK OnKey(int code, WPARAM key, LPARAM flags)
{
    static bool isTaken = false;
    const bool released = flags & (1u << 31), repeats = flags & (1u << 30);
    if (code != HC_ACTION || released)
        return Keyboard().CallNext(code, key, flags);
    const bool isTold = Keyboard().TellEach([=](KeyboardHook::Notify& watcher, HWND) {
        watcher.OnKeyDown(static_cast<UINT>(key), static_cast<UINT>(flags));
    });
    isTaken = key == VK_ESCAPE && (isTold || (repeats && isTaken));
    const LRESULT next = Keyboard().CallNext(code, key, flags);
    if (!isTaken)
        return next;
    PostThreadMessage(GetCurrentThreadId(), WM_NULL, 0, 0); // for the loop that saw a message waiting
    return TRUE;
}

}

// False without memory.
template <class Watcher> static bool Add(Watchers<Watcher>& (&watchers)(), Watcher* watcher, HWND root)
{
    try {
        watchers().Add(watcher, root);
        return true;
    } catch (const std::bad_alloc&) {
        return false;
    }
}

// Also called by destructors, which may ask for no memory.
template <class Watcher> static void Delete(Watcher* watcher)
{
    if (g_made<Watcher>)
        g_made<Watcher>->Delete(watcher);
}

template <class Watcher> static bool IsExist(Watcher* watcher)
{
    return g_made<Watcher> && g_made<Watcher>->IsExist(watcher);
}

bool ActivityHook::Add(INotify* watcher, HWND root) { return ::Add(Activity, watcher, root); }
void ActivityHook::Delete(INotify* watcher) { ::Delete(watcher); }
bool ActivityHook::IsExist(INotify* watcher) { return ::IsExist(watcher); }

bool KeyboardHook::Add(Notify* watcher) { return ::Add<Notify>(Keyboard, watcher, nullptr); }
void KeyboardHook::Delete(Notify* watcher) { ::Delete(watcher); }
bool KeyboardHook::IsExist(Notify* watcher) { return ::IsExist(watcher); }
