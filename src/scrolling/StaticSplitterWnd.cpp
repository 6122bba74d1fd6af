// The splitter's panes, the place of its bar, and its painting.
#include "scrolling/StaticSplitterWnd.h"

#include "drawing/Selected.h"

// A kept position of 2500 stands for a quarter of the free extent.
static constexpr int kWhole = 10000; // of a proportional position

BEGIN_MESSAGE_MAP(CStaticSplitterWnd, CWnd)
    ON_WM_CREATE()
    ON_WM_PAINT()
    ON_WM_SETCURSOR()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_CAPTURECHANGED()
    ON_WM_SETFOCUS()
    ON_WM_MOUSEACTIVATE()
    ON_WM_SIZE()
    ON_MESSAGE(WM_DISPLAYCHANGE, OnDisplayChange)
END_MESSAGE_MAP()

CStaticSplitterWnd::~CStaticSplitterWnd() = default;

BOOL CStaticSplitterWnd::Create(CWnd* parent, BOOL vertical, DWORD style, UINT id)
{
    // OnCreate runs inside CWnd::Create and picks the cursor and the bar's width by this, so it
    // must be set first.
    m_vertical = vertical;
    return CWnd::Create(nullptr, nullptr, style, CRect(0, 0, 0, 0), parent, id);
}

BOOL CStaticSplitterWnd::PreCreateWindow(CREATESTRUCT& create)
{
    create.dwExStyle &= ~WS_EX_CLIENTEDGE;
    create.style &= ~WS_BORDER;
    // Without CS_DBLCLKS no double click would reach OnLButtonDblClk. The class gets no background
    // brush, so the painting below has to fill the bar and the empty panes itself.
    create.lpszClass = AfxRegisterWndClass(CS_DBLCLKS, LoadCursor(nullptr, IDC_ARROW));
    return CWnd::PreCreateWindow(create);
}

int CStaticSplitterWnd::OnCreate(LPCREATESTRUCT create)
{
    const int result = CWnd::OnCreate(create);
    m_cursor = LoadCursor(nullptr, m_vertical ? IDC_SIZEWE : IDC_SIZENS);
    GetSystemSettings(FALSE);
    return result;
}

void CStaticSplitterWnd::GetSystemSettings(BOOL update)
{
    // The edge belongs either to the bar or to the panes. With an edge metric of 2, a splitter
    // with a client edge gets a bar 4 thicker and panes that may shrink to 0; without one, the bar
    // is plain and each pane keeps at least 4 where there is room.
    const bool edge = GetExStyle() & WS_EX_CLIENTEDGE;
    const int edges = 2 * GetSystemMetrics(m_vertical ? SM_CXEDGE : SM_CYEDGE);
    m_barWidth = GetSystemMetrics(m_vertical ? SM_CXSIZEFRAME : SM_CYSIZEFRAME);
    m_barEdge = edge ? edges : 0;
    m_minimumPane = edge ? 0 : edges;
    SystemParametersInfo(SPI_GETDRAGFULLWINDOWS, 0, &m_fullDrag, 0);
    if (update)
        UpdateSplitterLayout();
}

LRESULT CStaticSplitterWnd::OnDisplayChange(WPARAM, LPARAM)
{
    GetSystemSettings(TRUE);
    return 0;
}

// --- panes ---

void CStaticSplitterWnd::SetSplitterPanes(CWnd* pane0, CWnd* pane1, BOOL update)
{
    // Only the handles are kept. A window that is replaced here is neither hidden nor destroyed,
    // and a pane without one is painted by DrawSplitterPane.
    m_panes[0] = pane0 ? pane0->m_hWnd : nullptr;
    m_panes[1] = pane1 ? pane1->m_hWnd : nullptr;
    if (update)
        UpdateSplitterLayout();
}

BOOL CStaticSplitterWnd::SetSplitterPane(int pane, CWnd* window, BOOL update)
{
    if (!IsPane(pane) || !window)
        return FALSE;
    m_panes[pane] = window->m_hWnd;
    if (update)
        UpdateSplitterLayout();
    return TRUE;
}

HWND CStaticSplitterWnd::GetSplitterPane(int pane) const { return IsPane(pane) ? m_panes[pane] : nullptr; }

BOOL CStaticSplitterWnd::SetSinglePaneMode(int pane)
{
    if (!IsPane(pane) && pane != kBothPanes)
        return FALSE;
    // Going back to both panes shows the one that the old mode had hidden, so m_singlePane must
    // keep its old value until after this.
    if (IsPane(pane)) {
        if (!::IsWindowVisible(m_panes[pane]))
            ::ShowWindow(m_panes[pane], SW_SHOW);
        ::ShowWindow(m_panes[1 - pane], SW_HIDE);
        m_defaultPane = pane;
    } else if (IsPane(m_singlePane)) {
        ::ShowWindow(m_panes[1 - m_singlePane], SW_SHOW);
    }
    m_singlePane = pane;
    UpdateSplitterLayout();
    return TRUE;
}

