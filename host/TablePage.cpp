/*
 * Lays a bar of tools above the table that a derived page supplies, and turns a click on a label
 * into a call of that tool's function.
 */
#include "TablePage.h"

static constexpr int kBarHeight = 24, kLineHeight = 2; // the line is blue when Tab has reached the table
static constexpr UINT kTool = WM_USER + 1;

BEGIN_MESSAGE_MAP(TablePage, TabPage)
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_MESSAGE(kTool, OnTool)
END_MESSAGE_MAP()

BOOL TablePage::Open(CWnd* parent)
{
    if (!TabPage::Open(parent))
        return FALSE;
    m_bar.SetWindowHandle(m_hWnd);
    // A label carries its index in m_tools, by which OnTool finds the function.
    for (const Tool& tool : m_tools)
        m_bar.InsertSwitchLabel(m_bar.GetTabNum(), tool.title, tool.tip, kTool, m_bar.GetTabNum(), 0, TRUE, 1);
    m_bar.SetCurLabel(CSwitchEx::kNoLabel);
    CWnd& bar = m_bar;
    return bar.Create("SwitchEx", "", WS_CHILD | WS_VISIBLE | WS_TABSTOP, CRect(), this, 2);
}

void TablePage::OnSize(UINT, int width, int height)
{
    // Sizes also arrive before the derived page has made its table.
    if (!Table().m_hWnd)
        return;
    m_bar.MoveWindow(0, 0, width, kBarHeight);
    Table().MoveWindow(0, kBarHeight + kLineHeight, width, height - kBarHeight - kLineHeight);
}

LRESULT TablePage::OnTool(WPARAM tool, LPARAM)
{
    m_bar.SetCurLabel(CSwitchEx::kNoLabel);
    m_tools[tool].use();
    return 0;
}
