#include "sheet/cells/SortArrowType.h"

#include "drawing/ColorBlend.h"
#include "drawing/Selected.h"
#include "sheet/cells/CellParts.h"

CUGSortArrowType::CUGSortArrowType() : m_arrowWidth(GetSystemMetrics(SM_CXVSCROLL)) { m_canOverLap = 0; }

const UGID* CUGSortArrowType::GetUGID()
{
    static const UGID id {0x45858895, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

void CUGSortArrowType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    CRect text(*rect), arrow(*rect);
    arrow.left = std::max<int>(rect->left, rect->right - m_arrowWidth);
    arrow.right = arrow.left + m_arrowWidth;
    text.right = arrow.left;
    if (arrow.right > rect->right)
        dc->IntersectClipRect(rect); // which lasts as long as the cell is drawn
    DrawBackground(dc, rect, cell->GetBackColor(), static_cast<int>(row), col, cell, current > 0, selected > 0);

    const bool isUp = cell->GetCellTypeEx() & kPointsUp;
    const int state = selected ? 3 : current ? 2 : 1;
    if (dc->IsPrinting())
        PrintArrow(dc, *rect, isUp, cell->GetBackColor());
    else if (!m_useThemes
             || !UGXPThemes::DrawBackground(nullptr, *dc, u"SPIN", isUp ? 1 : 2, state, arrow, nullptr, true))
        DrawArrow(dc, arrow, isUp, cell->GetBackColor());
    DrawText(dc, text, 0, col, row, cell, selected, current);
}

// One side or two are lit; where white would not show, they are in shadow.
void CUGSortArrowType::DrawArrow(CDC* dc, const CRect& place, bool isUp, COLORREF ground)
{
    const bool isBright = GetRValue(ground) + GetGValue(ground) + GetBValue(ground) > 3 * 216;
    const HGDIOBJ dark = GetStockObject(IsDark(ground) ? WHITE_PEN : BLACK_PEN),
                  lit = isBright ? m_ctrl->ShadowPen().m_hObject : GetStockObject(WHITE_PEN);
    const int height = place.Height(), size = height <= m_arrowWidth / 4 ? height - 1 : m_arrowWidth / 4;
    const int top = place.top + height / 2 - size, bottom = top + 2 * size;
    const int left = place.left + size, right = place.right - size, middle = place.left + 2 * size;
    const auto line = [dc](HGDIOBJ pen, std::initializer_list<POINT> points) {
        const Selected selected(*dc, pen);
        DrawPolyline(dc, points);
    };
    if (isUp) {
        line(lit, {{left, bottom}, {right, bottom}, {middle, top}});
        line(dark, {{middle, top}, {left, bottom}});
    } else {
        line(dark, {{right, top}, {left, top}, {middle, bottom}});
        line(lit, {{middle, bottom}, {right, top}});
    }
}

void CUGSortArrowType::PrintArrow(CDC* dc, const CRect& cell, bool isUp, COLORREF ground)
{
    const int right = cell.right, middle = cell.top + cell.Height() / 2;
    const int tip = isUp ? middle - 4 : middle + 4, base = isUp ? middle + 4 : middle - 4;
    const Selected pen(*dc, GetStockObject(IsDark(ground) ? WHITE_PEN : BLACK_PEN));
    DrawPolyline(dc, {{right - 8, tip}, {right - 12, base}, {right - 4, base}, {right - 8, tip}});
}

void CUGSortArrowType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    CUGCellType::GetBestSize(dc, size, cell);
    size->cx += m_arrowWidth;
}
