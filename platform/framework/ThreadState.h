// What the framework keeps for each thread that has windows.
#pragma once

#include "framework/ObjectMap.h"

namespace framework {

struct ThreadState : _AFX_THREAD_STATE
{
    MSG message {}; // the one being handled; WindowMessages.cpp keeps it
    ObjectMap<CWnd, &CWnd::m_hWnd> windows;
    ObjectMap<CMenu, &CMenu::m_hMenu> menus;
    ObjectMap<CDC, &CDC::m_hDC> contexts;
    ObjectMap<CGdiObject, &CGdiObject::m_hObject> drawingObjects;

    CWnd* creating = nullptr; // waits for its window, see WindowObjects.cpp
    HHOOK creationHook = nullptr;
    HWND lockedOut = nullptr; // its controls' notifications are ignored while data is exchanged

    CWinThread* thread = nullptr;
    AFX_MODULE_STATE* module = nullptr; // null: the application's

    int waiting = 0; // nested wait cursors
    HCURSOR cursorBeforeWaiting = nullptr;

    ~ThreadState();
};

ThreadState& Thread();
}
