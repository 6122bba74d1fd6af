#include "ZAMCommon.h"

#include "sheet/SheetTopHeading.h"

#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "windows/StillThere.h"

#include <numeric>

BEGIN_MESSAGE_MAP(CUGTopHdg, CWnd)
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_CAPTURECHANGED()
    ON_WM_TIMER()
    ON_WM_HELPINFO()
    ON_MESSAGE(WM_HELPHITTEST, OnHelpHitTest)
    ON_NOTIFY_EX(TTN_NEEDTEXT, 0, OnNeedTipText)
END_MESSAGE_MAP()

CUGTopHdg::CUGTopHdg() = default;
CUGTopHdg::~CUGTopHdg() { DestroyWindow(); }

BOOL CUGTopHdg::PreCreateWindow(CREATESTRUCT& create)
{
    create.style |= WS_CLIPSIBLINGS | WS_CLIPCHILDREN;
    return CWnd::PreCreateWindow(create);
}

void CUGTopHdg::Update()
{
    const std::vector<int>& heights = m_sheet->m_topRowHeights;
    const int others = std::accumulate(heights.begin(), heights.end() - 1, 0);
    m_ctrl->SetTH_RowHeight(-m_sheet->NumberTopRows(), std::max(0, m_sheet->m_topHeight - others));
    if (!m_hWnd)
        return;
    Invalidate();
    UpdateWindow();
}

void CUGTopHdg::Moved()
{
    if (m_sheet->m_leftCol == m_sheet->m_lastLeftCol)
        return;
    Invalidate();
    UpdateWindow();
}

// --- geometry ---
int CUGTopHdg::GetTHRowHeight(int row)
{
    return row < 0 && row >= -m_sheet->NumberTopRows() ? m_sheet->m_topRowHeights[-row - 1] : 0;
}

int CUGTopHdg::RowTop(int row)
{
    int top = 0;
    for (int above = -m_sheet->NumberTopRows(); above < row; ++above)
        top += GetTHRowHeight(above);
    return top;
}

int CUGTopHdg::GetCellRect(int col, long row, RECT* rect) { return GetCellRect(&col, &row, rect); }

int CUGTopHdg::GetCellRect(int* col, long* row, RECT* rect)
{
    int startRow = static_cast<int>(*row), endCol = *col, endRow = startRow;
    const StillThere here(this);
    GetJoinRange(col, &startRow, &endCol, &endRow);
    if (!here)
        return 1;
    *row = startRow;
    *rect = {m_ctrl->ColLeft(*col), RowTop(startRow), m_ctrl->ColRight(endCol),
             RowTop(endRow) + GetTHRowHeight(endRow)};
    return 0;
}

int CUGTopHdg::GetJoinRange(int* col, int* row, int* endCol, int* endRow)
{
    long startRow = *row, lastRow;
    if (m_ctrl->GetJoinRange(col, &startRow, endCol, &lastRow) != 0)
        return 1;
    *row = static_cast<int>(startRow);
    *endRow = static_cast<int>(lastRow);
    return 0;
}

int CUGTopHdg::GetCellFromPoint(CPoint* point, int* col, int* row, RECT* rect)
{
    *col = m_ctrl->ColAt(std::max<int>(0, point->x));
    *row = -m_sheet->NumberTopRows();
    while (*row < 0 && RowTop(*row) + GetTHRowHeight(*row) <= point->y)
        ++*row;
    if (*col < 0 || *row >= 0) {
        *col = *row = -1;
        return 1;
    }
    long startRow = *row;
    GetCellRect(col, &startRow, rect);
    *row = static_cast<int>(startRow);
    return 0;
}

CUGTopHdg::Spot CUGTopHdg::SpotAt(CPoint point)
{
    Spot spot;
    spot.isCell = GetCellFromPoint(&point, &spot.col, &spot.row, &spot.rect) == 0;
    return spot;
}

