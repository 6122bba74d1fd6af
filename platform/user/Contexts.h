// Opening device contexts onto parts of windows. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

// how: kWholeWindow, kClipChildren, kClipSiblings. A limit, in window points, narrows what can be painted.
HDC OpenContextOn(const Window&, UINT how, const Region* limit);
bool CloseContext(HDC);
}
