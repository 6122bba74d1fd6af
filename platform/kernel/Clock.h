// The one clock of the system. Ticks, timers, dates and waits all ask it, so a test that holds it decides
// when time passes.
#pragma once

#include <cstdint>

namespace kernel {

uint64_t Ticks();    // milliseconds since the start
int64_t WallClock(); // milliseconds since 1970-01-01 UTC

void HoldClock();                    // time stands still from now on
void HoldClock(int64_t wallClock);   // and the wall shows this
void AdvanceClock(int milliseconds); // only while held
void ReleaseClock();
bool IsClockHeld();
bool HoldsClock(); // this thread does: it is the one that moves it
}
