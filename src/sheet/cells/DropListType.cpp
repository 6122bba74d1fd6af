#include "sheet/cells/DropListType.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "sheet/SheetState.h"

namespace {
constexpr long kOpening = 100; // what the grid hears
constexpr int kMostRows = 15, kShift = 10, kFrame = 6, kScrollBar = 17;
constexpr int kListId = 123;

void Split(LPCSTR lines, CStringList& choices)
{
    for (LPCSTR end; lines && (end = strchr(lines, '\n')); lines = end + 1)
        choices.AddTail(CString(lines, static_cast<int>(end - lines)));
}
}

CUGDropListType::CUGDropListType()
{
    m_open.follow = [this] { Follow(); };
    m_open.whenAllGo = [this] { m_listBox.DestroyWindow(); };
}

CUGDropListType::~CUGDropListType() = default;

const UGID* CUGDropListType::GetUGID()
{
    static const UGID id {0x1667A6A0, 0xF746, 0x11D0, {0x9C, 0x7F, 0x00, 0x80, 0xC8, 0x3F, 0x71, 0x2F}};
    return &id;
}

// --- mouse ---
int CUGDropListType::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    const bool extends = GetKeyState(VK_SHIFT) < 0 || GetKeyState(VK_CONTROL) < 0;
    if (m_ctrl->Sheet().m_multiSelectMode && extends)
        return 1;
    if (!updn) {
        const bool wasDown = m_press.IsDown();
        m_press.End();
        if (wasDown)
            m_ctrl->RedrawCell(col, row);
        return wasDown;
    }
    const bool closesList = m_listBox.m_closedByPress == m_ctrl->CellArea().PressNumber();
    if (!IsOnButton(*rect, *point) || (closesList && col == m_lastCol && row == m_lastRow))
        return 0;
    if (m_open.IsAt(col, row)) {
        Close();
        return 0;
    }
    const SheetTypeThere there(this);
    m_press.Begin(m_ctrl, col, row, ButtonOf(*rect));
    m_open.Set(m_ctrl->Places(), col, row);
    m_ctrl->RedrawCell(col, row);
    if (there)
        StartDropList();
    return 1;
}

int CUGDropListType::OnMouseMove(int, long, POINT* point, UINT flags)
{
    if (!(flags & MK_LBUTTON))
        return 1;
    m_press.Follow(*point);
    return 0;
}

// --- keys ---
int CUGDropListType::OnKeyDown(int col, long row, UINT* vcKey)
{
    const bool opens = *vcKey == VK_RETURN || (*vcKey == VK_DOWN && GetKeyState(VK_CONTROL) < 0);
    if (!opens)
        return 0;
    *vcKey = 0;
    m_open.Set(m_ctrl->Places(), col, row);
    StartDropList();
    return 1;
}

// The keys that open the list come as characters, too.
int CUGDropListType::OnCharDown(int, long, UINT* vcKey) { return *vcKey == VK_RETURN || *vcKey == VK_DOWN; }

// --- the list ---
int CUGDropListType::StartDropList()
{
    if (m_listBox.m_active)
        return 1;
    const SheetTypeThere there(this);
    CUGCtrl& grid = *m_ctrl;
    const bool isPressed = m_open.col >= 0 || m_open.row >= 0; // else a derived type opens it
    if (!isPressed)
        m_open.Set(grid.Places(), grid.GetCurrentCol(), grid.GetCurrentRow());
    CUGCell cell;
    grid.GetCellIndirect(m_open.col, m_open.row, &cell);
    if (!there)
        return 1;
    if (cell.GetReadOnly()) {
        m_open.Clear();
        return 0;
    }
    CStringList choices;
    Split(cell.GetLabelText(), choices);
    const bool isAllowed = OnCellTypeNotify(m_ID, m_open.col, m_open.row, kOpening, reinterpret_cast<LPARAM>(&choices));
    if (!there)
        return 1;
    if (!isAllowed || !m_open.IsThere()) {
        m_open.Clear();
        return 1;
    }
    const int col = m_open.col;
    const long row = m_open.row;
    const CRect place = PlaceInCells(grid, col, row);
    if (!there || !MakeList(place, choices, cell.GetFont() ? cell.GetFont() : grid.Sheet().m_defFont))
        return 1;
    m_listBox.SetCurSel(m_listBox.FindStringExact(-1, cell.GetText())); // the arrow keys go on from it
    m_lastCol = col, m_lastRow = row;
    m_listBox.ShowWindow(SW_SHOW);
    m_listBox.SetFocus();
    if (!there)
        return 0;
    m_press.End();
    grid.RedrawCell(col, row);
    return 0;
}

