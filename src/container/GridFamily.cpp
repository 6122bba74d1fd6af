// Grids as windows, and their settings. What concerns single cells is in GridCells.cpp.
#include "container/Container.h"

#include "container/GridBridge.h"
#include "grid/GridCustomScrollFrame.h"

// Makes the grids of a page, readies used ones for the next user and hands the host's settings to
// them. A grid on the page is the child of a scroll frame, which m_mapGridFrame holds under the
// same id; a pop-up grid is made without a frame and is found in m_mapTooltip. Grid_AddWnd and
// Grid_AddAsTooltip both look for a free grid before they build one. Most settings go through
// WithGrid, which finds the grid with Grid_GetWnd and answers false for an id that is no grid.
static const COLORREF g_highlight = GetSysColor(COLOR_HIGHLIGHT), g_highlightText = GetSysColor(COLOR_HIGHLIGHTTEXT);
static constexpr COLORREF kFrameColour = RGB(192, 192, 192);
// In tenths of a point, so 9 points.
static constexpr int kFontSize = 90;
static constexpr const char* kFontFace = "Arial";

CGridCtrl* CZAMContainer::Grid_GetWnd(const int& id) const
{
    // An id that has a cell on the page is settled here, even when the cell is of another kind;
    // the pop-ups are searched only for ids without one.
    if (Cell(id))
        return Window<CGridCtrl>(id, WT_Grid);
    const auto tip = m_mapTooltip.find(id);
    return tip != m_mapTooltip.end() && tip->second.m_eType == WT_Grid ? dynamic_cast<CGridCtrl*>(tip->second.m_pWnd) : nullptr;
}

GridCustomScrollFrame* CZAMContainer::Grid_GetFrame(const int& id) const
{
    const auto frame = m_mapGridFrame.find(id);
    return frame != m_mapGridFrame.end() ? frame->second : nullptr;
}

// --- making, keeping and ending them ---

bool CZAMContainer::Grid_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    // The place stays in document coordinates for the cell, while the windows need the client
    // rectangle, which depends on how the page is scrolled.
    const CRect place(CPoint(x, y), CSize(width, height)), client = ClientRect(place);
    if (TakeFree(WT_Grid, place, id)) {
        if (GridCustomScrollFrame* frame = Grid_GetFrame(id)) {
            // The former user may have turned the bars on with Grid_IsAppendFrame, so a grid that
            // is used again starts without them, as a new one does.
            frame->HideScrollBar(SB_BOTH, true);
            LayOutAnew(frame, client);
        }
        SaveWndIDAsQueue(id);
        return true;
    }

    // Reserved before the windows exist, because the grid's control number is made from it: id 7
    // gives 15007. A failure has to give it back.
    const int newID = ReserveWndID();
    auto frame = std::make_unique<GridCustomScrollFrame>();
    auto grid = std::make_unique<CGridCtrl>();
    // The frame comes first, being the parent of the grid; if it fails, the grid is not tried. It
    // has no size until the grid is set up. Its number comes from a counter of its own, which
    // moves on only after success.
    if (!frame->Create(this, CRect(0, 0, 0, 0), WS_CHILD | WS_VISIBLE, 14000 + s_nextFrameID)
        || !grid->Create(client, frame.get(), 15000 + newID, WS_CHILD | WS_VISIBLE | WS_TABSTOP)) {
        // The child goes before its parent, since destroying the frame would take the grid's
        // window along.
        DiscardWindow(grid.release());
        DiscardWindow(frame.release());
        ReturnWndID(newID);
        return false;
    }
    ++s_nextFrameID;
    grid->SetGridNotifyMsg(this);
    frame->SetChildGridCtrl(grid.get());
    Grid_Init(grid.get());
    // Has to come before the fonts are set: those calls get an id and reach the grid through
    // Grid_GetWnd, which needs the cell.
    Enter(grid.release(), WT_Grid, place, newID);
    id = newID;
    Grid_SetFixedRowFont(id, kFontSize, kFontFace);
    Grid_SetNonFixedRowFont(id, kFontSize, kFontFace);
    frame->HideScrollBar(SB_BOTH, true);
    frame->MoveWindow(client);
    // From here on Grid_GetFrame finds the frame; until then the unique_ptr holds it.
    m_mapGridFrame[id] = frame.release();
    SaveWndIDAsQueue(id);
    return true;
}

