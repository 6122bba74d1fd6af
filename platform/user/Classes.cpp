/*
 * Keeps the register of window classes, both the system's and those of each module, and answers
 * questions about them. Registration copies the caller's description into a record, FindClass
 * looks that up by name or atom, and windows point to it through their type. A record must
 * therefore stay where it is as long as a window uses it. Functions that only read on behalf of a
 * window hold an Asking, and removal locks out such readers.
 */
#include "user/Asking.h"
#include "user/SystemClasses.h"
#include "user/Window.h"

#include <strings.h>

namespace user {
namespace {

struct Classes
{
    // Held by pointer, so that a record keeps its address when the list grows.
    std::vector<std::unique_ptr<WindowClass>> all;
    ATOM next = 0xC001;
};

// Static initialisers of every module register here, and windows live until the very end.
Classes& classes()
{
    // Made at first use, so the order of the initialisers does not matter, and never deleted.
    static Classes* const instance = new Classes;
    return *instance;
}

// A name such as "#32770" carries its own atom, 32770; other names get the next free number.
ATOM atomOf(const char* name) { return name[0] == '#' ? static_cast<ATOM>(atoi(name + 1)) : classes().next++; }

// A value that fits in 16 bits is an atom and no pointer, so it must not be read as text. Names
// are compared without regard to case.
bool isNamed(const WindowClass& type, LPCSTR nameOrAtom)
{
    if (IS_INTRESOURCE(nameOrAtom))
        return type.atom == LOWORD(nameOrAtom);
    return !strcasecmp(type.name.c_str(), nameOrAtom);
}

HINSTANCE moduleOf(HINSTANCE module) { return module ? module : GetModuleHandle(nullptr); }

WindowClass* findOwn(HINSTANCE module, LPCSTR name)
{
    for (auto& type : classes().all)
        if (!type->system && type->look.hInstance == module && isNamed(*type, name))
            return type.get();
    return nullptr;
}

ATOM add(const WNDCLASS& look, HINSTANCE module, bool system)
{
    auto type = std::make_unique<WindowClass>();
    type->look = look;
    type->look.hInstance = module;
    type->name = look.lpszClassName;
    // The record points to its own copies of the texts, so the caller may free his. It is on the
    // heap already, and moving the pointer into the list leaves them where they are.
    type->look.lpszClassName = type->name.c_str();
    // A menu may be given as a number or not at all; such a value is kept as it came.
    if (!IS_INTRESOURCE(look.lpszMenuName)) {
        type->menu = look.lpszMenuName;
        type->look.lpszMenuName = type->menu.c_str();
    }
    type->atom = atomOf(type->look.lpszClassName);
    type->system = system;
    classes().all.push_back(std::move(type));
    return classes().all.back()->atom;
}

}

WindowClass* FindClass(HINSTANCE module, LPCSTR name)
{
    if (!name)
        return nullptr;
    // The module's own class comes first, so a program may register an "Edit" of its own that
    // hides the system's from it.
    if (WindowClass* own = findOwn(moduleOf(module), name))
        return own;
    for (auto& type : classes().all)
        if ((type->system || type->look.style & CS_GLOBALCLASS) && isNamed(*type, name))
            return type.get();
    return nullptr;
}

ATOM RegisterSystemClass(const WNDCLASS& look) { return add(look, nullptr, true); }
}

using namespace user;

ATOM RegisterClass(const WNDCLASS* look)
{
    // The test of the name refuses null as well as an atom, since a new class needs a text.
    if (!look || IS_INTRESOURCE(look->lpszClassName) || !look->lpfnWndProc || look->cbWndExtra < 0) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return 0;
    }
    const HINSTANCE module = moduleOf(look->hInstance);
    // Only the module's own classes count as duplicates; a system class of the same name does not
    // stand in the way.
    if (findOwn(module, look->lpszClassName)) {
        SetLastError(ERROR_CLASS_ALREADY_EXISTS);
        return 0;
    }
    return add(*look, module, false);
}

BOOL UnregisterClass(LPCSTR name, HINSTANCE module)
{
    // System classes are never found here, so they cannot be removed.
    const WindowClass* type = name ? findOwn(moduleOf(module), name) : nullptr;
    if (!type) {
        SetLastError(ERROR_CLASS_DOES_NOT_EXIST);
        return FALSE;
    }
    if (type->windows) {
        SetLastError(1412); // its windows still live
        return FALSE;
    }
    // Other threads that read hold the same lock, so none is amid this record when it is freed.
    NobodyAsks now(g_asking);
    std::erase_if(classes().all, [=](auto& each) { return each.get() == type; });
    return TRUE;
}

BOOL GetClassInfo(HINSTANCE module, LPCSTR name, WNDCLASS* look)
{
    const WindowClass* type = FindClass(module, name);
    if (!type) {
        SetLastError(ERROR_CLASS_DOES_NOT_EXIST);
        return FALSE;
    }
    // The texts in the copy still belong to the class and last only until it is unregistered.
    // Without a place to copy to, the call just tells whether the class exists.
    if (look)
        *look = type->look;
    return TRUE;
}

int GetClassName(HWND window, LPSTR text, int size)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    if (!w || !text || size <= 0)
        return 0;
    // The size includes the closing zero: "Button" with a size of 5 becomes "Butt", and 4 is
    // returned.
    lstrcpyn(text, w->type->name.c_str(), size);
    return static_cast<int>(strlen(text));
}

LONG_PTR GetClassLong(HWND window, int index)
{
    const Asking asking;
    const Window* w = FindOrFail(window);
    if (!w)
        return 0;
    const WNDCLASS& look = w->type->look;
    switch (index) {
    case GCL_MENUNAME: return reinterpret_cast<LONG_PTR>(look.lpszMenuName);
    case GCL_HBRBACKGROUND: return reinterpret_cast<LONG_PTR>(look.hbrBackground);
    case GCL_HCURSOR: return reinterpret_cast<LONG_PTR>(look.hCursor);
    case GCL_HICON: return reinterpret_cast<LONG_PTR>(look.hIcon);
    case GCL_HMODULE: return reinterpret_cast<LONG_PTR>(look.hInstance);
    case GCL_CBWNDEXTRA: return look.cbWndExtra;
    case GCL_WNDPROC: return reinterpret_cast<LONG_PTR>(look.lpfnWndProc);
    case GCL_STYLE: return look.style;
    }
    // 0 may also be a real value, such as a class without a cursor; only the error code tells them
    // apart.
    SetLastError(ERROR_INVALID_PARAMETER);
    return 0;
}

LONG_PTR SetClassLong(HWND window, int index, LONG_PTR value)
{
    const LONG_PTR old = GetClassLong(window, index);
    Window* w = Find(window);
    if (!w)
        return 0;
    // This is the record that all windows of the class share, so the change is not confined to the
    // one given.
    WNDCLASS& look = w->type->look;
    switch (index) {
    case GCL_HBRBACKGROUND: look.hbrBackground = reinterpret_cast<HBRUSH>(value); break;
    case GCL_HCURSOR: look.hCursor = reinterpret_cast<HCURSOR>(value); break;
    case GCL_HICON: look.hIcon = reinterpret_cast<HICON>(value); break;
    case GCL_WNDPROC: look.lpfnWndProc = reinterpret_cast<WNDPROC>(value); break;
    case GCL_STYLE: look.style = static_cast<UINT>(value); break;
    // Menu name, module and extra bytes can be read but not set.
    default: SetLastError(ERROR_INVALID_PARAMETER); return 0;
    }
    return old;
}
