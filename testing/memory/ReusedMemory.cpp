// The machine's memory, to be preloaded: what was freed last is given out first, so that a new object stands where the
// old one stood. Whoever goes on with the old one meets the new one at every run, and not once in a while.
//
//     LD_PRELOAD=build/release/lib/libreused_memory.so build/release/bin/test_docking
//
// Freed memory is filled, so that nobody reads on in it unnoticed. A program ends at once, with a line that says why,
// when it writes beyond a block or into one that it has freed, or frees one twice.
#include <sched.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <bit>
#include <cerrno>
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <utility>

namespace {

enum State : uint32_t { Used = 0x55534544, Freed = 0x46524545, Aligned = 0x414C4947 };

struct alignas(16) Block // what was asked for stands behind it, and behind that the edge
{
    Block* next;
    size_t size, room;
    State state;
    uint32_t offset; // Aligned: from the block that it lies in

    unsigned char* Memory() { return reinterpret_cast<unsigned char*>(this + 1); }
};

constexpr unsigned char kNew = 0xCD, kGone = 0xDF, kEdge = 0xED;
constexpr size_t kEdgeSize = 8, kSmall = 1 << 16, kLooked = 4096; // of large blocks only so much is filled

Block* freed[kSmall / 16 + 1 + 64]; // by size: in steps of 16, then of powers of two
char *at = nullptr, *end = nullptr; // what was never used
std::atomic_flag taken;

struct Lock
{
    Lock()
    {
        while (taken.test_and_set(std::memory_order_acquire))
            sched_yield();
    }
    ~Lock() { taken.clear(std::memory_order_release); }
};

[[noreturn]] void Fail(const char* what)
{
    for (const char* text : {"reused memory: ", what, "\n"})
        if (write(STDERR_FILENO, text, strlen(text)) < 0)
            break;
    abort();
}

Block*& ListOf(size_t room) { return freed[room <= kSmall ? room / 16 : kSmall / 16 + std::bit_width(room - 1)]; }

Block* FromMachine(size_t room)
{
    const size_t need = sizeof(Block) + room;
    if (static_cast<size_t>(end - at) < need) {
        const size_t length = std::max<size_t>(need, 64 << 20);
        void* const more =
            mmap(nullptr, length, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
        if (more == MAP_FAILED)
            return nullptr;
        at = static_cast<char*>(more);
        end = at + length;
    }
    Block* const block = reinterpret_cast<Block*>(at);
    at += need;
    block->room = room;
    return block;
}

void CheckGone(Block& block)
{
    unsigned char* const memory = block.Memory();
    if (block.state != Freed
        || std::any_of(memory, memory + std::min(block.room, kLooked), [](auto c) { return c != kGone; }))
        Fail("written to after it was freed");
}

void* Get(size_t size)
{
    if (size > size_t(1) << 40)
        return errno = ENOMEM, nullptr;
    size_t room = (size + kEdgeSize + 15) / 16 * 16;
    if (room > kSmall)
        room = std::bit_ceil(room);
    Block* block;
    {
        const Lock lock;
        Block*& list = ListOf(room);
        block = list;
        if (block) {
            CheckGone(*block);
            list = block->next;
        } else if (!(block = FromMachine(room))) {
            return errno = ENOMEM, nullptr;
        }
        block->state = Used;
    }
    block->size = size;
    memset(block->Memory(), kNew, std::min(size, kLooked));
    memset(block->Memory() + size, kEdge, kEdgeSize);
    return block->Memory();
}

Block& BlockOf(void* memory)
{
    Block* block = static_cast<Block*>(memory) - 1;
    if (block->state == Aligned)
        block = reinterpret_cast<Block*>(static_cast<char*>(memory) - block->offset) - 1;
    if (block->state != Used)
        Fail(block->state == Freed ? "freed twice, or used after it was freed" : "freed, but never given out");
    return *block;
}

// How much may be written from here on.
size_t SizeAt(void* memory)
{
    Block& block = BlockOf(memory);
    return block.Memory() + block.size - static_cast<unsigned char*>(memory);
}
}

extern "C" {

void* malloc(size_t size) { return Get(size); }

void free(void* memory)
{
    if (!memory)
        return;
    const Lock lock;
    Block& block = BlockOf(memory);
    unsigned char* const edge = block.Memory() + block.size;
    if (std::any_of(edge, edge + kEdgeSize, [](auto c) { return c != kEdge; }))
        Fail("written to beyond its end");
    memset(block.Memory(), kGone, std::min(block.room, kLooked));
    block.state = Freed;
    block.next = std::exchange(ListOf(block.room), &block);
}

void* calloc(size_t count, size_t each)
{
    size_t size;
    if (__builtin_mul_overflow(count, each, &size))
        return errno = ENOMEM, nullptr;
    void* const memory = Get(size);
    return memory ? memset(memory, 0, size) : nullptr;
}

void* realloc(void* memory, size_t size)
{
    if (!memory)
        return Get(size);
    void* const moved = size ? Get(size) : nullptr;
    if (moved)
        memcpy(moved, memory, std::min(size, SizeAt(memory)));
    if (moved || !size)
        free(memory);
    return moved;
}

void* memalign(size_t alignment, size_t size)
{
    if (alignment <= 16)
        return Get(size);
    char* const memory = static_cast<char*>(Get(size + alignment + sizeof(Block)));
    if (!memory)
        return nullptr;
    char* const aligned =
        reinterpret_cast<char*>((uintptr_t(memory) + sizeof(Block) + alignment - 1) / alignment * alignment);
    Block& mark = reinterpret_cast<Block*>(aligned)[-1];
    mark.state = Aligned;
    mark.offset = static_cast<uint32_t>(aligned - memory);
    return aligned;
}

void* aligned_alloc(size_t alignment, size_t size) { return memalign(alignment, size); }

int posix_memalign(void** memory, size_t alignment, size_t size)
{
    void* const got = memalign(alignment, size);
    if (!got)
        return ENOMEM;
    *memory = got;
    return 0;
}

size_t malloc_usable_size(void* memory) { return memory ? SizeAt(memory) : 0; }
}
