// How extended grids are laid out, shown, scrolled and selected: what the grids themselves do, by id.
#include "container/families/UGridFamily.h"

#include "sheet/SheetControl.h"

// --- rows and columns ---

bool UGridFamily::UGrid_SetNumberRows(int id, int rows, bool redraw)
{
    return Do(id, &CUGCtrl::SetNumberRows, rows, redraw);
}

int UGridFamily::UGrid_GetNumberRows(int id) { return static_cast<int>(Ask(id, &CUGCtrl::GetNumberRows)); }

bool UGridFamily::UGrid_SetNumberCols(int id, int cols, bool redraw)
{
    return Do(id, &CUGCtrl::SetNumberCols, cols, redraw);
}

int UGridFamily::UGrid_GetNumberCols(int id) { return Ask(id, &CUGCtrl::GetNumberCols); }
bool UGridFamily::UGrid_InsertRow(int id, long row) { return Do(id, &CUGCtrl::InsertRow, row); }
bool UGridFamily::UGrid_AppendRow(int id) { return Do(id, &CUGCtrl::AppendRow); }
bool UGridFamily::UGrid_DeleteRow(int id, int row) { return Do(id, &CUGCtrl::DeleteRow, row); }
bool UGridFamily::UGrid_InsertCol(int id, int col) { return Do(id, &CUGCtrl::InsertCol, col); }
bool UGridFamily::UGrid_AppendCol(int id) { return Do(id, &CUGCtrl::AppendCol); }
bool UGridFamily::UGrid_DeleteCol(int id, int col) { return Do(id, &CUGCtrl::DeleteCol, col); }

bool UGridFamily::UGrid_SortBy(int id, int col, bool ascending)
{
    return WithUGrid(id, [&](CUGCtrl& grid) { grid.SortBy(col, ascending ? 1 : 2); });
}

int UGridFamily::UGrid_GetColTranslation(int id, int col) { return Ask(id, &CUGCtrl::GetColTranslation, col); }

bool UGridFamily::UGrid_SetColTranslation(int id, int col, int dataCol)
{
    return Do(id, &CUGCtrl::SetColTranslation, col, dataCol);
}

// --- sizes ---

bool UGridFamily::UGrid_AdjustComponentSizes(int id) { return WithUGrid(id, Pass(&CUGCtrl::AdjustComponentSizes)); }

bool UGridFamily::UGrid_SetDefColWidth(int id, int width) { return Do(id, &CUGCtrl::SetDefColWidth, width); }
bool UGridFamily::UGrid_SetColWidth(int id, int col, int width) { return Do(id, &CUGCtrl::SetColWidth, col, width); }

int UGridFamily::UGrid_GetColWidth(int id, int col)
{
    return WithUGrid(
        id, [&](CUGCtrl& grid) { return grid.GetColWidth(col); }, -1);
}

bool UGridFamily::UGrid_SetDefRowHeight(int id, int height) { return Do(id, &CUGCtrl::SetDefRowHeight, height); }

bool UGridFamily::UGrid_SetUniformRowHeight(int id, bool uniform)
{
    return Do(id, &CUGCtrl::SetUniformRowHeight, uniform);
}

bool UGridFamily::UGrid_SetRowHeight(int id, int row, int height)
{
    return Do(id, &CUGCtrl::SetRowHeight, row, height);
}

int UGridFamily::UGrid_GetRowHeight(int id, int row)
{
    return WithUGrid(
        id, [&](CUGCtrl& grid) { return grid.GetRowHeight(row); }, -1);
}

bool UGridFamily::UGrid_FitToWindow(int id, int startCol, int endCol)
{
    return Do(id, &CUGCtrl::FitToWindow, startCol, endCol);
}

bool UGridFamily::UGrid_BestFit(int id, int startCol, int endCol, int rowCount, int flags)
{
    return Do(id, &CUGCtrl::BestFit, startCol, endCol, rowCount, flags);
}

bool UGridFamily::UGrid_SetVS_Width(int id, int width) { return Do(id, &CUGCtrl::SetVS_Width, width); }

int UGridFamily::UGrid_GetVS_Width(int id) { return WithUGrid(id, Pass(&CUGCtrl::GetVS_Width), 0); }

bool UGridFamily::UGrid_SetHS_Height(int id, int height) { return Do(id, &CUGCtrl::SetHS_Height, height); }

int UGridFamily::UGrid_GetHS_Height(int id) { return WithUGrid(id, Pass(&CUGCtrl::GetHS_Height), 0); }

// --- headings ---

bool UGridFamily::UGrid_SetTH_NumberRows(int id, int count) { return Do(id, &CUGCtrl::SetTH_NumberRows, count); }

bool UGridFamily::UGrid_SetTH_RowHeight(int id, int row, int height)
{
    return Do(id, &CUGCtrl::SetTH_RowHeight, row, height);
}

