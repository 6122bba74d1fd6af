// The extended grid: sheets of cells with headings, joined cells, locked rows and columns, tabs, editing, finding,
// sorting, printing and dragging. A host derives from it, fills it through its members and overrides the notices that
// it cares about. The look of a cell is its cell type's (SheetCellType.h), its content comes from a data source
// (SheetDataSource.h), by default the sheet's own in memory.
//
// Columns and rows count from 0. Headings have negative ones: the top heading's rows are -1 at the bottom to -n, the
// side heading's columns -1 at the right to -n; the corner is (-1, -1). Settings belong to the current sheet.
//
// Results are 0 for success, 1 for a bad argument or nothing to do, 2 when a notice refused.
//
// A section names the source in which its members stand; without one it is SheetControl.cpp. The parts that a host may
// replace have headers of their own: SheetCellArea.h, SheetTopHeading.h and so on.
#pragma once

#include "sheet/SheetCellType.h"
#include "sheet/SheetDataSource.h"
#include "sheet/SheetDropTarget.h"
#include "sheet/SheetEdit.h"
#include "sheet/SheetEditing.h"
#include "sheet/SheetMaskedEdit.h"
#include "sheet/SheetOwner.h"
#include "sheet/SheetPlace.h"
#include "sheet/SheetPointerList.h"
#include "sheet/SheetPrint.h"
#include "sheet/SheetSections.h"

class CUGCnrBtn;
class CUGGrid;
class CUGHint;
class CUGHScroll;
class CUGMultiSelect;
class CUGSideHdg;
class CUGTab;
class CUGTopHdg;
class CUGVScroll;
class PageWatch;
struct SheetColumn;

class AFX_EXT_CLASS CUGCtrl : public CWnd, public SheetOwner
{
public:
    CUGCtrl();
    ~CUGCtrl() override;
    BOOL PreCreateWindow(CREATESTRUCT&) override;
    BOOL DestroyWindow() override; // an edit is cancelled
    CScrollBar* GetScrollBarCtrl(int bar) const override;

    // =================================================================================================================
    // Notices: a host overrides them. `processed`: the cell's type has dealt with the event. `section`: SheetSection.
    // =================================================================================================================

    virtual void OnSetFocus(int section) {}
    // No notices, but sizing that a host may replace: SheetControlFitting.cpp.
    virtual int FitToWindow(int startCol, int endCol);
    virtual int BestFit(int startCol, int endCol, int rowsToSample, int flags); // 0 rows: all; flags 1: with headings

    // --- setting up ---
    virtual void OnSetup() {}
    virtual void OnReset() {}
    // The members work on that sheet meanwhile. Sheet 0 comes after OnSetup, added ones within SetNumberSheets.
    virtual void OnSheetSetup(int sheetNumber) {}

    // --- moving; 0 refuses ---
    virtual int OnCanMove(int oldCol, long oldRow, int newCol, long newRow) { return 1; }
    virtual int OnCanViewMove(int oldCol, long oldRow, int newCol, long newRow) { return 1; }
    virtual void OnHitBottom(long numRows, long rowsPast, long rowsFound) {} // may add rows
    virtual void OnHitTop(long numRows, long rowsPast) {}

    // --- sizing; a size that comes by pointer may be changed ---
    virtual int OnCanSizeCol(int col) { return 1; }
    virtual void OnColSizing(int col, int* width) {}
    virtual void OnColSized(int col, int* width) {}
    virtual int OnCanSizeRow(long row) { return 1; }
    virtual void OnRowSizing(long row, int* height) {}
    virtual void OnRowSized(long row, int* height) {}
    virtual int OnCanSizeTopHdg() { return 1; }
    virtual int OnCanSizeSideHdg() { return 1; }
    virtual int OnTopHdgSizing(int* height) { return 1; }
    virtual int OnSideHdgSizing(int* width) { return 1; }
    virtual int OnTopHdgSized(int* height) { return 1; }
    virtual int OnSideHdgSized(int* width) { return 1; }

    // --- what has changed ---
    virtual void OnColChange(int oldCol, int newCol) {}
    virtual void OnRowChange(long oldRow, long newRow) {}
    virtual void OnCellChange(int oldCol, int newCol, long oldRow, long newRow) {}
    virtual void OnLeftColChange(int oldCol, int newCol) {}
    virtual void OnTopRowChange(long oldRow, long newRow) {}
    virtual void OnViewMoved(int scrollDir, long oldPos, long newPos) {} // HScrollSection or VScrollSection
    void OnSelectionChanged(int startCol, long startRow, int endCol, long endRow, int blockNum) override {}