// --- the bar's place ---

BOOL CStaticSplitterWnd::SetSplitterPos(int position, BOOL update)
{
    // The middle leaves both panes equal: an extent of 406 with a bar of 6 gives 200.
    if (position == kNotSet)
        position = FreeExtent() / 2;
    const int last = FreeExtent() - m_minimumPane;
    // A bar with an edge snaps to the near end: with a minimum of 0 and an edge of 4, position 3
    // becomes 0. Without an edge this is a plain lower limit.
    if (position < m_minimumPane + m_barEdge)
        position = m_minimumPane;
    else if (position > last)
        position = last;
    position = std::clamp(position, 0, std::max(0, last)); // there may be less room than the bar needs
    const bool moved = std::exchange(m_position, position) != position;

    // A position worked out from the kept one must not be stored back, or rounding and clamping
    // would wear it down. Kept 2500 with a free extent of 10 and a minimum of 4 gives 3, clamped
    // to 4; back at 400 it still gives 100. The flag holds for one call only.
    if (!m_keepPosition)
        m_keepPosition = TRUE;
    else if (IsProportional())
        StoreProportionalPos();
    else if (IsRightAligned())
        StoreRightAlignPos();
    if (update && moved)
        UpdateSplitterLayout();
    return moved;
}

void CStaticSplitterWnd::StoreProportionalPos()
{
    // MulDiv multiplies in 64 bits and rounds, so a large position does not overflow.
    m_keptPosition = FreeExtent() > 0 ? MulDiv(m_position, kWhole, FreeExtent()) : 0;
}

void CStaticSplitterWnd::UpdateProportionalPos()
{
    // Without room both positions stay as they are. This must come before the flag is cleared, or
    // the next move by the user would not be stored.
    if (FreeExtent() <= 0)
        return;
    m_keepPosition = FALSE;
    SetSplitterPos(MulDiv(m_keptPosition, FreeExtent(), kWhole), FALSE);
}

// With a free extent of 400, position 300 keeps 100; when the extent grows to 600,
// UpdateRightAlignPos puts the bar at 500.
void CStaticSplitterWnd::StoreRightAlignPos() { m_keptPosition = std::max(0, FreeExtent() - m_position); }

void CStaticSplitterWnd::UpdateRightAlignPos()
{
    if (FreeExtent() <= 0)
        return;
    m_keepPosition = FALSE;
    SetSplitterPos(std::max(0, FreeExtent() - m_keptPosition), FALSE);
}

void CStaticSplitterWnd::SetSplitterRect(const RECT* rect, BOOL update)
{
    // The rectangle must change first, since FreeExtent is taken from it. The position is then
    // adjusted without a layout, so that one layout at the end serves both. If both styles are
    // set, the proportional one wins; with neither, the bar keeps its distance from the near edge.
    if (rect)
        m_rect = *rect;
    else
        GetClientRect(&m_rect);
    if (IsProportional())
        UpdateProportionalPos();
    else if (IsRightAligned())
        UpdateRightAlignPos();
    if (update)
        UpdateSplitterLayout();
}

DWORD CStaticSplitterWnd::SetSplitterExtendedStyle(DWORD style, DWORD mask)
{
    const DWORD before = m_extendedStyle;
    // Bits outside the mask survive: style 4 with mask 5 over an old 1 gives 4, while with mask 2
    // the 1 would stay.
    m_extendedStyle = mask ? (before & ~mask) | (style & mask) : style;
    return before;
}

void CStaticSplitterWnd::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    // A minimized window has no client area to divide, so the last layout is kept for its return.
    if (type != SIZE_MINIMIZED)
        SetSplitterRect();
}

// --- rectangles ---

RECT CStaticSplitterWnd::Slice(int from, int to) const
{
    // Both distances count from the near edge of m_rect, not of the client area: with left at 10,
    // a slice from 100 to 106 covers 110 to 116.
    if (m_vertical)
        return {m_rect.left + from, m_rect.top, m_rect.left + to, m_rect.bottom};
    return {m_rect.left, m_rect.top + from, m_rect.right, m_rect.top + to};
}

BOOL CStaticSplitterWnd::GetSplitterBarRect(RECT* rect) const
{
    if (m_singlePane != kBothPanes || m_position == kNotSet)
        return FALSE;
    *rect = Slice(m_position, m_position + BarThickness());
    return TRUE;
}

