// Modules: the program, the libraries it is linked with, those loaded later, and the system's own by name.
#pragma once

#include "win/kernel.h"

#include <string>
#include <vector>

namespace kernel {

struct SystemFunction
{
    std::string name;
    FARPROC function;

    template <class Function>
    SystemFunction(std::string name_, Function* function_)
        : name(std::move(name_)), function(reinterpret_cast<FARPROC>(function_))
    {
    }
};

// What LoadLibrary and GetProcAddress find under a name of the system's.
struct SystemModule
{
    std::vector<SystemFunction> functions;
    void (*start)() = nullptr; // runs when a program first loads the module: window classes are registered there
};

// For a static object of the layer that brings the module along.
void ProvideSystemModule(const std::string& file, SystemModule);

// A test puts modules in place, or takes them away, to see how callers do on another machine.
void SetSystemModule(const std::string& file, std::vector<SystemFunction>);
void RemoveSystemModule(const std::string& file);
void ResetSystemModules();

HINSTANCE ModuleAt(const void* address); // the module whose code or data stands there
}
