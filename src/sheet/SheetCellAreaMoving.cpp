// What the cell area paints when the view or the current cell has moved: pixels that stay good are shifted.
#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetState.h"

void CUGGrid::RedrawCell(int col, long row) { RedrawRange(col, row, col, row); }
void CUGGrid::RedrawRow(long row) { RedrawRange(0, row, m_sheet->m_numberCols - 1, row); }
void CUGGrid::RedrawCol(int col) { RedrawRange(col, 0, col, m_sheet->m_numberRows - 1); }

// Where texts run on, the cells on both sides may look different now: the line before, the text behind.
void CUGGrid::RedrawRange(int startCol, long startRow, int endCol, long endRow)
{
    const bool isCell = startCol == endCol && startRow == endRow;
    if (!m_hWnd || (isCell && !TakeWholeJoin(startCol, startRow, endCol, endRow)))
        return;
    if (m_sheet->m_enableCellOverLap) {
        while (endCol + 1 < m_sheet->m_numberCols && m_ctrl->IsColHidden(endCol))
            ++endCol;
        do
            --startCol;
        while (startCol > 0 && m_ctrl->IsColHidden(startCol));
    }
    m_drawHint.AddHint(std::max(0, startCol), startRow, endCol, endRow);
    Moved();
}

void CUGGrid::TempDisableFocusRect() { m_skipsFocusRect = true; }

void CUGGrid::Update()
{
    if (!m_hWnd)
        return;
    Invalidate();
    UpdateWindow();
}

void CUGGrid::Moved()
{
    if (!m_hWnd || !m_sheet->m_paintMode || !IsWindowVisible()) {
        m_drawHint.ClearHints(); // it will be painted whole
        return;
    }
    const StillThere here(this);
    HintRestOfJoins();
    if (!here)
        return;
    const CSize shift = Shift();
    if (shift.cx || shift.cy) {
        if (GetUpdateRect(nullptr) || !IsWhole() || (shift.cx && shift.cy) || !ShiftPixels(shift))
            HintAll();
        std::erase_if(m_covered, [this](const auto& cell) { // out of view
            return m_ctrl->IsRowHidden(cell.first) || cell.first > m_sheet->m_bottomRow;
        });
        HintUncovered();
        HintCutJoins();
        if (!here)
            return;
        m_isRestStale = true;
    }
    if (!HintCurrentCell(m_drawnCurrent.first, m_drawnCurrent.second))
        return;
    HintPending();
    Draw();
}

void CUGGrid::HintAll() { m_drawHint.AddHint(0, 0, m_sheet->m_numberCols, m_sheet->m_numberRows); }

// How far the view has moved, in pixels; further than it is large counts as that.
CSize CUGGrid::Shift()
{
    const CUGGridInfo& sheet = *m_sheet;
    const auto between = [](auto from, auto to, int most, auto length) {
        int sum = 0;
        for (auto at = std::min(from, to); at < std::max(from, to) && sum <= most; ++at)
            sum += length(at);
        return from < to ? sum : -sum;
    };
    return {between(sheet.m_lastLeftCol, sheet.m_leftCol, sheet.m_gridWidth,
                    [this](int col) { return m_ctrl->GetColWidth(col); }),
            between(sheet.m_lastTopRow, sheet.m_topRow, sheet.m_gridHeight,
                    [this](long row) { return m_ctrl->GetRowHeight(row); })};
}

// Nothing covers the window or cuts it off: all its pixels are its own.
bool CUGGrid::IsWhole()
{
    CClientDC dc(this);
    CRect client, visible;
    GetClientRect(client);
    return dc.GetClipBox(visible) == SIMPLEREGION && visible == client;
}

// False when none of them stays in view.
bool CUGGrid::ShiftPixels(CSize shift)
{
    CRect area;
    GetClientRect(area);
    if (shift.cx)
        area.left += m_sheet->m_lockColWidth;
    else
        area.top += m_sheet->m_lockRowHeight;
    if (std::abs(shift.cx) >= area.Width() || std::abs(shift.cy) >= area.Height())
        return false;
    CClientDC window(this);
    const auto scroll = [&](CDC& dc) { dc.ScrollDC(-shift.cx, -shift.cy, area, area, nullptr, nullptr); };
    if (m_isBuffered) {
        PictureDC memory(&window, m_buffer);
        scroll(memory);
    } else {
        CRect inside;
        if (!m_frame.IsRectEmpty() && (!inside.IntersectRect(m_frame, area) || inside != m_frame))
            HintArea(m_frame); // a part of it stays behind
        scroll(window);
        m_frame.OffsetRect(-shift.cx, -shift.cy);
    }
    return true;
}

