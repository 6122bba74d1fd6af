// How many columns a sheet has, how wide they are, and which of them do not scroll.
#include "sheet/SheetControl.h"

#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

namespace {
// Changes how many columns the current sheet has, how wide they are and which are locked, and
// keeps the current column, the selection and the layout in step. Inserting, appending and
// deleting go to the data source first; the sheet follows only when that returns 0, by way of
// SetNumberCols, which lets ChangeColumns cut or extend the vector of columns. Calls that reach
// the host can end the grid, so the longer methods test a SheetThere before they go on.
constexpr int kMostCols = 32000;
}

int CUGCtrl::GetNumberCols() { return m_sheet->m_numberCols; }

// Returns 1 only for a number out of range; a call that breaks off because the grid is gone still
// returns 0.
int CUGCtrl::SetNumberCols(int cols, int redraw)
{
    if (cols < 0 || cols > kMostCols)
        return 1;
    const SheetThere there(this);
    CUGGridInfo& sheet = *m_sheet;
    // At least one column stays free to scroll: going down to 3 columns while 3 are locked leaves
    // 2 locked.
    if (cols > 0 && cols <= sheet.m_numLockCols)
        LockColumns(cols - 1);
    // A change is a position and a signed count: from 10 columns to 7 it is {7, -3}. It is passed
    // on while m_numberCols still holds the old number.
    if (there && cols < sheet.m_numberCols)
        FollowCols({cols, cols - sheet.m_numberCols});
    if (!there)
        return 0;
    // Has to be noted here, as ChangeColumns overwrites m_numberCols.
    const bool areFewer = cols < sheet.m_numberCols, areFirst = !sheet.m_numberCols;
    ChangeColumns(cols);

    CalcLeftCol();
    if (!there)
        return 0;
    if (sheet.m_currentCol >= cols) {
        sheet.m_multiSelect->ClearAll(); // or the next move leads back to where the selection began
        // Becomes -1 when no columns are left; GotoCol(0) below then finds a first column once
        // there are some again.
        sheet.m_currentCol = sheet.m_lastCol = sheet.m_targetCol = cols - 1;
    }
    sheet.m_multiSelect->KeepInside(cols, sheet.m_numberRows);
    sheet.m_targetCol = std::min(sheet.m_targetCol, cols - 1);
    SetLockColWidth();
    if (sheet.m_currentCol < 0 && areFirst && cols > 0)
        GotoCol(0);
    if (there && redraw && m_updates)
        areFewer ? AdjustComponentSizes() : Update(); // fewer may need no bars
    return 0;
}

// A column without a source of its own counts as one of the default source.
bool CUGCtrl::IsFromDefaultSource(const SheetColumn& column) const
{
    return !column.dataSource || column.dataSource == m_sheet->m_defDataSource;
}

// A new column shows the source's column of its own number; if another one does, the first that nobody shows.
void CUGCtrl::ChangeColumns(int count)
{
    CUGGridInfo& sheet = *m_sheet;
    std::vector<SheetColumn>& columns = sheet.m_columns;
    std::vector<bool> isShown(count + 1);
    sheet.m_numberCols = std::min(count, sheet.m_numberCols); // as many as there are, also without memory for more
    columns.resize(sheet.m_numberCols);
    for (const SheetColumn& column : columns)
        if (IsFromDefaultSource(column) && column.translation >= 0 && column.translation < count)
            isShown[column.translation] = true;
    for (; sheet.m_numberCols < count; ++sheet.m_numberCols) {
        const auto own = isShown.begin() + sheet.m_numberCols;
        // If two columns show 0 and 2 and a third is added, its own number 2 is taken, so it shows
        // 1. Fewer flags are set than count while columns are being added, so the search finds a
        // free one.
        const auto shows = *own ? std::find(isShown.begin(), isShown.end(), false) : own;
        *shows = true;
        columns.push_back(NewColumn(static_cast<int>(shows - isShown.begin())));
    }
}

// Width, source and default cell are copied as they are now; a default width set later does not
// reach this column.
SheetColumn CUGCtrl::NewColumn(int translation)
{
    SheetColumn column;
    column.width = m_sheet->m_defColWidth;
    column.dataSource = m_sheet->m_defDataSource;
    column.defaultCell = std::make_unique<CUGCell>();
    column.defaultCell->CopyInfoFrom(&m_sheet->m_gridDefault);
    column.translation = translation;
    return column;
}

