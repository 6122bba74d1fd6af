// What IZAMContainer offers of kinds of windows that are still to come. Each operation fails as it would for an id that
// names no such window. A kind that is built takes its block out of here.
#pragma once

#include "container/IZAMContainer.h"

// Answers calls for window kinds with constants: false from bool methods, -1 or 0 from numeric
// ones, an empty string, or nothing from void ones. The class declares no data, so no call changes
// the result of another and the order of calls does not matter. Reference arguments are left
// unwritten, so a caller must check the result before it uses what it passed in. UGrid_GetCellType
// is the one body that reads an argument. Since override is on every method, a signature that
// drifts from IZAMContainer stops the build instead of quietly adding a second, unrelated method.
class AwaitedFamilies : public IZAMContainer
{
public:
    // --- The pop-up menu ---
    bool InitContainerMenu(const std::string&, int) override { return false; }
    // The suffix is part of the name that override has to match. The Windows headers define
    // AppendMenu as a macro that turns into AppendMenuA or AppendMenuW, so a declaration written
    // without the suffix would change its name with the character set of the build.
    bool AppendMenuA(int, int, const std::string&, bool, bool, bool, int) override { return false; }
    // Works without an earlier InitContainerMenu, because that call leaves nothing behind. A
    // sequence of init, append and track gets false at every step, and a caller may stop at the
    // first.
    bool AppendSeparator(int) override { return false; }
    // Returns at once. No menu loop is entered, so code after the call runs without the user
    // having chosen anything, and false must not be read as a choice.
    bool TrackPopupMenu(int, int, int) override { return false; }
    // The result is a number, not a flag: -1 is non-zero and counts as true in a plain if. Compare
    // it with -1 before handing it on as the number of a menu.
    int AppendChildMenu(int, const std::string&) override { return -1; }
    // Being void, this gives the caller no sign that nothing happened. The bool results of the
    // neighbouring menu calls are where a failure shows.
    void SetDisplayMode(int) override {}
    void RadioMenuItem(int, bool) override {}
    // -1 is also what the Win32 function CheckMenuItem gives for an item that does not exist,
    // while its unchecked state is 0. A caller that compares with 0 or with -1 can therefore tell
    // the two apart.
    int CheckMenuItem(int, bool) override { return -1; }
    bool CheckMenuRadioItem(int, int, int) override { return false; }
    // As with the Win32 function of this name, -1 stands for an item that is not there and 0 would
    // be the enabled state. Changing this to 0 would make a missing item look like an enabled one.
    int EnableMenuItem(int, bool) override { return -1; }
    int SetAlpha(int) override { return -1; }
    bool SetSelectDisableMode(bool) override { return false; }
    bool SetMenuTitle(const std::string&, bool) override { return false; }
    bool SetMenuTitleColor(COLORREF, COLORREF, COLORREF) override { return false; }
    // False comes back whether or not SetMenuTitle was called before, since no title is ever kept
    // here. Cleanup code should not treat it as a reason to try again.
    bool RemoveMenuTitle() override { return false; }
    bool SetMenuText(int, const std::string&) override { return false; }
    bool SetMenuImg(int, int) override { return false; }

    // --- Workbooks and pictures ---
    std::string ContainerSaveExcel(const std::string&, const std::string&) override { return {}; }
    // Does not open or empty the clipboard, so what another program put there stays. There is no
    // result to show this.
    void ContainerClipboard(int) override {}

    // --- Workbooks of grids ---
    std::string Grid_SaveAsExcel(const std::string&, std::string&, const std::string&) override { return {}; }

