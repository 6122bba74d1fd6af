// Ticks that do not wait for the message loop to be idle, as those of a window's timer do: fades run smoothly while
// something is dragged.
#pragma once

#include "ZAMCommon.h"

class SteadyTimer : public CWnd
{
public:
    struct INotify
    {
        virtual void OnTimer(SteadyTimer*, int id, int period) = 0;
    };
    ~SteadyTimer() override { Stop(); }
    bool Start(INotify*, int id, int milliseconds); // anew if it runs already
    void Stop();

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    INotify* m_notify = nullptr;
    int m_id = 0, m_period = 0;
    UINT m_timer = 0;
};
