#include "container/families/ButtonFamily.h"

#include "RegisteredMessages.h"

BEGIN_MESSAGE_MAP(ButtonFamily, CheckComboFamily)
    ON_REGISTERED_MESSAGE(RADIO_CLICKED, OnRadioClicked)
    ON_REGISTERED_MESSAGE(CHECK_CLICKED, OnCheckClicked)
    ON_REGISTERED_MESSAGE(BUTTON_CLICKED, OnButtonClicked)
END_MESSAGE_MAP()

ButtonFamily::ButtonFamily()
{
    Of(WT_Check).add = &IZAMContainer::Check_AddWnd;
    Of(WT_Radio).add = &IZAMContainer::Radio_AddWnd;
    Of(WT_Button).add = &IZAMContainer::Button_AddWnd;
}

LRESULT ButtonFamily::OnRadioClicked(WPARAM, LPARAM) { return -1; }

LRESULT ButtonFamily::OnCheckClicked(WPARAM checked, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnCheckClicked, checked != 0);
}

LRESULT ButtonFamily::OnButtonClicked(WPARAM, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnButtonClicked);
}
