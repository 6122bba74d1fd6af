// Finding and replacing: the dialog stays open, and its owner does the work.

#include "commdlg.h"
#include "controls/dialogs/CommonDialog.h"

namespace {

// The search layout lacks kReplaceWith, kReplace and kReplaceAll, the replace layout kUp and
// kDown. Methods ask Item for a control to learn whether their layout has it.
constexpr int kFindWhat = 0x480, kReplaceWith = 0x481, kWholeWord = 0x410, kMatchCase = 0x411, kUp = 0x420,
              kDown = 0x421, kReplace = 0x400, kReplaceAll = 0x401;

// Must be made with new, as its window deletes it. The record stays the caller's and must outlive
// the window, since TellOwner writes to it and sends its address to the owner.
class FindDialog : dialogs::CommonDialog
{
public:
    explicit FindDialog(FINDREPLACE& record) : m_record(record) {}
    HWND OpenToFind();
    HWND OpenToReplace();

private:
    void Begin() override;
    void Command(int id, int code) override;
    void EnableButtons() const;
    void TellOwner(DWORD action); // the owner may close the dialog in answer

    FINDREPLACE& m_record;
};

// WS_GROUP on kUp and again on IDOK bounds the radio buttons to kUp and kDown, so that checking
// one clears only the other. The order of the items matters for this.
HWND FindDialog::OpenToFind()
{
    using namespace dialogs;
    return Open(
        DialogOf("查找", 358, 96,
                 {Label("查找内容(&N):", 10, 13, 78), Field(kFindWhat, 90, 9, 166),
                  Button(kWholeWord, "全字匹配(&W)", 10, 46, 104, BS_AUTOCHECKBOX),
                  Button(kMatchCase, "区分大小写(&C)", 10, 68, 104, BS_AUTOCHECKBOX), Group("方向", 118, 38, 138, 48),
                  Button(kUp, "向上(&U)", 126, 60, 62, BS_AUTORADIOBUTTON | WS_GROUP),
                  Button(kDown, "向下(&D)", 190, 60, 62, BS_AUTORADIOBUTTON),
                  Button(IDOK, "查找下一个(&F)", 262, 8, 88, BS_DEFPUSHBUTTON | WS_GROUP),
                  Button(IDCANCEL, "取消", 262, 37, 88)}),
        m_record.hwndOwner);
}

HWND FindDialog::OpenToReplace()
{
    using namespace dialogs;
    return Open(
        DialogOf("替换", 368, 128,
                 {Label("查找内容(&N):", 10, 13, 80), Field(kFindWhat, 92, 9, 180), Label("替换为(&P):", 10, 41, 80),
                  Field(kReplaceWith, 92, 37, 180), Button(kWholeWord, "全字匹配(&W)", 10, 76, 160, BS_AUTOCHECKBOX),
                  Button(kMatchCase, "区分大小写(&C)", 10, 98, 160, BS_AUTOCHECKBOX),
                  Button(IDOK, "查找下一个(&F)", 277, 8, 88, BS_DEFPUSHBUTTON),
                  Button(kReplace, "替换(&R)", 277, 36, 88), Button(kReplaceAll, "全部替换(&A)", 277, 64, 88),
                  Button(IDCANCEL, "取消", 277, 92, 88)}),
        m_record.hwndOwner);
}

void FindDialog::Begin()
{
    SetText(kFindWhat, m_record.lpstrFindWhat);
    if (Item(kReplaceWith) && m_record.lpstrReplaceWith)
        SetText(kReplaceWith, m_record.lpstrReplaceWith);
    CheckDlgButton(m_window, kWholeWord, (m_record.Flags & FR_WHOLEWORD) != 0);
    CheckDlgButton(m_window, kMatchCase, (m_record.Flags & FR_MATCHCASE) != 0);
    if (Item(kUp))
        CheckRadioButton(m_window, kUp, kDown, m_record.Flags & FR_DOWN ? kDown : kUp);
    EnableButtons();
}

// Cancel is left out, so the dialog can be closed while the search text is empty.
void FindDialog::EnableButtons() const
{
    const BOOL something = GetWindowTextLength(Item(kFindWhat)) > 0;
    for (const int button : {IDOK, kReplace, kReplaceAll})
        if (Item(button))
            EnableWindow(Item(button), something);
}

void FindDialog::Command(int id, int code)
{
    if (id == kFindWhat && code == EN_CHANGE)
        EnableButtons();
    else if (id == IDCANCEL)
        TellOwner(FR_DIALOGTERM);
    else if (id == IDOK)
        TellOwner(FR_FINDNEXT);
    else if (id == kReplace)
        TellOwner(FR_REPLACE);
    else if (id == kReplaceAll)
        TellOwner(FR_REPLACEALL);
}

// Writes the texts and flags to the record first, since the owner reads them while it handles the
// message.
void FindDialog::TellOwner(DWORD action)
{
    static const UINT message = RegisterWindowMessage(FINDMSGSTRING);
    GetWindowText(Item(kFindWhat), m_record.lpstrFindWhat, m_record.wFindWhatLen);
    if (Item(kReplaceWith))
        GetWindowText(Item(kReplaceWith), m_record.lpstrReplaceWith, m_record.wReplaceWithLen);
    // Built anew, so the last action does not linger. A search downwards with matching case gives
    // FR_FINDNEXT | FR_MATCHCASE | FR_DOWN, 8 + 4 + 1 = 13. Without direction buttons it is always
    // down.
    m_record.Flags = action | (IsDlgButtonChecked(m_window, kWholeWord) ? FR_WHOLEWORD : 0)
                     | (IsDlgButtonChecked(m_window, kMatchCase) ? FR_MATCHCASE : 0)
                     | (!Item(kDown) || IsDlgButtonChecked(m_window, kDown) ? FR_DOWN : 0);
    // If the owner closes the dialog while it handles the message, WM_DESTROY deletes this object;
    // after SendMessage only this handle and the parameter are used.
    const HWND window = m_window;
    SendMessage(m_record.hwndOwner, message, 0, reinterpret_cast<LPARAM>(&m_record));
    if (action == FR_DIALOGTERM)
        DestroyWindow(window);
}

// Checked before anything is allocated. The owner must be an existing window because the messages
// go to it, and the buffers need room, as TellOwner writes into them.
bool IsUsable(const FINDREPLACE* record, bool replace)
{
    return record && IsWindow(record->hwndOwner) && record->lpstrFindWhat && record->wFindWhatLen
           && (!replace || (record->lpstrReplaceWith && record->wReplaceWithLen));
}
}

HWND FindText(FINDREPLACE* record)
{
    return IsUsable(record, false) ? (new FindDialog(*record))->OpenToFind() : nullptr;
}
HWND ReplaceText(FINDREPLACE* record)
{
    return IsUsable(record, true) ? (new FindDialog(*record))->OpenToReplace() : nullptr;
}
