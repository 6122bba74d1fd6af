#include "ZAMCommon.h"

#include "sheet/SheetScrollBars.h"

#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

namespace {
constexpr long kMostPositions = 1000;                    // above, the vertical bar counts in parts of the way
constexpr int kFollowsThumb = 1, kStandsInTheMiddle = 2; // scroll modes

void SetRange(CScrollBar& bar, int low, int high, int page, UINT alsoPosition = 0)
{
    SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE | alsoPosition, low, high, static_cast<UINT>(page), 1, 0};
    bar.SetScrollInfo(&info, FALSE);
    bar.Invalidate();
}

// What both bars do alike.
void OpenMenu(CUGCtrl& grid, CWnd& bar, CPoint point, int section)
{
    if (!grid.Sheet().m_enableMenu)
        return;
    bar.ClientToScreen(&point);
    grid.StartMenu(0, 0, &point, section);
}

DWORD HelpOf(CUGCtrl& grid, int section)
{
    return grid.OnGetContextHelpID(grid.GetCurrentCol(), grid.GetCurrentRow(), section);
}

// Where the pointer was when the bar was moved, in the grid's points.
CPoint Pointer(CUGCtrl& grid)
{
    const DWORD at = GetMessagePos();
    CPoint point(GET_X_LPARAM(at), GET_Y_LPARAM(at));
    grid.ScreenToClient(&point);
    return point;
}
}

// --- vertical ---
BEGIN_MESSAGE_MAP(CUGVScroll, CScrollBar)
    ON_WM_CREATE()
    ON_WM_RBUTTONDOWN()
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
END_MESSAGE_MAP()

CUGVScroll::CUGVScroll() = default;
CUGVScroll::~CUGVScroll() { DestroyWindow(); }

void CUGVScroll::Moved()
{
    const CUGGridInfo& sheet = *m_sheet;
    if (!m_hWnd || !sheet.m_paintMode)
        return;
    const Range range {sheet.m_maxTopRow, sheet.m_vScrollMode, sheet.m_numLockRows,
                       sheet.m_gridHeight / std::max(1, sheet.m_defRowHeight)};
    const bool isNew = std::exchange(m_range, range) != range;
    if (isNew)
        SetRange();
    if (!isNew && sheet.m_topRow == sheet.m_lastTopRow)
        return;
    const int position =
        sheet.m_vScrollMode == kStandsInTheMiddle ? 1 : static_cast<int>(sheet.m_topRow * m_positionsARow);
    if (GetScrollPos() != position)
        SetScrollPos(position);
    m_ctrl->OnViewMoved(VScrollSection, sheet.m_lastTopRow, sheet.m_topRow);
}

void CUGVScroll::SetRange()
{
    m_positionsARow = m_rowsAPosition = 1.0;
    if (m_range.scrollMode == kStandsInTheMiddle) {
        ::SetRange(*this, 0, 2, 0, SIF_POS);
    } else if (m_range.maxTopRow <= kMostPositions) {
        ::SetRange(*this, m_range.lockedRows, static_cast<int>(m_range.maxTopRow) + m_range.page - 1, m_range.page);
    } else {
        m_positionsARow = static_cast<double>(kMostPositions) / m_range.maxTopRow;
        m_rowsAPosition = static_cast<double>(m_range.maxTopRow) / kMostPositions;
        ::SetRange(*this, 0, kMostPositions, 1);
    }
}

void CUGVScroll::VScroll(UINT code, UINT position)
{
    const StillThere here(this);
    if (GetFocus() != &m_ctrl->CellArea())
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    m_sheet->m_moveType = CUGGridInfo::MovedByScrolling;
    const long row = static_cast<long>(position * m_rowsAPosition);
    switch (code) {
    case SB_LINEUP: m_ctrl->MoveTopRow(StepBack); break;
    case SB_LINEDOWN: m_ctrl->MoveTopRow(StepOn); break;
    case SB_PAGEUP: m_ctrl->MoveTopRow(PageBack); break;
    case SB_PAGEDOWN: m_ctrl->MoveTopRow(PageOn); break;
    case SB_TOP: m_ctrl->MoveTopRow(ToFirst); break;
    case SB_BOTTOM: m_ctrl->MoveTopRow(ToLast); break;
    case SB_THUMBTRACK:
        if (m_sheet->m_vScrollMode == kFollowsThumb)
            m_ctrl->SetTopRow(row);
        if (here && m_sheet->m_enableVScrollHints)
            ShowHint(row);
        break;
    case SB_THUMBPOSITION:
        if (m_sheet->m_enableVScrollHints)
            m_ctrl->Hint().Hide();
        m_ctrl->SetTopRow(row);
        break;
    }
}

// Left of the bar, beside the pointer.
void CUGVScroll::ShowHint(long row)
{
    constexpr int kBeside = 0x22, kCentred = 4, kNarrowest = 40;
    CRect bar;
    GetWindowRect(bar);
    m_ctrl->ScreenToClient(bar);
    CString text;
    const StillThere here(this);
    m_ctrl->OnVScrollHint(row, &text);
    if (!here)
        return;
    CUGHint& hint = m_ctrl->Hint();
    hint.SetWindowAlign(kBeside);
    hint.SetTextAlign(kCentred);
    hint.SetText(text, FALSE);
    hint.MoveHintWindow(bar.left - 1, Pointer(*m_ctrl).y, kNarrowest);
    hint.Show();
}

