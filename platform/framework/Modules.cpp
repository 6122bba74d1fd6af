// The application's module state, extension modules and the chain in which resources are looked up.
#include "framework/MessageMaps.h"
#include "framework/ThreadState.h"

#include <set>

namespace {

struct RegisteredClass
{
    std::string name;
    HINSTANCE module;
};

// Never destroyed: libraries take themselves out of it while the process ends.
struct Registry
{
    CDynLinkLibrary* firstLibrary = nullptr; // the one loaded last is asked first
    std::vector<RegisteredClass> classes;
    std::set<std::string> classNames; // keeps the names that AfxRegisterWndClass hands out
};
Registry& registry()
{
    static Registry* const instance = new Registry;
    return *instance;
}

}

AFX_MODULE_STATE* AfxGetAppModuleState()
{
    static AFX_MODULE_STATE* const state = new AFX_MODULE_STATE;
    return state;
}

AFX_MODULE_STATE* AfxGetModuleState()
{
    // A thread that has set no state works with the application's.
    AFX_MODULE_STATE* state = framework::Thread().module;
    return state ? state : AfxGetAppModuleState();
}

AFX_MODULE_STATE* AfxSetModuleState(AFX_MODULE_STATE* state)
{
    // The caller gets what the thread had before, possibly null, and hands it back to restore it.
    return std::exchange(framework::Thread().module, state);
}

BOOL AfxInitExtensionModule(AFX_EXTENSION_MODULE& module, HMODULE handle)
{
    if (module.bInitialized)
        return TRUE;
    module = {TRUE, handle, handle};
    return handle != nullptr;
}

void AfxTermExtensionModule(AFX_EXTENSION_MODULE& module, BOOL)
{
    if (!module.bInitialized)
        return;
    // Deleting a library takes it out of this very list, so its successor is read first.
    for (CDynLinkLibrary* library = registry().firstLibrary; library;) {
        CDynLinkLibrary* next = library->m_pNextDLL;
        if (library->m_hModule == module.hModule)
            delete library;
        library = next;
    }
    // UnregisterClass fails while a window of the class exists; such a class stays on the list.
    std::erase_if(registry().classes, [&](const RegisteredClass& c) {
        return c.module == module.hModule && UnregisterClass(c.name.c_str(), c.module);
    });
    // Remembered entries may point into this module's maps, and a library loaded later could have
    // a map at the same address.
    framework::ForgetMessageMaps();
    // This comes last because the steps above compare against the handle. A second call then
    // returns at once.
    module = {};
}

CDynLinkLibrary::CDynLinkLibrary(AFX_EXTENSION_MODULE& module, BOOL)
    : m_hModule(module.hModule), m_hResource(module.hResource), m_pNextDLL(registry().firstLibrary)
{
    registry().firstLibrary = this;
}

CDynLinkLibrary::~CDynLinkLibrary()
{
    // Walking the links instead of the libraries lets the head and a middle link be rewritten in
    // the same way.
    CDynLinkLibrary** link = &registry().firstLibrary;
    while (*link && *link != this)
        link = &(*link)->m_pNextDLL;
    if (*link)
        *link = m_pNextDLL;
}

CWinApp* AfxGetApp() { return AfxGetModuleState()->m_pCurrentWinApp; }

CWinThread* AfxGetThread()
{
    CWinThread* thread = framework::Thread().thread;
    // A thread without an object of its own is answered for by the application, and so
    // AfxGetMainWnd gives it the application's window.
    return thread ? thread : AfxGetApp();
}

CWnd* AfxGetMainWnd()
{
    CWinThread* thread = AfxGetThread();
    return thread ? thread->GetMainWnd() : nullptr;
}

HINSTANCE AfxGetInstanceHandle()
{
    AFX_MODULE_STATE* state = AfxGetModuleState();
    // Unless it was set before, the first use fills in the handle of the program's executable.
    if (!state->m_hCurrentInstanceHandle)
        state->m_hCurrentInstanceHandle = GetModuleHandle(nullptr);
    return state->m_hCurrentInstanceHandle;
}

HINSTANCE AfxGetResourceHandle()
{
    const HINSTANCE resources = AfxGetModuleState()->m_hCurrentResourceHandle;
    return resources ? resources : AfxGetInstanceHandle();
}

void AfxSetResourceHandle(HINSTANCE module) { AfxGetModuleState()->m_hCurrentResourceHandle = module; }

HINSTANCE AfxFindResourceHandle(LPCSTR name, LPCSTR type)
{
    // The current module is asked first, then the libraries from newest to oldest. If none has the
    // resource, the current module is returned all the same, so the result does not prove that the
    // resource exists.
    const HINSTANCE own = AfxGetResourceHandle();
    if (FindResource(own, name, type))
        return own;
    for (const CDynLinkLibrary* library = registry().firstLibrary; library; library = library->m_pNextDLL)
        if (library->m_hResource && FindResource(library->m_hResource, name, type))
            return library->m_hResource;
    return own;
}

HINSTANCE AfxLoadLibrary(LPCSTR file) { return LoadLibrary(file); }

BOOL AfxFreeLibrary(HINSTANCE module)
{
    framework::ForgetMessageMaps();
    return FreeLibrary(module);
}

BOOL AfxRegisterClass(WNDCLASS* windowClass)
{
    WNDCLASS known;
    // A class that is already there is not noted down, so AfxTermExtensionModule unregisters only
    // those registered here.
    if (GetClassInfo(windowClass->hInstance, windowClass->lpszClassName, &known))
        return TRUE;
    if (!RegisterClass(windowClass))
        return FALSE;
    // A small integer in place of the name is an atom and cannot be copied as text.
    if (!IS_INTRESOURCE(windowClass->lpszClassName))
        registry().classes.push_back({windowClass->lpszClassName, windowClass->hInstance});
    return TRUE;
}

// The name tells the looks, so windows that look alike share a class.
LPCSTR AfxRegisterWndClass(UINT style, HCURSOR cursor, HBRUSH background, HICON icon)
{
    const HINSTANCE instance = AfxGetInstanceHandle();
    char name[96];
    // Instance 0x400000, style 3, cursor 0x10003 and neither brush nor icon give
    // "Afx:400000:3:10003:0:0".
    snprintf(name, sizeof name, "Afx:%lx:%x:%lx:%lx:%lx", (ULONG_PTR)instance, style, (ULONG_PTR)cursor,
             (ULONG_PTR)background, (ULONG_PTR)icon);
    WNDCLASS windowClass {style, ::DefWindowProc, 0, 0, instance, icon, cursor, background, nullptr, name};
    if (!AfxRegisterClass(&windowClass))
        AfxThrowResourceException();
    // A set does not move its elements when others are added, so the pointer outlives the local
    // buffer, and equal looks get the same pointer.
    return registry().classNames.insert(name).first->c_str();
}

BOOL AfxOleInit(void*) { return TRUE; }
