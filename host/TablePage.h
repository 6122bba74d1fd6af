// A page that is one table, and a bar above it with what can be done there.
#pragma once

#include "TabPage.h"

#include "controls/SwitchEx.h"

class TablePage : public TabPage
{
protected:
    struct Tool
    {
        const char *title, *tip;
        std::function<void()> use;
    };
    struct Colours
    {
        COLORREF ground, text, hot;
    };
    TablePage(const Colours& colours, std::vector<Tool> tools) : TabPage(colours.ground), m_tools(std::move(tools))
    {
        m_bar.SetStyle(SWITCH_BUTTON_FIT);
        const auto& [ground, text, hot] = colours;
        m_bar.SetFontColorSchema(ground, ground, ground, ground, ground, text, text, hot, text, 12, "宋体");
    }
    virtual CWnd& Table() = 0;
    BOOL Open(CWnd* parent); // then the table is to be made

private:
    void OnSize(UINT, int width, int height);
    bool UsesTab(HWND control) override { return control == Table().m_hWnd; }
    void OnSetFocus(CWnd*) { Table().SetFocus(); }
    LRESULT OnTool(WPARAM tool, LPARAM);
    DECLARE_MESSAGE_MAP()

    const std::vector<Tool> m_tools;
    CSwitchEx m_bar {nullptr, this};
};
