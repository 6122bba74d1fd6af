// How the current cell of an extended grid and its view move: a target is checked, the data source and the host may
// refuse it, and the view follows. What comes of that is in SheetMoved.cpp.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

namespace {
// How far a page reaches: the first item past it, at least one on. What is hidden takes no room; `length` answers for
// whatever lies outside, too.
template <class Item, class Length> Item Page(Item from, int step, int room, Length length)
{
    // Five rows of 20 fill a room of 100: from row 10 on, 10 to 14 use it up and 15 is returned.
    // The body runs once before any test, so an item larger than the room still gives the next
    // one. Lengths outside the grid have to be above zero, or a page past its end would never
    // stop.
    do {
        room -= length(from);
        from += step;
    } while (room >= 0 && length(from) <= room);
    return from;
}
}

int CUGCtrl::GetCurrentCol() { return m_sheet->m_currentCol; }
long CUGCtrl::GetCurrentRow() { return m_sheet->m_currentRow; }
int CUGCtrl::GetLeftCol() { return m_sheet->m_leftCol; }
long CUGCtrl::GetTopRow() { return m_sheet->m_topRow; }
int CUGCtrl::GetRightCol() { return m_sheet->m_rightCol; }
long CUGCtrl::GetBottomRow() { return m_sheet->m_bottomRow; }

// --- the current cell ---
int CUGCtrl::GotoRow(long row)
{
    // Answers 0 when the move is made or there is nothing to do, 1 when the row is not accepted, 2
    // when the move is refused. m_targetRow is written only after the last question, so a refusal
    // leaves the target as it was.
    CUGGridInfo& sheet = *m_sheet;
    BackToOrigin();
    // The target may be right while the current cell is still where a selection began; GotoCell
    // then makes the target current.
    if (row == sheet.m_targetRow)
        return IsAtTarget() ? 0 : GotoCell(sheet.m_targetCol, row);
    const SheetThere there(this);
    if (VerifyCurrentRow(&row) != 0 || !there)
        return 1;
    if (row == sheet.m_targetRow)
        return 0;
    // From 0 up the answer is final: GotoCell has asked and moved on its own, or the control has
    // gone.
    if (const int entered = EnterCell(sheet.m_targetCol, row); entered >= 0)
        return entered;
    if (!OnCanMove(sheet.m_targetCol, sheet.m_targetRow, sheet.m_targetCol, row) || !there)
        return 2;
    // m_bottomRow itself counts as outside, so a move onto it asks about the view as well.
    const bool isInView = row >= sheet.m_topRow && row < sheet.m_bottomRow;
    if (!isInView && (!OnCanViewMove(sheet.m_leftCol, sheet.m_topRow, sheet.m_leftCol, row) || !there))
        return 2;
    sheet.m_targetRow = row;
    LeaveHeadings();
    AdjustTopRow();
    Moved();
    return 0;
}

int CUGCtrl::GotoCol(int col)
{
    CUGGridInfo& sheet = *m_sheet;
    BackToOrigin();
    if (col == sheet.m_targetCol)
        return IsAtTarget() ? 0 : GotoCell(col, sheet.m_targetRow);
    const SheetThere there(this);
    if (VerifyCurrentCol(&col) != 0 || !there)
        return 1;
    if (col == sheet.m_targetCol)
        return 0;
    if (const int entered = EnterCell(col, sheet.m_targetRow); entered >= 0)
        return entered;
    // The data source agrees with exactly 1, the host with anything but zero. The control may go
    // during either call, hence the test after each.
    if (sheet.m_defDataSource->OnCanMove(sheet.m_targetCol, sheet.m_targetRow, col, sheet.m_targetRow) != 1 || !there)
        return 2;
    if (!OnCanMove(sheet.m_targetCol, sheet.m_targetRow, col, sheet.m_targetRow) || !there)
        return 2;
    const bool isInView = col >= sheet.m_leftCol && col < sheet.m_rightCol;
    if (!isInView && (!OnCanViewMove(sheet.m_leftCol, sheet.m_topRow, col, sheet.m_topRow) || !there))
        return 2;
    sheet.m_targetCol = col;
    LeaveHeadings();
    AdjustLeftCol();
    Moved();
    return 0;
}

