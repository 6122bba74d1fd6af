#include "sheet/SheetMultiSelect.h"

#include "sheet/SheetDrawHints.h"
#include "sheet/SheetOwner.h"
#include "sheet/SheetState.h"

// --- selecting ---
int CUGMultiSelect::ClearAll()
{
    m_blocks.clear();
    m_isEnumerating = false;
    m_clickedCol = -1;
    m_clickedRow = -1;
    return 0;
}

void CUGMultiSelect::Span(Block& block) const
{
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
    TellOf(Block(block));
    return 0;
}

// The one block of a plain click or key.
void CUGMultiSelect::StartAnew(int col, long row)
{
    if (m_owner)
        AddTotalRangeToDrawHints(m_owner->CellHints());
    ClearAll();
    StartBlock(col, row);
}

void CUGMultiSelect::OnLClick(int col, long row, UINT flags)
{
    m_clickedCol = col;
    m_clickedRow = row;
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
    m_nextSelects = !IsSelected(col, row);
    return StartBlock(col, row);
}

bool CUGMultiSelect::IsOnlyCell(int col, long row) const
{
    const auto isCell = [&](const Block& b) {
        return b.selects && b.startCol == col && b.endCol == col && b.startRow == row && b.endRow == row;
    };
    return m_blocks.size() == 1 && isCell(m_blocks.front());
}

void CUGMultiSelect::KeepInside(int cols, long rows)
{
    std::erase_if(m_blocks, [&](const Block& block) { return block.left >= cols || block.top >= rows; });
    for (Block& block : m_blocks) {
        block.startCol = std::min(block.startCol, cols - 1), block.endCol = std::min(block.endCol, cols - 1);
        block.startRow = std::min(block.startRow, rows - 1), block.endRow = std::min(block.endRow, rows - 1);
        Span(block);
    }
}

int CUGMultiSelect::SelectMode(int mode)
{
    ClearAll();
    m_mode = mode;
    return 0;
}

// --- what is selected ---
template <class Holds> int CUGMultiSelect::Decide(Holds holds, int* index) const
{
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
