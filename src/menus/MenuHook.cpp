#include "menus/MenuHook.h"

#include "menus/MenuSystem.h"

#include "drawing/Selected.h"

#include <optional>

HMENU CNewMenuHook::s_hLastPopupMenu;
DWORD CNewMenuHook::s_dwKeyDownMsgPos;
DWORD CNewMenuHook::s_dwHookFlags;

namespace {

constexpr const char* kOldProcedure = "OldMenuProc"; // a window property

HHOOK s_hCallWndHook;
std::map<HWND, std::unique_ptr<CNewMenuHook::CMenuHookData>> s_HookDataMap;
std::vector<std::unique_ptr<CMenuTheme>> s_pThemeList;
CNewMenuHook s_menuHook;

bool IsOfClass(HWND window, const char* name)
{
    char found[20] = "";
    GetClassName(window, found, sizeof found);
    return !strcmp(found, name);
}

WNDPROC OldProcedure(HWND window) { return reinterpret_cast<WNDPROC>(GetProp(window, kOldProcedure)); }

}

CNewMenuHook::CNewMenuHook()
{
    const auto add = [](DWORD mode, auto themed, CMenuTheme::MeasureFunction measure, CMenuTheme::DrawFunction draw) {
        using Theme = std::remove_pointer_t<decltype(themed)>;
        for (const DWORD flags : {CMenuTheme::kOwnBorder, DWORD(0)})
            AddTheme(new Theme(mode++, measure, draw, &CNewMenu::DrawMenuTitle, flags));
    };
    constexpr CMenuTheme* plain = nullptr;
    constexpr CMenuThemeXP* xp = nullptr;
    constexpr CMenuTheme2003* office = nullptr;
    add(CNewMenu::STYLE_ICY, plain, &CNewMenu::MeasureItem_Icy, &CNewMenu::DrawItem_Icy);
    add(CNewMenu::STYLE_CLASSIC, plain, &CNewMenu::MeasureItem_OldStyle, &CNewMenu::DrawItem_OldStyle);
    add(CNewMenu::STYLE_XP, xp, &CNewMenu::MeasureItem_WinXP, &CNewMenu::DrawItem_WinXP);
    add(CNewMenu::STYLE_2003, office, &CNewMenu::MeasureItem_WinXP, &CNewMenu::DrawItem_XP_2003);
    add(CNewMenu::STYLE_XP_2003, xp, &CNewMenu::MeasureItem_WinXP, &CNewMenu::DrawItem_XP_2003);
    add(CNewMenu::STYLE_SPECIAL, plain, &CNewMenu::MeasureItem_OldStyle, &CNewMenu::DrawItem_SpecialStyle);
    CNewMenu::m_pActMenuDrawing = FindTheme(CNewMenu::STYLE_XP);

    s_hCallWndHook = SetWindowsHookEx(WH_CALLWNDPROC, &CallWndHookProc, nullptr, GetCurrentThreadId());
    if (!s_hCallWndHook)
        AfxThrowMemoryException();
}

CNewMenuHook::~CNewMenuHook()
{
    UnhookWindowsHookEx(std::exchange(s_hCallWndHook, nullptr));
    CNewMenu::m_pActMenuDrawing = nullptr;
    s_pThemeList.clear();
    delete std::exchange(CNewMenu::m_pSharedMenuIcons, nullptr);
}

// --- the themes ---

BOOL CNewMenuHook::AddTheme(CMenuTheme* theme)
{
    for (const auto& each : s_pThemeList)
        if (each.get() == theme)
            return FALSE;
    s_pThemeList.emplace_back(theme);
    return TRUE;
}

CMenuTheme* CNewMenuHook::FindTheme(DWORD mode)
{
    for (const auto& each : s_pThemeList)
        if (each->m_dwDrawMode == mode)
            return each.get();
    return nullptr;
}

// --- taking menu windows over ---

void CNewMenuHook::Repaint(HMENU menu)
{
    for (const auto& [window, data] : s_HookDataMap)
        if (data->m_hMenu == menu)
            ::InvalidateRect(window, nullptr, TRUE);
}

CNewMenuHook::CMenuHookData::CMenuHookData(HWND window, BOOL fromMessage01E2)
    : m_dwSavedStyle(static_cast<DWORD>(::GetWindowLong(window, GWL_STYLE))),
      m_dwSavedExStyle(static_cast<DWORD>(::GetWindowLong(window, GWL_EXSTYLE))),
      m_dwState(fromMessage01E2 ? DWORD(FromMessage01E2) : 0)
{
    AssignMenu(std::exchange(s_hLastPopupMenu, nullptr));
}

