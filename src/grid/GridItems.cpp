// Reading and changing cells without touching cell objects.

#include "grid/GridCtrl.h"

BOOL CGridCtrl::SetItem(const GV_ITEM* item)
{
    // A virtual grid refuses, as it has no cell that could keep the values.
    CGridCellBase* cell = item && !m_virtual ? GetCell(item->row, item->col) : nullptr;
    if (!cell)
        return FALSE;
    // Marked before the fields are set, so that a state in the item has the last word: with
    // GV_MASK_STATE the item's flags replace what was set here, the modified flag among them.
    MarkModified(*cell, item->col);
    const UINT mask = item->mask;
    if (mask & GV_MASK_TEXT)
        cell->SetText(item->text);
    if (mask & GV_MASK_PARAM)
        cell->SetData(item->data);
    if (mask & GV_MASK_IMAGE)
        cell->SetImage(item->image);
    if (mask & GV_MASK_STATE) {
        // The selection is held twice, in m_selected and as a flag of the cell. IsCellSelected
        // reads the first and GetItemState the second, so both are set together.
        m_selected.Set(item->row, item->col, item->state & GV_STATE_SELECTED);
        cell->SetState(item->state);
    }
    if (mask & GV_MASK_FORMAT)
        cell->SetFormat(item->format);
    if (mask & GV_MASK_BKCLR)
        cell->SetBackClr(item->backColour);
    if (mask & GV_MASK_FGCLR)
        cell->SetTextClr(item->textColour);
    if (mask & GV_MASK_FONT)
        cell->SetFont(&item->font);
    if (mask & GV_MASK_MARGIN)
        cell->SetMargin(item->margin);
    if (mask & GV_MASK_ALIGN)
        cell->SetTextAlign(item->textAlign);
    if (mask & GV_MASK_SELBKCLR)
        cell->SetSelBkClr(item->selectedBackColour);
    if (mask & GV_MASK_SELFGCLR)
        cell->SetSelFgClr(item->selectedTextColour);
    if (mask & GV_MASK_ALPHA)
        cell->SetAlpha(item->alpha);
    if (mask & GV_MASK_TIPTEXT)
        cell->SetTipText(item->tipText);
    // Wrapping waits until all fields are in, as it needs the final text and font. If the grid is
    // gone afterwards the answer is still TRUE, for the cell had been changed, and no member may
    // be touched any more.
    if (m_wrapping) {
        const Remains here(*this);
        AutoLineWrapByCell(item->row, item->col, nullptr);
        if (!here)
            return TRUE;
    }
    ShowChange(item->row, item->col);
    return TRUE;
}

BOOL CGridCtrl::GetItem(GV_ITEM* item)
{
    // Reading is allowed in virtual mode too, unlike SetItem. Fields that the mask does not name
    // keep what the caller had in them.
    CGridCellBase* cell = item ? GetCell(item->row, item->col) : nullptr;
    if (!cell)
        return FALSE;
    const UINT mask = item->mask;
    if (mask & GV_MASK_TEXT)
        item->text = cell->GetText();
    if (mask & GV_MASK_PARAM)
        item->data = cell->GetData();
    if (mask & GV_MASK_IMAGE)
        item->image = cell->GetImage();
    if (mask & GV_MASK_STATE)
        item->state = cell->GetState();
    if (mask & GV_MASK_FORMAT)
        item->format = cell->GetFormat();
    if (mask & GV_MASK_BKCLR)
        item->backColour = cell->GetBackClr();
    if (mask & GV_MASK_FGCLR)
        item->textColour = cell->GetTextClr();
    // A cell without a font of its own to give leaves the font in the item as the caller passed
    // it.
    if (const LOGFONT* font = mask & GV_MASK_FONT ? cell->GetFont() : nullptr)
        item->font = *font;
    if (mask & GV_MASK_MARGIN)
        item->margin = cell->GetMargin();
    if (mask & GV_MASK_ALIGN)
        item->textAlign = cell->GetTextAlign();
    if (mask & GV_MASK_SELBKCLR)
        item->selectedBackColour = cell->GetSelBkClr();
    if (mask & GV_MASK_SELFGCLR)
        item->selectedTextColour = cell->GetSelFgClr();
    if (mask & GV_MASK_ALPHA)
        item->alpha = cell->GetAlpha();
    if (mask & GV_MASK_TIPTEXT)
        item->tipText = cell->GetTipText();
    return TRUE;
}

