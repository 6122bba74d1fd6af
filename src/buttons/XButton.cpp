/*
 * Draws a button in its own colours and passes its clicks on to the parent. The constructor
 * registers the window class and makes the brush, so both exist before Create opens the window.
 * Windows sends colour requests and click notices to the parent; MFC reflects them back here, to
 * CtlColor and OnClicked.
 */
#include "buttons/XButton.h"

#include "RegisteredMessages.h"
#include "windows/WindowClass.h"

BEGIN_MESSAGE_MAP(CXButton, CButton)
    ON_CONTROL_REFLECT(BN_CLICKED, OnClicked)
    ON_WM_CTLCOLOR_REFLECT()
END_MESSAGE_MAP()

CXButton::CXButton()
{
    if (!RegisterControlClass("XButton", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW,
                              GetSysColorBrush(COLOR_BTNFACE)))
        AfxThrowResourceException();
    m_brBack.CreateSolidBrush(m_clrBack);
}

CXButton::~CXButton() = default;

BOOL CXButton::Create(LPCSTR text, DWORD style, const RECT& rect, CWnd* parent, UINT id, XButtonType kind)
{
    m_eType = kind;
    return CButton::Create(text, style, rect, parent, id);
}

void CXButton::SetTextColor(COLORREF colour)
{
    m_clrText = colour;
    Redraw();
}

void CXButton::SetBkColor(COLORREF colour)
{
    m_clrBack = colour;
    // A CBrush must give up its old handle before it can take another.
    m_brBack.DeleteObject();
    m_brBack.CreateSolidBrush(colour);
    Redraw();
}

void CXButton::Redraw()
{
    if (m_hWnd)
        RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_UPDATENOW);
}

void CXButton::Click() { PostMessage(BM_CLICK); }

void CXButton::ForgetClick()
{
    // Takes out all posted clicks, however often Click was called.
    for (MSG click; PeekMessage(&click, m_hWnd, BM_CLICK, BM_CLICK, PM_REMOVE);) {}
}

// The parent may delete the button in answer.
void CXButton::OnClicked()
{
    static const std::map<XButtonType, UINT> messages {
        {XBUTTON_PUSH, BUTTON_CLICKED}, {XBUTTON_RADIO, RADIO_CLICKED}, {XBUTTON_CHECK, CHECK_CLICKED}};
    const auto message = messages.find(m_eType);
    // Nothing may touch the members after this call.
    if (message != messages.end())
        ::SendMessage(::GetParent(m_hWnd), message->second, m_eType == XBUTTON_PUSH ? 0 : GetCheck(),
                      reinterpret_cast<LPARAM>(m_hWnd));
}

HBRUSH CXButton::CtlColor(CDC* dc, UINT)
{
    if (m_bTransParent)
        dc->SetBkMode(TRANSPARENT);
    dc->SetBkColor(m_clrBack);
    dc->SetTextColor(m_clrText);
    // Windows does not delete this brush, so it stays the button's to free.
    return m_brBack;
}
