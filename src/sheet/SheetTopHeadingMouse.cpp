// The mouse on the headings above the cells: sizing columns and heading rows, moving columns, clicks.
#include "ZAMCommon.h"

#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

namespace {
constexpr int kGrab = 3; // pixels from an edge, exclusive
constexpr UINT_PTR kDragTimer = 1;
constexpr int kDragPause = 33; // milliseconds between two steps
}

// --- edges ---
void CUGTopHdg::CheckForUserResize(CPoint* point)
{
    const bool isOnEdge = m_sheet->m_userSizingMode && (FindColumnEdge(*point) || FindRowEdge(*point));
    if (isOnEdge || m_sizing.edge == Edge::None)
        return;
    m_sizing.edge = Edge::None;
    SetCursor(m_sheet->m_arrowCursor);
}

// Behind a column that is hidden lies its own edge: it can be pulled open. True: there is an edge, whether or not it
// may be dragged.
bool CUGTopHdg::FindColumnEdge(CPoint point)
{
    const StillThere here(this);
    for (int col = 0, right = 0; col < m_sheet->m_numberCols; ++col) {
        if (col == m_sheet->m_numLockCols)
            col = std::max(col, m_sheet->m_leftCol);
        right += m_ctrl->GetColWidth(col);
        if (right > m_sheet->m_gridWidth)
            return false;
        if (std::abs(point.x - right) >= kGrab)
            continue;
        if (col + 1 < m_sheet->m_numberCols && m_ctrl->GetColWidth(col + 1) == 0)
            ++col;
        const bool maySize = m_ctrl->OnCanSizeCol(col);
        if (!here)
            return true;
        m_sizing.edge = Edge::None; // of another column, perhaps
        if (maySize) {
            m_sizing = {Edge::Column, false, col, m_ctrl->GetColWidth(col), point.x, 0};
            SetCursor(m_sheet->m_WEResizeCursor);
        }
        return true;
    }
    return false;
}

bool CUGTopHdg::FindRowEdge(CPoint point)
{
    const StillThere here(this);
    int edge = m_sheet->m_topHeight;
    for (int index = 0; index < m_sheet->NumberTopRows(); ++index) {
        const int height = m_sheet->m_topRowHeights[index];
        if (std::abs(point.y - edge) < kGrab) {
            const bool maySize = m_ctrl->OnCanSizeTopHdg();
            if (!here)
                return true;
            m_sizing.edge = Edge::None;
            if (maySize) {
                m_sizing = {Edge::Row, false, index, height, point.y, m_sheet->m_topHeight};
                SetCursor(m_sheet->m_NSResizeCursor);
            }
            return true;
        }
        edge -= height;
    }
    return false;
}

// --- sizing ---
void CUGTopHdg::SizeColumn(int x)
{
    const StillThere here(this);
    const int col = m_sizing.index;
    int width = std::max(0, m_sizing.startSize + x - m_sizing.startAt);
    for (long row = m_sheet->m_topRow; here && row < m_sheet->m_bottomRow; ++row)
        m_ctrl->GetCellType(col, row)->OnChangingCellWidth(col, row, &width);
    if (here)
        m_ctrl->OnColSizing(col, &width);
    if (here)
        m_ctrl->SetColWidth(col, width);
    if (!here)
        return;
    if (m_sheet->m_userSizingMode != 1) {
        m_ctrl->RedrawAll();
        return;
    }
    Update();
    if (here)
        m_tracker.ShowAt(m_ctrl->CellArea(), CRect(x - 1, 0, x + 1, m_sheet->m_gridHeight));
}

// The row takes its height at once, the heading only when the host agrees.
void CUGTopHdg::SizeRow(int y)
{
    if (m_sizing.index >= m_sheet->NumberTopRows()) // the host has taken it away meanwhile
        return;
    const int by = y - m_sizing.startAt;
    m_sheet->m_topRowHeights[m_sizing.index] = std::max(0, m_sizing.startSize + by);
    int height = std::max(0, m_sizing.startHeight + by);
    const StillThere here(this);
    if (m_ctrl->OnTopHdgSizing(&height) == 1 && here) {
        m_sheet->m_topHeight = height;
        m_ctrl->AdjustComponentSizes();
    }
}

