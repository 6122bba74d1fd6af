#include "container/families/GridFamily.h"

#include "grid/CellCompare.h"
#include "grid/GridCtrl.h"
#include "grid/GridCustomScrollFrame.h"
#include "text/Links.h"
#include "windows/StillThere.h"

static const COLORREF g_highlight = GetSysColor(COLOR_HIGHLIGHT), g_highlightText = GetSysColor(COLOR_HIGHLIGHTTEXT);
static constexpr COLORREF kFrameColour = RGB(192, 192, 192);

int GridFamily::s_nextFrameID = 1;

GridFamily::GridFamily()
{
    Kind& grid = Of(WT_Grid);
    grid.add = &IZAMContainer::Grid_AddWnd;
    grid.flush = [this](int id) { Grid_Flush(id); };
    grid.forget = [this](int id) { Grid_Forget(id); };
    grid.isEdited = [this](int id) {
        const CGridCtrl& grid = *Grid_GetWnd(id);
        return ::IsChild(grid, ::GetFocus()) && !grid.IsTabAtEnd(); // behind the last cell stands the next window
    };
    grid.reached = [this](int id) {
        CGridCtrl& grid = *Grid_GetWnd(id);
        CRect cell(0, 0, 0, 0);
        grid.GetCellRect(grid.GetFocusCell(), cell);
        grid.ClientToScreen(cell);
        return cell;
    };
}

CGridCtrl* GridFamily::Grid_GetWnd(int id) const { return Window<CGridCtrl>(id, WT_Grid); }

// --- making, keeping and ending them ---

bool GridFamily::Grid_AddWnd(int x, int y, int width, int height, int& id, const std::string&)
{
    const auto make = [this](const CRect& rect, UINT control) -> std::unique_ptr<CGridCtrl> {
        auto frame = std::make_unique<GridCustomScrollFrame>();
        auto grid = std::make_unique<CGridCtrl>();
        if (!frame->Create(this, CRect(0, 0, 0, 0), WS_CHILD | WS_VISIBLE, 14000 + s_nextFrameID)
            || !grid->Create(rect, frame.get(), control, WS_CHILD | WS_VISIBLE | WS_TABSTOP)) {
            DiscardWindow(grid.release());
            DiscardWindow(frame.release());
            return nullptr;
        }
        ++s_nextFrameID;
        Grid_Init(*grid);
        frame->SetChildGridCtrl(grid.get());
        frame->HideScrollBar(SB_BOTH, true);
        frame.release()->MoveWindow(rect);
        return grid;
    };
    if (!Add<CGridCtrl>(WT_Grid, x, y, width, height, id, make))
        return false;
    Grid_ResetFonts(id);
    return true;
}

void GridFamily::Grid_Init(CGridCtrl& grid)
{
    grid.SetGridNotifyMsg(this);
    grid.SetHeaderSort(TRUE);
    grid.SetTrackFocusCell(FALSE);
    grid.SetFrameFocusCell(FALSE);
    grid.SetEditable(FALSE);
    grid.SetFlateHead(TRUE);
    grid.SetFixedColumnSelection(FALSE);
    grid.SetSelectedNoChangeTextClr(TRUE);
    grid.SetIndependentTitleTip(TRUE);
    grid.SetRowResize(FALSE);
    grid.DisableSelectFixedColumn();
    grid.EnableDragAndDrop(FALSE);
    grid.SetImageList(CellImages());
    grid.SetGridFrameColor(FALSE, kFrameColour);
    grid.SetFixedTopLeftColor(FALSE, kFrameColour);
}

CImageList* GridFamily::CellImages()
{
    if (m_imgList.m_hImageList)
        return &m_imgList;
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    CBitmap pictures;
    if (pictures.LoadBitmap(4009) && m_imgList.Create(19, 19, ILC_COLOR24 | ILC_MASK, 0, 8))
        m_imgList.Add(&pictures, RGB(0, 0, 0));
    return &m_imgList;
}

void GridFamily::Grid_ResetFonts(int id)
{
    Grid_SetFixedRowFont(id, 90, "Arial");
    Grid_SetNonFixedRowFont(id, 90, "Arial");
}

