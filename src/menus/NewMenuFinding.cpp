// Finding items in a menu and its sub-menus, and what the owner's messages ask about them.
#include "menus/NewMenu.h"

CNewMenu* CNewMenu::ObjectOf(HMENU menu) { return DYNAMIC_DOWNCAST(CNewMenu, FromHandlePermanent(menu)); }

static HMENU HandleOf(UINT id) { return reinterpret_cast<HMENU>(static_cast<UINT_PTR>(id)); }

static bool ReadData(HMENU menu, int position, ULONG_PTR& data)
{
    MENUITEMINFO item {sizeof item, MIIM_DATA};
    if (!::GetMenuItemInfo(menu, position, TRUE, &item))
        return false;
    data = item.dwItemData;
    return true;
}

// The first item for which `fits` holds, depth first, and the menu that has it.
template <class Fits> static CNewMenu* FindFirst(CNewMenu* menu, int& position, Fits fits)
{
    for (int i = 0; i < static_cast<int>(menu->GetMenuItemCount()); ++i) {
        if (CNewMenu* const sub = CNewMenu::ObjectOf(::GetSubMenu(menu->m_hMenu, i))) {
            if (CNewMenu* const found = FindFirst(sub, position, fits))
                return found;
        } else if (fits(*menu, i)) {
            position = i;
            return menu;
        }
    }
    position = -1;
    return nullptr;
}

CNewMenu* CNewMenu::FindMenuOption(int id, int& position)
{
    return FindFirst(this, position,
                     [=](const CNewMenu& menu, int at) { return menu.GetMenuItemID(at) == static_cast<UINT>(id); });
}

CNewMenu* CNewMenu::FindMenuOption(LPCSTR text, int& position)
{
    position = PositionOf(text);
    if (position >= 0)
        return this;
    for (int i = 0; i < static_cast<int>(GetMenuItemCount()); ++i)
        if (CNewMenu* const sub = ObjectOf(::GetSubMenu(m_hMenu, i)))
            if (CNewMenu* const found = sub->FindMenuOption(text, position))
                return found;
    return nullptr;
}

CNewMenu* CNewMenu::FindAnotherMenuOption(int id, int& position, CArray<CNewMenu*>& menus, CArray<int>& positions)
{
    return FindFirst(this, position, [&](CNewMenu& menu, int at) {
        for (int i = 0; i < menus.GetSize(); ++i)
            if (menus[i] == &menu && positions[i] == at)
                return false;
        return menu.GetMenuItemID(at) == static_cast<UINT>(id);
    });
}

CNewMenuItemData* CNewMenu::FindMenuItem(UINT id)
{
    for (const Record& each : m_ItemDataList)
        if (each->m_nID == id)
            return each.get();
    int at;
    CNewMenu* const menu = FindMenuOption(static_cast<int>(id), at);
    return menu ? menu->RecordAt(at) : nullptr;
}

int CNewMenu::GetMenuPosition(LPCSTR text) const
{
    for (int i = 0; i < static_cast<int>(GetMenuItemCount()); ++i)
        if (!::GetSubMenu(m_hMenu, i))
            return PositionOf(text);
    return -1;
}

int CNewMenu::PositionOf(LPCSTR text) const
{
    for (int i = 0; i < static_cast<int>(GetMenuItemCount()); ++i)
        if (const CNewMenuItemData* const record = RecordAt(i); record && record->m_strText == text)
            return i;
    return -1;
}

CMenu* CNewMenu::GetSubMenu(LPCSTR name) const
{
    for (int i = 0; i < static_cast<int>(GetMenuItemCount()); ++i) {
        CString text;
        GetMenuString(i, text, MF_BYPOSITION);
        if (CNewMenuItemData* const record = text.IsEmpty() ? RecordAt(i) : nullptr)
            text = record->GetString(ShownKeys());
        if (text == name)
            return GetSubMenu(i);
    }
    return nullptr;
}

BOOL CNewMenu::GetMenuText(UINT id, CString& text, UINT flags)
{
    if (!(flags & MF_BYPOSITION)) {
        int at;
        CNewMenu* const menu = FindMenuOption(static_cast<int>(id), at);
        return menu && menu->GetMenuText(at, text, MF_BYPOSITION);
    }
    CNewMenuItemData* const record = RecordAt(static_cast<int>(id));
    if (!record)
        return FALSE;
    text = record->GetString(ShownKeys());
    return TRUE;
}

CNewMenu* CNewMenu::FindPopupMenuFromID(HMENU menu, UINT id)
{
    int at;
    CNewMenu* const object = ::IsMenu(menu) ? ObjectOf(menu) : nullptr;
    return object ? object->FindMenuOption(static_cast<int>(id), at) : nullptr;
}

CNewMenu* CNewMenu::FindPopupMenuFromID(CMenu* menu, UINT id) { return FindPopupMenuFromID(menu->GetSafeHmenu(), id); }

