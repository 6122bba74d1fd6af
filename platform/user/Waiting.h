// What happens while a message loop has nothing to do. The real window shows what changed and listens to the
// machine; a test does the person's next step.
#pragma once

namespace user {

struct Waiter
{
    // Called by GetMessage and WaitMessage, on the thread that owns the desktop, when no message, paint or due
    // timer is there. milliseconds: until the next timer is due; -1 when none runs. The loop looks again after it.
    void (*wait)(int milliseconds);
    // Called by any other thread that posts a message: `wait` must return soon. It may come late, while the program
    // ends. May be null.
    void (*wake)();
    // Called by GetMessage and PeekMessage on that same thread every 10 milliseconds or so while there is enough to
    // do: input must get in, and changes out. May be null. isHalfPainted: windows still wait to be painted.
    void (*poll)(bool isHalfPainted) = nullptr;
};

void SetWaiter(const Waiter*);       // null: waits for posts and timers only
void WaitForPosts(int milliseconds); // which is this
}
