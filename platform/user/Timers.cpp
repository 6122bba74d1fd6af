/*
 * Keeps two kinds of timers. Those set by SetTimer() belong to the calling thread's queue and turn
 * into WM_TIMER when TakeTimer() finds one due; nothing is stored as a message. System timers are
 * in one shared list, and RunSystemTimers() calls their functions directly, on the thread of the
 * desktop's queue. Each timer keeps the tick at which it is due, from which UntilNextTimer() works
 * out how long a message loop may sleep.
 */
#include "user/Queue.h"

#include "kernel/Clock.h"

#include <algorithm>

namespace user {
namespace {

constexpr UINT kShortest = 10;

struct SystemTimer
{
    HWND window;
    Ring ring;
    int period;
    uint64_t due;
};

std::vector<Timer>& timers() { return ThisQueue().timers; }

std::vector<SystemTimer>& systemTimers()
{
    static auto* const all = new std::vector<SystemTimer>;
    return *all;
}

// The pointer leads into the vector, so it holds only until a timer is added or removed.
Timer* findTimer(HWND window, UINT_PTR id)
{
    for (Timer& each : timers())
        if (each.window == window && each.id == id)
            return &each;
    return nullptr;
}

// The one that has been due for the longest time.
Timer* dueTimer(const Filter& filter)
{
    Timer* first = nullptr;
    const uint64_t now = kernel::Ticks();
    for (Timer& each : timers())
        if (each.due <= now && filter.Takes(each.window) && (!first || each.due < first->due))
            first = &each;
    return first;
}

}

bool TakeTimer(MSG& message, const Filter& filter, bool remove)
{
    if (timers().empty() || !filter.Takes(WM_TIMER))
        return false;
    Timer* timer = dueTimer(filter);
    if (!timer)
        return false;
    message = {timer->window, WM_TIMER, timer->id, reinterpret_cast<LPARAM>(timer->procedure), GetTickCount(), {}};
    GetCursorPos(&message.pt);
    // Counted from now, so missed rounds are not made up: period 10, due at 100 and taken at 135
    // gives 145 next.
    if (remove)
        timer->due = kernel::Ticks() + timer->period;
    return true;
}

void RunSystemTimers()
{
    if (systemTimers().empty() || &ThisQueue() != Shared().desktop->queue || HasInput())
        return; // a button that was let go must not act again
    const uint64_t now = kernel::Ticks();
    const auto isDue = [now](const SystemTimer& each) { return each.due <= now; };
    if (std::none_of(systemTimers().begin(), systemTimers().end(), isDue))
        return;
    const auto all = systemTimers(); // a ring may set and kill some
    for (const SystemTimer& each : all) {
        if (!isDue(each))
            continue;
        // The copy may name a timer that an earlier ring has killed, so it must still be in the
        // live list.
        auto live = std::find_if(systemTimers().begin(), systemTimers().end(),
                                 [&](auto& t) { return t.window == each.window && t.ring == each.ring; });
        if (live == systemTimers().end())
            continue;
        // Set before the ring, which may change the list and leave live pointing nowhere.
        live->due = now + live->period;
        each.ring(each.window);
    }
}

int UntilNextTimer()
{
    // Due at 1200 with 1000 now gives 200; an overdue timer gives 0, none at all -1.
    uint64_t next = UINT64_MAX;
    for (const Timer& each : timers())
        next = std::min(next, each.due);
    if (&ThisQueue() == Shared().desktop->queue)
        for (const SystemTimer& each : systemTimers())
            next = std::min(next, each.due);
    if (next == UINT64_MAX)
        return -1;
    const uint64_t now = kernel::Ticks();
    return next > now ? static_cast<int>(std::min<uint64_t>(next - now, INT_MAX)) : 0;
}

void SetSystemTimer(HWND window, Ring ring, int interval, int firstDelay)
{
    KillSystemTimer(window, ring);
    if (Find(window)) // nobody would ever end that of a window that has just gone
        systemTimers().push_back({window, ring, interval, kernel::Ticks() + (firstDelay ? firstDelay : interval)});
}

void KillSystemTimer(HWND window, Ring ring)
{
    std::erase_if(systemTimers(), [=](auto& t) { return t.window == window && t.ring == ring; });
}

void EndTimersOf(Window& w)
{
    std::erase_if(w.queue->timers, [&](auto& t) { return t.window == w.handle; });
    std::erase_if(systemTimers(), [&](auto& t) { return t.window == w.handle; });
}
}

using namespace user;

UINT_PTR SetTimer(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure)
{
    if (window && !FindOrFail(window))
        return 0;
    const UINT period = std::clamp<UINT>(milliseconds, kShortest, INT_MAX);
    const uint64_t due = kernel::Ticks() + period;
    if (Timer* timer = findTimer(window, id)) {
        timer->period = period;
        timer->due = due;
        timer->procedure = procedure;
        return id ? id : 1;
    }
    static UINT_PTR last = 0x7000;
    // Without a window the caller's id is replaced, unless it named a timer found above.
    if (!window)
        id = ++last;
    timers().push_back({window, id, period, due, procedure});
    // A result of 0 means failure, so id 0 is reported as 1.
    return id ? id : 1;
}

BOOL KillTimer(HWND window, UINT_PTR id)
{
    const Timer* timer = findTimer(window, id);
    if (!timer)
        return FALSE;
    // The pointer's distance from the start of the vector gives the place to erase.
    timers().erase(timers().begin() + (timer - timers().data()));
    return TRUE;
}
