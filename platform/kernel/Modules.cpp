#include "kernel/Characters.h"
#include "kernel/Handles.h"
#include "kernel/ModuleTable.h"
#include "kernel/Text.h"
#include "win/module.h"
#include "win/crt.h"
#include "win/gdi.h"
#include "win/user.h"

#include <algorithm>
#include <dlfcn.h>
#include <filesystem>
#include <link.h>
#include <sys/auxv.h>
#include <unistd.h>

namespace kernel {
namespace {

struct ModuleTable
{
    std::recursive_mutex lock; // an entry function may load further modules
    std::vector<Module*> modules;
    int loading = 0;
};

ModuleTable& table()
{
    static ModuleTable* const instance = new ModuleTable;
    return *instance;
}

std::string fileName(const std::string& path) { return path.substr(path.rfind('/') + 1); }

bool isNamed(const Module& module, std::string name)
{
    const std::string own = fileName(module.path);
    return !CompareNoCase(own.c_str(), name.c_str()) || !CompareNoCase(own.c_str(), (name + ".dll").c_str());
}

Module* add(std::string path)
{
    auto* const module = new Module;
    module->path = std::move(path);
    module->handle = static_cast<HINSTANCE>(Register(Kind::Module, module));
    table().modules.push_back(module);
    return module;
}

void remove(Module* module)
{
    for (const auto& [name, resource] : module->resources)
        Unregister(resource.handle);
    Unregister(module->handle);
    std::erase(table().modules, module);
    delete module;
}

// --- the system's own ---

struct CommonControlsVersion
{
    DWORD size, major, minor, build, platform;
};

HRESULT commonControlsVersion(CommonControlsVersion* version)
{
    constexpr HRESULT kInvalidArgument = static_cast<HRESULT>(0x80070057);
    if (!version || version->size < sizeof *version)
        return kInvalidArgument;
    *version = {version->size, 5, 82, 2600, VER_PLATFORM_WIN32_NT};
    return 0;
}

std::map<std::string, SystemModule>& usualModules()
{
    static auto* const modules = new std::map<std::string, SystemModule> {
        {"kernel32.dll", {}},
        {"user32.dll", {{{"SetLayeredWindowAttributes", &SetLayeredWindowAttributes}}}},
        {"gdi32.dll", {{{"GetLayout", &GetLayout}}}},
        {"msimg32.dll",
         {{{"GradientFill", &GradientFill}, {"TransparentBlt", &TransparentBlt}, {"AlphaBlend", &AlphaBlend}}}},
        {"comctl32.dll", {{{"DllGetVersion", &commonControlsVersion}}}},
    };
    return *modules;
}

Module* findSystemModule(const std::string& file)
{
    static const bool filled = (ResetSystemModules(), true);
    static_cast<void>(filled);
    for (Module* module : table().modules)
        if (!module->base && isNamed(*module, file))
            return module;
    return nullptr;
}

// --- real ones ---

const void* baseOf(const void* address)
{
    Dl_info info;
    return dladdr(address, &info) ? info.dli_fbase : nullptr;
}

const void* programBase()
{
    static const void* const base = baseOf(reinterpret_cast<const void*>(getauxval(AT_PHDR)));
    return base;
}

Module* moduleWithBase(const void* base)
{
    const auto found = std::find_if(table().modules.begin(), table().modules.end(),
                                    [&](const Module* module) { return module->base == base; });
    return found != table().modules.end() ? *found : nullptr;
}

Module* moduleAt(const void* address)
{
    Dl_info info;
    if (!dladdr(address, &info))
        return nullptr;
    if (Module* known = moduleWithBase(info.dli_fbase))
        return known;
    std::error_code error;
    const auto path = info.dli_fbase == programBase() ? std::filesystem::read_symlink("/proc/self/exe", error)
                                                      : std::filesystem::absolute(info.dli_fname, error);
    Module* const module = add(path.string());
    module->base = info.dli_fbase;
    return module;
}

// A library that others still use stays, and starts anew when it is loaded again.
void forgetUnlessLoaded(Module* module)
{
    if (void* const library = dlopen(module->path.c_str(), RTLD_LAZY | RTLD_NOLOAD)) {
        dlclose(library);
        module->library = nullptr;
    } else {
        remove(module);
    }
}

bool start(Module& module)
{
    if (!module.started)
        module.started = !module.entry || module.entry(module.handle, DLL_PROCESS_ATTACH, nullptr);
    return module.started;
}

void stop(Module& module)
{
    if (std::exchange(module.started, false) && module.entry)
        module.entry(module.handle, DLL_PROCESS_DETACH, nullptr);
}

// A plain file name means a file beside the program. The current folder may be anybody's.
std::string placeOf(const std::string& path)
{
    std::error_code error;
    if (path.find('/') != std::string::npos)
        return path;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / path;
}

Module* load(const std::string& path)
{
    ++table().loading;
    void* const library = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    --table().loading;
    if (!library)
        return SetLastError(ERROR_MOD_NOT_FOUND), nullptr;
    link_map* map = nullptr;
    dlinfo(library, RTLD_DI_LINKMAP, &map);
    Module* const module = moduleAt(map->l_ld);
    if (module && start(*module)) {
        module->library = library;
        return module;
    }
    dlclose(library);
    if (module)
        forgetUnlessLoaded(module);
    SetLastError(ERROR_DLL_INIT_FAILED);
    return nullptr;
}

}

std::unique_lock<std::recursive_mutex> LockModules() { return std::unique_lock(table().lock); }

Module* FindModule(HINSTANCE handle) { return Find<Module>(handle ? handle : GetModuleHandle(nullptr), Kind::Module); }

HINSTANCE ModuleAt(const void* address)
{
    const auto guard = LockModules();
    const Module* const module = moduleAt(address);
    return module ? module->handle : nullptr;
}

void ProvideSystemModule(const std::string& file, SystemModule module)
{
    const auto guard = LockModules();
    usualModules()[file] = std::move(module);
}

void SetSystemModule(const std::string& file, std::vector<SystemFunction> functions)
{
    const auto guard = LockModules();
    Module* module = findSystemModule(file);
    if (!module)
        module = add(file);
    module->system = {std::move(functions)};
}

void RemoveSystemModule(const std::string& file)
{
    const auto guard = LockModules();
    if (Module* module = findSystemModule(file))
        remove(module);
}

void ResetSystemModules()
{
    const auto guard = LockModules();
    for (Module* module : std::vector(table().modules))
        if (!module->base && !usualModules().contains(module->path))
            remove(module);
    for (const auto& [file, usual] : usualModules()) {
        const auto known = std::find_if(table().modules.begin(), table().modules.end(),
                                        [&](const Module* module) { return !module->base && module->path == file; });
        (known != table().modules.end() ? *known : add(file))->system = usual;
    }
}
}

