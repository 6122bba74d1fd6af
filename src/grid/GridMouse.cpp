// Pressing, moving and letting go: selecting, starting an edit or a drag, clicks on headings, and tips.

#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"
#include "grid/TitleTip.h"

// Sends a raw message on to the owner, in its own points.
void CGridCtrl::Forward(BOOL wanted, UINT message, CPoint point) const
{
    // The message is sent, not posted, so the owner has dealt with it before the grid goes on. It
    // may have ended the grid by then, which is why callers test that next.
    const HWND target = wanted ? Listener() : nullptr;
    if (!target)
        return;
    ::MapWindowPoints(m_hWnd, target, &point, 1);
    ::SendMessage(target, message, 0, MAKELPARAM(point.x, point.y));
}

// --- what was pressed: rows may come, go and be sorted before the button is let go or pressed again ---

void CGridCtrl::NotePress(CPoint point, CCellID& cell, PressedArea& area)
{
    cell = GetCellFromPt(point);
    CRect place;
    const bool isMerged = MergedColumnsAt(cell.row, cell.col);
    // Merged columns need GetShownRect, as the place of the last column alone would be too small.
    const bool shows = isMerged ? GetShownRect(cell.row, cell.col, place) : GetCellRect(cell, place);
    // Where no cell shows, the area is the one pixel pressed, so that a second press on the very
    // same spot still belongs to the first.
    area.Set(shows ? Covered(place) : CRect(point, CSize(1, 1)));
}

CCellID CGridCtrl::PressedAt(CPoint point) { return m_leftDownArea.Has(point) ? m_leftDownCell : GetCellFromPt(point); }

// The pressed cell is clicked where it was pressed, though it may stand elsewhere by now.
CPoint CGridCtrl::PointIn(const CCellID& cell, CPoint point)
{
    // The point is taken from the corner of the area noted at the press. Anywhere else the cell's
    // present place counts.
    const bool isPressed = cell == m_leftDownCell && m_leftDownArea.Has(point);
    return isPressed ? CPoint(point - m_leftDownArea.TopLeft()) : GetPointClicked(cell.row, cell.col, point);
}

bool CGridCtrl::IsOverText(const CCellID& at, CPoint inCell)
{
    CGridCellBase* cell = GetCell(at.row, at.col);
    CRect rect;
    if (!cell || !GetShownRect(at.row, at.col, rect))
        return false;
    // Worked out before GetTextRect narrows the same rectangle; afterwards its corner is that of
    // the text and no longer that of the cell.
    const CPoint point = rect.TopLeft() + inCell;
    return cell->GetTextRect(rect) && rect.PtInRect(point);
}

// --- pressing ---

