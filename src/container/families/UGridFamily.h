// Extended grids. Still to come.
#pragma once

#include "container/families/GridFamily.h"

class CUGCell;

class UGridFamily : public GridFamily
{
public:
    bool UGrid_AddWnd(int x, int y, int cx, int cy, int& id, const std::string&) override { return false; }
    bool UGrid_AdjustComponentSizes(int id) override { return false; }
    bool UGrid_StartEdit(int id) override { return false; }
    bool UGrid_SetNumberRows(int id, int rows, bool redraw) override { return false; }
    int UGrid_GetNumberRows(int id) override { return -1; }
    bool UGrid_SetNumberCols(int id, int cols, bool redraw) override { return false; }
    int UGrid_GetNumberCols(int id) override { return -1; }
    bool UGrid_SetDefColWidth(int id, int width) override { return false; }
    bool UGrid_SetColWidth(int id, int col, int width) override { return false; }
    int UGrid_GetColWidth(int id, int col) override { return -1; }
    bool UGrid_SetDefRowHeight(int id, int height) override { return false; }
    bool UGrid_SetUniformRowHeight(int id, bool uniform) override { return false; }
    bool UGrid_SetRowHeight(int id, int row, int height) override { return false; }
    int UGrid_GetRowHeight(int id, int row) override { return -1; }
    int UGrid_GetCurrentCol(int id) override { return -1; }
    int UGrid_GetCurrentRow(int id) override { return -1; }
    int UGrid_GetLeftCol(int id) override { return -1; }
    long UGrid_GetTopRow(int id) override { return -1; }
    int UGrid_GetRightCol(int id) override { return -1; }
    long UGrid_GetBottomRow(int id) override { return -1; }
    bool UGrid_InsertCol(int id, int col) override { return false; }
    bool UGrid_AppendCol(int id) override { return false; }
    bool UGrid_DeleteCol(int id, int col) override { return false; }
    bool UGrid_InsertRow(int id, long row) override { return false; }
    bool UGrid_AppendRow(int id) override { return false; }
    bool UGrid_DeleteRow(int id, int row) override { return false; }
    bool UGrid_SetTH_NumberRows(int id, int count) override { return false; }
    bool UGrid_SetTH_RowHeight(int id, int row, int height) override { return false; }
    bool UGrid_SetSH_NumberCols(int id, int count) override { return false; }
    bool UGrid_SetSH_ColWidth(int id, int col, int width) override { return false; }
    bool UGrid_SortBy(int id, int col, bool ascending) override { return false; }
    bool UGrid_SetTH_Height(int id, int height) override { return false; }
    int UGrid_GetTH_Height(int id) override { return -1; }
    bool UGrid_SetSH_Width(int id, int width) override { return false; }
    int UGrid_GetSH_Width(int id) override { return -1; }
    bool UGrid_SetVS_Width(int id, int width) override { return false; }
    int UGrid_GetVS_Width(int id) override { return 0; }
    bool UGrid_SetHS_Height(int id, int height) override { return false; }
    int UGrid_GetHS_Height(int id) override { return 0; }
    bool UGrid_DeleteCell(int id, int col, long row) override { return false; }
    int UGrid_GetColTranslation(int id, int col) override { return -1; }
    bool UGrid_SetColTranslation(int id, int col, int dataCol) override { return false; }
    bool UGrid_JoinCells(int id, int startCol, long startRow, int endCol, long endRow) override { return false; }
    bool UGrid_UnJoinCells(int id, int col, long row) override { return false; }
    bool UGrid_EnableJoins(int id, bool) override { return false; }
    bool UGrid_QuickSetText(int id, int col, int row, const std::string& text) override { return false; }
    bool UGrid_QuickSetNumber(int id, int col, int row, double value) override { return false; }
    bool UGrid_QuickSetMask(int id, int col, int row, const std::string& mask) override { return false; }
    bool UGrid_QuickSetLabelText(int id, int col, int row, const std::string& text) override { return false; }
    bool UGrid_QuickSetFont(int id, int col, long row, int font) override { return false; }
    bool UGrid_QuickSetTextColor(int id, int col, int row, COLORREF) override { return false; }
    bool UGrid_QuickSetBackColor(int id, int col, int row, COLORREF) override { return false; }
    bool UGrid_QuickSetAlignment(int id, int col, int row, VS_UGCT_ALIGN, VS_UGCT_VALIGN) override { return false; }
    bool UGrid_QuickSetBorder(int id, int col, int row, VS_UGCT_BDR) override { return false; }
    bool UGrid_QuickSetBorderColor(int id, int col, long row, COLORREF colour, int width, int style) override
    {
        return false;
    }
    bool UGrid_QuickSetCellType(int id, int col, int row, long index) override { return false; }
    bool UGrid_QuickSetCellTypeEx(int id, int col, int row, long value) override { return false; }
    bool UGrid_QuickSetHTextColor(int id, int col, int row, COLORREF) override { return false; }
    bool UGrid_QuickSetHBackColor(int id, int col, int row, COLORREF) override { return false; }
    bool UGrid_QuickSetBitmap(int id, int col, long row, int index) override { return false; }
    bool UGrid_QuickSetRange(int id, int startCol, long startRow, int endCol, long endRow, int cellCol,
                             long cellRow) override
    {
        return false;
    }
    bool UGrid_QuickGetText(int id, int col, int row, std::string& text) override { return false; }
    bool UGrid_QuickSetParam(int id, int col, long row, long param) override { return false; }
    long UGrid_QuickGetParam(int id, int col, long row) override { return 0; }
    bool UGrid_DuplicateCell(int id, int destCol, long destRow, int srcCol, long srcRow) override { return false; }
    bool UGrid_ClearAll(int id, int col, long row) override { return false; }
    bool UGrid_SetCurrentCellMode(int id, int mode) override { return false; }
    bool UGrid_SetHighlightRow(int id, int mode, bool) override { return false; }
    bool UGrid_SetMultiSelectMode(int id, int mode) override { return false; }
    bool UGrid_Set3DHeight(int id, int height) override { return false; }
    bool UGrid_SetPaintMode(int id, int mode) override { return false; }
    bool UGrid_GetPaintMode(int id) override { return false; }
    bool UGrid_SetVScrollMode(int id, int mode) override { return false; }
    bool UGrid_SetHScrollMode(int id, int mode) override { return false; }
    bool UGrid_HideCurrentCell(int id) override { return false; }
    bool UGrid_SetBallisticMode(int id, int) override { return false; }
    bool UGrid_SetBallisticDelay(int id, int) override { return false; }
    bool UGrid_SetBallisticKeyMode(int id, int) override { return false; }
    bool UGrid_SetBallisticKeyDelay(int id, int) override { return false; }
    bool UGrid_SetGridLayout(int id, int layout) override { return false; }
    bool UGrid_SetDoubleBufferMode(int id, int mode) override { return false; }
    bool UGrid_LockColumns(int id, int count) override { return false; }
    bool UGrid_LockRows(int id, int count) override { return false; }
    bool UGrid_EnableCellOverLap(int id, bool) override { return false; }
    bool UGrid_EnableColSwapping(int id, bool) override { return false; }
    bool UGrid_EnableExcelBorders(int id, bool) override { return false; }
    bool UGrid_EnableScrollOnParialCells(int id, bool) override { return false; }
    bool UGrid_GotoRow(int id, int row) override { return false; }
    bool UGrid_GotoCol(int id, int col) override { return false; }
    bool UGrid_GotoCell(int id, int col, int row) override { return false; }
    bool UGrid_SetTopRow(int id, long row) override { return false; }
    bool UGrid_SetLeftCol(int id, int col) override { return false; }
    int UGrid_AddCellType(int id, VS_UGCT kind) override { return -1; }
    bool UGrid_RemoveCellType(int id, int index) override { return false; }
    VS_UGCT UGrid_GetCellType(int id, int index) override { return index >= 0 && index <= 3 ? index : -1; }
    bool UGrid_AdvProgress_SetCanAdjust(int id, int index, bool) override { return false; }
    bool UGrid_AdvProgress_SetNumberSections(int id, int index, int count) override { return false; }
    bool UGrid_AdvProgress_SetSectionPercent(int id, int index, int section, int percent) override { return false; }
    bool UGrid_AdvProgress_SetSectionColor(int id, int index, int section, COLORREF) override { return false; }
    bool UGrid_AdvProgress_SetGraduationLinePercent(int id, int index, int percent) override { return false; }
    bool UGrid_AdvProgress_SetDirection(int id, int index, int direction) override { return false; }
    bool UGrid_AdvProgress_SetMargin(int id, int index, int pixels) override { return false; }
    bool UGrid_Cell_SetType(int id, int col, long row, int index) override { return false; }
    VS_UGCT UGrid_Cell_GetType(int id, int col, long row) override { return -1; }
    long UGrid_Cell_GetTypeEx(int id, int col, long row) override { return -1; }
    bool UGrid_Cell_Common_SetTypeEx(int id, int col, long row, VS_UGCT_COMMON, VS_UGCT_ALIGN, VS_UGCT_VALIGN,
                                     bool) override
    {
        return false;
    }
    bool UGrid_Cell_DropList_SetTypeEx(int id, int col, long row, bool) override { return false; }
    bool UGrid_Cell_Check_SetTypeEx(int id, int col, long row, VS_UGCT_CHECK, bool, bool, bool, bool) override
    {
        return false;
    }
    bool UGrid_Cell_Button_SetTypeEx(int id, int col, long row, bool) override { return false; }
    bool UGrid_Cell_Arrow_SetTypeEx(int id, int col, long row, VS_UGCT_ARROW) override { return false; }
    bool UGrid_Cell_Sort_SetTypeEx(int id, int col, long row, bool) override { return false; }
    bool UGrid_Cell_Progress_SetTypeEx(int id, int col, long row, bool) override { return false; }
    bool UGrid_Cell_PieData_SetTypeEx(int id, int col, long row, bool) override { return false; }
    bool UGrid_Cell_PieChart_SetTypeEx(int id, int col, long row, bool) override { return false; }
    bool UGrid_Cell_MultiFont_AddText(int id, int col, long row, const std::string& text, const std::string& face,
                                      int height, int weight, COLORREF colour) override
    {
        return false;
    }
    bool UGrid_ClearAllFonts(int id) override { return false; }
    int UGrid_AddFont(int id, int size, const std::string& face, int weight) override { return 0; }
    bool UGrid_RemoveFont(int id, int index) override { return false; }
    bool UGrid_SetDefFont(int id, int index) override { return false; }
    bool UGrid_RedrawAll(int id) override { return false; }
    bool UGrid_RedrawCell(int id, int col, long row) override { return false; }
    bool UGrid_RedrawRow(int id, long row) override { return false; }
    bool UGrid_RedrawCol(int id, int col) override { return false; }
    bool UGrid_RedrawRange(int id, int startCol, long startRow, int endCol, long endRow) override { return false; }
    bool UGrid_InvalidateClipBox(int id, bool erase) override { return false; }
    bool UGrid_ClearSelections(int id) override { return false; }
    bool UGrid_Select(int id, int col, long row) override { return false; }
    bool UGrid_SelectRange(int id, int startCol, long startRow, int endCol, long endRow) override { return false; }
    bool UGrid_FitToWindow(int id, int startCol, int endCol) override { return false; }
    bool UGrid_BestFit(int id, int startCol, int endCol, int rowCount, int flags) override { return false; }
    bool UGrid_UseHints(int id, bool) override { return false; }
    bool UGrid_UseVScrollHints(int id, bool) override { return false; }
    bool UGrid_UseHScrollHints(int id, bool) override { return false; }
    bool UGrid_AddTab(int id, const std::string& label, long tabId) override { return false; }
    bool UGrid_InsertTab(int id, int position, const std::string& label, long tabId) override { return false; }
    bool UGrid_DeleteTab(int id, long tabId) override { return false; }
    bool UGrid_SetTabBackColor(int id, long tabId, COLORREF) override { return false; }
    bool UGrid_SetTabTextColor(int id, long tabId, COLORREF) override { return false; }
    bool UGrid_SetTabWidth(int id, int width) override { return false; }
    bool UGrid_SetCurrentTab(int id, long tabId) override { return false; }
    int UGrid_GetCurrentTab(int id) override { return -1; }
    bool UGrid_SetNumberSheets(int id, int count) override { return false; }
    int UGrid_GetNumberSheets(int id) override { return -1; }
    bool UGrid_SetSheetNumber(int id, int sheet, bool) override { return false; }
    int UGrid_GetSheetNumber(int id) override { return -1; }

