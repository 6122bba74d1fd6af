#include "kernel/Clock.h"

#include <atomic>
#include <chrono>
#include <thread>

namespace kernel {
namespace {

std::atomic<bool> g_held;
std::atomic<std::thread::id> g_holder;
std::atomic<uint64_t> g_ticks;
std::atomic<int64_t> g_wall;

template <class Clock> int64_t now()
{
    using namespace std::chrono;
    return duration_cast<milliseconds>(Clock::now().time_since_epoch()).count();
}

uint64_t running()
{
    static const int64_t start = now<std::chrono::steady_clock>() - 1000;
    return static_cast<uint64_t>(now<std::chrono::steady_clock>() - start);
}

}

uint64_t Ticks() { return g_held ? g_ticks.load() : running(); }
int64_t WallClock() { return g_held ? g_wall.load() : now<std::chrono::system_clock>(); }

void HoldClock() { HoldClock(WallClock()); }

void HoldClock(int64_t wallClock)
{
    g_ticks = Ticks();
    g_wall = wallClock;
    g_holder = std::this_thread::get_id();
    g_held = true;
}

void AdvanceClock(int milliseconds)
{
    g_ticks += milliseconds;
    g_wall += milliseconds;
}

void ReleaseClock() { g_held = false; }
bool IsClockHeld() { return g_held; }
bool HoldsClock() { return g_held && g_holder.load() == std::this_thread::get_id(); }
}
