/*
 * Keeps what is selected as a list of blocks, each drawn from a start cell to an end cell and
 * either selecting or taking away. Clicks, keys and drags begin a block, move the end of the last
 * one or start the list afresh, and the owner gets draw hints and word of the change. The last
 * block that holds a cell decides whether it is selected, or the first with kFirstDecides.
 * Enumerations keep their place in members, so only one can run at a time. When rows or columns
 * change places, the blocks and that place are carried along.
 */
#include "sheet/SheetMultiSelect.h"

#include "sheet/SheetChange.h"
#include "sheet/SheetDrawHints.h"
#include "sheet/SheetOwner.h"
#include "sheet/SheetState.h"

// --- selecting ---
int CUGMultiSelect::ClearAll()
{
    // Neither hints nor tells the owner, so a caller that wants the old cells redrawn adds their
    // range first.
    m_blocks.clear();
    m_isEnumerating = false;
    m_clickedCol = -1;
    m_clickedRow = -1;
    return 0;
}

void CUGMultiSelect::Span(Block& block) const
{
    // Start and end keep the direction of drawing, while these are in order: drawn from row 5 to
    // row 2, top is 2 and bottom is 5.
    std::tie(block.left, block.right) = std::minmax({block.startCol, block.endCol});
    std::tie(block.top, block.bottom) = std::minmax({block.startRow, block.endRow});
    if (m_mode & kWholeRows) {
        block.left = 0;
        block.right = m_sheet ? m_sheet->m_numberCols : 0;
    }
}

void CUGMultiSelect::TellOf(const Block& block)
{
    if (m_owner)
        m_owner->OnSelectionChanged(block.right, block.top, block.left, block.bottom, GetNumberBlocks());
}

int CUGMultiSelect::StartBlock(int col, long row)
{
    Block block {.startCol = col, .endCol = col, .startRow = row, .endRow = row};
    // Used up by one block: ToggleCell may clear it to get a block that takes away, and the one
    // after selects again.
    block.selects = std::exchange(m_nextSelects, true);
    Span(block);
    m_blocks.push_back(block);
    if (CUGDrawHint* const hints = m_owner ? m_owner->CellHints() : nullptr)
        hints->AddHint(block.left, block.top, block.right, block.bottom);
    TellOf(block);
    return 0;
}

int CUGMultiSelect::EndBlock(int col, long row)
{
    if (m_blocks.empty())
        return 1;
    Block& block = m_blocks.back();
    const Block old = block;
    block.endCol = col;
    block.endRow = row;
    block.selects = true;
    Span(block);

    // Only the strip between the old and the new end is hinted: when the end goes from row 5 to
    // row 8, rows 5 to 8 across the block.
    if (CUGDrawHint* const hints = m_owner ? m_owner->CellHints() : nullptr) {
        const auto [firstCol, lastCol] = std::minmax({old.endCol, col});
        const auto [firstRow, lastRow] = std::minmax({old.endRow, row});
        const int left = std::min(old.left, block.left), right = std::max(old.right, block.right);
        const long top = std::min(old.top, block.top), bottom = std::max(old.bottom, block.bottom);
        if (firstRow != lastRow)
            hints->AddHint(left, firstRow, right, lastRow);
        if (firstCol != lastCol)
            hints->AddHint(firstCol, top, lastCol, bottom);
    }
    // A copy, because block refers into m_blocks, which the owner may change while it is being
    // told.
    TellOf(Block(block));
    return 0;
}

// The one block of a plain click or key.
void CUGMultiSelect::StartAnew(int col, long row)
{
    // Has to come before ClearAll, after which the old range is no longer known.
    if (m_owner)
        AddTotalRangeToDrawHints(m_owner->CellHints());
    ClearAll();
    StartBlock(col, row);
}

