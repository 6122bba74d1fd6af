// Keys in the cell area: the type of the current cell hears of them first, then the grid, then the current cell moves.
#include "sheet/SheetControl.h"
#include "windows/HeldKey.h"
#include "windows/StillThere.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetState.h"

// Return and the space bar press what a cell offers, once: held down they would press it in the next record as well.
int CUGGrid::TellOfKey(UINT& key, UINT flags, TypeKey tell)
{
    if (IsHeld(flags) && (key == VK_RETURN || key == VK_SPACE))
        return m_isKeyTaken;
    const StillThere here(this);
    const int col = m_sheet->m_currentCol;
    const long row = m_sheet->m_currentRow;
    const int handled = (m_ctrl->GetCellType(col, row)->*tell)(col, row, &key);
    if (here)
        m_isKeyTaken |= handled != 0;
    return handled;
}

void CUGGrid::OnKeyDown(UINT key, UINT, UINT flags)
{
    const StillThere here(this);
    m_sheet->m_moveType = CUGGridInfo::MovedByKey;
    const int step = KeyStep();
    m_isKeyTaken &= IsHeld(flags);
    const int handled = TellOfKey(key, flags, &CUGCellType::OnKeyDown);
    if (here)
        m_ctrl->OnKeyDown(&key, handled);
    constexpr int kRefused = 2;
    const bool isNavigation = key >= VK_PRIOR && key <= VK_DOWN;
    if (here && isNavigation && Navigate(key, step) != kRefused && here)
        m_ctrl->ScrollToTarget(); // also when it was there already
    else if (here && key == VK_F1)
        Default(); // asks for help
}

// A key that is held down takes larger and larger steps, if the sheet wants that.
int CUGGrid::KeyStep()
{
    const int mode = m_sheet->m_ballisticKeyMode;
    if (mode <= 0)
        return 1;
    const int faster = ++m_keyRepeats / mode;
    if (m_sheet->m_ballisticKeyDelay > 0 && faster == 0 && m_keyRepeats > 1)
        Sleep(m_sheet->m_ballisticKeyDelay);
    return faster * faster * faster + 1;
}

// Answers as the grid's moves do.
int CUGGrid::Navigate(UINT key, int step)
{
    const bool withCtrl = GetKeyState(VK_CONTROL) < 0;
    const int col = m_sheet->m_currentCol;
    const long row = m_sheet->m_currentRow;
    if (col < 0 || row < 0) // from a heading cell, or where the last one was, back into the grid
        return m_ctrl->GotoCell(m_ctrl->ShownCol(std::max(0, m_sheet->m_targetCol), 1),
                                m_ctrl->ShownRow(std::max(0L, m_sheet->m_targetRow), 1));
    switch (key) {
    case VK_LEFT: return StepBy(-step, 0);
    case VK_RIGHT: return StepBy(step, 0);
    case VK_UP: return StepBy(0, -step);
    case VK_DOWN: return StepBy(0, step);
    case VK_PRIOR: return m_ctrl->MoveCurrentRow(PageBack);
    case VK_NEXT: return m_ctrl->MoveCurrentRow(PageOn);
    case VK_HOME: return withCtrl ? m_ctrl->MoveCurrentRow(ToFirst) : m_ctrl->MoveCurrentCol(ToFirst);
    default: return withCtrl ? m_ctrl->MoveCurrentRow(ToLast) : m_ctrl->MoveCurrentCol(ToLast);
    }
}

// Steps out of a join begin behind it, steps into one end at its start.
int CUGGrid::StepBy(int cols, long rows)
{
    const StillThere here(this);
    const int col = m_sheet->m_currentCol;
    const long row = m_sheet->m_currentRow;
    int joinCol = col, endCol;
    long joinRow = row, endRow;
    if (m_ctrl->GetJoinRange(&joinCol, &joinRow, &endCol, &endRow) == 0) {
        cols += cols > 0 ? endCol - joinCol : 0;
        rows += rows > 0 ? endRow - joinRow : 0;
    }
    if (!here)
        return 1;
    int toCol = col + cols;
    long toRow = row + rows;
    const bool isJoined = toCol >= 0 && toRow >= 0 && m_ctrl->GetJoinStartCell(&toCol, &toRow) == 0;
    if (!here)
        return 1;
    if (isJoined)
        return m_ctrl->GotoCell(m_sheet->m_targetCol + toCol - col, m_sheet->m_targetRow + toRow - row);
    if (cols)
        return m_ctrl->GotoCol(m_ctrl->ShownCol(m_sheet->m_targetCol + cols, cols));
    return m_ctrl->GotoRow(m_ctrl->ShownRow(m_sheet->m_targetRow + rows, static_cast<int>(rows)));
}

void CUGGrid::OnKeyUp(UINT key, UINT, UINT)
{
    const StillThere here(this);
    m_keyRepeats = 0;
    const int col = m_sheet->m_currentCol;
    const long row = m_sheet->m_currentRow;
    const int handled = m_ctrl->GetCellType(col, row)->OnKeyUp(col, row, &key);
    if (here)
        m_ctrl->OnKeyUp(&key, handled);
}

void CUGGrid::OnChar(UINT character, UINT, UINT flags)
{
    const StillThere here(this);
    const int handled = TellOfKey(character, flags, &CUGCellType::OnCharDown);
    if (here)
        m_ctrl->OnCharDown(&character, handled);
}

// One of two bytes comes whole.
LRESULT CUGGrid::OnImeChar(WPARAM character, LPARAM)
{
    OnChar(static_cast<UINT>(character), 1, 0);
    return 0;
}
