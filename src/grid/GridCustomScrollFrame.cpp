/*
 * Places a grid, two scroll bars and a corner in one window and answers the grid's scroll calls
 * from those bars. SetChildGridCtrl ties them together: the bars send their messages to the grid,
 * and the grid gets this frame as its scroll provider. A new size runs through OnSize to LayOut,
 * which divides the client area. Moving or rewiring the grid can run host code that ends the grid
 * or the frame, so both are tested again after such calls. The frame holds a bare pointer to the
 * grid, which must be cleared before the grid is deleted.
 */
#include "grid/GridCustomScrollFrame.h"

#include "drawing/ColorValue.h"
#include "windows/WindowClass.h"
#include "grid/GridCtrl.h"

static constexpr int kThickness = 17;
static constexpr UINT kHorizontalId = 5034, kVerticalId = 5035, kCornerId = 65535;

IMPLEMENT_DYNAMIC(GridCustomScrollFrame, CWnd)

BEGIN_MESSAGE_MAP(GridCustomScrollFrame, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_SETFOCUS()
    ON_WM_PARENTNOTIFY()
END_MESSAGE_MAP()

GridCustomScrollFrame::GridCustomScrollFrame()
{
    // Create names this class, so it has to be registered before. The null brush leaves the
    // background unpainted, as the children cover it.
    RegisterControlClass("ZAMGridCustomScrollFrame", CS_GLOBALCLASS, IDC_ARROW,
                         static_cast<HBRUSH>(GetStockObject(NULL_BRUSH)));
}

GridCustomScrollFrame::~GridCustomScrollFrame() = default;

BOOL GridCustomScrollFrame::Create(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    return CWnd::Create("ZAMGridCustomScrollFrame", "", style, rect, parent, id);
}

int GridCustomScrollFrame::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    const CRect nowhere(0, 0, 0, 0);
    m_horizontal.SetScrollStyle(CXScrollBar::DarkGrey16);
    m_vertical.SetScrollStyle(CXScrollBar::DarkGrey16);
    // All three start empty and get their places from LayOut. The first failure stops the chain,
    // and -1 makes Windows give up the frame.
    const bool made = m_horizontal.Create(nowhere, this, kHorizontalId, WS_CHILD | WS_VISIBLE | SS_NOTIFY)
                      && m_vertical.Create(nowhere, this, kVerticalId, WS_CHILD | WS_VISIBLE | SS_NOTIFY | 1)
                      && m_corner.Create("", WS_CHILD | WS_VISIBLE, nowhere, this, kCornerId);
    return made ? 0 : -1;
}

void GridCustomScrollFrame::OnDestroy()
{
    CWnd::OnDestroy();
    m_horizontal.DestroyWindow();
    m_vertical.DestroyWindow();
    m_corner.DestroyWindow();
}

void GridCustomScrollFrame::OnSetFocus(CWnd*)
{
    if (m_grid && IsWindow(m_grid->m_hWnd))
        m_grid->SetFocus();
}

void GridCustomScrollFrame::OnSize(UINT type, int cx, int cy)
{
    const StillThere here(this);
    CWnd::OnSize(type, cx, cy);
    if (here)
        LayOut(cx, cy);
}

void GridCustomScrollFrame::LayOut(int cx, int cy)
{
    const StillThere here(this);
    // A bar that is not wanted gets no thickness. In a client area of 300 by 200 the grid takes
    // 283 by 183 and the corner 17 by 17; with the vertical bar hidden, the grid and the
    // horizontal bar are 300 wide and the corner is empty.
    const int width = m_useGridScroll || m_verticalHidden ? cx : cx - kThickness,
              height = m_useGridScroll || m_horizontalHidden ? cy : cy - kThickness;
    if (m_grid && IsWindow(m_grid->m_hWnd))
        m_grid->MoveWindow(CRect(0, 0, width, height)); // which ends an edit, and the host may end all
    // The corner is created last, so its handle proves that both bars exist too.
    if (!here || !m_corner.m_hWnd)
        return;
    m_horizontal.MoveWindow(CRect(0, height, width, cy));
    m_vertical.MoveWindow(CRect(width, 0, cx, height));
    m_corner.MoveWindow(CRect(width, height, cx, cy));
}

// The host may end its grid without a word.
void GridCustomScrollFrame::OnParentNotify(UINT message, LPARAM window)
{
    CWnd::OnParentNotify(message, window);
    // Other children report their end here too, hence the comparison. The grid still has its
    // handle at this moment.
    if (LOWORD(message) == WM_DESTROY && m_grid && m_grid->m_hWnd == reinterpret_cast<HWND>(window))
        SetChildGridCtrl(nullptr);
}

// --- the grid and the looks ---