void CGridCtrl::OnLButtonDown(UINT flags, CPoint point)
{
    // What arrives as a plain press may be the second half of a double click that began on the
    // tip. It is sent on as a double click and not handled as a press as well.
    if (m_tip && m_tip->EndsDoubleClick(point)) {
        SendMessage(WM_LBUTTONDBLCLK, flags, MAKELPARAM(point.x, point.y));
        return;
    }
    const StillThere here(this);
    // Before an edit ends, which may bring the rows into another order.
    NotePress(point, m_leftDownCell, m_leftDownArea);
    Forward(m_forwardDown, WM_LBUTTONDOWN, point);
    if (here)
        SetFocus();
    // An edit that refuses to end stops the press here, before m_leftDown is set, so the release
    // that follows finds no press and does nothing.
    if (!here || !FinishEdit())
        return;
    m_interrupted = {};
    m_leftDown = TRUE;
    m_leftDownPoint = point;
    if (!IsValid(m_leftDownCell))
        return;
    // A plain press starts a new anchor. Shift keeps the old one, or takes the focus cell if there
    // is none.
    if (!(flags & MK_SHIFT))
        m_anchor = m_leftDownCell;
    else if (!IsValid(m_anchor))
        m_anchor = m_focus;

    // A copy, because the calls that follow can lead to the owner, who may change the rows and
    // with them m_leftDownCell. Both are tested again before they are used.
    const CCellID pressed = m_leftDownCell;
    const bool control = flags & MK_CONTROL;
    if (CGridCellBase* cell = GetCell(pressed.row, pressed.col))
        cell->OnClickDown(PointIn(pressed, point));
    // Only a press on the text of the cell that already has the focus leads to an edit, and never
    // with Ctrl. The editor opens on release, in FinishPress, so that a drag can still begin.
    const bool edits = here && pressed == m_focus && !control && IsOverText(pressed, PointIn(pressed, point))
                       && IsCellEditable(pressed.row, pressed.col);
    if (!here || !IsValid(pressed) || !IsValid(m_leftDownCell)) // a virtual grid's owner was asked
        return;
    if (edits) {
        m_mouseMode = AboutToEdit;
        return;
    }
    // A press on a selected cell leaves the selection standing, because it may be about to be
    // carried. With Ctrl the selection is changed at once and the press ends there, without the
    // capture.
    if (IsCellSelected(pressed.row, pressed.col)) {
        SetFocusCell(pressed);
        if (control) {
            m_listMode ? SelectRows(pressed, TRUE, FALSE) : SelectCells(pressed, TRUE, FALSE);
            return;
        }
        if (m_dragAndDrop)
            m_mouseMode = AboutToDrag;
    } else if (m_mouseMode != OverRowDivider && m_mouseMode != OverColDivider) {
        // A heading never holds the focus, so pressing one takes the focus away from the cells.
        SetFocusCell(IsCellFixed(pressed.row, pressed.col) ? CCellID() : pressed);
    }
    // From here on moves and the release reach the grid even when the pointer is outside it.
    SetCapture();
    // Earlier moves of the mouse have normally noted a divider already; it is looked for only if
    // they did not.
    if (m_mouseMode == Idle)
        LookForDivider(point);
    if (m_mouseMode == OverColDivider)
        StartSizing(true, point);
    else if (m_mouseMode == OverRowDivider)
        StartSizing(false, point);
    else if (m_mouseMode != AboutToDrag)
        StartSelecting(control);
}

void CGridCtrl::StartSelecting(bool adds)
{
    const StillThere here(this);
    SendMessageToParent(m_leftDownCell.row, m_leftDownCell.col, GRIDN_SELCHANGING);
    if (!here)
        return;
    // With Ctrl the earlier selection is kept beside the new one, otherwise the selection starts
    // empty.
    m_selectedBefore = adds ? m_selected : CellSet();
    CCellID cell = m_leftDownCell; // where it is now
    // The rows are tested first, so a press in the corner counts as one on a column heading, where
    // OnFixedRowClick turns it into selecting everything.
    if (cell.row < m_fixedRows) {
        OnFixedRowClick(cell);
    } else if (cell.col < m_fixedCols && !m_fixedCellsSelect) {
        OnFixedColumnClick(cell);
    } else {
        m_mouseMode = m_listMode ? SelectingRows : SelectingCells;
        OnSelecting(cell);
        // The timer lets OnTimer scroll on while the pointer rests beyond an edge. Presses on
        // headings that took the branches above have none.
        m_timer = SetTimer(SelectingTimer, 25, nullptr);
    }
}

// A press on a column's heading: sorts, and selects the column, or everything from the corner.
void CGridCtrl::OnFixedRowClick(CCellID& cell)
{
    if (!IsValid(cell))
        return;
    const StillThere here(this);
    if (m_headerSort && cell.col >= m_unsortedColumns) {
        // The second argument asks for ascending order. Repeated clicks on one heading give
        // descending, ascending, descending; another column begins with descending again.
        // m_lastSorted is compared and not m_sortColumn, which a changed cell may have cleared.
        SortItems(cell.col, cell.col == m_lastSorted && !m_sortAscending); // a new column begins with its highest
        if (here)
            SendMessageToParent(cell.row, cell.col, GRIDN_HEADERSORT);
        if (!here)
            return;
        // Sorting moves whole rows, so no single cell's place is enough.
        Invalidate();
    }
    if (m_colHeadingSelects) {
        m_mouseMode = cell.col < m_fixedCols ? SelectingAll : SelectingCols;
        OnSelecting(cell);
    }
}

