// The colour schemes that some looks come in.
#pragma once

#include "ZAMCommon.h"

class TabCtrl;

namespace docking {

class TabColour
{
public:
    constexpr TabColour(unsigned rrggbb)
        : m_colour((rrggbb & 0xFF) << 16 | (rrggbb & 0xFF00) | rrggbb >> 16), m_system(-1), m_percent(100)
    {
    }
    // One of the system's as it is just now, the rest white.
    static constexpr TabColour System(int index, int percent = 100) { return {0, index, percent}; }
    operator COLORREF() const;

private:
    constexpr TabColour(COLORREF colour, int system, int percent)
        : m_colour(colour), m_system(system), m_percent(percent)
    {
    }
    COLORREF m_colour;
    int m_system, m_percent;
};

// Buttons on a warm face, in a frame of this colour; 0: the plain buttons.
struct WarmButtons
{
    unsigned frame;
    bool Draw(CDC*, const CRect*, bool hover, bool pushed) const; // false: they are plain
};

// Tabs of a look with the buttons of a colour scheme.
template <class Look, const auto& scheme> class ButtonsIn : public Look
{
protected:
    void DrawButtonFrame(TabCtrl* control, CDC* dc, const CRect* rect, bool hover, bool pushed) override
    {
        if (!scheme.buttons.Draw(dc, rect, hover, pushed))
            Look::DrawButtonFrame(control, dc, rect, hover, pushed);
    }
};
}