    // --- Extended grids ---
    bool UGrid_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    // No size is computed and no window is moved. Layout code that calls this after a resize can
    // go on without waiting for a repaint.
    bool UGrid_AdjustComponentSizes(int) override { return false; }
    // No edit begins, so the caller must not wait for one to end after a false result.
    bool UGrid_StartEdit(int) override { return false; }
    bool UGrid_SetNumberRows(int, int, bool) override { return false; }
    // -1 keeps a missing grid apart from one with 0 rows. A signed loop, i = 0 while i < -1, makes
    // no pass. Converted to a 32-bit unsigned type the same value becomes 4294967295, so test it
    // before using it as a size.
    int UGrid_GetNumberRows(int) override { return -1; }
    bool UGrid_SetNumberCols(int, int, bool) override { return false; }
    int UGrid_GetNumberCols(int) override { return -1; }
    bool UGrid_SetDefColWidth(int, int) override { return false; }
    bool UGrid_SetColWidth(int, int, int) override { return false; }
    // Test this before adding widths up: three columns at -1 each would give a total of -3 and
    // shift everything placed after them.
    int UGrid_GetColWidth(int, int) override { return -1; }
    bool UGrid_SetDefRowHeight(int, int) override { return false; }
    bool UGrid_SetUniformRowHeight(int, bool) override { return false; }
    bool UGrid_SetRowHeight(int, int, int) override { return false; }
    int UGrid_GetRowHeight(int, int) override { return -1; }
    // -1 lies below the first index when counting from 0, so using it directly as an index into a
    // vector would reach outside the vector.
    int UGrid_GetCurrentCol(int) override { return -1; }
    int UGrid_GetCurrentRow(int) override { return -1; }
    // Together with UGrid_GetRightCol this gives the pair -1 and -1, which is not an empty range.
    // A loop from left to right with <= would run once, with column -1, and right - left + 1 gives
    // 1. Check one of the two before looping.
    int UGrid_GetLeftCol(int) override { return -1; }
    // Rows come back as long here, although UGrid_GetCurrentRow returns int. Both have 32 bits on
    // Windows but are distinct types, and an overriding method must return the type of the base
    // method.
    long UGrid_GetTopRow(int) override { return -1; }
    int UGrid_GetRightCol(int) override { return -1; }
    long UGrid_GetBottomRow(int) override { return -1; }
    bool UGrid_InsertCol(int, int) override { return false; }
    bool UGrid_AppendCol(int) override { return false; }
    bool UGrid_DeleteCol(int, int) override { return false; }
    // The row is a long here and an int in UGrid_DeleteRow. The compiler treats the two as
    // different parameter types even where they have equal size, so evening them out in this class
    // alone would break the match with the interface.
    bool UGrid_InsertRow(int, long) override { return false; }
    bool UGrid_AppendRow(int) override { return false; }
    bool UGrid_DeleteRow(int, int) override { return false; }
    bool UGrid_SetTH_NumberRows(int, int) override { return false; }
    bool UGrid_SetTH_RowHeight(int, int, int) override { return false; }
    bool UGrid_SetSH_NumberCols(int, int) override { return false; }
    bool UGrid_SetSH_ColWidth(int, int, int) override { return false; }
    bool UGrid_SortBy(int, int, bool) override { return false; }
    bool UGrid_SetTH_Height(int, int) override { return false; }
    // Gives -1, unlike UGrid_GetVS_Width and UGrid_GetHS_Height, which give 0. Code that sums
    // these sizes has to handle this one separately.
    int UGrid_GetTH_Height(int) override { return -1; }
    bool UGrid_SetSH_Width(int, int) override { return false; }
    int UGrid_GetSH_Width(int) override { return -1; }
    bool UGrid_SetVS_Width(int, int) override { return false; }
    // 0 lets the value go straight into a layout sum: a width of 300 less 0 stays 300, where -1
    // would make it 301. The price is that the result alone does not show whether a grid exists.
    int UGrid_GetVS_Width(int) override { return 0; }
    bool UGrid_SetHS_Height(int, int) override { return false; }
    int UGrid_GetHS_Height(int) override { return 0; }
    bool UGrid_DeleteCell(int, int, long) override { return false; }
    // -1 cannot be mistaken for a translated column counted from 0. Returning the column that was
    // passed in would instead look like a grid whose columns are in their first order.
    int UGrid_GetColTranslation(int, int) override { return -1; }
    bool UGrid_SetColTranslation(int, int, int) override { return false; }
    // Since no join is recorded, a later UGrid_UnJoinCells returns false as well. The two calls
    // need not be paired.
    bool UGrid_JoinCells(int, int, long, int, long) override { return false; }
    bool UGrid_UnJoinCells(int, int, long) override { return false; }
    bool UGrid_EnableJoins(int, bool) override { return false; }
    // The text is not looked at, so an empty string and a long one get the same answer, and row or
    // column numbers out of range are not told apart from good ones.
    bool UGrid_QuickSetText(int, int, int, const std::string&) override { return false; }
    bool UGrid_QuickSetNumber(int, int, int, double) override { return false; }
    bool UGrid_QuickSetMask(int, int, int, const std::string&) override { return false; }
    bool UGrid_QuickSetLabelText(int, int, int, const std::string&) override { return false; }
    bool UGrid_QuickSetFont(int, int, long, int) override { return false; }
    bool UGrid_QuickSetTextColor(int, int, int, COLORREF) override { return false; }
    bool UGrid_QuickSetBackColor(int, int, int, COLORREF) override { return false; }
    bool UGrid_QuickSetAlignment(int, int, int, VS_UGCT_ALIGN, VS_UGCT_VALIGN) override { return false; }
    bool UGrid_QuickSetBorder(int, int, int, VS_UGCT_BDR) override { return false; }
    // Here the third argument is a long, while the border call above takes an int in that place.
    // Copying one signature to the other would no longer override anything and the build would
    // stop.
    bool UGrid_QuickSetBorderColor(int, int, long, COLORREF, int, int) override { return false; }
    bool UGrid_QuickSetCellType(int, int, int, long) override { return false; }
    bool UGrid_QuickSetCellTypeEx(int, int, int, long) override { return false; }
    bool UGrid_QuickSetHTextColor(int, int, int, COLORREF) override { return false; }
    bool UGrid_QuickSetHBackColor(int, int, int, COLORREF) override { return false; }
    bool UGrid_QuickSetBitmap(int, int, long, int) override { return false; }
    bool UGrid_QuickSetRange(int, int, long, int, long, int, long) override { return false; }
    // The string is not cleared. If a loop reuses one string for many cells, it still holds the
    // text from before the call, and the false result is the only sign of that.
    bool UGrid_QuickGetText(int, int, int, std::string&) override { return false; }
    bool UGrid_QuickSetParam(int, int, long, long) override { return false; }
    // 0 has no bits set, so a caller that tests the value as a mask finds every flag off. It is
    // also an ordinary value, so it cannot prove that the call failed.
    long UGrid_QuickGetParam(int, int, long) override { return 0; }
    bool UGrid_DuplicateCell(int, int, long, int, long) override { return false; }
    bool UGrid_ClearAll(int, int, long) override { return false; }
    bool UGrid_SetCurrentCellMode(int, int) override { return false; }
    bool UGrid_SetHighlightRow(int, int, bool) override { return false; }
    bool UGrid_SetMultiSelectMode(int, int) override { return false; }
    bool UGrid_Set3DHeight(int, int) override { return false; }
    bool UGrid_SetPaintMode(int, int) override { return false; }
    // False serves both as the failure answer and as a possible setting. A caller that saves this
    // value to restore it later with UGrid_SetPaintMode would get false from that call too, and
    // nothing is changed.
    bool UGrid_GetPaintMode(int) override { return false; }
    bool UGrid_SetVScrollMode(int, int) override { return false; }
    bool UGrid_SetHScrollMode(int, int) override { return false; }
    bool UGrid_HideCurrentCell(int) override { return false; }
    bool UGrid_SetBallisticMode(int, int) override { return false; }
    bool UGrid_SetBallisticDelay(int, int) override { return false; }
    bool UGrid_SetBallisticKeyMode(int, int) override { return false; }
    bool UGrid_SetBallisticKeyDelay(int, int) override { return false; }
    bool UGrid_SetGridLayout(int, int) override { return false; }
    bool UGrid_SetDoubleBufferMode(int, int) override { return false; }
    bool UGrid_LockColumns(int, int) override { return false; }
    bool UGrid_LockRows(int, int) override { return false; }
    bool UGrid_EnableCellOverLap(int, bool) override { return false; }
    bool UGrid_EnableColSwapping(int, bool) override { return false; }
    bool UGrid_EnableExcelBorders(int, bool) override { return false; }
    // The spelling has to stay as it is in the interface. If the name were altered here alone,
    // override would have no base method to match and the class would not compile.
    bool UGrid_EnableScrollOnParialCells(int, bool) override { return false; }
    bool UGrid_GotoRow(int, int) override { return false; }
    bool UGrid_GotoCol(int, int) override { return false; }
    bool UGrid_GotoCell(int, int, int) override { return false; }
    bool UGrid_SetTopRow(int, long) override { return false; }
    bool UGrid_SetLeftCol(int, int) override { return false; }
    // The index that would come back from an added type is replaced by -1. UGrid_RemoveCellType
    // accepts that value like any other and returns false, so cleanup after a failed add does no
    // harm.
    int UGrid_AddCellType(int, VS_UGCT) override { return -1; }
    bool UGrid_RemoveCellType(int, int) override { return false; }
    // Ignores its first argument and answers from the index alone. An index from 0 to 3 comes back
    // unchanged, and anything else gives -1: 3 gives 3, while 4 and -5 both give -1. Both ends of
    // the range are included. A result of 0 or more therefore does not show that the grid exists.
    // VS_UGCT accepts an int here without a cast, which C++ does not allow for an enum type.
    VS_UGCT UGrid_GetCellType(int, int index) override { return index >= 0 && index <= 3 ? index : -1; }
    bool UGrid_AdvProgress_SetCanAdjust(int, int, bool) override { return false; }
    bool UGrid_AdvProgress_SetNumberSections(int, int, int) override { return false; }
    // The numbers are not checked, so sections that add up to more than 100 get the same false as
    // any others. The result says nothing about which argument was wrong.
    bool UGrid_AdvProgress_SetSectionPercent(int, int, int, int) override { return false; }
    bool UGrid_AdvProgress_SetSectionColor(int, int, int, COLORREF) override { return false; }
    bool UGrid_AdvProgress_SetGraduationLinePercent(int, int, int) override { return false; }
    bool UGrid_AdvProgress_SetDirection(int, int, int) override { return false; }
    bool UGrid_AdvProgress_SetMargin(int, int, int) override { return false; }
    bool UGrid_Cell_SetType(int, int, long, int) override { return false; }
    // Unlike UGrid_GetCellType, this has no range that succeeds: whatever the column and row, the
    // answer is -1.
    VS_UGCT UGrid_Cell_GetType(int, int, long) override { return -1; }
    // Compare with -1 before testing single bits. As a two's complement number -1 has every bit
    // set, so an expression such as value & 4 gives 4 and each flag would seem to be on.
    long UGrid_Cell_GetTypeEx(int, int, long) override { return -1; }
    // The alignment arguments and the flag are dropped without a look at how they combine. False
    // therefore does not mean that a particular combination was refused.
    bool UGrid_Cell_Common_SetTypeEx(int, int, long, VS_UGCT_COMMON, VS_UGCT_ALIGN, VS_UGCT_VALIGN, bool) override {
            return false; }
    bool UGrid_Cell_DropList_SetTypeEx(int, int, long, bool) override { return false; }
    bool UGrid_Cell_Check_SetTypeEx(int, int, long, VS_UGCT_CHECK, bool, bool, bool, bool) override { return false; }
    bool UGrid_Cell_Button_SetTypeEx(int, int, long, bool) override { return false; }
    bool UGrid_Cell_Arrow_SetTypeEx(int, int, long, VS_UGCT_ARROW) override { return false; }
    bool UGrid_Cell_Sort_SetTypeEx(int, int, long, bool) override { return false; }
    bool UGrid_Cell_Progress_SetTypeEx(int, int, long, bool) override { return false; }
    bool UGrid_Cell_PieData_SetTypeEx(int, int, long, bool) override { return false; }
    bool UGrid_Cell_PieChart_SetTypeEx(int, int, long, bool) override { return false; }
    bool UGrid_Cell_MultiFont_AddText(int, int, long, const std::string&, const std::string&, int, int, COLORREF)
            override { return false; }
    // Clearing leaves the outcome of UGrid_AddFont unchanged, since neither method keeps a list of
    // fonts.
    bool UGrid_ClearAllFonts(int) override { return false; }
    // Returns 0 where UGrid_AddCellType returns -1. A test for a negative result does not catch
    // this case, and the 0 must not be taken as proof that a font was stored.
    int UGrid_AddFont(int, int, const std::string&, int) override { return 0; }
    bool UGrid_RemoveFont(int, int) override { return false; }
    bool UGrid_SetDefFont(int, int) override { return false; }
    // Nothing is painted or marked for painting. Calls made in a row, as after a batch of cell
    // changes, cost no more than the call itself.
    bool UGrid_RedrawAll(int) override { return false; }
    bool UGrid_RedrawCell(int, int, long) override { return false; }
    bool UGrid_RedrawRow(int, long) override { return false; }
    bool UGrid_RedrawCol(int, int) override { return false; }
    bool UGrid_RedrawRange(int, int, long, int, long) override { return false; }
    bool UGrid_InvalidateClipBox(int, bool) override { return false; }
    bool UGrid_ClearSelections(int) override { return false; }
    bool UGrid_Select(int, int, long) override { return false; }
    bool UGrid_SelectRange(int, int, long, int, long) override { return false; }
    bool UGrid_FitToWindow(int, int, int) override { return false; }
    bool UGrid_BestFit(int, int, int, int, int) override { return false; }
    bool UGrid_UseHints(int, bool) override { return false; }
    bool UGrid_UseVScrollHints(int, bool) override { return false; }
    bool UGrid_UseHScrollHints(int, bool) override { return false; }
    bool UGrid_AddTab(int, const std::string&, long) override { return false; }
    bool UGrid_InsertTab(int, int, const std::string&, long) override { return false; }
    bool UGrid_DeleteTab(int, long) override { return false; }
    bool UGrid_SetTabBackColor(int, long, COLORREF) override { return false; }
    bool UGrid_SetTabTextColor(int, long, COLORREF) override { return false; }
    bool UGrid_SetTabWidth(int, int) override { return false; }
    bool UGrid_SetCurrentTab(int, long) override { return false; }
    // -1 stays apart from tab 0. Passing it on to UGrid_SetCurrentTab, as code that saves and
    // restores a tab might do, gives false and changes nothing.
    int UGrid_GetCurrentTab(int) override { return -1; }
    bool UGrid_SetNumberSheets(int, int) override { return false; }
    // Counts sheets with -1 as failure, so the last index worked out as count - 1 would be -2.
    // Test the count first.
    int UGrid_GetNumberSheets(int) override { return -1; }
    bool UGrid_SetSheetNumber(int, int, bool) override { return false; }
    int UGrid_GetSheetNumber(int) override { return -1; }

