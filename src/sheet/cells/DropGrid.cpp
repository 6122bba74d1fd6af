#include "sheet/cells/DropGrid.h"

#include "sheet/SheetCellArea.h"
#include "sheet/SheetThere.h"
#include "windows/DeferredDeletion.h"
#include "windows/StillThere.h"
#include "windows/WindowHelpers.h"

namespace {
constexpr long kOpening = 100, kClosed = 101, kPicked = 102; // what the grid hears
constexpr UINT kGridId = 3551512;
constexpr int kSize = 100; // across and down, unless the grid says otherwise
}

// --- the grid that opens; it closes in its own notices, and is deleted after them ---
void CDropDownCug::OnKeyDown(UINT* vcKey, int)
{
    if (!m_cellType)
        return;
    const EventReport report;
    if (*vcKey == VK_ESCAPE)
        m_cellType->OnClosePopup();
    else if (*vcKey == VK_RETURN)
        Pick();
}

void CDropDownCug::OnDClicked(int, long, RECT*, POINT*, int)
{
    const EventReport report;
    if (m_cellType)
        Pick();
}

void CDropDownCug::Pick()
{
    m_cellType->OnSelectedGridItem(nullptr);
    if (m_cellType)
        m_cellType->OnClosePopup();
}

void CDropDownCug::OnKillFocus(int section, CWnd* newWnd)
{
    const bool staysInside = newWnd && (newWnd == this || IsChild(newWnd)); // such as its editor
    if (!staysInside)
        OnKillFocus(section);
}

void CDropDownCug::OnKillFocus(int)
{
    const EventReport report;
    if (m_cellType)
        m_cellType->OnClosePopup();
}

// --- the cell ---
CUGCTDropGrid::CUGCTDropGrid()
{
    m_cell.follow = [this] { Follow(); };
    m_cell.whenAllGo = [this] { Vanish(); };
}

CUGCTDropGrid::~CUGCTDropGrid()
{
    DiscardGrid();
    m_popup.DestroyWindow();
}

const UGID* CUGCTDropGrid::GetUGID()
{
    static const UGID id {0xFD332181, 0xD183, 0x428A, {0xB5, 0xC5, 0x90, 0x3C, 0x92, 0x01, 0xC6, 0xF1}};
    return &id;
}

int CUGCTDropGrid::OnLClicked(int col, long row, int updn, RECT* rect, POINT* point)
{
    if (!updn)
        return m_isOpen;
    const bool closedJustNow =
        m_closedByPress == m_ctrl->CellArea().PressNumber() && col == m_lastCol && row == m_lastRow;
    if (!IsOnButton(*rect, *point) || closedJustNow)
        return 0;
    if (m_isOpen && m_cell.IsAt(col, row)) {
        OnClosePopup();
        return 0;
    }
    m_cell.Set(m_ctrl->Places(), col, row);
    ShowPopupGridWnd();
    return 1;
}

int CUGCTDropGrid::OnMouseMove(int, long, POINT* point, UINT flags)
{
    if (!(flags & MK_LBUTTON))
        return 1;
    if (!m_isOpen)
        return 0;
    const SheetTypeThere there(this);
    CRect cell;
    m_ctrl->GetCellRect(m_cell.col, m_cell.row, cell);
    if (!there)
        return 0;
    const bool isOver = ButtonOf(cell).PtInRect(*point);
    if (std::exchange(m_isDown, isOver) != isOver)
        m_ctrl->RedrawCell(m_cell.col, m_cell.row);
    return 0;
}

int CUGCTDropGrid::OnKeyDown(int col, long row, UINT* vcKey)
{
    const bool opens = *vcKey == VK_RETURN || (*vcKey == VK_DOWN && GetKeyState(VK_CONTROL) < 0);
    if (!opens)
        return 0;
    *vcKey = 0;
    m_cell.Set(m_ctrl->Places(), col, row);
    ShowPopupGridWnd();
    return 1;
}

// The keys that open the grid come as characters, too.
int CUGCTDropGrid::OnCharDown(int, long, UINT* vcKey) { return *vcKey == VK_RETURN || *vcKey == VK_DOWN; }

// --- opening ---
int CUGCTDropGrid::ShowPopupGridWnd()
{
    const SheetTypeThere there(this);
    CUGCtrl& owner = *m_ctrl;
    const int col = m_cell.col;
    const long row = m_cell.row;
    if (m_isOpen)
        OnClosePopup();
    if (!there)
        return 1;
    m_cell.Set(owner.Places(), col, row);
    CUGCell cell;
    owner.GetCellIndirect(col, row, &cell);
    if (!there)
        return 1;
    DiscardGrid();
    if (!m_popup.m_hWnd
        && !m_popup.CreateEx(WS_EX_TOOLWINDOW | WS_EX_TOPMOST, AfxRegisterWndClass(0), "", WS_POPUP, 0, 0, 0, 0,
                             nullptr, nullptr))
        return 1;
    CDropDownCug* const grid = m_grid = new CDropDownCug;
    grid->CreateGrid(WS_CHILD | WS_BORDER, CRect(0, 0, 0, 0), &m_popup, kGridId);

    const StillThere isOpening(grid);
    const CRect usual = PlaceOf(cell);
    CreateDropDownGrid creation {usual, grid, &m_popup};
    const bool isAllowed = there && OnCellTypeNotify(m_ID, col, row, kOpening, reinterpret_cast<LPARAM>(&creation));
    if (!there || !isOpening)
        return 1;
    if (!isAllowed) {
        DiscardGrid();
        m_cell.Clear();
        return 1;
    }
    grid->Serve(this);
    m_isOpen = m_isDown = true;
    CRect place(creation.rect);
    m_shift = place.TopLeft() - usual.TopLeft();
    owner.ClientToScreen(place);
    m_popup.MoveWindow(place);
    m_popup.ShowWindow(SW_SHOW);
    if (!there || !isOpening)
        return 0;
    grid->MoveWindow(0, 0, place.Width(), place.Height());
    grid->ShowWindow(SW_SHOW);
    grid->SetFocus();
    if (there)
        owner.RedrawCell(col, row);
    return 0;
}

