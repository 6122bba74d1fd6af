#include "kernel/Faults.h"
#include "user/Asking.h"
#include "user/Caret.h"
#include "user/Contexts.h"
#include "user/Focus.h"
#include "user/InputState.h"
#include "user/Placement.h"
#include "user/Tree.h"

#include <algorithm>

namespace user {
namespace {

bool isChild(DWORD style) { return (style & (WS_CHILD | WS_POPUP)) == WS_CHILD; }

DWORD completeStyle(DWORD style)
{
    if (!(style & (WS_CHILD | WS_POPUP)))
        style |= WS_CAPTION;
    return isChild(style) ? style : style | WS_CLIPSIBLINGS;
}

DWORD completeExStyle(DWORD style, DWORD exStyle)
{
    const bool raised = exStyle & WS_EX_DLGMODALFRAME || style & (WS_DLGFRAME | WS_THICKFRAME);
    return raised && !(exStyle & WS_EX_STATICEDGE) ? exStyle | WS_EX_WINDOWEDGE : exStyle & ~WS_EX_WINDOWEDGE;
}

// Windows without a place of their own stand in a cascade, three quarters of the screen in size.
void choosePlace(CREATESTRUCT& create)
{
    static int next;
    const bool free = !(create.style & static_cast<LONG>(WS_CHILD | WS_POPUP));
    const SIZE screen = kernel::Facts().screen;
    if (create.x == CW_USEDEFAULT) {
        create.x = create.y = free ? next % 10 * 22 : 0;
        next += free;
    }
    if (create.cx == CW_USEDEFAULT) {
        create.cx = free ? screen.cx * 3 / 4 : 0;
        create.cy = free ? screen.cy * 3 / 4 : 0;
    }
}

Window* make(const CREATESTRUCT& create, WindowClass& type, Window* parent, Window* owner)
{
    NoteWindowThread();
    auto made = std::make_unique<Window>();
    Window* const w = made.get();
    w->type = &type;
    w->procedure = type.look.lpfnWndProc;
    w->queue = &ThisQueue();
    w->queue->hasWindows = true;
    w->style = static_cast<DWORD>(create.style) & ~(WS_VISIBLE | WS_MINIMIZE | WS_MAXIMIZE);
    w->exStyle = create.dwExStyle;
    w->module = create.hInstance;
    w->extra.resize(static_cast<size_t>(type.look.cbWndExtra));
    w->owner = owner;
    if (w->IsChild())
        w->id = reinterpret_cast<LONG_PTR>(create.hMenu);
    else if (create.hMenu)
        w->menu = create.hMenu;
    else if (type.look.lpszMenuName)
        w->menu = LoadMenu(type.look.hInstance, type.look.lpszMenuName);
    for (const auto& [bar, flag] : {std::pair {SB_HORZ, WS_HSCROLL}, {SB_VERT, WS_VSCROLL}})
        if (w->style & flag)
            w->bars[bar] = std::make_unique<ScrollBar>();
    w->handle = static_cast<HWND>(kernel::Register(kernel::Kind::Window, w, ThisQueue().thread));
    if (!w->handle)
        return nullptr;
    ++type.windows;
    // A child comes below its siblings, so that the first one made is the first in order.
    const bool onDesktop = parent == Shared().desktop;
    Window* above = onDesktop ? nullptr : LowestSibling(*parent);
    if (onDesktop && !(w->exStyle & WS_EX_TOPMOST))
        for (Window* each = parent->first; each && each->exStyle & WS_EX_TOPMOST; each = each->next)
            above = each;
    Link(*w, *parent, above);
    return made.release();
}

void place(Window& w, const CREATESTRUCT& create)
{
    const int width = std::max(create.cx, 0), height = std::max(create.cy, 0);
    const int left = w.IsChild() ? TurnedLeft(*w.parent, create.x, width) : create.x;
    w.place = {left, create.y, left + width, create.y + height};
    w.client = w.Area();
}

bool askForCreateHook(Window& w, CREATESTRUCT& create)
{
    if (!HasHooks(WH_CBT))
        return true;
    CBT_CREATEWND hook {&create, HWND_TOP};
    const LRESULT refused =
        CallHooks(WH_CBT, HCBT_CREATEWND, reinterpret_cast<WPARAM>(w.handle), reinterpret_cast<LPARAM>(&hook));
    return !refused && !w.IsGone();
}

void limitSize(Window& w)
{
    const bool free = !(w.style & (WS_CHILD | WS_POPUP));
    if (!free && !(w.style & WS_THICKFRAME))
        return;
    WINDOWPOS position {w.handle, nullptr, w.place.left, w.place.top, w.Width(), w.Height(), 0};
    DefaultPositionChanging(w, position);
    w.place.right = w.place.left + position.cx;
    w.place.bottom = w.place.top + position.cy;
    w.client = w.Area();
}

void calculateClient(Window& w)
{
    RECT client = w.place;
    SendMessage(w.handle, WM_NCCALCSIZE, FALSE, reinterpret_cast<LPARAM>(&client));
    w.client = client;
    OffsetRect(&w.client, -w.place.left, -w.place.top);
    if (w.client.right < w.client.left)
        w.client.right = w.client.left;
    if (w.client.bottom < w.client.top)
        w.client.bottom = w.client.top;
}

void tellParent(Window& w, UINT event)
{
    if (w.IsChild() && !(w.exStyle & WS_EX_NOPARENTNOTIFY))
        SendMessage(w.parent->handle, WM_PARENTNOTIFY, MAKEWPARAM(event, w.id), reinterpret_cast<LPARAM>(w.handle));
}

void showFirst(Window& w, DWORD style)
{
    if (!(style & (WS_VISIBLE | WS_MINIMIZE | WS_MAXIMIZE)))
        return;
    const int how = style & WS_MINIMIZE            ? SW_SHOWMINIMIZED
                    : style & WS_MAXIMIZE          ? SW_SHOWMAXIMIZED
                    : w.exStyle & WS_EX_NOACTIVATE ? SW_SHOWNA
                                                   : SW_SHOW;
    if (style & WS_VISIBLE)
        ShowWindow(w.handle, how);
}

// The first messages, in their order. False: somebody refused.
bool prepare(Window& w, CREATESTRUCT& create)
{
    if (!askForCreateHook(w, create))
        return false;
    place(w, create);
    limitSize(w);
    return !w.IsGone() && SendMessage(w.handle, WM_NCCREATE, 0, reinterpret_cast<LPARAM>(&create)) && !w.IsGone();
}

bool bear(Window& w, CREATESTRUCT& create)
{
    const auto style = static_cast<DWORD>(create.style);
    calculateClient(w);
    LayoutChanged();
    if (w.IsGone() || SendMessage(w.handle, WM_CREATE, 0, reinterpret_cast<LPARAM>(&create)) == -1 || w.IsGone())
        return false;
    w.sizeToTell = !(w.style & (WS_CHILD | WS_POPUP));
    if (!w.sizeToTell) {
        TellSize(w);
        if (!w.IsGone())
            TellMove(w);
    }
    if (!w.IsGone())
        tellParent(w, WM_CREATE);
    if (!w.IsGone())
        showFirst(w, style);
    return !w.IsGone();
}

// --- the end, which comes also when memory runs out on the way ---

template <class Step> void Try(Step step)
{
    try {
        step();
    } catch (const std::bad_alloc&) {
    }
}

void free(Window& w)
{
    while (Window* const child = w.first) {
        Pin pin(*child);
        free(*child);
    }
    Try([&] { EndCaptureOf(w); });
    Try([&] { EndCaretOf(w); });
    Try([&] { SendMessage(w.handle, WM_NCDESTROY, 0, 0); });
    if (w.IsGone())
        return;
    EndTimersOf(w);
    State& state = Shared();
    for (HWND* each : {&state.active, &state.focus, &state.capture, &state.locked})
        if (*each == w.handle)
            *each = nullptr;
    Try([&] { EndContexts(w); });
    if (w.menu)
        DestroyMenu(w.menu);
    if (w.systemMenu)
        DestroyMenu(w.systemMenu);
    if (w.shapeHandle)
        DeleteObject(w.shapeHandle);
    for (Window* each = state.desktop->first; each; each = each->next)
        if (each->owner == &w)
            each->owner = nullptr;
    Unlink(w);
    kernel::Unregister(w.handle);
    --w.type->windows;
    w.life = Life::Gone;
    state.pointerStale = true;
}

// Every window hears of the end before any of them goes.
void announceEnd(Window& w)
{
    w.life = Life::Announced;
    SendMessage(w.handle, WM_DESTROY, 0, 0);
    if (w.IsGone())
        return;
    for (HWND child : Children(w))
        if (Window* each = Find(child); each && each->life < Life::Announced) {
            Pin pin(*each);
            announceEnd(*each);
        }
}

void destroyOwned(const Window& owner)
{
    for (HWND each : Children(*Shared().desktop))
        if (const Window* w = Find(each); w && w->owner == &owner && !w->IsEnding())
            DestroyWindow(each);
}

void hide(const Window& w)
{
    if (w.IsVisible() && w.IsChild())
        ShowWindow(w.handle, SW_HIDE);
    else if (w.IsVisible())
        SetWindowPos(w.handle, nullptr, 0, 0, 0, 0,
                     SWP_HIDEWINDOW | SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void destroy(Window& w)
{
    Pin pin(w);
    w.life = Life::Ending;
    Try([&] { hide(w); });
    if (!w.IsGone())
        Try([&] { LoseFocusOf(w); });
    if (!w.IsGone())
        Try([&] { destroyOwned(w); });
    if (!w.IsGone())
        Try([&] { announceEnd(w); });
    if (!w.IsGone())
        free(w);
}

}
}

using namespace user;

HWND CreateWindowEx(DWORD exStyle, LPCSTR className, LPCSTR title, DWORD style, int x, int y, int width, int height,
                    HWND parentOrOwner, HMENU menuOrId, HINSTANCE module, void* parameter)
{
    if (kernel::Fails(kernel::Fault::CreateWindow)) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return nullptr;
    }
    WindowClass* type = FindClass(module, className);
    if (!type) {
        SetLastError(ERROR_CLASS_DOES_NOT_EXIST);
        return nullptr;
    }
    State& state = Shared();
    if (parentOrOwner == HWND_MESSAGE)
        parentOrOwner = nullptr;
    Window* related = parentOrOwner ? FindOrFail(parentOrOwner) : nullptr;
    const bool child = isChild(style);
    if ((parentOrOwner && !related) || (child && !related)) {
        SetLastError(ERROR_INVALID_WINDOW_HANDLE);
        return nullptr;
    }
    CREATESTRUCT create {parameter,
                         module,
                         menuOrId,
                         parentOrOwner,
                         height,
                         width,
                         y,
                         x,
                         static_cast<LONG>(completeStyle(style)),
                         title,
                         className,
                         completeExStyle(style, exStyle)};
    choosePlace(create);
    Window* owner = !child && related && related != state.desktop ? &TopLevel(*related) : nullptr;
    Window* w = make(create, *type, child ? related : state.desktop, owner);
    if (!w) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return nullptr;
    }
    Pin pin(*w);
    bool isBorn = false;
    try {
        if (!prepare(*w, create)) {
            if (!w->IsGone())
                free(*w);
            return nullptr;
        }
        isBorn = bear(*w, create);
    } catch (const std::bad_alloc&) {
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
    }
    if (isBorn)
        return w->handle;
    if (!w->IsGone() && !w->IsEnding())
        destroy(*w);
    return nullptr;
}

BOOL DestroyWindow(HWND window)
{
    Window* w = FindOrFail(window);
    if (!w || w == Shared().desktop || w->IsEnding())
        return FALSE;
    if (w->queue != &ThisQueue()) {
        SetLastError(ERROR_ACCESS_DENIED);
        return FALSE;
    }
    Pin pin(*w);
    w->life = Life::Ending;
    Try([&] { tellParent(*w, WM_DESTROY); });
    if (!w->IsGone())
        destroy(*w);
    return TRUE;
}