// Also to heading cells, which never scroll the view.
int CUGCtrl::GotoCell(int col, long row)
{
    CUGGridInfo& sheet = *m_sheet;
    const SheetThere there(this);
    // After Ctrl+clicks on two cells, a plain click on the second finds it current already, yet
    // the first has to be dropped. Moved does not run here, so the grid is redrawn directly.
    if (col == sheet.m_targetCol && row == sheet.m_targetRow && IsAtTarget()) {
        const bool endsLarger =
            sheet.m_moveType == CUGGridInfo::MovedByLeftButton && !sheet.m_multiSelect->IsOnlyCell(col, row);
        if (sheet.m_multiSelectMode && (endsLarger || GetKeyState(VK_SHIFT) < 0)) {
            sheet.m_multiSelect->OnLClick(col, row, sheet.m_moveFlags);
            if (there)
                RedrawAll();
        }
        return 0;
    }
    if (!HasPlace(col, row))
        return 1;
    // A cell inside a join is replaced by the start of the join, so the questions, the view and
    // the target all use that.
    GetJoinStartCell(&col, &row);
    if (!there || sheet.m_defDataSource->OnCanMove(sheet.m_currentCol, sheet.m_currentRow, col, row) != 1 || !there)
        return 2;
    if (!OnCanMove(sheet.m_currentCol, sheet.m_currentRow, col, row) || !there)
        return 2;
    const bool isInView =
        col >= sheet.m_leftCol && col < sheet.m_rightCol && row >= sheet.m_topRow && row < sheet.m_bottomRow;
    if (!isInView && (!OnCanViewMove(sheet.m_leftCol, sheet.m_topRow, col, row) || !there))
        return 2;
    sheet.m_targetCol = col;
    sheet.m_targetRow = row;
    AdjustLeftCol();
    AdjustTopRow();
    Moved();
    return 0;
}

int CUGCtrl::ScrollToTarget(bool needsCell)
{
    CUGGridInfo& sheet = *m_sheet;
    const int left = sheet.m_leftCol;
    const long top = sheet.m_topRow;
    // When the whole row is highlighted and the caller needs no particular cell, the column may
    // stay out of view.
    if (needsCell || !sheet.m_highlightRow)
        AdjustLeftCol();
    AdjustTopRow();
    // The adjusting writes straight to the fields. They are put back before the question, so the
    // host is asked with the old view still in place and a refusal needs no undoing.
    const int newLeft = std::exchange(sheet.m_leftCol, left);
    const long newTop = std::exchange(sheet.m_topRow, top);
    if (newLeft == left && newTop == top)
        return 0;
    const SheetThere there(this);
    if (!OnCanViewMove(left, top, newLeft, newTop) || !there)
        return 2;
    sheet.m_leftCol = newLeft;
    sheet.m_topRow = newTop;
    ViewMoved();
    return 0;
}

// The keys go on from the target. The current cell may be another one, where a selection began: only a move that
// extends that has nothing to do then.
bool CUGCtrl::IsAtTarget() const
{
    // When a Shift+click has extended a block from row 2 to row 5, the current row is 2 and the
    // target 5. Another Shift+click on 5 gives true and nothing moves; a plain one gives false, so
    // GotoCell goes on and makes 5 current.
    const CUGGridInfo& sheet = *m_sheet;
    if (sheet.m_targetCol == sheet.m_currentCol && sheet.m_targetRow == sheet.m_currentRow)
        return true;
    if (!sheet.HasCurrentCell())
        return false;
    switch (sheet.m_moveType) {
    case CUGGridInfo::MovedByKey: return GetKeyState(VK_SHIFT) < 0 || GetKeyState(VK_CONTROL) < 0;
    case CUGGridInfo::MovedByLeftButton: return sheet.m_moveFlags & MK_SHIFT;
    case CUGGridInfo::MovedByRightButton: return false;
    default: return true;
    }
}

