// How an extended grid shows and scrolls its cells, what repaints them, and a spreadsheet's frame around the current
// one.
#include "drawing/Selected.h"
#include "sheet/SheetControl.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetMultiSelect.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetSideHeading.h"
#include "sheet/SheetState.h"
#include "sheet/SheetTopHeading.h"

namespace {
// Stores a value that lies in its range; 1 when it does not.
int Store(int& option, int value, int least, int most)
{
    if (value < least || value > most)
        return 1;
    option = value;
    return 0;
}
}

// Tells by comparison whether the option really changed: a refused value, or one that was set
// already, costs no repaint. The old value is read before Store writes through the reference.
int CUGCtrl::SetLook(int& option, int value, int least, int most)
{
    const int before = option, result = Store(option, value, least, most);
    if (option != before)
        ShowAnew();
    return result;
}

int CUGCtrl::SetCurrentCellMode(int mode) { return SetLook(m_sheet->m_currentCellMode, mode, 0, 3); }
int CUGCtrl::Set3DHeight(int height) { return SetLook(m_sheet->m_threeDHeight, height, 1, 16); }
// Anything but 0 becomes 1 before the range check, so this call cannot be refused.
int CUGCtrl::EnableCellOverLap(int overlap) { return SetLook(m_sheet->m_enableCellOverLap, overlap != 0, 0, 1); }
int CUGCtrl::EnableExcelBorders(int enable) { return SetLook(m_sheet->m_enableExcelBorders, enable != 0, 0, 1); }
int CUGCtrl::EnableScrollOnParialCells(int state)
{
    // The whole range of int is let through: the number is kept as given, not turned into 0 or 1.
    return Store(m_sheet->m_enableScrollOnPartialCells, state, INT_MIN, INT_MAX);
}
int CUGCtrl::SetBallisticMode(int mode) { return Store(m_sheet->m_ballisticMode, mode, 0, 3); }
int CUGCtrl::SetBallisticDelay(int delay) { return Store(m_sheet->m_ballisticDelay, delay, 0, 32000); }
int CUGCtrl::SetBallisticKeyMode(int mode) { return Store(m_sheet->m_ballisticKeyMode, mode, 0, 1000); }
int CUGCtrl::SetBallisticKeyDelay(int delay) { return Store(m_sheet->m_ballisticKeyDelay, delay, 0, INT_MAX); }
int CUGCtrl::SetMargin(int pixels) { return SetLook(m_sheet->m_margin, pixels, 0, INT_MAX); }
int CUGCtrl::SetCancelMode(int mode) { return Store(m_sheet->m_cancelMode, mode != 0, 0, 1); }
int CUGCtrl::GetCancelMode() { return m_sheet->m_cancelMode; }

int CUGCtrl::SetVScrollMode(int mode)
{
    // Taken without a range check, and stored first, so that the scroll bar is updated with the
    // new mode in place.
    m_sheet->m_vScrollMode = mode;
    m_vScroll->Update();
    return 0;
}

int CUGCtrl::SetHScrollMode(int mode)
{
    m_sheet->m_hScrollMode = mode;
    m_hScroll->Update();
    return 0;
}

// --- repainting ---
int CUGCtrl::RedrawAll()
{
    Update();
    return 0;
}

CUGDrawHint* CUGCtrl::CellHints() { return &m_cellArea->m_drawHint; }

int CUGCtrl::RedrawCell(int col, long row)
{
    if (col >= 0 && row >= 0) {
        m_cellArea->RedrawCell(col, row);
        return 0;
    }
    // A negative column or row means a heading. The column is asked first, so the corner, where
    // both are negative, goes to the side heading. A heading is repainted whole, not just the one
    // cell.
    CWnd& heading = col < 0 ? static_cast<CWnd&>(*m_sideHeading) : *m_topHeading;
    // InvalidateRect with a null handle would invalidate every window on the screen.
    if (heading.m_hWnd) {
        heading.Invalidate();
        heading.UpdateWindow();
    }
    return 0;
}

int CUGCtrl::RedrawRow(long row)
{
    m_cellArea->RedrawRow(row);
    return 0;
}

int CUGCtrl::RedrawCol(int col)
{
    m_cellArea->RedrawCol(col);
    return 0;
}

int CUGCtrl::RedrawRange(int startCol, long startRow, int endCol, long endRow)
{
    m_cellArea->RedrawRange(startCol, startRow, endCol, endRow);
    return 0;
}

void CUGCtrl::TempDisableFocusRect() { m_cellArea->TempDisableFocusRect(); }

