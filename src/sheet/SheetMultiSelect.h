// Which cells of a sheet are selected: a list of blocks. Each selects or deselects its cells; for a cell the last block
// that holds it decides. The grid tells every move of the current cell and asks for each cell that it paints.
//
// Members answer 0, and 1 when there is nothing to do or to report.
#pragma once

#include "ZAMCommon.h"

class CUGCtrl;
class CUGDrawHint;
class CUGGridInfo;
class SheetChange;
class SheetOwner;

class AFX_EXT_CLASS CUGMultiSelect
{
public:
    CUGMultiSelect() = default;
    virtual ~CUGMultiSelect() = default;

    // --- selecting ---
    virtual int ClearAll();
    virtual int StartBlock(int col, long row);
    virtual int EndBlock(int col, long row);              // takes the block that was started last to that cell
    virtual void OnLClick(int col, long row, UINT flags); // MK_ flags
    virtual void OnRClick(int col, long row, UINT flags);
    virtual void OnKeyMove(int col, long row);
    virtual void OnMouseMove(int col, long row, UINT flags);
    virtual int ToggleCell(int col, long row);

    // --- what is selected ---
    virtual int GetOrigCell(int* col, long* row); // where the current block began
    virtual int GetCurrentBlock(int* left, long* top, int* right, long* bottom);
    virtual int GetTotalRange(int* left, long* top, int* right, long* bottom); // around all blocks
    virtual int GetNumberBlocks() { return static_cast<int>(m_blocks.size()); }
    virtual int IsSelected(int col, long row, int* block = nullptr);
    virtual int IsCellInColSelected(int col);
    virtual int IsCellInRowSelected(long row);

    virtual int SelectMode(int mode); // 0 off, 1 cells, 2 whole rows; with 16 a cell's first block decides
    virtual int GetSelectMode() { return m_mode; }
    bool SelectsRows() const { return m_mode == kWholeRows && !m_blocks.empty(); }
    bool IsOnlyCell(int col, long row) const; // nothing else is selected, nor deselected
    void KeepInside(int cols, long rows);     // what lies beyond is no longer there

    // Its cells stay selected wherever they lie by now. So a host may delete each row as it is told of it below.
    void RowsChanged(const SheetChange&);
    void ColsChanged(const SheetChange&);

    // --- one after the other, until 1 is answered; of whole rows their first cell ---
    virtual int EnumFirstSelected(int* col, long* row); // the current cell when there are no blocks
    virtual int EnumNextSelected(int* col, long* row);
    virtual int EnumFirstBlock(int* left, long* top, int* right, long* bottom); // deselecting ones too
    virtual int EnumNextBlock(int* left, long* top, int* right, long* bottom);

    void AddTotalRangeToDrawHints(CUGDrawHint*);

    // The grid's to call.
    template <class Grid> void SetGrid(Grid* grid, CUGGridInfo* sheet)
    {
        m_ctrl = grid, m_owner = grid, m_sheet = sheet;
    }
    void SetOwner(SheetOwner* owner, CUGGridInfo* sheet) { m_owner = owner, m_sheet = sheet; } // without windows

protected:
    struct Block
    {
        int startCol, endCol; // as it was drawn
        long startRow, endRow;
        int left, right;
        long top, bottom;
        bool selects = true;

        bool Holds(int col, long row) const { return HoldsCol(col) && HoldsRow(row); }
        bool HoldsCol(int col) const { return col >= left && col <= right; }
        bool HoldsRow(long row) const { return row >= top && row <= bottom; }
    };

    CUGCtrl* m_ctrl = nullptr;
    SheetOwner* m_owner = nullptr; // the same grid, as the model sees it
    CUGGridInfo* m_sheet = nullptr;
    std::vector<Block> m_blocks; // the last one is the current one
    int m_mode = 0;

private:
    static constexpr int kWholeRows = 2, kFirstDecides = 16;

    void Span(Block&) const;   // its rectangle, from where it was drawn
    void TellOf(const Block&); // the host may do anything
    void StartAnew(int col, long row);
    template <class Number> void Follow(const SheetChange&, Number Block::*start, Number Block::*end);
    template <class Holds> int Decide(Holds, int* index = nullptr) const;
    static int Report(const Block&, int* left, long* top, int* right, long* bottom);

    int m_clickedCol = -1; // by the last left click
    long m_clickedRow = -1;
    bool m_nextSelects = true; // the block that is started next

    // Where an enumeration stands: cells from the first to the end column and row, or blocks.
    bool m_isEnumerating = false;
    int m_firstCol = 0, m_endCol = 0, m_nextCol = 0;
    long m_endRow = 0, m_nextRow = 0;
    int m_nextBlock = 0;
};
