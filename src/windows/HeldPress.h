// A press that acts again and again for as long as the button is held, as on the arrow of a bar. Whoever is pressed
// acts once by itself, starts this, and asks it of every timer:
//
//     void TabBar::OnTimer(UINT_PTR timer)
//     {
//         if (m_held.IsDue(timer) && ArrowAt(Pointer()) == m_pressed)
//             ScrollTabs(m_pressed);
//     }
//
// It stops when the button is let go, and when the mouse is taken away.
#pragma once

#include "ZAMCommon.h"

class HeldPress
{
public:
    struct Pace
    {
        UINT_PTR firstTimer, timer; // ids that the window does not use otherwise
        UINT firstDelay, interval;  // milliseconds
    };
    explicit HeldPress(const Pace& pace) : m_pace(pace) {}

    void Start(HWND window)
    {
        m_window = window;
        SetTimer(window, m_pace.firstTimer, m_pace.firstDelay, nullptr);
    }
    void Stop()
    {
        if (!m_window)
            return;
        KillTimer(m_window, m_pace.firstTimer);
        KillTimer(m_window, m_pace.timer);
        m_window = nullptr;
    }

    bool Owns(UINT_PTR timer) const { return timer == m_pace.firstTimer || timer == m_pace.timer; }
    bool IsDue(UINT_PTR timer) // it is time to act again
    {
        if (m_window && timer == m_pace.firstTimer) {
            KillTimer(m_window, m_pace.firstTimer);
            SetTimer(m_window, m_pace.timer, m_pace.interval, nullptr);
        }
        return m_window && timer == m_pace.timer;
    }

private:
    Pace m_pace;
    HWND m_window = nullptr;
};
