// Critical sections, events, threads and waiting.
//
// Everything that can be waited for shares one lock and one condition: there are few such objects, and a wait for
// several of them stays simple. Timed waits follow the system's clock. While a test holds it, the thread that holds
// it moves it by sleeping or by waiting in vain, and other threads wait for it to move.
#include "kernel/Clock.h"
#include "kernel/Handles.h"
#include "kernel/WholeFiles.h"
#include "win/crt.h"
#include "win/kernel.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <new>
#include <pthread.h>
#include <string>
#include <sys/syscall.h>
#include <unistd.h>

using namespace std::chrono_literals;

namespace {

// Both methods are called with the lock held, and Take follows a successful wait before the lock
// is let go, so no other waiter slips in between.
struct Waitable
{
    virtual ~Waitable() = default;
    virtual bool IsSet() const = 0;
    virtual void Take() {} // a wait ended on it
};

struct Event : Waitable
{
    bool manual, set;
    std::string name;
    Event(bool manual_, bool set_, LPCSTR name_) : manual(manual_), set(set_), name(name_ ? name_ : "") {}
    bool IsSet() const override { return set; }
    // An event that is not manual goes off again after one wait; a manual one stays set until
    // ResetEvent.
    void Take() override { set = set && manual; }
};

// id stays 0 until the thread runs, which startThread waits for; exitCode counts once ended is
// true.
struct Thread : Waitable
{
    std::function<DWORD()> run;
    bool suspended = false, ended = false;
    DWORD id = 0, exitCode = STILL_ACTIVE;
    bool IsSet() const override { return ended; }
};

using Shared = std::shared_ptr<Waitable>; // a handle names one of these: the object outlives it while in use

std::mutex& lock()
{
    // Not deleted, so that threads and destructors still running at the program's end find it
    // alive.
    static auto* const instance = new std::mutex;
    return *instance;
}
std::condition_variable& changed()
{
    static auto* const instance = new std::condition_variable;
    return *instance;
}

// The lock is held for this and for all use of what it gives.
template <class T> std::shared_ptr<T> find(HANDLE handle)
{
    // The copied pointer keeps the object alive if another thread closes the handle during a wait.
    // A handle of the wrong kind for T comes out of the cast as null.
    for (const auto kind : {kernel::Kind::Event, kernel::Kind::Thread})
        if (const auto* const object = kernel::Find<Shared>(handle, kind))
            return std::dynamic_pointer_cast<T>(*object);
    SetLastError(ERROR_INVALID_HANDLE);
    return nullptr;
}

// The handle owns the holder, not the object: CloseHandle deletes the holder, and the object goes
// with its last user.
HANDLE handleOf(kernel::Kind kind, Shared object)
{
    auto* const holder = new Shared(std::move(object));
    const HANDLE handle = kernel::Register(kind, holder);
    if (!handle)
        delete holder;
    return handle;
}

BOOL setEvent(HANDLE handle, bool set)
{
    std::lock_guard guard(lock());
    const auto event = find<Event>(handle);
    if (!event)
        return FALSE;
    event->set = set;
    // All waiters share one condition, so each must wake and check its own object.
    changed().notify_all();
    return TRUE;
}

// Lets _endthreadex find its thread's record; null in threads not started here.
thread_local Thread* t_current;

void* threadMain(void* argument)
{
    // Takes over startThread's holder, so the record outlives a handle closed early. Being
    // declared before ending, it is destroyed after it.
    const std::unique_ptr<std::shared_ptr<Thread>> holder(static_cast<std::shared_ptr<Thread>*>(argument));
    Thread& thread = **holder;
    struct Ending // also reached by _endthreadex
    {
        Thread& thread;
        ~Ending()
        {
            std::lock_guard guard(lock());
            thread.ended = true;
            changed().notify_all();
        }
    } ending {thread};
    {
        std::unique_lock guard(lock());
        // Told before the suspension is looked at, since startThread waits for the id even of a
        // suspended thread.
        thread.id = GetCurrentThreadId();
        changed().notify_all();
        changed().wait(guard, [&] { return !thread.suspended; });
    }
    t_current = &thread;
    const DWORD code = thread.run();
    thread.exitCode = code;
    return nullptr;
}

HANDLE startThread(std::function<DWORD()> run, bool suspended, DWORD* id)
{
    const auto thread = std::make_shared<Thread>();
    thread->run = std::move(run);
    thread->suspended = suspended;
    auto holder = std::make_unique<std::shared_ptr<Thread>>(thread);
    // Held until the wait below lets go of it, so the new thread can neither report its id nor end
    // before that.
    std::unique_lock guard(lock());
    const HANDLE handle = handleOf(kernel::Kind::Thread, thread); // without one nobody could end it
    pthread_t native;
    if (!handle || pthread_create(&native, nullptr, threadMain, holder.get())) {
        // CloseHandle takes the same lock, which is not recursive. The error is set after it, as
        // it may set its own.
        guard.unlock();
        CloseHandle(handle);
        SetLastError(ERROR_NOT_ENOUGH_MEMORY);
        return nullptr;
    }
    holder.release(); // the thread's
    pthread_detach(native);
    changed().wait(guard, [&] { return thread->id != 0; });
    if (id)
        *id = thread->id;
    return handle;
}

// Waits until the condition holds or the time is over; the lock is held by the guard.
template <class Condition> bool waitFor(std::unique_lock<std::mutex>& guard, DWORD milliseconds, Condition condition)
{
    if (milliseconds == INFINITE) {
        changed().wait(guard, condition);
        return true;
    }
    // The holder of the clock waits in real time first; if in vain, it moves the clock by the
    // whole span.
    if (kernel::HoldsClock()) {
        const bool met = changed().wait_for(guard, std::chrono::milliseconds(milliseconds), condition);
        if (!met)
            kernel::AdvanceClock(static_cast<int>(milliseconds));
        return met;
    }
    const uint64_t end = kernel::Ticks() + milliseconds;
    // The condition comes before the time, so a wait of 0 milliseconds still tests it once.
    while (!condition()) {
        const uint64_t now = kernel::Ticks();
        if (now >= end)
            return false;
        // A held clock does not follow real time, so it is looked at again after a millisecond at
        // most.
        changed().wait_for(guard, kernel::IsClockHeld() ? 1ms : std::chrono::milliseconds(end - now));
    }
    return true;
}

}