void CGridCtrl::OnFixedColumnClick(CCellID& cell)
{
    if (!IsValid(cell) || !m_rowHeadingSelects)
        return;
    m_mouseMode = cell.row < m_fixedRows ? SelectingAll : SelectingRows;
    OnSelecting(cell);
}

// --- moving ---

void CGridCtrl::OnMouseMove(UINT flags, CPoint point)
{
    const StillThere here(this);
    Forward(m_forwardMove, WM_MOUSEMOVE, point);
    if (!here)
        return;
    // The release was never seen, so the press is dropped without its effect.
    if (m_leftDown && !(flags & MK_LBUTTON)) // let go elsewhere
        EndPress();
    // This can only clear the flag: a right button pressed elsewhere and moved in does not count
    // as pressed here.
    m_rightDown &= (flags & MK_RBUTTON) != 0;
    // Once the pointer has left the pressed cell, the area is forgotten for good. Coming back, the
    // cell is found by its present place.
    if (m_leftDown && !m_leftDownArea.Has(point))
        m_leftDownArea.Leave();
    // Moves outside the window are left to OnTimer, which selects beyond the edges; only carried
    // cells are followed there.
    if (m_mouseMode != Dragging && !CRect(CPoint(), m_client).PtInRect(point))
        return;
    if (!m_leftDown || m_mouseMode == Idle) {
        LookForDivider(point);
        // LookForDivider may just have changed the mode, and no tip opens over a divider.
        if (m_mouseMode == Idle)
            Hover(point);
    } else if (IsValid(m_leftDownCell)) {
        // SelectingAll has no case, since there is nothing left to stretch to.
        switch (m_mouseMode) {
        case SelectingCols:
        case SelectingRows:
        case SelectingCells: SelectTo(PressedAt(point)); break;
        case SizingCol:
        case SizingRow: MoveSizingLine(m_mouseMode == SizingCol, point); break;
        case AboutToEdit:
        case AboutToDrag: DragFromSelected(point); return; // the grid may have ended while its cells were carried
        }
    }
}

// A hand that clicks is never quite still. Cells that cannot be carried are selected from here on.
void CGridCtrl::DragFromSelected(CPoint point)
{
    const CSize moved = point - m_leftDownPoint;
    const CCellID pressed = m_leftDownCell, over = PressedAt(point);
    if (m_dragAndDrop && IsCellSelected(pressed.row, pressed.col)) {
        // Both distances must stay below the system's for the press to count as still. With a drag
        // size of 4, a move by (3, 3) does nothing and one by (4, 0) begins the drag.
        if (abs(moved.cx) < GetSystemMetrics(SM_CXDRAG) && abs(moved.cy) < GetSystemMetrics(SM_CYDRAG))
            return;
        m_mouseMode = AboutToDrag;
        OnBeginDrag();
    } else if (over != pressed) {
        const StillThere here(this);
        // A press that was about to edit returned before it took the capture, so it is taken now
        // that the press becomes a selection.
        SetCapture();
        StartSelecting(false);
        if (here)
            SelectTo(over);
    }
}

void CGridCtrl::SelectTo(CCellID cell)
{
    // Moves within the focus cell are ignored, so the selection is renewed only when another cell
    // is reached.
    if (!IsValid(cell) || cell == m_focus)
        return;
    OnSelecting(cell);
    // The focus follows the pointer, but onto headings only while whole rows or columns are being
    // selected.
    if (!IsCellFixed(cell.row, cell.col) || m_mouseMode == SelectingCols || m_mouseMode == SelectingRows)
        SetFocusCell(cell);
}