    // --- Charts ---
    bool Chart_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    // This and the three void calls after it give no result. A caller learns that there is no
    // chart from the false of Chart_AddWnd or of another bool method.
    void Chart_SetShowChartShift(int, bool) override {}
    void Chart_SetShiftIconEnable(int, int, bool) override {}
    void Chart_SetCheckBoxSelect(int, int, bool) override {}
    void Chart_LastUpDateCheckBoxSeries(int) override {}
    // Takes a plain int reference, so the caller needs a variable and cannot pass a literal. The
    // variable keeps its earlier value: set to -1 beforehand, it is still -1 afterwards.
    bool Chart_AddAsTooltip(int&) override { return false; }
    bool Chart_SetPosTooltip(int, int, int, int, int, bool) override { return false; }
    bool Chart_EnableKeyDownMsg(int, bool) override { return false; }
    bool Chart_SetBackColor(int, COLORREF) override { return false; }
    bool Chart_SetBackGradient(int, COLORREF, COLORREF, int) override { return false; }
    bool Chart_SetPanEnabled(int, bool) override { return false; }
    bool Chart_SetZoomEnabled(int, bool) override { return false; }
    bool Chart_SetZoomRectColor(int, COLORREF) override { return false; }
    bool Chart_EnableShowBorder(int, bool) override { return false; }
    bool Chart_SetBorderColor(int, COLORREF) override { return false; }
    // False does not mean that the chart was already empty. Code that clears a chart before
    // filling it should stop here and not go on to add series.
    bool Chart_RemoveAllSeries(int) override { return false; }
    bool Chart_RemoveSerie(int, int) override { return false; }
    // An empty chart would have 0 series, which is why the failure value is -1. Adding 1 to it to
    // get a next number gives 0, which looks valid, so check before doing arithmetic.
    int Chart_GetSeriesCount(int) override { return -1; }
    // No switch is stored. A caller that turns refresh off, changes several things and turns it on
    // again has nothing to restore if it leaves halfway.
    bool Chart_EnableRefresh(int, bool) override { return false; }
    // The path is not opened, so no file is created and an existing file of that name keeps its
    // contents. Do not read the file back after a false result.
    bool Chart_SaveAsBmp(int, const std::string&) override { return false; }
    bool Chart_SetLegendVisable(int, bool) override { return false; }
    bool Chart_SetLegendFont(int, int, const std::string&) override { return false; }
    bool Chart_LegendDockSide(int, int) override { return false; }
    bool Chart_UndockLegend(int, int, int) override { return false; }
    bool Chart_SetLegendTransparent(int, bool) override { return false; }
    bool Chart_SetLegendHorizontalMode(int, bool) override { return false; }
    bool Chart_SetLegendBackColor(int, COLORREF) override { return false; }
    bool Chart_SetLegendTextColor(int, COLORREF) override { return false; }
    bool Chart_EnableLegendShadow(int, bool) override { return false; }
    bool Chart_SetLegendShadowColor(int, COLORREF) override { return false; }
    bool Chart_SetLegendShadowDepth(int, int) override { return false; }
    bool Chart_SetTitle(int, const std::string&) override { return false; }
    bool Chart_SetTitleColor(int, COLORREF) override { return false; }
    bool Chart_SetTitleFont(int, int, const std::string&, bool, bool, bool) override { return false; }
    bool Chart_CreateAxis(int, int, int) override { return false; }
    bool Chart_SetGridVisable(int, int, bool) override { return false; }
    bool Chart_SetGridColor(int, int, COLORREF) override { return false; }
    bool Chart_SetAxisLableVisable(int, int, bool) override { return false; }
    bool Chart_SetAxisLableColor(int, int, COLORREF) override { return false; }
    bool Chart_SetAxisLableFont(int, int, int, const std::string&) override { return false; }
    bool Chart_SetAxisLableText(int, int, const std::string&) override { return false; }
    bool Chart_AxisEnableScrollBar(int, int, bool) override { return false; }
    bool Chart_SetAxisAutoHideScrollBar(int, int, bool) override { return false; }
    bool Chart_SetAxisVisible(int, int, bool) override { return false; }
    bool Chart_SetAxisMinMax(int, int, double, double) override { return false; }
    // Both doubles keep what the caller had in them. Starting from 0.0 and 100.0, they are still
    // 0.0 and 100.0 afterwards, which looks like a real range. Variables that were never set stay
    // unset, so read them only after true.
    bool Chart_GetAxisMinMax(int, int, double&, double&) override { return false; }
    // If the caller starts its variable at 0.0, it is still 0.0 on return. Look at the bool before
    // dividing an axis range by it.
    bool Chart_GetAxisTickIncrement(int, int, double&) override { return false; }
    bool Chart_SetAxisPanZoomEnabled(int, int, bool) override { return false; }
    // Neither the automatic setting nor the limits of Chart_SetAxisMinMax are kept, so one cannot
    // override the other and their order has no effect.
    bool Chart_SetAxisAutomatic(int, int, bool) override { return false; }
    bool Chart_SetAxisAutomaticMode(int, int, int) override { return false; }
    bool Chart_SetAxisColor(int, int, COLORREF) override { return false; }
    bool Chart_SetAxisTextColor(int, int, COLORREF) override { return false; }
    bool Chart_SetAxisFont(int, int, int, const std::string&) override { return false; }
    bool Chart_SetAxisDiscrete(int, int, bool) override { return false; }
    bool Chart_SetAxisAppendUnit(int, int, bool, const std::string&) override { return false; }
    bool Chart_EnableAxisSlopeFont(int, int, bool) override { return false; }
    bool Chart_SetAxisSlopeDegree(int, int, int) override { return false; }
    bool Chart_EnableAxisCustomTick(int, int, bool) override { return false; }
    bool Chart_SetAxisActiveSeries(int, int, int) override { return false; }
    bool Chart_SetNormalTickIncrement(int, int, bool, double) override { return false; }
    bool Chart_SetTimeTickIncrement(int, int, bool, int, int) override { return false; }
    bool Chart_SetTimeTickLabelFormat(int, int, bool, const std::string&) override { return false; }
    bool Chart_SetTimeReferenceTick(int, int, double) override { return false; }
    bool Chart_ShowCrossHairCursor(int, COLORREF, COLORREF, COLORREF, COLORREF, bool) override { return false; }
    bool Chart_HideCrossHairCursor(int) override { return false; }
    // The int reference stays unwritten, so no series number is produced. Using the old value in
    // Chart_AddXYPoint still gives false, but the failure is then noticed once per point instead
    // of once.
    bool Chart_CreateXYPointSeries(int, int&, int, bool, bool) override { return false; }
    bool Chart_AddXYPoint(int, int, double, double) override { return false; }
    bool Chart_GetXYPoint(int, int, UINT, double&, double&) override { return false; }
    bool Chart_AddXYPointAttUserData(int, int, double, double, const std::string&) override { return false; }
    // Neither pointer is followed and the count is not read. Null arrays, a count of 0 and filled
    // arrays all take the same path, and the arrays remain the caller's to free.
    bool Chart_AddXYPoints(int, int, double*, double*, int) override { return false; }
    // No listener is remembered, so registering twice or leaving out the matching
    // Chart_UnRegisterXYPointMouseListener has no effect.
    bool Chart_RegisterXYPointMouseListener(int, int) override { return false; }
    bool Chart_UnRegisterXYPointMouseListener(int, int) override { return false; }
    bool Chart_RemoveXYPointFromBegin(int, int, UINT) override { return false; }
    bool Chart_RemoveXYPointFromEnd(int, int, UINT) override { return false; }
    bool Chart_CreateCandlestickSerie(int, int&, bool, bool) override { return false; }
    bool Chart_AddCandlestickPoint(int, int, double, double, double, double, double) override { return false; }
    bool Chart_AddCandlestickPointAttUserData(int, int, double, double, double, double, double, const std::string&)
            override { return false; }
    bool Chart_RegisterCandlestickPointMouseListener(int, int) override { return false; }
    bool Chart_UnRegisterCandlestickPointMouseListener(int, int) override { return false; }
    bool Chart_SetCandlestickWidth(int, int, int) override { return false; }
    bool Chart_SetCandlestickEmptyColor(int, int, COLORREF) override { return false; }
    bool Chart_RemoveCandlestickPointFromBegin(int, int, UINT) override { return false; }
    bool Chart_RemoveCandlestickPointFromEnd(int, int, UINT) override { return false; }
    bool Chart_CreateGanttSerie(int, int&, bool, bool) override { return false; }
    bool Chart_AddGanttPoint(int, int, double, double, double) override { return false; }
    bool Chart_CreateStrapSerie(int, int&, bool, bool) override { return false; }
    bool Chart_AddStrapPoint(int, int, double, double, double) override { return false; }
    bool Chart_SetSeriesVisible(int, int, bool) override { return false; }
    bool Chart_SetSeriesName(int, int, const std::string&) override { return false; }
    bool Chart_GetSeriesName(int, int, std::string&) override { return false; }
    bool Chart_SetSeriesColor(int, int, COLORREF) override { return false; }
    bool Chart_EnableSeriesShadow(int, int, bool) override { return false; }
    bool Chart_SetSeriesShadowColor(int, int, COLORREF) override { return false; }
    bool Chart_SetSeriesShadowDepth(int, int, int) override { return false; }
    int Chart_GetSeriesPointsCount(int, int) override { return -1; }
    // The point keeps its old coordinates: (10, 20) before the call is (10, 20) after it. Anything
    // placed at that point without checking the result would land on a stale position.
    bool Chart_ValueToScreen(int, int, double, double, CPoint&) override { return false; }
    bool Chart_SetPointType(int, int, int) override { return false; }
    bool Chart_SetPointSize(int, int, int, int) override { return false; }
    bool Chart_SetPointBorderColor(int, int, COLORREF) override { return false; }
    bool Chart_SetLineWidth(int, int, int) override { return false; }
    bool Chart_SetLineSmooth(int, int, bool) override { return false; }
    bool Chart_SetLinePenStyle(int, int, int) override { return false; }
    bool Chart_SetFixedPointSize(int, int, int, int) override { return false; }
    bool Chart_SetFixedPointColor(int, int, COLORREF) override { return false; }
    bool Chart_SetFixedBorderColor(int, int, COLORREF) override { return false; }
    bool Chart_SetFixedPointType(int, int, int) override { return false; }
    bool Chart_SetFixedLineWidth(int, int, int) override { return false; }
    bool Chart_SetFixedLineSmooth(int, int, bool) override { return false; }
    bool Chart_SetFixedLinePenStyle(int, int, int) override { return false; }
    bool Chart_SetBarBorderColor(int, int, COLORREF) override { return false; }
    bool Chart_SetBarBorderWidth(int, int, int) override { return false; }
    bool Chart_SetBarWidth(int, int, int) override { return false; }
    bool Chart_ShowBarGradient(int, int, bool) override { return false; }
    bool Chart_SetBarGradient(int, int, COLORREF, int) override { return false; }
    bool Chart_SetNegativeColor(int, int, COLORREF, COLORREF) override { return false; }
    bool Chart_SetBarStacked(int, int, bool) override { return false; }
    // There are two ways out of this method, the returned number and the int reference. The first
    // is -1 and the second is untouched, so neither holds a usable group.
    int Chart_GetBarGroupId(int, int, int&) override { return -1; }
    bool Chart_SetBarGroupId(int, int, int) override { return false; }
    bool Chart_SetBarInterSpace(int, int, int) override { return false; }
    bool Chart_SetBarBaseLine(int, int, bool, double) override { return false; }
    bool Chart_SetBarBalloonLabel(int, int, UINT, const std::string&) override { return false; }
    bool Chart_SetShow3DBar(int, int, bool, int) override { return false; }
    // The twelve colours share one type, so the compiler cannot notice two of them in the wrong
    // order. When the list is edited, compare it place by place with the interface; override
    // checks only the number and types.
    bool Chart_Set3DBarColor(int, int, bool, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF, COLORREF,
            COLORREF, COLORREF, COLORREF, COLORREF, COLORREF) override { return false; }
    bool Chart_SetBarHorizontal(int, int, bool) override { return false; }
    bool Chart_SetSurFillStyle(int, int, int) override { return false; }
    bool Chart_SetSurHorizontal(int, int, bool) override { return false; }
    bool Chart_SetGanttBorderColor(int, int, COLORREF) override { return false; }
    bool Chart_SetGanttBorderWidth(int, int, int) override { return false; }
    bool Chart_SetGanttBarWidth(int, int, int) override { return false; }
    bool Chart_ShowGanttGradient(int, int, bool) override { return false; }
    bool Chart_SetGanttGradient(int, int, COLORREF, int) override { return false; }
    bool Chart_EnableShowStrapBorder(int, int, bool) override { return false; }
    bool Chart_SetStrapBorderColor(int, int, COLORREF) override { return false; }
    bool Chart_SetStrapBorderWidth(int, int, int) override { return false; }

