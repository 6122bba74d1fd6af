#include "scrolling/SkinScrollBar.h"

#include "scrolling/SkinnedBars.h"
#include "StartUp.h"

BOOL SkinSB_Init(HWND window, HBITMAP skin) { return SkinnedBars::PutOn(window, skin); }
BOOL SkinSB_Uninit(HWND window) { return SkinnedBars::TakeOff(window); }
BOOL SkinSB_IsValid(HWND window) { return SkinnedBars::Of(window) != nullptr; }

template <class Result, class... Parameters, class... Arguments>
static Result Ask(HWND window, Result (SkinnedBars::*question)(Parameters...), Arguments... arguments)
{
    SkinnedBars* bars = SkinnedBars::Of(window);
    return bars ? (bars->*question)(arguments...) : Result();
}

BOOL SkinSB_GetScrollInfo(HWND window, int bar, SCROLLINFO* info)
{
    return Ask(window, &SkinnedBars::GetScrollInfo, bar, info);
}
int SkinSB_SetScrollInfo(HWND window, int bar, const SCROLLINFO* info, BOOL redraw)
{
    return Ask(window, &SkinnedBars::SetScrollInfo, bar, info, redraw);
}
int SkinSB_GetScrollPos(HWND window, int bar) { return Ask(window, &SkinnedBars::GetScrollPos, bar); }
int SkinSB_SetScrollPos(HWND window, int bar, int position, BOOL redraw)
{
    return Ask(window, &SkinnedBars::SetScrollPos, bar, position, redraw);
}
BOOL SkinSB_GetScrollRange(HWND window, int bar, int* minimum, int* maximum)
{
    return Ask(window, &SkinnedBars::GetScrollRange, bar, minimum, maximum);
}
BOOL SkinSB_SetScrollRange(HWND window, int bar, int minimum, int maximum, BOOL redraw)
{
    return Ask(window, &SkinnedBars::SetScrollRange, bar, minimum, maximum, redraw);
}
BOOL SkinSB_ShowScrollBar(HWND window, int bar, BOOL show)
{
    return Ask(window, &SkinnedBars::ShowScrollBar, bar, show);
}
BOOL SkinSB_EnableScrollBar(HWND window, UINT bar, UINT arrows)
{
    return Ask(window, &SkinnedBars::EnableScrollBar, bar, arrows);
}

LRESULT CALLBACK SkinSB_WndProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return SkinnedBars::Of(window) ? SkinnedBars::Handle(window, message, wParam, lParam) : 0;
}

void SkinSB_SetWindowLongBits(HWND window, int index, DWORD mask, DWORD bits)
{
    const DWORD old = static_cast<DWORD>(GetWindowLong(window, index));
    const DWORD now = (old & ~mask) | (bits & mask);
    if (now != old)
        SetWindowLong(window, index, now);
}

bool ScrollBarSkin::Attach(HWND window)
{
    switch (ZAMGetScrollBarType()) {
    case 1:
    case 4: return Attach(window, 10008u);
    case 2: return Attach(window, 10010u);
    case 3: return Attach(window, 10009u);
    default: return false;
    }
}

bool ScrollBarSkin::Attach(HWND window, UINT bitmap)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    m_bitmap.DeleteObject();
    m_bitmap.LoadBitmap(bitmap);
    return Attach(window, HBITMAP(m_bitmap));
}

bool ScrollBarSkin::Attach(HWND window, HBITMAP borrowed)
{
    if (!SkinSB_Init(window, borrowed))
        return false;
    m_window = window;
    return true;
}

void ScrollBarSkin::Detach()
{
    if (m_window)
        SkinSB_Uninit(m_window);
    m_window = nullptr;
    m_bitmap.DeleteObject();
}