// The last column and row were perhaps cut off.
void CUGGrid::HintUncovered()
{
    const CUGGridInfo& sheet = *m_sheet;
    if (sheet.m_leftCol > sheet.m_lastLeftCol)
        m_drawHint.AddHint(sheet.m_rightCol, 0, std::max(sheet.m_rightCol, sheet.m_numberCols), sheet.m_numberRows);
    if (sheet.m_leftCol < sheet.m_lastLeftCol) { // with the one behind, whose text may run on over the line
        int next = sheet.m_lastLeftCol;
        while (next + 1 < sheet.m_numberCols && m_ctrl->GetColWidth(next) == 0)
            ++next;
        m_drawHint.AddHint(sheet.m_leftCol, 0, next, sheet.m_numberRows);
    }
    if (sheet.m_topRow > sheet.m_lastTopRow)
        m_drawHint.AddHint(0, sheet.m_bottomRow, sheet.m_numberCols, std::max(sheet.m_bottomRow, sheet.m_numberRows));
    if (sheet.m_topRow < sheet.m_lastTopRow)
        m_drawHint.AddHint(0, sheet.m_topRow, sheet.m_numberCols, sheet.m_lastTopRow);
}

// Joined cells that the view cuts off at the left or the top show in what is left of them.
void CUGGrid::HintCutJoins()
{
    const CUGGridInfo& sheet = *m_sheet;
    if (!sheet.m_enableJoins)
        return;
    const StillThere here(this);
    const auto hint = [&](int col, long row) {
        int startCol = col;
        long startRow = row;
        if (!m_drawHint.IsInvalid(col, row) && m_ctrl->GetJoinStartCell(&startCol, &startRow) == 0)
            m_drawHint.AddHint(col, row);
    };
    int left = sheet.m_leftCol; // the first that can be seen
    while (left + 1 < sheet.m_numberCols && m_ctrl->IsColHidden(left))
        ++left;
    long top = sheet.m_topRow;
    while (top + 1 < sheet.m_numberRows && m_ctrl->IsRowHidden(top))
        ++top;
    for (int col = 0; here && col <= sheet.m_rightCol && col < sheet.m_numberCols; ++col) {
        if (col == sheet.m_numLockCols)
            col = left;
        hint(col, top);
    }
    for (long row = 0; here && row <= sheet.m_bottomRow && row < sheet.m_numberRows; ++row) {
        if (row == sheet.m_numLockRows)
            row = top;
        hint(left, row);
    }
}

// They look as the first one does, which may be hidden: where that is hinted, what is left of them is.
void CUGGrid::HintRestOfJoins()
{
    const CUGGridInfo& sheet = *m_sheet;
    int left, right;
    long top, bottom;
    if (!sheet.m_enableJoins || !m_drawHint.GetTotalRange(&left, &top, &right, &bottom))
        return;
    const StillThere here(this);
    const auto hint = [&](int col, long row) {
        int startCol = col;
        long startRow = row;
        if (here && !m_drawHint.IsInvalid(col, row) && m_ctrl->GetJoinStartCell(&startCol, &startRow) == 0
            && m_drawHint.IsInvalid(startCol, startRow))
            m_drawHint.AddHint(col, row);
    };
    const auto shownCol = [&](int col) { // this one or the next
        for (col = std::max(0, col); here && col < sheet.m_numberCols && m_ctrl->IsColHidden(col);)
            col = col >= sheet.m_numLockCols && col < sheet.m_leftCol ? sheet.m_leftCol : col + 1;
        return col;
    };
    const auto shownRow = [&](long row) {
        for (row = std::max(0L, row); here && row < sheet.m_numberRows && m_ctrl->IsRowHidden(row);)
            row = row >= sheet.m_numLockRows && row < sheet.m_topRow ? sheet.m_topRow : row + 1;
        return row;
    };
    const int lastCol = std::min({shownCol(right), sheet.m_rightCol, sheet.m_numberCols - 1});
    const long lastRow = std::min({shownRow(bottom), sheet.m_bottomRow, sheet.m_numberRows - 1});
    for (int col = shownCol(left); here && col <= lastCol; col = shownCol(col + 1))
        for (long row = shownRow(top); here && col > 0 && m_ctrl->IsColHidden(col - 1) && row <= lastRow;
             row = shownRow(row + 1))
            hint(col, row);
    for (long row = shownRow(top); here && row <= lastRow; row = shownRow(row + 1))
        for (int col = shownCol(left); here && row > 0 && m_ctrl->IsRowHidden(row - 1) && col <= lastCol;
             col = shownCol(col + 1))
            hint(col, row);
}