bool GridCustomScrollFrame::SetChildGridCtrl(CGridCtrl* grid)
{
    // Null lets go without calling the grid, so this also works while the grid is being destroyed.
    m_grid = grid;
    m_horizontal.SetSendMsgWnd(grid);
    m_vertical.SetSendMsgWnd(grid);
    if (grid) {
        m_corner.SetBkColor(grid->GetBkColor());
        ScrollGrid();
    }
    return true;
}

// m_grid must not be null on entry; both callers test it first.
void GridCustomScrollFrame::ScrollGrid()
{
    const StillThere here(this);
    m_grid->SetGridScroll(this);
    if (here && m_grid && IsWindow(m_grid->m_hWnd))
        m_grid->ShowScrollBar(SB_BOTH, FALSE); // its own
}

void GridCustomScrollFrame::SetUseGridScroll(bool use)
{
    m_useGridScroll = use;
    if (!m_grid)
        return;
    const StillThere here(this);
    if (use)
        m_grid->SetGridScroll(nullptr);
    else
        ScrollGrid();
    if (!here)
        return;
    CRect client;
    GetClientRect(client);
    // The switch itself causes no WM_SIZE, so the areas are divided anew here.
    LayOut(client.right, client.bottom);
}

void GridCustomScrollFrame::SetStaticColor(COLORREF colour) { m_corner.SetBkColor(colour); }

void GridCustomScrollFrame::SetScrollColor(COLORREF colour)
{
    CColor value(colour);
    value.ToHLS();
    const auto style = value.GetLuminance() <= 0.3f ? CXScrollBar::DarkGrey16 : CXScrollBar::Light16;
    m_horizontal.SetScrollStyle(style);
    m_vertical.SetScrollStyle(style);
}

void GridCustomScrollFrame::ReSize(const RECT& rect) { MoveWindow(&rect); }

void GridCustomScrollFrame::HideScrollBar(int bar, bool hide)
{
    if (bar == SB_VERT || bar == SB_BOTH)
        m_verticalHidden = hide;
    if (bar == SB_HORZ || bar == SB_BOTH)
        m_horizontalHidden = hide;
}

// --- what the grid scrolls with ---

CXScrollBar* GridCustomScrollFrame::Bar(int bar)
{
    return bar == SB_HORZ ? &m_horizontal : bar == SB_VERT ? &m_vertical : nullptr;
}

void GridCustomScrollFrame::ResetScrollBars(int bar, SCROLLINFO& info)
{
    if (info.nMax - info.nMin == static_cast<int>(info.nPage)) // everything is in view
        EnableScrollBars(bar, FALSE);
    else if (CXScrollBar* scrollBar = Bar(bar))
        scrollBar->SetScrollRange(info.nMin, info.nMax, info.nPage);
}

void GridCustomScrollFrame::EnableScrollBars(int bar, int enable)
{
    CXScrollBar* scrollBar = Bar(bar);
    // Only switching off does something: a range from 0 to 0 leaves nothing to scroll. A real
    // range comes back with the next ResetScrollBars.
    if (scrollBar && !enable)
        scrollBar->SetScrollRange(0, 0, 1);
}

int GridCustomScrollFrame::GetScrollPos32(int bar, int)
{
    const CXScrollBar* scrollBar = Bar(bar);
    return scrollBar ? scrollBar->GetScrollPos() : 0;
}

int GridCustomScrollFrame::SetScrollPos32(int bar, int pos, int redraw)
{
    CXScrollBar* scrollBar = Bar(bar);
    return scrollBar ? scrollBar->SetScrollPos(pos, redraw) : 0;
}

int GridCustomScrollFrame::GetSystemMetrics(int index)
{
    // Must match the thickness that LayOut takes off, whatever Windows uses for its own bars.
    return index == SM_CXVSCROLL || index == SM_CYHSCROLL ? kThickness : 0;
}

// --- for hosts without the framework's classes ---

IGridCustomScrollFrame* CreateGridCustomScrollFrame(CWnd* parent, const RECT& rect, DWORD style, UINT id)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    auto frame = new GridCustomScrollFrame;
    frame->Create(parent, rect, style, id);
    return frame;
}

void DeleteGridCustomScrollFrame(IGridCustomScrollFrame* instance)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    // The interface is no CWnd, so the cast leads across to the whole object; for null nothing
    // happens.
    if (auto frame = dynamic_cast<GridCustomScrollFrame*>(instance)) {
        frame->DestroyWindow();
        delete frame;
    }
}

void DeleteGrid(CGridCtrl* grid)
{
    AFX_MANAGE_STATE(AfxGetAppModuleState());
    if (!grid)
        return;
    // Detaches first, so that neither the frame nor its bars keep a pointer to the deleted grid. A
    // parent of another class gives null.
    if (auto* frame = DYNAMIC_DOWNCAST(GridCustomScrollFrame, grid->GetParent()))
        frame->SetChildGridCtrl(nullptr);
    grid->DestroyWindow();
    delete grid;
}
