#include "sheet/cells/MarqueeType.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetDrawHints.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"
#include "sheet/cells/CellParts.h"

const UGID* CUGMarqueeType::GetUGID()
{
    static const UGID id {0xB05FA28B, 0xDCAA, 0x11D5, {0x9B, 0x39, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

// --- the timer; its window may have gone before ---
CUGMarqueeType::~CUGMarqueeType() { Stop(); }

// Null: it was removed, and may be added again.
CUGMarqueeType* CUGMarqueeType::ServedBy(HWND window, UINT_PTR timer)
{
    const auto grid = dynamic_cast<CUGCtrl*>(CWnd::FromHandlePermanent(window));
    return grid ? dynamic_cast<CUGMarqueeType*>(grid->GetCellType(static_cast<int>(timer))) : nullptr;
}

// After a removal another type may have the number, and with it the timer.
void CUGMarqueeType::Stop()
{
    const HWND window = std::exchange(m_timerWindow, nullptr);
    const CUGMarqueeType* const served = ServedBy(window, m_timer);
    if (window && (!served || served == this))
        ::KillTimer(window, m_timer);
}

int CUGMarqueeType::SetScrollInterval(long milliseconds)
{
    if (milliseconds < 1)
        return 1;
    m_interval = milliseconds;
    if (m_timerWindow)
        StartUp();
    return 0;
}

void CUGMarqueeType::StartUp()
{
    Stop();
    m_timerWindow = m_ctrl->m_hWnd;
    m_timer = ::SetTimer(m_timerWindow, m_ID, static_cast<UINT>(m_interval), TimerProc);
}

void CALLBACK CUGMarqueeType::TimerProc(HWND window, UINT, UINT_PTR id, DWORD)
{
    const CUGMarqueeType* const type = ServedBy(window, id);
    if (!type)
        return;
    CUGCtrl& grid = *type->GetGridCtrl();
    if (grid.CellArea().IsWindowVisible() && Advance(grid, type))
        grid.CellArea().PaintDrawHintsNow(nullptr); // all in one pass
}

bool CUGMarqueeType::Advance(CUGCtrl& grid, const CUGMarqueeType* type)
{
    const SheetTypeThere there(type);
    bool hasMoved = false;
    const CUGGridInfo& sheet = grid.Sheet();
    const int lastCol = std::min(sheet.m_rightCol, sheet.m_numberCols - 1);
    const long lastRow = std::min(sheet.m_bottomRow, sheet.m_numberRows - 1);
    CUGCell cell;
    for (long row = 0; row <= lastRow; ++row) {
        if (row == sheet.m_numLockRows)
            row = std::max(row, sheet.m_topRow);
        for (int col = 0; col <= lastCol; ++col) {
            if (col == sheet.m_numLockCols)
                col = std::max(col, sheet.m_leftCol);
            if (grid.GetCell(col, row, &cell) != 0 || grid.TypeOf(cell) != type)
                continue;
            cell.SetParam(cell.GetParam() + 1);
            grid.SetCell(col, row, &cell);
            if (!there)
                return false;
            grid.CellHints()->AddHint(col, row);
            hasMoved = true;
        }
    }
    return hasMoved;
}

// --- looks ---
void CUGMarqueeType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (m_ctrl->m_hWnd && (m_timerWindow != m_ctrl->m_hWnd || m_timer != static_cast<UINT_PTR>(m_ID)))
        StartUp();
    DrawBorder(dc, rect, rect, cell);
    const CRect r(*rect);
    const Selected font(dc, cell->GetFont());
    const CString text = cell->GetText();
    const CSize size = dc->GetTextExtent(text);
    long passed = cell->GetParam();
    if (passed >= size.cx + r.Width() && !dc->IsPrinting()) { // out at the left: it comes again
        passed = 0;
        const SheetTypeThere there(this);
        CUGCell stored;
        m_ctrl->GetCell(col, row, &stored);
        stored.SetParam(0);
        m_ctrl->SetCell(col, row, &stored);
        if (!there)
            return;
    }
    const COLORREF colour = FillCell(*this, dc, rect, col, row, cell, selected, current);
    const int y = TextStart(r, size, cell->GetAlignment()).y;
    const int x = dc->IsPrinting() ? r.left + 3 : r.right - static_cast<int>(passed); // paper stands still
    DrawClipped(dc, r, CPoint(x, y), text, colour);
    dc->SetBkMode(OPAQUE);
}