HANDLE CreateEvent(SECURITY_ATTRIBUTES*, BOOL manualReset, BOOL set, LPCSTR name)
{
    std::lock_guard guard(lock());
    // Weak, so a name does not keep its event alive: once its handles and waits are gone, the name
    // gives a new event.
    static auto* const named = new std::map<std::string, std::weak_ptr<Event>>;
    SetLastError(NO_ERROR);
    if (!name || !*name)
        return handleOf(kernel::Kind::Event, std::make_shared<Event>(manualReset, set, name));
    std::weak_ptr<Event>& known = (*named)[name];
    auto event = known.lock();
    // An existing event keeps its own mode and state; the caller just gets another handle to it.
    if (event)
        SetLastError(ERROR_ALREADY_EXISTS);
    else
        known = event = std::make_shared<Event>(manualReset, set, name);
    return handleOf(kernel::Kind::Event, event);
}

BOOL SetEvent(HANDLE handle) { return setEvent(handle, true); }
BOOL ResetEvent(HANDLE handle) { return setEvent(handle, false); }

HANDLE CreateThread(SECURITY_ATTRIBUTES*, SIZE_T, LPTHREAD_START_ROUTINE start, void* argument, DWORD flags, DWORD* id)
{
    return startThread([=] { return start(argument); }, flags & CREATE_SUSPENDED, id);
}

unsigned long _beginthreadex(void*, unsigned, unsigned (*start)(void*), void* argument, unsigned flags, unsigned* id)
{
    return reinterpret_cast<unsigned long>(startThread([=] { return start(argument); }, flags & CREATE_SUSPENDED, id));
}

