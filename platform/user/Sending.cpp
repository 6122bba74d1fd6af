/*
 * Carries messages between windows and threads, with one Queue for each thread that asks for one.
 * A message sent to a window of the same thread is a plain call; one for another thread's window
 * goes into that thread's queue as a Crossing, and the sender waits, answering its own sent
 * messages meanwhile. Posted messages are stored, while quit, paint and timer messages are made up
 * when take() looks for one. GetMessage(), PeekMessage() and WaitMessage() all go through take().
 * A queue's lock guards its sent and posted messages, g_queuesLock the list of queues.
 */
#include "kernel/Clock.h"
#include "user/Painting.h"
#include "user/Queue.h"
#include "user/Trace.h"
#include "user/Tree.h"
#include "user/Waiting.h"

#include <chrono>

namespace user {
namespace {

const Waiter* g_waiter;

std::mutex g_queuesLock;
// Never freed, so it can still be used while static objects are destroyed. Callers hold
// g_queuesLock.
std::vector<Queue*>& queues()
{
    static auto* const all = new std::vector<Queue*>;
    return *all;
}

thread_local Queue* t_queue;

// The call lives on the sender's stack and may vanish as soon as the sender sees done, so the
// sender is fetched first and both fields are written under its lock.
void answer(Crossing& call, LRESULT result)
{
    Queue& sender = *call.sender;
    std::lock_guard guard(sender.lock);
    call.result = result;
    call.done = true;
    sender.wake.notify_all();
}

// With its thread. Others may still have found it a moment ago, so it is kept, and the next thread gets it, unless
// windows name it.
void endQueue(Queue& queue)
{
    std::deque<Crossing*> sent;
    {
        // QueueOf() reads thread under the first lock, sendAcross() and post() under the second,
        // so clearing it takes both.
        std::scoped_lock guard(g_queuesLock, queue.lock);
        queue.thread = 0;
        sent.swap(queue.sent);
        queue.posted.clear();
        queue.repaints.clear();
        queue.waiting = 0;
        queue.hasRepaints = queue.quit = false;
        queue.last = {};
        queue.timers.clear();
    }
    // These senders are still waiting and would wait for ever without an answer. It comes after
    // the locks are released, since answer() takes the sender's lock.
    for (Crossing* call : sent)
        answer(*call, 0);
}

Queue* makeQueue()
{
    struct Ending
    {
        ~Ending() { endQueue(*std::exchange(t_queue, nullptr)); }
    };
    const DWORD thread = GetCurrentThreadId();
    if (thread != GetCurrentProcessId()) { // the main thread's outlives every static object
        static thread_local const Ending ending;
        (void)&ending;
    }
    std::lock_guard guard(g_queuesLock);
    auto free = std::ranges::find_if(queues(), [](Queue* each) { return !each->thread && !each->hasWindows; });
    if (free == queues().end())
        free = queues().insert(free, new Queue);
    (*free)->thread = thread;
    return *free;
}

LRESULT deliver(Window& w, UINT message, WPARAM wParam, LPARAM lParam, bool posted)
{
    if (g_watched) [[unlikely]] {
        // Watch() may run code that ends the window, after which w must not be touched, so the
        // handle is kept and looked up again.
        const HWND window = w.handle;
        Watch(w, message, wParam, lParam, posted);
        Window* still = Find(window);
        return still ? still->procedure(window, message, wParam, lParam) : 0;
    }
    return w.procedure(w.handle, message, wParam, lParam);
}

void answerSent(Queue& queue)
{
    for (;;) {
        Crossing* call;
        {
            // Held only to take one call out. The window procedure runs without the lock, so it
            // can send and post, and other threads can add calls.
            std::lock_guard guard(queue.lock);
            if (queue.sent.empty())
                return;
            call = queue.sent.front();
            queue.sent.pop_front();
            --queue.waiting;
        }
        Window* w = FindOwn(call->window);
        answer(*call, w ? deliver(*w, call->message, call->wParam, call->lParam, false) : 0);
    }
}

// The sender answers what is sent to it meanwhile, so two threads may send to each other.
LRESULT sendAcross(Queue& owner, HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    Queue& own = ThisQueue();
    Crossing call {window, message, wParam, lParam, &own};
    {
        // endQueue() clears thread under this same lock, so a call is either refused here or found
        // and answered there.
        std::lock_guard guard(owner.lock);
        if (!owner.thread)
            return 0; // it has just ended
        owner.sent.push_back(&call);
        ++owner.waiting;
    }
    WakeUp(owner);
    for (;;) {
        {
            std::unique_lock guard(own.lock);
            // Wakes for the answer or for a call from elsewhere; done is tested first, so an
            // answer ends the wait even if more calls have come in.
            own.wake.wait(guard, [&] { return call.done || !own.sent.empty(); });
            if (call.done)
                return call.result;
        }
        answerSent(own);
    }
}

bool takePosted(Queue& queue, MSG& message, const Filter& filter, bool remove)
{
    if (!queue.waiting)
        return false;
    std::lock_guard guard(queue.lock);
    for (auto each = queue.posted.begin(); each != queue.posted.end();) {
        if (each->hwnd && !FindOwn(each->hwnd)) { // its window went meanwhile
            each = queue.posted.erase(each);
            --queue.waiting;
            continue;
        }
        if (filter.Takes(*each)) {
            message = *each;
            if (remove) {
                queue.posted.erase(each);
                --queue.waiting;
            }
            return true;
        }
        ++each;
    }
    return false;
}

// This WM_PAINT comes from no list: it is made up for the next window that needs painting, each
// time one is looked for.
bool takePaint(const Queue& queue, MSG& message, const Filter& filter, bool remove)
{
    if (!queue.toPaint || !filter.Takes(WM_PAINT))
        return false;
    Window* w = NextToPaint(filter.window);
    if (!w)
        return false;
    if (remove)
        w->paintAnyway = false; // asked for without an area to paint, which would keep it waiting
    message = {w->handle, WM_PAINT, 0, 0, GetTickCount(), {}};
    GetCursorPos(&message.pt);
    return true;
}

// Posted messages come before input, input before painting, painting before timers.
bool findMessage(Queue& queue, MSG& message, const Filter& filter, bool remove)
{
    if (takePosted(queue, message, filter, remove))
        return true;
    // Quit is a flag and is looked at after the posted messages, so those the filter takes come
    // first. It ignores the filter, and a mere look leaves it set.
    if (queue.quit) {
        message = {nullptr, WM_QUIT, static_cast<WPARAM>(queue.quitCode), 0, GetTickCount(), {}};
        queue.quit = !remove;
        return true;
    }
    return TakeInput(message, filter, remove) || takePosted(queue, message, filter, remove) // input may post
           || takePaint(queue, message, filter, remove) || TakeTimer(message, filter, remove);
}

using SteadyClock = std::chrono::steady_clock;
// Read and written only on the thread of the desktop's queue, so it has no lock.
SteadyClock::time_point g_nextPoll;

void notePoll() { g_nextPoll = SteadyClock::now() + std::chrono::milliseconds(10); }

// A loop that never waits still lets the real window take part.
void pollNowAndThen(const Queue& queue)
{
    if (!g_waiter || !g_waiter->poll || &queue != Shared().desktop->queue || SteadyClock::now() < g_nextPoll)
        return;
    // Set before the call, so that a poll which itself looks for messages does not poll again at
    // once.
    notePoll();
    g_waiter->poll(IsHalfPainted());
}

bool take(MSG& message, const Filter& filter, bool remove)
{
    Queue& queue = ThisQueue();
    pollNowAndThen(queue);
    for (;;) {
        if (queue.waiting)
            answerSent(queue);
        TakeRepaints(queue);
        RunSystemTimers();
        if (!findMessage(queue, message, filter, remove))
            return false;
        if (HooksRefuse(message, remove)) { // nobody is to see it, now or later
            // A refused message that was only looked at is still there and would be found again
            // for ever, so it is taken out before the next round.
            if (!remove)
                findMessage(queue, message, filter, true);
            continue;
        }
        if (remove)
            queue.last = message;
        return true;
    }
}

void waitForWork()
{
    Queue& queue = ThisQueue();
    const int limit = UntilNextTimer();
    if (g_waiter && &queue == Shared().desktop->queue) {
        g_waiter->wait(limit);
        notePoll(); // it has just taken part
        return;
    }
    WaitForPosts(limit);
}

}

Queue& ThisQueue()
{
    if (!t_queue) [[unlikely]]
        t_queue = makeQueue();
    return *t_queue;
}

Queue* QueueOf(DWORD thread)
{
    std::lock_guard guard(g_queuesLock);
    for (Queue* each : queues())
        if (each->thread == thread)
            return each;
    return nullptr;
}

Queue* QueueOf(HWND window)
{
    return kernel::KindOf(window) == kernel::Kind::Window ? QueueOf(kernel::ThreadOf(window)) : nullptr;
}

void WakeUp(Queue& queue)
{
    queue.wake.notify_all();
    // The desktop's thread may be inside g_waiter->wait() instead of waiting on the condition
    // variable, so it is woken there too.
    if (g_waiter && g_waiter->wake && &queue == Shared().desktop->queue && &queue != &ThisQueue())
        g_waiter->wake();
}

void SetWaiter(const Waiter* waiter) { g_waiter = waiter; }

// Returns when something has come or the time is up, so callers must look again. A negative time
// means no limit; with a held clock it waits 1 ms at a time, whatever was asked for.
void WaitForPosts(int milliseconds)
{
    Queue& queue = ThisQueue();
    std::unique_lock guard(queue.lock);
    const auto ready = [&] { return queue.waiting || queue.quit || HasInput(); };
    if (milliseconds < 0 && !kernel::IsClockHeld())
        queue.wake.wait(guard, ready);
    else // a held clock may be moved by another thread
        queue.wake.wait_for(guard, std::chrono::milliseconds(kernel::IsClockHeld() ? 1 : milliseconds), ready);
}

bool Filter::Takes(HWND target) const { return !window || target == window || IsChild(window, target); }
}

