// The mouse in the cell area: the type of the cell under it hears of everything first, then the grid. Dragging selects,
// and goes on by itself while the pointer rests beyond an edge.
#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetState.h"

namespace {
constexpr UINT_PTR kDragTimer = 1;
constexpr int kDragPause = 33; // milliseconds between two steps
}

int CUGGrid::CountPress()
{
    if (!std::exchange(m_isPressCounted, false))
        ++m_pressNumber;
    return m_pressNumber;
}

// One that the edge cuts off comes into view, and another under the pointer.
void CUGGrid::GoToPressed()
{
    if (const Spot spot = Pressed(); spot.isCell)
        m_ctrl->GotoCell(spot.col, spot.row);
}

// --- left button ---
void CUGGrid::OnLButtonDown(UINT flags, CPoint point)
{
    const StillThere here(this);
    const int press = CountPress();
    Press(point); // an edit that ends now may bring the rows into another order
    if (here && GetFocus() != this)
        SetFocus();
    if (!here || m_ctrl->Editing().isOn)
        return;
    SetCapture();
    m_sheet->m_moveType = CUGGridInfo::MovedByLeftButton;
    m_sheet->m_moveFlags = flags;
    GoToPressed();
    if (!here)
        return;
    const int handled = Click(point, 1, &CUGCellType::OnLClicked, &CUGCtrl::OnLClicked);
    if (!here)
        return;
    m_sheet->m_moveType = CUGGridInfo::MovedByKey;
    HoldPress(press, handled);
}

// Unless a notice has cost the mouse, as a dialog does or a list that opened: the release never comes then.
void CUGGrid::HoldPress(int press, bool byCell)
{
    if (press != m_pressNumber)
        return;
    m_isButtonDown = true;
    m_isCellCaptured = byCell;
}

void CUGGrid::OnLButtonUp(UINT, CPoint point)
{
    if (!m_isButtonDown)
        return;
    const StillThere here(this);
    LetGoAt(point);
    if (here)
        Click(point, 0, &CUGCellType::OnLClicked, &CUGCtrl::OnLClicked);
    if (here)
        EndHold();
    if (here && GetCapture() == this)
        ReleaseCapture();
}

void CUGGrid::OnLButtonDblClk(UINT, CPoint point)
{
    const StillThere here(this);
    const int press = CountPress();
    if (m_ctrl->Editing().isOn) // the first press could not end it
        return;
    PressAgain(point);
    if (!here || IsPressedGone())
        return;
    int handled = 0;
    if (Spot spot = Pressed(); spot.isCell) {
        SetCapture();
        handled = m_ctrl->GetCellType(spot.col, spot.row)->OnDClicked(spot.col, spot.row, &spot.rect, &point);
        if (here && handled)
            HoldPress(press, true); // the type took it as one more press, and gets its release
        else if (here && press == m_pressNumber)
            ReleaseCapture();
    }
    if (!here || IsPressedGone())
        return;
    Spot spot = Pressed();
    m_ctrl->OnDClicked(spot.col, spot.row, &spot.rect, &point, handled);
}

// --- right button ---
void CUGGrid::OnRButtonDown(UINT flags, CPoint point)
{
    CountPress();
    if (m_ctrl->Editing().isOn)
        return;
    BeginPress(MK_RBUTTON);
    const StillThere here(this);
    m_sheet->m_moveType = CUGGridInfo::MovedByRightButton;
    m_sheet->m_moveFlags = flags;
    Press(point);
    if (here)
        GoToPressed();
    if (!here)
        return;
    Click(point, 1, &CUGCellType::OnRClicked, &CUGCtrl::OnRClicked);
    if (!here)
        return;
    m_sheet->m_moveType = CUGGridInfo::MovedByKey;
    if (m_sheet->m_enableMenu) {
        ClientToScreen(&point);
        const Spot spot = Pressed();
        m_ctrl->StartMenu(spot.col, spot.row, &point, CellSection);
    }
}

