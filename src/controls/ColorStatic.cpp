/*
 * Colours a static text by answering the reflected WM_CTLCOLOR with its own colours and brush; the
 * setters store the new value and, if there is a window, repaint it at once.
 */
#include "controls/ColorStatic.h"

BEGIN_MESSAGE_MAP(CColorStatic, CStatic)
    ON_WM_CREATE()
    ON_WM_DESTROY()
    ON_WM_CTLCOLOR_REFLECT()
END_MESSAGE_MAP()

CColorStatic::CColorStatic() { m_background.CreateSolidBrush(m_backColour); }
CColorStatic::~CColorStatic() = default;

int CColorStatic::OnCreate(LPCREATESTRUCT create)
{
    if (CStatic::OnCreate(create) == -1)
        return -1;
    m_font.CreateFont(13, 0, 0, 0, FW_BOLD, FALSE, FALSE, FALSE, DEFAULT_CHARSET, 0, 0, 0, 0, "宋体");
    SetFont(&m_font);
    return 0;
}

void CColorStatic::OnDestroy()
{
    CStatic::OnDestroy();
    // OnCreate makes the font anew for each window, and a CFont must be empty before CreateFont
    // can fill it.
    m_font.DeleteObject();
}

void CColorStatic::SetBkColor(COLORREF colour)
{
    m_backColour = colour;
    m_background.DeleteObject();
    m_background.CreateSolidBrush(colour);
    Redraw();
}

void CColorStatic::SetTextColor(COLORREF colour)
{
    m_textColour = colour;
    Redraw();
}

void CColorStatic::Redraw()
{
    if (m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
}

HBRUSH CColorStatic::CtlColor(CDC* dc, UINT)
{
    dc->SetBkColor(m_backColour);
    dc->SetTextColor(m_textColour);
    return m_background;
}
