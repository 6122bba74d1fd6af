// A window object that hears of something. It may get its window later, or anew; once it is gone, nobody hears.
#pragma once

#include "ZAMCommon.h"

class ListeningWindow
{
public:
    ListeningWindow& operator=(const CWnd*);
    explicit operator bool() const { return m_object || m_window; } // somebody was named
    HWND Window() const;                                            // null: the object has none, or is gone

private:
    const CWnd* m_object = nullptr;  // never touched: it may be gone
    mutable HWND m_window = nullptr; // its last one; without an object, that of a passing one
};
