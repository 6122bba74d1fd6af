// The window for source code, with the editor behind it.
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "controls/ScintillaWnd.h"

#include "texteditor.h"

namespace {

class TextEditorTest : public DesktopTest
{
protected:
    CScintillaWnd editor;
    ScratchFolder folder;

    TextEditorTest()
    {
        CScintillaWnd::LoadScintillaDll(nullptr);
        editor.Create("title", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 200), &host, 1);
        editor.Init();
        editor.SetFocus();
    }
    std::string Text() { return std::string(editor.GetText()); }
    void SetText(const char* text)
    {
        editor.SetText(text);
        Pump();
    }
};

TEST_F(TextEditorTest, APersonTypesSelectsAndTakesBack)
{
    EXPECT_EQ(Text(), "");
    Type("买入 a");
    Press(VK_RETURN);
    Type("b");
    EXPECT_EQ(Text(), "买入 a\nb");
    EXPECT_EQ(editor.GetCurrentPosition(), 8);
    EXPECT_EQ(editor.GetCurrentLine(), 2);
    EXPECT_EQ(editor.GetCurrentColumn(), 2);
    Press(VK_SHIFT, VK_LEFT);
    Press(VK_SHIFT, VK_SUBTRACT); // what is selected goes for what comes
    EXPECT_EQ(Text(), "买入 a\n_");
    Press(VK_BACK);
    EXPECT_EQ(Text(), "买入 a\n");
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(Text(), "买入 a\n_");
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(Text(), "买入 a\nb");
    editor.SelectAll();
    EXPECT_EQ(std::string(editor.GetSelectedText()), "买入 a\nb");
    Press(VK_CONTROL, 'X');
    EXPECT_EQ(Text(), "");
    Press(VK_CONTROL, 'V');
    EXPECT_EQ(Text(), "买入 a\nb");
    editor.GotoPosition(0);
    Press(VK_INSERT);
    EXPECT_TRUE(editor.GetOverstrike());
    Type("卖x");
    EXPECT_EQ(Text(), "卖x a\nb");
}

TEST_F(TextEditorTest, TabMovesSelectedLinesAndLosesNone)
{
    editor.SetText("a\n\n  b\nc");
    editor.SendMessage(EDITOR_SETSELECTION, 1, Text().size() - 1); // up to the last line's start
    Press(VK_TAB);
    EXPECT_EQ(Text(), "\ta\n\n\t  b\nc");
    Press(VK_TAB);
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(Text(), "\ta\n\n\t  b\nc");
    Press(VK_SHIFT, VK_TAB);
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(Text(), "a\n\nb\nc");
    editor.GotoPosition(0);
    Press(VK_SHIFT, VK_TAB);
    Press(VK_TAB);
    EXPECT_EQ(Text(), "\ta\n\nb\nc");
}

TEST_F(TextEditorTest, FilesComeBackAsTheyWere)
{
    const std::string text = "价 = 1\r\n\r\nsell\t\xFF\r\n";
    folder.Write("a.PY", text);
    EXPECT_TRUE(editor.LoadFile(folder / "a.PY"));
    EXPECT_EQ(Text(), "价 = 1\n\nsell\t\xFF\n");
    EXPECT_TRUE(editor.SaveFile(folder / "b.py"));
    EXPECT_EQ(folder.Read("b.py"), text);
    EXPECT_TRUE(editor.SaveFile(folder / "b.py")) << "over itself";
    EXPECT_EQ(folder.Read("b.py"), text);

    folder.Write("zeros", std::string("a\0b", 3));
    EXPECT_FALSE(editor.LoadFile(folder / "zeros"));
    EXPECT_FALSE(editor.LoadFile(folder / "none"));
    EXPECT_FALSE(editor.SaveFile(folder / "none/a"));
    EXPECT_TRUE(editor.LoadFile(nullptr));
    EXPECT_EQ(Text(), "价 = 1\n\nsell\t\xFF\n");

    editor.SetText("new"); // whatever fails, the old file or the new one is there
    for (int call = 1; call < 8; ++call) {
        folder.Write("b.py", "old");
        FailNext(Fault::File, call);
        EXPECT_EQ(folder.Read("b.py"), editor.SaveFile(folder / "b.py") ? "new" : "old") << call;
    }
    FailNext(Fault::File, 0);
}

