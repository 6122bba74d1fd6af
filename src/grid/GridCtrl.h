// A grid of cells: fixed rows on top, fixed columns on the left, and the others scrolling beneath them. It selects,
// edits, sorts, sizes, merges, prints, saves, copies and drags its cells.
//
// Rows and columns count from 0, fixed ones included. Results are FALSE, -1, 0 or null for what does not exist. A size
// of 0 hides a row or column. The owner hears WM_NOTIFY (GridItem.h) and, beside it, IGridNotifyMsg.
//
// The members stand in sources by concern: GridStructure, GridStorage, GridItems, GridSizes, GridGeometry,
// GridScrolling, GridPainting, GridSelection, GridKeyboard, GridMouse, GridDividers, GridEditing, GridNotices,
// GridClipboard, GridDragging, GridSorting, GridPrinting, GridTextFiles.
#pragma once

#include "scrolling/SkinScrollBar.h"
#include "grid/CellLane.h"
#include "grid/CellMerges.h"
#include "grid/CellSet.h"
#include "grid/GridDefaultCell.h"
#include "grid/GridOptions.h"
#include "grid/IGridNotifyMsg.h"
#include "grid/IGridScroll.h"
#include "windows/ListeningWindow.h"
#include "windows/PressedArea.h"
#include "windows/StillThere.h"

#include <deque>

class CGridDropTarget;
class CPrintDialog;
class CTitleTip;
struct CPrintInfo;

// Fills an item in place of the owner (GRIDN_GETDISPINFO).
typedef int(CALLBACK* GridDisplayCallback)(tagGV_DISPINFO*, LPARAM data);
// Both cells as CGridCellBase*; below 0 when the first comes first.
typedef int(CALLBACK* GridCompare)(LPARAM first, LPARAM second, LPARAM data);

class AFX_EXT_CLASS CGridCtrl : public CWnd, public GridOptions
{
    DECLARE_DYNCREATE(CGridCtrl)
public:
    explicit CGridCtrl(int rows = 0, int cols = 0, int fixedRows = 0, int fixedCols = 0, IGridScroll* = nullptr);
    ~CGridCtrl() override;
    static bool RegisterWindowClass();
    using CWnd::Create;
    BOOL Create(const RECT& rect, CWnd* parent, UINT id, DWORD style = WS_CHILD | WS_BORDER | WS_TABSTOP | WS_VISIBLE);
    void SetGridScroll(IGridScroll*);                              // null: the window's own scroll bars
    void SetCustomScrollBar(HBITMAP skin) { m_customSkin = skin; } // before the window is made; stays the caller's

    // --- structure ---
    int GetRowCount() const { return m_rowAxis.Count(); }
    int GetColumnCount() const { return m_colAxis.Count(); }
    int GetFixedRowCount() const { return m_fixedRows; }
    int GetFixedColumnCount() const { return m_fixedCols; }
    BOOL SetRowCount(int);
    BOOL SetColumnCount(int);
    BOOL SetFixedRowCount(int = 1);
    BOOL SetFixedColumnCount(int = 1);
    int InsertRow(LPCSTR heading, int row = -1); // -1: at the end
    int InsertColumn(LPCSTR heading, UINT format, int col = -1);
    BOOL DeleteRow(int);
    BOOL DeleteColumn(int);
    BOOL DeleteNonFixedRows();
    BOOL DeleteAllItems(); // merges stay

    CGridCellBase* GetCell(int row, int col) const // in virtual mode one object serves every call
    {
        if (!IsValid(row, col))
            return nullptr;
        return m_virtual ? RequestCell(row, col) : HeldCell(row, col);
    }
    CGridCellBase* GetDefaultCell(BOOL fixedRow, BOOL fixedCol) const { return &m_defaults[!!fixedRow][!!fixedCol]; }
    BOOL SetCellType(int row, int col, CRuntimeClass*); // keeps what the cell held
    BOOL SetDefaultCellType(CRuntimeClass*);            // of the cells made from now on
    BOOL IsValid(int row, int col) const
    {
        return row >= 0 && row < GetRowCount() && col >= 0 && col < GetColumnCount();
    }
    BOOL IsValid(const CCellID& cell) const { return IsValid(cell.row, cell.col); }
    BOOL IsValid(const CCellRange&) const;
    BOOL IsCellFixed(int row, int col) const { return row < m_fixedRows || col < m_fixedCols; }
    CCellRange GetCellRange() const { return {0, 0, GetRowCount() - 1, GetColumnCount() - 1}; }

