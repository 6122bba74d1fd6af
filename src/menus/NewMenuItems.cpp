// The items of a menu and the records that they are drawn from.
#include "menus/NewMenu.h"

#include "menus/MenuHook.h"

#include <unordered_map>

namespace {

// An item as the system's menu has it.
struct SystemItem : MENUITEMINFO
{
    SystemItem(HMENU menu, int position) : MENUITEMINFO {sizeof(MENUITEMINFO)}
    {
        fMask = MIIM_STATE | MIIM_ID | MIIM_TYPE | MIIM_SUBMENU | MIIM_DATA;
        exists = ::GetMenuItemInfo(menu, static_cast<UINT>(position), TRUE, this);
    }
    UINT Id() const { return fType & MF_SEPARATOR ? 0 : hSubMenu ? UINT(UINT_PTR(hSubMenu)) : wID; }
    UINT Flags() const { return fState | (fType & ~MF_OWNERDRAW & ~MF_USECHECKBITMAPS) | (hSubMenu ? MF_POPUP : 0); }
    bool exists;
};

CString TextAt(HMENU menu, int position)
{
    CString text;
    const int length = ::GetMenuString(menu, position, nullptr, 0, MF_BYPOSITION);
    if (length > 0) {
        ::GetMenuString(menu, position, text.GetBuffer(length), length + 1, MF_BYPOSITION);
        text.ReleaseBuffer();
    }
    return text;
}

// Has the item drawn from the record. Its state stays; so does its text unless there is another one. A bitmap stays one
// until it gets a text.
BOOL Show(HMENU menu, int position, CNewMenuItemData& record, LPCSTR text = nullptr)
{
    MENUITEMINFO item {sizeof item, MIIM_TYPE};
    if (!::GetMenuItemInfo(menu, position, TRUE, &item))
        return FALSE;
    CNewMenuHook::Repaint(menu);
    if (!text && item.fType & MF_BITMAP)
        return TRUE;
    if (text) {
        item.fType &= ~(MF_OWNERDRAW | MF_BITMAP);
        record.m_nFlags &= ~MF_BITMAP;
        item.dwTypeData = const_cast<LPSTR>(text);
        if (!::SetMenuItemInfo(menu, position, TRUE, &item))
            return FALSE;
    }
    item.fMask = MIIM_TYPE | MIIM_DATA;
    item.fType |= MF_OWNERDRAW;
    item.dwItemData = reinterpret_cast<ULONG_PTR>(&record);
    return ::SetMenuItemInfo(menu, position, TRUE, &item);
}

// The records of a menu whose items are gone through anew.
class SpareRecords
{
public:
    using Record = std::unique_ptr<CNewMenuItemData>;
    explicit SpareRecords(std::vector<Record> records) : m_records(std::move(records))
    {
        for (size_t i = m_records.size(); i--;) {
            m_byAddress[reinterpret_cast<ULONG_PTR>(m_records[i].get())] = i;
            m_byId[m_records[i]->m_nID].push_back(i);
        }
    }
    Record TakeAt(ULONG_PTR address)
    {
        const auto found = m_byAddress.find(address);
        return found == m_byAddress.end() ? nullptr : std::move(m_records[found->second]);
    }
    Record TakeFirst(UINT id)
    {
        for (auto& left = m_byId[id]; !left.empty();) {
            const size_t first = left.back();
            left.pop_back();
            if (m_records[first])
                return std::move(m_records[first]);
        }
        return nullptr;
    }

private:
    std::vector<Record> m_records;
    std::unordered_map<ULONG_PTR, size_t> m_byAddress;
    std::unordered_map<UINT, std::vector<size_t>> m_byId; // the first one last
};

}

