/*
 * Counts the startups, so that drawing stays available until each one has been matched by a
 * shutdown.
 */
#include "gdiplus/Startup.h"

#include <atomic>

namespace Gdiplus {

static std::atomic<int> g_starts;

bool IsStarted() { return g_starts > 0; }

Status GdiplusStartup(ULONG_PTR* token, const GdiplusStartupInput* input, void*)
{
    if (!token || !input || input->GdiplusVersion != 1)
        return InvalidParameter;
    ++g_starts;
    *token = 1;
    return Ok;
}

void GdiplusShutdown(ULONG_PTR token)
{
    int starts = g_starts;
    // A failed exchange reloads `starts`, so the loop tries again with the current count and stops
    // at zero.
    while (token && starts > 0 && !g_starts.compare_exchange_weak(starts, starts - 1)) {}
}
}
