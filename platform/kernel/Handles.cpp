#include "kernel/Handles.h"

#include <array>
#include <atomic>
#include <mutex>
#include <vector>

namespace kernel {
namespace {

constexpr unsigned kSlotBits = 20, kSlots = 1u << kSlotBits, kGenerations = 2047;

struct Slot
{
    std::atomic<void*> object;
    std::atomic<unsigned short> generation; // 1 to kGenerations once used
    std::atomic<Kind> kind;
    std::atomic<DWORD> thread;
};

struct Table
{
    Table() { free.reserve(kSlots); } // what ends needs no memory
    std::mutex lock;                  // for taking and freeing; look-ups only read
    std::vector<unsigned> free;
    unsigned used = 0;
    std::array<std::atomic<int>, 256> counts {};
};

Slot g_slots[kSlots]; // untouched pages cost nothing

// Never destroyed: static objects of other modules free their handles late.
Table& table()
{
    static Table* const instance = new Table;
    return *instance;
}

Slot* slotOf(HANDLE handle)
{
    const auto number = reinterpret_cast<uintptr_t>(handle);
    if (number >> 31 || number < kSlots)
        return nullptr;
    Slot& slot = g_slots[number & (kSlots - 1)];
    return slot.generation.load(std::memory_order_relaxed) == number >> kSlotBits
                   && slot.kind.load(std::memory_order_relaxed) != Kind::None
               ? &slot
               : nullptr;
}

}

HANDLE Register(Kind kind, void* object, DWORD thread)
{
    Table& t = table();
    std::lock_guard guard(t.lock);
    unsigned index;
    if (t.used < kSlots && t.free.size() < 1024) { // a freed slot rests before it is used again
        index = t.used++;
    } else if (!t.free.empty()) {
        index = t.free.front();
        t.free.front() = t.free.back();
        t.free.pop_back();
    } else {
        return nullptr;
    }
    Slot& slot = g_slots[index];
    const unsigned generation = slot.generation % kGenerations + 1;
    slot.object = object;
    slot.generation = static_cast<unsigned short>(generation);
    slot.thread.store(thread, std::memory_order_relaxed);
    slot.kind = kind;
    ++t.counts[static_cast<unsigned char>(kind)];
    return reinterpret_cast<HANDLE>(static_cast<uintptr_t>(generation << kSlotBits | index));
}

void Unregister(HANDLE handle)
{
    Table& t = table();
    std::lock_guard guard(t.lock);
    Slot* slot = slotOf(handle);
    if (!slot)
        return;
    --t.counts[static_cast<unsigned char>(slot->kind.load())];
    slot->kind = Kind::None;
    slot->object = nullptr;
    t.free.push_back(static_cast<unsigned>(slot - g_slots));
}

Kind KindOf(HANDLE handle)
{
    const Slot* slot = slotOf(handle);
    return slot ? slot->kind.load(std::memory_order_relaxed) : Kind::None;
}

DWORD ThreadOf(HANDLE handle)
{
    const Slot* slot = slotOf(handle);
    return slot ? slot->thread.load(std::memory_order_relaxed) : 0;
}

void* Find(HANDLE handle, Kind kind)
{
    const Slot* slot = slotOf(handle);
    return slot && slot->kind.load(std::memory_order_relaxed) == kind ? slot->object.load(std::memory_order_relaxed)
                                                                      : nullptr;
}

void* Find(HANDLE handle, Kind kind, DWORD thread)
{
    const Slot* slot = slotOf(handle);
    return slot && slot->kind.load(std::memory_order_relaxed) == kind
                   && slot->thread.load(std::memory_order_relaxed) == thread
               ? slot->object.load(std::memory_order_relaxed)
               : nullptr;
}

int Count(Kind kind) { return table().counts[static_cast<unsigned char>(kind)]; }
}
