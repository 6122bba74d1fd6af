/*
 * Draws one arrow or a pair about the middle of the cell, in lines on the screen and as filled
 * shapes in print. Both ways step along x by `to`, so one set of figures serves right and left.
 */
#include "sheet/cells/ArrowType.h"

#include "drawing/Selected.h"
#include "sheet/cells/CellParts.h"

namespace {
// `to` is 1 for an arrow to the right, -1 to the left; x is where its blunt side is.
void DrawArrow(CDC* dc, int x, int y, int to)
{
    DrawPolyline(dc, {{x - to, y - 3}, {x - to, y + 4}});
    DrawPolyline(dc, {{x, y - 2}, {x, y + 2}, {x + 2 * to, y}, {x + to, y - 1}, {x + to, y + 1}});
}

void PrintArrow(CDC* dc, int x, int y, int to) { FillPolygon(dc, {{x, y - 3}, {x, y + 4}, {x + 4 * to, y}}); }
}

const UGID* CUGArrowType::GetUGID()
{
    static const UGID id {0xF5C12593, 0xD930, 0x11D5, {0x9B, 0x36, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

void CUGArrowType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    FillCell(*this, dc, rect, col, row, cell, selected, current);
    const CRect r(*rect);
    if (r.Width() < 4)
        return;
    const long arrow = cell->GetCellTypeEx();
    const bool isSingle = arrow == 0 || arrow & (Right | Left);
    // Other bits alone draw nothing; only a value of 0 stands in for Right.
    if (!isSingle && !(arrow & (TwoRight | TwoLeft)))
        return;
    // Left together with TwoRight gives -1 and a single arrow.
    const int to = arrow == 0 || arrow & Right || (!(arrow & Left) && arrow & TwoRight) ? 1 : -1;
    const int x = r.left + r.Width() / 2, y = r.top + r.Height() / 2;

    if (dc->IsPrinting()) {
        if (isSingle) {
            PrintArrow(dc, x - 2 * to, y, to);
        } else {
            PrintArrow(dc, x - 5 * to, y, to);
            // Each arrow is 4 long, so the pair covers 5 to 1 before the middle and 1 to 5 behind
            // it.
            PrintArrow(dc, x + to, y, to);
        }
        return;
    }
    const CPen pen(PS_SOLID, 1, cell->GetTextColor());
    const Selected selectedPen(dc, &pen);
    if (isSingle) {
        DrawArrow(dc, x, y, to);
    } else {
        DrawArrow(dc, x + 3 * to, y, to);
        DrawArrow(dc, x - 3 * to, y, to);
    }
}

void CUGArrowType::GetBestSize(CDC*, CSize* size, CUGCell* cell)
{
    const long arrow = cell->GetCellTypeEx();
    // Only the width is set; the height stays what the caller put there.
    size->cx = arrow == TwoRight || arrow == TwoLeft ? 14 : 10;
}
