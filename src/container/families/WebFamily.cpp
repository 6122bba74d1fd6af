#include "container/families/WebFamily.h"

BEGIN_MESSAGE_MAP(WebFamily, PieFamily)
    ON_MESSAGE(kWebClosing, OnWebWindowClosing)
    ON_MESSAGE(kWebNavigating, OnWebNavigate)
    ON_MESSAGE(kWebNewWindow, OnWebNewWindow2Explorer)
END_MESSAGE_MAP()

WebFamily::WebFamily() { Of(WT_Web).add = &IZAMContainer::Web_AddWnd; }

LRESULT WebFamily::OnWebWindowClosing(WPARAM window, LPARAM isChild)
{
    return TellOf(GetWndIDByHwnd(static_cast<LPARAM>(window)), &CContainerListener::OnWebWindowClosing, isChild != 0);
}

LRESULT WebFamily::OnWebNavigate(WPARAM address, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnWebNavigate, reinterpret_cast<const char*>(address));
}

LRESULT WebFamily::OnWebNewWindow2Explorer(WPARAM window, LPARAM)
{
    return TellOf(GetWndIDByHwnd(static_cast<LPARAM>(window)), &CContainerListener::OnWebNewWindow2Explorer);
}
