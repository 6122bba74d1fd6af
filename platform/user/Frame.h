// What stands around a window's client area: where it lies, how it is painted and pressed. Private to user/.
#pragma once

#include "user/Window.h"

namespace user {

// What the frame takes at each side; caption, menu bar and edges included, scroll bars not.
RECT FrameOf(DWORD style, DWORD exStyle, bool menu);
int BorderOf(DWORD style, DWORD exStyle); // the outermost part of it
int CaptionOf(DWORD style, DWORD exStyle);

// In window points; empty when the window has none.
RECT CaptionArea(const Window&);
RECT ButtonArea(const Window&, int hit); // HTCLOSE, HTMAXBUTTON, HTMINBUTTON
RECT MenuBarArea(const Window&);
RECT ScrollBarArea(const Window&, int bar);
RECT SizeBoxArea(const Window&);

void PaintFrame(Window&, HDC);
void PaintCaption(Window&, int pushedButton = HTNOWHERE); // at once, when it shows

LRESULT DefaultCalcSize(Window&, BOOL both, LPARAM);
LRESULT DefaultHitTest(const Window&, POINT screen);
LRESULT DefaultFramePress(Window&, int hit, POINT screen, bool twice);
LRESULT DefaultSystemCommand(Window&, UINT command, POINT screen);
}
