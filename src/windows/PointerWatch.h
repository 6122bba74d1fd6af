// The pointer has left: who shows what lies under it asks with every move, and hears of the leaving once.
//
//     void TabBar::OnMouseMove(UINT keys, CPoint point)
//     {
//         SetHot(TabAt(point));
//         TellWhenPointerLeaves(m_hWnd);
//     }
//     LRESULT TabBar::OnMouseLeave(WPARAM, LPARAM) // WM_MOUSELEAVE
//     {
//         SetHot(nullptr);
//         return 0;
//     }
//
// It comes at once when the pointer is not even there, and while the mouse is held only after that.
#pragma once

#include "ZAMCommon.h"

inline bool TellWhenPointerLeaves(HWND window, DWORD area = 0) // TME_NONCLIENT: the frame, by WM_NCMOUSELEAVE
{
    TRACKMOUSEEVENT leaving {sizeof leaving, TME_LEAVE | area, window, 0};
    return _TrackMouseEvent(&leaving);
}
