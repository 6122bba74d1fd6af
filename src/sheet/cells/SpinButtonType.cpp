#include "sheet/cells/SpinButtonType.h"

#include "sheet/SheetThere.h"

namespace {
constexpr long kUp = 16, kDown = 17; // what the grid hears
constexpr int kLowestWithArrows = 10;
}

const UGID* CUGSpinButtonType::GetUGID()
{
    static const UGID id {0x45858899, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

CUGSpinButtonType::Halves CUGSpinButtonType::HalvesOf(const CRect& buttons)
{
    const int middle = buttons.top + buttons.Height() / 2;
    return {{buttons.left, buttons.top, buttons.right, middle}, {buttons.left, middle, buttons.right, buttons.bottom}};
}

// --- mouse ---
int CUGSpinButtonType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    if (!updn) {
        const bool wasDown = m_press.IsDown();
        m_press.End();
        if (wasDown)
            grid.RedrawCell(col, row);
        return wasDown;
    }
    if (!IsOnButton(*rect, *point))
        return 0;
    const Halves halves = HalvesOf(ButtonOf(*rect));
    m_isUpper = point->y < halves.lower.top;
    m_press.Begin(&grid, col, row, m_isUpper ? halves.upper : halves.lower);
    OnCellTypeNotify(m_ID, col, row, m_isUpper ? kUp : kDown, 0);
    if (there)
        grid.RedrawCell(col, row);
    return 1;
}

int CUGSpinButtonType::OnMouseMove(int, long, POINT* point, UINT flags)
{
    if (flags & MK_LBUTTON)
        m_press.Follow(*point);
    return 0;
}

// --- looks ---
void CUGSpinButtonType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (!ShowsButton(cell, current)) {
        CUGCellType::OnDraw(dc, rect, col, row, cell, selected, current);
        return;
    }
    DrawBorder(dc, rect, rect, cell);
    const CRect buttons = ButtonOf(*rect);
    const Halves halves = HalvesOf(buttons);
    const bool isDown = m_press.IsDownOn(col, row) && current, isLit = selected > 0 || current > 0;
    const bool hasArrows = rect->bottom - rect->top >= kLowestWithArrows;
    DrawHalf(dc, halves.upper, true, isDown && m_isUpper, isLit, hasArrows, cell);
    DrawHalf(dc, halves.lower, false, isDown && !m_isUpper, isLit, hasArrows, cell);
    dc->FillSolidRect(CRect(buttons.left - 1, buttons.top, buttons.left, buttons.bottom), GetSysColor(COLOR_BTNFACE));
    DrawTextBeside(dc, *rect, col, row, cell, selected, current);
}

void CUGSpinButtonType::DrawHalf(CDC* dc, const CRect& half, bool isUpper, bool isPressed, bool isLit, bool hasArrow,
                                 CUGCell* cell)
{
    const CRect face = DrawFrame(dc, half, cell, isPressed);
    const UGXPThemeState state = isPressed ? ugxpStatePressed : UGXPThemes::GetState(isLit, false);
    const UGXPCellType kind = isUpper ? ugxpSpinUp : ugxpSpinDown;
    dc->FillSolidRect(face, GetSysColor(COLOR_BTNFACE));
    if (m_useThemes && UGXPThemes::DrawBackground(nullptr, *dc, kind, state, face, nullptr))
        return;
    if (!hasArrow)
        return;
    const int x = half.left + (m_buttonWidth - 5) / 2, y = half.top + (half.Height() - 3) / 2;
    DrawSmallArrow(dc, x, isUpper ? y : y + 1, isUpper, 0);
}
