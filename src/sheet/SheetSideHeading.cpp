#include "ZAMCommon.h"

#include "sheet/SheetSideHeading.h"

#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

#include <numeric>

BEGIN_MESSAGE_MAP(CUGSideHdg, CWnd)
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_CAPTURECHANGED()
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
    ON_NOTIFY_EX(TTN_NEEDTEXT, 0, OnNeedTipText)
END_MESSAGE_MAP()

CUGSideHdg::CUGSideHdg() = default;
CUGSideHdg::~CUGSideHdg() { DestroyWindow(); }

BOOL CUGSideHdg::PreCreateWindow(CREATESTRUCT& create)
{
    create.style |= WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
    return CWnd::PreCreateWindow(create);
}

void CUGSideHdg::Update()
{
    const std::vector<int>& widths = m_sheet->m_sideColWidths;
    const int others = std::accumulate(widths.begin(), widths.end() - 1, 0);
    m_ctrl->SetSH_ColWidth(-m_sheet->NumberSideCols(), std::max(0, m_sheet->m_sideWidth - others));
    if (!m_hWnd)
        return;
    Invalidate();
    UpdateWindow();
}

// The pixels that stay good are moved; the rest is painted.
void CUGSideHdg::Moved()
{
    const long top = m_sheet->m_topRow, lastTop = m_sheet->m_lastTopRow;
    if (!m_hWnd || (top == lastTop && m_sheet->m_currentRow == m_sheet->m_lastRow))
        return;
    int shift = 0;
    for (long row = std::min(top, lastTop); row < std::max(top, lastTop) && shift <= m_sheet->m_gridHeight; ++row)
        shift += m_ctrl->GetRowHeight(std::max(0L, row));
    CRect area;
    GetClientRect(area);
    area.top = m_sheet->m_lockRowHeight;
    if (shift >= area.Height())
        Invalidate();
    else if (shift)
        ScrollWindow(0, top > lastTop ? -shift : shift, area, area);
    for (const long row : {m_sheet->m_lastRow, m_sheet->m_currentRow})
        InvalidateRect(CRect(0, m_ctrl->RowTop(row), m_sheet->m_sideWidth, m_ctrl->RowBottom(row)));
    UpdateWindow();
}

// --- geometry ---
int CUGSideHdg::GetSHColWidth(int col)
{
    return col < 0 && col >= -m_sheet->NumberSideCols() ? m_sheet->m_sideColWidths[-col - 1] : 0;
}

int CUGSideHdg::ColLeft(int col)
{
    int left = 0;
    for (int before = -m_sheet->NumberSideCols(); before < col; ++before)
        left += GetSHColWidth(before);
    return left;
}

int CUGSideHdg::GetCellRect(int col, long row, RECT* rect) { return GetCellRect(&col, &row, rect); }

int CUGSideHdg::GetCellRect(int* col, long* row, RECT* rect)
{
    int endCol = *col;
    long endRow = *row;
    const StillThere here(this);
    m_ctrl->GetJoinRange(col, row, &endCol, &endRow);
    if (!here)
        return 1;
    *rect = {ColLeft(*col), m_ctrl->RowTop(*row), ColLeft(endCol) + GetSHColWidth(endCol), m_ctrl->RowBottom(endRow)};
    return 0;
}

int CUGSideHdg::GetCellFromPoint(CPoint* point, int* col, long* row, RECT* rect)
{
    *row = m_ctrl->RowAt(std::max<int>(0, point->y));
    *col = -m_sheet->NumberSideCols();
    while (*col < 0 && ColLeft(*col) + GetSHColWidth(*col) <= point->x)
        ++*col;
    if (*row < 0 || *col >= 0) {
        *col = -1, *row = -1;
        return 1;
    }
    *rect = {ColLeft(*col), m_ctrl->RowTop(*row), ColLeft(*col) + GetSHColWidth(*col), m_ctrl->RowBottom(*row)};
    return 0;
}

CUGSideHdg::Spot CUGSideHdg::SpotAt(CPoint point)
{
    Spot spot;
    spot.isCell = GetCellFromPoint(&point, &spot.col, &spot.row, &spot.rect) == 0;
    return spot;
}

