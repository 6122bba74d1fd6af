// The chart's window, its refreshing and its looks.
#include "chart/ChartCtrl.h"

#include "chart/ChartSerie.h"
#include "WindowClass.h"

#include "afxdisp.h"

IMPLEMENT_DYNCREATE(CChartCtrl, CWnd)

BEGIN_MESSAGE_MAP(CChartCtrl, CWnd)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
ON_WM_SIZE()
ON_WM_HSCROLL()
ON_WM_VSCROLL()
ON_WM_SETFOCUS()
ON_WM_KILLFOCUS()
ON_WM_GETDLGCODE()
END_MESSAGE_MAP()

CChartCtrl::CChartCtrl() { RegisterWindowClass(); }

CChartCtrl::~CChartCtrl()
{
    m_series.clear();
    m_cursors.clear();
    for (auto& axis : m_axes)
        axis.reset();
    ClosePicture();
}

bool CChartCtrl::RegisterWindowClass()
{
    return RegisterControlClass("ZAMChart", CS_VREDRAW | CS_HREDRAW | CS_DBLCLKS, nullptr);
}

int CChartCtrl::Create(CWnd* parent, const RECT& rect, UINT id, DWORD style)
{
    const int created = CWnd::Create("ZAMChart", "", style | WS_CLIPCHILDREN, rect, parent, id);
    if (created)
        RefreshCtrl();
    return created;
}

// --- refreshing ---

void CChartCtrl::EnableRefresh(bool enable)
{
    m_refreshCounter += enable ? 1 : -1;
    if (m_refreshCounter >= 1 && std::exchange(m_refreshPending, false))
        RefreshCtrl();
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
    ClosePicture();
    RefreshCtrl();
}

void CChartCtrl::OnSetFocus(CWnd* before)
{
    CWnd::OnSetFocus(before);
    Invalidate();
}

void CChartCtrl::OnKillFocus(CWnd* next)
{
    CWnd::OnKillFocus(next);
    Invalidate();
}

UINT CChartCtrl::OnGetDlgCode()
{
    return DLGC_WANTARROWS | DLGC_WANTCHARS | (GetKeyState(VK_CONTROL) < 0 ? 0 : DLGC_WANTTAB);
}

// The scroll bars of the axes.
void CChartCtrl::OnHScroll(UINT code, UINT position, CScrollBar* bar)
{
    if (const auto axisBar = dynamic_cast<CChartScrollBar*>(bar))
        axisBar->OnHScroll(code, position);
    CWnd::OnHScroll(code, position, bar);
    RefreshCtrl();
}

void CChartCtrl::OnVScroll(UINT code, UINT position, CScrollBar* bar)
{
    if (const auto axisBar = dynamic_cast<CChartScrollBar*>(bar))
        axisBar->OnVScroll(code, position);
    CWnd::OnVScroll(code, position, bar);
    RefreshCtrl();
}

// --- mouse and keys ---

void CChartCtrl::ShowMouseCursor(bool show)
{
    m_mouseCursorVisible = show;
    if (!show)
        SetCursor(nullptr);
}

void CChartCtrl::SendMouseEvent(CChartMouseListener::MouseEvent event, const CPoint& point)
{
    const HWND window = m_hWnd;
    const auto tell = [&](bool isThere, auto call) { // whether this chart lives
        if (isThere && m_mouseListener)
            call();
        return IsWindow(window);
    };
    if (!tell(m_title.IsPointInside(point), [&] { m_mouseListener->OnMouseEventTitle(event, point); })
        || !tell(m_legend.IsPointInside(point), [&] { m_mouseListener->OnMouseEventLegend(event, point); }))
        return;
    for (const auto& axis : m_axes)
        if (!tell(axis && axis->IsPointInside(point),
                  [&] { m_mouseListener->OnMouseEventAxis(event, point, axis.get()); }))
            return;
    if (!tell(m_plot.PtInRect(point), [&] { m_mouseListener->OnMouseEventPlotArea(event, point); }))
        return;
    for (const auto& [id, serie] : m_series)
        if (serie->OnMouseEvent(event, point))
            return;
}

// --- dates and values ---

double CChartCtrl::DateToValue(const COleDateTime& date) { return date; }
COleDateTime CChartCtrl::ValueToDate(double value) { return value; }

const CChartAxis* CChartCtrl::ValueAxis() const
{
    const CChartAxis* left = GetLeftAxis();
    return left && left->m_min == left->m_max ? GetRightAxis() : left;
}

double CChartCtrl::GetLeftValFromPoint(long y) const { return ValueAxis() ? ValueAxis()->ScreenToValue(y) : 0; }
double CChartCtrl::GetBottomValFromPoint(long x) const
{
    return GetBottomAxis() ? GetBottomAxis()->ScreenToValue(x) : 0;
}
long CChartCtrl::GetYPointFromVal(double value) const { return ValueAxis() ? ValueAxis()->ValueToScreen(value) : 0; }
long CChartCtrl::GetXPointFromVal(double value) const
{
    return GetBottomAxis() ? GetBottomAxis()->ValueToScreen(value) : 0;
}