// --- a spreadsheet's frame ---
// Black with a white line inside, a heavier one outside, and a handle at the lower right corner. Around a selected
// block when there is just one; what the view cuts off is left open.
void CUGCtrl::DrawExcelFocusRect(CDC* dc, RECT* rect)
{
    const int saved = dc->SaveDC();
    // The right and bottom of a RECT lie just outside it; now they name the last pixels inside.
    // The caller's rectangle changes too.
    --rect->right, --rect->bottom;
    CRect r(*rect);
    bool isLeftCut = false, isTopCut = false, isOneBlock = true;
    if (m_sheet->m_multiSelect->GetSelectMode() & 3) {
        CUGMultiSelect& selection = *m_sheet->m_multiSelect;
        int left, right;
        long top, bottom;
        // No block at all counts as one too, so the current cell then gets the full frame. With
        // several blocks only the two inner lines are drawn.
        isOneBlock = selection.GetNumberBlocks() <= 1;
        if (selection.GetNumberBlocks() == 1 && selection.GetCurrentBlock(&left, &top, &right, &bottom) == 0
            && (left != right || top != bottom)) {
            GetRangeRect(left, top, right, bottom, r);
            // Locked columns do not scroll away. With 2 locked and m_leftCol at 10, a block from
            // column 5 is cut, one from column 1 is not.
            isLeftCut = left < m_sheet->m_leftCol && left >= m_sheet->m_numLockCols;
            isTopCut = top < m_sheet->m_topRow && top >= m_sheet->m_numLockRows;
        }
    }
    const int L = r.left, T = r.top, R = r.right, B = r.bottom;
    const auto line = [dc](std::initializer_list<POINT> points) {
        dc->MoveTo(*points.begin());
        // LineTo leaves out its end point, which is why the left side is given an end at t - 1.
        // The first point is visited twice, which paints nothing.
        for (const POINT& p : points)
            dc->LineTo(p);
    };
    // Up the right side from the upper left corner, round the lower one and back.
    const auto frame = [&](CRect f, POINT start, POINT end) {
        if (!isTopCut)
            line({start, {f.right, f.top}});
        line({{f.right, f.top}, {f.right, f.bottom}, {f.left, f.bottom}});
        if (!isLeftCut)
            line({{f.left, f.bottom}, end});
    };

    dc->SelectStockObject(BLACK_PEN);
    const int t = T == 0 ? 1 : T, l = L == 0 ? 1 : L;
    frame({l, t, R - 1, B - 1}, {l, t}, {l, t - 1});
    dc->SelectStockObject(WHITE_PEN);
    frame({l + 1, t + 1, R - 2, B - 2}, {l + 1, t + 1}, {l + 1, t});
    if (isOneBlock) {
        dc->SelectStockObject(BLACK_PEN);
        // With L at 20 the inner line is at 20 and the outer one at 18. With L at 0 there is no
        // room outside, so they move to 1 and 0.
        const int outerT = (T == 0 ? 2 : T) + isTopCut, outerL = (L == 0 ? 2 : L) + isLeftCut;
        frame({outerL - 2, outerT - 2, R + 1, B + 1}, {outerL - 2, outerT - 2}, {outerL - 2, outerT - 3});

        line({{R - 2, B - 2}, {R, B - 2}});
        line({{R + 2, B - 2}, {R + 2, B + 1}});
        line({{R + 2, B + 1}, {R + 2, B + 2}, {R, B + 2}});
        line({{R - 2, B + 2}, {R, B + 2}});
        {
            // Drawn after the black lines, because it cuts through them at R - 1 and R + 1 and so
            // sets the handle apart from the frame.
            const CPen white(PS_SOLID, 1, RGB(255, 255, 255));
            const Selected pen(dc, &white);
            line({{R + 3, B - 3}, {R - 3, B - 3}, {R - 3, B + 3}});
        }
        const CPen grey(PS_SOLID, 1, RGB(120, 120, 120));
        const Selected pen(dc, &grey);
        int top = T, left = L;
        // Grey fills the gap between the black lines, such as column R between R - 1 and R + 1.
        // Where the upper side is cut or at the edge, its grey line is left out and the right one
        // starts two pixels lower.
        if (T > 0 && !isTopCut)
            line({{L - 2, T - 1}, {R + 2, T - 1}});
        else
            top += 2;
        line({{R, top - 1}, {R, B + 3}});
        if (L > 0 && !isLeftCut)
            line({{L - 1, B + 1}, {L - 1, top - 2}});
        else
            left += 3;
        line({{R + 2, B}, {left - 3, B}});
    }
    dc->RestoreDC(saved);
}