BOOL CNewMenuHook::CMenuHookData::AssignMenu(HMENU menu)
{
    m_hMenu = menu;
    return m_bThemed = CNewMenu::GetNewMenuBorderAllMenu() || CNewMenu::ObjectOf(menu);
}

CNewMenuHook::CMenuHookData* CNewMenuHook::GetHookData(HWND window)
{
    const auto found = s_HookDataMap.find(window);
    return found == s_HookDataMap.end() ? nullptr : found->second.get();
}

LRESULT CALLBACK CNewMenuHook::CallWndHookProc(int code, WPARAM wParam, LPARAM lParam)
{
    const auto& call = *reinterpret_cast<const CWPSTRUCT*>(lParam);
    if (code == HC_ACTION && (call.message == WM_CREATE || call.message == MN_SIZEWINDOW)
        && !AttachMenuWnd(call.hwnd, call.message == MN_SIZEWINDOW) && call.message == WM_CREATE
        && s_dwHookFlags & HandleDialogs && IsOfClass(call.hwnd, "#32770"))
        new CNewMenuTempHandler(call.hwnd); // the dialog ends it
    return CallNextHookEx(s_hCallWndHook, code, wParam, lParam);
}

// The menu is known by what opened last, or the window tells it. One that is none of ours is forgotten.
BOOL CNewMenuHook::AttachMenuWnd(HWND window, BOOL fromMessage01E2)
{
    if (!IsOfClass(window, "#32768"))
        return FALSE;
    BOOL attached = FALSE;
    if (!GetHookData(window)) {
        if (!s_hLastPopupMenu)
            s_hLastPopupMenu = reinterpret_cast<HMENU>(::SendMessage(window, MN_GETHMENU, 0, 0));
        const WNDPROC old = ProcedureOf(window);
        if (!CNewMenu::ObjectOf(s_hLastPopupMenu) || !old || OldProcedure(window)) {
            s_hLastPopupMenu = nullptr;
            return FALSE;
        }
        SetProp(window, kOldProcedure, reinterpret_cast<HANDLE>(old));
        s_HookDataMap[window] = std::make_unique<CMenuHookData>(window, fromMessage01E2);
        ReplaceProcedure(window, &MenuWndProc);
        attached = TRUE;
    } else if (s_hLastPopupMenu) {
        GetHookData(window)->AssignMenu(std::exchange(s_hLastPopupMenu, nullptr));
    } else {
        return FALSE;
    }
    CNewMenu::m_pActMenuDrawing->OnInitWnd(window);
    return attached;
}

void CNewMenuHook::DetachMenuWnd(HWND window)
{
    if (const WNDPROC old = OldProcedure(window))
        ReplaceProcedure(window, old);
    RemoveProp(window, kOldProcedure);
    if (GetHookData(window)) {
        CNewMenu::m_pActMenuDrawing->OnUnInitWnd(window);
        s_HookDataMap.erase(window);
    }
}

// --- their messages ---

LRESULT CALLBACK CNewMenuHook::MenuWndProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const WNDPROC old = OldProcedure(window);
    CMenuHookData* const data = GetHookData(window);
    CMenuTheme& theme = *CNewMenu::m_pActMenuDrawing;
    if (!data)
        return CallWindowProc(old, window, message, wParam, lParam);
    const bool framed = data->m_bThemed && theme.DoDrawBorder();
    switch (message) {
    case WM_NCCALCSIZE:
        if (data->m_bThemed && theme.OnNcCalcSize(window, reinterpret_cast<NCCALCSIZE_PARAMS*>(lParam)))
            return 0;
        break;
    case WM_ERASEBKGND:
        if (framed && !(data->m_dwState & CMenuHookData::Printing) && !data->m_bBorderShown) {
            data->m_bBorderShown = TRUE;
            ::SendMessage(window, WM_NCPAINT, 1, 0);
        }
        if (data->m_bThemed && theme.OnEraseBkgnd(window, reinterpret_cast<HDC>(wParam)))
            return 1;
        break;
    case WM_NCPAINT:
        if (data->m_bThemed)
            return PaintFrame(window, old, *data, wParam, lParam);
        break;
    case WM_PRINT:
        if (framed)
            return Print(window, old, *data, reinterpret_cast<HDC>(wParam), lParam);
        break;
    case WM_WINDOWPOSCHANGING: theme.OnWindowPosChanging(window, reinterpret_cast<WINDOWPOS*>(lParam)); [[fallthrough]];
    case WM_WINDOWPOSCHANGED: FollowMove(window, *data, *reinterpret_cast<const WINDOWPOS*>(lParam)); break;
    case WM_TIMER:
        if (wParam == kTranslucencyTimer)
            KeepTranslucent(window, *data);
        break;
    case WM_KEYDOWN: s_dwKeyDownMsgPos = GetMessagePos(); break;
    case WM_SHOWWINDOW:
        if (!wParam)
            DetachMenuWnd(window);
        break;
    case WM_NCDESTROY: DetachMenuWnd(window); break;
    }
    return CallWindowProc(old, window, message, wParam, lParam);
}