// The last word belongs to the cells' types and the host.
void CUGTopHdg::ColumnSized(int col)
{
    const StillThere here(this);
    int width = m_ctrl->GetColWidth(col);
    for (long row = m_sheet->m_topRow; here && row < m_sheet->m_bottomRow; ++row)
        m_ctrl->GetCellType(col, row)->OnChangedCellWidth(col, row, &width);
    if (here)
        m_ctrl->OnColSized(col, &width);
    if (here && width != m_ctrl->GetColWidth(col))
        m_ctrl->SetColWidth(col, width);
}

void CUGTopHdg::EndSizing()
{
    const StillThere here(this);
    m_sizing.isOn = false;
    const Sizing sized = m_sizing;
    m_tracker.Hide();
    if (sized.edge == Edge::Column)
        ColumnSized(sized.index);
    else
        m_ctrl->OnTopHdgSized(&m_sheet->m_topHeight);
    if (!here)
        return;
    m_ctrl->CellArea().Invalidate();
    m_ctrl->AdjustComponentSizes();
}

// --- moving a column ---
void CUGTopHdg::DragColumn()
{
    KillTimer(kDragTimer);
    const StillThere here(this);
    const int x = m_dragged.x;
    if (x < 0 || x > m_sheet->m_gridWidth) { // the view goes on while the pointer rests there
        m_tracker.Hide();
        const int left = m_sheet->m_leftCol;
        m_ctrl->MoveLeftCol(x < 0 ? StepBack : StepOn);
        if (here && m_sheet->m_leftCol != left)
            SetTimer(kDragTimer, kDragPause, nullptr);
        return;
    }
    const Spot spot = SpotAt({x, 0});
    const int col = m_ctrl->ColAt(x);
    if (!spot.isCell || (col == m_swapCol && m_dropCol < 0))
        return;
    const int left = m_ctrl->ColLeft(col), right = m_ctrl->ColRight(col);
    const bool isBehind = x - left > (right - left) / 2;
    const bool isFirst = std::exchange(m_dropCol, col + isBehind) < 0;
    if (isFirst)
        Update();
    const int edge = isBehind ? right : left;
    if (here)
        m_tracker.ShowAt(m_ctrl->CellArea(), CRect(edge, 0, edge + 2, m_sheet->m_gridHeight));
}

void CUGTopHdg::DropColumn()
{
    const StillThere here(this);
    const int from = std::exchange(m_swapCol, -1), before = std::exchange(m_dropCol, -1);
    const int to = from < before ? before - 1 : before;
    m_tracker.Hide();
    const bool moves = m_ctrl->OnCanColSwap(from, to);
    if (here && moves) {
        m_ctrl->MoveColPosition(from, before, TRUE);
        m_ctrl->OnColSwapped(from, to);
    }
    if (!here)
        return;
    if (before >= 0 || !moves)
        m_ctrl->RedrawAll();
    else
        Invalidate();
}

// --- what the mouse does ---
void CUGTopHdg::OnLButtonDown(UINT, CPoint point)
{
    const StillThere here(this);
    if (GetFocus() != &m_ctrl->CellArea())
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    SetCapture();
    if (m_sizing.edge != Edge::None) {
        m_sizing.isOn = true;
        return;
    }
    Spot spot = SpotAt(point);
    if (!spot.isCell)
        return;
    if (m_ctrl->OnColSwapStart(spot.col) && here)
        m_swapCol = spot.col;
    if (!here)
        return;
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnLClicked(spot.col, spot.row, 1, &spot.rect, &point);
    if (here)
        m_ctrl->OnTH_LClicked(spot.col, spot.row, 1, &spot.rect, &point, handled);
}

