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

int CUGEdit::SetAutoSize(int on) { return std::exchange(m_autoSize, on != 0); }

void CUGEdit::OnSetFocus(CWnd* old)
{
    SheetEditing& edited = m_ctrl->Editing();
    m_currentAutoSize = m_autoSize && m_ctrl->TypeOf(edited.cell)->CanOverLap(&edited.cell);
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
    if (message->message == WM_KEYDOWN && message->wParam == VK_ESCAPE)
        return Cancel();
    return CUGEditBase::PreTranslateMessage(message);
}

bool CUGEdit::CanGrow() const
{
    return m_currentAutoSize && m_ctrl->Sheet().m_enableCellOverLap && m_ctrl->Editing().window == &m_ctrl->CellArea();
}

// To the end of the cells that the text reaches; never smaller than it is.
void CUGEdit::CalcEditRect()
{
    if (!CanGrow())
        return;
    const StillThere here(this);
    CWnd* const window = m_ctrl->Editing().window;
    CRect now, room;
    GetWindowRect(now);
    window->ScreenToClient(now);
    window->GetClientRect(room);
    CString text;
    GetWindowText(text);
    text += " X X";
    CRect needed(now);
    needed.left += 2;
    {
        CClientDC dc(this);
        const Selected font(&dc, GetFont());
        dc.DrawText(text, needed, DT_CALCRECT | DT_WORDBREAK | DT_NOPREFIX);
    }
    CRect grown(now);
    int col;
    long row;
    RECT cell;
    if (needed.bottom > now.bottom) {
        grown.right = room.right;
        grown.bottom = needed.bottom;
        if (m_ctrl->GetCellFromPoint(now.left, needed.bottom + 1, &col, &row, &cell) == 0)
            grown.bottom = cell.bottom - 1;
    } else if (needed.right > now.right) {
        grown.right = room.right;
        if (m_ctrl->GetCellFromPoint(needed.right + 1, now.top + 1, &col, &row, &cell) == 0)
            grown.right = std::min(cell.right, room.right) - 1;
    }
    grown.bottom = std::min(grown.bottom, room.bottom - 1);
    grown.right = std::max(grown.right, now.right);
    grown.bottom = std::max(grown.bottom, now.bottom);
    if (!here || grown == now)
        return;
    MoveWindow(grown);
    window->ValidateRect(grown);
}