void CUGGrid::OnRButtonUp(UINT, CPoint point)
{
    if (!EndPress(MK_RBUTTON))
        return;
    const StillThere here(this);
    LetGoAt(point);
    if (here)
        Click(point, 0, &CUGCellType::OnRClicked, &CUGCtrl::OnRClicked);
    if (here && !m_isButtonDown)
        EndHold();
}

void CUGGrid::EndHold()
{
    const bool wasOnCell = std::exchange(m_isCellCaptured, false);
    m_sheet->EndMove();
    m_isButtonDown = false;
    ++m_pressNumber;
    KillTimer(kDragTimer);
    if (!wasOnCell)
        return;
    const StillThere here(this);
    CRect cell;
    m_ctrl->GetCellRect(m_sheet->m_currentCol, m_sheet->m_currentRow, cell);
    if (here)
        InvalidateRect(cell, FALSE); // what was drawn pressed no longer is
}

// Somebody else takes the mouse, and the button's release with it.
void CUGGrid::OnCaptureChanged(CWnd* next)
{
    CWnd::OnCaptureChanged(next);
    if (m_isButtonDown)
        EndHold();
    else
        ++m_pressNumber;
}

// --- moving and dragging ---
void CUGGrid::OnMouseMove(UINT flags, CPoint point)
{
    SeeButtons(flags);
    if (m_ctrl->Editing().isOn)
        return;
    const StillThere here(this);
    if (m_isCellCaptured) { // the cell that was pressed keeps the mouse
        const Spot cell = Pressed();
        if (!cell.isCell)
            return;
        const int handled = m_ctrl->GetCellType(cell.col, cell.row)->OnMouseMove(cell.col, cell.row, &point, flags);
        if (here)
            m_ctrl->OnMouseMove(cell.col, cell.row, &point, flags, handled);
        return;
    }
    m_sheet->m_moveType = CUGGridInfo::MovedByDrag;
    m_sheet->m_moveFlags = flags;
    const Spot spot = SpotAt(point);
    if (!here)
        return;
    if (spot.isCell) {
        const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnMouseMove(spot.col, spot.row, &point, flags);
        if (here)
            m_ctrl->OnMouseMove(spot.col, spot.row, &point, flags, handled);
    }
    if (!here)
        return;
    if (flags & MK_LBUTTON && m_isButtonDown && !IsOnPressed(point)) {
        LeavePressed();
        m_drag = {point, false, false};
        DragOn();
    }
    if (here)
        m_sheet->m_moveType = CUGGridInfo::MovedByKey;
}

void CUGGrid::OnTimer(UINT_PTR id)
{
    if (id != kDragTimer) {
        CWnd::OnTimer(id);
        return;
    }
    if (!m_isButtonDown || GetCapture() != this || m_ctrl->Editing().isOn) {
        KillTimer(kDragTimer);
        return;
    }
    const StillThere here(this);
    m_sheet->m_moveType = CUGGridInfo::MovedByDrag;
    DragOn();
    if (here)
        m_sheet->m_moveType = CUGGridInfo::MovedByKey;
}

