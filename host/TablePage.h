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
    TablePage(const Colours& colours, std::vector<Tool> tools) : m_ground(colours.ground), m_tools(std::move(tools))
    {
        m_bar.SetStyle(SWITCH_BUTTON_FIT);
        m_bar.SetFontColorSchema(m_ground, m_ground, m_ground, m_ground, m_ground, colours.text, colours.text,
                                 colours.hot, colours.text, 12, "宋体");
    }
    virtual CWnd& Table() = 0;
    BOOL Open(CWnd* parent); // then the table is to be made

private:
    void OnSize(UINT, int width, int height);
    bool UsesTab(HWND control) override { return control == Table().m_hWnd; }
    BOOL OnEraseBkgnd(CDC*);
    void OnSetFocus(CWnd*) { Table().SetFocus(); }
    LRESULT OnTool(WPARAM tool, LPARAM);
    void PostNcDestroy() override { delete this; }
    DECLARE_MESSAGE_MAP()

    const COLORREF m_ground;
    const std::vector<Tool> m_tools;
    CSwitchEx m_bar {nullptr, this};
};