// A join is entered at its start, or nobody would see where the keys lead. Answers as GotoCell does; -1: there is no
// join, or this is where it starts.
int CUGCtrl::EnterCell(int col, long row)
{
    // Kept because GetJoinStartCell writes over col and row; the comparison tells whether it led
    // elsewhere. GotoCell does not come back here, so there is no loop.
    const std::pair cell(col, row);
    const SheetThere there(this);
    GetJoinStartCell(&col, &row);
    return !there ? 1 : cell == std::pair(col, row) ? -1 : GotoCell(col, row);
}

// A key or the host moves on from where a selection began, unless it extends it.
void CUGCtrl::BackToOrigin()
{
    if (m_sheet->m_moveType != CUGGridInfo::MovedByKey || GetKeyState(VK_SHIFT) < 0 || GetKeyState(VK_CONTROL) < 0)
        return;
    const std::pair before(m_sheet->m_currentCol, m_sheet->m_currentRow);
    m_sheet->m_multiSelect->GetOrigCell(&m_sheet->m_currentCol, &m_sheet->m_currentRow);
    if (before != std::pair(m_sheet->m_currentCol, m_sheet->m_currentRow) && m_cellArea->m_hWnd)
        m_cellArea->Invalidate(FALSE); // the move itself may be refused
}

// A step from a heading cell ends in the grid.
void CUGCtrl::LeaveHeadings()
{
    // An empty grid keeps its negative target, as it has no cell 0 to go to.
    if (m_sheet->m_targetCol < 0 && m_sheet->m_numberCols > 0)
        m_sheet->m_targetCol = 0;
    if (m_sheet->m_targetRow < 0 && m_sheet->m_numberRows > 0)
        m_sheet->m_targetRow = 0;
}

int CUGCtrl::AdjustCurrentRow(long adjust) { return GotoRow(m_sheet->m_targetRow + adjust); }
int CUGCtrl::AdjustCurrentCol(int adjust) { return GotoCol(m_sheet->m_targetCol + adjust); }

int CUGCtrl::MoveCurrentRow(int step)
{
    const long row = m_sheet->m_targetRow, rows = m_sheet->m_numberRows;
    // Rows outside the grid count as at least 1 high, which lets Page run past the end and still
    // stop. The row found there goes on to VerifyCurrentRow, which asks for as many more as are
    // missing.
    const auto height = [&](long r) {
        return r < 0 || r >= rows ? std::max(1, m_sheet->m_defRowHeight) : GetRowHeight(r);
    };
    const int room = m_sheet->m_gridHeight - m_sheet->m_lockRowHeight;
    switch (step) {
    case StepBack: return GotoRow(ShownRow(row - 1, -1));
    case StepOn: return GotoRow(ShownRow(row + 1, 1));
    case PageBack: return GotoRow(ShownRow(Page(row, -1, room, height), -1));
    case PageOn: return GotoRow(ShownRow(Page(row, 1, room, height), 1));
    case ToFirst: return GotoRow(ShownRow(0, 1));
    case ToLast: return GotoRow(ShownRow(rows - 1, -1));
    default: return 0;
    }
}

int CUGCtrl::MoveCurrentCol(int step)
{
    // Works as MoveCurrentRow does, but VerifyCurrentCol asks nobody for more, so a page past the
    // last column is cut back to that column.
    const int col = m_sheet->m_targetCol;
    const auto width = [&](int c) { return IsGridCol(c) ? GetColWidth(c) : std::max(1, m_sheet->m_defColWidth); };
    const int room = m_sheet->m_gridWidth - m_sheet->m_lockColWidth;
    switch (step) {
    case StepBack: return GotoCol(ShownCol(col - 1, -1));
    case StepOn: return GotoCol(ShownCol(col + 1, 1));
    case PageBack: return GotoCol(ShownCol(Page(col, -1, room, width), -1));
    case PageOn: return GotoCol(ShownCol(Page(col, 1, room, width), 1));
    case ToFirst: return GotoCol(ShownCol(0, 1));
    case ToLast: return GotoCol(ShownCol(m_sheet->m_numberCols - 1, -1));
    default: return 0;
    }
}

