/*
 * Keeps a module's built-in resources in a map under type word and number, and serves them through
 * the system's resource calls. RegisterResources fills the map, turning texts into GBK, packing
 * tool bars and trimming bitmaps. FindResource looks an entry up and gives it a handle, which
 * LoadResource passes on and LockResource and SizeofResource turn back into the entry. Filling and
 * searching hold the module lock.
 */
#include "kernel/Characters.h"
#include "kernel/Handles.h"
#include "kernel/ModuleTable.h"
#include "kernel/ResourceText.h"
#include "kernel/Text.h"
#include "win/module.h"
#include "win/crt.h"

#include <algorithm>

namespace kernel {
namespace {

constexpr struct
{
    WORD number;
    const char* word;
} kTypes[] = {{1, "cursor"}, {2, "bitmap"}, {3, "icon"},  {4, "menu"},     {5, "dialog"},
              {6, "string"}, {9, "keys"},   {10, "data"}, {241, "toolbar"}};

// Lower-case words are the form the map uses: number 5 and "DIALOG" both give "dialog". A number
// outside kTypes gives an empty name.
std::string typeName(LPCSTR type)
{
    if (!IS_INTRESOURCE(type))
        return _strlwr(std::string(type).data());
    for (const auto& known : kTypes)
        if (known.number == LOWORD(type))
            return known.word;
    return {};
}

// The number 5 and the text "#5" both give 5; another name gives -1, which FindResource turns
// down.
int numberOf(LPCSTR name)
{
    if (IS_INTRESOURCE(name))
        return LOWORD(name);
    return *name == '#' ? atoi(name + 1) : -1;
}

// The list of resources is embedded too: its strings stand in it.
void addStrings(Module& module, std::string_view list)
{
    for (const TextLine& line : ReadLines(Convert(list, CP_UTF8, kGbk)))
        if (line.size() >= 3 && line[0].text == "string")
            module.resources[{"string", static_cast<WORD>(line[1].Number())}] = {"", line[2].text};
}

void addFile(Module& module, const EmbeddedResource& file)
{
    constexpr size_t kFileHeader = 14; // a picture begins with its description, not with that of the file
    const std::string type = typeName(file.type);
    Resource& resource = module.resources[{type, file.id}];
    resource.embedded = {file.data, file.end};
    if (type == "dialog" || type == "menu")
        resource.converted = Convert(resource.embedded, CP_UTF8, kGbk);
    else if (type == "toolbar")
        resource.converted = PackToolBar(resource.embedded);
    else if (type == "bitmap" && resource.embedded.starts_with("BM") && resource.embedded.size() > kFileHeader)
        resource.embedded.remove_prefix(kFileHeader);
}

const Resource* find(HANDLE handle) { return Find<Resource>(handle, Kind::Resource); }

}
}

using namespace kernel;

void RegisterResources(const EmbeddedResource* table, int count)
{
    const auto guard = LockModules();
    // The table's own address tells which module it belongs to; without one, nothing is
    // registered.
    Module* const module = FindModule(ModuleAt(table));
    for (int i = 0; module && i < count; ++i) {
        if (!strcmp(table[i].type, "list"))
            addStrings(*module, {table[i].data, table[i].end});
        else
            addFile(*module, table[i]);
    }
}

HRSRC FindResource(HMODULE handle, LPCSTR name, LPCSTR type)
{
    const auto guard = LockModules();
    if (Module* const module = FindModule(handle)) {
        const int id = numberOf(name);
        const auto found = module->resources.find({typeName(type), static_cast<WORD>(id)});
        // As a WORD, -1 would look like 65535, so id itself is tested too.
        if (id >= 0 && found != module->resources.end()) {
            Resource& resource = found->second;
            // The handle points at the entry and is kept in it, so later searches return the same
            // one; the entry must stay in place from then on.
            if (!resource.handle)
                resource.handle = Register(Kind::Resource, &resource);
            return static_cast<HRSRC>(resource.handle);
        }
    }
    SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND);
    return nullptr;
}

// A resource is there all the time, so finding, loading and locking it name the same thing.
HGLOBAL LoadResource(HMODULE, HRSRC resource) { return find(resource) ? resource : nullptr; }

void* LockResource(HGLOBAL handle)
{
    const Resource* const resource = find(handle);
    return resource ? const_cast<char*>(resource->Data().data()) : nullptr;
}

DWORD SizeofResource(HMODULE, HRSRC handle)
{
    const Resource* const resource = find(handle);
    return resource ? static_cast<DWORD>(resource->Data().size()) : 0;
}

int LoadString(HINSTANCE module, UINT id, LPSTR text, int size)
{
    const HRSRC resource = FindResource(module, MAKEINTRESOURCE(id), RT_STRING);
    if (!resource || size <= 0)
        return 0;
    // Cuts to size - 1 bytes and ends the text: with size 5, "abcdefg" becomes "abcd" and the
    // result is 4.
    lstrcpyn(text, static_cast<LPCSTR>(LockResource(resource)), size);
    return lstrlen(text);
}
