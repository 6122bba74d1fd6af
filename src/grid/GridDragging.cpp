// Carrying the selected cells as text to wherever they are dropped, and taking texts that are dropped on a cell.

#include "drawing/Selected.h"
#include "grid/GridCtrl.h"

static DROPEFFECT EffectOf(DWORD keys) { return keys & MK_CONTROL ? DROPEFFECT_COPY : DROPEFFECT_MOVE; }

// --- the source ---

void CGridCtrl::OnBeginDrag()
{
    const std::unique_ptr<COleDataSource> data(m_dragAndDrop ? CopyTextFromGrid() : nullptr);
    if (!data)
        return;
    const CCellID first = GetSelectedCellRange().GetTopLeft();
    const StillThere here(this);
    SendMessageToParent(first.row, first.col, GRIDN_BEGINDRAG);
    if (!here)
        return;
    m_mouseMode = Dragging;
    m_leftDown = FALSE;
    m_draggedCell = first;
    const DROPEFFECT effect = data->DoDragDrop(DROPEFFECT_COPY | DROPEFFECT_MOVE);
    if (!here)
        return;
    m_draggedCell = CCellID();
    m_mouseMode = Idle;
    if (effect & DROPEFFECT_MOVE)
        CutCopiedText(); // nothing when it landed in this very grid: that ended the selection
}

// --- the target ---

DROPEFFECT CGridCtrl::OnDragEnter(COleDataObject* data, DWORD keys, CPoint point)
{
    if (!m_dragAndDrop || !data->IsDataAvailable(CF_TEXT))
        return DROPEFFECT_NONE;
    m_dragOverCell = GetCellFromPt(point, FALSE);
    if (!IsValid(m_dragOverCell) || !IsCellEditable(m_dragOverCell))
        return DROPEFFECT_NONE;
    ShowDropCell(true);
    return EffectOf(keys);
}

DROPEFFECT CGridCtrl::OnDragOver(COleDataObject* data, DWORD keys, CPoint point)
{
    if (!m_dragAndDrop || !m_editable || !data->IsDataAvailable(CF_TEXT))
        return DROPEFFECT_NONE;
    CCellID cell = GetCellFromPt(point, FALSE);
    if (!IsValid(cell)) {
        OnDragLeave();
        m_dragOverCell = CCellID();
        return DROPEFFECT_NONE;
    }
    if (!IsCellEditable(cell))
        return DROPEFFECT_NONE;
    if (cell != m_dragOverCell) {
        ShowDropCell(false);
        m_dragOverCell = cell;
        ShowDropCell(true);
    }
    return EffectOf(keys);
}

void CGridCtrl::OnDragLeave() { ShowDropCell(false); }

BOOL CGridCtrl::OnDrop(COleDataObject* data, DROPEFFECT, CPoint)
{
    m_mouseMode = Idle;
    if (!m_dragAndDrop || !IsCellEditable(m_dragOverCell))
        return FALSE;
    OnDragLeave();
    if (m_dragOverCell == m_draggedCell) // put back
        return FALSE;
    return PasteTextToGrid(m_dragOverCell, data, FALSE) && m_pastedAll; // else its source would empty what is lost
}

void CGridCtrl::ShowDropCell(bool shown)
{
    const auto [row, col] = std::pair(m_dragOverCell.row, m_dragOverCell.col);
    if (!IsValid(row, col))
        return;
    const UINT state = GetItemState(row, col);
    SetItemState(row, col, shown ? state | GV_STATE_DROPHILITED : state & ~GV_STATE_DROPHILITED);
    RedrawCell(row, col);
}

// --- a picture of the focus cell, for those who drag with one ---

CImageList* CGridCtrl::CreateDragImage(CPoint* hotSpot)
{
    CRect rect;
    CGridCellBase* cell = m_hWnd ? GetCell(m_focus.row, m_focus.col) : nullptr;
    if (!cell || !GetCellRect(m_focus, rect))
        return nullptr;
    *hotSpot = CPoint(rect.Width(), rect.Height());
    auto images = std::make_unique<CImageList>();
    if (!images->Create(rect.Width(), rect.Height(), ILC_MASK, 1, 1))
        return nullptr;

    const COLORREF transparent = m_defaults[0][0].GetBackClr();
    CClientDC screen(this);
    CBitmap picture;
    if (!picture.CreateCompatibleBitmap(&screen, rect.Width(), rect.Height()))
        return nullptr;
    {
        PictureDC dc(&screen, picture);
        dc.SetViewportOrg(-rect.left, -rect.top); // the cell remembers where it was last drawn
        dc.FillSolidRect(&rect, transparent);     // the focus cell does not fill itself
        cell->Draw(&dc, m_focus.row, m_focus.col, rect, FALSE);
    }
    images->Add(&picture, transparent);
    return images.release();
}