bool UGridFamily::UGrid_SetTH_Height(int id, int height) { return Do(id, &CUGCtrl::SetTH_Height, height); }
int UGridFamily::UGrid_GetTH_Height(int id) { return Ask(id, &CUGCtrl::GetTH_Height); }
bool UGridFamily::UGrid_SetSH_NumberCols(int id, int count) { return Do(id, &CUGCtrl::SetSH_NumberCols, count); }

bool UGridFamily::UGrid_SetSH_ColWidth(int id, int col, int width)
{
    return Do(id, &CUGCtrl::SetSH_ColWidth, col, width);
}

bool UGridFamily::UGrid_SetSH_Width(int id, int width) { return Do(id, &CUGCtrl::SetSH_Width, width); }
int UGridFamily::UGrid_GetSH_Width(int id) { return Ask(id, &CUGCtrl::GetSH_Width); }

// --- joined cells ---

bool UGridFamily::UGrid_JoinCells(int id, int startCol, long startRow, int endCol, long endRow)
{
    return Do(id, &CUGCtrl::JoinCells, startCol, startRow, endCol, endRow);
}

bool UGridFamily::UGrid_UnJoinCells(int id, int col, long row) { return Do(id, &CUGCtrl::UnJoinCells, col, row); }
bool UGridFamily::UGrid_EnableJoins(int id, bool on) { return Do(id, &CUGCtrl::EnableJoins, on); }

// --- the current cell and the view ---

int UGridFamily::UGrid_GetCurrentCol(int id) { return Ask(id, &CUGCtrl::GetCurrentCol); }
int UGridFamily::UGrid_GetCurrentRow(int id) { return static_cast<int>(Ask(id, &CUGCtrl::GetCurrentRow)); }
int UGridFamily::UGrid_GetLeftCol(int id) { return Ask(id, &CUGCtrl::GetLeftCol); }
long UGridFamily::UGrid_GetTopRow(int id) { return Ask(id, &CUGCtrl::GetTopRow); }
int UGridFamily::UGrid_GetRightCol(int id) { return Ask(id, &CUGCtrl::GetRightCol); }
long UGridFamily::UGrid_GetBottomRow(int id) { return Ask(id, &CUGCtrl::GetBottomRow); }
bool UGridFamily::UGrid_GotoRow(int id, int row) { return Do(id, &CUGCtrl::GotoRow, row); }
bool UGridFamily::UGrid_GotoCol(int id, int col) { return Do(id, &CUGCtrl::GotoCol, col); }
bool UGridFamily::UGrid_GotoCell(int id, int col, int row) { return Do(id, &CUGCtrl::GotoCell, col, row); }
bool UGridFamily::UGrid_SetTopRow(int id, long row) { return Do(id, &CUGCtrl::SetTopRow, row); }
bool UGridFamily::UGrid_SetLeftCol(int id, int col) { return Do(id, &CUGCtrl::SetLeftCol, col); }
bool UGridFamily::UGrid_HideCurrentCell(int id) { return Do(id, &CUGCtrl::HideCurrentCell); }
bool UGridFamily::UGrid_LockColumns(int id, int count) { return Do(id, &CUGCtrl::LockColumns, count); }
bool UGridFamily::UGrid_LockRows(int id, int count) { return Do(id, &CUGCtrl::LockRows, count); }
bool UGridFamily::UGrid_StartEdit(int id)
{
    return WithUGrid(id, [](CUGCtrl& grid) { return grid.StartEdit() != 1; });
}

// --- selection ---

bool UGridFamily::UGrid_SetMultiSelectMode(int id, int mode) { return Do(id, &CUGCtrl::SetMultiSelectMode, mode); }

bool UGridFamily::UGrid_SetHighlightRow(int id, int mode, bool extend)
{
    return Do(id, &CUGCtrl::SetHighlightRow, mode, extend);
}

bool UGridFamily::UGrid_ClearSelections(int id) { return Do(id, &CUGCtrl::ClearSelections); }
bool UGridFamily::UGrid_Select(int id, int col, long row) { return Do(id, &CUGCtrl::Select, col, row); }

bool UGridFamily::UGrid_SelectRange(int id, int startCol, long startRow, int endCol, long endRow)
{
    return Do(id, &CUGCtrl::SelectRange, startCol, startRow, endCol, endRow);
}

// --- redrawing ---

bool UGridFamily::UGrid_SetPaintMode(int id, int mode) { return Do(id, &CUGCtrl::SetPaintMode, mode); }

bool UGridFamily::UGrid_GetPaintMode(int id)
{
    return WithUGrid(id, [](CUGCtrl& grid) { return grid.GetPaintMode() != 0; });
}

bool UGridFamily::UGrid_SetDoubleBufferMode(int id, int mode) { return Do(id, &CUGCtrl::SetDoubleBufferMode, mode); }
bool UGridFamily::UGrid_RedrawAll(int id) { return Do(id, &CUGCtrl::RedrawAll); }
bool UGridFamily::UGrid_RedrawCell(int id, int col, long row) { return Do(id, &CUGCtrl::RedrawCell, col, row); }
bool UGridFamily::UGrid_RedrawRow(int id, long row) { return Do(id, &CUGCtrl::RedrawRow, row); }
bool UGridFamily::UGrid_RedrawCol(int id, int col) { return Do(id, &CUGCtrl::RedrawCol, col); }