    // --- Vertical charts ---
    bool VChart_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool VChart_SetTitle(int, const std::string&) override { return false; }
    // Returns an item number where the neighbouring methods return bool, so true and false do not
    // apply: -1 would pass as true. VChart_RemoveItem accepts that -1 and answers false.
    int VChart_AddItem(int, const std::string&, double, COLORREF, COLORREF, bool) override { return -1; }
    bool VChart_RemoveItem(int, int) override { return false; }
    bool VChart_RemoveAllItem(int) override { return false; }
    bool VChart_SetMaxItemCount(int, int) override { return false; }
    // The two limits are not compared, so a lower limit above the upper one is neither refused
    // separately nor swapped.
    bool VChart_SetMinMax(int, double, double, int) override { return false; }
    bool VChart_SetAutomatic(int, bool) override { return false; }
    bool VChart_SetGradientType(int, VSL_Gradient) override { return false; }
    bool VChart_SetGridLineColor(int, COLORREF) override { return false; }
    bool VChart_SetGridLineType(int, VSL_VChart_GridLine) override { return false; }
    bool VChart_SetBkColor(int, COLORREF) override { return false; }
    bool VChart_SetTitleTextColor(int, COLORREF) override { return false; }
    bool VChart_SetUserTextColor(int, COLORREF) override { return false; }
    bool VChart_SetRulerTextColor(int, COLORREF) override { return false; }
    bool VChart_SetShowTextValueColor(int, COLORREF) override { return false; }
    bool VChart_SetAxisFrameColor(int, COLORREF) override { return false; }
    bool VChart_SetAxisFrameWidth(int, int) override { return false; }
    bool VChart_SetAscOrDescFlag(int, int) override { return false; }
    bool VChart_SetRedraw(int, bool) override { return false; }
    bool VChart_SetBarWidth(int, int) override { return false; }
    bool VChart_SetBarIntervalSize(int, int) override { return false; }