template <class Item, class Size> static Item NearestShown(Item item, int direction, Item count, Size size)
{
    // Looks in the given direction first, then back. With rows 8 and 9 of ten hidden, a step on
    // from 7 tries 8 and 9, turns, and ends at 7 again. An index outside the grid enters neither
    // loop and comes back as it is.
    const int on = direction < 0 ? -1 : 1;
    for (const int step : {on, -on}) {
        for (Item at = item; at >= 0 && at < count; at += step) {
            if (size(at) > 0)
                return at;
        }
    }
    return item; // beyond the last one, where more may come
}

long CUGCtrl::ShownRow(long row, int direction)
{
    return NearestShown(row, direction, m_sheet->m_numberRows, [this](long r) { return GetRowHeight(r); });
}

int CUGCtrl::ShownCol(int col, int direction)
{
    return NearestShown(col, direction, m_sheet->m_numberCols, [this](int c) { return GetColWidth(c); });
}

bool CUGCtrl::IsShown(int col, long row)
{
    return (col < 0 || GetColWidth(col) > 0) && (row < 0 || GetRowHeight(row) > 0);
}

int CUGCtrl::HideCurrentCell()
{
    ClearSelections();
    ShowAnew();
    // The m_last fields go too, so that the next Moved does not start from the hidden cell. Moved
    // itself is not called, so no change of cell is reported from here.
    CUGGridInfo& sheet = *m_sheet;
    sheet.m_currentCol = sheet.m_targetCol = sheet.m_lastCol = -1;
    sheet.m_currentRow = sheet.m_targetRow = sheet.m_lastRow = -1;
    return 0;
}

// --- where a move may lead ---
int CUGCtrl::VerifyCurrentRow(long* newRow)
{
    CUGGridInfo& sheet = *m_sheet;
    if (*newRow >= sheet.m_numberRows) { // the source or the host may add some
        const SheetThere there(this);
        // With 100 rows and row 104 wanted, past is 5, the number of rows missing until that index
        // exists.
        const long rows = sheet.m_numberRows, past = *newRow - rows + 1;
        long found = 0;
        sheet.m_defDataSource->OnHitBottom(rows, past, &found);
        if (there)
            OnHitBottom(rows, past, found);
        if (!there)
            return 1;
        // The count is read again, as the calls may have raised it. If it still falls short, a
        // target already on the last row gives 1; from elsewhere the move goes to the last row.
        if (*newRow >= sheet.m_numberRows) {
            if (sheet.m_targetRow == sheet.m_numberRows - 1)
                return 1;
            *newRow = sheet.m_numberRows - 1;
        }
    }
    *newRow = std::max(0L, *newRow);
    int startCol = sheet.m_targetCol, endCol;
    long startRow = *newRow, endRow;
    if (GetJoinRange(&startCol, &startRow, &endCol, &endRow) == 0)
        *newRow = PastJoin(sheet.m_targetRow, *newRow, startRow, endRow, sheet.m_numberRows);
    return 0;
}

int CUGCtrl::VerifyCurrentCol(int* newCol)
{
    CUGGridInfo& sheet = *m_sheet;
    if (*newCol >= sheet.m_numberCols) {
        if (sheet.m_targetCol == sheet.m_numberCols - 1)
            return 1;
        *newCol = sheet.m_numberCols - 1;
    }
    if (*newCol != sheet.m_targetCol)
        *newCol = std::max(0, *newCol);
    int startCol = *newCol, endCol;
    long startRow = sheet.m_targetRow, endRow;
    if (GetJoinRange(&startCol, &startRow, &endCol, &endRow) == 0)
        *newCol = static_cast<int>(PastJoin(sheet.m_targetCol, *newCol, startCol, endCol, sheet.m_numberCols));
    return 0;
}

// A join is entered at its start and left behind its end, if there is anything.
long CUGCtrl::PastJoin(long from, long to, long start, long end, long count)
{
    // Take a join over rows 5 to 8. Going down from 3 to 6 gives 5. From 5 to 6 gives 9, or 5
    // again when there is no row 9. Going up from 9 to 8 gives 8, and EnterCell then leads to 5.
    if (from < to) {
        if (from < start)
            return start;
        return end + 1 < count ? end + 1 : from;
    }
    return from <= end && start - 1 >= 1 ? start - 1 : to;
}

