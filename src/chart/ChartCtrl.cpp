// The chart's window, its refreshing and its looks.
#include "chart/ChartCtrl.h"

#include "chart/ChartSerie.h"
#include "windows/WindowClass.h"

#include "afxdisp.h"

IMPLEMENT_DYNCREATE(CChartCtrl, CWnd)

BEGIN_MESSAGE_MAP(CChartCtrl, CWnd)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_HSCROLL()
    ON_WM_VSCROLL()
    ON_WM_SETFOCUS()
    ON_WM_KILLFOCUS()
    ON_WM_GETDLGCODE()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
    ON_WM_RBUTTONDOWN()
    ON_WM_RBUTTONUP()
    ON_WM_RBUTTONDBLCLK()
    ON_WM_CAPTURECHANGED()
    ON_WM_KEYDOWN()
END_MESSAGE_MAP()

CChartCtrl::CChartCtrl() { RegisterWindowClass(); }

CChartCtrl::~CChartCtrl()
{
    // Emptied by hand while the other members still live: left to themselves, m_cursors and
    // m_barSeries would go before m_series. The axes follow the series, which hold plain pointers
    // to them.
    m_series.clear();
    m_cursors.clear();
    for (auto& axis : m_axes)
        axis.reset();
    ClosePicture();
}

bool CChartCtrl::RegisterWindowClass()
{
    // Without CS_DBLCLKS Windows sends no double clicks, and their handlers would stay silent.
    return RegisterControlClass("ZAMChart", CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS, nullptr);
}

int CChartCtrl::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    const int created = CWnd::Create("ZAMChart", "", style | WS_CLIPCHILDREN, rect, parent, id);
    if (created) {
        InitDoPaint();
        RefreshCtrl();
        // Axes outlive a destroyed window, so those made before this one need their scroll bars
        // opened in it.
        for (const auto& axis : m_axes)
            if (axis)
                axis->ReopenScrollBar();
    }
    return created;
}

// The chart stays, and may get another window.
void CChartCtrl::OnDestroy()
{
    CloseDoPaint();
    m_updatesCursors = false; // who asks finds no window
    CWnd::OnDestroy();
}

// --- refreshing ---

void CChartCtrl::EnableRefresh(bool enable)
{
    if (!enable && m_refreshCounter == 1)
        DrawDue(); // before what is to wait
    // Calls nest by counting: two times false go from 1 to -1, and only the second true, back at
    // 1, draws.
    m_refreshCounter += enable ? 1 : -1;
    // The pending mark is read and cleared only once the counter is back at 1; until then it must
    // stay set.
    if (m_refreshCounter < 1 || !std::exchange(m_refreshPending, false))
        return;
    try {
        RefreshCtrl();
    } catch (const std::bad_alloc&) { // at the end of a block nobody could take it
        m_refreshPending = true;      // the next change draws all of it
    }
}

void CChartCtrl::CatchUp()
{
    // The counter is set to 1 for the drawing, however deep the brackets are, and put back
    // afterwards, so that each outer false still meets its true.
    const int counter = std::exchange(m_refreshCounter, 1);
    if (std::exchange(m_refreshPending, false))
        RefreshCtrl();
    DrawDue();
    m_refreshCounter = counter;
}

void CChartCtrl::RefreshScreenAutoAxes()
{
    for (const auto& axis : m_axes)
        if (axis)
            axis->RefreshScreenAutoAxis();
}

// --- looks ---

void CChartCtrl::SetBackColor(COLORREF colour)
{
    m_backColour = colour;
    m_hasGradient = false;
    RefreshCtrl();
}

void CChartCtrl::SetBackGradient(COLORREF first, COLORREF second, EGradientType type)
{
    // m_backColour stays as it is, so GetBackColor goes on answering the plain colour.
    m_hasGradient = true;
    m_gradientColours[0] = first;
    m_gradientColours[1] = second;
    m_gradientType = type;
    RefreshCtrl();
}

void CChartCtrl::SetBorderColor(COLORREF colour)
{
    m_borderColour = colour;
    RefreshCtrl();
}

void CChartCtrl::EnableShowBorder(bool show)
{
    m_showBorder = show;
    RefreshCtrl();
}

void CChartCtrl::SetEdgeType(UINT edge)
{
    m_edgeType = edge;
    RefreshCtrl();
}

void CChartCtrl::SetZoomRectColor(COLORREF colour)
{
    m_zoomRectColour = colour;
    RefreshCtrl();
}

// --- window ---

void CChartCtrl::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    // The picture has the size of the old client area, so it goes before the refresh that draws at
    // the new one.
    ClosePicture();
    RefreshCtrl();
}

void CChartCtrl::OnSetFocus(CWnd* before)
{
    CWnd::OnSetFocus(before);
    // Asks for a paint alone; the chart is not laid out anew for a change of focus.
    Invalidate();
}

void CChartCtrl::OnKillFocus(CWnd* next)
{
    CWnd::OnKillFocus(next);
    Invalidate();
}

UINT CChartCtrl::OnGetDlgCode()
{
    // A negative key state means that the key is down. With Ctrl held, Tab is not claimed and
    // stays with the dialog.
    return DLGC_WANTARROWS | DLGC_WANTCHARS | (GetKeyState(VK_CONTROL) < 0 ? 0 : DLGC_WANTTAB);
}

// --- dates and values ---

double CChartCtrl::DateToValue(const COleDateTime& date) { return date; }
// The fraction is the time of day: 2.25 is 1900-01-01, 06:00.
COleDateTime CChartCtrl::ValueToDate(double value) { return value; }

const CChartAxis* CChartCtrl::ValueAxis() const
{
    const CChartAxis* left = GetLeftAxis();
    // Equal ends mean that the left axis shows no range. The answer may be null, and the
    // conversions below then give 0.
    return left && left->m_min == left->m_max ? GetRightAxis() : left;
}

double CChartCtrl::GetLeftValFromPoint(long y) const { return ValueAxis() ? ValueAxis()->ScreenToValue(y) : 0; }
double CChartCtrl::GetBottomValFromPoint(long x) const
{
    // Zero stands for a missing axis too, so it does not prove that the point lies at value 0.
    return GetBottomAxis() ? GetBottomAxis()->ScreenToValue(x) : 0;
}
long CChartCtrl::GetYPointFromVal(double value) const { return ValueAxis() ? ValueAxis()->ValueToScreen(value) : 0; }
long CChartCtrl::GetXPointFromVal(double value) const
{
    return GetBottomAxis() ? GetBottomAxis()->ValueToScreen(value) : 0;
}
