/*
 * Calls functions back at set times from one thread, which the first added timer starts. That
 * thread sleeps until the earliest timer is due or m_changed is set, then calls each due one. The
 * lock guards the list but is released during a call, so a callback may itself set or kill timers.
 */
#include "kernel/MediaTimers.h"

#include "kernel/Clock.h"
#include "mmsystem.h"

#include <algorithm>
#include <mutex>
#include <vector>

namespace {

struct Timer
{
    UINT id;
    uint64_t due;
    UINT period; // 0: rings once
    LPTIMECALLBACK call;
    DWORD_PTR user;
};

// Never destroyed: its thread may be in a call when the process ends.
class Service
{
public:
    UINT Add(UINT delay, bool repeats, LPTIMECALLBACK call, DWORD_PTR user)
    {
        std::lock_guard guard(m_lock);
        if (!m_thread)
            m_thread = CreateThread(nullptr, 0, &Run, this, 0, nullptr);
        if (!m_thread)
            return 0;
        // Ids start at 1, which leaves 0 to report failure.
        m_timers.push_back({++m_lastId, kernel::Ticks() + delay, repeats ? delay : 0, call, user});
        // The new timer may be due before the one that the thread sleeps for, so it must work out
        // its wait again.
        SetEvent(m_changed);
        return m_lastId;
    }

    bool Remove(UINT id)
    {
        std::lock_guard guard(m_lock);
        // Does not wait for a call already under way. The thread need not be woken: at the old
        // time it finds nothing due and sleeps on.
        return std::erase_if(m_timers, [id](const Timer& timer) { return timer.id == id; });
    }

    bool Rests()
    {
        std::lock_guard guard(m_lock);
        if (!m_isCalling && (m_timers.empty() || First()->due > kernel::Ticks()))
            return true;
        SetEvent(m_changed); // the clock may have moved on just before the thread began to wait
        return false;
    }

private:
    std::vector<Timer>::iterator First()
    {
        return std::min_element(m_timers.begin(), m_timers.end(),
                                [](const Timer& a, const Timer& b) { return a.due < b.due; });
    }

    static DWORD Run(void* self)
    {
        auto& service = *static_cast<Service*>(self);
        for (;;)
            WaitForSingleObject(service.m_changed, service.CallDueOnes());
    }

    // Answers how long there is nothing to do then.
    DWORD CallDueOnes()
    {
        std::unique_lock guard(m_lock);
        while (!m_timers.empty()) {
            const auto first = First();
            const uint64_t now = kernel::Ticks();
            if (first->due > now)
                return static_cast<DWORD>(first->due - now);
            // A copy, since the list may change or move while the lock is released.
            const Timer timer = *first;
            // Stays in step and skips missed rings: due at 100 with period 10 and now 125, it
            // moves on by 30 to 130.
            if (timer.period)
                first->due += (now - timer.due) / timer.period * timer.period + timer.period;
            else
                m_timers.erase(first);
            m_isCalling = true;
            guard.unlock();
            timer.call(timer.id, 0, timer.user, 0, 0);
            guard.lock();
            m_isCalling = false;
        }
        return INFINITE;
    }

    std::mutex m_lock;
    std::vector<Timer> m_timers;
    UINT m_lastId = 0;
    bool m_isCalling = false;
    // Resets itself after one wait; a signal set before the wait begins is kept and ends it at
    // once.
    HANDLE m_thread = nullptr, m_changed = CreateEvent(nullptr, FALSE, FALSE, nullptr);
};

Service& service()
{
    static Service* const instance = new Service;
    return *instance;
}

}

bool kernel::MediaTimersRest() { return service().Rests(); }

MMRESULT timeSetEvent(UINT milliseconds, UINT, LPTIMECALLBACK call, DWORD_PTR user, UINT flags)
{
    return milliseconds && call ? service().Add(milliseconds, flags & TIME_PERIODIC, call, user) : 0;
}

MMRESULT timeKillEvent(UINT id) { return service().Remove(id) ? TIMERR_NOERROR : TIMERR_NOCANDO; }
