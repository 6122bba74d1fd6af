// Windows that a plug-in library of the host's supplies: see PluginWnd.h.
#pragma once

#include "container/families/MenuFamily.h"
#include "container/PluginWnd.h"

class PluginFamily : public MenuFamily, public IPluginNotify
{
public:
    bool AddPluginWnd(int pluginType, int x, int y, int width, int height, int parameter, int& id) override;
    bool Plugin_SetAttrribute(int id, const std::string& name, const std::string& value) override;
    bool Plugin_GetAttrribute(int id, const std::string& name, std::string& value) override;
    long Plugin_GetPyObject(int id) override;

protected:
    PluginFamily();
    void PluginMessage(IPluginWnd*, const std::string& first, const std::string& second) override;

private:
    IPluginWnd* GetPlugin(int id) const; // null for an id of another kind
    int GetPluginWndID(IPluginWnd*);
    void DestroyPlugin(int id);
};
