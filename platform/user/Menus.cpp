// Menus as data: their items, texts and states.
#include "user/Menus.h"

#include "kernel/ResourceText.h"
#include "user/Frame.h"
#include "user/Tree.h"

#include <algorithm>
#include <cstdio>

namespace user {
namespace {

// The bits that may enter `MenuItem::state`. `itemFrom` and `apply` mask with it, so type bits in
// a caller's flags do not leak into the state.
constexpr UINT kStates = MF_GRAYED | MF_DISABLED | MF_CHECKED | MF_HILITE | MF_DEFAULT;
constexpr UINT kRadioType = MFT_RADIOCHECK; // as a type; among MF_ flags the bit means check pictures

// `hasContent` is false for a null pointer, not for an empty string. MF_STRING is 0, so flags of 0
// with null content give a separator, while flags of 0 with "" give an item without text.
UINT typeFrom(UINT flags, bool hasContent)
{
    UINT type = flags & (MF_BITMAP | MF_OWNERDRAW | MF_SEPARATOR | MF_MENUBREAK | MF_MENUBARBREAK | MFT_RIGHTJUSTIFY);
    if (!hasContent && !(flags & (MF_BITMAP | MF_OWNERDRAW | MF_POPUP)))
        type |= MF_SEPARATOR;
    return type;
}

// The type decides what `content` really is: the owner's value, a bitmap handle passed as a
// pointer, or text. So `item.type` has to be set before this is called. Owner drawing is tested
// first and wins if both bits are set.
void setContent(MenuItem& item, LPCSTR content)
{
    if (item.type & MF_OWNERDRAW)
        item.data = reinterpret_cast<ULONG_PTR>(content);
    else if (item.type & MF_BITMAP)
        item.picture = reinterpret_cast<HBITMAP>(const_cast<char*>(content));
    else
        item.text = content ? content : "";
}

MenuItem itemFrom(UINT flags, UINT_PTR idOrMenu, LPCSTR content)
{
    MenuItem item;
    item.type = typeFrom(flags, content);
    item.state = flags & kStates;
    // A pop-up item gets the low bits of its menu handle as its id, so a search by command can
    // match the pop-up item itself.
    item.id = static_cast<UINT>(idOrMenu);
    if (flags & MF_POPUP)
        item.sub = reinterpret_cast<HMENU>(idOrMenu);
    setContent(item, content);
    return item;
}

// An item by its place, or by its command also in the pop-ups below.
struct Place
{
    Menu* menu = nullptr;
    size_t index = 0;
    // Goes through the index at each use, so it survives a reallocation of `items`. It does not
    // survive the erasing of an item before it, or the end of the menu.
    MenuItem* operator->() const { return &menu->items[index]; }
    explicit operator bool() const { return menu; }
};

// By position it looks in this menu alone; a negative position cast to UINT is too large and finds
// nothing. By command it goes depth first: an item, then the pop-up under it, then the next item.
// With items 10, a pop-up holding 20, and another 20, a search for 20 returns the one in the
// pop-up.
Place find(HMENU handle, UINT item, bool byPosition)
{
    Menu* menu = FindMenu(handle);
    if (!menu)
        return {};
    if (byPosition)
        return item < menu->items.size() ? Place {menu, item} : Place {};
    for (size_t i = 0; i < menu->items.size(); ++i) {
        if (menu->items[i].id == item)
            return {menu, i};
        if (menu->items[i].sub)
            if (const Place inner = find(menu->items[i].sub, item, false))
                return inner;
    }
    return {};
}

// The registered handle holds the bare pointer from here on; `DestroyMenu` takes it back and frees
// it.
HMENU make(bool popup)
{
    auto* menu = new Menu {popup, {}};
    return static_cast<HMENU>(kernel::Register(kernel::Kind::Menu, menu));
}

BOOL insert(HMENU handle, UINT before, bool byPosition, MenuItem item)
{
    Menu* menu = FindMenu(handle);
    // A pop-up has to be registered before an item can refer to it, which is why `build` makes the
    // inner menus first.
    if (!menu || (item.sub && !FindMenu(item.sub)))
        return FALSE;
    const Place place = find(handle, before, byPosition);
    // A command found in a pop-up below puts the new item there, in front of the match. Without a
    // match the item goes to the end of the menu that was named.
    Menu& target = place ? *place.menu : *menu;
    const size_t index = place ? place.index : menu->items.size();
    target.items.insert(target.items.begin() + static_cast<ptrdiff_t>(index), std::move(item));
    return TRUE;
}

BOOL remove(HMENU handle, UINT item, UINT flags, bool destroy)
{
    const Place place = find(handle, item, flags & MF_BYPOSITION);
    if (!place)
        return FALSE;
    // Read before the erase: afterwards `place` stands for the next item, or for none.
    const HMENU sub = place->sub;
    place.menu->items.erase(place.menu->items.begin() + static_cast<ptrdiff_t>(place.index));
    if (sub && destroy)
        DestroyMenu(sub);
    return TRUE;
}

HMENU build(const std::vector<kernel::MenuTemplateItem>& items, bool popup)
{
    const HMENU menu = make(popup);
    for (const auto& each : items) {
        const bool nested = each.flags & MF_POPUP;
        // The inner menu is complete before its item is appended, and its handle takes the place
        // of the id. The menus inside are made as pop-ups whatever the outermost one is.
        const UINT_PTR id = nested ? reinterpret_cast<UINT_PTR>(build(each.items, true)) : each.id;
        AppendMenu(menu, each.flags, id, each.text.c_str());
    }
    return menu;
}

// Changes just the fields named in `fMask`. The type comes first because `setContent` reads it.
// For an owner-drawn type the text stays as it was, and the owner's value comes through MIIM_DATA
// instead of `dwTypeData`.
void apply(MenuItem& item, const MENUITEMINFO& info)
{
    if (info.fMask & MIIM_TYPE) {
        item.type = info.fType;
        if (!(info.fType & MFT_OWNERDRAW))
            setContent(item, info.dwTypeData);
    }
    if (info.fMask & MIIM_STATE)
        item.state = info.fState & kStates;
    if (info.fMask & MIIM_ID)
        item.id = info.wID;
    if (info.fMask & MIIM_SUBMENU)
        item.sub = info.hSubMenu;
    if (info.fMask & MIIM_DATA)
        item.data = info.dwItemData;
    if (info.fMask & MIIM_CHECKMARKS) {
        item.checked = info.hbmpChecked;
        item.unchecked = info.hbmpUnchecked;
    }
}

}

Menu* FindMenu(HMENU menu) { return kernel::Find<Menu>(menu, kernel::Kind::Menu); }

// The pointer leads into the menu's vector, so it is good only until items are inserted or
// removed. The sign is tested before the cast; kNoItem (-1) therefore gives null.
const MenuItem* FindMenuItem(HMENU handle, int index)
{
    const Menu* menu = FindMenu(handle);
    return menu && index >= 0 && static_cast<size_t>(index) < menu->items.size()
               ? &menu->items[static_cast<size_t>(index)]
               : nullptr;
}
}

