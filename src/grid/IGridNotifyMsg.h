// What happens to a grid, told as calls. Set with CGridCtrl::SetGridNotifyMsg.
#pragma once

#include "ZAMCommon.h"

class CGridCtrl;

class AFX_EXT_CLASS IGridNotifyMsg
{
public:
    IGridNotifyMsg() = default;
    IGridNotifyMsg(const IGridNotifyMsg&) {}
    IGridNotifyMsg& operator=(const IGridNotifyMsg&) { return *this; }
    virtual ~IGridNotifyMsg() = default;

    virtual void LButtonClkNotify(CGridCtrl* grid, int row, int col) = 0; // released; the cell where it was pressed
    virtual void LButtonDblClkNotify(CGridCtrl* grid, const CString& text, int row, int col) = 0;
    virtual void ManualResizeColNotify(CGridCtrl* grid, int col, int width) = 0;
    virtual void SelectChangedNotify(CGridCtrl* grid, int row, int col) = 0; // follows each GRIDN_SELCHANGED
    virtual void CheckCellClicked(CGridCtrl* grid) = 0;
    virtual void ComboCellSelChange(CGridCtrl* grid, int row, int col, const std::string& text) = 0;
    // editor: "EDIT", "COMBO" or "DATETIME"
    virtual void CellEndEdit(CGridCtrl* grid, const std::string& editor, int row, int col, const std::string& text) = 0;
};