void CZAMContainer::Grid_Init(CGridCtrl* grid)
{
    if (!grid || !IsWindow(grid->m_hWnd))
        return;
    // Shared by page grids and pop-ups when they are made. Grid_Flush sets several of these again
    // by itself, such as sorting, editing and the frame colour, so a new default may have to be
    // changed in both places.
    grid->SetHeaderSort(TRUE);
    grid->SetTrackFocusCell(FALSE);
    grid->SetFrameFocusCell(FALSE);
    grid->SetEditable(FALSE);
    grid->SetFlateHead(TRUE);
    grid->SetFixedColumnSelection(FALSE);
    grid->SetSelectedNoChangeTextClr(TRUE);
    grid->SetIndependentTitleTip(TRUE);
    grid->SetRowResize(FALSE);
    grid->DisableSelectFixedColumn();
    grid->EnableDragAndDrop(FALSE);
    // The grids share the container's list, so an image number given to Grid_SetImage means the
    // same picture in each of them.
    grid->SetImageList(&m_imgList);
    grid->SetGridFrameColor(FALSE, kFrameColour);
    grid->SetFixedTopLeftColor(FALSE, kFrameColour);
}

// Colours, lines, selection modes and column types stay until the next user sets them.
bool CZAMContainer::Grid_Flush(const int& id)
{
    CGridCtrl* grid = Grid_GetWnd(id);
    // When the grid refuses to drop its cells, nothing else is touched and it is not released.
    if (!grid || !grid->DeleteAllItems())
        return false;
    Grid_SetFixedRowFont(id, kFontSize, kFontFace);
    Grid_SetNonFixedRowFont(id, kFontSize, kFontFace);
    // The id will serve another user. Links are also found by id, row and column, so those left
    // behind would turn up in the new grid as soon as a text were set at the same place.
    Grid_DeleteLink(id);
    Hide(grid);

    grid->SetArrowDisplayRow(0);
    grid->UnMergeAllFixedCells();
    grid->DisableSelectFixedColumn();
    grid->SetHeaderSort(TRUE);
    grid->SetCrossSelected(FALSE);
    grid->SetNonSortColWidth(0);
    grid->SetEditable(FALSE);
    grid->SetSortedGoHead(FALSE);
    grid->SetFixRowGradientBK(FALSE, 0xF7F7F7, 0xAEBABF, GRADIENT_VERTICAL);
    for (const BOOL fixedCol : {FALSE, TRUE}) {
        grid->GetDefaultCell(FALSE, fixedCol)->SetSelBkClr(g_highlight);
        grid->GetDefaultCell(FALSE, fixedCol)->SetSelFgClr(g_highlightText);
    }
    grid->ClearAlternationNoFixedCellClr();
    grid->SetArrowLightColor(GetSysColor(COLOR_BTNHIGHLIGHT));
    grid->SetArrowShadowColor(GetSysColor(COLOR_BTNSHADOW));
    grid->SetGridFrameColor(FALSE, kFrameColour);
    grid->SetFixedTopLeftColor(FALSE, kFrameColour);

    Release(id);
    // The frame is hidden and scrolled home but keeps its entry in m_mapGridFrame, where
    // Grid_AddWnd looks for it when the id is taken again. A grid without a frame skips this.
    if (GridCustomScrollFrame* frame = Grid_GetFrame(id)) {
        Hide(frame);
        Grid_Frame_ScrollHome(id);
        frame->SetUseGridScroll(false);
    }
    return true;
}

void CZAMContainer::Grid_DeleteFrame(const int& id)
{
    if (GridCustomScrollFrame* frame = Grid_GetFrame(id)) {
        // The entry goes first, so that nothing that runs while the window is destroyed can reach
        // the frame through the map.
        m_mapGridFrame.erase(id);
        DiscardWindow(frame);
    }
}