using namespace user;

LRESULT SendMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (Window* w = FindOwn(window)) [[likely]]
        return deliver(*w, message, wParam, lParam, false);
    if (window == HWND_BROADCAST) {
        for (HWND each : Children(*Shared().desktop))
            SendMessage(each, message, wParam, lParam);
        return TRUE;
    }
    if (Queue* owner = QueueOf(window))
        return sendAcross(*owner, window, message, wParam, lParam);
    SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return 0;
}

static BOOL post(Queue& queue, HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    MSG m {window, message, wParam, lParam, GetTickCount(), {}};
    GetCursorPos(&m.pt);
    {
        std::lock_guard guard(queue.lock);
        if (!queue.thread || queue.posted.size() >= 10000) { // nobody takes them any more
            SetLastError(1816);
            return FALSE;
        }
        queue.posted.push_back(m);
        ++queue.waiting;
    }
    WakeUp(queue);
    return TRUE;
}

BOOL PostMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (!window)
        return post(ThisQueue(), nullptr, message, wParam, lParam);
    if (window == HWND_BROADCAST) {
        for (HWND each : Children(*Shared().desktop))
            PostMessage(each, message, wParam, lParam);
        return TRUE;
    }
    Queue* owner = FindOwn(window) ? &ThisQueue() : QueueOf(window);
    if (!owner)
        SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return owner && post(*owner, window, message, wParam, lParam);
}