// Each item keeps its own record. One that was changed by a plain call has lost it, and takes the first left with its
// id.
void CNewMenu::SynchronizeMenu()
{
    SpareRecords spare(std::exchange(m_ItemDataList, {}));
    std::vector<SystemItem> items;
    std::vector<Record> records;
    for (int position = 0; position < ::GetMenuItemCount(m_hMenu); ++position) {
        items.emplace_back(m_hMenu, position);
        records.push_back(spare.TakeAt(items.back().dwItemData));
    }
    for (size_t i = 0; i < items.size(); ++i) {
        if (!records[i])
            records[i] = spare.TakeFirst(items[i].Id());
        if (!records[i])
            records[i] = std::make_unique<CNewMenuItemData>();
    }
    m_ItemDataList = std::move(records); // when there was no memory for one, the next call begins anew
    for (int position = 0; position < static_cast<int>(items.size()); ++position) {
        const SystemItem& item = items[static_cast<size_t>(position)];
        const Record& record = m_ItemDataList[static_cast<size_t>(position)];
        record->m_nID = item.Id();
        record->m_nFlags = item.Flags();
        BecomeParentOf(item.hSubMenu);
        if (item.fType & MF_BITMAP)
            continue;
        if (const CString text = TextAt(m_hMenu, position); !text.IsEmpty() && !record->IsSeparator())
            record->SetString(text);
        Show(m_hMenu, position, *record);
    }
}

void CNewMenu::BecomeParentOf(HMENU menu)
{
    if (CNewMenu* sub = ObjectOf(menu))
        sub->m_hParentMenu = m_hMenu;
}

CNewMenuItemData* CNewMenu::RecordOf(ULONG_PTR itemData) const
{
    const auto fits = [=](const Record& each) { return reinterpret_cast<ULONG_PTR>(each.get()) == itemData; };
    const auto begin = m_ItemDataList.begin(), end = m_ItemDataList.end();
    const auto last = begin + static_cast<ptrdiff_t>(std::min(m_lastRecord, m_ItemDataList.size()));
    auto found = std::find_if(last, end, fits);
    if (found == end)
        found = std::find_if(begin, last, fits);
    if (found == end || !itemData || !fits(*found))
        return nullptr;
    m_lastRecord = static_cast<size_t>(found - begin);
    return found->get();
}

CNewMenuItemData* CNewMenu::RecordAt(int position) const
{
    const SystemItem item(m_hMenu, position);
    if (!item.exists || !(item.fType & MF_BITMAP))
        return item.exists ? RecordOf(item.dwItemData) : nullptr;
    // A bitmap, which the system draws, does not carry its record.
    const auto place = static_cast<size_t>(position);
    CNewMenuItemData* const record = place < m_ItemDataList.size() ? m_ItemDataList[place].get() : nullptr;
    return record && record->m_nID == item.Id() ? record : nullptr;
}

void CNewMenu::GiveIcon(CNewMenuItemData& record, CNewMenuIcons* icons, int image)
{
    record.SetIcon(icons, image);
    const CSize size = icons ? icons->GetIconSize() : CSize(0, 0);
    m_nIconWidth = std::max<int>(m_nIconWidth, size.cx);
    m_nIconHeight = std::max<int>(m_nIconHeight, size.cy);
}

// --- adding ---

BOOL CNewMenu::Insert(int position, Record record, LPCSTR text)
{
    const int end = static_cast<int>(GetMenuItemCount());
    if (position < 0 || position > end)
        position = end;
    if (position == 1 && HasVerticalTitle())
        BreakBehindTitle(false); // the new item begins the column
    const UINT id = record->m_nID, flags = record->m_nFlags;
    if (!CMenu::InsertMenu(position, flags | MF_BYPOSITION, id, text || flags & MF_SEPARATOR ? text : ""))
        return FALSE;
    if (flags & MF_POPUP)
        BecomeParentOf(reinterpret_cast<HMENU>(static_cast<UINT_PTR>(id)));
    CNewMenuItemData& shown = *record;
    const size_t place = std::min(static_cast<size_t>(position), m_ItemDataList.size());
    m_ItemDataList.insert(m_ItemDataList.begin() + static_cast<ptrdiff_t>(place), std::move(record));
    KeepTitleApart();
    return Show(m_hMenu, position, shown);
}

