// The dialog class: opening, default processing, focus, and the loop of a modal one.
#include "user/Dialogs.h"

#include "commctrl.h"
#include "user/SystemClasses.h"

#include <algorithm>

namespace user {
namespace {

// What the class remembers for one window. makeRecord makes it on first need and endRecord frees
// it during WM_NCDESTROY, so a pointer to it must not be used after a message in which the program
// may destroy the window.
struct Dialog
{
    // toPixels multiplies by cx / 4 and cy / 8, so the initial {4, 8} leaves all numbers as they
    // are.
    SIZE unit = kPixels;
    HFONT font = nullptr; // owned
    HWND focus = nullptr; // comes back to it when the dialog is activated
    // 0 means that none is known: DM_GETDEFID then answers 0, and Enter falls back to IDOK.
    UINT defaultId = 0;
    HWND marked = nullptr; // the button that looks like the default one
    bool running = false;  // RunDialog waits for it
    // Can be set before RunDialog starts waiting, as when the program calls EndDialog within
    // WM_INITDIALOG.
    bool ended = false;
    INT_PTR result = -1;
};

// The window's extra bytes: what DWL_ constants name, then the record.
constexpr int kRecord = DWL_USER + sizeof(LONG_PTR), kExtraBytes = kRecord + sizeof(LONG_PTR);

// Null for a window of another class, whose extra bytes mean something else, and for a dialog
// whose record is not made yet or already freed.
Dialog* recordOf(HWND window)
{
    const bool isDialog = GetClassLong(window, GCL_WNDPROC) == reinterpret_cast<LONG_PTR>(&DefDlgProc);
    return isDialog ? reinterpret_cast<Dialog*>(GetWindowLong(window, kRecord)) : nullptr;
}

// Only for windows of the dialog class, since the new record is written into their extra bytes.
Dialog& makeRecord(HWND window)
{
    if (Dialog* dialog = recordOf(window))
        return *dialog;
    auto* dialog = new Dialog;
    SetWindowLong(window, kRecord, reinterpret_cast<LONG_PTR>(dialog));
    return *dialog;
}

// No control gives 0, that is no flags, so callers may pass on what GetFocus or GetNextDlgTabItem
// answered without a test.
UINT codeOf(HWND control) { return control ? static_cast<UINT>(SendMessage(control, WM_GETDLGCODE, 0, 0)) : 0; }

void setButtonLook(HWND button, DWORD style)
{
    // BM_SETSTYLE replaces the type of a button. A check box must not get it, or it would turn
    // into a push button.
    if (button && codeOf(button) & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON))
        SendMessage(button, BM_SETSTYLE, style, TRUE);
}

void findDefaultButton(HWND window, Dialog& dialog)
{
    // Looks at direct children only and takes the first that calls itself default. Without one the
    // record stays as it was.
    for (HWND control = GetWindow(window, GW_CHILD); control; control = GetWindow(control, GW_HWNDNEXT)) {
        if (codeOf(control) & DLGC_DEFPUSHBUTTON) {
            dialog.defaultId = static_cast<UINT>(GetDlgCtrlID(control));
            dialog.marked = control;
            return;
        }
    }
}

// A window of this class made without a template tells by its buttons which is the default one.
Dialog& withDefaultButton(HWND window)
{
    Dialog& dialog = makeRecord(window);
    // The looks of the buttons count only while nothing is known. Later markDefaultButton has
    // changed them, and a focused button would be mistaken for the default one.
    if (!dialog.defaultId && !dialog.marked)
        findDefaultButton(window, dialog);
    return dialog;
}

// The push button that has the focus is the one that Enter presses, else the dialog's default button.
void markDefaultButton(HWND window, HWND focus)
{
    Dialog& dialog = withDefaultButton(window);
    // With OK as default, focus on Cancel moves the mark to Cancel, and focus on a text field
    // moves it back to OK. defaultId stays OK throughout.
    HWND button = codeOf(focus) & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON) ? focus : nullptr;
    // Without a default id the button stays null, and the mark is only taken away.
    if (!button && dialog.defaultId)
        button = GetDlgItem(window, static_cast<int>(dialog.defaultId));
    if (button == dialog.marked)
        return;
    // The marked button may have been destroyed since it was marked.
    if (IsWindow(dialog.marked))
        setButtonLook(dialog.marked, BS_PUSHBUTTON);
    dialog.marked = button;
    setButtonLook(button, BS_DEFPUSHBUTTON);
}

