/*
 * Draws the headings beside the rows, keeps them level with the cells as the view scrolls, and
 * turns the mouse into clicks or new row heights. What is common to headings comes from
 * SheetHeading; the constructor tells it which members of the sheet and which notices of the grid
 * to use. A press looks for an edge under the pointer and starts sizing there if the user may
 * size, or else becomes a click. SizeRow then works from the values in m_sizing, and the release
 * ends the sizing or completes the click.
 */
#include "sheet/SheetSideHeading.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CUGSideHdg, SheetHeading)
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
END_MESSAGE_MAP()

CUGSideHdg::CUGSideHdg()
    : SheetHeading({SideHeadingSection, Edge::Column, &CUGGridInfo::m_sideColWidths, &CUGGridInfo::m_sideWidth,
                    &CUGCtrl::OnCanSizeSideHdg, &CUGCtrl::OnSideHdgSizing, &CUGCtrl::OnSideHdgSized,
                    &CUGCtrl::OnSH_LClicked, &CUGCtrl::OnSH_RClicked, &CUGCtrl::OnSH_DClicked})
{
}

CUGSideHdg::~CUGSideHdg() { DestroyWindow(); }

// The pixels that stay good are moved; the rest is painted.
void CUGSideHdg::Moved()
{
    const long top = m_sheet->m_topRow, lastTop = m_sheet->m_lastTopRow;
    if (!m_hWnd || (top == lastTop && m_sheet->m_currentRow == m_sheet->m_lastRow))
        return;
    int shift = 0;
    // Adds up the rows between the old and the new top: from row 10 to 13 at 20 pixels each, the
    // picture moves up by 60. Beyond the grid's height the exact sum no longer matters, so a long
    // jump doesn't walk through all its rows.
    for (long row = std::min(top, lastTop); row < std::max(top, lastTop) && shift <= m_sheet->m_gridHeight; ++row)
        shift += m_ctrl->GetRowHeight(std::max(0L, row));
    CRect area;
    GetClientRect(area);
    // Locked rows don't scroll, so the area that is moved starts below them.
    area.top = m_sheet->m_lockRowHeight;
    if (shift >= area.Height())
        Invalidate();
    else if (shift)
        ScrollWindow(0, top > lastTop ? -shift : shift, area, area);
    for (const long row : {m_sheet->m_lastRow, m_sheet->m_currentRow})
        InvalidateRect(CRect(0, m_ctrl->RowTop(row), m_sheet->m_sideWidth, m_ctrl->RowBottom(row)));
    UpdateWindow();
}

// --- geometry ---
int CUGSideHdg::GetCellRect(int col, long row, RECT* rect) const { return GetCellRect(&col, &row, rect); }

int CUGSideHdg::GetCellRect(int* col, long* row, RECT* rect) const
{
    // GetJoinRange moves the start and these ends out to the whole join. The right side is the
    // start of the column after the last, which for column -1 is LineStart(0).
    int endCol = *col;
    long endRow = *row;
    const StillThere here(this);
    m_ctrl->GetJoinRange(col, row, &endCol, &endRow);
    if (!here)
        return 1;
    *rect = {LineStart(*col), m_ctrl->RowTop(*row), LineStart(endCol + 1), m_ctrl->RowBottom(endRow)};
    return 0;
}

int CUGSideHdg::GetCellFromPoint(CPoint* point, int* col, long* row, RECT* rect) const
{
    const Spot spot = SpotAt(*point);
    *col = spot.col;
    *row = spot.row;
    // On no heading, the caller's rect stays as it was.
    if (!spot.isCell)
        return 1;
    *rect = spot.rect;
    return 0;
}

// One cell of a join, not all of it.
CUGSideHdg::Spot CUGSideHdg::SpotAt(CPoint point) const
{
    const int col = LineAt(point.x);
    const long row = m_ctrl->RowAt(std::max<int>(0, point.y));
    if (row < 0 || col >= 0)
        return {};
    return {col, row, {LineStart(col), m_ctrl->RowTop(row), LineStart(col + 1), m_ctrl->RowBottom(row)}, true};
}

