#include "StartUp.h"

#include "win/module.h"

static AFX_EXTENSION_MODULE g_module;

HINSTANCE LibraryModule() { return g_module.hModule; }

// The framework must know the module before anything else, and until all else is undone.
BOOL DllMain(HINSTANCE instance, DWORD reason, void*)
{
    if (reason == DLL_PROCESS_ATTACH) {
        if (!AfxInitExtensionModule(g_module, instance))
            return FALSE;
        new CDynLinkLibrary(g_module); // the framework deletes it with the module
        InstallScrollBarFunctions();
    } else if (reason == DLL_PROCESS_DETACH) {
        RemoveScrollBarFunctions();
        AfxTermExtensionModule(g_module);
    }
    return TRUE;
}
