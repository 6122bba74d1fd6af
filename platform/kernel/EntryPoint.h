// A platform function that can be replaced for every caller in the process while the original stays
// reachable. The public function only forwards:
//
//     static EntryPoint<int(HWND, int)> g_getScrollPos("GetScrollPos", &realGetScrollPos);
//     int GetScrollPos(HWND window, int bar) { return g_getScrollPos(window, bar); }
//
// Callers replace it by name through ReplaceFunction (interception.h).
#pragma once

#include <atomic>

namespace kernel {

class EntryPointBase
{
public:
    EntryPointBase(const char* name, void* original);

    const char* const name;
    void* const original;
    std::atomic<void*> current;
    EntryPointBase* const next; // all entry points of the process

    static EntryPointBase* Find(const char* name);
};

template <class> class EntryPoint;
template <class Result, class... Arguments> class EntryPoint<Result(Arguments...)> : EntryPointBase
{
public:
    using Function = Result (*)(Arguments...);
    EntryPoint(const char* name, Function original) : EntryPointBase(name, reinterpret_cast<void*>(original)) {}

    Result operator()(Arguments... arguments) const
    {
        return reinterpret_cast<Function>(current.load(std::memory_order_relaxed))(arguments...);
    }
};
}
