#include "menus/MenuTheme.h"

#include "menus/MenuColors.h"
#include "menus/MenuHook.h"
#include "menus/MenuSystem.h"

constexpr UINT kTranslucencyPeriod = 50;

// What the frame and the shade take at the right and the bottom, when the system casts no shadow of its own.
static CSize Shade(bool systemCasts) { return systemCasts ? CSize(1, 2) : CSize(5, 6); }

CMenuTheme::CMenuTheme(DWORD mode, MeasureFunction measure, DrawFunction item, DrawFunction title, DWORD flags)
    : m_dwDrawMode(mode), m_dwThemeFlags(flags), m_pfnMeasureItem(measure), m_pfnDrawItem(item), m_pfnDrawTitle(title)
{
    CMenuTheme::UpdateSysColors();
    CMenuTheme::UpdateSysMetrics();
}

void CMenuTheme::UpdateSysColors()
{
    m_crShadow = GetSysColor(COLOR_BTNSHADOW);
    m_crHighlight = GetSysColor(COLOR_BTNHIGHLIGHT);
}

void CMenuTheme::UpdateSysMetrics() { m_szBorder = CSize(2, 2); }

BOOL CMenuTheme::OnInitWnd(HWND window)
{
    CNewMenuHook::CMenuHookData& data = *CNewMenuHook::GetHookData(window);
    if (!data.m_bThemed)
        return FALSE;
    const BOOL ownBorder = DoDrawBorder();
    const bool translucent = WindowsVersionClass() >= WINDOWS_2000 && CNewMenu::GetAlpha() != 255;
    DWORD exStyle = data.m_dwSavedExStyle;
    if (ownBorder) {
        ::SetWindowLong(window, GWL_STYLE, static_cast<LONG>(data.m_dwSavedStyle & ~WS_BORDER));
        exStyle &= ~(WS_EX_DLGMODALFRAME | WS_EX_WINDOWEDGE);
    }
    if (ownBorder || translucent) {
        data.m_dwState |= CNewMenuHook::CMenuHookData::StylesChanged;
        ::SetWindowLong(window, GWL_EXSTYLE, static_cast<LONG>(exStyle | (translucent ? WS_EX_LAYERED : 0)));
    }
    if (translucent) {
        SetLayeredWindowAttributesSafe(window, 0, CNewMenu::GetAlpha(), LWA_ALPHA);
        data.m_dwState |= CNewMenuHook::CMenuHookData::TimerRuns;
        ::SetTimer(window, CNewMenuHook::kTranslucencyTimer, kTranslucencyPeriod, nullptr);
    }
    return ownBorder;
}

BOOL CMenuTheme::OnUnInitWnd(HWND window)
{
    using Data = CNewMenuHook::CMenuHookData;
    Data* const data = CNewMenuHook::GetHookData(window);
    if (!data)
        return TRUE;
    if (data->m_dwState & Data::TimerRuns) {
        ::KillTimer(window, CNewMenuHook::kTranslucencyTimer);
        data->m_dwState &= ~Data::TimerRuns;
    }
    if (::IsMenu(data->m_hMenu))
        if (CNewMenu* const menu = CNewMenu::ObjectOf(data->m_hMenu))
            menu->OnUnInitPopupMenu();
    if (data->m_dwState & Data::StylesChanged) {
        const DWORD shown = data->m_dwState & Data::FromMessage01E2 ? WS_VISIBLE : 0;
        ::SetWindowLong(window, GWL_STYLE, static_cast<LONG>(data->m_dwSavedStyle | shown));
        ::SetWindowLong(window, GWL_EXSTYLE, static_cast<LONG>(data->m_dwSavedExStyle));
    }
    return TRUE;
}

// The system goes on from the rectangle that is left.
BOOL CMenuTheme::OnNcCalcSize(HWND, NCCALCSIZE_PARAMS* sizes)
{
    if (DoDrawBorder()) {
        const CSize shade = Shade(IsDropShadowEnabled());
        RECT& r = sizes->rgrc[0];
        r.left += m_szBorder.cx;
        r.top += m_szBorder.cy;
        r.right -= shade.cx;
        r.bottom -= shade.cy;
    }
    return FALSE;
}

BOOL CMenuTheme::OnWindowPosChanging(HWND, WINDOWPOS* position)
{
    if (!DoDrawBorder())
        return FALSE;
    const int larger = IsDropShadowEnabled() ? -2 : 2;
    position->cx += larger;
    position->cy += larger;
    if (position->y != 0) // else its border would stand above the screen
        position->y -= 1;
    return TRUE;
}

BOOL CMenuTheme::OnCalcFrameRect(HWND window, RECT* rect)
{
    if (!::GetWindowRect(window, rect))
        return FALSE;
    if (DoDrawBorder()) {
        const int shade = IsDropShadowEnabled() ? 3 : 7;
        rect->left += 2;
        rect->top += 2;
        rect->right -= shade;
        rect->bottom -= shade;
    }
    return TRUE;
}

static BOOL Erase(HWND window, HDC dc, BOOL ownBorder, COLORREF colour)
{
    CRect client;
    ::GetClientRect(window, client);
    client.left -= 2;
    client.right -= ownBorder ? 1 : 0;
    CDC::FromHandle(dc)->FillSolidRect(client, colour);
    return TRUE;
}

BOOL CMenuTheme::OnEraseBkgnd(HWND window, HDC dc)
{
    return Erase(window, dc, DoDrawBorder(), CNewMenu::GetMenuColor());
}

// Between columns and below a short one the menu goes on as its items are.
BOOL CMenuThemeXP::OnEraseBkgnd(HWND window, HDC dc)
{
    const HMENU menu = CNewMenuHook::GetHookData(window)->m_hMenu;
    return menu ? Erase(window, dc, DoDrawBorder(), FlatMenuPaper(menu, CNewMenu::Is2003(m_dwDrawMode)))
                : CMenuTheme::OnEraseBkgnd(window, dc);
}