    // --- what the grids tell, each with its window first ---
    virtual void OnSetup(HWND grid);
    virtual void OnReset(HWND grid);
    virtual void OnSheetSetup(HWND grid, int sheet);
    virtual void OnLClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed);
    virtual void OnRClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed);
    virtual void OnDClicked(HWND grid, int col, long row, RECT*, POINT*, int processed);
    virtual void OnMouseMove(HWND grid, int col, long row, POINT*, UINT flags, int processed);
    virtual void OnTH_LClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed);
    virtual void OnTH_RClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed);
    virtual void OnTH_DClicked(HWND grid, int col, long row, RECT*, POINT*, int processed);
    virtual void OnSH_LClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed);
    virtual void OnSH_RClicked(HWND grid, int col, long row, int updn, RECT*, POINT*, int processed);
    virtual void OnSH_DClicked(HWND grid, int col, long row, RECT*, POINT*, int processed);
    virtual void OnCB_LClicked(HWND grid, int updn, RECT*, POINT*, int processed);
    virtual void OnCB_RClicked(HWND grid, int updn, RECT*, POINT*, int processed);
    virtual void OnCB_DClicked(HWND grid, RECT*, POINT*, int processed);
    virtual void OnKeyDown(HWND grid, UINT* key, int processed);
    virtual void OnKeyUp(HWND grid, UINT* key, int processed);
    virtual void OnCharDown(HWND grid, UINT* key, int processed);
    virtual void OnGetCell(HWND, int, long, CUGCell*) {} // the cells' values are the grid's own
    virtual void OnSetCell(HWND, int, long, CUGCell*) {}
    virtual int OnCellTypeNotify(HWND grid, long cellType, int col, long row, long code, long param); // whether known
    virtual int OnEditStart(HWND, int, long, CWnd**) { return TRUE; }
    virtual int OnEditVerify(HWND, int, long, CWnd*, UINT*) { return TRUE; }
    virtual int OnEditFinish(HWND, int, long, CWnd*, const char*, int) { return TRUE; }
    virtual int OnEditContinue(HWND, int, long, int*, long*) { return TRUE; }
    virtual void OnTabSelected(HWND grid, int tab);
    virtual COLORREF OnGetDefBackColor(HWND, int section)
    {
        return GetSysColor(section == 1 ? COLOR_WINDOW : COLOR_BTNFACE);
    }
    virtual void OnSetFocus(HWND grid, int section);
    virtual void OnKillFocus(HWND, int, CWnd*) {} // the next one tells it
    virtual void OnKillFocus(HWND grid, int section);
};
