#include "grid/TitleTip.h"

#include "drawing/Gradient.h"
#include "drawing/Selected.h"
#include "windows/WindowClass.h"
#include "grid/CellDrawing.h"
#include "grid/GridCtrl.h"
#include "drawing/SharedFonts.h"

BEGIN_MESSAGE_MAP(CTitleTip, CWnd)
    ON_WM_TIMER()
    ON_WM_NCHITTEST()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONUP()
    ON_WM_LBUTTONDBLCLK()
END_MESSAGE_MAP()

namespace {

constexpr char kClassName[] = "ZTitleTip", kContent[] = "CONTENT:";
constexpr int kMargin = 4, kWidestNote = 400;
constexpr UINT_PTR kWatch = 1;
constexpr int kWatchPeriod = 200; // milliseconds
constexpr COLORREF kCaptionTop = RGB(255, 255, 225), kCaptionBottom = RGB(208, 208, 0);

// What a window is told of a point on the screen: what lies there, and the point as the window counts it.
struct Place
{
    CWnd* window;
    LRESULT hit;
    CPoint point;
};
}

CTitleTip::CTitleTip()
{
    if (!RegisterControlClass(kClassName, CS_SAVEBITS, IDC_ARROW, reinterpret_cast<HBRUSH>(COLOR_INFOBK + 1)))
        AfxThrowResourceException();
}

