#include "sheet/cells/SliderType.h"

#include "drawing/Selected.h"
#include "sheet/SheetThere.h"

namespace {
constexpr long kChanged = 100; // what the grid hears
constexpr int kReach = 6;      // from the thumb's middle
constexpr int kThemeTrack = 3, kThemeThumb = 4;
constexpr COLORREF kLight = 0xC8C8C8, kDark = 0x646464;
}

const UGID* CUGSliderType::GetUGID()
{
    static const UGID id {0x45858892, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

// What the text begins with: a fraction is dropped.
int CUGSliderType::ValueOf(CUGCell& cell)
{
    const LPCSTR text = cell.GetText();
    return text ? static_cast<int>(std::clamp(atol(text), 0L, 100L)) : 0;
}

// --- mouse ---
int CUGSliderType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!there)
        return 0;
    m_drag.End();
    const bool isOnThumb = std::abs(point->x - ThumbAt(*rect, ValueOf(cell))) < kReach;
    if (updn && isOnThumb) {
        m_drag.Begin(m_ctrl, col, row, *rect);
        m_heldAt = point->x;
    }
    return isOnThumb;
}

int CUGSliderType::OnMouseMove(int, long, POINT* point, UINT flags)
{
    if (!(flags & MK_LBUTTON) || !m_drag.IsHeld())
        return 0;
    if (point->x == m_heldAt) // taken hold of beside its middle, it stays where it is
        return 1;
    m_heldAt = INT_MIN;
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    const int col = m_drag.Col();
    const long row = m_drag.Row();
    CRect rect;
    grid.GetCellRect(col, row, rect);
    CUGCell cell;
    if (there)
        grid.GetCellIndirect(col, row, &cell);
    if (!there || cell.GetReadOnly() || TrackLength(rect) <= 0)
        return 0;
    const int value = std::clamp<int>((point->x - rect.left - 3) * 100 / TrackLength(rect), 0, 100);
    if (value == static_cast<int>(cell.GetNumber()))
        return 1;
    grid.QuickSetNumber(col, row, value);
    if (there)
        grid.RedrawCell(col, row);
    if (there)
        OnCellTypeNotify(m_ID, col, row, kChanged, value);
    return 1;
}

// --- looks ---
void CUGSliderType::OnDraw(CDC* dc, RECT* rect, int, long, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    DrawBackground(dc, rect, cell->GetBackColor());
    if (TrackLength(*rect) <= 6)
        return;
    const int state = current ? 2 : selected ? 4 : 1;
    DrawTrack(dc, *rect, state);
    DrawThumb(dc, *rect, ThumbAt(*rect, ValueOf(*cell)), state);
}

void CUGSliderType::DrawTrack(CDC* dc, const CRect& r, int state)
{
    if (m_useThemes && UGXPThemes::DrawBackground(nullptr, *dc, u"TRACKBAR", kThemeTrack, state, r, nullptr, true))
        return;
    const int middle = r.top + r.Height() / 2;
    dc->FillSolidRect(CRect(r.left + 1, middle - 1, r.right, middle + 2), 0);
    dc->FillSolidRect(CRect(r.left + 1, middle, r.right, middle + 1), kDark);
}

void CUGSliderType::DrawThumb(CDC* dc, const CRect& r, int x, int state)
{
    const CRect themed(x - 4, r.top, x + 4, r.bottom);
    if (m_useThemes && UGXPThemes::DrawBackground(nullptr, *dc, u"TRACKBAR", kThemeThumb, state, themed, nullptr, true))
        return;
    const int top = r.top, bottom = r.bottom;
    const auto line = [&](COLORREF colour, std::initializer_list<POINT> points) {
        const CPen pen(PS_SOLID, 1, colour);
        const Selected selected(dc, &pen);
        DrawPolyline(dc, points);
    };
    line(0, {{x + 3, top + 2}, {x - 2, top + 2}, {x - 2, bottom - 2}, {x + 3, bottom - 2}, {x + 3, top + 2}});
    line(0xFFFFFF, {{x + 2, top + 3}, {x - 1, top + 3}, {x - 1, bottom - 3}});
    line(kDark, {{x - 1, bottom - 3}, {x + 2, bottom - 3}, {x + 2, top + 3}});
    line(kLight, {{x + 1, top + 4}, {x, top + 4}, {x, bottom - 4}, {x + 1, bottom - 4}, {x + 1, top + 4}});
}
