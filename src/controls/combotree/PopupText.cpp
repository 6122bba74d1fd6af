#include "controls/combotree/PopupText.h"

#include "drawing/Selected.h"

IMPLEMENT_DYNAMIC(CPopupText, CWnd)

BEGIN_MESSAGE_MAP(CPopupText, CWnd)
    ON_MESSAGE(WM_SETTEXT, OnSetText)
    ON_WM_PAINT()
    ON_WM_TIMER()
    ON_WM_LBUTTONDOWN()
    ON_WM_RBUTTONDOWN()
    ON_WM_MBUTTONDOWN()
    ON_WM_MOUSEACTIVATE()
END_MESSAGE_MAP()

CPopupText::CPopupText()
{
    NONCLIENTMETRICS metrics {sizeof metrics};
    SystemParametersInfo(SPI_GETNONCLIENTMETRICS, sizeof metrics, &metrics, 0);
    m_font.CreateFontIndirect(&metrics.lfStatusFont);
}

BOOL CPopupText::Create(CPoint at, CWnd* parent, UINT style, UINT id)
{
    m_style = style;
    m_served = parent ? parent->m_hWnd : nullptr;
    return CreateEx(WS_EX_TOPMOST | WS_EX_TOOLWINDOW, AfxRegisterWndClass(0), "", WS_POPUP | WS_BORDER,
                    CRect(at, CSize(0, 0)), parent, id);
}

void CPopupText::ShowDelayed(UINT milliseconds)
{
    SetTimer(kMovedOutside, 200, nullptr);
    m_movedOutside = FALSE;
    if (milliseconds)
        SetTimer(kDelay, milliseconds, nullptr);
    else
        ShowPopup();
}

void CPopupText::Cancel()
{
    if (!m_hWnd)
        return;
    StopDelayTimer();
    StopMoveOutsideTimer();
    ShowWindow(SW_HIDE);
}

void CPopupText::ShowPopup()
{
    ShowWindow(SW_SHOWNA);
    Invalidate();
    UpdateWindow();
}

void CPopupText::OnTimer(UINT_PTR timer)
{
    if (timer == kDelay) {
        StopDelayTimer();
        ShowPopup();
    } else if (timer == kMovedOutside && m_served) {
        CPoint pointer;
        GetCursorPos(&pointer);
        const HWND under = ::WindowFromPoint(pointer);
        if (under == m_hWnd || under == m_served)
            return;
        m_movedOutside = TRUE;
        Cancel();
    }
}

// As large as the text needs.
LRESULT CPopupText::OnSetText(WPARAM, LPARAM text)
{
    CClientDC dc(this);
    const Selected font(&dc, &m_font);
    const CSize size = dc.GetTextExtent(CString(reinterpret_cast<LPCSTR>(text))) + m_margins + m_margins;
    CRect place;
    GetWindowRect(place);
    const int left = m_style & JustifyRight ? place.right - size.cx : place.left;
    SetWindowPos(nullptr, left, place.top, size.cx, size.cy, SWP_NOZORDER | SWP_NOACTIVATE);
    return Default();
}

void CPopupText::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, GetSysColor(COLOR_INFOBK));
    const Selected font(&dc, &m_font);
    dc.SetTextColor(GetSysColor(COLOR_INFOTEXT));
    dc.SetBkMode(TRANSPARENT);
    CString text;
    GetWindowText(text);
    dc.DrawText(text, client, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}

void CPopupText::OnLButtonDown(UINT, CPoint)
{
    Cancel();
    Default();
}

void CPopupText::OnRButtonDown(UINT keys, CPoint point) { OnLButtonDown(keys, point); }
void CPopupText::OnMButtonDown(UINT keys, CPoint point) { OnLButtonDown(keys, point); }
