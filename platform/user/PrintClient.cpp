#include "user/PrintClient.h"

namespace user {

static thread_local struct
{
    HWND window;
    HDC dc;
} t_printing;

void PaintInto(Window& w, HDC dc)
{
    const auto before = std::exchange(t_printing, {w.handle, dc});
    const int saved = SaveDC(dc);
    SendMessage(w.handle, WM_PAINT, 0, 0);
    RestoreDC(dc, saved);
    t_printing = before;
}

HDC PaintsInto(HWND window) { return t_printing.window == window ? t_printing.dc : nullptr; }
}
