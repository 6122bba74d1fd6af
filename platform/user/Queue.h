// The messages that wait for a thread. Private to user/.
#pragma once

#include "user/SystemTimers.h"
#include "user/Window.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>

namespace user {

// A message sent from another thread, whose sender waits for the answer.
struct Crossing
{
    HWND window;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
    Queue* sender;
    LRESULT result = 0;
    bool done = false;
};

// What another thread wants painted. It never waits for that: the owner may be waiting for it.
struct Repaint
{
    HWND window;
    UINT flags;                 // RDW_
    std::optional<Region> area; // in client points; none: all of it
};

struct Timer
{
    HWND window;
    UINT_PTR id;
    UINT period;
    uint64_t due;
    TIMERPROC procedure;
};

struct Queue
{
    DWORD thread; // 0: it has ended
    bool hasWindows = false;
    std::mutex lock; // of everything up to `wake`
    std::condition_variable wake;
    std::deque<MSG> posted;
    std::deque<Crossing*> sent;
    std::vector<Repaint> repaints;
    std::atomic<int> waiting {0}; // all three: lets an idle look cost nothing
    std::atomic<bool> hasRepaints {false};
    bool quit = false;
    int quitCode = 0;
    int toPaint = 0;           // grows with every invalidation of its windows, 0 when nothing waits
    MSG last {};               // the message taken last
    std::vector<Timer> timers; // in the order in which they were set
};

Queue& ThisQueue(); // made when the thread first asks
Queue* QueueOf(DWORD thread);
// Of the thread that owns the window. Any thread may ask, whatever becomes of the window meanwhile; null: it is gone.
Queue* QueueOf(HWND);
inline Window* FindOwn(HWND window) // null for another thread's, which may go at any moment
{
    return static_cast<Window*>(kernel::Find(window, kernel::Kind::Window, ThisQueue().thread));
}
void WakeUp(Queue&);

// Which messages a caller of GetMessage or PeekMessage wants.
struct Filter
{
    HWND window; // with its children; null: all
    UINT first, last;
    bool Takes(UINT message) const { return (!first && !last) || (message >= first && message <= last); }
    bool Takes(HWND) const;
    bool Takes(const MSG& m) const { return Takes(m.message) && Takes(m.hwnd); }
};

bool TakeInput(MSG&, const Filter&, bool remove);
bool TakeTimer(MSG&, const Filter&, bool remove);
void RunSystemTimers();
int UntilNextTimer(); // milliseconds; -1 without timers
void EndTimersOf(Window&);
bool HasInput();

void AskForRepaint(Repaint); // any thread
void TakeRepaints(Queue&);   // what others asked for becomes the windows' own

// --- hooks ---
extern bool g_watched; // somebody looks at messages on their way into window procedures
void Watch(const Window&, UINT, WPARAM, LPARAM, bool posted);
bool HooksRefuse(MSG&, bool removed); // the keyboard and mouse hooks may swallow it
LRESULT CallHooks(int kind, int code, WPARAM, LPARAM);
bool HasHooks(int kind);
void UpdateWatched();
}
