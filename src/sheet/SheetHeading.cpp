/*
 * Shares painting, edge dragging and clicks between the headings, reaching the grid's sizes and
 * handlers through the member pointers in m_kind. Moving the mouse with the left button up looks
 * for an edge and keeps it in m_sizing; while a drag is on, further moves size the line, column or
 * row from those starting values, and EndSizing tells the grid. Derived classes supply the cells
 * to draw and the column and row edges. Calls into the grid or a cell type may destroy this
 * window, so a StillThere is tested before members are used again.
 */
#include "sheet/SheetHeading.h"

#include "drawing/Selected.h"
#include "sheet/SheetCellArea.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

#include <numeric>

BEGIN_MESSAGE_MAP(SheetHeading, SheetPart)
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_MOUSEMOVE()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_CAPTURECHANGED()
END_MESSAGE_MAP()

void SheetHeading::Update()
{
    std::vector<int>& lines = Lines();
    // The outermost line is last in the vector, which must not be empty. With a heading of 60 and
    // lines of 20, 15 and 25, the last gets 60 - 35 = 25; if the others already exceed the heading
    // it gets 0.
    lines.back() = std::max(0, m_sheet->*m_kind.size - std::accumulate(lines.begin(), lines.end() - 1, 0));
    if (!m_hWnd)
        return;
    Invalidate();
    UpdateWindow();
}

// --- lines ---
std::vector<int>& SheetHeading::Lines() const { return m_sheet->*m_kind.lines; }

int SheetHeading::LineSize(int line) const { return line < 0 && line >= -std::ssize(Lines()) ? Lines()[-line - 1] : 0; }

// The outermost line starts at 0, so a line starts after the sum of those further out. With sizes
// 20, 15 and 25, line -3 starts at 0, -2 at 25, -1 at 40, and 0 gives 60.
int SheetHeading::LineStart(int line) const
{
    const std::vector<int>& lines = Lines();
    return std::accumulate(lines.begin() + std::clamp<long>(-line, 0, std::ssize(lines)), lines.end(), 0);
}

int SheetHeading::LineAt(int place) const
{
    // Walks inwards while the next line starts at or before the place. With the same sizes, 50
    // passes 25 and 40 but not 60, giving -1. A line of size 0 is stepped over, and a negative
    // place gives the outermost line.
    int line = -static_cast<int>(Lines().size());
    while (line < 0 && LineStart(line + 1) <= place)
        ++line;
    return line;
}

// --- painting ---
void SheetHeading::OnPaint()
{
    CPaintDC dc(this);
    const StillThere here(this);
    m_ctrl->OnScreenDCSetup(&dc, nullptr, m_section);
    if (!here)
        return;
    const Selected font(&dc, m_sheet->m_defFont);
    // The hints hold for one painting only; left over, they would keep cells from being drawn the
    // next time.
    m_drawHint.ClearHints();
    DrawCells(dc);
}

bool SheetHeading::DrawCell(CPaintDC& dc, int col, long row)
{
    const StillThere here(this);
    CRect rect, stale;
    // GetCellRect may move col and row to another cell of a join, and the hint is kept under those
    // numbers. A join met again through its next cell is thus skipped. Skipping still answers
    // true, so the caller goes on with other cells.
    m_ctrl->GetCellRect(&col, &row, rect);
    if (!here || !stale.IntersectRect(rect, &dc.m_ps.rcPaint) || m_drawHint.IsValid(col, row))
        return bool(here);
    m_drawHint.SetAsValid(col, row);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!here)
        return false;
    // Whatever the cell type selects or sets on the DC is undone before the next cell is drawn.
    const int saved = dc.SaveDC();
    m_ctrl->TypeOf(cell)->Draw(&dc, rect, col, row, &cell, IsDragged(col), 0);
    dc.RestoreDC(saved);
    return bool(here);
}

void SheetHeading::FillRest(CPaintDC& dc, const CRect& rest)
{
    if (!rest.IsRectEmpty())
        dc.FillSolidRect(rest, m_ctrl->OnGetDefBackColor(m_section));
}

// --- edges ---
void SheetHeading::FindEdge(CPoint point)
{
    const StillThere here(this);
    m_sizing.edge = Edge::None;
    // A column edge takes precedence; rows are tried only if there was none and the window is
    // still there.
    if (m_sheet->m_userSizingMode > 0 && !FindColumnEdge(point.x) && here)
        FindRowEdge(point.y);
    // Windows sends WM_SETCURSOR before the mouse move, so without this call the cursor would show
    // the edge of the move before.
    if (here)
        OnSetCursor(this, HTCLIENT, WM_MOUSEMOVE);
}

// What is dragged is this line, column or row, wherever it is by then.
void SheetHeading::FoundEdge(Edge edge, long index, int size, int at)
{
    m_sizing.edge = edge;
    m_sizing.startSize = size, m_sizing.startAt = at, m_sizing.startWhole = m_sheet->*m_kind.size;
    if (edge == Edge::Column)
        m_sizing.held.Set(m_ctrl->Places(), static_cast<int>(index), -1);
    else
        m_sizing.held.Set(m_ctrl->Places(), -1, index);
}

