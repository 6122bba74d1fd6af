// Takes the system's menu windows over while they show a CNewMenu, and gives them the active theme's frame. One object
// works from the library's loading to its end, for the thread that loaded it.
#pragma once

#include "menus/MenuTheme.h"
#include "windows/SubclassWnd.h"

class AFX_EXT_CLASS CNewMenuHook
{
public:
    CNewMenuHook();
    ~CNewMenuHook();
    CNewMenuHook(const CNewMenuHook&) = delete;
    CNewMenuHook& operator=(const CNewMenuHook&) = delete;

    static void Repaint(HMENU); // while it is open: an item has changed

    static BOOL AddTheme(CMenuTheme*); // takes it over; FALSE: it is there already
    static CMenuTheme* FindTheme(DWORD mode);

    // A menu's window that was taken over.
    struct CMenuHookData
    {
        CMenuHookData(HWND, BOOL fromMessage01E2);
        BOOL AssignMenu(HMENU); // whether the theme frames it

        DWORD m_dwSavedStyle, m_dwSavedExStyle; // as the system made it
        CPoint m_ptWindow {0, 0};               // its corner on the screen; (0, 0): not known yet
        enum State : DWORD { FromMessage01E2 = 1, StylesChanged = 2, TimerRuns = 4, Printing = 8 };
        DWORD m_dwState;
        BOOL m_bBorderShown = FALSE;
        HMENU m_hMenu = nullptr;
        CBitmap m_bmpScreen; // what lay below it, 10 pixels larger
        BOOL m_bThemed = FALSE;
    };
    static CMenuHookData* GetHookData(HWND); // null: not taken over

    static constexpr UINT_PTR kTranslucencyTimer = 0x1234; // of a menu's window
    static HMENU s_hLastPopupMenu;                         // opened last, and no window has it yet
    static DWORD s_dwKeyDownMsgPos;                        // where the pointer was when a menu got a key
    enum Flag : DWORD { HandleDialogs = 1, DrawSystemMenus = 2, NoBorder = 4 };
    static DWORD s_dwHookFlags; // see CNewMenuHelper

private:
    static LRESULT CALLBACK CallWndHookProc(int code, WPARAM, LPARAM);
    static LRESULT CALLBACK MenuWndProc(HWND, UINT, WPARAM, LPARAM);
    static BOOL AttachMenuWnd(HWND, BOOL fromMessage01E2);
    static void DetachMenuWnd(HWND);
    static void FollowMove(HWND, CMenuHookData&, const WINDOWPOS&);
    static LRESULT PaintFrame(HWND, WNDPROC, CMenuHookData&, WPARAM region, LPARAM);
    static LRESULT Print(HWND, WNDPROC, CMenuHookData&, HDC, LPARAM parts);
    static void KeepTranslucent(HWND, CMenuHookData&);
};

// Routes a dialog's menu messages to CNewMenu, and can draw its system menu. It ends with the dialog.
class AFX_EXT_CLASS CNewMenuTempHandler : public CSubclassWnd
{
public:
    explicit CNewMenuTempHandler(HWND dialog);
    ~CNewMenuTempHandler() override;

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    CNewMenu m_SysMenu;
};

// Other settings until the end of the block:
//     CNewMenuHelper borders(CNewMenuHook::NoBorder);
//     menu.TrackPopupMenu(...);
class AFX_EXT_CLASS CNewMenuHelper
{
public:
    explicit CNewMenuHelper(DWORD hookFlags);
    explicit CNewMenuHelper(CNewMenu::EDrawStyle);
    ~CNewMenuHelper();
    CNewMenuHelper(const CNewMenuHelper&) = delete;
    CNewMenuHelper& operator=(const CNewMenuHelper&) = delete;

private:
    DWORD m_dwSavedFlags;
    UINT m_nSavedDrawMode;
};