int CUGVScroll::OnCreate(LPCREATESTRUCT create)
{
    if (CScrollBar::OnCreate(create) == -1)
        return -1;
    if (m_sheet->m_enableVScrollHints)
        EnableToolTips();
    return 0;
}

void CUGVScroll::OnRButtonDown(UINT flags, CPoint point)
{
    const StillThere here(this);
    OpenMenu(*m_ctrl, *this, point, VScrollSection);
    if (here)
        CScrollBar::OnRButtonDown(flags, point);
}

LRESULT CUGVScroll::OnHelpHitTest(WPARAM, LPARAM) { return HelpOf(*m_ctrl, VScrollSection); }

BOOL CUGVScroll::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    AfxGetApp()->WinHelp(HelpOf(*m_ctrl, VScrollSection), HELP_CONTEXT);
    return TRUE;
}

// --- horizontal ---
BEGIN_MESSAGE_MAP(CUGHScroll, CScrollBar)
    ON_WM_CREATE()
    ON_WM_RBUTTONDOWN()
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
END_MESSAGE_MAP()

CUGHScroll::CUGHScroll() = default;
CUGHScroll::~CUGHScroll() { DestroyWindow(); }

void CUGHScroll::Moved()
{
    const CUGGridInfo& sheet = *m_sheet;
    if (!m_hWnd || !sheet.m_paintMode)
        return;
    const int lastLeftCol = sheet.m_lastLeftCol;
    const Range range {sheet.m_maxLeftCol, sheet.m_numLockCols,
                       std::max(0, sheet.m_gridWidth - sheet.m_lockColWidth) / std::max(1, sheet.m_defColWidth)};
    const bool isNew = std::exchange(m_range, range) != range;
    if (isNew) {
        SetRange(*this, 0, range.maxLeftCol - range.lockedCols + range.page - 1, range.page);
        const StillThere here(this);
        if ((range.maxLeftCol > range.lockedCols) == CRect(sheet.m_hScrollRect).IsRectEmpty())
            m_ctrl->AdjustComponentSizes();
        if (!here || m_sheet != &sheet)
            return;
    }
    if (!isNew && sheet.m_leftCol == lastLeftCol)
        return;
    const int position = sheet.m_leftCol - sheet.m_numLockCols;
    if (GetScrollPos() != position)
        SetScrollPos(position);
    if (sheet.m_leftCol != lastLeftCol)
        m_ctrl->OnViewMoved(HScrollSection, lastLeftCol, sheet.m_leftCol);
}

void CUGHScroll::HScroll(UINT code, UINT position)
{
    const StillThere here(this);
    if (GetFocus() != &m_ctrl->CellArea())
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    m_sheet->m_moveType = CUGGridInfo::MovedByScrolling;
    const int col = static_cast<int>(position) + m_sheet->m_numLockCols;
    switch (code) {
    case SB_LINELEFT: m_ctrl->MoveLeftCol(StepBack); break;
    case SB_LINERIGHT: m_ctrl->MoveLeftCol(StepOn); break;
    case SB_PAGELEFT: m_ctrl->MoveLeftCol(PageBack); break;
    case SB_PAGERIGHT: m_ctrl->MoveLeftCol(PageOn); break;
    case SB_LEFT: m_ctrl->MoveLeftCol(ToFirst); break;
    case SB_RIGHT: m_ctrl->MoveLeftCol(ToLast); break;
    case SB_THUMBTRACK:
        if (m_sheet->m_hScrollMode == kFollowsThumb)
            m_ctrl->SetLeftCol(col);
        if (here && m_sheet->m_enableHScrollHints)
            ShowHint(col);
        break;
    case SB_THUMBPOSITION:
        if (m_sheet->m_enableHScrollHints)
            m_ctrl->Hint().Hide();
        m_ctrl->SetLeftCol(col);
        break;
    }
}

// Above the bar, where the pointer is.
void CUGHScroll::ShowHint(int col)
{
    constexpr int kAbove = 0x14, kCentred = 4, kNarrowest = 20;
    CRect bar;
    GetWindowRect(bar);
    m_ctrl->ScreenToClient(bar);
    CString text;
    const StillThere here(this);
    m_ctrl->OnHScrollHint(col, &text);
    if (!here)
        return;
    CUGHint& hint = m_ctrl->Hint();
    hint.SetWindowAlign(kAbove);
    hint.SetTextAlign(kCentred);
    hint.SetText(text, FALSE);
    hint.MoveHintWindow(Pointer(*m_ctrl).x, bar.top - 1, kNarrowest);
    hint.Show();
}

int CUGHScroll::OnCreate(LPCREATESTRUCT create)
{
    if (CScrollBar::OnCreate(create) == -1)
        return -1;
    if (m_sheet->m_enableHScrollHints)
        EnableToolTips();
    return 0;
}

void CUGHScroll::OnRButtonDown(UINT flags, CPoint point)
{
    const StillThere here(this);
    OpenMenu(*m_ctrl, *this, point, HScrollSection);
    if (here)
        CScrollBar::OnRButtonDown(flags, point);
}

LRESULT CUGHScroll::OnHelpHitTest(WPARAM, LPARAM) { return HelpOf(*m_ctrl, HScrollSection); }

BOOL CUGHScroll::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    AfxGetApp()->WinHelp(HelpOf(*m_ctrl, HScrollSection), HELP_CONTEXT);
    return TRUE;
}
