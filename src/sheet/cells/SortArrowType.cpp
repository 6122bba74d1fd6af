#include "ZAMCommon.h"

#include "sheet/cells/SortArrowType.h"

#include "drawing/Selected.h"
#include "sheet/cells/CellParts.h"

CUGSortArrowType::CUGSortArrowType() : m_arrowWidth(GetSystemMetrics(SM_CXVSCROLL)) {}

const UGID* CUGSortArrowType::GetUGID()
{
    static const UGID id {0x45858895, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

void CUGSortArrowType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (!m_themesSet)
        m_useThemes = cell->UseThemes();
    DrawBorder(dc, rect, rect, cell);
    const int width = static_cast<int>(m_arrowWidth * PrintScale(*this, dc));
    CRect text(*rect), arrow(*rect);
    arrow.left = std::max<int>(rect->left, rect->right - width);
    arrow.right = arrow.left + width;
    text.right = arrow.left;
    DrawBackground(dc, rect, cell->GetBackColor(), static_cast<int>(row), col, cell, current > 0, selected > 0);

    const bool isUp = cell->GetCellTypeEx() & kPointsUp;
    const int state = selected ? 3 : current ? 2 : 1;
    if (dc->IsPrinting())
        PrintArrow(dc, *rect, isUp);
    else if (!m_useThemes
             || !UGXPThemes::DrawBackground(nullptr, *dc, u"SPIN", isUp ? 1 : 2, state, arrow, nullptr, true))
        DrawArrow(dc, arrow, isUp);
    DrawText(dc, text, 0, col, row, cell, selected, current);
}

// Two sides dark, two lit.
void CUGSortArrowType::DrawArrow(CDC* dc, const CRect& place, bool isUp)
{
    const int height = place.Height(), size = height <= m_arrowWidth / 4 ? height - 1 : m_arrowWidth / 4;
    const int top = place.top + height / 2 - size, bottom = top + 2 * size;
    const int left = place.left + size, right = place.right - size, middle = place.left + 2 * size;
    const auto line = [dc](int stock, std::initializer_list<POINT> points) {
        const Selected pen(*dc, GetStockObject(stock));
        DrawPolyline(dc, points);
    };
    if (isUp) {
        line(WHITE_PEN, {{left, bottom}, {right, bottom}, {middle, top}});
        line(BLACK_PEN, {{middle, top}, {left, bottom}});
    } else {
        line(BLACK_PEN, {{right, top}, {left, top}, {middle, bottom}});
        line(WHITE_PEN, {{middle, bottom}, {right, top}});
    }
}

void CUGSortArrowType::PrintArrow(CDC* dc, const CRect& cell, bool isUp)
{
    const float scale = PrintScale(*this, dc);
    const auto x = [&](int pixels) { return cell.right - static_cast<int>(pixels * scale); };
    const int middle = cell.top + cell.Height() / 2, half = static_cast<int>(4 * scale);
    const int tip = isUp ? middle - half : middle + half, base = isUp ? middle + half : middle - half;
    const Selected pen(*dc, GetStockObject(BLACK_PEN));
    DrawPolyline(dc, {{x(8), tip}, {x(12), base}, {x(4), base}, {x(8), tip}});
}

void CUGSortArrowType::GetBestSize(CDC* dc, CSize* size, CUGCell* cell)
{
    CUGCellType::GetBestSize(dc, size, cell);
    size->cx += m_arrowWidth;
}