// --- painting; also while the grid's paint mode is off ---
void CUGSideHdg::DrawCells(CPaintDC& dc)
{
    int bottom = 0;
    for (long row = 0; row < m_sheet->m_numberRows && bottom <= m_sheet->m_gridHeight; ++row) {
        // After the locked rows the walk jumps to the first row in view: with 2 locked and a top
        // row of 50, it draws 0, 1, 50, 51 and so on.
        if (row == m_sheet->m_numLockRows)
            row = m_sheet->m_topRow;
        bottom += m_ctrl->GetRowHeight(row);
        for (int col = -m_sheet->NumberSideCols(); col < 0; ++col)
            if (!DrawCell(dc, col, row))
                return;
    }
    FillRest(dc, CRect(0, bottom, m_sheet->m_sideWidth, m_sheet->m_gridHeight));
}

// --- sizing rows ---
// Below a row that is hidden lies its own edge: it can be pulled open.
bool CUGSideHdg::FindRowEdge(int y)
{
    // The row that lies kGrab above the pointer has its lower edge below that point, so one more
    // comparison, with y + kGrab, covers both sides of the edge.
    long row = m_ctrl->RowAt(y - kGrab);
    const int edge = m_ctrl->RowBottom(row);
    if (row < 0 || edge >= y + kGrab || edge > m_sheet->m_gridHeight)
        return false;
    if (row + 1 < m_sheet->m_numberRows && m_ctrl->GetRowHeight(row + 1) == 0)
        ++row;
    const StillThere here(this);
    if (m_ctrl->OnCanSizeRow(row) && here)
        FoundEdge(Edge::Row, row, m_ctrl->GetRowHeight(row), y);
    return true;
}

// Where all rows are of one height, those above the pointer share the way to it.
void CUGSideHdg::SizeRow(int y)
{
    const StillThere here(this);
    const SheetPlace& held = m_sizing.held; // the host may change rows in any notice
    const auto isHeld = [&] { return here && held.IsThere(); };
    int height = m_sizing.startSize + y - m_sizing.startAt;
    if (m_sheet->m_uniformRowHeight) {
        // With a kGrab of 3, rows 20 high and the edge at 100 grabbed at 98, bottom is 100 and 5
        // rows share the way; 98 alone would give 4. At a y of 150, each row becomes 30 high. The
        // outer max keeps the divisor at 1 or more, also for a row that starts at height 0.
        const int bottom = m_sizing.startAt + kGrab - 1; // of the row, or a little below
        height = std::max(1, y) / std::max(1, m_sizing.startSize ? bottom / m_sizing.startSize : 0);
    }
    height = std::max(0, height);
    // The types of the cells in view may change the height first, then the host; each gets what
    // the one before left.
    for (int col = m_sheet->m_leftCol; isHeld() && col < m_sheet->m_rightCol; ++col)
        m_ctrl->GetCellType(col, held.row)->OnChangingCellHeight(col, held.row, &height);
    if (isHeld())
        m_ctrl->OnRowSizing(held.row, &height);
    if (isHeld())
        m_ctrl->SetRowHeight(held.row, height);
    if (here)
        ShowSizing(CRect(0, y - 1, m_sheet->m_gridWidth, y + 1));
}

// The last word belongs to the cells' types and the host.
void CUGSideHdg::CellsSized()
{
    const SheetPlace& held = m_sizing.held;
    int height = m_ctrl->GetRowHeight(held.row);
    if (m_ctrl->AskRowHeight(held.row, &height) && held.IsThere() && height != m_ctrl->GetRowHeight(held.row))
        m_ctrl->SetRowHeight(held.row, height);
}

// --- what the mouse does ---
void CUGSideHdg::OnLButtonDown(UINT, CPoint point)
{
    BeginPress(MK_LBUTTON);
    const StillThere here(this);
    Press(point);
    if (here)
        m_ctrl->CellArea().SetFocus();
    if (here)
        FindEdge(point); // others may lie there by now
    if (!here)
        return;
    // Decided once per press; the capture then brings the moves and the release here even from
    // outside the window.
    m_sizing.isOn = m_sizing.edge != Edge::None && m_sheet->m_userSizingMode > 0;
    if (m_sizing.isOn)
        SetCapture();
    else
        ClickCell(point, 1, &CUGCellType::OnLClicked, m_kind.leftClicked);
}

void CUGSideHdg::OnLButtonUp(UINT, CPoint point)
{
    const bool isClick = EndPress(MK_LBUTTON);
    if (m_sizing.isOn)
        EndSizing();
    else if (isClick)
        ClickCell(point, 0, &CUGCellType::OnLClicked, m_kind.leftClicked);
}

void CUGSideHdg::OnLButtonDblClk(UINT, CPoint point) { DoubleClick(point); }
