#include "windows/SteadyTimer.h"

#include "windows/WindowHelpers.h"

#include "mmsystem.h"

// On the timers' own thread. It knows the window by its handle only: a late tick finds it gone.
static void CALLBACK Tick(UINT, UINT, DWORD_PTR window, DWORD_PTR, DWORD_PTR)
{
    ::SendMessage(reinterpret_cast<HWND>(window), WM_USER, 0, 0);
}

bool SteadyTimer::Start(INotify* notify, int id, int milliseconds)
{
    constexpr UINT kControlId = 100;
    Stop();
    m_notify = notify;
    m_id = id;
    m_period = milliseconds;
    if (CreateEx(0, RegisterWndClass("Timer"), "", WS_CHILD, CRect(), GetDesktopWindow(), kControlId))
        m_timer = timeSetEvent(milliseconds, 0, &Tick, reinterpret_cast<DWORD_PTR>(m_hWnd), TIME_PERIODIC);
    if (!m_timer)
        Stop();
    return m_timer;
}

void SteadyTimer::Stop()
{
    if (m_timer)
        timeKillEvent(std::exchange(m_timer, 0));
    DestroyWindow();
    m_notify = nullptr;
}

LRESULT SteadyTimer::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    const LRESULT result = CWnd::WindowProc(message, wParam, lParam);
    if (message == WM_USER && m_notify)
        m_notify->OnTimer(this, m_id, m_period);
    return result;
}