    // --- Pies ---
    bool Pie_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool Pie_InsertItem(int, const std::string&, const std::string&, double, COLORREF) override { return false; }
    bool Pie_RemoveItem(int, const std::string&) override { return false; }
    bool Pie_RemoveAllItem(int) override { return false; }
    // The other pie calls name an element by string, and this one turns such a string into a
    // number. With no elements held here, every string gives -1, the empty one included.
    int Pie_GetElementID(int, const std::string&) override { return -1; }
    // The string is left as it was and not emptied. Testing it for emptiness does not show whether
    // something is selected; the bool has to be tested first.
    bool Pie_GetSelectedElement(int, std::string&) override { return false; }
    bool Pie_SetSelectedElement(int, const std::string&) override { return false; }
    bool Pie_SaveAsBmp(int, const std::string&) override { return false; }
    bool Pie_SetBackgrndColor(int, COLORREF) override { return false; }
    bool Pie_EnableBkColorGradient(int, bool) override { return false; }
    bool Pie_SetLabelColor(int, COLORREF) override { return false; }
    bool Pie_SetLabelBoxColor(int, COLORREF) override { return false; }
    bool Pie_SetItemHighlightColor(int, COLORREF) override { return false; }
    bool Pie_EnableTooltip(int, bool) override { return false; }
    bool Pie_SetToolTipColor(int, COLORREF, COLORREF) override { return false; }
    bool Pie_ShowPercentages(int, bool) override { return false; }
    bool Pie_ShowPieLable(int, bool) override { return false; }
    bool Pie_ShowPieTitle(int, bool) override { return false; }
    bool Pie_SetTitleColor(int, COLORREF) override { return false; }
    bool Pie_DockTitle(int, int) override { return false; }
    bool Pie_UnDockTitle(int, int, int) override { return false; }
    bool Pie_SetLabelFont(int, int, const std::string&) override { return false; }
    bool Pie_SetTitleFont(int, int, const std::string&, bool) override { return false; }
    bool Pie_SetPieChartStyle(int, int) override { return false; }
    bool Pie_SetPieChartTitle(int, const std::string&) override { return false; }
    bool Pie_UpdateItemValue(int, const std::string&, double) override { return false; }
    bool Pie_UpdateItemLabel(int, const std::string&, const std::string&) override { return false; }
    bool Pie_UpdateItemColor(int, const std::string&, COLORREF) override { return false; }
    bool Pie_SetStartAngle(int, float) override { return false; }
    bool Pie_SetInclineAngle(int, float) override { return false; }
    bool Pie_SetDepth(int, float) override { return false; }
    bool Pie_SetDistanceIndex(int, const std::string&, int) override { return false; }
    bool Pie_SetDistanceIndexAll(int, int) override { return false; }
    bool Pie_SetElementTransparency(int, const std::string&, float) override { return false; }
    bool Pie_SetElementTransparencyAll(int, float) override { return false; }
    bool Pie_SetHorizontalOffset(int, int) override { return false; }
    bool Pie_SortElements(int, bool) override { return false; }
    bool Pie_SortToOrginalOrder(int) override { return false; }
    bool Pie_SetElementGradientLight(int, const std::string&, float) override { return false; }
    bool Pie_SetElementGradientDark(int, const std::string&, float) override { return false; }
    bool Pie_SetElementGradientLightAll(int, float) override { return false; }
    bool Pie_SetElementGradientDarkAll(int, float) override { return false; }
    bool Pie_SetBackGroundGradientLight(int, float) override { return false; }
    bool Pie_SetBackGroundGradientDark(int, float) override { return false; }
    // The int -1 becomes the float -1.0f, which is represented exactly, so comparing the result
    // with -1 works without a tolerance. Pie_GetElementGrDark behaves the same way.
    float Pie_GetElementGrLight(int, const std::string&) override { return -1; }
    float Pie_GetElementGrDark(int, const std::string&) override { return -1; }