void CUGTopHdg::OnMouseMove(UINT flags, CPoint point)
{
    if (m_sizing.isOn)
        m_sizing.edge == Edge::Column ? SizeColumn(point.x) : SizeRow(point.y);
    else if (!(flags & MK_LBUTTON))
        CheckForUserResize(&point);
    else if (m_sheet->m_enableColSwapping && m_swapCol >= 0) {
        m_dragged = point;
        DragColumn();
    }
}

void CUGTopHdg::OnTimer(UINT_PTR id)
{
    if (id != kDragTimer)
        CWnd::OnTimer(id);
    else if (m_swapCol >= 0 && GetCapture() == this)
        DragColumn();
    else
        KillTimer(kDragTimer);
}

void CUGTopHdg::OnLButtonUp(UINT, CPoint point)
{
    const StillThere here(this);
    KillTimer(kDragTimer);
    if (m_sizing.isOn) {
        EndSizing();
    } else if (Spot spot = SpotAt(point); spot.isCell) {
        const int handled =
            m_ctrl->GetCellType(spot.col, spot.row)->OnLClicked(spot.col, spot.row, 0, &spot.rect, &point);
        if (here)
            m_ctrl->OnTH_LClicked(spot.col, spot.row, 0, &spot.rect, &point, handled);
    }
    if (here && m_sheet->m_enableColSwapping && m_swapCol >= 0)
        DropColumn();
    if (!here)
        return;
    m_swapCol = -1;
    if (GetCapture() == this)
        ReleaseCapture();
}

// Somebody else takes the mouse: what was dragged stays as it is by now.
void CUGTopHdg::OnCaptureChanged(CWnd* next)
{
    CWnd::OnCaptureChanged(next);
    KillTimer(kDragTimer);
    m_tracker.Hide();
    m_sizing.isOn = false;
    m_swapCol = -1;
    if (std::exchange(m_dropCol, -1) >= 0)
        Invalidate();
}

void CUGTopHdg::OnLButtonDblClk(UINT, CPoint point)
{
    constexpr int kSampledRows = 20, kWithHeadings = 1;
    const StillThere here(this);
    CheckForUserResize(&point);
    if (!here)
        return;
    if (m_sizing.edge == Edge::Column && m_sheet->m_bestFitOnDoubleClick) {
        const int col = m_sizing.index;
        m_ctrl->BestFit(col, col, kSampledRows, kWithHeadings);
        if (here)
            ColumnSized(col);
        if (!here)
            return;
        m_ctrl->AdjustComponentSizes();
        if (here)
            CheckForUserResize(&point);
    } else if (Spot spot = SpotAt(point); m_sizing.edge == Edge::None && spot.isCell) {
        const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnDClicked(spot.col, spot.row, &spot.rect, &point);
        if (here)
            m_ctrl->OnTH_DClicked(spot.col, spot.row, &spot.rect, &point, handled);
    }
}

void CUGTopHdg::OnRButtonDown(UINT, CPoint point)
{
    const StillThere here(this);
    if (GetFocus() != &m_ctrl->CellArea())
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    Spot spot = SpotAt(point);
    if (spot.isCell) {
        const int handled =
            m_ctrl->GetCellType(spot.col, spot.row)->OnRClicked(spot.col, spot.row, 1, &spot.rect, &point);
        if (here)
            m_ctrl->OnTH_RClicked(spot.col, spot.row, 1, &spot.rect, &point, handled);
    }
    if (here && m_sheet->m_enableMenu) {
        ClientToScreen(&point);
        m_ctrl->StartMenu(spot.col, spot.row, &point, TopHeadingSection);
    }
}

void CUGTopHdg::OnRButtonUp(UINT, CPoint point)
{
    const StillThere here(this);
    Spot spot = SpotAt(point);
    if (!spot.isCell)
        return;
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnRClicked(spot.col, spot.row, 0, &spot.rect, &point);
    if (here)
        m_ctrl->OnTH_RClicked(spot.col, spot.row, 0, &spot.rect, &point, handled);
}
