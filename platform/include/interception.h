// Replaces a system function for every caller in the process. The eight scroll-bar functions can be replaced:
// SetScrollInfo, GetScrollInfo, SetScrollPos, GetScrollPos, SetScrollRange, GetScrollRange, ShowScrollBar,
// EnableScrollBar.
#pragma once

#include "win/types.h"

// Returns the original, which stays callable; null when the name is unknown or somebody replaced it already.
void* ReplaceFunction(const char* name, void* replacement);

// FALSE when this replacement is not the one in force.
BOOL RestoreFunction(const char* name, void* replacement);

template <class Function> Function* ReplaceFunction(const char* name, Function* replacement)
{
    return reinterpret_cast<Function*>(ReplaceFunction(name, reinterpret_cast<void*>(replacement)));
}
template <class Function> BOOL RestoreFunction(const char* name, Function* replacement)
{
    return RestoreFunction(name, reinterpret_cast<void*>(replacement));
}