using namespace user;

HMENU CreateMenu() { return make(false); }
HMENU CreatePopupMenu() { return make(true); }
BOOL IsMenu(HMENU menu) { return FindMenu(menu) != nullptr; }

HMENU LoadMenu(HINSTANCE module, LPCSTR name)
{
    const auto items = kernel::LoadMenuTemplate(module, name);
    return items ? build(*items, false) : nullptr;
}

BOOL DestroyMenu(HMENU handle)
{
    // Takes ownership: the menu is freed on return, after the loop over its items.
    const std::unique_ptr<Menu> menu(FindMenu(handle));
    if (!menu)
        return FALSE;
    // Unregistered before the pop-ups are destroyed, so that a handle met again further down is no
    // longer found and the recursion stops there.
    kernel::Unregister(handle);
    for (const MenuItem& item : menu->items)
        if (item.sub)
            DestroyMenu(item.sub);
    return TRUE;
}

BOOL AppendMenu(HMENU menu, UINT flags, UINT_PTR idOrMenu, LPCSTR content)
{
    // No position can reach UINT_MAX, so `find` fails and `insert` falls back to the end.
    return insert(menu, UINT_MAX, true, itemFrom(flags, idOrMenu, content));
}

BOOL InsertMenu(HMENU menu, UINT before, UINT flags, UINT_PTR idOrMenu, LPCSTR content)
{
    return insert(menu, before, flags & MF_BYPOSITION, itemFrom(flags, idOrMenu, content));
}