void focusControl(HWND window, HWND control)
{
    if (!control)
        return;
    // Selects the whole text, so that typing replaces it.
    if (codeOf(control) & DLGC_HASSETSEL)
        SendMessage(control, EM_SETSEL, 0, -1);
    SetFocus(control);
    // SetFocus sends messages in which the program may destroy the dialog; there is no record to
    // ask for then.
    if (IsWindow(window))
        markDefaultButton(window, control);
}

// The window itself is not its own child: when the dialog has the focus this is false, and
// restoreFocus passes the focus on to a control.
bool hasFocusInside(HWND window) { return IsChild(window, GetFocus()); }

void restoreFocus(HWND window)
{
    const Dialog& dialog = makeRecord(window);
    if (hasFocusInside(window))
        return;
    // The remembered control may be gone or no longer belong to this dialog. The first tab stop
    // takes its place then; if there is none either, the focus stays where it is.
    if (IsWindow(dialog.focus) && IsChild(window, dialog.focus))
        SetFocus(dialog.focus);
    else
        focusControl(window, GetNextDlgTabItem(window, nullptr, FALSE));
}

void keepFocus(HWND window)
{
    // Must run before the focus leaves. Activate sends WM_ACTIVATE with WA_INACTIVE to the old
    // window while the focus is still in there. A focus outside does not overwrite what was
    // remembered.
    if (hasFocusInside(window))
        makeRecord(window).focus = GetFocus();
}

// Closing the window is the same as its Cancel button.
void askToCancel(HWND window)
{
    // A disabled Cancel button refuses with a beep. Without such a button the command is posted
    // all the same, with a null lParam. Posting lets WM_CLOSE return before the program acts on
    // it.
    const HWND cancel = GetDlgItem(window, IDCANCEL);
    if (cancel && !IsWindowEnabled(cancel))
        MessageBeep(0);
    else
        PostMessage(window, WM_COMMAND, IDCANCEL, reinterpret_cast<LPARAM>(cancel));
}

void endRecord(HWND window)
{
    Dialog* dialog = recordOf(window);
    if (!dialog)
        return;
    // Cleared before anything is freed, so that recordOf finds nothing from here on and a second
    // call does nothing.
    SetWindowLong(window, kRecord, 0);
    if (dialog->font)
        DeleteObject(dialog->font);
    delete dialog;
}

BOOL eraseBackground(HWND window, HDC dc)
{
    // The program may choose the brush. Its answer comes straight back, because answersItself
    // covers the WM_CTLCOLOR messages.
    auto brush = reinterpret_cast<HBRUSH>(
        SendMessage(window, WM_CTLCOLORDLG, reinterpret_cast<WPARAM>(dc), reinterpret_cast<LPARAM>(window)));
    RECT client;
    GetClientRect(window, &client);
    FillRect(dc, &client, brush ? brush : GetSysColorBrush(COLOR_BTNFACE));
    return TRUE;
}

LRESULT defaultProcessing(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    // Reached when the program's procedure answered FALSE. A case that returns is finished here;
    // one that breaks goes on to DefWindowProc as well.
    switch (message) {
    case WM_ERASEBKGND: return eraseBackground(window, reinterpret_cast<HDC>(wParam));
    case WM_ACTIVATE:
        if (LOWORD(wParam) == WA_INACTIVE)
            keepFocus(window);
        else
            restoreFocus(window);
        return 0;
    case WM_SETFOCUS: restoreFocus(window); return 0;
    case WM_SHOWWINDOW:
        // Hiding takes the focus away, so it is noted now for the next activation.
        if (!wParam)
            keepFocus(window);
        break;
    case WM_CLOSE: askToCancel(window); return 0;
    case WM_SETFONT: // the dialog's font is its template's
        return 0;
    case WM_GETFONT: return reinterpret_cast<LRESULT>(makeRecord(window).font);
    case DM_GETDEFID: {
        const UINT id = withDefaultButton(window).defaultId;
        return id ? MAKELRESULT(id, DC_HASDEFID) : 0;
    }
    case DM_SETDEFID:
        // The id comes first, as markDefaultButton reads it. If a push button has the focus, the
        // mark stays there.
        makeRecord(window).defaultId = static_cast<UINT>(wParam);
        markDefaultButton(window, GetFocus());
        return TRUE;
    case WM_NEXTDLGCTL:
        // A nonzero low word of lParam makes wParam the control to go to; otherwise wParam tells
        // the direction, nonzero meaning backwards.
        focusControl(window, LOWORD(lParam) ? reinterpret_cast<HWND>(wParam)
                                            : GetNextDlgTabItem(window, GetFocus(), wParam != 0));
        return 0;
    case WM_NCDESTROY: endRecord(window); break;
    }
    return DefWindowProc(window, message, wParam, lParam);
}

