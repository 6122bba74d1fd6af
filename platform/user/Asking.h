// Any thread may ask about any window at any time, also about one that is going. Private to user/.
//
// Windows are made, changed and ended by one thread, which asks without more ado. The others are counted in while they
// ask, and a record that one of them may just be reading is freed when it has read it.
#pragma once

#include <atomic>
#include <mutex>

namespace user {

extern std::atomic<const void*> g_windowThread; // null: none has windows yet, or several have
extern std::recursive_mutex g_asking;

// Stands at the head of each function that only reads.
class Asking
{
public:
    Asking() : m_counts(g_windowThread.load(std::memory_order_relaxed) != __builtin_thread_pointer())
    {
        if (m_counts) [[unlikely]]
            g_asking.lock();
    }
    ~Asking()
    {
        if (m_counts) [[unlikely]]
            g_asking.unlock();
    }
    Asking(const Asking&) = delete;
    Asking& operator=(const Asking&) = delete;

private:
    const bool m_counts;
};

// For what a reader would trip over: texts and lists of a window while they change.
using NobodyAsks = std::lock_guard<std::recursive_mutex>; // NobodyAsks now(g_asking);

// What nothing leads to any more may be freed afterwards.
inline void LetThemFinish() { NobodyAsks now(g_asking); }

void NoteWindowThread(); // this one makes a window
}
