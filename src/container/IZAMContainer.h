// What a host program holds of a container: it creates, feeds, moves and recycles windows by integer id. What happens
// in them arrives at a CContainerListener; QuietListener is one to derive from.
//
//     int list = -1;
//     page->Grid_AddWnd(12, 12, 600, 300, list, "");     // the new window's number arrives in `list`
//     page->Grid_SetRowCount(list, 2);                   // each operation names its window first
//     page->RefreshScrollWnd();                          // once all stand: how far the page scrolls
//
// An operation fails (false, -1, of some counts and sizes 0, or an empty text) for an id that names no window of its
// kind. Places are in the coordinates of the scrolled document. Changes show at the next paint, unless said otherwise.
//
// Numbers that stand for something are listed at the head of each kind of window. Everywhere:
//   gradients  0 from left to right, 1 from top to bottom, 2 from both sides, 3 from top and bottom to the middle
//   fonts      `size` is in tenths of a point: 90 is the 9 points of other windows. `height` is in pixels, negative
//              without the room above the letters, as LOGFONT has it; `points` are whole points
//   dates      "20240131", times "093000"
//
// The order of the operations is the contract with hosts that were built earlier: never insert, remove or reorder one.
#pragma once

#include "container/ContainerTypes.h"

class IZAMContainer
{
public:
    virtual ~IZAMContainer() = default;

    // --- The pop-up menu ---
    // InitContainerMenu makes an empty one, the next lines fill it, TrackPopupMenu shows it (OnRButtonUp says where)
    // and tells OnMenuRClick which item was chosen.
    //   parentMenu: -1 the menu itself, else what AppendChildMenu answered. item: a number of the host's, 0 to 500
    //   image: in the strip `imagePath`, a bitmap of `imageCount` pictures of 19 x 19 side by side; -1 none
    //          SetMenuText takes an item's picture away: SetMenuImg comes after it
    //   mode: CNewMenu::EDrawStyle, in menus/NewMenu.h. x, y: on the screen
    //   alpha: 0 to 255, opaque; the answer is the one before
    //   above: the title stands above the items, else in a column at their left
    // SetSelectDisableMode: disabled items light up too.
    virtual bool InitContainerMenu(const std::string& imagePath, int imageCount) = 0;
    virtual bool AppendMenuA(int parentMenu, int item, const std::string& text, bool enabled, bool checked,
                             bool newColumn, int image) = 0;
    virtual bool AppendSeparator(int parentMenu) = 0;
    virtual bool TrackPopupMenu(int unused, int x, int y) = 0;
    virtual int AppendChildMenu(int parentMenu, const std::string& text) = 0;
    virtual void SetDisplayMode(int mode) = 0;
    virtual void RadioMenuItem(int item, bool on) = 0;
    virtual int CheckMenuItem(int item, bool checked) = 0;
    virtual bool CheckMenuRadioItem(int first, int last, int item) = 0;
    virtual int EnableMenuItem(int item, bool enabled) = 0;
    virtual int SetAlpha(int alpha) = 0;
    virtual bool SetSelectDisableMode(bool on) = 0;
    virtual bool SetMenuTitle(const std::string& title, bool above) = 0;
    virtual bool SetMenuTitleColor(COLORREF text, COLORREF gradient, COLORREF back) = 0;
    virtual bool RemoveMenuTitle() = 0;
    virtual bool SetMenuText(int item, const std::string& text) = 0;
    virtual bool SetMenuImg(int item, int image) = 0;

    // --- Lines, coloured regions and texts behind the windows ---
    // They scroll with the page. InvalidateWnd shows a change.
    //   style: PS_SOLID, PS_DASH and so on. format: DT_LEFT, DT_CENTER or DT_RIGHT in its one line
    virtual int AddLine(const POINT& from, const POINT& to, COLORREF colour, int width, int style) = 0;
    virtual bool DeleteLine(int line) = 0;
    virtual void ClearAllLine() = 0;
    virtual int AddBkRegion(const CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient) = 0;
    virtual bool ReSetBKRegion(int region, CRect& rect, COLORREF from, COLORREF to, VSL_Gradient gradient) = 0;
    virtual bool DeleteBkRegion(int region) = 0;
    virtual void ClearAllBkRegion() = 0;
    virtual int AddBkText(const std::string& text, const CRect& rect, const std::string& face, int height,
                          COLORREF colour, bool bold, bool underline, bool italic, int format) = 0;
    virtual bool DeleteBkText(int text) = 0;
    virtual void ClearAllBkText() = 0;

    // --- The container and its windows ---
    // RecycleWnd keeps a window for the next one of its kind, which is faster than DeleteWnd; RecycleWndPool does it
    // for all, when the next page begins. Where an id is asked for a place on the screen, -1 is the page.
    // Grid_AddAsTooltip, Chart_AddAsTooltip and Edit_AddAsTooltip make one that pops up, at a point of what is seen of
    // the page (..._SetPosTooltip), and is gone when the pointer moves: ask for another one then.
    //
    // InitWndPool empties the page and keeps `count` free windows of each common kind. SetWndPoolSize is how many
    // windows RecycleWndPool keeps in all; beyond them the oldest end. SetBottomInterval is the room below the lowest
    // window. SetContainerSplitterPos puts the splitter there, and moves no window. ContainerSaveExcel asks the person
    // for the file. GetMousePoint answers a point of what is seen of the page.
    //   document: in the scrolled document, else in what is seen of it
    //   mode, when the splitter moves: 0 the window moves along, 1 its bottom edge follows, 3 its top edge
    //   ids for a workbook: of charts, pies and grids, "3,1,7"; the answer is the file, "" when none was saved
    virtual void ScreenToClient32(int id, int& x, int& y) = 0;
    virtual void ClientToScreen32(int id, int& x, int& y) = 0;
    virtual void SetBkClr(COLORREF colour) = 0;
    virtual void InitWndPool(int count) = 0;
    virtual void DeleteWndPool() = 0;
    virtual void RecycleWndPool(bool refresh) = 0;
    virtual void SetWndPoolSize(int cap) = 0;
    virtual void SetBottomInterval(int height) = 0;
    virtual void SetFocusWnd(int id) = 0;
    virtual void EnableContainerWindow(int id, bool enable) = 0;
    virtual bool SetWndTabList(std::vector<int>& ids) = 0;
    virtual int GetWndCount() = 0;
    virtual void RecycleWnd(int id) = 0;
    virtual std::vector<int> GetAllWndID() = 0;
    virtual void DeleteWnd(int id) = 0;
    virtual ZAM_WndType GetWndType(int id) = 0;
    virtual void GetWndRect(int id, int& x, int& y, int& width, int& height, bool document) = 0;
    virtual void InvalidateRect32(int x, int y, int width, int height, bool document, bool erase) = 0;
    virtual void SetContainerSplitterPos(int position) = 0;
    virtual void AddContainerSplitterWndDrag(int id, int mode) = 0;
    virtual std::string ContainerSaveExcel(const std::string& ids, const std::string& title) = 0;
    virtual void ContainerClipboard(int id) = 0;
    virtual void GetContainerSize(int& width, int& height) = 0;
    virtual bool MoveWndRect(int id, int x, int y, int width, int height, bool repaint) = 0;
    virtual void GetScrollPos32(int& x, int& y) = 0;
    virtual void SetScrollPos32(int x, int y) = 0;
    virtual void RefreshScrollWnd() = 0;
    virtual void GetMousePoint(int& x, int& y) = 0;
    virtual void InvalidateWnd(bool erase) = 0;
    virtual bool InvalidateContainerWnd(int id, bool erase) = 0;

    // --- Windows of a plug-in library ---
    // container/PluginWnd.h says what such a library exports, and loads it.
    virtual bool AddPluginWnd(int pluginType, int x, int y, int width, int height, int parameter, int& id) = 0;
    virtual bool Plugin_SetAttrribute(int id, const std::string& name, const std::string& value) = 0;
    virtual bool Plugin_GetAttrribute(int id, const std::string& name, std::string& value) = 0;
    virtual long Plugin_GetPyObject(int id) = 0;

    // --- Any kind ---
    //   kind: WT_Grid and so on, in container/ContainerTypes.h. Extended grids, check-box lists, quote panels and
    //     plug-ins are refused: they have only their own operations
    virtual bool AddWnd(int kind, int x, int y, int width, int height, int& id, const std::string& text) = 0;

    // --- The navigation bar ---
    // A label for each title scrolls the page to it. The bar itself scrolls with the page. Navigate_ShowWnd shows it,
    // with the titles that there are: call it after them, and again after Title_IsAppendNavigate.
    //   style: as of label bars
    virtual void EnableNavigate(bool enable) = 0;
    virtual void Navigate_ShowWnd(int x, int y, int width, int height) = 0;
    virtual void Navigate_SetFontColorSchema(COLORREF back, COLORREF currentLabel, COLORREF label, COLORREF hotLabel,
                                             COLORREF frame, COLORREF text, COLORREF currentText, COLORREF hotText,
                                             COLORREF arrows, int fontHeight, const std::string& face) = 0;
    virtual void Navigate_SetStyle(int style) = 0;