BOOL CNewMenu::InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, CNewMenuIcons* icons, int image)
{
    if (!(flags & MF_BYPOSITION)) {
        int at;
        CNewMenu* const menu = FindMenuOption(static_cast<int>(position), at);
        return menu && menu->InsertODMenu(at, text, flags | MF_BYPOSITION, id, icons, image);
    }
    auto record = std::make_unique<CNewMenuItemData>();
    record->m_nFlags = (flags & ~(MF_OWNERDRAW | MF_BYPOSITION)) | (id ? 0 : MF_SEPARATOR);
    record->m_nID = id;
    if (!(flags & MF_BITMAP)) // else the text is a bitmap
        record->SetString(text);
    GiveIcon(*record, icons, image);
    return Insert(static_cast<int>(position), std::move(record), text);
}

BOOL CNewMenu::InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, int number)
{
    int image;
    const CNewMenuIconsRef icons = FindIcon(image, id, number);
    return InsertODMenu(position, text, flags, id, icons, image);
}

BOOL CNewMenu::InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, CImageList* images, int number)
{
    int image;
    const CNewMenuIconsRef icons = GetMenuIcon(image, id, images, number);
    return InsertODMenu(position, text, flags, id, icons, image);
}

BOOL CNewMenu::InsertODMenu(UINT position, LPCSTR text, UINT flags, UINT id, CBitmap* bitmap)
{
    int image;
    const CNewMenuIconsRef icons = GetMenuIcon(image, bitmap);
    return InsertODMenu(position, text, flags, id, icons, image);
}

// The same at the end, and with the arguments in the framework's order.
constexpr UINT kEnd = UINT_MAX;

BOOL CNewMenu::AppendODMenu(LPCSTR text, UINT flags, UINT id, int)
{
    return AppendODMenu(text, flags, id, static_cast<CNewMenuIcons*>(nullptr), -1);
}
BOOL CNewMenu::AppendODMenu(LPCSTR text, UINT flags, UINT id, CNewMenuIcons* icons, int image)
{
    return InsertODMenu(kEnd, text, flags | MF_BYPOSITION, id, icons, image);
}
BOOL CNewMenu::AppendODMenu(LPCSTR text, UINT flags, UINT id, CImageList* images, int image)
{
    return InsertODMenu(kEnd, text, flags | MF_BYPOSITION, id, images, image);
}
BOOL CNewMenu::AppendODMenu(LPCSTR text, UINT flags, UINT id, CBitmap* bitmap)
{
    return InsertODMenu(kEnd, text, flags | MF_BYPOSITION, id, bitmap);
}
BOOL CNewMenu::AppendMenuA(UINT flags, UINT id, LPCSTR text, int icon) { return AppendODMenu(text, flags, id, icon); }
BOOL CNewMenu::AppendMenuA(UINT flags, UINT id, LPCSTR text, CImageList* images, int image)
{
    return AppendODMenu(text, flags, id, images, image);
}
BOOL CNewMenu::AppendMenuA(UINT flags, UINT id, LPCSTR text, CBitmap* bitmap)
{
    return AppendODMenu(text, flags, id, bitmap);
}
BOOL CNewMenu::InsertMenuA(UINT position, UINT flags, UINT id, LPCSTR text, int icon)
{
    return InsertODMenu(position, text, flags, id, icon);
}
BOOL CNewMenu::InsertMenuA(UINT position, UINT flags, UINT id, LPCSTR text, CImageList* images, int image)
{
    return InsertODMenu(position, text, flags, id, images, image);
}
BOOL CNewMenu::InsertMenuA(UINT position, UINT flags, UINT id, LPCSTR text, CBitmap* bitmap)
{
    return InsertODMenu(position, text, flags, id, bitmap);
}

CNewMenu* CNewMenu::AppendODPopupMenu(LPCSTR text)
{
    auto sub = std::make_unique<CNewMenu>(m_hMenu);
    sub->m_nNormalCheckBitmapId = m_nNormalCheckBitmapId;
    sub->m_nSelectedCheckBitmapId = m_nSelectedCheckBitmapId;
    sub->m_pCheckmarkImages = m_pCheckmarkImages;
    if (!sub->CreatePopupMenu()
        || !AppendODMenu(text, MF_POPUP, static_cast<UINT>(reinterpret_cast<UINT_PTR>(sub->m_hMenu)), -1))
        return nullptr;
    m_SubMenuList.push_back(sub->m_hMenu);
    return sub.release();
}

