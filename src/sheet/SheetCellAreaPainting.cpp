// How the cell area paints. What is to be painted is hinted first, cell by cell; then one pass draws it.
#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetState.h"

void CUGGrid::OnPaint()
{
    if (!m_sheet->m_paintMode) { // switching it on paints everything
        ValidateRect(nullptr);
        return;
    }
    const StillThere here(this);
    HintRestOfJoins();
    if (!here)
        return;
    HintPending();
    Draw();
}

// What waits to be painted, by the system's account.
void CUGGrid::HintPending()
{
    if (!GetUpdateRect(nullptr))
        return;
    CRgn waiting;
    waiting.CreateRectRgn(0, 0, 0, 0);
    if (GetUpdateRgn(&waiting) <= NULLREGION)
        return;
    std::vector<char> data(waiting.GetRegionData(nullptr, 0));
    const auto region = reinterpret_cast<RGNDATA*>(data.data());
    waiting.GetRegionData(region, static_cast<int>(data.size()));
    const auto rects = reinterpret_cast<const RECT*>(region->Buffer);
    for (DWORD i = 0; i < region->rdh.nCount; ++i)
        HintArea(rects[i]);
    ValidateRect(nullptr);
}

void CUGGrid::HintArea(const RECT& area)
{
    const auto orElse = [](auto found, auto otherwise) { return found < 0 ? otherwise : found; };
    const int startCol = orElse(m_ctrl->ColAt(std::max<int>(0, area.left)), m_sheet->m_numberCols);
    const long startRow = orElse(m_ctrl->RowAt(std::max<int>(0, area.top)), m_sheet->m_numberRows);
    const int endCol = orElse(m_ctrl->ColAt(area.right - 1), m_sheet->m_numberCols);
    const long endRow = orElse(m_ctrl->RowAt(area.bottom - 1), m_sheet->m_numberRows);
    m_drawHint.AddHint(startCol, startRow, std::max(startCol, endCol), std::max(startRow, endRow));
    m_isRestStale |= endCol == m_sheet->m_numberCols || endRow == m_sheet->m_numberRows;
}

// False: the grid has gone.
bool CUGGrid::HintCurrentCell(int col, long row)
{
    int endCol = col;
    long endRow = row;
    if (!TakeWholeJoin(col, row, endCol, endRow))
        return false;
    if (m_sheet->m_highlightRow)
        m_drawHint.AddHint(0, row, m_sheet->m_numberCols, endRow);
    else
        m_drawHint.AddHint(col, row, endCol, endRow);
    return true;
}

// Of joined cells the first one may be hidden: the others show all of them. False: the grid has gone.
bool CUGGrid::TakeWholeJoin(int& col, long& row, int& endCol, long& endRow)
{
    const StillThere here(this);
    if (col >= 0 && row >= 0 && (m_ctrl->IsColHidden(col) || m_ctrl->IsRowHidden(row)))
        m_ctrl->GetJoinRange(&col, &row, &endCol, &endRow);
    return static_cast<bool>(here);
}

void CUGGrid::ShowCurrentCell()
{
    if (HintCurrentCell(m_sheet->m_currentCol, m_sheet->m_currentRow))
        Moved();
}

void CUGGrid::PaintDrawHintsNow(const RECT*)
{
    if (!m_hWnd || !m_sheet->m_paintMode)
        return;
    HintPending();
    Draw();
}

// One pass over the window.
void CUGGrid::Draw()
{
    CClientDC window(this);
    if (!m_isBuffered) {
        DrawCellsIntern(&window, nullptr);
        return;
    }
    PictureDC memory(&window, m_buffer);
    DrawCellsIntern(&window, &memory);
}

// The current cell is always among what is drawn: the frame around it would vanish if it were drawn twice. So is
// whatever the last frame touched.
void CUGGrid::DrawCellsIntern(CDC* window, CDC* memory)
{
    const StillThere here(this);
    CUGGridInfo* const sheet = m_sheet;
    CDC* const dc = memory ? memory : window;
    const Selected font(dc, sheet->m_defFont), windowFont(memory ? window : dc, sheet->m_defFont);
    m_ctrl->OnScreenDCSetup(window, memory, CellSection);
    if (!here || !HintCurrentCell(sheet->m_currentCol, sheet->m_currentRow))
        return;
    m_drawnCurrent = {sheet->m_currentCol, sheet->m_currentRow};
    if (!m_frame.IsRectEmpty())
        HintArea(std::exchange(m_frame, CRect()));

    const std::vector<Column> columns = ShownColumns();
    const int right = columns.empty() ? 0 : columns.back().right;
    sheet->m_bottomRow = sheet->m_numberRows;
    CRect focus(-1, -1, -1, -1);
    int bottom = 0;
    for (long row = 0; row < sheet->m_numberRows; ++row) {
        if (row == sheet->m_numLockRows)
            row = sheet->m_topRow;
        const int top = bottom;
        bottom += m_ctrl->GetRowHeight(row);
        if (bottom > top && !DrawRow(*dc, row, top, bottom, columns, focus))
            return;
        if (bottom > sheet->m_gridHeight) {
            sheet->m_bottomRow = row;
            break;
        }
        if (row + 1 == sheet->m_numberRows && !MoreRowsCome())
            return;
    }
    m_drawHint.ClearHints();
    if (!here || sheet != m_sheet)
        return;
    DrawLockLines(*dc, right, bottom);
    FillRest(*dc, right, bottom);
    if (!here)
        return;
    if (memory)
        window->BitBlt(0, 0, sheet->m_gridWidth, sheet->m_gridHeight, memory, 0, 0, SRCCOPY);
    DrawFocus(*window, focus, right);
}