    // --- mouse; updn: 1 pressed, 0 let go. Beside the cells col or row is -1. The second press of a double click comes
    //     as DClicked only. What was pressed is named wherever its record is by then; a deleted one gets no DClicked
    //     ---
    virtual void OnLClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnRClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnDClicked(int col, long row, RECT* rect, POINT* point, int processed) {}
    virtual void OnMouseMove(int col, long row, POINT* point, UINT flags, int processed) {}
    virtual void OnTH_LClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnTH_RClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnTH_DClicked(int col, long row, RECT* rect, POINT* point, int processed) {}
    virtual void OnSH_LClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnSH_RClicked(int col, long row, int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnSH_DClicked(int col, long row, RECT* rect, POINT* point, int processed) {}
    virtual void OnCB_LClicked(int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnCB_RClicked(int updn, RECT* rect, POINT* point, int processed) {}
    virtual void OnCB_DClicked(RECT* rect, POINT* point, int processed) {}

    // --- keys, which may be changed ---
    virtual void OnKeyDown(UINT* vcKey, int processed) {}
    virtual void OnKeyUp(UINT* vcKey, int processed) {}
    virtual void OnCharDown(UINT* vcKey, int processed) {}

    // --- cells, and headings: numbers of rows that stay when these are sorted are filled in by OnGetCell ---
    virtual void OnGetCell(int col, long row, CUGCell* cell) {} // the data source's column; may fill or change the cell
    virtual void OnSetCell(int col, long row, CUGCell* cell) {} // the grid's column; before it is stored or pasted
    virtual void OnDataSourceNotify(int id, long msg, long param) {}
    virtual int OnCellTypeNotify(long id, int col, long row, long msg, long param) { return 1; }

    // --- editing; 0 refuses. A paste asks nothing here: see OnSetCell. What ended the edit, a click on a heading for
    //     example, happens also when its text is refused ---
    virtual int OnEditStart(int col, long row, CWnd** edit) { return 1; }              // may name another editor
    virtual int OnEditVerify(int col, long row, CWnd* edit, UINT* vcKey) { return 1; } // of each character
    // The text is as it was typed, "1,702.40" for example: CUGCell::StringToNumber reads it.
    virtual int OnEditFinish(int col, long row, CWnd* edit, LPCSTR string, BOOL cancelFlag) { return 1; }
    virtual int OnEditContinue(int oldCol, long oldRow, int* newCol, long* newRow) { return 1; }
    virtual int OnEditKeyDown(int col, long row, CWnd* edit, UINT* vcKey) { return 1; }
    virtual int OnEditKeyUp(int col, long row, CWnd* edit, UINT* vcKey) { return 1; }

    // --- menu, help and tips ---
    virtual void OnMenuCommand(int col, long row, int section, int item) {}
    virtual int OnMenuStart(int col, long row, int section) { return 1; } // may fill the menu; 0: it stays closed
    virtual DWORD OnGetContextHelpID(int col, long row, int section) { return 0; }
    virtual int OnHint(int col, long row, int section, CString* string); // 0: no tip
    virtual int OnVScrollHint(long row, CString* string) { return 1; }
    virtual int OnHScrollHint(int col, CString* string) { return 1; }

    // --- what is dragged over the cells ---
    virtual DROPEFFECT OnDragEnter(COleDataObject* dataObject) { return DROPEFFECT_NONE; }
    virtual DROPEFFECT OnDragOver(COleDataObject* dataObject, int col, long row) { return DROPEFFECT_NONE; }
    virtual DROPEFFECT OnDragDrop(COleDataObject* dataObject, int col, long row) { return DROPEFFECT_NONE; }

    int OnSortEvaluate(CUGCell* cell1, CUGCell* cell2, int flags) override; // below 0: the first comes first

    // --- painting and layout ---
    virtual void OnScreenDCSetup(CDC* dc, CDC* memoryDC, int section) {} // memoryDC may be null
    virtual void OnAdjustComponentSizes(RECT* grid, RECT* topHdg, RECT* sideHdg, RECT* cnrBtn, RECT* vScroll,
                                        RECT* hScroll, RECT* tabs)
    {
    }
    virtual void OnTabSelected(int id) {}            // a host with several sheets calls SetSheetNumber
    virtual COLORREF OnGetDefBackColor(int section); // beyond the last cell
    virtual void OnDrawFocusRect(CDC* dc, RECT* rect);
    virtual void OnKillFocus(int section, CWnd* newWnd) { OnKillFocus(section); }
    virtual void OnKillFocus(int section) {}

    // --- columns that are moved ---
    virtual BOOL OnColSwapStart(int col) { return TRUE; }
    virtual BOOL OnCanColSwap(int fromCol, int toCol) { return TRUE; }
    virtual void OnColSwapped(int fromCol, int toCol) {}
    virtual void OnTrackingWindowMoved(RECT* origRect, RECT* newRect) {}

    // =================================================================================================================
    // The grid itself
    // =================================================================================================================

    BOOL CreateGrid(DWORD style, const RECT& rect, CWnd* parent, UINT id);
    BOOL AttachGrid(CWnd* parent, UINT id); // takes the place of a dialog's item

    // --- SheetControlLayout.cpp: layout and painting ---
    void AdjustComponentSizes();  // lays the part windows out
    int EnableUpdate(int enable); // of all sheets; 0: nothing is repainted
    int SetPaintMode(int mode);   // 0: nothing is painted or moved
    int GetPaintMode();
    int SetDoubleBufferMode(int mode);

    // --- SheetControlCells.cpp: whole cells ---
    int GetCell(int col, long row, CUGCell* cell);         // as stored
    int GetCellIndirect(int col, long row, CUGCell* cell); // as shown
    int SetCell(int col, long row, CUGCell* cell);
    int DeleteCell(int col, long row);
    int DuplicateCell(int destCol, long destRow, int srcCol, long srcRow);
    int GetColTranslation(int col); // the data source's column
    int SetColTranslation(int col, int transCol);

    // --- SheetControlCells.cpp: what cells have that do not say otherwise ---
    int SetColDefault(int col, CUGCell* cell);
    int GetColDefault(int col, CUGCell* cell);
    int SetGridDefault(CUGCell* cell); // of the columns added from now on
    int GetGridDefault(CUGCell* cell);
    int SetHeadingDefault(CUGCell* cell);
    int GetHeadingDefault(CUGCell* cell);

    // --- SheetControlJoins.cpp: joined cells ---
    int EnableJoins(int enable);
    int JoinCells(int startCol, long startRow, int endCol, long endRow);
    int UnJoinCells(int col, long row);
    int GetJoinStartCell(int* col, long* row); // 1: joins are off, 2: in no join
    int GetJoinStartCell(int* col, long* row, CUGCell* cell);
    int GetJoinRange(int* col, long* row, int* endCol, long* endRow);

    // --- SheetControlCells.cpp: one property of one cell at a time; SetCell fills a sheet twice as fast. Both
    //     show with RedrawCell or RedrawAll ---
    LPCSTR QuickGetText(int col, long row); // good until the next call; null: none
    int QuickGetText(int col, long row, CString* string);
    int QuickSetText(int col, long row, LPCSTR string);
    int QuickSetNumber(int col, long row, double number);
    int QuickSetMask(int col, long row, LPCSTR string);
    int QuickSetLabelText(int col, long row, LPCSTR string);
    int QuickSetTextColor(int col, long row, COLORREF color);
    int QuickSetHTextColor(int col, long row, COLORREF color); // while highlighted
    int QuickSetBackColor(int col, long row, COLORREF color);
    int QuickSetHBackColor(int col, long row, COLORREF color);
    int QuickSetBitmap(int col, long row, CBitmap* bitmap);
    int QuickSetBitmap(int col, long row, int index);
    int QuickSetFont(int col, long row, CFont* font);
    int QuickSetFont(int col, long row, int index);
    int QuickSetAlignment(int col, long row, short align);
    int QuickSetBorder(int col, long row, short border);
    int QuickSetBorderColor(int col, long row, CPen* pen);
    int QuickSetCellType(int col, long row, long type);
    int QuickSetCellTypeEx(int col, long row, long type);
    int QuickSetRange(int startCol, long startRow, int endCol, long endRow, CUGCell* cell); // how many were not stored

    // --- SheetControlRows.cpp, SheetControlColumns.cpp: how many there are. Those that SetNumberRows and SetNumberCols
    //     take away and give back show their former cells ---
    int SetNumberRows(long rows, int redraw = 1);
    long GetNumberRows();
    int SetNumberCols(int cols, int redraw = 1);
    int GetNumberCols();
    int InsertRow(long row);
    int AppendRow();
    int DeleteRow(long row);
    int InsertCol(int col);
    int AppendCol();
    int DeleteCol(int col);

    // --- the same: sizes in pixels ---
    int SetColWidth(int col, int width); // 0 hides it
    int GetColWidth(int col);            // 0 outside the grid
    int GetColWidth(int col, int* width);
    int SetDefColWidth(int width); // of columns that are added from then on
    int SetRowHeight(long row, int height);
    int GetRowHeight(long row); // 0 outside the grid
    int GetRowHeight(long row, int* height);
    int SetDefRowHeight(int height);      // likewise of rows, and of all uniform ones
    int SetUniformRowHeight(int uniform); // one height for all rows; so it is above 64000 rows

    // --- SheetControlSizes.cpp: sizes of the headings and bars ---
    int SetTH_Height(int height);
    int GetTH_Height();
    int SetSH_Width(int width);
    int GetSH_Width();
    int SetVS_Width(int width);
    int GetVS_Width();
    int SetHS_Height(int height);
    int GetHS_Height();
    int SetTH_NumberRows(int rows); // the heading stays as high as it is: SetTH_Height lets the new ones be seen
    int SetTH_RowHeight(int row, int height); // 2: a bad height
    int SetSH_NumberCols(int cols);
    int SetSH_ColWidth(int col, int width);
    int SetUserSizingMode(int mode); // 0: the user sizes nothing; 1: he sees a bar while he does

    // --- SheetControlRows.cpp, SheetControlColumns.cpp: leading ones that do not scroll ---
    int LockColumns(int numCols);
    int LockRows(int numRows);

    // --- SheetMovement.cpp: moving the current cell and the view; a step is a SheetStep. As rows and columns come, go,
    //     move and are sorted, the current cell stays the same one, wherever it is by now, and nobody is told ---
    int GotoCell(int col, long row);
    int GotoCol(int col);
    int GotoRow(long row); // asks the data source for rows past its end, where the other two ask it for leave
    int SetTopRow(long row);
    int SetLeftCol(int col);
    int MoveCurrentRow(int step);
    int MoveCurrentCol(int step);
    long ShownRow(long row, int direction); // it or the nearest that is not hidden, first in this direction
    int ShownCol(int col, int direction);
    bool IsShown(int col, long row); // not hidden, though perhaps scrolled away; headings are shown
    int MoveTopRow(int step);
    int MoveLeftCol(int step);
    int AdjustCurrentRow(long adjust);
    int AdjustCurrentCol(int adjust);
    int AdjustTopRow(long adjust);
    int AdjustLeftCol(int adjust);
    int VerifyTopRow(long* newRow);
    int VerifyLeftCol(int* newCol);
    int VerifyCurrentRow(long* newRow);
    int VerifyCurrentCol(int* newCol);
    int HideCurrentCell();
    int GetCurrentCol(); // both -1: no cell was chosen, or its row or column has gone since
    long GetCurrentRow();
    int GetLeftCol();
    long GetTopRow();
    int GetRightCol(); // as last painted
    long GetBottomRow();

    // --- SheetGeometry.cpp: in the cell area's points ---
    int GetCellFromPoint(int x, int y, int* col, long* row, RECT* rect); // 1: on no cell
    int GetCellFromPoint(int x, int y, int* col, long* row);
    int GetAbsoluteCellFromPoint(int x, int y, int* col, long* row); // as if nothing were joined
    int GetCellRect(int* col, long* row, RECT* rect);                // a join's start and whole place
    int GetCellRect(int col, long row, RECT* rect);
    int GetRangeRect(int startCol, long startRow, int endCol, long endRow, RECT* rect);

    // --- SheetViewOptions.cpp: redrawing ---
    int RedrawAll();
    int RedrawCell(int col, long row);
    int RedrawRow(long row);
    int RedrawCol(int col);
    int RedrawRange(int startCol, long startRow, int endCol, long endRow);
    void TempDisableFocusRect();
    void DrawExcelFocusRect(CDC* dc, RECT* rect); // a spreadsheet's frame, for OnDrawFocusRect

    // --- SheetViewOptions.cpp: how cells are shown and scrolled ---
    int SetCurrentCellMode(int mode); // bit 2: in the highlight's colours
    int Set3DHeight(int height);
    int EnableCellOverLap(int overlap);
    int EnableExcelBorders(int enable);
    int SetVScrollMode(int mode); // 1: the view follows the thumb; 2: the bar stands in the middle
    int SetHScrollMode(int mode);
    int EnableScrollOnParialCells(int state);
    int SetBallisticMode(int mode); // 0 to 3: how fast dragging past an edge gets
    int SetBallisticDelay(int milliseconds);
    int SetBallisticKeyMode(int mode);
    int SetBallisticKeyDelay(int milliseconds);
    int SetMargin(int pixels);
    int SetCancelMode(int mode); // an edit is cancelled when the focus leaves the grid
    int GetCancelMode();

    // --- SheetSelection.cpp ---
    int SetMultiSelectMode(int mode); // 0: one cell; 1: many
    int SetHighlightRow(int on, int extend = 1);
    int ClearSelections();
    int Select(int col, long row); // adds it, as the next one adds a block: ClearSelections goes before
    int SelectRange(int startCol, long startRow, int endCol, long endRow);
    int IsSelected(int col, long row, int* blockNum = nullptr);
    int EnumFirstSelected(int* col, long* row); // 0 while there is one
    int EnumNextSelected(int* col, long* row);
    int EnumFirstBlock(int* startCol, long* startRow, int* endCol, long* endRow);
    int EnumNextBlock(int* startCol, long* startRow, int* endCol, long* endRow);

    // --- SheetClipboard.cpp: copying and dragging texts with tabs between cells and a line break between rows. No key
    //     does this by itself, nor finds or prints: the host calls it from OnKeyDown ---
    void CreateSelectedString(CString& string, int cutFlag);
    int CopySelected(int cutFlag = 0);
    int CutSelected();
    int CopyToClipBoard(CString* string);
    int CopyFromClipBoard(CString* string);
    int Paste();
    int Paste(CString& string);
    int StartDragDrop();
    int DragDropTarget(BOOL state);

    // --- SheetEditingCells.cpp: a host begins it, from OnDClicked and, with the key, OnCharDown ---
    int StartEdit();
    int StartEdit(int key);
    int StartEdit(int col, long row, int key);
    int EditCtrlFinished(LPCSTR string, BOOL cancelFlag, BOOL continueFlag, int continueCol, long continueRow);
    int EditCancel();
    void FinishEdit(); // as when the focus leaves it: before cells are read as a whole
    int ContinueEdit(int adjustCol, long adjustRow);

    // --- SheetControlSheets.cpp: editors in place of the grid's; both stay the caller's ---
    int SetNewEditClass(CWnd* edit);
    int SetNewMaskedEditClass(CWnd* edit);
    CWnd* GetEditClass();
    CWnd* GetMaskedEditClass();

    // --- SheetFinding.cpp: finding, replacing and sorting; columns come back as the data source's ---
    int FindDialog();
    int ReplaceDialog();
    int FindInAllCols(BOOL state); // else the dialogs look in the current column only
    int FindFirst(CString* string, int* col, long* row, long flags);
    int FindNext(CString* string, int* col, long* row, int flags);
    int SortBy(int col, int flags = 0);            // 2: descending
    int SortBy(int* cols, int num, int flags = 0); // changes the list
    static BOOL CALLBACK ModifyDlgItemText(HWND child, LPARAM strings);

    // --- SheetControlRegistries.cpp: cell types, the caller's; one that goes leaves the grid by itself ---
    CUGCellType* GetCellType(int index); // never null
    int GetCellType(CUGCellType* type);
    CUGCellType* GetCellType(int col, long row);
    long AddCellType(CUGCellType* type);
    int RemoveCellType(int index); // the object may still be running: in a notice of its own it may not be deleted

    // --- SheetControlRegistries.cpp: data sources, the caller's; 0 is the sheet's own ---
    int AddDataSource(CUGDataSource* source);
    CUGDataSource* GetDataSource(int index);
    int SetDefDataSource(int index);
    int GetDefDataSource();
    int RemoveDataSource(int index);
    int SetColDataSource(int col, int index);
    int SetColDataSource(int col, CUGDataSource* source);
    int SetGridUsingDataSource(int index); // as many rows and columns as it has

    // --- SheetControlRegistries.cpp: fonts, the grid's own ---
    int AddFont(LPCSTR fontName, int height, int weight);
    int AddFont(int height, int width, int escapement, int orientation, int weight, BYTE italic, BYTE underline,
                BYTE strikeOut, BYTE charSet, BYTE outputPrecision, BYTE clipPrecision, BYTE quality,
                BYTE pitchAndFamily, LPCSTR fontName);
    int AddFontIndirect(LOGFONT lFont);
    int RemoveFont(int index); // goes as often as it was added
    int ClearAllFonts();
    CFont* GetFont(int index);
    int SetDefFont(CFont* font);
    int SetDefFont(int index);

    // --- SheetControlPictures.cpp: pictures, the grid's own ---
    int AddBitmap(UINT resourceID, LPCSTR resourceName = nullptr);
    int AddBitmap(LPCSTR fileName);
    int RemoveBitmap(int index);
    int ClearAllBitmaps();
    CBitmap* GetBitmap(int index);
    void LetGo(const std::vector<CGdiObject*>& objects); // no cell is drawn with them any more: the owner deletes them

    // --- SheetMenu.cpp: a pop-up menu; ids of items from 1000 ---
    CMenu* GetPopupMenu() { return &m_menu; }
    int EmptyMenu();
    int AddMenuItem(int id, LPCSTR string); // -1 or no text: a line
    int RemoveMenuItem(int id);
    int EnableMenu(int state);
    int StartMenu(int col, long row, POINT* point, int section); // 3: it could not be shown

    // --- SheetMenu.cpp: tips ---
    int UseHints(int state);
    int UseVScrollHints(int state);
    int UseHScrollHints(int state);

    // --- SheetMenu.cpp: tabs ---
    int AddTab(CString label, long id);
    int InsertTab(int pos, CString label, long id);
    int DeleteTab(long id);
    int SetCurrentTab(long id);
    int GetCurrentTab(); // its position
    int SetTabBackColor(long id, COLORREF color);
    int SetTabTextColor(long id, COLORREF color);
    int SetTabWidth(int width); // of the room for all tabs, from the next layout on; 0 at first: no tab is seen

    // --- SheetMenu.cpp: cursors, the caller's ---
    int SetArrowCursor(HCURSOR cursor);
    int SetWESizingCursor(HCURSOR cursor);
    int SetNSSizingCursor(HCURSOR cursor);

    // --- SheetColumnMoving.cpp: moving columns; a window that keeps out of the current cell's way ---
    int EnableColSwapping(int enable);
    int MoveColPosition(int col, int toCol, BOOL insertBefore);
    int SetTrackingWindow(CWnd* window);
    int SetTrackingWindowMode(int mode); // 1: beside the cell

    // --- SheetPrint.cpp: printing; see SheetPrint.h ---
    CUGPrint* GetUGPrint() { return &m_print; }
    int PrintInit(CDC* dc, CPrintDialog* dialog, int startCol, long startRow, int endCol, long endRow); // pages
    int PrintPage(CDC* dc, int pageNum);
    int PrintSetMargin(int whichMargin, int size);
    int PrintSetScale(int scale);
    int PrintSetOption(int option, long param);
    int PrintGetOption(int option, long* param);

    // --- SheetControlSheets.cpp: sheets ---
    int SetNumberSheets(int number);
    int GetNumberSheets() { return static_cast<int>(m_sheets.size()); }
    int SetSheetNumber(int sheetNumber, BOOL update = TRUE);
    int GetSheetNumber() { return m_sheetNumber; }
    int SetGridLayout(int layoutMode); // 1: from right to left

    // --- SheetControlSheets.cpp: parts of the host's own, taken over by the grid; before its window is made ---
    int SetNewGridClass(CUGGrid* grid);
    int SetNewTopHeadingClass(CUGTopHdg* topHeading);
    int SetNewSideHeadingClass(CUGSideHdg* sideHeading);
    int SetNewVScrollClass(CUGVScroll* scroll);
    int SetNewHScrollClass(CUGHScroll* scroll);
    int SetNewTabClass(CUGTab* tab);
    int SetNewMultiSelectClass(CUGMultiSelect* select);

    // --- SheetControlResets.cpp: back to how it began ---
    void SetInitialCellStates();
    void ResetCells(int startRow, int endRow, int startCol, int endCol);
    void ResetSizes(int startRow, int endRow, int startCol, int endCol);
    void ResetAll(bool allSheets);
    void EmptyCells(); // of all sheets, with what is selected; headings stay

    // =================================================================================================================
    // For the grid's parts and cell types
    // =================================================================================================================

    CUGGridInfo& Sheet() const { return *m_sheet; } // the current one
    CUGGridInfo* CurrentSheet() override { return m_sheet; }
    CUGDrawHint* CellHints() override;
    CString ShownText(int dataCol, long row) override;
    void RowsSorted(long start, const std::vector<int>& order) override;
    CUGGrid& CellArea() const { return *m_cellArea; }
    CUGTopHdg& TopHeading() const { return *m_topHeading; }
    CUGSideHdg& SideHeading() const { return *m_sideHeading; }
    CUGCnrBtn& Corner() const { return *m_corner; }
    CUGVScroll& VScroll() const { return *m_vScroll; }
    CUGHScroll& HScroll() const { return *m_hScroll; }
    CUGTab& Tabs() const { return *m_tabs; }
    CUGHint& Hint() const { return *m_hint; }
    CUGCellType* TypeOf(CUGCell& cell); // that draws it; never null
    void ForgetCellType(CUGCellType*);  // it goes, or to another grid

    // SheetGeometry.cpp: where columns and rows lie in the cell area; scrolled off to the left or the top they are
    // empty.
    int ColLeft(int col);
    int ColRight(int col);
    int RowTop(long row);
    int RowBottom(long row);
    int ColAt(int x); // -1: none
    long RowAt(int y);
    bool IsColHidden(int col); // scrolled off to the left, or without a width
    bool IsRowHidden(long row);

    // Back to it, wherever the view has been scrolled to; 2 when the host refuses. Where rows are highlighted, the row
    // is enough, unless its cell is needed.
    int ScrollToTarget(bool needsCell = false);

    // The types of the cells in view may change a new size, and so may the host. False: the grid has gone.
    bool AskColWidth(int col, int* width);
    bool AskRowHeight(long row, int* height);

    SheetEditing& Editing() { return m_editing; }
    SheetPlaces& Places() { return m_places; } // of cells that are held or have something open
    bool IsFindDialogOpen() const { return ::IsWindow(m_findWindow); }
    void SizeTabs(); // lays out while the tabs' splitter is dragged: only what it moves is repainted
    CPen& HighlightPen() { return m_highlightPen; } // of frames with depth
    CPen& ShadowPen() { return m_shadowPen; }

protected:
    int CreateChildWindows();
    void Update(); // all parts, at once
    void ToggleLayout(CWnd* window);
    void UseDefaultStateStorage(bool use) { m_keepsInitialState = use; } // CreateGrid then notes sizes and cells

    void SetLockColWidth();
    void SetLockRowHeight();

    void CalcTopRow(); // how far the view scrolls
    void CalcLeftCol();
    void AdjustTopRow(); // until the target cell shows
    void AdjustLeftCol();
    void Moved(); // tells everybody of a move and repaints
    void MoveTrackingWindow();

    // The current cell, what is selected, the edit and what else is open or held go along with their records.
    void RowsChanged(const SheetChange&);
    void ColsChanged(const SheetChange&);
    void FollowRows(const SheetChange&); // only what is edited, open or held
    void FollowCols(const SheetChange&);
    void PlaceEditor(); // over its cell, wherever that shows by now
    void FollowCells();

    BOOL OnCommand(WPARAM, LPARAM) override;
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnSize(UINT type, int width, int height);
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*);
    void OnSetFocus(CWnd* old);
    void OnSysColorChange();
    void OnHScroll(UINT code, UINT position, CScrollBar*);
    void OnVScroll(UINT code, UINT position, CScrollBar*);
    UINT OnGetDlgCode();
    LRESULT ProcessFindDialog(WPARAM, LPARAM);
    LRESULT OnCellTypeMessage(WPARAM type, LPARAM param);
    static constexpr UINT kSheetsRemoved = WM_USER + 101; // by a call that is over now
    LRESULT OnSheetsRemoved(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    struct StoredAt
    {
        CUGDataSource* source;
        int col; // the source's
    };

    // --- SheetControl.cpp ---
    void MakeFramePens();
    void TakeFont(CFont* font);
    BOOL SetUp(bool isNew);

    // --- SheetControlLayout.cpp ---
    void PlaceParts();
    int WidthUpTo(int room);
    int HeightUpTo(int room);
    void MoveAllParts();
    void LayOutAnew();
    void ShowAnew();
    int SetLook(int& option, int value, int least, int most);
    int SetLine(std::vector<int>& lengths, int line, int length, int& whole);
    void MoveBottomParts();

    // --- SheetControlCells.cpp ---
    bool IsGridCol(int col) const;
    bool HasPlace(int col, long row) const;
    StoredAt SourceOf(int col) const;
    void LayDefaults(int col, long row, CUGCell* cell);
    template <class Value, class Given> int QuickSet(int col, long row, int (CUGCell::*set)(Value), Given value);

    // --- SheetMovement.cpp, SheetMoved.cpp ---
    void BackToOrigin();
    void LeaveHeadings();
    bool IsAtTarget() const;
    void ViewMoved();
    int EnterCell(int col, long row);
    static long PastJoin(long from, long to, long start, long end, long count);
    void MoveSelection();
    void ShowUnselected();
    bool IsCell(int col, long row) const { return HasPlace(col, row) && (col >= 0 || row >= 0); }

    // --- SheetClipboard.cpp, SheetEditingCells.cpp ---
    void EmptyCell(int col, long row);
    void PasteCell(int col, long row, const CString& text);
    void DropSelection(int col, long row);
    CWnd* EditorOf(CUGCell& cell);
    void OpenEditor(int key);
    CRect EditPlace();
    void StoreText(int col, long row, const CString& text);
    bool ContinueIn(int col, long row, int nextCol, long nextRow);

    // --- SheetFinding.cpp ---
    int OpenFindDialog(BOOL findOnly);
    int ShownCol(int dataCol);
    std::pair<int, long> FindFrom(int flags) const;
    bool FindShown(CString* find, int* col, long* row, int flags);
    bool GotoNext(CString find, int flags);
    void BringIntoView(int col, long row);
    bool ReplaceIn(int col, long row, const CString& find, const CString& by, int flags);
    bool ReplaceAll(CString find, const CString& by, int flags);

    // --- SheetControlRows.cpp, SheetControlColumns.cpp ---
    int ChangeRows(long row, long count);
    bool IsRowInView(long row);
    bool IsFromDefaultSource(const SheetColumn& column) const;
    void ChangeColumns(int count);
    SheetColumn NewColumn(int translation);
    void ShowColumns();
    int BestWidth(int col, long row);

    // --- SheetControlRegistries.cpp, SheetControlPictures.cpp ---
    int LastSource() const;
    int KeepBitmap(std::unique_ptr<CBitmap> bitmap);
    void DeleteObjects(const std::vector<CGdiObject*>& objects);

    // --- SheetControlSheets.cpp, SheetControlResets.cpp ---
    void AddSheet();
    void HandOut(CUGGridInfo* sheet);
    bool HasSheet(const CUGGridInfo* sheet) const;
    void ShowTips();
    template <class Part> void Link(Part& part);
    template <class Part> int Replace(std::unique_ptr<Part>& part, Part* by);
    void SetInitialSizes();
    template <class Do> bool OnEachSheet(int last, Do what);
    template <class Change> void ChangeCells(long startRow, long endRow, int startCol, int endCol, Change change);

    // --- parts ---
    std::unique_ptr<CUGGrid> m_cellArea;
    std::unique_ptr<CUGTopHdg> m_topHeading;
    std::unique_ptr<CUGSideHdg> m_sideHeading;
    std::unique_ptr<CUGCnrBtn> m_corner;
    std::unique_ptr<CUGVScroll> m_vScroll;
    std::unique_ptr<CUGHScroll> m_hScroll;
    std::unique_ptr<CUGTab> m_tabs;
    std::unique_ptr<CUGHint> m_hint;
    CUGEdit m_edit;
    CUGMaskedEdit m_maskedEdit;
    CUGPrint m_print;

    // --- sheets ---
    std::vector<std::unique_ptr<CUGGridInfo>> m_sheets;
    CUGGridInfo* m_sheet = nullptr;                            // the current one, or the one being set up
    std::vector<std::unique_ptr<CUGGridInfo>> m_removedSheets; // perhaps in a notice of a member that works on one
    int m_sheetNumber = 0;
    bool m_keepsInitialState = false;

    // --- registries ---
    CUGPtrList m_cellTypes, m_fonts, m_bitmaps;
    std::vector<CUGCellType*> m_knownTypes; // all that know this grid, removed ones too
    CUGCellType m_normalType;
    std::unique_ptr<CUGCellType> m_ownTypes[3]; // drop-down list, check box and arrow: 1 to 3
    std::vector<CUGDataSource*> m_sources;      // 0 stays empty

    // --- what is going on ---
    int m_updates = 1; // whether Update paints
    long m_moves = 0;  // told so far
    bool m_isSizingTabs = false;
    CUGCell m_scratch; // of the members that take no cell
    SheetEditing m_editing;
    SheetPlaces m_places;
    HWND m_findWindow = nullptr;           // the find dialog
    std::unique_ptr<PageWatch> m_findPage; // it closes with the page that it searches
    bool m_findsInAllCols = false;
    HWND m_trackingWindow = nullptr; // the host's

    CMenu m_menu;
    struct
    {
        SheetPlace cell;
        int section = 0;
    } m_menuPlace; // where it was opened

    COleDataSource m_dragSource;
    CUGDropTarget m_dropTarget;
    CPen m_highlightPen, m_shadowPen;
};