int CUGCtrl::InsertCol(int col)
{
    if (col < 0 || col > m_sheet->m_numberCols)
        return 1;
    const SheetThere there(this);
    StoredAt at = SourceOf(col);
    int shows = col;
    if (col == m_sheet->m_numberCols) { // behind all that others show: some may have been left out of the sheet
        // If three columns show 0, 4 and 1, the new one has to show 5, not 3.
        for (const SheetColumn& column : m_sheet->m_columns)
            if (IsFromDefaultSource(column))
                shows = std::max(shows, column.translation + 1);
        at.col = shows;
    }
    const int result = at.source->InsertCol(at.col);
    if (result != 0 || !there)
        return result;
    ColsChanged({col, 1});
    const int last = m_sheet->m_numberCols;
    if (there)
        SetNumberCols(last + 1, 0);
    // The number also stays as it was if the sheet already had kMostCols columns, since
    // SetNumberCols refuses more.
    if (!there || m_sheet->m_numberCols != last + 1) // the host was asked whether the first one may be the current one
        return 0;
    auto& columns = m_sheet->m_columns;
    columns.back().translation = shows;
    // SetNumberCols has put the new column N at the end; for col 1 this turns A B C N into A N B
    // C.
    std::rotate(columns.begin() + col, columns.end() - 1, columns.end());
    ShowColumns();
    return 0;
}

int CUGCtrl::AppendCol()
{
    const SheetThere there(this);
    const int result = m_sheet->m_defDataSource->AppendCol();
    if (result == 0 && there)
        SetNumberCols(m_sheet->m_numberCols + 1);
    return result;
}

int CUGCtrl::DeleteCol(int col)
{
    if (!IsGridCol(col))
        return 1;
    const SheetThere there(this);
    // Looked up before anything is deleted, while the column still leads to its place in the
    // source.
    const StoredAt at = SourceOf(col);
    const int result = at.source->DeleteCol(at.col);
    if (result != 0 || !there)
        return result;
    ColsChanged({col, -1});
    if (!there || !IsGridCol(col))
        return 0;
    auto& columns = m_sheet->m_columns;
    // SetNumberCols can only drop columns from the end, so the deleted one goes there first: for
    // col 1, A B C D becomes A C D B.
    std::rotate(columns.begin() + col, columns.begin() + col + 1, columns.end());
    SetNumberCols(m_sheet->m_numberCols - 1, 0);
    if (there)
        ShowColumns();
    return 0;
}

void CUGCtrl::ColsChanged(const SheetChange& change)
{
    m_sheet->ColsChanged(change);
    FollowCols(change);
}

// After columns have changed places.
void CUGCtrl::ShowColumns()
{
    SetLockColWidth();
    if (m_updates)
        AdjustComponentSizes(); // other bars, perhaps
}

// --- widths ---
int CUGCtrl::GetColWidth(int col) { return IsGridCol(col) ? m_sheet->m_columns[col].width : 0; }

int CUGCtrl::GetColWidth(int col, int* width)
{
    // Side heading columns count down from -1, which is m_sideColWidths[0]. For a column that does
    // not exist, *width stays untouched.
    if (col >= m_sheet->m_numberCols || col < -m_sheet->NumberSideCols())
        return 1;
    *width = col < 0 ? m_sheet->m_sideColWidths[-col - 1] : GetColWidth(col);
    return 0;
}

int CUGCtrl::SetColWidth(int col, int width)
{
    if (col < 0 && col >= -m_sheet->NumberSideCols())
        return SetSH_ColWidth(col, width);
    if (!IsGridCol(col))
        return 1;
    // Cell types and host are asked only while there is a window that paints. They can change the
    // width or the grid itself, hence the second look at col.
    if (m_hWnd && m_sheet->m_paintMode && (!AskColWidth(col, &width) || !IsGridCol(col)))
        return 0;
    // Comes after the asking, so that a negative width handed back is caught too.
    width = std::max(0, width);
    if (std::exchange(m_sheet->m_columns[col].width, width) != width)
        LayOutAnew();
    if (col < m_sheet->m_numLockCols)
        SetLockColWidth();
    return 0;
}

bool CUGCtrl::AskColWidth(int col, int* width)
{
    const SheetThere there(this);
    // The cells in view get the same pointer one after another, so each sees what the one before
    // left in it; the host has the last word in OnColSized.
    for (long row = m_sheet->m_topRow; there && row < m_sheet->m_bottomRow; ++row)
        GetCellType(col, row)->OnChangedCellWidth(col, row, width);
    if (there)
        OnColSized(col, width);
    return bool(there);
}

int CUGCtrl::SetDefColWidth(int width)
{
    if (width < 0)
        return 1;
    // Read by NewColumn; existing columns keep their width.
    m_sheet->m_defColWidth = width;
    return 0;
}

// --- columns that do not scroll ---
int CUGCtrl::LockColumns(int numCols)
{
    if (numCols < 0 || numCols > m_sheet->m_numberCols)
        return 1;
    if (numCols == m_sheet->m_numLockCols)
        return 0;
    m_sheet->m_numLockCols = numCols;
    SetLockColWidth();
    // Scrolling starts afresh right behind the locked columns: with 2 locked, 0 and 1 stay and the
    // first to scroll is 2.
    m_sheet->m_leftCol = m_sheet->m_lastLeftCol = numCols;
    CalcLeftCol();
    LayOutAnew();
    return 0;
}

void CUGCtrl::SetLockColWidth()
{
    m_sheet->m_lockColWidth = 0;
    for (int col = 0; col < m_sheet->m_numLockCols; ++col)
        m_sheet->m_lockColWidth += GetColWidth(col);
}