// Colours, lines, selection modes and column types stay until the next user sets them.
void GridFamily::Grid_Flush(int id)
{
    CGridCtrl* grid = Grid_GetWnd(id);
    if (!grid)
        return;
    const StillThere here(this), there(grid);
    grid->DeleteAllItems(); // what ends a cell's editor tells the host
    if (!here || !there)
        return;
    m_notes.erase(id);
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

    Grid_Frame_ScrollHome(id);
    WithFrame(id, [](GridCustomScrollFrame& frame) {
        frame.SetUseGridScroll(false);
        frame.HideScrollBar(SB_BOTH, true);
    });
}

void GridFamily::Grid_Forget(int id)
{
    m_notes.erase(id);
    m_mapGridColType.erase(id);
    if (CGridCtrl* grid = Grid_GetWnd(id))
        grid->SetGridNotifyMsg(nullptr); // it may outlive its report
}

void GridFamily::ForgetPage()
{
    TitleFamily::ForgetPage();
    m_mapGridColType.clear();
}

// --- what they tell ---

void GridFamily::LButtonClkNotify(CGridCtrl* grid, int row, int col)
{
    const int id = GetWndIDByWndPtr(grid);
    if (std::string url; HasListener() && Grid_GetItemUrl(id, row, col, url))
        OpenLink(url.c_str(), SW_SHOWDEFAULT);
    TellOf(id, &CContainerListener::LButtonClkNotify, row, col);
}

void GridFamily::LButtonDblClkNotify(CGridCtrl* grid, const CString&, int row, int col)
{
    TellOf(GetWndIDByWndPtr(grid), &CContainerListener::LButtonDblClkNotify, row, col);
}

void GridFamily::SelectChangedNotify(CGridCtrl* grid, int, int col)
{
    if (grid)
        TellOf(GetWndIDByWndPtr(grid), &CContainerListener::SelectChangedNotify,
               grid->GetSelectedCellRange().GetMaxRow(), col);
}

void GridFamily::CheckCellClicked(CGridCtrl* grid)
{
    const CCellID cell = grid ? grid->GetFocusCell() : CCellID();
    TellOf(GetWndIDByWndPtr(grid), &CContainerListener::CheckCellClicked, cell.row, cell.col);
}

void GridFamily::ComboCellSelChange(CGridCtrl* grid, int row, int col, const std::string& text)
{
    TellOf(GetWndIDByWndPtr(grid), &CContainerListener::ComboCellSelChange, row, col, text);
}

void GridFamily::CellEndEdit(CGridCtrl* grid, const std::string& editor, int row, int col, const std::string& text)
{
    TellOf(GetWndIDByWndPtr(grid), &CContainerListener::CellEndEdit, editor, row, col, text);
}

// --- the frame ---

GridCustomScrollFrame* GridFamily::Grid_GetFrame(int id) const
{
    const ZAM_WNDCELL* cell = Cell(id);
    return cell ? dynamic_cast<GridCustomScrollFrame*>(cell->m_pFrame) : nullptr;
}

template <class Call> bool GridFamily::WithFrame(int id, Call call) const
{
    GridCustomScrollFrame* frame = Grid_GetFrame(id);
    if (frame)
        call(*frame);
    return frame;
}

void GridFamily::Grid_Frame_ScrollHome(int id)
{
    WithFrame(id, [](GridCustomScrollFrame& frame) {
        frame.SetScrollPos32(SB_HORZ, 0, TRUE);
        frame.SetScrollPos32(SB_VERT, 0, TRUE);
    });
}

bool GridFamily::Grid_IsAppendFrame(int id, bool append)
{
    return WithFrame(id, Pass(&GridCustomScrollFrame::HideScrollBar, SB_BOTH, !append)) && LayOutAnew(id);
}

bool GridFamily::Grid_Frame_UseGridScroll(int id, bool use)
{
    return WithFrame(id, Pass(&GridCustomScrollFrame::SetUseGridScroll, use));
}

bool GridFamily::Grid_Frame_SetStaticColor(int id, COLORREF colour)
{
    return WithFrame(id, Pass(&GridCustomScrollFrame::SetStaticColor, colour));
}

bool GridFamily::Grid_Frame_SetScrollColor(int id, COLORREF colour)
{
    return WithFrame(id, Pass(&GridCustomScrollFrame::SetScrollColor, colour));
}

