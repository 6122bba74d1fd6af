// Finding and replacing: the dialog stays open, and its owner does the work.

#include "commdlg.h"
#include "controls/dialogs/CommonDialog.h"

namespace {

constexpr int kFindWhat = 0x480, kReplaceWith = 0x481, kWholeWord = 0x410, kMatchCase = 0x411, kUp = 0x420,
              kDown = 0x421, kReplace = 0x400, kReplaceAll = 0x401;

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

HWND FindDialog::OpenToFind()
{
    using namespace dialogs;
    return Open(
        DialogOf("Find", 358, 96,
                 {Label("Fi&nd what:", 10, 13, 64), Field(kFindWhat, 76, 9, 190),
                  Button(kWholeWord, "Match &whole word only", 10, 46, 150, BS_AUTOCHECKBOX),
                  Button(kMatchCase, "Match &case", 10, 68, 150, BS_AUTOCHECKBOX), Group("Direction", 166, 38, 100, 48),
                  Button(kUp, "&Up", 174, 60, 38, BS_AUTORADIOBUTTON | WS_GROUP),
                  Button(kDown, "&Down", 214, 60, 48, BS_AUTORADIOBUTTON),
                  Button(IDOK, "&Find Next", 274, 8, 75, BS_DEFPUSHBUTTON | WS_GROUP),
                  Button(IDCANCEL, "Cancel", 274, 37, 75)}),
        m_record.hwndOwner);
}

HWND FindDialog::OpenToReplace()
{
    using namespace dialogs;
    return Open(
        DialogOf("Replace", 368, 128,
                 {Label("Fi&nd what:", 10, 13, 80), Field(kFindWhat, 92, 9, 180), Label("Re&place with:", 10, 41, 80),
                  Field(kReplaceWith, 92, 37, 180),
                  Button(kWholeWord, "Match &whole word only", 10, 76, 160, BS_AUTOCHECKBOX),
                  Button(kMatchCase, "Match &case", 10, 98, 160, BS_AUTOCHECKBOX),
                  Button(IDOK, "&Find Next", 282, 8, 77, BS_DEFPUSHBUTTON), Button(kReplace, "&Replace", 282, 36, 77),
                  Button(kReplaceAll, "Replace &All", 282, 64, 77), Button(IDCANCEL, "Cancel", 282, 92, 77)}),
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

void FindDialog::TellOwner(DWORD action)
{
    static const UINT message = RegisterWindowMessage(FINDMSGSTRING);
    GetWindowText(Item(kFindWhat), m_record.lpstrFindWhat, m_record.wFindWhatLen);
    if (Item(kReplaceWith))
        GetWindowText(Item(kReplaceWith), m_record.lpstrReplaceWith, m_record.wReplaceWithLen);
    m_record.Flags = action | (IsDlgButtonChecked(m_window, kWholeWord) ? FR_WHOLEWORD : 0)
                     | (IsDlgButtonChecked(m_window, kMatchCase) ? FR_MATCHCASE : 0)
                     | (!Item(kDown) || IsDlgButtonChecked(m_window, kDown) ? FR_DOWN : 0);
    const HWND window = m_window;
    SendMessage(m_record.hwndOwner, message, 0, reinterpret_cast<LPARAM>(&m_record));
    if (action == FR_DIALOGTERM)
        DestroyWindow(window);
}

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
