// The visual-styles library, looked up at run time. Each function of it is a member that can be called as if it
// were there: without the library, or without that function in it, the call answers its failure value.
#pragma once

#include "ZAMCommon.h"

#include "uxtheme.h"

// Negative, so a caller that tests for `< 0` treats a missing function like one that failed.
constexpr HRESULT kThemeFailed = HRESULT(0x80004005);

// Takes a function type and the value to answer when the function cannot be called. The value is
// `auto` because it may be a null pointer, an HRESULT or an unsigned number. With anything but a
// function type the template stays undefined and does not compile.
template <class Signature, auto failure = 0> class ThemeFunction;
// Splits the signature into result and arguments, so that the call operator has the same
// parameters as the function in the library.
template <class Result, class... Arguments, auto failure> class ThemeFunction<Result(Arguments...), failure>
{
public:
    // Looks nothing up yet. The handle is kept by reference and the name as a pointer, so both
    // have to outlive this object; the loader passes its own member and a string literal.
    ThemeFunction(const HMODULE& library, const char* name) : m_library(library), m_name(name) {}

    // The first call finds the function, later ones go straight to it. When it is missing, the
    // arguments are ignored and nothing is written through pointers among them, so callers must
    // check the result before they read such output.
    Result operator()(Arguments... arguments)
    {
        // The exchange yields the old flag and sets it in one step. A name that is not found, or a
        // library that is not loaded, is therefore not tried again at later calls.
        if (!std::exchange(m_resolved, true) && m_library)
            m_function =
                reinterpret_cast<Result (*)(Arguments...)>(reinterpret_cast<void*>(GetProcAddress(m_library, m_name)));
        if (m_function)
            return m_function(arguments...);
        // A void function has no value to convert, so for it this branch is dropped at compile
        // time.
        if constexpr (!std::is_void_v<Result>)
            return Result(failure);
    }

private:
    // Refers to the handle in the loader that owns this object, not to a copy of it.
    const HMODULE& m_library;
    const char* m_name;
    Result (*m_function)(Arguments...) = nullptr;
    // Kept apart from the pointer, because a null pointer alone would not tell "not looked up"
    // from "not found".
    bool m_resolved = false;
};

// Owns the library handle and one callable member for each function. The members share the handle
// and fill in their own pointers at first use, so a function that is never called costs no lookup.
// The pointers are good while the library is loaded, which is as long as this object lives.
class CUxThemeLoader
{
public:
    CUxThemeLoader();
    ~CUxThemeLoader();
    // A copy's function members would still refer to the handle of the first object, and both
    // destructors would release the same load.
    CUxThemeLoader(const CUxThemeLoader&) = delete;
    CUxThemeLoader& operator=(const CUxThemeLoader&) = delete;

