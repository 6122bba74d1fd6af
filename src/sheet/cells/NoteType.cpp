#include "sheet/cells/NoteType.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/cells/CellParts.h"

namespace {
constexpr COLORREF kBack = 0xDCFFFA, kCorner = 0x0000FF;
constexpr int kCornerSize = 6, kDistance = 5, kRaise = 15, kPadding = 12;
constexpr UINT_PTR kTimer = 100;
constexpr UINT kInterval = 200, kNoteId = 300;
constexpr POINT kTextAt {4, 6};
}

// --- the note ---
BEGIN_MESSAGE_MAP(CUGNoteTypeEWnd, CEdit)
    ON_WM_CREATE()
    ON_WM_ERASEBKGND()
    ON_WM_PAINT()
    ON_WM_TIMER()
END_MESSAGE_MAP()

int CUGNoteTypeEWnd::OnCreate(LPCREATESTRUCT create)
{
    if (CEdit::OnCreate(create) == -1)
        return -1;
    m_font.DeleteObject();
    m_font.CreateFont(14, 0, 0, 0, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "Arial");
    SetFont(&m_font);
    return 0;
}

// To the left of the cell when there is no room at its right.
void CUGNoteTypeEWnd::ShowNote(CUGCtrl& grid, int col, long row, LPCSTR text, CSize size)
{
    m_grid = &grid;
    m_col = col, m_row = row;
    const StillThere here(this);
    CRect cell;
    grid.GetCellRect(col, row, cell);
    if (!here || !m_hWnd) // the host has ended the note, or its window
        return;
    SetWindowText(text);
    CRect measured(0, 0, size.cx, size.cy), room;
    {
        CClientDC dc(this);
        const Selected font(&dc, &m_font);
        dc.DrawText(CString(text) + " ", measured, DT_CALCRECT | DT_WORDBREAK | DT_NOPREFIX);
    }
    const int width = measured.Width() + kPadding, height = measured.Height() + kPadding;
    GetParent()->GetClientRect(room);
    int x = cell.right + kDistance;
    if (x + width > room.right && cell.left - kDistance - width >= 0)
        x = cell.left - kDistance - width;
    int y = cell.top > kRaise ? cell.top - kRaise : cell.top;
    y = std::max(0, std::min<int>(y, room.bottom - height));
    SetWindowPos(&wndTop, x, y, width, height, SWP_NOACTIVATE);
    ShowWindow(SW_SHOWNA);
    Invalidate();
    SetTimer(kTimer, kInterval, nullptr);
}

bool CUGNoteTypeEWnd::IsShownFor(int col, long row, LPCSTR text) const
{
    CString shown;
    if (m_hWnd)
        GetWindowText(shown);
    return m_hWnd && IsWindowVisible() && col == m_col && row == m_row && shown == text;
}

void CUGNoteTypeEWnd::HideNote()
{
    if (!m_hWnd)
        return;
    KillTimer(kTimer);
    ShowWindow(SW_HIDE);
}

// The pointer may leave, or the cell be scrolled away, without a move that the cell hears of.
void CUGNoteTypeEWnd::OnTimer(UINT_PTR timer)
{
    if (timer != kTimer) {
        CEdit::OnTimer(timer);
        return;
    }
    CPoint pointer;
    GetCursorPos(&pointer);
    GetParent()->ScreenToClient(&pointer);
    const StillThere here(this);
    CRect cell;
    m_grid->GetCellRect(m_col, m_row, cell);
    const auto type =
        here && cell.PtInRect(pointer) ? dynamic_cast<CUGNoteType*>(m_grid->GetCellType(m_col, m_row)) : nullptr;
    if (!here)
        return;
    if (type && &type->m_note == this)
        type->OnMouseMove(m_col, m_row, &pointer, 0); // the text may be another by now
    else
        HideNote();
}

BOOL CUGNoteTypeEWnd::OnEraseBkgnd(CDC* dc)
{
    CRect client;
    GetClientRect(client);
    dc->FillSolidRect(client, kBack);
    return TRUE;
}

void CUGNoteTypeEWnd::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    client.left += kTextAt.x;
    client.top += kTextAt.y;
    CString text;
    GetWindowText(text);
    const Selected font(&dc, &m_font);
    dc.SetBkMode(TRANSPARENT);
    dc.DrawText(text, client, DT_WORDBREAK | DT_NOPREFIX);
}

// --- the cell ---
CUGNoteType::~CUGNoteType() { m_note.DestroyWindow(); }

const UGID* CUGNoteType::GetUGID()
{
    static const UGID id {0x5B379535, 0xDCBF, 0x11D5, {0x9B, 0x39, 0x00, 0x50, 0xBA, 0xD4, 0x4B, 0xCD}};
    return &id;
}

int CUGNoteType::SetNoteSize(int width, int height)
{
    if (width < 1 || height < 1)
        return 1;
    m_size = CSize(width, height);
    return 0;
}

int CUGNoteType::OnMouseMove(int col, long row, POINT* point, UINT)
{
    const SheetTypeThere there(this);
    CRect cellRect;
    m_ctrl->GetCellRect(col, row, cellRect);
    if (!there)
        return 0;
    if (!cellRect.PtInRect(*point)) {
        m_note.HideNote();
        return 0;
    }
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    const LPCSTR label = there ? cell.GetLabelText() : nullptr;
    const CString text = label;
    if (!there || m_note.IsShownFor(col, row, text))
        return 0;
    if (m_note.m_hWnd && m_note.GetParent() != &m_ctrl->CellArea()) // the type is another grid's by now
        m_note.DestroyWindow();
    constexpr DWORD kStyle = WS_CHILD | WS_CLIPSIBLINGS | WS_BORDER | ES_MULTILINE;
    if (!m_note.m_hWnd && !m_note.Create(kStyle, CRect(0, 0, 0, 0), &m_ctrl->CellArea(), kNoteId))
        return 0;
    m_note.ShowNote(*m_ctrl, col, row, text, m_size);
    return 0;
}

void CUGNoteType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    DrawBorder(dc, rect, rect, cell);
    const CRect r(*rect);
    DrawText(dc, rect, 0, col, row, cell, selected, current);
    const LPCSTR note = cell->GetLabelText();
    if (!note || !*note)
        return;
    FillPolygon(dc, {{r.right, r.top}, {r.right, r.top + kCornerSize}, {r.right - kCornerSize, r.top}}, kCorner);
}