    // --- Titles ---
    // A new one is a black bar: Title_SetBkColor and Title_SetTextColor make it readable. Its link at the right,
    // "返回", scrolls the page back to its top, and Title_HideGoBack takes it away.
    virtual bool Title_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual void Title_IsAppendNavigate(int id, bool append, bool unused) = 0;
    virtual bool Title_HideGoBack(int id, bool hide) = 0;
    virtual bool Title_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool Title_SetTextColor(int id, COLORREF colour, bool remember) = 0;
    virtual bool Title_SetTipText(int id, const std::string& text) = 0;
    virtual bool Title_SetGoBackColor(int id, COLORREF normal, COLORREF hover) = 0;
    virtual bool Title_SetFont(int id, int height, const std::string& face, bool bold) = 0;
    virtual bool Title_SetGradient(int id, bool enable, COLORREF colour, int type) = 0;

    // --- Grids ---
    // Rows and columns count from 0, the headings among them: after Grid_SetFixedRowCount(id, 1) row 0 is the heading.
    // A click on a heading sorts by values of the column's type (Grid_SetColumnType), until a new one arrives in it:
    // Grid_SortItems sorts again. Rows have then changed places: to know what a row shows, hide a key in one of its
    // cells, which takes it along:
    //
    //     page->Grid_SetHideStr(list, row, 0, code);                        // when the row is filled
    //     const std::string code = page->Grid_GetHideStr(list, row, 0);     // when a notice names the row
    //
    // A grid on the page has no scroll bars until Grid_IsAppendFrame(id, true); the Grid_Frame_ operations are for
    // these. Grid_SaveAsExcel asks the person for the file when `path` is empty. Grid_GetCellFromPt takes a point of
    // the grid's own window. Grid_SetNonSortColWidth says how many leading columns stay in place when the others sort.
    //
    //   align: 0 left, 1 centre, 2 right. A colour of CLR_DEFAULT is the grid's
    //   bar: 0 horizontal, 1 vertical, 3 both
    //   lines: 0 none, 1 between rows, 2 between columns, 3 both
    //   type of a column: VSL_GRIDCOL_FLOAT and so on, in container/ContainerTypes.h
    //   type of a cell: 0 link, 1 check box, 2 list, 3 date, 4 number, 5 text over a bar (Grid_CellPercent), 6 text
    //   style of a list: CBS_DROPDOWN, or CBS_DROPDOWNLIST where the user only chooses
    //   type of the sort arrow: 0 a triangle, else a character
    //   flags of a size: 1 by the headings, 2 by the other cells, 0 as Grid_SetAutoSizeStyle says (3, by both)
    //   image: a mark before the text. -1 none, 0 up, 1 down, 2 level, 3 flag, 4 star, 5 note, 6 lock, 7 warning
    virtual bool Grid_AddWnd(int x, int y, int width, int height, int& id, const std::string& unused) = 0;
    virtual bool Grid_AddAsTooltip(int& id) = 0;
    virtual bool Grid_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) = 0;
    virtual std::string Grid_SaveAsExcel(const std::string& ids, std::string& path, const std::string& title) = 0;
    virtual bool Grid_IsAppendFrame(int id, bool append) = 0;
    virtual bool Grid_Frame_UseGridScroll(int id, bool use) = 0;
    virtual bool Grid_Frame_SetStaticColor(int id, COLORREF colour) = 0;
    virtual bool Grid_Frame_SetScrollColor(int id, COLORREF colour) = 0;
    virtual bool Grid_Frame_HideScrollBar(int id, int bar, bool hide) = 0;
    virtual bool Grid_GetTotalSize(int id, int& width, int& height) = 0;
    virtual void Grid_InvalidateWnd(int id, bool erase) = 0;
    virtual bool Grid_SetGridBkColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetGridLines(int id, int lines) = 0;
    virtual bool Grid_SetGridLineColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetTextColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetTextBkColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetFixedTextColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetFixedBkColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetSelColor(int id, COLORREF colour) = 0;
    virtual bool Grid_SetEditable(int id, bool on) = 0;
    virtual bool Grid_SetSortedGoHead(int id, bool on) = 0;
    virtual bool Grid_SetAllCellReadOnly(int id, bool readOnly) = 0;
    virtual bool Grid_SetRowReadOnly(int id, int row, bool readOnly) = 0;
    virtual bool Grid_SetColReadOnly(int id, int col, bool readOnly) = 0;
    virtual bool Grid_SetCellReadOnly(int id, int row, int col, bool readOnly) = 0;
    virtual bool Grid_SetFixRowGradientBK(int id, bool use, COLORREF from, COLORREF to, int gradient) = 0;
    virtual bool Grid_SetColumnType(int id, int col, VSL_GridColType type) = 0;
    virtual bool Grid_SetArrowDisplayType(int id, int type) = 0;
    virtual bool Grid_SetArrowDisplayRow(int id, int row) = 0;
    virtual bool Grid_SetArrowColor(int id, COLORREF colour) = 0;
    virtual void Grid_SetFlateHead(int id, int flat) = 0;
    virtual void Grid_SetFixCellBordLineColor(int id, COLORREF light, COLORREF dark) = 0;
    virtual bool Grid_SetHeaderSort(int id, bool on) = 0;
    virtual bool Grid_SetNonSortColWidth(int id, int columns) = 0;
    virtual bool Grid_EnableSelectFixedColumn(int id) = 0;
    virtual bool Grid_EnableSelectFixedColumn(int id, bool enable) = 0;
    virtual bool Grid_SortItems(int id, int col, int ascending) = 0;
    virtual bool Grid_SetListMode(int id, bool on) = 0;
    virtual bool Grid_SetSingleRowSelection(int id, bool on) = 0;
    virtual bool Grid_SetSingleColSelection(int id, bool on) = 0;
    virtual bool Grid_EnableSelection(int id, bool on) = 0;
    virtual bool Grid_SetRowResize(int id, bool on) = 0;
    virtual bool Grid_SetColumnResize(int id, bool on) = 0;
    virtual bool Grid_SetAutoSizeStyle(int id, int style) = 0;
    virtual bool Grid_IsCellSelected(int id, int row, int col) = 0;
    virtual bool Grid_SelectRows(int id, int row) = 0;
    virtual bool Grid_SelectColumn(int id, int col) = 0;
    virtual bool Grid_SetCrossSelected(int id, bool on) = 0;
    virtual bool Grid_SetCrossSelectedRange(int id, int row, int col, bool post, bool repaint, bool select) = 0;
    virtual bool Grid_SetAlternationNoFixedCellClr(int id, COLORREF odd, COLORREF even) = 0;
    virtual bool Grid_SetRowCount(int id, int count) = 0;
    virtual int Grid_GetRowCount(int id) = 0;
    virtual bool Grid_SetColumnCount(int id, int count) = 0;
    virtual int Grid_GetColumnCount(int id) = 0;
    virtual bool Grid_SetFixedRowCount(int id, int count) = 0;
    virtual int Grid_GetFixedRowCount(int id) = 0;
    virtual bool Grid_SetFixedColumnCount(int id, int count) = 0;
    virtual int Grid_GetFixedColumnCount(int id) = 0;
    virtual bool Grid_SetRowHeight(int id, int row, int height) = 0;
    virtual int Grid_GetRowHeight(int id, int row) = 0;
    virtual bool Grid_SetColumnWidth(int id, int col, int width) = 0;
    virtual int Grid_GetColumnWidth(int id, int col) = 0;
    virtual bool Grid_Clean(int id) = 0;
    virtual bool Grid_CleanNonFixedCell(int id) = 0;
    virtual bool Grid_AutoSize(int id, int flags) = 0;
    virtual bool Grid_AutoSizeColumn(int id, int col, int flags, bool resetScroll) = 0;
    virtual bool Grid_AutoSizeColumns(int id, int flags) = 0;
    virtual bool Grid_AutoSizeRow(int id, int row, bool resetScroll) = 0;
    virtual bool Grid_MergeFixedCells(int id, int firstRow, int firstCol, int lastRow, int lastCol, int drawnRow,
                                      int drawnCol) = 0;
    virtual bool Grid_UnMergeAllFixedCells(int id) = 0;
    virtual bool Grid_SetCellType(int id, int row, int col, int type) = 0;
    virtual bool Grid_CellCheck_SetCheck(int id, int row, int col, bool check) = 0;
    virtual bool Grid_CellCheck_GetCheck(int id, int row, int col, bool& checked) = 0;
    virtual bool Grid_CellPercent_SetVal(int id, int row, int col, std::string text, double total, double shown) = 0;
    virtual bool Grid_CellPercent_SetAttr(int id, int row, int col, COLORREF text, COLORREF back, COLORREF barFrom,
                                          COLORREF barTo, int gradient) = 0;
    virtual bool Grid_CellCombo_SetStyle(int id, int row, int col, int style) = 0;
    virtual bool Grid_CellCombo_AddItem(int id, int row, int col, const std::string& text) = 0;
    virtual bool Grid_CellCombo_ResetContent(int id, int row, int col) = 0;
    virtual bool Grid_SetImage(int id, int row, int col, int image) = 0;
    virtual bool Grid_SetHideStr(int id, int row, int col, const std::string& hidden) = 0;
    virtual std::string Grid_GetHideStr(int id, int row, int col) = 0;
    virtual bool Grid_SetItem(int id, int row, int col, COLORREF back, COLORREF colour, const std::string& text,
                              int align) = 0;
    virtual bool Grid_SetItemUrl(int id, int row, int col, const std::string& url) = 0;
    virtual bool Grid_SetMultiLineItem(int id, int row, int col, COLORREF back, COLORREF colour,
                                       const std::string& text, int align) = 0;
    virtual bool Grid_SetItemTitleTip(int id, int row, int col, const std::string& title,
                                      const std::string& content) = 0;
    virtual bool Grid_SetItemText(int id, int row, int col, const std::string& text) = 0;
    virtual bool Grid_SetItemText2(int id, int row, int col, const std::string& text, int align) = 0;
    virtual bool Grid_SetMultiLineItemText2(int id, int row, int col, const std::string& text, int align) = 0;
    virtual std::string Grid_GetItemText(int id, int row, int col) = 0;
    virtual bool Grid_SetFixedRowFont(int id, int size, const std::string& face) = 0;
    virtual bool Grid_SetNonFixedRowFont(int id, int size, const std::string& face) = 0;
    virtual bool Grid_SetCellFont(int id, int row, int col, int size, const std::string& face, bool bold, bool italic,
                                  bool underline) = 0;
    virtual bool Grid_SetFocusCell(int id, int row, int col) = 0;
    virtual bool Grid_GetFocusCell(int id, int& row, int& col) = 0;
    virtual bool Grid_GetCellFromPt(int id, int x, int y, int& row, int& col) = 0;
    virtual bool Grid_GetVisibleNonFixed(int id, int& firstRow, int& firstCol, int& lastRow, int& lastCol) = 0;
    virtual void Grid_SetGridFrameColor(int id, BOOL draw, COLORREF colour) = 0;
    virtual void Grid_SetFixedTopLeftColor(int id, BOOL draw, COLORREF colour) = 0;

    // --- Extended grids ---
    // The column comes before the row. Both count from 0; headings have negative ones from -1, TH is the heading at
    // the top and SH the one at the side. Cells show a change after UGrid_RedrawAll or UGrid_RedrawCell.
    //
    // UGrid_SetTH_NumberRows leaves the heading as high as it was: without UGrid_SetTH_Height the new rows are not
    // seen. UGrid_SetDefColWidth and UGrid_SetDefRowHeight are for columns and rows that are added later, and for all
    // uniform rows. UGrid_GetCurrentTab answers the tab's position, not its id. The current cell stays the same
    // record's while rows come, go and are sorted; UGrid_GetCurrentRow answers -1 when that has gone.
    //
    // A cell shows its text; a check box and a progress bar show its number. The choices of a list are the cell's label
    // text (UGrid_QuickSetLabelText), one a line, each closed by a line feed.
    //
    //   kinds of cells, alignments, borders: in container/ContainerTypes.h
    //   index, font: what UGrid_AddCellType and UGrid_AddFont answered
    //   flags of UGrid_BestFit: 1 measures the headings too; a rowCount of 0 measures all rows
    //   mode, layout: as for the operation of the same name in sheet/SheetControl.h. UGrid_SetMultiSelectMode: 0 one
    //     cell, 1 several
    //   direction of a progress bar: 1 down, 2 right, 3 left, 4 up
    //   arrow: 0 right, 1 left, 2 and 3 the same doubled
    //   on, of UGrid_Cell_..._SetTypeEx: DropList: only the current cell has its button. Button: a focus frame.
    //     Progress: the label in place of the number. PieData: the swatch at the left. PieChart: slices apart
    virtual bool UGrid_AddWnd(int x, int y, int width, int height, int& id, const std::string& unused) = 0;
    virtual bool UGrid_AdjustComponentSizes(int id) = 0;
    virtual bool UGrid_StartEdit(int id) = 0;
    virtual bool UGrid_SetNumberRows(int id, int rows, bool redraw) = 0;
    virtual int UGrid_GetNumberRows(int id) = 0;
    virtual bool UGrid_SetNumberCols(int id, int cols, bool redraw) = 0;
    virtual int UGrid_GetNumberCols(int id) = 0;
    virtual bool UGrid_SetDefColWidth(int id, int width) = 0;
    virtual bool UGrid_SetColWidth(int id, int col, int width) = 0;
    virtual int UGrid_GetColWidth(int id, int col) = 0;
    virtual bool UGrid_SetDefRowHeight(int id, int height) = 0;
    virtual bool UGrid_SetUniformRowHeight(int id, bool uniform) = 0;
    virtual bool UGrid_SetRowHeight(int id, int row, int height) = 0;
    virtual int UGrid_GetRowHeight(int id, int row) = 0;
    virtual int UGrid_GetCurrentCol(int id) = 0;
    virtual int UGrid_GetCurrentRow(int id) = 0;
    virtual int UGrid_GetLeftCol(int id) = 0;
    virtual long UGrid_GetTopRow(int id) = 0;
    virtual int UGrid_GetRightCol(int id) = 0;
    virtual long UGrid_GetBottomRow(int id) = 0;
    virtual bool UGrid_InsertCol(int id, int col) = 0;
    virtual bool UGrid_AppendCol(int id) = 0;
    virtual bool UGrid_DeleteCol(int id, int col) = 0;
    virtual bool UGrid_InsertRow(int id, long row) = 0;
    virtual bool UGrid_AppendRow(int id) = 0;
    virtual bool UGrid_DeleteRow(int id, int row) = 0;
    virtual bool UGrid_SetTH_NumberRows(int id, int count) = 0;
    virtual bool UGrid_SetTH_RowHeight(int id, int row, int height) = 0;
    virtual bool UGrid_SetSH_NumberCols(int id, int count) = 0;
    virtual bool UGrid_SetSH_ColWidth(int id, int col, int width) = 0;
    virtual bool UGrid_SortBy(int id, int col, bool ascending) = 0;
    virtual bool UGrid_SetTH_Height(int id, int height) = 0;
    virtual int UGrid_GetTH_Height(int id) = 0;
    virtual bool UGrid_SetSH_Width(int id, int width) = 0;
    virtual int UGrid_GetSH_Width(int id) = 0;
    virtual bool UGrid_SetVS_Width(int id, int width) = 0;
    virtual int UGrid_GetVS_Width(int id) = 0;
    virtual bool UGrid_SetHS_Height(int id, int height) = 0;
    virtual int UGrid_GetHS_Height(int id) = 0;
    virtual bool UGrid_DeleteCell(int id, int col, long row) = 0;
    virtual int UGrid_GetColTranslation(int id, int col) = 0;
    virtual bool UGrid_SetColTranslation(int id, int col, int dataCol) = 0;
    virtual bool UGrid_JoinCells(int id, int startCol, long startRow, int endCol, long endRow) = 0;
    virtual bool UGrid_UnJoinCells(int id, int col, long row) = 0;
    virtual bool UGrid_EnableJoins(int id, bool on) = 0;
    virtual bool UGrid_QuickSetText(int id, int col, int row, const std::string& text) = 0;
    virtual bool UGrid_QuickSetNumber(int id, int col, int row, double value) = 0;
    virtual bool UGrid_QuickSetMask(int id, int col, int row, const std::string& mask) = 0;
    virtual bool UGrid_QuickSetLabelText(int id, int col, int row, const std::string& text) = 0;
    virtual bool UGrid_QuickSetFont(int id, int col, long row, int font) = 0;
    virtual bool UGrid_QuickSetTextColor(int id, int col, int row, COLORREF colour) = 0;
    virtual bool UGrid_QuickSetBackColor(int id, int col, int row, COLORREF colour) = 0;
    virtual bool UGrid_QuickSetAlignment(int id, int col, int row, VS_UGCT_ALIGN align,
                                         VS_UGCT_VALIGN verticalAlign) = 0;
    virtual bool UGrid_QuickSetBorder(int id, int col, int row, VS_UGCT_BDR border) = 0;
    virtual bool UGrid_QuickSetBorderColor(int id, int col, long row, COLORREF colour, int width, int style) = 0;
    virtual bool UGrid_QuickSetCellType(int id, int col, int row, long index) = 0;
    virtual bool UGrid_QuickSetCellTypeEx(int id, int col, int row, long value) = 0;
    virtual bool UGrid_QuickSetHTextColor(int id, int col, int row, COLORREF colour) = 0;
    virtual bool UGrid_QuickSetHBackColor(int id, int col, int row, COLORREF colour) = 0;
    virtual bool UGrid_QuickSetBitmap(int id, int col, long row, int index) = 0;
    virtual bool UGrid_QuickSetRange(int id, int startCol, long startRow, int endCol, long endRow, int cellCol,
                                     long cellRow) = 0;
    virtual bool UGrid_QuickGetText(int id, int col, int row, std::string& text) = 0;
    virtual bool UGrid_QuickSetParam(int id, int col, long row, long param) = 0;
    virtual long UGrid_QuickGetParam(int id, int col, long row) = 0;
    virtual bool UGrid_DuplicateCell(int id, int destCol, long destRow, int srcCol, long srcRow) = 0;
    virtual bool UGrid_ClearAll(int id, int col, long row) = 0;
    virtual bool UGrid_SetCurrentCellMode(int id, int mode) = 0;
    virtual bool UGrid_SetHighlightRow(int id, int on, bool extend) = 0;
    virtual bool UGrid_SetMultiSelectMode(int id, int mode) = 0;
    virtual bool UGrid_Set3DHeight(int id, int height) = 0;
    virtual bool UGrid_SetPaintMode(int id, int mode) = 0;
    virtual bool UGrid_GetPaintMode(int id) = 0;
    virtual bool UGrid_SetVScrollMode(int id, int mode) = 0;
    virtual bool UGrid_SetHScrollMode(int id, int mode) = 0;
    virtual bool UGrid_HideCurrentCell(int id) = 0;
    virtual bool UGrid_SetBallisticMode(int id, int mode) = 0;
    virtual bool UGrid_SetBallisticDelay(int id, int milliseconds) = 0;
    virtual bool UGrid_SetBallisticKeyMode(int id, int mode) = 0;
    virtual bool UGrid_SetBallisticKeyDelay(int id, int milliseconds) = 0;
    virtual bool UGrid_SetGridLayout(int id, int layout) = 0;
    virtual bool UGrid_SetDoubleBufferMode(int id, int mode) = 0;
    virtual bool UGrid_LockColumns(int id, int count) = 0;
    virtual bool UGrid_LockRows(int id, int count) = 0;
    virtual bool UGrid_EnableCellOverLap(int id, bool on) = 0;
    virtual bool UGrid_EnableColSwapping(int id, bool on) = 0;
    virtual bool UGrid_EnableExcelBorders(int id, bool on) = 0;
    virtual bool UGrid_EnableScrollOnParialCells(int id, bool on) = 0;
    virtual bool UGrid_GotoRow(int id, int row) = 0;
    virtual bool UGrid_GotoCol(int id, int col) = 0;
    virtual bool UGrid_GotoCell(int id, int col, int row) = 0;
    virtual bool UGrid_SetTopRow(int id, long row) = 0;
    virtual bool UGrid_SetLeftCol(int id, int col) = 0;
    virtual int UGrid_AddCellType(int id, VS_UGCT kind) = 0;
    virtual bool UGrid_RemoveCellType(int id, int index) = 0;
    virtual VS_UGCT UGrid_GetCellType(int id, int index) = 0;
    virtual bool UGrid_AdvProgress_SetCanAdjust(int id, int index, bool can) = 0;
    virtual bool UGrid_AdvProgress_SetNumberSections(int id, int index, int count) = 0;
    virtual bool UGrid_AdvProgress_SetSectionPercent(int id, int index, int section, int percent) = 0;
    virtual bool UGrid_AdvProgress_SetSectionColor(int id, int index, int section, COLORREF colour) = 0;
    virtual bool UGrid_AdvProgress_SetGraduationLinePercent(int id, int index, int percent) = 0;
    virtual bool UGrid_AdvProgress_SetDirection(int id, int index, int direction) = 0;
    virtual bool UGrid_AdvProgress_SetMargin(int id, int index, int pixels) = 0;
    virtual bool UGrid_Cell_SetType(int id, int col, long row, int index) = 0;
    virtual VS_UGCT UGrid_Cell_GetType(int id, int col, long row) = 0;
    virtual long UGrid_Cell_GetTypeEx(int id, int col, long row) = 0;
    virtual bool UGrid_Cell_Common_SetTypeEx(int id, int col, long row, VS_UGCT_COMMON lines, VS_UGCT_ALIGN align,
                                             VS_UGCT_VALIGN verticalAlign, bool showsLabel) = 0;
    virtual bool UGrid_Cell_DropList_SetTypeEx(int id, int col, long row, bool on) = 0;
    virtual bool UGrid_Cell_Check_SetTypeEx(int id, int col, long row, VS_UGCT_CHECK look, bool boxOnly, bool tick,
                                            bool threeStates, bool disabled) = 0;
    virtual bool UGrid_Cell_Button_SetTypeEx(int id, int col, long row, bool on) = 0;
    virtual bool UGrid_Cell_Arrow_SetTypeEx(int id, int col, long row, VS_UGCT_ARROW arrow) = 0;
    virtual bool UGrid_Cell_Sort_SetTypeEx(int id, int col, long row, bool down) = 0;
    virtual bool UGrid_Cell_Progress_SetTypeEx(int id, int col, long row, bool on) = 0;
    virtual bool UGrid_Cell_PieData_SetTypeEx(int id, int col, long row, bool on) = 0;
    virtual bool UGrid_Cell_PieChart_SetTypeEx(int id, int col, long row, bool on) = 0;
    virtual bool UGrid_Cell_MultiFont_AddText(int id, int col, long row, const std::string& text,
                                              const std::string& face, int height, int weight, COLORREF colour) = 0;
    virtual bool UGrid_ClearAllFonts(int id) = 0;
    virtual int UGrid_AddFont(int id, int size, const std::string& face, int weight) = 0;
    virtual bool UGrid_RemoveFont(int id, int index) = 0;
    virtual bool UGrid_SetDefFont(int id, int index) = 0;
    virtual bool UGrid_RedrawAll(int id) = 0;
    virtual bool UGrid_RedrawCell(int id, int col, long row) = 0;
    virtual bool UGrid_RedrawRow(int id, long row) = 0;
    virtual bool UGrid_RedrawCol(int id, int col) = 0;
    virtual bool UGrid_RedrawRange(int id, int startCol, long startRow, int endCol, long endRow) = 0;
    virtual bool UGrid_InvalidateClipBox(int id, bool erase) = 0;
    virtual bool UGrid_ClearSelections(int id) = 0;
    virtual bool UGrid_Select(int id, int col, long row) = 0;
    virtual bool UGrid_SelectRange(int id, int startCol, long startRow, int endCol, long endRow) = 0;
    virtual bool UGrid_FitToWindow(int id, int startCol, int endCol) = 0;
    virtual bool UGrid_BestFit(int id, int startCol, int endCol, int rowCount, int flags) = 0;
    virtual bool UGrid_UseHints(int id, bool on) = 0;
    virtual bool UGrid_UseVScrollHints(int id, bool on) = 0;
    virtual bool UGrid_UseHScrollHints(int id, bool on) = 0;
    virtual bool UGrid_AddTab(int id, const std::string& label, long tabId) = 0;
    virtual bool UGrid_InsertTab(int id, int position, const std::string& label, long tabId) = 0;
    virtual bool UGrid_DeleteTab(int id, long tabId) = 0;
    virtual bool UGrid_SetTabBackColor(int id, long tabId, COLORREF colour) = 0;
    virtual bool UGrid_SetTabTextColor(int id, long tabId, COLORREF colour) = 0;
    virtual bool UGrid_SetTabWidth(int id, int width) = 0; // none at first: no tab is seen
    virtual bool UGrid_SetCurrentTab(int id, long tabId) = 0;
    virtual int UGrid_GetCurrentTab(int id) = 0;
    virtual bool UGrid_SetNumberSheets(int id, int count) = 0;
    virtual int UGrid_GetNumberSheets(int id) = 0;
    virtual bool UGrid_SetSheetNumber(int id, int sheet, bool update) = 0;
    virtual int UGrid_GetSheetNumber(int id) = 0;

    // --- Charts ---
    // A chart's axes come first, since a series is made against two of them. It shows nothing until they know their
    // range: let them follow their series, or set it.
    //
    //     page->Chart_AddWnd(12, 12, 600, 300, chart, "");
    //     for (const int pos : {0, 1}) {
    //         page->Chart_CreateAxis(chart, pos, 0);
    //         page->Chart_SetAxisAutomatic(chart, pos, true);
    //     }
    //     page->Chart_CreateXYPointSeries(chart, prices, 1, false, false); // the series' number arrives in `prices`
    //     page->Chart_AddXYPoints(chart, prices, x, y, count);
    //
    //   pos of an axis: 0 left, 1 bottom, 2 right, 3 top
    //   type of an axis: 0 figures, 1 percent, 2 logarithmic, 3 dates, the m_dt of a COleDateTime (afxdisp.h)
    //   secondaryHorizontal, secondaryVertical: the series belongs to the axis at the top, at the right
    //   kind of a series: 0 points, 1 line, 2 line with points, 3 bars, 4 surface
    //   mode of an axis: 0 its range is set, 1 it follows all points, 2 those that the other axis shows
    //   interval: 0 seconds, 1 minutes, 2 hours, 3 days, 4 months, 5 years
    //   side of the legend: 0 right, 1 left, 2 top, 3 bottom
    //   type of a point: 0 ellipse, 1 rectangle, 2 triangle. style of a surface: 0 filled, 1 to 6 hatched
    //   Chart_SetFixed...: for a line with points (kind 2)
    //
    // Chart_SetShowChartShift puts tools above the chart and a list of its series beside it, in which a person checks
    // those that he wants to see. Once all series are there, Chart_LastUpDateCheckBoxSeries hides the unchecked ones.
    //   button of the tools: CChartShift::Button, in chart/ChartShift.h
    //
    // The text of Chart_Add...AttUserData stands at the point's tick on an axis that has Chart_EnableAxisCustomTick and
    // Chart_SetAxisActiveSeries. Chart_ValueToScreen answers a point of the chart's window.
    //
    // Bars stand on the edge of the plot; Chart_SetBarBaseLine(chart, bars, false, 0) lets them stand on 0, so that
    // losses hang below it.
    virtual bool Chart_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual void Chart_SetShowChartShift(int id, bool show) = 0;
    virtual void Chart_SetShiftIconEnable(int id, int button, bool enable) = 0;
    virtual void Chart_SetCheckBoxSelect(int id, int serieId, bool check) = 0;
    virtual void Chart_LastUpDateCheckBoxSeries(int id) = 0;
    virtual bool Chart_AddAsTooltip(int& id) = 0;
    virtual bool Chart_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) = 0;
    virtual bool Chart_EnableKeyDownMsg(int id, bool enable) = 0;
    virtual bool Chart_SetBackColor(int id, COLORREF colour) = 0;
    virtual bool Chart_SetBackGradient(int id, COLORREF firstColour, COLORREF secondColour, int type) = 0;
    virtual bool Chart_SetPanEnabled(int id, bool on) = 0;
    virtual bool Chart_SetZoomEnabled(int id, bool on) = 0;
    virtual bool Chart_SetZoomRectColor(int id, COLORREF colour) = 0;
    virtual bool Chart_EnableShowBorder(int id, bool on) = 0;
    virtual bool Chart_SetBorderColor(int id, COLORREF colour) = 0;
    virtual bool Chart_RemoveAllSeries(int id) = 0;
    virtual bool Chart_RemoveSerie(int id, int serieId) = 0;
    virtual int Chart_GetSeriesCount(int id) = 0;
    virtual bool Chart_EnableRefresh(int id, bool enable) = 0;
    virtual bool Chart_SaveAsBmp(int id, const std::string& path) = 0;
    virtual bool Chart_SetLegendVisable(int id, bool show) = 0;
    virtual bool Chart_SetLegendFont(int id, int size, const std::string& face) = 0;
    virtual bool Chart_LegendDockSide(int id, int side) = 0;
    virtual bool Chart_UndockLegend(int id, int x, int y) = 0;
    virtual bool Chart_SetLegendTransparent(int id, bool on) = 0;
    virtual bool Chart_SetLegendHorizontalMode(int id, bool on) = 0;
    virtual bool Chart_SetLegendBackColor(int id, COLORREF colour) = 0;
    virtual bool Chart_SetLegendTextColor(int id, COLORREF colour) = 0;
    virtual bool Chart_EnableLegendShadow(int id, bool on) = 0;
    virtual bool Chart_SetLegendShadowColor(int id, COLORREF colour) = 0;
    virtual bool Chart_SetLegendShadowDepth(int id, int depth) = 0;
    virtual bool Chart_SetTitle(int id, const std::string& text) = 0;
    virtual bool Chart_SetTitleColor(int id, COLORREF colour) = 0;
    virtual bool Chart_SetTitleFont(int id, int size, const std::string& face, bool bold, bool italic,
                                    bool underline) = 0;
    virtual bool Chart_CreateAxis(int id, int pos, int type) = 0;
    virtual bool Chart_SetGridVisable(int id, int pos, bool show) = 0;
    virtual bool Chart_SetGridColor(int id, int pos, COLORREF colour) = 0;
    virtual bool Chart_SetAxisLableVisable(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisLableColor(int id, int pos, COLORREF colour) = 0;
    virtual bool Chart_SetAxisLableFont(int id, int pos, int size, const std::string& face) = 0;
    virtual bool Chart_SetAxisLableText(int id, int pos, const std::string& text) = 0;
    virtual bool Chart_AxisEnableScrollBar(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisAutoHideScrollBar(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisVisible(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisMinMax(int id, int pos, double minimum, double maximum) = 0;
    virtual bool Chart_GetAxisMinMax(int id, int pos, double& minimum, double& maximum) = 0;
    virtual bool Chart_GetAxisTickIncrement(int id, int pos, double& increment) = 0;
    virtual bool Chart_SetAxisPanZoomEnabled(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisAutomatic(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisAutomaticMode(int id, int pos, int mode) = 0;
    virtual bool Chart_SetAxisColor(int id, int pos, COLORREF colour) = 0;
    virtual bool Chart_SetAxisTextColor(int id, int pos, COLORREF colour) = 0;
    virtual bool Chart_SetAxisFont(int id, int pos, int size, const std::string& face) = 0;
    virtual bool Chart_SetAxisDiscrete(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisAppendUnit(int id, int pos, bool on, const std::string& unitText) = 0;
    virtual bool Chart_EnableAxisSlopeFont(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisSlopeDegree(int id, int pos, int degrees) = 0;
    virtual bool Chart_EnableAxisCustomTick(int id, int pos, bool on) = 0;
    virtual bool Chart_SetAxisActiveSeries(int id, int pos, int serieId) = 0;
    virtual bool Chart_SetNormalTickIncrement(int id, int pos, bool automatic, double increment) = 0;
    virtual bool Chart_SetTimeTickIncrement(int id, int pos, bool automatic, int interval, int multiplier) = 0;
    virtual bool Chart_SetTimeTickLabelFormat(int id, int pos, bool automatic, const std::string& formatText) = 0;
    virtual bool Chart_SetTimeReferenceTick(int id, int pos, double date) = 0;
    virtual bool Chart_ShowCrossHairCursor(int id, COLORREF cursorColour, COLORREF tipTextColour,
                                           COLORREF tipBorderColour, COLORREF tipBackgroundColour,
                                           bool secondaryVertical) = 0;
    virtual bool Chart_HideCrossHairCursor(int id) = 0;
    virtual bool Chart_CreateXYPointSeries(int id, int& serieId, int kind, bool secondaryHorizontal,
                                           bool secondaryVertical) = 0;
    virtual bool Chart_AddXYPoint(int id, int serieId, double x, double y) = 0;
    virtual bool Chart_GetXYPoint(int id, int serieId, UINT index, double& x, double& y) = 0;
    virtual bool Chart_AddXYPointAttUserData(int id, int serieId, double x, double y, const std::string& text) = 0;
    virtual bool Chart_AddXYPoints(int id, int serieId, double* x, double* y, int count) = 0;
    virtual bool Chart_RegisterXYPointMouseListener(int id, int serieId) = 0;
    virtual bool Chart_UnRegisterXYPointMouseListener(int id, int serieId) = 0;
    virtual bool Chart_RemoveXYPointFromBegin(int id, int serieId, UINT count) = 0;
    virtual bool Chart_RemoveXYPointFromEnd(int id, int serieId, UINT count) = 0;
    virtual bool Chart_CreateCandlestickSerie(int id, int& serieId, bool secondaryHorizontal,
                                              bool secondaryVertical) = 0;
    virtual bool Chart_AddCandlestickPoint(int id, int serieId, double x, double low, double high, double open,
                                           double close) = 0;
    virtual bool Chart_AddCandlestickPointAttUserData(int id, int serieId, double x, double low, double high,
                                                      double open, double close, const std::string& text) = 0;
    virtual bool Chart_RegisterCandlestickPointMouseListener(int id, int serieId) = 0;
    virtual bool Chart_UnRegisterCandlestickPointMouseListener(int id, int serieId) = 0;
    virtual bool Chart_SetCandlestickWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_SetCandlestickEmptyColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_RemoveCandlestickPointFromBegin(int id, int serieId, UINT count) = 0;
    virtual bool Chart_RemoveCandlestickPointFromEnd(int id, int serieId, UINT count) = 0;
    virtual bool Chart_CreateGanttSerie(int id, int& serieId, bool secondaryHorizontal, bool secondaryVertical) = 0;
    virtual bool Chart_AddGanttPoint(int id, int serieId, double start, double end, double y) = 0;
    virtual bool Chart_CreateStrapSerie(int id, int& serieId, bool secondaryHorizontal, bool secondaryVertical) = 0;
    virtual bool Chart_AddStrapPoint(int id, int serieId, double x, double y1, double y2) = 0;
    virtual bool Chart_SetSeriesVisible(int id, int serieId, bool visible) = 0;
    virtual bool Chart_SetSeriesName(int id, int serieId, const std::string& name) = 0;
    virtual bool Chart_GetSeriesName(int id, int serieId, std::string& name) = 0;
    virtual bool Chart_SetSeriesColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_EnableSeriesShadow(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetSeriesShadowColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetSeriesShadowDepth(int id, int serieId, int depth) = 0;
    virtual int Chart_GetSeriesPointsCount(int id, int serieId) = 0;
    virtual bool Chart_ValueToScreen(int id, int serieId, double x, double y, CPoint& point) = 0;
    virtual bool Chart_SetPointType(int id, int serieId, int type) = 0;
    virtual bool Chart_SetPointSize(int id, int serieId, int width, int height) = 0;
    virtual bool Chart_SetPointBorderColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetLineWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_SetLineSmooth(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetLinePenStyle(int id, int serieId, int penStyle) = 0;
    virtual bool Chart_SetFixedPointSize(int id, int serieId, int width, int height) = 0;
    virtual bool Chart_SetFixedPointColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetFixedBorderColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetFixedPointType(int id, int serieId, int type) = 0;
    virtual bool Chart_SetFixedLineWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_SetFixedLineSmooth(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetFixedLinePenStyle(int id, int serieId, int penStyle) = 0;
    virtual bool Chart_SetBarBorderColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetBarBorderWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_SetBarWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_ShowBarGradient(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetBarGradient(int id, int serieId, COLORREF colour, int type) = 0;
    virtual bool Chart_SetNegativeColor(int id, int serieId, COLORREF first, COLORREF second) = 0;
    virtual bool Chart_SetBarStacked(int id, int serieId, bool on) = 0;
    virtual int Chart_GetBarGroupId(int id, int serieId, int& groupId) = 0;
    virtual bool Chart_SetBarGroupId(int id, int serieId, int groupId) = 0;
    virtual bool Chart_SetBarInterSpace(int id, int serieId, int space) = 0;
    virtual bool Chart_SetBarBaseLine(int id, int serieId, bool automatic, double value) = 0;
    virtual bool Chart_SetBarBalloonLabel(int id, int serieId, UINT pointIndex, const std::string& text) = 0;
    virtual bool Chart_SetShow3DBar(int id, int serieId, bool on, int alpha) = 0;
    virtual bool Chart_Set3DBarColor(int id, int serieId, bool custom, COLORREF bottomFrom, COLORREF bottomTo,
                                     COLORREF frontFrom, COLORREF frontTo, COLORREF leftFrom, COLORREF leftTo,
                                     COLORREF rightFrom, COLORREF rightTo, COLORREF topFrom, COLORREF topTo,
                                     COLORREF unused1, COLORREF unused2) = 0;
    virtual bool Chart_SetBarHorizontal(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetSurFillStyle(int id, int serieId, int style) = 0;
    virtual bool Chart_SetSurHorizontal(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetGanttBorderColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetGanttBorderWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_SetGanttBarWidth(int id, int serieId, int width) = 0;
    virtual bool Chart_ShowGanttGradient(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetGanttGradient(int id, int serieId, COLORREF colour, int type) = 0;
    virtual bool Chart_EnableShowStrapBorder(int id, int serieId, bool on) = 0;
    virtual bool Chart_SetStrapBorderColor(int id, int serieId, COLORREF colour) = 0;
    virtual bool Chart_SetStrapBorderWidth(int id, int serieId, int width) = 0;

    // --- Vertical charts ---
    // Named values as horizontal bars.
    //   order: -1 as they were added, 0 ascending, 1 descending. Widths and gaps of -1 are automatic
    //   type of grid lines: 0 ticks alone, 1 over the bars, 2 behind them
    virtual bool VChart_AddWnd(int x, int y, int width, int height, int& id, const std::string& title) = 0;
    virtual bool VChart_SetTitle(int id, const std::string& title) = 0;
    virtual int VChart_AddItem(int id, const std::string& name, double value, COLORREF colour, COLORREF gradientColour,
                               bool showValue) = 0;
    virtual bool VChart_RemoveItem(int id, int index) = 0;
    virtual bool VChart_RemoveAllItem(int id) = 0;
    virtual bool VChart_SetMaxItemCount(int id, int count) = 0;
    virtual bool VChart_SetMinMax(int id, double from, double to, int steps) = 0;
    virtual bool VChart_SetAutomatic(int id, bool on) = 0;
    virtual bool VChart_SetGradientType(int id, VSL_Gradient type) = 0;
    virtual bool VChart_SetGridLineColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetGridLineType(int id, VSL_VChart_GridLine type) = 0;
    virtual bool VChart_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetTitleTextColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetUserTextColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetRulerTextColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetShowTextValueColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetAxisFrameColor(int id, COLORREF colour) = 0;
    virtual bool VChart_SetAxisFrameWidth(int id, int width) = 0;
    virtual bool VChart_SetAscOrDescFlag(int id, int order) = 0;
    virtual bool VChart_SetRedraw(int id, bool redraw) = 0;
    virtual bool VChart_SetBarWidth(int id, int width) = 0;
    virtual bool VChart_SetBarIntervalSize(int id, int gap) = 0;

    // --- Pies ---
    // Call InitGDIPlus of StartUp.h before the first one. A slice is known by its name.
    //   style: 0 ring, 1 flat, 2 tilted. side of the title: 0 top left, 1 top, 2 bottom
    //   degrees: to start at, clockwise from 3 o'clock; to incline by, 0 to 89. depth: pixels
    //   distance: percent of the pie's width. factor: 0 to 255, how much lighter or darker
    virtual bool Pie_AddWnd(int x, int y, int width, int height, int& id, const std::string& title) = 0;
    virtual bool Pie_InsertItem(int id, const std::string& name, const std::string& label, double value,
                                COLORREF colour) = 0;
    virtual bool Pie_RemoveItem(int id, const std::string& name) = 0;
    virtual bool Pie_RemoveAllItem(int id) = 0;
    virtual int Pie_GetElementID(int id, const std::string& name) = 0;
    virtual bool Pie_GetSelectedElement(int id, std::string& name) = 0;
    virtual bool Pie_SetSelectedElement(int id, const std::string& name) = 0;
    virtual bool Pie_SaveAsBmp(int id, const std::string& path) = 0;
    virtual bool Pie_SetBackgrndColor(int id, COLORREF colour) = 0;
    virtual bool Pie_EnableBkColorGradient(int id, bool on) = 0;
    virtual bool Pie_SetLabelColor(int id, COLORREF colour) = 0;
    virtual bool Pie_SetLabelBoxColor(int id, COLORREF colour) = 0;
    virtual bool Pie_SetItemHighlightColor(int id, COLORREF colour) = 0;
    virtual bool Pie_EnableTooltip(int id, bool on) = 0;
    virtual bool Pie_SetToolTipColor(int id, COLORREF back, COLORREF text) = 0;
    virtual bool Pie_ShowPercentages(int id, bool show) = 0;
    virtual bool Pie_ShowPieLable(int id, bool show) = 0;
    virtual bool Pie_ShowPieTitle(int id, bool show) = 0;
    virtual bool Pie_SetTitleColor(int id, COLORREF colour) = 0; // yellow at first
    virtual bool Pie_DockTitle(int id, int side) = 0;
    virtual bool Pie_UnDockTitle(int id, int x, int y) = 0;
    virtual bool Pie_SetLabelFont(int id, int size, const std::string& face) = 0;
    virtual bool Pie_SetTitleFont(int id, int size, const std::string& face, bool bold) = 0;
    virtual bool Pie_SetPieChartStyle(int id, int style) = 0;
    virtual bool Pie_SetPieChartTitle(int id, const std::string& title) = 0;
    virtual bool Pie_UpdateItemValue(int id, const std::string& name, double value) = 0;
    virtual bool Pie_UpdateItemLabel(int id, const std::string& name, const std::string& label) = 0;
    virtual bool Pie_UpdateItemColor(int id, const std::string& name, COLORREF colour) = 0;
    virtual bool Pie_SetStartAngle(int id, float degrees) = 0;
    virtual bool Pie_SetInclineAngle(int id, float degrees) = 0;
    virtual bool Pie_SetDepth(int id, float depth) = 0;
    virtual bool Pie_SetDistanceIndex(int id, const std::string& name, int distance) = 0;
    virtual bool Pie_SetDistanceIndexAll(int id, int distance) = 0;
    virtual bool Pie_SetElementTransparency(int id, const std::string& name, float percent) = 0;
    virtual bool Pie_SetElementTransparencyAll(int id, float percent) = 0;
    virtual bool Pie_SetHorizontalOffset(int id, int offset) = 0;
    virtual bool Pie_SortElements(int id, bool descending) = 0;
    virtual bool Pie_SortToOrginalOrder(int id) = 0;
    virtual bool Pie_SetElementGradientLight(int id, const std::string& name, float factor) = 0;
    virtual bool Pie_SetElementGradientDark(int id, const std::string& name, float factor) = 0;
    virtual bool Pie_SetElementGradientLightAll(int id, float factor) = 0;
    virtual bool Pie_SetElementGradientDarkAll(int id, float factor) = 0;
    virtual bool Pie_SetBackGroundGradientLight(int id, float factor) = 0;
    virtual bool Pie_SetBackGroundGradientDark(int id, float factor) = 0;
    virtual float Pie_GetElementGrLight(int id, const std::string& name) = 0;
    virtual float Pie_GetElementGrDark(int id, const std::string& name) = 0;

    // --- Web pages ---
    // What a page opens in a new window goes to the machine's browser. After Web_EnablePopNoIEWindow(id, true) it is
    // shown in its place, and OnWebNewWindow2Explorer tells of it.
    virtual bool Web_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool Web_Navigate(int id, const std::string& url) = 0;
    virtual bool Web_EnablePopNoIEWindow(int id, bool enable) = 0;
    virtual bool Web_GetSilent(int id) = 0;
    virtual bool Web_SetSilent(int id, bool silent) = 0;

    // --- Editors ---
    // A new one can only be read, drops Enter and is silent: Edit_EnableMessageNotify lets the host hear what is
    // typed. A field of one line:
    //
    //     page->Edit_AddWnd(100, 52, 200, 22, price, "");
    //     page->Edit_SetSingleLine(price, true);
    //     page->Edit_SetLineSpacing(price, 0);
    //     page->Edit_ShowBorder(price, true);
    //     page->Edit_SetReadOnly(price, false);
    //
    //   align: 0 left, 1 centre, 2 right. spacing: in steps of 2 points. change: of each letter and digit whose key
    //   is pressed; changeTwo: whenever the text has changed. A link's url goes with its text, also into RTF.
    virtual bool Edit_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool Edit_EnableMessageNotify(int id, bool change, bool enter, bool changeTwo) = 0;
    virtual bool Edit_EnableFocusMessageNotify(int id, bool setFocus, bool killFocus) = 0;
    virtual bool Edit_ShowBorder(int id, bool show) = 0;
    virtual bool Edit_SetAutoWrap(int id, bool wrap) = 0;
    virtual bool Edit_ShowClientEdge(int id, bool show) = 0;
    virtual bool Edit_SetSingleLine(int id, bool single) = 0;
    virtual bool Edit_SetLimitText(int id, int limit) = 0;
    virtual bool Edit_GetWindowText(int id, std::string& text) = 0;
    virtual bool Edit_AddAsTooltip(int& id) = 0;
    virtual bool Edit_SetPosTooltip(int id, int x, int y, int width, int height, bool hide) = 0;
    virtual bool Edit_ShowToolbar(int id, bool show) = 0;
    virtual bool Edit_ShowRuler(int id, bool show) = 0;
    virtual bool Edit_SetReadOnly(int id, bool readOnly) = 0;
    virtual bool Edit_EnableWindow(int id, bool enable) = 0;
    virtual bool Edit_DoExtraAttribute(int id, int align, bool bullet, bool indent) = 0;
    virtual bool Edit_AddText(int id, const std::string& text, COLORREF colour, int points, const std::string& faceName,
                              bool bold, bool italic, bool underline) = 0;
    virtual bool Edit_SetVScollPos(int id, const std::string& text) = 0;
    virtual bool Edit_AddLink(int id, const std::string& text, const std::string& url, COLORREF colour, int points,
                              const std::string& faceName, bool bold, bool italic, bool underline) = 0;
    virtual bool Edit_SetWindowText(int id, const std::string& text, COLORREF colour, int points,
                                    const std::string& faceName) = 0;
    virtual bool Edit_ClearText(int id) = 0;
    virtual bool Edit_SetLineSpacing(int id, unsigned int spacing) = 0;
    virtual bool Edit_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool Edit_GetReqSize(int id, int& width, int& height) = 0;
    virtual bool Edit_SetDigitalOnly(int id, bool digitsOnly) = 0;
    virtual bool Edit_SetVScrollToTextPos(int id, int pos) = 0;

    // --- Label bars ---
    //   style: 0 tabs, 1 buttons that share the width, 2 buttons as wide as their texts, 3 as 1 in other colours, 4
    //     slanted tabs; 5 to 8 are 0, 2, 3 and 4 from top to bottom. It comes before the colours
    virtual bool Switch_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool Switch_SetStyle(int id, int style) = 0;
    virtual bool Switch_SetFontColorSchema(int id, COLORREF back, COLORREF currentLabel, COLORREF label,
                                           COLORREF hotLabel, COLORREF frame, COLORREF text, COLORREF currentText,
                                           COLORREF hotText, COLORREF arrows, int fontHeight,
                                           const std::string& face) = 0;
    virtual bool Switch_SetSpecialTextColor(int id, int index, COLORREF colour) = 0;
    virtual bool Switch_InsertLabel(int id, int index, const std::string& caption, const std::string& tip) = 0;
    virtual bool Switch_ModifyLabel(int id, int index, const std::string& caption, const std::string& tip) = 0;
    virtual bool Switch_EnableMsg(int id, bool enable) = 0;
    virtual bool Switch_ClearAllLabel(int id) = 0;
    virtual int Switch_GetTabNum(int id) = 0;
    virtual bool Switch_SetCurLabel(int id, int label) = 0;
    virtual int Switch_GetCurLabel(int id) = 0;

    // --- Combo boxes ---
    //   height: of the field; its list takes what it needs. dropList: the user only chooses
    //   startAfter: the item before the first one to look at; -1 looks at all
    // OnComboSelChanged tells what the person chose, not what Combo_SetCurSel and Combo_SelectString did.
    // Combo_ResetContent leaves what somebody is typing; Combo_SetCurSel(id, -1) empties the field as well.
    virtual bool Combo_AddWnd(int x, int y, int width, int height, int& id, bool dropList) = 0;
    virtual int Combo_AddString(int id, const std::string& text) = 0;
    virtual int Combo_InsertString(int id, int index, const std::string& text) = 0;
    virtual bool Combo_DeleteString(int id, int index) = 0;
    virtual bool Combo_ResetContent(int id) = 0;
    virtual int Combo_FindString(int id, int startAfter, const std::string& text) = 0;
    virtual bool Combo_SelectString(int id, int startAfter, const std::string& text) = 0;
    virtual bool Combo_EnableFocusMsg(int id, int enable) = 0;
    virtual bool Combo_EnableEditChangeMsg(int id, int enable) = 0;
    virtual int Combo_GetCurSel(int id) = 0;
    virtual bool Combo_SetCurSel(int id, int index) = 0;
    virtual int Combo_GetCount(int id) = 0;
    virtual bool Combo_GetLBText(int id, int index, std::string& text) = 0;
    virtual bool Combo_GetWindowText(int id, std::string& text) = 0;
    virtual bool Combo_SetDroppedWidth(int id, int width) = 0;
    virtual bool Combo_SetItemHeight(int id, int index, int height) = 0;
    virtual bool Combo_SetFont(int id, int size, const CString& faceName) = 0;

    // --- Combo boxes with check boxes ---
    // A click on the box of an entry checks it, one on its text chooses it and closes the list.
    virtual bool CheckCombo_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool CheckCombo_EnableUpDownMsg(int id, int enable) = 0;
    virtual int CheckCombo_AddString(int id, const std::string& text) = 0;
    virtual int CheckCombo_GetCurSel(int id) = 0;
    virtual int CheckCombo_SetCurSel(int id, int index) = 0;
    virtual bool CheckCombo_ResetContent(int id) = 0;
    virtual bool CheckCombo_GetLBText(int id, int index, std::string& text) = 0;
    virtual bool CheckCombo_SetCheck(int id, int index, bool check) = 0;
    virtual bool CheckCombo_GetCheck(int id, int index) = 0;
    virtual int CheckCombo_GetCount(int id) = 0;
    virtual bool CheckCombo_CheckAll(int id, bool check) = 0;
    virtual bool CheckCombo_SetItemHeight(int id, int index, int height) = 0;

    // --- Check boxes ---
    // Grey until Check_SetBkColor gives them the page's colour. Radio buttons too.
    virtual bool Check_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool Check_GetCheck(int id) = 0;
    virtual bool Check_SetCheck(int id, bool check) = 0;
    virtual bool Check_SetWindowText(int id, const std::string& text) = 0;
    virtual bool Check_SetTransparent(int id, bool transparent) = 0;
    virtual bool Check_SetTextColor(int id, COLORREF colour) = 0;
    virtual bool Check_SetBkColor(int id, COLORREF colour) = 0;

    // --- Radio buttons ---
    // Of those in the same group, a number of the host's, one is checked.
    virtual bool Radio_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool Radio_SetGroupID(int id, int group) = 0;
    virtual int Radio_GetGroupID(int id) = 0;
    virtual bool Radio_SetCheck(int id, bool check) = 0;
    virtual bool Radio_GetCheck(int id) = 0;
    virtual bool Radio_SetWindowText(int id, const std::string& text) = 0;
    virtual bool Radio_SetTransparent(int id, bool transparent) = 0;
    virtual bool Radio_SetTextColor(int id, COLORREF colour) = 0;
    virtual bool Radio_SetBkColor(int id, COLORREF colour) = 0;

    // --- Buttons ---
    virtual bool Button_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool Button_SetWindowText(int id, const std::string& text) = 0;
    virtual bool Button_SetTextColor(int id, COLORREF colour) = 0;
    virtual bool Button_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool Button_Click(int id) = 0;

    // --- Number fields ---
    // Beside the field stand arrows (Spin_ShowSpin) and a button that opens a slider (Spin_ShowPopUp), below its figure
    // a meter that shows where in the range it is (Spin_ShowMeter). A new one has all three, and a range of 0 to 0.
    // A figure beyond the range is marked red; Spin_GetValue then answers the nearest one that is allowed.
    //   notify: OnSpinPosChanged hears of it
    virtual bool Spin_AddWnd(int x, int y, int width, int height, int& id) = 0;
    virtual int Spin_GetValue(int id) = 0;
    virtual bool Spin_SetValue(int id, int value, bool notify) = 0;
    virtual bool Spin_GetRange(int id, int& min, int& max) = 0;
    virtual bool Spin_SetRange(int id, int min, int max) = 0;
    virtual bool Spin_GetReadOnly(int id) = 0;
    virtual bool Spin_SetReadOnly(int id, bool readOnly) = 0;
    virtual bool Spin_ShowPopUp(int id, bool on) = 0;
    virtual bool Spin_ShowSpin(int id, bool on) = 0;
    virtual bool Spin_ShowMeter(int id, bool on) = 0;
    virtual bool Spin_NotifyLiveupdate(int id, bool on) = 0;

    // --- Date and time fields ---
    //   format: 0 a short date, 1 a long one, 2 a time. upDown: arrows in place of the calendar
    virtual bool DateTime_AddWnd(int x, int y, int width, int height, int& id, int format, bool upDown) = 0;
    virtual bool DateTime_GetDateTime(int id, std::string& date, std::string& time) = 0;
    virtual bool DateTime_SetDateTime(int id, const std::string& date, const std::string& time) = 0;
    virtual bool DateTime_SetRange32(int id, const std::string& fromDate, const std::string& fromTime,
                                     const std::string& toDate, const std::string& toTime) = 0;
    virtual bool DateTime_GetRange32(int id, std::string& fromDate, std::string& fromTime, std::string& toDate,
                                     std::string& toTime) = 0;

    // --- Page numbers ---
    virtual bool Paging_AddWnd(int x, int y, int width, int height, int& id) = 0;
    virtual bool Paging_SetTotalPageNum(int id, int total) = 0;
    virtual bool Paging_SetCurPageNo(int id, int page) = 0;
    virtual int Paging_GetCurPageNo(int id) = 0;
    virtual bool Paging_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool Paging_SetTextColor(int id, COLORREF colour) = 0;
    virtual bool Paging_SetHotTextColor(int id, COLORREF colour) = 0;
    virtual bool Paging_EnableBoldHotText(int id, bool on) = 0;
    virtual bool Paging_EnableShowHandCursor(int id, bool on) = 0;
    virtual bool Paging_SetMaxPagenumber(int id, int count) = 0;

    // --- Page bars ---
    virtual bool XPaging_AddWnd(int x, int y, int width, int height, int& id) = 0;
    virtual bool XPaging_SetTotalPageNum(int id, int total) = 0;
    virtual bool XPaging_SetCurPageNo(int id, int page) = 0;
    virtual int XPaging_GetCurPageNo(int id) = 0;
    virtual bool XPaging_SetTextFont(int id, int size, const std::string& face) = 0;
    virtual bool XPaging_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool XPaging_SetTotalPageTextColor(int id, COLORREF colour) = 0;
    virtual bool XPaging_SetItemBorderColor(int id, COLORREF normal, COLORREF current, COLORREF hot) = 0;
    virtual bool XPaging_SetItemBkColor(int id, COLORREF normal, COLORREF current, COLORREF hot) = 0;
    virtual bool XPaging_SetItemTextColor(int id, COLORREF normal, COLORREF current, COLORREF hot) = 0;
    virtual bool XPaging_GetReqSize(int id, int& width, int& height) = 0;
    virtual bool XPaging_SetMaxPageCount(int id, int count) = 0;
    virtual bool XPaging_ClearPageInputInfo(int id) = 0;
    virtual bool XPaging_InvalidateWnd(int id, bool erase) = 0;

    // --- Month calendars ---
    //   index of a colour: 0 around the months, 1 text, 2 the title, 3 its text, 4 a month, 5 days of other months
    //   flag: 0 whole months alone, 1 with the days around them
    virtual bool MonthCal_AddWnd(int x, int y, int width, int height, int& id) = 0;
    virtual bool MonthCal_SetColor32(int id, int index, COLORREF colour) = 0;
    virtual bool MonthCal_BOLDDAY(int id, int year, int month, int day, bool redraw) = 0;
    virtual bool MonthCal_SelToday(int id) = 0;
    virtual bool MonthCal_SetCurSel32(int id, const std::string& date) = 0;
    virtual bool MonthCal_GetCurSel32(int id, std::string& date) = 0;
    virtual bool MonthCal_SetRange32(int id, const std::string& from, const std::string& to) = 0;
    virtual bool MonthCal_GetRange32(int id, std::string& from, std::string& to) = 0;
    virtual bool MonthCal_GetCurShowRange(int id, int flag, std::string& from, std::string& to) = 0;

    // --- Pictures ---
    // Still ones, stretched over the window: PictureEx_GetReqSize answers a picture's own size.
    virtual bool PictureEx_AddWnd(int x, int y, int width, int height, int& id) = 0;
    virtual bool PictureEx_Load(int id, const std::string& path) = 0;
    virtual bool PictureEx_GetReqSize(int id, int& width, int& height) = 0;
    virtual bool PictureEx_SetBkColor(int id, COLORREF colour) = 0;
    virtual bool PictureEx_UnLoad(int id) = 0;

    // --- Quote panels ---
    // Captions only: no operation fills them. One with live figures is CMiniQuoteControl, quote/MiniQuoteControl.h.
    virtual bool Trade_Quote_AddWnd(int x, int y, int width, int height, int& id, bool wide) = 0;
    virtual bool Trade_Quote_GetReqSize(int id, int& width, int& height) = 0;

    // --- Stream bars ---
    // UpDownStream_SetStreamItemNum comes first: each box needs its place.
    virtual bool UpDownStream_AddWnd(int x, int y, int width, int height, int& id) = 0;
    virtual bool UpDownStream_GetReqSize(int id, int& width, int& height) = 0;
    virtual bool UpDownStream_SetStreamItemNum(int id, int up, int down) = 0;
    virtual bool UpDownStream_SetCurSelItem(int id, const std::string& name) = 0;
    virtual bool UpDownStream_AddUpStreamItem(int id, const std::string& name, bool redraw) = 0;
    virtual bool UpDownStream_AddDownStreamItem(int id, const std::string& name, bool redraw) = 0;
    virtual bool UpDownStream_RemoveAllItemInfo(int id) = 0;
    virtual bool UpDownStream_Redraw(int id, bool erase) = 0;

    // --- Picture buttons ---
    //   style: 0 an arrow back, 1 a question mark. when to underline: 0 never, 1 under the pointer, 2 always
    virtual bool PictureBtn_AddWnd(int x, int y, int width, int height, int& id, const std::string& text) = 0;
    virtual bool PictureBtn_SetStyle(int id, int style) = 0;
    virtual bool PictureBtn_IsTransparent(int id, bool transparent) = 0;
    virtual bool PictureBtn_SetBkColor(int id, COLORREF normalColour, COLORREF hoverColour) = 0;
    virtual bool PictureBtn_SetTextColor(int id, COLORREF normalColour, COLORREF hoverColour) = 0;
    virtual bool PictureBtn_SetUnderline(int id, int when) = 0;
    virtual bool PictureBtn_SetBoldFont(int id, bool bold) = 0;
    virtual bool PictureBtn_SetToolTip(int id, const std::string& text, COLORREF backgroundColour,
                                       COLORREF textColour) = 0;

    // --- Combo boxes with a tree ---
    // An item is known by its path, "金融/银行"; ComboTree_AddString makes all of it.
    virtual bool ComboTree_AddWnd(int x, int y, int width, int height, int& id, bool checkBoxes) = 0;
    virtual int ComboTree_AddString(int id, const std::string& text) = 0;
    virtual bool ComboTree_GetCurrentTreePath(int id, std::string& path) = 0;
    virtual void ComboTree_ResetContent(int id) = 0;
    virtual bool ComboTree_SelectString(int id, const std::string& text) = 0;
    virtual bool ComboTree_DeleteString(int id, const std::string& text) = 0;
    virtual bool ComboTree_SetCheck(int id, const std::string& text, bool check) = 0;
    virtual bool ComboTree_IsItemChecked(int id, const std::string& text) = 0;
    virtual void ComboTree_DroppedSize(int id, int width, int height) = 0;

    // --- List trees ---
    // ListTree_SetClrAttr is for the items that are added after it.
    //   item, parentItem: what ListTree_NewRootItem and ListTree_AddItem answered
    virtual bool ListTree_AddWnd(int x, int y, int width, int height, int& id, int border) = 0;
    virtual bool ListTree_SetImageList(const int& id, const std::string& bitmapPath, int size, int count,
                                       COLORREF mask) = 0;
    virtual void ListTree_SetBkColor(const int& id, COLORREF first, COLORREF second, int type) = 0;
    virtual void ListTree_SetClrAttr(const int& id, COLORREF selectedBack, COLORREF unfocusedBack,
                                     COLORREF selectedText, COLORREF unfocusedText) = 0;
    virtual int ListTree_NewRootItem(const int& id, const std::string& name, int bold) = 0;
    virtual int ListTree_AddItem(const int& id, const std::string& name, int bold, int parentItem) = 0;
    virtual void ListTree_SetItemImage(const int& id, const int& item, int openImage, int closedImage) = 0;
    virtual void ListTree_ChangeItemName(const int& id, const int& item, const std::string& name) = 0;
    virtual void ListTree_SetSelectItem(const int& id, const int& item) = 0;
    virtual int ListTree_GetSelectItem(const int& id) = 0;
    virtual void ListTree_DeleteItem(const int& id, const int& item) = 0;
    virtual void ListTree_SetbOpenItem(const int& id, const int& item, int open) = 0;

    // --- Check-box lists ---
    //   single: only one can be checked. frame: a raised edge
    virtual bool CheckBoxList_AddWnd(int x, int y, int width, int height, int& id, bool single, bool frame) = 0;
    virtual void CheckBoxList_GetItemText(const int& id, int index, std::string& text) = 0;
    virtual void CheckBoxList_SetBkClr(const int& id, COLORREF colour) = 0;
    virtual void CheckBoxList_SetClickBkClr(const int& id, COLORREF colour) = 0;
    virtual void CheckBoxList_SetBoardClr(const int& id, COLORREF outer, COLORREF inner) = 0;
    virtual void CheckBoxList_AddItem(const int& id, const std::string& text) = 0;
    virtual void CheckBoxList_ChangeItem(const int& id, int index, const std::string& text) = 0;
    virtual void CheckBoxList_SelectItem(const int& id, int index, bool select) = 0;
    virtual bool CheckBoxList_IsItemSelect(const int& id, int index) = 0;
    virtual void CheckBoxList_DeleteItem(const int& id, int index) = 0;
    virtual void CheckBoxList_CleanItem(const int& id) = 0;
    virtual int CheckBoxList_GetItemCount(const int& id) = 0;
};
