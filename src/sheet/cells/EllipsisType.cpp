/*
 * Puts a button with three dots beside a cell's text and turns a press and release on it into one
 * notification. m_press holds the press from button down to button up: OnLClicked begins and ends
 * it, OnMouseMove feeds it the pointer, and OnDraw reads it to show the button sunk. A press
 * beside the button ends what m_press held and gives 0 back.
 */
#include "sheet/cells/EllipsisType.h"

#include "sheet/SheetThere.h"

namespace {
constexpr long kClicked = 100; // what the grid hears
}

const UGID* CUGEllipsisType::GetUGID()
{
    static const UGID id {0x45858885, 0xD9EB, 0x11D5, {0x9B, 0x37, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

int CUGEllipsisType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    if (updn && !IsOnButton(*rect, *point)) {
        m_press.End();
        return 0;
    }
    const SheetTypeThere there(this);
    if (updn) {
        m_press.Begin(m_ctrl, col, row, ButtonOf(*rect));
        m_ctrl->RedrawCell(col, row);
        return 1;
    }
    if (!m_press.IsDown())
        return 0;
    // Asked before End, which gives the press up. A release counts as a click only when the press
    // is still down on this same cell.
    const bool isClick = m_press.IsDownOn(col, row);
    m_press.End(); // it is up again when the click is told
    m_ctrl->RedrawCell(col, row);
    if (there && isClick)
        OnCellTypeNotify(m_ID, col, row, kClicked, 0);
    return 1;
}

int CUGEllipsisType::OnMouseMove(int, long, POINT* point, UINT flags)
{
    // Without the left button held, the move is not followed and the answer is 0.
    return flags & MK_LBUTTON && m_press.Follow(*point);
}

void CUGEllipsisType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (!ShowsButton(cell, current)) {
        CUGCellType::OnDraw(dc, rect, col, row, cell, selected, current);
        return;
    }
    DrawBorder(dc, rect, rect, cell);
    const CRect button = ButtonOf(*rect);
    const bool isDown = m_press.IsDownOn(col, row) && current;
    const CRect face = DrawFrame(dc, button, cell, isDown);
    const UGXPThemeState state = isDown ? ugxpStatePressed : UGXPThemes::GetState(selected > 0, current > 0);
    const bool isThemed = m_useThemes && UGXPThemes::IsThemed()
                          && UGXPThemes::DrawBackground(nullptr, *dc, ugxpPushButton, state, face, nullptr);
    // Reached with themes off and also when the theme could not draw, so the button always gets a
    // face.
    if (!isThemed)
        DrawFace(dc, button, face);
    DrawDots(dc, button); // drawn: as text they are broader than the button
    DrawTextBeside(dc, *rect, col, row, cell, selected, current, isThemed);
}

// Three quarters down the button.
void CUGEllipsisType::DrawDots(CDC* dc, const CRect& button)
{
    // The dots span 7 pixels, hence the 7. With m_buttonWidth 17 they start 5 pixels in, at 5, 8
    // and 11; in a button 16 high they sit 12 down.
    const int x = button.left + (m_buttonWidth - 7) / 2, y = button.top + button.Height() / 4 * 3;
    for (const int dot : {0, 3, 6})
        dc->FillSolidRect(CRect(x + dot, y, x + dot + 1, y + 2), 0);
}