// A menu that moves is drawn over something else; one that changes its size too is given up.
void CNewMenuHook::FollowMove(HWND window, CMenuHookData& data, const WINDOWPOS& position)
{
    const CPoint corner(position.x, position.y);
    if (position.flags & SWP_NOMOVE || corner == data.m_ptWindow)
        return;
    if (data.m_ptWindow == CPoint(0, 0)) {
        data.m_ptWindow = corner;
    } else if (position.flags & SWP_NOSIZE) {
        data.m_ptWindow = corner;
        data.m_bmpScreen.DeleteObject();
    } else {
        DetachMenuWnd(window);
    }
}

// The system may take the transparency away while it shows the menu.
void CNewMenuHook::KeepTranslucent(HWND window, CMenuHookData& data)
{
    const auto exStyle = static_cast<DWORD>(::GetWindowLong(window, GWL_EXSTYLE));
    if (WindowsVersionClass() < WINDOWS_2000 || exStyle & WS_EX_LAYERED)
        return;
    ::SetWindowLong(window, GWL_EXSTYLE, static_cast<LONG>(exStyle | WS_EX_LAYERED));
    SetLayeredWindowAttributesSafe(window, 0, CNewMenu::GetAlpha(), LWA_ALPHA);
    data.m_dwState &= ~CMenuHookData::TimerRuns;
    ::KillTimer(window, kTranslucencyTimer);
}

// The system paints within the frame; before the menu is first erased there is none, only what lies below is kept.
LRESULT CNewMenuHook::PaintFrame(HWND window, WNDPROC old, CMenuHookData& data, WPARAM region, LPARAM lParam)
{
    CMenuTheme& theme = *CNewMenu::m_pActMenuDrawing;
    std::optional<CWindowDC> dc;
    if (theme.DoDrawBorder())
        dc.emplace(CWnd::FromHandle(window));
    CRect frame;
    if (dc && data.m_bBorderShown && theme.OnDrawBorder(window, *dc, FALSE) && theme.OnCalcFrameRect(window, frame)) {
        frame.DeflateRect(1, 1);
        CRgn inside;
        inside.CreateRectRgnIndirect(frame);
        const LRESULT result = CallWindowProc(old, window, WM_NCPAINT, reinterpret_cast<WPARAM>(HRGN(inside)), lParam);
        theme.OnDrawBorder(window, *dc, TRUE);
        return result;
    }
    const bool printing = data.m_dwState & CMenuHookData::Printing;
    if (dc && !printing)
        theme.SetScreenBitmap(window, *dc);
    return printing ? 0 : CallWindowProc(old, window, WM_NCPAINT, region, lParam);
}

