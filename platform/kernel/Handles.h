// One table of everything that a handle names.
//
// A handle is a number that fits a UINT and is never below 0x100000, so it is not mistaken for a resource
// number, a control id or a system colour. Each reuse of a slot changes the number, so a dead handle names
// nothing: every look-up answers null for it.
#pragma once

#include "win/types.h"

namespace kernel {

// Says what a handle names; each layer keeps its kinds apart.
// clang-format off
enum class Kind : unsigned char {
    None,
    Window, Menu, Accelerators, Hook, DeferredPositions, Icon,
    DeviceContext, Pen, Brush, Font, Bitmap, Region,
    Memory, Module, Resource, Event, Thread, File,
    ImageList, TreeItem, Other
};
// clang-format on

// Null when the table is full. What belongs to a thread names it.
HANDLE Register(Kind, void* object, DWORD thread = 0);
void Unregister(HANDLE);                // harmless for a dead handle
Kind KindOf(HANDLE);                    // None for a dead one
void* Find(HANDLE, Kind);               // null for a dead one or another kind
void* Find(HANDLE, Kind, DWORD thread); // null for another thread's, too
DWORD ThreadOf(HANDLE);                 // that it was registered for; 0 for a dead one

template <class T> T* Find(HANDLE handle, Kind kind) { return static_cast<T*>(Find(handle, kind)); }

// How many handles of a kind live: tests ask it to find what leaks.
int Count(Kind);
}
