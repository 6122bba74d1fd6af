#include "container/families/PluginFamily.h"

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
    g_library = {};
}

PluginFamily::PluginFamily()
{
    Kind& plugin = Of(WT_Plugin);
    plugin.flush = [this](int id) { GetPlugin(id)->Reset(); };
    plugin.forget = [this](int id) { DestroyPlugin(id); };
    plugin.move = [this](int id, const CRect& rect, bool repaint) { GetPlugin(id)->Move(rect, repaint); };
    plugin.window = [this](int id) { return GetPlugin(id)->GetWnd(); };
    plugin.goesWithPage = true;
    plugin.isTabStop = false; // most are: see below
}

bool PluginFamily::AddPluginWnd(int pluginType, int x, int y, int width, int height, int parameter, int& id)
{
    constexpr int kNoTabStop = 4;
    const CRect place(CPoint(x, y), CSize(width, height));
    const auto fits = [=](const ZAM_WNDCELL& cell) { return cell.m_nPluginType == pluginType; };
    if (!TakeFree(WT_Plugin, place, id, fits)) {
        IPluginWnd* plugin = g_library.create ? g_library.create(pluginType) : nullptr;
        if (!plugin)
            return false;
        const DeletePluginFunction remove = g_library.remove;
        const int newID = ReserveWndID();
        if (!plugin->Create(this, ClientRect(place), newID, parameter)) {
            if (remove)
                remove(plugin);
            ReturnWndID(newID);
            return false;
        }
        plugin->SetNotify(this);
        ZAM_WNDCELL& cell = Enter(nullptr, WT_Plugin, place, id = newID);
        cell.m_pPlugin = plugin;
        cell.m_deletePlugin = remove;
        cell.m_nPluginType = pluginType;
    }
    if (pluginType != kNoTabStop)
        m_vecTabList.push_back(id);
    return true;
}

bool PluginFamily::Plugin_SetAttrribute(int id, const std::string& name, const std::string& value)
{
    IPluginWnd* plugin = GetPlugin(id);
    return plugin && plugin->SetAttribute(name, value);
}

bool PluginFamily::Plugin_GetAttrribute(int id, const std::string& name, std::string& value)
{
    IPluginWnd* plugin = GetPlugin(id);
    return plugin && plugin->GetAttribute(name, value);
}

long PluginFamily::Plugin_GetPyObject(int id)
{
    IPluginWnd* plugin = GetPlugin(id);
    return plugin ? plugin->GetPyObject() : 0;
}

IPluginWnd* PluginFamily::GetPlugin(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell ? cell->m_pPlugin : nullptr;
}

int PluginFamily::GetPluginWndID(IPluginWnd* plugin)
{
    for (const int id : GetAllWndID())
        if (plugin && GetPlugin(id) == plugin)
            return id;
    return -1;
}

void PluginFamily::DestroyPlugin(int id)
{
    const ZAM_WNDCELL& cell = *Cell(id);
    if (EventReport::IsUnderWay())
        cell.m_pPlugin->Move(CRect(0, 0, 0, 0), TRUE);
    DiscardLater([plugin = cell.m_pPlugin, remove = cell.m_deletePlugin] {
        plugin->Destroy();
        if (remove)
            remove(plugin);
    });
}

void PluginFamily::PluginMessage(IPluginWnd* plugin, const std::string& first, const std::string& second)
{
    TellOf(GetPluginWndID(plugin), &CContainerListener::PluginMessage, first, second);
}
