// What drawing a chart needs everywhere.
#pragma once

#include "drawing/Selected.h"

inline bool CanDrawOn(const CDC* dc) { return dc && dc->m_hDC; }

inline CSize TextSize(CDC* dc, const std::string& text)
{
    return dc->GetTextExtent(text.c_str(), static_cast<int>(text.size()));
}
inline void WriteText(CDC* dc, const CPoint& at, const std::string& text)
{
    dc->TextOut(at.x, at.y, text.c_str(), static_cast<int>(text.size()));
}

// The box around all that is drawn meanwhile.
template <class Draw> CRect BoundsOf(CDC* dc, Draw draw)
{
    CRect bounds;
    dc->SetBoundsRect(nullptr, DCB_RESET | DCB_ENABLE);
    draw();
    dc->GetBoundsRect(bounds, DCB_RESET);
    dc->SetBoundsRect(nullptr, DCB_DISABLE);
    return bounds;
}

// Four lines with the selected pen, along all four edges and their far corner too.
inline void DrawOutline(CDC* dc, const CRect& r)
{
    const POINT corners[] = {r.TopLeft(), {r.right, r.top}, r.BottomRight(), {r.left, r.bottom}, r.TopLeft()};
    dc->Polyline(corners, 5);
}
