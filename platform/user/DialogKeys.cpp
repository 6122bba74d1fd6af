// What the keyboard does in a dialog: Tab, arrows, Enter, Escape and underlined letters.
#include "commctrl.h"
#include "user/Dialogs.h"
#include "user/KeyDetails.h"

#include <cctype>

namespace {

// The key may have opened this dialog, or closed something in it: what it presses now is for its next press.
bool isHeld(const MSG& message) { return message.lParam & user::kHeldKey; }

UINT codeOf(HWND control, MSG* message)
{
    return static_cast<UINT>(SendMessage(control, WM_GETDLGCODE, message->wParam, reinterpret_cast<LPARAM>(message)));
}

// A page of controls that wants a key has it for all of them: what a dialog does with it ends at the page's border.
bool isForPage(HWND dialog, HWND control, UINT wanted)
{
    HWND holder = GetParent(control);
    while (holder && holder != dialog && !(SendMessage(holder, WM_GETDLGCODE, 0, 0) & wanted))
        holder = GetParent(holder);
    return holder && holder != dialog;
}

// Any window with controls can be used by keyboard like a dialog; only a real one moves the focus itself.
void goTo(HWND dialog, HWND control)
{
    if (!control) // nothing here takes Tab
        return;
    if (GetClassLong(dialog, GCL_WNDPROC) == reinterpret_cast<LONG_PTR>(&DefDlgProc)) {
        SendMessage(dialog, WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(control), TRUE);
        return;
    }
    if (SendMessage(control, WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL)
        SendMessage(control, EM_SETSEL, 0, -1);
    SetFocus(control);
}

void press(HWND dialog, int id)
{
    const HWND button = GetDlgItem(dialog, id);
    if (button && !IsWindowEnabled(button))
        MessageBeep(0);
    else
        SendMessage(dialog, WM_COMMAND, MAKEWPARAM(id, BN_CLICKED), reinterpret_cast<LPARAM>(button));
}

bool isPushButton(HWND control, UINT code)
{
    return code & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON)
           || (code & DLGC_BUTTON && (GetWindowLong(control, GWL_STYLE) & BS_TYPEMASK) == BS_OWNERDRAW);
}

// A push button with the focus is meant itself; it may stand on a page within the dialog, which hears of it then.
void pressDefault(HWND dialog, HWND focus, UINT focusCode)
{
    if (isPushButton(focus, focusCode)) {
        SendMessage(focus, BM_CLICK, 0, 0);
        return;
    }
    const LRESULT known = SendMessage(dialog, DM_GETDEFID, 0, 0);
    press(dialog, HIWORD(known) == DC_HASDEFID ? LOWORD(known) : IDOK);
}

// Whoever is dragging something wants to give that up, not the dialog.
bool cancelDrag()
{
    const HWND held = GetKeyState(VK_LBUTTON) < 0 ? GetCapture() : nullptr;
    if (held)
        SendMessage(held, WM_CANCELMODE, 0, 0);
    return held;
}

void moveInGroup(HWND dialog, HWND focus, bool previous)
{
    const HWND next = GetNextDlgGroupItem(dialog, focus, previous);
    if (!next || next == focus)
        return;
    goTo(dialog, next);
    const bool radio = SendMessage(next, WM_GETDLGCODE, 0, 0) & DLGC_RADIOBUTTON;
    if (radio && !SendMessage(next, BM_GETCHECK, 0, 0))
        SendMessage(next, BM_CLICK, 0, 0);
}

bool handleKey(HWND dialog, MSG* message)
{
    const HWND focus = message->hwnd;
    const UINT code = codeOf(focus, message);
    if (code & DLGC_WANTALLKEYS)
        return false;
    switch (message->wParam) {
    case VK_TAB:
        if (code & DLGC_WANTTAB || isForPage(dialog, focus, DLGC_WANTTAB))
            return false;
        goTo(dialog, GetNextDlgTabItem(dialog, focus, GetKeyState(VK_SHIFT) < 0));
        return true;
    case VK_LEFT:
    case VK_UP:
    case VK_RIGHT:
    case VK_DOWN:
        if (code & DLGC_WANTARROWS || isForPage(dialog, focus, DLGC_WANTARROWS))
            return false;
        moveInGroup(dialog, focus, message->wParam == VK_LEFT || message->wParam == VK_UP);
        return true;
    case VK_ESCAPE:
    case VK_CANCEL:
        if (!isHeld(*message) && !cancelDrag())
            press(dialog, IDCANCEL);
        return true;
    case VK_RETURN:
        if (!isHeld(*message))
            pressDefault(dialog, focus, code);
        return true;
    }
    return false;
}

// The letter behind the single "&"; 0 without one.
char underlined(HWND control)
{
    char text[256];
    GetWindowText(control, text, sizeof text);
    for (const char* c = text; *c; ++c) {
        if (IsDBCSLeadByte(static_cast<BYTE>(*c)) && c[1]) {
            ++c;
        } else if (*c == '&') {
            if (c[1] != '&')
                return static_cast<char>(toupper(static_cast<unsigned char>(c[1])));
            ++c;
        }
    }
    return 0;
}

bool canBeUsed(HWND control)
{
    RECT place;
    return IsWindowVisible(control) && IsWindowEnabled(control) && GetWindowRect(control, &place)
           && !IsRectEmpty(&place);
}

// A label's letter leads to the control after it; a button's presses it.
bool followLetter(HWND dialog, HWND parent, char letter)
{
    for (HWND control = GetWindow(parent, GW_CHILD); control; control = GetWindow(control, GW_HWNDNEXT)) {
        if (!canBeUsed(control))
            continue;
        const auto code = static_cast<UINT>(SendMessage(control, WM_GETDLGCODE, 0, 0));
        const bool isPage = GetWindowLong(control, GWL_EXSTYLE) & WS_EX_CONTROLPARENT || code & DLGC_WANTTAB;
        if (isPage && followLetter(dialog, control, letter))
            return true;
        if (!(code & (DLGC_STATIC | DLGC_BUTTON)) || underlined(control) != letter)
            continue;
        const bool button = code & DLGC_BUTTON && !(code & DLGC_STATIC);
        const HWND target = button ? control : GetNextDlgTabItem(dialog, control, FALSE);
        goTo(dialog, target);
        if (button)
            SendMessage(control, BM_CLICK, 0, 0);
        return true;
    }
    return false;
}

bool handleCharacter(HWND dialog, MSG* message)
{
    if (message->message == WM_CHAR) {
        if (codeOf(message->hwnd, message) & (DLGC_WANTCHARS | DLGC_WANTALLKEYS))
            return false;
        if (message->wParam == '\t' || message->wParam == '\r' || message->wParam == VK_ESCAPE)
            return true; // the key itself has been handled
    }
    const auto letter = static_cast<char>(toupper(static_cast<int>(message->wParam & 0xFF)));
    HWND page = message->hwnd; // its own letters come before those of what it stands in
    while (page && page != dialog && !followLetter(dialog, page, letter))
        page = GetParent(page);
    return page != dialog || followLetter(dialog, dialog, letter);
}

}

BOOL IsDialogMessage(HWND dialog, MSG* message)
{
    if (!IsWindow(dialog) || (message->hwnd != dialog && !IsChild(dialog, message->hwnd)))
        return FALSE;
    if (message->message == WM_KEYDOWN && handleKey(dialog, message))
        return TRUE;
    const bool isHeldLetter = isHeld(*message) && message->wParam >= ' ';
    if ((message->message == WM_CHAR || message->message == WM_SYSCHAR) && !isHeldLetter
        && handleCharacter(dialog, message))
        return TRUE;
    const HWND focus = GetFocus();
    TranslateMessage(message);
    DispatchMessage(message);
    if (GetFocus() != focus)
        user::FollowFocus(dialog);
    return TRUE;
}
