/*
 * Hands out numbers for objects and turns them back into pointers through a fixed array of slots.
 * Register fills a slot and packs its index and generation into the handle; slotOf unpacks both
 * and refuses a generation that the slot no longer has. Register and Unregister change slots under
 * one lock, while look-ups read the atomics without it. Freed slots queue up and go out again
 * oldest first.
 */
#include "kernel/Handles.h"

#include <array>
#include <atomic>
#include <mutex>
#include <utility>

namespace kernel {
namespace {

constexpr unsigned kSlotBits = 20, kSlots = 1u << kSlotBits, kGenerations = 2047;
constexpr unsigned kResting = 8192; // so many others are used first: a dead handle names nothing for millions to come

struct Slot
{
    std::atomic<void*> object;
    std::atomic<unsigned short> generation; // 1 to kGenerations once used
    std::atomic<Kind> kind;
    std::atomic<DWORD> thread;
    unsigned next = 0; // free one
};

struct Table
{
    std::mutex lock; // for taking and freeing; look-ups only read
    unsigned used = 0;
    unsigned free = 0, first = 0, last = 0; // free slots, taken in turn
    std::array<std::atomic<int>, 256> counts {};
};

constinit Slot g_slots[kSlots] {}; // untouched pages cost nothing

// Never destroyed: static objects of other modules free their handles late.
Table& table()
{
    static Table* const instance = new Table;
    return *instance;
}

Slot* slotOf(HANDLE handle)
{
    const auto number = reinterpret_cast<uintptr_t>(handle);
    // A handle has 11 bits of generation above 20 of index, so bit 31 and higher are clear. A
    // number below kSlots would have generation 0, which no used slot has.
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
    // A fresh slot is preferred until 8192 freed ones wait; with no fresh one left, the queue
    // serves however short it is.
    if (t.used < kSlots && t.free < kResting) {
        index = t.used++;
    } else if (t.free) {
        --t.free;
        index = std::exchange(t.first, g_slots[t.first].next);
    } else {
        return nullptr;
    }
    Slot& slot = g_slots[index];
    // After 2047 it wraps to 1. Slot 5 gives 0x100005 at first, then 0x200005.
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
    // A second call for the same handle ends here, so the count drops once and the slot is queued
    // once.
    if (!slot)
        return;
    --t.counts[static_cast<unsigned char>(slot->kind.load())];
    slot->kind = Kind::None;
    slot->object = nullptr;
    // An empty queue gets the slot as its head, otherwise the last one links to it.
    const auto index = static_cast<unsigned>(slot - g_slots);
    (t.free++ ? g_slots[t.last].next : t.first) = index;
    t.last = index;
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
