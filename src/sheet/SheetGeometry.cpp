// Where the cells of an extended grid lie in the cell area: first the locked columns and rows, then the others from the
// first that the view shows.
#include "sheet/SheetControl.h"
#include "sheet/SheetThere.h"

#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTopHeading.h"

// --- columns and rows by themselves ---
int CUGCtrl::ColLeft(int col)
{
    const CUGGridInfo& sheet = *m_sheet;
    const bool isLocked = col < sheet.m_numLockCols;
    // A locked column is measured from 0, any other from where the locked ones end, beginning with
    // the first one shown. With m_lockColWidth 100, m_leftCol 5 and widths of 60, column 7 starts
    // at 100 + 60 + 60 = 220.
    int x = isLocked ? 0 : sheet.m_lockColWidth;
    for (int before = isLocked ? 0 : sheet.m_leftCol; before < col; ++before)
        x += GetColWidth(before);
    return x;
}

int CUGCtrl::RowTop(long row)
{
    const CUGGridInfo& sheet = *m_sheet;
    const bool isLocked = row < sheet.m_numLockRows;
    const long first = isLocked ? 0 : sheet.m_topRow;
    int y = isLocked ? 0 : sheet.m_lockRowHeight;
    // Uniform heights are multiplied rather than added row by row. A row scrolled off above
    // m_topRow would give a negative count, so it is held at 0 and the row lies where the locked
    // ones end, just as when the loop below has nothing to add.
    if (sheet.m_uniformRowHeight)
        return y + static_cast<int>(std::max(0L, row - first)) * sheet.m_defRowHeight;
    for (long above = first; above < row; ++above)
        y += GetRowHeight(above);
    return y;
}

// A column scrolled off behind the locked ones counts as having no width, so both its edges lie at
// m_lockColWidth. With its real width it would seem to cover columns that are in view.
int CUGCtrl::ColRight(int col)
{
    const bool isScrolledOff = col >= m_sheet->m_numLockCols && col < m_sheet->m_leftCol;
    return ColLeft(col) + (isScrolledOff ? 0 : GetColWidth(col));
}

int CUGCtrl::RowBottom(long row)
{
    const bool isScrolledOff = row >= m_sheet->m_numLockRows && row < m_sheet->m_topRow;
    return RowTop(row) + (isScrolledOff ? 0 : GetRowHeight(row));
}

// Adds widths in the order of display until the right edge passes x. An edge belongs to the next
// column: with widths 50 and 60 and nothing locked or scrolled, x = 50 gives column 1. A column of
// width 0 does not move the edge and is passed over.
int CUGCtrl::ColAt(int x)
{
    for (int col = 0, right = 0; col < m_sheet->m_numberCols; ++col) {
        // The step from the locked columns to the scrolled ones, taken at once when none are
        // locked. It relies on m_leftCol not being below m_numLockCols, or locked columns would be
        // counted again. The loop's own test has run by now, hence IsGridCol on the way out.
        if (col == m_sheet->m_numLockCols)
            col = m_sheet->m_leftCol;
        right += GetColWidth(col);
        if (right > x)
            return IsGridCol(col) ? col : -1;
    }
    return -1;
}

long CUGCtrl::RowAt(int y)
{
    for (long row = 0, bottom = 0; row < m_sheet->m_numberRows; ++row) {
        if (row == m_sheet->m_numLockRows)
            row = m_sheet->m_topRow;
        bottom += GetRowHeight(row);
        if (bottom > y)
            return row < m_sheet->m_numberRows ? row : -1;
    }
    return -1;
}

bool CUGCtrl::IsColHidden(int col)
{
    return (col >= m_sheet->m_numLockCols && col < m_sheet->m_leftCol) || GetColWidth(col) == 0;
}

bool CUGCtrl::IsRowHidden(long row)
{
    return (row >= m_sheet->m_numLockRows && row < m_sheet->m_topRow) || GetRowHeight(row) == 0;
}