// --- painting ---
void CUGTopHdg::OnPaint()
{
    if (!m_sheet->m_paintMode) {
        ValidateRect(nullptr);
        return;
    }
    CPaintDC dc(this);
    const StillThere here(this);
    m_ctrl->OnScreenDCSetup(&dc, nullptr, TopHeadingSection);
    if (!here)
        return;
    const Selected font(&dc, m_sheet->m_defFont);
    const CRect stale(dc.m_ps.rcPaint);
    m_drawHint.ClearHints();
    int right = 0;
    for (int row = -m_sheet->NumberTopRows(); row < 0; ++row) {
        right = 0;
        for (int col = 0; col < m_sheet->m_numberCols && right <= m_sheet->m_gridWidth; ++col) {
            if (col == m_sheet->m_numLockCols)
                col = m_sheet->m_leftCol;
            right = m_ctrl->ColRight(col);
            DrawCell(dc, col, row, stale);
            if (!here)
                return;
        }
    }
    if (right < m_sheet->m_gridWidth)
        dc.FillSolidRect(CRect(right, 0, m_sheet->m_gridWidth, m_sheet->m_topHeight),
                         m_ctrl->OnGetDefBackColor(TopHeadingSection));
}

// Joined headings are drawn once.
void CUGTopHdg::DrawCell(CDC& dc, int col, long row, const CRect& stale)
{
    const StillThere here(this);
    CRect rect;
    GetCellRect(&col, &row, rect);
    CRect common;
    if (!here || !common.IntersectRect(rect, stale) || m_drawHint.IsValid(col, row))
        return;
    m_drawHint.SetAsValid(col, row);
    CUGCell cell;
    m_ctrl->GetCellIndirect(col, row, &cell);
    if (!here)
        return;
    const int saved = dc.SaveDC();
    const bool isDragged = col == m_swapCol && m_dropCol >= 0;
    m_ctrl->TypeOf(cell)->OnDraw(&dc, rect, col, row, &cell, isDragged, 0);
    dc.RestoreDC(saved);
}

BOOL CUGTopHdg::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(m_sizing.edge == Edge::Row      ? m_sheet->m_NSResizeCursor
              : m_sizing.edge == Edge::Column ? m_sheet->m_WEResizeCursor
                                              : m_sheet->m_arrowCursor);
    return TRUE;
}

// --- tips and help ---
INT_PTR CUGTopHdg::OnToolHitTest(CPoint point, TOOLINFO* tool) const
{
    static SheetTip tip;
    const Spot spot = const_cast<CUGTopHdg*>(this)->SpotAt(point);
    return spot.isCell ? tip.HitTest(*this, spot.col, spot.row, tool) : -1;
}

BOOL CUGTopHdg::OnNeedTipText(UINT, NMHDR* notice, LRESULT*)
{
    static CString text; // the tip reads it later
    CPoint point;
    GetCursorPos(&point);
    ScreenToClient(&point);
    const Spot spot = SpotAt(point);
    if (!spot.isCell || m_ctrl->OnHint(spot.col, spot.row, TopHeadingSection, &text) != 1)
        return FALSE;
    reinterpret_cast<TOOLTIPTEXT*>(notice)->lpszText = text.GetBuffer(0);
    return TRUE;
}

LRESULT CUGTopHdg::OnHelpHitTest(WPARAM, LPARAM point)
{
    const Spot spot = SpotAt({LOWORD(point), HIWORD(point)});
    return m_ctrl->OnGetContextHelpID(spot.col, spot.row, TopHeadingSection);
}

BOOL CUGTopHdg::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    CPoint point(info->MousePos);
    ScreenToClient(&point);
    const Spot spot = SpotAt(point);
    AfxGetApp()->WinHelp(m_ctrl->OnGetContextHelpID(spot.col, spot.row, TopHeadingSection), HELP_CONTEXT);
    return TRUE;
}
