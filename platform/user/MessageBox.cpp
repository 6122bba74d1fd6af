// The system's short questions. A test lays the answer ready; a person gets a window.
#include "commctrl.h"
#include "user/Answers.h"
#include "user/Dialogs.h"
#include "user/LentContext.h"

#include <algorithm>

namespace {

// `id` is both the button's control id and what `MessageBox` returns for it.
struct Choice
{
    int id;
    const char* text;
};
// By the MB_ type in the low bits.
const std::vector<Choice> kChoices[] = {
    {{IDOK, "确定"}},
    {{IDOK, "确定"}, {IDCANCEL, "取消"}},
    {{IDABORT, "中止(&A)"}, {IDRETRY, "重试(&R)"}, {IDIGNORE, "忽略(&I)"}},
    {{IDYES, "是(&Y)"}, {IDNO, "否(&N)"}, {IDCANCEL, "取消"}},
    {{IDYES, "是(&Y)"}, {IDNO, "否(&N)"}},
    {{IDRETRY, "重试(&R)"}, {IDCANCEL, "取消"}},
};
constexpr int kMargin = 12, kGap = 6, kButtonWidth = 75, kButtonHeight = 23, kIconId = 20, kTextId = 0xFFFF;
constexpr const char* kFont = "宋体";
constexpr int kFontPoints = 9;

// Null means no icon. `layOut` and `procedure` both ask here, so the icon control exists exactly
// when a picture is sent to it.
LPCSTR iconFor(UINT type)
{
    switch (type & 0xF0) {
    case MB_ICONHAND: return IDI_HAND;
    case MB_ICONQUESTION: return IDI_QUESTION;
    case MB_ICONEXCLAMATION: return IDI_EXCLAMATION;
    case MB_ICONASTERISK: return IDI_ASTERISK;
    }
    return nullptr;
}

SIZE measure(const char* text)
{
    // The width is a limit for wrapping, five eighths of the screen: 640 of 1024. DT_CALCRECT
    // draws nothing and sets the box to the size the text needs.
    RECT box {0, 0, GetSystemMetrics(SM_CXSCREEN) * 5 / 8, 0};
    const user::LentContext dc(GetDC(nullptr));
    // Nine points at 96 dots per inch give -12, a character height of 12 pixels. It has to match
    // the font that `layOut` names, or the text would not fit its control.
    const HFONT font =
        CreateFont(-MulDiv(kFontPoints, 96, 72), 0, 0, 0, 400, 0, 0, 0, DEFAULT_CHARSET, 0, 0, 0, 0, kFont);
    const HGDIOBJ before = SelectObject(dc, font);
    DrawText(dc, text, -1, &box, DT_CALCRECT | DT_WORDBREAK | DT_EXPANDTABS | DT_NOPREFIX);
    // The font has to leave the context before it can be deleted.
    SelectObject(dc, before);
    DeleteObject(font);
    return {box.right, box.bottom};
}

// Works in pixels. An icon of 32, text of 200 by 24 and two buttons give: text at x 56, a button
// row 156 wide, a body 32 high, and a box of 268 by 91. The text is centred against the icon at y
// 16, and the buttons start at x 56 and 137.
kernel::DialogTemplate layOut(const char* text, const char* caption, UINT type, const std::vector<Choice>& choices)
{
    const SIZE words = measure(text);
    const int count = static_cast<int>(choices.size());
    const int icon = iconFor(type) ? GetSystemMetrics(SM_CXICON) : 0;
    const int textLeft = kMargin + (icon ? icon + kMargin : 0);
    const int buttons = count * kButtonWidth + (count - 1) * kGap;
    const int body = std::max<int>(words.cy, icon);

    kernel::DialogTemplate box;
    box.caption = caption;
    box.font = kFont;
    box.fontSize = kFontPoints;
    box.width = std::max<int>(textLeft + words.cx, kMargin + buttons) + kMargin;
    box.height = kMargin + body + kMargin + kButtonHeight + kMargin;
    box.style = WS_POPUP | WS_CAPTION | WS_SYSMENU | DS_MODALFRAME | DS_CENTER;
    if (icon)
        box.items.push_back({"STATIC", "", kIconId, kMargin, kMargin, icon, icon, SS_ICON | WS_VISIBLE, 0});
    box.items.push_back({"STATIC", text, kTextId, textLeft, kMargin + (body - static_cast<int>(words.cy)) / 2,
                         static_cast<int>(words.cx), static_cast<int>(words.cy), SS_NOPREFIX | WS_VISIBLE, 0});
    // The default button stands in bits 8 to 11: MB_DEFBUTTON2 is 0x100 and gives index 1. A
    // number beyond the last button falls back to the last.
    const size_t preset = std::min<size_t>(type >> 8 & 0xF, choices.size() - 1);
    int x = (box.width - buttons) / 2;
    for (const Choice& choice : choices) {
        // Compares addresses, not ids, so the loop has to run over references into `choices`.
        const DWORD look = &choice == &choices[preset] ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON;
        box.items.push_back({"BUTTON", choice.text, static_cast<UINT>(choice.id), x, kMargin + body + kMargin,
                             kButtonWidth, kButtonHeight, look | WS_VISIBLE | WS_TABSTOP, 0});
        x += kButtonWidth + kGap;
    }
    return box;
}

INT_PTR CALLBACK procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
{
    switch (message) {
    case WM_INITDIALOG: {
        const auto type = static_cast<UINT>(lParam);
        if (LPCSTR icon = iconFor(type))
            SendDlgItemMessage(window, kIconId, STM_SETICON, reinterpret_cast<WPARAM>(LoadIcon(nullptr, icon)), 0);
        // The focus is moved to the default button by hand, and FALSE then tells the dialog code
        // not to set it itself.
        const HWND preset = GetDlgItem(window, LOWORD(SendMessage(window, DM_GETDEFID, 0, 0)));
        SendMessage(window, WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(preset), TRUE);
        return FALSE;
    }
    case WM_COMMAND: {
        int answer = LOWORD(wParam);
        if (!GetDlgItem(window, answer)) { // Escape, or the caption's button
            // Without a Cancel button, closing is ignored where the question needs a real answer
            // (yes or no; abort, retry or ignore). In a box with OK alone it counts as OK.
            if (answer != IDCANCEL || GetDlgItem(window, IDYES) || GetDlgItem(window, IDABORT))
                return TRUE;
            answer = IDOK;
        }
        EndDialog(window, answer);
        return TRUE;
    }
    }
    return FALSE;
}

// Without an owner, a box of the task keeps all windows of the thread waiting.
class Others
{
public:
    explicit Others(bool wait)
    {
        if (wait)
            EnumWindows(Stop, reinterpret_cast<LPARAM>(this));
    }
    ~Others()
    {
        for (const HWND window : m_stopped)
            EnableWindow(window, TRUE);
    }

private:
    static BOOL CALLBACK Stop(HWND window, LPARAM self)
    {
        if (IsWindowVisible(window) && IsWindowEnabled(window)
            && GetWindowThreadProcessId(window, nullptr) == GetCurrentThreadId()) {
            // Only windows that were visible and enabled are stopped and remembered, so the
            // destructor does not enable one that was disabled before the box.
            EnableWindow(window, FALSE);
            reinterpret_cast<Others*>(self)->m_stopped.push_back(window);
        }
        return TRUE;
    }
    std::vector<HWND> m_stopped;
};

}

