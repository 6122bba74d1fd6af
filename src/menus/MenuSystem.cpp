#include "menus/MenuSystem.h"

#include "drawing/UxThemeLoader.h"

static WindowsClass ClassOf(const OSVERSIONINFO& system)
{
    if (system.dwPlatformId == VER_PLATFORM_WIN32_NT) {
        if (system.dwMajorVersion < 5)
            return system.dwMajorVersion < 4 ? WINDOWS_NT3 : WINDOWS_NT4;
        return system.dwMajorVersion == 5 && system.dwMinorVersion == 0 ? WINDOWS_2000 : WINDOWS_XP;
    }
    if (system.dwPlatformId != VER_PLATFORM_WIN32_WINDOWS)
        return WIN32S;
    return system.dwMinorVersion >= 90 ? WINDOWS_ME : system.dwMinorVersion >= 10 ? WINDOWS_98 : WINDOWS_95;
}

MenuSystem::MenuSystem() : themes(&g_uxTheme)
{
    OSVERSIONINFO system {sizeof system};
    GetVersionEx(&system);
    version = ClassOf(system);
    const HMODULE kernel = GetModuleHandle("kernel32.dll");
    isWine = kernel && GetProcAddress(kernel, "wine_get_unix_file_name");
    HIGHCONTRAST contrast {sizeof contrast};
    highContrast = SystemParametersInfo(SPI_GETHIGHCONTRAST, sizeof contrast, &contrast, 0)
                   && contrast.dwFlags & HCF_HIGHCONTRASTON;
    hasGradientFill = version != WINDOWS_98;
}

MenuSystem& TheMenuSystem()
{
    static MenuSystem system;
    return system;
}

int ScreenColorCount()
{
    int& colours = TheMenuSystem().colours;
    if (!colours) {
        const HDC screen = GetDC(nullptr);
        colours = GetDeviceCaps(screen, NUMCOLORS);
        ReleaseDC(nullptr, screen);
        if (colours == -1)
            colours = 64000;
    }
    return colours;
}

BOOL IsThemeActiveSafe() { return TheMenuSystem().themes->IsThemeActive(); }

DWORD GetLayoutSafe(HDC dc)
{
    static const CDllProc entry("gdi32.dll", "GetLayout");
    const auto getLayout = entry.As<decltype(GetLayout)>();
    return getLayout ? getLayout(dc) : 0;
}

BOOL SetLayeredWindowAttributesSafe(HWND window, COLORREF key, BYTE alpha, DWORD flags)
{
    static const CDllProc entry("User32.dll", "SetLayeredWindowAttributes");
    const auto set = entry.As<decltype(SetLayeredWindowAttributes)>();
    return set && set(window, key, alpha, flags);
}

BOOL IsDropShadowEnabled()
{
    BOOL enabled = FALSE;
    return SystemParametersInfo(SPI_GETDROPSHADOW, 0, &enabled, 0) && enabled;
}

CDllProc::CDllProc(LPCSTR library, LPCSTR entry)
    : m_hModule(LoadLibrary(library)), m_pfnProc(m_hModule ? GetProcAddress(m_hModule, entry) : nullptr)
{
}

CDllProc::~CDllProc()
{
    if (m_hModule)
        FreeLibrary(m_hModule);
    m_hModule = nullptr;
}