    // --- items; setters that change a cell's content mark it modified ---
    BOOL SetItem(const GV_ITEM*);
    BOOL GetItem(GV_ITEM*);
    BOOL SetItemText(int row, int col, LPCSTR);
    BOOL SetItemTextFmt(int row, int col, LPCSTR format, ...) __attribute__((format(printf, 4, 5)));
    BOOL SetItemTextFmtID(int row, int col, UINT stringId, ...);
    BOOL SetItemData(int row, int col, LPARAM);
    BOOL SetItemImage(int row, int col, int image);
    BOOL SetItemState(int row, int col, UINT state);
    BOOL SetItemFormat(int row, int col, UINT format); // sideways: SetItem with GV_MASK_ALIGN
    BOOL SetItemBkColour(int row, int col, COLORREF = CLR_DEFAULT);
    BOOL SetItemFgColour(int row, int col, COLORREF = CLR_DEFAULT);
    BOOL SetItemFont(int row, int col, const LOGFONT*);
    CString GetItemText(int row, int col) const;
    LPARAM GetItemData(int row, int col) const;
    int GetItemImage(int row, int col) const;
    UINT GetItemState(int row, int col) const;
    UINT GetItemFormat(int row, int col) const;
    COLORREF GetItemBkColour(int row, int col) const;
    COLORREF GetItemFgColour(int row, int col) const;
    const LOGFONT* GetItemFont(int row, int col);
    BOOL IsItemEditing(int row, int col);
    BOOL IsCellEditable(int row, int col) const;
    BOOL IsCellEditable(CCellID& cell) const { return IsCellEditable(cell.row, cell.col); }
    BOOL IsCellSelected(int row, int col) const;
    BOOL IsCellSelected(CCellID& cell) const { return IsCellSelected(cell.row, cell.col); }
    void SetModified(BOOL modified = TRUE, int row = -1, int col = -1); // -1: the grid
    BOOL GetModified(int row = -1, int col = -1);

    // --- sizes, in pixels ---
    int GetRowHeight(int) const;
    int GetColumnWidth(int) const;
    BOOL SetRowHeight(int row, int height);
    BOOL SetColumnWidth(int col, int width);
    int GetFixedRowHeight() const { return m_rowAxis.Start(m_fixedRows); }
    int GetFixedColumnWidth() const { return m_colAxis.Start(m_fixedCols); }
    long GetVirtualHeight() const { return m_rowAxis.Total(); }
    long GetVirtualWidth() const { return m_colAxis.Total(); }
    // style: 1 measures the fixed rows, 2 the others, 0 what SetAutoSizeStyle says. Hidden ones stay hidden.
    BOOL AutoSizeColumn(int col, UINT style = 0, BOOL resetScroll = TRUE); // 400 at most
    BOOL AutoSizeRow(int row, BOOL resetScroll = TRUE);
    void AutoSizeColumns(UINT style = 0);
    void AutoSizeRows();
    void AutoSize(UINT style = 0);
    void ExpandColumnsToFit(BOOL expandFixed = TRUE);
    void ExpandRowsToFit(BOOL expandFixed = TRUE);
    void ExpandToFit(BOOL expandFixed = TRUE);
    void ExpandLastColumn();
    CSize GetTextExtent(int row, int col, LPCSTR text);
    CSize GetCellTextExtent(int row, int col);

    // --- merged cells ---
    BOOL MergeFixedCells(CCellRange range, CCellID drawer); // within the corner, the headings or the row headings
    BOOL MergeFixedCells(int minRow, int minCol, int maxRow, int maxCol, int row, int col);
    void UnMergeAllFixedCells();
    const std::vector<GV_MERGE>& GetMergeInfo() const { return m_merges.AllFixed(); }
    BOOL MergeNonFixedColumn(int first, int last); // in every row, for as long as the grid lives

    // --- virtual mode: no cells are held, the owner is asked for each that is needed ---
    void SetVirtualMode(BOOL);
    BOOL GetVirtualMode() const { return m_virtual; }
    void SetCallbackFunc(GridDisplayCallback callback, LPARAM data) { m_display = callback, m_displayData = data; }
    GridDisplayCallback GetCallbackFunc() { return m_display; }

    // --- geometry: client points; a cell's rectangle ends on its last pixel ---
    BOOL GetCellOrigin(int row, int col, LPPOINT); // FALSE: scrolled off to the top or the left
    BOOL GetCellOrigin(const CCellID& cell, LPPOINT p) { return GetCellOrigin(cell.row, cell.col, p); }
    BOOL GetCellRect(int row, int col, LPRECT);
    BOOL GetCellRect(const CCellID& cell, LPRECT rect) { return GetCellRect(cell.row, cell.col, rect); }
    BOOL GetTextRect(int row, int col, LPRECT);
    BOOL GetTextRect(const CCellID& cell, LPRECT rect) { return GetTextRect(cell.row, cell.col, rect); }
    CCellID GetCellFromPt(CPoint point, BOOL allowFixed = TRUE); // of merged columns the cell that draws them
    CCellID GetTopleftNonFixedCell(BOOL forceRecalc = FALSE)
    {
        if (forceRecalc || !m_topLeft.IsValid())
            FindTopLeft();
        return m_topLeft;
    }
    CCellRange GetVisibleNonFixedCellRange(LPRECT covered = nullptr, BOOL forceRecalc = FALSE); // cut-off cells too
    CCellRange GetUnobstructedNonFixedCellRange(BOOL forceRecalc = FALSE);                      // whole cells
    CCellRange GetSelectedCellRange() const;
    BOOL IsCellVisible(int row, int col);
    BOOL IsCellVisible(CCellID cell) { return IsCellVisible(cell.row, cell.col); }

