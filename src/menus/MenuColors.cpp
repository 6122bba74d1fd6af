#include "menus/MenuColors.h"

#include "menus/MenuSystem.h"
#include "menus/NewMenu.h"

#include "drawing/UxThemeLoader.h"

template <class Change> static COLORREF EachChannel(COLORREF a, COLORREF b, Change change)
{
    return RGB(change(GetRValue(a), GetRValue(b)), change(GetGValue(a), GetGValue(b)),
               change(GetBValue(a), GetBValue(b)));
}

COLORREF ColorLighter(int amount, COLORREF colour)
{
    return EachChannel(colour, 0, [=](int c, int) { return c + MulDiv(255 - c, amount, 255); });
}

COLORREF ColorDarker(int amount, COLORREF colour)
{
    return EachChannel(colour, 0, [=](int c, int) { return MulDiv(c, 255 - amount, 255); });
}

COLORREF ColorBlend86(COLORREF first, COLORREF second)
{
    return EachChannel(first, second, [](int a, int b) { return std::min(255, a * 86 / 100 + b * 14 / 100); });
}

COLORREF ColorBlend70(COLORREF first, COLORREF second)
{
    return EachChannel(first, second, [](int a, int b) { return std::min(255, a * 7 / 10 + b * 3 / 10); });
}

COLORREF ColorBlendAlpha(COLORREF first, COLORREF second, int weight)
{
    if (second == CLR_INVALID)
        return CLR_INVALID;
    return EachChannel(first, second, [=](int a, int b) { return (weight * b + (255 - weight) * a) / 256; });
}

COLORREF ColorDimXP(COLORREF colour)
{
    const auto dim = [](int c) { return static_cast<BYTE>(c * 7 / 10); };
    return RGB(dim(GetRValue(colour)), dim(GetGValue(colour)), dim(GetBValue(colour) + 55));
}

bool IsColorBright(COLORREF colour) { return GetRValue(colour) + GetGValue(colour) + GetBValue(colour) > 384; }

COLORREF XpSelectionColor()
{
    const COLORREF highlight = GetSysColor(COLOR_HIGHLIGHT), window = GetSysColor(COLOR_WINDOW);
    if (TheMenuSystem().highContrast)
        return highlight;
    if (ScreenColorCount() <= 256)
        return window;
    return !IsThemeActiveSafe() && IsColorBright(highlight) ? ColorBlend86(window, highlight)
                                                            : ColorBlend70(window, highlight);
}

// --- the colours of menus and their bars ---

// Of the menu's own background.
static bool FindBrushColor(HMENU menu, COLORREF& colour)
{
    MENUINFO info {sizeof info, MIM_BACKGROUND};
    LOGBRUSH brush {};
    if (!menu || !GetMenuInfo(menu, &info) || !info.hbrBack || !GetObject(info.hbrBack, sizeof brush, &brush))
        return false;
    colour = brush.lbColor;
    return true;
}

static bool HasFlatMenus()
{
    BOOL flat = FALSE;
    return WindowsVersionClass() == WINDOWS_XP && SystemParametersInfo(SPI_GETFLATMENU, 0, &flat, 0) && flat;
}

// Systems before the flat looks.
static bool IsPlainShell() { return WindowsVersionClass() == WINDOWS_95 || WindowsVersionClass() == WINDOWS_NT4; }

COLORREF CNewMenu::GetMenuColor(HMENU menu)
{
    COLORREF own;
    return FindBrushColor(menu, own) ? own : GetSysColor(HasFlatMenus() ? COLOR_MENUBAR : COLOR_MENU);
}

COLORREF CNewMenu::GetMenuBarColorXP() { return GetSysColor(IsPlainShell() ? COLOR_MENU : COLOR_3DFACE); }