// The frame first, then what the system prints within it, last the client area in its own place.
LRESULT CNewMenuHook::Print(HWND window, WNDPROC old, CMenuHookData& data, HDC targetDC, LPARAM parts)
{
    CMenuTheme& theme = *CNewMenu::m_pActMenuDrawing;
    data.m_dwState |= CMenuHookData::Printing;
    CDC& target = *CDC::FromHandle(targetDC);
    CRect place, frame, client;
    ::GetWindowRect(window, place);
    ::GetClientRect(window, client);
    CPoint corner(0, 0);
    ::ClientToScreen(window, &corner);
    corner -= place.TopLeft();

    CBitmap picture;
    picture.CreateCompatibleBitmap(&target, place.Width(), place.Height());
    PictureDC memory(&target, picture);
    const WPARAM dc = reinterpret_cast<WPARAM>(memory.m_hDC);
    theme.OnDrawBorder(window, memory, FALSE);
    LRESULT result = 0;
    if (theme.OnCalcFrameRect(window, frame)) {
        frame.OffsetRect(-place.TopLeft());
        frame.DeflateRect(1, 1);
        memory.IntersectClipRect(frame);
        result = CallWindowProc(old, window, WM_PRINT, dc, parts & ~static_cast<LPARAM>(PRF_NONCLIENT));
        target.BitBlt(0, 0, place.Width(), place.Height(), &memory, 0, 0, SRCCOPY);
        memory.SelectClipRgn(nullptr);
        memory.IntersectClipRect(client);
        ::SendMessage(window, WM_ERASEBKGND, dc, 0);
        ::SendMessage(window, WM_PRINTCLIENT, dc, parts);
        target.BitBlt(corner.x, corner.y, client.Width() - 1, client.Height(), &memory, 0, 0, SRCCOPY);
    }
    data.m_dwState &= ~CMenuHookData::Printing;
    return result;
}

// --- dialogs ---

constexpr const char* kHandler = "CNewMenuTempHandler"; // a window property

CNewMenuTempHandler::CNewMenuTempHandler(HWND dialog)
{
    SetProp(dialog, kHandler, this);
    HookWindow(dialog);
}

CNewMenuTempHandler::~CNewMenuTempHandler() { RemoveProp(m_hWnd, kHandler); }

LRESULT CNewMenuTempHandler::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    const HWND dialog = m_hWnd;
    const auto pass = [=, this] { return CSubclassWnd::WindowProc(message, wParam, lParam); };
    switch (message) {
    case WM_INITDIALOG: {
        const LRESULT result = pass();
        const HMENU menu = CNewMenuHook::s_dwHookFlags & CNewMenuHook::DrawSystemMenus && IsWindow(dialog)
                               ? ::GetSystemMenu(dialog, FALSE)
                               : nullptr;
        if (menu && !CNewMenu::ObjectOf(menu))
            m_SysMenu.Attach(menu);
        return result;
    }
    case WM_DESTROY: {
        const LRESULT result = pass();
        delete this;
        return result;
    }
    case WM_DRAWITEM: {
        auto* const item = reinterpret_cast<LPDRAWITEMSTRUCT>(lParam);
        const bool isOurs = m_SysMenu.m_hMenu && item->CtlType == ODT_MENU;
        CNewMenu* const menu = isOurs ? CNewMenu::ObjectOf(reinterpret_cast<HMENU>(item->hwndItem)) : nullptr;
        if (!menu)
            return pass();
        menu->DrawItem(item);
        return TRUE;
    }
    case WM_MEASUREITEM: {
        const MSG measure {dialog, message, wParam, lParam, 0, {}};
        return CNewMenu::OnMeasureItem(&measure) ? TRUE : pass();
    }
    case WM_INITMENUPOPUP: {
        const LRESULT result = pass();
        CNewMenu::OnInitMenuPopup(dialog, CMenu::FromHandle(reinterpret_cast<HMENU>(wParam)), LOWORD(lParam),
                                  HIWORD(lParam));
        return result;
    }
    case WM_MENUCHAR:
        if (CNewMenu* const menu = CNewMenu::ObjectOf(reinterpret_cast<HMENU>(lParam)))
            return CNewMenu::FindKeyboardShortcut(LOWORD(wParam), HIWORD(wParam), menu);
        break;
    }
    return pass();
}

// --- other settings for a while ---

CNewMenuHelper::CNewMenuHelper(DWORD flags)
    : m_dwSavedFlags(std::exchange(CNewMenuHook::s_dwHookFlags, flags)), m_nSavedDrawMode(CNewMenu::GetMenuDrawMode())
{
    if (flags & CNewMenuHook::NoBorder)
        CNewMenu::SetMenuDrawMode(m_nSavedDrawMode | 1);
}

CNewMenuHelper::CNewMenuHelper(CNewMenu::EDrawStyle style)
    : m_dwSavedFlags(CNewMenuHook::s_dwHookFlags), m_nSavedDrawMode(CNewMenu::SetMenuDrawMode(style))
{
}

CNewMenuHelper::~CNewMenuHelper()
{
    CNewMenu::SetMenuDrawMode(m_nSavedDrawMode);
    CNewMenuHook::s_dwHookFlags = m_dwSavedFlags;
}
