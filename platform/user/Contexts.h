// What of a window can be seen, and device contexts onto it. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

constexpr UINT kWholeWindow = 1, kClipChildren = 2, kClipSiblings = 4,
               kDespiteLock = 8;              // also while LockWindowUpdate keeps the window as it is
const Region& VisibleArea(Window&, UINT how); // in surface points
UINT ClipStyle(const Window&);                // as the window's own styles ask
void LayoutChanged();                         // call after each change of place, order, style or visibility

// A limit, in window points, narrows what can be painted.
HDC OpenContextOn(const Window&, UINT how, const Region* limit);
bool CloseContext(HDC);
void EndContexts(Window&); // its open contexts draw nowhere from now on
}
