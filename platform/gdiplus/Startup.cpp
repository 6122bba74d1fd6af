#include "gdiplus.h"

// Smooth surfaces are not there yet, and say so at the start.
Gdiplus::Status Gdiplus::GdiplusStartup(ULONG_PTR* token, const GdiplusStartupInput*, void*)
{
    *token = 0;
    return NotImplemented;
}

void Gdiplus::GdiplusShutdown(ULONG_PTR) {}
