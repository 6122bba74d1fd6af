#include "sheet/SheetTopHeading.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

namespace {
constexpr UINT_PTR kDragTimer = 1;
constexpr int kDragPause = 33; // milliseconds between two steps
}

BEGIN_MESSAGE_MAP(CUGTopHdg, SheetHeading)
    ON_WM_PAINT()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_CAPTURECHANGED()
    ON_WM_TIMER()
END_MESSAGE_MAP()

CUGTopHdg::CUGTopHdg()
    : SheetHeading({TopHeadingSection, Edge::Row, &CUGGridInfo::m_topRowHeights, &CUGGridInfo::m_topHeight,
                    &CUGCtrl::OnCanSizeTopHdg, &CUGCtrl::OnTopHdgSizing, &CUGCtrl::OnTopHdgSized,
                    &CUGCtrl::OnTH_LClicked, &CUGCtrl::OnTH_RClicked, &CUGCtrl::OnTH_DClicked})
{
    m_beside.follow = [this] { FollowDrop(); };
}

CUGTopHdg::~CUGTopHdg() { DestroyWindow(); }

void CUGTopHdg::Moved()
{
    if (m_sheet->m_leftCol == m_sheet->m_lastLeftCol)
        return;
    Invalidate();
    UpdateWindow();
}

// --- geometry ---
int CUGTopHdg::GetCellRect(int col, long row, RECT* rect) const { return GetCellRect(&col, &row, rect); }

int CUGTopHdg::GetCellRect(int* col, long* row, RECT* rect) const
{
    int startRow = static_cast<int>(*row), endCol = *col, endRow = startRow;
    const StillThere here(this);
    GetJoinRange(col, &startRow, &endCol, &endRow);
    if (!here)
        return 1;
    *row = startRow;
    *rect = {m_ctrl->ColLeft(*col), LineStart(startRow), m_ctrl->ColRight(endCol), LineStart(endRow + 1)};
    return 0;
}

int CUGTopHdg::GetJoinRange(int* col, int* row, int* endCol, int* endRow) const
{
    long startRow = *row, lastRow;
    if (m_ctrl->GetJoinRange(col, &startRow, endCol, &lastRow) != 0)
        return 1;
    *row = static_cast<int>(startRow);
    *endRow = static_cast<int>(lastRow);
    return 0;
}

int CUGTopHdg::GetCellFromPoint(CPoint* point, int* col, int* row, RECT* rect) const
{
    const Spot spot = SpotAt(*point);
    *col = spot.col;
    *row = static_cast<int>(spot.row);
    if (!spot.isCell)
        return 1;
    *rect = spot.rect;
    return 0;
}

CUGTopHdg::Spot CUGTopHdg::SpotAt(CPoint point) const
{
    Spot spot {m_ctrl->ColAt(std::max<int>(0, point.x)), LineAt(point.y), {}, true};
    if (spot.col < 0 || spot.row >= 0)
        return {};
    return GetCellRect(&spot.col, &spot.row, &spot.rect) == 0 ? spot : Spot {};
}

// --- painting ---
void CUGTopHdg::OnPaint()
{
    if (m_sheet->m_paintMode)
        SheetHeading::OnPaint();
    else
        ValidateRect(nullptr);
}

void CUGTopHdg::DrawCells(CPaintDC& dc)
{
    int right = 0;
    for (int row = -m_sheet->NumberTopRows(); row < 0; ++row) {
        right = 0;
        for (int col = 0; col < m_sheet->m_numberCols && right <= m_sheet->m_gridWidth; ++col) {
            if (col == m_sheet->m_numLockCols)
                col = m_sheet->m_leftCol;
            right = m_ctrl->ColRight(col);
            if (!DrawCell(dc, col, row))
                return;
        }
    }
    FillRest(dc, CRect(right, 0, m_sheet->m_gridWidth, m_sheet->m_topHeight));
}

// --- sizing columns ---
// Behind a column that is hidden lies its own edge: it can be pulled open.
bool CUGTopHdg::FindColumnEdge(int x)
{
    int col = m_ctrl->ColAt(x - kGrab);
    const int edge = m_ctrl->ColRight(col);
    if (col < 0 || edge >= x + kGrab || edge > m_sheet->m_gridWidth)
        return false;
    if (col + 1 < m_sheet->m_numberCols && m_ctrl->GetColWidth(col + 1) == 0)
        ++col;
    const StillThere here(this);
    if (m_ctrl->OnCanSizeCol(col) && here)
        FoundEdge(Edge::Column, col, m_ctrl->GetColWidth(col), x);
    return true;
}

void CUGTopHdg::SizeColumn(int x)
{
    const StillThere here(this);
    const SheetPlace& held = m_sizing.held; // the host may change columns in any notice
    const auto isHeld = [&] { return here && held.IsThere(); };
    int width = std::max(0, m_sizing.startSize + x - m_sizing.startAt);
    for (long row = m_sheet->m_topRow; isHeld() && row < m_sheet->m_bottomRow; ++row)
        m_ctrl->GetCellType(held.col, row)->OnChangingCellWidth(held.col, row, &width);
    if (isHeld())
        m_ctrl->OnColSizing(held.col, &width);
    if (isHeld())
        m_ctrl->SetColWidth(held.col, width);
    if (here)
        ShowSizing(CRect(x - 1, 0, x + 1, m_sheet->m_gridHeight));
}

