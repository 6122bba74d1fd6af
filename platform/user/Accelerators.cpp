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

// The resource is the table itself: records of flags, key and command, 16 bits each, and 16 unused ones.
HACCEL LoadAccelerators(HINSTANCE module, LPCSTR name)
{
    const HRSRC resource = FindResource(module, name, RT_ACCELERATOR);
    const auto* record = resource ? static_cast<const WORD*>(LockResource(LoadResource(module, resource))) : nullptr;
    if (!record)
        return nullptr;
    Table keys;
    for (DWORD left = SizeofResource(module, resource) / 8; left; --left, record += 4)
        keys.push_back({static_cast<BYTE>(record[0] & 0x1F), record[1], record[2]});
    return CreateAcceleratorTable(keys.data(), static_cast<int>(keys.size()));
}

int CopyAcceleratorTable(HACCEL handle, ACCEL* keys, int count)
{
    const Table* table = find(handle);
    if (!table)
        return 0;
    const int all = static_cast<int>(table->size());
    if (!keys)
        return all;
    const int copied = std::clamp(count, 0, all);
    std::copy_n(table->begin(), copied, keys);
    return copied;
}

BOOL DestroyAcceleratorTable(HACCEL handle)
{
    const std::unique_ptr<Table> table(find(handle));
    if (table)
        kernel::Unregister(handle);
    return table != nullptr;
}

static bool fits(const ACCEL& key, const MSG& message)
{
    if (message.wParam != key.key)
        return false;
    if (!(key.fVirt & FVIRTKEY))
        return message.message == WM_CHAR || (message.message == WM_SYSCHAR && key.fVirt & FALT);
    if (message.message != WM_KEYDOWN && message.message != WM_SYSKEYDOWN)
        return false;
    const auto held = [](int k) { return GetKeyState(k) < 0; };
    return held(VK_SHIFT) == !!(key.fVirt & FSHIFT) && held(VK_CONTROL) == !!(key.fVirt & FCONTROL)
           && held(VK_MENU) == !!(key.fVirt & FALT);
}

int TranslateAccelerator(HWND window, HACCEL handle, MSG* message)
{
    const Table* table = find(handle);
    if (!table || !message || !IsWindow(window))
        return 0;
    for (const ACCEL& each : *table)
        if (fits(each, *message)) {
            SendMessage(window, WM_COMMAND, MAKEWPARAM(each.cmd, 1), 0);
            return 1;
        }
    return 0;
}
