/*
 * Handles the cell window's general messages: creation, theme and size changes, cursor, scroll
 * bars, focus, activation by mouse and help. Scrolling, focus changes and the search for a help
 * topic go on to the grid, m_ctrl; settings and the current cell come from the shared state,
 * m_sheet. Calls that may end this window are preceded by a StillThere, which is tested before
 * members are used again.
 */
#include "sheet/SheetCellArea.h"

#include "sheet/SheetControl.h"
#include "sheet/SheetScrollBars.h"
#include "sheet/SheetState.h"
#include "windows/StillThere.h"

BEGIN_MESSAGE_MAP(CUGGrid, SheetPart)
    ON_WM_CREATE()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_SETCURSOR()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_GETDLGCODE()
    ON_WM_MOUSEACTIVATE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_HELPINFO()
    ON_WM_KEYDOWN()
    ON_WM_KEYUP()
    ON_WM_CHAR()
    ON_MESSAGE(WM_IME_CHAR, OnImeChar)
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_MOUSEMOVE()
    ON_WM_MOUSEWHEEL()
    ON_WM_CAPTURECHANGED()
    ON_WM_TIMER()
END_MESSAGE_MAP()

CUGGrid::CUGGrid() : SheetPart(CellSection) {}
// Done while the object is still a CUGGrid: in the base destructor, closing messages would no
// longer reach this class's handlers.
CUGGrid::~CUGGrid() { DestroyWindow(); }

int CUGGrid::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    if (m_sheet->m_enableHints)
        EnableToolTips();
    return 0;
}

LRESULT CUGGrid::WindowProc(UINT message, WPARAM wParam, LPARAM lParam)
{
    constexpr UINT kThemeChanged = 0x31A;
    if (message != kThemeChanged)
        return CWnd::WindowProc(message, wParam, lParam);
    // The message stops here; a message map entry for it would not be reached, since
    // CWnd::WindowProc does the dispatching.
    UGXPThemes::CleanUp();
    return 0;
}

void CUGGrid::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    // The picture is as large as the client area, so a new size needs a new one.
    if (m_isBuffered)
        SetDoubleBufferMode(1);
}

BOOL CUGGrid::OnSetCursor(CWnd*, UINT, UINT)
{
    SetCursor(m_sheet->m_arrowCursor);
    return TRUE;
}

// --- scrolling: the grid's own bars serve this window ---
CScrollBar* CUGGrid::GetScrollBarCtrl(int bar) const
{
    if (bar == SB_VERT)
        return &m_ctrl->VScroll();
    return &m_ctrl->HScroll();
}

void CUGGrid::OnHScroll(UINT code, UINT position, CScrollBar* bar)
{
    // Packed again as it arrived: code in the low word, position in the high one, which holds 16
    // bits.
    m_ctrl->SendMessage(WM_HSCROLL, MAKELONG(code, position), reinterpret_cast<LPARAM>(bar ? bar->m_hWnd : nullptr));
}

void CUGGrid::OnVScroll(UINT code, UINT position, CScrollBar* bar)
{
    m_ctrl->SendMessage(WM_VSCROLL, MAKELONG(code, position), reinterpret_cast<LPARAM>(bar ? bar->m_hWnd : nullptr));
}

// --- focus ---
void CUGGrid::OnSetFocus(CWnd* old)
{
    m_hasFocus = true;
    m_isCellCaptured = false;
    m_keyRepeats = 0;
    // A key already held counts as taken, so a held Return presses nothing here; OnKeyDown clears
    // this at the next fresh press.
    m_isKeyTaken = true;
    const StillThere here(this);
    CWnd::OnSetFocus(old);
    if (here)
        m_ctrl->OnSetFocus(CellSection);
    if (here)
        ShowCurrentCell();
}

void CUGGrid::OnKillFocus(CWnd* next)
{
    m_hasFocus = false;
    const StillThere here(this);
    CWnd::OnKillFocus(next);
    if (here)
        m_ctrl->OnKillFocus(CellSection, next);
    if (here)
        ShowCurrentCell();
}

UINT CUGGrid::OnGetDlgCode()
{
    constexpr UINT kKeys = DLGC_WANTARROWS | DLGC_WANTALLKEYS;
    const HWND focus = ::GetFocus();
    const bool isEditing = focus && ::IsChild(m_hWnd, focus);
    return isEditing ? kKeys : CWnd::OnGetDlgCode() | kKeys;
}

int CUGGrid::OnMouseActivate(CWnd* desktop, UINT hitTest, UINT message)
{
    CountPress(); // what loses the focus now does so by this press
    // The button message that follows calls CountPress too and must keep this number: 7 becomes 8
    // here and stays 8 there.
    m_isPressCounted = true;
    CWnd::OnMouseActivate(desktop, hitTest, message);
    return MA_ACTIVATE;
}

// --- tips and help ---
CUGGrid::Spot CUGGrid::SpotAt(CPoint point) const
{
    Spot spot;
    spot.isCell = m_ctrl->GetCellFromPoint(point.x, point.y, &spot.col, &spot.row, &spot.rect) == 0;
    return spot;
}

// Of the current cell when a key asks.
BOOL CUGGrid::OnHelpInfo(HELPINFO* info)
{
    if (info->iContextType != HELPINFO_WINDOW)
        return FALSE;
    CPoint point(info->MousePos);
    ScreenToClient(&point);
    const StillThere here(this);
    Spot spot = SpotAt(point);
    if (!here)
        return FALSE;
    // The mouse position is filled in for F1 as well, so only the key's state tells the two
    // requests apart.
    if (GetKeyState(VK_F1) < 0) {
        spot.col = m_sheet->m_currentCol;
        spot.row = m_sheet->m_currentRow;
    }
    const DWORD topic = m_ctrl->OnGetContextHelpID(spot.col, spot.row, CellSection);
    if (!topic)
        return FALSE;
    AfxGetApp()->WinHelp(topic, HELP_CONTEXT);
    return TRUE;
}
