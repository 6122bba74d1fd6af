// The scroll bar that lies inside the plot along its axis and moves the axis through the values of its series, in
// steps of a tenth of what is shown. It can keep away until the pointer comes.
#pragma once

#include "ZAMCommon.h"

class CChartAxis;

class AFX_EXT_CLASS CChartScrollBar : public CScrollBar
{
public:
    void CreateScrollBar(const CRect& plot);
    void Refresh(); // takes range and position from the axis; a bar out of use waits until it is enabled

    // The chart hands its scroll messages on. The axis moves; drawing is left to the caller.
    void OnHScroll(UINT code, UINT position) { Scroll(code, position); }
    void OnVScroll(UINT code, UINT position) { Scroll(code, position); }

    void OnMouseEnter();
    void OnMouseLeave();
    void SetEnabled(bool enabled)
    {
        m_enabled = enabled;
        Refresh();
    }
    bool GetEnabled() const { return m_enabled; }
    void SetAutoHide(bool); // off: it shows at once
    bool GetAutoHide() const { return m_autoHide; }

private:
    friend class CChartAxis;
    explicit CChartScrollBar(CChartAxis* axis) : m_axis(axis) {}
    void Scroll(UINT code, UINT position);
    bool IsScrollInverted() const; // the bar's start is the axis's end
    void MoveAxisToPos(int previous, int current);

    CChartAxis* m_axis;
    bool m_enabled = false, m_autoHide = true;
};