bool UGridFamily::UGrid_RedrawRange(int id, int startCol, long startRow, int endCol, long endRow)
{
    return Do(id, &CUGCtrl::RedrawRange, startCol, startRow, endCol, endRow);
}

bool UGridFamily::UGrid_InvalidateClipBox(int id, bool erase)
{
    return WithUGrid(id, Pass(&CUGCtrl::Invalidate, erase));
}

// --- how cells are shown and scrolled ---

bool UGridFamily::UGrid_SetCurrentCellMode(int id, int mode) { return Do(id, &CUGCtrl::SetCurrentCellMode, mode); }
bool UGridFamily::UGrid_Set3DHeight(int id, int height) { return Do(id, &CUGCtrl::Set3DHeight, height); }
bool UGridFamily::UGrid_SetGridLayout(int id, int layout) { return Do(id, &CUGCtrl::SetGridLayout, layout); }
bool UGridFamily::UGrid_EnableCellOverLap(int id, bool on) { return Do(id, &CUGCtrl::EnableCellOverLap, on); }
bool UGridFamily::UGrid_EnableColSwapping(int id, bool on) { return Do(id, &CUGCtrl::EnableColSwapping, on); }
bool UGridFamily::UGrid_EnableExcelBorders(int id, bool on) { return Do(id, &CUGCtrl::EnableExcelBorders, on); }

bool UGridFamily::UGrid_EnableScrollOnParialCells(int id, bool on)
{
    return Do(id, &CUGCtrl::EnableScrollOnParialCells, on);
}

bool UGridFamily::UGrid_SetVScrollMode(int id, int mode) { return Do(id, &CUGCtrl::SetVScrollMode, mode); }
bool UGridFamily::UGrid_SetHScrollMode(int id, int mode) { return Do(id, &CUGCtrl::SetHScrollMode, mode); }
bool UGridFamily::UGrid_SetBallisticMode(int id, int value) { return Do(id, &CUGCtrl::SetBallisticMode, value); }
bool UGridFamily::UGrid_SetBallisticDelay(int id, int value) { return Do(id, &CUGCtrl::SetBallisticDelay, value); }
bool UGridFamily::UGrid_SetBallisticKeyMode(int id, int value) { return Do(id, &CUGCtrl::SetBallisticKeyMode, value); }

bool UGridFamily::UGrid_SetBallisticKeyDelay(int id, int value)
{
    return Do(id, &CUGCtrl::SetBallisticKeyDelay, value);
}

bool UGridFamily::UGrid_UseHints(int id, bool on) { return Do(id, &CUGCtrl::UseHints, on); }
bool UGridFamily::UGrid_UseVScrollHints(int id, bool on) { return Do(id, &CUGCtrl::UseVScrollHints, on); }
bool UGridFamily::UGrid_UseHScrollHints(int id, bool on) { return Do(id, &CUGCtrl::UseHScrollHints, on); }

// --- sheets and tabs ---

bool UGridFamily::UGrid_SetNumberSheets(int id, int count) { return Do(id, &CUGCtrl::SetNumberSheets, count); }
int UGridFamily::UGrid_GetNumberSheets(int id) { return Ask(id, &CUGCtrl::GetNumberSheets); }

bool UGridFamily::UGrid_SetSheetNumber(int id, int sheet, bool on)
{
    return Do(id, &CUGCtrl::SetSheetNumber, sheet, on);
}

int UGridFamily::UGrid_GetSheetNumber(int id) { return Ask(id, &CUGCtrl::GetSheetNumber); }

bool UGridFamily::UGrid_AddTab(int id, const std::string& label, long tabId)
{
    return Do(id, &CUGCtrl::AddTab, label.c_str(), tabId);
}

bool UGridFamily::UGrid_InsertTab(int id, int position, const std::string& label, long tabId)
{
    return Do(id, &CUGCtrl::InsertTab, position, label.c_str(), tabId);
}

bool UGridFamily::UGrid_DeleteTab(int id, long tabId) { return Do(id, &CUGCtrl::DeleteTab, tabId); }

bool UGridFamily::UGrid_SetTabBackColor(int id, long tabId, COLORREF colour)
{
    return Do(id, &CUGCtrl::SetTabBackColor, tabId, colour);
}

bool UGridFamily::UGrid_SetTabTextColor(int id, long tabId, COLORREF colour)
{
    return Do(id, &CUGCtrl::SetTabTextColor, tabId, colour);
}

bool UGridFamily::UGrid_SetTabWidth(int id, int width) { return Do(id, &CUGCtrl::SetTabWidth, width); }
bool UGridFamily::UGrid_SetCurrentTab(int id, long tabId) { return Do(id, &CUGCtrl::SetCurrentTab, tabId); }
int UGridFamily::UGrid_GetCurrentTab(int id) { return Ask(id, &CUGCtrl::GetCurrentTab); }
