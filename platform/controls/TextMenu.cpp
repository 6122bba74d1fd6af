/*
 * Builds the menu from the field's present state, lets the user choose and sends the choice back
 * to the field as a message, so a bare window handle is enough for it.
 */
#include "controls/TextMenu.h"

#include "commctrl.h"

namespace controls {

void OfferTextMenu(HWND field, POINT at)
{
    if (IsWindowVisible(field) && GetFocus() != field)
        SetFocus(field);
    if (!IsWindowVisible(field)) // its owner has taken it away meanwhile
        return;
    // The caret belongs to the field by now, since the focus was given to it above; its position
    // is in client coordinates.
    if (at.x == -1 && at.y == -1) {
        GetCaretPos(&at);
        ClientToScreen(field, &at);
    }
    DWORD begin = 0, end = 0;
    SendMessage(field, EM_GETSEL, reinterpret_cast<WPARAM>(&begin), reinterpret_cast<LPARAM>(&end));
    const bool mayChange = !(GetWindowLong(field, GWL_STYLE) & ES_READONLY),
               mayCopy = begin != end && !SendMessage(field, EM_GETPASSWORDCHAR, 0, 0);
    // Each message serves as its item's menu id too, so what TrackPopupMenu returns can be sent as
    // it is; 0 means nothing was chosen.
    const struct
    {
        const char* text;
        UINT message;
        bool can;
    } items[] = {{"撤销(&U)", WM_UNDO, mayChange && SendMessage(field, EM_CANUNDO, 0, 0)},
                 {},
                 {"剪切(&T)", WM_CUT, mayChange && mayCopy},
                 {"复制(&C)", WM_COPY, mayCopy},
                 {"粘贴(&P)", WM_PASTE, mayChange && IsClipboardFormatAvailable(CF_TEXT)},
                 {"删除(&D)", WM_CLEAR, mayChange && begin != end},
                 {},
                 {"全选(&A)", EM_SETSEL, GetWindowTextLength(field) > 0}};
    const HMENU menu = CreatePopupMenu();
    for (const auto& item : items)
        AppendMenu(menu, !item.text ? MF_SEPARATOR : item.can ? MF_STRING : MF_GRAYED, item.message, item.text);
    const UINT chosen = TrackPopupMenu(menu, TPM_RIGHTBUTTON | TPM_RETURNCMD, at.x, at.y, 0, field, nullptr);
    DestroyMenu(menu);
    // EM_SETSEL from 0 to -1 selects everything.
    if (chosen)
        SendMessage(field, chosen, 0, chosen == EM_SETSEL ? -1 : 0);
}
}
