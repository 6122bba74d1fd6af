#include "menus/MenuItemPainter.h"

#include "menus/MenuHook.h"

#include "drawing/Selected.h"

MenuItemPainter::MenuItemPainter(CNewMenu& menu, LPDRAWITEMSTRUCT item, CNewMenuItemData& record, BOOL isMenuBar)
    : m_menu(menu), m_record(record), m_item(*item), m_isBar(isMenuBar), m_rect(item->rcItem), m_state(item->itemState),
      m_offScreen(isMenuBar || record.IsSeparator() ? nullptr : std::make_unique<CNewMemDC>(&item->rcItem, item->hDC)),
      m_dc(m_offScreen ? *m_offScreen : *CDC::FromHandle(item->hDC)), m_cell(menu.GetIconSize())
{
}

bool MenuItemPainter::IsSystemCommand() const
{
    const WORD id = LOWORD(m_record.m_nID);
    return id >= 0xF000 && id <= 0xF150 && !(m_record.m_nFlags & MF_POPUP);
}

CRect MenuItemPainter::IconColumn() const
{
    CRect column = m_rect;
    column.left += m_indent;
    if (IsRightToLeft())
        column.left = column.right - m_cell.cx - 8;
    else
        column.right = column.left + m_cell.cx + 8;
    return column;
}

CRect MenuItemPainter::TextArea() const
{
    CRect text = m_rect;
    text.left += m_indent;
    if (m_isBar)
        return text;
    if (IsRightToLeft())
        text.right = IconColumn().left;
    else
        text.left = IconColumn().right;
    return text;
}

CRect MenuItemPainter::WithoutMargins(CRect text) const
{
    constexpr int kNear = 4, kFar = 15; // the far one has room for a sub-menu's arrow
    text.left += IsRightToLeft() ? kFar : kNear;
    text.right -= IsRightToLeft() ? kNear : kFar;
    return text;
}

// --- rules ---

void MenuItemPainter::LightBarItem()
{
    if (!m_isBar)
        return;
    const bool opens = ::IsMenu(reinterpret_cast<HMENU>(static_cast<UINT_PTR>(m_item.itemID)));
    if (!opens && Is(ODS_PRESSED_BAR))
        m_state = (m_state & ~(ODS_SELECTED | ODS_PRESSED_BAR)) | ODS_HOTLIGHT;
    else if (!Is(ODS_PRESSED_BAR) && !m_menu.m_nOpenPopupCount && Is(ODS_SELECTED))
        m_state = (m_state & ~ODS_SELECTED) | ODS_HOTLIGHT;
}

// The pointer has not moved since a key was pressed: so a key has selected the item.
void MenuItemPainter::TakeDisabledLight()
{
    if (!Is(ODS_GRAYED) || !Is(ODS_SELECTED) || CNewMenu::GetSelectDisableMode())
        return;
    m_state &= ~ODS_SELECTED;
    m_keyFrame = GetMessagePos() == CNewMenuHook::s_dwKeyDownMsgPos;
}

// --- texts ---

UINT MenuItemPainter::HidingFormat() const
{
    BOOL always = FALSE;
    if (WindowsVersionClass() >= WINDOWS_2000)
        SystemParametersInfo(SPI_GETKEYBOARDCUES, 0, &always, 0);
    return Is(ODS_NOACCEL) && !always ? DT_HIDEPREFIX : 0;
}

void MenuItemPainter::WriteText(const CRect& area, COLORREF colour, UINT format)
{
    const CString text = m_record.GetString(m_menu.ShownKeys());
    if (text.IsEmpty())
        return;
    CFont font;
    MakeMenuFont(font, Is(ODS_DEFAULT));
    const Selected selected(&m_dc, &font);
    m_dc.SetBkMode(TRANSPARENT);
    m_dc.SetTextColor(colour);
    format |= DT_VCENTER | DT_SINGLELINE | (IsRightToLeft() ? DT_RTLREADING : 0);
    const UINT near = IsRightToLeft() ? DT_RIGHT : DT_LEFT, far = IsRightToLeft() ? DT_LEFT : DT_RIGHT;
    CRect place = area;
    const int tab = text.Find('\t');
    m_dc.DrawText(tab < 0 ? text : text.Left(tab), place, format | near);
    if (tab >= 0)
        m_dc.DrawText(text.Mid(text.ReverseFind('\t') + 1), place, format | far);
}

void MenuItemPainter::WriteBarText(const CRect& area, COLORREF colour, UINT format)
{
    const CString text = m_record.GetString(m_menu.ShownKeys());
    CFont font;
    MakeMenuFont(font, Is(ODS_DEFAULT), Is(ODS_VERTICAL_BAR) ? -900 : 0);
    const Selected selected(&m_dc, &font);
    m_dc.SetBkMode(TRANSPARENT);
    m_dc.SetTextColor(colour);
    CRect place = area;
    TextOutWithPrefix(m_dc, text, -1, place, format | DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}

// --- icons and ticks ---

bool MenuItemPainter::HasCheckImage() const
{
    if (HasIcon() || !Is(ODS_CHECKED) || !m_menu.m_pCheckmarkImages)
        return false;
    return Is(ODS_SELECTED) ? m_menu.m_nSelectedCheckBitmapId > 0 : m_menu.m_nNormalCheckBitmapId > 0;
}

void MenuItemPainter::DrawCheckImage(CPoint at)
{
    m_menu.m_pCheckmarkImages->Draw(&m_dc, Is(ODS_SELECTED) ? 1 : 0, at, ILD_TRANSPARENT);
}

void MenuItemPainter::DrawIcon(CPoint at, CNewMenuIcons::Copy copy)
{
    CNewMenuIcons& icons = *m_record.m_pIcons;
    icons.m_IconsList.Draw(&m_dc, icons.GetImage(m_record.m_nIconIndex, copy), at, ILD_TRANSPARENT);
}

void MenuItemPainter::DrawSilhouette(CPoint at, COLORREF colour)
{
    const HICON icon = m_record.m_pIcons->m_IconsList.ExtractIcon(m_record.m_nIconIndex);
    const CBrush brush(colour);
    m_dc.DrawState(at, m_record.m_pIcons->GetIconSize(), icon, DSS_MONO, HBRUSH(brush));
    DestroyIcon(icon);
}

// SetRadio gives a picture for the ticked state alone, CheckMenuRadioItem none at all.
MenuItemPainter::Marks MenuItemPainter::ReadMarks() const
{
    MENUITEMINFO item {sizeof item, MIIM_CHECKMARKS | MIIM_TYPE};
    ::GetMenuItemInfo(reinterpret_cast<HMENU>(m_item.hwndItem), m_item.itemID, FALSE, &item);
    const bool isDot = item.hbmpChecked ? !item.hbmpUnchecked : (item.fType & MFT_RADIOCHECK) != 0;
    return {item.hbmpChecked, item.hbmpUnchecked, isDot};
}