// Below the cell, unless it has to stay within the grid.
CRect CUGCTDropGrid::PlaceOf(CUGCell& cell)
{
    const SheetTypeThere there(this);
    CRect place = PlaceInCells(*m_ctrl, m_cell.col, m_cell.row), room;
    if (!there)
        return place;
    m_ctrl->CellArea().MapWindowPoints(m_ctrl, place);
    m_ctrl->GetClientRect(room);
    place = CRect(place.left, place.bottom, place.left + kSize, place.bottom + kSize);
    return cell.GetCellTypeEx() & kMayLeaveGrid ? place : KeptInside(place, room);
}

void CUGCTDropGrid::Follow()
{
    if (!m_isOpen)
        return;
    const SheetTypeThere there(this);
    CUGCell cell;
    if (m_cell.IsThere())
        m_ctrl->GetCellIndirect(m_cell.col, m_cell.row, &cell);
    const CRect shown = there && m_cell.IsThere() ? PlaceInCells(*m_ctrl, m_cell.col, m_cell.row) : CRect();
    if (!there || !m_isOpen)
        return;
    if (!IsInView(*m_ctrl, shown)) {
        OnClosePopup();
        return;
    }
    CPoint place = PlaceOf(cell).TopLeft() + m_shift;
    if (!there || !m_isOpen)
        return;
    m_ctrl->ClientToScreen(&place);
    CRect now;
    m_popup.GetWindowRect(now);
    if (place != now.TopLeft())
        m_popup.SetWindowPos(nullptr, place.x, place.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// --- picking and closing ---
void CUGCTDropGrid::OnKillFocus(int col, long row, CUGCell*)
{
    if (m_cell.IsAt(col, row))
        OnClosePopup();
}

int CUGCTDropGrid::OnSelectedGridItem(SelectedGridItem* item)
{
    const SheetTypeThere there(this);
    CUGCtrl& owner = *m_ctrl;
    if (!m_cell.IsThere()) // its row went meanwhile
        return 1;
    const int& col = m_cell.col;
    const long& row = m_cell.row;
    CUGCell cell;
    owner.GetCellIndirect(col, row, &cell);
    if (!there || cell.GetReadOnly() || (!item && !m_grid))
        return 1;
    SelectedGridItem current {};
    if (!item) {
        const short type = cell.GetDataType();
        owner.GetCell(col, row, &cell);
        current = {m_grid->GetCurrentCol(), m_grid->GetCurrentRow(), &cell, m_grid};
        CString text;
        m_grid->QuickGetText(current.col, current.row, &text);
        cell.SetTextAs(type, text);
        item = &current;
    }
    if (!OnCellTypeNotify(m_ID, col, row, kPicked, reinterpret_cast<LPARAM>(item)) || !there || !m_cell.IsThere())
        return 1;
    return owner.SetCell(col, row, item->cell);
}

// Once, whatever the closing brings about. The focus comes back unless it has gone elsewhere.
void CUGCTDropGrid::OnClosePopup()
{
    if (!m_isOpen)
        return;
    const SheetTypeThere there(this);
    CUGCtrl& owner = *m_ctrl;
    const int col = m_lastCol = m_cell.col;
    const long row = m_lastRow = m_cell.row;
    m_cell.Clear();
    m_closedByPress = owner.CellArea().PressNumber();
    m_isOpen = false;
    const bool hasFocus = !::GetFocus() || HoldsFocus(m_popup);
    if (m_grid)
        m_grid->Serve(nullptr);
    m_popup.ShowWindow(SW_HIDE);
    if (there)
        OnCellTypeNotify(m_ID, col, row, kClosed, 0);
    if (!there)
        return;
    if (!m_isOpen) // not opened anew by who heard of it
        DiscardGrid();
    owner.Invalidate();
    if (hasFocus && !m_isOpen)
        owner.SetFocus();
}

void CUGCTDropGrid::DiscardGrid()
{
    if (!m_grid)
        return;
    m_grid->Serve(nullptr);
    DiscardWindow(std::exchange(m_grid, nullptr));
}

void CUGCTDropGrid::Vanish()
{
    m_isOpen = false;
    DiscardGrid();
    if (m_popup.m_hWnd)
        m_popup.ShowWindow(SW_HIDE);
}

// --- looks ---
void CUGCTDropGrid::OnDraw(CDC* dc, RECT* rect, int col, long row, CUGCell* cell, int selected, int current)
{
    if (!ShowsButton(cell, current)) {
        CUGCellType::OnDraw(dc, rect, col, row, cell, selected, 0);
        return;
    }
    DrawBorder(dc, rect, rect, cell);
    const CRect button = ButtonOf(*rect);
    const CRect face = DrawFrame(dc, button, cell, m_isOpen && m_isDown && m_cell.IsAt(col, row));
    const bool isThemed =
        m_useThemes && UGXPThemes::DrawBackground(nullptr, *dc, u"COMBOBOX", 1, 0, face, nullptr, true);
    if (!isThemed) {
        DrawFace(dc, button, face);
        DrawDropArrow(dc, button, cell->GetReadOnly());
    }
    DrawTextBeside(dc, *rect, col, row, cell, selected, current, isThemed);
}