void CGridCtrl::Hover(CPoint point)
{
    // A virtual grid that shows no title tips leaves before GetCell, which would ask its owner at
    // every move of the mouse.
    if (m_virtual && !m_titleTips)
        return;
    CCellID at = GetCellFromPt(point);
    // A merged heading speaks through its drawing cell. Merged columns were already mapped by
    // GetCellFromPt.
    if (const GV_MERGE* merge = MergeAt(at.row, at.col))
        at = merge->cell;
    CGridCellBase* cell = GetCell(at.row, at.col);
    if (!cell)
        return;
    cell->OnMouseOver();
    CRect whole;
    if ((!m_noteTips && !m_titleTips) || m_rightDown || cell->IsEditing() || !GetShownRect(at.row, at.col, whole)
        || !*ShownTip(*cell, whole))
        return;
    // The cell and its place on the screen are noted for RenewTitleTip, which compares them later.
    m_tipCell = at;
    m_tipPlace = whole;
    ClientToScreen(&m_tipPlace);
    CRect text = whole;
    if (!cell->GetTipTextRect(text))
        return;
    if (!m_tip) {
        m_tip = std::make_unique<CTitleTip>();
        m_tip->SetParentWnd(this);
    }
    // A note stands beside the pointer, 10 pixels to the right and below. A title tip lies over
    // the text itself, so that the cut text seems to run on.
    if (m_noteTips && *cell->GetTipText()) {
        const CRect beside(point + CSize(10, 10), text.Size());
        m_tip->Show2(beside, cell->GetTipText(), 0, whole, cell->GetFont(), m_tipTextColour, m_tipBackColour);
        cell->OnSetCursor();
    } else {
        m_tip->Show(text, ShownTip(*cell, whole), 0, whole, cell->GetFont(), m_tipTextColour, m_tipBackColour);
    }
}

LPCTSTR CGridCtrl::ShownTip(CGridCellBase& cell, const CRect& shown) const
{
    // The cell's own tip text comes first, then its full text if the cell cuts it off. The empty
    // string means no tip, which is what Hover tests for.
    return *cell.GetTipText() ? cell.GetTipText() : cell.CutsFigure(shown) ? cell.GetText() : "";
}

// Live values change under an open tip, rows move, columns are sized, and another page takes the grid's place.
void CGridCtrl::RenewTitleTip()
{
    const StillThere here(this);
    CGridCellBase* cell = GetCell(m_tipCell.row, m_tipCell.col);
    if (!here)
        return;
    CRect shown;
    if (cell && IsWindowVisible() && GetShownRect(m_tipCell.row, m_tipCell.col, shown)) {
        CRect place(shown);
        ClientToScreen(&place);
        // The same place and the same words: the tip stays as it is and does not flicker. As the
        // place is in screen points, a moved window counts as a change as well.
        if (place == m_tipPlace && m_tip->Text() == ShownTip(*cell, shown))
            return;
    }
    HideTitleTip();
    CPoint pointer;
    GetCursorPos(&pointer);
    ScreenToClient(&pointer);
    // A new tip is opened for whatever lies below the pointer now, which may be another cell or
    // none.
    if (IsWindowVisible() && CRect(CPoint(), m_client).PtInRect(pointer))
        Hover(pointer);
}

void CGridCtrl::HideTitleTip()
{
    if (m_tip)
        m_tip->Hide();
}

// --- letting go ---

void CGridCtrl::OnLButtonUp(UINT, CPoint point)
{
    const StillThere here(this);
    Default();
    if (!here)
        return;
    // Found before the message is forwarded, as the owner may move the rows when it hears of the
    // release.
    const CCellID released = PressedAt(point);
    Forward(m_forwardUp, WM_LBUTTONUP, point);
    // The flag is cleared before ReleaseCapture below, which leads to OnCaptureChanged at once.
    // With it still set, that would call EndPress and put the mode to Idle, and FinishPress would
    // no longer know what the press was for.
    if (!here || !std::exchange(m_leftDown, FALSE)) // pressed elsewhere, as on the list of a combo box
        return;
    ClipCursor(nullptr);
    ShowSizingLine(CRect());
    if (::GetCapture() == m_hWnd) {
        ReleaseCapture();
        StopSelectingTimer();
    }
    FinishPress(released, point);
    if (!here)
        return;
    m_mouseMode = Idle;
    SetCursor(LoadCursor(nullptr, IDC_ARROW));
    if (!IsValid(m_leftDownCell))
        return;
    // Posted, so the owner hears of the click only after this handler has returned. The direct
    // call below comes last because the grid is not touched after it.
    if (const HWND target = Listener())
        ::PostMessage(target, WM_COMMAND, MAKEWPARAM(GetDlgCtrlID(), BN_CLICKED), reinterpret_cast<LPARAM>(m_hWnd));
    if (m_notify)
        m_notify->LButtonClkNotify(this, m_leftDownCell.row, m_leftDownCell.col);
}

