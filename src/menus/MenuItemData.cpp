#include "menus/MenuItemData.h"

IMPLEMENT_DYNAMIC(CNewMenuItemData, CObject)
IMPLEMENT_DYNAMIC(CNewMenuItemDataTitle, CNewMenuItemData)

static HACCEL DefaultKeys()
{
    CWnd* const main = AfxGetMainWnd();
    return main && main->IsFrameWnd() ? static_cast<CFrameWnd*>(main)->GetDefaultAccelerator() : nullptr;
}

// Keys that a numeric pad has too are told apart by the extended bit.
static CString NameOfKey(WORD key)
{
    const bool extended = (key >= VK_PRIOR && key <= VK_DOWN) || key == VK_INSERT || key == VK_DELETE;
    char name[64] = "";
    GetKeyNameText(static_cast<LONG>(MapVirtualKey(key, 0) << 16 | (extended ? 1u << 24 : 0)), name, sizeof name);
    return name;
}

static CString NameOf(const ACCEL& keys)
{
    CString name;
    if (keys.fVirt & FALT)
        name += "Alt+";
    if (keys.fVirt & FCONTROL)
        name += "Ctrl+";
    if (keys.fVirt & FSHIFT)
        name += "Shift+";
    return name + (keys.fVirt & FVIRTKEY ? NameOfKey(keys.key) : CString(static_cast<char>(keys.key)));
}

static CString KeysOf(WORD command, HACCEL table)
{
    std::vector<ACCEL> all(static_cast<size_t>(std::max(CopyAcceleratorTable(table, nullptr, 0), 0)));
    CopyAcceleratorTable(table, all.data(), static_cast<int>(all.size()));
    CString names;
    for (const ACCEL& each : all)
        if (each.cmd == command)
            names += (names.IsEmpty() ? "" : ", ") + NameOf(each);
    return names;
}

CString CNewMenuItemData::GetString(HACCEL keys)
{
    if (m_nFlags & MF_POPUP)
        keys = nullptr;
    const int tab = m_strText.Find('\t');
    if (tab >= 0)
        return keys ? m_strText : m_strText.Left(tab);
    if (keys == reinterpret_cast<HACCEL>(-1))
        keys = DefaultKeys();
    const CString names = keys ? KeysOf(LOWORD(m_nID), keys) : CString();
    return names.IsEmpty() ? m_strText : m_strText + "\t" + names;
}
