/*
 * Lets the editor grow with its text over neighbouring cells. As it gets the focus it settles
 * whether the cell's type allows that, places the text and measures it; each update of the text
 * measures again. The width comes first, since a wider editor may need fewer lines, and the height
 * follows from the lines that are left. Moving the window can run other code, so the editor checks
 * that it still exists before it goes on.
 */
#include "sheet/SheetEdit.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CUGEdit, CUGEditBase)
    ON_WM_SETFOCUS()
    ON_WM_SETCURSOR()
    ON_CONTROL_REFLECT(EN_UPDATE, OnUpdate)
END_MESSAGE_MAP()

CUGEdit::CUGEdit() = default;
CUGEdit::~CUGEdit() = default;

// A new setting counts from the next focus on, when OnSetFocus works it into m_currentAutoSize.
int CUGEdit::SetAutoSize(int on) { return std::exchange(m_autoSize, on != 0); }

void CUGEdit::OnSetFocus(CWnd* old)
{
    SheetEditing& edited = m_ctrl->Editing();
    // This has to be settled before PlaceText, which asks CanGrow whether a long text scrolls
    // instead.
    m_currentAutoSize = m_autoSize && m_ctrl->TypeOf(edited.cell)->CanOverLap(&edited.cell);
    PlaceText();
    CalcEditRect();
    CUGEditBase::OnSetFocus(old);
}

BOOL CUGEdit::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(LoadCursor(nullptr, IDC_IBEAM));
    return TRUE;
}

void CUGEdit::OnUpdate()
{
    CalcEditRect();
    UpdateCtrl();
}

BOOL CUGEdit::PreTranslateMessage(MSG* message)
{
    // Taken here, the key ends the edit before a parent window's PreTranslateMessage sees it.
    if (message->message == WM_KEYDOWN && message->wParam == VK_ESCAPE)
        return Cancel();
    return CUGEditBase::PreTranslateMessage(message);
}

bool CUGEdit::CanGrow() const
{
    return m_currentAutoSize && m_ctrl->Sheet().m_enableCellOverLap && m_ctrl->Editing().window == &m_ctrl->CellArea();
}

// To the end of the cells that the text reaches: first to the right, and what has no room there goes on below. Never
// smaller than it is.
void CUGEdit::CalcEditRect()
{
    if (!CanGrow())
        return;
    const StillThere here(this);
    CRect place = Place(), room;
    m_ctrl->Editing().window->GetClientRect(room);
    const int right = place.left + NeededWidth();
    // Say the editor ends at 100, the text reaches 130, the cell there ends at 160 and the window
    // at 150: the new end is the smaller of 159 and 149. The outer maximum keeps the editor from
    // shrinking.
    if (right > place.right)
        GrowTo(std::max<int>(place.right, std::min(CellEnd(right, place.top + 1).x, room.right - 1)), place.bottom);
    if (!here || GetLineCount() == 1)
        return;
    // Read anew, because GrowTo may have moved the right edge.
    place = Place();
    const int bottom = place.top + NeededHeight();
    if (bottom > place.bottom)
        GrowTo(place.right, std::max<int>(place.bottom, std::min(CellEnd(place.left, bottom).y, room.bottom - 1)));
}

CRect CUGEdit::Place()
{
    CRect place;
    GetWindowRect(place);
    m_ctrl->Editing().window->ScreenToClient(place);
    return place;
}

void CUGEdit::GrowTo(int right, int bottom)
{
    CRect place = Place();
    // Moving the window would send messages for nothing, among them those that place the text
    // again.
    if (right == place.right && bottom == place.bottom)
        return;
    place.right = right, place.bottom = bottom;
    CWnd* const window = m_ctrl->Editing().window;
    const StillThere here(this);
    MoveWindow(place);
    // The window beneath need not paint what the editor now covers.
    if (here)
        window->ValidateRect(place);
}

// For all of the text on one line, and the caret behind it.
int CUGEdit::NeededWidth()
{
    constexpr int kCaret = 1;
    CString text;
    GetWindowText(text);
    CRect client, lines, needed;
    GetClientRect(client);
    GetRect(lines);
    CClientDC dc(this);
    const Selected font(&dc, GetFont());
    dc.DrawText(text, needed, DT_CALCRECT | DT_NOPREFIX);
    return needed.Width() + kCaret + client.Width() - lines.Width();
}

int CUGEdit::NeededHeight()
{
    CRect lines;
    GetRect(lines);
    CClientDC dc(this);
    const Selected font(&dc, GetFont());
    // With the lines beginning at 3, four of them at 16 each need 3 + 64 = 67.
    return lines.top + GetLineCount() * dc.GetTextExtent("X", 1).cy;
}

// Where the cell at this point ends; beside the last one, the point itself.
CPoint CUGEdit::CellEnd(int x, int y)
{
    int col;
    long row;
    RECT cell;
    return m_ctrl->GetCellFromPoint(x, y, &col, &row, &cell) == 0 ? CPoint(cell.right - 1, cell.bottom - 1)
                                                                  : CPoint(x, y);
}
