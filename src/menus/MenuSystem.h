// What the menus know of the system that they run on. Internal to menus/.
#pragma once

#include "ZAMCommon.h"

class CUxThemeLoader;

enum WindowsClass { WIN32S, WINDOWS_NT3, WINDOWS_95, WINDOWS_98, WINDOWS_ME, WINDOWS_NT4, WINDOWS_2000, WINDOWS_XP };

// As found when the library was loaded.
struct MenuSystem
{
    MenuSystem();
    WindowsClass version;
    bool isWine;
    bool highContrast;
    CUxThemeLoader* themes;
    bool hasGradientFill;
    int colours = 0; // of the screen; 0: not asked yet
};
MenuSystem& TheMenuSystem();

inline WindowsClass WindowsVersionClass() { return TheMenuSystem().version; }
inline BOOL IsNewShell() { return WindowsVersionClass() >= WINDOWS_95; }
int ScreenColorCount(); // 64000 for more than a count can say
BOOL IsThemeActiveSafe();
DWORD GetLayoutSafe(HDC); // bit 1: from right to left
BOOL SetLayeredWindowAttributesSafe(HWND, COLORREF, BYTE alpha, DWORD flags);
BOOL IsDropShadowEnabled();

// A function of a library that may be missing.
class CDllProc
{
public:
    CDllProc(LPCSTR library, LPCSTR entry);
    ~CDllProc();
    CDllProc(const CDllProc&) = delete;
    CDllProc& operator=(const CDllProc&) = delete;
    template <class Function> Function* As() const // null: there is none
    {
        return reinterpret_cast<Function*>(reinterpret_cast<void*>(m_pfnProc));
    }

private:
    HMODULE m_hModule;
    FARPROC m_pfnProc;
};
