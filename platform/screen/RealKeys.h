// The machine's keys by the numbers that this system has for them.
#pragma once

namespace screen {

int VirtualKey(int keycode, int scancode, bool padTypesNumbers); // 0: unknown here
}
