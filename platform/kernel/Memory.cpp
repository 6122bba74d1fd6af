// Global and local memory. Movable blocks have a handle; a fixed block is named by its own address.
#include "kernel/Faults.h"
#include "kernel/Handles.h"
#include "win/kernel.h"

#include <algorithm>
#include <cstdlib>
#include <mutex>
#include <unordered_map>

#include <malloc.h>
#include <sys/mman.h>

namespace {

// Lists are emptied and filled again all day, pictures made and dropped at every change of size. What they gave back
// stays with the program, which would else ask the machine for each page of it anew.
constexpr int kKept = 64 << 20, kLargestKept = 8 << 20;
[[maybe_unused]] const bool g_keepsMemory = mallopt(M_TRIM_THRESHOLD, kKept) && mallopt(M_MMAP_THRESHOLD, kLargestKept);

struct Block
{
    void* data = nullptr;
    SIZE_T size = 0;
    int locks = 0;
    HANDLE handle = nullptr;
};

struct Heap
{
    std::mutex lock;
    std::unordered_map<const void*, Block*> byAddress;
};

// Never destroyed: static objects free their memory late.
Heap& heap()
{
    static Heap* const instance = new Heap;
    return *instance;
}

Block* find(HANDLE handle)
{
    if (auto* block = kernel::Find<Block>(handle, kernel::Kind::Memory))
        return block;
    const auto found = heap().byAddress.find(handle);
    return found != heap().byAddress.end() && found->second->handle == handle ? found->second : nullptr;
}

// Whoever takes much goes through all of it soon, and a few large pages come sooner than thousands of small ones.
void preferLargePages(void* data, SIZE_T size)
{
    constexpr uintptr_t kPage = 2 << 20;
    const uintptr_t begin = reinterpret_cast<uintptr_t>(data), end = (begin + size) & ~(kPage - 1);
    const uintptr_t first = (begin + kPage - 1) & ~(kPage - 1);
    if (first < end)
        madvise(reinterpret_cast<void*>(first), end - first, MADV_HUGEPAGE);
}

// New bytes are zero. False leaves the block as it was.
bool resize(Block& block, SIZE_T size)
{
    const bool fixed = block.handle == block.data;
    void* data = nullptr;
    if (size || fixed) {
        const void* const old = block.data;
        data = kernel::Fails(kernel::Fault::Memory) ? nullptr : realloc(block.data, std::max<SIZE_T>(size, 1));
        if (!data)
            return SetLastError(ERROR_NOT_ENOUGH_MEMORY), false;
        if (data != old)
            heap().byAddress.erase(old);
        preferLargePages(data, size);
        if (size > block.size)
            memset(static_cast<char*>(data) + block.size, 0, size - block.size);
        heap().byAddress[data] = &block;
    } else if (block.data) {
        heap().byAddress.erase(block.data);
        free(block.data);
    }
    block.data = data;
    block.size = size;
    return true;
}

template <class T> T invalid(T result)
{
    SetLastError(ERROR_INVALID_HANDLE);
    return result;
}

}

HGLOBAL GlobalAlloc(UINT flags, SIZE_T bytes)
{
    std::lock_guard guard(heap().lock);
    auto* const block = new Block;
    const bool movable = flags & GMEM_MOVEABLE;
    if (movable)
        block->handle = kernel::Register(kernel::Kind::Memory, block);
    if ((movable && !block->handle) || !resize(*block, bytes)) {
        kernel::Unregister(block->handle);
        delete block;
        return nullptr;
    }
    if (!movable)
        block->handle = block->data;
    return block->handle;
}

HGLOBAL GlobalReAlloc(HGLOBAL memory, SIZE_T bytes, UINT)
{
    std::lock_guard guard(heap().lock);
    Block* const block = find(memory);
    if (!block)
        return invalid(nullptr);
    const bool fixed = block->handle == block->data && block->data;
    if (!resize(*block, bytes))
        return nullptr;
    if (fixed)
        block->handle = block->data;
    return block->handle;
}

HGLOBAL GlobalFree(HGLOBAL memory)
{
    if (!memory)
        return nullptr;
    std::lock_guard guard(heap().lock);
    Block* const block = find(memory);
    if (!block)
        return invalid(memory);
    kernel::Unregister(memory);
    heap().byAddress.erase(block->data);
    free(block->data);
    delete block;
    return nullptr;
}

void* GlobalLock(HGLOBAL memory)
{
    std::lock_guard guard(heap().lock);
    Block* const block = find(memory);
    if (!block)
        return invalid(nullptr);
    if (block->data)
        ++block->locks;
    return block->data;
}

BOOL GlobalUnlock(HGLOBAL memory)
{
    std::lock_guard guard(heap().lock);
    Block* const block = find(memory);
    if (!block)
        return invalid(FALSE);
    SetLastError(NO_ERROR);
    if (block->locks)
        --block->locks;
    return block->locks > 0;
}

SIZE_T GlobalSize(HGLOBAL memory)
{
    std::lock_guard guard(heap().lock);
    const Block* const block = find(memory);
    return block ? block->size : invalid<SIZE_T>(0);
}

HLOCAL LocalAlloc(UINT flags, SIZE_T bytes) { return GlobalAlloc(flags, bytes); }
HLOCAL LocalFree(HLOCAL memory) { return GlobalFree(memory); }
