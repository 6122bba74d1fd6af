// What follows when the current cell of an extended grid or its view has moved: the selection does, everybody hears of
// it, and the parts paint what changed.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetCorner.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetTopHeading.h"

// A notice may lead to the next move, which then reports both.
void CUGCtrl::Moved()
{
    const SheetThere there(this);
    CUGGridInfo* const sheet = m_sheet;
    // Each call takes its own number. When a notice leads to another Moved, that one raises
    // m_moves, so isOver turns true here and this call stops. As the m_last fields are written
    // only at the end, the inner call still compares with the place before both moves.
    const long move = ++m_moves;
    const auto isOver = [&] { return !there || move != m_moves || sheet != m_sheet; };

    // Comes first, as it settles m_currentCol and m_currentRow, which the notices below compare
    // with the last ones.
    MoveSelection();
    if (isOver())
        return;
    const SheetPlace old(m_places, sheet->m_lastCol, sheet->m_lastRow);
    const SheetPlace now(m_places, sheet->m_currentCol, sheet->m_currentRow);
    const auto tell = [&](bool when, auto notice) {
        if (when && !isOver())
            notice();
    };
    const bool isNewCol = now.col != old.col, isNewRow = now.row != old.row, isNew = isNewCol || isNewRow;
    tell(isNewCol, [&] { sheet->m_defDataSource->OnColChange(old.col, now.col); });
    tell(isNewCol, [&] { OnColChange(old.col, now.col); });
    tell(isNewRow, [&] { sheet->m_defDataSource->OnRowChange(old.row, now.row); });
    tell(isNewRow, [&] { OnRowChange(old.row, now.row); });
    tell(isNew, [&] { OnCellChange(old.col, now.col, old.row, now.row); });
    if (isOver())
        return;
    const int oldLeft = sheet->m_lastLeftCol, left = sheet->m_leftCol;
    const long oldTop = sheet->m_lastTopRow, top = sheet->m_topRow;
    tell(left != oldLeft, [&] { OnLeftColChange(oldLeft, left); });
    tell(top != oldTop, [&] { OnTopRowChange(oldTop, top); });
    tell(true, [&] { MoveTrackingWindow(); });
    // A place outside the cells gets no such notice. isOver is asked again once the cell has been
    // fetched, so that a move made meanwhile keeps this one from going out.
    const auto tellType = [&](bool when, const SheetPlace& at, auto notice) {
        if (!when || isOver() || !IsCell(at.col, at.row))
            return;
        CUGCell cell;
        GetCellIndirect(at.col, at.row, &cell);
        if (!isOver())
            (TypeOf(cell)->*notice)(at.col, at.row, &cell);
    };
    tellType(isNew, old, &CUGCellType::OnKillFocus);
    tellType(isNew, now, &CUGCellType::OnSetFocus);

    // Asked anew for each part, so that once a later move has taken over, the remaining parts do
    // not follow the earlier one.
    const auto follow = [&](auto& part) {
        if (!isOver() && sheet->m_paintMode && m_hWnd)
            part->Moved();
    };
    follow(m_cellArea), follow(m_sideHeading), follow(m_topHeading), follow(m_vScroll), follow(m_hScroll);
    follow(m_corner);
    if (isOver())
        return;
    sheet->m_lastTopRow = top;
    sheet->m_lastRow = sheet->m_currentRow;
    sheet->m_lastLeftCol = left;
    sheet->m_lastCol = sheet->m_currentCol;
    tellType(true, now, &CUGCellType::OnScrolled);
    tell(true, [&] { FollowCells(); });
}

// What is selected stays.
void CUGCtrl::ViewMoved()
{
    const SheetThere there(this);
    CUGGridInfo& sheet = *m_sheet;
    // MoveSelection has no case for MovedByScrolling, so the blocks are left alone. The real cause
    // goes back afterwards, into the sheet it was taken from, even if m_sheet is another one by
    // then.
    const auto cause = std::exchange(sheet.m_moveType, CUGGridInfo::MovedByScrolling);
    Moved();
    if (there)
        sheet.m_moveType = cause;
}

// With several cells selected, the current one is where the selection began.
void CUGCtrl::MoveSelection()
{
    CUGGridInfo& sheet = *m_sheet;
    if (sheet.m_moveType == CUGGridInfo::MovedByScrolling && !sheet.HasCurrentCell())
        return; // its record has gone, and nobody has chosen another
    if (!sheet.m_multiSelectMode || m_editing.isOn) {
        sheet.m_currentCol = sheet.m_targetCol;
        sheet.m_currentRow = sheet.m_targetRow;
        return;
    }
    const SheetThere there(this);
    const int col = sheet.m_targetCol;
    const long row = sheet.m_targetRow;
    // A key move goes by the Shift key as it is now, a left click by the flags that came with it.
    // No other move extends.
    const bool extends = sheet.m_moveType == CUGGridInfo::MovedByKey
                             ? GetKeyState(VK_SHIFT) < 0
                             : sheet.m_moveType == CUGGridInfo::MovedByLeftButton && sheet.m_moveFlags & MK_SHIFT;
    // EndBlock does nothing while there are no blocks, so extending needs one to begin with,
    // started at the current cell.
    if (extends && !sheet.m_multiSelect->GetNumberBlocks() && sheet.HasCurrentCell()) // after copying, for example
        sheet.m_multiSelect->StartBlock(sheet.m_currentCol, sheet.m_currentRow);
    if (!there)
        return;
    switch (sheet.m_moveType) {
    case CUGGridInfo::MovedByKey: sheet.m_multiSelect->OnKeyMove(col, row); break;
    case CUGGridInfo::MovedByLeftButton: sheet.m_multiSelect->OnLClick(col, row, sheet.m_moveFlags); break;
    case CUGGridInfo::MovedByRightButton: sheet.m_multiSelect->OnRClick(col, row, sheet.m_moveFlags); break;
    case CUGGridInfo::MovedByDrag: sheet.m_multiSelect->OnMouseMove(col, row, sheet.m_moveFlags); break;
    }
    // After a drag from column 2, row 3 to column 4, row 6 the target is 4, 6 and the current cell
    // is 2, 3. Without blocks GetOrigCell leaves both fields alone.
    if (there)
        sheet.m_multiSelect->GetOrigCell(&sheet.m_currentCol, &sheet.m_currentRow);
}
