// Grids, each in its scroll frame, and pop-up grids without one. What concerns single cells is in GridCells.cpp.
#pragma once

#include "container/families/CellNotes.h"
#include "container/families/TitleFamily.h"
#include "grid/CellRange.h"
#include "grid/IGridNotifyMsg.h"

class CGridCtrl;
class GridCustomScrollFrame;

class GridFamily : public TitleFamily, public IGridNotifyMsg
{
public:
    bool Grid_AddWnd(int x, int y, int cx, int cy, int& id, const std::string&) override;
    bool Grid_AddAsTooltip(int& id) override;
    bool Grid_SetPosTooltip(int id, int x, int y, int cx, int cy, bool hide) override;
    bool Grid_IsAppendFrame(int id, bool append) override;
    bool Grid_Frame_UseGridScroll(int id, bool use) override;
    bool Grid_Frame_SetStaticColor(int id, COLORREF) override;
    bool Grid_Frame_SetScrollColor(int id, COLORREF) override;
    bool Grid_Frame_HideScrollBar(int id, int bar, bool hide) override;
    bool Grid_GetTotalSize(int id, int& width, int& height) override;
    void Grid_InvalidateWnd(int id, bool erase) override;
    bool Grid_SetGridBkColor(int id, COLORREF) override;
    bool Grid_SetGridLines(int id, int) override;
    bool Grid_SetGridLineColor(int id, COLORREF colour) override;
    bool Grid_SetTextColor(int id, COLORREF) override;
    bool Grid_SetTextBkColor(int id, COLORREF) override;
    bool Grid_SetFixedTextColor(int id, COLORREF) override;
    bool Grid_SetFixedBkColor(int id, COLORREF) override;
    bool Grid_SetSelColor(int id, COLORREF colour) override;
    bool Grid_SetEditable(int id, bool) override;
    bool Grid_SetSortedGoHead(int id, bool) override;
    bool Grid_SetAllCellReadOnly(int id, bool) override;
    bool Grid_SetRowReadOnly(int id, int row, bool) override;
    bool Grid_SetColReadOnly(int id, int col, bool) override;
    bool Grid_SetCellReadOnly(int id, int row, int col, bool) override;
    bool Grid_SetFixRowGradientBK(int id, bool use, COLORREF from, COLORREF to, int gradient) override;
    bool Grid_SetColumnType(int id, int col, VSL_GridColType) override;
    bool Grid_SetArrowDisplayType(int id, int) override;
    bool Grid_SetArrowDisplayRow(int id, int) override;
    bool Grid_SetArrowColor(int id, COLORREF colour) override;
    void Grid_SetFlateHead(int id, int) override;
    void Grid_SetFixCellBordLineColor(int id, COLORREF light, COLORREF dark) override;
    bool Grid_SetHeaderSort(int id, bool) override;
    bool Grid_SetNonSortColWidth(int id, int) override;
    bool Grid_EnableSelectFixedColumn(int id) override;
    bool Grid_EnableSelectFixedColumn(int id, bool) override;
    bool Grid_SortItems(int id, int col, int ascending) override;
    bool Grid_SetListMode(int id, bool) override;
    bool Grid_SetSingleRowSelection(int id, bool) override;
    bool Grid_SetSingleColSelection(int id, bool) override;
    bool Grid_EnableSelection(int id, bool) override;
    bool Grid_SetRowResize(int id, bool) override;
    bool Grid_SetColumnResize(int id, bool) override;
    bool Grid_SetAutoSizeStyle(int id, int) override;
    bool Grid_IsCellSelected(int id, int row, int col) override;
    bool Grid_SelectRows(int id, int row) override;
    bool Grid_SelectColumn(int id, int col) override;
    bool Grid_SetCrossSelected(int id, bool) override;
    bool Grid_SetCrossSelectedRange(int id, int row, int col, bool, bool, bool) override;
    bool Grid_SetAlternationNoFixedCellClr(int id, COLORREF, COLORREF) override;
    bool Grid_SetRowCount(int id, int) override;
    int Grid_GetRowCount(int id) override;
    bool Grid_SetColumnCount(int id, int) override;
    int Grid_GetColumnCount(int id) override;
    bool Grid_SetFixedRowCount(int id, int) override;
    int Grid_GetFixedRowCount(int id) override;
    bool Grid_SetFixedColumnCount(int id, int) override;
    int Grid_GetFixedColumnCount(int id) override;
    bool Grid_SetRowHeight(int id, int index, int size) override;
    int Grid_GetRowHeight(int id, int row) override;
    bool Grid_SetColumnWidth(int id, int index, int size) override;
    int Grid_GetColumnWidth(int id, int col) override;
    bool Grid_Clean(int id) override;
    bool Grid_CleanNonFixedCell(int id) override;
    bool Grid_AutoSize(int id, int flags) override;
    bool Grid_AutoSizeColumn(int id, int col, int flags, bool) override;
    bool Grid_AutoSizeColumns(int id, int flags) override;
    bool Grid_AutoSizeRow(int id, int row, bool) override;
    bool Grid_MergeFixedCells(int id, int, int, int, int, int, int) override;
    bool Grid_UnMergeAllFixedCells(int id) override;
    bool Grid_SetCellType(int id, int row, int col, int type) override;
    bool Grid_CellCheck_SetCheck(int id, int row, int col, bool) override;
    bool Grid_CellCheck_GetCheck(int id, int row, int col, bool& checked) override;
    bool Grid_CellPercent_SetVal(int id, int row, int col, std::string text, double total, double shown) override;
    bool Grid_CellPercent_SetAttr(int id, int row, int col, COLORREF text, COLORREF back, COLORREF barFrom,
                                  COLORREF barTo, int gradient) override;
    bool Grid_CellCombo_SetStyle(int id, int row, int col, int style) override;
    bool Grid_CellCombo_AddItem(int id, int row, int col, const std::string& text) override;
    bool Grid_CellCombo_ResetContent(int id, int row, int col) override;
    bool Grid_SetImage(int id, int row, int col, int image) override;
    bool Grid_SetHideStr(int id, int row, int col, const std::string&) override;
    std::string Grid_GetHideStr(int id, int row, int col) override;
    bool Grid_SetItem(int id, int row, int col, COLORREF back, COLORREF text, const std::string&, int align) override;
    bool Grid_SetItemUrl(int id, int row, int col, const std::string& url) override;
    bool Grid_SetMultiLineItem(int id, int row, int col, COLORREF back, COLORREF text, const std::string&,
                               int align) override;
    bool Grid_SetItemTitleTip(int id, int row, int col, const std::string& title, const std::string& content) override;
    bool Grid_SetItemText(int id, int row, int col, const std::string&) override;
    bool Grid_SetItemText2(int id, int row, int col, const std::string&, int align) override;
    bool Grid_SetMultiLineItemText2(int id, int row, int col, const std::string&, int align) override;
    std::string Grid_GetItemText(int id, int row, int col) override;
    bool Grid_SetFixedRowFont(int id, int size, const std::string& face) override;
    bool Grid_SetNonFixedRowFont(int id, int size, const std::string& face) override;
    bool Grid_SetCellFont(int id, int row, int col, int size, const std::string& face, bool bold, bool italic,
                          bool underline) override;
    bool Grid_SetFocusCell(int id, int row, int col) override;
    bool Grid_GetFocusCell(int id, int& row, int& col) override;
    bool Grid_GetCellFromPt(int id, int x, int y, int& row, int& col) override;
    bool Grid_GetVisibleNonFixed(int id, int& firstRow, int& firstCol, int& lastRow, int& lastCol) override;
    void Grid_SetGridFrameColor(int id, BOOL draw, COLORREF) override;
    void Grid_SetFixedTopLeftColor(int id, BOOL, COLORREF) override;

protected:
    GridFamily();
    void ForgetPage() override;
    template <class Call, class Answer = bool> Answer WithGrid(int id, Call call, Answer otherwise = false) const
    {
        return With<CGridCtrl>(id, WT_Grid, call, otherwise);
    }
    VSL_GridColType Grid_GetColumnType(int id, int col) const;
    bool Grid_GetItemUrl(int id, int row, int col, std::string& url) const;

