// Lets one observer see every message on its way into a window procedure. Tests build their log on it.
#pragma once

#include "win/types.h"

namespace user {

struct TracedMessage
{
    HWND window;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
    bool posted; // taken from the queue; else sent
};

using MessageObserver = void (*)(const TracedMessage&);
void ObserveMessages(MessageObserver); // null ends it; costs one comparison a message while unused
}
