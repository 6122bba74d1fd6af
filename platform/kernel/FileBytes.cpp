#include "kernel/FileBytes.h"

#include "kernel/Text.h"

#include <fstream>
#include <sstream>

std::string kernel::ReadWholeFile(LPCSTR name)
{
    std::ostringstream bytes;
    bytes << std::ifstream(ToMachinePath(name), std::ios::binary).rdbuf();
    return std::move(bytes).str();
}
