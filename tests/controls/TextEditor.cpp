// The window for source code, with the editor behind it.
#include "testing/ScratchFolder.h"
#include "testing/Testing.h"

#include "controls/ScintillaWnd.h"

#include "texteditor.h"

#include <random>
#include <sstream>

namespace {

// Runs the editor in a real window, by keys and mouse, by the methods of CScintillaWnd and by
// messages sent directly. The fixture makes the window ready and gives it the focus, so that a
// test can type at once. Positions are counted in bytes, two for a Chinese character, while the
// lines and columns of CScintillaWnd start at 1. FoldingTest builds on this with a script whose
// folds it closes and opens.
class TextEditorTest : public DesktopTest
{
protected:
    CScintillaWnd editor;
    ScratchFolder folder;

    TextEditorTest()
    {
        CScintillaWnd::LoadScintillaDll(nullptr);
        editor.Create("title", WS_CHILD | WS_VISIBLE, CRect(0, 0, 400, 200), &host, 1);
        // Belongs to the window, not the object: a test that creates another editor window to
        // compare with calls it again after Create.
        editor.Init();
        editor.SetFocus();
    }
    std::string Text() { return std::string(editor.GetText()); }
    void SetText(const char* text)
    {
        editor.SetText(text);
        // Lets the window deal with what the new text set off before a test looks at pixels or
        // corners.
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
    // Four bytes for the two characters, then the blank, a, the line end and b make 8.
    EXPECT_EQ(editor.GetCurrentPosition(), 8);
    EXPECT_EQ(editor.GetCurrentLine(), 2);
    EXPECT_EQ(editor.GetCurrentColumn(), 2);
    Press(VK_SHIFT, VK_LEFT);
    Press(VK_SHIFT, VK_SUBTRACT); // what is selected goes for what comes
    EXPECT_EQ(Text(), "买入 a\n_");
    Press(VK_BACK);
    EXPECT_EQ(Text(), "买入 a\n");
    // The underscore and the b that it replaced come back in two steps: one for the Backspace, one
    // for typing over the selection.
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
    // Overstrike goes by characters, not bytes: the one-byte x takes the place of a whole two-byte
    // character.
    Type("卖x");
    EXPECT_EQ(Text(), "卖x a\nb");
}

TEST_F(TextEditorTest, TabMovesSelectedLinesAndLosesNone)
{
    editor.SetText("a\n\n  b\nc");
    // The text has 8 bytes and the selection ends at 7, in front of c. No character of that line
    // is selected, so it gets no tab, and neither does the empty line.
    editor.SendMessage(EDITOR_SETSELECTION, 1, Text().size() - 1); // up to the last line's start
    Press(VK_TAB);
    EXPECT_EQ(Text(), "\ta\n\n\t  b\nc");
    Press(VK_TAB);
    Press(VK_CONTROL, 'Z');
    EXPECT_EQ(Text(), "\ta\n\n\t  b\nc");
    // The first takes the tabs away, the second the two blanks before b. The line with a has
    // nothing left to give and keeps its letter.
    Press(VK_SHIFT, VK_TAB);
    Press(VK_SHIFT, VK_TAB);
    EXPECT_EQ(Text(), "a\n\nb\nc");
    editor.GotoPosition(0);
    // Nothing stands before the a, so this changes nothing; the Tab after it goes in at the caret.
    Press(VK_SHIFT, VK_TAB);
    Press(VK_TAB);
    EXPECT_EQ(Text(), "\ta\n\nb\nc");
}

TEST_F(TextEditorTest, FilesComeBackAsTheyWere)
{
    // Line ends of two bytes become one in the editor and two again in the file. The lone last
    // byte is no whole character and must survive both ways.
    const std::string text = "价 = 1\r\n\r\nsell\t\xFF\r\n";
    folder.Write("a.PY", text);
    EXPECT_TRUE(editor.LoadFile(folder / "a.PY"));
    EXPECT_EQ(Text(), "价 = 1\n\nsell\t\xFF\n");
    EXPECT_TRUE(editor.SaveFile(folder / "b.py"));
    EXPECT_EQ(folder.Read("b.py"), text);
    EXPECT_TRUE(editor.SaveFile(folder / "b.py")) << "over itself";
    EXPECT_EQ(folder.Read("b.py"), text);

    // The length has to be given, or the string would end at the zero byte. Such a file is
    // refused.
    folder.Write("zeros", std::string("a\0b", 3));
    EXPECT_FALSE(editor.LoadFile(folder / "zeros"));
    EXPECT_FALSE(editor.LoadFile(folder / "none.cpp"));
    // Asks for the value last given with EDITOR_SETLEXER. It is 2, Python, from "a.PY"; the failed
    // load of a .cpp must not have made it 3.
    EXPECT_EQ(editor.SendMessage(EDITOR_GETSETTING, EDITOR_SETLEXER), 2) << "still the language of the text";
    EXPECT_FALSE(editor.SaveFile(folder / "none/a"));
    EXPECT_TRUE(editor.LoadFile(nullptr));
    EXPECT_EQ(Text(), "价 = 1\n\nsell\t\xFF\n");

    editor.SetText("new"); // whatever fails, the old file or the new one is there
    for (int call = 1; call < 8; ++call) {
        // Put back each time, as the round before may have saved, and before the fault is set, so
        // that the fault meets the save and not this write.
        folder.Write("b.py", "old");
        FailNext(Fault::File, call);
        EXPECT_EQ(folder.Read("b.py"), editor.SaveFile(folder / "b.py") ? "new" : "old") << call;
    }
    // A save may need fewer calls than the fault waited for; this keeps it from striking later.
    FailNext(Fault::File, 0);
}

TEST_F(TextEditorTest, AnEmptyFileEmptiesTheEditor)
{
    SetText("old");
    folder.Write("empty.txt", "");
    // An empty file loads with success, unlike a missing one, and must not leave the old text
    // standing.
    EXPECT_TRUE(editor.LoadFile(folder / "empty.txt"));
    EXPECT_EQ(Text(), "");
}

TEST_F(TextEditorTest, ExtensionsChooseTheSyntax)
{
    // Extensions come without a dot and in either case. What is empty or plain text gives 1, the
    // number without any syntax.
    const std::pair<const char*, int> cases[] = {{"CPP", 3}, {"Py", 2},    {"txt", 1}, {"mak", 3},
                                                 {"e", 23},  {"php4", 69}, {"", 1}};
    for (const auto& [extension, syntax] : cases)
        EXPECT_EQ(editor.GetFormatFromExtension(extension), syntax) << extension;
}

TEST_F(TextEditorTest, SearchesGoBothWaysFromTheCaret)
{
    // In bytes: the word at 0, aa at 5, the line end at 7, Aa at 8 and the word again from 11 to
    // 15.
    SetText("股票 aa\nAa 股票");
    char aa[] = "aa", word[] = "股票", expression[] = "^(a+) ";
    EXPECT_TRUE(editor.SearchForward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 5);
    // Goes on behind the match that is selected, and finds Aa because case does not count yet.
    EXPECT_TRUE(editor.SearchForward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 8);
    EXPECT_TRUE(editor.SearchForward(word));
    EXPECT_EQ(editor.GetSelectionEnd(), 15);
    // The word also stands at 0, but a search does not go round. The selection stays, so the
    // search back starts from it.
    EXPECT_FALSE(editor.SearchForward(word));
    EXPECT_TRUE(editor.SearchBackward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 8);
    editor.SetSearchflags(EDITOR_MATCHCASE);
    EXPECT_TRUE(editor.SearchBackward(aa));
    EXPECT_EQ(editor.GetSelectionStart(), 5);

    // Takes the place of the flag for case, so the expression matches "Aa " at the start of the
    // second line. At 5 no blank follows the letters.
    editor.SetSearchflags(EDITOR_EXPRESSION);
    EXPECT_TRUE(editor.SearchForward(expression));
    EXPECT_EQ(editor.GetSelectionStart(), 8);
    // The group holds Aa without the blank, which was part of the match and so goes.
    editor.ReplaceSearchedText("<\\1>");
    EXPECT_EQ(Text(), "股票 aa\n<Aa>股票");
}

TEST_F(TextEditorTest, ReplacingAllGoesOnBehindWhatItPut)
{
    // Text that was put in is not searched again, or the first and fourth cases would never end.
    // An empty search text replaces nothing.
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
    // From 2 to 5 there are two of the four letters. The selection grows with them and afterwards
    // covers what was put in.
    editor.SendMessage(EDITOR_SETSELECTION, 2, 5);
    EXPECT_EQ(editor.ReplaceAll("a", "bbb", TRUE), 2);
    EXPECT_EQ(Text(), "a bbb bbb a");
    EXPECT_EQ(std::string(editor.GetSelectedText()), "bbb bbb");

    editor.SetSearchflags(EDITOR_EXPRESSION);
    SetText("a1价b22\n3");
    EXPECT_EQ(editor.ReplaceAll("([0-9]+)", "<\\1>", FALSE), 3);
    EXPECT_EQ(Text(), "a<1>价b<22>\n<3>");
    // The expression matches nothing at all, in front of each of the two characters: not between
    // the bytes of the first, and not at the end.
    SetText("价a");
    EXPECT_EQ(editor.ReplaceAll("x*", "-", FALSE), 2) << "where nothing stands";
    EXPECT_EQ(Text(), "-价-a");
}

TEST_F(TextEditorTest, AnotherEditorReplacesAllByTheMessagesThatItKnows)
{
    struct : CScintillaWnd
    {
        LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override
        {
            // Answers 0 to the messages between these two numbers, like an editor that has never
            // heard of them, so ReplaceAll must manage with the others.
            return message > EDITOR_SETKEYWORDS && message < 5000 ? 0
                                                                  : CScintillaWnd::WindowProc(message, wParam, lParam);
        }
    } other;
    other.Create("", WS_CHILD | WS_VISIBLE, CRect(0, 200, 400, 300), &host, 2);
    const auto replaced = [&](const char* text, const char* find, const char* by, BOOL selectionOnly = FALSE) {
        other.SetText(text);
        // Set for the whole-text cases too, where it must make no difference. The helper returns
        // count and text in one string, such as "2 a".
        other.SendMessage(EDITOR_SETSELECTION, 2, 5);
        const int count = other.ReplaceAll(find, by, selectionOnly);
        return std::to_string(count) + " " + std::string(other.GetText());
    };
    EXPECT_EQ(replaced("aaa", "a", "aa"), "3 aaaaaa");
    EXPECT_EQ(replaced("价a价", "价", ""), "2 a");
    EXPECT_EQ(replaced("a a a a", "a", "bbb", TRUE), "2 a bbb bbb a");
    other.SetSearchflags(EDITOR_EXPRESSION);
    EXPECT_EQ(replaced("a1b22", "([0-9]+)", "<\\1>"), "2 a<1>b<22>");
    EXPECT_EQ(replaced("ab", "x*", "-"), "2 -a-b");
}

TEST_F(TextEditorTest, ReplacingAllIsTakenBackAtOnceWithItsBookmarks)
{
    std::string text;
    for (int line = 0; line < 300; ++line)
        text += "a价a\n";
    SetText(text.c_str());
    editor.AddBookmark(250);
    Type("x");
    // Both letters of a line become line ends, which makes three lines of one. The 249 lines
    // before the bookmark become 747, so it moves to 748.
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
    // Neither setting the text nor the bookmark left a step to take back.
    EXPECT_FALSE(editor.CanUndo());
}

TEST_F(TextEditorTest, WhatSetsLooksIsKeptForWhoAsks)
{
    editor.Init_PY();
    editor.SetFontname(5, "Arial");
    // A setting is asked for by the message that sets it, with the same index or name. One that
    // was never set gives 0.
    const auto setting = [&](UINT message, LPARAM of) { return editor.SendMessage(EDITOR_GETSETTING, message, of); };
    const auto text = [&](UINT message, LPARAM of) {
        // Texts come back as a pointer in the result, so they are copied before the next question.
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
    // Only the default style changes here, yet the width asked for is that of the text's style,
    // which has no size of its own.
    editor.SetFontheight(EDITOR_DEFAULTSTYLE, 36);
    editor.SetBackground(EDITOR_DEFAULTSTYLE, RGB(0, 0, 255));
    Pump();
    EXPECT_GT(width(), 2 * before);
    // Far below the single line, where there is no text, the default background shows.
    EXPECT_EQ(Pixel(editor, 300, 150), RGB(0, 0, 255));
}

// A letter for each byte: its style, counted from 'a'.
TEST_F(TextEditorTest, WordsHaveTheStylesOfTheirLanguage)
{
    // The numbers that SetLexer takes.
    enum { Plain = 1, Python = 2, C = 3, Sql = 7, Lua = 15 };
    const struct
    {
        int lexer;
        // In the C line, f is 5 for the word if, k is 10 for signs, l is 11 for names, e is 4 for
        // the number and c is 2 for the comment. Other languages use the letters differently: in
        // Python c is a number. The cases aim at ends that are easily missed: a backslash keeps a
        // quote from closing a Python string but not an SQL one, and a string or comment may run
        // over a line end.
        const char *text, *styles;
    } cases[] = {
        {Plain, "if 1 # x", "aaaaaaaa"},
        {Python, "def f(a): # x", "fffajklkkabbb"},
        {Python, "class A: ## x", "fffffaikammmm"},
        {Python, "x = 1.5e-3+r'a\\'b' \"c", "lakacccccckeeeeeeeadd"},
        {Python, "'''a\n'b' # '''1", "ggggggggggggggc"},
        {Python, "\"\"\"a\\\"\"\"\"b", "hhhhhhhhhl"},
        {C, "if (a) b = 0x1F; // x", "ffaklkalakaeeeekacccc"},
        {C, "a /* b\nc */ \"\\\"\" 'd'", "labbbbbbbbbaggggahhh"},
        {C, "#define A /* b */ 1\nA", "jjjjjjjjjjbbbbbbbjjjl"},
        {Sql, "Select 'a\\' -- b", "ffffffahhhhacccc"},
        {Lua, "local a --[[ b\nc ]] 1", "fffffalabbbbbbbbbbbae"},
    };
    for (const auto& c : cases) {
        editor.SetLexer(c.lexer);
        editor.SetText(c.text);
        std::string styles;
        // Styles are asked for by byte, so the two strings of a case must be equally long.
        for (size_t at = 0; at < strlen(c.text); ++at)
            styles += static_cast<char>('a' + editor.SendMessage(EDITOR_STYLEAT, at));
        EXPECT_EQ(styles, c.styles) << c.text;
    }
}

TEST_F(TextEditorTest, HostsChooseColoursAndKeywords)
{
    const auto styleAt = [&](long position) { return editor.SendMessage(EDITOR_STYLEAT, position); };
    const auto shows = [&](COLORREF colour) {
        Pump();
        // Leaves out the strip at the left and the window's edges, so that only colours in the
        // text area count.
        return Count(editor, CRect(60, 0, 390, 190), colour) > 0;
    };
    folder.Write("a.py", "while spam:\n\tpass\n");
    editor.LoadFile(folder / "a.py");
    EXPECT_EQ(styleAt(0), 5) << "the language's own";
    EXPECT_TRUE(shows(RGB(0, 0, 255)));
    // Replaces the Python words that loading the file had set, so while becomes a plain name, 11.
    // The second list has a style of its own, 14.
    editor.SendMessage(EDITOR_SETKEYWORDS, 0, reinterpret_cast<LPARAM>("spam"));
    editor.SendMessage(EDITOR_SETKEYWORDS, 1, reinterpret_cast<LPARAM>("pass"));
    EXPECT_EQ(styleAt(0), 11);
    EXPECT_EQ(styleAt(6), 5);
    EXPECT_EQ(styleAt(14), 14);
    editor.SetLexer(3);
    EXPECT_EQ(styleAt(0), 5) << "the other language has its own still";

    editor.SetText("/* a */ 'b'"); // no colours of their own
    EXPECT_TRUE(shows(RGB(0, 64, 0)));
    EXPECT_TRUE(shows(RGB(200, 20, 0)));
    // Styles 1 and 7 are the comment and the quoted letter in C, the b and h of the table above.
    editor.SetForeground(1, RGB(1, 2, 3));
    editor.SetBackground(7, RGB(4, 5, 6));
    EXPECT_TRUE(shows(RGB(1, 2, 3)));
    EXPECT_TRUE(shows(RGB(4, 5, 6)));
}

TEST_F(TextEditorTest, ColoursFollowEachChange)
{
    std::string text;
    for (int line = 0; line < 40; ++line)
        text += "a = 1\n";
    editor.Init_PY();
    SetText(text.c_str());
    // The last byte is a line end, so the one before it is the 1 of the last line: 2 as a number,
    // 7 inside the long string.
    const auto last = [&] { return editor.SendMessage(EDITOR_STYLEAT, editor.SendMessage(EDITOR_TEXTLENGTH) - 2); };
    EXPECT_EQ(last(), 2);
    Type("\"\"\"");
    EXPECT_EQ(last(), 7) << "all below is one text";
    editor.GotoLine(20);
    Press(VK_RETURN);
    // These quotes close the string opened at the top, so the lines below are code again.
    Type("\"\"\"");
    EXPECT_EQ(last(), 2);
    editor.GotoPosition(0);
    // Turns the opening quotes into a comment. The quotes further down now open a string instead
    // of closing one, and the end changes again.
    Type("#");
    EXPECT_EQ(last(), 7);
    editor.Undo();
    editor.SetForeground(0, RGB(10, 20, 30));
    EXPECT_TRUE(editor.CanUndo()) << "colours are no changes";
    while (editor.CanUndo())
        editor.Undo();
    EXPECT_EQ(Text(), text);
    EXPECT_EQ(last(), 2);
}

// Functions as a person folds them, by the marks in the margin.
class FoldingTest : public TextEditorTest
{
protected:
    static constexpr const char* kScript = "def f():\n"
                                           "\tif a:\n"
                                           "\t\tb\n"
                                           "\n"
                                           "\t# c\n"
                                           "\n"
                                           "# d\n"
                                           "def g():\n"
                                           "\te";
    FoldingTest()
    {
        editor.Init_PY();
        SetText(kScript);
    }
    CPoint Corner(int line) // of its text
    {
        // Lines count from 1 in the tests but from 0 in this message.
        const auto start = editor.SendMessage(EM_LINEINDEX, line - 1),
                   point = editor.SendMessage(EM_POSFROMCHAR, start);
        return CPoint(GET_X_LPARAM(point), GET_Y_LPARAM(point));
    }
    // The text of a line starts right of the fold marks, so 8 pixels to the left hits the mark,
    // whatever the indentation.
    void ClickFold(int line) { Click(editor, Corner(line).x - 8, Corner(line).y + 5); }
    // A hidden line has no height, so it starts at the same point as the next one. The last line
    // cannot be asked, having none behind it.
    bool IsHidden(int line) { return Corner(line) == Corner(line + 1); }
    std::string Levels()
    {
        std::string levels;
        // Levels start at 0x400, which becomes the digit 0. One digit for each line is enough up
        // to level 9.
        for (long line = 0; line < editor.SendMessage(EDITOR_LINECOUNT); ++line)
            levels += static_cast<char>('0' + editor.SendMessage(EDITOR_FOLDLEVEL, line) - 0x400);
        return levels;
    }
};

TEST_F(FoldingTest, LinesKnowTheFoldsAroundThem)
{
    EXPECT_EQ(Levels(), "012110001");
    editor.SetLexer(3);
    // The brace in quotes does not count. A line with a closing brace still belongs to the block
    // it ends, unless it opens another as the else does: that one is back at 1.
    SetText("void f()\n{\n\tif (a) {\n\t\t'}';\n\t} else {\n\t\tb;\n\t}\n}\nc");
    EXPECT_EQ(Levels(), "001212210");
    editor.SendMessage(EDITOR_SETPROPERTY, reinterpret_cast<WPARAM>("fold"), reinterpret_cast<LPARAM>("0"));
    EXPECT_EQ(Levels(), "000000000");
}

TEST_F(FoldingTest, AClickClosesAndOpens)
{
    const auto open = Picture(editor);
    ClickFold(2);
    EXPECT_FALSE(IsHidden(2));
    EXPECT_TRUE(IsHidden(3));
    ClickFold(1);
    EXPECT_TRUE(IsHidden(2));
    EXPECT_EQ(Text(), kScript);
    editor.SelectAll();
    EXPECT_EQ(std::string(editor.GetSelectedText()), kScript);
    EXPECT_TRUE(IsHidden(2)) << "also when all is selected";
    editor.GotoLine(1);
    Press(VK_DOWN);
    EXPECT_EQ(editor.GetCurrentLine(), 6) << "over what is hidden";
    Press(VK_UP);
    EXPECT_EQ(editor.GetCurrentLine(), 1);
    const auto closed = Picture(editor);
    editor.Invalidate();
    Pump();
    EXPECT_TRUE(Picture(editor).pixels == closed.pixels);
    ClickFold(1);
    EXPECT_FALSE(IsHidden(2));
    EXPECT_TRUE(IsHidden(3)) << "the inner one is closed still";
    ClickFold(2);
    // The first picture was taken with the caret at the start, so it goes back there before the
    // two are compared.
    editor.GotoPosition(0);
    Pump();
    EXPECT_TRUE(Picture(editor).pixels == open.pixels);
}

TEST_F(FoldingTest, WhateverGoesThereOpensIt)
{
    const auto fold = [&] {
        editor.GotoLine(1);
        editor.DoDefaultFolding(2, 0);
        ASSERT_TRUE(IsHidden(3));
    };
    char hidden[] = "b";
    fold();
    EXPECT_TRUE(editor.SearchForward(hidden));
    EXPECT_FALSE(IsHidden(3));
    fold();
    editor.AddBookmark(4);
    EXPECT_FALSE(IsHidden(3));
    fold();
    editor.FindNextBookmark();
    EXPECT_FALSE(IsHidden(3));
    fold();
    Press(VK_END);
    Press(VK_RIGHT);
    EXPECT_FALSE(IsHidden(3));
    editor.GotoLine(3); // a caret inside steps out of a fold that closes
    editor.DoDefaultFolding(2, 0);
    EXPECT_EQ(editor.GetCurrentPosition(), 8);
    EXPECT_TRUE(IsHidden(3));
}

TEST_F(FoldingTest, AFoldStaysWithItsLines)
{
    editor.DoDefaultFolding(2, 0);
    editor.GotoPosition(0);
    Press(VK_RETURN); // above it
    Type("x");
    EXPECT_TRUE(IsHidden(4));
    // Unlike a search, replacing inside a closed fold leaves it closed.
    EXPECT_EQ(editor.ReplaceAll("b", "aa", FALSE), 1);
    EXPECT_TRUE(IsHidden(4));
    Press(VK_END);
    Press(VK_DELETE); // the first hidden line comes up
    EXPECT_FALSE(IsHidden(3));
    EXPECT_EQ(Text(), "\nxdef f():\tif a:\n\t\taa\n\n\t# c\n\n# d\ndef g():\n\te");
}

// Whatever happens, words and folds are those of the same text read anew, and no line is lost in a fold.
TEST_F(FoldingTest, ChangesLeaveWhatANewEditorWouldShow)
{
    CScintillaWnd fresh;
    fresh.Create("", WS_CHILD | WS_VISIBLE, CRect(400, 0, 800, 200), &host, 2);
    fresh.Init();
    // Puts the style of each byte and the level of each line into one string, from the last to the
    // first. Two editors with equal strings agree on words and folds.
    const auto meaning = [](CScintillaWnd& window) {
        std::string all;
        for (long at = window.SendMessage(EDITOR_TEXTLENGTH); at-- > 0;)
            all += static_cast<char>('a' + window.SendMessage(EDITOR_STYLEAT, at));
        for (long line = window.SendMessage(EDITOR_LINECOUNT); line-- > 0;)
            all += static_cast<char>('0' + window.SendMessage(EDITOR_FOLDLEVEL, line) - 0x400);
        return all;
    };
    // A fixed seed gives the same numbers in each run, so a step that fails can be reached again.
    std::mt19937 random(1);
    const auto below = [&](int end) { return static_cast<int>(random() % end); };
    // Twelve pieces, to fit the below(12) further down. Most of them open or close a string, a
    // comment or a block, so one of them can change all that follows.
    const char* const pieces[] = {"'''", "\n", "\t", "{\n",          "}",        "/*", "*/",
                                  "\"",  "\\", "#",  "def f():\n\t", "a\n\n b\n"};
    for (int step = 0; step < 400; ++step) {
        const int length = static_cast<int>(editor.SendMessage(EDITOR_TEXTLENGTH));
        switch (below(8)) {
        case 0: editor.Undo(); break;
        case 1: editor.Redo(); break;
        case 2: editor.ReplaceAll(pieces[below(12)], pieces[below(12)], FALSE); break;
        case 3: editor.DoDefaultFolding(2, below(length + 1)); break;
        case 4: meaning(editor); break; // reads it all
        default:
            editor.SendMessage(EDITOR_SETSELECTION, below(length + 1), below(length + 1));
            if (length > 400 || below(3))
                editor.SendMessage(EDITOR_SETSELECTION, editor.GetSelectionStart(), editor.GetSelectionStart());
            editor.SendMessage(EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(pieces[below(12)]));
        }
        // Both windows change language together: C at steps 0, 100 and so on, Python at 50, 150
        // and so on.
        if (step % 50 == 0)
            for (CScintillaWnd* each : {&editor, &fresh})
                each->SetLexer(step % 100 ? 2 : 3);
        // Compares only about one time in four, so that several changes can pile up before
        // anything is read.
        if (below(4))
            continue;
        fresh.SetText(editor.GetText());
        ASSERT_EQ(meaning(editor), meaning(fresh)) << step << "\n" << Text();
    }
    // A caret that goes to a hidden line opens its fold, so after this nothing should be hidden.
    for (long line = editor.SendMessage(EDITOR_LINECOUNT); line > 0; --line)
        editor.GotoLine(line);
    editor.GotoLine(1);
    fresh.SetText(editor.GetText());
    // The height at which the last line stands. A line still lost in a fold would put it higher
    // than in the fresh window, which never had one closed.
    const auto end = [](CScintillaWnd& window) {
        return HIWORD(window.SendMessage(EM_POSFROMCHAR,
                                         window.SendMessage(EM_LINEINDEX, window.SendMessage(EDITOR_LINECOUNT) - 1)));
    };
    EXPECT_EQ(end(editor), end(fresh));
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

TEST_F(TextEditorTest, ItScrollsAsFarAsTheWidestLineAfterAnyChange)
{
    editor.MoveWindow(0, 0, 40, 200);
    std::mt19937 random(1);
    for (int step = 0; step < 300; ++step) {
        const int length = static_cast<int>(editor.SendMessage(EDITOR_TEXTLENGTH)), start = random() % (length + 1);
        // The end may lie behind the text or between the two bytes of a character; the editor has
        // to cope with both.
        editor.SendMessage(EDITOR_SETSELECTION, start, start + random() % 12);
        const char* const pieces[] = {"", "a", "中文", "\n", "word\n"};
        editor.SendMessage(EM_REPLACESEL, TRUE, reinterpret_cast<LPARAM>(pieces[random() % std::size(pieces)]));

        constexpr int kLetter = 6;
        std::istringstream text(Text());
        size_t longest = 0;
        // The size is in bytes, so a Chinese character counts as two letters, 12 pixels. An empty
        // last line is not read, but could not be the longest anyway.
        for (std::string line; std::getline(text, line);)
            longest = std::max(longest, line.size());
        int first, last;
        editor.GetScrollRange(SB_HORZ, &first, &last);
        // Equal, not just large enough: the range must also shrink when the widest line goes.
        ASSERT_EQ(last, longest * kLetter) << step << "\n" << Text();
    }
}

TEST_F(TextEditorTest, ANewWindowLooksAsTheFirstOneDid)
{
    SetText("a\nb");
    const auto first = Picture(editor).pixels;
    // The same object gets a second window, which must not miss anything that was set up only with
    // the first.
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
    // The opening bracket is at 3 and "(a[1])" has 6 bytes, so the caret stands right behind the
    // closing one when UpdateUI runs. The Down key then leaves, and nothing of it may remain.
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