COLORREF CNewMenu::GetMenuBarColor(HMENU menu)
{
    COLORREF own;
    if (FindBrushColor(menu, own))
        return own;
    const bool hasBarColour = HasFlatMenus() || (WindowsVersionClass() == WINDOWS_XP && IsThemeActiveSafe());
    return hasBarColour ? GetSysColor(COLOR_MENUBAR) : GetMenuBarColorXP();
}

COLORREF FlatMenuPaper(HMENU menu, bool is2003)
{
    const COLORREF window = GetSysColor(COLOR_WINDOW);
    return is2003 ? ColorBlend86(ColorDarker(10, window), CNewMenu::GetMenuColor())
                  : ColorBlend86(window, CNewMenu::GetMenuBarColor(menu));
}

// --- the 2003 look: a light blue, olive or silver that goes with the caption ---

struct Replaced
{
    COLORREF from, to;
};
constexpr Replaced kMixed[] = {{0xF0C5AC, 0xF5C2A3}, {0xE6E6E6, 0xE5D7D7}, {0xCCDCD6, 0xAADADA}};
constexpr Replaced kByCaption[] = {{0xE55400, 0xF5C2A3}, {0xBEA3A4, 0xE5D7D7}, {0x86B8AA, 0xAADADA}};

template <size_t count> static bool ReplaceBy(const Replaced (&table)[count], COLORREF from, COLORREF& to)
{
    for (const Replaced& each : table)
        if (each.from == from) {
            to = each.to;
            return true;
        }
    return false;
}

static COLORREF NearestMix(COLORREF light, COLORREF caption)
{
    const HDC screen = GetDC(nullptr);
    const COLORREF mix = GetNearestColor(screen, ColorBlend70(light, caption));
    ReleaseDC(nullptr, screen);
    return mix;
}

static COLORREF MixedBarColor(COLORREF light, COLORREF caption)
{
    COLORREF mix = NearestMix(light, caption);
    ReplaceBy(kMixed, mix, mix);
    return mix;
}

void CNewMenu::GetMenuBarColor2003(COLORREF& first, COLORREF& second, BOOL forBackground)
{
    if (IsPlainShell()) {
        first = second = GetSysColor(COLOR_MENU);
        return;
    }
    COLORREF light = ColorDarker(10, GetSysColor(COLOR_WINDOW)), caption = GetSysColor(COLOR_ACTIVECAPTION);
    if (const UINT mode = GetMenuDrawMode(); mode == STYLE_XP_2003 || mode == STYLE_XP_2003_NOBORDER) {
        first = MixedBarColor(light, caption);
        second = ColorLighter(110, first);
        return;
    }
    if (!IsThemeActiveSafe()) {
        first = GetSysColor(COLOR_3DFACE);
        second = ColorBlendAlpha(first, GetSysColor(COLOR_WINDOW), 220);
        return;
    }
    constexpr int kFillColorHint = 3821, kEdgeHighlightColor = 3805;
    constexpr WCHAR kWindow[] = {'W', 'i', 'n', 'd', 'o', 'w', 0};
    CUxThemeLoader& themes = *TheMenuSystem().themes;
    int lighter = 100;
    if (const HTHEME theme = themes.OpenThemeData(nullptr, kWindow)) {
        COLORREF found;
        if (themes.GetThemeColor(theme, 1, 1, kFillColorHint, &found) >= 0)
            caption = found;
        if (themes.GetThemeColor(theme, 1, 1, kEdgeHighlightColor, &found) >= 0)
            light = found;
        themes.CloseThemeData(theme);
        if (!ReplaceBy(kByCaption, caption, first))
            first = NearestMix(light, caption);
        lighter = 110;
    } else {
        first = MixedBarColor(light, caption);
    }
    second = ColorLighter(forBackground ? lighter : 200, first);
    if (!forBackground)
        first = ColorDarker(20, first);
}

COLORREF CNewMenu::GetMenuBarColor2003()
{
    COLORREF first, second;
    GetMenuBarColor2003(first, second, TRUE);
    return first;
}
