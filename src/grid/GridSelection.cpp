// The focus cell and the selected cells.

#include "grid/GridCtrl.h"

#include <optional>

// --- the focus cell ---

CCellID CGridCtrl::SetFocusCell(CCellID cell)
{
    // Answers the cell that had the focus before, also when nothing changes.
    if (cell == m_focus)
        return m_focus;
    // -1 stands for no focus and goes through as it is. Other rows are raised to the first one
    // that is not fixed, so with 2 fixed rows row 0 becomes row 2.
    if (cell.row != -1)
        cell.row = std::max(cell.row, m_fixedRows);
    if (cell.col != -1)
        cell.col = std::max(cell.col, m_fixedCols);
    return MoveFocus(DrawingCell(cell));
}

// Unlike SetFocusCell it lets the focus onto fixed cells, which SetCrossSelectedRange makes use
// of. A cell outside the grid takes the focus away.
CCellID CGridCtrl::MoveFocus(CCellID cell)
{
    if (!IsValid(cell))
        cell = CCellID();
    // m_focus changes before the repaints, so that a cell painted meanwhile already goes by the
    // new focus.
    const CCellID old = std::exchange(m_focus, cell);
    if (old != cell) {
        ShowFocus(old, cell, false);
        ShowFocus(cell, old, true);
    }
    return old;
}

// Repaints a cell that got or lost the focus, and the headings that this changes.
void CGridCtrl::ShowFocus(const CCellID& cell, const CCellID& other, bool focused)
{
    if (!IsValid(cell))
        return;
    // In virtual mode no cell holds this state: RequestCell derives it from m_focus each time.
    if (CGridCellBase* held = m_virtual ? nullptr : GetCell(cell.row, cell.col))
        held->SetState(focused ? held->GetState() | GV_STATE_FOCUSED : held->GetState() & ~GV_STATE_FOCUSED);
    RedrawCell(cell);
    ShowInHeadings(cell, other);
}

// From (3, 2) to (3, 5) just the column headings of 2 and 5 need paint, for the row heading looks
// the same. An empty `other` differs on both sides and so repaints both kinds.
void CGridCtrl::ShowInHeadings(const CCellID& cell, const CCellID& other)
{
    if (!m_trackFocus)
        return;
    for (int row = 0; cell.col != other.col && row < m_fixedRows; ++row)
        RedrawCell(row, cell.col);
    for (int col = 0; cell.row != other.row && col < m_fixedCols; ++col)
        RedrawCell(cell.row, col);
}

// --- selected cells ---

// Repaints the cells in view that this changes: at once when asked to, else with the next paint.
void CGridCtrl::Select(CellSet cells, BOOL atOnce)
{
    // The old set is kept to compare with, so that only cells whose state differs are repainted.
    const CellSet before = std::exchange(m_selected, std::move(cells));
    if (!IsWindow(m_hWnd))
        return;
    std::optional<CClientDC> dc;
    if (atOnce)
        dc.emplace(this);
    CCellID shown; // draws the cell at hand, and perhaps those beside it
    const auto show = [&](int row, int col) {
        // A merged area is drawn by its one cell, so that cell's state decides for all of it.
        const GV_MERGE* merge = MergeAt(row, col);
        const CCellID cell = merge ? merge->cell : DrawingCell({row, col});
        // `shown` keeps the last cell repainted, which spares neighbours that it draws too a
        // second paint.
        if (cell == shown || before.Has(cell.row, cell.col) == m_selected.Has(cell.row, cell.col))
            return;
        shown = cell;
        dc ? RedrawCell(cell, &*dc) : InvalidateCellRect(cell);
    };
    for (const CCellRange& group : CellsInView())
        for (int row = group.GetMinRow(); row <= group.GetMaxRow(); ++row)
            for (int col = group.GetMinCol(); col <= group.GetMaxCol(); ++col)
                show(row, col);
}

// Fixed cells stay out of it unless they are selected like others.
CCellRange CGridCtrl::Selectable(const CCellRange& range) const
{
    if (m_fixedCellsSelect)
        return range;
    // A bound of -1 must stay, since SetSelectedRange clears the selection by it. With 1 fixed
    // row, 0 to 5 becomes 1 to 5.
    const auto raise = [](int bound, int fixed) { return bound >= 0 ? std::max(bound, fixed) : bound; };
    return {raise(range.GetMinRow(), m_fixedRows), raise(range.GetMinCol(), m_fixedCols),
            raise(range.GetMaxRow(), m_fixedRows), raise(range.GetMaxCol(), m_fixedCols)};
}

void CGridCtrl::SetSelectedRange(const CCellRange& range, BOOL forceRepaint, BOOL selectCells)
{
    SetSelectedRange(range.GetMinRow(), range.GetMinCol(), range.GetMaxRow(), range.GetMaxCol(), forceRepaint,
                     selectCells);
}

void CGridCtrl::SetSelectedRange(int minRow, int minCol, int maxRow, int maxCol, BOOL forceRepaint, BOOL selectCells)
{
    if (!m_selectable)
        return;
    const CCellRange range = Selectable({minRow, minCol, maxRow, maxCol});
    const bool adds = !GetSingleRowSelection() && minRow >= 0 && minCol >= 0 && maxRow >= 0 && maxCol >= 0;
    // Selecting starts from m_selectedBefore and not from the present cells, so a drag that goes
    // back gives up what it leaves: after rows 2 to 6, rows 2 to 4 drop 5 and 6. Negative bounds
    // or single row selection start from nothing, and deselecting takes from the present cells.
    CellSet cells = !selectCells ? m_selected : adds ? m_selectedBefore : CellSet();
    // m_selectedBefore may date from a time when the grid had more rows or columns.
    cells.Trim(GetRowCount(), GetColumnCount());
    if (IsValid(range))
        cells.Set(range, selectCells);
    Select(std::move(cells), forceRepaint);
}

