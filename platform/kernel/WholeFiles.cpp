/*
 * Reads whole files and writes new ones, with each open FILE registered under a handle that later
 * calls look up.
 */
#include "kernel/WholeFiles.h"

#include "kernel/Faults.h"
#include "kernel/Handles.h"
#include "kernel/Text.h"

#include <fstream>
#include <sstream>

std::string kernel::ReadWholeFile(LPCSTR name)
{
    std::ostringstream bytes;
    // A file that cannot be opened inserts nothing, so it gives the same empty string as an empty
    // file.
    bytes << std::ifstream(ToMachinePath(name), std::ios::binary).rdbuf();
    return std::move(bytes).str();
}

bool kernel::CloseFile(HANDLE handle)
{
    FILE* const file = Find<FILE>(handle, Kind::File);
    if (!file)
        return false;
    // The handle goes first, so that it never leads to a closed FILE.
    Unregister(handle);
    fclose(file);
    return true;
}

HANDLE CreateFile(LPCSTR name, DWORD, DWORD, SECURITY_ATTRIBUTES*, DWORD how, DWORD, HANDLE)
{
    // CREATE_ALWAYS is the one mode served: "wb" makes the file or cuts an old one to nothing.
    FILE* const file = name && how == CREATE_ALWAYS && !kernel::Fails(kernel::Fault::File)
                           ? fopen(kernel::ToMachinePath(name).c_str(), "wb")
                           : nullptr;
    if (const HANDLE handle = file ? kernel::Register(kernel::Kind::File, file) : nullptr)
        return handle;
    SetLastError(how == CREATE_ALWAYS ? ERROR_ACCESS_DENIED : ERROR_INVALID_PARAMETER);
    return INVALID_HANDLE_VALUE;
}

// Nothing is held back: a full disk is told to the call that meets it.
BOOL WriteFile(HANDLE handle, const void* data, DWORD bytes, DWORD* written, void*)
{
    FILE* const file = kernel::Find<FILE>(handle, kernel::Kind::File);
    const size_t done = file && !kernel::Fails(kernel::Fault::File) ? fwrite(data, 1, bytes, file) : 0;
    if (written)
        *written = static_cast<DWORD>(done);
    // The flush can still fail after written has received the full count.
    return file && done == bytes && !fflush(file);
}