void CZAMContainer::Grid_Forget(const int& id) { Grid_DeleteLink(id); }

// --- the frame ---

bool CZAMContainer::Grid_Frame_Resize(const int& id)
{
    LayOutAnew(Grid_GetFrame(id), ClientRect(GetCtrlRect(id)));
    return IsGridWithFrame(id);
}

void CZAMContainer::Grid_Frame_ScrollHome(const int& id)
{
    if (GridCustomScrollFrame* frame = Grid_GetFrame(id))
        for (const int bar : {SB_HORZ, SB_VERT})
            frame->SetScrollPos32(bar, 0, TRUE);
}

bool CZAMContainer::Grid_IsAppendFrame(int id, bool append)
{
    GridCustomScrollFrame* frame = Grid_GetFrame(id);
    if (frame)
        frame->HideScrollBar(SB_BOTH, !append);
    return Grid_Frame_Resize(id);
}

bool CZAMContainer::Grid_Frame_UseGridScroll(int id, bool use)
{
    GridCustomScrollFrame* frame = Grid_GetFrame(id);
    if (frame)
        frame->SetUseGridScroll(use);
    return frame != nullptr;
}

bool CZAMContainer::Grid_Frame_SetStaticColor(int id, COLORREF colour)
{
    GridCustomScrollFrame* frame = Grid_GetFrame(id);
    if (frame)
        frame->SetStaticColor(colour);
    return frame != nullptr;
}

bool CZAMContainer::Grid_Frame_SetScrollColor(int id, COLORREF colour)
{
    GridCustomScrollFrame* frame = Grid_GetFrame(id);
    if (frame)
        frame->SetScrollColor(colour);
    return frame != nullptr;
}

bool CZAMContainer::Grid_Frame_HideScrollBar(int id, int bar, bool hide)
{
    GridCustomScrollFrame* frame = Grid_GetFrame(id);
    if (!frame)
        return false;
    frame->HideScrollBar(bar, hide);
    Hide(frame);
    // Back to the start whether the bar goes or comes: with the bar hidden, the user would have no
    // way to scroll back from an offset.
    frame->SetScrollPos32(bar, 0, TRUE);
    return Grid_Frame_Resize(id);
}

// --- pop-up grids ---

bool CZAMContainer::Grid_AddAsTooltip(int& id)
{
    int free;
    // Each turn either hands out a live window or removes a dead one and asks again. The loop ends
    // because DeleteTooltipFromMap takes the entry away; otherwise the same id would come back.
    while (IsUsableTooltipExist(WT_Grid, free)) {
        if (IsWindow(m_mapTooltip[free].m_pWnd->m_hWnd)) {
            m_mapTooltip[free].m_bUsing = true;
            id = free;
            return true;
        }
        DeleteTooltipFromMap(free);
    }

    const int newID = ReserveWndID();
    auto grid = std::make_unique<CGridCtrl>();
    // A window of its own without a parent, so it can reach beyond the edges of the page; the tool
    // window style keeps it off the task bar. Without WS_VISIBLE it stays hidden until it is
    // placed. The class ZAMGrid must be registered by then.
    if (!grid->CreateEx(WS_EX_TOPMOST | WS_EX_TOOLWINDOW, "ZAMGrid", nullptr, WS_POPUP, CW_USEDEFAULT, CW_USEDEFAULT,
                        CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr)) {
        ReturnWndID(newID);
        return false;
    }
    Grid_Init(grid.get());
    grid->SetGridNotifyMsg(this);
    // Entered before the fonts are set, because Grid_GetWnd finds a pop-up through this map.
    SaveTooltipAsMap(grid.release(), WT_Grid, newID);
    id = newID;
    Grid_SetFixedRowFont(id, kFontSize, kFontFace);
    Grid_SetNonFixedRowFont(id, kFontSize, kFontFace);
    return true;
}

