// Cells as text: a line for a row, a tab between cells, hidden ones left out. The clipboard and dragging share it.

#include "grid/GridCtrl.h"

#include "text/ClipboardText.h"
#include "text/Figures.h"

namespace {

CString Trimmed(std::string_view text)
{
    CString trimmed(text.data(), static_cast<int>(text.size()));
    trimmed.TrimLeft();
    trimmed.TrimRight();
    return trimmed;
}

int ShownFrom(const CellAxis& axis, int item) { return item < axis.Count() ? axis.ShownAfter(item - 1) : item; }
}

// --- copying ---

// Hidden columns, and of merged ones all but the cell that draws them.
bool CGridCtrl::IsLeftOut(int row, int col) const
{
    const CellMerges::Columns* merged = MergedColumnsAt(row, col);
    if (!merged)
        return m_colAxis.IsHidden(col);
    return col != merged->last || !m_colAxis.Between(merged->first, merged->last + 1);
}

COleDataSource* CGridCtrl::CopyTextFromGrid()
{
    if (!FinishEdit())
        return nullptr;
    const CCellRange range = GetSelectedCellRange();
    if (!IsValid(range))
        return nullptr;
    std::string text, cells;
    const Remains here(*this);
    {
        const CacheHint hint(*this, range);
        const Steady steady(*this);
        for (int row = range.GetMinRow(); steady && row <= range.GetMaxRow(); ++row) {
            if (m_rowAxis.IsHidden(row))
                continue;
            for (int col = range.GetMinCol(); steady && col <= range.GetMaxCol(); ++col) {
                if (IsLeftOut(row, col))
                    continue;
                const CGridCellBase* cell = GetCell(row, col);
                const bool isCopied = cell && cell->IsSelected();
                const LPCSTR shown = !isCopied                            ? ""
                                     : cell->GetState() & GV_STATE_MASKED ? GRID_MASKED_TEXT
                                                                          : cell->GetText();
                text += shown;
                cells.append(shown).append(kCellEnd);
                if (col != range.GetMaxCol())
                    text += '\t';
            }
            cells += kRowEnd;
            if (row != range.GetMaxRow())
                text += "\r\n";
        }
    }

    if (!here)
        return nullptr;
    auto source = std::make_unique<COleDataSource>();
    const HGLOBAL memory = TextInMemory(text);
    if (!memory)
        return nullptr;
    source->CacheGlobalData(CF_TEXT, memory);
    if (const HGLOBAL forGrids = TextInMemory(cells))
        source->CacheGlobalData(CellsFormat(), forGrids);
    return source.release();
}

void CGridCtrl::OnEditCopy()
{
    std::unique_ptr<COleDataSource> source(CopyTextFromGrid());
    if (!source)
        return;
    source->SetClipboard(); // throws while another program holds the clipboard
    source.release();
}

// --- emptying ---

// Whether a cut takes a cell's text along: not a hidden one's, nor one that is copied as stars.
bool CGridCtrl::IsCopied(CCellID cell) const
{
    return !m_rowAxis.IsHidden(cell.row) && !IsLeftOut(cell.row, cell.col)
           && !(GetItemState(cell.row, cell.col) & GV_STATE_MASKED);
}

// Ctrl+X pressed again, or held, would replace what was cut by the emptied cells.
bool CGridCtrl::IsCutAlready() const
{
    if (m_virtual) // whose texts stay
        return false;
    bool isEmptied = false, holdsText = false;
    m_selected.ForEach([&](CCellID cell) {
        if (!IsCopied(cell) || !IsCellEditable(cell))
            return;
        const bool isEmpty = GetItemText(cell.row, cell.col).IsEmpty();
        (isEmpty ? isEmptied : holdsText) = true;
    });
    return isEmptied && !holdsText;
}

void CGridCtrl::OnEditCut()
{
    std::unique_ptr<COleDataSource> source(m_editable && !IsCutAlready() ? CopyTextFromGrid() : nullptr);
    if (!source)
        return;
    source->SetClipboard();
    source.release();
    CutCopiedText();
}

void CGridCtrl::CutSelectedText()
{
    if (!m_editable)
        return;
    const StillThere here(this);
    const CellSet cells = m_selected; // the owner hears of each, and may select others meanwhile
    cells.ForEach([&](CCellID cell) {
        if (!here || !IsValid(cell))
            return;
        const bool wasCopied = IsCopied(cell);
        if (here && (wasCopied || !m_cutsCopied))
            ValidateAndModifyCellContents(cell.row, cell.col, "");
    });
}