BOOL ModifyMenu(HMENU menu, UINT item, UINT flags, UINT_PTR idOrMenu, LPCSTR content)
{
    const Place place = find(menu, item, flags & MF_BYPOSITION);
    if (!place)
        return FALSE;
    // The state is built from `flags` alone: a checked item modified without MF_CHECKED comes out
    // unchecked.
    MenuItem changed = itemFrom(flags, idOrMenu, content);
    // The old pop-up goes with the old item, unless the caller passes the same handle again to
    // keep it.
    if (place->sub && place->sub != changed.sub)
        DestroyMenu(place->sub);
    MenuItem& old = *find(menu, item, flags & MF_BYPOSITION).operator->();
    // The flags cannot carry check pictures, so these move over from the old item. The same holds
    // for the text of an item that becomes owner-drawn, as its content went into `data`.
    changed.checked = old.checked;
    changed.unchecked = old.unchecked;
    if (changed.type & MF_OWNERDRAW)
        changed.text = std::move(old.text);
    old = std::move(changed);
    return TRUE;
}

// `RemoveMenu` leaves a pop-up alive for the caller to use again or destroy; `DeleteMenu` destroys
// it with everything below it.
BOOL RemoveMenu(HMENU menu, UINT item, UINT flags) { return remove(menu, item, flags, false); }
BOOL DeleteMenu(HMENU menu, UINT item, UINT flags) { return remove(menu, item, flags, true); }

int GetMenuItemCount(HMENU handle)
{
    const Menu* menu = FindMenu(handle);
    return menu ? static_cast<int>(menu->items.size()) : -1;
}

UINT GetMenuItemID(HMENU menu, int position)
{
    const Place place = find(menu, static_cast<UINT>(position), true);
    // Pop-up items and missing positions both answer UINT_MAX, which is -1 to callers that compare
    // as int.
    return place && !place->sub ? place->id : UINT_MAX;
}

UINT GetMenuState(HMENU menu, UINT item, UINT flags)
{
    const Place place = find(menu, item, flags & MF_BYPOSITION);
    if (!place)
        return UINT_MAX;
    const UINT state = place->state | (place->type & ~kRadioType);
    // For a pop-up the flags are cut to the low byte and the item count stands above them: grayed
    // (1) with MF_POPUP (0x10) and five items gives 0x0511. Without the cut, larger flags such as
    // MF_DEFAULT would mix with the count.
    return place->sub ? ((state | MF_POPUP) & 0xFF) | static_cast<UINT>(GetMenuItemCount(place->sub)) << 8 : state;
}

int GetMenuString(HMENU menu, UINT item, LPSTR text, int size, UINT flags)
{
    const Place place = find(menu, item, flags & MF_BYPOSITION);
    if (!place)
        return 0;
    // Without a buffer it returns the full length, not counting the final zero. With one it
    // returns what was copied: "Open" with a size of 3 yields "Op" and 2.
    if (!text || size <= 0)
        return static_cast<int>(place->text.size());
    lstrcpyn(text, place->text.c_str(), size);
    return static_cast<int>(strlen(text));
}

HMENU GetSubMenu(HMENU menu, int position)
{
    const Place place = find(menu, static_cast<UINT>(position), true);
    return place ? place->sub : nullptr;
}

BOOL GetMenuItemInfo(HMENU menu, UINT item, BOOL byPosition, MENUITEMINFO* info)
{
    const Place place = find(menu, item, byPosition);
    if (!place || !info || info->cbSize != sizeof *info)
        return FALSE;
    if (info->fMask & MIIM_TYPE) {
        info->fType = place->type;
        if (place->type & MF_BITMAP)
            info->dwTypeData = reinterpret_cast<LPSTR>(place->picture);
        else if (info->dwTypeData && info->cch)
            lstrcpyn(info->dwTypeData, place->text.c_str(), static_cast<int>(info->cch));
        // `cch` goes in as the size of the buffer and comes out as the full length, even if the
        // text was cut. A caller can ask with a null `dwTypeData`, get 4 for "Open", and ask again
        // with room for 5.
        info->cch = static_cast<UINT>(place->text.size());
    }
    if (info->fMask & MIIM_STATE)
        info->fState = place->state;
    if (info->fMask & MIIM_ID)
        info->wID = place->id;
    if (info->fMask & MIIM_SUBMENU)
        info->hSubMenu = place->sub;
    if (info->fMask & MIIM_DATA)
        info->dwItemData = place->data;
    if (info->fMask & MIIM_CHECKMARKS) {
        info->hbmpChecked = place->checked;
        info->hbmpUnchecked = place->unchecked;
    }
    return TRUE;
}

BOOL SetMenuItemInfo(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFO* info)
{
    const Place place = find(menu, item, byPosition);
    if (!place || !info || info->cbSize != sizeof *info)
        return FALSE;
    apply(*place.operator->(), *info);
    return TRUE;
}

