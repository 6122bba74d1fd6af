// Extended grids, with the cell types and the pens of borders that the container makes for them. What they look like
// and where they are scrolled to is in UGridView.cpp, what concerns single cells in UGridCells.cpp, what they tell in
// UGridNotices.cpp.
#pragma once

#include "container/families/GridFamily.h"

class CUGAdvProgressType;
class CUGCell;
class CUGCellType;
class CUGCtrl;

class UGridFamily : public GridFamily
{
public:
    bool UGrid_AddWnd(int x, int y, int cx, int cy, int& id, const std::string&) override;
    bool UGrid_AdjustComponentSizes(int id) override;
    bool UGrid_StartEdit(int id) override;
    bool UGrid_SetNumberRows(int id, int rows, bool redraw) override;
    int UGrid_GetNumberRows(int id) override;
    bool UGrid_SetNumberCols(int id, int cols, bool redraw) override;
    int UGrid_GetNumberCols(int id) override;
    bool UGrid_SetDefColWidth(int id, int width) override;
    bool UGrid_SetColWidth(int id, int col, int width) override;
    int UGrid_GetColWidth(int id, int col) override;
    bool UGrid_SetDefRowHeight(int id, int height) override;
    bool UGrid_SetUniformRowHeight(int id, bool uniform) override;
    bool UGrid_SetRowHeight(int id, int row, int height) override;
    int UGrid_GetRowHeight(int id, int row) override;
    int UGrid_GetCurrentCol(int id) override;
    int UGrid_GetCurrentRow(int id) override;
    int UGrid_GetLeftCol(int id) override;
    long UGrid_GetTopRow(int id) override;
    int UGrid_GetRightCol(int id) override;
    long UGrid_GetBottomRow(int id) override;
    bool UGrid_InsertCol(int id, int col) override;
    bool UGrid_AppendCol(int id) override;
    bool UGrid_DeleteCol(int id, int col) override;
    bool UGrid_InsertRow(int id, long row) override;
    bool UGrid_AppendRow(int id) override;
    bool UGrid_DeleteRow(int id, int row) override;
    bool UGrid_SetTH_NumberRows(int id, int count) override;
    bool UGrid_SetTH_RowHeight(int id, int row, int height) override;
    bool UGrid_SetSH_NumberCols(int id, int count) override;
    bool UGrid_SetSH_ColWidth(int id, int col, int width) override;
    bool UGrid_SortBy(int id, int col, bool ascending) override;
    bool UGrid_SetTH_Height(int id, int height) override;
    int UGrid_GetTH_Height(int id) override;
    bool UGrid_SetSH_Width(int id, int width) override;
    int UGrid_GetSH_Width(int id) override;
    bool UGrid_SetVS_Width(int id, int width) override;
    int UGrid_GetVS_Width(int id) override;
    bool UGrid_SetHS_Height(int id, int height) override;
    int UGrid_GetHS_Height(int id) override;
    bool UGrid_DeleteCell(int id, int col, long row) override;
    int UGrid_GetColTranslation(int id, int col) override;
    bool UGrid_SetColTranslation(int id, int col, int dataCol) override;
    bool UGrid_JoinCells(int id, int startCol, long startRow, int endCol, long endRow) override;
    bool UGrid_UnJoinCells(int id, int col, long row) override;
    bool UGrid_EnableJoins(int id, bool) override;
    bool UGrid_QuickSetText(int id, int col, int row, const std::string& text) override;
    bool UGrid_QuickSetNumber(int id, int col, int row, double value) override;
    bool UGrid_QuickSetMask(int id, int col, int row, const std::string& mask) override;
    bool UGrid_QuickSetLabelText(int id, int col, int row, const std::string& text) override;
    bool UGrid_QuickSetFont(int id, int col, long row, int font) override;
    bool UGrid_QuickSetTextColor(int id, int col, int row, COLORREF) override;
    bool UGrid_QuickSetBackColor(int id, int col, int row, COLORREF) override;
    bool UGrid_QuickSetAlignment(int id, int col, int row, VS_UGCT_ALIGN, VS_UGCT_VALIGN) override;
    bool UGrid_QuickSetBorder(int id, int col, int row, VS_UGCT_BDR) override;
    bool UGrid_QuickSetBorderColor(int id, int col, long row, COLORREF colour, int width, int style) override;
    bool UGrid_QuickSetCellType(int id, int col, int row, long index) override;
    bool UGrid_QuickSetCellTypeEx(int id, int col, int row, long value) override;
    bool UGrid_QuickSetHTextColor(int id, int col, int row, COLORREF) override;
    bool UGrid_QuickSetHBackColor(int id, int col, int row, COLORREF) override;
    bool UGrid_QuickSetBitmap(int id, int col, long row, int index) override;
    bool UGrid_QuickSetRange(int id, int startCol, long startRow, int endCol, long endRow, int cellCol,
                             long cellRow) override;
    bool UGrid_QuickGetText(int id, int col, int row, std::string& text) override;
    bool UGrid_QuickSetParam(int id, int col, long row, long param) override;
    long UGrid_QuickGetParam(int id, int col, long row) override;
    bool UGrid_DuplicateCell(int id, int destCol, long destRow, int srcCol, long srcRow) override;
    bool UGrid_ClearAll(int id, int col, long row) override;
    bool UGrid_SetCurrentCellMode(int id, int mode) override;
    bool UGrid_SetHighlightRow(int id, int mode, bool) override;
    bool UGrid_SetMultiSelectMode(int id, int mode) override;
    bool UGrid_Set3DHeight(int id, int height) override;
    bool UGrid_SetPaintMode(int id, int mode) override;
    bool UGrid_GetPaintMode(int id) override;
    bool UGrid_SetVScrollMode(int id, int mode) override;
    bool UGrid_SetHScrollMode(int id, int mode) override;
    bool UGrid_HideCurrentCell(int id) override;
    bool UGrid_SetBallisticMode(int id, int) override;
    bool UGrid_SetBallisticDelay(int id, int) override;
    bool UGrid_SetBallisticKeyMode(int id, int) override;
    bool UGrid_SetBallisticKeyDelay(int id, int) override;
    bool UGrid_SetGridLayout(int id, int layout) override;
    bool UGrid_SetDoubleBufferMode(int id, int mode) override;
    bool UGrid_LockColumns(int id, int count) override;
    bool UGrid_LockRows(int id, int count) override;
    bool UGrid_EnableCellOverLap(int id, bool) override;
    bool UGrid_EnableColSwapping(int id, bool) override;
    bool UGrid_EnableExcelBorders(int id, bool) override;
    bool UGrid_EnableScrollOnParialCells(int id, bool) override;
    bool UGrid_GotoRow(int id, int row) override;
    bool UGrid_GotoCol(int id, int col) override;
    bool UGrid_GotoCell(int id, int col, int row) override;
    bool UGrid_SetTopRow(int id, long row) override;
    bool UGrid_SetLeftCol(int id, int col) override;
    int UGrid_AddCellType(int id, VS_UGCT kind) override;
    bool UGrid_RemoveCellType(int id, int index) override;
    VS_UGCT UGrid_GetCellType(int id, int index) override;
    bool UGrid_AdvProgress_SetCanAdjust(int id, int index, bool) override;
    bool UGrid_AdvProgress_SetNumberSections(int id, int index, int count) override;
    bool UGrid_AdvProgress_SetSectionPercent(int id, int index, int section, int percent) override;
    bool UGrid_AdvProgress_SetSectionColor(int id, int index, int section, COLORREF) override;
    bool UGrid_AdvProgress_SetGraduationLinePercent(int id, int index, int percent) override;
    bool UGrid_AdvProgress_SetDirection(int id, int index, int direction) override;
    bool UGrid_AdvProgress_SetMargin(int id, int index, int pixels) override;
    bool UGrid_Cell_SetType(int id, int col, long row, int index) override;
    VS_UGCT UGrid_Cell_GetType(int id, int col, long row) override;
    long UGrid_Cell_GetTypeEx(int id, int col, long row) override;
    bool UGrid_Cell_Common_SetTypeEx(int id, int col, long row, VS_UGCT_COMMON, VS_UGCT_ALIGN, VS_UGCT_VALIGN,
                                     bool) override;
    bool UGrid_Cell_DropList_SetTypeEx(int id, int col, long row, bool) override;
    bool UGrid_Cell_Check_SetTypeEx(int id, int col, long row, VS_UGCT_CHECK, bool, bool, bool, bool) override;
    bool UGrid_Cell_Button_SetTypeEx(int id, int col, long row, bool) override;
    bool UGrid_Cell_Arrow_SetTypeEx(int id, int col, long row, VS_UGCT_ARROW) override;
    bool UGrid_Cell_Sort_SetTypeEx(int id, int col, long row, bool) override;
    bool UGrid_Cell_Progress_SetTypeEx(int id, int col, long row, bool) override;
    bool UGrid_Cell_PieData_SetTypeEx(int id, int col, long row, bool) override;
    bool UGrid_Cell_PieChart_SetTypeEx(int id, int col, long row, bool) override;
    bool UGrid_Cell_MultiFont_AddText(int id, int col, long row, const std::string& text, const std::string& face,
                                      int height, int weight, COLORREF colour) override;
    bool UGrid_ClearAllFonts(int id) override;
    int UGrid_AddFont(int id, int size, const std::string& face, int weight) override;
    bool UGrid_RemoveFont(int id, int index) override;
    bool UGrid_SetDefFont(int id, int index) override;
    bool UGrid_RedrawAll(int id) override;
    bool UGrid_RedrawCell(int id, int col, long row) override;
    bool UGrid_RedrawRow(int id, long row) override;
    bool UGrid_RedrawCol(int id, int col) override;
    bool UGrid_RedrawRange(int id, int startCol, long startRow, int endCol, long endRow) override;
    bool UGrid_InvalidateClipBox(int id, bool erase) override;
    bool UGrid_ClearSelections(int id) override;
    bool UGrid_Select(int id, int col, long row) override;
    bool UGrid_SelectRange(int id, int startCol, long startRow, int endCol, long endRow) override;
    bool UGrid_FitToWindow(int id, int startCol, int endCol) override;
    bool UGrid_BestFit(int id, int startCol, int endCol, int rowCount, int flags) override;
    bool UGrid_UseHints(int id, bool) override;
    bool UGrid_UseVScrollHints(int id, bool) override;
    bool UGrid_UseHScrollHints(int id, bool) override;
    bool UGrid_AddTab(int id, const std::string& label, long tabId) override;
    bool UGrid_InsertTab(int id, int position, const std::string& label, long tabId) override;
    bool UGrid_DeleteTab(int id, long tabId) override;
    bool UGrid_SetTabBackColor(int id, long tabId, COLORREF) override;
    bool UGrid_SetTabTextColor(int id, long tabId, COLORREF) override;
    bool UGrid_SetTabWidth(int id, int width) override;
    bool UGrid_SetCurrentTab(int id, long tabId) override;
    int UGrid_GetCurrentTab(int id) override;
    bool UGrid_SetNumberSheets(int id, int count) override;
    int UGrid_GetNumberSheets(int id) override;
    bool UGrid_SetSheetNumber(int id, int sheet, bool) override;
    int UGrid_GetSheetNumber(int id) override;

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

protected:
    UGridFamily();
    ~UGridFamily() override;
    void ForgetPage() override;

private:
    struct Later // a cell type may be running, and a grid that goes may still draw with its pens
    {
        template <class T> void operator()(T* object) const
        {
            DiscardLater([object] { delete object; });
        }
    };
    struct tagUGridCellType
    {
        int grid = -1;
        int index = 0; // by which the grid's cells name it
        VS_UGCT kind = -1;
        std::unique_ptr<CUGCellType, Later> type;
    };
    typedef std::tuple<int, int, COLORREF> PenLook; // style, width, colour

