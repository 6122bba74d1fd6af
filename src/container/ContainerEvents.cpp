// What the windows tell becomes a call on the host's listener, always with the window's id.
#include "container/Container.h"

#include "controls/CheckBoxList.h"
#include "grid/GridCtrl.h"

BEGIN_MESSAGE_MAP(CZAMContainer, CScrollWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_ERASEBKGND()
    ON_WM_LBUTTONDOWN()
    ON_WM_GETDLGCODE()
    ON_WM_KEYDOWN()
    ON_WM_MOUSEWHEEL()
    ON_MESSAGE(WM_USER + 1, OnNavChanged)
    ON_MESSAGE(WM_USER + 2, OnSwitchChanged)
    ON_MESSAGE(WM_USER + 3, OnGoBack)
    ON_MESSAGE(WM_USER + 25, OnCheckBoxListClk)
    ON_MESSAGE(WM_USER + 26, OnSplitterPos)
END_MESSAGE_MAP()

void CZAMContainer::OnSize(UINT type, int width, int height)
{
    CScrollWnd::OnSize(type, width, height);
    HideTooltip();
    Tell(&CContainerListener::OnSize, type, width, height);
}

LRESULT CZAMContainer::OnSwitchChanged(WPARAM wParam, LPARAM label)
{
    const int id = static_cast<int>(wParam);
    if (!m_pListener || !Switch_GetWnd(id))
        return -1;
    const auto told = m_mapSwitchMsg.find(id);
    if (told == m_mapSwitchMsg.end() || !told->second)
        return 0;
    const LRESULT answer = TellOf(id, &CContainerListener::OnSwitchChanged, static_cast<int>(label));
    if (IsWindow(m_hWnd))
        SetFocus();
    return answer;
}

// The message names the list by its address, which may be gone: it is looked up, not used.
LRESULT CZAMContainer::OnCheckBoxListClk(WPARAM item, LPARAM address)
{
    const int id = GetWndIDByWndPtr(reinterpret_cast<const CWnd*>(address));
    if (const CZAMCheckBoxList* list = CheckBoxList_GetWnd(id))
        TellOf(id, &CContainerListener::OnCheckBoxListClk, static_cast<int>(item),
               list->IsItemSelect(static_cast<int>(item)));
    return 0;
}

LRESULT CZAMContainer::OnSplitterPos(WPARAM position, LPARAM)
{
    Tell(&CContainerListener::OnSplitterPos, static_cast<int>(position));
    return 0;
}

// --- grids ---

void CZAMContainer::LButtonClkNotify(CGridCtrl* grid, int row, int col)
{
    if (!grid || !m_pListener)
        return;
    OpenGridLink(grid, row, col);
    TellOf(GetWndIDByHwnd(grid->m_hWnd), &CContainerListener::LButtonClkNotify, row, col);
}

void CZAMContainer::LButtonDblClkNotify(CGridCtrl* grid, const CString&, int row, int col)
{
    if (grid)
        TellOf(GetWndIDByHwnd(grid->m_hWnd), &CContainerListener::LButtonDblClkNotify, row, col);
}

void CZAMContainer::SelectChangedNotify(CGridCtrl* grid, int, int col)
{
    if (grid)
        TellOf(GetWndIDByHwnd(grid->m_hWnd), &CContainerListener::SelectChangedNotify,
               grid->GetSelectedCellRange().GetMaxRow(), col);
}

void CZAMContainer::CheckCellClicked(CGridCtrl* grid)
{
    if (!grid)
        return;
    const CCellID cell = grid->GetFocusCell();
    TellOf(GetWndIDByHwnd(grid->m_hWnd), &CContainerListener::CheckCellClicked, cell.row, cell.col);
}

void CZAMContainer::ComboCellSelChange(CGridCtrl* grid, int row, int col, const std::string& text)
{
    if (grid)
        TellOf(GetWndIDByHwnd(grid->m_hWnd), &CContainerListener::ComboCellSelChange, row, col, text);
}

void CZAMContainer::CellEndEdit(CGridCtrl* grid, const std::string& editor, int row, int col, const std::string& text)
{
    if (grid)
        TellOf(GetWndIDByHwnd(grid->m_hWnd), &CContainerListener::CellEndEdit, editor, row, col, text);
}

void CZAMContainer::PluginMessage(IPluginWnd* plugin, const std::string& first, const std::string& second)
{
    if (plugin)
        TellOf(GetPluginWndID(plugin), &CContainerListener::PluginMessage, first, second);
}
