/*
 * Drives the common dialogs in two ways. In one, an answer is queued before DoModal, which then
 * returns with it, and Asked() tells what would have been put to a person. In the other, Meanwhile
 * queues steps that work the open dialog by key, pointer and control id while DoModal blocks, so
 * the steps have to be queued before the call. The find and replace dialogs are modeless instead
 * and report to their owner through a registered message, which Searcher turns into lines of text
 * to compare.
 */
#include "testing/Testing.h"

#include "afxdlgs.h"

#include "testing/ScratchFolder.h"

#include <filesystem>
#include <fstream>

namespace {

class CommonDialogTest : public DesktopTest
{
protected:
    static HWND Dialog() { return GetForegroundWindow(); }
    static HWND Item(int id) { return GetDlgItem(Dialog(), id); }
    static void SetItem(int id, const char* text) { SetWindowText(Item(id), text); }
};

TEST_F(CommonDialogTest, AnswersCanBeLaidReady)
{
    AnswerFile("C:\\图表\\day.rtf");
    CFileDialog save(FALSE, "rtf", "new", OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT,
                     "rtf-files (*.rtf)|*.rtf|All Files (*.*)|*.*||");
    EXPECT_EQ(save.DoModal(), IDOK);
    EXPECT_EQ(save.GetPathName(), "C:\\图表\\day.rtf");
    EXPECT_EQ(save.GetFileTitle(), "day");
    EXPECT_EQ(save.GetFileExt(), "rtf");
    EXPECT_EQ(Asked().kind, user::answers::Kind::SaveFile);
    EXPECT_EQ(Asked().text, "new");
    EXPECT_EQ(Asked().filter, "rtf-files (*.rtf)|*.rtf|All Files (*.*)|*.*|");
    EXPECT_EQ(Asked().flags, UINT(OFN_HIDEREADONLY | OFN_OVERWRITEPROMPT));

    AnswerColour(RGB(1, 2, 3));
    CColorDialog colour(0, CC_FULLOPEN | CC_ANYCOLOR);
    EXPECT_EQ(colour.DoModal(), IDOK);
    EXPECT_EQ(colour.GetColor(), RGB(1, 2, 3));
    EXPECT_TRUE(Asked().flags & CC_FULLOPEN);

    LOGFONT font {};
    font.lfHeight = -16;
    font.lfWeight = FW_BOLD;
    lstrcpy(font.lfFaceName, "Arial");
    AnswerFont(font);
    CFontDialog fonts;
    EXPECT_EQ(fonts.DoModal(), IDOK);
    // In tenths of a point: 16 pixels at 96 to the inch are 16 * 72 / 96 = 12 points, so 120.
    EXPECT_EQ(fonts.GetSize(), 120);
    EXPECT_TRUE(fonts.IsBold());

    Answer(IDCANCEL);
    CPrintDialog print(FALSE);
    EXPECT_EQ(print.DoModal(), IDCANCEL);
    EXPECT_EQ(print.GetPrinterDC(), nullptr);
    Answer(IDOK);
    EXPECT_EQ(print.DoModal(), IDOK);
    EXPECT_EQ(GetDeviceCaps(print.GetPrinterDC(), TECHNOLOGY), DT_RASPRINTER);
    // The caller owns the printer's context, as the dialog object does not delete it.
    DeleteDC(print.GetPrinterDC());
}

TEST_F(CommonDialogTest, APersonChoosesThePages)
{
    // Flags given here replace the default ones, which include PD_NOPAGENUMS and would leave the
    // page fields disabled.
    CPrintDialog print(FALSE, PD_NOSELECTION);
    print.m_pd.nMinPage = 1;
    print.m_pd.nMaxPage = 9;
    Meanwhile([] {
        Press(VK_MENU, 'G');
        Type("2");
        Press(VK_TAB);
        Type("3");
        Press(VK_RETURN);
    });
    EXPECT_EQ(print.DoModal(), IDOK);
    EXPECT_EQ(print.GetFromPage(), 2);
    EXPECT_EQ(print.GetToPage(), 3);
    DeleteDC(print.GetPrinterDC());
}

TEST_F(CommonDialogTest, APersonFindsTheFile)
{
    namespace fs = std::filesystem;
    const ScratchFolder scratch;
    const fs::path folder = LPCSTR(scratch / "");
    fs::create_directories(folder / "inner");
    // The temporary streams close at the end of their statements, so both files are complete
    // before a dialog lists them.
    std::ofstream(folder / "inner" / "b.txt") << "b";
    std::ofstream(folder / "a.rtf") << "a";

    // The empty last part gives the path a closing separator, so it names a folder to begin in and
    // suggests no file.
    CFileDialog open(TRUE, nullptr, (folder / "").c_str(), OFN_FILEMUSTEXIST, "texts|*.txt;*.rtf||");
    Meanwhile([&] {
        // The folder inner and a.rtf; b.txt lies one level down.
        EXPECT_EQ(SendMessage(Item(1120), LB_GETCOUNT, 0, 0), 2);
        SetItem(1152, "inner");
        Press(VK_RETURN);
    });
    Meanwhile([&] {
        // Queued before the key, because the message about the missing file comes up while Return
        // is being handled.
        Answer(IDOK);
        SetItem(1152, "missing");
        Press(VK_RETURN);
    });
    Meanwhile([&] {
        Click(Item(1120), 10, 5);
        Press(VK_RETURN);
    });
    EXPECT_EQ(open.DoModal(), IDOK);
    EXPECT_EQ(open.GetFileName(), "b.txt");
    EXPECT_EQ(Asked().kind, user::answers::Kind::Message) << "a file that is not there was asked about";

    // The default extension makes a into a.rtf, which exists, so Return leads to the overwrite
    // question.
    CFileDialog save(FALSE, "rtf", (folder / "a").c_str(), OFN_OVERWRITEPROMPT);
    Meanwhile([] {
        Answer(IDNO);
        Press(VK_RETURN);
    });
    Meanwhile([] { Press(VK_ESCAPE); });
    EXPECT_EQ(save.DoModal(), IDCANCEL) << "the file there was not to be replaced";
    Meanwhile([] {
        Type("b");
        Press(VK_RETURN);
    });
    EXPECT_EQ(save.DoModal(), IDOK);
    EXPECT_EQ(save.GetFileName(), "b.rtf") << "what is typed replaces the suggestion";
    Meanwhile([] {
        Type("orders");
        // The first row is the folder: a double click enters it and keeps the typed name, which
        // ends up as inner/orders.rtf.
        DoubleClick(Item(1120), 10, 5);
    });
    Meanwhile([] { Press(VK_RETURN); });
    EXPECT_EQ(save.DoModal(), IDOK);
    EXPECT_EQ(std::string(save.GetPathName()), (folder / "inner" / "orders.rtf").string());
}

TEST_F(CommonDialogTest, APersonMixesAColour)
{
    CColorDialog dialog(RGB(255, 0, 0), CC_FULLOPEN);
    Meanwhile([&] {
        EXPECT_EQ(GetDlgItemInt(Dialog(), 706, nullptr, FALSE), 255u);
        SetItem(706, "0");
        SetItem(707, "128");
        // Hue runs over 240 steps, and green lies a third of the way round: 240 / 3 = 80.
        EXPECT_EQ(GetDlgItemInt(Dialog(), 703, nullptr, FALSE), 80u) << "green's hue";
        // Adds the mixed colour to the custom ones, where it takes the first place.
        SendMessage(Item(712), BM_CLICK, 0, 0);
        Click(Item(IDOK));
    });
    EXPECT_EQ(dialog.DoModal(), IDOK);
    EXPECT_EQ(dialog.GetColor(), RGB(0, 128, 0));
    EXPECT_EQ(CColorDialog::GetSavedCustomColors()[0], RGB(0, 128, 0));

    CColorDialog again(0);
    Meanwhile([] {
        for (int press = 0; press < 5; ++press)
            Press(VK_TAB);
        EXPECT_EQ(GetDlgCtrlID(GetFocus()), 720) << "all round, and nowhere beside the dialog";
        Click(Item(720), 8, 8);
    });
    Meanwhile([] { Press(VK_RETURN); });
    EXPECT_EQ(again.DoModal(), IDOK);
    EXPECT_EQ(again.GetColor(), RGB(255, 128, 128));
}

TEST_F(CommonDialogTest, APersonChoosesAFont)
{
    LOGFONT font {};
    font.lfHeight = -12;
    lstrcpy(font.lfFaceName, "Arial");
    CFontDialog dialog(&font);
    Meanwhile([] {
        // LB_SETCURSEL and CheckDlgButton send no notification, so the dialog must read their
        // state later, at the latest when it closes.
        SendMessage(Item(1001), LB_SETCURSEL, 3, 0);
        SetItem(1003, "15");
        CheckDlgButton(Dialog(), 1041, TRUE);
        Press(VK_RETURN);
    });
    EXPECT_EQ(dialog.DoModal(), IDOK);
    EXPECT_EQ(dialog.GetFaceName(), "Arial");
    EXPECT_EQ(dialog.GetSize(), 150);
    EXPECT_TRUE(dialog.IsBold() && dialog.IsItalic() && dialog.IsUnderline());
    EXPECT_FALSE(dialog.IsStrikeOut());
}

// Owner of the find and replace dialogs that writes one line for each report: the action, the text
// sought, ">", the replacement, the direction and the options in force. Looking for 中国 upwards
// with case gives "find 中国> up case", with nothing after ">" as there is no replacement.
class Searcher : public CWnd
{
public:
    std::string told;

protected:
    LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
    {
        static const UINT finding = RegisterWindowMessage(FINDMSGSTRING);
        if (message != finding)
            return CWnd::WindowProc(message, wParam, lParam);
        const CFindReplaceDialog& dialog = *CFindReplaceDialog::GetNotifier(lParam);
        told += dialog.IsTerminating()    ? "end"
                : dialog.ReplaceAll()     ? "all"
                : dialog.ReplaceCurrent() ? "replace"
                                          : "find";
        told += " " + std::string(dialog.GetFindString()) + ">" + std::string(dialog.GetReplaceString());
        told += std::string(dialog.SearchDown() ? " down" : " up") + (dialog.MatchCase() ? " case" : "")
                + (dialog.MatchWholeWord() ? " whole" : "") + "\n";
        return 0;
    }
};

TEST_F(CommonDialogTest, TheFindDialogStaysAndReports)
{
    Searcher owner;
    owner.Create(nullptr, "", WS_CHILD | WS_VISIBLE, CRect(0, 0, 100, 100), &host, 1);
    // On the heap because CFindReplaceDialog deletes itself once its window is gone; the handle is
    // kept below since find must not be used after Escape.
    auto* const find = new CFindReplaceDialog;
    ASSERT_TRUE(find->Create(TRUE, "", nullptr, FR_DOWN, &owner));
    Pump();
    const HWND window = find->m_hWnd;
    EXPECT_FALSE(IsWindowEnabled(GetDlgItem(window, IDOK))) << "there is nothing to look for yet";
    SetDlgItemText(window, 0x480, "中国");
    CheckDlgButton(window, 0x411, TRUE);
    CheckRadioButton(window, 0x420, 0x421, 0x420);
    Press(VK_RETURN);
    EXPECT_EQ(std::exchange(owner.told, {}), "find 中国> up case\n");
    Press(VK_ESCAPE);
    EXPECT_EQ(std::exchange(owner.told, {}), "end 中国> up case\n");
    EXPECT_FALSE(IsWindow(window));

    auto* const replace = new CFindReplaceDialog;
    ASSERT_TRUE(replace->Create(FALSE, "a", "b", FR_DOWN | FR_WHOLEWORD, &owner));
    Pump();
    Click(GetDlgItem(replace->m_hWnd, 0x400));
    Click(GetDlgItem(replace->m_hWnd, 0x401));
    EXPECT_EQ(owner.told, "replace a>b down whole\nall a>b down whole\n");
    owner.DestroyWindow();
}
}