TEST_F(TextEditorTest, AnEmptyFileEmptiesTheEditor)
{
    SetText("old");
    folder.Write("empty.txt", "");
    EXPECT_TRUE(editor.LoadFile(folder / "empty.txt"));
    EXPECT_EQ(Text(), "");
}

TEST_F(TextEditorTest, ExtensionsChooseTheSyntax)
{
    const std::pair<const char*, int> cases[] = {{"CPP", 3}, {"Py", 2},    {"txt", 1}, {"mak", 3},
                                                 {"e", 23},  {"php4", 69}, {"", 1}};
    for (const auto& [extension, syntax] : cases)
        EXPECT_EQ(editor.GetFormatFromExtension(extension), syntax) << extension;
}

TEST_F(TextEditorTest, SearchesGoBothWaysFromTheCaret)
{
    SetText("股票 aa\nAa 股票");
    char aa[] = "aa", word[] = "股票", expression[] = "^(a+) ";
    EXPECT_TRUE(editor.SearchForward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 5);
    EXPECT_TRUE(editor.SearchForward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 8);
    EXPECT_TRUE(editor.SearchForward(word));
    EXPECT_EQ(editor.GetSelectionEnd(), 15);
    EXPECT_FALSE(editor.SearchForward(word));
    EXPECT_TRUE(editor.SearchBackward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 8);
    editor.SetSearchflags(EDITOR_MATCHCASE);
    EXPECT_TRUE(editor.SearchBackward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 5);

    editor.SetSearchflags(EDITOR_EXPRESSION);
    EXPECT_TRUE(editor.SearchForward(expression));
    EXPECT_EQ(editor.GetSelectionStart(), 8);
    editor.ReplaceSearchedText("<\\1>");
    EXPECT_EQ(Text(), "股票 aa\n<Aa>股票");
}

TEST_F(TextEditorTest, ReplacingAllGoesOnBehindWhatItPut)
{
    const struct
    {
        const char *text, *find, *replace;
        int count;
        const char* result;
    } cases[] = {{"aaa", "a", "aa", 3, "aaaaaa"},
                 {"a\nb\n", "\n", "", 2, "ab"},
                 {"abc", "", "x", 0, "abc"},
                 {"价价", "价", "x价", 2, "x价x价"},
                 {"abc", "abc", "", 1, ""}};
    for (const auto& c : cases) {
        SetText(c.text);
        EXPECT_EQ(editor.ReplaceAll(c.find, c.replace, FALSE), c.count) << c.text;
        EXPECT_EQ(Text(), c.result);
    }
    SetText("a a a a");
    editor.SendMessage(EDITOR_SETSELECTION, 2, 5);
    EXPECT_EQ(editor.ReplaceAll("a", "bbb", TRUE), 2);
    EXPECT_EQ(Text(), "a bbb bbb a");
    EXPECT_EQ(std::string(editor.GetSelectedText()), "bbb bbb");

    editor.SetSearchflags(EDITOR_EXPRESSION);
    SetText("a1价b22\n3");
    EXPECT_EQ(editor.ReplaceAll("([0-9]+)", "<\\1>", FALSE), 3);
    EXPECT_EQ(Text(), "a<1>价b<22>\n<3>");
    SetText("价a");
    EXPECT_EQ(editor.ReplaceAll("x*", "-", FALSE), 2) << "where nothing stands";
    EXPECT_EQ(Text(), "-价-a");
}