// --- one property ---

// Changes a cell that exists; in virtual mode none does.
template <class Change> BOOL CGridCtrl::ChangeCell(int row, int col, Change change)
{
    // The cell is looked up anew for each change, and nothing is repainted here. That makes this
    // the way for changes that do not show, and the base of ChangeLook for those that do.
    CGridCellBase* cell = m_virtual ? nullptr : GetCell(row, col);
    if (!cell)
        return FALSE;
    change(cell);
    return TRUE;
}

// The same for what can be seen.
template <class Change> BOOL CGridCtrl::ChangeLook(int row, int col, Change change)
{
    if (!ChangeCell(row, col, change))
        return FALSE;
    ShowChange(row, col);
    return TRUE;
}

// A cell that is scrolled off sideways may still give its row another height.
void CGridCtrl::ShowChange(int row, int col)
{
    // InvalidateCellRect answers FALSE when the cell has no place on the screen, and only then is
    // the row wrapped from here. The sizes are renewed only if WrapRow reports a change, and rows
    // out of view are left alone.
    if (!InvalidateCellRect(row, col) && m_wrapping && m_redraw && IsWindow(m_hWnd) && RowLane().IsInView(row)
        && WrapRow(row))
        SizesChanged();
}

BOOL CGridCtrl::SetItemText(int row, int col, LPCSTR text)
{
    // SetModified looks the same cell up again and flags it. It runs inside the change, so the
    // text and the flag are both in place before ShowChange asks for the repainting.
    return ChangeLook(row, col, [&](CGridCellBase* cell) { cell->SetText(text), SetModified(TRUE, row, col); });
}

BOOL CGridCtrl::SetItemTextFmt(int row, int col, LPCSTR format, ...)
{
    CString text;
    va_list arguments;
    va_start(arguments, format);
    text.FormatV(format, arguments);
    va_end(arguments);
    return SetItemText(row, col, text);
}

BOOL CGridCtrl::SetItemTextFmtID(int row, int col, UINT stringId, ...)
{
    CString format, text;
    // A string that is not in the resources leaves the cell as it is.
    if (!format.LoadString(stringId))
        return FALSE;
    va_list arguments;
    va_start(arguments, stringId);
    text.FormatV(format, arguments);
    va_end(arguments);
    return SetItemText(row, col, text);
}

BOOL CGridCtrl::SetItemData(int row, int col, LPARAM data)
{
    // The caller's value is not drawn, so this goes through ChangeCell and asks for no repainting
    // of the cell.
    return ChangeCell(row, col, [&](CGridCellBase* cell) { cell->SetData(data), SetModified(TRUE, row, col); });
}

BOOL CGridCtrl::SetItemImage(int row, int col, int image)
{
    return ChangeLook(row, col, [&](CGridCellBase* cell) { cell->SetImage(image), SetModified(TRUE, row, col); });
}

// Format, colours and font set one by one do not mark the cell as modified, while SetItem marks it
// whatever the mask says.
BOOL CGridCtrl::SetItemFormat(int row, int col, UINT format)
{
    return ChangeLook(row, col, [&](CGridCellBase* cell) { cell->SetFormat(format); });
}

BOOL CGridCtrl::SetItemBkColour(int row, int col, COLORREF colour)
{
    return ChangeLook(row, col, [&](CGridCellBase* cell) { cell->SetBackClr(colour); });
}

BOOL CGridCtrl::SetItemFgColour(int row, int col, COLORREF colour)
{
    return ChangeLook(row, col, [&](CGridCellBase* cell) { cell->SetTextClr(colour); });
}

BOOL CGridCtrl::SetItemFont(int row, int col, const LOGFONT* font)
{
    return ChangeLook(row, col, [&](CGridCellBase* cell) { cell->SetFont(font); });
}

// Which cells are selected is kept beside them, also in virtual mode.
BOOL CGridCtrl::SetItemState(int row, int col, UINT state)
{
    if (!IsValid(row, col))
        return FALSE;
    m_selected.Set(row, col, state & GV_STATE_SELECTED);
    // In virtual mode this is FALSE although the selection was taken over and is repainted below.
    // The answer tells whether a cell object changed, not whether the call had an effect.
    const BOOL changed = ChangeCell(row, col, [&](CGridCellBase* cell) { cell->SetState(state); });
    ShowChange(row, col);
    return changed;
}