BOOL PostThreadMessage(DWORD thread, UINT message, WPARAM wParam, LPARAM lParam)
{
    Queue* queue = QueueOf(thread);
    if (!queue) {
        SetLastError(1444); // no such thread, or it has no queue
        return FALSE;
    }
    return post(*queue, nullptr, message, wParam, lParam);
}

void PostQuitMessage(int code)
{
    // No message is stored, so findMessage() hands out the posted ones first, and a second call
    // before that just replaces the code.
    ThisQueue().quit = true;
    ThisQueue().quitCode = code;
}

BOOL PeekMessage(MSG* message, HWND window, UINT first, UINT last, UINT remove)
{
    if (!message || (window && !FindOrFail(window)))
        return FALSE;
    return take(*message, {window, first, last}, remove & PM_REMOVE);
}

// Returns 0 for WM_QUIT and -1 for bad arguments, so a loop that only tests for nonzero does not
// stop on a bad handle.
BOOL GetMessage(MSG* message, HWND window, UINT first, UINT last)
{
    if (!message || (window && !FindOrFail(window)))
        return -1;
    while (!take(*message, {window, first, last}, true))
        waitForWork();
    return message->message != WM_QUIT;
}

BOOL WaitMessage()
{
    MSG message;
    while (!take(message, {nullptr, 0, 0}, false))
        waitForWork();
    return TRUE;
}

LRESULT DispatchMessage(const MSG* message)
{
    if (!message)
        return 0;
    // TakeTimer() puts the timer's procedure into lParam; it is called instead of the window
    // procedure.
    if (message->message == WM_TIMER && message->lParam) {
        reinterpret_cast<TIMERPROC>(message->lParam)(message->hwnd, WM_TIMER, message->wParam, GetTickCount());
        return 0;
    }
    Window* w = Find(message->hwnd);
    return w ? deliver(*w, message->message, message->wParam, message->lParam, true) : 0;
}

LRESULT CallWindowProc(WNDPROC procedure, HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    return procedure ? procedure(window, message, wParam, lParam) : 0;
}

DWORD GetMessagePos() { return MAKELONG(ThisQueue().last.pt.x, ThisQueue().last.pt.y); }
LONG GetMessageTime() { return static_cast<LONG>(ThisQueue().last.time); }

DWORD GetWindowThreadProcessId(HWND window, DWORD* process)
{
    const Queue* owner = QueueOf(window);
    if (!owner)
        SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    else if (process)
        *process = GetCurrentProcessId();
    return owner ? owner->thread : 0;
}

UINT RegisterWindowMessage(LPCSTR name)
{
    static std::mutex lock;
    static auto* const names = new std::vector<std::string>;
    if (!name || !*name)
        return 0;
    std::lock_guard guard(lock);
    // A name's number is 0xC100 plus its place in the list, which only grows, so numbers stay
    // valid. Case does not matter: the third different name gets 0xC102, and asking again in
    // capitals gives the same.
    for (size_t i = 0; i < names->size(); ++i)
        if (!lstrcmpi((*names)[i].c_str(), name))
            return static_cast<UINT>(0xC100 + i);
    // The last name allowed gets 0xC100 + 0x3EFF, which is 0xFFFF.
    if (names->size() >= 0x3F00)
        return 0;
    names->push_back(name);
    return static_cast<UINT>(0xC100 + names->size() - 1);
}