    // The grid's own answer, where it has one; `otherwise` for an id of another kind.
    template <class Call, class Answer = bool> Answer WithUGrid(int id, Call call, Answer otherwise = false) const
    {
        return With<CUGCtrl>(id, WT_UGrid, call, otherwise);
    }
    template <class Answer, class... Parameters, class... Values>
    Answer Ask(int id, Answer (CUGCtrl::*call)(Parameters...), const Values&... values) const // -1: another kind
    {
        return WithUGrid(
            id, [&](CUGCtrl& grid) { return (grid.*call)(values...); }, Answer(-1));
    }
    // False when the grid answers 1; its refusals and the rest count as done.
    template <class... Parameters, class... Values>
    bool Do(int id, int (CUGCtrl::*call)(Parameters...), const Values&... values) const
    {
        return WithUGrid(id, [&](CUGCtrl& grid) { return (grid.*call)(values...) != 1; });
    }

    // Reads a cell, lets `change` have it, writes it.
    template <class Change> bool ChangeCell(int id, int col, long row, Change change) const; // 1 as Do
    template <class Change>
    bool ChangeAnyCell(int id, int col, long row, Change change) const; // also one never written
    bool ChangeTypeEx(int id, int col, long row, long set, long clear = 0) const;

    void UGrid_Flush(int id);
    void UGrid_Forget(int id);
    std::vector<tagUGridCellType>::iterator FindCellType(int id, int index);
    void UGrid_RemoveCellTypeByWndID(int id);
    template <class... Parameters, class... Values>
    bool AskProgress(int id, int index, int (CUGAdvProgressType::*set)(Parameters...), const Values&... values);
    void UGrid_DeleteBorderPen();

    std::vector<tagUGridCellType> m_vecUGridCellType; // of all grids
    std::map<PenLook, std::unique_ptr<CPen, Later>> m_borderPens;
};