// Puts the masked bits in place and returns what they were; all ones without the item.
static DWORD setState(HMENU menu, UINT item, UINT flags, UINT mask)
{
    const Place place = find(menu, item, flags & MF_BYPOSITION);
    if (!place)
        return UINT_MAX;
    const UINT old = place->state & mask;
    place->state = (place->state & ~mask) | (flags & mask);
    // Open menus are painted again only on a real change, so setting the same state repeatedly
    // costs no painting.
    if (old != (flags & mask))
        RepaintMenus();
    return old;
}

DWORD CheckMenuItem(HMENU menu, UINT item, UINT flags) { return setState(menu, item, flags, MF_CHECKED); }

BOOL EnableMenuItem(HMENU menu, UINT item, UINT flags)
{
    // Both bits are replaced together; MF_ENABLED is 0 and clears them. A missing item gives -1,
    // which is distinct from the old state 0 of an enabled one.
    return static_cast<BOOL>(setState(menu, item, flags, MF_GRAYED | MF_DISABLED));
}

BOOL CheckMenuRadioItem(HMENU menu, UINT first, UINT last, UINT item, UINT flags)
{
    bool found = false;
    // The second test ends the loop after a wrap: from 5 to UINT_MAX, the next value is 0, which
    // is below 5.
    for (UINT each = first; each <= last && each >= first; ++each) {
        const Place place = find(menu, each, flags & MF_BYPOSITION);
        if (!place)
            continue;
        const bool chosen = each == item;
        // With 10 to 12 and item 11, items 10 and 12 lose check and bullet, and 11 gets both. Ids
        // without an item are skipped; the result is true only if the chosen one was found in the
        // range.
        place->state = (place->state & ~MF_CHECKED) | (chosen ? MF_CHECKED : 0);
        place->type = (place->type & ~kRadioType) | (chosen ? kRadioType : 0);
        found |= chosen;
    }
    RepaintMenus();
    return found;
}

BOOL SetMenuDefaultItem(HMENU handle, UINT item, UINT byPosition)
{
    Menu* menu = FindMenu(handle);
    const Place place = find(handle, item, byPosition);
    // UINT_MAX stands for "no default" and just clears the old one. Another item that is not found
    // fails before anything has changed.
    if (!menu || (!place && item != UINT_MAX))
        return FALSE;
    for (MenuItem& each : menu->items)
        each.state &= ~MF_DEFAULT;
    if (place)
        place->state |= MF_DEFAULT;
    return TRUE;
}

UINT GetMenuDefaultItem(HMENU handle, UINT byPosition, UINT)
{
    const Menu* menu = FindMenu(handle);
    // Looks at this menu's own items, not into pop-ups. An unknown handle skips the loop and ends
    // in the same UINT_MAX as a menu without a default.
    for (size_t i = 0; menu && i < menu->items.size(); ++i)
        if (menu->items[i].state & MF_DEFAULT)
            return byPosition ? static_cast<UINT>(i) : menu->items[i].id;
    return UINT_MAX;
}

BOOL SetMenuItemBitmaps(HMENU menu, UINT item, UINT flags, HBITMAP unchecked, HBITMAP checked)
{
    const Place place = find(menu, item, flags & MF_BYPOSITION);
    if (!place)
        return FALSE;
    // Just the handles are kept. Destroying the menu does not delete the bitmaps; they stay the
    // caller's.
    place->unchecked = unchecked;
    place->checked = checked;
    return TRUE;
}

LONG GetMenuCheckMarkDimensions()
{
    // Width in the low word, height in the high one: 13 by 13 gives 0x000D000D.
    return MAKELONG(GetSystemMetrics(SM_CXMENUCHECK), GetSystemMetrics(SM_CYMENUCHECK));
}

BOOL GetMenuInfo(HMENU handle, MENUINFO* info)
{
    const Menu* menu = FindMenu(handle);
    if (!menu || !info || info->cbSize != sizeof *info)
        return FALSE;
    // The background is the one field answered; other mask bits are passed over and the call still
    // succeeds.
    if (info->fMask & MIM_BACKGROUND)
        info->hbrBack = menu->background;
    return TRUE;
}

BOOL SetMenuInfo(HMENU handle, const MENUINFO* info)
{
    Menu* menu = FindMenu(handle);
    if (!menu || !info || info->cbSize != sizeof *info)
        return FALSE;
    if (info->fMask & MIM_BACKGROUND)
        menu->background = info->hbrBack;
    // The same `info` is handed down, flag included, so the brush reaches pop-ups at any depth.
    for (const MenuItem& item : menu->items)
        if (item.sub && info->fMask & MIM_APPLYTOSUBMENUS)
            SetMenuInfo(item.sub, info);
    return TRUE;
}
