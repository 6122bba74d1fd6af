// Keeps a sheet's cells in memory. Every sheet has one; it is source 0. There are as many rows as the lowest cell that
// was ever written needs, and a row is as long as its rightmost one. Rows that the sheet no longer lists stay as they
// are: they are neither found nor sorted.
//
// Heading cells are kept as well: those above belong to their column, those beside to their row, and move with them.
// They are not found, and do not count as rows.
#pragma once

#include "grid/CellMemory.h"
#include "sheet/SheetDataSource.h"
#include "sheet/SheetStoredCell.h"

#include <deque>

class CUGGridInfo;

class AFX_EXT_CLASS CUGMem : public CUGDataSource
{
public:
    long GetNumRows() override;
    int AppendRow(CUGCell** cells, int count) override { return -1; }
    int AppendRow() override; // rows and columns come with their cells
    int AppendCol() override { return 0; }
    int InsertRow(long row) override; // 1 below the rows there are
    int InsertCol(int col) override;  // both also shift what the sheet's columns show; 1 when nothing is kept
    int DeleteRow(long row) override;
    int DeleteCol(int col) override;
    int DeleteCell(int col, long row) override; // 1: there is no such place
    int Empty() override;
    void EmptyCells();                           // all but the headings
    void LetGo(const std::vector<CGdiObject*>&); // that the grid is about to delete

    int GetCell(int col, long row, CUGCell*) override; // 1 for a cell never written
    int SetCell(int col, long row, CUGCell*) override;

    // Ignoring case leaves `text` in capitals.
    int FindFirst(CString* text, int* col, long* row, long flags) override;
    int FindNext(CString* text, int* col, long* row, int flags) override;

    // Rows that compare as equal keep their order.
    int SortBy(int col, int flags) override;
    int SortBy(int* cols, int count, int flags) override;
    int SortBy(long startRow, long endRow, int* cols, int count, int flags); // both rows inside

    int GetPrevNonBlankCol(int* col, long row) override;

private:
    // Side by side, in large pages.
    template <class Cell> struct Room
    {
        using value_type = Cell;
        Room() = default;
        template <class Other> Room(const Room<Other>&) {}
        Cell* allocate(size_t count) { return static_cast<Cell*>(cellmemory::Take(count * sizeof(Cell))); }
        void deallocate(Cell* cells, size_t count) { cellmemory::Give(cells, count * sizeof(Cell)); }
        bool operator==(const Room&) const = default;
    };
    using Cells = std::vector<SheetStoredCell, Room<SheetStoredCell>>;
    using Lines = std::deque<Cells>; // rows, each counted from the corner between headings and cells

    Lines& At(int col, long row) { return m_parts[row < 0][col < 0]; }
    const CUGGridInfo* Listing() const;       // the sheet whose rows these are, if that is the current one
    long ListedRows();                        // of those that are kept
    int ListedCols();                         // up to the last one that is shown
    SheetStoredCell* Find(int col, long row); // null: no such place
    SheetStoredCell& Reach(int col, long row);

    // Joined cells that rows or columns come between, or go from, are single ones afterwards.
    struct Join
    {
        int startCol, endCol;
        long startRow, endRow;
    };
    bool FindJoin(int col, long row, Join&);
    void EndJoinsOfSeveralRows();
    template <class Ends> void EndJoins(int startCol, long startRow, int endCol, long endRow, Ends ends);

    struct ShownColumn
    {
        int index; // in the sheet
        int* translation;
    };
    std::vector<ShownColumn> ShownColumns(); // the sheet's columns that show this source

    Lines m_parts[2][2]; // cells and what stands beside them; the headings above and the corner
    Lines& m_rows = m_parts[0][0];
    int m_mostCols = 0;                                        // no row of cells is longer
    bool m_hasJoins = false;                                   // or had some
    std::shared_ptr<long> m_order = std::make_shared<long>(0); // changes when rows do; goes with the source
};