// After a copy: what it left out, or took along as stars, would be lost.
void CGridCtrl::CutCopiedText()
{
    const StillThere here(this);
    m_cutsCopied = true;
    CutSelectedText();
    if (here)
        m_cutsCopied = false;
}

void CGridCtrl::ClearCells(CCellRange range)
{
    const StillThere here(this);
    range = range.Intersect(GetCellRange());
    for (int row = range.GetMinRow(); row <= range.GetMaxRow(); ++row)
        for (int col = range.GetMinCol(); col <= range.GetMaxCol(); ++col)
            if (here && GetRowHeight(row) > 0 && GetColumnWidth(col) > 0)
                ValidateAndModifyCellContents(row, col, "");
    if (here)
        Refresh();
}

// --- pasting ---

void CGridCtrl::OnEditPaste()
{
    if (!m_editable)
        return;
    CCellID start = GetSelectedCellRange().GetTopLeft();
    if (!IsValid(GetSelectedCellRange()))
        start = IsValid(m_focus) ? CCellID(std::max(m_focus.row, m_fixedRows), std::max(m_focus.col, m_fixedCols))
                                 : GetTopleftNonFixedCell();
    if (!IsValid(start))
        return;
    if (IsItemEditing(start.row, start.col)) {
        CWnd* editor = GetCell(start.row, start.col)->GetEditWnd();
        if (editor && editor->IsKindOf(RUNTIME_CLASS(CEdit))) {
            editor->SendMessage(WM_PASTE);
            return;
        }
    }
    COleDataObject data;
    if (FinishEdit() && data.AttachClipboard()) // else the old text comes back over the new one
        PasteTextToGrid(start, &data, TRUE);
}

// In other programs' texts a field ends at a tab or a comma, unless that groups the digits of a figure. Hidden rows and
// columns are stepped over; what reaches beyond the last is dropped.
BOOL CGridCtrl::PasteTextToGrid(CCellID cell, COleDataObject* data, BOOL select)
{
    if (!IsValid(cell) || !IsCellEditable(cell) || !data)
        return FALSE;
    const bool fromGrid = data->IsDataAvailable(CellsFormat());
    const auto text = TextOf(*data, fromGrid ? CellsFormat() : CF_TEXT);
    if (!text)
        return FALSE;
    const StillThere here(this);
    CCellRange pasted(cell.row, cell.col, -1, -1);
    std::string_view rest = *text;
    m_pastedAll = true;
    for (int row = ShownFrom(m_rowAxis, cell.row); !rest.empty() && row < GetRowCount();
         row = ShownFrom(m_rowAxis, row + 1)) {
        std::string_view line = CutCellOff(rest, fromGrid ? kRowEnd : "\n").text;
        for (int col = ShownFrom(m_colAxis, cell.col); !line.empty() && IsValid(row, col);
             col = ShownFrom(m_colAxis, col + 1)) {
            const bool isFigure = IsGroupedFigure(line.substr(0, line.find('\t')));
            const CString field = Trimmed(CutCellOff(line, fromGrid ? kCellEnd : isFigure ? "\t" : "\t,").text);
            col = DrawingCell({row, col}).col;
            ValidateAndModifyCellContents(row, col, field);
            if (!here)
                return FALSE;
            m_pastedAll &= field.IsEmpty() || GetItemText(row, col) == field;
            SetItemState(row, col, GetItemState(row, col) & ~GV_STATE_SELECTED);
            pasted.SetMaxRow(row);
            pasted.SetMaxCol(std::max(pasted.GetMaxCol(), col));
        }
        m_pastedAll &= line.empty();
    }
    m_pastedAll &= rest.empty();
    if (select) {
        SetSelectedRange(pasted, TRUE, TRUE);
    } else {
        ResetSelectedRange();
        Refresh();
    }
    return TRUE;
}

// --- the commands in menus ---

void CGridCtrl::OnUpdateEditCopy(CCmdUI* command) { command->Enable(GetSelectedCount() > 0); }

void CGridCtrl::OnUpdateEditCut(CCmdUI* command) { command->Enable(m_editable && GetSelectedCount() > 0); }

void CGridCtrl::OnUpdateEditPaste(CCmdUI* command)
{
    command->Enable(IsValid(m_focus) && IsCellEditable(m_focus) && IsClipboardFormatAvailable(CF_TEXT));
}
