/*
 * Keeps tables of shortcut keys behind handles and turns a key message into the command that
 * belongs to it. TranslateAccelerator tries the entries in their order, and the first that fits
 * decides. Before it sends WM_COMMAND it has the window update its menu and looks whether the
 * command is greyed there.
 */
#include "user/Window.h"

#include <algorithm>

using Table = std::vector<ACCEL>;

static Table* find(HACCEL table) { return kernel::Find<Table>(table, kernel::Kind::Accelerators); }

HACCEL CreateAcceleratorTable(const ACCEL* keys, int count)
{
    if (!keys || count <= 0)
        return nullptr;
    return static_cast<HACCEL>(kernel::Register(kernel::Kind::Accelerators, new Table(keys, keys + count)));
}

int CopyAcceleratorTable(HACCEL handle, ACCEL* keys, int count)
{
    const Table* table = find(handle);
    if (!table)
        return 0;
    const int all = static_cast<int>(table->size());
    if (!keys)
        return all;
    // With three keys in the table, a count of 10 copies 3 and a negative one copies none.
    const int copied = std::clamp(count, 0, all);
    std::copy_n(table->begin(), copied, keys);
    return copied;
}

BOOL DestroyAcceleratorTable(HACCEL handle)
{
    // Takes the table over, so that it is freed on return, after its handle has been withdrawn.
    const std::unique_ptr<Table> table(find(handle));
    if (table)
        kernel::Unregister(handle);
    return table != nullptr;
}

static bool fits(const ACCEL& key, const MSG& message)
{
    if (message.wParam != key.key)
        return false;
    // Without FVIRTKEY the entry names a character, so Shift and Control are not looked at: they
    // have already shaped the character.
    if (!(key.fVirt & FVIRTKEY))
        return message.message == WM_CHAR || (message.message == WM_SYSCHAR && key.fVirt & FALT);
    if (message.message != WM_KEYDOWN && message.message != WM_SYSKEYDOWN)
        return false;
    const auto held = [](int k) { return GetKeyState(k) < 0; };
    // Each of the three must be just as the entry says: one for Ctrl+S does not fit Ctrl+Shift+S.
    return held(VK_SHIFT) == !!(key.fVirt & FSHIFT) && held(VK_CONTROL) == !!(key.fVirt & FCONTROL)
           && held(VK_MENU) == !!(key.fVirt & FALT);
}

// The pop-up that offers a command, and its place in the one before; null: none does.
static std::pair<HMENU, int> offering(HMENU menu, UINT command, int place = 0)
{
    for (int i = 0; i < GetMenuItemCount(menu); ++i) {
        if (GetMenuItemID(menu, i) == command)
            return {menu, place};
        if (const auto found = offering(GetSubMenu(menu, i), command, i); found.first)
            return found;
    }
    return {};
}

// A key does nothing while its command is greyed in the window's menu, which the window first brings up to date.
static bool isGreyed(HWND window, UINT command)
{
    const HMENU bar = GetMenu(window);
    const auto [menu, place] = offering(bar, command);
    if (!menu)
        return false;
    SendMessage(window, WM_INITMENU, reinterpret_cast<WPARAM>(bar), 0);
    if (menu != bar)
        SendMessage(window, WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(menu), place);
    // Read only after the messages, in which the window may grey the item or even remove it; one
    // that is gone does not count as greyed.
    const UINT state = GetMenuState(menu, command, MF_BYCOMMAND);
    return state != UINT_MAX && state & (MF_GRAYED | MF_DISABLED);
}

int TranslateAccelerator(HWND window, HACCEL handle, MSG* message)
{
    const Table* table = find(handle);
    if (!table || !message || !IsWindow(window))
        return 0;
    for (const ACCEL& each : *table)
        if (fits(each, *message)) {
            if (!isGreyed(window, each.cmd))
                SendMessage(window, WM_COMMAND, MAKEWPARAM(each.cmd, 1), 0);
            // A greyed command uses up the key as well, so the caller does not go on to treat it
            // as typing.
            return 1;
        }
    return 0;
}