void CUGMultiSelect::OnLClick(int col, long row, UINT flags)
{
    m_clickedCol = col;
    m_clickedRow = row;
    // Ctrl is tested first, so with Shift held as well a new block begins.
    if (flags & MK_CONTROL)
        StartBlock(col, row);
    else if (flags & MK_SHIFT)
        EndBlock(col, row);
    else
        StartAnew(col, row);
}

// A right click into the selection keeps it, for the menu that follows.
void CUGMultiSelect::OnRClick(int col, long row, UINT flags)
{
    if (!IsSelected(col, row))
        StartAnew(col, row);
}

// Nothing is left to do where the last click led, unless keys or a larger block have led away from it.
void CUGMultiSelect::OnKeyMove(int col, long row)
{
    const bool extends = GetKeyState(VK_SHIFT) < 0;
    if (col == m_clickedCol && row == m_clickedRow && !m_blocks.empty()) {
        const Block& last = m_blocks.back();
        const bool startsHere = last.startCol == col && last.startRow == row;
        // After a Ctrl+click the last block begins and ends on that cell. A key move to the same
        // place returns here, or StartAnew would drop the other blocks.
        if (last.endCol == col && last.endRow == row && (extends || startsHere))
            return;
    }
    if (extends)
        EndBlock(col, row);
    else if (GetKeyState(VK_CONTROL) < 0)
        StartBlock(col, row);
    else
        StartAnew(col, row);
}

void CUGMultiSelect::OnMouseMove(int col, long row, UINT flags)
{
    if (col != m_clickedCol || row != m_clickedRow)
        EndBlock(col, row);
}

int CUGMultiSelect::ToggleCell(int col, long row)
{
    for (Block& block : m_blocks)
        if (block.left == col && block.right == col && block.top == row && block.bottom == row) {
            if (CUGDrawHint* const hints = m_owner ? m_owner->CellHints() : nullptr)
                hints->AddHint(col, row);
            block.selects = !block.selects;
            return 0;
        }
    // Row 3 in a selected block of rows 2 to 5 gets a block of its own that takes it away. Being
    // the last, it decides, unless kFirstDecides is set.
    m_nextSelects = !IsSelected(col, row);
    return StartBlock(col, row);
}

bool CUGMultiSelect::IsOnlyCell(int col, long row) const
{
    const auto isCell = [&](const Block& b) {
        // Compares start and end, not left and right, so a single click also matches with whole
        // rows, where the span is wider.
        return b.selects && b.startCol == col && b.endCol == col && b.startRow == row && b.endRow == row;
    };
    return m_blocks.size() == 1 && isCell(m_blocks.front());
}

void CUGMultiSelect::KeepInside(int cols, long rows)
{
    // With 10 rows, a block from 7 to 14 is cut to 7 to 9, and one that begins at 12 goes.
    std::erase_if(m_blocks, [&](const Block& block) { return block.left >= cols || block.top >= rows; });
    for (Block& block : m_blocks) {
        block.startCol = std::min(block.startCol, cols - 1), block.endCol = std::min(block.endCol, cols - 1);
        block.startRow = std::min(block.startRow, rows - 1), block.endRow = std::min(block.endRow, rows - 1);
        Span(block);
    }
}

int CUGMultiSelect::SelectMode(int mode)
{
    // The blocks were spanned under the old mode, so they cannot stay.
    ClearAll();
    m_mode = mode;
    return 0;
}

// --- what is selected ---
template <class Holds> int CUGMultiSelect::Decide(Holds holds, int* index) const
{
    // Say block 0 selects rows 2 to 5 and block 1 takes row 3 away: row 3 is decided by block 1
    // and gives 0, row 4 by block 0 and gives 1. The index is 0 as well when no block holds the
    // cell.
    int decisive = -1;
    for (size_t i = 0; i < m_blocks.size() && (decisive < 0 || !(m_mode & kFirstDecides)); ++i)
        if (holds(m_blocks[i]))
            decisive = static_cast<int>(i);
    if (index)
        *index = std::max(decisive, 0);
    return decisive >= 0 && m_blocks[decisive].selects;
}

