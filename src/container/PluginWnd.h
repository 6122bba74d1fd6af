// Windows that a library of the host's supplies for containers. The library exports
//     extern "C" IPluginWnd* NewPluginInstance(int pluginType);
//     extern "C" void DeletePluginInstance(IPluginWnd*);
#pragma once

#include "ZAMCommon.h"

class IPluginWnd;

// Where a plug-in window reports.
class IPluginNotify
{
public:
    virtual ~IPluginNotify() = default;
    virtual void PluginMessage(IPluginWnd*, const std::string& first, const std::string& second) = 0;
};

class IPluginWnd
{
public:
    virtual ~IPluginWnd() = default; // the container never calls it: DeletePluginInstance ends a window
    virtual void SetNotify(IPluginNotify*) = 0;
    virtual bool Create(CWnd* parent, RECT rect, UINT id, int parameter) = 0;
    virtual void Destroy() = 0;
    virtual void Reset() = 0; // as new, for the next user
    virtual void Move(LPCRECT, BOOL repaint) = 0;
    virtual CWnd* GetWnd() = 0;
    virtual bool SetAttribute(const std::string& name, const std::string& value) = 0;
    virtual bool GetAttribute(const std::string& name, std::string& value) = 0;
    virtual long GetPyObject() = 0; // means something to the host alone
};

typedef IPluginWnd* (*NewPluginFunction)(int pluginType);
typedef void (*DeletePluginFunction)(IPluginWnd*);

// One library serves the whole process at a time.
extern "C" {
AFX_EXT_CLASS void LoadPluginDll(const char* path); // after a failure the one before still makes them
AFX_EXT_CLASS void UnLoadPluginDll();               // once every plug-in window is gone
}