BOOL CTitleTip::Create(CGridCtrl* grid)
{
    if (m_hWnd)
        return TRUE;
    m_grid = grid;
    m_font.CreateFont(12, 0, 0, 0, FW_NORMAL, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
    return CreateEx(WS_EX_TOOLWINDOW, kClassName, nullptr, WS_POPUP | WS_BORDER, CW_USEDEFAULT, CW_USEDEFAULT,
                    CW_USEDEFAULT, CW_USEDEFAULT, nullptr, nullptr);
}

BOOL CTitleTip::DestroyWindow()
{
    m_font.DeleteObject();
    return CWnd::DestroyWindow();
}

// --- showing: there is no paint handler, the text is drawn once ---

// Whether a tip may show now; nothing appears over an application that nobody works in.
bool CTitleTip::MayShow(const CRect& title)
{
    return Create(m_grid) && !title.IsRectEmpty() && !IsWindowVisible() && ::GetFocus();
}

// What would leave the screen moves left and up, so that its end can be read.
void CTitleTip::Appear(const CRect& place, const CRect& hover, CDC& dc, COLORREF textColour, COLORREF backColour)
{
    SetTimer(kWatch, kWatchPeriod, nullptr);
    const int furthest = std::max(0, GetSystemMetrics(SM_CXSCREEN) - place.Width()),
              lowest = std::max(0, GetSystemMetrics(SM_CYSCREEN) - place.Height());
    SetWindowPos(&wndTop, std::min<int>(place.left, furthest), std::min<int>(place.top, lowest), place.Width(),
                 place.Height(), SWP_SHOWWINDOW | SWP_NOACTIVATE);
    UpdateWindow(); // else its first paint would wipe out what is drawn now
    m_hover = Covered(hover);
    m_grid->MapWindowPoints(this, m_hover);
    CRect client;
    GetClientRect(&client);
    if (backColour != CLR_DEFAULT)
        dc.FillSolidRect(&client, backColour);
    if (textColour != CLR_DEFAULT)
        dc.SetTextColor(textColour);
    dc.SetBkMode(TRANSPARENT);
    SetCapture();
}

void CTitleTip::Show(CRect title, LPCTSTR text, int xOffset, LPRECT hover, const LOGFONT* font, COLORREF textColour,
                     COLORREF backColour)
{
    if (!MayShow(title))
        return;
    CClientDC dc(this);
    const Selected look(&dc, font ? SharedFont(*font) : m_grid->GetFont());
    const CString shown = " " + CString(text) + " ";
    TEXTMETRIC metrics;
    dc.GetTextMetrics(&metrics);
    const int width = dc.GetTextExtent(shown).cx + metrics.tmOverhang;
    m_text = text;
    if (width + 3 * xOffset > title.Width()) { // the cell cuts it off
        CRect place(title.left + xOffset, title.top, title.left + 2 * xOffset + width, title.bottom);
        m_grid->ClientToScreen(&place);
        Appear(place, hover ? CRect(*hover) : title, dc, textColour, backColour);
        dc.TextOut(0, 0, shown);
    }
}

void CTitleTip::Show2(CRect title, LPCTSTR text, int xOffset, LPRECT hover, const LOGFONT*, COLORREF textColour,
                      COLORREF backColour)
{
    if (!MayShow(title))
        return;
    const CString& all = m_text = text;
    const int split = all.Find(kContent);
    const CString caption = split < 0 ? "" : all.Left(split),
                  body = split < 0 ? all : all.Mid(split + static_cast<int>(strlen(kContent)));

    CClientDC dc(this);
    const Selected look(&dc, &m_font);
    CRect captionArea, bodyArea;
    dc.DrawText(caption, captionArea, DT_CALCRECT);
    dc.DrawText(body, bodyArea, DT_CALCRECT);
    if (bodyArea.Width() > kWidestNote) {
        bodyArea.SetRect(0, 0, kWidestNote, 0);
        dc.DrawText(body, bodyArea, DT_CALCRECT | DT_WORDBREAK);
        bodyArea.right = kWidestNote;
    }
    const CSize size(std::max(captionArea.Width(), bodyArea.Width()) + kMargin,
                     captionArea.Height() + bodyArea.Height() + kMargin);
    bodyArea.OffsetRect(0, captionArea.Height());
    captionArea.right = size.cx;

    CPoint corner(title.left + xOffset, title.top);
    m_grid->ClientToScreen(&corner);
    Appear(CRect(corner, size), hover ? CRect(*hover) : title, dc, textColour, backColour);
    CGradient::DrawGradient(&dc, captionArea, kCaptionTop, kCaptionBottom, GRADIENT_VERTICAL);
    dc.DrawText(caption, captionArea, 0);
    dc.DrawText(body, bodyArea, DT_WORDBREAK);
}

void CTitleTip::Hide()
{
    if (!IsWindow(m_hWnd))
        return;
    if (::GetCapture() == m_hWnd)
        ReleaseCapture();
    KillTimer(kWatch);
    ShowWindow(SW_HIDE);
}

// What is pressed is the window below, also where a double click begins on the tip or ends there.
LRESULT CTitleTip::OnNcHitTest(CPoint) { return HTTRANSPARENT; }

void CTitleTip::OnTimer(UINT_PTR) { m_grid->RenewTitleTip(); }

// --- handing the mouse on ---

// The window below a point of this one's, and what the point means to it.
static Place Below(CWnd& tip, CGridCtrl* grid, CPoint point)
{
    tip.ClientToScreen(&point);
    CWnd* window = CWnd::WindowFromPoint(point);
    if (window && window->m_hWnd == tip.m_hWnd)
        window = grid;
    if (!window)
        return {};
    const LRESULT hit = window->SendMessage(WM_NCHITTEST, 0, MAKELPARAM(point.x, point.y));
    if (hit == HTCLIENT)
        window->ScreenToClient(&point);
    return {window, hit, point};
}

void CTitleTip::OnMouseMove(UINT flags, CPoint point)
{
    if (m_hover.PtInRect(point))
        return;
    Hide();
    const Place below = Below(*this, m_grid, point);
    if (!below.window)
        return;
    const bool inside = below.hit == HTCLIENT;
    below.window->PostMessage(inside ? WM_MOUSEMOVE : WM_NCMOUSEMOVE, inside ? flags : below.hit,
                              MAKELPARAM(below.point.x, below.point.y));
}

// Only for a host that wants the tip's clicks in the grid; without one they are handed on before they arrive here.
void CTitleTip::HandToGrid(UINT message, CPoint point)
{
    if (!m_grid || (!m_grid->GetIndependentTitleTip() && !m_grid->GetSendTipMouseMessagetoGrid()))
        return;
    if (message == WM_LBUTTONDOWN)
        Hide();
    MapWindowPoints(m_grid, &point, 1);
    m_grid->SendMessage(message, 0, MAKELPARAM(point.x, point.y));
}

void CTitleTip::OnLButtonDown(UINT, CPoint point) { HandToGrid(WM_LBUTTONDOWN, point); }

void CTitleTip::OnLButtonUp(UINT, CPoint point) { HandToGrid(WM_LBUTTONUP, point); }

void CTitleTip::OnLButtonDblClk(UINT, CPoint point) { HandToGrid(WM_LBUTTONDBLCLK, point); }

// Soon after the last press that was handed on, and at its place: tips of two rows are one window.
bool CTitleTip::IsSecondPress(CPoint inGrid, DWORD now) const
{
    const CSize moved = inGrid - m_handedOn;
    return now - m_lastLButtonDown <= m_doubleClickTime && 2 * abs(moved.cx) <= GetSystemMetrics(SM_CXDOUBLECLK)
           && 2 * abs(moved.cy) <= GetSystemMetrics(SM_CYDOUBLECLK);
}

bool CTitleTip::EndsDoubleClick(CPoint inGrid)
{
    if (std::exchange(m_pressOnItsWay, false))
        return false;
    const DWORD now = GetTickCount();
    const bool ends = IsSecondPress(inGrid, now);
    m_lastLButtonDown = now - m_doubleClickTime - 1;
    return ends;
}

// To the system, presses on the tip and on the window below never make a double click: the tip times them itself.
BOOL CTitleTip::PreTranslateMessage(MSG* message)
{
    switch (message->message) {
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN: {
        Hide();
        const Place below = Below(*this, m_grid, CPoint(GET_X_LPARAM(message->lParam), GET_Y_LPARAM(message->lParam)));
        if (!below.window)
            return CWnd::PreTranslateMessage(message);
        const bool inside = below.hit == HTCLIENT;
        UINT press = message->message;
        if (press == WM_LBUTTONDOWN) {
            const DWORD now = GetTickCount();
            if (IsSecondPress(below.point, now))
                press = WM_LBUTTONDBLCLK;
            m_lastLButtonDown = now;
        }
        m_pressOnItsWay = press == WM_LBUTTONDOWN && inside && below.window == m_grid;
        m_handedOn = below.point;
        below.window->PostMessage(inside ? press : press - WM_LBUTTONDOWN + WM_NCLBUTTONDOWN,
                                  inside ? message->wParam : below.hit, MAKELPARAM(below.point.x, below.point.y));
        return TRUE;
    }
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        Hide();
        m_grid->PostMessage(message->message, message->wParam, message->lParam);
        return TRUE;
    }
    if (::GetFocus())
        return CWnd::PreTranslateMessage(message);
    Hide();
    return TRUE;
}
