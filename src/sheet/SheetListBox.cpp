/*
 * Runs the list that opens over a cell, from taking the focus to writing the choice. While it has
 * the focus it captures the mouse; a click or Enter leads to Select, which asks the cell's type,
 * writes the cell and moves the focus to the cell area. Losing the focus is what closes the list
 * then. The cell's place is read through m_col and m_row, which also carry the outcome back as
 * kTaken or kClosed.
 */
#include "sheet/SheetListBox.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

namespace {
// Sent in the order chosen, changing, changed. Only a nonzero answer to kChanging lets the text be
// written.
constexpr long kChosen = 102, kChanging = 101, kChanged = 103; // what the cell's type hears
constexpr int kClosed = -2, kTaken = -1;                       // in place of its cell
}

BEGIN_MESSAGE_MAP(CUGLstBox, CListBox)
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_MOUSEACTIVATE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_KEYDOWN()
    ON_WM_GETDLGCODE()
END_MESSAGE_MAP()

CUGLstBox::CUGLstBox() = default;
CUGLstBox::~CUGLstBox() { DestroyWindow(); }

void CUGLstBox::OnSetFocus(CWnd* old)
{
    const StillThere here(this);
    CListBox::OnSetFocus(old);
    if (!here)
        return;
    ReleaseCapture();
    SetCapture(); // a click anywhere reaches the list
    m_active = 1;
    m_selected = 0;
    m_isPressed = false;
}

int CUGLstBox::OnMouseActivate(CWnd*, UINT, UINT) { return MA_ACTIVATE; }
UINT CUGLstBox::OnGetDlgCode() { return CListBox::OnGetDlgCode() | DLGC_WANTARROWS | DLGC_WANTALLKEYS; }

// While it holds the mouse, a press elsewhere only closes it, and its scroll bar works as ever.
void CUGLstBox::OnLButtonDown(UINT flags, CPoint point)
{
    // With the capture, presses from anywhere arrive here in client coordinates, which may be
    // negative. The client area leaves out the scroll bar, so a press on that takes the path
    // below.
    if (IsInside(point)) {
        m_isPressed = true;
        CListBox::OnLButtonDown(flags, point);
        return;
    }
    CRect window;
    GetWindowRect(window);
    // The window rectangle and WM_NCLBUTTONDOWN both use screen coordinates. The capture goes
    // before the message is sent, as the scroll bar tracks the mouse itself.
    ClientToScreen(&point);
    ReleaseCapture();
    if (window.PtInRect(point))
        SendMessage(WM_NCLBUTTONDOWN, HTVSCROLL, MAKELPARAM(point.x, point.y));
    else
        m_ctrl->CellArea().SetFocus();
}

// Also of the press that opened the list.
void CUGLstBox::OnLButtonUp(UINT, CPoint point)
{
    ReleaseCapture();
    // Only a press that began inside counts, and the mark is cleared whatever the outcome.
    if (std::exchange(m_isPressed, false) && IsInside(point) && GetCurSel() >= 0)
        Select();
}

bool CUGLstBox::IsInside(CPoint point)
{
    CRect client;
    GetClientRect(client);
    return client.PtInRect(point);
}

void CUGLstBox::OnKeyDown(UINT key, UINT repeats, UINT flags)
{
    const StillThere here(this);
    if (key == VK_ESCAPE) {
        DestroyWindow();
    } else if (key == VK_RETURN) {
        const bool isNew = IsNewChoice();
        // Enter on the text the cell already has closes the list without telling the type or
        // writing.
        if (here && isNew)
            Select();
        else if (here)
            DestroyWindow();
    }
    if (here)
        CListBox::OnKeyDown(key, repeats, flags);
}

void CUGLstBox::OnKillFocus(CWnd* next)
{
    const StillThere here(this);
    ReleaseCapture();
    CListBox::OnKillFocus(next);
    if (!here)
        return;
    // Taken while the list is there, because the grid is still needed after DestroyWindow.
    CUGCtrl& grid = *m_ctrl;
    const bool wasTaken = std::exchange(m_selected, 0);
    m_active = 0;
    m_closedByPress = grid.CellArea().PressNumber();
    // After a choice the place has been set by Select and must not be overwritten.
    if (!wasTaken)
        *m_col = kClosed, *m_row = kClosed;
    DestroyWindow();
    grid.CellArea().UpdateWindow();
}

// False: none, or the one that the cell has already.
bool CUGLstBox::IsNewChoice()
{
    const StillThere here(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(*m_col, *m_row, &cell);
    // FindStringExact ignores case and gives -1 if the cell's text is not in the list; every
    // selected entry is then new.
    return here && GetCurSel() >= 0 && GetCurSel() != FindStringExact(-1, cell.GetText());
}

// The cell's place follows its record, which may go while the host hears of the choice.
void CUGLstBox::Select()
{
    // Set before any notice: if a handler takes the focus away, OnKillFocus must not report the
    // list as closed without a choice.
    m_selected = 1;
    const StillThere here(this);
    CUGCtrl& grid = *m_ctrl;
    // References, not copies, so each use reads where the cell is by now. hasCell tests the window
    // first, since they are reached through its members.
    const int& col = *m_col;
    const long& row = *m_row;
    const auto hasCell = [&] { return here && (col != kTaken || row != kTaken); };
    CUGCell cell;
    if (hasCell())
        grid.GetCellIndirect(col, row, &cell);
    if (hasCell() && !cell.GetReadOnly()) {
        const short type = cell.GetDataType();
        const int index = GetCurSel();
        CString text;
        GetText(index, text);
        m_cellType->OnCellTypeNotify(m_cellTypeId, col, row, kChosen, index);
        const bool isTaken =
            hasCell()
            && m_cellType->OnCellTypeNotify(m_cellTypeId, col, row, kChanging, reinterpret_cast<LPARAM>(&text));
        if (isTaken && hasCell()) {
            // Read again because the notices may have changed the cell. The text went to kChanging
            // by pointer, so the comparison also uses what the handler made of it.
            grid.GetCell(col, row, &cell);
            if (text != CString(cell.GetText())) { // a number stays one
                cell.SetTextAs(type, text);
                grid.SetCell(col, row, &cell);
            }
            if (hasCell())
                m_cellType->OnCellTypeNotify(m_cellTypeId, col, row, kChanged, reinterpret_cast<LPARAM>(&text));
            if (hasCell())
                grid.RedrawCell(col, row);
        }
    }
    if (!here)
        return;
    m_active = 0;
    *m_col = kTaken, *m_row = kTaken;
    // Reached for a read-only or refused cell too: the list closes, but nothing is written.
    grid.CellArea().SetFocus(); // which closes the list
}
