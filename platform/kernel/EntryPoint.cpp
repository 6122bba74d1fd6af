#include "kernel/EntryPoint.h"

#include "interception.h"

#include <cstring>

namespace kernel {

static EntryPointBase* g_first; // set before any constructor runs

EntryPointBase::EntryPointBase(const char* name_, void* original_)
    : name(name_), original(original_), current(original_), next(g_first)
{
    g_first = this;
}

EntryPointBase* EntryPointBase::Find(const char* name)
{
    EntryPointBase* entry = g_first;
    while (entry && strcmp(entry->name, name))
        entry = entry->next;
    return entry;
}
}

void* ReplaceFunction(const char* name, void* replacement)
{
    auto* entry = kernel::EntryPointBase::Find(name);
    if (!entry || entry->current != entry->original)
        return nullptr;
    entry->current = replacement;
    return entry->original;
}

BOOL RestoreFunction(const char* name, void* replacement)
{
    auto* entry = kernel::EntryPointBase::Find(name);
    if (!entry || entry->current != replacement)
        return FALSE;
    entry->current = entry->original;
    return TRUE;
}