    BOOL IsStandardThemeActive(); // one of the system's own colour schemes; decided at the first call

private:
    // Null when the library could not be loaded; then each function member answers its failure
    // value.
    HMODULE m_library;
    // Leaves NotYet at the first question and never returns to it, so a later change of theme is
    // not noticed.
    enum class Answer { NotYet, No, Yes } m_standardTheme = Answer::NotYet;

public:
// The name serves as the member and, through `#name`, as the string to look up, so it must be
// spelled exactly as the library exports it. IsThemeActive becomes `ThemeFunction<BOOL(), FALSE>
// IsThemeActive { m_library, "IsThemeActive" }`. The variable arguments let the failure value be
// left out.
#define THEME_FUNCTION(name, ...) \
    ThemeFunction<__VA_ARGS__> name { m_library, #name }
    // Null is also what the library answers when a window has no theme data, so one check covers
    // both cases.
    THEME_FUNCTION(OpenThemeData, HTHEME(HWND, LPCWSTR classes), nullptr);
    THEME_FUNCTION(CloseThemeData, HRESULT(HTHEME), kThemeFailed);
    THEME_FUNCTION(DrawThemeBackground, HRESULT(HTHEME, HDC, int part, int state, const RECT*, const RECT* clip),
                   kThemeFailed);
    THEME_FUNCTION(DrawThemeText,
                   HRESULT(HTHEME, HDC, int part, int state, LPCWSTR, int length, DWORD flags, DWORD flags2,
                           const RECT*),
                   kThemeFailed);
    THEME_FUNCTION(GetThemeBackgroundContentRect,
                   HRESULT(HTHEME, HDC, int part, int state, const RECT* bounds, RECT* content), kThemeFailed);
    THEME_FUNCTION(GetThemeBackgroundExtent,
                   HRESULT(HTHEME, HDC, int part, int state, const RECT* content, RECT* extent), kThemeFailed);
    THEME_FUNCTION(GetThemePartSize, HRESULT(HTHEME, HDC, int part, int state, const RECT*, THEMESIZE, SIZE*),
                   kThemeFailed);
    THEME_FUNCTION(GetThemeTextExtent,
                   HRESULT(HTHEME, HDC, int part, int state, LPCWSTR, int length, DWORD flags, const RECT* bounds,
                           RECT* extent),
                   kThemeFailed);
    THEME_FUNCTION(GetThemeTextMetrics, HRESULT(HTHEME, HDC, int part, int state, TEXTMETRIC*), kThemeFailed);
    THEME_FUNCTION(GetThemeBackgroundRegion, HRESULT(HTHEME, HDC, int part, int state, const RECT*, HRGN*),
                   kThemeFailed);
    THEME_FUNCTION(HitTestThemeBackground,
                   HRESULT(HTHEME, HDC, int part, int state, DWORD options, const RECT*, HRGN, POINT, WORD* code),
                   kThemeFailed);
    THEME_FUNCTION(DrawThemeEdge,
                   HRESULT(HTHEME, HDC, int part, int state, const RECT*, UINT edge, UINT flags, RECT* content),
                   kThemeFailed);
    THEME_FUNCTION(DrawThemeIcon, HRESULT(HTHEME, HDC, int part, int state, const RECT*, HIMAGELIST, int image),
                   kThemeFailed);
    THEME_FUNCTION(IsThemePartDefined, BOOL(HTHEME, int part, int state), FALSE);
    THEME_FUNCTION(IsThemeBackgroundPartiallyTransparent, BOOL(HTHEME, int part, int state), FALSE);
    THEME_FUNCTION(GetThemeColor, HRESULT(HTHEME, int part, int state, int property, COLORREF*), kThemeFailed);
    THEME_FUNCTION(GetThemeMetric, HRESULT(HTHEME, HDC, int part, int state, int property, int*), kThemeFailed);
    THEME_FUNCTION(GetThemeString, HRESULT(HTHEME, int part, int state, int property, LPWSTR, int size), kThemeFailed);
    THEME_FUNCTION(GetThemeBool, HRESULT(HTHEME, int part, int state, int property, BOOL*), kThemeFailed);
    THEME_FUNCTION(GetThemeInt, HRESULT(HTHEME, int part, int state, int property, int*), kThemeFailed);
    THEME_FUNCTION(GetThemeEnumValue, HRESULT(HTHEME, int part, int state, int property, int*), kThemeFailed);
    THEME_FUNCTION(GetThemePosition, HRESULT(HTHEME, int part, int state, int property, POINT*), kThemeFailed);
    THEME_FUNCTION(GetThemeFont, HRESULT(HTHEME, HDC, int part, int state, int property, LOGFONT*), kThemeFailed);
    THEME_FUNCTION(GetThemeRect, HRESULT(HTHEME, int part, int state, int property, RECT*), kThemeFailed);
    THEME_FUNCTION(GetThemeMargins, HRESULT(HTHEME, HDC, int part, int state, int property, RECT*, MARGINS*),
                   kThemeFailed);
    THEME_FUNCTION(GetThemeIntList, HRESULT(HTHEME, int part, int state, int property, INTLIST*), kThemeFailed);
    THEME_FUNCTION(GetThemePropertyOrigin, HRESULT(HTHEME, int part, int state, int property, PROPERTYORIGIN*),
                   kThemeFailed);
    THEME_FUNCTION(SetWindowTheme, HRESULT(HWND, LPCWSTR application, LPCWSTR classes), kThemeFailed);
    THEME_FUNCTION(GetThemeFilename, HRESULT(HTHEME, int part, int state, int property, LPWSTR, int size),
                   kThemeFailed);
    // White, all three colour parts at 255. A caller cannot tell this from a real answer.
    THEME_FUNCTION(GetThemeSysColor, COLORREF(HTHEME, int colour), 0xFFFFFFu);
    THEME_FUNCTION(GetThemeSysColorBrush, HBRUSH(HTHEME, int colour), nullptr);
    THEME_FUNCTION(GetThemeSysBool, BOOL(HTHEME, int which), FALSE);
    // A failure value of 0 looks like a size of 0, so it has to be a usable result for the caller.
    THEME_FUNCTION(GetThemeSysSize, int(HTHEME, int which), 0);
    THEME_FUNCTION(GetThemeSysFont, HRESULT(HTHEME, int font, LOGFONT*), kThemeFailed);
    THEME_FUNCTION(GetThemeSysString, HRESULT(HTHEME, int which, LPWSTR, int size), kThemeFailed);
    THEME_FUNCTION(GetThemeSysInt, HRESULT(HTHEME, int which, int*), kThemeFailed);
    THEME_FUNCTION(IsThemeActive, BOOL(), FALSE);
    THEME_FUNCTION(IsAppThemed, BOOL(), FALSE);
    THEME_FUNCTION(GetWindowTheme, HTHEME(HWND), nullptr);
    THEME_FUNCTION(EnableThemeDialogTexture, HRESULT(HWND, DWORD flags), kThemeFailed);
    THEME_FUNCTION(IsThemeDialogTextureEnabled, BOOL(HWND), FALSE);
    THEME_FUNCTION(GetThemeAppProperties, DWORD(), 0u);
    // Has no failure value: the result is void, so the template's default is never used.
    THEME_FUNCTION(SetThemeAppProperties, void(DWORD flags));
    // Sizes count characters, not bytes.
    THEME_FUNCTION(GetCurrentThemeName,
                   HRESULT(LPWSTR file, int fileSize, LPWSTR colour, int colourSize, LPWSTR size, int sizeSize),
                   kThemeFailed);
    THEME_FUNCTION(GetThemeDocumentationProperty, HRESULT(LPCWSTR theme, LPCWSTR property, LPWSTR, int size),
                   kThemeFailed);
    THEME_FUNCTION(DrawThemeParentBackground, HRESULT(HWND, HDC, RECT*), kThemeFailed);
    THEME_FUNCTION(EnableTheming, HRESULT(BOOL on), kThemeFailed);
#undef THEME_FUNCTION
};

// Built during static initialisation, so constructors of global objects in other source files must
// not rely on it.
extern CUxThemeLoader g_uxTheme; // the process's
