/*
 * Cuts cells out of large blocks, sorted by size in steps of 16 bytes, and keeps ended ones in a
 * list for their size. Take uses an ended cell first, then the rest of that size's newest block,
 * then a new block. Give must get the same byte count as Take did, for it alone tells where the
 * cell belongs. The state is shared without a lock, so calls must come one at a time.
 */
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

constexpr size_t kStep = 16, kLargest = 2048;                                     // a row of cells, too
constexpr size_t kBlock = 256 * 1024, kLargeBlock = 4096 * 1024, kFirstLarge = 8; // a large table takes large ones

struct FreeCell
{
    FreeCell* next;
};

struct Size // cells of one size
{
    FreeCell* free = nullptr;             // ended ones
    char *next = nullptr, *end = nullptr; // what is left of the newest block
};

struct FreeBlock
{
    void operator()(char* block) const { GlobalFree(block); }
};

struct Memory
{
    Size sizes[kLargest / kStep + 1];
    std::vector<std::unique_ptr<char, FreeBlock>> blocks;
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
    // Rounded up: 40 bytes give step 3, which is 48 bytes.
    const size_t step = (bytes + kStep - 1) / kStep;
    Size& size = memory.sizes[step];
    if (size.free) {
        ++memory.cells;
        return std::exchange(size.free, size.free->next);
    }
    // Also true at the start, when both pointers are null. What is left of the old block stays
    // unused until all blocks go.
    if (static_cast<size_t>(size.end - size.next) < step * kStep) {
        const size_t length = memory.blocks.size() < kFirstLarge ? kBlock : kLargeBlock;
        char* const block = static_cast<char*>(GlobalAlloc(GMEM_FIXED, length));
        if (!block)
            throw std::bad_alloc();
        memory.blocks.emplace_back(block);
        size.next = block;
        size.end = block + length;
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
    // The link lies in the ended cell's own memory, so the list costs nothing extra.
    size.free = new (cell) FreeCell {size.free};
    if (--memory.cells)
        return;
    // The lists and the rest of each newest block point into these blocks, so they must be emptied
    // along with them.
    memory.blocks.clear();
    for (Size& one : memory.sizes)
        one = {};
}

#endif