// These answers are the procedure's own result; all others stand in DWL_MSGRESULT.
bool answersItself(UINT message)
{
    return (message >= WM_CTLCOLORMSGBOX && message <= WM_CTLCOLORSTATIC) || message == WM_COMPAREITEM
           || message == WM_VKEYTOITEM || message == WM_CHARTOITEM || message == WM_INITDIALOG;
}

// With 4-byte pointers DWL_USER is 8, so the program's own value lies at 8, the record at 12, and
// each window carries 16 extra bytes.
const ATOM g_class = RegisterSystemClass({CS_DBLCLKS | CS_SAVEBITS, DefDlgProc, 0, kExtraBytes, nullptr, nullptr,
                                          LoadCursor(nullptr, IDC_ARROW), nullptr, nullptr, "#32770"});

// --- opening ---
RECT toPixels(SIZE unit, int x, int y, int width, int height)
{
    // Edges are scaled instead of sizes, so controls that touch in the template touch on the
    // screen too. With cx 7, x 2 and width 1 the edges are 3.5 and 5.25, rounded to 4 and 5. A
    // width scaled alone would be 1.75, rounded to 2, and reach into the neighbour.
    RECT rect {x, y, x + width, y + height};
    rect.left = MulDiv(rect.left, unit.cx, 4);
    rect.right = MulDiv(rect.right, unit.cx, 4);
    rect.top = MulDiv(rect.top, unit.cy, 8);
    rect.bottom = MulDiv(rect.bottom, unit.cy, 8);
    return rect;
}

// In the middle of its owner if it asks for that, and always whole on the screen.
POINT placeFor(const kernel::DialogTemplate& from, const RECT& rect, SIZE size, HWND parent)
{
    POINT at {rect.left, rect.top};
    // The place of a child counts from its parent's client area, and CreateWindowEx takes it so.
    if (from.style & WS_CHILD)
        return at;
    const SIZE screen {GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)};
    if (from.style & DS_CENTER) {
        RECT around {0, 0, screen.cx, screen.cy};
        // An owner that cannot be seen is no place to centre on; the screen is used. For an owner
        // from 100 to 500 and a dialog 200 wide, the left edge is (100 + 500 - 200) / 2 = 200.
        if (parent && IsWindowVisible(parent))
            GetWindowRect(parent, &around);
        at = {(around.left + around.right - size.cx) / 2, (around.top + around.bottom - size.cy) / 2};
    } else if (parent) {
        ClientToScreen(parent, &at);
    }
    // The lower bound is applied last. A dialog 900 wide on a screen of 800 gets min(x, -100) and
    // then 0, so its upper left corner stays in sight.
    return {std::max(0, std::min(at.x, screen.cx - size.cx)), std::max(0, std::min(at.y, screen.cy - size.cy))};
}

bool makeControls(HWND window, const kernel::DialogTemplate& from, const Dialog& dialog, HINSTANCE module)
{
    for (const auto& item : from.items) {
        const RECT place = toPixels(dialog.unit, item.x, item.y, item.width, item.height);
        const HWND control = CreateWindowEx(item.exStyle | WS_EX_NOPARENTNOTIFY, item.className.c_str(),
                                            item.text.c_str(), item.style | WS_CHILD, place.left, place.top,
                                            place.right - place.left, place.bottom - place.top, window,
                                            reinterpret_cast<HMENU>(static_cast<UINT_PTR>(item.id)), module, nullptr);
        // One missing control spoils the dialog. Those already made go with the window, which
        // begin destroys.
        if (!control)
            return false;
        // No repaint is asked for, as the dialog is still hidden. Without a template font the
        // controls keep their own.
        if (dialog.font)
            SendMessage(control, WM_SETFONT, reinterpret_cast<WPARAM>(dialog.font), FALSE);
    }
    return true;
}

}

