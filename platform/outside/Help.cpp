/*
 * Passes requests for help to the function given to SetHelpViewer, and answers FALSE while there
 * is none.
 */
#include "outside/Help.h"

#include "win/user.h"

namespace outside {

// Never deleted, so it outlives the destructors that run at exit.
static HelpViewer& viewer()
{
    static HelpViewer* const instance = new HelpViewer;
    return *instance;
}

void SetHelpViewer(HelpViewer function) { viewer() = std::move(function); }

}

BOOL WinHelp(HWND, LPCSTR, UINT command, ULONG_PTR topic)
{
    if (!outside::viewer())
        return FALSE;
    outside::viewer()(command, topic);
    return TRUE;
}