CNewMenu* CNewMenu::FindPopupMenuFromIDData(HMENU menu, UINT id, ULONG_PTR data)
{
    int at;
    CNewMenu* const object = ::IsMenu(menu) ? ObjectOf(menu) : nullptr;
    if (!object)
        return nullptr;
    return FindFirst(object, at, [=](const CNewMenu& each, int position) {
        ULONG_PTR found;
        return each.GetMenuItemID(position) == id && ReadData(each.m_hMenu, position, found) && found == data;
    });
}

CNewMenu* CNewMenu::FindPopupMenuFromIDData(CMenu* menu, UINT id, ULONG_PTR data)
{
    return FindPopupMenuFromIDData(menu->GetSafeHmenu(), id, data);
}

// --- the caller's own data of an item ---

CNewMenuItemData* CNewMenu::RecordOfItem(UINT item, BOOL byPosition) const
{
    MENUITEMINFO info {sizeof info, MIIM_DATA};
    return ::GetMenuItemInfo(m_hMenu, item, byPosition, &info) ? RecordOf(info.dwItemData) : nullptr;
}

BOOL CNewMenu::SetItemData(UINT item, DWORD_PTR data, BOOL byPosition)
{
    CNewMenuItemData* const record = RecordOfItem(item, byPosition);
    if (record)
        record->m_dwUserData = data;
    return record != nullptr;
}

BOOL CNewMenu::SetItemDataPtr(UINT item, void* data, BOOL byPosition)
{
    return SetItemData(item, reinterpret_cast<DWORD_PTR>(data), byPosition);
}

DWORD_PTR CNewMenu::GetItemData(UINT item, BOOL byPosition) const
{
    const CNewMenuItemData* const record = RecordOfItem(item, byPosition);
    return record ? record->m_dwUserData : static_cast<DWORD_PTR>(-1);
}

void* CNewMenu::GetItemDataPtr(UINT item, BOOL byPosition) const
{
    return reinterpret_cast<void*>(GetItemData(item, byPosition));
}

// --- what the owner's messages ask ---

// "&x" in a text of small letters, while "&&" is an ampersand.
static bool HasMnemonic(const CString& text, char letter)
{
    for (int i = text.Find('&'); i >= 0; i = text.Find('&', i + 2))
        if (text.GetLength() > i + 1 && text[i + 1] == letter && letter != '&')
            return true;
    return false;
}

LRESULT CNewMenu::FindKeyboardShortcut(UINT letter, UINT, CMenu* menu)
{
    constexpr int kExecute = 2;
    CNewMenu* const object = DYNAMIC_DOWNCAST(CNewMenu, menu);
    if (!object)
        return 0;
    if (object->m_ItemDataList.size() != object->GetMenuItemCount())
        object->SynchronizeMenu();
    const CString wanted = [&] {
        CString text(static_cast<char>(letter));
        text.MakeLower();
        return text;
    }();
    for (int i = 0; i < static_cast<int>(object->GetMenuItemCount()); ++i) {
        CNewMenuItemData* const record = object->RecordAt(i);
        if (!record || record->IsSeparator()) // a title may be called "AT&T"
            continue;
        CString text = record->GetString(object->ShownKeys());
        text.MakeLower();
        if (HasMnemonic(text, wanted[0]))
            return MAKELONG(i, kExecute);
    }
    return 0;
}

// A menu's items are measured one after the other, so the next one is mostly the one behind the last.
static CNewMenu* FindMeasured(HWND owner, const MEASUREITEMSTRUCT& item)
{
    static HMENU menu;
    static int position;
    const auto fits = [&](HMENU in, int at) {
        ULONG_PTR data;
        return ReadData(in, at, data) && data == item.itemData && GetMenuItemID(in, at) == item.itemID;
    };
    if (fits(menu, ++position))
        return CNewMenu::ObjectOf(menu);
    const _AFX_THREAD_STATE& tracked = *AfxGetThreadState();
    for (const HMENU root : {tracked.m_hTrackingWindow == owner ? tracked.m_hTrackingMenu : nullptr, ::GetMenu(owner),
                             ::GetSystemMenu(owner, FALSE)})
        if (CNewMenu* const object = CNewMenu::ObjectOf(root))
            if (CNewMenu* const found =
                    FindFirst(object, position, [&](const CNewMenu& each, int at) { return fits(each.m_hMenu, at); })) {
                menu = found->m_hMenu;
                return found;
            }
    return nullptr;
}

BOOL CNewMenu::OnMeasureItem(const MSG* message)
{
    const auto item = reinterpret_cast<LPMEASUREITEMSTRUCT>(message->lParam);
    if (message->message != WM_MEASUREITEM || item->CtlType != ODT_MENU)
        return FALSE;
    const HMENU sub = HandleOf(item->itemID);
    CNewMenu* const menu = ::IsMenu(sub) ? ObjectOf(sub) : FindMeasured(message->hwnd, *item);
    if (menu)
        menu->MeasureItem(item);
    return menu != nullptr;
}
