// What a test needs to know of the timers that call back on a thread of their own.
#pragma once

namespace kernel {

// None is due or calls back right now. A call may be waiting for the thread that asks.
bool MediaTimersRest();
}