    // --- Web pages ---
    bool Web_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool Web_Navigate(int, const std::string&) override { return false; }
    bool Web_EnablePopNoIEWindow(int, bool) override { return false; }
    // False is also the answer for a page that is not silent. Code that needs to know whether the
    // page exists has to remember the result of Web_AddWnd.
    bool Web_GetSilent(int) override { return false; }
    bool Web_SetSilent(int, bool) override { return false; }

    // --- Editors ---
    bool Edit_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool Edit_EnableMessageNotify(int, bool, bool, bool) override { return false; }
    bool Edit_EnableFocusMessageNotify(int, bool, bool) override { return false; }
    bool Edit_ShowBorder(int, bool) override { return false; }
    bool Edit_SetAutoWrap(int, bool) override { return false; }
    bool Edit_ShowClientEdge(int, bool) override { return false; }
    bool Edit_SetSingleLine(int, bool) override { return false; }
    bool Edit_SetLimitText(int, int) override { return false; }
    // A text read earlier into the same string survives the call. Clear the string first if the
    // code after it does not look at the result.
    bool Edit_GetWindowText(int, std::string&) override { return false; }
    bool Edit_AddAsTooltip(int&) override { return false; }
    bool Edit_SetPosTooltip(int, int, int, int, int, bool) override { return false; }
    bool Edit_ShowToolbar(int, bool) override { return false; }
    bool Edit_ShowRuler(int, bool) override { return false; }
    // The Windows header windowsx.h defines a macro with this very name and two parameters. If it
    // is included ahead of this class, the macro replaces the declaration before the compiler sees
    // it, so the macro has to be undefined first.
    bool Edit_SetReadOnly(int, bool) override { return false; }
    bool Edit_EnableWindow(int, bool) override { return false; }
    bool Edit_DoExtraAttribute(int, int, bool, bool) override { return false; }
    // Text is dropped and not queued for a later window. The caller still has it, and must add it
    // again once it has an editor that answers true.
    bool Edit_AddText(int, const std::string&, COLORREF, int, const std::string&, bool, bool, bool) override { return
            false; }
    bool Edit_SetVScollPos(int, const std::string&) override { return false; }
    bool Edit_AddLink(int, const std::string&, const std::string&, COLORREF, int, const std::string&, bool, bool,
            bool) override { return false; }
    bool Edit_SetWindowText(int, const std::string&, COLORREF, int, const std::string&) override { return false; }
    bool Edit_ClearText(int) override { return false; }
    bool Edit_SetLineSpacing(int, unsigned int) override { return false; }
    bool Edit_SetBkColor(int, COLORREF) override { return false; }
    // Width and height are not set to 0. A caller that uses them to place the editor should give
    // them starting values or leave the placing out when this returns false.
    bool Edit_GetReqSize(int, int&, int&) override { return false; }
    bool Edit_SetDigitalOnly(int, bool) override { return false; }
    bool Edit_SetVScrollToTextPos(int, int) override { return false; }

