/*
 * Hands each thread its own ThreadState, made on the first call to Thread() and found through a
 * thread-local pointer after that. A worker's state is deleted as the thread ends; the main
 * thread's stays.
 */
#include "framework/ThreadState.h"

#include <unistd.h>

namespace framework {
namespace {

thread_local ThreadState* t_state;

struct Cleaner
{
    ~Cleaner()
    {
        delete t_state;
        t_state = nullptr;
    }
};

ThreadState* create()
{
    // The main thread's state outlives every static object, which may still own windows.
    [[maybe_unused]] static ThreadState* mainState;
    t_state = new ThreadState;
    // On Linux only the first thread of a process has a thread id equal to the process id.
    if (gettid() == getpid()) {
        mainState = t_state;
    } else {
        static thread_local Cleaner cleaner;
        (void)&cleaner;
    }
    return t_state;
}

}

ThreadState::~ThreadState()
{
    windows.DropPassing();
    menus.DropPassing();
    contexts.DropPassing();
    drawingObjects.DropPassing();
}

ThreadState& Thread() { return t_state ? *t_state : *create(); }
}

_AFX_THREAD_STATE* AfxGetThreadState() { return &framework::Thread(); }
