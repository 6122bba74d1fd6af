// How a window finds its object: the one procedure of all framework windows, and the hook that puts it in place.
#pragma once

#include "afxwin.h"

inline HWND HandleOf(const CWnd* window) { return window ? window->m_hWnd : nullptr; }

// Whether a window is still its object's after a handler ran, which may have deleted the object.
class StillOwned
{
public:
    explicit StillOwned(const CWnd* object) : m_object(object), m_window(object->m_hWnd) {}
    explicit operator bool() const { return m_window && CWnd::FromHandlePermanent(m_window) == m_object; }

private:
    const CWnd* m_object;
    HWND m_window;
};

struct WindowObjects
{
    static LRESULT CALLBACK Procedure(HWND, UINT message, WPARAM, LPARAM);
    static void TakeProcedure(CWnd*); // puts it in front of the window's own, which the object remembers

    // The next window of this thread belongs to the object.
    class Expected
    {
    public:
        explicit Expected(CWnd*);
        ~Expected() { StopExpecting(); }
        bool HasCome() { return StopExpecting(); } // asked once
    };

    static void LoseWindow(CWnd*); // which ends although the object's clean-up failed

    static void EndControl(CWnd*); // another program's, if there is one in it

private:
    static bool StopExpecting(); // whether the window came
    static LRESULT CALLBACK OnCreation(int code, WPARAM, LPARAM);
};
