#include "container/families/ComboFamily.h"

BEGIN_MESSAGE_MAP(ComboFamily, SwitchFamily)
    ON_MESSAGE(kComboSelected, OnComboSelChanged)
    ON_MESSAGE(kComboFocus, OnComboFocus)
    ON_MESSAGE(kComboEdited, OnComboEditChange)
END_MESSAGE_MAP()

ComboFamily::ComboFamily()
{
    Of(WT_Combo).add = [](IZAMContainer* page, int x, int y, int width, int height, int& id, const std::string&) {
        return page->Combo_AddWnd(x, y, width, height, id, true);
    };
    Of(WT_Combo).keepsWheel = true;
}

LRESULT ComboFamily::OnComboSelChanged(WPARAM wParam, LPARAM)
{
    const int id = static_cast<int>(wParam), selection = Combo_GetCurSel(id);
    std::string text;
    return Combo_GetLBText(id, selection, text) ? TellOf(id, &CContainerListener::OnComboSelChanged, selection, text)
                                                : 0;
}

LRESULT ComboFamily::OnComboFocus(WPARAM id, LPARAM focus)
{
    return TellOf(static_cast<int>(id), &CContainerListener::OnComboFocus, static_cast<int>(focus));
}

LRESULT ComboFamily::OnComboEditChange(WPARAM, LPARAM window)
{
    return TellOf(GetWndIDByHwnd(window), &CContainerListener::OnComboEditChange);
}