bool CZAMContainer::Grid_SetPosTooltip(int id, int x, int y, int width, int height, bool hide)
{
    const auto found = m_mapTooltip.find(id);
    if (found == m_mapTooltip.end())
        return false;
    CWnd* grid = found->second.m_pWnd;
    // Only an unknown id gives false. A known one that is no grid, or whose window is gone, is
    // left alone and gives true.
    if (found->second.m_eType != WT_Grid || !IsWindow(grid->m_hWnd))
        return true;
    // The host counts from the page's client area, but a window without a parent is placed in
    // screen coordinates.
    CPoint corner(x, y);
    ClientToScreen(&corner);
    if (hide)
        grid->ShowWindow(SW_HIDE);
    else
        grid->SetWindowPos(&wndTop, corner.x, corner.y, width, height, SWP_NOACTIVATE | SWP_SHOWWINDOW);
    return true;
}

// --- settings: each is the grid's of the same name ---

#define GRID_SETTING(member, type, call) \
    bool CZAMContainer::member(int id, type value) { return WithGrid(id, [&](CGridCtrl& grid) { call; }); }
// The last argument of the macro is the body of a lambda and may hold several statements. Where it
// begins with return, as for the counts, the host gets the grid's own answer; elsewhere true means
// that the grid was found, not that it accepted the value. A comma outside parentheses would split
// the argument.
GRID_SETTING(Grid_SetGridBkColor, COLORREF, grid.SetGridBkColor(value))
GRID_SETTING(Grid_SetGridLines, int, grid.SetGridLines(value))
GRID_SETTING(Grid_SetTextColor, COLORREF, grid.SetTextColor(value))
GRID_SETTING(Grid_SetTextBkColor, COLORREF, grid.SetTextBkColor(value))
GRID_SETTING(Grid_SetFixedTextColor, COLORREF, grid.SetFixedTextColor(value))
GRID_SETTING(Grid_SetFixedBkColor, COLORREF, grid.SetFixedBkColor(value))
GRID_SETTING(Grid_SetEditable, bool, grid.SetEditable(value))
GRID_SETTING(Grid_SetSortedGoHead, bool, grid.SetSortedGoHead(value))
GRID_SETTING(Grid_SetArrowDisplayType, int, grid.SetArrowDisplayType(value))
GRID_SETTING(Grid_SetArrowDisplayRow, int, grid.SetArrowDisplayRow(value))
GRID_SETTING(Grid_SetHeaderSort, bool, grid.SetHeaderSort(value))
GRID_SETTING(Grid_SetNonSortColWidth, int, grid.SetNonSortColWidth(value))
GRID_SETTING(Grid_SetListMode, bool, grid.SetListMode(value))
GRID_SETTING(Grid_SetSingleRowSelection, bool, grid.SetSingleRowSelection(value))
GRID_SETTING(Grid_SetSingleColSelection, bool, grid.SetSingleColSelection(value))
GRID_SETTING(Grid_EnableSelection, bool, grid.EnableSelection(value))
GRID_SETTING(Grid_SetRowResize, bool, grid.SetRowResize(value))
GRID_SETTING(Grid_SetColumnResize, bool, grid.SetColumnResize(value))
GRID_SETTING(Grid_SetAutoSizeStyle, int, grid.SetAutoSizeStyle(value))
GRID_SETTING(Grid_SetCrossSelected, bool, grid.SetCrossSelected(value))
GRID_SETTING(Grid_SelectColumn, int, grid.SelectColumn(value))
GRID_SETTING(Grid_SelectRows, int, grid.SelectRows(value); grid.EnsureVisible(value, 0))
GRID_SETTING(Grid_SetGridLineColor, COLORREF, grid.SetGridLineColor(value); grid.SetFixCellBordLightColor(value);
             grid.SetFixCellBordDarkColor(value))
GRID_SETTING(Grid_SetArrowColor, COLORREF, grid.SetArrowLightColor(value); grid.SetArrowShadowColor(value))
GRID_SETTING(Grid_SetRowCount, int, return grid.SetRowCount(value))
GRID_SETTING(Grid_SetColumnCount, int, return grid.SetColumnCount(value))
GRID_SETTING(Grid_SetFixedRowCount, int, return grid.SetFixedRowCount(value))
GRID_SETTING(Grid_SetFixedColumnCount, int, return grid.SetFixedColumnCount(value))
GRID_SETTING(Grid_AutoSize, int, grid.AutoSize(value))
GRID_SETTING(Grid_AutoSizeColumns, int, grid.AutoSizeColumns(value))
#undef GRID_SETTING

