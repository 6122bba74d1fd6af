// What a module of this system brings with it: its entry function and its resources.
#pragma once

#include "win/types.h"

// A module may define this. It is called when all static objects of the module stand, and again before they go.
// FALSE at the start means that the module cannot be used.
extern "C" __attribute__((visibility("hidden"))) BOOL DllMain(HINSTANCE, DWORD reason, void* reserved);

// One file that embed_resources() (cmake/Resources.cmake) put into a module.
struct EmbeddedResource
{
    const char* type; // the first word of its line in the list
    WORD id;
    const char *data, *end;
};

void RegisterResources(const EmbeddedResource*, int count); // for the module that the table lies in

class ModuleStart
{
public:
    explicit ModuleStart(BOOL (*entry)(HINSTANCE, DWORD, void*)); // null: the module has none
    ~ModuleStart();
};