CString CGridCtrl::GetItemText(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetText() : "";
}

LPARAM CGridCtrl::GetItemData(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetData() : 0;
}

int CGridCtrl::GetItemImage(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    // Without a cell the answer is -1, because 0 is the first picture of an image list.
    return cell ? cell->GetImage() : -1;
}

UINT CGridCtrl::GetItemState(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetState() : 0;
}

UINT CGridCtrl::GetItemFormat(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetFormat() : 0;
}

COLORREF CGridCtrl::GetItemBkColour(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetBackClr() : 0;
}

COLORREF CGridCtrl::GetItemFgColour(int row, int col) const
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell ? cell->GetTextClr() : 0;
}

const LOGFONT* CGridCtrl::GetItemFont(int row, int col)
{
    const CGridCellBase* cell = GetCell(row, col);
    // Where there is no cell, the font comes from the default cell for that area, chosen by
    // whether the row and the column are fixed.
    return (cell ? cell : GetDefaultCell(row < m_fixedRows, col < m_fixedCols))->GetFont();
}

BOOL CGridCtrl::IsItemEditing(int row, int col)
{
    const CGridCellBase* cell = GetCell(row, col);
    return cell && cell->IsEditing();
}

BOOL CGridCtrl::IsCellEditable(int row, int col) const
{
    const Remains here(*this);
    // The order matters: asking for the state may call the owner of a virtual grid, who may end
    // the grid, so whether it is still here is tested last.
    return m_editable && !(GetItemState(row, col) & GV_STATE_READONLY) && here;
}

BOOL CGridCtrl::IsCellSelected(int row, int col) const
{
    // When selecting is switched off no cell counts as selected, even if m_selected still holds
    // some.
    if (!m_selectable)
        return FALSE;
    return m_selected.Has(row, col);
}

// --- what changed ---

// A change to the sorted column, or to the grid as a whole, ends the order.
void CGridCtrl::SetModified(BOOL modified, int row, int col)
{
    if (col < 0 || col == m_sortColumn)
        ShowSortColumn(-1);
    // One negative index is enough to mean the whole grid; then only m_modified is set here, and
    // no single cell is marked.
    if (row < 0 || col < 0)
        m_modified = modified;
    else if (modified)
        ChangeCell(row, col, [&](CGridCellBase* cell) { MarkModified(*cell, col); });
    else
        ChangeCell(row, col, [](CGridCellBase* cell) { cell->SetState(cell->GetState() & ~GV_STATE_MODIFIED); });
    // As long as the grid counts as modified, the flags of the other cells stay. Clearing a single
    // cell therefore leaves m_modified set, while clearing the whole grid goes on to take the flag
    // from every cell.
    if (m_modified)
        return;
    // Places without a cell are null and are passed over.
    for (const auto& cells : m_rows)
        for (CGridCellBase* cell : cells)
            if (cell)
                cell->SetState(cell->GetState() & ~GV_STATE_MODIFIED);
}

void CGridCtrl::MarkModified(CGridCellBase& cell, int col)
{
    // SetItem comes here with the sorted column still noted, so the change is reported to
    // OnSortedCellChanged. Through SetModified the columns no longer match, because it has already
    // put m_sortColumn to -1.
    if (col == m_sortColumn)
        OnSortedCellChanged();
    m_modified = TRUE;
    cell.SetState(cell.GetState() | GV_STATE_MODIFIED);
}

BOOL CGridCtrl::GetModified(int row, int col)
{
    return row < 0 || col < 0 ? m_modified : (GetItemState(row, col) & GV_STATE_MODIFIED) != 0;
}

void CGridCtrl::SetSortColumn(int col)
{
    // This outlives the arrow. A later change in the column takes m_sortColumn away, yet the next
    // click on the same heading still turns the direction instead of starting over.
    m_lastSorted = col;
    ShowSortColumn(col);
}

void CGridCtrl::ShowSortColumn(int col)
{
    if (col == m_sortColumn)
        return;
    // The new column is stored before the two headings are invalidated. Going from 2 to 5 repaints
    // both, one to lose the arrow and one to gain it; -1 stands for no column and is skipped.
    const int old = std::exchange(m_sortColumn, col);
    for (const int heading : {old, col})
        if (heading >= 0)
            InvalidateCellRect(m_arrowRow, heading);
}

// --- merges ---

