/*
 * Passes calls on to the visual-styles library, which the constructor loads and the destructor
 * releases. Each operation looks its function up by name at every call and answers FALSE, null or
 * a failure code when there is none.
 */
#include "drawing/ThemeHelper.h"

// Negative, so that the usual tests of an HRESULT see a failure.
static constexpr HRESULT kFailed = HRESULT(0x80004005);

CThemeHelperST::CThemeHelperST() : m_library(LoadLibrary("UxTheme.dll")) {}

CThemeHelperST::~CThemeHelperST()
{
    // Loads are counted per process, so this gives back just the one made by this object.
    if (m_library)
        FreeLibrary(m_library);
}

BOOL CThemeHelperST::IsAppThemed()
{
    const auto ask = Find<BOOL()>("IsAppThemed");
    return ask ? ask() : FALSE;
}

BOOL CThemeHelperST::IsThemeActive()
{
    const auto ask = Find<BOOL()>("IsThemeActive");
    return ask ? ask() : FALSE;
}

HTHEME CThemeHelperST::OpenThemeData(HWND window, LPCWSTR classList)
{
    const auto open = Find<HTHEME(HWND, LPCWSTR)>("OpenThemeData");
    return open ? open(window, classList) : nullptr;
}

HRESULT CThemeHelperST::CloseThemeData(HTHEME theme)
{
    const auto close = Find<HRESULT(HTHEME)>("CloseThemeData");
    return close ? close(theme) : kFailed;
}

HRESULT CThemeHelperST::DrawThemeBackground(HTHEME theme, HWND window, HDC dc, int part, int state, const RECT* rect,
                                            const RECT* clip)
{
    // The parent comes first because a themed part may be partly transparent and would otherwise
    // show old pixels. Its result is not looked at: the part is drawn even when this fails.
    const auto drawParent = Find<HRESULT(HWND, HDC, const RECT*)>("DrawThemeParentBackground");
    if (drawParent && window)
        drawParent(window, dc, rect);
    const auto draw = Find<HRESULT(HTHEME, HDC, int, int, const RECT*, const RECT*)>("DrawThemeBackground");
    return draw ? draw(theme, dc, part, state, rect, clip) : kFailed;
}

HRESULT CThemeHelperST::DrawThemeText(HTHEME theme, HDC dc, int part, int state, LPCWSTR text, int length, DWORD flags,
                                      DWORD flags2, const RECT* rect)
{
    const auto draw = Find<HRESULT(HTHEME, HDC, int, int, LPCWSTR, int, DWORD, DWORD, const RECT*)>("DrawThemeText");
    return draw ? draw(theme, dc, part, state, text, length, flags, flags2, rect) : kFailed;
}
