/*
 * Gives a host plain functions for choosing and applying scroll-bar skins and for starting and
 * ending GDI+.
 */
#include "scrolling/SkinScrollBar.h"
#include "StartUp.h"

#include "gdiplus.h"

static int g_scrollBarType;
// Filled by GdiplusStartup and handed back to GdiplusShutdown, so InitGDIPlus has to come first.
static ULONG_PTR g_gdiplusToken;
static const Gdiplus::GdiplusStartupInput g_gdiplusInput;

void ZAMSetScrollBarType(int type) { g_scrollBarType = type; }
int ZAMGetScrollBarType() { return g_scrollBarType; }

BOOL ZAMScrollBar_Init(HWND window, HBITMAP skin) { return SkinSB_Init(window, skin); }
BOOL ZAMScrollBar_Uninit(HWND window) { return SkinSB_Uninit(window); }

void InitGDIPlus() { Gdiplus::GdiplusStartup(&g_gdiplusToken, &g_gdiplusInput, nullptr); }
void UninitGDIPlus() { Gdiplus::GdiplusShutdown(g_gdiplusToken); }
