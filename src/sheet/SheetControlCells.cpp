// Cells of an extended grid: as stored, as shown, and one property at a time.
#include "sheet/SheetControl.h"

#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

// --- where a cell is kept ---
CUGCtrl::StoredAt CUGCtrl::SourceOf(int col) const
{
    // Heading columns are negative, so they must not index m_columns. They, and columns past the
    // last, go to the default source under their own number.
    if (!IsGridCol(col))
        return {m_sheet->m_defDataSource, col};
    const SheetColumn& column = m_sheet->m_columns[col];
    // The translation holds with either source: column 2 with translation 5 and no source of its
    // own reads column 5 of the default source.
    return {column.dataSource ? column.dataSource : m_sheet->m_defDataSource, column.translation};
}

int CUGCtrl::GetColTranslation(int col) { return IsGridCol(col) ? m_sheet->m_columns[col].translation : col; }

int CUGCtrl::SetColTranslation(int col, int transCol)
{
    if (!IsGridCol(col))
        return 1;
    // std::exchange stores the new value and hands back the old one, so setting the same
    // translation again does not call ShowAnew.
    if (std::exchange(m_sheet->m_columns[col].translation, transCol) != transCol)
        ShowAnew();
    return 0;
}

// --- reading and writing ---
int CUGCtrl::GetCell(int col, long row, CUGCell* cell)
{
    // The cell is reset before the column is checked, so the caller's old contents are not kept
    // even when 1 is returned.
    cell->ClearInitialState();
    if (col >= m_sheet->m_numberCols)
        return 1;
    cell->SetPropertyFlags(0);
    const StoredAt at = SourceOf(col);
    return at.source->GetCell(at.col, row, cell);
}

// Each layer overrides the one before: defaults, what is stored, the host, the cell's format, its style.
int CUGCtrl::GetCellIndirect(int col, long row, CUGCell* cell)
{
    cell->SetPropertyFlags(0);
    LayDefaults(col, row, cell);
    // Past the last row or column the cell keeps just its defaults, and the result is still 0.
    // Negative rows and columns go on, since headings can be stored too.
    if (row >= m_sheet->m_numberRows || col >= m_sheet->m_numberCols)
        return 0;
    const StoredAt at = SourceOf(col);
    // The result is ignored: if the source has nothing here, the defaults stand and the host is
    // still asked.
    at.source->GetCell(at.col, row, cell);
    const SheetThere there(this);
    // The host gets the translated column here, whereas OnSetCell gets the untranslated one.
    OnGetCell(at.col, row, cell);
    if (!there) // and the cell, perhaps
        return 0;
    // The format comes after the host so that it works on what the host has put in the cell.
    if (CUGCellFormat* format = cell->GetFormatClass())
        format->ApplyDisplayFormat(cell);
    if (CUGCell* style = cell->GetCellStyle())
        style->AddInfoTo(cell);
    return 0;
}

void CUGCtrl::LayDefaults(int col, long row, CUGCell* cell)
{
    // A negative row in a grid column is a heading, so it skips the column default and takes the
    // heading default below.
    if (IsGridCol(col) && row >= 0) {
        if (CUGCell* columns = m_sheet->m_columns[col].defaultCell.get())
            cell->CopyInfoFrom(columns);
        return;
    }
    cell->CopyInfoFrom(&m_sheet->m_headingDefault);
    // With two top rows, row -2 gets the top style and row -1 does not. The top row is tested
    // first, so it wins in the corner.
    if (row == -m_sheet->NumberTopRows())
        cell->SetXPStyle(ugxpTopHeading);
    else if (col == -m_sheet->NumberSideCols())
        cell->SetXPStyle(ugxpSideHeading);
}

