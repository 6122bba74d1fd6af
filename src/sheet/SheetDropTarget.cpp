/*
 * Hands what is dragged over the cell area to the grid, together with the cell under the pointer,
 * and answers with the effect that the grid allows. A drop of text makes that cell the current one
 * and then pastes there. The grid may go while its notices run, so it is tested through a watch
 * before it is used again.
 */
#include "sheet/SheetDropTarget.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"

#include "sheet/SheetThere.h"
#include "text/ClipboardText.h"

CUGDropTarget::CUGDropTarget() = default;
CUGDropTarget::~CUGDropTarget() = default;

DROPEFFECT CUGDropTarget::OnDragEnter(CWnd*, COleDataObject* data, DWORD, CPoint) { return m_ctrl->OnDragEnter(data); }

DROPEFFECT CUGDropTarget::OnDragOver(CWnd*, COleDataObject* data, DWORD, CPoint point)
{
    CUGCtrl& grid = *m_ctrl;
    const SheetThere there(&grid);
    int col = -1;
    long row = -1;
    grid.GetCellFromPoint(point.x, point.y, &col, &row);
    return there ? grid.OnDragOver(data, col, row) : DROPEFFECT_NONE;
}

DROPEFFECT CUGDropTarget::OnDropEx(CWnd*, COleDataObject* data, DROPEFFECT, DROPEFFECT, CPoint point)
{
    CUGCtrl& grid = *m_ctrl;
    const SheetThere there(&grid);
    int col = -1;
    long row = -1;
    grid.GetCellFromPoint(point.x, point.y, &col, &row);
    const DROPEFFECT effect = there ? grid.OnDragDrop(data, col, row) : DROPEFFECT_NONE;
    // Without a paste the grid's own answer goes back as it is. A negative column or row is a
    // heading, which takes no text.
    if (!effect || !there || col < 0 || row < 0 || !data->IsDataAvailable(CF_TEXT))
        return effect;
    const auto dropped = TextOf(*data);
    CString text(dropped ? dropped->c_str() : "");
    grid.Sheet().m_moveType = CUGGridInfo::MovedByLeftButton; // the keys that are held belong to the drop
    grid.Sheet().m_moveFlags = 0;
    // The answer is kept until the move type is set back, so that a refused move does not leave
    // the left button's type behind.
    const bool isThere = grid.GotoCell(col, row) == 0;
    if (!there)
        return effect;
    grid.Sheet().m_moveType = CUGGridInfo::MovedByKey;
    if (!isThere)
        return DROPEFFECT_NONE; // nor may the text go anywhere else
    grid.Paste(text);
    return effect;
}

// Near an edge the view scrolls, one way at a time.
DROPEFFECT CUGDropTarget::OnDragScroll(CWnd*, DWORD, CPoint point)
{
    constexpr int kMargin = 10;
    CRect client;
    // In a client area 300 wide, x = 5 scrolls one column to the left and x = 295 one to the
    // right. In a corner the columns go first.
    m_ctrl->CellArea().GetClientRect(client);
    if (point.x < kMargin)
        m_ctrl->SetLeftCol(m_ctrl->GetLeftCol() - 1);
    else if (point.x > client.right - kMargin)
        m_ctrl->SetLeftCol(m_ctrl->GetLeftCol() + 1);
    else if (point.y < kMargin)
        m_ctrl->SetTopRow(m_ctrl->GetTopRow() - 1);
    else if (point.y > client.bottom - kMargin)
        m_ctrl->SetTopRow(m_ctrl->GetTopRow() + 1);
    // Without the scroll bit in the answer MFC goes on to OnDragOver, which finds the cell now
    // under the pointer.
    return DROPEFFECT_NONE;
}
