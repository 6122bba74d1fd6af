#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "text/StdioFileEx.h"
#include "text/TextFile.h"

namespace {

struct TextFiles : DesktopTest
{
    ScratchFolder folder;
    CTextFile helper {"rtf", "\r\n"};
    CString path = folder / "a.txt", text;

    void WriteWide(const std::u16string& wide)
    {
        folder.Write("a.txt", {reinterpret_cast<const char*>(wide.data()), wide.size() * 2});
    }
};

}

TEST_F(TextFiles, ReadWideTextWholeWhateverItsLength)
{
    const std::u16string latin(5000, u'x'), chinese(4000, u'中');
    WriteWide(u"\xFEFF" + latin + u"\r\n" + chinese + u"\na\xD83D\xDE00");
    EXPECT_TRUE(helper.ReadText(path, text));
    std::string expected = std::string(5000, 'x') + "\r\n";
    for (int i = 0; i < 4000; ++i)
        expected += "中";
    EXPECT_TRUE(expected + "\r\na#\r\n" == LPCSTR(text));
    CStringArray lines;
    EXPECT_TRUE(helper.ReadLines(path, lines)); // these are read as bytes
    EXPECT_STREQ(lines[0], "\xFF\xFEx");

    CStdioFileEx file(path, CFile::modeRead | CFile::typeText);
    EXPECT_EQ(file.GetCharCount(), 9006u);
}

TEST_F(TextFiles, WriteAndExtendExactlyWhatTheyGet)
{
    CStringArray lines;
    lines.Add("一");
    lines.Add("");
    EXPECT_TRUE(helper.WriteText(path, "old old old old"));
    EXPECT_TRUE(helper.WriteLines(path, lines));
    EXPECT_TRUE(helper.AppendText(path, "x\n"));
    EXPECT_TRUE(helper.AppendLines(path, lines));
    EXPECT_EQ(folder.Read("a.txt"), "一\r\n\r\nx\n一\r\n\r\n");
    EXPECT_TRUE(helper.ReadText(path, text));
    EXPECT_STREQ(text, "一\r\n\r\nx\r\n一\r\n\r\n");

    const std::string zeros("a\0b\0\n", 5);
    EXPECT_TRUE(helper.WriteText(path, {zeros.data(), 5}));
    EXPECT_EQ(folder.Read("a.txt"), zeros);
    CStdioFileEx file(path, CFile::modeCreate | CFile::modeWrite);
    file.WriteString("a\n\r\n");
    file.Close();
    EXPECT_EQ(folder.Read("a.txt"), "a\n\r\n");
}

TEST_F(TextFiles, SayWhatWentWrong)
{
    CString missing = folder / "none";
    EXPECT_FALSE(helper.ReadText(missing, text));
    const CString error = helper.GetErrorText();
    EXPECT_GE(error.Find("none"), 0);
    EXPECT_TRUE(helper.AppendText(path, "x")); // keeps the text of earlier errors
    EXPECT_STREQ(helper.GetErrorText(), error);
    for (int call = 2; call <= 3; ++call) { // the write, the close
        EXPECT_TRUE(helper.WriteText(path, "x"));
        EXPECT_STREQ(helper.GetErrorText(), "");
        FailNext(Fault::File, call);
        EXPECT_FALSE(helper.WriteText(path, "x"));
        EXPECT_STRNE(helper.GetErrorText(), "");
    }
    EXPECT_FALSE(helper.LoadEdit(path, nullptr));
    EXPECT_STREQ(helper.GetErrorText(), "Bad Window handle as parameter");
}

TEST_F(TextFiles, AskForAMissingPath)
{
    CString chosen;
    Answer(IDCANCEL);
    EXPECT_FALSE(helper.WriteText(chosen, "x"));
    AnswerFile(path);
    EXPECT_TRUE(helper.WriteText(chosen, "x"));
    EXPECT_STREQ(chosen, path);
    EXPECT_EQ(folder.Read("a.txt"), "x");
}

TEST_F(TextFiles, FillControlsAndReadThem)
{
    CListBox list;
    CEdit edit;
    list.Create(WS_CHILD | WS_VISIBLE, CRect(0, 0, 200, 100), &host, 1);
    edit.Create(WS_CHILD | WS_VISIBLE | ES_MULTILINE, CRect(0, 100, 200, 200), &host, 2);
    folder.Write("a.txt", "一\r\n\r\n二");
    list.AddString("零");
    EXPECT_TRUE(helper.LoadListBox(path, &list));
    EXPECT_EQ(list.GetCount(), 3);
    EXPECT_TRUE(helper.SaveListBox(path, &list));
    EXPECT_EQ(folder.Read("a.txt"), "零\r\n一\r\n二\r\n");
    EXPECT_TRUE(helper.LoadEdit(path, &edit));
    EXPECT_TRUE(helper.SaveEdit(path, &edit));
    EXPECT_EQ(folder.Read("a.txt"), "零\r\n一\r\n二\r\n");
}
