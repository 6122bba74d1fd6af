// What the themes paint around a menu's items: frame, border and shade; and the decorations of docked bars.
#include "menus/MenuHook.h"

#include "menus/MenuColors.h"
#include "menus/MenuSystem.h"

#include "drawing/MappedBitmap.h"
#include "drawing/Selected.h"

namespace {

constexpr int kShade = 4;

// The window's parts in its own points.
struct WindowParts
{
    CRect window, client;
    explicit WindowParts(HWND handle)
    {
        ::GetWindowRect(handle, window);
        ::GetClientRect(handle, client);
        ::MapWindowPoints(handle, nullptr, reinterpret_cast<POINT*>(&client), 2);
        client.OffsetRect(-window.TopLeft());
        window.OffsetRect(-window.TopLeft());
    }
    // Without border and shade at the right and the bottom.
    CRect Inner(int less) const { return CRect(CPoint(1, 1), window.Size() - CSize(less, less)); }
    CRect Outer(int less) const { return CRect(CPoint(0, 0), window.Size() - CSize(less, less)); }
};

}

void* CMenuTheme::SetScreenBitmap(HWND window, HDC)
{
    CNewMenuHook::CMenuHookData* const data = CNewMenuHook::GetHookData(window);
    if (!data || data->m_bmpScreen.m_hObject)
        return data;
    CRect place;
    ::GetWindowRect(window, place);
    CClientDC screen(nullptr);
    data->m_bmpScreen.CreateCompatibleBitmap(&screen, place.Width() + 10, place.Height() + 10);
    PictureDC picture(&screen, data->m_bmpScreen);
    picture.BitBlt(0, 0, place.Width() + 10, place.Height() + 10, &screen, data->m_ptWindow.x, data->m_ptWindow.y,
                   SRCCOPY);
    return data;
}

void CMenuTheme::DrawFrame(CDC* dc, CRect outer, CRect inner, COLORREF colour)
{
    inner.right -= 1;
    dc->FillSolidRect(CRect(outer.left, outer.top, outer.right, inner.top), colour);
    dc->FillSolidRect(CRect(outer.left, inner.bottom, outer.right, outer.bottom), colour);
    dc->FillSolidRect(CRect(outer.left, outer.top, inner.left, outer.bottom), colour);
    dc->FillSolidRect(CRect(inner.right, outer.top, outer.right, outer.bottom), colour);
}

BOOL CMenuTheme::OnDrawBorder(HWND window, HDC handle, BOOL onlyBorder)
{
    const auto* const data = static_cast<CNewMenuHook::CMenuHookData*>(SetScreenBitmap(window, handle));
    if (!DoDrawBorder() || !data)
        return FALSE;
    CDC& dc = *CDC::FromHandle(handle);
    const WindowParts parts(window);
    const bool contrast = TheMenuSystem().highContrast, systemCasts = IsDropShadowEnabled();
    if (!onlyBorder)
        DrawFrame(&dc, parts.Inner(systemCasts ? 2 : 6), parts.client, CNewMenu::GetMenuColor());
    const COLORREF line = GetSysColor(contrast ? COLOR_BTNTEXT : COLOR_HIGHLIGHT);
    dc.Draw3dRect(parts.Outer(systemCasts ? 0 : kShade), line, line);
    if (!contrast)
        DrawShade(window, handle, data->m_ptWindow);
    return TRUE;
}

BOOL CMenuThemeXP::OnDrawBorder(HWND window, HDC handle, BOOL onlyBorder)
{
    const auto* const data = static_cast<CNewMenuHook::CMenuHookData*>(SetScreenBitmap(window, handle));
    if (!DoDrawBorder() || !data)
        return FALSE;
    CDC& dc = *CDC::FromHandle(handle);
    const WindowParts parts(window);
    const bool systemCasts = IsDropShadowEnabled();
    const COLORREF menu = CNewMenu::GetMenuColor(data->m_hMenu), white = GetSysColor(COLOR_WINDOW);
    COLORREF frame = ColorBlend86(white, menu);
    COLORREF stripe = ScreenColorCount() > 256 ? ColorBlend86(menu, white) : GetSysColor(COLOR_BTNFACE);
    if (dc.GetNearestColor(frame) == dc.GetNearestColor(stripe)) {
        frame = white;
        stripe = menu;
    }
    const CRect inner = parts.Inner(systemCasts ? 2 : 6), outer = parts.Outer(systemCasts ? 0 : kShade);
    if (!onlyBorder)
        DrawFrame(&dc, inner, parts.client, frame);
    if (TheMenuSystem().highContrast) {
        dc.Draw3dRect(outer, GetSysColor(COLOR_BTNTEXT), GetSysColor(COLOR_BTNTEXT));
    } else {
        const COLORREF border = ColorDarker(128, menu);
        const UINT mode = CNewMenu::GetMenuDrawMode();
        const bool white2003 = systemCasts && (mode == CNewMenu::STYLE_2003 || mode == CNewMenu::STYLE_2003_NOBORDER);
        dc.Draw3dRect(inner, frame, frame);
        // The column of icons reaches the border.
        dc.FillSolidRect(1, 2, 1, parts.window.Height() - (systemCasts ? 4 : 8), white2003 ? white : stripe);
        dc.Draw3dRect(outer, border, border);
        DrawShade(window, handle, data->m_ptWindow);
    }
    DrawSmalBorder(window, handle);
    return TRUE;
}

