/*
 * Puts a check box before a cell's text and flips it when a click lands on it. Draw records where
 * the cell stood; the box's placement, the hit test and the repaint go by that record, so a cell
 * that was never drawn takes no clicks. Text rectangle and measured extent both set the box's
 * width and margins aside.
 */
#include "grid/GridCellCheck.h"

#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"

IMPLEMENT_DYNCREATE(CGridCellCheck, CGridCell)

static int BoxSize() { return GetSystemMetrics(SM_CXHSCROLL); }

void CGridCellCheck::operator=(const CGridCellCheck& other)
{
    if (this == &other)
        return;
    CGridCell::operator=(other);
    m_checked = other.m_checked;
    m_rect = other.m_rect;
}

BOOL CGridCellCheck::SetCheck(BOOL checked)
{
    const BOOL before = std::exchange(m_checked, checked);
    CGridCtrl* grid = GetGrid();
    if (grid && IsWindow(grid->m_hWnd) && !m_rect.IsRectEmpty())
        grid->InvalidateRect(Covered(m_rect));
    return before;
}

void CGridCellCheck::OnClick(CPoint point)
{
    // The point counts from the cell's corner, the box from the grid's client area.
    if (!GetCheckPlacement().PtInRect(point + m_rect.TopLeft()))
        return;
    SetCheck(!m_checked);
    CGridCtrl* grid = GetGrid();
    if (grid && grid->GetGridNotifyMsg())
        grid->GetGridNotifyMsg()->CheckCellClicked(grid);
}

CRect CGridCellCheck::GetCheckPlacement()
{
    // With a box of 17 and a margin of 3, a cell 20 high has no room for 17 + 6: the margin is
    // dropped and the box begins (20 - 17) / 2 = 1 below the top.
    const int size = std::min<int>(BoxSize(), m_rect.Height()), margin = GetMargin();
    const bool isLow = m_rect.Height() < size + 2 * margin;
    const CPoint corner(m_rect.left + margin, m_rect.top + (m_rect.Height() - size) / 2 + (isLow ? 0 : margin));
    return CRect(corner, CSize(size, size));
}

BOOL CGridCellCheck::Draw(CDC* dc, int row, int col, CRect rect, BOOL eraseBackground)
{
    if (!CGridCell::Draw(dc, row, col, rect, eraseBackground))
        return FALSE;
    m_rect = rect;
    const ContextScope cell(dc, Covered(rect)); // which may be narrower than the box
    dc->DrawFrameControl(GetCheckPlacement(), DFC_BUTTON, DFCS_BUTTONCHECK | (m_checked ? DFCS_CHECKED : 0));
    return TRUE;
}

BOOL CGridCellCheck::GetTextRect(LPRECT rect)
{
    if (!CGridCell::GetTextRect(rect))
        return FALSE;
    // In a narrow cell the text gets an empty rectangle, not one turned inside out.
    rect->left = std::min<LONG>(rect->left + BoxSize() + 2 * GetMargin(), rect->right);
    return TRUE;
}

CSize CGridCellCheck::GetCellExtent(CDC* dc)
{
    const int box = BoxSize() + 2 * static_cast<int>(GetMargin());
    const CSize size = CGridCell::GetCellExtent(dc);
    return {size.cx + box, std::max<int>(size.cy, box)};
}
