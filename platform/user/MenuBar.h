// A window's menu bar and its system menu. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

int MenuBarLines(Window&, int width); // that its items need
void PaintMenuBar(Window&, HDC, const RECT&);
void HoverMenuBar(Window&, int hit, POINT screen); // the pointer moved over the frame, or left it with HTNOWHERE

void OpenMenuBar(Window&, POINT screen); // by a press there
void OpenMenuBar(Window&, char letter);  // by Alt and a letter, or Alt alone: 0
void OpenSystemMenu(Window&, POINT screen);

// Whether this is the end of a press of Alt or F10 alone, which leads to the menu bar. Sees each system key.
bool EndsMenuKey(UINT message, WPARAM key, LPARAM details);
}
