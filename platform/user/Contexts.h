// Opening device contexts onto parts of windows. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

constexpr UINT kDespiteLock = 8; // also while LockWindowUpdate keeps the window as it is

// how: kWholeWindow, kClipChildren, kClipSiblings, kDespiteLock. A limit, in window points, narrows what can be painted.
HDC OpenContextOn(const Window&, UINT how, const Region* limit);
bool CloseContext(HDC);
}