// The lower bound is applied last, so the locked rows win should m_maxTopRow be smaller. Always
// answers 0.
int CUGCtrl::VerifyTopRow(long* newRow)
{
    *newRow = std::max<long>(m_sheet->m_numLockRows, std::min(*newRow, m_sheet->m_maxTopRow));
    return 0;
}

int CUGCtrl::VerifyLeftCol(int* newCol)
{
    *newCol = std::max(m_sheet->m_numLockCols, std::min(*newCol, m_sheet->m_maxLeftCol));
    return 0;
}

// --- the view ---
int CUGCtrl::SetTopRow(long row)
{
    const SheetThere there(this);
    // Clipped before the comparison, so scrolling on at either end asks nobody and paints nothing.
    VerifyTopRow(&row);
    if (row == m_sheet->m_topRow)
        return 0;
    if (!OnCanViewMove(m_sheet->m_leftCol, m_sheet->m_topRow, m_sheet->m_leftCol, row) || !there)
        return 2;
    m_sheet->m_topRow = row;
    ViewMoved();
    return 0;
}

int CUGCtrl::SetLeftCol(int col)
{
    const SheetThere there(this);
    VerifyLeftCol(&col);
    if (col == m_sheet->m_leftCol)
        return 0;
    if (!OnCanViewMove(m_sheet->m_leftCol, m_sheet->m_topRow, col, m_sheet->m_topRow) || !there)
        return 2;
    m_sheet->m_leftCol = col;
    ViewMoved();
    return 0;
}

int CUGCtrl::AdjustTopRow(long adjust) { return SetTopRow(m_sheet->m_topRow + adjust); }
int CUGCtrl::AdjustLeftCol(int adjust) { return SetLeftCol(m_sheet->m_leftCol + adjust); }

int CUGCtrl::MoveTopRow(int step)
{
    const long top = m_sheet->m_topRow, rows = m_sheet->m_numberRows;
    if (rows == 0)
        return 1;
    const auto height = [&](long row) {
        return row < 0 || row >= m_sheet->m_maxTopRow ? std::max(1, m_sheet->m_defRowHeight) : GetRowHeight(row);
    };
    const auto shown = [&](int by) { // hidden rows are skipped
        long row = top + by;
        while (row >= 0 && row < rows && GetRowHeight(row) == 0)
            row += by;
        return row < 0 || row >= rows ? top : row;
    };
    const int room = m_sheet->m_gridHeight - m_sheet->m_lockRowHeight;
    switch (step) {
    case StepBack: return SetTopRow(shown(-1));
    case StepOn: return SetTopRow(shown(1));
    case PageBack: return SetTopRow(ShownRow(Page(top, -1, room, height), -1));
    case PageOn: return SetTopRow(ShownRow(Page(top, 1, room, height), 1));
    // SetTopRow clips this to the first row that is not locked, and the last row below to
    // m_maxTopRow.
    case ToFirst: return SetTopRow(0);
    case ToLast: return SetTopRow(rows - 1);
    default: return 0;
    }
}

int CUGCtrl::MoveLeftCol(int step)
{
    const int left = m_sheet->m_leftCol;
    if (m_sheet->m_numberCols == 0)
        return 1;
    const auto width = [&](int col) { return IsGridCol(col) ? GetColWidth(col) : std::max(1, m_sheet->m_defColWidth); };
    const int room = m_sheet->m_gridWidth - m_sheet->m_lockColWidth;
    switch (step) {
    case StepBack: return SetLeftCol(left - 1);
    case StepOn: return SetLeftCol(left + 1);
    case PageBack: return SetLeftCol(ShownCol(Page(left, -1, room, width), -1));
    case PageOn: return SetLeftCol(ShownCol(Page(left, 1, room, width), 1));
    case ToFirst: return SetLeftCol(0);
    case ToLast: return SetLeftCol(m_sheet->m_numberCols - 1);
    default: return 0;
    }
}

