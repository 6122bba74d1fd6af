// The title of a menu: an item at the top, or a column of its own at the left.
#include "menus/MenuHook.h"

CNewMenuItemDataTitle* CNewMenu::GetMemuItemDataTitle()
{
    if (!::IsMenu(m_hMenu))
        return nullptr;
    if (m_ItemDataList.size() != GetMenuItemCount())
        SynchronizeMenu();
    return m_ItemDataList.empty() ? nullptr : DYNAMIC_DOWNCAST(CNewMenuItemDataTitle, m_ItemDataList[0].get());
}

bool CNewMenu::HasVerticalTitle() const
{
    return !m_ItemDataList.empty() && m_ItemDataList[0]->IsTitle() && m_ItemDataList[0]->m_nTitleFlags & TITLE_VERTICAL;
}

void CNewMenu::KeepTitleApart()
{
    if (HasVerticalTitle())
        BreakBehindTitle(true);
}

// Whether the items stand in a column beside the title, or below it. False: there are none.
BOOL CNewMenu::BreakBehindTitle(bool begin)
{
    MENUITEMINFO item {sizeof item, MIIM_TYPE};
    if (!::GetMenuItemInfo(m_hMenu, 1, TRUE, &item))
        return FALSE;
    const UINT type = begin ? item.fType | MF_MENUBREAK : item.fType & ~MF_MENUBREAK;
    if (type == item.fType)
        return TRUE;
    item.fType = type;
    CString text; // of a plain item, which is told anew too
    if (!(type & MF_BITMAP) && GetMenuString(1, text, MF_BYPOSITION))
        item.dwTypeData = text.GetBuffer(0);
    return ::SetMenuItemInfo(m_hMenu, 1, TRUE, &item);
}

BOOL CNewMenu::SetMenuTitle(LPCSTR title, UINT titleFlags, CNewMenuIcons* icons, int image)
{
    if (!::IsMenu(m_hMenu))
        return FALSE;
    SynchronizeMenu();
    const UINT before = GetMenuItemCount();
    CNewMenuItemDataTitle* record = GetMemuItemDataTitle();
    if (!record) {
        // A separator at the top becomes the title.
        if (before && m_ItemDataList[0]->IsSeparator())
            RemoveMenu(0, MF_BYPOSITION);
        auto made = std::make_unique<CNewMenuItemDataTitle>();
        record = made.get();
        record->m_nFlags = MF_SEPARATOR;
        if (!Insert(0, std::move(made), title))
            return FALSE;
    }
    record->SetIcon(icons, image);
    record->SetString(title);
    record->m_nTitleFlags = titleFlags | 1;
    CNewMenuHook::Repaint(m_hMenu);
    return BreakBehindTitle(titleFlags & TITLE_VERTICAL) && before >= 2;
}

BOOL CNewMenu::SetMenuTitle(LPCSTR title, UINT titleFlags, int number)
{
    int image;
    const CNewMenuIconsRef icons = GetMenuIcon(image, number);
    return SetMenuTitle(title, titleFlags, icons, image);
}

BOOL CNewMenu::SetMenuTitle(LPCSTR title, UINT titleFlags, CBitmap* bitmap)
{
    int image;
    const CNewMenuIconsRef icons = GetMenuIcon(image, bitmap);
    return SetMenuTitle(title, titleFlags, icons, image);
}

BOOL CNewMenu::SetMenuTitle(LPCSTR title, UINT titleFlags, CImageList* images, int number)
{
    int image;
    const CNewMenuIconsRef icons = GetMenuIcon(image, 0, images, number);
    return SetMenuTitle(title, titleFlags, icons, image);
}

BOOL CNewMenu::RemoveMenuTitle()
{
    if (!GetMemuItemDataTitle())
        return FALSE;
    BreakBehindTitle(false);
    RemoveMenu(0, MF_BYPOSITION);
    return TRUE;
}

BOOL CNewMenu::SetMenuTitleColor(COLORREF text, COLORREF second, COLORREF back)
{
    CNewMenuItemDataTitle* const title = GetMemuItemDataTitle();
    if (!title)
        return FALSE;
    title->m_crTitleText = text;
    title->m_crTitleEnd = second;
    title->m_crTitleBack = back;
    CNewMenuHook::Repaint(m_hMenu);
    return TRUE;
}