// Does what the press was for.
void CGridCtrl::FinishPress(CCellID released, CPoint point)
{
    const StillThere here(this);
    const CCellID focus = m_focus;
    switch (m_mouseMode) {
    case AboutToEdit: {
        if (focus != m_leftDownCell) // which has gone
            break;
        const CPoint inCell = PointIn(focus, point);
        EditFocusCell(inCell, VK_LBUTTON);
        CGridCellBase* cell = here ? GetCell(focus.row, focus.col) : nullptr;
        // If no editor has opened, the click is handed to the cell itself.
        if (cell && !cell->IsEditing()) // such as a link
            cell->OnClick(inCell);
        break;
    }
    case AboutToDrag: // it never began: a click on the selection ends it
        // The click is told while the cells are still selected; then the owner is warned of the
        // change and the selection is dropped.
        TellClick(focus, point);
        if (here)
            SendMessageToParent(m_leftDownCell.row, m_leftDownCell.col, GRIDN_SELCHANGING);
        if (!here)
            return;
        ResetSelectedRange();
        SelectionChanged(m_focus);
        break;
    case SizingCol:
    case SizingRow:
        if (IsValid(m_leftDownCell))
            EndSizing(m_mouseMode == SizingCol, point);
        break;
    default:
        // Letting go where there is no cell reports no changed selection, but the click is still
        // told. m_focus is read again for that, since the report may have moved it.
        if (IsValid(released))
            SelectionChanged(focus);
        if (here)
            TellClick(m_focus, point);
    }
}

// The focus cell hears where it was clicked, the owner which cell was pressed.
void CGridCtrl::TellClick(CCellID clicked, CPoint point)
{
    const StillThere here(this);
    // For a press outside the cells no cell hears of the click, while the owner still gets
    // NM_CLICK with the invalid cell.
    CGridCellBase* cell = IsValid(m_leftDownCell) ? GetCell(clicked.row, clicked.col) : nullptr;
    if (cell)
        cell->OnClick(PointIn(clicked, point));
    if (here)
        SendMessageToParent(m_leftDownCell.row, m_leftDownCell.col, NM_CLICK);
}

void CGridCtrl::StopSelectingTimer()
{
    // Emptied in the same step, because both the release and the loss of the capture come here.
    if (m_timer)
        KillTimer(std::exchange(m_timer, 0));
}

void CGridCtrl::OnCaptureChanged(CWnd* window)
{
    if (window == this)
        return;
    StopSelectingTimer();
    const bool selects = m_mouseMode == SelectingCells || m_mouseMode == SelectingRows || m_mouseMode == SelectingCols;
    const bool sizes = m_mouseMode == SizingCol || m_mouseMode == SizingRow;
    // A press that waits to edit or to drag is not ended by this.
    if (m_leftDown && (selects || sizes)) // taken away, as by a message box: the button's release goes elsewhere
        EndPress();
    else if (m_mouseMode == Dragging)
        m_mouseMode = Idle;
}

void CGridCtrl::EndPress()
{
    // Only the state of the press goes. Nothing is told to the owner, and a column or row being
    // sized keeps its old size, as EndSizing is not called.
    m_leftDown = FALSE;
    ClipCursor(nullptr);
    ShowSizingLine(CRect());
    m_mouseMode = Idle;
}

// --- double clicks, the right button, the wheel ---

