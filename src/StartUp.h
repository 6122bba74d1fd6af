// What a host calls before it makes its first window, and after its last.
#pragma once

#include "ZAMCommon.h"

extern "C" {

// The look of the scroll bars of every window made from now on: 1 to 4 choose a skin, anything else the system's.
AFX_EXT_CLASS void ZAMSetScrollBarType(int type);
AFX_EXT_CLASS int ZAMGetScrollBarType();

// Puts a skin on any window, from a bitmap that stays the caller's (its layout: SkinScrollBar.h), and takes it off.
AFX_EXT_CLASS BOOL ZAMScrollBar_Init(HWND, HBITMAP skin);
AFX_EXT_CLASS BOOL ZAMScrollBar_Uninit(HWND);

AFX_EXT_CLASS void InitGDIPlus(); // once, before anything draws smoothly
AFX_EXT_CLASS void UninitGDIPlus();
}

// Where the library's own pictures and cursors lie; the host may have others under their numbers.
HINSTANCE LibraryModule();

// The eight scroll-bar functions of the system answer for skinned windows from their skin while these are in force.
void InstallScrollBarFunctions();
void RemoveScrollBarFunctions();
