#include "grid/CellMemory.h"

#include <memory>
#include <new>
#include <utility>
#include <vector>

#ifdef __SANITIZE_ADDRESS__ // it watches each cell only when it comes from the heap

void* cellmemory::Take(size_t bytes) { return ::operator new(bytes); }
void cellmemory::Give(void* cell, size_t) { ::operator delete(cell); }

#else

namespace {

constexpr size_t kStep = 16, kLargest = 512, kBlock = 256 * 1024;

struct FreeCell
{
    FreeCell* next;
};

struct Size // cells of one size
{
    FreeCell* free = nullptr;             // ended ones
    char *next = nullptr, *end = nullptr; // what is left of the newest block
};

struct Memory
{
    Size sizes[kLargest / kStep + 1];
    std::vector<std::unique_ptr<char[]>> blocks;
    size_t cells = 0;
};

Memory& TheMemory()
{
    static auto* const memory = new Memory; // outlives every cell
    return *memory;
}
}

void* cellmemory::Take(size_t bytes)
{
    if (bytes > kLargest)
        return ::operator new(bytes);
    Memory& memory = TheMemory();
    const size_t step = (bytes + kStep - 1) / kStep;
    Size& size = memory.sizes[step];
    if (size.free) {
        ++memory.cells;
        return std::exchange(size.free, size.free->next);
    }
    if (static_cast<size_t>(size.end - size.next) < step * kStep) {
        memory.blocks.push_back(std::make_unique_for_overwrite<char[]>(kBlock));
        size.next = memory.blocks.back().get();
        size.end = size.next + kBlock;
    }
    ++memory.cells;
    return std::exchange(size.next, size.next + step * kStep);
}

void cellmemory::Give(void* cell, size_t bytes)
{
    if (bytes > kLargest) {
        ::operator delete(cell);
        return;
    }
    Memory& memory = TheMemory();
    Size& size = memory.sizes[(bytes + kStep - 1) / kStep];
    size.free = new (cell) FreeCell {size.free};
    if (--memory.cells)
        return;
    memory.blocks.clear();
    for (Size& one : memory.sizes)
        one = {};
}

#endif
