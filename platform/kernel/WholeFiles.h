// Files read in one go, and new ones written in a few.
#pragma once

#include "win/types.h"

#include <string>

namespace kernel {

std::string ReadWholeFile(LPCSTR name); // empty when it cannot be read
bool CloseFile(HANDLE);                 // one of CreateFile; false for any other handle
}