using namespace kernel;

ModuleStart::ModuleStart(BOOL (*entry)(HINSTANCE, DWORD, void*))
{
    const auto guard = LockModules();
    Module* const module = moduleAt(this);
    if (!module)
        return;
    module->entry = entry;
    if (start(*module) || table().loading)
        return;
    fprintf(stderr, "%s refused to start\n", module->path.c_str());
    _exit(1);
}

ModuleStart::~ModuleStart()
{
    const auto guard = LockModules();
    if (Module* const module = moduleAt(this))
        stop(*module);
}

HMODULE LoadLibrary(LPCSTR file)
{
    if (!file || !*file) {
        SetLastError(ERROR_INVALID_PARAMETER);
        return nullptr;
    }
    const auto guard = LockModules();
    const std::string path = ToMachinePath(file);
    Module* module = path.find('/') == std::string::npos ? findSystemModule(path) : nullptr;
    if (!module)
        module = load(placeOf(path));
    else if (!std::exchange(module->started, true) && module->system.start)
        module->system.start();
    if (!module)
        return nullptr;
    ++module->loads;
    return module->handle;
}

BOOL FreeLibrary(HMODULE handle)
{
    const auto guard = LockModules();
    Module* const module = handle ? FindModule(handle) : nullptr;
    if (!module) {
        SetLastError(ERROR_INVALID_HANDLE);
        return FALSE;
    }
    if (!module->loads)
        return TRUE; // it lives as long as the program
    --module->loads;
    if (!module->library)
        return TRUE;
    if (!module->loads)
        stop(*module);
    dlclose(module->library);
    if (!module->loads)
        forgetUnlessLoaded(module);
    return TRUE;
}

HMODULE GetModuleHandle(LPCSTR name)
{
    const auto guard = LockModules();
    if (!name) {
        const Module* const program = moduleAt(programBase());
        return program ? program->handle : nullptr;
    }
    const std::string file = fileName(ToMachinePath(name));
    if (const Module* module = findSystemModule(file))
        return module->handle;
    for (const Module* module : table().modules)
        if (isNamed(*module, file))
            return module->handle;
    SetLastError(ERROR_MOD_NOT_FOUND);
    return nullptr;
}

FARPROC GetProcAddress(HMODULE handle, LPCSTR name)
{
    const auto guard = LockModules();
    const Module* const module = FindModule(handle);
    if (module && !IS_INTRESOURCE(name)) {
        for (const SystemFunction& function : module->system.functions)
            if (function.name == name)
                return function.function;
        if (module->base) {
            void* const library = module->base == programBase() ? dlopen(nullptr, RTLD_LAZY)
                                                                : dlopen(module->path.c_str(), RTLD_LAZY | RTLD_NOLOAD);
            void* const found = library ? dlsym(library, name) : nullptr;
            if (library)
                dlclose(library);
            if (found && baseOf(found) == module->base) // not one of a library that it uses
                return reinterpret_cast<FARPROC>(found);
        }
    }
    SetLastError(module ? ERROR_PROC_NOT_FOUND : ERROR_INVALID_HANDLE);
    return nullptr;
}

DWORD GetModuleFileName(HMODULE handle, LPSTR name, DWORD size)
{
    const auto guard = LockModules();
    const Module* const module = FindModule(handle);
    if (!module || !size) {
        SetLastError(module ? ERROR_INSUFFICIENT_BUFFER : ERROR_INVALID_HANDLE);
        return 0;
    }
    const std::string path = FromMachinePath(module->path);
    lstrcpyn(name, path.c_str(), static_cast<int>(size));
    if (path.size() < size)
        return static_cast<DWORD>(path.size());
    SetLastError(ERROR_INSUFFICIENT_BUFFER);
    return size;
}
