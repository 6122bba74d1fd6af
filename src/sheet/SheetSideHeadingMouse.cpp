// The mouse on the headings beside the cells: sizing rows and heading columns, clicks.
#include "ZAMCommon.h"

#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

namespace {
constexpr int kGrab = 3; // pixels from an edge, exclusive
}

// --- edges ---
void CUGSideHdg::FindEdge(CPoint point)
{
    // Cleared first, so that an edge found earlier doesn't outlive the pointer's leaving it. Where
    // a column's and a row's edge meet, the column's wins.
    m_sizing.edge = Edge::None;
    if (!FindColumnEdge(point))
        FindRowEdge(point);
}

// True: there is an edge, whether or not it may be dragged.
bool CUGSideHdg::FindColumnEdge(CPoint point)
{
    const StillThere here(this);
    // Goes from the right border to the left, as index 0 is column -1: with widths of 40 and 30 in
    // a heading of 70, the edges are at 70 and 30.
    int edge = m_sheet->m_sideWidth;
    for (int index = 0; index < m_sheet->NumberSideCols(); ++index) {
        const int width = m_sheet->m_sideColWidths[index];
        if (std::abs(point.x - edge) < kGrab) {
            if (m_ctrl->OnCanSizeSideHdg() && here) {
                m_sizing = {Edge::Column, false, index, width, point.x, m_sheet->m_sideWidth, 0};
                SetCursor(m_sheet->m_WEResizeCursor);
            }
            return true;
        }
        edge -= width;
    }
    return false;
}

// Below a row that is hidden lies its own edge: it can be pulled open.
void CUGSideHdg::FindRowEdge(CPoint point)
{
    const StillThere here(this);
    int bottom = 0;
    for (long row = 0; row < m_sheet->m_numberRows; ++row) {
        // Rows scrolled out of view between the locked ones and the top row have no edge on the
        // screen.
        if (row == m_sheet->m_numLockRows)
            row = m_sheet->m_topRow;
        bottom += m_ctrl->GetRowHeight(row);
        if (bottom > m_sheet->m_gridHeight)
            return;
        if (std::abs(point.y - bottom) >= kGrab)
            continue;
        if (row + 1 < m_sheet->m_numberRows && m_ctrl->GetRowHeight(row + 1) == 0)
            ++row;
        if (!m_ctrl->OnCanSizeRow(row) || !here)
            return;
        const bool isUniform = m_sheet->m_uniformRowHeight && m_sheet->m_defRowHeight > 0;
        // For a pointer at 98 on the edge at 100, with rows 20 high, (98 + 2) / 20 gives 5 rows;
        // without the addition it would be 4.
        const int rowsAbove =
            isUniform ? (point.y + kGrab - 1) / m_sheet->m_defRowHeight : 0; // also from above the edge
        // The height is that of the hidden row where one was found, so sizing starts from 0 and a
        // pull of 15 pixels opens it to 15.
        m_sizing = {Edge::Row, false, row, m_ctrl->GetRowHeight(row), point.y, 0, rowsAbove};
        SetCursor(m_sheet->m_NSResizeCursor);
        return;
    }
}

// --- sizing ---
// The column takes its width at once, the heading only when the host agrees.
void CUGSideHdg::SizeColumn(int x)
{
    if (m_sizing.index >= m_sheet->NumberSideCols()) // the host has taken it away meanwhile
        return;
    // Measured from where the drag began, not from the last move, so nothing adds up: a column of
    // 40 in a heading of 70, dragged by 10, makes 50 and 80 however many moves it took.
    const int by = x - m_sizing.startAt;
    m_sheet->m_sideColWidths[m_sizing.index] = std::max(0, m_sizing.startSize + by);
    int width = std::max(0, m_sizing.startWidth + by);
    const StillThere here(this);
    if (m_ctrl->OnSideHdgSizing(&width) == 1 && here) {
        m_sheet->m_sideWidth = width;
        m_ctrl->AdjustComponentSizes();
    }
}

// Where all rows are of one height, those above the pointer share the way to it.
void CUGSideHdg::SizeRow(int y)
{
    const StillThere here(this);
    const long row = m_sizing.index;
    int height = m_sizing.startSize + y - m_sizing.startAt;
    // Replaces the height from above: with 5 rows down to the edge, a y of 150 makes each 30 high.
    if (m_sheet->m_uniformRowHeight)
        height = std::max(1, y) / std::max(1, m_sizing.rowsAbove);
    height = std::max(0, height);
    // A type or the host may change the height, and the next one gets the changed value. Any of
    // these calls may also end the window, hence the check before each.
    for (int col = m_sheet->m_leftCol; here && col < m_sheet->m_rightCol; ++col)
        m_ctrl->GetCellType(col, row)->OnChangingCellHeight(col, row, &height);
    if (here)
        m_ctrl->OnRowSizing(row, &height);
    if (here)
        m_ctrl->SetRowHeight(row, height);
    if (!here)
        return;
    // Only mode 1 shows a line at the pointer; in the others the whole grid is drawn at the new
    // height.
    if (m_sheet->m_userSizingMode != 1) {
        m_ctrl->RedrawAll();
        return;
    }
    Update();
    if (here)
        m_tracker.ShowAt(m_ctrl->CellArea(), CRect(0, y - 1, m_sheet->m_gridWidth, y + 1));
}

