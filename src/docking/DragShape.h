// What a drag draws straight onto a window and all that lies on it, by inverting what stands there. Whatever was
// painted meanwhile would leave stripes, so the window's updates wait until the shape is gone.
#pragma once

#include "ZAMCommon.h"

namespace docking {

class DragShape
{
public:
    // Calls `draw` with a context, the new rectangle and the one that is there; either may be null.
    template <class Draw> void Change(CWnd* window, const CRect* now, Draw draw)
    {
        if (!now && m_shown.IsRectNull())
            return;
        if (!m_locks) {
            window->UpdateWindow();
            m_locks = window->LockWindowUpdate();
        }
        if (CDC* dc = window->GetDCEx(nullptr, DCX_CACHE | DCX_LOCKWINDOWUPDATE)) {
            draw(dc, now, m_shown.IsRectNull() ? nullptr : &m_shown);
            window->ReleaseDC(dc);
        }
        m_shown = now ? *now : CRect();
        if (!now && std::exchange(m_locks, false))
            window->UnlockWindowUpdate();
    }

private:
    CRect m_shown;
    bool m_locks = false;
};
}