void CZAMContainer::Grid_InvalidateWnd(int id, bool erase)
{
    // The answer of WithGrid is dropped, so an unknown id passes without notice.
    WithGrid(id, [&](CGridCtrl& grid) { grid.Invalidate(erase); });
}

void CZAMContainer::Grid_SetFlateHead(int id, int flat)
{
    WithGrid(id, [&](CGridCtrl& grid) { grid.SetFlateHead(flat); });
}

void CZAMContainer::Grid_SetFixCellBordLineColor(int id, COLORREF light, COLORREF dark)
{
    WithGrid(id, [&](CGridCtrl& grid) {
        grid.SetFixCellBordLightColor(light);
        grid.SetFixCellBordDarkColor(dark);
    });
}

void CZAMContainer::Grid_SetGridFrameColor(int id, BOOL draw, COLORREF colour)
{
    WithGrid(id, [&](CGridCtrl& grid) { grid.SetGridFrameColor(draw, colour); });
}

void CZAMContainer::Grid_SetFixedTopLeftColor(int id, BOOL draw, COLORREF colour)
{
    WithGrid(id, [&](CGridCtrl& grid) { grid.SetFixedTopLeftColor(draw, colour); });
}

bool CZAMContainer::Grid_SetSelColor(int id, COLORREF colour)
{
    return WithGrid(id, [&](CGridCtrl& grid) {
        // Covers the four default cells: body, fixed columns, fixed rows and the corner where they
        // meet.
        for (const BOOL fixedRow : {FALSE, TRUE})
            for (const BOOL fixedCol : {FALSE, TRUE})
                grid.GetDefaultCell(fixedRow, fixedCol)->SetSelBkClr(colour);
    });
}

bool CZAMContainer::Grid_SetFixRowGradientBK(int id, bool use, COLORREF from, COLORREF to, int gradient)
{
    return WithGrid(id, [&](CGridCtrl& grid) { grid.SetFixRowGradientBK(use, from, to, static_cast<EGradientType>(gradient)); });
}

bool CZAMContainer::Grid_SetAlternationNoFixedCellClr(int id, COLORREF odd, COLORREF even)
{
    return WithGrid(id, [&](CGridCtrl& grid) { grid.SetAlternationNoFixedCellClr(odd, even); });
}

bool CZAMContainer::Grid_EnableSelectFixedColumn(int id) { return Grid_EnableSelectFixedColumn(id, true); }

bool CZAMContainer::Grid_EnableSelectFixedColumn(int id, bool enable)
{
    return WithGrid(id, [&](CGridCtrl& grid) { enable ? grid.EnableSelectFixedColumn() : grid.DisableSelectFixedColumn(); });
}

bool CZAMContainer::Grid_SetCrossSelectedRange(int id, int row, int col, bool post, bool repaint, bool select)
{
    return WithGrid(id, [&](CGridCtrl& grid) { grid.SetCrossSelectedRange(CCellID(row, col), post, repaint, select); });
}

bool CZAMContainer::Grid_SortItems(int id, int col, int ascending)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.SortItems(col, ascending, 0); });
}

bool CZAMContainer::Grid_SetColumnType(int id, int col, VSL_GridColType type)
{
    // Indexed by VSL_GridColType, so the order has to follow the enum, from INT at 0 to RATING at
    // 4.
    static constexpr GridCompare kCompare[] = {pfnCellIntCompare, pfnCellDoubleCompare, &CGridCtrl::pfnCellTextCompare,
                                               pfnCellDateCompare, pfnCellRatingCompare};
    return WithGrid(id, [&](CGridCtrl& grid) {
        if (col < 0 || col >= grid.GetColumnCount())
            return FALSE;
        // The range is tested because the type is an index. A type outside it leaves the column as
        // it was and still gives TRUE.
        if (type >= VSL_GRIDCOL_INT && type <= VSL_GRIDCOL_RATING) {
            grid.SetColCompareFunction(col, kCompare[type]);
            // Kept here as well, because Grid_GetColumnType answers from this map and does not ask
            // the grid.
            m_mapGridColType[id][col] = type;
        }
        return TRUE;
    });
}