TEST_F(TextEditorTest, ReplacingAllIsTakenBackAtOnceWithItsBookmarks)
{
    std::string text;
    for (int line = 0; line < 300; ++line)
        text += "a价a\n";
    SetText(text.c_str());
    editor.AddBookmark(250);
    Type("x");
    EXPECT_EQ(editor.ReplaceAll("a", "\n", FALSE), 600);
    EXPECT_TRUE(editor.HasBookmark(748)) << "each line has become three";
    editor.Undo();
    EXPECT_EQ(Text(), "x" + text);
    EXPECT_TRUE(editor.HasBookmark(250));
    editor.Redo();
    EXPECT_EQ(Text().find('a'), std::string::npos);
    editor.Undo();
    editor.Undo();
    EXPECT_EQ(Text(), text) << "what was typed before is a step of its own";
    EXPECT_FALSE(editor.CanUndo());
}

TEST_F(TextEditorTest, WhatSetsLooksIsKeptForWhoAsks)
{
    editor.Init_PY();
    editor.SetFontname(5, "Arial");
    const auto setting = [&](UINT message, LPARAM of) { return editor.SendMessage(EDITOR_GETSETTING, message, of); };
    const auto text = [&](UINT message, LPARAM of) {
        return std::string(reinterpret_cast<const char*>(setting(message, of)));
    };
    EXPECT_EQ(setting(EDITOR_STYLEFOREGROUND, 9), RGB(0, 0, 128));
    EXPECT_EQ(setting(EDITOR_DEFINEMARK, 27), 17);
    EXPECT_EQ(setting(EDITOR_MARGINMASK, 2), 0xFE000000);
    EXPECT_EQ(setting(EDITOR_SETLEXER, 0), 2);
    EXPECT_EQ(text(EDITOR_STYLEFACE, 5), "Arial");
    EXPECT_EQ(text(EDITOR_SETPROPERTY, reinterpret_cast<LPARAM>("fold.comment")), "1");
    EXPECT_EQ(text(EDITOR_SETKEYWORDS, 0).substr(0, 8), "and elif");
    EXPECT_EQ(setting(EDITOR_SETPROPERTY, reinterpret_cast<LPARAM>("unknown")), 0);

    SetText("l"); // what the default style says shows wherever the text's own says nothing
    const auto width = [&] {
        return editor.SendMessage(EDITOR_TEXTWIDTH, EDITOR_TEXTSTYLE, reinterpret_cast<LPARAM>("l"));
    };
    const auto before = width();
    editor.SetFontheight(EDITOR_DEFAULTSTYLE, 36);
    editor.SetBackground(EDITOR_DEFAULTSTYLE, RGB(0, 0, 255));
    Pump();
    EXPECT_GT(width(), 2 * before);
    EXPECT_EQ(Pixel(editor, 300, 150), RGB(0, 0, 255));
}

TEST_F(TextEditorTest, BookmarksStayWithTheirLines)
{
    SetText("1\n2\n3\n4");
    editor.AddBookmark(3);
    editor.GotoLine(3);
    Press(VK_RETURN); // a line more above it
    EXPECT_TRUE(editor.HasBookmark(4));
    editor.GotoLine(1);
    editor.FindNextBookmark();
    EXPECT_EQ(editor.GetCurrentLine(), 4);
    editor.GotoLine(5);
    editor.FindPreviousBookmark();
    EXPECT_EQ(editor.GetCurrentLine(), 4);
    editor.DeleteBookmark(4);
    EXPECT_FALSE(editor.HasBookmark(4));
}

TEST_F(TextEditorTest, ANewWindowLooksAsTheFirstOneDid)
{
    SetText("a\nb");
    const auto first = Picture(editor).pixels;
    editor.DestroyWindow();
    editor.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 200), &host, 1);
    editor.Init();
    SetText("a\nb");
    EXPECT_TRUE(Picture(editor).pixels == first);
}

TEST_F(TextEditorTest, PaintingLeavesNothingBehind)
{
    editor.Init_PY();
    SetText("if (a[1]):\n\tsell('600000')\n");
    editor.AddBookmark(2);
    editor.GotoPosition(3 + 6);
    editor.UpdateUI();
    Pump();
    Press(VK_DOWN);
    const auto shown = Picture(editor);
    editor.Invalidate();
    Pump();
    EXPECT_TRUE(shown.pixels == Picture(editor).pixels);
}
}
