/*
 * Shows one centred line of text in a popup that never takes the focus. Create makes the window,
 * the setters keep text, font and colours, and MoveHintWindow fits it to the text, keeps it within
 * the grid's client area and shows it. m_ctrl must be set before the hint is moved or painted.
 */
#include "sheet/SheetHint.h"

#include "drawing/Selected.h"
#include "sheet/SheetControl.h"
#include "sheet/SheetState.h"
#include "windows/WindowClass.h"

BEGIN_MESSAGE_MAP(CUGHint, CWnd)
    ON_WM_PAINT()
END_MESSAGE_MAP()

CUGHint::CUGHint() = default;
CUGHint::~CUGHint() { DestroyWindow(); }

int CUGHint::Create(CWnd*, HBRUSH background)
{
    constexpr char kClass[] = "HintWnd";
    // Windows takes a system colour number plus 1 in place of a brush handle.
    if (!RegisterControlClass(kClass, CS_SAVEBITS | CS_DBLCLKS, IDC_ARROW,
                              background ? background : reinterpret_cast<HBRUSH>(COLOR_INFOBK + 1)))
        return 0;
    if (!CreateEx(WS_EX_TOPMOST | WS_EX_TOOLWINDOW, kClass, "", WS_POPUP | WS_BORDER, CRect(0, 0, 0, 0), nullptr, 0))
        return 0;
    m_text.Empty();
    // Measuring takes a DC of this window, so it has to follow CreateEx.
    m_textHeight = TextSize("X").cy;
    return 1;
}

CSize CUGHint::TextSize(const CString& text)
{
    CClientDC dc(this);
    const Selected font(&dc, m_font);
    return dc.GetTextExtent(text);
}

int CUGHint::SetFont(CFont* font)
{
    m_font = font;
    // X and y together cover the height of capitals and descenders; 3 pixels are added as room.
    m_textHeight = TextSize("Xy").cy + 3;
    return 0;
}

void CUGHint::LetGo(const CFont* font)
{
    // Drops the pointer before it dangles and measures the height anew without that font.
    if (font == m_font)
        SetFont(nullptr);
}

int CUGHint::SetWindowAlign(int flags)
{
    m_windowAlign = flags;
    return 0;
}

int CUGHint::SetTextAlign(int align)
{
    m_textAlign = align;
    return 0;
}

int CUGHint::SetTextColor(COLORREF colour)
{
    m_textColor = colour;
    return 0;
}

int CUGHint::SetBackColor(COLORREF colour)
{
    m_backColor = colour;
    return 0;
}

int CUGHint::SetText(LPCSTR text, int update)
{
    m_text = text;
    if (update && m_hWnd)
        Invalidate();
    return 0;
}

int CUGHint::MoveHintWindow(int x, int y, int width)
{
    enum { AtLeft = 2, AroundX = 4, Above = 0x10, AroundY = 0x20 };
    if (!m_hWnd)
        return 0;
    width = std::max<int>(width, TextSize(m_text).cx + 4);
    // Centring wins over placing at the left: for x 200 and width 50 the left side is 175 when
    // centred, 150 when left of x, else 200. The initial alignment of 1 has none of these bits, so
    // the hint begins at x and y.
    const int left = m_windowAlign & AroundX ? x - width / 2 : m_windowAlign & AtLeft ? x - width : x;
    const int top = m_windowAlign & AroundY ? y - m_textHeight / 2 : m_windowAlign & Above ? y - m_textHeight : y;
    CRect rect(left, top, left + width, top + m_textHeight), client;
    m_ctrl->GetClientRect(client);
    rect.OffsetRect(std::max<int>(0, -rect.left), std::max<int>(0, -rect.top));
    // Comes after the shift from the left and top, so the right and bottom limits win if the hint
    // is larger than the client area. In a client 300 wide, 280 to 330 becomes 250 to 300.
    rect.OffsetRect(std::min<int>(0, client.right - rect.right), std::min<int>(0, client.bottom - rect.bottom));
    // The popup has no parent, so MoveWindow expects screen coordinates.
    m_ctrl->ClientToScreen(rect);
    Hide();
    MoveWindow(rect);
    Show();
    Invalidate();
    UpdateWindow();
    return 0;
}

int CUGHint::Hide()
{
    if (m_hWnd)
        ShowWindow(SW_HIDE);
    return 0;
}

int CUGHint::Show()
{
    if (m_hWnd && !IsWindowVisible())
        ShowWindow(SW_SHOWNA);
    return 0;
}

void CUGHint::OnPaint()
{
    // Made even when nothing is drawn: it validates the window, which would otherwise be sent
    // WM_PAINT again and again.
    CPaintDC dc(this);
    if (!m_ctrl->Sheet().m_paintMode)
        return;
    const Selected font(&dc, m_font);
    dc.SetTextColor(m_textColor);
    dc.SetBkColor(m_backColor);
    dc.SetBkMode(OPAQUE);
    CRect client;
    GetClientRect(client);
    dc.DrawText(m_text, client, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
}
