// What windows learn of their thread without subclassing the pages that they hold: where the focus goes, and which key
// goes down. The thread that first uses a hook is the one that is watched.
#pragma once

#include "ZAMCommon.h"

class ActivityHook
{
public:
    struct INotify
    {
        // The focus came to `window`, or left it: the root itself or one below it.
        virtual void OnActive(bool active, HWND window) = 0;
    };
    static bool Add(INotify*, HWND root); // again: with another root
    static void Delete(INotify*);
    static bool IsExist(INotify*);
};

class KeyboardHook
{
public:
    struct Notify
    {
        virtual void OnKeyDown(UINT key, UINT flags) {}
    };
    static bool Add(Notify*);
    static void Delete(Notify*);
    static bool IsExist(Notify*);
};
