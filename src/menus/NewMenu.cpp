// The menu object: its life, its records, and how it opens and closes.
#include "menus/NewMenu.h"

#include "menus/MenuHook.h"
#include "menus/MenuSystem.h"
#include "menus/MenuTheme.h"

IMPLEMENT_DYNAMIC(CNewMenu, CMenu)

CNewMenu::IconsList* CNewMenu::m_pSharedMenuIcons;
CMenuTheme* CNewMenu::m_pActMenuDrawing;
ULONG_PTR CNewMenu::m_dwLastActiveItem;
LOGFONT CNewMenu::m_MenuTitleFont {16, 0, 0, 0, FW_BOLD, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "Arial"};
BOOL CNewMenu::m_bEnableXpBlending = TRUE, CNewMenu::m_bNewMenuBorderAllMenu = TRUE, CNewMenu::m_bSelectDisable = TRUE,
     CNewMenu::m_bDrawAccelerators = TRUE;
int CNewMenu::m_nGloomFactor = 50;
BYTE CNewMenu::m_bAlpha = 255;

CNewMenu::CNewMenu(HMENU parent) : m_hParentMenu(parent) { LoadDotRadioBitmap(); }

CNewMenu::~CNewMenu() { CNewMenu::DestroyMenu(); }

BOOL CNewMenu::DestroyMenu()
{
    while (!m_SubMenuList.empty()) {
        const HMENU last = m_SubMenuList.back();
        m_SubMenuList.pop_back();
        delete ObjectOf(last);
    }
    while (!m_ItemDataList.empty())
        m_ItemDataList.pop_back();
    m_pCheckmarkImages.reset();
    return CMenu::DestroyMenu();
}

// --- loading ---

BOOL CNewMenu::LoadMenuA(int id) { return LoadMenuA(MAKEINTRESOURCE(id)); }

BOOL CNewMenu::LoadMenuA(LPCSTR name) { return LoadMenuA(::LoadMenu(AfxFindResourceHandle(name, RT_MENU), name)); }

BOOL CNewMenu::LoadMenuA(HMENU menu)
{
    if (!::IsMenu(menu))
        return FALSE;
    if (m_hMenu && m_hMenu != menu)
        DestroyMenu(); // the one before
    Attach(menu);
    m_bIsPopup = FALSE;
    for (int i = 0; i < static_cast<int>(GetMenuItemCount()); ++i)
        if (const HMENU inner = ::GetSubMenu(menu, i); inner && !ObjectOf(inner)) {
            auto* sub = new CNewMenu(menu);
            m_SubMenuList.push_back(inner);
            sub->LoadMenuA(inner);
            sub->m_bIsPopup = TRUE;
        }
    SynchronizeMenu();
    return TRUE;
}

// --- the looks ---

UINT CNewMenu::SetMenuDrawMode(UINT mode)
{
    constexpr UINT kNone = UINT_MAX;
    if (TheMenuSystem().isWine && mode <= STYLE_XP_2003)
        mode |= 1; // there a menu's window keeps its border
    CMenuTheme* const theme = CNewMenuHook::FindTheme(mode);
    if (!theme)
        return kNone;
    const CMenuTheme* const before = std::exchange(m_pActMenuDrawing, theme);
    return before ? before->m_dwDrawMode : kNone;
}

UINT CNewMenu::GetMenuDrawMode() { return m_pActMenuDrawing->m_dwDrawMode; }

LOGFONT CNewMenu::SetMenuTitleFont(CFont* font)
{
    LOGFONT look {};
    return font && font->GetLogFont(&look) ? SetMenuTitleFont(&look) : m_MenuTitleFont;
}

LOGFONT CNewMenu::SetMenuTitleFont(LOGFONT* font) { return std::exchange(m_MenuTitleFont, *font); }

// Hosts pass on what each of their windows hears.
void CNewMenu::OnSysColorChange()
{
    static DWORD last;
    const DWORD now = GetTickCount();
    if (now - last <= 2000)
        return;
    last = now;
    if (m_pSharedMenuIcons)
        for (POSITION at = m_pSharedMenuIcons->GetHeadPosition(); at;)
            m_pSharedMenuIcons->GetNext(at)->OnSysColorChange();
}

// --- opening and closing ---

// The item of a menu bar whose pop-up opened or closed; its shadow lies beside it.
static void RedrawBarItem(HWND owner, CRect item)
{
    if (item.IsRectEmpty())
        return;
    item.right += 10;
    item.bottom += 10;
    ::MapWindowPoints(nullptr, owner, reinterpret_cast<POINT*>(&item), 2);
    ::RedrawWindow(owner, item, nullptr, RDW_INVALIDATE | RDW_FRAME);
}

// The shade is drawn over what the screen shows now: a row that was selected just before must have its light.
static void PaintWhatChanged(HWND owner)
{
    ::RedrawWindow(::GetAncestor(owner, GA_ROOT), nullptr, nullptr, RDW_UPDATENOW | RDW_ALLCHILDREN);
}

void CNewMenu::OnInitMenuPopup(HWND owner, CMenu* popup, UINT, BOOL)
{
    const HMENU handle = popup->GetSafeHmenu();
    PaintWhatChanged(owner);
    CNewMenuHook::s_hLastPopupMenu = handle;
    CNewMenu* const menu = ObjectOf(handle);
    if (!menu || !::IsMenu(menu->m_hMenu))
        return;
    menu->m_hOwnerWnd = owner;
    menu->OnInitMenuPopup();
    CNewMenu* const parent = ObjectOf(menu->m_hParentMenu);
    if (parent && ++parent->m_nOpenPopupCount == 1 && !parent->m_bIsPopup)
        RedrawBarItem(owner, parent->m_rcLastActiveItem);
}

// The system would draw signs of its own for these commands.
constexpr UINT kSigned[] = {SC_RESTORE, SC_CLOSE, SC_MINIMIZE};

void CNewMenu::OnInitMenuPopup()
{
    m_bIsPopup = TRUE;
    SynchronizeMenu();
    KeepTitleApart();
    if (WindowsVersionClass() == WINDOWS_XP)
        for (const UINT command : kSigned)
            Replace(command, command + 1);
}

BOOL CNewMenu::OnUnInitPopupMenu()
{
    if (WindowsVersionClass() == WINDOWS_XP) {
        Replace(SC_MINIMIZE + 1, SC_MINIMIZE);
        Replace(SC_RESTORE + 1, SC_RESTORE);
        if (Replace(SC_CLOSE + 1, SC_CLOSE))
            ::SetWindowPos(m_hOwnerWnd, nullptr, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE | SWP_NOZORDER | SWP_FRAMECHANGED);
    }
    CNewMenu* const parent = ObjectOf(m_hParentMenu);
    if (!parent)
        return FALSE;
    --parent->m_nOpenPopupCount;
    if (parent->m_bIsPopup)
        return FALSE;
    parent->m_nOpenPopupCount = 0;
    RedrawBarItem(m_hOwnerWnd, parent->m_rcLastActiveItem);
    return TRUE;
}