// The last word belongs to the cells' types and the host.
void CUGTopHdg::CellsSized()
{
    const SheetPlace& held = m_sizing.held;
    int width = m_ctrl->GetColWidth(held.col);
    if (m_ctrl->AskColWidth(held.col, &width) && held.IsThere() && width != m_ctrl->GetColWidth(held.col))
        m_ctrl->SetColWidth(held.col, width);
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
    if (!here)
        return;
    const int col = m_ctrl->ColAt(x);
    const bool isFirst = !m_beside.IsThere();
    if (!spot.isCell || (isFirst && m_swapped.IsAt(col, -1)))
        return;
    const int left = m_ctrl->ColLeft(col), right = m_ctrl->ColRight(col);
    m_isBehind = x - left > (right - left) / 2;
    m_beside.Set(m_ctrl->Places(), col, -1);
    if (isFirst)
        Update();
    if (here)
        ShowDrop();
}

void CUGTopHdg::ShowDrop()
{
    const int edge = m_isBehind ? m_ctrl->ColRight(m_beside.col) : m_ctrl->ColLeft(m_beside.col);
    m_tracker.ShowAt(m_ctrl->CellArea(), CRect(edge, 0, edge + 2, m_sheet->m_gridHeight));
}

// Columns have come, gone or moved.
void CUGTopHdg::FollowDrop()
{
    if (!m_tracker.m_hWnd)
        return;
    if (m_swapped.IsThere() && m_beside.IsThere()) {
        ShowDrop();
        return;
    }
    m_beside.Clear();
    m_tracker.Hide();
}

// Columns may change while the host is asked, too.
void CUGTopHdg::DropColumn()
{
    const StillThere here(this);
    const bool isDropped = m_beside.IsThere(), isBehind = m_isBehind;
    const SheetPlace column(m_ctrl->Places(), m_swapped.col, -1), beside(m_ctrl->Places(), m_beside.col, -1);
    m_swapped.Clear(), m_beside.Clear();
    m_tracker.Hide();
    const auto before = [&] { return beside.col < 0 ? -1 : beside.col + isBehind; };
    const auto to = [&] { return column.col < before() ? before() - 1 : before(); };
    const bool moves = m_ctrl->OnCanColSwap(column.col, to());
    if (here && moves && column.IsThere()) {
        const int from = column.col, last = to();
        m_ctrl->MoveColPosition(from, before(), TRUE);
        if (here)
            m_ctrl->OnColSwapped(from, last);
    }
    if (!here)
        return;
    if (isDropped || !moves)
        m_ctrl->RedrawAll();
    else
        Invalidate();
}

// --- what the mouse does ---
void CUGTopHdg::OnLButtonDown(UINT, CPoint point)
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
    SetCapture();
    m_sizing.isOn = m_sizing.edge != Edge::None && m_sheet->m_userSizingMode > 0;
    if (m_sizing.isOn || !Pressed().isCell)
        return;
    if (m_ctrl->OnColSwapStart(Pressed().col) && here && Pressed().isCell)
        m_swapped.Set(m_ctrl->Places(), Pressed().col, -1);
    if (here)
        ClickCell(point, 1, &CUGCellType::OnLClicked, m_kind.leftClicked);
}

void CUGTopHdg::OnMouseMove(UINT flags, CPoint point)
{
    if (m_sizing.isOn || !(flags & MK_LBUTTON)) {
        SheetHeading::OnMouseMove(flags, point);
    } else if (m_sheet->m_enableColSwapping && m_swapped.IsThere()) {
        m_dragged = point;
        DragColumn();
    }
}

void CUGTopHdg::OnTimer(UINT_PTR id)
{
    if (id != kDragTimer)
        CWnd::OnTimer(id);
    else if (m_swapped.IsThere() && GetCapture() == this)
        DragColumn();
    else
        KillTimer(kDragTimer);
}

void CUGTopHdg::OnLButtonUp(UINT, CPoint point)
{
    const StillThere here(this);
    KillTimer(kDragTimer);
    const bool isClick = EndPress(MK_LBUTTON);
    if (m_sizing.isOn)
        EndSizing();
    else if (isClick)
        ClickCell(point, 0, &CUGCellType::OnLClicked, m_kind.leftClicked);
    if (here && m_sheet->m_enableColSwapping && m_swapped.IsThere())
        DropColumn();
    if (!here)
        return;
    m_swapped.Clear();
    if (GetCapture() == this)
        ReleaseCapture();
}

void CUGTopHdg::OnCaptureChanged(CWnd* next)
{
    SheetHeading::OnCaptureChanged(next);
    KillTimer(kDragTimer);
    m_swapped.Clear();
    if (m_beside.IsThere())
        Invalidate();
    m_beside.Clear();
}

void CUGTopHdg::OnLButtonDblClk(UINT, CPoint point)
{
    constexpr int kSampledRows = 20, kWithHeadings = 1;
    const StillThere here(this);
    FindEdge(point);
    if (!here)
        return;
    if (m_sizing.edge == Edge::None) {
        DoubleClick(point);
    } else if (m_sizing.edge == Edge::Column && m_sheet->m_bestFitOnDoubleClick) {
        const SheetPlace& held = m_sizing.held;
        m_ctrl->BestFit(held.col, held.col, kSampledRows, kWithHeadings);
        if (here && held.IsThere())
            CellsSized();
        if (here)
            m_ctrl->AdjustComponentSizes();
        if (here)
            FindEdge(point);
    }
}
