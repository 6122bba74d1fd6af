#include "outside/Help.h"

namespace outside {

static HelpViewer& viewer()
{
    static HelpViewer* const instance = new HelpViewer;
    return *instance;
}

void SetHelpViewer(HelpViewer function) { viewer() = std::move(function); }

void ShowHelp(UINT command, DWORD_PTR topic)
{
    if (viewer())
        viewer()(command, topic);
}
}