BOOL CStaticSplitterWnd::GetSplitterPaneRect(int pane, RECT* rect) const
{
    if (!IsPane(pane))
        return FALSE;
    // The rectangle is filled in for the hidden pane too, but the answer is FALSE, and PlacePane
    // then leaves that pane alone.
    if (m_singlePane != kBothPanes) {
        *rect = m_rect;
        return pane == m_singlePane;
    }
    if (m_position == kNotSet)
        return FALSE;
    *rect = pane == 0 ? Slice(0, m_position) : Slice(m_position + BarThickness(), Extent());
    return TRUE;
}

BOOL CStaticSplitterWnd::IsOverSplitterRect(int x, int y) const
{
    return (x == -1 || (x >= m_rect.left && x <= m_rect.right)) && (y == -1 || (y >= m_rect.top && y <= m_rect.bottom));
}

BOOL CStaticSplitterWnd::IsOverSplitterBar(int x, int y) const
{
    if (m_singlePane != kBothPanes || m_position == kNotSet || !IsOverSplitterRect(x, y))
        return FALSE;
    const int along = Along({x, y});
    // The end is exclusive: a bar at 200 with a thickness of 6 is hit from 200 to 205, and 206 is
    // the second pane's.
    return along >= m_position && along < m_position + BarThickness();
}

void CStaticSplitterWnd::PlacePane(int pane)
{
    CRect rect;
    if (!GetSplitterPaneRect(pane, rect))
        return;
    if (m_panes[pane])
        ::SetWindowPos(m_panes[pane], nullptr, rect.left, rect.top, rect.Width(), rect.Height(), SWP_NOZORDER);
    else
        InvalidateRect(rect);
}

void CStaticSplitterWnd::UpdateSplitterLayout()
{
    // Panes and position may be set before the window exists; there is nothing to lay out yet.
    if (!m_hWnd)
        return;
    RECT bar;
    if (GetSplitterBarRect(&bar))
        InvalidateRect(&bar);
    PlacePane(0);
    PlacePane(1);
}

// --- painting ---

void CStaticSplitterWnd::OnPaint()
{
    // This has to happen before CPaintDC begins the painting, so that what the layout invalidates
    // is painted in this pass and not in another one.
    if (m_singlePane == kBothPanes && m_position == kNotSet)
        SetSplitterPos();
    CPaintDC dc(this);
    DrawSplitter(&dc);
}

void CStaticSplitterWnd::DrawSplitter(CDC* dc)
{
    DrawSplitterBar(dc);
    for (const int pane : {0, 1})
        if (!m_panes[pane])
            DrawSplitterPane(dc, pane);
}

void CStaticSplitterWnd::DrawSplitterBar(CDC* dc)
{
    RECT bar;
    if (!GetSplitterBarRect(&bar))
        return;
    ::FillRect(*dc, &bar, GetSysColorBrush(COLOR_BTNFACE));
    if (GetExStyle() & WS_EX_CLIENTEDGE)
        dc->DrawEdge(&bar, EDGE_RAISED, m_vertical ? BF_LEFT | BF_RIGHT : BF_TOP | BF_BOTTOM);
}

void CStaticSplitterWnd::DrawSplitterPane(CDC* dc, int pane)
{
    RECT rect;
    if (!GetSplitterPaneRect(pane, &rect))
        return;
    // BF_ADJUST shrinks the rectangle by the edge, so the fill does not cover it.
    if (!(GetExStyle() & WS_EX_CLIENTEDGE))
        dc->DrawEdge(&rect, EDGE_SUNKEN, BF_RECT | BF_ADJUST);
    ::FillRect(*dc, &rect, GetSysColorBrush(COLOR_APPWORKSPACE));
}

void CStaticSplitterWnd::DrawGhostBar()
{
    CRect bar, window;
    if (!GetSplitterBarRect(bar))
        return;
    ClientToScreen(bar);
    GetWindowRect(window);
    // Children are not clipped here, and the origin of a window DC is the window's corner, which
    // is why the bar goes through screen coordinates. PATINVERT undoes itself when repeated at the
    // same place. The inner block gives the brush back before the DC is released.
    CDC* dc = GetDCEx(nullptr, DCX_WINDOW | DCX_CACHE | DCX_CLIPSIBLINGS); // over the panes too
    {
        const Selected brush(dc, CDC::GetHalftoneBrush());
        dc->PatBlt(bar.left - window.left, bar.top - window.top, bar.Width(), bar.Height(), PATINVERT);
    }
    ReleaseDC(dc);
}
