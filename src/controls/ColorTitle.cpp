/*
 * Builds a heading bar from a read-only CColorEdit and a link button, both made in OnCreate and
 * placed by LayOut when the size, the font or the link's visibility changes. OnPaint covers the
 * whole ground, plain or shaded, and then hands its DC to the link. A font or a hidden link chosen
 * before Create is kept and takes effect once the children exist.
 */
#include "controls/ColorTitle.h"

#include "windows/WindowClass.h"
#include "windows/WindowHelpers.h"

// A COLORREF has blue in its high byte: red and green are full here and blue is 0xBF, which gives
// a light yellow.
static constexpr COLORREF kTipColour = 0xBFFFFF;
static constexpr UINT kCaptionId = 1025, kLinkId = 1026;

IMPLEMENT_DYNCREATE(CColorTitle, CWnd)

BEGIN_MESSAGE_MAP(CColorTitle, CWnd)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_SIZE()
    ON_WM_PAINT()
    ON_WM_ERASEBKGND()
END_MESSAGE_MAP()

CColorTitle::CColorTitle()
{
    // A window class accepts a system colour in place of a brush if it is given as the index plus
    // one.
    const auto face = reinterpret_cast<HBRUSH>(static_cast<INT_PTR>(COLOR_BTNFACE + 1));
    if (!RegisterControlClass("ZAMTitle", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW, face))
        AfxThrowResourceException();
}

CColorTitle::~CColorTitle() = default;

BOOL CColorTitle::Create(CWnd* parent, const RECT& rect, UINT id)
{
    return CWnd::Create("ZAMTitle", "", WS_CHILD | WS_VISIBLE, rect, parent, id);
}

int CColorTitle::OnCreate(LPCREATESTRUCT create)
{
    if (CWnd::OnCreate(create) == -1)
        return -1;
    // A font chosen through SetTitleFont before Create stays.
    if (!m_font.m_hObject)
        CreateTitleFont(15, "Arial", TRUE);

    const CRect nowhere(0, 0, 0, 0);
    if (!m_edit.Create(WS_CHILD | WS_VISIBLE | ES_NOHIDESEL | ES_AUTOHSCROLL | ES_AUTOVSCROLL, nowhere, this,
                       kCaptionId))
        return -1;
    m_edit.SetReadOnly(TRUE);
    m_edit.SetTextColor(RGB(255, 0, 0), TRUE);
    // This has to follow Create, since the edit's own OnCreate gives it a font of height 13.
    m_edit.SetFont(&m_font);

    if (!m_goBack.Create("", WS_CHILD | WS_VISIBLE, nowhere, this, kLinkId))
        return -1;
    m_goBack.SetBgImage(TRUE, 0);
    m_goBack.IsTransparent(TRUE);
    m_goBack.SetBoldFont(TRUE);
    m_goBack.SetBitmap(4014, 4014, TRUE, RGB(192, 192, 192), 0);
    m_goBack.SetUnderline(0);
    m_goBack.SetWindowText("返回");
    SetGoBackTextColor(RGB(0x81, 0x81, 0x81), RGB(0x13, 0x77, 0xC9));
    LOGFONT font = TitleFont();
    m_goBack.SetCustomFont(font);
    m_fontHeight = abs(font.lfHeight);
    return 0;
}

void CColorTitle::OnDestroy()
{
    CWnd::OnDestroy();
    // A parent gets WM_DESTROY before its children do, so both can still be windows here.
    if (m_edit.m_hWnd)
        m_edit.DestroyWindow();
    if (m_goBack.m_hWnd)
        m_goBack.DestroyWindow();
}

// --- texts and looks ---

void CColorTitle::SetEditText(const CString& text)
{
    if (m_edit.m_hWnd)
        m_edit.SetWindowText(text);
    if (m_goBack.m_hWnd)
        SetGoBackToolTip(text);
}

void CColorTitle::SetGoBackToolTip(const CString& text) { m_goBack.SetToolTip(text, kTipColour, 0); }

void CColorTitle::SetGoBackTextColor(COLORREF normal, COLORREF hover)
{
    m_goBack.SetNormalText(normal);
    m_goBack.SetHoverText(hover);
    Repaint(m_goBack);
}

void CColorTitle::CreateTitleFont(int height, const CString& face, BOOL bold)
{
    m_font.DeleteObject();
    m_font.CreateFont(height, 0, 0, 0, bold ? FW_BOLD : FW_NORMAL, FALSE, FALSE, FALSE, DEFAULT_CHARSET,
                      OUT_DEFAULT_PRECIS, CLIP_DEFAULT_PRECIS, DEFAULT_QUALITY, DEFAULT_PITCH, face);
    // A negative height is legal for a font and measures the letters without their leading; LayOut
    // needs the plain size.
    m_fontHeight = abs(height);
}

LOGFONT CColorTitle::TitleFont()
{
    LOGFONT font {};
    m_font.GetLogFont(&font);
    return font;
}

void CColorTitle::SetTitleFont(int height, const CString& face, BOOL bold)
{
    CreateTitleFont(height, face, bold);
    if (!m_edit.m_hWnd)
        return;
    // The edit may still be using m_font from OnCreate, which CreateTitleFont has just deleted, so
    // it gets a font of its own with the same values.
    m_edit.SetEditFont(height, face, bold);
    LOGFONT font = TitleFont();
    m_goBack.SetCustomFont(font);
    LayOut();
}

void CColorTitle::SetBkClr(COLORREF colour)
{
    m_backColour = colour;
    m_edit.SetBkColor(colour);
    m_goBack.SetNormalBackground(colour);
    m_goBack.SetHoverBackground(colour);
    Repaint(*this);
}

void CColorTitle::EnableBackGradient(BOOL on)
{
    m_gradient = on;
    Repaint(*this);
}

void CColorTitle::SetBackGradient(COLORREF to, EGradientType type)
{
    m_gradientColour = to;
    m_gradientType = type;
    // This alone paints nothing; the call below repaints the bar.
    m_edit.SetTransParent(TRUE);
    EnableBackGradient(TRUE);
}

// --- layout and painting ---

void CColorTitle::HideGoBack(BOOL hide)
{
    m_goBackHidden = hide;
    LayOut();
}

void CColorTitle::OnSize(UINT type, int width, int height)
{
    CWnd::OnSize(type, width, height);
    LayOut();
}

void CColorTitle::LayOut()
{
    if (!m_edit.m_hWnd || !m_goBack.m_hWnd)
        return;
    CRect client;
    GetClientRect(client);
    // In a bar of 400 by 40 with a font of 15, top is 12, the caption runs from 5 to 200 and the
    // link starts at 335. With the link hidden the caption runs to 400.
    const int top = (client.Height() - m_fontHeight) / 2; // a bar lower than its font cuts it above and below
    m_edit.MoveWindow(CRect(kIndent, top, m_goBackHidden ? client.right : client.right / 2, client.bottom));
    m_goBack.ShowWindow(m_goBackHidden ? SW_HIDE : SW_SHOW);
    if (!m_goBackHidden)
        m_goBack.MoveWindow(client.right - kLinkWidth, 0, kLinkWidth, kLinkHeight);
    Invalidate();
}

void CColorTitle::OnPaint()
{
    CPaintDC dc(this);
    CRect client;
    GetClientRect(client);
    dc.FillSolidRect(client, m_backColour);
    if (m_gradient) // a mirrored one leaves the last line of an odd height
        CGradient::DrawGradient(&dc, client, m_backColour, m_gradientColour, m_gradientType);
    if (m_goBack.m_hWnd)
        m_goBack.ResetBackgroundDC(&dc, TRUE, TRUE);
}
