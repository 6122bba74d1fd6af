// Another procedure for a window that others have made.
#pragma once

#include "ZAMCommon.h"

inline WNDPROC ProcedureOf(HWND window) { return reinterpret_cast<WNDPROC>(GetWindowLong(window, GWL_WNDPROC)); }

// Answers the window's procedure until now: it gets what the new one passes on (CallWindowProc), and comes back the
// same way.
inline WNDPROC ReplaceProcedure(HWND window, WNDPROC procedure)
{
    return reinterpret_cast<WNDPROC>(SetWindowLong(window, GWL_WNDPROC, reinterpret_cast<LONG_PTR>(procedure)));
}

// Sees every message of a window before the window does. Several objects may hook one window: the last one sees a
// message first, and they may leave in any order. They leave by themselves when the window ends.
//
//     class ParentWatch : public CSubclassWnd
//     {
//         LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
//         {
//             if (message == WM_MOVE)
//                 CloseList();
//             return CSubclassWnd::WindowProc(message, wParam, lParam); // passes it on
//         }
//     };
class AFX_EXT_CLASS CSubclassWnd : public CObject
{
    DECLARE_DYNAMIC(CSubclassWnd)
public:
    CSubclassWnd() = default;
    ~CSubclassWnd() override { Unhook(); }
    CSubclassWnd(const CSubclassWnd&) = delete;
    CSubclassWnd& operator=(const CSubclassWnd&) = delete;

    BOOL HookWindow(HWND); // leaves the one before; null: only that
    BOOL HookWindow(CWnd* window) { return HookWindow(window ? window->m_hWnd : nullptr); }
    void Unhook() { HookWindow(HWND(nullptr)); }
    BOOL IsHooked() const { return m_hWnd != nullptr; }

    virtual LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT Default(); // passes on the message that is being handled

protected:
    HWND m_hWnd = nullptr;

private:
    struct Chain;
    static std::map<HWND, Chain>& Chains();
    static LRESULT CALLBACK Procedure(HWND, UINT message, WPARAM wParam, LPARAM lParam);
    void Leave();

    WNDPROC m_pOldWndProc = nullptr; // the window's own
    CSubclassWnd* m_pNext = nullptr; // who hooked the window before
};
