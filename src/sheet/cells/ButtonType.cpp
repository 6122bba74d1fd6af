/*
 * Turns clicks, Return and mouse moves on a cell into notifications, and draws the cell as a
 * button that is up or down. m_press holds the one press from button down to button up, and OnDraw
 * asks it whether this cell is the one held. A notification hands control to the grid's side,
 * which may do away with the type, so `there` is asked before anything of it is used again.
 */
#include "sheet/cells/ButtonType.h"

#include "sheet/SheetThere.h"

namespace {
constexpr long kClicked = 1, kPressed = 2, kLetGo = 3; // what the grid hears
}

// A click is told when the button is up again.
int CUGButtonType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    if (updn) {
        m_press.Begin(&grid, col, row, *rect);
        OnCellTypeNotify(m_ID, col, row, kPressed, 0);
        if (there)
            grid.RedrawCell(col, row);
        return 1;
    }
    // Asked before End, which forgets the cell. A press that has slid off the button is let go
    // without a click.
    const bool isClick = m_press.IsDownOn(col, row);
    m_press.End();
    grid.RedrawCell(col, row);
    if (there)
        OnCellTypeNotify(m_ID, col, row, kLetGo, 0);
    if (there && isClick)
        OnCellTypeNotify(m_ID, col, row, kClicked, 0);
    return 1;
}

int CUGButtonType::OnKeyDown(int, long, UINT* vcKey)
{
    if (*vcKey != VK_RETURN)
        return 0;
    OnCellTypeNotify(m_ID, m_ctrl->GetCurrentCol(), m_ctrl->GetCurrentRow(), kClicked, 0);
    return 1;
}

int CUGButtonType::OnMouseMove(int, long, POINT* point, UINT flags)
{
    return flags & MK_LBUTTON && m_press.Follow(*point);
}

void CUGButtonType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    // A held button looks pressed only in the current cell; otherwise selection and focus choose
    // the themed state.
    const bool isDown = m_press.IsDownOn(col, row) && current;
    const UGXPThemeState state = isDown ? ugxpStatePressed : UGXPThemes::GetState(selected > 0, current > 0);
    if (m_useThemes && UGXPThemes::DrawBackground(nullptr, *dc, ugxpPushButton, state, rect, nullptr)) {
        CRect content(*rect);
        UGXPThemes::DrawEdge(nullptr, *dc, ugxpPushButton, state, rect, 0, 0, content);
        cell->SetXPStyle(ugxpPushButton); // its text is a button's, on no background of its own
        DrawText(dc, rect, rect->right - content.right, col, row, cell, selected, current);
    } else {
        cell->SetBorder(isDown ? ugbRecessed : ugbRaised);
        CRect inner;
        DrawBorder(dc, rect, inner, cell);
        DrawText(dc, inner, 0, col, row, cell, selected, current);
    }
    if (current && cell->GetCellTypeEx() & kNoFocusRect)
        m_ctrl->TempDisableFocusRect();
}
