// What a window carries for its callers: styles, numbers, its text, named properties.
#include "user/Asking.h"
#include "user/Contexts.h"
#include "user/Layers.h"
#include "user/Tree.h"

#include <algorithm>

using namespace user;

namespace {

LONG_PTR* extraAt(Window& w, int index)
{
    const bool inside = index >= 0 && static_cast<size_t>(index) + sizeof(LONG_PTR) <= w.extra.size();
    return inside ? reinterpret_cast<LONG_PTR*>(w.extra.data() + index) : nullptr;
}

void changeStyle(Window& w, int index, DWORD value)
{
    DWORD& style = index == GWL_STYLE ? w.style : w.exStyle;
    STYLESTRUCT change {style, value};
    Pin pin(w);
    SendMessage(w.handle, WM_STYLECHANGING, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(&change));
    if (w.IsGone())
        return;
    const DWORD kept = index == GWL_EXSTYLE ? WS_EX_TOPMOST : 0; // only SetWindowPos changes that one
    const DWORD old = style;
    const bool wasVisible = w.IsVisible();
    style = (change.styleNew & ~kept) | (style & kept);
    if (old != style) {
        LayoutChanged();
        if (IsTopLevel(w) && (wasVisible || w.IsVisible()))
            StaleOnScreen(w.place);
    }
    SendMessage(w.handle, WM_STYLECHANGED, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(&change));
}

Window::Property* findProperty(Window& w, LPCSTR name)
{
    for (auto& each : w.properties)
        if (each.name == name)
            return &each;
    return nullptr;
}

// Properties may be named by an atom in place of a text.
std::string nameOf(LPCSTR name) { return IS_INTRESOURCE(name) ? '#' + std::to_string(LOWORD(name)) : name; }

}

LONG_PTR GetWindowLong(HWND window, int index)
{
    const Asking asking;
    Window* w = FindOrFail(window);
    if (!w)
        return 0;
    switch (index) {
    case GWL_WNDPROC: return reinterpret_cast<LONG_PTR>(w->procedure);
    case GWL_HINSTANCE: return reinterpret_cast<LONG_PTR>(w->module);
    case GWL_HWNDPARENT: return reinterpret_cast<LONG_PTR>(GetParent(window));
    case GWL_ID: return w->id;
    case GWL_STYLE: return static_cast<LONG>(w->style);
    case GWL_EXSTYLE: return static_cast<LONG>(w->exStyle);
    case GWL_USERDATA: return w->userData;
    }
    const LONG_PTR* extra = extraAt(*w, index);
    if (!extra)
        SetLastError(1413);
    return extra ? *extra : 0;
}

LONG_PTR SetWindowLong(HWND window, int index, LONG_PTR value)
{
    Window* w = FindOrFail(window);
    if (!w)
        return 0;
    const LONG_PTR old = GetWindowLong(window, index);
    switch (index) {
    case GWL_WNDPROC: w->procedure = reinterpret_cast<WNDPROC>(value); break;
    case GWL_HINSTANCE: w->module = reinterpret_cast<HINSTANCE>(value); break;
    case GWL_HWNDPARENT:
        if (w->IsChild())
            SetParent(window, reinterpret_cast<HWND>(value));
        else
            w->owner = Find(reinterpret_cast<HWND>(value));
        break;
    case GWL_ID: w->id = value; break;
    case GWL_STYLE:
    case GWL_EXSTYLE: changeStyle(*w, index, static_cast<DWORD>(value)); break;
    case GWL_USERDATA: w->userData = value; break;
    default:
        if (LONG_PTR* extra = extraAt(*w, index))
            *extra = value;
    }
    return old;
}

int GetDlgCtrlID(HWND window)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    return w ? static_cast<int>(w->id) : 0;
}

// --- text ---

int GetWindowText(HWND window, LPSTR text, int size)
{
    if (!text || size <= 0)
        return 0;
    *text = 0;
    return static_cast<int>(SendMessage(window, WM_GETTEXT, static_cast<WPARAM>(size), reinterpret_cast<LPARAM>(text)));
}

int GetWindowTextLength(HWND window) { return static_cast<int>(SendMessage(window, WM_GETTEXTLENGTH, 0, 0)); }

BOOL SetWindowText(HWND window, LPCSTR text)
{
    return FindOrFail(window) && SendMessage(window, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text)) > 0;
}

// --- properties ---

BOOL SetProp(HWND window, LPCSTR name, HANDLE value)
{
    Window* w = FindOrFail(window);
    if (!w || !name)
        return FALSE;
    const std::string key = nameOf(name);
    NobodyAsks now(g_asking);
    if (auto* property = findProperty(*w, key.c_str()))
        property->value = value;
    else
        w->properties.push_back({key, value});
    return TRUE;
}

HANDLE GetProp(HWND window, LPCSTR name)
{
    const Asking asking;
    Window* w = Find(window);
    if (!w || w->properties.empty() || !name)
        return nullptr;
    const auto* property = IS_INTRESOURCE(name) ? findProperty(*w, nameOf(name).c_str()) : findProperty(*w, name);
    return property ? property->value : nullptr;
}

HANDLE RemoveProp(HWND window, LPCSTR name)
{
    const HANDLE value = GetProp(window, name);
    if (Window* w = Find(window); w && name) {
        NobodyAsks now(g_asking);
        std::erase_if(w->properties, [key = nameOf(name)](auto& each) { return each.name == key; });
    }
    return value;
}
