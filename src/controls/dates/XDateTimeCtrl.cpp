#include "controls/dates/XDateTimeCtrl.h"

#include "RegisteredMessages.h"
#include "windows/WindowClass.h"

BEGIN_MESSAGE_MAP(CXDateTimeCtrl, CDateTimeCtrl)
    ON_NOTIFY_REFLECT(DTN_DATETIMECHANGE, OnChange)
    ON_NOTIFY_REFLECT_EX(DTN_CLOSEUP, OnCloseUp)
END_MESSAGE_MAP()

CXDateTimeCtrl::CXDateTimeCtrl()
{
    if (!RegisterControlClass("XDateTimeCtrl", CS_DBLCLKS | CS_HREDRAW | CS_VREDRAW, IDC_ARROW,
                              GetSysColorBrush(COLOR_BTNFACE)))
        AfxThrowResourceException();
}

void CXDateTimeCtrl::Report() const
{
    if (const HWND parent = ::GetParent(m_hWnd))
        ::PostMessage(parent, DATEITEM_CHANGED, 0, reinterpret_cast<LPARAM>(m_hWnd));
}

void CXDateTimeCtrl::OnChange(NMHDR*, LRESULT* result)
{
    *result = 0;
    const bool calendarIsOpen = SendMessage(DTM_GETMONTHCAL) != 0;
    m_halfTold = calendarIsOpen && !m_halfTold;
    if (!m_halfTold)
        Report();
}

// A change that came without its second notice is told all the same.
BOOL CXDateTimeCtrl::OnCloseUp(NMHDR*, LRESULT* result)
{
    *result = 0;
    if (std::exchange(m_halfTold, false))
        Report();
    return FALSE;
}
