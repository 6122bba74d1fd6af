/*
 * Finds the cell under a point through SpotAt and uses it for presses, tips and help. Press keeps
 * the spot as it was, the area it covered and a SheetPlace that moves with the cell; Click reads
 * them back through Pressed. SpotAt, the cell type and the grid may run code that ends this
 * window, so the handlers hold a StillThere and test it before they touch members again.
 */
#include "sheet/SheetPart.h"

#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(SheetPart, CWnd)
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
    ON_NOTIFY_EX(TTN_NEEDTEXT, 0, OnNeedTipText)
END_MESSAGE_MAP()

BOOL SheetPart::PreCreateWindow(CREATESTRUCT& create)
{
    create.style |= WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
    return CWnd::PreCreateWindow(create);
}

// --- presses ---
void SheetPart::Press(CPoint point)
{
    const StillThere here(this);
    const Spot spot = SpotAt(point);
    if (!here)
        return;
    m_pressed.spot = spot;
    // Beside the cells the area stays this one pixel and the place stays cleared, so nothing of an
    // earlier press is left.
    m_pressed.area.Set(CRect(point, CSize(1, 1)));
    m_pressed.cell.Clear();
    if (!spot.isCell)
        return;
    m_pressed.cell.Set(m_ctrl->Places(), spot.col, spot.row);
    // Only the visible part counts: of a cell 80 pixels wide with 30 inside the window, the area
    // takes 30.
    CRect client, seen;
    GetClientRect(client);
    seen.IntersectRect(client, &spot.rect);
    m_pressed.area.Set(seen);
}

void SheetPart::PressAgain(CPoint point)
{
    if (!m_pressed.area.Has(point))
        Press(point);
}

void SheetPart::LetGoAt(CPoint point)
{
    if (!IsOnPressed(point))
        Press(point);
}

SheetPart::Spot SheetPart::Pressed() const
{
    // Column and row come from the place, the rectangle from the press. Once the cell is deleted,
    // this gives -1, -1 and isCell false.
    const SheetPlace& cell = m_pressed.cell;
    return m_pressed.spot.isCell ? Spot {cell.col, cell.row, m_pressed.spot.rect, cell.IsThere()} : m_pressed.spot;
}

int SheetPart::Click(CPoint point, int isDown, TypeClicked tellType, GridClicked tellGrid)
{
    const StillThere here(this);
    int handled = 0;
    if (Spot spot = Pressed(); spot.isCell) {
        CUGCellType* const type = m_ctrl->GetCellType(spot.col, spot.row);
        handled = (type->*tellType)(spot.col, spot.row, isDown, &spot.rect, &point);
    }
    if (!here)
        return handled;
    // Asked again, as the type may have deleted or sorted rows: a cell pressed in row 5 can be in
    // row 3 by now.
    Spot spot = Pressed();
    (m_ctrl->*tellGrid)(spot.col, spot.row, isDown, &spot.rect, &point, handled);
    return handled;
}

// --- tips and help ---
// A tip opens once the pointer rests on a cell; on the next one it goes.
INT_PTR SheetPart::OnToolHitTest(CPoint point, TOOLINFO* tool) const
{
    const Spot spot = SpotAt(point);
    if (!spot.isCell)
        return -1;
    const std::pair cell(spot.col, spot.row);
    // The first call over another cell only closes the old tip; the next one over the same cell
    // gets past this.
    if (std::exchange(m_tipCell, cell) != cell) {
        CancelToolTips();
        return -1;
    }
    tool->uFlags = 0xC0000000 | TTF_IDISHWND; // also without a button, and always
    tool->hwnd = m_hWnd;
    tool->uId = reinterpret_cast<UINT_PTR>(m_hWnd);
    // Makes the tip ask for its text with TTN_NEEDTEXT, which OnNeedTipText answers.
    tool->lpszText = LPSTR_TEXTCALLBACK;
    return 1;
}

BOOL SheetPart::OnNeedTipText(UINT, NMHDR* notice, LRESULT*)
{
    CPoint point;
    GetCursorPos(&point);
    ScreenToClient(&point);
    const StillThere here(this);
    const Spot spot = SpotAt(point);
    if (!spot.isCell || m_ctrl->OnHint(spot.col, spot.row, m_section, &m_tipText) != 1 || !here)
        return FALSE;
    if (m_section == CellSection || m_section == CornerSection) { // several lines, soon, for as long as it rests
        constexpr int kLong = 32767, kSoon = 200;
        ::SendMessage(notice->hwndFrom, TTM_SETMAXTIPWIDTH, 0, kLong);
        ::SendMessage(notice->hwndFrom, TTM_SETDELAYTIME, TTDT_AUTOPOP, kLong);
        ::SendMessage(notice->hwndFrom, TTM_SETDELAYTIME, TTDT_INITIAL, kSoon);
        ::SendMessage(notice->hwndFrom, TTM_SETDELAYTIME, TTDT_RESHOW, kSoon);
    }
    reinterpret_cast<TOOLTIPTEXT*>(notice)->lpszText = m_tipText.GetBuffer(0);
    return TRUE;
}

LRESULT SheetPart::OnHelpHitTest(WPARAM, LPARAM point)
{
    const StillThere here(this);
    const Spot spot = SpotAt({LOWORD(point), HIWORD(point)});
    return here ? m_ctrl->OnGetContextHelpID(spot.col, spot.row, m_section) : 0;
}

BOOL SheetPart::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    CPoint point(info->MousePos);
    ScreenToClient(&point);
    const StillThere here(this);
    const Spot spot = SpotAt(point);
    if (here)
        AfxGetApp()->WinHelp(m_ctrl->OnGetContextHelpID(spot.col, spot.row, m_section), HELP_CONTEXT);
    return TRUE;
}