// --- painting; also while the grid's paint mode is off ---
void CUGSideHdg::OnPaint()
{
    CPaintDC dc(this);
    const StillThere here(this);
    m_ctrl->OnScreenDCSetup(&dc, nullptr, SideHeadingSection);
    if (!here)
        return;
    const Selected font(&dc, m_sheet->m_defFont);
    const CRect stale(dc.m_ps.rcPaint);
    m_drawHint.ClearHints();
    int bottom = 0;
    for (long row = 0; row < m_sheet->m_numberRows && bottom <= m_sheet->m_gridHeight; ++row) {
        if (row == m_sheet->m_numLockRows)
            row = m_sheet->m_topRow;
        const int top = bottom;
        bottom += m_ctrl->GetRowHeight(row);
        if (bottom <= stale.top || top >= stale.bottom || bottom == top)
            continue;
        for (int col = -m_sheet->NumberSideCols(); col < 0; ++col) {
            DrawCell(dc, col, row, CRect(ColLeft(col), top, ColLeft(col) + GetSHColWidth(col), bottom));
            if (!here)
                return;
        }
    }
    if (bottom < m_sheet->m_gridHeight)
        dc.FillSolidRect(CRect(0, bottom, m_sheet->m_sideWidth, m_sheet->m_gridHeight),
                         m_ctrl->OnGetDefBackColor(SideHeadingSection));
}

// Joined headings are drawn once.
void CUGSideHdg::DrawCell(CDC& dc, int col, long row, CRect rect)
{
    const StillThere here(this);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!here)
        return;
    if (cell.IsPropertySet(ugpJoin)) {
        GetCellRect(&col, &row, rect);
        if (!here)
            return;
        if (m_drawHint.IsValid(col, row))
            return;
        m_drawHint.SetAsValid(col, row);
        m_ctrl->GetCellIndirect(col, row, &cell);
        if (!here)
            return;
    }
    const int saved = dc.SaveDC();
    m_ctrl->TypeOf(cell)->OnDraw(&dc, rect, col, row, &cell, 0, 0);
    dc.RestoreDC(saved);
}

BOOL CUGSideHdg::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(m_sizing.edge == Edge::Row      ? m_sheet->m_NSResizeCursor
              : m_sizing.edge == Edge::Column ? m_sheet->m_WEResizeCursor
                                              : m_sheet->m_arrowCursor);
    return TRUE;
}

// --- tips and help ---
INT_PTR CUGSideHdg::OnToolHitTest(CPoint point, TOOLINFO* tool) const
{
    static SheetTip tip;
    const Spot spot = const_cast<CUGSideHdg*>(this)->SpotAt(point);
    return spot.isCell ? tip.HitTest(*this, spot.col, spot.row, tool) : -1;
}

BOOL CUGSideHdg::OnNeedTipText(UINT, NMHDR* notice, LRESULT*)
{
    static CString text; // the tip reads it later
    CPoint point;
    GetCursorPos(&point);
    ScreenToClient(&point);
    const Spot spot = SpotAt(point);
    if (!spot.isCell || m_ctrl->OnHint(spot.col, spot.row, SideHeadingSection, &text) != 1)
        return FALSE;
    reinterpret_cast<TOOLTIPTEXT*>(notice)->lpszText = text.GetBuffer(0);
    return TRUE;
}

LRESULT CUGSideHdg::OnHelpHitTest(WPARAM, LPARAM point)
{
    const Spot spot = SpotAt({LOWORD(point), HIWORD(point)});
    return m_ctrl->OnGetContextHelpID(spot.col, spot.row, SideHeadingSection);
}

BOOL CUGSideHdg::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    CPoint point(info->MousePos);
    ScreenToClient(&point);
    const Spot spot = SpotAt(point);
    AfxGetApp()->WinHelp(m_ctrl->OnGetContextHelpID(spot.col, spot.row, SideHeadingSection), HELP_CONTEXT);
    return TRUE;
}