    // --- Combo boxes ---
    bool Combo_AddWnd(int, int, int, int, int&, bool) override { return false; }
    // Matches CB_ERR, the -1 with which Win32 combo boxes report an error. 0 would be wrong as a
    // failure value, because it is the index of the first entry.
    int Combo_AddString(int, const std::string&) override { return -1; }
    int Combo_InsertString(int, int, const std::string&) override { return -1; }
    bool Combo_DeleteString(int, int) override { return false; }
    bool Combo_ResetContent(int) override { return false; }
    // -1 is also what a Win32 combo box answers when no entry matches. Code that adds a string
    // after an unsuccessful search will reach Combo_AddString and get -1 there as well.
    int Combo_FindString(int, int, const std::string&) override { return -1; }
    bool Combo_SelectString(int, int, const std::string&) override { return false; }
    bool Combo_EnableFocusMsg(int, int) override { return false; }
    bool Combo_EnableEditChangeMsg(int, int) override { return false; }
    // A Win32 combo box reports a missing selection with the same -1, so this result alone does
    // not separate that case from a missing window. Combo_GetCount does: it would give 0 or more
    // for a window that exists.
    int Combo_GetCurSel(int) override { return -1; }
    bool Combo_SetCurSel(int, int) override { return false; }
    int Combo_GetCount(int) override { return -1; }
    bool Combo_GetLBText(int, int, std::string&) override { return false; }
    bool Combo_GetWindowText(int, std::string&) override { return false; }
    bool Combo_SetDroppedWidth(int, int) override { return false; }
    bool Combo_SetItemHeight(int, int, int) override { return false; }
    // The only signature in this class that takes a CString. A std::string does not turn into one
    // by itself, so callers have to convert, and the type cannot be changed here without changing
    // the interface.
    bool Combo_SetFont(int, int, const CString&) override { return false; }

    // --- Combo boxes with check boxes ---
    bool CheckCombo_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool CheckCombo_EnableUpDownMsg(int, int) override { return false; }
    int CheckCombo_AddString(int, const std::string&) override { return -1; }
    int CheckCombo_GetCurSel(int) override { return -1; }
    // Returns int, whereas Combo_SetCurSel returns bool. Written as a plain condition, the -1
    // would count as success, so it needs an explicit comparison.
    int CheckCombo_SetCurSel(int, int) override { return -1; }
    bool CheckCombo_ResetContent(int) override { return false; }
    bool CheckCombo_GetLBText(int, int, std::string&) override { return false; }
    bool CheckCombo_SetCheck(int, int, bool) override { return false; }
    // False means unchecked as well as failed. Counting the checked entries through this method
    // gives 0 in either case.
    bool CheckCombo_GetCheck(int, int) override { return false; }
    int CheckCombo_GetCount(int) override { return -1; }
    bool CheckCombo_CheckAll(int, bool) override { return false; }
    bool CheckCombo_SetItemHeight(int, int, int) override { return false; }

    // --- Check boxes ---
    bool Check_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    // A caller that stores this false as the user's choice would save an unchecked box that was
    // never shown. Check first that Check_AddWnd returned true.
    bool Check_GetCheck(int) override { return false; }
    bool Check_SetCheck(int, bool) override { return false; }
    bool Check_SetWindowText(int, const std::string&) override { return false; }
    bool Check_SetTransparent(int, bool) override { return false; }
    bool Check_SetTextColor(int, COLORREF) override { return false; }
    bool Check_SetBkColor(int, COLORREF) override { return false; }

    // --- Radio buttons ---
    bool Radio_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool Radio_SetGroupID(int, int) override { return false; }
    // 0 where most other int getters use -1. Buttons compared by this value would all seem to
    // share group 0, so the comparison has meaning only for buttons that were really added.
    int Radio_GetGroupID(int) override { return 0; }
    bool Radio_SetCheck(int, bool) override { return false; }
    bool Radio_GetCheck(int) override { return false; }
    bool Radio_SetWindowText(int, const std::string&) override { return false; }
    bool Radio_SetTransparent(int, bool) override { return false; }
    bool Radio_SetTextColor(int, COLORREF) override { return false; }
    bool Radio_SetBkColor(int, COLORREF) override { return false; }

    // --- Buttons ---
    bool Button_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool Button_SetWindowText(int, const std::string&) override { return false; }
    bool Button_SetTextColor(int, COLORREF) override { return false; }
    bool Button_SetBkColor(int, COLORREF) override { return false; }
    // No click is carried out and nothing that would answer one runs. Code that relies on the
    // effects of a click must look at the result.
    bool Button_Click(int) override { return false; }

    // --- Number fields ---
    bool Spin_AddWnd(int, int, int, int, int&) override { return false; }
    // An int field may hold negative numbers, so -1 is not proof of failure by itself.
    // Spin_GetRange answers with a bool and leaves its two ints alone, which makes it the clearer
    // test.
    int Spin_GetValue(int) override { return -1; }
    bool Spin_SetValue(int, int, bool) override { return false; }
    bool Spin_GetRange(int, int&, int&) override { return false; }
    bool Spin_SetRange(int, int, int) override { return false; }
    bool Spin_GetReadOnly(int) override { return false; }
    bool Spin_SetReadOnly(int, bool) override { return false; }
    bool Spin_ShowPopUp(int, bool) override { return false; }
    bool Spin_ShowSpin(int, bool) override { return false; }
    bool Spin_ShowMeter(int, bool) override { return false; }
    bool Spin_NotifyLiveupdate(int, bool) override { return false; }

    // --- Date and time fields ---
    bool DateTime_AddWnd(int, int, int, int, int&, int, bool) override { return false; }
    // Both strings stay as they were, so a date and a time from an earlier call can still be in
    // them. Parse them only after true.
    bool DateTime_GetDateTime(int, std::string&, std::string&) override { return false; }
    bool DateTime_SetDateTime(int, const std::string&, const std::string&) override { return false; }
    // The four strings have the same type, so a swapped pair compiles without complaint. Their
    // contents are not parsed, and badly formed text gets the same false as good text.
    bool DateTime_SetRange32(int, const std::string&, const std::string&, const std::string&, const std::string&)
            override { return false; }
    bool DateTime_GetRange32(int, std::string&, std::string&, std::string&, std::string&) override { return false; }

    // --- Page numbers ---
    bool Paging_AddWnd(int, int, int, int, int&) override { return false; }
    bool Paging_SetTotalPageNum(int, int) override { return false; }
    bool Paging_SetCurPageNo(int, int) override { return false; }
    // Check for -1 before stepping through pages. Adding 1 for the next page gives 0, and
    // subtracting 1 for the previous one gives -2, neither of which shows that the window is
    // missing.
    int Paging_GetCurPageNo(int) override { return -1; }
    bool Paging_SetBkColor(int, COLORREF) override { return false; }
    bool Paging_SetTextColor(int, COLORREF) override { return false; }
    bool Paging_SetHotTextColor(int, COLORREF) override { return false; }
    bool Paging_EnableBoldHotText(int, bool) override { return false; }
    bool Paging_EnableShowHandCursor(int, bool) override { return false; }
    bool Paging_SetMaxPagenumber(int, int) override { return false; }

