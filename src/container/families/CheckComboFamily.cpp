#include "container/families/CheckComboFamily.h"

BEGIN_MESSAGE_MAP(CheckComboFamily, ComboFamily)
    ON_MESSAGE(kCheckComboClicked, OnCheckComboItemClick)
    ON_MESSAGE(kCheckComboDown, OnCheckComboItemDown)
    ON_MESSAGE(kCheckComboUp, OnCheckComboItemUp)
END_MESSAGE_MAP()

CheckComboFamily::CheckComboFamily()
{
    Of(WT_CheckCombo).add = &IZAMContainer::CheckCombo_AddWnd;
    Of(WT_CheckCombo).keepsWheel = true;
}

LRESULT CheckComboFamily::OnCheckComboItemClick(WPARAM wParam, LPARAM window)
{
    const int id = GetWndIDByHwnd(window), item = static_cast<int>(wParam);
    std::string text;
    return CheckCombo_GetLBText(id, item, text)
               ? TellOf(id, &CContainerListener::OnCheckComboItemClick, item, text, CheckCombo_GetCheck(id, item))
               : -1;
}

LRESULT CheckComboFamily::OnCheckComboItemDown(WPARAM, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnCheckComboItemDown);
}

LRESULT CheckComboFamily::OnCheckComboItemUp(WPARAM, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnCheckComboItemUp);
}
