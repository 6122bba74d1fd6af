// A library of plug-in windows, as a host would write one: a text that reports when it is pressed.
#include "container/PluginWnd.h"

class Label : public CWnd, public IPluginWnd
{
public:
    explicit Label(int type) : m_type(type) {}
    void SetNotify(IPluginNotify* notify) override { m_notify = notify; }
    bool Create(CWnd* parent, RECT rect, UINT id, int) override
    {
        return CWnd::Create(nullptr, "", WS_CHILD | WS_VISIBLE, rect, parent, id);
    }
    void Destroy() override { DestroyWindow(); }
    void Reset() override { m_text.clear(); }
    void Move(LPCRECT rect, BOOL repaint) override { MoveWindow(rect, repaint); }
    CWnd* GetWnd() override { return this; }
    bool SetAttribute(const std::string& name, const std::string& value) override
    {
        if (name != "text")
            return false;
        m_text = value;
        return true;
    }
    bool GetAttribute(const std::string& name, std::string& value) override
    {
        value = m_text;
        return name == "text";
    }
    long GetPyObject() override { return m_type; }

protected:
    void OnLButtonDown(UINT keys, CPoint point)
    {
        CWnd::OnLButtonDown(keys, point);
        m_notify->PluginMessage(this, "pressed", m_text);
    }
    DECLARE_MESSAGE_MAP()

private:
    const int m_type;
    std::string m_text;
    IPluginNotify* m_notify = nullptr;
};

BEGIN_MESSAGE_MAP(Label, CWnd)
    ON_WM_LBUTTONDOWN()
END_MESSAGE_MAP()

extern "C" __attribute__((visibility("default"))) IPluginWnd* NewPluginInstance(int type)
{
    return type < 0 ? nullptr : new Label(type);
}
extern "C" __attribute__((visibility("default"))) void DeletePluginInstance(IPluginWnd* plugin) { delete plugin; }