// A cell's whole row and whole column.
void CGridCtrl::SetCrossSelectedRange(CCellID cell, BOOL postMessage, BOOL forceRepaint, BOOL selectCells)
{
    if ((!m_selectable && !m_listMode) || !cell.IsValid())
        return;
    const CCellRange all = Selectable(GetCellRange());
    // Selecting replaces the whole selection here; m_selectedBefore plays no part.
    CellSet cells = selectCells ? CellSet() : m_selected;
    for (const CCellRange& line : {CCellRange(cell.row, 0, cell.row, GetColumnCount() - 1),
                                   CCellRange(0, cell.col, GetRowCount() - 1, cell.col)})
        if (const CCellRange own = line.Intersect(all); own.IsValid())
            cells.Set(own, selectCells);
    Select(std::move(cells), forceRepaint);
    MoveFocus(cell);
    if (m_crossWindow && postMessage)
        ::PostMessage(m_crossWindow, m_crossMessage, cell.row, cell.col);
}

// Negative bounds make SetSelectedRange put an empty set in place, but just while m_selectable is
// on.
void CGridCtrl::ResetSelectedRange()
{
    m_selectedBefore = {};
    SetSelectedRange(-1, -1, -1, -1);
    SetFocusCell(-1, -1);
}

// One reset on each side, because SetSelectedRange does nothing while selection is off: turning
// off is served by the first, turning on by the second.
void CGridCtrl::EnableSelection(BOOL on)
{
    ResetSelectedRange();
    m_selectable = on;
    ResetSelectedRange();
}

void CGridCtrl::SetListMode(BOOL on)
{
    ResetSelectedRange();
    SetSortColumn(-1);
    m_listMode = on;
    m_rowHeadingSelects = FALSE;
    Refresh();
}

// --- by row, by column, by range ---

void CGridCtrl::SelectRows(int row)
{
    if (row < GetRowCount()) {
        // SetFocusCell repaints the old focus cell. The new one is set directly, as SetFocusCell
        // would raise column 0 past the fixed columns.
        SetFocusCell(-1, -1);
        m_focus = CCellID(row, 0);
        ShowInHeadings(m_focus, CCellID());
    }
    SetSelectedRange(row, 0, row, GetColumnCount() - 1, TRUE);
}

void CGridCtrl::SelectColumn(int col)
{
    if (col < GetColumnCount()) {
        SetFocusCell(-1, -1);
        m_focus = CCellID(0, col);
        ShowInHeadings(m_focus, CCellID());
    }
    SetSelectedRange(0, col, GetRowCount() - 1, col, TRUE);
}

void CGridCtrl::SelectAllCells()
{
    SetSelectedRange(m_fixedRows, m_fixedCellsSelect ? 0 : m_fixedCols, GetRowCount() - 1, GetColumnCount() - 1);
}

void CGridCtrl::SelectColumns(CCellID cell, BOOL forceRepaint, BOOL selectCells)
{
    if (!IsValid(cell) || cell.col < m_fixedCols)
        return;
    // The anchor may lie on either side: from column 5 back to 2 gives 2 to 5.
    const int from = m_singleCol ? cell.col : m_anchor.col;
    SetSelectedRange(m_fixedRows, std::min(from, cell.col), GetRowCount() - 1, std::max(from, cell.col), forceRepaint,
                     selectCells);
}

void CGridCtrl::SelectRows(CCellID cell, BOOL forceRepaint, BOOL selectCells)
{
    if (!IsValid(cell) || cell.row < m_fixedRows)
        return;
    const int from = GetSingleRowSelection() ? cell.row : m_anchor.row;
    SetSelectedRange(std::min(from, cell.row), m_fixedCellsSelect ? 0 : m_fixedCols, std::max(from, cell.row),
                     GetColumnCount() - 1, forceRepaint, selectCells);
}

void CGridCtrl::SelectCells(CCellID cell, BOOL forceRepaint, BOOL selectCells)
{
    // Over fixed cells the selection stays as the last call left it.
    if (!IsValid(cell) || IsCellFixed(cell.row, cell.col))
        return;
    SetSelectedRange(std::min(m_anchor.row, cell.row), std::min(m_anchor.col, cell.col),
                     std::max(m_anchor.row, cell.row), std::max(m_anchor.col, cell.col), forceRepaint, selectCells);
}

// Selects up to a cell in the way that the mouse, or a key for the time being, has chosen.
void CGridCtrl::OnSelecting(const CCellID& cell)
{
    if (!m_selectable)
        return;
    switch (m_mouseMode) {
    case SelectingAll: SelectAllCells(); break;
    case SelectingCols: SelectColumns(cell); break;
    case SelectingRows:
        if (m_crossSelection && m_listMode)
            SetCrossSelectedRange(cell, TRUE);
        else
            SelectRows(cell);
        break;
    case SelectingCells: SelectCells(cell); break;
    }
}

void CGridCtrl::OnEditSelectAll()
{
    const StillThere here(this);
    SendMessageToParent(m_leftDownCell.row, m_leftDownCell.col, GRIDN_SELCHANGING);
    // The parent may have destroyed the grid during the notice, so no member may be touched before
    // this test.
    if (!here)
        return;
    SelectAllCells();
    SelectionChanged(m_focus);
}

void CGridCtrl::OnUpdateEditSelectAll(CCmdUI* command) { command->Enable(m_selectable); }
