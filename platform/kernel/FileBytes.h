#pragma once

#include "win/types.h"

#include <string>

namespace kernel {

std::string ReadWholeFile(LPCSTR name); // empty when it cannot be read
}
