#include "container/families/EditFamily.h"

BEGIN_MESSAGE_MAP(EditFamily, WebFamily)
    ON_MESSAGE(kEditLink, OnRichEditLinkNotify)
    ON_MESSAGE(kEditChanged, OnRichEditTextChanged)
    ON_MESSAGE(kEditEnter, OnRichEditEnterKeyDown)
    ON_MESSAGE(kEditFocus, OnRichEditSetfocus)
    ON_MESSAGE(kEditFocusLost, OnRichEditKillfocus)
    ON_MESSAGE(kEditChangedTwo, OnRichEditTextChangedTwo)
END_MESSAGE_MAP()

EditFamily::EditFamily()
{
    Of(WT_Edit).add = &IZAMContainer::Edit_AddWnd;
    Of(WT_Edit).hearsInside = true;
}

LRESULT EditFamily::OnRichEditLinkNotify(WPARAM, LPARAM) { return -1; }

LRESULT EditFamily::OnRichEditTextChanged(WPARAM id, LPARAM character)
{
    return TellOf(static_cast<int>(id), &CContainerListener::OnRichEditTextChanged, character);
}

LRESULT EditFamily::OnRichEditEnterKeyDown(WPARAM id, LPARAM)
{
    return TellOf(static_cast<int>(id), &CContainerListener::OnRichEditEnterKeyDown);
}

LRESULT EditFamily::OnRichEditSetfocus(WPARAM id, LPARAM)
{
    return TellOf(static_cast<int>(id), &CContainerListener::OnRichEditSetfocus);
}

LRESULT EditFamily::OnRichEditKillfocus(WPARAM id, LPARAM)
{
    return TellOf(static_cast<int>(id), &CContainerListener::OnRichEditKillfocus);
}

LRESULT EditFamily::OnRichEditTextChangedTwo(WPARAM id, LPARAM)
{
    std::string text;
    return Edit_GetWindowText(static_cast<int>(id), text)
               ? TellOf(static_cast<int>(id), &CContainerListener::OnRichEditTextChangedTwo, text)
               : -1;
}