// --- cells ---
int CUGCtrl::GetCellFromPoint(int x, int y, int* col, long* row, RECT* rect)
{
    if (x < 0 || x > m_sheet->m_gridWidth || y < 0 || y > m_sheet->m_gridHeight)
        return 1;
    const int foundCol = ColAt(x);
    const long foundRow = RowAt(y);
    // Column and row are written independently: a point beyond the last column still tells its
    // row, although the answer is 1. What is not found keeps the caller's value.
    if (foundCol >= 0)
        *col = foundCol;
    if (foundRow >= 0)
        *row = foundRow;
    if (foundCol < 0 || foundRow < 0)
        return 1;
    return GetCellRect(col, row, rect); // 1 also when the grid has gone
}

int CUGCtrl::GetCellFromPoint(int x, int y, int* col, long* row)
{
    RECT rect;
    return GetCellFromPoint(x, y, col, row, &rect);
}

int CUGCtrl::GetAbsoluteCellFromPoint(int x, int y, int* col, long* row)
{
    const int joins = std::exchange(m_sheet->m_enableJoins, 0);
    const int result = GetCellFromPoint(x, y, col, row);
    m_sheet->m_enableJoins = joins;
    return result;
}

int CUGCtrl::GetCellRect(int* col, long* row, RECT* rect)
{
    // The column is tested first, so a corner cell, with both numbers negative, belongs to the
    // side heading.
    if (*col < 0)
        return m_sideHeading->GetCellRect(col, row, rect);
    if (*row < 0)
        return m_topHeading->GetCellRect(col, row, rect);
    // The range starts as the one cell, which is what remains if it is not joined. The caller's
    // own col and row go to GetJoinRange and may come back as another cell of the join.
    int endCol = *col;
    long endRow = *row;
    const SheetThere there(this);
    GetJoinRange(col, row, &endCol, &endRow);
    if (!there)
        return 1;
    *rect = {ColLeft(*col), RowTop(*row), ColRight(endCol), RowBottom(endRow)};
    return 0;
}

// Works on copies, so the caller does not learn of a changed col or row.
int CUGCtrl::GetCellRect(int col, long row, RECT* rect) { return GetCellRect(&col, &row, rect); }

// Edges out of view lie where they are not seen.
int CUGCtrl::GetRangeRect(int startCol, long startRow, int endCol, long endRow, RECT* rect)
{
    // The rectangle starts with fallback edges, and those in view replace them below. If 2 columns
    // 100 wide are locked, m_leftCol is 5 and the grid is 500 wide, a range from column 3 to one
    // past the right side runs from 100 to 510.
    constexpr int kBeyond = 10;
    const CUGGridInfo& sheet = *m_sheet;
    const auto isColShown = [&](int col) { return col < sheet.m_numLockCols || col >= sheet.m_leftCol; };
    const auto isRowShown = [&](long row) { return row < sheet.m_numLockRows || row >= sheet.m_topRow; };
    *rect = {sheet.m_numLockCols && startCol >= sheet.m_numLockCols ? sheet.m_lockColWidth : -kBeyond,
             sheet.m_numLockRows && startRow >= sheet.m_numLockRows ? sheet.m_lockRowHeight : -kBeyond,
             sheet.m_gridWidth + kBeyond, sheet.m_gridHeight + kBeyond};
    if (const int left = ColLeft(startCol); isColShown(startCol) && left <= sheet.m_gridWidth)
        rect->left = left;
    if (const int top = RowTop(startRow); isRowShown(startRow) && top <= sheet.m_gridHeight)
        rect->top = top;
    if (const int right = ColRight(endCol); isColShown(endCol) && right <= sheet.m_gridWidth)
        rect->right = right;
    if (const int bottom = RowBottom(endRow); isRowShown(endRow) && bottom <= sheet.m_gridHeight)
        rect->bottom = bottom;
    return 0;
}
