/*
 * Turns the notices of the two scroll bars into moves of the grid's top row or left column, and
 * brings range and thumb back in line once the view has moved. VScroll and HScroll turn a thumb
 * position into a row or column for Scroll, which takes steps through the kind's member pointer
 * and thumb drags through ScrollTo. The other way, Moved compares a remembered Range with the
 * sheet's present figures, sets the bar anew only where they differ, then places the thumb and
 * tells the host. Where a call into the grid may end the bar, a StillThere is asked before members
 * are used again.
 */
#include "sheet/SheetScrollBars.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetHint.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

namespace {
constexpr long kMostPositions = 1000;                    // above, the vertical bar counts in parts of the way
constexpr int kFollowsThumb = 1, kStandsInTheMiddle = 2; // scroll modes

// Where the pointer was when the bar was moved, in the grid's points.
CPoint Pointer(CUGCtrl& grid)
{
    // The point of the last message taken from the queue, in screen points. The signed macros
    // matter: on a monitor left of or above the primary one, coordinates are negative.
    const DWORD at = GetMessagePos();
    CPoint point(GET_X_LPARAM(at), GET_Y_LPARAM(at));
    grid.ScreenToClient(&point);
    return point;
}

void Show(CUGHint& hint, const CString& text, int align, CPoint at, int narrowest)
{
    constexpr int kCentred = 4;
    hint.SetWindowAlign(align);
    hint.SetTextAlign(kCentred);
    hint.SetText(text, FALSE);
    hint.MoveHintWindow(at.x, at.y, narrowest);
    hint.Show();
}
}

// --- both ---
BEGIN_MESSAGE_MAP(SheetScrollBar, CScrollBar)
    ON_WM_CREATE()
    ON_WM_RBUTTONDOWN()
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
END_MESSAGE_MAP()

void SheetScrollBar::Scroll(UINT code, long place)
{
    const StillThere here(this);
    m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    // What runs during the move finds MovedByScrolling. Afterwards the type becomes MovedByKey,
    // whatever it was before.
    m_sheet->m_moveType = CUGGridInfo::MovedByScrolling;
    switch (code) {
    case SB_LINEUP: (m_ctrl->*m_kind.move)(StepBack); break;
    case SB_LINEDOWN: (m_ctrl->*m_kind.move)(StepOn); break;
    case SB_PAGEUP: (m_ctrl->*m_kind.move)(PageBack); break;
    case SB_PAGEDOWN: (m_ctrl->*m_kind.move)(PageOn); break;
    case SB_TOP: (m_ctrl->*m_kind.move)(ToFirst); break;
    case SB_BOTTOM: (m_ctrl->*m_kind.move)(ToLast); break;
    case SB_THUMBTRACK:
        // In other modes the view waits for SB_THUMBPOSITION, and only the hint follows the drag.
        if (m_sheet->*m_kind.mode == kFollowsThumb)
            ScrollTo(place);
        if (here && m_sheet->*m_kind.showsHints)
            ShowHint(place);
        break;
    case SB_THUMBPOSITION:
        // Before ScrollTo, because the bar may be gone after it.
        m_ctrl->Hint().Hide();
        ScrollTo(place);
        break;
    }
    if (here)
        m_sheet->m_moveType = CUGGridInfo::MovedByKey;
}

void SheetScrollBar::SetRange(int low, int high, int page, UINT alsoPosition)
{
    // The position of 1 counts only if the caller passes SIF_POS; otherwise the thumb's place is
    // left to Moved.
    SCROLLINFO info {sizeof info, SIF_RANGE | SIF_PAGE | alsoPosition, low, high, static_cast<UINT>(page), 1, 0};
    SetScrollInfo(&info, FALSE);
    Invalidate();
}

int SheetScrollBar::OnCreate(LPCREATESTRUCT create)
{
    if (CScrollBar::OnCreate(create) == -1)
        return -1;
    if (m_sheet->*m_kind.showsHints)
        EnableToolTips();
    return 0;
}

void SheetScrollBar::OnRButtonDown(UINT flags, CPoint point)
{
    const StillThere here(this);
    if (m_sheet->m_enableMenu) {
        CPoint onScreen(point);
        ClientToScreen(&onScreen);
        m_ctrl->StartMenu(0, 0, &onScreen, m_kind.section);
    }
    if (here)
        CScrollBar::OnRButtonDown(flags, point);
}

LRESULT SheetScrollBar::OnHelpHitTest(WPARAM, LPARAM)
{
    return m_ctrl->OnGetContextHelpID(m_ctrl->GetCurrentCol(), m_ctrl->GetCurrentRow(), m_kind.section);
}

BOOL SheetScrollBar::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    AfxGetApp()->WinHelp(static_cast<DWORD>(OnHelpHitTest(0, 0)), HELP_CONTEXT);
    return TRUE;
}

// --- vertical ---
CUGVScroll::CUGVScroll()
    : SheetScrollBar(
        {VScrollSection, &CUGGridInfo::m_vScrollMode, &CUGGridInfo::m_enableVScrollHints, &CUGCtrl::MoveTopRow})
{
}

CUGVScroll::~CUGVScroll() { DestroyWindow(); }

