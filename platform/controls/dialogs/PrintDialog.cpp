// Choosing what to print, and getting the printer.

#include "commdlg.h"
#include "controls/dialogs/CommonDialog.h"
#include "gdi/Printer.h"
#include "kernel/Text.h"
#include "user/Answers.h"

#include <algorithm>

namespace {

// CheckRadioButton clears the buttons whose ids lie between the two it is given, so these three
// stay neighbours, with kAll first and kPages last.
constexpr int kAll = 0x420, kSelection = 0x421, kPages = 0x422, kFrom = 0x480, kTo = 0x481;

class PrintDialog : dialogs::CommonDialog
{
public:
    explicit PrintDialog(PRINTDLG& record) : m_record(record) {}
    bool Ask();

private:
    void Begin() override;
    void Command(int id, int code) override;
    bool TakePages();

    PRINTDLG& m_record;
};

bool PrintDialog::Ask()
{
    using namespace dialogs;
    // The dialog gets a bare pointer into this string, so it is held in a variable until Run has
    // come back.
    const std::string folder = kernel::FromMachinePath(gdi::PrinterFolder());
    return Run(DialogOf("打印", 330, 206,
                        {Group("打印机", 10, 6, 310, 62), Label("名称:", 20, 25, 40), Label("PDF 文件", 66, 25, 240),
                         Label("位置:", 20, 45, 40), Label(folder.c_str(), 66, 45, 240),
                         Group("打印范围", 10, 74, 310, 92),
                         Button(kAll, "全部(&A)", 22, 94, 90, BS_AUTORADIOBUTTON | WS_GROUP),
                         Button(kPages, "页码范围(&G)", 22, 117, 96, BS_AUTORADIOBUTTON),
                         Button(kSelection, "选定范围(&S)", 22, 140, 96, BS_AUTORADIOBUTTON),
                         Label("从(&F):", 128, 119, 44), Field(kFrom, 174, 115, 44, ES_NUMBER | WS_GROUP),
                         Label("到(&T):", 228, 119, 38), Field(kTo, 268, 115, 42, ES_NUMBER),
                         Button(IDOK, "确定", 164, 174, 75, BS_DEFPUSHBUTTON), Button(IDCANCEL, "取消", 245, 174, 75)}),
               m_record.hwndOwner)
           == IDOK;
}

void PrintDialog::Begin()
{
    // Page numbers win if both flags are set; with neither, the choice starts at the whole
    // document.
    CheckRadioButton(m_window, kAll, kPages,
                     m_record.Flags & PD_PAGENUMS    ? kPages
                     : m_record.Flags & PD_SELECTION ? kSelection
                                                     : kAll);
    EnableWindow(Item(kSelection), !(m_record.Flags & PD_NOSELECTION));
    for (const int id : {kPages, kFrom, kTo})
        EnableWindow(Item(id), !(m_record.Flags & PD_NOPAGENUMS));
    SetDlgItemInt(m_window, kFrom, m_record.nFromPage, FALSE);
    SetDlgItemInt(m_window, kTo, m_record.nToPage, FALSE);
}

// Entering either number field counts as choosing the page range, so the radio button follows the
// focus. Clicking that button sends the focus to the first field, which comes back here as
// EN_SETFOCUS. OK ends the dialog only once TakePages has accepted the entries.
void PrintDialog::Command(int id, int code)
{
    if ((id == kFrom || id == kTo) && code == EN_SETFOCUS)
        CheckRadioButton(m_window, kAll, kPages, kPages);
    else if (id == kPages && code == BN_CLICKED) // next they are typed
        SendMessage(m_window, WM_NEXTDLGCTL, reinterpret_cast<WPARAM>(Item(kFrom)), TRUE);
    else if (id == IDCANCEL)
        End(IDCANCEL);
    else if (id == IDOK && TakePages())
        End(IDOK);
}

bool PrintDialog::TakePages()
{
    // Both flags go first, so that a choice the record came in with does not survive beside the
    // new one.
    m_record.Flags &= ~(PD_PAGENUMS | PD_SELECTION);
    if (IsDlgButtonChecked(m_window, kSelection))
        m_record.Flags |= PD_SELECTION;
    if (!IsDlgButtonChecked(m_window, kPages))
        return true;
    // An empty field reads as 0. With pages 1 to 12 allowed, that fails the lower limit, 3 to 15
    // fails the upper one and 5 to 3 fails the order. The limits are WORDs, so numbers that pass
    // fit the casts below.
    const UINT from = GetDlgItemInt(m_window, kFrom, nullptr, FALSE), to = GetDlgItemInt(m_window, kTo, nullptr, FALSE);
    if (from < m_record.nMinPage || to > m_record.nMaxPage || from > to) {
        MessageBox(m_window, "没有这样的页码范围。", "打印", MB_OK | MB_ICONWARNING);
        SetFocus(Item(kFrom));
        return false;
    }
    m_record.nFromPage = static_cast<WORD>(from);
    m_record.nToPage = static_cast<WORD>(to);
    m_record.Flags |= PD_PAGENUMS;
    return true;
}

// If Ask yields an answer, its button decides and no window opens; otherwise the user is asked in
// the dialog.
bool AskToPrint(PRINTDLG& record)
{
    using namespace user::answers;
    if (const auto answer = Ask({Kind::Print, record.hwndOwner, "打印", "", "", record.Flags}))
        return answer->button == IDOK;
    return PrintDialog(record).Ask();
}
}

BOOL PrintDlg(PRINTDLG* record)
{
    // PD_RETURNDEFAULT skips the question altogether. A refusal leaves before a device context is
    // made.
    if (!record || (!(record->Flags & PD_RETURNDEFAULT) && !AskToPrint(*record)))
        return FALSE;
    if (record->Flags & PD_RETURNDC)
        record->hDC = CreateDC("WINSPOOL", nullptr, nullptr, nullptr);
    // Without PD_RETURNDC, consent is enough for success; with it, a context that could not be
    // created turns the result to FALSE.
    return !(record->Flags & PD_RETURNDC) || record->hDC;
}
