// The cells that a grid holds: every row one for every column. In virtual mode there are none, and the owner is asked.

#include "grid/GridCtrl.h"

// Makes, replaces and deletes the cells, which m_rows holds by pointer and owns: DestroyCell
// deletes one and takes it out of the selection. The cells in m_rows must agree in number with
// m_rowAxis and m_colAxis, so adding a row or columns is undone when memory fails halfway.
// CreateCell gives new cells their place, fixed state and format. In virtual mode m_rows stays
// empty, only the axes change, and RequestCell fills one shared cell with the owner's answer.
void CGridCtrl::AddRow(int row, int height)
{
    if (m_virtual) {
        m_rowAxis.Insert(row, height);
        return;
    }
    struct NewRow // its cells go with it unless the grid takes them
    {
        ~NewRow()
        {
            for (CGridCellBase* cell : cells)
                delete cell;
        }
        std::vector<CGridCellBase*> cells;
    } made;
    // Room comes first, so that push_back cannot fail and lose the cell just made.
    made.cells.reserve(GetColumnCount());
    for (int col = 0; col < GetColumnCount(); ++col)
        made.cells.push_back(CreateCell(row, col));
    const auto place = m_rows.emplace(m_rows.begin() + row);
    try {
        // Both must have the same number of rows, so the empty row goes again if the axis cannot
        // grow.
        m_rowAxis.Insert(row, height);
    } catch (...) {
        m_rows.erase(place);
        throw;
    }
    place->swap(made.cells);
}

void CGridCtrl::DropRowsFrom(int first)
{
    for (int row = first; row < static_cast<int>(m_rows.size()); ++row)
        for (int col = 0; col < GetColumnCount(); ++col)
            DestroyCell(row, col);
    // Without std::min, a `first` beyond the end would add empty rows: with 5 rows and a `first`
    // of 8, 5 stay. The axis is left to the caller.
    m_rows.resize(std::min<size_t>(m_rows.size(), first));
}

// New columns in front of one, with a cell in every row: all of it, or nothing when memory fails.
void CGridCtrl::AddColumns(int col, int count, int width)
{
    try {
        for (size_t row = 0; row < m_rows.size(); ++row) {
            auto& cells = m_rows[row];
            if (const size_t needed = cells.size() + count; needed > cells.capacity())
                cells.reserve(std::max(needed, cells.size() * 3 / 2)); // columns may come one by one
            for (int i = 0; i < count; ++i)
                cells.insert(cells.begin() + col + i, CreateCell(static_cast<int>(row), col + i));
        }
        // The axis comes last, so that GetColumnCount still gives the old number when something
        // fails.
        m_colAxis.Insert(col, width, count);
    } catch (...) {
        for (auto& cells : m_rows) {
            // Of 5 columns with 3 more wanted at 2, a row that got 2 of them has 7 cells: 7 - 5 =
            // 2 are deleted from column 2 on. Rows not reached yet give 0.
            const auto first = cells.begin() + col, end = first + (cells.size() - GetColumnCount());
            std::for_each(first, end, [](CGridCellBase* cell) { delete cell; });
            cells.erase(first, end);
        }
        throw;
    }
}

void CGridCtrl::RemoveColumns(int col, int count)
{
    for (size_t row = 0; row < m_rows.size(); ++row) {
        for (int i = 0; i < count; ++i)
            DestroyCell(static_cast<int>(row), col + i);
        m_rows[row].erase(m_rows[row].begin() + col, m_rows[row].begin() + col + count);
    }
    // From the back, so that the numbers of those still to go do not move.
    for (int i = 0; i < count; ++i)
        m_colAxis.Remove(col + count - 1 - i);
}

CGridCellBase* CGridCtrl::CreateCell(int row, int col)
{
    auto* cell = static_cast<CGridCellBase*>(m_cellClass->CreateObject());
    if (!cell)
        return nullptr;
    cell->SetGrid(this);
    cell->SetCoords(row, col);
    const bool fixedRow = row < m_fixedRows, fixedCol = col < m_fixedCols;
    if (fixedRow || fixedCol)
        cell->SetState(cell->GetState() | GV_STATE_FIXED | (fixedRow ? GV_STATE_FIXEDROW : 0)
                       | (fixedCol ? GV_STATE_FIXEDCOL : 0));
    cell->SetFormat(m_defaults[fixedRow][fixedCol].GetFormat());
    return cell;
}

