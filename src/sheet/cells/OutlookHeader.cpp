#include "sheet/cells/OutlookHeader.h"

#include "drawing/Selected.h"
#include "menus/MenuSystem.h"
#include "sheet/cells/CellParts.h"

CUGCTOutlookHeader::CUGCTOutlookHeader()
{
    m_canOverLap = 0;
    m_font.CreateFont(20, 0, 0, 0, 600, 0, 0, 0, 0, 0, 0, 0, 0, "Arial");
}

// Without the system's gradients the normal cell shows.
void CUGCTOutlookHeader::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    CRect r(*rect);
    CUGCellType::OnDraw(dc, rect, col, row, cell, selected, current);
    static const CDllProc entry("Msimg32.dll", "GradientFill");
    if (const auto fill = entry.As<decltype(GradientFill)>()) {
        TRIVERTEX corners[] {{r.left, r.top, 0x5900, 0x8700, 0xD600, 0},
                             {r.right, r.bottom, 0x0300, 0x3800, 0x9300, 0}};
        GRADIENT_RECT whole {0, 1};
        fill(*dc, corners, 2, &whole, 1, GRADIENT_FILL_RECT_V);
    }
    const Selected font(dc, &m_font);
    DrawClipped(dc, r, CPoint(r.left + 6, r.top + 4), cell->GetText(), 0xFFFFFF);
}
