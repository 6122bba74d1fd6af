/*
 * Puts controls made by a loaded library on the page as windows of their own kind. The library has
 * to be loaded before AddPluginWnd can make a new one; each cell then keeps the object together
 * with the function that deletes it, so it no longer depends on g_library. Plugin_Flush empties a
 * control and lets it go, and a later AddPluginWnd of the same type takes it again.
 */
#include "container/Container.h"

static struct
{
    HINSTANCE module;
    NewPluginFunction create;
    DeletePluginFunction remove;
} g_library;

void LoadPluginDll(const char* path)
{
    if (!path)
        return;
    g_library.module = AfxLoadLibrary(path);
    if (!g_library.module)
        return;
    g_library.create = reinterpret_cast<NewPluginFunction>(GetProcAddress(g_library.module, "NewPluginInstance"));
    g_library.remove = reinterpret_cast<DeletePluginFunction>(GetProcAddress(g_library.module, "DeletePluginInstance"));
}

void UnLoadPluginDll()
{
    if (!g_library.module)
        return;
    DiscardLater([module = g_library.module] { AfxFreeLibrary(module); }); // after its last window
    // Cleared at once, while the library itself is freed later, so AddPluginWnd makes nothing more
    // from it.
    g_library = {};
}

bool CZAMContainer::AddPluginWnd(int pluginType, int x, int y, int width, int height, int parameter, int& id)
{
    const CRect place(CPoint(x, y), CSize(width, height)), client = ClientRect(place);
    if (ZAM_WNDCELL* cell = TakeFree(WT_Plugin, place, id, pluginType)) {
        cell->m_pPlugin->Move(client, TRUE);
        SaveWndIDAsQueue(id);
        return true;
    }
    IPluginWnd* plugin = g_library.create ? g_library.create(pluginType) : nullptr;
    if (!plugin)
        return false;

    // Read before Create, so the object keeps the delete function of the library that made it even
    // if g_library changes during that call.
    const DeletePluginFunction remove = g_library.remove;
    const int newID = ReserveWndID();
    if (!plugin->Create(this, client, newID, parameter)) {
        if (remove)
            remove(plugin);
        ReturnWndID(newID);
        return false;
    }
    plugin->SetNotify(this);
    // Entered without a CWnd: m_pWnd and m_pFrame stay unset, and the control is reached through
    // m_pPlugin.
    ZAM_WNDCELL& cell = Enter(nullptr, WT_Plugin, place, newID);
    cell.m_pPlugin = plugin;
    cell.m_deletePlugin = remove;
    cell.m_nPluginType = pluginType;
    cell.m_bPlugin = true;
    id = newID;
    SaveWndIDAsQueue(id);
    return true;
}

bool CZAMContainer::Plugin_SetAttrribute(int id, const std::string& name, const std::string& value)
{
    IPluginWnd* plugin = GetPlugin(id);
    return plugin && plugin->SetAttribute(name, value);
}

bool CZAMContainer::Plugin_GetAttrribute(int id, const std::string& name, std::string& value)
{
    IPluginWnd* plugin = GetPlugin(id);
    return plugin && plugin->GetAttribute(name, value);
}

long CZAMContainer::Plugin_GetPyObject(int id)
{
    IPluginWnd* plugin = GetPlugin(id);
    return plugin ? plugin->GetPyObject() : 0;
}

IPluginWnd* CZAMContainer::GetPlugin(const int& id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell && cell->m_eType == WT_Plugin ? cell->m_pPlugin : nullptr;
}

int CZAMContainer::GetPluginWndID(IPluginWnd* plugin) const
{
    for (const auto& [id, cell] : m_mapWnd)
        if (cell->m_eType == WT_Plugin && cell->m_pPlugin == plugin)
            return id;
    return -1;
}

bool CZAMContainer::Plugin_Flush(const int& id)
{
    IPluginWnd* plugin = GetPlugin(id);
    if (!plugin)
        return false;
    plugin->Reset();
    Release(id);
    plugin->Move(CRect(0, 0, 0, 0), TRUE);
    return true;
}

void CZAMContainer::DestroyPlugin(const ZAM_WNDCELL& cell)
{
    if (!cell.m_pPlugin)
        return;
    // While a report is under way the window is given no size, so it is out of sight before the
    // deletion below is carried out.
    if (EventReport::IsUnderWay())
        cell.m_pPlugin->Move(CRect(0, 0, 0, 0), TRUE);
    // The two pointers are copied because the cell may be gone when this runs. Destroy comes
    // first, as it still needs the object that remove deletes.
    DiscardLater([plugin = cell.m_pPlugin, remove = cell.m_deletePlugin] {
        plugin->Destroy();
        if (remove)
            remove(plugin);
    });
}
