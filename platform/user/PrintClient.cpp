/*
 * Notes for each thread which window is painting into which lent context during a WM_PAINT, and
 * puts the earlier pair back afterwards, so that calls may nest.
 */
#include "user/PrintClient.h"

namespace user {

struct Target
{
    HWND window;
    HDC dc;
};
static thread_local Target t_printing;

void PaintInto(Window& w, HDC dc)
{
    const struct Back
    {
        const Target before;
        ~Back() { t_printing = before; } // also when there was no memory for it
    } back {std::exchange(t_printing, {w.handle, dc})};
    const int saved = SaveDC(dc);
    SendMessage(w.handle, WM_PAINT, 0, 0);
    RestoreDC(dc, saved);
}

HDC PaintsInto(HWND window) { return t_printing.window == window ? t_printing.dc : nullptr; }
}
