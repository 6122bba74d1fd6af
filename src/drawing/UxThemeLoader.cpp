/*
 * Loads the visual-styles library for the process's one loader object and decides whether a
 * standard colour scheme is in use. That takes common controls of version 6.0, a current theme
 * that can be read and one of three known scheme names.
 */
#include "drawing/UxThemeLoader.h"

CUxThemeLoader g_uxTheme;

CUxThemeLoader::CUxThemeLoader() : m_library(LoadLibrary("UxTheme.dll")) {}

CUxThemeLoader::~CUxThemeLoader()
{
    if (m_library)
        FreeLibrary(m_library);
}

// The common controls that can be themed are those of version 6.0.
static bool HasThemedControls()
{
    struct
    {
        // The size has to be filled in before the call, as DllGetVersion checks it to know the
        // structure.
        DWORD size, major, minor, build, platform;
    } version = {sizeof version, 0, 0, 0, 0};
    const HMODULE controls = LoadLibrary("comctl32.dll");
    if (!controls)
        return false;
    void* const function = reinterpret_cast<void*>(GetProcAddress(controls, "DllGetVersion"));
    const auto ask = reinterpret_cast<HRESULT (*)(void*)>(function);
    const bool known = ask && ask(&version) >= 0;
    FreeLibrary(controls);
    return known && version.major == 6 && version.minor == 0;
}

static bool IsStandardScheme(const WCHAR* scheme)
{
    char name[260] = {};
    // One byte less than the buffer is offered, so the zero at its end remains.
    WideCharToMultiByte(CP_ACP, 0, scheme, -1, name, sizeof name - 1, nullptr, nullptr);
    return !lstrcmpi(name, "normalcolor") || !lstrcmpi(name, "homestead") || !lstrcmpi(name, "metallic");
}

BOOL CUxThemeLoader::IsStandardThemeActive()
{
    if (m_standardTheme != Answer::NotYet)
        return m_standardTheme == Answer::Yes;
    WCHAR file[260] = {}, scheme[260] = {};
    // Set before the tests, so that each early return leaves No as the remembered answer.
    m_standardTheme = Answer::No;
    if (!HasThemedControls() || GetCurrentThemeName(file, 259, scheme, 259, nullptr, 0) < 0
        || !IsStandardScheme(scheme))
        return FALSE;
    m_standardTheme = Answer::Yes;
    return IsAppThemed() && m_library;
}
