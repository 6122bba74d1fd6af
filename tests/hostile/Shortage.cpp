// What a host may run short of: windows, bitmaps, memory.
#include "tests/hostile/Hostile.h"

#include <cstdlib>
#include <new>

namespace hostile {

static thread_local int t_newsLeft; // until one fails; 0: none will

int FailNew(int call) { return std::exchange(t_newsLeft, call); }

static void* Take(size_t size) { return t_newsLeft > 0 && --t_newsLeft == 0 ? nullptr : malloc(size ? size : 1); }

void MayRunShort()
{
    static constexpr std::pair<Fault, const char*> kFaults[] = {{Fault::CreateWindow, "window"},
                                                                {Fault::Memory, "block of memory"},
                                                                {Fault::MemoryContext, "context in memory"},
                                                                {Fault::Bitmap, "bitmap"},
                                                                {Fault::Clipboard, "opening of the clipboard"}};
    if (Below(2))
        return;
    const auto& [fault, name] = kFaults[Below(std::size(kFaults))];
    const int call = 1 + Below(fault == Fault::Clipboard ? 3 : Below(2) ? 20 : 200);
    Note(std::string(name) + " " + std::to_string(call) + " fails");
    FailNext(fault, call);
}
}

// All that the program and its libraries make with `new`.
void* operator new(size_t size, const std::nothrow_t&) noexcept { return hostile::Take(size); }
void* operator new[](size_t size, const std::nothrow_t&) noexcept { return hostile::Take(size); }
void* operator new(size_t size)
{
    if (void* const memory = hostile::Take(size))
        return memory;
    throw std::bad_alloc();
}
void* operator new[](size_t size) { return operator new(size); }
void operator delete(void* memory) noexcept { free(memory); }
void operator delete[](void* memory) noexcept { free(memory); }
void operator delete(void* memory, size_t) noexcept { free(memory); }
void operator delete[](void* memory, size_t) noexcept { free(memory); }

// The parser of web pages loses what it has when its caller is left by an exception.
extern "C" const char* __lsan_default_suppressions();
const char* __lsan_default_suppressions() { return "leak:libgumbo"; }
