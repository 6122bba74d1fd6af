// Where a window stands among others, and where it lies. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

Window& TopLevel(Window&); // the window itself or its highest ancestor below the desktop
inline const Window& TopLevel(const Window& w) { return TopLevel(const_cast<Window&>(w)); }
bool IsTopLevel(const Window&);
bool IsWithin(const Window* inner, const Window& outer); // the same one counts
bool IsShown(const Window&);                             // with all ancestors

void Link(Window&, Window& parent, Window* above); // null: topmost
void Unlink(Window&);
Window* LowestSibling(const Window& parent);
std::vector<HWND> Children(const Window&); // topmost first

// `after`: the window to stand right below, or HWND_TOP, _BOTTOM, _TOPMOST, _NOTOPMOST.
bool IsInOrder(const Window&, HWND after);
void Reorder(Window&, HWND after, bool withOwners);

POINT OnScreen(const Window&);       // the window's corner
POINT ClientOnScreen(const Window&); // its client area's
POINT OnSurface(const Window&);      // the window's corner on the surface that it draws into

// With WS_EX_LAYOUTRTL a window's client points count from the right, for its drawing and its children too. Places and
// what waits to be painted are kept from the left all the same. An edit only sets its text at the other side.
bool IsMirrored(const Window&);
int TurnedLeft(const Window& parent, int left, int width); // of something in its client area, either way
RECT Turned(const Window&, RECT client);
Region Turned(const Window&, const Region& client);
}