VSL_GridColType CZAMContainer::Grid_GetColumnType(int id, int col) const
{
    // Searched with find, which adds no entries. A grid or a column whose type was not set counts
    // as text.
    const auto types = m_mapGridColType.find(id);
    if (types == m_mapGridColType.end())
        return VSL_GRIDCOL_TEXT;
    const auto type = types->second.find(col);
    return type != types->second.end() ? type->second : VSL_GRIDCOL_TEXT;
}

// --- counts and sizes ---

int CZAMContainer::Grid_GetRowCount(int id)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    // -1 sets an unknown id apart from a grid that has 0 rows.
    return grid ? grid->GetRowCount() : -1;
}

int CZAMContainer::Grid_GetColumnCount(int id)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    return grid ? grid->GetColumnCount() : -1;
}

int CZAMContainer::Grid_GetFixedRowCount(int id)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    return grid ? grid->GetFixedRowCount() : -1;
}

int CZAMContainer::Grid_GetFixedColumnCount(int id)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    return grid ? grid->GetFixedColumnCount() : -1;
}

int CZAMContainer::Grid_GetRowHeight(int id, int row)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    return grid ? grid->GetRowHeight(row) : -1;
}

int CZAMContainer::Grid_GetColumnWidth(int id, int col)
{
    const CGridCtrl* grid = Grid_GetWnd(id);
    // Here an unknown id gives 0, the same as a column of no width, and not the -1 of the other
    // getters.
    return grid ? grid->GetColumnWidth(col) : 0;
}

bool CZAMContainer::Grid_SetRowHeight(int id, int row, int height)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.SetRowHeight(row, height); });
}

bool CZAMContainer::Grid_SetColumnWidth(int id, int col, int width)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.SetColumnWidth(col, width); });
}

bool CZAMContainer::Grid_GetTotalSize(int id, int& width, int& height)
{
    width = height = 0;
    return WithGrid(id, [&](CGridCtrl& grid) {
        // The extent of the whole content and not of the part in view, narrowed to int for the
        // host.
        width = static_cast<int>(grid.GetVirtualWidth());
        height = static_cast<int>(grid.GetVirtualHeight());
    });
}

bool CZAMContainer::Grid_AutoSizeColumn(int id, int col, int flags, bool resetScroll)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.AutoSizeColumn(col, flags, resetScroll); });
}

bool CZAMContainer::Grid_AutoSizeRow(int id, int row, bool resetScroll)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.AutoSizeRow(row, resetScroll); });
}

bool CZAMContainer::Grid_Clean(int id)
{
    CGridCtrl* grid = Grid_GetWnd(id);
    if (!grid || !grid->DeleteAllItems())
        return false;
    grid->SetArrowDisplayRow(0);
    Grid_Frame_ScrollHome(id);
    // Both calls are made before their answers are joined; within one && a failure of the rows
    // would leave the columns unset. The grid ends with a single cell.
    const BOOL rows = grid->SetRowCount(1), cols = grid->SetColumnCount(1);
    return rows && cols;
}

bool CZAMContainer::Grid_CleanNonFixedCell(int id)
{
    CGridCtrl* grid = Grid_GetWnd(id);
    // The fixed rows stay. Scrolling home follows only when the grid has really dropped the
    // others.
    if (!grid || !grid->DeleteNonFixedRows())
        return false;
    Grid_Frame_ScrollHome(id);
    return true;
}

bool CZAMContainer::Grid_MergeFixedCells(int id, int minRow, int minCol, int maxRow, int maxCol, int row, int col)
{
    return WithGrid(id, [&](CGridCtrl& grid) { return grid.MergeFixedCells(minRow, minCol, maxRow, maxCol, row, col); });
}

bool CZAMContainer::Grid_UnMergeAllFixedCells(int id)
{
    return WithGrid(id, [](CGridCtrl& grid) { grid.UnMergeAllFixedCells(); });
}
