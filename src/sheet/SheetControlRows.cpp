// How many rows a sheet has, how high they are, and which of them do not scroll.
#include "sheet/SheetControl.h"

#include "sheet/SheetThere.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetState.h"

#include <numeric>

namespace {
constexpr long kMostSingleHeights = 64000; // above, one height serves all rows
}

long CUGCtrl::GetNumberRows() { return m_sheet->m_numberRows; }

int CUGCtrl::SetNumberRows(long rows, int redraw)
{
    if (rows < 0)
        return 1;
    const SheetThere there(this);
    CUGGridInfo& sheet = *m_sheet;
    if (rows > 0 && rows <= sheet.m_numLockRows)
        LockRows(static_cast<int>(rows - 1));
    if (!there)
        return 0;
    if (rows > kMostSingleHeights && !sheet.m_uniformRowHeight)
        SetUniformRowHeight(1);
    if (rows < sheet.m_numberRows)
        FollowRows({rows, rows - sheet.m_numberRows});
    if (!there)
        return 0;
    const bool areFewer = rows < sheet.m_numberRows, areFirst = !sheet.m_numberRows;
    if (!sheet.m_uniformRowHeight)
        sheet.m_rowHeights.resize(rows, sheet.m_defRowHeight);
    sheet.m_numberRows = rows;
    SetLockRowHeight();

    const long topRow = sheet.m_topRow;
    CalcTopRow();
    if (there && sheet.m_topRow != topRow)
        ViewMoved();
    if (!there)
        return 0;
    if (sheet.m_currentRow >= rows) {
        sheet.m_multiSelect->ClearAll(); // or the next move leads back to where the selection began
        sheet.m_currentRow = sheet.m_lastRow = sheet.m_targetRow = rows - 1;
    }
    sheet.m_multiSelect->KeepInside(sheet.m_numberCols, rows);
    sheet.m_targetRow = std::min(sheet.m_targetRow, rows - 1);
    if (sheet.m_currentRow < 0 && areFirst && rows > 0)
        GotoRow(0);
    if (there && redraw && m_updates)
        areFewer ? AdjustComponentSizes() : Update(); // fewer may need no bars
    return 0;
}

// `count` rows came in front of one, or went from there on (below 0). What lies below the view is only counted.
int CUGCtrl::ChangeRows(long row, long count)
{
    const SheetThere there(this);
    if (row < m_sheet->m_numberRows)
        RowsChanged({row, count});
    if (!there)
        return 0;
    const bool isInView = IsRowInView(row);
    SetNumberRows(m_sheet->m_numberRows + count, isInView);
    if (there && !isInView && m_updates)
        m_vScroll->Update();
    return 0;
}

bool CUGCtrl::IsRowInView(long row)
{
    int height = m_sheet->m_lockRowHeight;
    for (long above = m_sheet->m_topRow; above < row && height < m_sheet->m_gridHeight; ++above)
        height += GetRowHeight(above);
    return height < m_sheet->m_gridHeight;
}

int CUGCtrl::InsertRow(long row)
{
    if (row < 0 || row > m_sheet->m_numberRows)
        return 1;
    const SheetThere there(this);
    const int result = m_sheet->m_defDataSource->InsertRow(row);
    return result == 0 && there ? ChangeRows(row, 1) : result;
}

int CUGCtrl::AppendRow()
{
    const SheetThere there(this);
    const int result = m_sheet->m_defDataSource->AppendRow();
    return result == 0 && there ? ChangeRows(m_sheet->m_numberRows, 1) : result;
}

int CUGCtrl::DeleteRow(long row)
{
    if (row < 0 || row >= m_sheet->m_numberRows)
        return 1;
    const SheetThere there(this);
    const int result = m_sheet->m_defDataSource->DeleteRow(row);
    return result == 0 && there ? ChangeRows(row, -1) : result;
}

void CUGCtrl::RowsChanged(const SheetChange& change)
{
    m_sheet->RowsChanged(change);
    FollowRows(change);
}