// The columns in view with their edges. Leaves in the sheet which is the last one.
std::vector<CUGGrid::Column> CUGGrid::ShownColumns()
{
    CUGGridInfo& sheet = *m_sheet;
    std::vector<Column> columns;
    sheet.m_rightCol = sheet.m_numberCols;
    for (int col = 0, right = 0; col < sheet.m_numberCols; ++col) {
        if (col == sheet.m_numLockCols)
            col = sheet.m_leftCol;
        const int left = right;
        right += m_ctrl->GetColWidth(col);
        if (right > left)
            columns.push_back({col, left, right});
        if (right > sheet.m_gridWidth) {
            sheet.m_rightCol = col;
            break;
        }
    }
    return columns;
}

// When the rows end in view, the source or the host may add some, which are drawn in the same pass. False: the grid has
// gone.
bool CUGGrid::MoreRowsCome()
{
    const StillThere here(this);
    const long rows = m_sheet->m_numberRows;
    long next = rows;
    m_ctrl->VerifyCurrentRow(&next);
    if (!here)
        return false;
    if (m_sheet->m_numberRows > rows) {
        m_drawHint.AddHint(0, rows, m_sheet->m_numberCols, m_sheet->m_numberRows - 1);
        m_sheet->m_bottomRow = m_sheet->m_numberRows;
    }
    return true;
}

// False: the grid has gone, or shows another sheet.
bool CUGGrid::DrawRow(CDC& dc, long row, int top, int bottom, const std::vector<Column>& columns, CRect& focus)
{
    const StillThere here(this);
    CUGGridInfo* const sheet = m_sheet;
    if (!HintRunningFigures(dc, row, columns))
        return false;
    for (const Column& column : columns) {
        if (!m_drawHint.IsInvalid(column.col, row))
            continue;
        CRect rect(column.left, top, column.right, bottom);
        DrawCell(dc, column.col, row, rect, focus);
        if (!here || sheet != m_sheet)
            return false;
    }
    return true;
}

// Joined cells are drawn once, from the first of them.
void CUGGrid::DrawCell(CDC& dc, int col, long row, CRect rect, CRect& focus)
{
    const StillThere here(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!here)
        return;
    if (cell.IsPropertySet(ugpJoin)) {
        const std::pair place(col, row);
        m_ctrl->GetCellRect(&col, &row, rect);
        if (!here)
            return;
        if (m_drawHint.IsValid(col, row))
            return;
        m_drawHint.SetAsValid(col, row);
        if (place != std::pair(col, row))
            m_ctrl->GetCellIndirect(col, row, &cell);
        if (!here)
            return;
    }
    CUGGridInfo* const sheet = m_sheet;
    m_ctrl->TypeOf(cell)->LookAround(&dc, col, row, &cell);
    if (here && sheet == m_sheet)
        HintNext(col, row, cell);
    if (!here || sheet != m_sheet)
        return;
    const bool isCurrent = row == m_sheet->m_currentRow && (col == m_sheet->m_currentCol || m_sheet->m_highlightRow);
    int selected = 0, block = 0;
    if (!isCurrent && m_sheet->m_multiSelect->IsSelected(col, row, &block))
        selected = block + 1;
    if (isCurrent)
        focus = rect;

    CUGCellType* const type = m_ctrl->TypeOf(cell);
    const int saved = dc.SaveDC();
    if (type->GetID() != 0 && !type->Drawn().IsRunOver(col, row)) // it may be too small for what its type draws
        dc.IntersectClipRect(rect);
    CRect inner(rect);
    type->Draw(&dc, inner, col, row, &cell, selected, isCurrent);
    dc.RestoreDC(saved);
}

// The next cell in view is drawn as well when it is empty and a text may run on over it, or did.
void CUGGrid::HintNext(int col, long row, CUGCell& cell)
{
    if (!m_sheet->m_enableCellOverLap)
        return;
    CUGCellType& type = *m_ctrl->TypeOf(cell);
    const bool hasText = cell.IsPropertySet(ugpText), isCovered = !hasText && type.Drawn().IsRunOver(col, row);
    isCovered ? void(m_covered.emplace(row, col)) : void(m_covered.erase({row, col}));
    const std::pair start(row, isCovered ? type.Drawn().from : col);
    const int room = type.Drawn().room;
    room ? void(m_runningFigures[start] = room) : void(m_runningFigures.erase(start));
    const bool mayRunOn = isCovered || (hasText && type.CanOverLap(&cell));
    do
        ++col;
    while (col < m_sheet->m_numberCols && m_ctrl->IsColHidden(col));
    if (col >= m_sheet->m_numberCols || m_drawHint.IsInvalid(col, row) || !(mayRunOn || m_covered.contains({row, col})))
        return;
    const StillThere here(this);
    CUGCell next;
    m_ctrl->GetCellIndirect(col, row, &next);
    if (here && !next.IsPropertySet(ugpText))
        m_drawHint.AddHint(col, row);
}