// One step of a drag: to the cell under the pointer, and on beyond an edge or a cell that the edge cuts off. Goes on
// until the last cell is reached.
void CUGGrid::DragOn()
{
    KillTimer(kDragTimer);
    const StillThere here(this);
    const Spot spot = SpotAt(m_drag.point);
    if (!here)
        return;
    if (spot.isCell) {
        m_drag.isAtBottom |= spot.row == m_sheet->m_bottomRow;
        m_drag.isAtRight |= spot.col == m_sheet->m_rightCol;
        if (!m_sheet->m_enableScrollOnPartialCells && (m_drag.isAtBottom || m_drag.isAtRight))
            return;
    }
    const auto reached = [this] {
        return std::tuple(m_sheet->m_leftCol, m_sheet->m_topRow, m_sheet->m_targetCol, m_sheet->m_targetRow);
    };
    const auto before = reached();
    const bool isOnTheWay = spot.isCell && !DragTo(spot.col, spot.row);
    if (!here)
        return;

    const int x = m_drag.point.x, y = m_drag.point.y;
    const int across = x < 0              ? x
                       : m_drag.isAtRight ? std::max(1, x - m_sheet->m_gridWidth)
                                          : std::max(0, x - m_sheet->m_gridWidth);
    const int down = y < 0               ? y
                     : m_drag.isAtBottom ? std::max(1, y - m_sheet->m_gridHeight)
                                         : std::max(0, y - m_sheet->m_gridHeight);
    if (!across && !down && !isOnTheWay)
        return;
    int pause = kDragPause;
    const int width = std::max(1, m_sheet->m_defColWidth), height = std::max(1, m_sheet->m_defRowHeight);
    const double widths = across < 0 ? across / width : static_cast<double>(across) / width; // parts count at the right
    const int cols = DragSteps(across, widths, pause);
    if (cols)
        m_ctrl->GotoCol(m_sheet->m_targetCol + cols);
    if (!here)
        return;
    const int rows = DragSteps(down, down / height, pause);
    if (rows)
        m_ctrl->GotoRow(m_sheet->m_targetRow + rows);
    if (here && reached() != before && m_isButtonDown)
        SetTimer(kDragTimer, pause, nullptr);
}

// Back over the locked columns and rows the view scrolls first. False: it has not come there yet.
bool CUGGrid::DragTo(int col, long row)
{
    const CUGGridInfo& sheet = *m_sheet;
    if (!sheet.m_numLockCols && !sheet.m_numLockRows) {
        m_ctrl->GotoCell(col, row);
        return true;
    }
    const StillThere here(this);
    const bool scrollsCols = sheet.m_targetCol > sheet.m_numLockCols && col < sheet.m_numLockCols;
    const bool scrollsRows = sheet.m_targetRow > sheet.m_numLockRows && row < sheet.m_numLockRows;
    scrollsCols ? m_ctrl->MoveCurrentCol(StepBack) : m_ctrl->GotoCol(col);
    if (here)
        scrollsRows ? m_ctrl->MoveCurrentRow(StepBack) : m_ctrl->GotoRow(row);
    return !scrollsCols && !scrollsRows;
}

// The further beyond the edge, the more cells, if the sheet wants that. `cells`: as many as would lie there.
int CUGGrid::DragSteps(int distance, double cells, int& pause) const
{
    const int sign = distance < 0 ? -1 : distance > 0, mode = m_sheet->m_ballisticMode;
    if (!mode)
        return sign;
    const int steps = static_cast<int>(std::pow(std::abs(cells) + 1, mode));
    if (sign && steps == 1)
        pause = std::max(1, m_sheet->m_ballisticDelay);
    return sign * steps;
}

// --- wheel ---
// What the grid cannot scroll any further, the windows around it may.
BOOL CUGGrid::OnMouseWheel(UINT flags, short delta, CPoint point)
{
    const long top = m_sheet->m_topRow;
    if (!m_ctrl->Editing().isOn) {
        const StillThere here(this);
        m_sheet->m_moveType = CUGGridInfo::MovedByScrolling;
        const int direction = delta > 0 ? -1 : 1;
        long row = top;
        for (int rows = 3 * std::abs(delta / WHEEL_DELTA); rows > 0; --rows) // that are not hidden
            row = m_ctrl->ShownRow(row + direction, direction);
        m_ctrl->SetTopRow(row);
        if (!here)
            return TRUE;
        m_sheet->m_moveType = CUGGridInfo::MovedByKey;
        if (m_sheet->m_topRow != top)
            return TRUE;
    }
    return CWnd::OnMouseWheel(flags, delta, point);
}