void CGridCtrl::OnLButtonDblClk(UINT, CPoint point)
{
    // A second press inside the first one's area keeps the noted cell. Otherwise, after a first
    // click that sorted the rows, it would mean whichever record has moved below the pointer.
    if (!m_leftDownArea.Has(point))
        NotePress(point, m_leftDownCell, m_leftDownArea);
    const CCellID at = m_leftDownCell;
    if (!IsValid(at))
        return;
    const StillThere here(this);
    // The release that follows a double click goes through OnLButtonUp like any other and needs to
    // find a press.
    m_leftDown = TRUE;
    if (m_mouseMode == Idle)
        LookForDivider(point);
    if (m_mouseMode == OverColDivider || m_mouseMode == OverRowDivider) {
        if (!FitToDivider(m_mouseMode == OverColDivider, at, point))
            return;
    } else if (m_mouseMode == Idle) {
        const CPoint inCell = PointIn(at, point);
        // Only a scrolling cell is edited, and only over its text; the cell and the owner hear of
        // the double click in either case.
        if (!IsCellFixed(at.row, at.col) && IsOverText(at, inCell))
            OnEditCell(at.row, at.col, inCell, VK_LBUTTON);
        if (here)
            TellDoubleClick(inCell);
    }
    if (here)
        Default();
}

// Whoever hears of it first may take the record away.
void CGridCtrl::TellDoubleClick(CPoint inCell)
{
    const StillThere here(this);
    // A reference, so that what the calls below do to the pressed cell is seen. That is why it is
    // tested again after each of them.
    const CCellID& clicked = m_leftDownCell;
    if (CGridCellBase* cell = GetCell(clicked.row, clicked.col))
        cell->OnDblClick(inCell);
    if (!here || !IsValid(clicked))
        return;
    // Read before the owner is told, so that the last call can still pass the text the user
    // clicked.
    const CString text = GetItemText(clicked.row, clicked.col);
    if (here)
        SendMessageToParent(clicked.row, clicked.col, NM_DBLCLK);
    if (here && IsValid(clicked) && m_notify)
        m_notify->LButtonDblClkNotify(this, text, clicked.row, clicked.col);
}

void CGridCtrl::OnRButtonDown(UINT, CPoint point)
{
    m_rightDown = TRUE;
    NotePress(point, m_rightDownCell, m_rightDownArea);
    Default();
}

// Moves the focus and leaves the selection; a heading stands for its first cell.
void CGridCtrl::OnRButtonUp(UINT, CPoint point)
{
    const StillThere here(this);
    m_rightDown = FALSE;
    Default(); // may open the host's menu
    if (!here)
        return;
    // If the button was let go outside the pressed cell, the cell below the pointer now counts.
    if (!m_rightDownArea.Has(point))
        NotePress(point, m_rightDownCell, m_rightDownArea);
    m_rightDownArea.Leave();
    if (!FinishEdit())
        return;
    m_interrupted = {};
    const CCellID at = m_rightDownCell;
    if (!IsValid(at)) {
        SendMessageToParent(-1, -1, NM_RCLICK);
        return;
    }
    // The focus is taken away first, so that setting it below is a change even for the cell that
    // had it.
    SetFocusCell(-1, -1);
    // With one fixed row, a click on heading (0, 4) puts the focus on (1, 4). The cell and the
    // owner are still told of the heading itself.
    SetFocusCell(std::max(at.row, m_fixedRows), std::max(at.col, m_fixedCols));
    if (CGridCellBase* cell = GetCell(at.row, at.col))
        cell->OnRClick(GetPointClicked(at.row, at.col, point));
    if (here)
        SendMessageToParent(at.row, at.col, NM_RCLICK);
}

BOOL CGridCtrl::OnMouseWheel(UINT, short delta, CPoint)
{
    const bool pages = m_wheelLines == static_cast<int>(WHEEL_PAGESCROLL);
    // A full notch of 120 at 3 lines gives 3 steps, and 40 gives 1. With 30 the division yields 0
    // and nothing scrolls; the rest is not carried over. Positive means up.
    const int steps = pages ? delta / WHEEL_DELTA : delta * m_wheelLines / WHEEL_DELTA;
    const UINT code = pages ? (steps > 0 ? SB_PAGEUP : SB_PAGEDOWN) : (steps > 0 ? SB_LINEUP : SB_LINEDOWN);
    // Each step is a message of its own and is posted, so the scrolling happens after this handler
    // has returned.
    for (int i = 0; i < std::abs(steps); ++i)
        PostMessage(WM_VSCROLL, code);
    return static_cast<BOOL>(Default());
}