int CUGCtrl::SetCell(int col, long row, CUGCell* cell)
{
    if (!HasPlace(col, row))
        return 1;
    const SheetThere there(this);
    OnSetCell(col, row, cell);
    // The host may have destroyed the control or made the grid smaller, so the place is checked
    // again. The source is looked up only after that, which picks up a translation changed by the
    // host.
    if (!there || !HasPlace(col, row))
        return 1;
    const StoredAt at = SourceOf(col);
    at.source->SetCell(at.col, row, cell);
    // 0 means the cell was handed to the source; the source's own result is not passed on.
    return 0;
}

// Whether it is a cell of the grid or of its headings.
bool CUGCtrl::IsGridCol(int col) const { return col >= 0 && col < m_sheet->m_numberCols; }

bool CUGCtrl::HasPlace(int col, long row) const
{
    // With 2 side columns and 10 grid columns, col may run from -2 to 9.
    return col >= -m_sheet->NumberSideCols() && col < m_sheet->m_numberCols && row >= -m_sheet->NumberTopRows()
           && row < m_sheet->m_numberRows;
}

int CUGCtrl::DeleteCell(int col, long row)
{
    if (col >= m_sheet->m_numberCols)
        return 1;
    const StoredAt at = SourceOf(col);
    return at.source->DeleteCell(at.col, row);
}

int CUGCtrl::DuplicateCell(int destCol, long destRow, int srcCol, long srcRow)
{
    CUGCell cell;
    // A failed read stops the write. GetCell is used rather than GetCellIndirect, so defaults and
    // the host's changes are not copied into the destination.
    return GetCell(srcCol, srcRow, &cell) != 0 || SetCell(destCol, destRow, &cell) != 0;
}

// --- defaults ---
int CUGCtrl::SetColDefault(int col, CUGCell* cell)
{
    if (!IsGridCol(col))
        return 1;
    // The default cell is made on first use; until then the null pointer means the column has
    // none.
    auto& columns = m_sheet->m_columns[col].defaultCell;
    if (!columns)
        columns = std::make_unique<CUGCell>();
    return cell->CopyInfoTo(columns.get());
}

int CUGCtrl::GetColDefault(int col, CUGCell* cell)
{
    if (!IsGridCol(col))
        return 1;
    if (CUGCell* columns = m_sheet->m_columns[col].defaultCell.get())
        return cell->CopyInfoFrom(columns);
    // Without a column default, the caller's cell is left with no property flags set.
    return cell->SetPropertyFlags(0);
}

int CUGCtrl::SetGridDefault(CUGCell* cell) { return cell->CopyInfoTo(&m_sheet->m_gridDefault); }
int CUGCtrl::GetGridDefault(CUGCell* cell) { return cell->CopyInfoFrom(&m_sheet->m_gridDefault); }
int CUGCtrl::SetHeadingDefault(CUGCell* cell) { return cell->CopyInfoTo(&m_sheet->m_headingDefault); }
int CUGCtrl::GetHeadingDefault(CUGCell* cell) { return cell->CopyInfoFrom(&m_sheet->m_headingDefault); }

// --- one property at a time ---
LPCSTR CUGCtrl::QuickGetText(int col, long row)
{
    const SheetThere there(this);
    // m_scratch is shared by all calls, and GetCellIndirect resets only the flags, so old contents
    // must go first. Copy the returned text before the next call. It is null if the control went
    // away during the read.
    m_scratch.ClearAll();
    GetCellIndirect(col, row, &m_scratch);
    return there ? m_scratch.GetText() : nullptr;
}

// Copies the text at once, so it outlasts the next call; a null result becomes an empty CString.
int CUGCtrl::QuickGetText(int col, long row, CString* string)
{
    *string = QuickGetText(col, row);
    return 0;
}

// What is set beside it stays, and defaults are not stored.
template <class Value, class Given> int CUGCtrl::QuickSet(int col, long row, int (CUGCell::*set)(Value), Given value)
{
    CUGCell cell;
    // The stored cell is read, not the shown one, so that writing it back does not fix defaults in
    // place. If nothing can be read, the property is set on an otherwise empty cell.
    GetCell(col, row, &cell);
    (cell.*set)(value);
    // Going through SetCell means OnSetCell runs for each property set, and places outside the
    // grid are refused there. The result is 0 either way.
    SetCell(col, row, &cell);
    return 0;
}

