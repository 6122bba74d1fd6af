// A window's own two scroll bars, drawn from a bitmap. The window goes on using the ordinary scroll-bar
// functions and hears the ordinary WM_HSCROLL and WM_VSCROLL.
//
// The bitmap is 256 x 48: cells of 16 x 16, the vertical bar in the first row, the horizontal one in the second.
//     0-3 first arrow, 4-7 second arrow   normal, hot, pressed, disabled
//     8-10 thumb, 11-13 its gripper       normal, hot, pressed
//     14 channel
// Along the bar, a thumb's pixels 0-3 and 12-15 are its ends and 4-11 repeat. The third row holds the corner
// between two bars, then the one of a window whose vertical bar stands on its left.
#pragma once

#include "ZAMCommon.h"

// FALSE, and the window as it was: no window, no bitmap, or a skin already.
BOOL SkinSB_Init(HWND, HBITMAP skin);
BOOL SkinSB_Uninit(HWND); // the system's bars go on from the same ranges and positions
BOOL SkinSB_IsValid(HWND);

// The system's functions of the same names, for a skinned window.
BOOL SkinSB_GetScrollInfo(HWND, int bar, SCROLLINFO*);
int SkinSB_SetScrollInfo(HWND, int bar, const SCROLLINFO*, BOOL redraw);
int SkinSB_GetScrollPos(HWND, int bar);
int SkinSB_SetScrollPos(HWND, int bar, int position, BOOL redraw);
BOOL SkinSB_GetScrollRange(HWND, int bar, int* minimum, int* maximum);
BOOL SkinSB_SetScrollRange(HWND, int bar, int minimum, int maximum, BOOL redraw);
BOOL SkinSB_ShowScrollBar(HWND, int bar, BOOL show);
BOOL SkinSB_EnableScrollBar(HWND, UINT bar, UINT arrows);

LRESULT CALLBACK SkinSB_WndProc(HWND, UINT, WPARAM, LPARAM);
void SkinSB_SetWindowLongBits(HWND, int index, DWORD mask, DWORD bits);

// The skin of one window: put on when the window is made, taken off by whoever put it on, whatever look the
// process has chosen since.
class ScrollBarSkin
{
public:
    bool Attach(HWND);                   // the look that the process has chosen; none: false
    bool Attach(HWND, UINT bitmap);      // a bitmap resource
    bool Attach(HWND, HBITMAP borrowed); // a bitmap of the caller's
    void Detach();

private:
    HWND m_window = nullptr;
    CBitmap m_bitmap;
};
