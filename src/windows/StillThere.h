// Whether a window is still there, asked after every call that leaves our code: a focus that moves, a message that is
// sent, a base class's handler, a callback. The host may have done anything meanwhile.
//
//     const StillThere here(this);
//     SetFocus();
//     if (!here)
//         return;
#pragma once

#include "ZAMCommon.h"

class StillThere
{
public:
    explicit StillThere(const CWnd* window) : m_object(window), m_window(window ? window->m_hWnd : nullptr) {}
    explicit StillThere(const CWnd& window) : StillThere(&window) {}

    // False also when the object has another window by now, and when it had none. May be asked when the object is gone.
    explicit operator bool() const { return m_window && CWnd::FromHandlePermanent(m_window) == m_object; }

private:
    const CWnd* m_object;
    HWND m_window;
};