BOOL MessageBeep(UINT) { return TRUE; } // the machine has no sounds of its own for this

int MessageBox(HWND owner, LPCSTR text, LPCSTR caption, UINT type)
{
    text = text ? text : "";
    caption = caption ? caption : "错误";
    // An answer laid ready returns at once, before any window is made or stopped.
    if (const auto answer = user::answers::Ask({user::answers::Kind::Message, owner, caption, text, "", type}))
        return answer->button;

    const UINT kind = type & 0xF;
    // Types past the end of the table get the single OK button.
    const auto& choices = kChoices[kind < std::size(kChoices) ? kind : MB_OK];
    // Has to stand before `OpenDialog`, or the box itself would be among the stopped windows. The
    // others are enabled again on each way out, also when no window could be opened.
    const Others others(!owner && type & MB_TASKMODAL);
    // `type` travels as the parameter of WM_INITDIALOG, where `procedure` reads the icon from it.
    const HWND window =
        user::OpenDialog(layOut(text, caption, type, choices), user::kPixels, nullptr, owner, procedure, type);
    if (!window)
        return 0;
    if (type & (MB_TOPMOST | MB_SYSTEMMODAL))
        SetWindowPos(window, HWND_TOPMOST, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE);
    MessageBeep(type & 0xF0);
    if (type & MB_SETFOREGROUND)
        SetForegroundWindow(window);
    return static_cast<int>(user::RunDialog(window));
}
