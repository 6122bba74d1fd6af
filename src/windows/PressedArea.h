// Where something stood when it was pressed. While the pointer stays there, the button that is let go or pressed again
// means the same thing, wherever that has moved since, or nothing once it has gone:
//
//     void TabBar::OnLButtonDblClk(UINT, CPoint point)
//     {
//         if (!m_pressedArea.Has(point))
//             Press(point); // notes what lies there, and its area
//         if (m_pressed)    // null when that has been closed meanwhile
//             Rename(*m_pressed);
//     }
#pragma once

#include "ZAMCommon.h"

class PressedArea
{
public:
    void Set(const CRect& area) { m_area = area; }
    void Leave() { m_area.SetRectEmpty(); } // dragged on: from now on the pointer means what lies below it

    CPoint TopLeft() const { return m_area.TopLeft(); }
    bool Covers(CPoint point) const { return m_area.PtInRect(point); }
    bool Has(CPoint point) const // or nearly: no hand is quite still
    {
        CRect around(m_area);
        around.InflateRect(GetSystemMetrics(SM_CXDOUBLECLK) / 2, GetSystemMetrics(SM_CYDOUBLECLK) / 2);
        return !m_area.IsRectEmpty() && around.PtInRect(point);
    }

private:
    CRect m_area {0, 0, 0, 0};
};