// What lies below a part of the window, darker by what `amount` says of each point.
template <class Amount> static void PaintDarker(CDC& dc, CDC& below, const CRect& part, Amount amount)
{
    CBitmap picture, darker;
    picture.CreateCompatibleBitmap(&dc, part.Width(), part.Height());
    PictureDC(&dc, picture).BitBlt(0, 0, part.Width(), part.Height(), &below, part.left, part.top, SRCCOPY);
    int x = part.left, y = part.top;
    darker.Attach(MapColours(picture, [&](COLORREF colour) {
        const COLORREF mapped = ColorDarker(amount(x, y), colour);
        if (++x == part.right)
            x = part.left, ++y;
        return mapped;
    }));
    PictureDC from(&dc, darker);
    dc.BitBlt(part.left, part.top, part.Width(), part.Height(), &from, 0, 0, SRCCOPY);
}

void CMenuTheme::DrawShade(HWND window, HDC handle, CPoint)
{
    if (IsDropShadowEnabled())
        return;
    CDC& dc = *CDC::FromHandle(handle);
    CNewMenuHook::CMenuHookData& data = *CNewMenuHook::GetHookData(window);
    const CSize size = WindowParts(window).window.Size();
    const int w = size.cx, h = size.cy;
    PictureDC below(&dc, data.m_bmpScreen);
    if (ScreenColorCount() <= 256) {
        dc.BitBlt(w - kShade, 0, kShade, h, &below, w - kShade, 0, SRCCOPY);
        dc.BitBlt(0, h - kShade, w, kShade, &below, 0, h - kShade, SRCCOPY);
        const COLORREF shadow = GetSysColor(COLOR_BTNSHADOW);
        dc.FillSolidRect(w - kShade, kShade, 2, h - 2 - kShade, shadow);
        dc.FillSolidRect(kShade, h - kShade, w - 2 * kShade, 2, shadow);
        return;
    }
    // Deepest beside the border, and softer towards both ends.
    const auto begin = [](int along) { return std::clamp(along - 3, 0, 5); };
    PaintDarker(dc, below, CRect(w - kShade, 0, w, h),
                [=](int x, int y) { return (w - x) * 6 * std::min(begin(y), h - y); });
    PaintDarker(dc, below, CRect(0, h - kShade, w - kShade, h), [=](int x, int y) { return (h - y) * 6 * begin(x); });
}

void CMenuTheme::DrawSmalBorder(HWND window, HDC handle)
{
    const CNewMenuHook::CMenuHookData& data = *CNewMenuHook::GetHookData(window);
    const CNewMenu* const menu = CNewMenu::ObjectOf(data.m_hMenu);
    const CNewMenu* const bar = menu ? CNewMenu::ObjectOf(menu->GetParent()) : nullptr;
    if (!bar || bar->IsPopup())
        return;
    CRect shared;
    if (!shared.IntersectRect(CRect(data.m_ptWindow, WindowParts(window).window.Size()), bar->GetLastActiveMenuRect()))
        return;
    if (shared.Width() <= shared.Height())
        shared.DeflateRect(0, 1);
    else
        shared.DeflateRect(1, 0);
    shared.OffsetRect(-data.m_ptWindow);
    CDC::FromHandle(handle)->FillSolidRect(
        shared, ScreenColorCount() > 256 ? ColorBlend86(CNewMenu::GetMenuBarColor(), GetSysColor(COLOR_WINDOW))
                                         : GetSysColor(COLOR_BTNFACE));
}

// --- docked bars ---

