/*
 * Joins a C++ object to a dialog window and builds dialog layouts in pixels. Run and Open pass the
 * object as the creation parameter; Procedure stores it with the window at WM_INITDIALOG, calls
 * Begin, then hands later messages to Command and Draw. A modal object stays its caller's, while
 * an opened one belongs to its window from WM_INITDIALOG on and is deleted at WM_DESTROY. The free
 * functions make items, which DialogOf gathers into a template.
 */
#include "controls/dialogs/CommonDialog.h"

namespace dialogs {

INT_PTR CALLBACK CommonDialog::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    if (message == WM_INITDIALOG) {
        SetWindowLong(window, DWL_USER, lParam);
        const auto dialog = reinterpret_cast<CommonDialog*>(lParam);
        dialog->m_window = window;
        // Set before Begin, so that if the window is destroyed from here on, WM_DESTROY alone
        // deletes the object and Open does not do it again.
        if (dialog->m_hasBegun)
            *dialog->m_hasBegun = true;
        dialog->Begin();
        return TRUE;
    }
    const auto dialog = reinterpret_cast<CommonDialog*>(GetWindowLong(window, DWL_USER));
    // Messages that come before WM_INITDIALOG or after WM_DESTROY find no object.
    if (!dialog)
        return FALSE;
    if (message == WM_COMMAND) {
        // The object may be gone when Command returns, as after FindDialog's DestroyWindow, so
        // nothing of it is used afterwards.
        dialog->Command(LOWORD(wParam), HIWORD(wParam));
        return TRUE;
    }
    if (message == WM_DRAWITEM) {
        dialog->Draw(*reinterpret_cast<DRAWITEMSTRUCT*>(lParam));
        return TRUE;
    }
    if (message == WM_DESTROY) {
        SetWindowLong(window, DWL_USER, 0);
        // Here the pointer only tells an opened dialog from a modal one; the bool behind it may
        // have gone with Open's stack frame.
        if (dialog->m_hasBegun)
            delete dialog;
    }
    return FALSE;
}

INT_PTR CommonDialog::Run(const kernel::DialogTemplate& layout, HWND owner)
{
    const HWND window =
        user::OpenDialog(layout, user::kPixels, nullptr, owner, &Procedure, reinterpret_cast<LPARAM>(this));
    return window ? user::RunDialog(window) : -1;
}

// The object must come from new, and the caller must not use it after this call.
HWND CommonDialog::Open(const kernel::DialogTemplate& layout, HWND owner)
{
    bool hasBegun = false; // from then on this object goes with its window
    m_hasBegun = &hasBegun;
    kernel::DialogTemplate shown = layout;
    shown.style |= WS_VISIBLE;
    const HWND window =
        user::OpenDialog(shown, user::kPixels, nullptr, owner, &Procedure, reinterpret_cast<LPARAM>(this));
    if (!hasBegun)
        delete this;
    return window;
}

std::string CommonDialog::TextOf(int id) const
{
    // One byte more for the terminator, which resize cuts off: "abc" needs 4 bytes and ends with
    // size 3.
    std::string text(GetWindowTextLength(Item(id)) + 1, 0);
    text.resize(GetWindowText(Item(id), text.data(), static_cast<int>(text.size())));
    return text;
}

std::string CommonDialog::ChosenIn(int listBox) const
{
    const LRESULT chosen = Tell(listBox, LB_GETCURSEL);
    if (chosen < 0)
        return "";
    std::string text(Tell(listBox, LB_GETTEXTLEN, chosen) + 1, 0);
    text.resize(Tell(listBox, LB_GETTEXT, chosen, reinterpret_cast<LPARAM>(text.data())));
    return text;
}

kernel::DialogItem Label(LPCSTR text, int x, int y, int width, int height)
{
    return {"STATIC", text, static_cast<UINT>(0xFFFF), x, y, width, height, WS_VISIBLE | SS_LEFT, 0};
}

kernel::DialogItem Field(UINT id, int x, int y, int width, DWORD style)
{
    return {"EDIT", "", id, x, y, width, 21, style | WS_VISIBLE | WS_TABSTOP | ES_AUTOHSCROLL, WS_EX_CLIENTEDGE};
}

kernel::DialogItem List(UINT id, int x, int y, int width, int height, DWORD style)
{
    return {"LISTBOX",
            "",
            id,
            x,
            y,
            width,
            height,
            style | WS_VISIBLE | WS_TABSTOP | WS_VSCROLL | LBS_NOTIFY | LBS_HASSTRINGS,
            WS_EX_CLIENTEDGE};
}

kernel::DialogItem Choice(UINT id, int x, int y, int width)
{
    return {"COMBOBOX", "",    id,  x,
            y,          width, 140, WS_VISIBLE | WS_TABSTOP | WS_VSCROLL | CBS_DROPDOWNLIST | CBS_HASSTRINGS,
            0};
}

kernel::DialogItem Button(UINT id, LPCSTR text, int x, int y, int width, DWORD style)
{
    // Push buttons are types 0 and 1; BS_AUTOCHECKBOX is 3 and BS_AUTORADIOBUTTON 9, so those get
    // 16 pixels. The mask keeps WS_GROUP and the like out of the comparison.
    const bool push = (style & BS_TYPEMASK) <= BS_DEFPUSHBUTTON;
    return {"BUTTON", text, id, x, y, width, push ? 23 : 16, style | WS_VISIBLE | WS_TABSTOP, 0};
}

kernel::DialogItem Group(LPCSTR text, int x, int y, int width, int height)
{
    return {"BUTTON", text, static_cast<UINT>(0xFFFF), x, y, width, height, WS_VISIBLE | BS_GROUPBOX, 0};
}

kernel::DialogTemplate DialogOf(LPCSTR caption, int width, int height, std::vector<kernel::DialogItem> items)
{
    kernel::DialogTemplate layout;
    layout.caption = caption;
    layout.font = "宋体";
    layout.fontSize = 9;
    layout.width = width;
    layout.height = height;
    layout.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | DS_MODALFRAME | DS_CENTER;
    layout.items = std::move(items);
    return layout;
}
}