    // --- scrolling; positions are pixels into the cells that scroll ---
    void EnsureVisible(int row, int col);
    void EnsureVisible(CCellID& cell) { EnsureVisible(cell.row, cell.col); }
    int GetScrollPos32(int bar, BOOL trackPos = FALSE);
    BOOL SetScrollPos32(int bar, int pos, BOOL redraw = TRUE);
    BOOL IsVisibleHScroll() { return m_shownBars & HorizontalBar; }
    BOOL IsVisibleVScroll() { return m_shownBars & VerticalBar; }

    // --- painting ---
    void SetRedraw(BOOL allow, BOOL resetScrollBars = FALSE); // off: nothing is painted or scrolled
    void Refresh();
    BOOL RedrawCell(int row, int col, CDC* = nullptr); // at once
    BOOL RedrawCell(const CCellID& cell, CDC* dc = nullptr) { return RedrawCell(cell.row, cell.col, dc); }
    BOOL RedrawRow(int);
    BOOL RedrawColumn(int);

    // --- focus and selection ---
    CCellID GetFocusCell() const { return m_focus; }
    bool IsTabAtEnd() const;       // it has led to the last cell, or with Shift back to the first one
    CCellID SetFocusCell(CCellID); // the one before; never stays on a fixed cell, nor on one that another covers
    CCellID SetFocusCell(int row, int col) { return SetFocusCell(CCellID(row, col)); }
    void SetSelectedRange(const CCellRange&, BOOL forceRepaint = FALSE, BOOL selectCells = TRUE);
    void SetSelectedRange(int minRow, int minCol, int maxRow, int maxCol, BOOL forceRepaint = FALSE,
                          BOOL selectCells = TRUE);
    void SetCrossSelectedRange(CCellID, BOOL postMessage, BOOL forceRepaint = FALSE, BOOL selectCells = TRUE);
    void SetCrossSelectChangeMessage(HWND window, UINT message) { m_crossWindow = window, m_crossMessage = message; }
    void SelectRows(int row);
    void SelectColumn(int col);
    int GetSelectedCount() const { return m_selected.Count(); }
    CCellID GetNextItem(CCellID& start, int flags) const; // GV_NEXT_ flags

    // --- clipboard and dragging ---
    virtual void CutSelectedText(); // empties the selected cells, without copying
    virtual COleDataSource* CopyTextFromGrid();
    virtual BOOL PasteTextToGrid(CCellID, COleDataObject*, BOOL select = TRUE);
    virtual void OnBeginDrag();
    virtual DROPEFFECT OnDragEnter(COleDataObject*, DWORD keys, CPoint);
    virtual DROPEFFECT OnDragOver(COleDataObject*, DWORD keys, CPoint);
    virtual void OnDragLeave();
    virtual BOOL OnDrop(COleDataObject*, DROPEFFECT, CPoint);
    void ClearCells(CCellRange);

    // --- commands ---
    virtual void OnEditCut();
    virtual void OnEditCopy(); // of what is selected, without headings
    virtual void OnEditPaste();
    virtual void OnEditSelectAll();

    // --- printing ---
    virtual void OnBeginPrinting(CDC*, CPrintInfo*);
    virtual void OnPrint(CDC*, CPrintInfo*);
    virtual void OnEndPrinting(CDC*, CPrintInfo*);
    void Print(CPrintDialog* = nullptr); // uses up the dialog's printer context; null: asks the person
    // Heights in lines, widths in characters of the printer's font; -1 keeps a value. Fifth and sixth are only kept.
    void SetPrintMarginInfo(int header, int footer, int left, int right, int fifth, int sixth, int gap);
    void GetPrintMarginInfo(int& header, int& footer, int& left, int& right, int& fifth, int& sixth, int& gap);

protected:
    virtual void PrintFixedRowCells(int startCol, int stopCol, int& row, CRect& rect, CDC*, BOOL& first);
    virtual void PrintColumnHeadings(CDC*, CPrintInfo*);
    virtual void PrintHeader(CDC*, CPrintInfo*);
    virtual void PrintFooter(CDC*, CPrintInfo*);
    virtual void PrintRowButtons(CDC*, CPrintInfo*);

