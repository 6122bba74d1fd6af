// What a host hears of a container's windows: it implements this and registers itself. The first argument is the
// window's id. The order of the operations is the contract with hosts that were built earlier.
//
// It hears what a person does, not what the host's own calls set, but for Button_Click, Pie_SetSelectedElement,
// UGrid_SetCurrentTab, SetContainerSplitterPos, and Spin_SetValue when asked. The page's size, the focus, an editor's
// text, the commands of web pages and the sheets of an extended grid are told whoever changes them.
//
// Some come only when the host has asked for them:
//   OnComboFocus, OnComboEditChange                Combo_EnableFocusMsg, Combo_EnableEditChangeMsg
//   OnCheckComboItemUp, OnCheckComboItemDown       CheckCombo_EnableUpDownMsg
//   OnRichEdit...                                  Edit_EnableMessageNotify, Edit_EnableFocusMessageNotify
//   OnMouseEventSeries                             Chart_Register...MouseListener
//   OnKeyEventPlotArea                             Chart_EnableKeyDownMsg
#pragma once

#include "chart/ChartEvents.h"
#include "ZAMCommon.h"

class CContainerListener
{
public:
    typedef CChartMouseListener::MouseEvent MouseEvent;
    typedef CChartKeyListener::KeyEvent KeyEvent;

    virtual ~CContainerListener() = default;

    // Of the container itself. A window that is its own listener gets its WM_SIZE by the same name: let it ask for its
    // client area.
    virtual void OnSize(UINT type, int cx, int cy) = 0;
    virtual void OnSwitchChanged(int id, int label) = 0;

    // --- grids ---
    virtual void SelectChangedNotify(int id, int row, int col) = 0; // the last row selected
    virtual void LButtonClkNotify(int id, int row, int col) = 0;
    virtual void CheckCellClicked(int id, int row, int col) = 0;
    virtual void ComboCellSelChange(int id, int row, int col, const std::string& text) = 0;
    // editor: "EDIT", "COMBO" or "DATETIME"
    virtual void CellEndEdit(int id, const std::string& editor, int row, int col, const std::string& text) = 0;
    virtual void LButtonDblClkNotify(int id, int row, int col) = 0;

    // --- pies, combo boxes, buttons, fields ---
    virtual void OnPieSelChanged(int id, int element, const std::string& name) = 0; // -1: no slice
    virtual void OnComboSelChanged(int id, int selection, const std::string& text) = 0;
    virtual void OnComboFocus(int id, int focus) = 0; // 0 gained, 1 lost
    virtual void OnComboEditChange(int id) = 0;
    virtual void OnCheckComboItemClick(int id, int item, const std::string& text, bool checked) = 0;
    virtual void OnCheckComboItemUp(int id) = 0;   // its list has closed
    virtual void OnCheckComboItemDown(int id) = 0; // and opened
    virtual void OnRadioClicked(int id, bool checked) = 0;
    virtual void OnCheckClicked(int id, bool checked) = 0;
    virtual void OnSpinPosChanged(int id, int value) = 0;
    virtual void OnButtonClicked(int id) = 0;
    virtual void OnDateTimeChanged(int id, const std::string& date, const std::string& time) = 0;

    // --- editors, paging, calendars, stream bars, picture buttons ---
    virtual void OnRichEditTextChangedTwo(int id, const std::string& text) = 0;
    virtual void OnRichEditTextChanged(int id, LPARAM character) = 0;
    virtual void OnRichEditEnterKeyDown(int id) = 0;
    virtual void OnRichEditSetfocus(int id) = 0;
    virtual void OnRichEditKillfocus(int id) = 0;
    virtual void OnPagingIndexChanged(int id, int page) = 0;
    virtual void OnXPagingItemClicked(int id, int page) = 0;
    virtual void OnMonthCalSelChanged(int id, const std::string& date) = 0;
    virtual void OnUpDownStreamSelChanged(int id, const std::string& text) = 0;
    virtual void OnPictureBtnClick(int id) = 0;

    // --- charts, plug-ins, web pages, the menu ---
    virtual void OnMouseEventSeries(int id, int series, MouseEvent event, CPoint point, UINT index) = 0;
    virtual void OnKeyEventPlotArea(int id, KeyEvent event, char key) = 0;
    virtual void PluginMessage(int id, const std::string& first, const std::string& second) = 0;
    virtual void OnWebWindowClosing(int id, bool childWindow) = 0;
    virtual void OnWebNavigate(int id, const std::string& url) = 0; // only for commands: controls/web/WebCommands.h
    virtual void OnWebNewWindow2Explorer(int id) = 0;
    virtual void OnMenuRClick(int item) = 0;
    virtual void OnRButtonUp(int id, int x, int y) = 0; // -1: the page itself; screen coordinates

    // --- extended grids ---
    //   updn: 1 pressed, 0 let go. processed: the cell's type has dealt with it
    //   section: SheetSection, in sheet/SheetSections.h. code, param: what the cell's type tells, in sheet/cells/
    virtual void OnSetup(int id) = 0;
    virtual void OnReset(int id) = 0;
    virtual void OnSheetSetup(int id, int sheet) = 0;
    virtual void OnLClicked(int id, int col, long row, int updn, bool processed) = 0;
    virtual void OnRClicked(int id, int col, long row, int updn, bool processed) = 0;
    virtual void OnDClicked(int id, int col, long row, bool processed) = 0;
    virtual void OnMouseMove(int id, int col, long row, UINT flags, bool processed) = 0;
    virtual void OnTH_LClicked(int id, int col, long row, int updn, bool processed) = 0; // top heading
    virtual void OnTH_RClicked(int id, int col, long row, int updn, bool processed) = 0;
    virtual void OnTH_DClicked(int id, int col, long row, bool processed) = 0;
    virtual void OnSH_LClicked(int id, int col, long row, int updn, bool processed) = 0; // side heading
    virtual void OnSH_RClicked(int id, int col, long row, int updn, bool processed) = 0;
    virtual void OnSH_DClicked(int id, int col, long row, bool processed) = 0;
    virtual void OnCB_LClicked(int id, int updn, bool processed) = 0; // corner button
    virtual void OnCB_RClicked(int id, int updn, bool processed) = 0;
    virtual void OnCB_DClicked(int id, bool processed) = 0;
    virtual void OnKeyDown(int id, UINT key, bool processed) = 0;
    virtual void OnKeyUp(int id, UINT key, bool processed) = 0;
    virtual void OnCharDown(int id, UINT key, bool processed) = 0;
    virtual void OnTabSelected(int id, int tab) = 0;
    virtual void OnSetFocus(int id, int section) = 0;
    virtual void OnKillFocus(int id, int section) = 0;
    virtual void OnDropListCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnCheckBoxCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnDateTimeCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnButtonCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnRadioCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnEllipsisCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnSpinCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;
    virtual void OnSliderCellNotify(int id, long cellType, int col, long row, long code, long param) = 0;

    // --- trees, check-box lists, the splitter ---
    virtual void OnComboTreeDblClk(int id, const std::string& path) = 0;
    virtual void OnComboTreeCheck(int id, const std::string& path, bool checked) = 0;
    virtual void OnListTreeButtonDbl(int id, int item, const std::string& text) = 0;
    virtual void OnListTreeButtonClk(int id, int item, const std::string& text) = 0;
    virtual void OnCheckBoxListClk(int id, int item, bool selected) = 0;
    virtual void OnSplitterPos(int position) = 0;
};
