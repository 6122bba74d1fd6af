// Items are measured and drawn by the active look; and how large they are in each. The system adds the width of a tick.
#include "menus/NewMenu.h"

#include "menus/MenuDrawing.h"
#include "menus/MenuSystem.h"
#include "menus/MenuTheme.h"

#include "drawing/Selected.h"

namespace {

class MeasuringDC : public CDC
{
public:
    explicit MeasuringDC(const CFont& font) : m_selected((CreateCompatibleDC(nullptr), m_hDC), font.m_hObject) {}

private:
    Selected m_selected;
};

}

// An item of the menu above comes here when its sub-menu was asked.
void CNewMenu::MeasureItem(LPMEASUREITEMSTRUCT item)
{
    if (RecordOf(item->itemData))
        (this->*m_pActMenuDrawing->m_pfnMeasureItem)(item, IsMenuBar());
    else if (CMenu* const parent = CMenu::FromHandlePermanent(m_hParentMenu))
        parent->MeasureItem(item);
}

void CNewMenu::DrawItem(LPDRAWITEMSTRUCT item)
{
    if (IsMenuBar() && m_dwLastActiveItem == item->itemData && !(item->itemState & ODS_HOTLIGHT))
        m_dwLastActiveItem = 0;
    if (RecordOf(item->itemData))
        (this->*m_pActMenuDrawing->m_pfnDrawItem)(item, IsMenuBar());
}

void CNewMenu::DrawTitle(LPDRAWITEMSTRUCT item, BOOL isMenuBar)
{
    (this->*m_pActMenuDrawing->m_pfnDrawTitle)(item, isMenuBar);
}

BOOL CNewMenu::EraseBkgnd(HWND window, HDC dc)
{
    CRect client;
    ::GetClientRect(window, client);
    CDC::FromHandle(dc)->FillSolidRect(client, GetMenuColor());
    return TRUE;
}

// On the screen, as the bar's window has it in its own points.
void CNewMenu::SetLastMenuRect(HDC dc, LPRECT item)
{
    const HWND window = m_hParentMenu || !item ? nullptr : ::WindowFromDC(dc);
    CRect place;
    if (window && ::GetWindowRect(window, place))
        m_rcLastActiveItem = CRect(item) + place.TopLeft();
}

void CNewMenu::MeasureTitle(MEASUREITEMSTRUCT& item, CNewMenuItemData& title) const
{
    LOGFONT look = m_MenuTitleFont;
    look.lfEscapement = look.lfOrientation = 0;
    CFont font;
    font.CreateFontIndirect(&look);
    const CSize text = MeasuringDC(font).GetTextExtent(title.GetString(ShownKeys()));
    CSize icon = title.HasIcon() ? title.m_pIcons->GetIconSize() : CSize(0, 0);
    if (icon != CSize(0, 0))
        icon += CSize(2, 2);
    const UINT flags = title.m_nTitleFlags;
    const int lines = flags & TITLE_LINES ? 8 : 0;
    if (!(flags & TITLE_VERTICAL)) {
        item.itemWidth = text.cx + icon.cx;
        item.itemHeight = std::max(text.cy, icon.cy) + lines;
        return;
    }
    const int tick = TheMenuSystem().isWine ? 0 : GetSystemMetrics(SM_CXMENUCHECK); // the system will add it
    const int border = lines ? lines : flags & TITLE_ROUNDED ? 4 : 0;
    item.itemWidth = std::max<int>(std::max(text.cy, icon.cx) - tick + border, 0);
    item.itemHeight = 0; // it takes the menu's
}

// Asked anew, as the record may be older. The item mostly stands where its record does.
bool CNewMenu::IsDefault(const MEASUREITEMSTRUCT& item) const
{
    MENUITEMINFO info {sizeof info, MIIM_STATE | MIIM_DATA};
    if (::GetMenuItemInfo(m_hMenu, static_cast<UINT>(m_lastRecord), TRUE, &info) && info.dwItemData == item.itemData)
        return info.fState & MF_DEFAULT;
    return item.itemID == ::GetMenuDefaultItem(m_hMenu, FALSE, 0);
}

void CNewMenu::MeasureWith(const Room& room, LPMEASUREITEMSTRUCT item, BOOL isMenuBar, Measure itself)
{
    CNewMenuItemData& record = *RecordOf(item->itemData);
    if (record.IsTitle()) {
        MeasureTitle(*item, record);
        return;
    }
    if (record.IsSeparator()) {
        item->itemWidth = item->itemHeight = 3;
        return;
    }
    CString text = record.GetString(ShownKeys());
    if (room.gapForTab)
        text.Replace("\t", "nnn");
    CFont font;
    MakeMenuFont(font, IsDefault(*item));
    const CSize size = MeasuringDC(font).GetTextExtent(text);
    const int mnemonic = text.Find('&') >= 0 ? room.forMnemonic : 0;
    item->itemWidth = size.cx + (isMenuBar ? -mnemonic : room.beside);
    item->itemHeight = std::max<int>(room.height, size.cy);

    // A system command is as high as the system has it, and at least as wide as the next one.
    if (const UINT command = record.m_nID & 0xFFF0; command < 0xF000 || command > 0xF150 || record.m_nFlags & MF_POPUP)
        return;
    item->itemHeight = GetSystemMetrics(SM_CYMENU);
    for (size_t next = m_lastRecord + 1; next < m_ItemDataList.size(); ++next)
        if (const UINT id = m_ItemDataList[next]->m_nID) {
            MEASUREITEMSTRUCT other {ODT_MENU, 0, id, 0, 0, reinterpret_cast<ULONG_PTR>(m_ItemDataList[next].get())};
            (this->*itself)(&other, isMenuBar);
            item->itemWidth = std::max(item->itemWidth, other.itemWidth);
            break;
        }
}

void CNewMenu::MeasureItem_OldStyle(LPMEASUREITEMSTRUCT item, BOOL isMenuBar)
{
    MeasureWith({false, GetSystemMetrics(SM_CXMENUCHECK) / 2, 2 * m_nIconWidth + 2,
                 std::max(GetSystemMetrics(SM_CYMENU), m_nIconHeight + 4)},
                item, isMenuBar, &CNewMenu::MeasureItem_OldStyle);
}

void CNewMenu::MeasureItem_Icy(LPMEASUREITEMSTRUCT item, BOOL isMenuBar)
{
    MeasureWith({true, GetSystemMetrics(SM_CXMENUCHECK) / 2, 2 * m_nIconWidth + 2,
                 std::max(GetSystemMetrics(SM_CYMENU), m_nIconHeight + 6)},
                item, isMenuBar, &CNewMenu::MeasureItem_Icy);
}

void CNewMenu::MeasureItem_WinXP(LPMEASUREITEMSTRUCT item, BOOL isMenuBar)
{
    const int row = GetSystemMetrics(SM_CYMENU);
    const bool hasSub = RecordOf(item->itemData)->m_nFlags & MF_POPUP;
    const int height = isMenuBar ? std::max(row, m_nIconHeight + 2) : row > m_nIconHeight + 8 ? row : m_nIconHeight + 7;
    MeasureWith({true, 6, m_nIconWidth + 6 + (hasSub ? row : row / 2), height}, item, isMenuBar,
                &CNewMenu::MeasureItem_WinXP);
}