int CUGMultiSelect::IsSelected(int col, long row, int* block)
{
    return Decide([&](const Block& b) { return b.Holds(col, row); }, block);
}

int CUGMultiSelect::IsCellInColSelected(int col)
{
    const int tested = m_mode & kWholeRows ? 1 : col;
    return Decide([&](const Block& b) { return b.HoldsCol(tested); });
}

int CUGMultiSelect::IsCellInRowSelected(long row)
{
    return Decide([&](const Block& b) { return b.HoldsRow(row); });
}

int CUGMultiSelect::GetOrigCell(int* col, long* row)
{
    // Leaves col and row untouched when there are no blocks; the control passes its current cell
    // and relies on that.
    if (m_blocks.empty())
        return 1;
    *col = m_blocks.back().startCol;
    *row = m_blocks.back().startRow;
    return 0;
}

int CUGMultiSelect::GetCurrentBlock(int* left, long* top, int* right, long* bottom)
{
    return m_blocks.empty() ? 1 : Report(m_blocks.back(), left, top, right, bottom);
}

int CUGMultiSelect::GetTotalRange(int* left, long* top, int* right, long* bottom)
{
    if (m_blocks.empty())
        return 1;
    // The box around all blocks, including gaps and what was taken away, so EnumNextSelected still
    // tests each cell.
    Block total = m_blocks.front();
    for (const Block& block : m_blocks) {
        total.left = std::min(total.left, block.left);
        total.right = std::max(total.right, block.right);
        total.top = std::min(total.top, block.top);
        total.bottom = std::max(total.bottom, block.bottom);
    }
    return Report(total, left, top, right, bottom);
}

int CUGMultiSelect::Report(const Block& block, int* left, long* top, int* right, long* bottom)
{
    *left = block.left;
    *top = block.top;
    *right = block.right;
    *bottom = block.bottom;
    return 0;
}

void CUGMultiSelect::AddTotalRangeToDrawHints(CUGDrawHint* hints)
{
    int left, right;
    long top, bottom;
    if (hints && !GetTotalRange(&left, &top, &right, &bottom))
        hints->AddHint(left, top, right, bottom);
}

// --- one after the other ---
int CUGMultiSelect::EnumFirstSelected(int* col, long* row)
{
    m_isEnumerating = false;
    // Without blocks the current cell is given once: m_isEnumerating stays false, so the next call
    // ends.
    if (GetTotalRange(&m_firstCol, &m_nextRow, &m_endCol, &m_endRow)) {
        *col = m_sheet ? m_sheet->m_currentCol : -1;
        *row = m_sheet ? m_sheet->m_currentRow : -1;
        return 0;
    }
    m_nextCol = m_firstCol;
    m_isEnumerating = true;
    return EnumNextSelected(col, row);
}

int CUGMultiSelect::EnumNextSelected(int* col, long* row)
{
    // When the mode is just kWholeRows, only the first column is looked at, so each selected row
    // is given once.
    const int endCol = m_mode == kWholeRows ? m_firstCol : m_endCol;
    for (; m_isEnumerating && m_nextRow <= m_endRow; ++m_nextRow, m_nextCol = m_firstCol)
        while (m_nextCol <= endCol)
            if (const int at = m_nextCol++; IsSelected(at, m_nextRow)) {
                *col = at;
                *row = m_nextRow;
                return 0;
            }
    m_isEnumerating = false;
    return 1;
}

int CUGMultiSelect::EnumFirstBlock(int* left, long* top, int* right, long* bottom)
{
    m_nextBlock = 0;
    m_isEnumerating = true;
    return EnumNextBlock(left, top, right, bottom);
}

int CUGMultiSelect::EnumNextBlock(int* left, long* top, int* right, long* bottom)
{
    m_isEnumerating = m_isEnumerating && m_nextBlock < GetNumberBlocks();
    return m_isEnumerating ? Report(m_blocks[m_nextBlock++], left, top, right, bottom) : 1;
}