    virtual CImageList* CreateDragImage(CPoint* hotSpot); // of the focus cell; the caller's

    // --- what a derived grid may decide: clicks on headings, editing, painting, making cells ---
    virtual void OnFixedColumnClick(CCellID&);
    virtual void OnFixedRowClick(CCellID&);
    // start: a character, VK_LBUTTON for a click or F2, or a key with GRID_KEY
    virtual void OnEditCell(int row, int col, CPoint point, UINT start);
    virtual void OnEndEditCell(int row, int col, CString text);
    virtual BOOL ValidateEdit(int row, int col, LPCSTR text);
    virtual void EndEditing();
    virtual void OnDraw(CDC*);
    virtual void OnDrawFixedTopLeft(CDC*);
    virtual void OnDrawGridFrame(CDC*);
    virtual CGridCellBase* CreateCell(int row, int col);
    virtual void DestroyCell(int row, int col);
    virtual void OnRowsMoved() {}                              // sorted, or one is gone; no cell has another text
    virtual void OnSortedCellChanged() { ShowSortColumn(-1); } // the column may be in order no longer
    void OnLookChanged() override { Refresh(); }

public:
    // --- sorting rows by a column ---
    BOOL SortItems(int col, BOOL ascending, LPARAM data = 0); // as the column, else the grid, compares, else as text
    BOOL SortItems(GridCompare, int col, BOOL ascending, LPARAM data = 0);
    BOOL SortTextItems(int col, BOOL ascending, LPARAM data = 0);
    void SetCompareFunction(GridCompare compare) { m_compare = compare; }
    void SetColCompareFunction(int col, GridCompare compare) { m_colCompare[col] = compare; }
    void ResetColCompareFunction(int col) { m_colCompare.erase(col); }
    static int CALLBACK pfnCellTextCompare(LPARAM first, LPARAM second, LPARAM);
    static int CALLBACK pfnCellNumericCompare(LPARAM first, LPARAM second, LPARAM);
    static int CALLBACK pfnCellFloatCompare(LPARAM first, LPARAM second, LPARAM);
    void SetSortColumn(int);                           // -1: none
    int GetSortColumn() const { return m_sortColumn; } // -1 again when one of its values changes
    void SetSortAscending(BOOL ascending) { m_sortAscending = ascending; }
    BOOL GetSortAscending() const { return m_sortAscending; }
    void SetHeaderSort(BOOL on) { m_headerSort = on; } // a click on a heading sorts
    BOOL GetHeaderSort() const { return m_headerSort; }
    void SetNonSortColWidth(int columns) { m_unsortedColumns = columns; } // leading columns that stay in place
    int GetNonSortColWidth() const { return m_unsortedColumns; }
    void SetNonSortRowCount(int rows) { m_unsortedRows = rows; } // last rows that stay below the others, as totals do
    void SetSortedGoHead(BOOL on) { m_sortedGoHead = on; }       // show the first row afterwards
    BOOL GetSortedGoHead() const { return m_sortedGoHead; }

    // Stores what somebody types in a cell: before the cells are read as a whole, or change their places. No other edit
    // begins meanwhile. False: the owner, who hears of it, has ended the grid.
    bool FinishEdit();

    // --- text files, whose faults are told in a message box; and filling ---
    BOOL Save(LPCSTR fileName, char separator = ',');
    BOOL Load(LPCSTR fileName, char separator = ',');
    void AutoFill(); // empty cells that just cover the window

    // --- whom the grid tells ---
    void SetMsgWnd(CWnd* window) { m_messageWindow = window; } // in place of the owner; null: the owner again
    void SetGridNotifyMsg(IGridNotifyMsg* notify) { m_notify = notify; }
    IGridNotifyMsg* GetGridNotifyMsg() const { return m_notify; }

    // --- colours and fonts of the default cells ---
    void SetTextColor(COLORREF colour) { m_defaults[0][0].SetTextClr(colour); }
    COLORREF GetTextColor() const { return m_defaults[0][0].GetTextClr(); }
    void SetTextBkColor(COLORREF colour) { m_defaults[0][0].SetBackClr(colour); }
    COLORREF GetTextBkColor() const { return m_defaults[0][0].GetBackClr(); }
    void SetFixedTextColor(COLORREF);
    COLORREF GetFixedTextColor() const { return m_defaults[1][0].GetTextClr(); }
    void SetFixedBkColor(COLORREF);
    COLORREF GetFixedBkColor() const { return m_defaults[1][0].GetBackClr(); }
    void SetDefCellMargin(int);
    int GetDefCellMargin() const { return m_defaults[0][0].GetMargin(); }
    void SetDefCellHeight(int);
    int GetDefCellHeight() const { return m_defaults[0][0].GetHeight(); }
    void SetDefCellWidth(int);
    int GetDefCellWidth() const { return m_defaults[0][0].GetWidth(); }