// Until the target shows whole; a row higher than the view begins at its top.
void CUGCtrl::AdjustTopRow()
{
    // Only sets m_topRow. The callers do the asking, and run Moved or ViewMoved afterwards.
    CUGGridInfo& sheet = *m_sheet;
    const long target = sheet.m_targetRow;
    if (target < sheet.m_numLockRows)
        return;
    if (target <= sheet.m_topRow) {
        sheet.m_topRow = target;
        return;
    }
    int room = sheet.m_gridHeight - sheet.m_lockRowHeight;
    // Goes up from the target until a row no longer fits. With rows of 20, room for 100, top row 0
    // and target 12, rows 12 to 8 fit and 7 does not, so 8 becomes the top. If all rows up to the
    // old top fit, first ends one above it and the top stays.
    long first = target;
    for (; first >= sheet.m_topRow; --first) {
        room -= GetRowHeight(first);
        if (room < 0)
            break;
    }
    sheet.m_topRow = std::max(sheet.m_topRow, std::min(first + 1, target));
}

void CUGCtrl::AdjustLeftCol()
{
    CUGGridInfo& sheet = *m_sheet;
    const int target = sheet.m_targetCol;
    if (target < sheet.m_numLockCols)
        return;
    if (target <= sheet.m_leftCol) {
        sheet.m_leftCol = target;
        return;
    }
    // Counts leftwards from the target as AdjustTopRow does upwards. Here a scroll to the right
    // also stops at m_maxLeftCol, past which the last columns would no longer fill the view.
    int room = sheet.m_gridWidth - sheet.m_lockColWidth, first = target;
    for (; first >= sheet.m_leftCol; --first) {
        room -= GetColWidth(first);
        if (room < 0)
            break;
    }
    sheet.m_leftCol = std::max(sheet.m_leftCol, std::min({first + 1, target, std::max(sheet.m_maxLeftCol, 0)}));
}

// The highest row that still fills the view when it is the first. The scroll bar comes and goes with it.
void CUGCtrl::CalcTopRow()
{
    CUGGridInfo& sheet = *m_sheet;
    const long locked = sheet.m_numLockRows;
    // Noted before m_maxTopRow is reset, so the parts are laid out again only when scrolling
    // becomes possible or ceases to be.
    const bool scrolled = sheet.m_maxTopRow > locked;
    int room = sheet.m_gridHeight - sheet.m_lockRowHeight;
    sheet.m_maxTopRow = locked;
    // Counts up from the last row. With 100 rows of 20, none locked, and room for 200, rows 99 to
    // 90 fit and 89 does not, so the limit is 90. If all fit, it stays at the first row after the
    // locked ones. A last row higher than the room may still be the top, hence m_numberRows - 1.
    for (long row = sheet.m_numberRows - 1; row >= locked; --row) {
        room -= GetRowHeight(row);
        if (room < 0) {
            sheet.m_maxTopRow = std::max(locked, std::min(row + 1, sheet.m_numberRows - 1));
            break;
        }
    }
    // A top row past the new limit, as after the grid has grown higher, is pulled back without any
    // notice.
    VerifyTopRow(&sheet.m_topRow);
    if ((sheet.m_maxTopRow > locked) != scrolled)
        AdjustComponentSizes();
}

void CUGCtrl::CalcLeftCol()
{
    CUGGridInfo& sheet = *m_sheet;
    int room = sheet.m_gridWidth - sheet.m_lockColWidth;
    sheet.m_maxLeftCol = sheet.m_numLockCols;
    // The same from the right: of ten columns of 80 in a room of 300, columns 9, 8 and 7 fit and 6
    // does not, so m_maxLeftCol is 7.
    for (int col = sheet.m_numberCols - 1; col >= sheet.m_numLockCols; --col) {
        room -= GetColWidth(col);
        if (room < 0) {
            sheet.m_maxLeftCol = std::max(sheet.m_numLockCols, std::min(col + 1, sheet.m_numberCols - 1));
            break;
        }
    }
    VerifyLeftCol(&sheet.m_leftCol);
}
