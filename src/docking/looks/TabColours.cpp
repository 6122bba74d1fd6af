#include "docking/looks/TabColours.h"

#include "docking/Drawing.h"

namespace docking {

TabColour::operator COLORREF() const
{
    return m_system < 0 ? m_colour : MixColors(GetSysColor(m_system), RGB(255, 255, 255), m_percent);
}

bool WarmButtons::Draw(CDC* dc, const CRect* rect, bool hover, bool pushed) const
{
    if (!frame)
        return false;
    if (hover || pushed) {
        FillSolidRect(dc, rect, TabColour(hover && pushed ? 0xFFB673 : 0xFFE3AD));
        DrawRect(dc, rect, TabColour(frame));
    }
    return true;
}
}
