// What is known of each module; shared by Modules.cpp and Resources.cpp.
#pragma once

#include "kernel/Modules.h"

#include <map>
#include <mutex>
#include <string_view>

namespace kernel {

struct Resource
{
    std::string_view embedded;
    std::string converted; // a text in GBK, in place of what is embedded
    HANDLE handle = nullptr;
    std::string_view Data() const { return converted.empty() ? embedded : converted; }
};

struct Module
{
    HINSTANCE handle = nullptr;
    std::string path;                                           // as the machine names it; of a system module its name
    std::map<std::pair<std::string, WORD>, Resource> resources; // by kind, in small letters, and number
    SystemModule system;                                        // empty of a real one

    const void* base = nullptr;
    void* library = nullptr; // what the machine's loader gave
    int loads = 0;
    BOOL (*entry)(HINSTANCE, DWORD, void*) = nullptr;
    bool started = false;
};

std::unique_lock<std::recursive_mutex> LockModules(); // to be held while a module is used
Module* FindModule(HINSTANCE);                        // null stands for the program
}