void _endthreadex(unsigned code)
{
    // The code must be in place before pthread_exit, whose unwinding runs Ending in threadMain and
    // so wakes the waiters.
    if (t_current)
        t_current->exitCode = code;
    pthread_exit(nullptr);
}

DWORD ResumeThread(HANDLE handle)
{
    std::lock_guard guard(lock());
    const auto thread = find<Thread>(handle);
    if (!thread)
        return static_cast<DWORD>(-1);
    // The woken threads cannot look before the lock is free, and by then suspended is false. The
    // result is 1 if the thread was suspended, 0 if not.
    changed().notify_all();
    return std::exchange(thread->suspended, false);
}

BOOL GetExitCodeThread(HANDLE handle, DWORD* code)
{
    std::lock_guard guard(lock());
    const auto thread = find<Thread>(handle);
    // exitCode is read once ended is set, because the thread writes it without the lock.
    if (thread)
        *code = thread->ended ? thread->exitCode : STILL_ACTIVE;
    return thread != nullptr;
}

// Needs no memory: destructors wait for threads.
DWORD WaitForSingleObject(HANDLE handle, DWORD milliseconds)
{
    std::unique_lock guard(lock());
    const auto object = find<Waitable>(handle);
    if (!object)
        return WAIT_FAILED;
    if (!waitFor(guard, milliseconds, [&] { return object->IsSet(); }))
        return WAIT_TIMEOUT;
    object->Take();
    return WAIT_OBJECT_0;
}

DWORD WaitForMultipleObjects(DWORD count, const HANDLE* handles, BOOL all, DWORD milliseconds)
{
    std::unique_lock guard(lock());
    std::vector<Shared> objects;
    for (DWORD i = 0; i < count; ++i) {
        objects.push_back(find<Waitable>(handles[i]));
        if (!objects.back())
            return WAIT_FAILED;
    }
    const auto isSet = [](const Shared& object) { return object->IsSet(); };
    // When all are wanted, nothing is taken until they are set at the same moment, so a wait in
    // vain uses up no event.
    const bool met = waitFor(guard, milliseconds, [&] {
        return all ? std::all_of(objects.begin(), objects.end(), isSet)
                   : std::any_of(objects.begin(), objects.end(), isSet);
    });
    if (!met)
        return WAIT_TIMEOUT;
    if (all) {
        for (const Shared& object : objects)
            object->Take();
        return WAIT_OBJECT_0;
    }
    // With handles 1 and 2 set, the lower index wins: the result is WAIT_OBJECT_0 + 1, and event 2
    // stays set for another wait.
    const auto first = std::find_if(objects.begin(), objects.end(), isSet);
    (*first)->Take();
    return WAIT_OBJECT_0 + static_cast<DWORD>(first - objects.begin());
}

BOOL CloseHandle(HANDLE handle)
{
    std::unique_lock guard(lock());
    for (const auto kind : {kernel::Kind::Event, kernel::Kind::Thread}) {
        // The holder is deleted on return, after the handle is unregistered. A running thread goes
        // on, and waits already begun keep their object.
        if (const std::unique_ptr<Shared> object {kernel::Find<Shared>(handle, kind)}) {
            kernel::Unregister(handle);
            return TRUE;
        }
    }
    if (kernel::CloseFile(handle))
        return TRUE;
    SetLastError(ERROR_INVALID_HANDLE);
    return FALSE;
}

DWORD GetCurrentThreadId()
{
    static thread_local const DWORD id = static_cast<DWORD>(syscall(SYS_gettid));
    return id;
}
DWORD GetCurrentProcessId() { return static_cast<DWORD>(getpid()); }

void Sleep(DWORD milliseconds)
{
    if (kernel::HoldsClock())
        return kernel::AdvanceClock(static_cast<int>(milliseconds));
    std::unique_lock guard(lock());
    // A condition that cannot hold makes this a pure timed wait; the lock is free meanwhile.
    waitFor(guard, milliseconds, [] { return false; });
}