// Below the cell, and as wide as the widest choice.
bool CUGDropListType::MakeList(const CRect& cell, const CStringList& choices, CFont* font)
{
    if (!font)
        font = CFont::FromHandle(static_cast<HFONT>(GetStockObject(SYSTEM_FONT)));
    const int itemHeight = ItemHeight(font), count = static_cast<int>(choices.GetCount());
    CSize size(cell.Width(), kFrame + itemHeight * std::min(count, kMostRows));

    m_listBox.DestroyWindow();
    m_listBox.m_ctrl = m_ctrl;
    m_listBox.m_cellType = this;
    m_listBox.m_cellTypeId = m_ID;
    m_listBox.m_col = &m_open.col;
    m_listBox.m_row = &m_open.row;
    if (!m_listBox.Create(WS_CHILD | WS_BORDER | WS_VSCROLL, PlaceBelow(cell, size), &m_ctrl->CellArea(), kListId))
        return false;
    m_listBox.SetFont(font);
    m_listBox.SetItemHeight(0, itemHeight);
    int widest = 0;
    {
        CClientDC dc(&m_listBox);
        const Selected selected(&dc, font);
        for (POSITION at = choices.GetHeadPosition(); at;) {
            const CString& choice = choices.GetNext(at);
            m_listBox.AddString(choice);
            widest = std::max<int>(widest, dc.GetTextExtent(choice).cx);
        }
    }
    widest = std::max<int>(widest, size.cx) + (count > kMostRows ? kScrollBar : 0);
    if (widest > size.cx)
        size.cx = kFrame + widest;
    m_listBox.MoveWindow(PlaceBelow(cell, size), FALSE);
    return true;
}

CRect CUGDropListType::PlaceBelow(const CRect& cell, CSize size)
{
    CRect room, place(CPoint(cell.left + kShift, cell.bottom), size);
    place.OffsetRect(std::max<int>(0, -place.left), std::max<int>(0, -place.top)); // of a heading: beside or below that
    m_ctrl->CellArea().GetClientRect(room);
    return KeptInside(place, room);
}

int CUGDropListType::ItemHeight(CFont* font)
{
    LOGFONT look;
    if (!font->GetLogFont(&look) || look.lfHeight == 0)
        return 12;
    if (look.lfHeight > 0)
        return look.lfHeight;
    CDC memory;
    memory.CreateCompatibleDC(nullptr);
    return MulDiv(-look.lfHeight, memory.GetDeviceCaps(LOGPIXELSY), 72);
}

void CUGDropListType::Follow()
{
    if (!m_listBox.m_hWnd)
        return;
    const SheetTypeThere there(this);
    const CRect cell = m_open.IsThere() ? PlaceInCells(*m_ctrl, m_open.col, m_open.row) : CRect();
    if (!there || !m_listBox.m_hWnd)
        return;
    if (!IsInView(*m_ctrl, cell)) {
        Close();
        return;
    }
    m_lastCol = m_open.col, m_lastRow = m_open.row;
    CRect now;
    m_listBox.GetWindowRect(now);
    const CRect place = PlaceBelow(cell, now.Size());
    m_ctrl->CellArea().ScreenToClient(now);
    if (place != now)
        m_listBox.MoveWindow(place);
}

void CUGDropListType::OnKillFocus(int col, long row, CUGCell*)
{
    if (m_open.IsAt(col, row))
        Close();
}

void CUGDropListType::Close()
{
    m_open.Clear();
    m_listBox.DestroyWindow();
}

// --- looks ---
void CUGDropListType::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (!ShowsButton(cell, current)) {
        CUGCellType::OnDraw(dc, rect, col, row, cell, selected, 0);
        return;
    }
    DrawBorder(dc, rect, rect, cell);
    const CRect button = ButtonOf(*rect);
    const bool isThemed = DrawThemedDropButton(dc, button, selected, current);
    if (!isThemed) {
        DrawFace(dc, button, DrawFrame(dc, button, cell, m_press.IsDownOn(col, row) && current));
        DrawDropArrow(dc, button, cell->GetReadOnly());
    }
    DrawTextBeside(dc, *rect, col, row, cell, selected, current, isThemed);
}