void CGridCtrl::DestroyCell(int row, int col)
{
    // The selection is kept by place and would else pass to whatever cell comes there.
    m_selected.Set(row, col, false);
    delete std::exchange(m_rows[row][col], nullptr);
}

BOOL CGridCtrl::SetCell(int row, int col, CGridCellBase* cell)
{
    if (m_virtual || !IsValid(row, col))
        return FALSE;
    if (cell) {
        cell->SetCoords(row, col);
        m_wrapping = m_wrapping || cell->Wraps();
    }
    // The cell that was here is not deleted; that is up to the caller, as in SetCellType. The new
    // one now belongs to the grid.
    m_rows[row][col] = cell;
    return TRUE;
}

BOOL CGridCtrl::SetCellType(int row, int col, CRuntimeClass* type)
{
    if (m_virtual || !type || !type->IsDerivedFrom(RUNTIME_CLASS(CGridCellBase)))
        return FALSE;
    // Ending an edit lets the host act, so the place is checked after it.
    if ((IsItemEditing(row, col) && !FinishEdit()) || !IsValid(row, col))
        return FALSE;
    auto* cell = static_cast<CGridCellBase*>(type->CreateObject());
    if (!cell)
        return FALSE;
    CGridCellBase* old = GetCell(row, col);
    if (old)
        *cell = *old;
    else
        cell->SetGrid(this);
    SetCell(row, col, cell);
    delete old;
    InvalidateCellRect(row, col);
    return TRUE;
}

BOOL CGridCtrl::SetDefaultCellType(CRuntimeClass* type)
{
    if (!type || !type->IsDerivedFrom(RUNTIME_CLASS(CGridCellBase)))
        return FALSE;
    m_cellClass = type;
    return TRUE;
}

BOOL CGridCtrl::IsValid(const CCellRange& range) const
{
    return range.IsValid() && range.GetMaxRow() < GetRowCount() && range.GetMaxCol() < GetColumnCount();
}

// --- virtual mode ---

void CGridCtrl::SetVirtualMode(BOOL on)
{
    if (!DeleteAllItems())
        return;
    m_virtual = on;
    if (on) {
        m_editable = m_headerSort = m_rowHeadingSelects = m_colHeadingSelects = FALSE;
        // MeasuredRows then gives just the fixed rows, which spares asking the owner for every
        // row.
        m_autoSizeStyle = 1;
    }
}

CGridCellBase* CGridCtrl::RequestCell(int row, int col) const
{
    // Each request overwrites this one cell, whichever grid makes it, so the pointer is good only
    // until the next request.
    static CGridCell shared;

    const bool fixedRow = row < m_fixedRows, fixedCol = col < m_fixedCols;
    const CGridDefaultCell& standard = m_defaults[fixedRow][fixedCol];
    GV_DISPINFO request;
    GV_ITEM& item = request.item;
    item.row = row, item.col = col;
    item.mask = GV_MASK_ALL;
    item.state =
        (m_selected.Has(row, col) ? GV_STATE_SELECTED : 0) | (fixedRow ? GV_STATE_FIXED | GV_STATE_FIXEDROW : 0)
        | (fixedCol ? GV_STATE_FIXED | GV_STATE_FIXEDCOL : 0) | (m_focus == CCellID(row, col) ? GV_STATE_FOCUSED : 0);
    // The request starts with the defaults of the place, so the owner has to fill in just what
    // differs.
    item.format = standard.GetFormat();
    item.image = standard.GetImage();
    item.backColour = standard.GetBackClr();
    item.textColour = standard.GetTextClr();
    item.data = standard.GetData();
    item.font = *standard.GetFont();
    item.margin = standard.GetMargin();
    const Remains here(*this);
    if (m_display)
        m_display(&request, m_displayData);
    else
        SendDisplayRequestToParent(&request);
    if (!here)
        return nullptr;

    shared.SetGrid(const_cast<CGridCtrl*>(this));
    shared.SetState(item.state);
    shared.SetFormat(item.format);
    shared.SetImage(item.image);
    shared.SetBackClr(item.backColour);
    shared.SetTextClr(item.textColour);
    shared.SetData(item.data);
    shared.SetFont(&item.font);
    shared.SetMargin(item.margin);
    shared.SetText(item.text);
    return &shared;
}