SIZE DialogUnit(const std::string& font, int points)
{
    // Points become pixels at 96 to the inch, whatever the screen says: 8 points are 11 pixels.
    const int height = MulDiv(points, 96, 72);
    // A first byte from 0x80 on is not ASCII; such a font gets no extra line height. 9 points give
    // a height of 12 and so {6, 12} here, but {6, 14} for a name that begins in ASCII.
    const bool chinese = !font.empty() && static_cast<unsigned char>(font[0]) >= 0x80;
    return {(height + 1) / 2, chinese ? height : height + height / 5};
}

static HWND begin(HWND window, const kernel::DialogTemplate& from, SIZE unit, HINSTANCE module, DLGPROC procedure,
                  LPARAM parameter)
{
    // In place before the controls exist, so the program hears what they send. Messages during the
    // window's own creation came earlier, and DefDlgProc finds no procedure for them.
    SetWindowLong(window, DWL_DLGPROC, reinterpret_cast<LONG_PTR>(procedure));
    Dialog& dialog = makeRecord(window);
    dialog.unit = unit;
    if (!from.font.empty()) {
        // A negative height asks for the height of the characters without the leading.
        dialog.font = CreateFont(-MulDiv(from.fontSize, 96, 72), 0, 0, 0, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0,
                                 from.font.c_str());
        // This only lets the program's procedure see the message; default processing ignores it,
        // since the font is in the record already.
        SendMessage(window, WM_SETFONT, reinterpret_cast<WPARAM>(dialog.font), FALSE);
    }
    if (!makeControls(window, from, dialog, module)) {
        // WM_NCDESTROY frees the record and the font, so the reference above is dead after this.
        DestroyWindow(window);
        return nullptr;
    }
    findDefaultButton(window, dialog);

    const HWND first = GetNextDlgTabItem(window, nullptr, FALSE);
    // A nonzero answer leaves the focus to the dialog; with 0 the program has set it itself.
    const bool takesFocus = SendMessage(window, WM_INITDIALOG, reinterpret_cast<WPARAM>(first), parameter) != 0;
    if (!IsWindow(window))
        return nullptr;
    if (takesFocus && IsWindow(first)) {
        makeRecord(window).focus = first; // for the moment at which the dialog is activated
        // Done here because restoreFocus gives a remembered control the focus without selecting
        // its text.
        if (codeOf(first) & DLGC_HASSETSEL)
            SendMessage(first, EM_SETSEL, 0, -1);
        // A hidden dialog or a child must not take the focus from elsewhere now.
        if (from.style & WS_VISIBLE && !(from.style & WS_CHILD))
            focusControl(window, first);
    }
    // Shown last, so that nobody watches the program fill its controls in WM_INITDIALOG.
    if (from.style & WS_VISIBLE)
        ShowWindow(window, SW_SHOWNORMAL);
    return window;
}

HWND OpenDialog(const kernel::DialogTemplate& from, SIZE unit, HINSTANCE module, HWND parent, DLGPROC procedure,
                LPARAM parameter)
{
    const DWORD exStyle = from.exStyle | (from.style & DS_MODALFRAME ? WS_EX_DLGMODALFRAME : 0)
                          | (from.style & DS_CONTROL ? WS_EX_CONTROLPARENT : 0);
    RECT rect = toPixels(unit, from.x, from.y, from.width, from.height);
    // The template's size is that of the client area, so the frame is added. Its position is that
    // of the whole window, which is why placeFor gets the unextended corner.
    RECT outer = rect;
    AdjustWindowRectEx(&outer, from.style, FALSE, exStyle);
    const SIZE size {outer.right - outer.left, outer.bottom - outer.top};
    const POINT at = placeFor(from, rect, size, parent);
    const HWND window = CreateWindowEx(exStyle, "#32770", from.caption.c_str(), from.style & ~WS_VISIBLE, at.x, at.y,
                                       size.cx, size.cy, parent, nullptr, module, nullptr);
    if (!window)
        return nullptr;
    try {
        return begin(window, from, unit, module, procedure, parameter);
    } catch (...) { // the parameter goes now
        DestroyWindow(window);
        throw;
    }
}

void FollowFocus(HWND window)
{
    // A focus outside the dialog leaves the mark alone, and windows of other classes have none.
    if (recordOf(window) && hasFocusInside(window))
        markDefaultButton(window, GetFocus());
}

