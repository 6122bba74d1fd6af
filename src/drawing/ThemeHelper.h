// The few visual-styles functions that a themed button needs. Each object loads the library for itself; without
// it every operation fails as if the system had no visual styles.
#pragma once

#include "ZAMCommon.h"

#include "uxtheme.h"

class AFX_EXT_CLASS CThemeHelperST
{
public:
    CThemeHelperST();
    virtual ~CThemeHelperST();
    CThemeHelperST(const CThemeHelperST&) = delete;
    CThemeHelperST& operator=(const CThemeHelperST&) = delete;

    BOOL IsAppThemed();
    BOOL IsThemeActive();
    HTHEME OpenThemeData(HWND, LPCWSTR classList);
    HRESULT CloseThemeData(HTHEME);
    // With a window, its parent's background is drawn first.
    HRESULT DrawThemeBackground(HTHEME, HWND, HDC, int part, int state, const RECT* rect, const RECT* clip);
    HRESULT DrawThemeText(HTHEME, HDC, int part, int state, LPCWSTR text, int length, DWORD flags, DWORD flags2,
                          const RECT* rect);

    static short GetVersionI() { return 11; }
    static const char* GetVersionC() { return "1.1"; }

private:
    template <class Function> Function* Find(const char* name) const
    {
        return m_library ? reinterpret_cast<Function*>(reinterpret_cast<void*>(GetProcAddress(m_library, name)))
                         : nullptr;
    }

    HMODULE m_library;
};
