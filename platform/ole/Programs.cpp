/*
 * Counts the initialisations of each thread and starts automation objects only on a thread whose
 * count is not zero.
 */
#include "ole/Programs.h"

namespace {
thread_local int t_initialisations;
}

// S_FALSE marks a nested call, which counts too and needs its own CoUninitialize.
HRESULT CoInitialize(void*) { return t_initialisations++ ? S_FALSE : S_OK; }

void CoUninitialize()
{
    if (t_initialisations)
        --t_initialisations;
}

int ole::Initialisations() { return t_initialisations; }

HRESULT ole::Start(const kernel::Program* program, IDispatch** object)
{
    *object = nullptr;
    if (!t_initialisations)
        return CO_E_NOTINITIALIZED;
    return program ? program->start(object) : CO_E_CLASSSTRING;
}