int CUGCtrl::QuickSetText(int col, long row, LPCSTR string) { return QuickSet(col, row, &CUGCell::SetText, string); }
int CUGCtrl::QuickSetNumber(int col, long row, double number)
{
    return QuickSet(col, row, &CUGCell::SetNumber, number);
}
int CUGCtrl::QuickSetMask(int col, long row, LPCSTR string) { return QuickSet(col, row, &CUGCell::SetMask, string); }
int CUGCtrl::QuickSetLabelText(int col, long row, LPCSTR string)
{
    return QuickSet(col, row, &CUGCell::SetLabelText, string);
}
int CUGCtrl::QuickSetTextColor(int col, long row, COLORREF color)
{
    return QuickSet(col, row, &CUGCell::SetTextColor, color);
}
int CUGCtrl::QuickSetHTextColor(int col, long row, COLORREF color)
{
    return QuickSet(col, row, &CUGCell::SetHTextColor, color);
}
int CUGCtrl::QuickSetBackColor(int col, long row, COLORREF color)
{
    return QuickSet(col, row, &CUGCell::SetBackColor, color);
}
int CUGCtrl::QuickSetHBackColor(int col, long row, COLORREF color)
{
    return QuickSet(col, row, &CUGCell::SetHBackColor, color);
}
int CUGCtrl::QuickSetBitmap(int col, long row, CBitmap* bitmap)
{
    return QuickSet(col, row, &CUGCell::SetBitmap, bitmap);
}
// The index is turned into a pointer first, so both overloads store the bitmap in the same way.
int CUGCtrl::QuickSetBitmap(int col, long row, int index) { return QuickSetBitmap(col, row, GetBitmap(index)); }
int CUGCtrl::QuickSetFont(int col, long row, CFont* font) { return QuickSet(col, row, &CUGCell::SetFont, font); }
int CUGCtrl::QuickSetFont(int col, long row, int index) { return QuickSetFont(col, row, GetFont(index)); }
int CUGCtrl::QuickSetAlignment(int col, long row, short align)
{
    return QuickSet(col, row, &CUGCell::SetAlignment, align);
}
int CUGCtrl::QuickSetBorder(int col, long row, short border) { return QuickSet(col, row, &CUGCell::SetBorder, border); }
int CUGCtrl::QuickSetBorderColor(int col, long row, CPen* pen)
{
    return QuickSet(col, row, &CUGCell::SetBorderColor, pen);
}
int CUGCtrl::QuickSetCellType(int col, long row, long type)
{
    // On Windows long and int are both 32 bits, so the cast loses nothing.
    return QuickSet(col, row, &CUGCell::SetCellType, static_cast<int>(type));
}
int CUGCtrl::QuickSetCellTypeEx(int col, long row, long type)
{
    return QuickSet(col, row, &CUGCell::SetCellTypeEx, type);
}

// Both ends are included: columns 0 to 2 and rows 0 to 1 make six SetCell calls. If an end lies
// before its start, nothing is set and the result is 0. Otherwise the result counts the cells that
// failed. The same cell object is passed each time, so a change made to it in OnSetCell carries
// over to the next cells.
int CUGCtrl::QuickSetRange(int startCol, long startRow, int endCol, long endRow, CUGCell* cell)
{
    const SheetThere there(this);
    int failed = 0;
    for (long row = startRow; row <= endRow; ++row) {
        // SetCell calls the host, which may destroy the control, so this is tested before every
        // call.
        for (int col = startCol; col <= endCol && there; ++col)
            failed += SetCell(col, row, cell) != 0;
    }
    return failed;
}