    // --- what takes effect at once; the plain settings are in GridOptions ---
    void SetGridLines(int = 3);    // 0 none, 1 horizontal, 2 vertical, 3 both
    void SetListMode(BOOL = TRUE); // whole rows are selected
    void EnableSelection(BOOL = TRUE);

protected:
    friend class CGridCellBase;    // notices on behalf of a cell
    friend class CGridDefaultCell; // tells that the font changed
    friend class CTitleTip;        // looks whether its text still stands in the cell

    // Whether the grid is there after its size has changed, as with bars that come or go: that ends an edit, of which
    // the host hears. Without a window there is none.
    class Remains
    {
    public:
        explicit Remains(const CGridCtrl& grid) : m_hadWindow(grid.m_hWnd), m_here(grid) {}
        explicit operator bool() const { return !m_hadWindow || m_here; }

    private:
        const bool m_hadWindow;
        const StillThere m_here;
    };
    // In virtual mode the owner is asked for each cell, and may change rows, columns and merges before it answers: then
    // `if (!steady) return;`, and the next paint shows what there is.
    class Steady
    {
    public:
        explicit Steady(const CGridCtrl& grid)
            : m_grid(grid), m_asks(grid.m_virtual && grid.m_hWnd), m_here(m_asks ? &grid : nullptr),
              m_structure(grid.m_structure)
        {
        }
        explicit operator bool() const { return (!m_asks || m_here) && m_grid.m_structure == m_structure; }

    private:
        const CGridCtrl& m_grid;
        const bool m_asks; // the owner, who may also end the grid
        const StillThere m_here;
        const unsigned m_structure;
    };

    // What the pointer is doing. A keyboard move selects as the mouse does, for the length of that step.
    // clang-format off
    enum MouseMode {
        Idle = 0, SelectingAll = 1, SelectingCols = 2, SelectingRows = 3, SelectingCells = 4, OverRowDivider = 6,
        SizingRow = 7, OverColDivider = 8, SizingCol = 9, AboutToEdit = 10, AboutToDrag = 11, Dragging = 12
    };
    // clang-format on
    int SetMouseMode(int mode) { return std::exchange(m_mouseMode, mode); }
    int GetMouseMode() const { return m_mouseMode; }

    // --- for the sources of each concern, and for derived grids ---
    void PreSubclassWindow() override;
    CGridCellBase* RequestCell(int row, int col) const; // has the owner fill the shared cell of virtual mode
    BOOL SetCell(int row, int col, CGridCellBase*);     // the grid owns it from now on, and no longer the one before
    void ResetSelectedRange();                          // nothing selected, no focus
    const GV_MERGE* MergeAt(int row, int col) const;    // of fixed cells; null: none
    void SelectAllCells();
    void SelectColumns(CCellID, BOOL forceRepaint = FALSE, BOOL selectCells = TRUE); // from the anchor on
    void SelectRows(CCellID, BOOL forceRepaint = FALSE, BOOL selectCells = TRUE);
    void SelectCells(CCellID, BOOL forceRepaint = FALSE, BOOL selectCells = TRUE);
    void OnSelecting(const CCellID&);
    BOOL SortItems(GridCompare, int col, BOOL ascending, LPARAM data, int low,
                   int high); // high -1: the last that sorts

    BOOL GetCellRangeRect(const CCellRange&, LPRECT);
    BOOL MouseOverRowResizeArea(CPoint&);
    BOOL MouseOverColumnResizeArea(CPoint&);
    BOOL InvalidateCellRect(int row, int col);
    BOOL InvalidateCellRect(const CCellID& cell) { return InvalidateCellRect(cell.row, cell.col); }
    BOOL InvalidateCellRect(const CCellRange&);
    CPoint GetPointClicked(int row, int col, const CPoint&);
    CCellID PressedAt(CPoint); // where the left button was pressed the cell that it meant; none when that has gone
    void EnableScrollBars(int bar, BOOL show);
    void ResetScrollBars();
    int GetWheelScrollLines();
    void EraseBkgnd(CDC*);

    // The height that wrapped texts need; rows without any keep theirs.
    void AutoLineWrap(CDC*); // of the rows in view
    void AutoLineWrapByCell(int row, int col, CDC*);
    void AutoLineWrapByCol(int col, CDC*); // of every row

    void ValidateAndModifyCellContents(int row, int col, LPCSTR text); // as an edit would; the owner may refuse

