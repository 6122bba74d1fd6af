// What the browser's parts tell its window.
#pragma once

#include "win/user.h"

namespace outside {

constexpr UINT kAsked = WM_USER + 1, // somebody wants another page
    kFetched = WM_USER + 2;          // something has come
constexpr UINT_PTR kReadAnew = 1,    // timers: parts of the page have come
    kDragOn = 2;                     // the pointer is held beyond the window's edge
}
