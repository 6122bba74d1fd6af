// Texts that controls leave on the clipboard and find there.
#pragma once

#include "win/user.h"

#include <string>
#include <utility>
#include <vector>

namespace controls {

// One text in so many formats. When there is no memory for it, what was there stays.
void PutOnClipboard(HWND owner, const std::vector<std::pair<UINT, std::string>>& formats);

std::string TextOnClipboard(UINT format); // while it is open; empty: none
}
