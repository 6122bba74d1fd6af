// What a program outside offers when it can show itself inside a window of its caller's.
#pragma once

#include "oaidl.h"

namespace kernel {

struct HostedControl : IUnknown
{
    virtual LPCSTR WindowClass() = 0;      // its window is made with this object as creation parameter
    virtual HWND Window() = 0;             // null: there is none yet, or no more
    virtual void ReportTo(IDispatch*) = 0; // events are calls of its members; null: to nobody any more
};
constexpr IID IID_HostedControl {0x6B1E0D52, 0x2C4F, 0x4A0B, {0x9D, 0x3E, 0x51, 0x7A, 0x08, 0xC2, 0xE4, 0x19}};
}