// One that has other room by now, as a cell behind it was filled or emptied, is drawn anew from its beginning. False:
// the grid has gone, or shows another sheet.
bool CUGGrid::HintRunningFigures(CDC& dc, long row, const std::vector<Column>& columns)
{
    const StillThere here(this);
    CUGGridInfo* const sheet = m_sheet;
    for (auto at = m_runningFigures.lower_bound({row, 0}); at != m_runningFigures.end() && at->first.first == row;) {
        const auto [start, room] = *at;
        const int col = start.second;
        const auto isStale = [&](const Column& column) {
            return column.col > col && m_drawHint.IsInvalid(column.col, row);
        };
        if (std::ranges::any_of(columns, isStale)) {
            CUGCell cell;
            m_ctrl->GetCellIndirect(col, row, &cell);
            const int roomNow = here ? m_ctrl->TypeOf(cell)->FigureRoom(&dc, col, row, &cell) : 0;
            if (!here || sheet != m_sheet)
                return false;
            if (roomNow != room) {
                m_drawHint.AddHint(col, row, columns.back().col, row);
                roomNow ? void(m_runningFigures[start] = roomNow) : void(m_runningFigures.erase(start));
            }
        }
        at = m_runningFigures.upper_bound(start);
    }
    return true;
}

// Between the cells that scroll and those that do not.
void CUGGrid::DrawLockLines(CDC& dc, int right, int bottom)
{
    const CUGGridInfo& sheet = *m_sheet;
    const int x = sheet.m_lockColWidth, y = sheet.m_lockRowHeight;
    if (x)
        dc.FillSolidRect(CRect(x - 1, 0, x, std::min(bottom, sheet.m_gridHeight)), RGB(0, 0, 0));
    if (y)
        dc.FillSolidRect(CRect(0, y - 1, std::min(right, sheet.m_gridWidth), y), RGB(0, 0, 0));
}

// What lies right of the last column and below the last row; as it is unless it was uncovered or has another size.
void CUGGrid::FillRest(CDC& dc, int right, int bottom)
{
    const CPoint edge(right, bottom);
    if (!std::exchange(m_isRestStale, false) && edge == m_filledFrom)
        return;
    m_filledFrom = edge;
    CRect client;
    GetClientRect(client);
    if (right >= client.right && bottom >= client.bottom)
        return;
    const COLORREF colour = m_ctrl->OnGetDefBackColor(CellSection);
    if (right < client.right)
        dc.FillSolidRect(CRect(right, 0, client.right, client.bottom), colour);
    if (bottom < client.bottom)
        dc.FillSolidRect(CRect(0, bottom, client.right, client.bottom), colour);
}

// The host may draw any frame; where it did is drawn anew in the next pass.
void CUGGrid::DrawFocus(CDC& dc, CRect focus, int right)
{
    const bool isSkipped = std::exchange(m_skipsFocusRect, false);
    if (!m_frame.IsRectEmpty()) // rows that came while painting led to a pass of their own
        return;
    if (isSkipped || !(m_hasFocus || m_ctrl->IsFindDialogOpen()) || m_ctrl->Editing().isOn) {
        m_frame = focus; // where it comes back
        return;
    }
    if (m_sheet->m_highlightRow && focus.right >= 0) {
        focus.left = 0;
        focus.right = std::min(right, m_sheet->m_gridWidth);
        if (right > m_sheet->m_gridWidth && !m_sheet->m_highlightRowExtended)
            focus.right = m_ctrl->ColRight(m_sheet->m_numberCols - 1);
    }
    const StillThere here(this);
    dc.SetBoundsRect(nullptr, DCB_RESET | DCB_ENABLE);
    m_ctrl->OnDrawFocusRect(&dc, focus);
    CRect touched;
    dc.GetBoundsRect(touched, DCB_RESET);
    if (here)
        m_frame = touched;
}

// --- through a picture ---
int CUGGrid::SetDoubleBufferMode(int mode)
{
    m_buffer.DeleteObject();
    m_isBuffered = false;
    if (mode != 1)
        return 0;
    CRect client;
    GetClientRect(client);
    CClientDC dc(this);
    if (!m_buffer.CreateCompatibleBitmap(&dc, std::max(1, client.Width()), std::max(1, client.Height())))
        return 1;
    m_isBuffered = true;
    if (m_hWnd)
        Invalidate(); // the picture is empty
    return 0;
}

BOOL CUGGrid::OnEraseBkgnd(CDC*) { return UGXPThemes::IsThemed(); }
