#include "controls/numeric/NumericParts.h"

#include "RegisteredMessages.h"
#include "controls/numeric/NumericEdit.h"
#include "drawing/MemDC.h"
#include "windows/StillThere.h"

// --- the field ---

IMPLEMENT_DYNAMIC(CMyEdit, CEdit)

BEGIN_MESSAGE_MAP(CMyEdit, CEdit)
    ON_WM_CHAR()
    ON_WM_KEYDOWN()
    ON_WM_CTLCOLOR_REFLECT()
END_MESSAGE_MAP()

static bool IsSeparator(LPCSTR text, int at) // of thousands
{
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    return text[at] == ',' && at > 0 && isDigit(text[at - 1]) && isDigit(text[at + 1]);
}

// What is pasted may stand there as a table shows it: " 1,234 ".
bool CMyEdit::Read(long long& value) const
{
    CString text;
    GetWindowText(text);
    std::string figure;
    for (int at = 0; at < text.GetLength(); ++at)
        if (!IsSeparator(text, at))
            figure += text[at];
    char* end = nullptr;
    value = strtoll(figure.c_str(), &end, 10); // the furthest one for what has too many digits
    return !IsUnfinished() && !end[strspn(end, " ")];
}

bool CMyEdit::IsUnfinished() const
{
    CString text;
    GetWindowText(text);
    return text.IsEmpty() || text == "-";
}

void CMyEdit::Mark(bool outOfRange)
{
    if (std::exchange(m_outOfRange, outOfRange) != outOfRange)
        Invalidate();
}

void CMyEdit::OnChar(UINT key, UINT repeat, UINT flags)
{
    const bool isText = key >= ' '; // else a command: copying, deleting
    if (isText && !(key >= '0' && key <= '9') && key != '-')
        MessageBeep(0);
    else
        CEdit::OnChar(key, repeat, flags);
}

void CMyEdit::OnKeyDown(UINT key, UINT repeat, UINT flags)
{
    if (key == VK_UP || key == VK_DOWN)
        ::SendMessage(::GetParent(m_hWnd), WM_KEYDOWN, key, MAKELPARAM(repeat, flags));
    else
        CEdit::OnKeyDown(key, repeat, flags);
}

HBRUSH CMyEdit::CtlColor(CDC* dc, UINT)
{
    if (!m_outOfRange)
        return nullptr;
    dc->SetBkMode(TRANSPARENT);
    return m_mark;
}

// --- the button ---

IMPLEMENT_DYNAMIC(CMyButton, CButton)

BEGIN_MESSAGE_MAP(CMyButton, CButton)
    ON_MESSAGE(BM_SETSTYLE, OnSetStyle)
    ON_WM_GETDLGCODE()
    ON_WM_LBUTTONDOWN()
    ON_WM_LBUTTONDBLCLK()
END_MESSAGE_MAP()

// The Return key of a dialog is not for it.
LRESULT CMyButton::OnSetStyle(WPARAM style, LPARAM redraw)
{
    return DefWindowProc(BM_SETSTYLE, style & ~WPARAM(BS_DEFPUSHBUTTON), redraw);
}

void CMyButton::OnLButtonDown(UINT keys, CPoint point)
{
    const StillThere here(this);
    CButton::OnLButtonDown(keys, point);
    if (here)
        ::SendMessage(::GetParent(m_hWnd), NEM_SHOWPOPUP, 0, 0);
}

// --- the slider ---

IMPLEMENT_DYNAMIC(CMyTrackPopup, CWnd)

BEGIN_MESSAGE_MAP(CMyTrackPopup, CapturingPopup)
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
    ON_WM_MOUSEMOVE()
    ON_WM_LBUTTONUP()
END_MESSAGE_MAP()

BOOL CMyTrackPopup::Create(int x, int y, int min, int max, int value, CNumericEdit* owner)
{
    m_min = min, m_max = max, m_value = value;
    m_owner = owner->m_hWnd;
    const LPCSTR name = AfxRegisterWndClass(CS_HREDRAW | CS_VREDRAW, LoadCursor(nullptr, IDC_SIZEWE));
    const CSize size(kWidth, GetSystemMetrics(SM_CYHSCROLL));
    if (!CreateEx(0, name, "", WS_POPUP | WS_DLGFRAME, CRect(CPoint(x, y), size), owner, 0))
        return FALSE;
    const int thumb = Scale().PixelOf(m_value) + GetSystemMetrics(SM_CXDLGFRAME);
    const int left = std::clamp(x - thumb, 0, std::max(0, GetSystemMetrics(SM_CXSCREEN) - kWidth));
    if (left != x - thumb)
        m_pressedAt = x - left - GetSystemMetrics(SM_CXDLGFRAME);
    SetWindowPos(nullptr, left, y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    ShowWindow(SW_SHOWNA);
    const StillThere here(this);
    ::SendMessage(m_owner, NEM_POPUPSTATECHANGE, 0, 0);
    return here && HoldMouse(m_owner);
}

void CMyTrackPopup::End()
{
    Close([owner = m_owner] { ::SendMessage(owner, NEM_POPUPSTATECHANGE, 1, 0); });
}

PixelScale CMyTrackPopup::Scale() const
{
    CRect client;
    GetClientRect(client);
    return {m_min, m_max, client.Width() - kThumb};
}

// A thumb that could not open under the pointer comes to it with the first real move. A hand that trembles while it
// clicks must not throw the value that far.
void CMyTrackPopup::OnMouseMove(UINT, CPoint point)
{
    if (m_pressedAt && std::abs(point.x - *m_pressedAt) < kThumb)
        return;
    m_pressedAt.reset();
    FollowOwner();
    const int value = Scale().ValueAt(point.x);
    if (value == m_value || point.x == Scale().PixelOf(m_value)) // many values may share a pixel
        return;
    m_value = value;
    Invalidate(FALSE);
    ::SendMessage(m_owner, NEM_SETPOS, 0, value);
}

// Its host may have set another range or value since the last move.
void CMyTrackPopup::FollowOwner()
{
    const auto before = std::tuple(m_min, m_max, m_value);
    ::SendMessage(m_owner, NEM_GETRANGE, reinterpret_cast<WPARAM>(&m_min), reinterpret_cast<LPARAM>(&m_max));
    m_value = static_cast<int>(::SendMessage(m_owner, NEM_GETPOS, 0, 0));
    if (before != std::tuple(m_min, m_max, m_value))
        Invalidate(FALSE);
}

void CMyTrackPopup::OnPaint()
{
    CPaintDC paint(this);
    CRect client;
    GetClientRect(client);
    CMemDC dc(&paint, &client, FALSE);
    const int filled = Scale().PixelOf(m_value);
    dc.FillSolidRect(client, GetSysColor(COLOR_BTNFACE));
    dc.FillSolidRect(CRect(0, 0, filled, client.bottom), GetSysColor(COLOR_ACTIVECAPTION));
    CRect thumb(filled, 0, filled + kThumb, client.bottom);
    dc.DrawEdge(thumb, EDGE_RAISED, BF_RECT);
}