    LRESULT SendMessageToParent(int row, int col, int code) const;
    LRESULT SendKeyDownMessageToParent(UINT key) const;
    LRESULT SendKeyUpMessageToParent(UINT key) const;
    LRESULT SendDisplayRequestToParent(tagGV_DISPINFO*) const;
    LRESULT SendCacheHintToParent(const CCellRange&) const;
    // Tells the owner of a virtual grid which cells are about to be asked for, and when that is over.
    class CacheHint
    {
    public:
        CacheHint(const CGridCtrl& grid, const CCellRange& cells)
            : m_grid(grid.m_virtual && grid.m_hWnd && !std::exchange(grid.m_hinted, true) ? &grid : nullptr),
              m_here(m_grid)
        {
            if (m_grid)
                m_grid->SendCacheHintToParent(cells);
        }
        ~CacheHint()
        {
            if (!m_here)
                return;
            m_grid->m_hinted = false;
            m_grid->SendCacheHintToParent(CCellRange());
        }
        CacheHint(const CacheHint&) = delete;
        CacheHint& operator=(const CacheHint&) = delete;

    private:
        const CGridCtrl* m_grid;
        const StillThere m_here;
    };

    // --- messages ---
    int OnCreate(LPCREATESTRUCT);
    void OnDestroy();
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT, int, int);
    void OnHScroll(UINT code, UINT pos, CScrollBar*);
    void OnVScroll(UINT code, UINT pos, CScrollBar*);
    BOOL OnSetCursor(CWnd*, UINT hitTest, UINT message);
    void OnSysColorChange();
    void OnSettingChange(UINT, LPCSTR);
    LRESULT OnSetFont(WPARAM, LPARAM);
    LRESULT OnGetFont(WPARAM, LPARAM);
    UINT OnGetDlgCode();
    void OnKeyDown(UINT key, UINT repeat, UINT flags);
    void OnKeyUp(UINT key, UINT repeat, UINT flags);
    void OnSysKeyDown(UINT key, UINT repeat, UINT flags);
    void OnChar(UINT character, UINT repeat, UINT flags);
    LRESULT OnImeChar(WPARAM character, LPARAM);
    void OnLButtonDown(UINT flags, CPoint);
    void OnLButtonUp(UINT flags, CPoint);
    void OnLButtonDblClk(UINT flags, CPoint);
    void OnRButtonDown(UINT flags, CPoint);
    void OnRButtonUp(UINT flags, CPoint);
    void OnMouseMove(UINT flags, CPoint);
    BOOL OnMouseWheel(UINT flags, short delta, CPoint);
    void OnTimer(UINT_PTR);
    void OnCaptureChanged(CWnd*);
    void OnKillFocus(CWnd*);
    void OnUpdateEditCut(CCmdUI*);
    void OnUpdateEditCopy(CCmdUI*);
    void OnUpdateEditPaste(CCmdUI*);
    void OnUpdateEditSelectAll(CCmdUI*);
    void OnEndInPlaceEdit(NMHDR*, LRESULT*);
    LRESULT OnComboCellSelChange(WPARAM, LPARAM);
    LRESULT OnNoMemory(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

    // --- cells ---
    mutable CGridDefaultCell m_defaults[2][2]; // [fixed row][fixed column]
    CRuntimeClass* m_cellClass = RUNTIME_CLASS(CGridCell);
    CellAxis m_rowAxis, m_colAxis;                  // how many there are and how long they are
    std::deque<std::vector<CGridCellBase*>> m_rows; // owned; empty in virtual mode. News come and go at the top
    int m_fixedRows = 0, m_fixedCols = 0;
    CellMerges m_merges;
    BOOL m_modified = FALSE;
    BOOL m_virtual = FALSE;
    BOOL m_redraw = TRUE;
    bool m_tellsNoMemory = false; // soon

    // --- selection ---
    CCellID m_focus, m_anchor; // a range is selected from the anchor to the focus
    CellSet m_selected;        // cells get their GV_STATE_SELECTED from it whenever one is asked for
    CellSet m_selectedBefore;  // what a Ctrl-click adds to
    HWND m_crossWindow = nullptr;
    UINT m_crossMessage = 0;

    // --- whom the grid asks and tells; none owned ---
    IGridScroll* m_scroll;
    IGridNotifyMsg* m_notify = nullptr;
    ListeningWindow m_messageWindow;
    GridDisplayCallback m_display = nullptr;
    LPARAM m_displayData = 0;

    // --- sorting ---
    int m_sortColumn = -1; // as long as it is in order
    int m_lastSorted = -1; // the next click on its heading turns its order round, whatever changed since
    BOOL m_sortAscending = TRUE;
    int m_unsortedColumns = 0, m_unsortedRows = 0;
    GridCompare m_compare = nullptr;
    std::map<int, GridCompare> m_colCompare;

    struct SystemColours // as they were when last read: colours that still equal them follow a change
    {
        COLORREF windowText = GetSysColor(COLOR_WINDOWTEXT), window = GetSysColor(COLOR_WINDOW),
                 face = GetSysColor(COLOR_3DFACE), shadow = GetSysColor(COLOR_3DSHADOW);
    } m_system;

    // --- the mouse ---
    int m_mouseMode = Idle;
    BOOL m_leftDown = FALSE, m_rightDown = FALSE;
    CPoint m_leftDownPoint;
    CRect m_sizingLine;                          // where a row or column that is being sized would end
    CCellID m_leftDownCell, m_rightDownCell;     // they go along with their records
    PressedArea m_leftDownArea, m_rightDownArea; // where these stood
    UINT_PTR m_timer = 0;                        // while a selection is dragged
    int m_wheelLines = GetWheelScrollLines();
    CCellID m_dragOverCell, m_draggedCell; // the second: the first of those that are carried from here
    std::unique_ptr<CGridDropTarget> m_dropTarget;
    std::unique_ptr<CTitleTip> m_tip; // made when first shown
    CCellID m_tipCell;                // whose text it shows
    CRect m_tipPlace;                 // where that stood on the screen

    // --- printing: what OnBeginPrinting lays out for every page ---
    struct PrintLayout
    {
        CFont font;
        CSize character;             // of the font, on average
        CSize page, paper;           // logical units, device pixels
        CSize body;                  // the room for the cells that scroll, in logical units
        std::vector<int> rows, cols; // the first of each page down and across, and behind the last
        CCellRange cells;            // that scroll, on the page being printed
    } m_print;
    struct PrintMargins
    {
        int header = 2, footer = 2, left = 4, right = 4, fifth = 1, sixth = 1, gap = 1;
    } m_printMargins;

private:
    CGridCellBase* HeldCell(int row, int col) const
    {
        CGridCellBase* cell = m_rows[row][col];
        if (cell && ((cell->GetState() & GV_STATE_SELECTED) != 0) != m_selected.Has(row, col))
            cell->SetState(cell->GetState() ^ GV_STATE_SELECTED);
        return cell;
    }
    template <class Step, class Finish> BOOL WithMemory(Step, Finish);
    void AddRow(int row, int height);
    void DropRowsFrom(int row);
    void AddColumns(int col, int count, int width);
    void RemoveColumns(int col, int count);
    void MoveOverFixedEdge(int row, int col, UINT side, bool becomesFixed);
    void KeepPlaces(int CCellID::*side, int item, int change);
    void StructureChanged();
    template <class Change> BOOL ChangeCell(int row, int col, Change);
    template <class Change> BOOL ChangeLook(int row, int col, Change);
    void ShowChange(int row, int col);
    void MarkModified(CGridCellBase&, int col);
    void ShowSortColumn(int);
    template <class Change> void ChangeDefaults(Change change)
    {
        for (auto& row : m_defaults)
            for (CGridDefaultCell& cell : row)
                change(cell);
    }
    std::pair<int, int> MeasuredRows(UINT style) const;
    BOOL FitColumn(int col, UINT style);
    void MeasureWrappedTexts();
    bool WrapRow(int);
    bool GetShownRect(int row, int col, CRect&);
    void SizesChanged();

    void FindTopLeft();
    void SetScrollBar(int bar, int page, UINT mask);
    void Scroll(int bar, UINT code);
    void MoveTo(int bar, int position);
    void MovePixels(bool vertical, const CCellID& before);
    bool LooksAlikeAnywhere(bool vertical) const;
    void BringIntoView(int bar, int item);
    void HideTitleTip();
    CellLane RowLane() { return {m_rowAxis, m_fixedRows, GetTopleftNonFixedCell().row, m_client.cy}; }
    CellLane ColLane() { return {m_colAxis, m_fixedCols, GetTopleftNonFixedCell().col, m_client.cx}; }

    void PaintPart(CDC&, const CRect&);
    void DrawArea(CDC*, const CRect& clip, const CCellRange& view);
    std::array<CCellRange, 4> CellsInView();
    void DrawCells(CDC*, const CCellRange&, const CellLane& rows, const CellLane& cols);
    BOOL DrawCell(CDC*, int row, int col, const CRect& rect, BOOL erase);
    void DrawMergedHeadings(CDC*, const CRect& clip);
    bool IsInOneFixedArea(const CCellRange&) const;
    const CellMerges::Columns* MergedColumnsAt(int row, int col) const; // of the others
    CCellID DrawingCell(CCellID) const; // itself, or of merged columns the last: to the person they are one cell
    void DrawMergedColumns(CDC*, int row, int last);
    void DrawBackground(CDC*, const CRect& clip, const CellLane& rows, const CellLane& cols);
    void DrawLines(CDC*, const CRect& clip, const CellLane& rows, const CellLane& cols, const CCellRange&);
    void DrawCellLines(CDC*, const CRect&);
    void DrawOuterLines(CDC*, const CRect&);
    void DrawOutline(CDC*);
    CRect SharedArea(int row, int col, const CRect&) const;
    BOOL RedrawCellIn(CDC*, int row, int col, const CRect&);
    void FollowSystemColours();

    CCellRange Selectable(const CCellRange&) const;
    void Select(CellSet, BOOL atOnce);
    CCellID MoveFocus(CCellID); // to any cell
    void ShowFocus(const CCellID& cell, const CCellID& other, bool focused);
    void ShowInHeadings(const CCellID& cell, const CCellID& other); // but for those that both have
    HWND Listener() const;                                          // null: nobody there
    template <class Record> LRESULT Notify(Record&, UINT code) const;
    void SelectionChanged(CCellID); // tells it on both channels

    void RunShortcut(UINT key);
    void SelectByKey(UINT key, CCellID next);
    bool MoveByKey(UINT key, CCellID& next);
    int ScrollRows(UINT code);

    void Forward(BOOL wanted, UINT message, CPoint) const;
    void NotePress(CPoint, CCellID& cell, PressedArea&);
    CPoint PointIn(const CCellID&, CPoint);
    bool IsOverText(const CCellID&, CPoint inCell);
    void LookForDivider(CPoint);
    void StartSelecting(bool adds);
    void StartSizing(bool column, CPoint);
    void EndSizing(bool column, CPoint);
    void MoveSizingLine(bool column, const CPoint&);
    void ShowSizingLine(const CRect&);
    void DrawSizingLine(CDC*, const CRect& painted) const;
    void SelectTo(CCellID);
    void DragFromSelected(CPoint);
    std::array<CCellID*, 4> PlacesAtHand()
    {
        return {&m_anchor, &m_leftDownCell, &m_rightDownCell, &m_interrupted.cell};
    }
    void EndPress();
    void FinishPress(CCellID released, CPoint);
    void Hover(CPoint);
    void RenewTitleTip();
    LPCTSTR ShownTip(CGridCellBase&, const CRect& shown) const; // its note or title, or a figure that it cuts; else ""
    void TellClick(CCellID clicked, CPoint);
    void TellDoubleClick(CPoint inCell);
    void StopSelectingTimer();
    bool FitToDivider(bool column, CCellID, CPoint);

    void ChangeText(int row, int col, LPCSTR text);
    bool Find(const CGridCellBase*, int& row, int& col) const; // one that is there
    bool IsLeftOut(int row, int col) const;
    bool IsCopied(CCellID) const;
    bool IsCutAlready() const;
    void CutCopiedText();
    void ShowDropCell(bool shown);
    void MoveRows(int first, const std::vector<int>& from);

    CSize PrintedSize(int row, int col) const;
    void PrintCells(CDC*, const CCellRange&);
    CCellRange PrintedTogether(int row, int col) const;
    void PrintCellWithLines(CDC*, int row, int col, const CRect&, bool isTop, bool isLeft);
    void PrintTitle(CDC*, const CString& text, CRect, UINT side);
    CEdit* OpenTextEditor() const;
    void NoteTyping();
    bool ResumeEdit();
    void EditByTyping(UINT character);
    void EditFocusCell(CPoint, UINT start); // never a heading, though a selected row may have its focus there

    static constexpr int CaptureRange = 3; // pixels beside a divider that still grasp it
    static constexpr UINT_PTR SelectingTimer = WM_LBUTTONDOWN;
    enum { HorizontalBar = 1, VerticalBar = 2 };

    mutable bool m_hinted = false; // the cells that are asked for have been announced
    unsigned m_structure = 0;      // goes on with every change of rows, columns and merges
    int m_shownBars = 0;
    int m_maxScroll[2] = {}; // by SB_HORZ and SB_VERT
    CCellID m_topLeft;       // the first cell that scrolls, as long as it is known
    CSize m_client;          // as WM_SIZE last told it
    CCellID m_editedCell;
    struct Interrupted // what somebody was typing when the grid had to end the edit
    {
        CCellID cell;
        CString before, text;
        int from = 0, to = 0; // selected, or the caret
        DWORD time = 0;
    } m_interrupted;
    bool m_wrapping = false; // some cell wraps, or did
    bool m_sizing = false;
    bool m_finishing = false;  // an edit that has to end before something else is done
    bool m_cutsCopied = false; // CutSelectedText leaves alone what a copy did not take along
    bool m_pastedAll = false;  // the last paste found a place for every text
    HBITMAP m_customSkin = nullptr;
    ScrollBarSkin m_skin;
};
