// Cells of an extended grid that are joined into one. The first cell knows how far the last one is, the others how far
// back the first one is. A join that rows or columns were inserted into, deleted from, moved or sorted through no
// longer fits together: its cells count as single ones.
#include "sheet/SheetControl.h"

#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

// Joins rectangles of cells by marks kept in the cells themselves, so no separate list of joins
// has to be maintained. JoinCells writes the marks, GetJoinRange follows and checks them, and
// UnJoinCells and GetJoinStartCell build on its answer. Switching joins off leaves the marks in
// place, but GetJoinRange then finds none, so UnJoinCells changes nothing either.
int CUGCtrl::EnableJoins(int enable)
{
    if (std::exchange(m_sheet->m_enableJoins, enable != 0) != (enable != 0))
        LayOutAnew();
    return 0;
}

int CUGCtrl::JoinCells(int startCol, long startRow, int endCol, long endRow)
{
    if (endCol < startCol || endRow < startRow || !HasPlace(startCol, startRow) || !HasPlace(endCol, endRow))
        return 1;
    const SheetThere there(this);
    for (long row = startRow; row <= endRow; ++row) {
        for (int col = startCol; col <= endCol; ++col) {
            const bool isStart = row == startRow && col == startCol;
            CUGCell cell;
            GetCell(col, row, &cell);
            // The whole older join is dissolved, not just this cell, and the cell is read again
            // because its copy still carries the old mark.
            if (cell.IsPropertySet(ugpJoin)) { // it leaves the join that it was in
                UnJoinCells(col, row);
                if (!there)
                    return 1;
                GetCell(col, row, &cell);
            }
            // Joining columns 2 to 4 and rows 5 to 6, cell (2, 5) stores 2 and 1, while cell (4,
            // 6) stores -2 and -1.
            if (isStart)
                cell.SetJoinInfo(1, endCol - startCol, endRow - startRow);
            else
                cell.SetJoinInfo(0, startCol - col, startRow - row);
            SetCell(col, row, &cell);
            if (!there)
                return 1;
        }
    }
    LayOutAnew();
    return 0;
}

// Any cell of the join will do, as GetJoinRange moves the start to the first one. Without a join
// there is nothing to do, which also returns 0.
int CUGCtrl::UnJoinCells(int startCol, long startRow)
{
    int endCol;
    long endRow;
    if (GetJoinRange(&startCol, &startRow, &endCol, &endRow) != 0)
        return 0;
    const SheetThere there(this);
    for (long row = startRow; row <= endRow; ++row) {
        for (int col = startCol; col <= endCol && there; ++col) {
            CUGCell cell;
            GetCell(col, row, &cell);
            cell.ClearProperty(ugpJoin);
            SetCell(col, row, &cell);
        }
    }
    if (there)
        LayOutAnew();
    return 0;
}

int CUGCtrl::GetJoinStartCell(int* col, long* row)
{
    int endCol;
    long endRow;
    return GetJoinRange(col, row, &endCol, &endRow);
}

int CUGCtrl::GetJoinStartCell(int* col, long* row, CUGCell* cell)
{
    const int result = GetJoinStartCell(col, row);
    if (result == 0)
        GetCellIndirect(*col, *row, cell);
    return result;
}

// Returns 1 when joins are off and 2 when the cell is in no whole join; the four results are
// written only on success.
int CUGCtrl::GetJoinRange(int* col, long* row, int* endCol, long* endRow)
{
    if (!m_sheet->m_enableJoins)
        return 1;
    CUGCell cell;
    int origin, cols, startCol = *col;
    long rows, startRow = *row;
    const SheetThere there(this);
    const auto read = [&](int atCol, long atRow) {
        GetCellIndirect(atCol, atRow, &cell);
        return there && cell.GetJoinInfo(&origin, &cols, &rows) == 0;
    };
    if (!read(startCol, startRow))
        return 2;
    // A cell that is not the first leads back by its offsets, and what lies there must itself be
    // marked as a first cell.
    if (!origin) {
        startCol += cols, startRow += rows;
        if (!HasPlace(startCol, startRow) || !read(startCol, startRow) || !origin)
            return 2;
    }
    // Kept apart, because each later read overwrites origin, cols and rows.
    const int lastCol = startCol + cols;
    const long lastRow = startRow + rows;
    const auto belongs = [&](int atCol, long atRow) {
        return read(atCol, atRow) && !origin && atCol + cols == startCol && atRow + rows == startRow;
    };
    // Only the bottom row and the left column are checked, which costs columns plus rows instead
    // of their product. For the join of (2, 5) to (4, 6) these are (3, 6), (4, 6) and (2, 6).
    bool isWhole = *col <= lastCol && *row <= lastRow;
    for (int at = startCol + 1; isWhole && at <= lastCol; ++at)
        isWhole = belongs(at, lastRow);
    for (long at = startRow + 1; isWhole && at <= lastRow; ++at)
        isWhole = belongs(startCol, at);
    if (!isWhole)
        return 2;
    *col = startCol, *row = startRow;
    *endCol = lastCol, *endRow = lastRow;
    return 0;
}
