// What of an extended grid changes its place: columns, and a window of the host's that keeps out of the current cell's
// way.
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

int CUGCtrl::EnableColSwapping(int enable)
{
    m_sheet->m_enableColSwapping = enable != 0;
    return 0;
}

int CUGCtrl::MoveColPosition(int col, int toCol, BOOL insertBefore)
{
    const int target = insertBefore ? toCol : toCol + 1;
    if (!IsGridCol(col) || target < 0 || target > m_sheet->m_numberCols)
        return 1;
    const auto columns = m_sheet->m_columns.begin();
    if (col < target)
        std::rotate(columns + col, columns + col + 1, columns + target);
    else
        std::rotate(columns + target, columns + col, columns + col + 1);
    ColsChanged(SheetChange::Moved(col, col < target ? target - 1 : target));
    LayOutAnew();
    SetLockColWidth();
    CalcLeftCol(); // other columns end the sheet, perhaps wider ones
    FollowCells();
    return 0;
}

int CUGCtrl::SetTrackingWindow(CWnd* window)
{
    if (!window)
        return 1;
    m_trackingWindow = window->m_hWnd;
    window->SetWindowPos(&wndTopMost, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
    return 0;
}

int CUGCtrl::SetTrackingWindowMode(int mode)
{
    m_sheet->m_trackingWindowMode = mode;
    return 0;
}

// Beside the cell, or only out of its way: to the right, below, to the left or above, where the screen has room.
void CUGCtrl::MoveTrackingWindow()
{
    constexpr int kBeside = 1, kAway = 30, kGap = 5;
    if (!m_trackingWindow || !IsWindow(m_trackingWindow) || !m_hWnd)
        return;
    CRect old, cell;
    ::GetWindowRect(m_trackingWindow, old);
    const SheetThere there(this);
    GetCellRect(m_sheet->m_targetCol, m_sheet->m_targetRow, cell);
    if (!there)
        return;
    m_cellArea->ClientToScreen(cell);
    CRect now(old);
    if (m_sheet->m_trackingWindowMode == kBeside) {
        now.OffsetRect(cell.right + kAway - now.left, cell.top - now.top);
    } else {
        CRect common;
        if (!common.IntersectRect(old, cell))
            return;
        const int right = cell.right - old.left + kGap, down = cell.bottom - old.top + kGap;
        const int left = cell.left - old.right - kGap, up = cell.top - old.bottom - kGap;
        if (old.right + right < GetSystemMetrics(SM_CXSCREEN))
            now.OffsetRect(right, 0);
        else if (old.bottom + down < GetSystemMetrics(SM_CYSCREEN))
            now.OffsetRect(0, down);
        else if (old.left + left > 0)
            now.OffsetRect(left, 0);
        else if (old.top + up > 0)
            now.OffsetRect(0, up);
        else
            return;
    }
    OnTrackingWindowMoved(old, now);
    if (!there || !IsWindow(m_trackingWindow))
        return;
    ::MoveWindow(m_trackingWindow, now.left, now.top, now.Width(), now.Height(), TRUE);
    ::UpdateWindow(m_trackingWindow);
    RedrawAll();
}