// --- changing ---

BOOL CNewMenu::Modify(int position, LPCSTR text, CNewMenuIcons* icons, int image)
{
    if (!RecordAt(position))
        SynchronizeMenu();
    CNewMenuItemData* const record = RecordAt(position);
    if (!record)
        return FALSE;
    GiveIcon(*record, icons, image);
    if (text && record->m_strText == text && !(record->m_nFlags & MF_BITMAP))
        text = nullptr;
    if (text)
        record->SetString(text);
    return Show(m_hMenu, position, *record, text);
}

// Calls with each menu and position of a command, sub-menus included. False: there was none.
template <class Act> bool CNewMenu::ForEach(UINT id, Act act)
{
    bool any = false;
    for (int i = 0; i < static_cast<int>(GetMenuItemCount()); ++i) {
        if (CNewMenu* const sub = ObjectOf(::GetSubMenu(m_hMenu, i))) {
            any |= sub->ForEach(id, act);
        } else if (GetMenuItemID(i) == id) {
            act(*this, i);
            any = true;
        }
    }
    return any;
}

BOOL CNewMenu::ModifyODMenu(LPCSTR text, UINT id, CNewMenuIcons* icons, int image)
{
    BOOL done = TRUE;
    return ForEach(id, [&](CNewMenu& menu, int at) { done &= menu.Modify(at, text, icons, image); }) && done;
}

BOOL CNewMenu::ModifyODMenu(LPCSTR text, UINT id, int number)
{
    int image;
    const CNewMenuIconsRef icons = FindIcon(image, id, number);
    return ModifyODMenu(text, id, icons, image);
}

BOOL CNewMenu::ModifyODMenu(LPCSTR text, UINT id, CImageList* images, int number)
{
    int image;
    const CNewMenuIconsRef icons = GetMenuIcon(image, id, images, number);
    return ModifyODMenu(text, id, icons, image);
}

BOOL CNewMenu::ModifyODMenu(LPCSTR text, UINT id, CBitmap* bitmap)
{
    if (!bitmap)
        return ModifyODMenu(text, id, static_cast<CImageList*>(nullptr), -1);
    CImageList single;
    single.Create(m_nIconWidth, m_nIconHeight, ILC_COLORDDB | ILC_MASK, 1, 1);
    single.Add(bitmap, GetBitmapBackground());
    return ModifyODMenu(text, id, &single, 0);
}

BOOL CNewMenu::ModifyODMenu(LPCSTR text, UINT id, COLORREF fill, COLORREF border, int hatch)
{
    CBitmap swatch;
    CClientDC screen(nullptr);
    return ColorBitmap(&screen, swatch, GetIconSize(), fill, border, hatch) && ModifyODMenu(text, id, &swatch);
}

BOOL CNewMenu::ModifyODMenu(LPCSTR text, LPCSTR oldText, int number)
{
    int at, image;
    CNewMenu* const menu = FindMenuOption(oldText, at);
    if (!menu)
        return FALSE;
    const CNewMenuIconsRef icons = GetMenuIcon(image, number);
    return menu->Modify(at, text, icons, image);
}

// As the framework's call; the record follows. A bitmap is drawn by the system.
BOOL CNewMenu::ModifyItem(UINT position, UINT flags, UINT newId, LPCSTR text, const CBitmap* bitmap)
{
    if (!(flags & MF_BYPOSITION)) {
        int at;
        CNewMenu* const menu = FindMenuOption(static_cast<int>(position), at);
        return menu && menu->ModifyItem(at, flags | MF_BYPOSITION, newId, text, bitmap);
    }
    const int at = static_cast<int>(position);
    CNewMenuItemData* const record = RecordAt(at);
    const UINT plain = (flags & ~MF_OWNERDRAW) | (bitmap ? MF_BITMAP : 0);
    if (!CMenu::ModifyMenu(position, plain, newId, bitmap ? reinterpret_cast<LPCSTR>(bitmap->m_hObject) : text))
        return FALSE;
    if (flags & MF_POPUP)
        BecomeParentOf(reinterpret_cast<HMENU>(static_cast<UINT_PTR>(newId)));
    if (record) {
        record->m_nID = newId;
        record->m_nFlags = SystemItem(m_hMenu, at).Flags();
        record->SetString(text);
    }
    return !record || bitmap || Show(m_hMenu, at, *record);
}