void CUGVScroll::Moved()
{
    const CUGGridInfo& sheet = *m_sheet;
    if (!m_hWnd || !sheet.m_paintMode)
        return;
    const Range range {m_hWnd, sheet.m_maxTopRow, sheet.m_vScrollMode, sheet.m_numLockRows,
                       sheet.m_gridHeight / std::max(1, sheet.m_defRowHeight)};
    // The new range has to be stored before SetRange, which reads m_range. The window is part of
    // it, so a bar created again is set up again.
    const bool isNew = std::exchange(m_range, range) != range;
    if (isNew)
        SetRange();
    if (!isNew && sheet.m_topRow == sheet.m_lastTopRow)
        return;
    const int position =
        sheet.m_vScrollMode == kStandsInTheMiddle ? 1 : static_cast<int>(sheet.m_topRow * m_positionsARow);
    if (GetScrollPos() != position)
        SetScrollPos(position);
    // Also reached when only the range is new; both rows may then be the same.
    m_ctrl->OnViewMoved(VScrollSection, sheet.m_lastTopRow, sheet.m_topRow);
}

void CUGVScroll::SetRange()
{
    m_positionsARow = m_rowsAPosition = 1.0;
    if (m_range.scrollMode == kStandsInTheMiddle) {
        SheetScrollBar::SetRange(0, 2, 0, SIF_POS);
    } else if (m_range.maxTopRow <= kMostPositions) {
        // Windows stops the thumb at high - page + 1, so the page is added to make the last top
        // row reachable: with 200 as the last and a page of 20, high is 219 and the thumb ends at
        // 200.
        SheetScrollBar::SetRange(m_range.lockedRows, static_cast<int>(m_range.maxTopRow) + m_range.page - 1,
                                 m_range.page);
    } else {
        // With 5000 as the last top row, a row is 0.2 positions and a position 5 rows: row 2500
        // puts the thumb at 500, and VScroll turns 500 back into 2500.
        m_positionsARow = static_cast<double>(kMostPositions) / m_range.maxTopRow;
        m_rowsAPosition = static_cast<double>(m_range.maxTopRow) / kMostPositions;
        SheetScrollBar::SetRange(0, kMostPositions, 1);
    }
}

void CUGVScroll::VScroll(UINT code, UINT position) { Scroll(code, static_cast<long>(position * m_rowsAPosition)); }

void CUGVScroll::ScrollTo(long row)
{
    if (m_range.scrollMode != kStandsInTheMiddle)
        m_ctrl->SetTopRow(row);
    else if (row != 1) // the thumb stands for no row, but was pushed up or down
        m_ctrl->MoveTopRow(row < 1 ? PageBack : PageOn);
}

// Left of the bar, beside the pointer.
void CUGVScroll::ShowHint(long row)
{
    constexpr int kBeside = 0x22, kNarrowest = 40;
    CString text;
    const StillThere here(this);
    m_ctrl->OnVScrollHint(row, &text);
    if (here)
        Show(m_ctrl->Hint(), text, kBeside, {m_sheet->m_vScrollRect.left - 1, Pointer(*m_ctrl).y}, kNarrowest);
}

// --- horizontal ---
CUGHScroll::CUGHScroll()
    : SheetScrollBar(
        {HScrollSection, &CUGGridInfo::m_hScrollMode, &CUGGridInfo::m_enableHScrollHints, &CUGCtrl::MoveLeftCol})
{
}

CUGHScroll::~CUGHScroll() { DestroyWindow(); }

void CUGHScroll::Moved()
{
    const CUGGridInfo& sheet = *m_sheet;
    if (!m_hWnd || !sheet.m_paintMode)
        return;
    const int lastLeftCol = sheet.m_lastLeftCol;
    const Range range {m_hWnd, sheet.m_maxLeftCol, sheet.m_numLockCols,
                       std::max(0, sheet.m_gridWidth - sheet.m_lockColWidth) / std::max(1, sheet.m_defColWidth)};
    const bool isNew = std::exchange(m_range, range) != range;
    if (isNew) {
        // Position 0 stands for the first column that isn't locked. With 12 as the last left
        // column, 2 locked and a page of 5, the range is 0 to 14 and the thumb ends at 10, which
        // HScroll turns into column 12.
        SetRange(0, range.maxLeftCol - range.lockedCols + range.page - 1, range.page);
        const StillThere here(this);
        // True where there is something to scroll but the bar has no room, or nothing to scroll
        // but it still has some: the layout must be made again.
        if ((range.maxLeftCol > range.lockedCols) == CRect(sheet.m_hScrollRect).IsRectEmpty())
            m_ctrl->AdjustComponentSizes();
        // Another sheet may be the current one by now; the figures held here would then not be
        // this bar's.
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
    Scroll(code, static_cast<long>(position) + m_sheet->m_numLockCols);
}
void CUGHScroll::ScrollTo(long col) { m_ctrl->SetLeftCol(static_cast<int>(col)); }

// Above the bar, where the pointer is.
void CUGHScroll::ShowHint(long col)
{
    constexpr int kAbove = 0x14, kNarrowest = 20;
    CString text;
    const StillThere here(this);
    m_ctrl->OnHScrollHint(static_cast<int>(col), &text);
    if (here)
        Show(m_ctrl->Hint(), text, kAbove, {Pointer(*m_ctrl).x, m_sheet->m_hScrollRect.top - 1}, kNarrowest);
}