static INT_PTR waitForResult(HWND window)
{
    // From now on EndDialog wakes the loop instead of hiding the window.
    makeRecord(window).running = true;
    if (!makeRecord(window).ended) {
        // Cleared so that an error found below comes from ShowWindow and not from an earlier call.
        SetLastError(NO_ERROR);
        ShowWindow(window, SW_SHOWNORMAL);
        if (GetLastError() == ERROR_NOT_ENOUGH_MEMORY && !IsWindowVisible(window))
            return -1; // nobody could answer it
    }
    // The record is looked up anew on each turn, as any message may have destroyed the window. The
    // loop ends then, and the answer is -1.
    for (MSG message; const Dialog* dialog = recordOf(window);) {
        if (dialog->ended)
            return dialog->result;
        if (!GetMessage(&message, nullptr, 0, 0)) {
            PostQuitMessage(static_cast<int>(message.wParam)); // the loop outside is to end as well
            break;
        }
        // Messages for windows outside the dialog still have to be delivered while it waits.
        if (!IsDialogMessage(window, &message)) {
            TranslateMessage(&message);
            DispatchMessage(&message);
        }
    }
    return -1;
}

INT_PTR RunDialog(HWND window)
{
    const HWND owner = GetWindow(window, GW_OWNER);
    // An owner that was disabled before, perhaps by another dialog, must stay so afterwards.
    const bool disabled = owner && IsWindowEnabled(owner);
    const auto close = [=] { // the owner wakes before the dialog goes, so that no other window is activated in between
        try {
            if (disabled)
                EnableWindow(owner, TRUE);
            const HWND active = GetActiveWindow();
            // If some other window is active by now, it keeps its place.
            if (owner && (!active || active == window))
                SetActiveWindow(owner);
        } catch (const std::bad_alloc&) { // the dialog goes all the same, as its objects do
        }
        DestroyWindow(window);
    };
    INT_PTR result;
    try {
        // Within the try block, so that an exception from here on also wakes the owner.
        if (disabled)
            EnableWindow(owner, FALSE);
        result = waitForResult(window);
    } catch (...) { // its owner's objects go now
        close();
        throw;
    }
    close();
    return result;
}
}

using namespace user;

LRESULT DefDlgProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    const auto procedure = reinterpret_cast<DLGPROC>(GetWindowLong(window, DWL_DLGPROC));
    // Cleared so that a procedure which handles the message without setting an answer gives 0, not
    // the answer to an earlier message.
    SetWindowLong(window, DWL_MSGRESULT, 0);
    const INT_PTR handled = procedure ? procedure(window, message, wParam, lParam) : FALSE;
    // WM_INITDIALOG returns even a 0, because begin needs that answer. For the others FALSE means
    // unhandled and goes to default processing.
    if (answersItself(message) && (handled || message == WM_INITDIALOG))
        return handled;
    // The procedure may have destroyed the window, and its extra bytes with it.
    if (!IsWindow(window))
        return 0;
    if (!handled)
        return defaultProcessing(window, message, wParam, lParam);
    const LRESULT result = GetWindowLong(window, DWL_MSGRESULT);
    // The record has to go even if the program claims the last message for itself and default
    // processing is skipped.
    if (message == WM_NCDESTROY)
        endRecord(window);
    return result;
}

HWND CreateDialogParam(HINSTANCE module, LPCSTR name, HWND parent, DLGPROC procedure, LPARAM parameter)
{
    const auto found = kernel::LoadDialogTemplate(module, name);
    if (!found) {
        SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND);
        return nullptr;
    }
    return OpenDialog(*found, DialogUnit(found->font, found->fontSize), module, parent, procedure, parameter);
}

BOOL EndDialog(HWND window, INT_PTR result)
{
    Dialog* dialog = recordOf(window);
    if (!dialog)
        return FALSE;
    dialog->ended = true;
    dialog->result = result;
    // The window is not destroyed here: RunDialog does that once its loop has seen `ended`. The
    // loop tests it only between messages, so an empty one has to wake GetMessage. A dialog
    // without a loop is merely hidden.
    if (dialog->running)
        PostMessage(window, WM_NULL, 0, 0); // its loop looks once more
    else
        ShowWindow(window, SW_HIDE);
    return TRUE;
}

BOOL MapDialogRect(HWND window, RECT* rect)
{
    // Scales as the controls were scaled: with a unit of {6, 13} the rectangle 4, 8, 8, 16 becomes
    // 6, 13, 12, 26. For a window without a record it stays untouched.
    const Dialog* dialog = recordOf(window);
    if (!dialog)
        return FALSE;
    *rect = toPixels(dialog->unit, rect->left, rect->top, rect->right - rect->left, rect->bottom - rect->top);
    return TRUE;
}