// Merged fixed cells keep within the corner, beside the rows or above the columns.
bool CGridCtrl::IsInOneFixedArea(const CCellRange& cells) const
{
    const int lastRow = GetRowCount() - 1, lastCol = GetColumnCount() - 1;
    // The corner, the cells beside the scrolling rows, and those above the scrolling columns.
    const CCellRange areas[] = {{0, 0, m_fixedRows - 1, m_fixedCols - 1},
                                {m_fixedRows, 0, lastRow, m_fixedCols - 1},
                                {0, m_fixedCols, m_fixedRows - 1, lastCol}};
    // A range lies inside an area if cutting it to the area changes nothing. With two fixed rows
    // and one fixed column, cells (0, 0) to (0, 2) are refused: the corner keeps only (0, 0) of
    // them and the column headings only (0, 1) to (0, 2).
    return std::ranges::any_of(areas, [&](const CCellRange& area) { return area.Intersect(cells) == cells; });
}

BOOL CGridCtrl::MergeFixedCells(CCellRange range, CCellID drawer)
{
    // The area is tested before m_merges is asked, so a refused range leaves neither a merge nor a
    // changed m_structure behind.
    if (!IsInOneFixedArea(range) || !m_merges.MergeFixed(range, drawer))
        return FALSE;
    ++m_structure;
    Refresh();
    return TRUE;
}

BOOL CGridCtrl::MergeFixedCells(int minRow, int minCol, int maxRow, int maxCol, int row, int col)
{
    return MergeFixedCells(CCellRange(minRow, minCol, maxRow, maxCol), CCellID(row, col));
}

BOOL CGridCtrl::MergeNonFixedColumn(int first, int last)
{
    // At least two columns are needed, all of them scrolling ones. The merge holds for every row
    // below the headings, so no rows are given.
    if (first < m_fixedCols || first >= last || last >= GetColumnCount() || !m_merges.MergeColumns({first, last}))
        return FALSE;
    ++m_structure;
    Refresh();
    return TRUE;
}

void CGridCtrl::UnMergeAllFixedCells()
{
    m_merges.SplitAllFixed();
    ++m_structure;
    Refresh();
}

// Merges outlast the cells that they were made for. One that lost its drawing cell, or reaches where it could not have
// been made, leaves its cells to themselves.
const GV_MERGE* CGridCtrl::MergeAt(int row, int col) const
{
    const GV_MERGE* merge = IsCellFixed(row, col) ? m_merges.Fixed(row, col) : nullptr;
    // The range is judged as far as it still exists: a merge of rows 1 to 10 in a grid that shrank
    // to 6 rows is tested as rows 1 to 5. The drawing cell must exist uncut.
    return merge && IsValid(merge->cell) && IsInOneFixedArea(merge->range.Intersect(GetCellRange())) ? merge : nullptr;
}

const CellMerges::Columns* CGridCtrl::MergedColumnsAt(int row, int col) const
{
    const CellMerges::Columns* merged = IsCellFixed(row, col) ? nullptr : m_merges.Of(col);
    // Merged columns are not cut to the grid like that. They are drawn by their last one, so if it
    // is gone the merge is ignored as a whole. It is also ignored when the fixed columns have
    // grown into it.
    return merged && merged->first >= m_fixedCols && merged->last < GetColumnCount() ? merged : nullptr;
}

// --- the default cells ---

void CGridCtrl::SetFixedTextColor(COLORREF colour)
{
    // The three default cells with at least one index set are those of the headings; [0][0]
    // belongs to the scrolling cells and is left out. Nothing is repainted here.
    for (CGridDefaultCell* cell : {&m_defaults[1][0], &m_defaults[0][1], &m_defaults[1][1]})
        cell->SetTextClr(colour);
}

void CGridCtrl::SetFixedBkColor(COLORREF colour)
{
    for (CGridDefaultCell* cell : {&m_defaults[1][0], &m_defaults[0][1], &m_defaults[1][1]})
        cell->SetBackClr(colour);
}

void CGridCtrl::SetDefCellMargin(int margin)
{
    ChangeDefaults([&](CGridDefaultCell& cell) { cell.SetMargin(margin); });
}

void CGridCtrl::SetDefCellHeight(int height)
{
    ChangeDefaults([&](CGridDefaultCell& cell) { cell.SetHeight(height); });
}

void CGridCtrl::SetDefCellWidth(int width)
{
    ChangeDefaults([&](CGridDefaultCell& cell) { cell.SetWidth(width); });
}