bool SheetHeading::FindLineEdge(int at)
{
    const StillThere here(this);
    int edge = m_sheet->*m_kind.size;
    // Goes outwards from the edge next to the cells: sizes 20, 15 and 25 in a heading of 60 put
    // the edges at 60, 40 and 25. The outer border at 0 is not tried. A hit ends the search even
    // if sizing is refused, and m_sizing.edge is then left alone.
    for (int line = -1; line >= -std::ssize(Lines()); edge -= LineSize(line--)) {
        if (std::abs(at - edge) >= kGrab)
            continue;
        if ((m_ctrl->*m_kind.maySize)() && here)
            FoundEdge(m_kind.lineEdge, line, LineSize(line), at);
        return true;
    }
    return false;
}

// The line takes its size at once, the heading only when the host agrees.
void SheetHeading::SizeLine(int at)
{
    const long line = m_sizing.edge == Edge::Column ? m_sizing.held.col : m_sizing.held.row, index = -line - 1;
    if (index >= std::ssize(Lines())) // the host has taken it away meanwhile
        return;
    // Measured from where the drag began, so rounding or clamping in one move does not carry into
    // the next. A line of 20 in a heading of 60, dragged from 60 to 70, becomes 30 and the heading
    // 70.
    const int by = at - m_sizing.startAt;
    Lines()[index] = std::max(0, m_sizing.startSize + by);
    int size = std::max(0, m_sizing.startWhole + by);
    const StillThere here(this);
    // The size goes by pointer, so the handler can change it before agreeing with 1. With another
    // answer the heading keeps its size although the line has changed.
    if ((m_ctrl->*m_kind.sizing)(&size) == 1 && here) {
        m_sheet->*m_kind.size = size;
        m_ctrl->AdjustComponentSizes();
    }
}

// The cells follow at once, or the headings would stand beside the figures of others.
void SheetHeading::ShowSizing(const CRect& edge)
{
    constexpr int kWithBar = 1;
    const StillThere here(this);
    m_ctrl->RedrawAll();
    if (here && m_sheet->m_userSizingMode == kWithBar)
        m_tracker.ShowAt(m_ctrl->CellArea(), edge);
}

void SheetHeading::EndSizing()
{
    const StillThere here(this);
    // Cleared before the capture is released, because ReleaseCapture calls OnCaptureChanged before
    // it returns. Capture held by another window is left to it.
    m_sizing.isOn = false;
    m_tracker.Hide();
    if (GetCapture() == this)
        ReleaseCapture();
    // A line reports the heading's size, a column or row goes to CellsSized unless it has gone
    // meanwhile. The layout follows afterwards, so it sees what the handlers changed.
    if (m_sizing.edge == m_kind.lineEdge)
        (m_ctrl->*m_kind.sized)(&(m_sheet->*m_kind.size));
    else if (m_sizing.held.IsThere())
        CellsSized();
    if (!here)
        return;
    m_ctrl->CellArea().Invalidate();
    m_ctrl->AdjustComponentSizes();
}

BOOL SheetHeading::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(m_sizing.edge == Edge::Row      ? m_sheet->m_NSResizeCursor
              : m_sizing.edge == Edge::Column ? m_sheet->m_WEResizeCursor
                                              : m_sheet->m_arrowCursor);
    return TRUE;
}

void SheetHeading::OnMouseMove(UINT flags, CPoint point)
{
    SeeButtons(flags);
    // If the dragged column or row has gone, nothing is sized, and no new edge is sought until the
    // left button is up.
    if (m_sizing.isOn && m_sizing.held.IsThere())
        m_sizing.edge == Edge::Column ? SizeColumn(point.x) : SizeRow(point.y);
    else if (!(flags & MK_LBUTTON))
        FindEdge(point);
}

// Somebody else takes the mouse: what was dragged stays as it is by now.
void SheetHeading::OnCaptureChanged(CWnd* next)
{
    SheetPart::OnCaptureChanged(next);
    m_sizing.isOn = false;
    m_tracker.Hide();
}

// --- clicks ---
void SheetHeading::ClickCell(CPoint point, int isDown, TypeClicked tellType, GridClicked tellGrid)
{
    const StillThere here(this);
    LetGoAt(point);
    if (here && Pressed().isCell)
        Click(point, isDown, tellType, tellGrid);
}

void SheetHeading::DoubleClick(CPoint point)
{
    const StillThere here(this);
    PressAgain(point);
    if (!here || !Pressed().isCell)
        return;
    BeginPress(MK_LBUTTON);
    Spot spot = Pressed();
    // The cell type hears of it before the grid, whose handler gets the type's answer as its last
    // argument.
    const int handled = m_ctrl->GetCellType(spot.col, spot.row)->OnDClicked(spot.col, spot.row, &spot.rect, &point);
    if (here)
        (m_ctrl->*m_kind.doubleClicked)(spot.col, spot.row, &spot.rect, &point, handled);
}

void SheetHeading::OnRButtonDown(UINT, CPoint point)
{
    BeginPress(MK_RBUTTON);
    const StillThere here(this);
    Press(point);
    if (here)
        m_ctrl->CellArea().SetFocus();
    if (!here)
        return;
    ClickCell(point, 1, &CUGCellType::OnRClicked, m_kind.rightClicked);
    if (here && m_sheet->m_enableMenu) {
        // Converted only now, since ClickCell needs the point in client coordinates and the menu
        // gets it in screen ones.
        ClientToScreen(&point);
        const Spot spot = Pressed();
        m_ctrl->StartMenu(spot.col, spot.row, &point, m_section);
    }
}

void SheetHeading::OnRButtonUp(UINT, CPoint point)
{
    if (EndPress(MK_RBUTTON))
        ClickCell(point, 0, &CUGCellType::OnRClicked, m_kind.rightClicked);
}