void CUGSideHdg::EndSizing()
{
    const StillThere here(this);
    // Before ReleaseCapture, which sends WM_CAPTURECHANGED at once and so runs OnCaptureChanged
    // within this method. The copy below keeps what was sized, whatever the calls do to m_sizing.
    m_sizing.isOn = false;
    const Sizing sized = m_sizing;
    m_tracker.Hide();
    // If another window has the mouse by now, its capture is left alone.
    if (GetCapture() == this)
        ReleaseCapture();
    if (sized.edge == Edge::Column) {
        m_ctrl->OnSideHdgSized(&m_sheet->m_sideWidth);
    } else if (sized.index < m_sheet->m_numberRows) {
        // The range check before this matters because the host can take rows away during the drag.
        const long row = sized.index;
        int height = m_ctrl->GetRowHeight(row);
        for (int col = m_sheet->m_leftCol; here && col < m_sheet->m_rightCol; ++col)
            m_ctrl->GetCellType(col, row)->OnChangedCellHeight(col, row, &height);
        if (here)
            m_ctrl->OnRowSized(row, &height);
        // Types and host had the last word on the height; it is set again only if they changed it.
        if (here && height != m_ctrl->GetRowHeight(row))
            m_ctrl->SetRowHeight(row, height);
    }
    if (here)
        m_ctrl->AdjustComponentSizes();
}

// --- what the mouse does ---
void CUGSideHdg::OnMouseMove(UINT flags, CPoint point)
{
    // While an edge is dragged, moves only size. Otherwise edges are looked for with the left
    // button up, which also sets the cursor, and what is found stays in m_sizing for the next
    // press.
    if (m_sizing.isOn)
        m_sizing.edge == Edge::Column ? SizeColumn(point.x) : SizeRow(point.y);
    else if (!(flags & MK_LBUTTON) && m_sheet->m_userSizingMode > 0)
        FindEdge(point);
}

void CUGSideHdg::OnLButtonDown(UINT, CPoint point)
{
    const StillThere here(this);
    // The keyboard stays with the cells. Changing the focus sends notices at once, so the window
    // is checked before going on.
    if (GetFocus() != &m_ctrl->CellArea())
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    // Relies on the edge that the last OnMouseMove left; neither the edge nor the sizing mode is
    // looked at again here.
    if (m_sizing.edge != Edge::None) {
        SetCapture();
        m_sizing.isOn = true;
        return;
    }
    Spot spot = SpotAt(point);
    if (!spot.isCell)
        return;
    // The cell's type comes first; its answer goes to the host, which is told of the click whether
    // or not the type handled it.
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnLClicked(spot.col, spot.row, 1, &spot.rect, &point);
    if (here)
        m_ctrl->OnSH_LClicked(spot.col, spot.row, 1, &spot.rect, &point, handled);
}

void CUGSideHdg::OnLButtonUp(UINT, CPoint point)
{
    if (m_sizing.isOn) {
        EndSizing();
        return;
    }
    const StillThere here(this);
    // The release goes to the heading under the pointer now, which need not be the one that was
    // pressed.
    Spot spot = SpotAt(point);
    if (!spot.isCell)
        return;
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnLClicked(spot.col, spot.row, 0, &spot.rect, &point);
    if (here)
        m_ctrl->OnSH_LClicked(spot.col, spot.row, 0, &spot.rect, &point, handled);
}

// Somebody else takes the mouse: what was dragged stays as it is by now.
void CUGSideHdg::OnCaptureChanged(CWnd* next)
{
    // Also comes from EndSizing's own ReleaseCapture. If the capture is lost in another way,
    // neither OnSideHdgSized nor OnRowSized is called.
    CWnd::OnCaptureChanged(next);
    m_sizing.isOn = false;
    m_tracker.Hide();
}

void CUGSideHdg::OnLButtonDblClk(UINT, CPoint point)
{
    const StillThere here(this);
    Spot spot = SpotAt(point);
    if (!spot.isCell)
        return;
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnDClicked(spot.col, spot.row, &spot.rect, &point);
    if (here)
        m_ctrl->OnSH_DClicked(spot.col, spot.row, &spot.rect, &point, handled);
}

void CUGSideHdg::OnRButtonDown(UINT, CPoint point)
{
    const StillThere here(this);
    if (GetFocus() != &m_ctrl->CellArea())
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    // Looked up after the focus has moved, since that may have changed the rows. The menu below
    // opens beside the headings, too, with the column and row of an empty spot.
    Spot spot = SpotAt(point);
    if (spot.isCell) {
        const int handled =
            m_ctrl->GetCellType(spot.col, spot.row)->OnRClicked(spot.col, spot.row, 1, &spot.rect, &point);
        if (here)
            m_ctrl->OnSH_RClicked(spot.col, spot.row, 1, &spot.rect, &point, handled);
    }
    if (here && m_sheet->m_enableMenu) {
        // Done last: the clicks above need the point in this window's coordinates.
        ClientToScreen(&point);
        m_ctrl->StartMenu(spot.col, spot.row, &point, SideHeadingSection);
    }
}

void CUGSideHdg::OnRButtonUp(UINT, CPoint point)
{
    const StillThere here(this);
    Spot spot = SpotAt(point);
    if (!spot.isCell)
        return;
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnRClicked(spot.col, spot.row, 0, &spot.rect, &point);
    if (here)
        m_ctrl->OnSH_RClicked(spot.col, spot.row, 0, &spot.rect, &point, handled);
}
