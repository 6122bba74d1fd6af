// In a key message's lParam, and in that of the character that the key makes.
#pragma once

#include "win/types.h"

namespace user {

constexpr LPARAM kHeldKey = 1 << 30; // it was down already: the key repeats
constexpr LPARAM kMuteKey = 1 << 25; // it makes no character; a bit that means nothing to others
}