// --- rows and columns that come, go and change places ---
namespace {
using Range = std::pair<long, long>; // as it was drawn, from its start to its end

// Where it lies by now, in as many parts as that takes. The one with its start comes last, and begins there.
std::vector<Range> PartsOf(Range range, const SheetChange& change)
{
    std::vector<long> places;
    const auto [first, last] = std::minmax(range.first, range.second);
    // Follow turns an index into its new one and answers false if that has gone. Rows 3 to 5 with
    // a row put in before 4 give 3, 5 and 6, hence the parts 3 to 3 and 5 to 6.
    for (long at = first; at <= last; ++at)
        if (long now = at; change.Follow(now))
            places.push_back(now);
    if (!std::is_sorted(places.begin(), places.end()))
        std::sort(places.begin(), places.end());
    std::vector<Range> parts;
    for (const long at : places) {
        if (parts.empty() || parts.back().second + 1 != at)
            parts.emplace_back(at, at);
        parts.back().second = at;
    }

    long start = range.first;
    if (!change.Follow(start))
        return parts;
    // A part of 2 to 6 with the start at 4 is split into 2 to 3 and 4 to 6; with the start at 6 it
    // is turned round, from 6 to 2. GetOrigCell and EndBlock use the last block, so the part with
    // the start has to be there.
    const auto at =
        std::find_if(parts.begin(), parts.end(), [start](const Range& part) { return part.second >= start; });
    const auto [top, bottom] = *at;
    parts.erase(at);
    if (start > top && start < bottom)
        parts.emplace_back(top, start - 1);
    parts.emplace_back(start, start == bottom ? top : bottom);
    return parts;
}
}

template <class Number> void CUGMultiSelect::Follow(const SheetChange& change, Number Block::*start, Number Block::*end)
{
    KeepInside(m_sheet->m_numberCols, m_sheet->m_numberRows); // a host selects more than there is
    std::vector<Block> blocks;
    int next = 0;
    for (int i = 0; i < GetNumberBlocks(); ++i) {
        for (const auto& [from, to] : PartsOf({m_blocks[i].*start, m_blocks[i].*end}, change)) {
            Block& part = blocks.emplace_back(m_blocks[i]);
            part.*start = static_cast<Number>(from), part.*end = static_cast<Number>(to);
            Span(part);
        }
        // An enumeration under way passes over all parts of the blocks it has given: if block 0
        // becomes two and m_nextBlock was 1, it is 2 now.
        if (i < m_nextBlock)
            next = static_cast<int>(blocks.size());
    }
    m_blocks = std::move(blocks);
    m_nextBlock = next;
    constexpr int kMost = 1000; // each cell that is painted asks them all
    // Sorting can scatter a block over many parts. Above the limit the whole selection goes, and
    // any enumeration ends with it.
    if (GetNumberBlocks() > kMost)
        ClearAll();
    long top;
    // Renews the bounds of an enumeration. The top is not kept, as RowsChanged carries m_nextRow
    // along itself.
    GetTotalRange(&m_firstCol, &top, &m_endCol, &m_endRow);
}

void CUGMultiSelect::RowsChanged(const SheetChange& change)
{
    Follow(change, &Block::startRow, &Block::endRow);
    // If the row being read has gone, reading goes on from the first column.
    if (!change.Follow(m_nextRow))
        m_nextCol = m_firstCol;
    if (!change.Follow(m_clickedRow))
        m_clickedCol = -1, m_clickedRow = -1;
}

void CUGMultiSelect::ColsChanged(const SheetChange& change)
{
    if (!(m_mode & kWholeRows)) {
        Follow(change, &Block::startCol, &Block::endCol);
    } else {
        // Whole rows are not split by column; only the columns where they were begun and ended
        // move along.
        for (Block& block : m_blocks)
            change.Follow(block.startCol), change.Follow(block.endCol);
    }
    change.Follow(m_nextCol);
    if (!change.Follow(m_clickedCol))
        m_clickedCol = -1, m_clickedRow = -1;
}