BOOL CNewMenu::ModifyODMenu(UINT position, UINT flags, UINT newId, LPCSTR text)
{
    return ModifyItem(position, flags, newId, text, nullptr);
}

BOOL CNewMenu::ModifyODMenu(UINT position, UINT flags, UINT newId, const CBitmap* bitmap)
{
    return ModifyItem(position, flags, newId, "", bitmap);
}

BOOL CNewMenu::SetMenuText(UINT id, CString text, UINT flags)
{
    if (!(flags & MF_BYPOSITION)) {
        int at;
        CNewMenu* const menu = FindMenuOption(static_cast<int>(id), at);
        return menu && menu->SetMenuText(at, text, MF_BYPOSITION);
    }
    const int at = static_cast<int>(id);
    CNewMenuItemData* const record = RecordAt(at);
    if (!record)
        return FALSE;
    record->SetString(text);
    return Show(m_hMenu, at, *record, text);
}

BOOL CNewMenu::SetRadio(UINT id, BOOL check)
{
    CheckMenuItem(id, check ? MF_CHECKED : MF_UNCHECKED);
    return m_radioDot.m_hObject && SetMenuItemBitmaps(id, MF_BYCOMMAND, nullptr, &m_radioDot);
}

BOOL CNewMenu::Replace(UINT id, UINT newId)
{
    int at;
    CNewMenu* const menu = FindMenuOption(static_cast<int>(id), at);
    CNewMenuItemData* const record = menu ? menu->RecordAt(at) : nullptr;
    if (!record)
        return FALSE;
    record->m_nID = newId;
    MENUITEMINFO item {sizeof item, MIIM_ID};
    item.wID = newId;
    return ::SetMenuItemInfo(menu->m_hMenu, at, TRUE, &item);
}

// --- removing ---

void CNewMenu::Forget(int position)
{
    CNewMenuHook::Repaint(m_hMenu);
    if (const CNewMenuItemData* record = RecordAt(position))
        std::erase_if(m_ItemDataList, [=](const Record& each) { return each.get() == record; });
}

BOOL CNewMenu::RemoveMenu(UINT position, UINT flags)
{
    int at = static_cast<int>(position);
    if (!(flags & MF_BYPOSITION)) {
        CNewMenu* const menu = FindMenuOption(at, at);
        return menu ? menu->RemoveMenu(at, MF_BYPOSITION) : CMenu::RemoveMenu(position, flags);
    }
    std::erase(m_SubMenuList, ::GetSubMenu(m_hMenu, at));
    Forget(at);
    const BOOL removed = CMenu::RemoveMenu(position, flags);
    KeepTitleApart();
    return removed;
}

BOOL CNewMenu::DeleteMenu(UINT position, UINT flags)
{
    int at = static_cast<int>(position);
    if (!(flags & MF_BYPOSITION)) {
        CNewMenu* const menu = FindMenuOption(at, at);
        return menu ? menu->DeleteMenu(at, MF_BYPOSITION) : CMenu::DeleteMenu(position, flags);
    }
    const HMENU sub = ::GetSubMenu(m_hMenu, at);
    CNewMenu* const own = std::erase(m_SubMenuList, sub) ? ObjectOf(sub) : nullptr;
    Forget(at);
    const BOOL deleted = CMenu::DeleteMenu(position, flags);
    KeepTitleApart();
    delete own;
    return deleted;
}

int CNewMenu::RemoveMenu(LPCSTR text, ESeperator where)
{
    const int position = GetMenuPosition(text);
    if (position < 0)
        return -1;
    if (where == ITEM_ONLY)
        RemoveMenu(position, MF_BYPOSITION);
    if (where == SEPARATOR_AFTER || where == SEPARATORS_AROUND)
        RemoveMenu(position + 1, MF_BYPOSITION);
    if (where == SEPARATOR_BEFORE || where == SEPARATORS_AROUND)
        RemoveMenu(position - 1, MF_BYPOSITION);
    return position;
}