void CMenuTheme::GetBarColor(COLORREF& top, COLORREF& middle, COLORREF& bottom, COLORREF& dark)
{
    if (!IsThemeActiveSafe()) {
        CNewMenu::GetMenuBarColor2003(bottom, top, FALSE);
        middle = ColorBlendAlpha(bottom, top, 100);
        dark = ColorDarker(50, bottom);
        return;
    }
    constexpr struct
    {
        COLORREF base, top, middle, bottom, dark;
    } kSchemes[] {{0xAADADA, 0xDEF7F4, 0xACDED1, 0x91C6B7, 0x588060},
                  {0xE5D7D7, 0xFAF4F3, 0xECE2E1, 0xB59799, 0x947C7C},
                  {0xF5C2A3, 0xFEECDD, 0xF9DBC4, 0xE2A981, 0x9C613B}};
    const COLORREF base = CNewMenu::GetMenuBarColor2003();
    for (const auto& each : kSchemes)
        if (each.base == base) {
            top = each.top, middle = each.middle, bottom = each.bottom, dark = each.dark;
            return;
        }
    top = ColorLighter(140, base);
    middle = ColorLighter(115, base);
    bottom = ColorDarker(40, base);
    dark = ColorDarker(110, base);
}

void CMenuTheme::DrawGripper(CDC* dc, const CRect& rect, DWORD barStyle, int leftBorder, int rightBorder, int topBorder,
                             int bottomBorder)
{
    if (!(barStyle & CBRS_GRIPPER) || barStyle & CBRS_FLOATING)
        return;
    const bool across = barStyle & CBRS_ORIENT_HORZ; // then the gripper runs down its left side
    const UINT mode = CNewMenu::GetMenuDrawMode();
    if (mode == CNewMenu::STYLE_XP || mode == CNewMenu::STYLE_XP_NOBORDER) {
        CPen pen(PS_SOLID, 1, ColorDimXP(CNewMenu::GetMenuBarColorXP()));
        const Selected selected(dc, &pen);
        if (across)
            for (int y = rect.top + topBorder + 4; y < rect.Height() - topBorder - bottomBorder - 8; y += 2)
                dc->MoveTo(rect.left + 4, y), dc->LineTo(rect.left + 7, y);
        else
            for (int x = rect.top + leftBorder + 4; x < rect.Width() - leftBorder - rightBorder - 4; x += 2)
                dc->MoveTo(x, rect.top + 4), dc->LineTo(x, rect.top + 7);
        return;
    }
    const bool icy = mode == CNewMenu::STYLE_ICY || mode == CNewMenu::STYLE_ICY_NOBORDER;
    if (!icy && !CNewMenu::Is2003(mode)) {
        CMenuTheme::UpdateSysColors();
        const CRect ridge = across ? CRect(CPoint(rect.left + leftBorder + 2, rect.top + topBorder),
                                           CSize(3, rect.Height() - topBorder - bottomBorder))
                                   : CRect(CPoint(rect.left + topBorder, rect.top + 2),
                                           CSize(rect.Width() - topBorder - bottomBorder, 3));
        dc->Draw3dRect(ridge, m_crHighlight, m_crShadow);
        return;
    }
    COLORREF light = GetSysColor(COLOR_WINDOW), dark = ColorDarker(100, CNewMenu::GetMenuColor());
    if (!icy) {
        COLORREF top, middle, bottom;
        CNewMenu::m_pActMenuDrawing->GetBarColor(top, middle, bottom, dark);
    }
    const auto dot = [&](int x, int y) {
        if (!icy)
            dc->FillSolidRect(x + 1, y + 1, 2, 2, light);
        dc->FillSolidRect(x, y, 2, 2, dark);
    };
    if (across)
        for (int y = rect.top + topBorder + 4; y < rect.Height() - topBorder - bottomBorder - 8; y += 4)
            dot(rect.left + leftBorder + 4, y + 1);
    else
        for (int x = rect.top + leftBorder + 4; x < rect.Width() - rightBorder - 4; x += 4)
            dot(x, rect.top + leftBorder + 4);
}

void CMenuTheme::DrawCorner(CDC* dc, LPCRECT rect, DWORD barStyle)
{
    if (!(barStyle & CBRS_GRIPPER) || barStyle & CBRS_FLOATING)
        return;
    const UINT mode = CNewMenu::GetMenuDrawMode();
    if (mode == CNewMenu::STYLE_ICY || mode == CNewMenu::STYLE_ICY_NOBORDER)
        PaintCorner(dc, rect, GetSysColor(COLOR_3DLIGHT));
    else if (CNewMenu::Is2003(mode))
        PaintCorner(dc, rect, CNewMenu::GetMenuBarColor2003());
}

void CMenuTheme::PaintCorner(CDC* dc, LPCRECT rect, COLORREF colour)
{
    for (const int x : {rect->left, rect->right})
        for (const int y : {rect->top, rect->bottom}) {
            dc->SetPixel(x, y, colour);
            dc->SetPixel(x == rect->left ? x + 1 : x - 1, y, colour);
            dc->SetPixel(x, y == rect->top ? y + 1 : y - 1, colour);
        }
}