    void LButtonClkNotify(CGridCtrl*, int row, int col) override;
    void LButtonDblClkNotify(CGridCtrl*, const CString& text, int row, int col) override;
    void ManualResizeColNotify(CGridCtrl*, int, int) override {}
    void SelectChangedNotify(CGridCtrl*, int row, int col) override;
    void CheckCellClicked(CGridCtrl*) override;
    void ComboCellSelChange(CGridCtrl*, int row, int col, const std::string& text) override;
    void CellEndEdit(CGridCtrl*, const std::string& editor, int row, int col, const std::string& text) override;

private:
    template <class T, class Call> bool WithCell(int id, int row, int col, Call) const; // false for another class
    CGridCtrl* Grid_GetWnd(int id) const;

    void Grid_Init(CGridCtrl&);
    void Grid_ResetFonts(int id);
    CImageList* CellImages();
    void Grid_Flush(int id);
    void Grid_Forget(int id);
    GridCustomScrollFrame* Grid_GetFrame(int id) const;
    template <class Call> bool WithFrame(int id, Call) const;
    void Grid_Frame_ScrollHome(int id);

    const std::string* FindNote(int id, int row, int col, CellNotes::Kind) const; // null: the cell carries none
    void LeaveToLink(int id, int row, int col);
    static void SetReadOnly(CGridCtrl&, const CCellRange&, bool readOnly);

    static int s_nextFrameID;
    CImageList m_imgList;             // of all cells
    std::map<int, CellNotes> m_notes; // by grid
    std::map<int, std::map<int, VSL_GridColType>> m_mapGridColType;
};