bool GridFamily::Grid_Frame_HideScrollBar(int id, int bar, bool hide)
{
    const auto show = [&](GridCustomScrollFrame& frame) {
        frame.HideScrollBar(bar, hide);
        Hide(&frame);
        frame.SetScrollPos32(bar, 0, TRUE);
    };
    return WithFrame(id, show) && LayOutAnew(id);
}

// --- pop-up grids ---

bool GridFamily::Grid_AddAsTooltip(int& id)
{
    const auto make = [this] {
        auto grid = std::make_unique<CGridCtrl>();
        const BOOL made = grid->CreateEx(WS_EX_TOPMOST | WS_EX_TOOLWINDOW, "ZAMGrid", nullptr, WS_POPUP, CW_USEDEFAULT,
                                         CW_USEDEFAULT, CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr);
        if (made)
            Grid_Init(*grid);
        return made ? std::move(grid) : nullptr;
    };
    if (!AddTooltip<CGridCtrl>(WT_Grid, id, make))
        return false;
    Grid_ResetFonts(id);
    return true;
}

bool GridFamily::Grid_SetPosTooltip(int id, int x, int y, int width, int height, bool hide)
{
    return PlaceTooltip(WT_Grid, id, x, y, width, height, hide);
}

// --- counts and sizes ---

int GridFamily::Grid_GetRowCount(int id) { return WithGrid(id, Pass(&CGridCtrl::GetRowCount), -1); }

int GridFamily::Grid_GetColumnCount(int id) { return WithGrid(id, Pass(&CGridCtrl::GetColumnCount), -1); }

int GridFamily::Grid_GetFixedRowCount(int id) { return WithGrid(id, Pass(&CGridCtrl::GetFixedRowCount), -1); }

int GridFamily::Grid_GetFixedColumnCount(int id) { return WithGrid(id, Pass(&CGridCtrl::GetFixedColumnCount), -1); }

int GridFamily::Grid_GetRowHeight(int id, int row) { return WithGrid(id, Pass(&CGridCtrl::GetRowHeight, row), -1); }

int GridFamily::Grid_GetColumnWidth(int id, int col) { return WithGrid(id, Pass(&CGridCtrl::GetColumnWidth, col), 0); }

bool GridFamily::Grid_SetRowHeight(int id, int row, int height)
{
    return WithGrid(id, Pass(&CGridCtrl::SetRowHeight, row, height));
}

bool GridFamily::Grid_SetColumnWidth(int id, int col, int width)
{
    return WithGrid(id, Pass(&CGridCtrl::SetColumnWidth, col, width));
}

bool GridFamily::Grid_GetTotalSize(int id, int& width, int& height)
{
    width = height = 0;
    return WithGrid(id, [&](CGridCtrl& grid) {
        width = static_cast<int>(grid.GetVirtualWidth());
        height = static_cast<int>(grid.GetVirtualHeight());
    });
}

bool GridFamily::Grid_AutoSizeColumn(int id, int col, int flags, bool resetScroll)
{
    return WithGrid(id, Pass(&CGridCtrl::AutoSizeColumn, col, flags, resetScroll));
}

bool GridFamily::Grid_AutoSizeRow(int id, int row, bool resetScroll)
{
    return WithGrid(id, Pass(&CGridCtrl::AutoSizeRow, row, resetScroll));
}

bool GridFamily::Grid_Clean(int id)
{
    CGridCtrl* grid = Grid_GetWnd(id);
    if (!grid || !grid->DeleteAllItems())
        return false;
    m_notes.erase(id);
    grid->SetArrowDisplayRow(0);
    Grid_Frame_ScrollHome(id);
    const BOOL rows = grid->SetRowCount(1), cols = grid->SetColumnCount(1);
    return rows && cols;
}

bool GridFamily::Grid_CleanNonFixedCell(int id)
{
    CGridCtrl* grid = Grid_GetWnd(id);
    if (!grid || !grid->DeleteNonFixedRows())
        return false;
    Grid_Frame_ScrollHome(id);
    return true;
}

bool GridFamily::Grid_MergeFixedCells(int id, int minRow, int minCol, int maxRow, int maxCol, int row, int col)
{
    return WithGrid(id,
                    [&](CGridCtrl& grid) { return grid.MergeFixedCells(minRow, minCol, maxRow, maxCol, row, col); });
}

bool GridFamily::Grid_UnMergeAllFixedCells(int id) { return WithGrid(id, Pass(&CGridCtrl::UnMergeAllFixedCells)); }