// What is edited or has something open comes into view again: or the keys would go where nobody sees them.
void CUGCtrl::RowsSorted(long start, const std::vector<int>& order)
{
    const SheetThere there(this);
    const bool hasOpened = m_editing.isOn || m_places.HasOpenedAt(GetCurrentCol(), GetCurrentRow());
    const std::vector<int> heights = m_sheet->m_rowHeights;
    RowsChanged(SheetChange::Sorted(start, order));
    if (there && heights != m_sheet->m_rowHeights) {
        SetLockRowHeight();
        LayOutAnew();
    }
    if (there && hasOpened)
        BringIntoView(GetCurrentCol(), GetCurrentRow());
    if (there)
        FollowCells();
}

// --- heights ---
int CUGCtrl::GetRowHeight(long row)
{
    if (row < 0 || row >= m_sheet->m_numberRows)
        return 0;
    return m_sheet->m_uniformRowHeight ? m_sheet->m_defRowHeight : m_sheet->m_rowHeights[row];
}

int CUGCtrl::GetRowHeight(long row, int* height)
{
    if (row >= m_sheet->m_numberRows || row < -m_sheet->NumberTopRows())
        return 1;
    *height = row < 0 ? m_sheet->m_topRowHeights[-row - 1] : GetRowHeight(row);
    return 0;
}

// The types of the cells in view may change the height, and so may the host.
int CUGCtrl::SetRowHeight(long row, int height)
{
    if (row < 0 && row >= -m_sheet->NumberTopRows())
        return SetTH_RowHeight(static_cast<int>(row), height);
    if (row < 0 || row >= m_sheet->m_numberRows)
        return 1;
    if (m_hWnd && m_sheet->m_paintMode && (!AskRowHeight(row, &height) || row >= m_sheet->m_numberRows))
        return 0;
    height = std::max(0, height);
    int& stored = m_sheet->m_uniformRowHeight ? m_sheet->m_defRowHeight : m_sheet->m_rowHeights[row];
    if (std::exchange(stored, height) != height)
        LayOutAnew();
    if (m_sheet->m_uniformRowHeight || row < m_sheet->m_numLockRows)
        SetLockRowHeight();
    return 0;
}

bool CUGCtrl::AskRowHeight(long row, int* height)
{
    const SheetThere there(this);
    for (int col = m_sheet->m_leftCol; there && col < m_sheet->m_rightCol; ++col)
        GetCellType(col, row)->OnChangedCellHeight(col, row, height);
    if (there)
        OnRowSized(row, height);
    return bool(there);
}

int CUGCtrl::SetDefRowHeight(int height)
{
    if (height < 1 || height > 1024)
        return 1;
    if (std::exchange(m_sheet->m_defRowHeight, height) != height && m_sheet->m_uniformRowHeight) {
        SetLockRowHeight();
        LayOutAnew();
    }
    return 0;
}

int CUGCtrl::SetUniformRowHeight(int uniform)
{
    if (uniform)
        m_sheet->m_rowHeights = {};
    else if (m_sheet->m_uniformRowHeight)
        m_sheet->m_rowHeights.assign(m_sheet->m_numberRows, m_sheet->m_defRowHeight);
    if (std::exchange(m_sheet->m_uniformRowHeight, uniform != 0) == (uniform != 0))
        return 0;
    SetLockRowHeight();
    LayOutAnew();
    return 0;
}

// --- rows that do not scroll ---
int CUGCtrl::LockRows(int numRows)
{
    if (numRows < 0 || numRows > m_sheet->m_numberRows)
        return 1;
    if (numRows == m_sheet->m_numLockRows)
        return 0;
    m_sheet->m_numLockRows = numRows;
    SetLockRowHeight();
    m_sheet->m_topRow = m_sheet->m_lastTopRow = numRows;
    LayOutAnew();
    CalcTopRow();
    return 0;
}

void CUGCtrl::SetLockRowHeight()
{
    m_sheet->m_lockRowHeight = 0;
    for (int row = 0; row < m_sheet->m_numLockRows; ++row)
        m_sheet->m_lockRowHeight += GetRowHeight(row);
}