    // --- Page bars ---
    bool XPaging_AddWnd(int, int, int, int, int&) override { return false; }
    bool XPaging_SetTotalPageNum(int, int) override { return false; }
    bool XPaging_SetCurPageNo(int, int) override { return false; }
    int XPaging_GetCurPageNo(int) override { return -1; }
    bool XPaging_SetTextFont(int, int, const std::string&) override { return false; }
    bool XPaging_SetBkColor(int, COLORREF) override { return false; }
    bool XPaging_SetTotalPageTextColor(int, COLORREF) override { return false; }
    bool XPaging_SetItemBorderColor(int, COLORREF, COLORREF, COLORREF) override { return false; }
    bool XPaging_SetItemBkColor(int, COLORREF, COLORREF, COLORREF) override { return false; }
    bool XPaging_SetItemTextColor(int, COLORREF, COLORREF, COLORREF) override { return false; }
    // Two plain int references are easily taken as results even when the call fails. They keep
    // their old values, so a size measured for another window could be applied by mistake.
    bool XPaging_GetReqSize(int, int&, int&) override { return false; }
    bool XPaging_SetMaxPageCount(int, int) override { return false; }
    bool XPaging_ClearPageInputInfo(int) override { return false; }
    bool XPaging_InvalidateWnd(int, bool) override { return false; }

    // --- Month calendars ---
    bool MonthCal_AddWnd(int, int, int, int, int&) override { return false; }
    // The Windows header commctrl.h defines macros named MonthCal_SetColor, MonthCal_SetCurSel,
    // MonthCal_GetCurSel, MonthCal_SetRange and MonthCal_GetRange. The ending 32 keeps these
    // methods apart from them; without it the preprocessor would rewrite the declarations.
    bool MonthCal_SetColor32(int, int, COLORREF) override { return false; }
    bool MonthCal_BOLDDAY(int, int, int, int, bool) override { return false; }
    bool MonthCal_SelToday(int) override { return false; }
    bool MonthCal_SetCurSel32(int, const std::string&) override { return false; }
    bool MonthCal_GetCurSel32(int, std::string&) override { return false; }
    bool MonthCal_SetRange32(int, const std::string&, const std::string&) override { return false; }
    // On failure neither end of the range is written. Two strings that start empty stay empty,
    // which must not be understood as a range without limits.
    bool MonthCal_GetRange32(int, std::string&, std::string&) override { return false; }
    bool MonthCal_GetCurShowRange(int, int, std::string&, std::string&) override { return false; }

    // --- Pictures ---
    bool PictureEx_AddWnd(int, int, int, int, int&) override { return false; }
    // The path is not checked or opened, so false does not tell whether the file exists or can be
    // read as a picture.
    bool PictureEx_Load(int, const std::string&) override { return false; }
    bool PictureEx_GetReqSize(int, int&, int&) override { return false; }
    bool PictureEx_SetBkColor(int, COLORREF) override { return false; }
    bool PictureEx_UnLoad(int) override { return false; }

    // --- Quote panels ---
    bool Trade_Quote_AddWnd(int, int, int, int, int&, bool) override { return false; }
    bool Trade_Quote_GetReqSize(int, int&, int&) override { return false; }

    // --- Stream bars ---
    bool UpDownStream_AddWnd(int, int, int, int, int&) override { return false; }
    bool UpDownStream_GetReqSize(int, int&, int&) override { return false; }
    // No numbers are kept, so items may be added before or after this call with the same result.
    // UpDownStream_AddUpStreamItem and UpDownStream_AddDownStreamItem return false either way.
    bool UpDownStream_SetStreamItemNum(int, int, int) override { return false; }
    bool UpDownStream_SetCurSelItem(int, const std::string&) override { return false; }
    bool UpDownStream_AddUpStreamItem(int, const std::string&, bool) override { return false; }
    bool UpDownStream_AddDownStreamItem(int, const std::string&, bool) override { return false; }
    bool UpDownStream_RemoveAllItemInfo(int) override { return false; }
    bool UpDownStream_Redraw(int, bool) override { return false; }

    // --- Picture buttons ---
    bool PictureBtn_AddWnd(int, int, int, int, int&, const std::string&) override { return false; }
    bool PictureBtn_SetStyle(int, int) override { return false; }
    // The bool has no influence: true and false get the same answer, and that answer describes no
    // button.
    bool PictureBtn_IsTransparent(int, bool) override { return false; }
    bool PictureBtn_SetBkColor(int, COLORREF, COLORREF) override { return false; }
    bool PictureBtn_SetTextColor(int, COLORREF, COLORREF) override { return false; }
    bool PictureBtn_SetUnderline(int, int) override { return false; }
    bool PictureBtn_SetBoldFont(int, bool) override { return false; }
    bool PictureBtn_SetToolTip(int, const std::string&, COLORREF, COLORREF) override { return false; }

    // --- Combo boxes with a tree ---
    bool ComboTree_AddWnd(int, int, int, int, int&, bool) override { return false; }
    // Returns 0, not the -1 of Combo_AddString. Code shared between the two kinds of combo box
    // cannot use one test for both, and here a check for a negative number would find nothing.
    int ComboTree_AddString(int, const std::string&) override { return 0; }
    bool ComboTree_GetCurrentTreePath(int, std::string&) override { return false; }
    // Void, unlike Combo_ResetContent, so a caller cannot tell from it whether there was a list to
    // empty.
    void ComboTree_ResetContent(int) override {}
    bool ComboTree_SelectString(int, const std::string&) override { return false; }
    bool ComboTree_DeleteString(int, const std::string&) override { return false; }
    bool ComboTree_SetCheck(int, const std::string&, bool) override { return false; }
    // An entry that does not exist and one that is not checked both give false. A preceding
    // ComboTree_SetCheck with true does not change this, as no state is kept.
    bool ComboTree_IsItemChecked(int, const std::string&) override { return false; }
    void ComboTree_DroppedSize(int, int, int) override {}

    // --- List trees ---
    bool ListTree_AddWnd(int, int, int, int, int&, int) override { return false; }
    // The list trees take their first argument as const int&, not int. A literal or a temporary
    // still works in a call, but the reference is part of the signature, and writing plain int
    // here would break the override.
    bool ListTree_SetImageList(const int&, const std::string&, int, int, COLORREF) override { return false; }
    void ListTree_SetBkColor(const int&, COLORREF, COLORREF, int) override {}
    void ListTree_SetClrAttr(const int&, COLORREF, COLORREF, COLORREF, COLORREF) override {}
    // Gives -1 in place of an item number. A tree built from it runs through without harm:
    // ListTree_AddItem returns -1 for any parent, and the void calls that take an item do nothing.
    int ListTree_NewRootItem(const int&, const std::string&, int) override { return -1; }
    int ListTree_AddItem(const int&, const std::string&, int, int) override { return -1; }
    void ListTree_SetItemImage(const int&, const int&, int, int) override {}
    void ListTree_ChangeItemName(const int&, const int&, const std::string&) override {}
    void ListTree_SetSelectItem(const int&, const int&) override {}
    // -1 can be passed straight on to ListTree_DeleteItem, which ignores it. Code that uses the
    // value as an index into its own data must test it first.
    int ListTree_GetSelectItem(const int&) override { return -1; }
    void ListTree_DeleteItem(const int&, const int&) override {}
    void ListTree_SetbOpenItem(const int&, const int&, int) override {}
};
